#include <gtest/gtest.h>

#include "data/Records.h"
#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerGvGCorps.h"
#include "data/source/SampleData.h"
#include "features/skills/soulboard/SoulBoardAccess.h"
#include "features/skills/soulboard/SoulBoardLights.h"
#include "features/skills/soulboard/SoulBoardPanels.h"
#include "net/commands/Character.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameUiDialogMain.h"

namespace {
using Panels = SoulBoardPanels;
using State = Panels::eState;
constexpr int64_t CARD = 1, RICH = 1000000;

struct SoulBoard : HomeScene {
    SoulBoard() { ReadSampleData(); }
    static OwnerChara& Card() { return *GameUser::GetOwnerCharaFromDbId(CARD)->POwnerChara(); }
    // The code with which the server answers; 0: it has done so.
    template <class C>
    static int32_t Send(typename C::Keys keys) {
        std::optional<int32_t> answer;
        MenuMan::MenuStackPush(New<SoulBoardAccess<C>>(
            keys, [&](const auto&, bool success, int32_t code) { answer = success ? 0 : code; }));
        EXPECT_TRUE(Wait([&] {
            if (!answer && GameUiDialogMain::Instance()->GetDialogOpen()) GameUiDialogMain::Instance()->ForceClose();
            return answer && MenuMan::IsCurrentMenuReady();
        }));
        return answer.value_or(-1);
    }
};
}  // namespace

TEST_F(SoulBoard, TellsWhichPanelsCanBeOpened) {
    const int32_t first = GameParam::GetSoulBoardId(10, Card().GetMasterParam(ParamChara::SOULBOARD)),
                  second = first + 1;
    const struct {
        const char* name;
        int32_t panel, level;
        int64_t money;
        std::vector<int32_t> open;
        State state;
    } cases[] = {{"its level is not reached", first, 9, RICH, {}, State::LOCKED},
                 {"ready", first, 10, RICH, {}, State::READY},
                 {"too poor", first, 10, 0, {}, State::SHORT},
                 {"open", first, 10, 0, {first}, State::OPEN},
                 {"the one before it is closed", second, 10, RICH, {}, State::LOCKED},
                 {"the one before it is open", second, 10, RICH, {first}, State::READY}};
    for (auto& one : cases) {
        Card().SetParam(OwnerChara::LEVEL, one.level);
        GameUser::m_Money = one.money;
        Panels panels(CARD);
        panels.SetUnlockIdList(one.open);
        panels.PlacePanels();
        EXPECT_EQ(panels.State(one.panel), one.state) << one.name;
    }
}

TEST_F(SoulBoard, HasSoundPricesWhateverTheCampaignsSay) {
    EXPECT_EQ(SoulBoardUtility::Discounted(12345, 10), 11110);
    EXPECT_EQ(SoulBoardUtility::Discounted(10000, 0), 10000);
    Panels panels(CARD);
    StrengthBoostList campaign;
    campaign.playerLevel = GameUser::m_UserLevel;
    campaign.strengthBoostDtl = {{99, 50}, {eStrenghtBoostType::SKILL_ATK, 130}};
    panels.SetStrenghtBoostList({campaign});
    EXPECT_EQ(panels.Discount(eStrenghtBoostType::SKILL_ATK), 100);
    campaign.playerLevel = GameUser::m_UserLevel + 1;
    panels.SetStrenghtBoostList({campaign});
    EXPECT_EQ(panels.Discount(eStrenghtBoostType::SKILL_ATK), 0);
}

// What a press has booked comes back when it is not accepted, and the server takes what the game reckons.
TEST_F(SoulBoard, RaisesLevelsForTheirPrice) {
    using LevelUp = NetCharacterCharacterLevelUp;
    Panels panels(CARD);
    const int64_t money = GameUser::m_Money;
    const int32_t level = Card().Level();
    int64_t price = 0;
    {
        SoulBoardLevelUp press(panels);
        ASSERT_TRUE(press.CanAdd());
        press.Add();
        price = press.UseMoney();
        EXPECT_EQ(GameUser::m_Money, money - price);
    }
    EXPECT_EQ(GameUser::m_Money, money);
    const auto keys = [&](int64_t funds) {
        return LevelUp::Keys{
            .userCharacterId = CARD, .level = static_cast<int16_t>(level + 1), .useFunds = static_cast<int32_t>(funds)};
    };
    EXPECT_EQ(Send<LevelUp>(keys(price - 1)), -21109);  // yesterday's price
    EXPECT_EQ(GameUser::m_Money, money);
    EXPECT_EQ(Send<LevelUp>(keys(price)), 0);
    EXPECT_EQ(GameUser::m_Money, money - price);
    EXPECT_EQ(Card().Level(), level + 1);
}

TEST_F(SoulBoard, ForetellsTheGuildBattleDecksPower) {
    using Kind = Panels::Kind;
    const auto panelOf = [](int32_t kind) {
        int32_t panel = GameParam::GetSoulBoardId(10, Card().GetMasterParam(ParamChara::SOULBOARD));
        while (Panels::KindOf(panel) != kind) ++panel;
        return panel;
    };
    auto& deck = *GameUser::GvGCorps().Corps();
    const auto power = [&] {
        return deck.GetTotalBattlePower(OwnerGvGCorps::eCorpType::ATTACK) +
               deck.GetTotalBattlePower(OwnerGvGCorps::eCorpType::DEFENCE);
    };
    const Panels panels(CARD);
    deck.SetClear(true);
    EXPECT_EQ(panels.GetUnitTotalPower(panelOf(Kind::LIMIT)), 0) << "he is not in it";
    deck.SetChara(0, CARD);
    deck.SetChara(5, CARD + 1);
    const int64_t before = power(), limit = panels.GetUnitTotalPower(panelOf(Kind::LIMIT));
    Card().SetParam(OwnerChara::LIMIT_BREAK_NUM, Card().LimitBreakNum() + 1);
    EXPECT_EQ(limit, power());
    EXPECT_GT(limit, before);
    const int64_t heat = panels.GetUnitTotalPower(panelOf(Kind::HEAT)), now = power();
    ++Card().m_SkillParam[eSkillKind::HEAT][OwnerChara::SKILL_LEVEL];
    EXPECT_EQ(heat, power());
    EXPECT_GT(heat, now);
}

TEST(SoulBoardLights, LandWhereTheGaugeEndsByThen) {
    constexpr float FRAME = 1 / 30.0f;
    constexpr Vec2 FIRST{-600, -100}, THEN{-500, -120};
    SoulBoardLights lights;
    lights.SetMoveEffect();
    const auto& light = lights.MoveEffectList()[0];
    for (int i = 0; i < 34; ++i) lights.MoveEffect(FRAME, i < 20 ? FIRST : THEN, false);
    EXPECT_TRUE(light.m_MoveFlg);
    lights.MoveEffect(1.5f * FRAME, THEN, false);
    EXPECT_FALSE(light.m_MoveFlg);
    EXPECT_NEAR((light.m_MovePos - THEN).Length(), 0, 0.01f);

    // One more every six frames while the button is held; one that is needed again begins anew.
    lights.SetMoveEffect();
    for (int i = 0; i < 30; ++i) lights.MoveEffect(FRAME, THEN, true);
    EXPECT_GE(std::ranges::count(lights.MoveEffectList(), true, &SoulBoardLights::SBMoveEffect::m_MoveFlg), 5);
    for (size_t i = 0; i < SoulBoardLights::NUM; ++i) lights.SetMoveEffect();
    EXPECT_EQ(lights.MoveEffectList()[0].m_MovePos, Vec2());
}
