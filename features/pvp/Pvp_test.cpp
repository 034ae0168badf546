#include "data/GameClock.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/source/SampleData.h"
#include "features/pvp/InterceptLogWindow.h"
#include "features/pvp/PvPMgr.h"
#include "features/pvp/PvPRanking.h"
#include "features/pvp/PvpDeckEditMenu.h"
#include "features/pvp/PvpResult.h"
#include "framework/screen/MenuMan.h"
#include "presentation/CardILayout.h"
#include "scenes/HomeSceneTest.h"

TEST(Arena, PointsRefill) {
    ArenaState arena;
    const DateTime now = GameClock::ServerNow();
    arena.SetCost(3, 5, now.AddSeconds(-10), 60);
    EXPECT_EQ(arena.m_CostRecoveryTime, now.AddSeconds(50));
    EXPECT_FALSE(arena.ContCost(60));
    arena.SetCost(3, 5, now.AddSeconds(-130), 60);
    EXPECT_TRUE(arena.ContCost(60));
    EXPECT_TRUE(arena.ContCost(60)) << "the second one is due, too";
    EXPECT_FALSE(arena.ContCost(60)) << "it is full";
    EXPECT_EQ(arena.m_BattleCost, 5);
    EXPECT_EQ(arena.m_CostRecoveryTime, DateTime());
    arena.SetCost(3, 5, now.AddSeconds(-10), 0);
    EXPECT_FALSE(arena.ContCost(0)) << "without a pace nothing comes";
}

TEST(Arena, DecksGoRound) {
    PvPMgr arena;
    arena.SetSelectDeckNo(0);
    EXPECT_EQ(arena.AddSelectDeckNo(-1), 4);
    EXPECT_EQ(arena.AddSelectDeckNo(1), 0);
    EXPECT_EQ(arena.GetLeadeSpineId(), 0) << "nobody leads an empty deck";
}

TEST(Arena, ChainBonuses) {
    ReplyList<PvpAtkBonusList> bonuses;
    auto& attack = bonuses.emplace_back();
    attack.type = 0, attack.bonusValue = 12;
    EXPECT_EQ(PvpResultMenu::GetBonusRate(0, bonuses), 12);
    EXPECT_EQ(PvpResultMenu::GetBonusRate(1, bonuses), 0);
}

TEST(Arena, FiguresCountUp) {
    int32_t shown = 0, ends = 0;
    PvpResultMenu::CountUp points{10, 30, [&](int32_t now) { shown = now; }, [&] { ++ends; }};
    EXPECT_FALSE(points.Step(0.5f));
    EXPECT_EQ(shown, 20);
    EXPECT_TRUE(points.Step(0.6f));
    points.End();
    EXPECT_EQ(shown, 30);
    EXPECT_EQ(ends, 1);
}

TEST(Arena, PagesOfTheLog) {
    using Type = RankingRow::eType;
    NetScoutArenaGetDefenseLog::DecodeData reply;
    reply.number = 2, reply.numberMax = 3;
    reply.interceptLogList.resize(2);
    const auto page = ArenaLogPage::Of(reply);
    const std::vector<RankingRow> rows{
        {Type::PREV_ARROW, 1}, {Type::ENTRY, 0}, {Type::ENTRY, 1}, {Type::NEXT_ARROW, 3}};
    EXPECT_EQ(page.rows, rows);
}

struct ArenaScene : HomeScene {
    ArenaScene() {
        ReadSampleData();
        std::vector<UserCharaList> cards(2);
        for (int32_t i : {0, 1}) cards[size_t(i)].userCharaId = i + 1, cards[size_t(i)].mCharaId = i + 1;
        GameUser::SetParamCharaAccess(cards);
    }
    ~ArenaScene() override { GameUser::Clear(); }
};

TEST_F(ArenaScene, ADecksPowerIsThatOfWhoIsThere) {
    using Form = PvpDeckEditMenuForm;
    constexpr int64_t GONE = 99;
    GameUser::m_SelectPvpRaidCorpsNo = GameUser::m_SelectPvpInterCeptCorpsNo = 0;
    auto& decks = GameUser::PvpCorps().CorpsList();
    decks[Form::eKind::ATTACK].CorpsList()[0].m_CharaDbId = {1, 0, 2, GONE};
    decks[Form::eKind::DEFENCE].CorpsList()[0].m_CharaDbId = {};
    auto form = New<Form>();
    int32_t power = 0;
    for (int64_t id : {1, 2}) power += GameUser::GetOwnerCharaFromDbId(id)->POwnerChara()->GetBattlePower(-1, true);
    EXPECT_GT(power, 0);
    EXPECT_EQ(form->GetTotalPower(Form::eKind::ATTACK), power);
    EXPECT_EQ(form->GetTotalPower(Form::eKind::DEFENCE), 0);
}

TEST_F(ArenaScene, AnOpponentsDeckStandsByItself) {
    PvpOpList opponent;
    opponent.pvpCorps.ucharaData1.mCharaId = 1;
    opponent.pvpCorps.ucharaData4.mCharaId = 2;
    auto deck = New<PvpResultDeck>();
    deck->Init();
    ASSERT_TRUE(Wait([&] { return deck->IsReady(); }));
    deck->Set(opponent);
    std::vector<int32_t> shown;
    for (size_t i = 0; i < deck->Cards().Count(); ++i) shown.push_back(deck->Cards().Card(i).m_UnitId);
    EXPECT_EQ(shown, (std::vector<int32_t>{1, -1, -1, 2}));
    deck->Destroy();
}

TEST_F(ArenaScene, DevelopersSeeTheRankingWithoutNewCharacters) {
    MenuMan::MenuStackPush(New<PvPRankingMenuStack>(0, 1));
    ASSERT_TRUE(Wait([] { return MenuMan::FindStackType<PvPRankingMenuStack>() != nullptr; }));
    EXPECT_EQ(PvPRankingCell::LeaderId(5000, false), 5000);
    MenuMan::FindStackType<PvPRankingMenuStack>()->ToggleDebugCom();
    EXPECT_EQ(PvPRankingCell::LeaderId(5000, false), 100);
    EXPECT_EQ(PvPRankingCell::LeaderId(7, false), 7);
    EXPECT_EQ(PvPRankingCell::LeaderId(5000, true), 5000) << "those of past seasons stay";
}
