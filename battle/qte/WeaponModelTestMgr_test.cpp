#include "battle/qte/WeaponModelTestMgr.h"

#include "battle/panel/BtlUiPanelInput.h"
#include "battle/qte/BtlUiBtlItem.h"
#include "battle/qte/WeaponModelTestAttack.h"
#include "battle/scene/BattleTest.h"
#include "engine/device/Input.h"
#include "engine/device/PlayScript.h"
#include "engine/render/ObjectFile.h"

namespace {
using Mgr = WeaponModelTestMgr;
using Weapon = Mgr::eWeapon;
using Cutin = BtlUiBtlItem::eStepDropItemCutin;

// The player uses an item that strikes by touch.
struct Strikes : Battle {
    int32_t& Step() { return Form().m_BtlItem->m_StepDropItemCutin; }
    WeaponModelTestAttack& Held() { return *Mgr::Instance()->m_Attack; }
    int32_t Hp() { return Calc().m_BattleMain->Unit(1, 0).GetHpNow(); }
    void Touch() {
        Form().m_PanelInput->m_DropItemInputFg = true;
        Frame();
    }
    void Tap(const std::string& part) {
        const auto shown = PlayScript::Shown(part);
        ASSERT_FALSE(shown.empty()) << part;
        Input::AddTouch(0, eTouchPhase::BEGAN, PlayScript::Middle(*shown[0]));
        Frame();
        Input::AddTouch(0, eTouchPhase::ENDED, PlayScript::Middle(*shown[0]));
        Frame();
    }
    void Use(int32_t item, int32_t until = Cutin::QTE_WAIT) {
        ASSERT_TRUE(RunUntil(BtlCalcMain::eStepMain::CONT_BATTLE_MAIN));
        const std::string file = "content/bundles/mdl_btl_weapon/mdl_btl_weapon.prefab/object.txt";
        const Asset weapons = TemplateStore::Make("weapons", [&](SceneObject& root) {
            ObjectFile::Build(ObjectFile::Read(*ReadTextFile(file), file), root,
                              [](auto&) { return Texture::White(); });
        });
        Mgr::Instance()->m_Asb = weapons.Template();
        for (int32_t i = 0; i < 3; i++) Frame();
        ASSERT_EQ(Mgr::Instance()->m_Mode, Mgr::eMode::Exec);
        auto& team = *Calc().m_BattleMain->m_TeamMain[0];
        team.m_AiLevel = BtlCalcDefine::eAiLevel::MANUAL;
        team.SetBtlItemSkillId(item, 1, BtlCalcTeamMain::eBtlItemType::STOCK, 1);
        for (int32_t i = 0; i < 600 && Step() == Cutin::NONE; i++) {
            team.SetBtlItemSkillReq(BtlCalcDefine::eActionType::BTL_STOCK_ITEM_SKILL);
            Frame();
        }
        for (int32_t i = 0; i < 300 && Step() != until; i++) Frame();
        ASSERT_EQ(Step(), until);
        Calc().m_BattleMain->SetTargetUnitPos(0, 0, false, false);
    }
};
}  // namespace

TEST(WeaponModelTestMgr, EachItemHasItsWeapon) {
    for (auto [skill, weapon] :
         {std::pair(10020, Weapon::Sword), std::pair(10033, Weapon::TrashBox), std::pair(10001, Weapon::Max)})
        EXPECT_EQ(Mgr::ConvSkillId(skill), weapon) << skill;
    EXPECT_FLOAT_EQ(Mgr::GetTargetPosOffsetX(Weapon::Sword, 3), 0.1f);
    EXPECT_FLOAT_EQ(Mgr::GetTargetPosOffsetX(Weapon::Bicycle, 3), -0.3f);
    EXPECT_EQ(Mgr::GetTargetPosOffsetX(Weapon::Bicycle, 7), 0);
    EXPECT_EQ(Mgr::GetAttackCancelSec(Weapon::Max), 0);
    EXPECT_TRUE(Mgr::IsAttackActive() && Mgr::IsAttackCancel());  // nobody has made it
}

TEST_F(Strikes, TheBlowHurtsNotTheTouch) {
    Use(10004);  // heavy: it lands after 0.4 s
    ASSERT_EQ(Held().m_Mode, WeaponModelTestAttack::eMode::Wait);
    const int32_t before = Hp();
    Touch();
    for (int32_t i = 0; i < 8; i++) Frame();
    EXPECT_EQ(Hp(), before);
    for (int32_t i = 0; i < 12; i++) Frame();
    EXPECT_LT(Hp(), before);
    EXPECT_EQ(Held().m_WeaponAttackCnt, 1);
}

TEST_F(Strikes, AStrikeAtTheLastMomentStillCounts) {
    Use(10004);
    const float end = Calc().m_BattleMain->BtlItemInputSecPlaySpeedRated();
    for (float sec = 0; sec < end - 0.15f; sec += Calc().m_FrameSec) Frame();
    ASSERT_EQ(Step(), Cutin::QTE_WAIT);
    const int32_t before = Hp();
    Touch();
    for (int32_t i = 0; i < 20; i++) Frame();
    EXPECT_LT(Hp(), before);
    for (int32_t i = 0; i < 90; i++) Frame();
    EXPECT_EQ(Step(), Cutin::NONE);
    EXPECT_FALSE(Held().m_WeaponMdl && Held().m_WeaponMdl->ActiveSelf());  // thrown away
}

TEST_F(Strikes, EveryTouchOfTheFieldStrikes) {
    Use(10004);
    auto& target = Calc().m_BattleMain->Unit(1, 1);
    target.SetHpNow(1);
    Calc().m_BattleMain->SetTargetUnitPos(0, 1, false, false);
    int32_t strikes = 0;
    for (const char* place : {"root_btl_qte_item_obi_bc_layout_root/plate", "btl_enemy_01/con_btn_00"}) {
        Tap(place);
        for (int32_t i = 0; i < 60; i++) Frame();
        EXPECT_EQ(Held().m_WeaponAttackCnt, ++strikes) << place;
        EXPECT_FALSE(target.m_UnitAliveFg);  // the first blow was enough
    }
}

TEST_F(Strikes, WhatFallsBetweenThemIsThereAfterTheLast) {
    Use(10004);
    auto& battle = *Calc().m_BattleMain;
    battle.m_Setting->m_BtlItemList[static_cast<size_t>(battle.m_Setting->m_WaveNo - 1)] = {1, 10013, 1, 1};
    battle.Unit(1, 1).SetHpNow(1);
    battle.SetTargetUnitPos(0, 1, false, false);
    for (int32_t i = 0; i < 600 && Step() != Cutin::NONE; i++) i % 60 == 0 ? Touch() : Frame();
    EXPECT_GT(Held().m_WeaponAttackCnt, 1);
    int32_t id = -1, level = 0;
    battle.m_TeamMain[0]->GetBtlItemSkillId(id, level, BtlCalcTeamMain::eBtlItemType::STOCK);
    EXPECT_EQ(id, 10013);
}

TEST_F(Strikes, WhatLiesOnTheFieldTakesTheUsedOnesPlaceAtAnySpeed) {
    Use(10004);
    auto& battle = *Calc().m_BattleMain;
    auto& team = *battle.m_TeamMain[0];
    battle.m_Setting->m_GameSpeed = BtlCalcDefine::eGameSpeed::FAST3;
    Touch();
    for (int32_t i = 0; i < 60; i++) Frame();
    team.SetBtlItemSkillId(10013, 1, BtlCalcTeamMain::eBtlItemType::FIELD, 1);
    constexpr double LONGEST_FRAME = 0.25;
    for (int32_t i = 0; i < 600 && Step() != Cutin::NONE; i++)
        GameLoop::Frame(LONGEST_FRAME, GameLoop::eDrawing::SKIP);
    int32_t id = -1, level = 0;
    team.GetBtlItemSkillId(id, level, BtlCalcTeamMain::eBtlItemType::STOCK);
    EXPECT_EQ(id, 10013);
}

TEST_F(Strikes, AWaveThatIsWonBeforeLeavesTheItem) {
    Use(10004, Cutin::QTE_TITLE);
    Calc().m_BattleMain->m_WaveResult = eBattleResult::WIN;
    for (int32_t i = 0; i < 60; i++) Frame();
    EXPECT_EQ(Step(), Cutin::NONE);
    int32_t id = -1, level = 0;
    Calc().m_BattleMain->m_TeamMain[0]->GetBtlItemSkillId(id, level, BtlCalcTeamMain::eBtlItemType::STOCK);
    EXPECT_EQ(id, 10004);
}
