/*
 * Pins down the battle's rules on late messages, unit costs, falling gauges, the order of queued
 * events and errors that stop play. The battle state, the queue and the error handler are shared
 * between tests, so they are reset before use. Event writes to a log what the queue does with it,
 * which turns the order of calls into one string to compare.
 */
#include <gtest/gtest.h>

#include "data/player/GameUser.h"
#include "features/gvg/GvGBtlEventQueue.h"
#include "features/gvg/GvGBtlInBattleContext.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtlFormErrorHandler.h"

namespace {
using State = GvGBtlStateContext;
using Corps = OwnerGvGCorps::eCorpType;

State& Begin() {
    auto* state = State::CreateInstance();
    state->Initialize(EnGvGSetType::SetGvG);
    // The flag is static, so Initialize on the instance is not relied on to clear it.
    State::m_SoloPlayFlag = false;
    return *state;
}

// Logs its bare name when started and its name in parentheses when applied. It ends on the update
// that brings m_Frames to zero: the first for 1, the second for 2.
struct Event : GvGBtlEventBase {
    Event(std::string& log, std::string name, bool skippable = true, int frames = 1)
        : m_Log(log), m_Name(std::move(name)), m_Skippable(skippable), m_Frames(frames) {}
    bool IsSkippable() const override { return m_Skippable; }
    void OnStart(GvGBtlStateContext&, MenuGvGBtl&) override { m_Log += m_Name; }
    bool OnUpdate(GvGBtlStateContext&, MenuGvGBtl&) override { return --m_Frames <= 0; }
    void Apply(GvGBtlStateContext&, MenuGvGBtl&) override { m_Log += "(" + m_Name + ")"; }
    // A reference, so the string must outlive every event that may still be started or applied.
    std::string& m_Log;
    std::string m_Name;
    bool m_Skippable;
    int m_Frames;
};
}  // namespace

TEST(GvGBtlState, LaterMessagesWin) {
    auto& state = Begin();
    int64_t now = State::GetClientTimeUTCms();
    auto& player = state.PlayerBtlInfoOwner;
    player.SetBP(0, 50, now);
    // The same time as the value already held is not newer, so 50 stays; one millisecond more is
    // enough for 40 to win.
    player.SetBP(0, 40, now);
    EXPECT_EQ(player.BP(), 50);
    player.SetBP(0, 40, now + 1);
    EXPECT_EQ(player.BP(), 40);

    GvG::sAttackResultGuild status;
    // A negative unit count must come out as 0, and the maximum must not follow the 700 points
    // given here.
    status.POINT = 700, status.DEFENSE_UNIT_COUNT = -3, status.GOREI_COUNT = 2;
    state.InitializeGuildBtlInfo(1, status, now);
    const auto& enemy = state.GuildBtlInfoEnemy();
    EXPECT_EQ(enemy.PointMax(), 6000000);
    EXPECT_EQ(enemy.DefenseUnitCount(), 0);
    EXPECT_TRUE(enemy.IsIncreaseGoreiCout());
    // Index 1 is the enemy, so the owner's points stay untouched.
    EXPECT_EQ(state.GuildBtlInfoOwner().Point(), 0);

    // A new visit takes points of any time again.
    state.Initialize(EnGvGSetType::SetGvG);
    state.GuildBtlInfoEnemy().SetPoint(1, 5, 1);
    EXPECT_EQ(state.GuildBtlInfoEnemy().Point(), 5);
}

TEST(GvGBtlState, CostsOfUnits) {
    auto& state = Begin();
    auto unit = [](int64_t id, int32_t corps, int32_t bp, int32_t hp) {
        State::UnitInfo one;
        one.m_UnitDbId = id, one.CorpType = corps, one.BP = bp, one.HP = hp, one.HPMax = 9;
        return one;
    };
    // One attacker stands, one has no HP left, and the defender's BP of 7 must stay out of the
    // attack cost.
    state.UnitInfoListOwner = {unit(1, Corps::ATTACK, 3, 9), unit(2, Corps::ATTACK, 4, 0),
                               unit(3, Corps::DEFENCE, 7, 9)};
    State::m_SystemRateAttackCost = 150;
    EXPECT_EQ(state.GetAttackCost(), 5);  // (3 + 0.5) * 1.5
    EXPECT_EQ(state.GetRevivalCost(EnGvGRevivalCostType::Attacker), 7);
    // Only unit 2 is without HP, so its BP of 4 is the whole sum.
    EXPECT_EQ(state.GetBaseCost(EnGvGRevivalCostType::Attacker, EnGvGUnitCondition::ライフゼロ), 4);
    EXPECT_FALSE(state.IsDefeatUnit(Corps::ATTACK));
    EXPECT_FALSE(state.IsEnableRecoverDef());
    // With unit 1 down too, no attacker stands. The HP of 9 it had before moves to BeforeHP.
    state.UpdateOneUnitStatus({.USER_CARD_ID = 1, .HP_MAX = 9, .HP_NOW = 0});
    EXPECT_TRUE(state.IsDefeatUnit(Corps::ATTACK));
    EXPECT_EQ(state.UnitInfoListOwner[0].BeforeHP, 9);
    // The rate is static and would otherwise stay at 150 for later tests. With nobody standing the
    // cost is 0, whatever the rate.
    State::m_SystemRateAttackCost = 100;
    EXPECT_EQ(state.GetAttackCost(), 0);
}

TEST(GvGBtlState, GaugesOnlyFall) {
    auto& state = Begin();
    state.GuildBtlInfoOwner().m_Point = 100;
    state.InitGuildPoint();
    state.m_GuildPointUpdateList.clear();
    for (int64_t point : {100, 120, 80}) state.SetGuildPointOwner(point);
    ASSERT_EQ(state.m_GuildPointUpdateList.size(), 2u);
    // The fall to 80 starts from 100, not from the 120 reported in between.
    EXPECT_EQ(state.m_GuildPointUpdateList[1].BeforeGuildPoint, 100);
    state.m_GuildPointUpdateList.clear();
    // A tiny share of 0.001 percent is lifted to 0.1 so that it still shows, while a true 0 stays
    // 0. Two thirds is cut to 66.6, not rounded to 66.7, and a maximum of 0 gives 0 instead of a
    // division by zero.
    const struct {
        int64_t now, max;
        float rate;
    } cases[] = {{1, 100000, 0.1f}, {0, 100, 0}, {2, 3, 66.6f}, {100, 100, 100}, {5, 0, 0}};
    for (auto [now, max, rate] : cases) EXPECT_FLOAT_EQ(GetGaugeRate(now, max), rate) << now << "/" << max;
}

TEST(GvGBtlEventQueue, OneAfterTheOther) {
    auto& queue = *GvGBtlEventQueue::Instance();
    queue.AllClear();
    std::string log;
    auto* screen = reinterpret_cast<MenuGvGBtl*>(&queue);  // events here do not look at it
    queue.PushEvent(New<Event>(log, "a", false));
    queue.PushEvent(New<Event>(log, "b"));
    queue.Initialize(&Begin(), screen);  // b waited for a screen and may be skipped
    queue.PushEvent(New<Event>(log, "c", true, 2));
    queue.PushEvent(New<Event>(log, "d"));
    queue.Update();
    queue.Update();
    queue.PushFrontEvent(New<Event>(log, "e"));
    for (int frame = 0; frame < 3; frame++) queue.Update();
    // a was pushed before there was a screen and is not applied, only played; c and d are applied
    // as they are pushed. e goes in front of d but does not interrupt c, which needs two updates.
    // With one each for a, e and d, the five updates empty the queue.
    EXPECT_EQ(log, "(c)(d)ac(e)ed");
    EXPECT_FALSE(queue.IsProcessQueue());

    // The player's own action marks what friends have done meanwhile.
    auto of = [&](EnEventPriority priority) {
        Ptr<Event> event = New<Event>(log, "f");
        event->EventPriority = priority;
        queue.PushEvent(event);
        return event;
    };
    of(EnEventPriority::自分の行動);
    auto friends = of(EnEventPriority::味方のカチコミ), enemys = of(EnEventPriority::敵の攻撃);
    queue.Update();
    EXPECT_TRUE(friends->RequestSkip);
    EXPECT_FALSE(enemys->RequestSkip);
    // Events still waiting refer to the local log, so they must go before it does.
    queue.AllClear();
    queue.Uninitialize();
}

TEST(GvGErrorHandler, KeepsTheErrorThatStopsTheBattle) {
    using Handler = MenuGvGBtlFormErrorHandler;
    const struct {
        int32_t code;
        bool stops, leaves;
    } cases[] = {{20102, false, false}, {-20107, false, false}, {-20500, false, false},
                 {18000, true, false},  {-1, true, false},      {-10104, true, true}};
    for (auto [code, stops, leaves] : cases) {
        // A stopping error is kept until cleared and would spill into the next case.
        Handler::Clear();
        Handler::StartRuntimeErrorHandle({.mStatusCode = code});
        EXPECT_EQ(Handler::IsErrorOccurred(), stops) << code;
        EXPECT_EQ(Handler::NeedExit(), leaves) << code;
        Handler::StartRuntimeErrorHandle({.mStatusCode = 20102});
        EXPECT_EQ(Handler::IsGameError(), !stops) << code;  // a stopping error is kept
    }
    Handler::Clear();
}
