#include "battle/panel/BtlUiPanelEnemy.h"

#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/calc/BtlCalcUnitDataUtil.h"
#include "battle/core/BtlCalcTeamMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/panel/BtlUiDamage.h"
#include "battle/panel/BtlUiPanelInput.h"
#include "data/GameClock.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "presentation/CardILayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Data = BtlCalcUnitData;
using Target = BtlUiPanelEnemy::eBtlItemTargetIconType;
constexpr const char *INFO = "sub_btl_enemy_set_btl_enemy_info", *INFO2 = "sub_btl_enemy_set_btl_enemy_info2",
                     *INNER = "sw_set_btl_enemy_info_";
enum : int32_t { TEXT_NAME, TEXT_DYING, TEXT_DYING_SEC, TEXT_LEVEL = 5, TEXT_LEVEL2, TEXT_TRAIT = 11 };

// The opponent's units are players' own, with a level and a way of attacking.
bool IsAgainstPlayers(int32_t kind) {
    return kind == eBattleKind::ARENA || kind == eBattleKind::GVG || kind == eBattleKind::PvP ||
           kind == eBattleKind::SCOUT_ARENA;
}
bool ShowsEnemyLevel(int32_t kind) {
    return kind == eBattleKind::QUEST || kind == eBattleKind::DISPATCH || kind == eBattleKind::DUNGEON ||
           kind == eBattleKind::TOWER;
}
}  // namespace

BtlUiPanelEnemy::BtlUiPanelEnemy(BtlFormUiMain& form, int32_t unitPos)
    : BtlUiUnitPanel(form,
                     {"sw_anim_btl_enemy_gage_turn", "sw_anim_btl_enemy_gage_turn_anim_btl_enemy_gage_turn_ef",
                      "gauge_btl_enemy_win_bar_"},
                     {HP_GAUGE_SPEED_SEC, HP_GAUGE_RED_RAG_SEC, false}, 0.01f),
      m_UnitPos(unitPos) {}

BtlCalcUnitMain& BtlUiPanelEnemy::Me() const { return Unit(1, m_UnitPos); }
GameUiObject& BtlUiPanelEnemy::Panel() const { return *Res().m_UiEnemyPanelObject[m_UnitPos]; }
void BtlUiPanelEnemy::Show(const std::string& layer, bool show) const { Panel().SetLayerDisp(INNER + layer, show); }

// --- Beginnings

void BtlUiPanelEnemy::InitPanelLayout() {
    if (auto* button = Panel().GetButton(eUiBtnType::Btn00)) {
        button->SetCallbackDown([this](UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) { CallbackPanelBtnDown(); },
                                m_UnitPos);
        button->SetOnClickSeReq(-1);
    }
    Res().m_UiEnemySkillAttackRootObject->SetAddLayout("btl_enemy_dm_0" + ToText(m_UnitPos),
                                                       Res().m_UiEnemyDamageRootObject[m_UnitPos]);
    SetBtlItemTargetIconClaer();
    m_BarrierGauge.Init(&Panel(), "sw_set_btl_enemy_info_set_btl_enemy_gage_strong",
                        "sw_anim_btl_enemy_gage_strong_nomal_gauge_btl_enemy_win_bar_strong_0",
                        "sw_anim_btl_enemy_gage_strong_red_gauge_btl_enemy_win_bar_pinch_0_2", HP_GAUGE_RED_RAG_SEC,
                        HP_GAUGE_SPEED_SEC);
    for (const char* layer : {"img_c_parts_ico_buff", "anim_accum_skill_icon", "img_c_parts_awake"}) Show(layer, false);
    for (const char* layer : {INFO, INFO2, "sw_anim_btl_enemy_gage_ef_decrease_anim_btl_enemy_gage_pinch",
                              "sw_anim_btl_enemy_gage_ef_recovery_anim_btl_enemy_gage_pinch"})
        Panel().SetLayerDisp(layer, false);
}

void BtlUiPanelEnemy::SetPanelEnemyStart() {
    auto& panel = Panel();
    const auto* data = Me().m_UnitData;
    panel.SetActive(data != nullptr);
    if (!data) return;
    const auto* chara = data->Chara();
    panel.SetTextBestFit(TEXT_NAME, true, 25, 20);
    panel.SetText(TEXT_NAME, data->m_CharaName.empty() && chara ? chara->GetCardName() : data->m_CharaName);
    bool boss = data->m_BossFg, person = data->m_CharaMasterType != eCharaMasterType::ENEMY;
    Show("img_btl_enemy_boss", boss && !person);
    Show("set_btl_enemy_boss_skill", boss && person);
    panel.SetLayerDisp("sw_set_btl_enemy_boss_skill_anim_btl_enemy_boss_skill_icon", false);
    SetKindAndLevel();
    SetHpStart(Me().GetHpNow());
    for (const char* shine : {"sw_anim_btl_enemy_gage_ef_ef", "sw_anim_btl_enemy_gage_ef_recovery_ef",
                              "sw_anim_btl_enemy_gage_ef_decrease_ef"})
        panel.SetSibilingLayerAnime(shine, "s_00", "e_00", true);
    panel.SetSibilingLayerAnime(m_Names.turn + "_cover", "s_00", "s_00", false);
    panel.SetLayerDisp(m_Names.turnEffect, false);
    Show("anim_btl_enemy_break", false);
    SetLearnSkillCard();
    SetTraits();
    m_BarrierGauge.Reset();
    UpdateExSkillState();
    m_NormalAtkGaugeFullFg = m_BreakGaugeFg = false;
    ContPanelCharaUpdate();
}

void BtlUiPanelEnemy::SetKindAndLevel() {
    auto& panel = Panel();
    const auto& data = *Me().m_UnitData;
    int32_t kind = Calc().GetBattleKind(), attack = data.GetParam(Data::ATK_TYPE, false);
    panel.SetTextureSlice("img_c_parts_ico_att", AttIcon(data.GetParam(Data::TYPE, false)));
    panel.SetTextureSlice("img_c_parts_ico_type_01_s",
                          "img_c_parts_ico_type_0" + ToText(attack >= 0 && attack < 4 ? attack + 1 : 1) + "_s");
    bool players = IsAgainstPlayers(kind) || Calc().ChkBtlReplay();
    Show("img_c_parts_ico_type_01_s", players);
    Show("set_btl_enemy_lv", players);
    Show("set_btl_enemy_lv2", !players && ShowsEnemyLevel(kind));
    if (players) return panel.SetText(TEXT_LEVEL, GetColorLvText(data.GetParam(Data::LEVEL, false)));
    if (!ShowsEnemyLevel(kind)) return;
    int32_t level = data.m_EnemyDispLevel, wave = Setting().m_WaveNo - 1;
    if (data.m_BossFg && wave >= 0 && wave < BtlCalcMain::WAVE_NUM && Calc().m_WaveEnemyBossLavel[wave] >= 1)
        level = Calc().m_WaveEnemyBossLavel[wave];
    panel.SetText(TEXT_LEVEL2, GetColorLvText(level));
}
std::string BtlUiPanelEnemy::GetColorLvText(int32_t level) {
    const char* color = level <= 100 ? "white" : level < 200 ? "yellow" : "orange";
    return std::string("<color=") + color + ">" + ToText(level) + "</color>";
}

// The card of the character whose skill attack this enemy has learned.
void BtlUiPanelEnemy::SetLearnSkillCard() {
    const auto& data = *Me().m_UnitData;
    auto& card = *Res().m_UiEnemyLearnSkillCard[m_UnitPos];
    auto* root = card.RootLayout();
    if (!root) return;
    if (data.m_LearnSkillCharaId < 1) return root->SetActive(false);
    card.SetExSkillStatus(BtlCalcUnitDataUtil::ConvertExSkillStateToCardILayoutStatus(data.m_LearnExSkillState));
    card.SetUnitId(data.m_LearnSkillCharaId);
    Panel().SetAddLayout("res_card_i", root, "temp_res_card_i");
    card.SetRaycastTarget(false);
    root->SetActive(true);
    card.SetRenderFrameWithExSkill(true);
}

void BtlUiPanelEnemy::SetTraits() {
    std::vector<std::string> names;
    if (const auto* trait = Me().m_UnitData->CharaTrait()) names = trait->GetNameTraitList();
    for (int32_t i = 0; i < 4; i++) {
        bool has = i < static_cast<int32_t>(names.size());
        if (has) Panel().SetText(TEXT_TRAIT + i, names[i]);
        Panel().SetLayerDisp("sw_set_btl_enemy_category_sw_btl_enemy_category_" + ToText(i + 1), has);
    }
}

// --- Each frame

void BtlUiPanelEnemy::ContPanelCharaUpdate() {
    auto& unit = Me();
    if (!unit.m_UnitData) return;
    UpdateHpGauge();
    UpdateTurnGauge(Panel(), unit);
    UpdateBreakGauge();
    m_BarrierGauge.UpdateBarrier(unit, BattleSec(), !m_BreakGaugeFg);
    SetMark(Panel(), "sw_set_btl_enemy_info_anim_accum_skill_icon", HasTakenDamage(unit) ? eMark::LIT : eMark::HIDE);
    ContBuffIconUpdate();
    Show("sw_set_btl_enemy_category", Setting().enableTraitIcon);
    m_FormUiMain.m_Damage->ContDamageEffectCheck(1, m_UnitPos);
    UpdateInfoDisp();
    unit.m_EffectBasePos = LayerAppPos(Panel(), "sw_set_btl_enemy_info_btl_ef_taeget");
}

void BtlUiPanelEnemy::UpdateHpGauge() {
    auto& panel = Panel();
    const auto& unit = Me();
    HpBars bars = UpdateHp(unit);
    if (m_HpDisp < 1 && m_HpDisp < static_cast<float>(m_HpSave)) m_HpDisp = static_cast<float>(m_HpSave);  // revived
    panel.SetSibilingLayerAnimeLabelPer("sw_anim_btl_enemy_gage_bar", "s_00", "e_00", bars.green);
    panel.SetSibilingLayerAnimeLabelPer("sw_anim_btl_enemy_gage_red_bar", "s_00", "e_00", bars.red);
    bool debuffed = IsDebuffed(unit), pinch = unit.m_HpPer > 0 && unit.m_HpPer <= HP_GAUGE_WARNING_PER && !debuffed;
    panel.SetLayerDisp("sw_anim_btl_enemy_gage_pinch_bar", pinch);
    Show("anim_btl_enemy_gage_ef", pinch);
    if (pinch) panel.SetSibilingLayerAnimeLabelPer("sw_anim_btl_enemy_gage_pinch_bar", "s_00", "e_00", bars.green);
    Show("anim_btl_enemy_gage_recovery", !pinch && unit.m_TemporaryHpMax > 0);
    Show("anim_btl_enemy_gage_decrease", !pinch && unit.m_TemporaryHpMax < 0);
    UpdateHpColor(panel, debuffed);
}

void BtlUiPanelEnemy::UpdateBreakGauge() {
    auto& team = Team(1);
    if (!team.ChkHeatActionChargeNow(m_UnitPos)) {
        m_BreakGaugeFg = false;
    } else {
        float charge = team.GetHeatActionChargeNow(m_UnitPos);
        m_BreakGaugeFg = m_BreakGaugeFg || (charge > 0 && charge < 1);
        int32_t max = Me().m_BreakGaugeMax;
        Panel().SetSibilingLayerAnimeLabelPer(
            "sw_anim_btl_enemy_gage_break_gauge_btl_enemy_win_cover", "s_00", "e_00",
            max > 0 ? static_cast<float>(Me().m_BreakGaugeNow) / static_cast<float>(max) : 0);
    }
    Show("anim_btl_enemy_gage_break", m_BreakGaugeFg);
    Show("img_btl_enemy_break_icon", m_BreakGaugeFg);
}

// Signs of states and names of traits share their place.
void BtlUiPanelEnemy::ContBuffIconUpdate() {
    auto icons = GetBuffIcons(Me(), true);
    for (int32_t i = 0; i < BUFF_ICON_MAX; i++) {
        auto place = "img_c_parts_ico_buff_" + ToText(i + 1);
        if (icons[i] >= 0) Panel().SetTextureSlice(place, BuffIconSlice(icons[i]));
        Panel().SetLayerDisp(place, icons[i] >= 0 && !Setting().enableTraitIcon, false);
    }
}

void BtlUiPanelEnemy::UpdateInfoDisp() {
    auto& panel = Panel();
    bool dying = Me().m_UnitStat == BtlCalcDefine::eUnitStat::APPARENT_DEATH;
    bool shown = m_HpDisp >= 1 && Calc().m_CntSkillCutin < 0;
    if (dying) {
        panel.SetText(TEXT_DYING, GameMessage::GetComMes(common_UntilRevival));
        panel.SetText(TEXT_DYING_SEC, UtilClock::GetSecToString(Me().m_SecApparentDeath));
    }
    panel.SetLayerDisp("sw_set_btl_enemy_info2_set_btl_enemy_time", dying);
    panel.SetLayerDisp("sw_set_btl_enemy_info2_set_btl_enemy_count", false);
    panel.SetLayerDisp(INFO, shown && !dying);
    panel.SetLayerDisp(INFO2, !shown || dying);
}

void BtlUiPanelEnemy::UpdateExSkillState() {
    using State = BtlCalcDefine::eExSkillState;
    int32_t state = Me().ExSkillState();
    bool known = state >= State::Open && state <= State::FullMax;
    if (known) Panel().SetTextureSlice("img_c_parts_awake", "img_c_parts_awake0" + ToText(state - State::Open));
    Show("img_c_parts_awake", known);
}

void BtlUiPanelEnemy::ContPanelEnemyResultMain() {
    if (Battle().m_WaveResult != eBattleResult::WIN) return;
    for (const char* layer : {INFO, INFO2}) Panel().SetLayerDisp(layer, false);
}

// --- Targets

void BtlUiPanelEnemy::CallbackPanelBtnDown() {
    auto* calc = m_FormUiMain.m_CalcMain;
    if (!calc || calc->m_StepMain != BtlCalcMain::eStepMain::CONT_BATTLE_MAIN || Battle().m_BreakFeverFg) return;
    m_FormUiMain.m_PanelInput->m_DropItemInputFg = true;  // also where he has fallen
    if (!Me().m_UnitAliveFg) return;
    if (!Me().ChkBuffEffect(BtlCalcDefine::eSkillEffItem::BUFF_IMPOSSIBLE_TARGET))
        Battle().SetTargetUnitPos(0, m_UnitPos, false, false);
    calc->m_Sound->SetPlaySe(eSeBattle::SELECT_TARGET);
}

void BtlUiPanelEnemy::SetBtlItemTargetIconDisp(int32_t type) {
    if (type == Target::ALL) type = Target::SELECT_ON;
    for (auto [each, name] : {std::pair(Target::SELECT_OFF, "off"), std::pair(Target::SELECT_ON, "on")}) {
        Panel().SetLayerDisp(std::string("sub_btl_enemy_anim_btl_enemy_cursor_") + name, type == each);
        if (type == each && m_BtlItemTargetIconType != type)
            Panel().SetSibilingLayerAnime(std::string("sw_anim_btl_enemy_cursor_") + name + "_cursor", "s_00", "e_00",
                                          true);
    }
    m_BtlItemTargetIconType = type;
}
void BtlUiPanelEnemy::SetBtlItemAdd(GameUiObject* object) {
    Res().m_UiEnemyDamageRootObject[m_UnitPos]->SetAddLayout("btl_ef_drop", object);
}
void BtlUiPanelEnemy::SetProvoIconAdd(GameUiObject* object) { Panel().SetAddLayout("btl_ef_kakatte", object); }
void BtlUiPanelEnemy::SetPanelAnime(int32_t panel_anime) {
    static constexpr const char* labels[][2] = {{"st_wait", "st_wait"}, {"s_00", "e_00"}, {"s_01", "e_01"}};
    if (panel_anime < 0 || panel_anime >= static_cast<int32_t>(std::size(labels))) return;
    Panel().SetLayerAnime(INFO, labels[panel_anime][0], labels[panel_anime][1], false);
}
