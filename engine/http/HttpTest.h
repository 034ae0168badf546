#pragma once
#include <chrono>
#include <thread>

#include "engine/http/HttpClient.h"

// Between two frames of a test: what is on its way arrives first, so that a busy machine changes nothing. Who has not
// answered after so long never will; then the time flies.
inline void AwaitTransfers() {
    constexpr int32_t PATIENCE = 300;
    static int32_t waited = 0;
    for (; RunningTransfers() > 0 && waited < PATIENCE; ++waited)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    if (RunningTransfers() == 0) waited = 0;
    std::this_thread::sleep_for(std::chrono::microseconds(200));  // others decode what has come
}
