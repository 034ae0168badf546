/*
 * Checks how FillText treats whole, broken and missing placeholders, and how numbers are written
 * as arguments.
 */
#include "engine/base/TextArg.h"

#include <gtest/gtest.h>

TEST(TextArg, FillsPlaceholders) {
    const struct {
        const char *text, *expected;
    } cases[] = {
        {"a{%0}b{%1}{%1}", "a5bxx"},
        {"{%}", "5"},
        {"{%2}|{%99999999999999999999}", "|"},
        {"{%0", "{%0"},
        {"{%a}", "{%a}"},
        {"{0}%{", "{0}%{"},
        {"{%{%0}", "{%5"},
        {"{%-1}", "{%-1}"},
    };
    // Argument 0 is 5 and argument 1 is "x"; index 2 is already missing.
    for (auto& c : cases) EXPECT_EQ(FillText(c.text, {5, "x"}), c.expected) << c.text;
    EXPECT_EQ(FillText("{%0}", {}), "{%0}");
}

TEST(TextArg, WritesNumbersShort) {
    // 170 * 0.001f is not exactly 0.17; seven significant digits hide the difference.
    const struct {
        TextArg arg;
        const char* expected;
    } cases[] = {{170 * 0.001f, "0.17"},
                 {170 * 0.1f, "17"},
                 {1234567.8f, "1234568"},
                 {-2.5f, "-2.5"},
                 {INT64_MIN, "-9223372036854775808"}};
    for (auto& c : cases) EXPECT_EQ(c.arg.Text(), c.expected);
    EXPECT_EQ(TextF1(25), "25.0");
}
