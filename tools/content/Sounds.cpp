#include <algorithm>
#include <filesystem>
#include <set>

#include "assets/GameSoundData.h"
#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "engine/sound/Score.h"
#include "engine/sound/SoundSheet.h"
#include "tools/content/Content.h"

namespace {
constexpr const char* MADE_BY = "1";  // changes when the same text sounds otherwise
constexpr float SOUND_LEVEL = 0.2f, SOUND_MOST = 0.5f, MUSIC_LEVEL = 0.22f,
                MUSIC_MOST = 0.8f;                         // encoding adds a little
constexpr int32_t SOUND_RATE = 32000, MUSIC_RATE = 64000;  // bits a second

// The cues that the game plays by number.
struct Bank {
    const char* name;
    std::span<const SoundCue> cues;
};
const Bank BANKS[] = {{"se_sys_cmn", SysSeCmn::CUES},
                      {"se_btl_cmn", BtlSeCmn::CUES},
                      {"se_talk_cmn", TalkSeCmn::CUES},
                      {"amb", TalkSeCmn::CUES},
                      {"se_event_cmn", EventSeCmn::CUES}};

std::vector<std::pair<SoundSheet::Cue, Bytes>> MakeCues(std::vector<Score::Sound> sounds) {
    std::vector<std::pair<SoundSheet::Cue, Bytes>> cues;
    std::vector<Bytes> encoded(sounds.size());
    Parallel(sounds.size(), [&](size_t i) {
        auto samples = Synth::Render(sounds[i].notes, sounds[i].seconds);
        Synth::Level(samples, SOUND_LEVEL * sounds[i].volume, SOUND_MOST);
        encoded[i] = Synth::Encode(samples, 1, SOUND_RATE);
    });
    for (size_t i = 0; i < sounds.size(); ++i) {
        for (auto& name : sounds[i].names) {
            SoundSheet::Cue cue;
            cue.id = int32_t(cues.size());
            cue.name = name;
            cues.emplace_back(std::move(cue), encoded[i]);
        }
    }
    return cues;
}

Bytes MakeSheet(const Score& score, const std::string& name, const std::string& file) {
    auto cues = MakeCues(score.ReadSounds(ReadSource(file), file));
    auto bank = std::ranges::find(BANKS, name, &Bank::name);
    if (bank == std::end(BANKS)) return SoundSheet::Write(cues);
    std::set<std::string> found;
    for (auto& [cue, data] : cues) {
        auto known = std::ranges::find(bank->cues, ToUpper(cue.name), &SoundCue::name);
        if (known == bank->cues.end()) throw FormatError(file + ": the game knows no sound " + cue.name);
        cue.id = known->id;
        found.insert(known->name);
    }
    for (auto& cue : bank->cues)
        if (!found.contains(cue.name) && name != "amb")
            throw FormatError(file + ": the game also plays " + ToLower(cue.name));
    return SoundSheet::Write(cues);
}

// "speaker SHIFT FILE ...": the same words, so many semitones higher.
std::map<std::string, Bytes> MakeVoices(const Score& score, const std::string& file) {
    std::string sounds;
    std::vector<std::vector<std::string>> speakers;
    for (auto& line : Split(ReadSource(file), '\n')) {
        auto words = Split(line, ' ');
        std::erase(words, "");
        const bool speaker = words.size() > 2 && words[0] == "speaker";
        if (speaker) speakers.push_back(words);
        sounds += (speaker ? "" : line) + "\n";
    }
    std::map<std::string, Bytes> files;
    for (auto& speaker : speakers) {
        const float shift = ParseFloat(speaker[1], 0);
        auto spoken = score.ReadSounds(sounds, file);
        for (auto& sound : spoken)
            for (auto& note : sound.notes) note.pitch += shift, note.end += shift;
        const Bytes sheet = SoundSheet::Write(MakeCues(std::move(spoken)));
        for (size_t i = 2; i < speaker.size(); ++i) files[speaker[i] + ".acb"] = sheet;
    }
    return files;
}

std::map<std::string, Bytes> MakeMusic(const Score& score, const std::string& file) {
    auto music = score.ReadMusic(ReadSource(file), file);
    auto samples = Synth::Render(music.notes, music.seconds, music.echoSeconds);
    Synth::Level(samples, MUSIC_LEVEL * music.volume, MUSIC_MOST);
    const Bytes data = Synth::Encode(samples, 2, MUSIC_RATE);
    std::map<std::string, Bytes> files;
    for (auto& name : music.names) files[name + ".hca"] = data;
    return files;
}

// One text and what became of it.
struct Source {
    std::string file, folder, note;  // note: what was made of which text
    bool IsMade() const {
        auto names = ReadTextFile(note + ".made");
        return names &&
               std::ranges::all_of(Split(*names, '\n'), [&](auto& name) { return FileExists(JoinPath(folder, name)); });
    }
    void Make(const Score& score) {
        const std::string name(FileName(file).substr(0, FileName(file).rfind('.')));
        std::map<std::string, Bytes> files;
        if (name.starts_with("bgm"))
            files = MakeMusic(score, file);
        else if (name == "voices")
            files = MakeVoices(score, file);
        else
            files[name + ".acb"] = MakeSheet(score, name, file);
        std::string written;
        std::map<Bytes, std::string> same;  // many names stand for one piece: on the disk they are one file
        for (auto& [made, bytes] : files) {
            const std::string path = JoinPath(folder, made);
            auto [first, added] = same.try_emplace(bytes, path);
            std::error_code failed;
            std::filesystem::remove(path, failed);
            if (!added) std::filesystem::create_hard_link(first->second, path, failed);
            if (added || failed) WriteResult(path, bytes);
            written += "\n" + made;
        }
        WriteResult(note + ".made", written.substr(1));
    }
};
}  // namespace

// shipped/ comes with the program, served/ from the content server.
void PackSounds(const std::string& from, const std::string& to) {
    const std::string instruments = JoinPath(from, "instruments.txt"), target(FolderOf(to));
    const Score score(ReadSource(instruments), instruments);
    const std::pair<const char*, std::string> folders[] = {{"shipped", JoinPath(target, "StreamingAssets/cri")},
                                                           {"served", JoinPath(target, "data/Assets/cri")}};
    std::vector<Source> sources;
    std::set<std::string> made;
    for (auto& [kind, folder] : folders)
        for (auto& file : ListFiles(JoinPath(from, kind))) {
            const std::string key = ToHex(Sha256(MADE_BY + ReadSource(instruments) + ReadSource(file))).substr(0, 16);
            sources.push_back(
                {file, folder, JoinPath(to, std::string(kind) + "_" + std::string(FileName(file)) + "_" + key)});
        }
    Parallel(sources.size(), [&](size_t i) {
        if (!sources[i].IsMade()) sources[i].Make(score);
    });
    for (auto& source : sources) {
        KeepResult(source.note + ".made");
        for (auto& name : Split(ReadSource(source.note + ".made"), '\n')) {
            made.insert(JoinPath(source.folder, name));
            KeepResult(JoinPath(source.folder, name));
        }
    }
    for (int32_t i = 0; i < eBgm::NUM; ++i) {
        const std::string name =
            std::string(i < 94 ? CriSoundData::m_BgmList1[i] : CriSoundData::m_BgmList2[i - 94]) + ".hca";
        if (std::ranges::none_of(made, [&](auto& file) { return FileName(file) == name; }))
            throw FormatError(from + ": the game also plays " + name);
    }
}
