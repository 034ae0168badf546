/*
 * Checks how JSON text fills records and trees and comes out again, and with it the XML, date,
 * clock and random helpers. The records at the top name their members in `each`, and between them
 * they bring plain, optional, shared, listed and nested values before the reader and the writer.
 * The clock and the random seed outlast a single test, so the tests that use them set them first,
 * and the clock is reset at the end.
 */
#include "engine/base/Json.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/Xml.h"

namespace {
struct Reward {
    int32_t kind = 0, value = 0;
    std::string name;
    // One string can name several members, separated by commas, in the order in which they follow.
    void each(auto&& f) {
        f("kind, value", kind, value);
        f("name", name);
    }
};
struct Header {
    std::string sc;
    void each(auto&& f) { f("sc", sc); }
};
struct Reply : Header {
    int16_t small = 0;
    int64_t friend_ = 0;
    DateTime at;
    std::optional<int32_t> maybe;
    std::vector<Reward> rewards;
    std::vector<int64_t> ids;
    std::shared_ptr<Reward> shared;
    Reward one;
    float part = 0;
    void each(auto&& f) {
        // Reply::each hides the one in Header, so without this call "sc" would be no known field.
        Header::each(f);
        f("small", small);
        f("friend_", friend_);
        f("at", at);
        f("maybe", maybe);
        f("rewards", rewards);
        f("ids", ids);
        f("shared", shared);
        f("one", one);
        f("part", part);
    }
};

TEST(Json, FillsARecordAndWritesItAgain) {
    const std::string text =
        R"({"sc":"0","small":-3,"friend":5000000000,"at":"2024-01-02 03:04:05","maybe":7,)"
        R"("rewards":[{"kind":1,"value":2,"name":"\u6f22\ud83d\ude00"},{"kind":3,"value":0,"name":""}],)"
        R"("ids":[1,2],"shared":null,"one":{"kind":9,"value":0,"name":"x"},"part":0.5})";
    Reply reply;
    ReadJson(text, reply);
    EXPECT_EQ(reply.friend_, 5000000000);
    EXPECT_EQ(reply.at, DateTime(2024, 1, 2, 3, 4, 5));
    EXPECT_EQ(reply.rewards[0].name, "漢😀");
    EXPECT_EQ(reply.one.kind, 9);
    Reply again;
    ReadJson(WriteJson(reply), again);
    // Reply has no operator==, so the written texts are compared instead.
    EXPECT_EQ(WriteJson(again), WriteJson(reply));
    EXPECT_EQ(again.rewards.size(), 2u);
}

TEST(Json, NumbersComeAsTextToo) {
    Reply reply;
    // The text below has no "part", so this value must survive the reading.
    reply.part = 3;
    // The keys stand out of declared order, so the search for a field is used too. As text, 70000
    // gives -1 in the int16_t, "x" leaves the optional empty, and the date with slashes falls back
    // to the default.
    ReadJson(
        R"({"one":{"value":"abc","kind":" 12 "},"small":"70000","maybe":"x","at":"2024/01/02","ids":["5",6],"sc":7})",
        reply);
    EXPECT_EQ(reply.one.kind, 12);
    EXPECT_EQ(reply.one.value, -1);
    EXPECT_EQ(reply.small, -1);
    EXPECT_FALSE(reply.maybe);
    EXPECT_EQ(reply.at, DateTime());
    EXPECT_EQ(reply.ids, (std::vector<int64_t>{5, 6}));
    EXPECT_EQ(reply.part, 3);
    EXPECT_EQ(reply.sc, "7");
}

TEST(Json, RefusesWhatTheRecordDoesNotDeclare) {
    // The message must contain `says`: the path inside the record, or "JSON", the default file
    // name, where the text as a whole is refused. A bad list item is reported under the name of
    // its list.
    struct {
        const char *text, *says;
    } cases[] = {
        {R"({"one":{"colour":1}})", "one.colour"},
        {R"({"small":70000})", "small"},
        {R"({"ids":{}})", "ids"},
        {R"({"rewards":[1]})", "rewards"},
        {R"({"small":1.5})", "small"},
        {R"({"sc":"0")", "JSON"},
        {R"({"sc":"0"} x)", "JSON"},
        {"", "JSON"},
        {"[]", "JSON"},
        {"{\"sc\":\"\xFF\"}", "JSON"},
    };
    for (auto& c : cases) {
        Reply reply;
        try {
            ReadJson(c.text, reply);
            ADD_FAILURE() << c.text;
        } catch (const FormatError& error) {
            EXPECT_NE(std::string(error.what()).find(c.says), std::string::npos) << error.what();
        }
    }
    // Nested far beyond the depth limit: this must raise and not exhaust the stack.
    EXPECT_THROW(Json::Parse(std::string(100000, '[')), FormatError);
}

TEST(Json, DocumentsKeepKindsAndOrder) {
    const std::string text = R"({"b":2147483647,"a":2147483648,"c":1.0,"d":null,"e":[true,"x"],"f":{}})";
    Json json = Json::Parse(text);
    EXPECT_EQ(json["b"].GetKind(), Json::Int);
    EXPECT_EQ(json["a"].GetKind(), Json::Long);
    EXPECT_EQ(json["c"].GetKind(), Json::Real);
    EXPECT_EQ(json["d"].GetKind(), Json::Null);
    EXPECT_EQ(json["z"].GetKind(), Json::None);
    EXPECT_EQ(json["z"]["y"][3].GetKind(), Json::None);
    EXPECT_EQ(json.Key(1), "a");
    EXPECT_EQ(json.ToText(), text);
}

TEST(Json, GivesTheTextOfAMember) {
    // "param" also stands inside the text of "x", and a brace inside a string, so a plain search
    // for either would cut out the wrong piece.
    EXPECT_EQ(JsonMemberText(R"({ "x": "\"param\":1", "param" : {"a" : [1, "}"] }  , "y":1 })", "param"),
              R"({"a" : [1, "}"] })");
    EXPECT_EQ(JsonMemberText(R"({"param":"a b" })", "param"), "\"a b\"");
    EXPECT_EQ(JsonMemberText(R"({"other":1})", "param"), "");
    EXPECT_EQ(JsonMemberText("[1]", "param"), "");
    EXPECT_EQ(JsonMemberText("", "param"), "");
}

TEST(Json, WritesAsciiForSigning) {
    JsonWriter writer(JsonWriter::Escape::Ascii);
    writer.BeginObject().Key("a/").Text("あ\"\\\n\x7F😀").EndObject();
    EXPECT_EQ(writer.Result(), R"({"a/":"\u3042\"\\\n\u007F\uD83D\uDE00"})");
}

TEST(Xml, KeepsDocumentOrderAndReadsNothingFromOutside) {
    // The entity names a local file; the text must keep "&x;" as written instead of the file's
    // contents. Blanks between the tags are not counted, which leaves three children.
    Xml root = Xml::Parse(
        "<!DOCTYPE a [<!ENTITY x SYSTEM 'file:///etc/hostname'>]><a n='1'> <b/><!--c--><d>t&x;</d> </a>", "f");
    ASSERT_EQ(root.children.size(), 3u);
    EXPECT_EQ(root.children[1].kind, Xml::Comment);
    EXPECT_EQ(root.First("d")->InnerText(), "t&x;");
    EXPECT_EQ(root.Get("n"), "1");
    EXPECT_THROW(Xml::Parse("<a><b></a>", "f"), FormatError);
    EXPECT_THROW(Xml::Parse("", "f"), FormatError);
    std::string deep;
    for (int i = 0; i < 50000; ++i) deep += "<a>";
    EXPECT_THROW(Xml::Parse(deep, "f"), FormatError);
}

TEST(DateTime, KnowsTheCalendar) {
    EXPECT_EQ(DateTime(), DateTime(1, 1, 1));
    EXPECT_EQ(DateTime::FromUnix(0), DateTime(1970, 1, 1));
    EXPECT_EQ(DateTime(2024, 2, 29, 23, 59, 59).AddSeconds(1), DateTime(2024, 3, 1));
    EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(1), DateTime(2024, 2, 29));
    EXPECT_EQ(DateTime(2023, 12, 31).DayOfYear(), 365);
    EXPECT_EQ(DateTime(2026, 12, 22).DayOfWeek(), 2);
    // Sums stop at the ends of the calendar: the first day stays where it is, and the last does
    // not leave the year 9999.
    EXPECT_EQ(DateTime().AddDays(-5), DateTime());
    EXPECT_EQ(DateTime(9999, 12, 31).AddDays(5).Year(), 9999);
    EXPECT_EQ(DateTime(2024, 3, 5, 9, 5, 7).ToText("yyyy/M/d H:mm:ss 'um' d"), "2024/3/5 9:05:07 um 5");
    for (auto damaged :
         {"2024-02-30 00:00:00", "2024-1-02 00:00:00", "2024-01-02 24:00:00", "2024-01-02 00:00:00 ", ""})
        EXPECT_FALSE(DateTime::Parse(damaged)) << damaged;
    EXPECT_EQ(DateTime::Parse("20240305", "yyyyMMdd"), DateTime(2024, 3, 5));
}

TEST(Clock, ScalesFramesAndCanFollowThem) {
    Clock::Reset();
    Clock::SetTimeScale(0.5f);
    Clock::FollowFrames(DateTime(2024, 1, 1));
    // Two real seconds at scale 0.5 make one game second, while UtcNow moves on by the full two.
    Clock::NextFrame(2);
    EXPECT_EQ(Clock::FrameSeconds(), 1);
    EXPECT_EQ(Clock::GameSeconds(), 1);
    EXPECT_EQ(Clock::RealSeconds(), 2);
    EXPECT_EQ(DateTime::UtcNow(), DateTime(2024, 1, 1, 0, 0, 2));
    Clock::Reset();
}

TEST(Random, ReachesEveryNumberButTheMaximum) {
    SetRandomSeed(1);
    int counts[3] = {};
    for (int i = 0; i < 3000; ++i) {
        int32_t drawn = RandomInt(-1, 2);
        ASSERT_TRUE(drawn >= -1 && drawn < 2);
        ++counts[drawn + 1];
        float part = RandomFloat(2, 3);
        ASSERT_TRUE(part >= 2 && part <= 3);
    }
    // 3000 draws over three numbers give about 1000 each; 850 leaves room for chance.
    for (int count : counts) EXPECT_GT(count, 850);
    EXPECT_EQ(RandomInt(4, 4), 4);
    SetRandomSeed(9);
    int32_t first = RandomInt(0, 1 << 30);
    SetRandomSeed(9);
    EXPECT_EQ(RandomInt(0, 1 << 30), first);
}
}  // namespace
