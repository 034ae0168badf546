// The table of the screen that strengthens equipment, and the show when a piece has become stronger.
#include "assets/GameSound.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerEquip.h"
#include "engine/base/Number.h"
#include "features/deck/EquipStrenghtenForm.h"
#include "framework/layout/AbsoluteLayout.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/InputManager.h"

using Button = EquipStrenghtenForm::eEquipTableBtn;

namespace {
constexpr const char *SPARKLE = "sw_anim_m_soul_status_fr_kira_img_m_soul_kira_00_e",
                     *STATS_FLASH = "sw_anim_m_soul_fr_eq_ef_img_m_soul_fr_eq_ef",
                     *ABILITY_GLOW = "sw_anim_m_soul_fr_abi_ef_img_m_soul_fr_eq_ef",
                     *LEVEL_BANNER = "sw_anim_m_soul_logo_lvup_l_img_m_soul_bg_obi",
                     *ABILITY_BANNER = "sw_anim_m_soul_logo_lvup_abi_img_m_soul_bg_obi",
                     *NOW_GAUGE = "sw_anim_mw_list_eq_lv_bar_1_bar_1";
constexpr int32_t FULL = 100;

std::string Sized(int32_t size, const TextArg& text) {
    return GameMessage::GetComMes(common_TextSizeMsg, {size, text});
}
}  // namespace

void EquipStrenghtenForm::Gauge(AbsoluteLayout* gauge, int32_t from, int32_t to) {
    if (gauge) gauge->StartSiblingAnimGoStop(from, to);
}

// --- The table

void EquipStrenghtenForm::SetEchEquipStatusText() {
    const OwnerEquip* base = Base();
    if (!base) return;
    Forecast();
    GameUiObject& table = Table();
    table.SetText(eTableText::EQUIP_NAME, base->GetMasterParam()->GetName());
    SetLevelText(m_NextLevel, -1);
    table.SetText(eTableText::EQUIP_EXP, GameMessage::GetComMes(m_NextExpNeed >= 1 ? common_NowAndMax : common_EquipMax,
                                                                {m_NowExp, m_NextExpNeed}));
    SetStatusText(m_NextLevel, 0);
    table.SetLayerDisp(NOW_GAUGE, m_NextLevel == m_NowLevel);
    Gauge(m_EquipNextExpGaugeEff, GetNextRate(), GetNextRate());

    const std::string money = UtilGame::GetMoneyMsgIcon(m_EchMoney);
    table.SetText(eTableText::STR_MONEY, Sized(24, GameMessage::GetComMes(common_Costs)));
    table.SetText(eTableText::MONEY,
                  Sized(24, IsAffordable() ? money : GameMessage::GetComMes(common_ShortageNum, {money})));

    const bool able = base->GetParam(OwnerEquip::ABILITY_LVL) >= 1, raised = m_NextAbilityLevel != m_NowAbilityLevel;
    table.SetText(eTableText::ABILITY_NAME, able ? base->GetMasterParam()->GetEquipAbility()->GetName()
                                                 : GameMessage::GetComMes(common_NoneEquipAbility));
    table.SetText(eTableText::ABILITY_LV,
                  able ? GetAbiltyLevelText(m_NextAbilityLevel, base->GetAbilityMaxLevel(), raised) : std::string());
    Enable(Button::ABILITY, able);
    able&& raised ? table.SetLayerAnime(ABILITY_GLOW, "s_00", "e_00", true)
                  : table.SetLayerAnime(ABILITY_GLOW, "st_dummy", "st_dummy", false);
    ShowPotential(base, eTableText::POTENTIAL_ABILITY, Button::POTENTIAL_ABILITY);
}

void EquipStrenghtenForm::SetLevelText(int32_t nextLevel, int32_t nowLevel) {
    if (nowLevel == -1) nowLevel = m_NowLevel;
    Table().SetText(
        eTableText::EQUIP_LEVEL,
        Sized(28, GameMessage::GetComMes(common_UnitListPanel001)) +
            (nowLevel < nextLevel ? GameMessage::GetComMes(common_WarningTextColor, {nextLevel}) : ToText(nextLevel)));
}
void EquipStrenghtenForm::SetStatusText(int32_t nextLevel, int32_t prevLevel) {
    const OwnerEquip* base = Base();
    if (!base) return;
    constexpr int32_t ANY = 0;
    std::string text;
    for (int32_t effect : {0, 1}) {
        const int32_t before = base->GetEquipSkillParam(effect, ANY, prevLevel < 1 ? -1 : prevLevel),
                      gain = base->GetEquipSkillParam(effect, ANY, nextLevel) - before;
        const std::string line = base->GetEquipSkillParamString(
            effect, ANY, nextLevel, DifferenceText(static_cast<float>(gain), base->GetEquipEffectType(effect)));
        text += (effect ? "\n" : "") + (gain > 0 ? GameMessage::GetComMes(common_WarningTextColor, {line}) : line);
    }
    Table().SetText(eTableText::EQUIP_STATUS, text);
}

// --- The show

// Its level fills once for each that was gained, and then as far as it has come.
void EquipStrenghtenForm::StartLvUpGaugeAnim(bool isFrist) {
    const OwnerEquip* base = Base();
    if (!base) return FinishShow();
    Table().SetLayerDisp(NOW_GAUGE, true);
    if (isFrist) {
        m_LevelBak = m_NowLevel;
        m_GaugeSe = GameSound::Instance()->PlaySeSysLoop(eSeSys::GAUGE_UP);
    }
    SetLevelText(m_NowLevel, m_LevelBak);
    SetStatusText(m_NowLevel, m_LevelBak);
    const bool capped = base->GetParam(OwnerEquip::EXP_NEXT) < 1;
    if (m_NowLevel < m_NextLevel) {
        Gauge(m_EquipNowExpGaugeEff, m_NowRate, FULL);
        Gauge(m_EquipNextExpGaugeEff, FULL, FULL);
        m_NowRate = 0;
        m_GaugeAnimEnd = ++m_NowLevel >= m_NextLevel && capped;
        m_LvUpEff = m_LvUpAnim = true;
    } else {
        const int32_t rate = GetNowRate();
        if (capped && isFrist) m_NowRate = FULL;
        Gauge(m_EquipNowExpGaugeEff, isFrist ? m_NowRate : 0, rate);
        Gauge(m_EquipNextExpGaugeEff, rate, rate);
        m_NowRate = rate;
        m_GaugeAnimEnd = true;
    }
    m_ResBase->ScrollList()->SetEnableScrollV(false);
    m_Step = Step::LV_UP_GAUGE;
}

void EquipStrenghtenForm::SkipLvUpGaugeAnim() {
    m_NowRate = GetNowRate();
    Gauge(m_EquipNowExpGaugeEff, m_NowRate, m_NowRate);
    Gauge(m_EquipNextExpGaugeEff, m_NowRate, m_NowRate);
}

void EquipStrenghtenForm::ContGauge() {
    auto* input = InputManager::Instance();
    const bool skip = m_PrevTouch && input && !input->GetTouchInfo(0);  // a touch has ended
    m_PrevTouch = input && input->FindPrevTouchInfo(0);
    if (skip) {
        SkipLvUpGaugeAnim();
        m_Step = Step::LV_UP_FONT;
        return;
    }
    if (m_EquipNowExpGaugeEff && m_EquipNowExpGaugeEff->IsPlayingSibling()) return;
    if (std::exchange(m_LvUpEff, false))
        for (const char* effect : {SPARKLE, STATS_FLASH}) Table().SetLayerAnime(effect, "s_00", "e_00", false);
    if (m_GaugeAnimEnd)
        m_Step = Step::LV_UP_FONT;
    else
        StartLvUpGaugeAnim(false);
}

void EquipStrenghtenForm::StopGaugeSound() {
    if (m_GaugeSe >= 0) GameSound::Instance()->StopSeSysLoop(std::exchange(m_GaugeSe, -1));
}
// The back key leaves also in the middle of the show.
void EquipStrenghtenForm::ContRelease() {
    StopGaugeSound();
    EquipListForm::ContRelease();
}

void EquipStrenghtenForm::PlayBanner(const char* layer) {
    m_ResBase->Ui("CC").SetLayerAnime(layer, "s_00", "e_00", false);
    GameSound::Instance()->PlaySeSys(eSeSys::LEVELUP);
}

void EquipStrenghtenForm::ContShow() {
    if (m_Step == Step::LV_UP_GAUGE) return ContGauge();
    if (m_Step == Step::LV_UP_FONT) {
        if (std::exchange(m_LvUpAnim, false)) PlayBanner(LEVEL_BANNER);
        StopGaugeSound();
        if (m_NextAbilityLevel <= m_NowAbilityLevel) return FinishShow();
        if (Base() && Base()->GetParam(OwnerEquip::EXP_NEXT) < 1) SetLevelText(Base()->GetParam(OwnerEquip::LEVEL), -1);
        m_Step = Step::ABI_LV_UP_FONT;
    } else if (!m_ResBase->Ui("CC").ChkLayerAnimePlaying(LEVEL_BANNER)) {
        PlayBanner(ABILITY_BANNER);
        FinishShow();
    }
}

void EquipStrenghtenForm::FinishShow() {
    UpdateAfterEquipAccess();
    SetEchEquipStatusText();
    m_NowRate = GetNowRate();
    ShowBase();
    ResetList();
    Enable(Button::DECIDE, false);
    SetScreenActive(true);
}

void EquipStrenghtenForm::UpdateAfterEquipAccess() {
    for (auto& card : m_ResBase->m_MaterialEquip) {
        card->SetEquipId(-1);
        card->SetItemNumTxt({});
    }
    m_SelectedMaterial.clear();
    ForCells([](EquipPanelCell& cell) { cell.SetSelectStateClear(); });
    SetUpUserEquipIdList();
    SetUpUserItemIdList();
}
