#pragma once
#include <cstdint>

// Begins a frame of a step machine: takes over a requested step and answers how many frames the present one has lasted,
// 0 in its first.
template <class E>
int32_t TakeStep(E& step, const E& request, int32_t& count) {
    if (step != request) step = request, count = -1;
    if (count < INT32_MAX) ++count;
    return count;
}
