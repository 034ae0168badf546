#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "localserver/ServerRules.h"

namespace {
struct Finds : testing::Test {
    Json Ask(const std::string& path, const std::string& keys) {
        Json reply = server.Sample(path) ? server.Sample(path) : Json::MakeObject();
        ServerCall call{.path = path, .keys = Json::Parse(keys), .reply = &reply};
        EXPECT_TRUE(ServerRules::All().Follow(server, call)) << path;
        EXPECT_EQ(call.code, 0) << path;
        return reply;
    }
    static auto Kinds(const Json& rewards) {
        std::set<std::pair<int64_t, int64_t>> kinds;
        for (auto& one : rewards.Items()) kinds.emplace(one["kind"].AsLong(), one["value"].AsLong());
        return kinds;
    }
    GameServer server{
        {.content = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content"}};
};

TEST_F(Finds, AQuestBringsWhatItsWindowTellsToThoseWhoFought) {
    constexpr int64_t BOOK = 11;
    for (const char* quest : {"4", "12", "302", "503", "801", "10004"}) {
        const std::string keys = std::string(R"({"userQuestId": ")") + quest + R"(", "battleResult": "0", "corpsNo": "1"})";
        Belongings::Add(server, "questPoint", 50);
        const Json told = Ask("/Quest/getQuestReward", keys);
        const Json started = Ask("/Quest/startQuestBattle", keys);
        const int64_t books = Belongings::Items(server, BOOK);
        const Json won = Ask("/Quest/endQuestBattle", keys);
        EXPECT_GE(won["rewardList"].Count(), 3U) << quest;
        EXPECT_TRUE(std::ranges::includes(Kinds(won["rewardList"]), Kinds(told["questRewardList"]))) << quest;
        EXPECT_GE(started["chestList"].Count(), 2U) << quest;
        EXPECT_EQ(won["charaExpList"][0]["userCharaId"].AsLong(), started["userCharaId1"].AsLong()) << quest;
        EXPECT_EQ(Belongings::Items(server, BOOK) > books, Kinds(won["rewardList"]).contains({1, BOOK})) << quest;
    }
}

// Nothing that raises characters is only to be had by luck.
TEST_F(Finds, EveryMaterialLiesInSomeQuest) {
    const auto found = [&] {
        const Json reply = Ask("/UserItem/getItemDtlList", "{}");
        std::set<int64_t> items;
        for (auto& item : reply["itemDtlList"].Items()) items.insert(item["itemId"].AsLong());
        return items;
    };
    const size_t early = found().size();
    Json all = Json::MakeObject();
    for (int64_t id = 1; id < 50; ++id) all.Set(std::to_string(id), Json::Parse(R"({"clearCount": 1})"));
    server.State().Set("quests", all);
    const std::set<int64_t> items = found();
    EXPECT_GE(items.size(), early);
    for (const char* table : {"m_character_strength_int", "m_soulboard_int"})
        for (auto row : server.Table(table)) {
            const int64_t item = row["ITEM_1_ID"];
            EXPECT_TRUE(item < 1 || items.contains(item)) << table << " " << item;
        }
}
}  // namespace
