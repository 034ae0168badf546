/*
 * Follows sound from written text to samples: text is read into notes, the notes are rendered to
 * interleaved stereo floats, and the result is measured. Pitch is judged by counting zero
 * crossings within a time window, so the checks allow a tolerance instead of comparing exact
 * samples. Other tests look for a telling piece of text in the error that faulty input raises, and
 * the last one sends samples through encoding and decoding.
 */
#include "engine/sound/Score.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numeric>
#include <thread>

#include "engine/sound/SoundData.h"

namespace {
// Built at the first call and then shared by the tests, which works because both read methods are
// const.
const Score& Instruments() {
    static const Score score(
        "tone sine attack=.005 decay=1 sustain=.9 release=.05\nstring pluck damp=1 decay=2 release=1\n", "instruments");
    return score;
}

// How often it crosses zero upwards.
float Pitch(const std::vector<float>& samples, double from, double to) {
    // Seconds become indexes of left samples, two floats to a frame: 0.1 s is frame 4800, index
    // 9600.
    size_t first = size_t(from * SoundData::RATE) * 2, end = std::min(samples.size(), size_t(to * SoundData::RATE) * 2);
    size_t count = 0, at = 0, last = 0;
    for (size_t i = first + 2; i < end; i += 2)
        if (samples[i - 2] <= 0 && samples[i] > 0) count++ ? last = i : at = last = i;
    // The crossings enclose one period fewer than their number, and their indexes count two to a
    // frame. Neighbours 218 floats apart are 109 frames apart, which gives about 440 Hz.
    return count < 2 ? 0 : float(count - 1) * SoundData::RATE / (float(last - at) / 2);
}

TEST(Score, SoundsWhatIsWritten) {
    auto sounds = Instruments().ReadSounds("# comment\nup: tone a4 a5 .2 +.3\nslide other: tone a4>a5 .5\n", "test");
    ASSERT_EQ(sounds.size(), 2u);
    EXPECT_EQ(sounds[1].names, (std::vector<std::string>{"slide", "other"}));
    auto samples = Synth::Render(sounds[0].notes);
    EXPECT_NEAR(Pitch(samples, 0.02, 0.18), 440, 3);
    EXPECT_NEAR(Pitch(samples, 0.32, 0.48), 880, 5);
    auto string = Synth::Render(Instruments().ReadSounds("s: string a6 1", "test")[0].notes);
    EXPECT_NEAR(Pitch(string, 0.1, 0.3), 1760, 5);
}

TEST(Score, MusicKeepsItsChordsAndLoops) {
    auto music = Instruments().ReadMusic(
        "names one two\ntempo 120\norder A A\npart bass tone low=c3\npart pad tone low=c4\npart song tone\nbass = "
        "R.F.\npad = c...\n"
        "section A\nchords C | G/B\nsong c5 - e5+g5 . | d5 - - -\n",
        "test");
    EXPECT_EQ(music.names.size(), 2u);
    // Section A has two bars and the order plays it twice; at tempo 120 a bar of four beats lasts
    // 2 s, so four bars make 8 s.
    EXPECT_DOUBLE_EQ(music.seconds, 8);
    std::vector<int> second;  // what begins with the second bar
    for (auto& note : music.notes)
        if (std::abs(note.start - 2) < 0.01) second.push_back(int(note.pitch));
    std::ranges::sort(second);
    EXPECT_EQ(second, (std::vector<int>{59, 62, 67, 71, 74})) << "b3; d4 g4 b4; d5";
    // A note over the end goes on at the start.
    SynthNote last = music.notes[0];
    // Of this note 0.1 s lies past the end of the 1 s loop, which is more than the first 4800
    // floats (0.05 s) searched below.
    last.start = 0.9, last.length = 0.2;
    auto samples = Synth::Render({last}, 1);
    ASSERT_EQ(samples.size(), size_t(SoundData::RATE) * 2);
    EXPECT_NEAR(samples[0], samples[samples.size() - 2], 0.1);
    EXPECT_GT(std::abs(*std::ranges::max_element(samples.begin(), samples.begin() + 4800)), 0.5f);
}

TEST(Score, NamesTheLineThatIsWrong) {
    const std::pair<const char*, const char*> music[] = {
        {"order A\n", "no section"},
        {"order A\nsection A\n", "no chords"},
        {"section A\nchords C | H\n", "test:2"},
        {"part a nothing\n", "test:1"},
        {"melody c4\n", "no part"},
        {"tempo fast\n", "no number"},
        {"order A\npart a tone\nsection A\nchords C | C\na c4 | c4 | c4\n", "2 bars"},
        {"", "no order"},
    };
    const std::pair<const char*, const char*> sounds[] = {{"a: tone h4", "no note"},
                                                          {"a tone c4", "colon"},
                                                          {"\na: drum c4", "test:2"},
                                                          {"a: tone c4 99", "too long"},
                                                          {"a: tone", "no note"}};
    // A text that is wrongly accepted is noted as a failure without ending the test, so the
    // remaining cases still run.
    auto fails = [](auto read, const char* text, const char* expected) {
        try {
            read(text);
            ADD_FAILURE() << "accepted: " << text;
        } catch (const FormatError& error) {
            EXPECT_NE(std::string(error.what()).find(expected), std::string::npos) << text << ": " << error.what();
        }
    };
    for (auto& [text, expected] : music) fails([](auto t) { Instruments().ReadMusic(t, "test"); }, text, expected);
    for (auto& [text, expected] : sounds) fails([](auto t) { Instruments().ReadSounds(t, "test"); }, text, expected);
    fails([](auto t) { Score(t, "test"); }, "a sine tone=3", "tone=3");
}

TEST(Score, FilesKeepLengthAndLevel) {
    SynthNote note = Instruments().ReadSounds("a: tone a4 .5", "test")[0].notes[0];
    auto samples = Synth::Render({note}, 0.7);
    Synth::Level(samples, 0.3f, 0.8f);
    for (int32_t channels : {1, 2}) {
        // A worker decodes, so the samples may be read only once IsReady holds. At 0.7 s the sound
        // is short enough to be kept decoded, and a mono file too must come back with two samples
        // a frame.
        auto sound = SoundData::Decode(Synth::Encode(samples, channels, 64000), "made");
        while (!sound->IsReady()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        EXPECT_EQ(sound->Frames(), int64_t(samples.size() / 2));
        std::vector<float> heard;
        for (int16_t value : sound->Samples()) heard.push_back(float(value) / 32768);
        EXPECT_NEAR(Synth::Loudness(heard), 0.3f, 0.02f);
        EXPECT_LT(Synth::Peak(heard), 0.85f);
        EXPECT_NEAR(Pitch(heard, 0.05, 0.45), 440, 3);
    }
}
}  // namespace
