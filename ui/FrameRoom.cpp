#include "ui/FrameRoom.h"

#include "engine/base/Clock.h"
#include "engine/base/Object.h"

namespace {
// The objects that there were before this frame made any.
int64_t& Before() {
    static int64_t frame = -1, before = 0;
    if (std::exchange(frame, Clock::FrameCount()) != Clock::FrameCount()) before = LiveObjects();
    return before;
}
}  // namespace

bool IsFrameFull() {
    constexpr int64_t FULL = 5000;
    return LiveObjects() > Before() + FULL;
}
void CountAsMade(int64_t bytes) {
    constexpr int64_t BYTES = 60;  // are read in the time that an object takes
    Before() -= bytes / BYTES;
}
