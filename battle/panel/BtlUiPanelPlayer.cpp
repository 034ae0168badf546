#include "battle/panel/BtlUiPanelPlayer.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/core/BtlCalcTeamMain.h"
#include "battle/effect/BtlEffectMain.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/model/BtlModelCharaMain.h"
#include "battle/model/BtlResModelMain.h"
#include "battle/panel/BtlPanelMaterial.h"
#include "battle/panel/BtlUiDamage.h"
#include "battle/scene/BtlMenuMain.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamItem.h"
#include "data/master/ParamSkill.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/gfx/RenderManager.h"
#include "game/GameUpdate.h"
#include "presentation/EffectDefine.h"
#include "ui/GameUiObject.h"

namespace {
using Data = BtlCalcUnitData;
using Anime = BtlUiPanelPlayer::ePlayerPanelAnimeType;
using Ability = BtlUiPanelPlayer::eStepAbilityPanel;
using enum BtlCalcDefine::eSkillEffItem_::Type;
constexpr const char *HEAT_BUTTON = "sw_anim_btl_pl_heat_btn_btl_pl_skill_02",
                     *HEAT_SHINE = "sw_anim_btl_pl_heat_anim_btl_pl_heat_ef",
                     *POWER_UP = "sub_btl_pl_2_anim_btl_pl_yazirusi", *DIGIT = "img_btl_pl_heat_suji_0",
                     *DIGIT_LAYER = "img_btl_pl_heat_suji_0_img_btl_pl_heat_suji_0",
                     *ABILITY_LAYER = "sub_btl_pl_ability_dtl_set_btl_pl_ability_dtl",
                     *SKILL_ARROW = "sw_anim_btl_pl_heat_active_img_btl_pl_heat_active_01";

// What a heat action costs, in hundredths of a stock.
int32_t HeatCost(int32_t skillId) {
    const auto* skill = GameParam::GetSkillFromDataIdOrNull(skillId);
    return skill ? -skill->m_Param[ParamSkill::HEAT_GAUGE] : 0;
}
bool IsNew(std::array<int32_t, 3>& shown, const std::array<int32_t, 3>& now) {
    return std::exchange(shown, now) != now;
}
const char* CostFrame(int32_t buff) {
    return buff > 0 ? "c_parts_ha_cost_fr_red" : buff < 0 ? "c_parts_ha_cost_fr_purple" : "c_parts_ha_cost_fr";
}
// "SET_img_btl_pl_heat_suji_N" holds the digit of that place.
void ShowCostDigits(GameUiObject& object, const std::string& set, bool shown) {
    for (const char* place : {"0", "1"})
        object.SetLayerDisp(DIGIT_LAYER, shown, true, "sw_" + set + "_img_btl_pl_heat_suji_" + place);
}
void SetCostDigits(GameUiObject& object, const std::string& set, int32_t number) {
    number = std::min(number, 99);
    for (int32_t place = 0; place < 2; place++)
        object.SetTextureSlice(DIGIT, BtlUiUnitPanel::DigitSlice("img_btl_pl_heat_suji_", number, place),
                               "img_btl_pl_heat_suji_" + ToText(place), set);
    object.SetLayerDisp(DIGIT_LAYER, number > 9, true, "sw_" + set + "_img_btl_pl_heat_suji_1");
}
}  // namespace

const std::array<const char*, 13> BtlUiPanelPlayer::m_SkillAttackArrowType{
    "img_btl_pl_heat_active_02", "img_btl_pl_heat_active_02", "img_btl_pl_heat_active_02", "img_btl_pl_heat_active_03",
    "img_btl_pl_heat_active_03", "img_btl_pl_heat_active_03", "img_btl_pl_heat_active_03", "img_btl_pl_heat_active_00",
    "img_btl_pl_heat_active_01", "img_btl_pl_heat_active_00", "img_btl_pl_heat_active_00", "img_btl_pl_heat_active_00",
    "img_btl_pl_heat_active_00"};

BtlUiPanelPlayer::BtlUiPanelPlayer(BtlFormUiMain& form, int32_t panelNo)
    : BtlUiUnitPanel(
          form, {"sw_anim_btl_pl_gage_turn", "sw_anim_btl_pl_gage_turn_anim_btl_pl_gage_turn_ef", "gauge_btl_pl_bar_"},
          {HP_GAUGE_SPEED_SEC, HP_GAUGE_RED_RAG_SEC, false}, 0),
      m_PanelNo(panelNo) {}

GameUiObject& BtlUiPanelPlayer::Panel() const { return *Res().m_UiPlayerPanelObject[m_PanelNo]; }
GameUiObject& BtlUiPanelPlayer::Sub() const { return *Res().m_UiPlayerSubObject[m_PanelNo]; }
const BtlCalcUnitMain& BtlUiPanelPlayer::Me() const { return Unit(0, m_PanelNo); }

// --- Beginnings

void BtlUiPanelPlayer::ContInitStart() {
    auto& panel = Panel();
    panel.SetLayerDisp("sub_btl_pl_img_c_parts_ico_buff", false);
    panel.SetLayerDisp("sw_set_btl_pl_ch_pnl_anim_btl_pl_ch_sel", false);
    panel.SetSibilingLayerAnime("sw_anim_btl_pl_ch_sel_ef", "s_00", "e_00", true);
    Res().m_UiPlayerAbilityObject[m_PanelNo]->SetLayerDisp(ABILITY_LAYER, false);
    m_PlayerAbilityPanelReq.clear();
    m_PlayerAbilityPanelStep = Ability::NONE;
    SetPlayerPanelAnime(Anime::WAIT);
    SetFace();
    panel.SetLayerDisp("sw_set_btl_pl_ch_pnl_anim_btl_pl_heat_active", false);
    m_PlayerSkillAttackDisp = m_NormalAtkGaugeFullFg = false;
    m_PlayerBarrierGaugeBuf.Init(&Sub(), "sub_btl_pl_2_set_btl_enemy_gage_strong",
                                 "sw_anim_btl_enemy_gage_strong_nomal_gauge_btl_enemy_win_bar_strong_0",
                                 "sw_anim_btl_enemy_gage_strong_red_gauge_btl_enemy_win_bar_pinch_0_2",
                                 HP_GAUGE_RED_RAG_SEC, HP_GAUGE_SPEED_SEC);
    for (const char* mark : {"1", "2", "3", "4", "5", "plus"})
        Sub().SetLayerDisp(std::string("sub_btl_pl_2_anim_accum_skill_icon_") + mark, false);
}
void BtlUiPanelPlayer::ContInitWaveStart() { m_HpRedGaugeSec = HP_GAUGE_RED_RAG_SEC; }

// The unit's figure comes from a texture that all panels share; its edges fade into the frame.
void BtlUiPanelPlayer::SetFace() {
    auto* image = Res().m_UiPlayerFaceObject[m_PanelNo]->GetRawImageEx("img_btl_pl_ch_dummy");
    auto* menu = Calc().m_MenuMain;
    if (!image || !menu || !menu->m_ResModelMain) return;
    menu->m_ResModelMain->m_ModelCharaMain->SetSpineRenderTexture(image, m_PanelNo, false);
    SetFadingEdges(*image, "Layout/btl_pl/FadeEdgeBtl");
}

void BtlUiPanelPlayer::SetPlayerPanelCharaData() {
    auto &panel = Panel(), &sub = Sub();
    const auto* data = Me().m_UnitData;
    panel.SetActive(data != nullptr);
    sub.SetActive(data != nullptr);
    if (!data) return;

    int32_t type = data->GetMasterParam(BtlCharaRecord::TYPE);
    std::string frame = "btn_btl_pl_ch_pnl_0" + ToText(type >= 0 && type < 6 ? type : 0);
    panel.SetTextureSlice("btn_btl_pl_ch_pnl_00", frame);
    panel.SetTextureSlice("btn_btl_pl_ch_pnl_00_bg", frame + "_bg");
    sub.SetTextureSlice("img_c_parts_ico_style_00", AttIcon(type), "img_c_parts_ico_att");
    for (const char* layer : {"sub_btl_pl_2_set_btl_pl_cost", "sub_btl_pl_2_set_btl_pl_lv", POWER_UP})
        sub.SetLayerDisp(layer, false);
    SetHpStart(Me().GetHpNow());
    for (const char* shine :
         {"sw_anim_btl_pl_gage_ef_ef", "sw_anim_btl_pl_gage_ef_recovery_ef", "sw_anim_btl_pl_gage_ef_decrease_ef"})
        sub.SetSibilingLayerAnime(shine, "s_00", "e_00", true);
    for (const char* cover : {"sw_anim_btl_pl_gage_turn_cover", "sw_anim_btl_pl_gage_heat_action_cover"})
        sub.SetSibilingLayerAnime(cover, "s_00", "s_00", false);

    if (int32_t skillId = data->GetParam(Data::SKILL_ATTACK_ID, false); skillId > 0) {
        const auto* skill = GameParam::GetSkillFromDataId(skillId);
        size_t roughly = skill ? static_cast<size_t>(skill->m_Param[ParamSkill::ROUGHLY]) : 0;
        const char* arrow = m_SkillAttackArrowType[roughly < m_SkillAttackArrowType.size() ? roughly : 0];
        for (const char* parent : {"img_btl_pl_heat_active_01", "img_btl_pl_heat_active_02"})
            panel.SetTextureSlice("layer", arrow, parent);
    }
    sub.SetLayerDisp(m_Names.turnEffect, false);
    m_NormalAtkGaugeFullFg = false;
    int32_t heatId = data->GetHeatActionSkillId(false);
    sub.SetLayerDisp("sub_btl_pl_2_c_parts_ha_cost_fr", heatId > 0);
    ShowCostDigits(sub, "set_btl_pl_skill_03", heatId > 0);
    if (const auto* skill = heatId > 0 ? GameParam::GetSkillFromDataId(heatId) : nullptr) {
        for (auto* image :
             {sub.GetRawImageEx("res_ha", "btn", "btn_btl_pl_skill_02"),
              sub.GetRawImageEx("res_ha", "ef", "btn_btl_pl_skill_02"), sub.GetRawImageEx("res_ha", "img_icon_01")})
            if (image) LayoutCache::GetIconSkill(skill->GetIconNo(), image);
    }
    sub.SetLayerDisp(HEAT_BUTTON, false);
    sub.SetRaycastTargetOffOtherButton();
    sub.SetSibilingLayerAnime("sw_anim_btl_pl_heat_ef_img_btl_pl_heat_ef_1", "s_00", "e_00", true);
    sub.SetLayerDisp(HEAT_SHINE, false);
    for (const char* set : {"set_btl_pl_skill_01", "set_btl_pl_skill_02"})
        panel.SetLayerDisp(std::string("sw_") + set + "_img_m_raid_obi_00", false, true,
                           std::string("sub_btl_pl_") + set);
    panel.SetLayerDisp("sw_set_btl_pl_ch_pnl_anim_btl_pl_ch_sel", false);
    m_PlayerWeakResistIconType = 0;
    m_ShownIcons = {};
    m_ShownCost = m_ShownPowerUpCost = {-1, -1, -1};
    ContPlayerPanelCharaUpdate();
}

// --- Each frame

void BtlUiPanelPlayer::ContPlayerPanelCharaUpdate() {
    if (!Me().m_UnitData) return;
    auto& panel = Panel();
    UpdateHpGauge();
    UpdateTakenDamageIcon();
    UpdateHeatGauge();
    UpdatePowerUpHeatGauge();
    UpdateTurnGauge(Sub(), Me());
    UpdateSkillAttack();
    UpdateHeatAction();
    SetBuffIconUpdate();
    m_FormUiMain.m_Damage->ContDamageEffectCheck(0, m_PanelNo);
    ContWeakResistIconUpdate();
    bool selected = Battle().GetTarAllyUnitPos(0) == m_PanelNo;
    panel.SetLayerDisp("sw_set_btl_pl_ch_pnl_anim_btl_pl_ch_sel", selected);
    panel.SetLayerDisp("sw_set_btl_pl_ch_pnl_img_btl_pl_ch_sel", selected);
    SetPlayerPanelAnime(m_HpDisp >= 1 ? Anime::MOVE_STAY : Anime::WAIT_DEAD);
    Unit(0, m_PanelNo).m_SkillAttackCutinReq = false;
    ContPlayerPanelAbilityUpdate();
}

void BtlUiPanelPlayer::UpdateHpGauge() {
    auto& sub = Sub();
    auto& unit = Me();
    HpBars bars = UpdateHp(unit);
    sub.SetSibilingLayerAnimeLabelPer("sw_anim_btl_pl_gage_gauge_btl_pl_bar", "s_00", "e_00", bars.green);
    sub.SetSibilingLayerAnimeLabelPer("sw_anim_btl_pl_gage_red_base", "s_00", "e_00", bars.red);
    bool debuffed = IsDebuffed(unit), pinch = unit.m_HpPer > 0 && unit.m_HpPer <= HP_GAUGE_WARNING_PER && !debuffed;
    sub.SetLayerDisp("sw_anim_btl_pl_gage_ef", pinch);
    sub.SetLayerDisp("sw_anim_btl_pl_gage_ef_anim_btl_pl_gage_pinch", pinch);
    if (pinch)
        sub.SetSibilingLayerAnimeLabelPer("sw_anim_btl_pl_gage_pinch_gauge_btl_pl_bar", "s_00", "e_00", bars.green);
    sub.SetLayerDisp("sw_anim_btl_pl_gage_ef_recovery", !pinch && unit.m_TemporaryHpMax > 0);
    sub.SetLayerDisp("sw_anim_btl_pl_gage_ef_decrease", !pinch && unit.m_TemporaryHpMax < 0);
    UpdateHpColor(sub, debuffed);
    m_PlayerBarrierGaugeBuf.UpdateBarrier(unit, BattleSec(), true);
}

void BtlUiPanelPlayer::UpdateSkillAttack() {
    auto& panel = Panel();
    auto& unit = Me();
    bool loading = unit.m_UnitData->GetParam(Data::SKILL_ATTACK_ID, false) > 0 && !unit.m_SkillAttackPosiFg;
    if (loading) {
        float rest = unit.m_SecSkillAttackCoolMax > 0 ? unit.m_SecSkillAttackCool / unit.m_SecSkillAttackCoolMax : 0;
        for (const char* bar :
             {"sw_anim_btl_pl_at_gage_gauge_btl_pl_at_bar", "sw_anim_btl_pl_at_gage_2_gauge_btl_pl_at_fr"})
            panel.SetSibilingLayerAnimeLabelPer(bar, "s_00", "e_00", 1 - rest);
    }
    panel.SetLayerDisp("sw_set_btl_pl_ch_pnl_anim_btl_pl_at_gage", loading);
    panel.SetLayerDisp("sw_set_btl_pl_ch_pnl_anim_btl_pl_at_gage_2", loading);

    constexpr const char* active = "sw_set_btl_pl_ch_pnl_anim_btl_pl_heat_active";
    if (!unit.m_SkillAttackPosiFg || m_HpDisp < 1) {
        panel.SetLayerDisp(active, false);
        m_PlayerSkillAttackDisp = false;
        return;
    }
    for (const char* cover :
         {"sw_anim_btl_pl_skill_cool_sw_set_btl_pl_skill_01", "sw_anim_btl_pl_skill_i_cool_res_item"})
        panel.SetSibilingLayerAnimeLabelPer(cover, "s_00", "e_00", 1);
    if (unit.m_SkillAttackFg) {
        panel.SetSibilingLayerAnime(SKILL_ARROW, "s_01", "s_01", true);
        m_PlayerSkillAttackDisp = false;
        return;
    }
    panel.SetLayerDisp(active, true);
    if (!std::exchange(m_PlayerSkillAttackDisp, true)) panel.SetSibilingLayerAnime(SKILL_ARROW, "s_00", "e_00", true);
}

void BtlUiPanelPlayer::KillHeatButtonEffect() {
    if (m_EffHeatGaugeOkNo >= 0) Calc().SetKillEffectFromEffNo(std::exchange(m_EffHeatGaugeOkNo, -1));
}

void BtlUiPanelPlayer::UpdateHeatAction() {
    auto& sub = Sub();
    auto& unit = Me();
    auto& battle = Battle();
    bool mineComes = battle.m_ActionFreezeRestSec > 0 &&
                     battle.m_ActionNextActionType == BtlCalcDefine::eActionType::HEAT_ACTION &&
                     battle.m_ActionNextTeamNo == 0 && battle.m_ActionNextUnitPos == m_PanelNo;
    bool available = !mineComes && (unit.m_HeatActionPosiFg || unit.m_HeatActionFg) && unit.m_UnitAliveFg;
    bool loading = !available && unit.m_UnitData->GetParam(Data::HEAT_ACTION_A_ID, false) != 0;
    if (!unit.m_PowerUpHeatActionPosiFg) sub.SetLayerDisp(POWER_UP, false);
    if (loading) {
        float max = unit.m_SecHeatActionCoolMax;
        sub.SetSibilingLayerAnimeLabelPer("sw_anim_btl_pl_gage_heat_action_cover", "s_00", "e_00",
                                          max > 0 ? 1 - unit.m_SecHeatActionCool / max : 0);
    }
    sub.SetLayerDisp("sub_btl_pl_2_anim_btl_pl_gage_heat_action", loading);
    sub.SetLayerDisp("sub_btl_pl_2_img_icon_01", !available);

    Vec2 place;
    if (auto& known = m_FormUiMain.m_EffectHeatButtonPos[m_PanelNo]) place = *known;
    // On screens wider than 16:9 the button stands higher.
    const Rect& screen = RenderManager::renderingRect();
    if (float shape = screen.height / screen.width; shape < 0.5625f) place.y -= 8 * (0.5625f - shape) / 0.1007f;
    if (!available) {
        sub.SetLayerDisp(HEAT_BUTTON, false);
        sub.SetLayerDisp(HEAT_SHINE, false);
        KillHeatButtonEffect();
    } else if (sub.GetLayerDisp(HEAT_BUTTON)) {
        auto& shake = Calc().m_Shake;
        if (m_EffHeatGaugeOkNo >= 0)
            Calc().m_EffectMain->SetEffectPosOnCanvasFromEffNo(m_EffHeatGaugeOkNo, place.x + shake.m_ShakeData.x,
                                                               place.y + shake.m_ShakeData.y);
    } else {
        sub.SetLayerDisp(HEAT_BUTTON, true);
        sub.SetSibilingLayerAnime(HEAT_BUTTON, "s_00", "e_00", false);
        Calc().SetEffectReq(EffectDefine::EFF_BTL_HEATGAUGE_OK1, place.x, place.y);
        m_EffHeatGaugeOkNo = Calc().SetEffectReq(EffectDefine::EFF_BTL_HEATGAUGE_OK2, place.x, place.y);
    }
    if (available && unit.m_PowerUpHeatActionPosiFg && !sub.GetLayerDisp(POWER_UP)) {
        sub.SetLayerDisp(POWER_UP, true);
        for (const char* arrow :
             {"sw_anim_btl_pl_yazirusi_01_yazirusi", "sw_anim_btl_pl_yazirusi_img_btl_pl_yazirusi_2",
              "sw_anim_btl_pl_yazirusi_img_btl_pl_hikari"})
            sub.SetSibilingLayerAnime(arrow, "s_00", "e_00", true);
    }
    bool entered = available && unit.m_HeatActionFg;
    sub.SetLayerDisp("sub_btl_pl_2_img_btl_pl_skill_entry", entered);
    if (entered)
        sub.SetLayerColor("sub_btl_pl_2_img_btl_pl_skill_entry",
                          unit.m_PowerUpHeatFg ? Color{1, 235 / 255.0f, 4 / 255.0f, 1} : Color{1, 1, 1, 1});
    if (std::exchange(Calc().m_HeatActionKillEffReq[m_PanelNo], false))
        Calc().SetEffectReq(EffectDefine::EFF_BTL_HEAT_CHARGEDSGIN_DOWN_S, place.x, place.y);
}

void BtlUiPanelPlayer::UpdateHeatGauge() {
    int32_t skillId = Me().m_UnitData->GetHeatActionSkillId(false);
    if (skillId < 1) return;
    int32_t buff = Me().GetBuffLevel(USE_HEAT_GAUGE_BUFF), cost = HeatCost(skillId) - buff;
    if (!IsNew(m_ShownCost, {skillId, buff, cost})) return;
    Sub().SetTextureSlice("c_parts_ha_cost_fr", CostFrame(buff), "c_parts_ha_cost_fr");
    SetCostDigits(Sub(), "set_btl_pl_skill_03", std::clamp(cost, 0, 1000) / 100);
}

void BtlUiPanelPlayer::UpdatePowerUpHeatGauge() {
    auto& sub = Sub();
    int32_t skillId = Me().m_UnitData->GetHeatActionSkillId(true), buff = Me().GetBuffLevel(USE_HEAT_GAUGE_BUFF);
    int32_t cost = std::clamp(HeatCost(skillId) - buff, 0, 1000) / 100;
    bool enough = ToInt(Team(0).m_HeatGaugeNumber) >= cost;
    if (!IsNew(m_ShownPowerUpCost, {skillId, buff, enough ? cost : -cost})) return;
    sub.SetLayerDisp("c_parts_ha_cost_fr_c_parts_ha_cost_fr", skillId > 0, true, "sub_btl_pl_2_c_parts_ha_cost_fr_01");
    ShowCostDigits(sub, "set_btl_pl_skill_04", skillId > 0);
    if (skillId < 1) return;
    sub.SetTextureSlice("c_parts_ha_cost_fr", enough ? CostFrame(buff) : "c_parts_ha_cost_fr_gray",
                        "c_parts_ha_cost_fr_01");
    SetCostDigits(sub, "set_btl_pl_skill_04", cost);
}

void BtlUiPanelPlayer::UpdateTakenDamageIcon() {
    int32_t damage = Me().GetTakenDamage();
    bool any = HasTakenDamage(Me());
    auto mark = [&](const std::string& name, int32_t needed, int32_t below) {
        SetMark(Sub(), "sub_btl_pl_2_anim_accum_skill_icon_" + name,
                !any               ? eMark::HIDE
                : damage >= needed ? eMark::LIT
                                   : below);
    };
    for (int32_t i = 1; i <= BtlCalcDefine::TAKEN_DAMAGE_ICON_NUM; i++)
        mark(ToText(i), i * BtlCalcDefine::TAKEN_DAMAGE_PER_ICON, eMark::OFF);
    mark("plus", BtlCalcDefine::TAKEN_DAMAGE_ICON_NUM * BtlCalcDefine::TAKEN_DAMAGE_PER_ICON, eMark::HIDE);
}

void BtlUiPanelPlayer::SetBuffIconUpdate() {
    auto icons = GetBuffIcons(Me(), false);
    if (std::exchange(m_ShownIcons, icons) == icons) return;
    for (int32_t i = 0; i < BUFF_ICON_MAX; i++) {
        auto place = "img_c_parts_ico_buff_" + ToText(i + 1);
        Sub().SetLayerDisp("img_c_parts_ico_buff_img_c_parts_ico_buff", icons[i] >= 0, true, "sub_btl_pl_2_" + place);
        if (icons[i] >= 0) Sub().SetTextureSlice("img_c_parts_ico_buff", BuffIconSlice(icons[i]), place);
    }
}

void BtlUiPanelPlayer::ContWeakResistIconUpdate() {
    using Stat = BtlCalcDefine::eDamageStat;
    int32_t target = Battle().m_TargetUnitPos[0], stat = 0;
    bool known = target >= 0 && Unit(1, target).m_UnitData && !Unit(1, target).IsDead();
    if (known)
        stat = BtlCalcDefine::ChkDamageStat(Me().m_UnitData->GetParam(Data::TYPE, false),
                                            Unit(1, target).m_UnitData->GetParam(Data::TYPE, false));
    Panel().SetLayerDisp("sub_btl_pl_anim_btl_pl_dm_weak", stat == Stat::WEAK);
    Panel().SetLayerDisp("sub_btl_pl_img_btl_pl_dm_resist", stat != 0 && stat != Stat::WEAK);
    if (stat == Stat::WEAK && m_PlayerWeakResistIconType != Stat::WEAK)
        Panel().SetSibilingLayerAnime("sw_anim_btl_pl_dm_weak_weak", "s_00", "e_00", true);
    if (known) m_PlayerWeakResistIconType = stat;
}

void BtlUiPanelPlayer::SetPlayerPanelAnime(int32_t type) {
    if (type == m_PlayerPanelAnimeType) return;
    int32_t before = std::exchange(m_PlayerPanelAnimeType, type);
    if (type == Anime::MOVE_STAY && before == Anime::WAIT) return;
    static constexpr const char* LABELS[Anime::NUM][2] = {
        {"s_00", "s_00"}, {"s_00", "e_00"}, {"s_01", "e_01"}, {"s_02", "e_02"}};
    Panel().SetSibilingLayerAnime("sub_btl_pl_set_btl_pl_ch_pnl", LABELS[type][0], LABELS[type][1], false);
    bool attack = type == Anime::MOVE_ATTACK;
    Panel().SetSibilingLayerAnime("sw_anim_btl_pl_active_img_btl_pl_active_00", "s_00", attack ? "e_00" : "s_00", true);
    Panel().SetLayerDisp("sw_set_btl_pl_ch_pnl_anim_btl_pl_active", attack);
}

// --- The abilities' texts, one after the other

void BtlUiPanelPlayer::ContPlayerPanelAbilityUpdate() {
    auto& object = *Res().m_UiPlayerAbilityObject[m_PanelNo];
    auto play = [&](const char* from, const char* to) { object.SetSibilingLayerAnime(ABILITY_LAYER, from, to, false); };
    switch (m_PlayerAbilityPanelStep) {
        case Ability::NONE: {
            if (m_PlayerAbilityPanelReq.empty()) return;
            auto& next = m_PlayerAbilityPanelReq.front();
            object.SetText(0, next.text);
            object.SetTextBestFit(0, true, 0, 0);
            object.SetTextureSlice("img_btl_pl_ability_obi",
                                   next.equipFg ? "img_btl_pl_ability_obi_eq" : "img_btl_pl_ability_obi");
            m_PlayerAbilityPanelReq.erase(m_PlayerAbilityPanelReq.begin());
            play("s_00", "e_00");
            object.SetLayerDisp(ABILITY_LAYER, true);
            m_PlayerAbilityPanelSec = 0;
            m_PlayerAbilityPanelStep = Ability::WAIT_DISP;
            return;
        }
        case Ability::WAIT_DISP:
            m_PlayerAbilityPanelSec += GameUpdate::GetFrameSec();
            if (m_PlayerAbilityPanelSec < ABILITY_PANEL_ERASE_SEC) return;
            play("s_01", "e_01");
            m_PlayerAbilityPanelStep = Ability::WAIT_ERASE;
            return;
        default:
            if (object.ChkLayerAnimePlayingSibling(ABILITY_LAYER)) return;
            object.SetLayerDisp(ABILITY_LAYER, false);
            m_PlayerAbilityPanelStep = Ability::NONE;
    }
}

void BtlUiPanelPlayer::SetPlayerPanelAbilityReq(int32_t abilityNo, int32_t equipNo, int32_t level, bool equipFg) {
    std::string text;
    if (equipNo >= 1) {
        if (const auto* equip = GameParam::GetEquipFromDataIdOrNull(equipNo)) text = equip->GetContentText(level, true);
    } else if (const auto* ability = GameParam::GetAbilityFromDataIdOrNull(abilityNo)) {
        text = ability->GetContentText(level, true);
    }
    if (text.empty() || text == "\u3000" || m_PlayerAbilityPanelReq.size() >= ABILITY_PANEL_NUM) return;
    m_PlayerAbilityPanelReq.push_back({text, equipFg || equipNo >= 1});
}
void BtlUiPanelPlayer::SetPlayerPanelAbilityReq(const std::string& text) {
    if (m_PlayerAbilityPanelReq.size() < ABILITY_PANEL_NUM) m_PlayerAbilityPanelReq.push_back({text});
}
