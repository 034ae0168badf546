#pragma once
#include <cstdint>
#include <limits>

// A step machine: who asks for another step sets req, and gets it with the next Begin.
struct BtlStep {
    int32_t now = -1, req = -1, cnt = -1;  // cnt and sec are 0 in a step's first frame
    float sec = 0;

    // Once a frame, before acting; true in the step's first one.
    bool Begin(float frameSec) {
        if (now != req) {
            now = req, cnt = 0, sec = 0;
        } else if (cnt < std::numeric_limits<int32_t>::max()) {
            ++cnt, sec += frameSec;
        }
        return cnt == 0;
    }
    void Start(int32_t step) { *this = {.req = step}; }  // also when it is the present one
};
