#pragma once
#include <cstdint>

// Whether this frame has made and read so much that what else a screen needs waits for the next one.
bool IsFrameFull();
void CountAsMade(int64_t bytes);  // that are read in this frame
void EmptyFrameRoom();            // called by the clock when a frame begins
