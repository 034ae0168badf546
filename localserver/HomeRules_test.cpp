#include "localserver/QuestRules.h"
#include "localserver/RulesTest.h"

namespace {
struct Tutorials : RulesTest {};

// The guide shows something more on each day with a quest, until the player has seen it or found it himself.
TEST_F(Tutorials, OpenDayByDay) {
    const auto ask = [&](const std::string& path, const std::string& keys) {
        EXPECT_EQ(Ask(path, keys), 0) << path;
        return reply;
    };
    const auto afterQuest = [&](int64_t day) {
        server.State().Set("bonusDays", day);
        ask("/Quest/endQuestBattle", "{}");
        std::string open;
        for (int64_t id = 1; id < 50; ++id)
            if (IsTutorialOpen(server, id)) open += std::to_string(id) + " ";
        for (int64_t id = 1; id < 50; ++id) CloseTutorial(server, id);
        return open;
    };
    EXPECT_EQ(afterQuest(0), "");
    server.State().Set("quests", Json::Parse(R"({"24": {"clearCount": 1}})"));
    EXPECT_EQ(afterQuest(0), "14 ");
    EXPECT_EQ(afterQuest(0), "") << "once";
    EXPECT_EQ(afterQuest(1), "10 11 12 ");
    EXPECT_EQ(afterQuest(1), "");
    EXPECT_EQ(afterQuest(2), "7 8 ");
    ask("/Legion/joinLegion", R"({"legionId": "1"})");
    EXPECT_EQ(afterQuest(3), "") << "he is in a legion";
    const int64_t whistles = Belongings::Items(server, 248);
    for (bool open : {true, false}) {
        if (open) server.State().Set("tutorialList", Json::Parse(R"([{"tutorialId": 7}])"));
        ask("/User/editTutorialData", R"({"tutorialId": "7"})");
        EXPECT_EQ(Belongings::Items(server, 248), whistles + 1) << "once";
    }
}
}  // namespace
