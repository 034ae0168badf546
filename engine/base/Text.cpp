/*
 * Reads and builds UTF-8 text while stating lengths and positions in UTF-16 units, and converts to
 * and from other encodings. Most of it rests on two steps: NextCharacter reads one character and
 * turns damage into U+FFFD, and AppendCharacter writes one. The unit functions find a byte offset
 * with UnitToByte, cut there and count back with ByteToUnit, walking from the start of the text
 * each time, so a call costs time in proportion to the length. ICU supplies character properties,
 * case mapping, language names and the Japanese encodings. No state is kept between calls.
 */
#include "engine/base/Text.h"

#include <unicode/brkiter.h>
#include <unicode/locid.h>
#include <unicode/normlzr.h>
#include <unicode/uchar.h>
#include <unicode/ucnv.h>
#include <unicode/unistr.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

namespace {
icu::UnicodeString ToIcu(std::string_view text) {
    return icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<int32_t>(text.size())));
}
std::string FromIcu(const icu::UnicodeString& text) {
    std::string out;
    text.toUTF8String(out);
    return out;
}
// Characters above U+FFFF take a surrogate pair in UTF-16: U+1F600 counts 2, U+6F22 counts 1.
int32_t UnitsOf(char32_t character) { return character > 0xFFFF ? 2 : 1; }
// ASCII is answered without ICU: the space and codes 9 to 13, from tab to carriage return.
// Anything higher, such as the ideographic space U+3000, depends on the Unicode White_Space
// property.
bool IsSpace(char32_t character) {
    return character < 128 ? character == ' ' || (character >= '\t' && character <= '\r')
                           : bool(u_isUWhiteSpace(static_cast<UChar32>(character)));
}
// Decode and Encode deal with ASCII, UTF-8 and UTF-16 themselves, so from there only the two
// Japanese encodings get here.
const char* NameOf(Encoding encoding) {
    return encoding == Encoding::ShiftJis ? "ibm-943_P15A-2003" : encoding == Encoding::EucJp ? "EUC-JP" : "UTF-8";
}
}  // namespace

// `byte` must lie inside the text, since text[byte] is read without a check; the loops in this
// file test that first.
char32_t NextCharacter(std::string_view text, size_t& byte) {
    auto first = static_cast<unsigned char>(text[byte]);
    if (first < 128) return ++byte, first;
    auto data = reinterpret_cast<const uint8_t*>(text.data());
    // A character takes at most 4 bytes, so a window of 8 is enough, and it keeps ICU's 32-bit
    // offset small however long the text is.
    int32_t at = 0, length = static_cast<int32_t>(std::min<size_t>(text.size() - byte, 8));
    UChar32 character;
    // On damage this makes `character` negative but still moves on by at least one byte, which is
    // what lets the callers' loops end.
    U8_NEXT(data + byte, at, length, character);
    byte += static_cast<size_t>(at);
    return character < 0 ? 0xFFFD : static_cast<char32_t>(character);
}

void AppendCharacter(std::string& text, char32_t character) {
    // Surrogates and values above U+10FFFF have no UTF-8 form, and the unsafe macro below does not
    // check for them. Replacing them first keeps the output valid and within 4 bytes.
    if (character > 0x10FFFF || (character >= 0xD800 && character < 0xE000)) character = 0xFFFD;
    char bytes[4];
    int32_t length = 0;
    U8_APPEND_UNSAFE(bytes, length, static_cast<UChar32>(character));
    text.append(bytes, static_cast<size_t>(length));
}

// NextCharacter would not do here: a genuine U+FFFD in the text is valid, but looks the same as
// damage once it is read.
bool IsUtf8(std::string_view text) {
    auto data = reinterpret_cast<const uint8_t*>(text.data());
    for (size_t at = 0; at < text.size();) {
        int32_t step = 0, length = static_cast<int32_t>(std::min<size_t>(text.size() - at, 8));
        UChar32 character;
        U8_NEXT(data + at, step, length, character);
        if (character < 0) return false;
        at += static_cast<size_t>(step);
    }
    return true;
}

int32_t Units(std::string_view text) {
    int32_t units = 0;
    for (size_t at = 0; at < text.size();) units += UnitsOf(NextCharacter(text, at));
    return units;
}

// Gives the last character boundary that is not beyond `unit`. In "aé漢😀z", unit 3 is byte 6, unit
// 4 lies inside the pair and is byte 6 too, and unit 5 is byte 10. Zero and negative units give 0,
// units past the end give the size.
size_t UnitToByte(std::string_view text, int32_t unit) {
    size_t at = 0;
    for (int32_t units = 0; at < text.size() && units < unit;) {
        size_t next = at;
        units += UnitsOf(NextCharacter(text, next));
        // The character just read straddles the limit, so `at` stays in front of it.
        if (units > unit) break;
        at = next;
    }
    return at;
}

// `byte` should be a character boundary; otherwise the severed bytes are counted as damage. An
// offset past the end counts the whole text.
int32_t ByteToUnit(std::string_view text, size_t byte) { return Units(text.substr(0, byte)); }

std::string CutUnits(std::string_view text, int32_t count) {
    return std::string(text.substr(0, UnitToByte(text, count)));
}

std::string SubUnits(std::string_view text, int32_t start, int32_t count) {
    size_t from = UnitToByte(text, std::max(start, 0));
    std::string_view rest = text.substr(from);
    // UnitToByte rounds down, so this is 1 when the start falls on the second half of a pair. For
    // "aé漢😀z" with start 4 and count 2, `from` is byte 6, which is unit 3; the pair is dropped,
    // the count falls to 1 and "z" remains.
    int32_t skipped = std::max(start, 0) - ByteToUnit(text, from);
    if (skipped > 0 && !rest.empty()) {  // the start lies inside a pair, which is left out whole
        size_t pair = 0;
        NextCharacter(rest, pair);
        rest.remove_prefix(pair);
        // The dropped half uses up one of the units asked for. INT32_MAX, the default, means the
        // whole rest and is not reduced.
        if (count != INT32_MAX) --count;
    }
    return CutUnits(rest, count);
}

// The search itself compares bytes; only the start and the result are converted. A start inside a
// pair searches from the beginning of that pair, and an empty word is found at the start.
int32_t FindUnits(std::string_view text, std::string_view word, int32_t start) {
    size_t found = text.find(word, UnitToByte(text, start));
    return found == text.npos ? -1 : ByteToUnit(text, found);
}

char16_t UnitAt(std::string_view text, int32_t unit) {
    if (unit < 0) return 0;
    size_t at = UnitToByte(text, unit);
    if (at >= text.size()) return 0;
    // This has to be taken before NextCharacter moves `at`. For a pair that begins at unit 3,
    // asking for unit 3 gives the lead half and asking for unit 4 the trail half.
    int32_t before = ByteToUnit(text, at);
    char32_t character = NextCharacter(text, at);
    if (character < 0x10000) return static_cast<char16_t>(character);
    return unit == before ? U16_LEAD(character) : U16_TRAIL(character);
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    // There are never more units than bytes: four bytes make two units, and shorter characters
    // make one.
    units.reserve(text.size());
    for (size_t at = 0; at < text.size();) {
        char32_t character = NextCharacter(text, at);
        if (character > 0xFFFF)
            units += U16_LEAD(character), units += U16_TRAIL(character);
        else
            units += static_cast<char16_t>(character);
    }
    return units;
}

std::string FromUtf16(std::u16string_view units) {
    // Three bytes a unit is the worst case, as a pair needs only 4 bytes for its two units. The
    // unchecked writes below rely on this room, and the surplus is cut off at the end.
    std::string text(units.size() * 3, '\0');
    size_t length = 0;
    for (size_t at = 0; at < units.size();) {
        char32_t character = units[at++];
        if (character < 0x80) {
            text[length++] = static_cast<char>(character);
            continue;
        }
        // A lead half joins the trail half right after it; a half left alone becomes U+FFFD. The
        // test of `at` must come before units[at] is read.
        if (U16_IS_LEAD(character) && at < units.size() && U16_IS_TRAIL(units[at]))
            character = static_cast<char32_t>(U16_GET_SUPPLEMENTARY(character, units[at])), ++at;
        else if (U16_IS_SURROGATE(character))
            character = 0xFFFD;
        U8_APPEND_UNSAFE(text.data(), length, static_cast<UChar32>(character));
    }
    text.resize(length);
    return text;
}

std::u32string ToUtf32(std::string_view text) {
    std::u32string characters;
    for (size_t at = 0; at < text.size();) characters += NextCharacter(text, at);
    return characters;
}

std::string FromUtf32(std::u32string_view characters) {
    std::string text;
    for (char32_t character : characters) AppendCharacter(text, character);
    return text;
}

// Gives one part more than there are separators, so a separator at the end yields a last empty
// part. An empty separator leaves the text as one part.
std::vector<std::string> Split(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    size_t from = 0;
    // The separator is tested first because an empty one would be found at `from` again and again
    // without moving on.
    for (size_t at; !separator.empty() && (at = text.find(separator, from)) != text.npos; from = at + separator.size())
        parts.emplace_back(text.substr(from, at - from));
    parts.emplace_back(text.substr(from));
    return parts;
}
std::vector<std::string> Split(std::string_view text, char separator) {
    // The view of the parameter lasts as long as the call, and the parts are copies.
    return Split(text, std::string_view(&separator, 1));
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
    std::string text;
    for (size_t i = 0; i < parts.size(); ++i) {
        if (i) text += separator;
        text += parts[i];
    }
    return text;
}

std::string Replace(std::string_view text, std::string_view from, std::string_view to) {
    std::string out;
    if (from.empty()) return std::string(text);
    // The search goes on behind each match and never looks at what was put in: in "aaa", "aa" to
    // "b" gives "ba". An empty `from` has to return earlier, as it would match without end.
    for (size_t at; (at = text.find(from)) != text.npos; text.remove_prefix(at + from.size())) {
        out += text.substr(0, at);
        out += to;
    }
    return out += text;
}

bool Contains(std::string_view text, std::string_view word) { return text.find(word) != text.npos; }

std::string TrimStart(std::string_view text) {
    for (size_t at = 0; at < text.size();) {
        size_t next = at;
        // `next` takes the step so that `at` still points at the first character to keep.
        if (!IsSpace(NextCharacter(text, next))) return std::string(text.substr(at));
        at = next;
    }
    return {};
}

// Walks forward and remembers the end of the last character that is not white space, so a cut
// never falls inside a character.
std::string TrimEnd(std::string_view text) {
    size_t end = 0;
    for (size_t at = 0; at < text.size();)
        if (!IsSpace(NextCharacter(text, at))) end = at;
    return std::string(text.substr(0, end));
}

std::string Trim(std::string_view text) { return TrimStart(TrimEnd(text)); }
bool IsBlank(std::string_view text) { return TrimStart(text).empty(); }

// One character for one, whatever stands around it.
std::string ToLower(std::string_view text) {
    std::string out;
    // Only an estimate, since a mapped character may need another number of bytes: the Kelvin sign
    // U+212A takes 3, its lower case "k" 1.
    out.reserve(text.size());
    for (size_t at = 0; at < text.size();)
        AppendCharacter(out, static_cast<char32_t>(u_tolower(static_cast<UChar32>(NextCharacter(text, at)))));
    return out;
}
std::string ToUpper(std::string_view text) {
    std::string out;
    out.reserve(text.size());
    for (size_t at = 0; at < text.size();)
        AppendCharacter(out, static_cast<char32_t>(u_toupper(static_cast<UChar32>(NextCharacter(text, at)))));
    return out;
}
// Full folding may change the number of characters, as "ß" becomes "ss", so positions in the
// result do not fit the original text.
std::string FoldCase(std::string_view text) { return FromIcu(ToIcu(text).foldCase()); }

std::vector<std::string> TextElements(std::string_view text) {
    std::vector<std::string> elements;
    for (size_t at = 0; at < text.size();) {
        size_t from = at;
        char32_t character = NextCharacter(text, at);
        int8_t type = u_charType(static_cast<UChar32>(character));
        bool mark = type == U_NON_SPACING_MARK || type == U_COMBINING_SPACING_MARK || type == U_ENCLOSING_MARK;
        // A mark with nothing before it starts an element of its own. Only marks are attached: a
        // zero-width joiner is a format character and stands alone, so joined emoji come apart.
        if (mark && !elements.empty())
            elements.back() += text.substr(from, at - from);
        else
            elements.emplace_back(text.substr(from, at - from));
    }
    return elements;
}

std::string LanguageName(const std::string& code) {
    icu::UnicodeString name;
    icu::Locale(code.c_str()).getDisplayLanguage(icu::Locale::getEnglish(), name);
    std::string text;
    name.toUTF8String(text);
    // ICU gives the code itself back when it knows no name for it, which is how an unknown
    // language is recognised.
    return code.empty() || text == code ? "Unknown" : text;
}

std::string_view CharacterCategory(char32_t character) {
    // The order must match ICU's category numbers, as u_charType is the index: "★" is 27, which
    // gives "So". The array is static, so the returned view stays valid.
    static constexpr std::string_view NAMES[] = {"Cn", "Lu", "Ll", "Lt", "Lm", "Lo", "Mn", "Me", "Mc", "Nd",
                                                 "Nl", "No", "Zs", "Zl", "Zp", "Cc", "Cf", "Co", "Cs", "Pd",
                                                 "Ps", "Pe", "Pc", "Po", "Sm", "Sc", "Sk", "So", "Pi", "Pf"};
    return NAMES[u_charType(static_cast<UChar32>(character))];
}

std::string Decode(ByteView bytes, Encoding encoding) {
    std::string text;
    switch (encoding) {
        case Encoding::Ascii:
            for (uint8_t byte : bytes) text += byte < 128 ? static_cast<char>(byte) : '?';
            return text;
        case Encoding::Utf8:
            // Read and written character by character instead of copied, so that damage turns into
            // U+FFFD.
            for (size_t at = 0; at < bytes.size();) AppendCharacter(text, NextCharacter(bytes.Text(), at));
            return text;
        case Encoding::Utf16: {
            // The low byte comes first: E5 65 is U+65E5. An odd last byte makes no unit and is
            // reported as one U+FFFD below.
            std::u16string units(bytes.size() / 2, 0);
            for (size_t i = 0; i < units.size(); ++i)
                units[i] = static_cast<char16_t>(bytes[2 * i] | bytes[2 * i + 1] << 8);
            text = FromUtf16(units);
            if (bytes.size() % 2) AppendCharacter(text, 0xFFFD);
            return text;
        }
        default: {
            icu::UnicodeString decoded(reinterpret_cast<const char*>(bytes.data()), static_cast<int32_t>(bytes.size()),
                                       NameOf(encoding));
            return FromIcu(decoded);
        }
    }
}

Bytes Encode(std::string_view text, Encoding encoding) {
    Bytes bytes;
    switch (encoding) {
        case Encoding::Ascii:
            // Going through whole characters gives one "?" for each, not one for every byte.
            for (char32_t character : ToUtf32(text))
                bytes.push_back(character < 128 ? static_cast<uint8_t>(character) : '?');
            return bytes;
        case Encoding::Utf8:
            return ByteView(text).Copy();
        case Encoding::Utf16:
            // The low byte goes first, and no byte order mark is written.
            for (char16_t unit : ToUtf16(text)) {
                bytes.push_back(static_cast<uint8_t>(unit));
                bytes.push_back(static_cast<uint8_t>(unit >> 8));
            }
            return bytes;
        default:
            break;
    }
    UErrorCode status = U_ZERO_ERROR;
    UConverter* converter = ucnv_open(NameOf(encoding), &status);
    if (U_FAILURE(status)) return bytes;
    // Without this ICU would put in the converter's own substitute instead of "?".
    ucnv_setSubstChars(converter, "?", 1, &status);
    std::u16string units = ToUtf16(text);
    bytes.resize(units.size() * 4 + 8);
    // ICU calls do nothing when they are handed a failed status, so a failure to set the
    // substitute must not carry over into the conversion.
    status = U_ZERO_ERROR;
    int32_t length =
        ucnv_fromUChars(converter, reinterpret_cast<char*>(bytes.data()), static_cast<int32_t>(bytes.size()),
                        units.data(), static_cast<int32_t>(units.size()), &status);
    // Closed before the status is looked at, so that success and failure both release it. A failed
    // conversion returns no bytes.
    ucnv_close(converter);
    bytes.resize(U_SUCCESS(status) ? static_cast<size_t>(length) : 0);
    return bytes;
}
