#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Bytes.h"

// Text is UTF-8. Lengths, positions and cuts that the game states count 16-bit units: these functions do.
// Damaged UTF-8 reads as U+FFFD; a cut through the middle of a character leaves that character out.
int32_t Units(std::string_view text);
std::string CutUnits(std::string_view text, int32_t count);  // the first `count` units
std::string SubUnits(std::string_view text, int32_t start, int32_t count = INT32_MAX);
int32_t FindUnits(std::string_view text, std::string_view word, int32_t start = 0);  // -1 = none
char16_t UnitAt(std::string_view text, int32_t unit);                                // 0 = outside
size_t UnitToByte(std::string_view text, int32_t unit);
int32_t ByteToUnit(std::string_view text, size_t byte);

std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view units);
std::u32string ToUtf32(std::string_view text);
std::string FromUtf32(std::u32string_view characters);
char32_t NextCharacter(std::string_view text, size_t& byte);  // reads one and moves on; U+FFFD when damaged
void AppendCharacter(std::string& text, char32_t character);
bool IsUtf8(std::string_view text);

std::vector<std::string> Split(std::string_view text, char separator);  // "" gives one empty part
std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string Replace(std::string_view text, std::string_view from,
                    std::string_view to);  // every one; empty `from`: none
bool Contains(std::string_view text, std::string_view word);
std::string Trim(std::string_view text);  // white space of any script, at both ends
std::string TrimStart(std::string_view text);
std::string TrimEnd(std::string_view text);
bool IsBlank(std::string_view text);  // nothing but white space

std::string ToLower(std::string_view text);  // the same in every country; full-width letters too
std::string ToUpper(std::string_view text);
std::string FoldCase(std::string_view text);  // for comparing without regard to case

std::vector<std::string> TextElements(std::string_view text);  // a base with its combining marks, or one character
std::string LanguageName(const std::string& code);             // "ja" is "Japanese"; "Unknown" for none
std::string_view CharacterCategory(char32_t character);        // "Lu", "So", "Co", "Cn" ...

enum class Encoding { ShiftJis, EucJp, Utf16, Utf8, Ascii };  // Utf16 is little-endian
std::string Decode(ByteView bytes, Encoding encoding);        // what cannot be read becomes U+FFFD, or "?" in ASCII
Bytes Encode(std::string_view text, Encoding encoding);       // what the encoding lacks becomes "?"
