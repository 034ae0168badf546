#include <gtest/gtest.h>

#include <filesystem>

#include "battle/calc/BtlCalcUnitDataUtil.h"
#include "battle/calc/BtlMasterRules.h"
#include "battle/core/BtlRun.h"
#include "data/Records.h"
#include "data/source/SampleData.h"
#include "localserver/FriendRules.h"
#include "localserver/QuestBook.h"
#include "localserver/ServerRules.h"

namespace {
// The sample quests as an average player fights them: the first companions at one level, and the helper who is offered.
struct QuestFight : BtlDriver {
    Json m_Waves;
    std::vector<UserCharaList> m_Team;
    UserCharaList m_Helper;

    void SetUp(BtlCalcCore& calc) override {
        constexpr int32_t HELPER = 4;
        auto& battle = *calc.m_BattleMain;
        for (size_t wave = 0; wave < m_Waves.Count(); ++wave)
            for (auto& unit : m_Waves[wave]["cpuUnitList"].Items())
                battle.m_TeamMain[eTeamNo::ENEMY]
                    ->m_UnitData[wave][static_cast<size_t>(unit["unitNo"].AsLong() - 1)]
                    ->SetUnitData(eCharaMasterType::ENEMY, -1, static_cast<int32_t>(unit["mCharaId"].AsLong()),
                                  static_cast<int32_t>(unit["level"].AsLong()), 0, 0, 0, -1, "", 0);
        for (size_t pos = 0; pos < m_Team.size(); ++pos)
            BtlCalcUnitDataUtil::SetUnitData(&calc, eTeamNo::PLAYER, static_cast<int32_t>(pos), &m_Team[pos], -1, 0,
                                             false);
        BtlCalcUnitDataUtil::SetUnitDataForHelper(&calc, eTeamNo::PLAYER, HELPER, &m_Helper);
        battle.m_TeamMain[eTeamNo::PLAYER]->m_FriendUnitPosNo = HELPER;
        battle.m_Setting->InitWaveData(static_cast<int32_t>(m_Waves.Count()), 1);
        battle.m_Setting->m_LimitSec = 270;
        battle.m_Setting->InitBtlItem();
    }
};

const std::filesystem::path CONTENT =
    std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";

TEST(Quests, ALastWaveCanHaveARuleAndSaysIt) {
    GameServer server{{.content = CONTENT}};
    const Json waves = QuestBook(server).Waves(903), &last = waves[1], &units = last["cpuUnitList"];
    EXPECT_EQ(waves[0]["winCond"].AsLong(), eBattleWaveWinTerms::NORMAL);
    EXPECT_EQ(last["winCond"].AsLong(), eBattleWaveWinTerms::SIMULTANEOUS);
    EXPECT_EQ(units[0]["bossFlg"].AsLong() + units[1]["bossFlg"].AsLong(), 2) << "they are to fall together";
    const std::string caption = "res_name_b_00000" + last["afterDramaId"].AsText() + "_set";
    EXPECT_TRUE(std::filesystem::exists(CONTENT / "data/Assets/And" / caption)) << caption;
}

TEST(Quests, TheStoryAsksForARaisedTeam) {
    ReadSampleData();
    const auto rules = CreateBtlRules();
    GameServer server{{.content = CONTENT}};
    QuestFight fight;
    const Json boss = QuestBook(server).Quest(12);
    EXPECT_EQ(boss["enemyTrend1"].AsLong(), 5 + 2) << "the window tells the boss's type first";
    EXPECT_EQ(boss["enemyTrend2"].AsLong(), 1);

    BtlLaunch launch;
    launch.m_BattleKind = eBattleKind::QUEST;
    launch.m_OptionBtlAuto = BtlCalcDefine::eAiLevel::SEMI;  // what AUTO is on the screen: all strike the same enemy
    constexpr int32_t FIGHTS = 8, AS_BEGUN = 0;
    using Team = std::vector<int64_t>;
    const auto wins = [&](int64_t quest, const Team& team, int32_t level) {
        fight.m_Waves = QuestBook(server).Waves(quest);
        ReadJson(Helpers(server)[0]["charaList"].ToText(), fight.m_Helper);
        fight.m_Helper.level = std::max(fight.m_Helper.level, level);
        fight.m_Team.clear();
        const Json cards = Belongings::Get(server, "userCharaList");
        for (int64_t id : team)
            for (auto& card : cards.Items())
                if (card["mCharaId"].AsLong() == id) ReadJson(card.ToText(), fight.m_Team.emplace_back());
        EXPECT_EQ(fight.m_Team.size(), team.size());
        for (auto& card : fight.m_Team) card.level = level == AS_BEGUN ? card.level : level;
        int32_t won = 0;
        for (int32_t seed = 0; seed < FIGHTS; ++seed) {
            BtlView view;
            won +=
                RunBattle(*rules, view, launch, {seed * 31 + 7, seed * 57 + 3}, fight).m_Result == eBattleResult::WIN;
        }
        return won;
    };
    const Team first{1, 2, 6, 15};
    for (int64_t quest : {1, 2, 4, 5, 6, 8, 9, 10, 11, 12})
        EXPECT_GE(wins(quest, first, AS_BEGUN), FIGHTS - 1) << "everybody wins the first chapter: " << quest;

    // The companion of a mission is with him by then.
    Belongings::AddReward(server, Json::Parse(R"({"kind": 2, "value": 9, "count": 1})"));
    const Team chosen{3, 9, 6, 1};
    constexpr int64_t HARD = 10000;
    for (auto& [quest, team, level, most] :
         std::initializer_list<std::tuple<int64_t, Team, int32_t, int32_t>>{{26, first, 8, FIGHTS / 2},
                                                                            {32, first, 8, 1},
                                                                            {41, first, 20, FIGHTS / 2},
                                                                            {42, first, 24, FIGHTS / 2},
                                                                            {HARD + 12, first, 8, FIGHTS / 2},
                                                                            {801, chosen, 44, 1},
                                                                            {802, chosen, 44, 1}})
        EXPECT_LE(wins(quest, team, level), most) << "quest " << quest;
    for (auto& [quest, team, level] : std::initializer_list<std::tuple<int64_t, Team, int32_t>>{{26, first, 24},
                                                                                                {31, first, 24},
                                                                                                {32, first, 24},
                                                                                                {41, chosen, 28},
                                                                                                {42, chosen, 40},
                                                                                                {HARD + 12, first, 28},
                                                                                                {801, chosen, 64},
                                                                                                {802, chosen, 72}})
        EXPECT_GE(wins(quest, team, level), FIGHTS - 1) << "quest " << quest;
    GameParam::Reset();
}
}  // namespace
