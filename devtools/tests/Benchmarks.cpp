#include "devtools/tests/Benchmarks.h"

#include <cmath>
#include <numeric>

namespace {
// What nobody reads would not be worked out.
volatile float g_FloatResult;
volatile int32_t g_IntResult;
}  // namespace

// --- Integers and texts

void Benchmark_Dhrystone::Release() {
    // One after the other: each holds the next one, and the last two each other.
    for (RecPtr record = std::exchange(Next_Ptr_Glob, nullptr); record;)
        record = std::exchange(record->Ptr_Comp, nullptr);
    Ptr_Glob = nullptr;
}

void Benchmark_Dhrystone::Proc() {
    constexpr int32_t RUNS = 999'999;
    Release();
    Next_Ptr_Glob = std::make_shared<Rec>();
    Ptr_Glob = std::make_shared<Rec>(Rec{Next_Ptr_Glob, Ident_1, Ident_3, 40, "DHRYSTONE PROGRAM, SOME STRING"});
    const std::string first = "DHRYSTONE PROGRAM, 1'ST STRING";
    std::string second;
    Arr_2_Glob[8][7] = 10;
    int32_t one = 0, two = 0, three = 0;
    for (int32_t run = 1; run <= RUNS; ++run) {
        Proc_5();
        Proc_4();
        one = 2, two = 3;
        second = "DHRYSTONE PROGRAM, 2'ND STRING";
        int32_t kind = Ident_2;
        Bool_Glob = !Func_2(first, second);
        while (one < two) {
            three = 5 * one - two;
            three = Proc_7(one, two, three);
            ++one;
        }
        Proc_8(Arr_1_Glob, Arr_2_Glob, one, three);
        Ptr_Glob = Proc_1(Ptr_Glob);
        for (char16_t letter = 'A'; letter <= Ch_2_Glob; ++letter) {
            if (kind != Func_1(letter, 'C')) continue;
            kind = Proc_6(Ident_1, kind);
            second = "DHRYSTONE PROGRAM, 3'RD STRING";
            two = Int_Glob = run;
        }
        two *= one;
        one = two / three;
        two = 7 * (two - three) - one;
        one = Proc_2(one);
    }
    g_IntResult = one + two + three;
}

Benchmark_Dhrystone::RecPtr Benchmark_Dhrystone::Proc_1(RecPtr record) {
    RecPtr next = record->Ptr_Comp;
    record->Ptr_Comp = std::make_shared<Rec>(*Ptr_Glob);
    record->Int_Comp = next->Int_Comp = 5;
    next->Ptr_Comp = record->Ptr_Comp;
    next->Ptr_Comp = Proc_3(next->Ptr_Comp);
    if (next->Discr != Ident_1) return std::make_shared<Rec>(*record->Ptr_Comp);
    next->Int_Comp = 6;
    next->Enum_Comp = Proc_6(record->Enum_Comp, next->Enum_Comp);
    next->Ptr_Comp = Ptr_Glob->Ptr_Comp;
    next->Int_Comp = Proc_7(next->Int_Comp, 10, next->Int_Comp);
    return record;
}
int32_t Benchmark_Dhrystone::Proc_2(int32_t value) { return Ch_1_Glob == 'A' ? value + 9 - Int_Glob : value; }
Benchmark_Dhrystone::RecPtr Benchmark_Dhrystone::Proc_3(RecPtr record) {
    if (!Ptr_Glob) return record;
    Ptr_Glob->Int_Comp = Proc_7(10, Int_Glob, Ptr_Glob->Int_Comp);
    return Ptr_Glob->Ptr_Comp;
}
void Benchmark_Dhrystone::Proc_4() {
    Bool_Glob = Bool_Glob || Ch_1_Glob == 'A';
    Ch_2_Glob = 'B';
}
void Benchmark_Dhrystone::Proc_5() {
    Ch_1_Glob = 'A';
    Bool_Glob = false;
}
int32_t Benchmark_Dhrystone::Proc_6(int32_t value, int32_t) {
    const int32_t usual = Func_3(value) ? value : Ident_4;
    switch (value) {
        case Ident_1:
            return Ident_1;
        case Ident_2:
            return Int_Glob > 100 ? Ident_1 : Ident_4;
        case Ident_3:
            return Ident_2;
        case Ident_5:
            return Ident_3;
        default:
            return usual;
    }
}
int32_t Benchmark_Dhrystone::Proc_7(int32_t a, int32_t b, int32_t) { return b + a + 2; }
void Benchmark_Dhrystone::Proc_8(int32_t* list, int32_t (*table)[50], int32_t a, int32_t b) {
    const int32_t at = a + 5;
    list[at] = b;
    list[at + 1] = list[at];
    list[at + 30] = at;
    for (int32_t i = at; i <= at + 1; ++i) table[at][i] = at;
    ++table[at][at - 1];
    table[at + 20][at] = list[at];
    Int_Glob = 5;
}
int32_t Benchmark_Dhrystone::Func_1(char16_t a, char16_t b) {
    if (a != b) return Ident_1;
    Ch_1_Glob = a;
    return Ident_2;
}
bool Benchmark_Dhrystone::Func_2(const std::string& a, const std::string& b) {
    int32_t at = 2;
    char16_t letter = 0;
    while (at <= 2)
        if (Func_1(static_cast<char16_t>(a[at]), static_cast<char16_t>(b[at + 1])) == Ident_1) letter = 'A', ++at;
    if (letter >= 'W' && letter < 'Z') at = 7;
    if (letter == 'R') return true;
    if (a.compare(b) <= 0) return false;
    Int_Glob = at + 7;
    return true;
}

// --- Single-precision arithmetic

void Benchmark_Whetstone::whetstones(int64_t xtra, int64_t x100) {
    constexpr float T = 0.49999975f, T1 = 0.50000025f, T2 = 2;
    float t = T, e1[4] = {1, -1, -1, -1};
    const auto section = [&](int64_t count, auto&& kernel, auto&& after) {
        for (int64_t i = 0; i < xtra; ++i, after())
            for (int64_t n = 0; n < count; ++n) kernel();
        t = T;
    };
    const auto turn = [&] { t = 1 - t; };
    const auto stay = [] {};

    section(
        12 * 10 * x100,
        [&] {
            e1[0] = (e1[0] + e1[1] + e1[2] - e1[3]) * t;
            e1[1] = (e1[0] + e1[1] - e1[2] + e1[3]) * t;
            e1[2] = (e1[0] - e1[1] + e1[2] + e1[3]) * t;
            e1[3] = (-e1[0] + e1[1] + e1[2] + e1[3]) * t;
        },
        turn);
    section(
        14 * x100, [&] { pa(e1, t, T2); }, turn);

    int64_t j = 1, k = 2, l = 3;
    section(
        345 * x100,
        [&] {
            j = j == 1 ? 2 : 3;
            j = j > 2 ? 0 : 1;
            j = j < 1 ? 1 : 0;
        },
        stay);
    g_IntResult = static_cast<int32_t>(j);

    j = 1;
    section(
        210 * x100,
        [&] {
            j = j * (k - j) * (l - k);
            k = l * k - (l - j) * k;
            l = (l - k) * (k + j);
            e1[l - 2] = static_cast<float>(j + k + l);
            e1[k - 2] = static_cast<float>(j * k * l);
        },
        stay);
    g_FloatResult = e1[0] + e1[1] + e1[2] + e1[3];

    float x = 0.5f, y = 0.5f;
    section(
        32 * x100 - 1,
        [&] {
            x = t * std::atan(T2 * std::sin(x) * std::cos(x) / (std::cos(x + y) + std::cos(x - y) - 1));
            y = t * std::atan(T2 * std::sin(y) * std::cos(y) / (std::cos(x + y) + std::cos(x - y) - 1));
        },
        turn);
    g_FloatResult = x + y;

    float xyz[3] = {1, 1, 1};
    section(
        899 * x100, [&] { p3(xyz, t, T1, T2); }, stay);
    g_FloatResult = xyz[0] + xyz[1] + xyz[2];

    e1[0] = 1, e1[1] = 2, e1[2] = 3;
    section(
        616 * x100, [&] { po(e1, 0, 1, 2); }, stay);
    g_FloatResult = e1[0] + e1[1] + e1[2];

    x = 0.75f;
    section(
        93 * x100, [&] { x = std::sqrt(std::exp(std::log(x) / T1)); }, stay);
    g_FloatResult = x;
}
void Benchmark_Whetstone::pa(float* e, float t, float t2) {
    for (int32_t i = 0; i < 6; ++i) {
        e[0] = (e[0] + e[1] + e[2] - e[3]) * t;
        e[1] = (e[0] + e[1] - e[2] + e[3]) * t;
        e[2] = (e[0] - e[1] + e[2] + e[3]) * t;
        e[3] = (-e[0] + e[1] + e[2] + e[3]) / t2;
    }
}
void Benchmark_Whetstone::p3(float* xyz, float t, float t1, float t2) {
    xyz[0] = xyz[1];
    xyz[1] = xyz[2];
    xyz[0] = t * (xyz[0] + xyz[1]);
    xyz[1] = t1 * (xyz[0] + xyz[1]);
    xyz[2] = (xyz[0] + xyz[1]) / t2;
}
void Benchmark_Whetstone::po(float* e1, int64_t j, int64_t k, int64_t l) {
    e1[j] = e1[k];
    e1[k] = e1[l];
    e1[l] = e1[j];
}

// --- Memory

void Benchmark_Memory::Proc() {
    constexpr size_t SIZE = 1 << 22;
    constexpr int32_t PASSES = 32;
    std::vector<int32_t> mem(SIZE);
    for (int32_t pass = 0; pass < PASSES; ++pass) {
        MemorySet(mem, pass);
        g_IntResult = MemoryRead(mem);
        MemorySwap(mem);
    }
}
void Benchmark_Memory::MemorySet(std::vector<int32_t>& mem, int32_t offset) {
    std::iota(mem.begin(), mem.end(), offset);
}
int32_t Benchmark_Memory::MemoryRead(const std::vector<int32_t>& mem) {
    uint32_t sum = 0;
    for (int32_t value : mem) sum += static_cast<uint32_t>(value);
    return static_cast<int32_t>(sum);
}
void Benchmark_Memory::MemorySwap(std::vector<int32_t>& mem) {
    constexpr size_t PARTNER[] = {4, 2, 0, 1, 5, 7, 3, 6};
    constexpr int32_t DIGITS = 7, BITS = 3;
    for (size_t i = 0; i < mem.size(); ++i) {
        size_t j = (PARTNER[(i >> (DIGITS * BITS)) & 7] & 1) << (DIGITS * BITS);
        for (int32_t shift = 0; shift < DIGITS * BITS; shift += BITS) j |= PARTNER[(i >> shift) & 7] << shift;
        std::swap(mem[i], mem[j]);
    }
}
