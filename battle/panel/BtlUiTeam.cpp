#include "battle/panel/BtlUiTeam.h"

#include <algorithm>

#include "battle/calc/BtlCalcMain.h"
#include "battle/core/BtlCalcTeamMain.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/hud/BtlUiHeader.h"
#include "battle/panel/BtlUiSkillCutin.h"
#include "battle/panel/BtlUiUnitPanel.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "engine/base/Number.h"
#include "game/GameUpdate.h"
#include "presentation/EffectDefine.h"
#include "ui/GameUiObject.h"

namespace {
using Data = BtlCalcUnitData;
constexpr const char *GAUGE = "sw_anim_btl_pl_heat_gage_img_btl_pl_heat_gauge", *DIGIT = "img_btl_pl_heat_suji_0",
                     *DIGIT_LAYER = "img_btl_pl_heat_suji_0_img_btl_pl_heat_suji_0";
}  // namespace

// --- Heat gauge

void BtlUiTeam::ContHeatActionGaugeUpdate() {
    auto& footer = *Res().m_UiFooterBC2Object;
    const auto& team = Team(0);
    int32_t step = ToInt(team.m_HeatGaugePer * 10);
    if (step > 9 || team.m_HeatGaugeNow >= team.m_HeatGaugeMax) step = 10;
    std::string label = "s_" + ToTextPadded(std::max(step, 0), 2);
    footer.SetSibilingLayerAnime(GAUGE, label, label, false);
    if (team.m_HeatGaugeNow > m_HeatGaugeOld && step > 0)
        for (int32_t dot = step < m_HeatGaugeDotOld ? 0 : m_HeatGaugeDotOld + 1; dot <= step; dot++)
            footer.SetSibilingLayerAnime("sw_anim_btl_pl_heat_gage_ef_ef_1", "s_00", "e_00", false,
                                         std::string(GAUGE) + "_dot_" + ToText(dot) + "_ef");
    m_HeatGaugeDotOld = step;
    m_HeatGaugeOld = team.m_HeatGaugeNow;
    ContHeatActionNumberUpdate();
}

void BtlUiTeam::KillHeatGaugeEffect() {
    if (m_HeatGaugeEffectObjNo >= 0) Calc().SetKillEffectFromEffNo(std::exchange(m_HeatGaugeEffectObjNo, -1));
}

void BtlUiTeam::ContHeatActionNumberUpdate() {
    auto& footer = *Res().m_UiFooterBC2Object;
    const auto& team = Team(0);
    int32_t stocks = std::clamp(ToInt(team.m_HeatGaugeNumber), 0, 99);
    bool two = stocks > 9;
    footer.SetLayerDisp("sw_set_btl_pl_heat_gage_img_btl_pl_heat_suji_1_1", !two);
    for (const char* place :
         {"sw_set_btl_pl_heat_gage_img_btl_pl_heat_suji_10_1", "sw_set_btl_pl_heat_gage_img_btl_pl_heat_suji_10_2"})
        footer.SetLayerDisp(DIGIT_LAYER, two, true, place);
    auto digit = [&](const char* place, int32_t decimal) {
        footer.SetTextureSlice(DIGIT, BtlUiUnitPanel::DigitSlice("img_btl_pl_heat_suji_", stocks, decimal),
                               "img_btl_pl_heat_suji_" + std::string(place));
    };
    digit(two ? "10_1" : "1_1", 0);
    if (two) digit("10_2", 1);

    auto& calc = Calc();
    if (!m_EffectHeatGaugeOkPos && calc.m_StepMain == BtlCalcMain::eStepMain::CONT_BATTLE_MAIN)
        m_EffectHeatGaugeOkPos = BtlUiUnitPanel::LayerAppPos(footer, "sw_set_btl_pl_3d_ef_btl_pl_3d");
    int32_t before = std::exchange(m_HeatGaugeNumber, stocks);
    bool downReq = std::exchange(calc.m_HeatGaugeDownEffReq, false);
    if (!m_EffectHeatGaugeOkPos) return KillHeatGaugeEffect();
    auto effect = [&](int32_t type) {
        return calc.SetEffectReq(type, (*m_EffectHeatGaugeOkPos)[0], (*m_EffectHeatGaugeOkPos)[1]);
    };
    bool full = team.m_HeatGaugeNow >= team.m_HeatGaugeMax;
    bool cutin = m_FormUiMain.m_SkillCutin->m_StepHeatActionCutin != BtlUiSkillCutin::eStepHeatActionCutin::NONE;
    if (!full && stocks > before) effect(EffectDefine::EFF_BTL_HEAT_GAUGE_CHARGE);
    if (!full || cutin)
        KillHeatGaugeEffect();
    else if (m_HeatGaugeEffectObjNo < 0)
        m_HeatGaugeEffectObjNo = effect(EffectDefine::EFF_BTL_HEAT_GAUGE_CHARGE_LOOP);
    if (downReq) effect(EffectDefine::EFF_BTL_HEAT_CHARGEDSGIN_DOWN);
}

// --- The leaders' abilities

void BtlUiTeam::ContInitLeaderAbility() {
    int32_t friendPos = Team(0).m_FriendUnitPosNo;
    m_LeaderAbilityFg = SetLeaderStrip(0, 1);
    m_FriendAbilityFg = friendPos >= 0 && SetLeaderStrip(friendPos, 4);
    m_LeaderAbilityDispFg = false;
    for (const char* strip : {"0", "1"})
        Res().m_UiFooterBCObject->SetLayerDisp(std::string("root_btl_pl_bc_anim_btl_pl_l_skill_") + strip, false);
}

bool BtlUiTeam::SetLeaderStrip(int32_t unitPos, int32_t firstText) {
    const auto* data = Unit(0, unitPos).m_UnitData ? Unit(0, unitPos).m_UnitData : Team(0).m_UnitData[0][unitPos].get();
    int32_t id = data ? data->GetParam(Data::LEADER_SKILL_A_ID, false) : 0;
    const auto* ability = id > 0 ? GameParam::GetLeaderAbilityFromDataIdOrNull(id) : nullptr;
    if (!ability) return false;
    auto& footer = *Res().m_UiFooterBCObject;
    footer.SetText(firstText, ability->m_Name);
    footer.SetText(firstText + 1,
                   ability->GetContentTextwithLengthCut(data->GetParam(Data::LEADER_SKILL_A_LEVEL, false), 54));
    footer.SetTextBestFit(firstText + 1, true, 20, 18);
    return true;
}

void BtlUiTeam::SetLeaderAbilityDisp(bool in) {
    auto& footer = *Res().m_UiFooterBCObject;
    for (int32_t i = 0; i < 2; i++) {
        if (!(i == 0 ? m_LeaderAbilityFg : m_FriendAbilityFg)) continue;
        std::string strip = "btl_pl_l_skill_" + ToText(i);
        if (in) footer.SetLayerDisp("root_btl_pl_bc_anim_" + strip, true);
        footer.SetSibilingLayerAnime("sw_anim_" + strip + "_set_" + strip, in ? "s_00" : "s_01", in ? "e_00" : "e_01",
                                     false);
    }
    m_LeaderAbilityDispFg = in;
}

// --- Who draws the other side's attacks, and who takes them for others

void BtlUiTeam::SetUnitIcon(int32_t teamNo, int32_t unitPos, int32_t& shownPos, GameUiObject& icon, const char* layer) {
    if (unitPos == shownPos) return;
    shownPos = unitPos;
    if (unitPos < 0) return;
    auto& anchor = teamNo == 0 ? Res().m_UiPlayerPanelObject[unitPos] : Res().m_UiEnemyDamageRootObject[unitPos];
    anchor->SetAddLayout("btl_ef_kakatte", &icon);
    icon.SetActive(true);
    icon.SetSibilingLayerAnime(layer, "s_01", "e_01", true);
}

void BtlUiTeam::ContTeamProtectAndProvoIconUpdate() {
    const auto& battle = Battle();
    bool cutin = m_FormUiMain.m_SkillCutin->m_StepHeatActionCutin != BtlUiSkillCutin::eStepHeatActionCutin::NONE;
    m_ProvProtectIconChangeSec += GameUpdate::GetFrameSec();
    bool odd = ToInt(m_ProvProtectIconChangeSec) % 2 == 1;
    for (int32_t team = 0; team < 2; team++) {
        int32_t &provo = m_ProvoIconUnitPos[team], &protect = m_TeamProtectIconUnitPos[team];
        auto &provoIcon = *Res().m_UiProvoIconObject[team], &protectIcon = *Res().m_UiTeamProtectIconObject[team];
        SetUnitIcon(team, cutin ? -1 : battle.m_ProvocationUnitPos[team], provo, provoIcon,
                    "root_btl_ef_kakatte_img_btl_ef_kakatte_01");
        SetUnitIcon(team, cutin ? -1 : battle.m_TeamProtectUnitPos[team], protect, protectIcon,
                    "root_btl_ef_kabau_img_btl_ef_kabau");
        bool both = provo >= 0 && provo == protect;  // they take turns
        provoIcon.SetActive(provo >= 0 && (!both || odd));
        protectIcon.SetActive(protect >= 0 && (!both || !odd));
    }
}

void BtlUiTeam::SetTraitIconChangeButton() {
    const char* slice = Setting().enableTraitIcon ? "btn_btl_hd_menu_04_1" : "btn_btl_hd_menu_04_2";
    for (const char* face : {"btn", "btn_ef"})
        m_FormUiMain.m_Header->HeaderInUse().SetTextureSlice("btn_btl_hd_menu_04", slice, face, "con_btn_05");
}
