#pragma once
#include <concepts>
#include <string>
#include <string_view>
#include <vector>

// Arguments of a text with numbered placeholders, "{%0}": numbers and texts, written as the game shows them.
//   FillText("{%0}/{%1}", {5, name});
class TextArg {
public:
    TextArg() = default;
    TextArg(std::string text) : m_Text(std::move(text)) {}
    TextArg(std::string_view text) : m_Text(text) {}
    TextArg(const char* text) : m_Text(text ? text : "") {}
    template <std::integral T>
    TextArg(T number) : m_Text(std::to_string(number)) {}
    TextArg(float number);  // shortest form with at most 7 significant digits
    TextArg(double number) : TextArg(static_cast<float>(number)) {}

    const std::string& Text() const { return m_Text; }

private:
    std::string m_Text;
};
using TextArgs = std::vector<TextArg>;

// Without arguments the text comes back unchanged. A placeholder that is not closed or holds no number is copied; one
// whose argument is missing puts nothing.
std::string FillText(std::string_view text, const TextArgs& args);

// One fixed decimal: "3.5".
std::string TextF1(float number);
