#include <gtest/gtest.h>

#include <thread>

#include "engine/base/Log.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/SoundSheet.h"

namespace {
// Half a second of a mono tone at 24000 frames a second.
Bytes Wave() {
    Bytes bytes;
    auto put = [&](const void* data, size_t size) {
        bytes.insert(bytes.end(), static_cast<const uint8_t*>(data), static_cast<const uint8_t*>(data) + size);
    };
    auto number = [&](uint32_t value, size_t size) { put(&value, size); };
    put("RIFF", 4), number(36 + 24000, 4), put("WAVEfmt ", 8), number(16, 4), number(1, 2), number(1, 2);
    number(24000, 4), number(48000, 4), number(2, 2), number(16, 2), put("data", 4), number(24000, 4);
    for (int i = 0; i < 12000; ++i) number(uint32_t(i % 100 * 100), 2);
    return bytes;
}

SoundDataPtr Ready(SoundDataPtr sound) {
    while (!sound->IsReady()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return sound;
}

TEST(Sound, PlaysThroughItsStates) {
    SoundDataPtr sound = Ready(SoundData::Decode(Wave(), "tone"));
    EXPECT_NEAR(sound->Seconds(), 0.5, 0.01);
    SoundId once = SoundMixer::Play(sound), loop = SoundMixer::Play(sound, 0.5f, true);
    SoundId paused = SoundMixer::Play(sound, 1, false, true);
    SoundMixer::Frame(0.3);
    EXPECT_EQ(SoundMixer::State(once), eSoundState::PLAYING);
    SoundMixer::Frame(0.3);
    EXPECT_EQ(SoundMixer::State(once), eSoundState::REMOVED);
    EXPECT_EQ(SoundMixer::State(loop), eSoundState::PLAYING);
    EXPECT_NEAR(SoundMixer::Seconds(loop), 0.6, 0.01);
    EXPECT_EQ(SoundMixer::Seconds(paused), 0);
    SoundMixer::Stop(loop);
    SoundMixer::Stop(paused);
    EXPECT_EQ(SoundMixer::State(loop), eSoundState::REMOVED);
}

TEST(Sound, UnreadableSoundEndsAtOnce) {
    LogCapture log;
    SoundId id = SoundMixer::Play(Ready(SoundData::Decode({1, 2, 3}, "noise")), 1, true);
    SoundMixer::Frame(0.01);
    EXPECT_EQ(SoundMixer::State(id), eSoundState::REMOVED);
    EXPECT_TRUE(log.Has("noise"));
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
    for (size_t size : {size_t(0), size_t(5), size_t(30), size_t(60), bytes.size() - 1})
        EXPECT_EQ(SoundSheet::Read(Bytes(bytes.begin(), bytes.begin() + int64_t(size)), {}, "cut"), nullptr) << size;
}
}  // namespace
