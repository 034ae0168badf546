#include "ui/FrameRoom.h"

#include "engine/base/Clock.h"
#include "engine/base/Object.h"

bool IsFrameFull() {
    constexpr int32_t FULL = 5000;
    static int64_t frame = -1;
    static int32_t before = 0;
    if (std::exchange(frame, Clock::FrameCount()) != Clock::FrameCount()) before = LiveObjects();
    return LiveObjects() > before + FULL;
}
