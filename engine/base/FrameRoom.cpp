#include "engine/base/FrameRoom.h"

#include "engine/base/Object.h"

namespace {
int64_t g_Before = 0;  // the objects that there were before this frame made any
}

void EmptyFrameRoom() { g_Before = LiveObjects(); }
bool IsFrameFull() {
    constexpr int64_t FULL = 5000;
    return LiveObjects() > g_Before + FULL;
}
void CountAsMade(int64_t bytes) {
    constexpr int64_t BYTES = 60;  // are read in the time that an object takes
    g_Before -= bytes / BYTES;
}
