/*
 * Writes floats with std::to_chars, which ignores the locale, and fills numbered placeholders in
 * one pass from left to right, so text put in by an argument is not searched for placeholders
 * again.
 */
#include "engine/base/TextArg.h"

#include <charconv>

namespace {
template <class... Format>
std::string Written(float number, Format... format) {
    // The longest fixed float with one decimal has a sign, 39 digits, a point and a digit: 42
    // characters.
    char text[64];
    return std::string(text, std::to_chars(text, text + sizeof text, number, format...).ptr);
}
}  // namespace

TextArg::TextArg(float number) : m_Text(Written(number, std::chars_format::general, 7)) {}

std::string TextF1(float number) { return Written(number, std::chars_format::fixed, 1); }

std::string FillText(std::string_view text, const TextArgs& args) {
    if (args.empty()) return std::string(text);
    std::string filled;
    while (!text.empty()) {
        auto start = text.find("{%");
        filled += text.substr(0, start);
        if (start == text.npos) break;
        text.remove_prefix(start);
        auto end = text.find_first_not_of("0123456789", 2);
        if (end == text.npos || text[end] != '}') {
            // Only these two characters are passed over, so in "{%{%0}" the inner placeholder is
            // still found.
            filled += "{%";
            text.remove_prefix(2);
            continue;
        }
        // "{%}" has no digits, leaves `end` at 2 and so means argument 0.
        size_t number = end == 2 ? 0 : args.size();  // stays so when it does not fit
        std::from_chars(text.data() + 2, text.data() + end, number);
        if (number < args.size()) filled += args[number].Text();
        text.remove_prefix(end + 1);
    }
    return filled;
}
