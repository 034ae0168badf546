#include "battle/hud/BtlFormUiMain.h"

#include "battle/calc/BtlCalcMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/hud/BtlUiBg.h"
#include "battle/hud/BtlUiHeader.h"
#include "battle/panel/BtlUiDamage.h"
#include "battle/panel/BtlUiPanelEnemy.h"
#include "battle/panel/BtlUiPanelInput.h"
#include "battle/panel/BtlUiPanelPlayer.h"
#include "battle/panel/BtlUiSkillCutin.h"
#include "battle/panel/BtlUiTeam.h"
#include "battle/qte/BtlUiBtlItem.h"
#include "battle/qte/BtlUiHeatCutin.h"

BtlCalcMain& BtlUiPart::Calc() const { return *m_FormUiMain.m_CalcMain; }
BtlCalcBattleMain& BtlUiPart::Battle() const { return *m_FormUiMain.m_BattleMain; }
BtlCalcSetting& BtlUiPart::Setting() const { return *m_FormUiMain.m_Setting; }
BtlCalcTeamMain& BtlUiPart::Team(int32_t teamNo) const { return *Battle().m_TeamMain[teamNo]; }
BtlCalcUnitMain& BtlUiPart::Unit(int32_t teamNo, int32_t unitPos) const { return Battle().Unit(teamNo, unitPos); }
BtlResUiMain& BtlUiPart::Res() const { return *m_FormUiMain.m_ResUiMain; }
float BtlUiPart::BattleSec() const { return Battle().m_BattleSpeedSec; }

BtlFormUiMain::BtlFormUiMain() {
    JobAdd(&BtlFormUiMain::CallbackContUpdate);
    auto add = [this]<class T>(Ptr<T>& part, auto... arguments) {
        part = New<T>(*this, arguments...);
        m_PartList.push_back(part);
    };
    add(m_Header);
    add(m_Bg);
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) add(m_PanelPlayer[pos], pos);
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) add(m_PanelEnemy[pos], pos);
    add(m_PanelInput);
    add(m_HeatCutin);
    add(m_BtlItem);
    add(m_SkillCutin);
    add(m_Team);
    add(m_Damage);
}
BtlFormUiMain::~BtlFormUiMain() = default;

void BtlFormUiMain::Destroy() { FormBase::Destroy(); }
void BtlFormUiMain::SetResUiMain(BtlResUiMain* res) { m_ResUiMain = res; }
void BtlFormUiMain::CallbackContUpdate() { NotBuilt("the battle's panels"); }
