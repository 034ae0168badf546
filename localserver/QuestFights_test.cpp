#include <gtest/gtest.h>

#include <filesystem>

#include "battle/calc/BtlCalcUnitDataUtil.h"
#include "battle/calc/BtlMasterRules.h"
#include "battle/core/BtlRun.h"
#include "data/source/SampleData.h"
#include "localserver/QuestRules.h"
#include "localserver/ServerRules.h"
#include "net/Records.h"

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

TEST(Quests, LastFightsOfAChapterWantARaisedTeam) {
    ReadSampleData();
    const auto rules = CreateBtlRules();
    GameServer server{
        {.content = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content"}};
    QuestFight fight;
    const Json helpers = EventHelpers(server);
    ReadJson(helpers[0]["charaList"].ToText(), fight.m_Helper);
    const Json boss = QuestRecord(server, 12);
    EXPECT_EQ(boss["enemyTrend1"].AsLong(), 5 + 2) << "the window tells the boss's type first";
    EXPECT_EQ(boss["enemyTrend2"].AsLong(), 1);

    const Json cards = Belongings::Get(server, "userCharaList");
    for (int64_t id : {1, 2, 6, 15})
        for (auto& card : cards.Items())
            if (card["mCharaId"].AsLong() == id) ReadJson(card.ToText(), fight.m_Team.emplace_back());
    ASSERT_EQ(fight.m_Team.size(), 4U);
    BtlLaunch launch;
    launch.m_BattleKind = eBattleKind::QUEST;
    launch.m_OptionBtlAuto = BtlCalcDefine::eAiLevel::AUTO;
    constexpr int32_t FIGHTS = 8;
    const auto wins = [&](int64_t quest, int32_t level) {
        fight.m_Waves = QuestWaves(server, quest);
        for (auto& card : fight.m_Team) card.level = level;
        int32_t won = 0;
        for (int32_t seed = 0; seed < FIGHTS; ++seed) {
            BtlView view;
            won +=
                RunBattle(*rules, view, launch, {seed * 31 + 7, seed * 57 + 3}, fight).m_Result == eBattleResult::WIN;
        }
        return won;
    };
    for (int64_t quest : {1, 2, 4, 5, 6, 8, 9, 10}) EXPECT_EQ(wins(quest, 6), FIGHTS) << "quest " << quest;
    constexpr int32_t HARD = 10000;
    for (auto [quest, first, raised] : {std::tuple{11, 5, 12},
                                        {12, 6, 14},
                                        {26, 8, 20},
                                        {32, 10, 22},
                                        {42, 10, 24},
                                        {HARD + 12, 10, 22},
                                        {HARD + 26, 12, 32}}) {
        EXPECT_LE(wins(quest, first), FIGHTS / 2) << "quest " << quest;
        EXPECT_GE(wins(quest, raised), FIGHTS - 1) << "quest " << quest;
    }
    GameParam::Reset();
}
}  // namespace
