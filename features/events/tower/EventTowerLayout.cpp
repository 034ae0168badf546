#include "features/events/tower/EventTowerLayout.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/events/ImageName.h"
#include "features/events/NetTowerCache.h"
#include "features/events/UtilEvent.h"
#include "features/raid/UtilRaid.h"
#include "game/UtilGame.h"
#include "ui/UiBadges.h"

using Res = EventTowerLayoutRes;
using Form = EventTowerLayoutForm;
using UI = Res::eUI;
using Btn = eUiBtnType_;

namespace {
using Layer = GameUiObject::eCanvasType;
constexpr PartRow PARTS[] = {
    {"m_event/root_m_event_tower_tr", "root_m_event_tower_tr_set_m_event_tower_tr"},
    {"m_event/root_m_event_tower_tl", "root_m_event_tower_tl_set_m_event_tower_tl"},
    {"m_event/root_m_event_tower_bl", "root_m_event_tower_bl_set_m_event_tower_bl"},
    {"m_event/root_m_event_tower_select_br", "root_m_event_tower_select_br_set_m_event_tower_select_br"},
    {"m_event/root_m_event_tower_top_bg_bc", nullptr, Layer::BOTTOM},
    {"m_event/root_m_event_tower_top_bg2_bc", nullptr, Layer::BOTTOM}};
static_assert(std::size(PARTS) == UI::NUM);
constexpr const char *HARD = "root_m_event_tower_select_br_set_m_event_tower_br_t",
                     *NORMAL = "root_m_event_tower_select_br_set_m_event_tower_br_b";
NetTowerCache& Cache() { return *NetTowerCache::Instance(); }
}  // namespace

// --- Layouts

Res::EventTowerLayoutRes() : EventLayoutResBase(PARTS) {}

void Res::Setup(const MenuEventBase::Event_t& event) {
    m_Event = &event;
    EventLayoutResBase::Setup(event);
    SetupSpine(event.mCharaId, "event_tower");
    GameSound::Instance()->LoadAcb(GameSound::AcbType::EVENT, GameSound::SoundCategory::EVENT);
}

void Res::ContInit() {
    using Picture = ImageName::Event::eFormat;
    EventLayoutResBase::ContInit();
    ShowPicture(UI::TL, ImageNameExtension::Name(Picture::Logo, m_Event->imageId3), "layer", "img_m_event_tower_title");
    ShowOnButton(UI::BL, ImageNameExtension::Name(Picture::Gacha, m_Event->imageId2), "con_btn_10");
    // What glows and flashes behind it all.
    auto &glow = (*this)[UI::BG_EFF], &thunder = (*this)[UI::BG_EFF_2];
    for (const char* layer : {"sw_set_m_event_tower_top_eff_1", "sw_set_m_event_tower_top_eff_2_1",
                              "sw_set_m_event_tower_top_eff_2_2", "img_m_event_tower_top_eff_1_3"})
        glow.SetSibilingLayerAnime(std::string("sw_anim_m_event_tower_top_eff_") + layer, "logo_act", "loen_act", true);
    thunder.SetSibilingLayerAnime("root_m_event_tower_top_bg2_bc_sw_anim_m_event_tower_top_eff_thunder", "logo_act",
                                  "loen_act", true);
    for (const char* flash : {"1", "1_2", "1_3", "2", "base", "5", "3", "3_2", "3_3", "4"})
        thunder.SetSibilingLayerAnime(
            std::string("sw_anim_m_event_tower_top_eff_thunder_sw_set_m_event_tower_top_thunder_") + flash, "logo_act",
            "loen_act", true);
    for (const char* way : {HARD, NORMAL}) (*this)[UI::BR].SetLayerAnime(way, "s_00", "e_00", false);
}

// --- The form

Form::EventTowerLayoutForm() = default;
Form::~EventTowerLayoutForm() = default;

void Form::SetActive(bool active) {
    if (m_Res && m_Res->IsThere()) m_Res->SetTouch(active);
}

void Form::ContInitStart() {
    for (int32_t part : {UI::TR, UI::BL, UI::BR})
        Ui(UI(part)).AfterClick(Late(this, [this, part](eUiBtnType type) {
            if (OnClick) OnClick(UI(part), type);
        }));
    for (auto [way, mark, badge] : {std::tuple{HARD, "t", m_ConnectObjectHard}, {NORMAL, "b", m_ConnectObjectNormal}})
        if (badge)
            Ui(UI::BR).SetAddView(badge, std::string("sw_set_m_event_tower_br_") + mark + "_c_parts_boost_dtl", way);
    auto& standing = Ui(UI::BL);
    for (auto [button, words] : {std::pair{Btn::Btn07, UiMes(ui_RankingBtn002)},
                                 {Btn::Btn05, ComMes(common_TowerTopButtonHighScore)},
                                 {Btn::Btn06, ComMes(common_TowerTopButtonTotal)}})
        standing.SetBtnText(button, words);
    m_UiNoticeLayout = UtilEvent::InitAchieveNotice(&standing, *m_questOpData);
    Ui(UI::TR).SetLayerDisp("root_m_event_tower_tr_sw_set_m_event_tower_infotxt", m_isEventEnd);
    if (m_isEventEnd) ShowEnd();
    SetRanking(NetTowerCache::RANKING_TYPE::HISCORE);
    ReloadAll();
    m_Res->MoveIn();
    m_Shown = true;
}

// Until it is gone for good, there are still the rankings and their rewards.
void Form::ShowEnd() {
    const DateTime end = m_questOpData->endDt;
    Ui(UI::TR).SetText(4, ComMes(common_TowerEventEndMessage, {end.ToText("M/d H:mm")}));
    Ui(UI::BL).SetButtonVisible(Btn::Btn10, false);
    Ui(UI::BR).SetLayerDisp("root_m_event_tower_select_br_set_m_event_tower_select_br", false);
    for (auto button : {Btn::Btn02, Btn::Btn05}) Ui(UI::TR).SetButtonEnableTouchAndGray(button, false);
}

void Form::ContWaitMain() { ShowStamina(); }
void Form::ContRelease() {
    UtilGame::SafeRelease(m_UiNoticeLayout);
    HomeForm::ContRelease();
}

// --- What changes

void Form::SetFit(eUI part, int32_t text, const std::string& words) {
    Ui(part).SetText(text, words);
    Ui(part).SetTextBestFit(text, true);
}

void Form::ReloadAll() {
    const auto& event = *m_questOpData;
    Ui(UI::TR).SetText(0, UtilEvent::GetPeriodStr_To(event.eventEndDt));
    Ui(UI::BL).SetText(
        9, ComMes(common_NowAndMax, {event.achieveClearCount + event.achieveRewardCount, event.achieveCount}));
    for (auto [text, difficulty] :
         {std::pair{4, NetTowerCache::QUEST_DIFFICULTY::NORMAL}, {5, NetTowerCache::QUEST_DIFFICULTY::HARD}})
        Ui(UI::BR).SetText(text, Cache().Quest(difficulty) ? ToText(Cache().GetQuestCost(difficulty)) : "");
    ShowStamina();
}

void Form::ShowStamina() {
    const int32_t now = Cache().eventStamina(), max = Cache().eventStaminaMax();
    const float part = m_isEventEnd || max < 1 ? 0 : static_cast<float>(now) / static_cast<float>(max);
    SetFit(UI::TR, 11, ComMes(common_TowerEventStamina));
    SetFit(UI::TR, 1, m_isEventEnd ? ComMes(common_ClockAnother, {"--:--"}) : Cache().eventStaminaRecoverTimeStr());
    Ui(UI::TR).SetText(2, m_isEventEnd ? "---/---" : UtilRaid::GetRaidEventCostText(now, max));
    Ui(UI::TR).SetSibilingLayerAnimeLabelPer("sw_anim_m_raid_bar1_gauge_bar", "s_00", "e_00",
                                             std::clamp(part, 0.0f, 1.0f));
}

void Form::SetRanking(int32_t type) {
    const auto& cache = Cache();
    const bool total = type == NetTowerCache::RANKING_TYPE::TOTAL;
    const int32_t rank = cache.GetRankByType(type);
    const int64_t points = cache.GetRankingPointByType(type);
    int64_t missing = cache.GetHighScoreRankingUntilNextRankPoint();
    if (total) {
        const auto next =
            std::ranges::find_if(cache.m_ArrivalRewardList, [points](auto& reward) { return reward.point > points; });
        missing = next == cache.m_ArrivalRewardList.end() ? 0 : next->point - points;
    }
    SetFit(UI::BL, 2, rank < 1 ? "-" : ToText(rank));
    SetFit(UI::BL, 3, ComMes(total ? common_RaidTop_TotalRaidPoint : common_TowerTopHighScore, {points}));
    Ui(UI::BL).SetText(4, ComMes(total ? common_RaidTop_TotalRaidPointReward : common_TowerTopUntilNextRankPoint,
                                 {missing < 1 ? "-" : ToText(missing)}));
    for (auto [button, shown] : {std::pair{"con_btn_05", !total}, {"con_btn_06", total}})
        Ui(UI::BL).SetTextureSlice("btn_m_event_tower_rank_switch",
                                   shown ? "btn_c_parts_rank_switch_02" : "btn_c_parts_rank_switch_01", "btn", button);
}
