/*
 * Makes a video file of each film text, with its pictures from FilmStage and its sound from the
 * synthesizer, several films at once. A film is made again only when its text or anything it may
 * draw on has changed, which an empty note file beside the results tells by a hash in its name.
 * Films share nothing but the score and the texts read beforehand.
 */
#include <algorithm>
#include <set>

#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/sound/Score.h"
#include "engine/sound/SoundData.h"
#include "tools/content/Content.h"
#include "tools/content/FilmStage.h"

namespace {
constexpr const char* MADE_BY = "1";  // changes when the same text looks otherwise
constexpr float SOUND_LEVEL = 0.16f, SOUND_MOST = 0.5f;
constexpr int32_t SOUND_RATE = 48000;  // bits a second

// Moves each sound's notes to its second of the film and renders them together. A film without
// notes gets empty bytes.
Bytes MakeSound(const FilmStage& stage, const Score& score, const std::string& file) {
    std::vector<SynthNote> notes;
    for (auto& [from, text] : stage.m_Sounds) {
        // The score expects a name before the notes, so one is put in front; the single sound it
        // gives is the first.
        const auto read = score.ReadSounds("film: " + text, file);
        for (SynthNote note : read.at(0).notes) {
            note.start += static_cast<double>(from);
            notes.push_back(note);
        }
    }
    if (notes.empty()) return {};
    auto samples = Synth::Render(notes);
    Synth::Level(samples, SOUND_LEVEL, SOUND_MOST);
    // It ends with the pictures.
    const size_t length = static_cast<size_t>(stage.m_Film.frames) * SoundData::RATE / stage.m_Film.perSecond * 2,
                 fade = std::min<size_t>(length, SoundData::RATE);
    samples.resize(length);
    for (size_t i = 0; i < fade; ++i) samples[length - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
    return Synth::Encode(samples, 2, SOUND_RATE);
}
}  // namespace

void PackFilms(const std::string& from, const std::string& to) {
    const std::string instruments = JoinPath(FolderOf(from), "sounds/instruments.txt"),
                      folder = JoinPath(FolderOf(to), "data/Assets/cri");
    const Score score(ReadSource(instruments), instruments);
    std::vector<std::string> films;
    // Any file here that is no film may be included by one, so a change in it makes all films
    // anew.
    std::string shared = MADE_BY + ReadSource(instruments);
    for (auto& file : ListFiles(from)) {
        if (file.ends_with(".film"))
            films.push_back(file);
        else
            shared += ReadSource(file);
    }
    const auto name = [&](size_t i) { return std::string(FileName(WithoutExtension(films[i]))); };
    const auto note = [&](size_t i) {  // that this film was made of these texts
        return JoinPath(to, name(i) + "_" + ToHex(Sha256(shared + ReadSource(films[i]))).substr(0, 16) + ".made");
    };
    Parallel(films.size(), [&](size_t i) {
        const std::string target = JoinPath(folder, name(i) + ".usm");
        if (FileExists(note(i)) && FileExists(target)) return KeepResult(note(i)), KeepResult(target);
        FilmStage stage(ReadSource(films[i]), films[i],
                        [&](const std::string& other) { return ReadSource(JoinPath(from, other)); });
        stage.m_Film.sound = MakeSound(stage, score, films[i]);
        WriteResult(target, stage.m_Film.Make([&](int32_t frame) { return stage.Draw(frame); }));
        // Written last, so a run that breaks off while making the film leaves no note for it.
        WriteResult(note(i), {});
    });
}
