/*
 * Builds small sound files in memory, lets SoundData decode them and SoundMixer play them, and
 * checks states, lengths and single samples. Decoding ends at some later moment, so a sound passes
 * through Ready before it is measured or played. The mixer's time moves by the seconds given to
 * Frame or Listen, not by the clock, which makes the expected states exact. The mixer is shared by
 * the tests, so those that start a lasting loop stop it again. The last test packs two sounds into
 * a SoundSheet and reads them back.
 */
#include <gtest/gtest.h>

#include <thread>

#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Log.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/SoundSheet.h"

namespace {
// A mono sound of 16 bits.
Bytes Wave(uint32_t rate, uint32_t frames, int16_t (*sample)(uint32_t at)) {
    Bytes bytes;
    auto put = [&](const void* data, size_t size) {
        bytes.insert(bytes.end(), static_cast<const uint8_t*>(data), static_cast<const uint8_t*>(data) + size);
    };
    // Copies the lowest bytes of the value, which gives the little-endian order of a WAV file on a
    // little-endian machine.
    auto number = [&](uint32_t value, size_t size) { put(&value, size); };
    // The size after RIFF counts what follows it: 36 bytes of headers and two bytes a frame. 12000
    // frames give 24000 bytes of data and a size of 24036.
    put("RIFF", 4), number(36 + frames * 2, 4), put("WAVEfmt ", 8), number(16, 4), number(1, 2), number(1, 2);
    number(rate, 4), number(rate * 2, 4), number(2, 2), number(16, 2), put("data", 4), number(frames * 2, 4);
    for (uint32_t i = 0; i < frames; ++i) number(uint16_t(sample(i)), 2);
    return bytes;
}
Bytes Wave() {
    return Wave(24000, 12000, [](uint32_t at) { return int16_t(at % 100 * 100); });
}

// A sound that could not be decoded gets ready too; the tests with unreadable data rely on it.
SoundDataPtr Ready(SoundDataPtr sound) {
    while (!sound->IsReady()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return sound;
}

TEST(Sound, PlaysThroughItsStates) {
    SoundDataPtr sound = Ready(SoundData::Decode(Wave(), "tone"));
    EXPECT_NEAR(sound->Seconds(), 0.5, 0.01);
    SoundId once = SoundMixer::Play(sound), loop = SoundMixer::Play(sound, 0.5f, true);
    SoundId paused = SoundMixer::Play(sound, 1, false, true);
    // The sound lasts 0.5 seconds: after 0.3 it still plays, after 0.6 it has ended.
    SoundMixer::Frame(0.3);
    EXPECT_EQ(SoundMixer::State(once), eSoundState::PLAYING);
    SoundMixer::Frame(0.3);
    EXPECT_EQ(SoundMixer::State(once), eSoundState::REMOVED);
    EXPECT_EQ(SoundMixer::State(loop), eSoundState::PLAYING);
    // The time of a loop runs on over its rounds: 0.6 here, not 0.1.
    EXPECT_NEAR(SoundMixer::Seconds(loop), 0.6, 0.01);
    EXPECT_EQ(SoundMixer::Seconds(paused), 0);
    SoundMixer::Stop(loop);
    SoundMixer::Stop(paused);
    EXPECT_EQ(SoundMixer::State(loop), eSoundState::REMOVED);
}

// It is decoded while it plays: nothing may be lost or doubled where one part follows the other, or where it begins
// anew.
TEST(Sound, LongSoundPlaysWithoutGaps) {
    // The odd 777 frames keep the loop's joint away from a whole second.
    constexpr uint32_t LENGTH = SoundData::RATE * 11 + 777;
    // A ramp of 20011 steps fits into 16 bits, and a few frames lost or doubled would shift all
    // that follows.
    auto sample = [](uint32_t at) { return int16_t(at % 20011); };
    SoundDataPtr sound = Ready(SoundData::Decode(Wave(SoundData::RATE, LENGTH, sample), "music"));
    // No samples are kept for a long sound, which shows that it is streamed.
    EXPECT_TRUE(sound->Samples().empty());
    EXPECT_NEAR(sound->Seconds(), 11, 0.1);
    SoundMixer::Frame(0.01);  // what was stopped before no longer fades out
    // The second one has volume 0, so that the loop alone is heard while the other still runs to
    // its end.
    const SoundId loop = SoundMixer::Play(sound, 1, true), once = SoundMixer::Play(sound, 0);
    // 25 seconds hold two joints of the loop, near 11 and 22 seconds.
    const std::vector<float> heard = SoundMixer::Listen(25);
    int32_t wrong = 0;
    // Two values make a frame; the left one is scaled back to 16 bits and may be off by half a
    // step.
    for (uint32_t at = 0; at < heard.size() / 2; ++at)
        wrong += std::abs(heard[at * 2] * 32768 - float(sample(at % LENGTH))) > 0.5f;
    EXPECT_EQ(wrong, 0);
    EXPECT_EQ(SoundMixer::State(loop), eSoundState::PLAYING);
    EXPECT_EQ(SoundMixer::State(once), eSoundState::REMOVED);
    SoundMixer::Stop(loop);
    SoundMixer::Frame(0.01);
}

TEST(Sound, UnreadableSoundEndsAtOnce) {
    LogCapture log;
    // Asked to loop, yet without samples it has to end at the first frame.
    SoundId id = SoundMixer::Play(Ready(SoundData::Decode({1, 2, 3}, "noise")), 1, true);
    SoundMixer::Frame(0.01);
    EXPECT_EQ(SoundMixer::State(id), eSoundState::REMOVED);
    EXPECT_TRUE(log.Has("noise"));
}

TEST(Sound, FewSamplesDoNotFillTheMemory) {
    // Nine frames at one frame a second would grow to nine seconds of samples at the mixer's rate;
    // such a sound comes out empty.
    EXPECT_EQ(Ready(SoundData::Decode(Wave(1, 9, [](uint32_t) { return int16_t(0); }), "slow"))->Seconds(), 0);
}

TEST(Sound, GoesOnInAnotherFormThanItBegan) {
    // Two streams in one file, of 4608 frames each: the first has two channels, the second one.
    const auto file = FromBase64(
        "T2dnUwACAAAAAAAAAAAAAAAAAAAAAGE6MCsBM39GTEFDAQAAAWZMYUMAAAAiEgASAAAAAABKWAu4AvAAAAAAAAAAAAAAAAAA"
        "AAAAAAAAAE9nZ1MAAAAAAAAAAAAAAAAAAAEAAACt7QqoARKEAAAOBgAAAGZmbXBlZwAAAABPZ2dTAAQAEgAAAAAAAAAAAAAC"
        "AAAAzzLeIAIOAP/4WhgA1gEgfQEgfZRoT2dnUwACAAAAAAAAAAAAAAAAAAAAAOInACgBM39GTEFDAQAAAWZMYUMAAAAiEgAS"
        "AAAAAAAkFQu4APAAAAAAAAAAAAAAAAAAAAAAAAAAAE9nZ1MAAAAAAAAAAAAAAAAAAAEAAACt7QqoARKEAAAOBgAAAGZmbXBl"
        "ZwAAAABPZ2dTAAQAEgAAAAAAAAAAAAACAAAAnHxy/AILAP/4WggAgQEgfeqS");
    const SoundDataPtr sound = Ready(SoundData::Decode(*file, "two and one"));
    // Two streams of 4608 frames with two channels make 18432 values; the single channel of the
    // second stream must fill both sides.
    EXPECT_EQ(sound->Samples(), std::vector<int16_t>(2 * 2 * 4608, 1000));
}

TEST(Sound, AListOfFilesIsNoSound) {
    const std::string name = "list_" + std::to_string(getpid()) + ".wav";  // found from where the program runs
    // The listed file exists and is good, so a decoder that followed the list would yield 0.5
    // seconds instead of 0.
    ASSERT_TRUE(WriteFile(name, Wave()));
    LogCapture log;
    const std::string list = "ffconcat version 1.0\nfile '" + name + "'\n";
    EXPECT_EQ(Ready(SoundData::Decode(ByteView(list).Copy(), "list"))->Seconds(), 0);
    ASSERT_TRUE(DeleteFile(name));
}

TEST(Sound, SheetFindsCuesAndRefusesAnyCut) {
    SoundSheet::Cue a, b;
    a.id = 3, a.name = "open";
    b.id = 7, b.name = "wind", b.loop = true, b.volume = 0.5f;
    Bytes bytes = SoundSheet::Write({{a, Wave()}, {b, Wave()}});
    auto sheet = SoundSheet::Read(bytes, {}, "sheet");
    ASSERT_TRUE(sheet);
    EXPECT_EQ(sheet->NameOf(7), "wind");
    EXPECT_EQ(sheet->NameOf(8), "");
    EXPECT_EQ(sheet->Find(8), nullptr);
    EXPECT_TRUE(sheet->Find("wind")->loop);
    EXPECT_NEAR(Ready(sheet->Find(3)->sound)->Seconds(), 0.5, 0.01);
    LogCapture log;
    // The cuts go from nothing at all to a single missing byte; the sheet must be refused as a
    // whole each time.
    for (size_t size : {size_t(0), size_t(5), size_t(30), size_t(60), bytes.size() - 1})
        EXPECT_EQ(SoundSheet::Read(Bytes(bytes.begin(), bytes.begin() + int64_t(size)), {}, "cut"), nullptr) << size;
}
}  // namespace
