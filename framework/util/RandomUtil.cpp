#include "framework/util/RandomUtil.h"

#include <numeric>

#include "engine/base/DateTime.h"

std::vector<int32_t> RandomUtil::MakeArray(int32_t start, int32_t count) {
    std::vector<int32_t> list(static_cast<size_t>(std::max(count, 0)));
    std::iota(list.begin(), list.end(), start);
    SwapList(list);
    return list;
}

XorShift128::XorShift128() : XorShift128(static_cast<int32_t>(DateTime::Now().ticks)) {}

XorShift128::XorShift128(int32_t seed) {
    W = seed ^ 123456789;
    uint32_t bits = static_cast<uint32_t>(seed) << ((static_cast<uint32_t>(seed) + 16) & 31);
    int32_t high = static_cast<int32_t>(bits) >> 16;
    X = high ^ 362436069;
    Y = static_cast<int32_t>(static_cast<uint32_t>(W) + static_cast<uint32_t>(X)) ^ 521288629;
    Z = Y ^ high ^ 282281686;
}

int32_t XorShift128::Next() {
    int32_t t = X ^ static_cast<int32_t>(static_cast<uint32_t>(X) << 11);
    t ^= t >> 8;
    int32_t next = t ^ W ^ (W >> 19);
    X = Y, Y = Z, Z = W, W = next;
    return next & INT32_MAX;
}

int32_t XorShift128::Next(int32_t min, int32_t max) {
    int64_t range = int64_t(max) - min;
    int32_t drawn = Next();
    return range <= 0 ? min : static_cast<int32_t>(min + (drawn >> 1) % range);
}
