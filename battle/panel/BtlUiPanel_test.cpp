#include <algorithm>
#include <numeric>

#include "battle/hud/BtlResUiMain.h"
#include "battle/panel/BtlUiDamage.h"
#include "battle/panel/BtlUiPanelEnemy.h"
#include "battle/panel/BtlUiPanelInput.h"
#include "battle/panel/BtlUiPanelPlayer.h"
#include "battle/scene/BattleTest.h"
#include "data/master/ParamSkill.h"
#include "data/player/OwnerGvGCorps.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/device/Input.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "ui/GameUiObject.h"

namespace {
using Step = BtlCalcMain::eStepMain;
using enum BtlCalcDefine::eSkillEffItem_::Type;

// The panels of a fight that has begun.
struct Panels : Battle {
    BtlResUiMain& Res() { return *Form().m_ResUiMain; }
    BtlCalcUnitMain& Unit(int32_t team, int32_t pos) { return Calc().m_BattleMain->Unit(team, pos); }
    void SetUp() override {
        Battle::SetUp();
        ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    }
    // What a number shows, as its pictures say.
    static std::string Read(GameUiObject& number, const std::string& prefix) {
        std::string text;
        for (int32_t place = 6; place >= 1; place--) {
            std::string slot = std::to_string(place);
            if (!number.GetLayerDisp(slot, false)) continue;
            Rect shown = number.GetRawImageEx("layer", slot)->UvRect();
            for (char digit = '0'; digit <= '9'; digit++) {
                auto* slice = number.UguiRuntime()->m_uvMan->GetUVData(prefix + digit);
                if (slice && LayoutUGUIUtility::MakeEngineUVRect(*slice) == shown) text += digit;
            }
        }
        return text;
    }
};
}  // namespace

TEST(HpRedBar, FollowsLateAndNeverOvershoots) {
    struct Row {
        const char* what;
        HpRedBar bar;
        float red, green, wait, sec, redAfter, waitAfter;
    } rows[] = {
        {"waits", {0.5f, 0.75f, false}, 1, 0.5f, 0.75f, 0.5f, 1, 0.25f},
        {"falls", {0.5f, 0.75f, false}, 1, 0.5f, 0.1f, 0.125f, 0.75f, -0.025f},
        {"arrives", {0.5f, 0.75f, false}, 0.6f, 0.5f, 0, 0.125f, 0.5f, 0.75f},
        {"rises", {0.5f, 0.75f, false}, 0.25f, 1, 0, 0.125f, 0.5f, -0.125f},
        {"jumps up", {0.5f, 0.65f, true}, 0.25f, 1, 0, 0.125f, 1, 0.65f},
    };
    for (auto& [what, bar, red, green, wait, sec, redAfter, waitAfter] : rows) {
        bar.Move(red, green, wait, sec);
        EXPECT_NEAR(red, redAfter, 1e-5f) << what;
        EXPECT_NEAR(wait, waitAfter, 1e-5f) << what;
    }
}

TEST_F(Panels, NumbersShowTheirDigitsAndGiveTheirPlacesBack) {
    auto& damage = *Form().m_Damage;
    auto shown = [&] {
        return std::ranges::count_if(Res().m_UiEffectRecoverHpObject, [](auto& each) { return each->GetActive(); });
    };
    damage.SetRecoverEffectReq(0, 0, 1050);
    damage.SetRecoverEffectReq(0, 0, 1234567);
    damage.SetRecoverEffectReq(0, 0, -5);
    EXPECT_EQ(Read(*Res().m_UiEffectRecoverHpObject[0], "img_btl_ef_dm_cure_"), "1050");
    EXPECT_EQ(Read(*Res().m_UiEffectRecoverHpObject[1], "img_btl_ef_dm_cure_"), "999999");
    EXPECT_EQ(Read(*Res().m_UiEffectRecoverHpObject[2], "img_btl_ef_dm_cure_"), "0");
    for (int32_t i = 0; i < 20; i++) damage.SetRecoverEffectReq(1, 0, 7);
    EXPECT_EQ(shown(), BtlResUiMain::EFFECT_DAMAGE_MAX);
    Res().m_UiEnemyDamageRootObject[0]->SetActive(false);  // what stands there ends with it
    for (int32_t i = 0; i < 40; i++) Frame();
    EXPECT_EQ(shown(), 0);

    for (int32_t i = 0; i < 20; i++) damage.SetStatEffectReq(0, 1, BtlUiDamage::eStatEffType::SLEEP);
    for (int32_t i = 0; i < 60; i++) Frame();
    damage.SetStatEffectReq(0, 1, BtlUiDamage::eStatEffType::MISS);
    EXPECT_TRUE(Res().m_UiEffectStatObject[0]->GetActive());
}

TEST_F(Panels, ComboHitsAddUpToTheDamage) {
    int32_t skillId = -1, normal, level;
    Unit(0, 0).GetActionTypeToSkillId(BtlCalcDefine::eActionType::NORMAL, normal, level);
    for (auto& skill : GameParam::m_ParamSkill)
        if (skill.m_Param[ParamSkill::USE_TYPE] == 3) skillId = skill.m_Param[ParamSkill::DATA_ID];
    if (skillId < 0) {  // any skill will do
        skillId = GameParam::m_ParamSkill[0].m_Param[ParamSkill::DATA_ID];
        GameParam::m_ParamSkill[0].m_Param[ParamSkill::USE_TYPE] = 3;
    }
    for (int32_t combo : {-1, 0, 1, 4}) {
        Unit(0, 0).m_UnitData->SetParam(BtlCalcUnitData::COMBO, combo);
        auto parts = Form().m_Damage->GetComboDamage(1, 0, 0, 0, skillId, 1000);
        EXPECT_EQ(parts.size(), static_cast<size_t>(std::max(combo, 1)));
        EXPECT_EQ(std::accumulate(parts.begin(), parts.end(), 0), 1000);
        EXPECT_GE(std::ranges::min(parts), combo == 4 ? 212 : 1000);
    }
}

TEST_F(Panels, ShowTheNewestStates) {
    auto& unit = Unit(0, 0);
    unit.SetBuffEffectClear();
    auto add = [&](int32_t effect, int32_t level) {
        unit.SetBuffEffectList({.skillSys = BtlCalcDefine::eSkillSys::ACTIVE,
                                .effect = effect,
                                .restMilli = 9000,
                                .valueFix = 0,
                                .valueLevel = level,
                                .teamNo = 0,
                                .unitPos = 0});
    };
    add(BUFF_SLEEP, 1);
    add(BUFF_PARAM_DEFENSE, 20);
    add(BUFF_PARAM_ATTACK, -20);
    add(BUFF_PROVOCATION, -1);
    add(BUFF_PARAM_DEF_SPD, 10);
    add(BUFF_DARKNESS, 1);
    EXPECT_EQ(BtlUiUnitPanel::GetBuffIcons(unit, false), (BtlUiUnitPanel::BuffIcons{55, 11, 12, 20, 14}));
}

TEST_F(Panels, ANewUnitFindsNothingOfTheOneBefore) {
    constexpr const char *COST = "sub_btl_pl_2_c_parts_ha_cost_fr",
                         *GLOW = "sw_anim_btl_pl_gage_turn_anim_btl_pl_gage_turn_ef",
                         *HEAT = "sw_anim_btl_pl_heat_btn_btl_pl_skill_02";
    auto& sub = *Res().m_UiPlayerSubObject[0];
    auto& panel = *Form().m_PanelPlayer[0];
    sub.SetLayerDisp(COST, false);  // that one had no heat action
    sub.SetLayerDisp(GLOW, true);
    Unit(0, 0).m_ActGaugeNow = 0;
    panel.SetPlayerPanelCharaData();
    EXPECT_TRUE(sub.GetLayerDisp(COST));
    EXPECT_FALSE(sub.GetLayerDisp(GLOW));

    auto& battle = *Calc().m_BattleMain;
    battle.m_ActionFreezeRestSec = 1, battle.m_ActionNextUnitPos = 0;
    battle.m_ActionNextActionType = BtlCalcDefine::eActionType::HEAT_ACTION;
    Unit(0, 0).m_HeatActionPosiFg = true;
    for (int32_t team : {1, 0}) {
        battle.m_ActionNextTeamNo = team;
        panel.ContPlayerPanelCharaUpdate();
        EXPECT_EQ(sub.GetLayerDisp(HEAT), team == 1) << "only the own side's takes the button";
    }
}

TEST_F(Panels, TellSwipesFromTaps) {
    struct Row {
        const char* what;
        float x, y;  // upwards
        bool skill, powerUp;
    } rows[] = {{"tap", 0, 0, false, false},      {"too short", 0, 20, false, false},
                {"up", 0, 30, true, false},       {"down", 0, -40, false, false},
                {"right", 40, 0, false, true},    {"left", -40, 0, false, false},
                {"up right", 40, 40, true, true}, {"flat to the left", -60, 30, false, false}};
    auto& input = *Form().m_PanelInput;
    for (auto& row : rows) {
        Vec2 from{227, 110};
        Input::AddTouch(0, eTouchPhase::BEGAN, from);
        Frame();
        Input::AddTouch(0, eTouchPhase::MOVED, from + Vec2{row.x, row.y});
        Frame();
        EXPECT_EQ(input.ChkSkillAttackSwipe(-1), row.skill) << row.what;
        EXPECT_EQ(input.ChkPowerUpHeatActionSwipe(-1), row.powerUp) << row.what;
        Input::AddTouch(0, eTouchPhase::ENDED, from + Vec2{row.x, row.y});
        for (int32_t i = 0; i < 3; i++) Frame();
    }

    // A finger that goes up from a panel asks for the unit's skill attack; on an enemy it chooses the target.
    for (int32_t team = 0; team < 2; team++)  // so that the fight goes on
        for (int32_t pos = 0; pos < 4; pos++) Unit(team, pos).SetHpMax(9000000), Unit(team, pos).SetHpNow(9000000);
    const auto move = [&](const std::vector<float>& way) {
        Input::AddTouch(0, eTouchPhase::BEGAN, {227, 90});
        Frame();
        for (float y : way) Input::AddTouch(0, eTouchPhase::MOVED, {227, y}), Frame();
        Input::AddTouch(0, eTouchPhase::ENDED, {227, way.back()});
        Frame();
    };
    auto& unit = Unit(0, 0);
    int32_t& ai = Calc().m_BattleMain->m_TeamMain[0]->m_AiLevel;
    ai = BtlCalcDefine::eAiLevel::AUTO;
    move({400});  // is not heard, and leaves nothing to the next one
    ai = BtlCalcDefine::eAiLevel::MANUAL;
    for (const std::vector<float>& way : {std::vector{91.0f}, {400.0f}, {100.0f, 400.0f}}) {
        while ((!unit.m_SkillAttackPosiFg || unit.m_SkillAttackFg) && !Calc().m_BtlEndReq) Frame();
        ASSERT_FALSE(unit.m_SkillAttackFg);
        move(way);
        for (int32_t i = 0; i < 5 && !unit.m_SkillAttackFg; i++) Frame();
        EXPECT_EQ(unit.m_SkillAttackFg, way.back() == 400) << way.front();
    }

    // A short one to the right ends on the heat button and is no tap; it needs enough heat.
    auto& team = *Calc().m_BattleMain->m_TeamMain[0];
    auto& second = Unit(0, 1);
    second.m_UnitData->SetParam(BtlCalcUnitData::HEAT_ACTION_B_ID, 328);
    for (auto [heat, wanted] : {std::pair(100.0f, false), {300.0f, true}}) {
        team.SetHeatActionGaugeNow(heat);
        for (int32_t i = 0; i < 400 && (!second.m_HeatActionPosiFg || Calc().m_BattleMain->m_QteCutinFg); i++) Frame();
        ASSERT_TRUE(second.m_HeatActionPosiFg);
        for (auto [phase, x] :
             {std::pair(eTouchPhase::BEGAN, 495.0f), {eTouchPhase::MOVED, 525.0f}, {eTouchPhase::ENDED, 525.0f}}) {
            Input::AddTouch(0, phase, {x, 178});
            Frame();
        }
        for (int32_t i = 0; i < 3; i++) Frame();
        EXPECT_TRUE(second.m_HeatActionFg) << heat;
        EXPECT_EQ(second.m_PowerUpHeatFg, wanted) << heat;
        for (int32_t i = 0; i < 400 && second.m_HeatActionFg; i++) Frame();
    }

    for (int32_t i = 0; i < 400 && (Calc().m_BattleMain->m_QteCutinFg || Calc().m_CntSkillCutin >= 0); i++) Frame();
    for (int32_t pos : {1, 0}) {
        if (!Unit(1, pos).m_UnitAliveFg) continue;
        for (int32_t each = 0; each < 4; each++)
            Unit(1, each).SetBuffEffectClear();  // nobody draws the attacks on himself
        Frame();
        Vec2 place{pos == 0 ? 667.0f : 447.0f, 350};
        Input::AddTouch(0, eTouchPhase::BEGAN, place);
        Frame();
        Input::AddTouch(0, eTouchPhase::ENDED, place);
        Frame();
        EXPECT_EQ(Calc().m_BattleMain->GetTargetUnitPos(0), pos);
    }
}

namespace {
// Cards of the guild war against the computer's.
struct GuildPanels : Panels {
    void Launch() override {
        auto& deck = GameUser::GvGCorps().Corps()->m_CharaDbId;
        for (size_t i = 0; i < deck.size(); i++) deck[i] = cards[i % cards.size()];
        GameBattle::SetParamBeforeGvGAIBattle();
    }
};
}  // namespace

TEST_F(GuildPanels, NobodyLeadsALoggedFightButItCanBeSkipped) {
    for (int32_t i = 0; i < 5; i++) Frame();
    EXPECT_TRUE(Form().m_BtnInputFg);
    Calc().m_ReplayData = std::make_shared<BtlCalcReplayData>(Calc().m_BattleMain->m_ReplayCont.m_ReplayData);
    for (int32_t i = 0; i < 5; i++) Frame();
    EXPECT_FALSE(Form().m_BtnInputFg);
    EXPECT_EQ(Calc().m_StepMain, Step::CONT_BATTLE_MAIN);
    Input::AddBack();
    for (int32_t i = 0; i < 3; i++) Frame();
    EXPECT_EQ(Calc().m_StepMain, Step::CONT_GVG_SKIP_MAIN);
    EXPECT_TRUE(RunUntil(Step::CONT_RESULT_MAIN, 300));
}
