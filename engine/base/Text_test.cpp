/*
 * Checks counting, cutting, repairing, converting and comparing text, and then the writing and
 * reading of numbers. Many cases stand in tables that one loop walks through, with the input
 * printed on failure where it helps to tell them apart. The tests share no state and can run in
 * any order.
 */
#include "engine/base/Text.h"

#include <gtest/gtest.h>

#include "engine/base/Number.h"

namespace {
TEST(Text, CountsAndCutsIn16BitUnits) {
    const std::string text = "aé漢😀z";  // 1 + 1 + 1 + 2 + 1 units
    EXPECT_EQ(Units(text), 6);
    // The emoji covers units 3 and 4, so a count of 4 would split it and gives the same as 3.
    // Negative counts give nothing, and counts past the end give the whole text.
    struct {
        int32_t count;
        const char* expected;
    } cuts[] = {{-1, ""}, {0, ""}, {3, "aé漢"}, {4, "aé漢"}, {5, "aé漢😀"}, {6, "aé漢😀z"}, {99, "aé漢😀z"}};
    for (auto& cut : cuts) EXPECT_EQ(CutUnits(text, cut.count), cut.expected) << cut.count;
    EXPECT_EQ(SubUnits(text, 1, 2), "é漢");
    EXPECT_EQ(SubUnits(text, 4, 2), "z");  // begins inside the pair
    EXPECT_EQ(SubUnits(text, 9), "");
    EXPECT_EQ(FindUnits(text, "z"), 5);
    EXPECT_EQ(FindUnits(text, "a", 1), -1);
    // U+1F600 less 0x10000 is 0xF600: its upper ten bits, 0x3D, make the lead 0xD83D, and its
    // lower ten, 0x200, the trail 0xDE00.
    EXPECT_EQ(UnitAt(text, 3), 0xD83D);
    EXPECT_EQ(UnitAt(text, 4), 0xDE00);
    EXPECT_EQ(UnitAt(text, 6), 0);
}

TEST(Text, KnowsLanguagesByName) {
    for (auto [code, name] : {std::pair{"ja", "Japanese"}, {"uk", "Ukrainian"}, {"xq", "Unknown"}, {"", "Unknown"}})
        EXPECT_EQ(LanguageName(code), name);
}

TEST(Text, DamagedTextNeverBreaksAnything) {
    // In order: a byte that never occurs in UTF-8, a character cut off at the end, an overlong
    // form of zero, an encoded surrogate, and an emoji without its last byte.
    const std::string damaged[] = {"\xFF", "a\xE6\xBC", "\xC0\x80", "\xED\xA0\x80", std::string("\xF0\x9F\x98", 3)};
    for (auto& text : damaged) {
        EXPECT_FALSE(IsUtf8(text));
        EXPECT_TRUE(IsUtf8(FromUtf16(ToUtf16(text))));
        EXPECT_TRUE(IsUtf8(ToLower(text)));
        EXPECT_GE(Units(text), 1);
    }
    // The halves stand in the wrong order, so they do not join and each is replaced.
    EXPECT_EQ(FromUtf16(std::u16string{0xDE00, 0xD83D}), "\uFFFD\uFFFD");
}

TEST(Text, ReadsTheEncodingsOfDownloadedFiles) {
    // Each case runs in both directions, so the bytes must come back exactly. The Shift_JIS one
    // mixes two-byte characters with a half-width letter of one byte.
    struct {
        Encoding encoding;
        std::string bytes, text;
    } cases[] = {
        {Encoding::ShiftJis, "\x93\xFA\x96\x7B\xB1", "日本ｱ"},
        {Encoding::EucJp, "\xC6\xFC\xCB\xDC", "日本"},
        {Encoding::Utf16, std::string("\xE5\x65\x3D\xD8\x00\xDE", 6), "日😀"},
        {Encoding::Utf8, "日本", "日本"},
        {Encoding::Ascii, "ab", "ab"},
    };
    for (auto& c : cases) {
        EXPECT_EQ(Decode(c.bytes, c.encoding), c.text);
        EXPECT_EQ(ByteView(Encode(c.text, c.encoding)).Text(), c.bytes);
    }
    // The emoji is two units but one character, so it gives a single "?".
    EXPECT_EQ(ByteView(Encode("a😀é", Encoding::ShiftJis)).Text(), "a??");
    EXPECT_EQ(Decode("a\x80", Encoding::Ascii), "a?");
}

TEST(Text, SplitsReplacesTrimsAndFolds) {
    EXPECT_EQ(Split("a,,b,", ','), (std::vector<std::string>{"a", "", "b", ""}));
    EXPECT_EQ(Split("", ','), std::vector<std::string>{""});
    // The first match from the left wins, and the last "a" is left over.
    EXPECT_EQ(Replace("aaa", "aa", "b"), "ba");
    EXPECT_EQ(Replace("aaa", "", "b"), "aaa");
    // U+3000 lies outside ASCII, so this also covers the white space that ICU decides.
    EXPECT_EQ(Trim("\u3000 a b\r\n"), "a b");
    EXPECT_EQ(ToLower("ＡＢcDÉ"), "ａｂcdé");
    // The accent U+0301 joins the "e" before it.
    EXPECT_EQ(TextElements("e\u0301x😀"), (std::vector<std::string>{"e\u0301", "x", "😀"}));
    EXPECT_EQ(CharacterCategory(U'★'), "So");
    EXPECT_EQ(CharacterCategory(0xE000), "Co");
    EXPECT_EQ(CharacterCategory(0x0378), "Cn");
}

TEST(Number, WritesTheSameOnEveryMachine) {
    struct {
        float value;
        const char* text;
    } shortest[] = {{0.1f, "0.1"},        {12.5f, "12.5"},  {-0.0f, "0"},           {100000, "100000"},
                    {1234567, "1234567"}, {1e10f, "1E+10"}, {1 / 3.0f, "0.3333333"}};
    for (auto& c : shortest) EXPECT_EQ(ToText(c.value), c.text);
    EXPECT_EQ(ToTextFixed(2, 1), "2.0");
    // The double nearest to 0.15 is slightly below it, yet 0.2 is expected; with -1.25 giving
    // -1.3, halves as written in decimal go away from zero.
    EXPECT_EQ(ToTextFixed(0.15, 1), "0.2");
    // A value that rounds to zero loses its minus sign.
    EXPECT_EQ(ToTextFixed(-0.04, 1), "0.0");
    EXPECT_EQ(ToTextFixed(-1.25, 1), "-1.3");
    // The width counts digits and not the sign, and longer numbers are not cut.
    EXPECT_EQ(ToTextPadded(-7, 3), "-007");
    EXPECT_EQ(ToTextPadded(12345, 3), "12345");
    EXPECT_EQ(ToTextGrouped(-1234567), "-1,234,567");
    EXPECT_EQ(ToTextGrouped(123), "123");
}

TEST(Number, ReadsOnlyWholeNumbersThatFit) {
    // -99 is the fallback and marks input that must be refused. 2147483648 is one more than an
    // int32_t holds, while INT32_MIN still fits; white space around the number and one plus sign
    // are accepted.
    struct {
        const char* text;
        int32_t value;
    } cases[] = {{"12", 12},          {" +7\n", 7}, {"-2147483648", INT32_MIN},
                 {"2147483648", -99}, {"", -99},    {"1 2", -99},
                 {"0x10", -99},       {"1.0", -99}, {"+-1", -99},
                 {"-", -99}};
    for (auto& c : cases) EXPECT_EQ(ParseInt(c.text, -99), c.value) << c.text;
    EXPECT_FLOAT_EQ(ParseFloat("-1.5e2", 0), -150);
    EXPECT_FALSE(ParseFloat("nan"));
    // The product does not fit in 64 bits although the quotient does. A quotient that is too large
    // stops at INT64_MAX, and a divisor of zero gives 0.
    EXPECT_EQ(MulDiv(INT64_MAX, 10, 100), INT64_MAX / 10);
    EXPECT_EQ(MulDiv(INT64_MAX, 10, 1), INT64_MAX);
    EXPECT_EQ(MulDiv(5, 5, 0), 0);
}
}  // namespace
