/*
 * Yields a repeatable sequence from four state words in the xorshift manner: SetSeed derives them
 * all from the seed, and each draw moves them along and mixes a new m_W.
 */
#include "battle/core/BtlCalcRand.h"

namespace {
// 32 bits that wrap; the divisions truncate toward zero, so they differ from shifts for negative values.
uint32_t U(int32_t value) { return static_cast<uint32_t>(value); }
int32_t S(uint32_t value) { return static_cast<int32_t>(value); }
}  // namespace

void BtlCalcRand::SetSeed(int32_t seed) {
    uint32_t a = U(seed / 65536) + U(seed) * 65536u;
    m_W = seed ^ 123456789;
    m_X = S(a ^ 362436069u);
    m_Y = S((U(m_X) + U(m_W)) ^ 521288629u);
    m_Z = S(a ^ U(m_Y) ^ 282281686u);
    m_Seed = seed;
}

int32_t BtlCalcRand::GetRand() {
    int32_t t = S(U(m_X) ^ (U(m_X) << 11));
    int32_t w = m_W;
    m_X = m_Y;
    m_Y = m_Z;
    m_Z = w;
    m_W = t ^ (t / 256) ^ w ^ (w / 262144);
    return m_W & INT32_MAX;
}

int32_t BtlCalcRand::GetRand(int32_t min, int32_t max) {
    if (max <= min) return min;
    // Wraps to 0 when the bounds span all 32-bit values. For 1 to 6 it is 6, and bits of 10 give 1
    // + 4 = 5.
    uint32_t range = U(max) - U(min) + 1;
    uint32_t bits = U(GetRand()) >> 1;
    return range == 0 ? S(bits) : S(U(min) + bits % range);
}
