#include "battle/qte/WeaponModelTestMgr.h"

#include "battle/panel/BtlUiPanelInput.h"
#include "battle/qte/BtlUiBtlItem.h"
#include "battle/qte/WeaponModelTestAttack.h"
#include "battle/scene/BattleTest.h"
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
    void Use(int32_t item) {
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
        for (int32_t i = 0; i < 300 && Step() != Cutin::QTE_WAIT; i++) Frame();
        ASSERT_EQ(Step(), Cutin::QTE_WAIT);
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
