#pragma once
#include "engine/base/Base.h"
#include "engine/sound/SoundData.h"

using SoundId = uint32_t;                        // of one playback; 0 = none
ENUM(eSoundState, PREPARING, PLAYING, REMOVED);  // REMOVED: ended, stopped, or never there

// Plays sounds over each other. Called on the main thread, never blocks.
class SoundMixer {
public:
    // Opens the device. Without one, and in off-screen runs, sounds pass silently with the frames' time.
    ENUM(eOutput, DEVICE, SILENT);
    static void Start(eOutput output = eOutput::DEVICE);
    static void End();
    static bool IsStarted();
    static void Frame(double seconds);  // called once a frame by whoever runs the main loop
    // In place of Frame: what a device would be given, left, right, left ... from -1 to 1.
    static std::vector<float> Listen(double seconds);
    // Whether a sound with `name` in its name has begun since the one that the last such question found.
    static bool HasBegun(std::string_view name);

    static SoundId Play(SoundDataPtr sound, float volume = 1, bool loop = false, bool paused = false);
    static eSoundState State(SoundId id);
    static void SetVolume(SoundId id, float volume);  // 1 = as authored; up to 2
    static void SetPaused(SoundId id, bool paused);
    static void Stop(SoundId id);
    static double Seconds(SoundId id);  // since its start, over all loops
    // The whole game is in the background.
    static void SetAllPaused(bool paused);
};
