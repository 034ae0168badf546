#include <gtest/gtest.h>

#include <filesystem>

#include "localserver/ServerRules.h"

namespace {
struct Arenas : testing::Test {
    int32_t Ask(const std::string& path, const std::string& keys = "{}") {
        reply = server.Sample(path) ? server.Sample(path) : Json::MakeObject();
        ServerCall call{.path = path, .keys = Json::Parse(keys), .reply = &reply, .hasSample = true};
        EXPECT_TRUE(ServerRules::All().Follow(server, call)) << path;
        return call.code;
    }
    static std::string Key(const std::string& name, int64_t number) {
        return "\"" + name + "\": \"" + std::to_string(number) + "\"";
    }
    // Against the first one offered, with his characters as the player saw them.
    std::string Opponent(const char* id, int members) {
        const Json first = reply["pvpOpList"][0];
        std::string keys = "{" + Key(id, first["userId"].AsLong()) + ", " + Key("corpsNo", 0);
        for (int i = 1; i <= members; ++i)
            keys += ", " + Key("mcharaId" + std::to_string(i),
                               first["pvpCorps"]["ucharaData" + std::to_string(i)]["mCharaId"].AsLong());
        return keys + "}";
    }
    GameServer server{
        {.content = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content"}};
    Json reply;
};
}  // namespace

TEST_F(Arenas, AFightInEachOfThem) {
    constexpr int32_t GONE = -22901;
    const struct {
        const char *top, *start, *end, *id;
        int members;
    } rows[] = {{"/Pvp/getPvpInfo", "/Pvp/startPvpBattle", "/Pvp/endPvpBattle", "userId", 4},
                {"/ScoutArena/getEventTop", "/ScoutArena/startBattle", "/ScoutArena/endBattle", "opUserId", 5}};
    for (auto& row : rows) {
        EXPECT_EQ(Ask(row.top), 0);
        const int64_t cost = reply["cost"].AsLong();
        const std::string keys = Opponent(row.id, row.members);
        EXPECT_EQ(Ask(row.start, "{" + Key(row.id, 1) + "}"), GONE) << "he was never offered";
        EXPECT_EQ(Ask(row.start, keys), 0) << row.start;
        EXPECT_EQ(Ask(row.end, "{" + keys.substr(1, keys.size() - 2) + ", " + Key("battleResult", 0) + "}"), 0);
        EXPECT_EQ(Ask(row.end, keys), GONE) << "once";
        EXPECT_EQ(Ask(row.top), 0);
        EXPECT_LT(reply["cost"].AsLong(), cost);
        EXPECT_EQ(reply["pvpOpList"][0]["state"].AsLong(), 1) << "won";
    }
}

TEST_F(Arenas, ADungeonFromItsWayInToItsEnd) {
    EXPECT_EQ(Ask("/Challenge/getChalEventList"), 0);
    const Json cards = Belongings::Get(server, "userCharaList");
    const std::string member = std::to_string(cards[0]["userCharaId"].AsLong()),
                      who = "\"ucharaId\": [\"" + member + "\"]";
    EXPECT_EQ(Ask("/Challenge/startChalBattle", "{" + who + "}"), -22704) << "he is in none";
    EXPECT_EQ(Ask("/Challenge/sallyChal", "{\"chalId\": \"1\", \"kind\": \"0\", \"cost\": \"0\", " + who + "}"), 0);
    for (int battle = 1; battle <= 3; ++battle) {
        EXPECT_EQ(Ask("/Challenge/startChalBattle", "{" + who + "}"), 0);
        EXPECT_GT(reply["cpuCorpsList"].Count(), 0u) << battle;
        EXPECT_EQ(Ask("/Challenge/endChalBattle",
                      "{\"battleResult\": \"0\", \"haGauge\": \"120\", \"hp\": [\"50\"], " + who + "}"),
                  0);
        EXPECT_EQ(reply["chalClearFlg"].AsLong(), battle == 3) << battle;
    }
    EXPECT_EQ(Ask("/Challenge/getChalEventList"), 0);
    EXPECT_EQ(reply["chalTryList"].Count(), 0u);
    EXPECT_EQ(reply["chalEventList"][0]["uChalList"][1]["unlockFlg"].AsLong(), 1) << "the next one is open";
    EXPECT_EQ(Ask("/Challenge/sallyChal", "{\"chalId\": \"2\", \"kind\": \"0\", \"cost\": \"0\", " + who + "}"), 0);
    EXPECT_EQ(
        Ask("/Challenge/endChalBattle", "{\"battleResult\": \"1\", \"haGauge\": \"0\", \"hp\": [\"0\"], " + who + "}"),
        0);
    EXPECT_EQ(reply["chalClearFlg"].AsLong(), 2) << "nobody stands";
}
