#pragma once
#include <cstdint>

// The fight's random generator. Its exact sequence is part of the behaviour.
class BtlCalcRand {
public:
    explicit BtlCalcRand(int32_t seed) { SetSeed(seed); }
    void SetSeed(int32_t seed);
    int32_t GetRand();                          // 0 to 2147483647
    int32_t GetRand(int32_t min, int32_t max);  // both included; min without a draw when max is not above it

    int32_t m_Seed = 0, m_W = 0, m_X = 0, m_Y = 0, m_Z = 0;
};
