#pragma once
#include <cstdint>
#include <optional>

#include "engine/base/DateTime.h"

// The game's time. It stands still within a frame.
struct Clock {
    static void NextFrame(double elapsedSeconds);  // called once by the main loop
    static float FrameSeconds();                   // of this frame, scaled
    static float UnscaledFrameSeconds();
    static double GameSeconds();  // sum of the scaled frames
    static int64_t FrameCount();
    static float TimeScale();
    static void SetTimeScale(float scale);  // holds from the next frame on; below 0 counts as 0

    static double RealSeconds();  // since the start, also between frames and while paused
    // Off-screen runs and tests: real time and the wall clock go on only with the frames, from this moment (UTC).
    static void FollowFrames(std::optional<DateTime> start);
    static void Reset();
    // Play scripts and tests begin at the same moment whenever they run: the machine's clock, that much later.
    static void Move(TimeSpan later);
};
