#pragma once
#include "engine/base/Base.h"

// Loads that measure a device: whoever calls Proc takes the time.

// Integers and texts.
class Benchmark_Dhrystone {
public:
    enum { Ident_1, Ident_2, Ident_3, Ident_4, Ident_5 };
    // Not made with New: of a million of them none may wait for the end of the frame.
    struct Rec {
        std::shared_ptr<Rec> Ptr_Comp;
        int32_t Discr = 0, Enum_Comp = 0, Int_Comp = 0;
        std::string Str_Comp;
    };
    using RecPtr = std::shared_ptr<Rec>;
    static void Proc();
    static void Release();  // the records, a million

    static RecPtr Proc_1(RecPtr record);
    static int32_t Proc_2(int32_t value);
    static RecPtr Proc_3(RecPtr record);
    static void Proc_4();
    static void Proc_5();
    static int32_t Proc_6(int32_t value, int32_t before);
    static int32_t Proc_7(int32_t a, int32_t b, int32_t before);
    static void Proc_8(int32_t* list, int32_t (*table)[50], int32_t a, int32_t b);
    static int32_t Func_1(char16_t a, char16_t b);
    static bool Func_2(const std::string& a, const std::string& b);
    static bool Func_3(int32_t value) { return value == Ident_3; }

    static inline RecPtr Ptr_Glob, Next_Ptr_Glob;
    static inline int32_t Int_Glob = 0, Arr_1_Glob[50] = {}, Arr_2_Glob[50][50] = {};
    static inline bool Bool_Glob = false;
    static inline char16_t Ch_1_Glob = 0, Ch_2_Glob = 0;
};

// Single-precision arithmetic.
class Benchmark_Whetstone {
public:
    static void Proc() { whetstones(500, 100); }
    static void whetstones(int64_t xtra, int64_t x100);
    static void pa(float* e, float t, float t2);
    static void p3(float* xyz, float t, float t1, float t2);
    static void po(float* e1, int64_t j, int64_t k, int64_t l);
};

// Memory. The lists have 2^22 elements or more.
class Benchmark_Memory {
public:
    static void Proc();
    static void MemorySet(std::vector<int32_t>& mem, int32_t offset);
    static int32_t MemoryRead(const std::vector<int32_t>& mem);
    static void MemorySwap(std::vector<int32_t>& mem);
};
