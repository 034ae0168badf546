/*
 * Translates text into notes for the synthesizer: the constructor reads instruments, ReadSounds
 * short effects and ReadMusic whole pieces. EachLine strips comments and counts lines in a Place,
 * so that a mistake found anywhere can be reported with file and line. A piece is first read
 * completely into a Piece; then its sections are walked in playing order, and Compose turns each
 * part's line into notes with the chords of that section. The notes point to the instruments in
 * m_Instruments, so the Score has to outlive what it returns.
 */
#include "engine/sound/Score.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Number.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"

namespace {
// Passed along to whatever can fail, so that a message reads like "file:12: why".
struct Place {
    std::string file;
    int32_t line = 0;
    [[noreturn]] void Fail(const std::string& why) const { throw FormatError(file + ":" + ToText(line) + ": " + why); }
};

std::vector<std::string> Words(std::string_view text) {
    auto words = Split(text, ' ');
    // Several spaces in a row would otherwise give empty words; without them, callers may look at
    // word[0] untested.
    std::erase(words, "");
    return words;
}

// Each line that says something, without its comment.
template <class F>
void EachLine(std::string_view text, Place& place, F read) {
    place.line = 0;
    for (auto line : Lines(text)) {
        // Empty lines and comments count too, so that the number fits what an editor shows.
        ++place.line;
        // A "#" opens a comment only at the start of the line or after a space, which leaves the
        // note "f#3" whole. Without a comment, find gives npos and min takes the whole line.
        std::string words = Trim(line.substr(0, line.starts_with("#") ? 0 : std::min(line.size(), line.find(" #"))));
        if (!words.empty()) read(words);
    }
}

float Number(std::string_view word, const Place& place) {
    auto number = ParseFloat(word);
    if (!number) place.Fail("\"" + std::string(word) + "\" is no number");
    return *number;
}

// "c4", "f#3", "bb5"; none when it is none.
std::optional<float> ReadPitch(std::string_view word) {
    // Semitones above c for the letters a to g, in this order, since an octave begins at c.
    constexpr int32_t STEPS[] = {9, 11, 0, 2, 4, 5, 7};
    if (word.size() < 2 || word[0] < 'a' || word[0] > 'g') return {};
    int32_t pitch = STEPS[word[0] - 'a'];
    size_t at = 1;
    // Starts behind the letter, so the first "b" of "bb5" is the note and the second lowers it.
    for (; at < word.size() && (word[at] == '#' || word[at] == 'b'); ++at) pitch += word[at] == '#' ? 1 : -1;
    auto octave = ParseInt(word.substr(at));
    if (!octave || *octave < 0 || *octave > 9) return {};
    // "c4" gives 0 + 12 * 5 = 60, "f#3" gives 6 + 48 = 54 and "bb5" gives 10 + 72 = 82.
    return float(pitch + 12 * (*octave + 1));
}
float Pitch(std::string_view word, const Place& place) {
    auto pitch = ReadPitch(word);
    if (!pitch) place.Fail("\"" + std::string(word) + "\" is no note");
    return *pitch;
}

// Ties a word of the text to the field it sets. A new parameter needs only a row in the table
// below.
struct Parameter {
    const char* name;
    float SynthLayer::*field;
};
constexpr Parameter PARAMETERS[] = {
    {"volume", &SynthLayer::volume},       {"transpose", &SynthLayer::transpose},
    {"detune", &SynthLayer::detune},       {"attack", &SynthLayer::attack},
    {"decay", &SynthLayer::decay},         {"sustain", &SynthLayer::sustain},
    {"release", &SynthLayer::release},     {"ratio", &SynthLayer::ratio},
    {"index", &SynthLayer::index},         {"indexdecay", &SynthLayer::indexdecay},
    {"width", &SynthLayer::width},         {"damp", &SynthLayer::damp},
    {"cutoff", &SynthLayer::cutoff},       {"track", &SynthLayer::track},
    {"sweep", &SynthLayer::sweep},         {"sweepdecay", &SynthLayer::sweepdecay},
    {"resonance", &SynthLayer::resonance}, {"highpass", &SynthLayer::highpass},
    {"drop", &SynthLayer::drop},           {"droptime", &SynthLayer::droptime},
    {"vibrato", &SynthLayer::vibrato},     {"vibratorate", &SynthLayer::vibratorate},
};
// In the order of SynthLayer::eWave, because the index found here is cast to it.
constexpr const char* WAVES[] = {"sine", "triangle", "saw", "pulse", "fm", "pluck", "noise", "voice"};

// Root and bass are semitones from 0 to 11 without an octave; Pitches chooses that from the part's
// `low`.
struct Chord {
    int32_t root = 0, bass = 0;  // 0 = c
    std::vector<int32_t> tones;  // above the root
};
Chord ReadChord(const std::string& word, const Place& place) {
    // Semitones above the root; -1 marks a place that is not used. Each row begins with 0, so a
    // chord has at least one tone.
    constexpr std::pair<const char*, std::array<int32_t, 4>> KINDS[] = {
        {"", {0, 4, 7, -1}},     {"m", {0, 3, 7, -1}},    {"7", {0, 4, 7, 10}},    {"m7", {0, 3, 7, 10}},
        {"maj7", {0, 4, 7, 11}}, {"6", {0, 4, 7, 9}},     {"m6", {0, 3, 7, 9}},    {"sus4", {0, 5, 7, -1}},
        {"sus2", {0, 2, 7, -1}}, {"add9", {0, 2, 4, 7}},  {"madd9", {0, 2, 3, 7}}, {"dim", {0, 3, 6, -1}},
        {"dim7", {0, 3, 6, 9}},  {"m7b5", {0, 3, 6, 10}}, {"aug", {0, 4, 8, -1}},  {"7sus4", {0, 5, 7, 10}},
        {"5", {0, 7, -1, -1}},
    };
    // Reads a capital letter with its signs, and leaves `at` behind them. Adding 32 makes the
    // letter small, and the octave 4 is there only so that Pitch can read it. "F#m7/C#" gives f#4
    // = 66, so the root is 6; the kind "m7" gives 0, 3, 7 and 10; c#4 = 61 makes the bass 1. A
    // small letter or an empty text becomes something that Pitch refuses.
    auto tone = [&](std::string_view text, size_t& at) {
        std::string letter(1, text.empty() ? '?' : char(text[0] + 32));
        at = 1;
        while (at < text.size() && (text[at] == '#' || text[at] == 'b')) letter += text[at++];
        return int32_t(Pitch(letter + "4", place)) % 12;
    };
    auto parts = Split(word, '/');
    size_t at = 0;
    Chord chord;
    chord.root = chord.bass = tone(parts[0], at);
    const std::string kind = parts[0].substr(at);
    auto found = std::ranges::find_if(KINDS, [&](auto& row) { return row.first == kind; });
    if (found == std::end(KINDS) || parts.size() > 2) place.Fail("\"" + word + "\" is no chord");
    for (int32_t step : found->second)
        if (step >= 0) chord.tones.push_back(step);
    if (parts.size() == 2) chord.bass = tone(parts[1], at);
    return chord;
}

using Instruments = std::map<std::string, SynthInstrument, std::less<>>;
struct Part {
    const SynthInstrument* instrument = nullptr;
    // `low` is the pitch from which the chord's tones are laid out, 48 being c3. `hold` is the
    // share of a step that a note lasts, and `strum` the seconds between the notes of one step.
    float volume = 1, pan = 0, reverb = 0.2f, echo = 0, low = 48, hold = 0.95f, strum = 0;
};
struct Section {
    // One entry for each bar; the chords within it share the bar evenly.
    std::vector<std::vector<Chord>> bars;
    std::map<std::string, std::pair<std::string, int32_t>> lines;  // of the parts, with their places
};
// A piece of music as it is written.
struct Piece {
    double tempo = 120, beats = 4, swing = 0;
    std::vector<std::string> order;
    std::map<std::string, Part> parts;
    std::map<std::string, Section> sections;
    // Takes what stands before the first "section" line. Its part lines serve all sections that
    // have none of their own for that part.
    Section always;

    // In seconds: a tempo of 120 makes a beat 0.5, and with 4 beats a bar lasts 2.
    double Beat() const { return 60 / tempo; }
    double Bar() const { return Beat() * beats; }
};

// part NAME INSTRUMENT [PARAMETER=VALUE]..
Part ReadPart(const std::vector<std::string>& words, const Instruments& instruments, const Place& place) {
    static constexpr std::pair<const char*, float Part::*> NUMBERS[] = {
        {"volume", &Part::volume}, {"pan", &Part::pan},   {"reverb", &Part::reverb},
        {"echo", &Part::echo},     {"hold", &Part::hold}, {"strum", &Part::strum},
    };
    // A missing word is looked up as "", which no instrument is called, so it fails like an
    // unknown name.
    auto instrument = instruments.find(words.size() > 2 ? words[2] : "");
    if (instrument == instruments.end()) place.Fail("a part has a name and an instrument");
    Part part{&instrument->second};
    for (size_t i = 3; i < words.size(); ++i) {
        auto value = Split(words[i], '=');
        // "low" is not in the table, because its value is written as a note, such as "low=c3", and
        // not as a number.
        auto found = std::ranges::find_if(NUMBERS, [&](auto& row) { return row.first == value[0]; });
        if (value.size() == 2 && value[0] == "low")
            part.low = Pitch(value[1], place);
        else if (value.size() == 2 && found != std::end(NUMBERS))
            part.*found->second = Number(value[1], place);
        else
            place.Fail("there is no \"" + words[i] + "\"");
    }
    return part;
}

// What a step sounds: a sign stands for tones of the chord, a word like "c4+e4" for itself.
std::vector<float> Pitches(const std::string& word, bool isSign, const Part& part, const Chord& chord,
                           const Place& place) {
    std::vector<float> tones;
    if (!isSign) {
        for (auto& pitch : Split(word, '+')) tones.push_back(Pitch(pitch, place));
        return tones;
    }
    // The lowest pitch of this tone that is not below `low`. The second % 12 is needed because the
    // first may be negative: with low 50 and tone 0, -50 % 12 is -2, which becomes 10 and gives
    // 60.
    auto above = [&](int32_t tone) { return part.low + float(((tone - int32_t(part.low)) % 12 + 12) % 12); };
    for (int32_t step : chord.tones) tones.push_back(above(chord.root + step));
    // The digits count from the lowest sounding tone, which need not be the root.
    std::ranges::sort(tones);
    const auto& steps = chord.tones;
    // The fifth is the third tone, except in the chords with an added 2, where it is the fourth. A
    // chord of two tones takes a plain 7. So "dim" gives 6 and "aug" 8.
    const int32_t fifth = steps.size() > 2 ? steps[steps.size() == 4 && steps[1] == 2 ? 3 : 2] : 7;
    // These three ignore the chord and differ only in loudness, which Compose sets.
    if (word == "x" || word == "X" || word == "o") return {part.low};
    if (word == "c") return tones;
    // The bass, which is the root unless the chord names another after its slash.
    if (word == "R") return {above(chord.bass)};
    if (word == "O") return {above(chord.bass) + 12};
    if (word == "F") return {above(chord.root) + float(fifth)};
    if (word[0] < '1' || word[0] > '9') place.Fail("\"" + word + "\" is no step");
    // Digits beyond the chord's tones go on an octave higher: with three tones, "4" has index 3
    // and gives the first tone plus 12.
    const size_t index = size_t(word[0] - '1');
    return {tones[index % tones.size()] + 12 * float(index / tones.size())};
}

// The notes of one part's line in a section that begins at `start`.
std::vector<SynthNote> Compose(const std::string& line, const Piece& piece, const Part& part, const Section& played,
                               double start, const Place& place) {
    // "= x.x." has one sign a step; otherwise words. Both divide the bar evenly.
    const bool signs = line.starts_with("=");
    std::vector<std::vector<std::string>> bars;
    for (auto& words : Split(line.substr(signs ? 1 : 0), '|')) {
        auto steps = Words(words);
        if (signs) {
            // Spaces between signs are only for the eye, so they do not change the number of
            // steps.
            const std::string all = Join(steps, "");
            steps.clear();
            for (char sign : all) steps.emplace_back(1, sign);
        }
        // Empty bars fall away, so a line may begin or end with "|".
        if (!steps.empty()) bars.push_back(std::move(steps));
    }
    // A line without steps keeps the part silent. In a section this also serves to switch off a
    // line from `always`.
    if (bars.empty()) return {};
    // Signs are a pattern that is repeated over the section, so their number of bars is free.
    // Words are written out and must fit it bar by bar.
    if (!signs && bars.size() != played.bars.size())
        place.Fail("the section has " + ToText(int32_t(played.bars.size())) + " bars, not " +
                   ToText(int32_t(bars.size())));
    std::vector<SynthNote> notes;
    size_t sounding = 0;  // the notes that "-" holds on
    for (size_t b = 0; b < played.bars.size(); ++b) {
        const auto& steps = bars[b % bars.size()];
        const auto& chords = played.bars[b];
        // At 2 seconds a bar, 16 steps last 0.125 each, and with a hold of 0.95 a note sounds for
        // 0.11875.
        const double length = piece.Bar() / double(steps.size()), held = length * double(part.hold);
        for (size_t s = 0; s < steps.size(); ++s) {
            if (steps[s] == "-") {
                // Lengthens all notes of the last step that was not "-". As `sounding` outlives
                // the bar, a note can be held across the bar line.
                for (size_t i = sounding; i < notes.size(); ++i) notes[i].length += held;
                continue;
            }
            // Set before the test for a rest, so that a "-" after "." finds nothing to hold.
            sounding = notes.size();
            if (steps[s] == ".") continue;
            // How far the step lies within its beat. With 16 steps in 4 beats, step 2 is at 0.5
            // and swings, while step 1 at 0.25 does not. The tolerance below allows for rounding.
            const double beatPart = std::fmod(double(s) * piece.beats / double(steps.size()), 1.0);
            double at = start + double(b) * piece.Bar() + double(s) * length;
            // With a swing of 0.6 and a beat of 0.5 seconds, the note comes 0.1 seconds late.
            if (std::abs(beatPart - 0.5) < 0.01) at += piece.swing * piece.Beat() / 3;
            SynthNote note{part.instrument, 60, 60, at, held, part.volume, part.pan, part.reverb, part.echo};
            // The first step of each bar is stressed a little; the factors of the signs come on
            // top of it.
            if (s == 0) note.volume *= 1.1f;
            if (signs && steps[s] == "X") note.volume *= 1.35f;
            if (signs && steps[s] == "o") note.volume *= 0.55f;
            // Spreads the chords over the steps by whole division: with 2 chords and 8 steps,
            // steps 0 to 3 use the first and 4 to 7 the second.
            for (float pitch : Pitches(steps[s], signs, part, chords[s * chords.size() / steps.size()], place)) {
                note.pitch = note.end = pitch;
                notes.push_back(note);
                // Each further note of the step starts a little later, from the lowest up when the
                // sign is "c".
                note.start += double(part.strum);
            }
        }
    }
    return notes;
}
}  // namespace

Score::Score(std::string_view instruments, const std::string& file) {
    Place place{file};
    EachLine(instruments, place, [&](const std::string& line) {
        auto words = Words(line);
        auto wave = words.size() < 2 ? std::end(WAVES) : std::ranges::find(WAVES, words[1]);
        if (wave == std::end(WAVES)) place.Fail("an instrument has a name and a wave");
        SynthLayer layer;
        // The position in WAVES is the value of the enum.
        layer.wave = static_cast<SynthLayer::eWave>(wave - WAVES);
        for (size_t i = 2; i < words.size(); ++i) {
            auto parts = Split(words[i], '=');
            auto found = std::ranges::find_if(PARAMETERS, [&](auto& row) { return row.name == parts[0]; });
            if (parts.size() != 2 || found == std::end(PARAMETERS)) place.Fail("there is no \"" + words[i] + "\"");
            layer.*found->field = Number(parts[1], place);
        }
        // Tested after all words are read, so that the defaults are covered too. Zero is refused
        // for these times; `attack` is not among them.
        for (float time : {layer.decay, layer.release, layer.indexdecay, layer.sweepdecay, layer.droptime})
            if (time <= 0 || time > 10) place.Fail("a time lies between 0 and 10 seconds");
        // Several lines with the same name do not replace each other: each adds a layer to the
        // instrument.
        m_Instruments[words[0]].push_back(layer);
    });
}

// NAMES [*VOLUME] [=SECONDS]: INSTRUMENT NOTE.. [LENGTH] [@START] [*VOLUME] [+STEP] [~REVERB], ...
std::vector<Score::Sound> Score::ReadSounds(std::string_view text, const std::string& file) const {
    std::vector<Sound> sounds;
    Place place{file};
    EachLine(text, place, [&](const std::string& line) {
        size_t colon = line.find(':');
        if (colon == line.npos) place.Fail("a sound has its names, a colon and its notes");
        Sound sound;
        // The words before the colon may come in any order; their first character tells a setting
        // from a name.
        for (auto& name : Words(line.substr(0, colon))) {
            if (name[0] == '*')
                sound.volume = Number(name.substr(1), place);
            else if (name[0] == '=')
                sound.seconds = std::clamp(double(Number(name.substr(1), place)), 0.05, 60.0);
            else
                sound.names.push_back(name);
        }
        for (auto& layer : Split(line.substr(colon + 1), ',')) {
            auto words = Words(layer);
            auto instrument = words.empty() ? m_Instruments.end() : m_Instruments.find(words[0]);
            if (instrument == m_Instruments.end()) place.Fail("there is no instrument \"" + Trim(layer) + "\"");
            // Collects the settings of this layer. They begin anew after each comma, so a volume
            // or start does not carry over.
            SynthNote note;
            note.instrument = &instrument->second;
            note.length = 0.1;
            double step = 0;
            std::vector<SynthNote> notes;
            for (size_t i = 1; i < words.size(); ++i) {
                const std::string& word = words[i];
                if (word[0] == '@')
                    note.start = double(Number(word.substr(1), place));
                else if (word[0] == '*')
                    note.volume = Number(word.substr(1), place);
                else if (word[0] == '+')
                    step = double(Number(word.substr(1), place));
                else if (word[0] == '~')
                    note.reverb = Number(word.substr(1), place);
                else if (auto length = ParseFloat(word))
                    note.length = double(*length);
                else {
                    // "c4>c5" glides from 60 to 72; without ">" the note ends on the pitch it
                    // began with. In "a.c4" the "a" is the vowel, and it stays for the following
                    // notes of the layer until another is given.
                    auto parts = Split(word, '>');
                    // A vowel may stand before the note of a voice.
                    if (parts[0].size() > 2 && parts[0][1] == '.')
                        note.vowel = parts[0][0], parts[0] = parts[0].substr(2);
                    note.pitch = Pitch(parts[0], place);
                    note.end = parts.size() > 1 ? Pitch(parts[1], place) : note.pitch;
                    notes.push_back(note);
                }
            }
            if (notes.empty() || note.length <= 0 || note.length > 20 || note.start < 0 || note.start > 20 ||
                step < 0 || step > 5)
                place.Fail("\"" + Trim(layer) + "\" has no note, or one too long");
            for (size_t i = 0; i < notes.size(); ++i) {
                // Starts from the final settings, so a length or volume written after the notes
                // applies to them as well. Only pitch, end and vowel are each note's own.
                SynthNote one = note;
                one.pitch = notes[i].pitch, one.end = notes[i].end, one.vowel = notes[i].vowel;
                // With "@0.1 +0.05" three notes start at 0.1, 0.15 and 0.2. Without a step they
                // sound together.
                one.start += step * double(i);
                sound.notes.push_back(one);
            }
        }
        if (sound.names.empty()) place.Fail("a sound has a name");
        sounds.push_back(std::move(sound));
    });
    return sounds;
}

Score::Music Score::ReadMusic(std::string_view text, const std::string& file) const {
    Place place{file};
    Music music;
    Piece piece;
    // Points into the map once a section is named. This stays valid when more are added, as a
    // std::map does not move its entries.
    Section* section = &piece.always;
    // The words of the format are tested before the names of parts, so a part called "volume"
    // could not have a line. A part must be declared above its first line. As notes are made only
    // after the last line, a tempo holds for the whole piece wherever it stands.
    EachLine(text, place, [&](const std::string& line) {
        auto words = Words(line);
        const std::string& first = words[0];
        const std::string second = words.size() > 1 ? words[1] : "";
        if (first == "names")
            music.names.assign(words.begin() + 1, words.end());
        else if (first == "tempo")
            piece.tempo = std::clamp(double(Number(second, place)), 20.0, 300.0);
        else if (first == "beats")
            piece.beats = std::clamp(double(Number(second, place)), 1.0, 12.0);
        else if (first == "swing")
            piece.swing = std::clamp(double(Number(second, place)), 0.0, 0.9);
        else if (first == "volume")
            music.volume = Number(second, place);
        else if (first == "order")
            piece.order.assign(words.begin() + 1, words.end());
        else if (first == "section")
            section = &piece.sections[second];
        else if (first == "chords") {
            // Skips the six letters of "chords". Several such lines in a section add their bars
            // one after the other.
            for (auto& bar : Split(line.substr(6), '|')) {
                std::vector<Chord> chords;
                for (auto& word : Words(bar)) chords.push_back(ReadChord(word, place));
                if (!chords.empty()) section->bars.push_back(std::move(chords));
            }
        } else if (first == "part") {
            piece.parts[second] = ReadPart(words, m_Instruments, place);
        } else if (piece.parts.contains(first)) {
            // The line number is kept, because mistakes in the steps come to light only when the
            // section is composed.
            section->lines[first] = {Trim(line.substr(first.size())), place.line};
        } else {
            place.Fail("there is no part \"" + first + "\"");
        }
    });
    // A section named several times is composed again each time, at its new start.
    for (auto& name : piece.order) {
        auto played = piece.sections.find(name);
        if (played == piece.sections.end()) place.Fail("there is no section \"" + name + "\"");
        if (played->second.bars.empty()) place.Fail("section " + name + " has no chords");
        for (auto& [partName, part] : piece.parts) {
            // The section's own line goes before the common one. The chords come from the played
            // section in both cases.
            const Section& from = played->second.lines.contains(partName) ? played->second : piece.always;
            auto found = from.lines.find(partName);
            if (found == from.lines.end()) continue;
            // Goes back to the line where the part was written, so that an error from Compose
            // points there.
            place.line = found->second.second;
            std::ranges::copy(Compose(found->second.first, piece, part, played->second, music.seconds, place),
                              std::back_inserter(music.notes));
        }
        // The length so far is also the start of the next section: after 8 bars of 2 seconds it
        // begins at 16.
        music.seconds += piece.Bar() * double(played->second.bars.size());
    }
    // Refuses a piece without sections to play, and also one longer than ten minutes.
    if (music.seconds <= 0 || music.seconds > 600) place.Fail("the piece has no order of sections");
    // Three quarters of a beat, so that the echo follows the tempo: 0.375 seconds at 120.
    music.echoSeconds = piece.Beat() * 0.75;
    return music;
}
