#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Numbers as text, the same whatever the machine's language is.
std::string ToText(int32_t value);
std::string ToText(int64_t value);
std::string ToText(uint32_t value);
std::string ToText(uint64_t value);
std::string ToText(float value);                          // the shortest of at most 7 digits: 0.1, 12.5, 1E+10
std::string ToText(double value);                         // at most 15 digits
std::string ToText(bool value) = delete;                  // say what is meant
std::string ToTextFixed(double value, int32_t decimals);  // 1 decimal: 2 = "2.0"; halves go away from zero
std::string ToTextPadded(int64_t value, int32_t digits);  // 3 digits: 7 = "007", -7 = "-007"
std::string ToTextGrouped(int64_t value);                 // 1,234,567

// Decimal, with an optional sign and white space around it; nothing else, and no overflow.
std::optional<int32_t> ParseInt(std::string_view text);
std::optional<int64_t> ParseLong(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);  // also with an exponent
inline int32_t ParseInt(std::string_view text, int32_t other) { return ParseInt(text).value_or(other); }
inline int64_t ParseLong(std::string_view text, int64_t other) { return ParseLong(text).value_or(other); }
inline float ParseFloat(std::string_view text, float other) { return ParseFloat(text).value_or(other); }
std::optional<uint32_t> ParseHex(std::string_view text);  // digits only

int64_t MulDiv(int64_t value, int64_t factor, int64_t divisor);  // no overflow between; limited; 0 for divisor 0
