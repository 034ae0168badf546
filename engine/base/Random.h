#pragma once
#include <cstdint>

// The engine's random source: for looks and chances, never for a fight's logic. One draw a statement.
void SetRandomSeed(uint64_t seed);
int32_t RandomInt(int32_t min, int32_t max);  // max excluded; min when the range is empty
float RandomFloat(float min, float max);      // both ends possible
inline float RandomValue() { return RandomFloat(0, 1); }
