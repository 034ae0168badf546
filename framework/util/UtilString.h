#pragma once
#include "engine/base/Base.h"
#include "engine/base/Number.h"

// Reply fields come as text or as numbers; these turn either into what the record declares.
struct UtilString {
    static const std::string& String(const std::string& st1) { return st1; }
    static std::string String(int64_t st1) { return ToText(st1); }
    static int32_t Int(std::string_view st1, int32_t def) { return ParseInt(st1, def); }
    static int32_t Int(int32_t st1, int32_t) { return st1; }
    static int32_t Int(int64_t st1, int32_t) { return static_cast<int32_t>(st1); }
    static int64_t Long(std::string_view st1, int64_t def) { return ParseLong(st1, def); }
    static int64_t Long(int64_t st1, int64_t) { return st1; }
};

struct UtilArray {
    static void ClearAll(std::vector<int32_t>& array) { std::fill(array.begin(), array.end(), 0); }
};
