#pragma once
#include "engine/base/Base.h"
#include "engine/base/Random.h"

class RandomUtil {
public:
    static bool RandomBool() { return RandomInt(0, 2) == 0; }
    static bool Range100(int32_t v) { return v >= 100 || RandomInt(0, 100) < v; }  // a chance of v percent
    static int32_t RandomSign() { return RandomValue() - 0.5f >= 0 ? 1 : -1; }

    // start, start + 1, ... in some order; not every order is equally likely.
    static std::vector<int32_t> MakeArray(int32_t start, int32_t count);
    static void MakeList(std::vector<int32_t>& list, int32_t start, int32_t count) { list = MakeArray(start, count); }
    template <class T>
    static void SwapList(std::vector<T>& list) {
        auto count = static_cast<int32_t>(list.size());
        for (int32_t i = 0; i < count; ++i) {
            auto a = static_cast<size_t>(RandomInt(0, count));
            auto b = static_cast<size_t>(RandomInt(0, count));
            std::swap(list[a], list[b]);
        }
    }
};

// A small generator of its own; the same seed gives the same numbers.
class XorShift128 {
public:
    XorShift128();  // from the present time
    explicit XorShift128(int32_t seed);
    XorShift128(int32_t x, int32_t y, int32_t z, int32_t w) : W(w), X(x), Y(y), Z(z) {}
    int32_t Next();                          // 0 to 2147483647
    int32_t Next(int32_t min, int32_t max);  // max excluded; min when the range is empty
    int32_t Next(int32_t max) { return Next(0, max); }

private:
    int32_t W, X, Y, Z;
};
