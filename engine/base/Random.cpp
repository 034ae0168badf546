#include "engine/base/Random.h"

#include <chrono>

namespace {
uint64_t g_State = static_cast<uint64_t>(std::chrono::system_clock::now().time_since_epoch().count());

uint32_t Next() {  // splitmix64
    uint64_t z = g_State += 0x9E3779B97F4A7C15u;
    z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9u;
    z = (z ^ z >> 27) * 0x94D049BB133111EBu;
    return static_cast<uint32_t>((z ^ z >> 31) >> 32);
}
}  // namespace

void SetRandomSeed(uint64_t seed) { g_State = seed; }

int32_t RandomInt(int32_t min, int32_t max) {
    if (max <= min) return min;
    uint64_t range = static_cast<uint64_t>(int64_t(max) - min);
    return static_cast<int32_t>(min + static_cast<int64_t>(Next() * range >> 32));
}

float RandomFloat(float min, float max) {
    float part = static_cast<float>(Next() >> 8) / 16777215.0f;
    return min * (1 - part) + max * part;
}
