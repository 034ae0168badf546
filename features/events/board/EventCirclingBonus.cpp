// What of EventCirclingLayoutForm shows the bonus time, the boost and the chance time.
#include <algorithm>

#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/player/GameOption.h"
#include "engine/base/Number.h"
#include "features/events/board/EventCirclingLayoutForm.h"
#include "framework/sys/SystemManager.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "presentation/EffectManager.h"
#include "ui/GameUiLoadingMain.h"

using Form = EventCirclingLayoutForm;
using Btn = eUiBtnType_;

namespace {
constexpr const char *GAUGE_BAR = "sw_anim_m_event_rote_bonusgauge_gauge_bar",
                     *GAUGE = "sw_set_m_event_rote_bonus_anim_m_event_rote_bonusgauge",
                     *BONUS_TIME = "sw_set_m_event_rote_bonus_sw_anim_m_event_rote_time_eff",
                     *BOOST_TIME = "sw_set_m_event_rote_boost_sw_anim_m_event_rote_time_eff",
                     *TIME_EFFECT = "sw_anim_m_event_rote_time_eff_img_m_event_rote_time_eff_1",
                     *BOOST = "sw_set_m_event_rote_tc_set_m_event_rote_boost",
                     *BONUS_CAPTION = "img_m_event_rote_bonustimetxt", *CAPTION = "img_m_event_rote_chancetxt",
                     *CHANCE = "sw_anim_m_event_rote_chancetime_img_m_event_bnr_ef_00",
                     *ICON = "sw_temp_res_card_item_00_res_card_item_00",
                     *BONUS_LOGO = "sw_anim_m_event_rote_bonustime_img_m_result_bonus_logo_01_01",
                     *BOOST_LOGO = "sw_anim_m_event_rote_boosttime_img_m_event_rote_boost_00_01";
constexpr int32_t BONUS_EFFECT = 168;

const char* Logo(int32_t part) { return part == Form::eUI::CC7 ? BONUS_LOGO : BOOST_LOGO; }
bool IsLoading() { return GameUiLoadingMain::Instance()->IsDispLayout(); }
}  // namespace

void Form::StartBonusDisplay() {
    auto& event = *m_questOpData;
    m_CircleBonusPoint = m_CircleBonusPointBak = event.circleBonusPoint;
    // After a fight the gauge grows from where it was before.
    if (GameOption::m_CircleBonusPoint != -1) {
        m_CircleBonusPointBak = std::exchange(GameOption::m_CircleBonusPoint, -1);
        GameOption::ContSave();
    }
    m_CircleBonusTime = event.circleBonusEndDt, m_CircleBoostTime = event.circleBoostEndDt;
    m_CircleBoost = IsRunning(m_CircleBoostTime);
    auto& top = Ui(eUI::TC);
    top.SetLayerDisp(BONUS_TIME, false);
    top.SetImageDisp(BONUS_CAPTION, false);
    SetGauge();
    UpdateBoost();
    if (event.chanceFlg == 1) UpdateChance();
    m_Res->BoostItem().SetItemId(eItemList::BOOST_DRINK);
    m_Res->BonusItem().SetItemPicture(BONUS_ICON_TEXTURE_ID);
    for (auto [icon, parent] : {std::pair{&m_Res->BoostItem(), "sw_set_m_event_rote_boost_temp_res_card_item_00"},
                                {&m_Res->BonusItem(), "sw_set_m_event_rote_bonus_temp_res_card_item_00"}}) {
        icon->SetRenderFlgRare(false);
        top.SetAddView(icon->RootLayout(), ICON, parent);
    }
}

// --- The gauge

float Form::GaugeAt(int32_t point) const {
    const int32_t full = GameDefine::EventCirclingBonusPointMax();
    auto& top = Ui(eUI::TC);
    const float from = top.GetAnimeLabelKeyFrame(GAUGE_BAR, "s_00"), to = top.GetAnimeLabelKeyFrame(GAUGE_BAR, "e_00");
    const float share = full < 1 ? 0 : std::clamp(static_cast<float>(point) / static_cast<float>(full), 0.0f, 1.0f);
    return from + (to - from) * share;
}
void Form::SetGauge() {
    auto& top = Ui(eUI::TC);
    float from = GaugeAt(m_CircleBonusPointBak);
    top.SetSibilingLayerAnime(GAUGE_BAR, from, from, false);
    if (IsLoading() || m_CircleBonusPoint == m_CircleBonusPointBak) return;
    m_CircleBonusPointBak = m_CircleBonusPoint;
    const float to = GaugeAt(m_CircleBonusPoint);
    const bool grows = from < to && !IsRunning(m_CircleBonusTime);
    top.SetSibilingLayerAnime(GAUGE_BAR, grows ? from : to, to, false);
    if (grows && m_GaugeUpSeID < 0) m_GaugeUpSeID = GameSound::Instance()->PlaySeSysLoop(eSeSys::GAUGE_UP);
}
void Form::StopGaugeSound() {
    if (m_GaugeUpSeID >= 0) GameSound::Instance()->StopSeSysLoop(std::exchange(m_GaugeUpSeID, -1));
}

bool Form::UpdateBonusPoint(int32_t point, DateTime time) {
    const int32_t full = GameDefine::EventCirclingBonusPointMax();
    const bool begins =
        (full > 0 && m_CircleBonusPoint >= full) || point < m_CircleBonusPoint || m_questOpData->circleBonusFlg == 1;
    if (begins) {
        m_questOpData->circleBonusFlg = 0;
        StartBonusAnime();
    }
    m_CircleBonusPoint = point, m_CircleBonusTime = time;
    SetGauge();
    return begins;
}

// --- The cut-ins, which stay until they are touched

void Form::StartCutIn(eUI part) {
    m_BarsOff.Set(true);
    for (auto [ui, button] : {std::pair{eUI::BR, Btn::Btn01}, {eUI::BR, Btn::Btn02}, {eUI::TR, Btn::Btn02}})
        Ui(ui).SetButtonEnableTouch(button, false);
    m_Mode = part == eUI::CC7 ? MODE::WAIT_BONUS_ANIME : MODE::WAIT_BOOST_ANIME;
    m_BonusAnime |= part == eUI::CC7;
    Ui(part).SetActive(true);
    Ui(part).SetLayerAnime(Logo(part), "s_00", "e_00b", false);
    Ui(part).SetLayerNextAnime(Logo(part), "s_01", "e_01", true);
    GameSound::Instance()->PlaySeSys(eSeSys::SUGO_UI_BONUS);
}
void Form::EndCutIn(eUI part) {
    if (m_Mode != (part == eUI::CC7 ? MODE::WAIT_BONUS_ANIME : MODE::WAIT_BOOST_ANIME)) return;
    m_BarsOff.Set(false);
    for (auto [ui, button] : {std::pair{eUI::BR, Btn::Btn01}, {eUI::BR, Btn::Btn02}, {eUI::TR, Btn::Btn02}})
        Ui(ui).SetButtonEnableTouch(button, true);
    Ui(part).SetNextAnimeClearAll();
    Ui(part).SetSibilingLayerAnime(Logo(part), "s_02", "e_02", false, {}, Late(this, [this, part] {
                                       m_BonusAnime = false;
                                       if (m_Mode == MODE::UPDATE) Ui(part).SetActive(false);
                                   }));
    m_Mode = MODE::UPDATE;
}

// --- Bonus time

void Form::ContBonusTime() {
    auto& top = Ui(eUI::TC);
    const TimeSpan rest = m_CircleBonusTime - GameClock::ServerNow();
    const bool runs = rest.ticks > 0;
    top.SetText(4, !runs               ? ""
                   : rest.Hours() == 0 ? DateTimeExtension::ToStringRestTime_MM_SS(rest)
                                       : DateTimeExtension::ToStringRestTime_HH_MM_SS(rest));
    if (std::exchange(m_BonusTimeFlg, runs) == runs) return;
    top.SetImageDisp(BONUS_CAPTION, runs);
    top.SetImageDisp(CAPTION, !runs);
    top.SetLayerDisp(GAUGE, !runs);
    top.SetLayerDisp(BONUS_TIME, runs);
    top.SetLayerAnime(TIME_EFFECT, "logo_00", runs ? "loen_00" : "logo_00", runs, BONUS_TIME);
    if (runs) {
        const Vec2 middle = SystemManager::BaseScreenHalfSize;
        m_ScreenEffectObj = EffectManager::SetEffectReqUnderCanvas(BONUS_EFFECT, middle.x, middle.y);
        return;
    }
    if (auto effect = std::exchange(m_ScreenEffectObj, nullptr)) effect->SetEraseReq();
    SetGauge();
    if (BonusTimeEndFunc) BonusTimeEndFunc();
}

// --- Boost

void Form::UpDateBoostTime(DateTime endTime) {
    m_CircleBoostTime = endTime;
    if (IsRunning(endTime)) {
        m_CircleBoost = true;
        StartCutIn(eUI::CC8);
    }
    UpdateBoost();
}
void Form::UpdateBoost() {
    auto& top = Ui(eUI::TC);
    top.SetLayerDisp(BOOST, m_CircleBoost);
    top.SetLayerAnime(TIME_EFFECT, "logo_00", m_CircleBoost ? "loen_00" : "logo_00", m_CircleBoost, BOOST_TIME);
}
void Form::ContBoost() {
    if (!m_CircleBoost) return;
    const TimeSpan rest = m_CircleBoostTime - GameClock::ServerNow();
    if (rest.ticks > 0) return Ui(eUI::TC).SetText(5, DateTimeExtension::ToStringRestTime_MM_SS(rest));
    m_CircleBoost = false;
    UpdateBoost();
    if (BoostTimeEndFunc) BoostTimeEndFunc();
}

// --- Chance time of the lottery

void Form::SetGachaChance(bool chance, DateTime time) {
    m_questOpData->chanceFlg = chance, m_questOpData->chanceEndDt = time;
    UpdateChance();
}
void Form::UpdateChance() {
    const bool chance = m_questOpData->chanceFlg == 1;
    auto& banners = Ui(eUI::BL);
    if (IsInfo()) {
        banners.SetButtonVisible(Btn::Btn01, !chance);
        banners.SetButtonVisible(Btn::Btn02, chance);
    }
    if (chance) banners.SetLayerAnime(CHANCE, "logo_act", "loen_act", true);
}
void Form::ContChance() {
    if (m_questOpData->chanceFlg != 1) return;
    const auto rest = UtilGame::GetGachaChanceRestTime(m_questOpData->chanceEndDt);
    Ui(eUI::BL).SetText(1, rest.value_or(""));
    if (!rest) SetGachaChance(false, m_questOpData->chanceEndDt);
}
