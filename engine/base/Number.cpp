/*
 * Writes and reads numbers with to_chars and from_chars, which ignore the locale. Whole and
 * General carry the writing; the fixed, padded and grouped forms rework their text or value.
 * Reading succeeds only if the whole text is used up, so a caller gets a full number or nullopt,
 * never the start of one.
 */
#include "engine/base/Number.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <limits>

#include "engine/base/Text.h"

namespace {
template <class T>
std::string Whole(T value) {
    // The longest 64-bit number, -9223372036854775808, takes 20 characters.
    char buffer[24];
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value).ptr;
    return std::string(buffer, end);
}

std::string General(double value, int digits) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    // Also catches negative zero, which would come out as "-0".
    if (value == 0) return "0";
    char buffer[40];
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::general, digits).ptr;
    std::string text(buffer, end);
    std::replace(text.begin(), text.end(), 'e', 'E');
    return text;
}

template <class T>
std::optional<T> Parse(std::string_view text) {
    T value{};
    // Mostly there is nothing around the number.
    if (auto plain = std::from_chars(text.data(), text.data() + text.size(), value);
        plain.ec == std::errc() && plain.ptr == text.data() + text.size())
        return value;
    std::string trimmed = Trim(text);
    const char* from = trimmed.data();
    const char* end = from + trimmed.size();
    // from_chars knows a minus but no plus, so one plus is stepped over. "+-5" keeps its plus and
    // is refused.
    if (end - from > 1 && *from == '+' && from[1] != '-') ++from;
    auto [at, error] = std::from_chars(from, end, value);
    if (error != std::errc() || at != end) return std::nullopt;
    return value;
}
}  // namespace

std::string ToText(int32_t value) { return Whole(value); }
std::string ToText(int64_t value) { return Whole(value); }
std::string ToText(uint32_t value) { return Whole(value); }
std::string ToText(uint64_t value) { return Whole(value); }
std::string ToText(float value) { return General(value, 7); }
std::string ToText(double value) { return General(value, 15); }

std::string ToTextFixed(double value, int32_t decimals) {
    if (!std::isfinite(value)) return General(value, 7);
    decimals = std::clamp(decimals, 0, 15);
    // Rounds what is shown with 15 digits, so that 0.15 becomes 0.2 and not 0.1.
    double scale = std::pow(10.0, decimals);
    double scaled = std::abs(value) * scale;
    // From 1e15 on, 15 digits no longer hold every digit before the point, so larger values skip
    // this step. Below it, 1.005 with 2 decimals scales to 100.49999999999999, is shown as 100.5
    // and becomes 1.01.
    if (scaled < 1e15) {
        std::string shown = General(scaled, 15);
        double exact = std::strtod(shown.c_str(), nullptr);
        value = std::copysign(std::floor(exact + 0.5) / scale, value);
    }
    // The largest double has 309 digits before the point; sign, point and 15 decimals still fit.
    char buffer[400];
    // Negative zero becomes plain zero, so -0.04 with 1 decimal is "0.0".
    auto end =
        std::to_chars(buffer, buffer + sizeof buffer, value == 0 ? 0.0 : value, std::chars_format::fixed, decimals).ptr;
    return std::string(buffer, end);
}

std::string ToTextPadded(int64_t value, int32_t digits) {
    std::string text = Whole(value);
    size_t sign = value < 0 ? 1 : 0;
    size_t wanted = static_cast<size_t>(std::max(digits, 0)) + sign;
    if (text.size() < wanted) text.insert(sign, wanted - text.size(), '0');
    return text;
}

std::string ToTextGrouped(int64_t value) {
    std::string text = Whole(value);
    // Works from the right, so the places still to come don't shift. first keeps a comma from
    // following the sign: -123456 becomes "-123,456".
    for (size_t at = text.size(), first = value < 0 ? 1 : 0; at > first + 3;) text.insert(at -= 3, ",");
    return text;
}

std::optional<int32_t> ParseInt(std::string_view text) { return Parse<int32_t>(text); }
std::optional<int64_t> ParseLong(std::string_view text) { return Parse<int64_t>(text); }
std::optional<float> ParseFloat(std::string_view text) {
    auto value = Parse<float>(text);
    // from_chars also reads "inf" and "nan"; these are refused here.
    return value && std::isfinite(*value) ? value : std::nullopt;
}

std::optional<uint32_t> ParseHex(std::string_view text) {
    uint32_t value = 0;
    // With base 16 from_chars takes no "0x" and, for an unsigned type, no minus.
    auto [at, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
    if (error != std::errc() || at != text.data() + text.size()) return std::nullopt;
    return value;
}

int64_t MulDiv(int64_t value, int64_t factor, int64_t divisor) {
    if (divisor == 0) return 0;
    __extension__ using Wide = __int128;
    // The product of two 64-bit values fits in 128 bits. The division cuts towards zero: -7 * 1 /
    // 2 is -3.
    Wide result = static_cast<Wide>(value) * factor / divisor;
    constexpr Wide LOW = std::numeric_limits<int64_t>::min(), HIGH = std::numeric_limits<int64_t>::max();
    return static_cast<int64_t>(std::clamp(result, LOW, HIGH));
}
