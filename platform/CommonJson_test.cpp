/*
 * Checks the JSON reader, the value conversions and the filling of records. Reading is tested by a
 * table: each text goes through CreateFromJsonText(), and Show() writes the resulting tree as one
 * string to compare. Conversions and records are tested by single calls, including some that must
 * raise FormatError.
 */
#include "platform/CommonJson.h"

#include <gtest/gtest.h>

#include "engine/base/Error.h"

using namespace OKTFW::Common::Json;

namespace {
// What was read, in one notation.
std::string Show(Data* value) {
    if (!value) return "none";
    std::string text;
    switch (value->JsonType()) {
        case Type::Dictionary:
            for (auto& [name, member] : value->Dict()) text += name + "=" + Show(member) + ";";
            return "{" + text + "}";
        case Type::Array:
            for (auto& item : value->List()) text += Show(item) + ";";
            return "[" + text + "]";
        case Type::Invalid:
            // The word null shows up here, as the reader leaves it untyped.
            return "?";
        default:
            // The type number comes first, so values that look alike stay apart: 5:1 is the
            // Integer 1, 3:1 the text "1".
            return std::to_string(value->JsonType()) + ":" + value->GetString();
    }
}

TEST(CommonJson, ReadsWithoutStrictness) {
    // The last case nests 100000 arrays, which the reader's depth limit must end as none.
    const std::pair<std::string, const char*> cases[] = {
        {"", "none"},
        {"  // only a comment", "none"},
        {"/* open", "none"},
        {"}", "none"},
        {"\xEF\xBB\xBF{}", "{}"},
        {"[1, 2.5, -3e2, 007,]", "[5:1;4:2.5;4:-300;5:7;]"},
        {"[,1]", "none"},
        {R"({"a":1,"a":"b", /* c */ "n":null,} trailing)", "{a=3:b;n=?;}"},
        {R"({1:2})", "none"},
        {R"({"a" 1})", "none"},
        {R"("\u3042\ud83d\ude00\n")", "3:あ😀\n"},
        {R"("\ud83d")", "none"},
        {R"("\ude00")", "none"},
        {R"("\uzzzz")", "none"},
        {R"("\x")", "none"},
        {"\"open", "none"},
        {"'ab'", "5:98"},
        {"''", "5:0"},
        {"'\\u'", "none"},
        {"99999999999999999999", "none"},
        {"1-2", "none"},
        {"1.2.3", "none"},
        {"-", "none"},
        {"+1", "none"},
        {"truex", "6:true"},
        {"nul", "none"},
        {std::string(100000, '['), "none"}};
    for (auto& [text, shown] : cases) EXPECT_EQ(Show(Data::CreateFromJsonText(text)), shown) << text.substr(0, 40);
}

TEST(CommonJson, ConvertsAndGrows) {
    EXPECT_EQ(New<Data>(1e14)->GetString(), "100000000000000");
    EXPECT_EQ(New<Data>(1e15)->GetString(), "1E+15");
    EXPECT_EQ(New<Data>(0.00001)->GetString(), "1E-05");
    EXPECT_EQ(New<Data>(-2.9)->GetLong(), -2);
    EXPECT_EQ(New<Data>(1e300)->GetLong(), INT64_MIN);
    // 0x1FF keeps its low byte 0xFF, which is -1 as an Sbyte. Stored back as -1 it fills all 32
    // bits of a Uint, while a Uint is stored without a sign and stays 4294967295.
    auto whole = New<Data>(int64_t(0x1FF));
    EXPECT_EQ(whole->Sbyte(), -1);
    whole->SetSbyte(-1);
    EXPECT_EQ(whole->Uint(), UINT32_MAX);
    whole->SetUint(UINT32_MAX);
    EXPECT_EQ(whole->Long(), 4294967295);
    EXPECT_EQ(New<Data>(std::string("+1.5"))->Double() + New<Data>(std::string("inf"))->Double(), 1.5);
    EXPECT_TRUE(New<Data>(std::string(" TRUE "))->GetBool());
    EXPECT_EQ(New<Data>(std::string("2.5"))->GetLong(), 0);
    auto array = New<Data>();
    (*array)[5];
    EXPECT_EQ(array->Count(), 6);
    auto object = New<Data>();
    EXPECT_FALSE(object->Find("a"));
    (*object)["a"]->SetNull();
    // SetNull() gives Type::Null, which reads as "null", unlike the word null in a text.
    EXPECT_EQ(object->Pickout("a")->GetString(), "null");
    EXPECT_EQ(object->Count(), 0);
    EXPECT_THROW(array->Dict(), FormatError);
    EXPECT_THROW(array->GetString(), FormatError);
}

// The 7 tells a field left alone from one that was set to 0.
struct Inner {
    int32_t number = 7;
    void each(auto&& f) { f("number", number); }
};
struct Outer {
    std::string name;
    double real = 0;
    Inner inner;
    std::vector<Inner> list;
    void each(auto&& f) { f("name, real, inner, list", name, real, inner, list); }
};
TEST(CommonJson, FillsRecords) {
    auto read =
        ToObject<Outer>(R"({"name":"a","real":2,"inner":"{\"number\":\"5\"}","list":[{"number":1},{}],"other":[1]})");
    ASSERT_TRUE(read);
    // The inner object arrives as a text and its number as "5", so both are unpacked. The parts
    // are "a", "5" and "2.000000".
    EXPECT_EQ(read->name + std::to_string(read->inner.number) + std::to_string(read->real), "a52.000000");
    ASSERT_EQ(read->list.size(), 2u);
    EXPECT_EQ(read->list[1].number, 7);
    EXPECT_FALSE(ToObject<Outer>("null"));
    EXPECT_THROW(ToObject<Outer>(R"({"name":{}})"), FormatError);
}
}  // namespace
