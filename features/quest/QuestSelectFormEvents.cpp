// The banners of events on the quest map.
#include <algorithm>

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerItem.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/quest/QuestSelectForm.h"
#include "features/ranking/NetRankingCache.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayoutForm.h"
#include "ui/GameUiObject.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"

using Form = QuestSelectForm;
using Btn = eUiBtnType_;

namespace {
constexpr const char *ITEM = "sw_set_m_quest_event_top_temp_res_card_item_00", *RANK = "sw_set_m_quest_rank",
                     *CLOSED = "sub_m_quest_event_top_pre_sw_set_close_infotxt";
std::string Owned(int32_t itemId) {
    constexpr int32_t SHOWN_MAX = 99999;
    auto* item = GameUser::GetOwnerItemFromDbIdOrNull(itemId);
    const int32_t count = item ? item->GetParam(1) : 0;
    return count > SHOWN_MAX ? "99999+" : ToText(count);
}
}  // namespace

void Form::EventInitLayout() {
    if (m_Res->m_EventObj) m_Res->m_EventObj->SetButtonEnableTouch(Btn::Btn00, false);
}

void Form::ShowBanner(GameUiObject& part, const std::string& bannerId) {
    part.SetActive(true);
    const auto found = std::ranges::find(m_Res->m_EventBannerId, bannerId);
    const auto index = static_cast<size_t>(found - m_Res->m_EventBannerId.begin());
    if (index < m_Res->m_EventBannerTex.size())
        QuestSelectRes::PasteOnButton(part, "con_btn_00", m_Res->m_EventBannerTex[index]);
    if (auto* event = SelectedEvent()) {
        const DateTime& end = event->eventEndDt;
        part.SetText(0, ComMes(common_EventUntil, {end.Month(), end.Day(), end.ToText("HH"), end.ToText("mm")}));
    }
}

void Form::ShowRanking(GameUiObject& part, bool shown) {
    part.SetImageDisp("layer", shown, "btn", "con_btn_04");
    part.SetImageDisp("img_m_raid_rankbase", shown, RANK);
    part.SetImageDisp("img_txt_m_raid_rank", shown, RANK);
    part.SetImageDisp("btn_m_raid_reward_fr", shown, "btn_fr", "con_btn_05");
    part.SetImageDisp("btn_m_raid_reward", shown, "btn", "con_btn_05");
    for (auto type : {Btn::Btn03, Btn::Btn04, Btn::Btn05}) part.SetButtonVisible(type, shown);
    for (int32_t text = 1; text <= 5; ++text) part.SetText(text, "");
}

void Form::EventBannerUpdate(const std::string& bannerId) {
    if (!m_Res->m_EventObj) return;
    auto& banner = *m_Res->m_EventObj;
    ShowBanner(banner, bannerId);
    banner.SetButtonVisible(Btn::Btn02, false);
    banner.SetLayerDisp(ITEM, false);
    ShowRanking(banner, false);
    if (m_Res->m_SidePanelObj) ShowEventPanel();
}

void Form::EventPreBannerUpdate(const std::string& bannerId, bool advanceQuestIsClose) {
    auto* event = SelectedEvent();
    if (!m_Res->m_EventPreObj || !event) return;
    auto& banner = *m_Res->m_EventPreObj;
    ShowBanner(banner, bannerId);
    banner.SetLayerDisp(CLOSED, advanceQuestIsClose);
    if (auto* guide = banner.GetButton(Btn::Btn02)) {
        banner.SetButtonVisible(Btn::Btn02, advanceQuestIsClose || event->eventImageId1 > 0);
        guide->SetEnableTouch(true);  // else it does not change its look
        advanceQuestIsClose ? guide->ForceOffNoEnable(false) : guide->ForceOffIdle();
    }
    if (advanceQuestIsClose)
        banner.SetText(6, ComMes(common_EventOverExchangeUntil, {event->endDt.ToText("MM/dd HH:mm")}));
    banner.SetLayerDisp(ITEM, event->itemId1 > 0);
    if (m_Res->m_SidePanelObj) ShowEventPanel();
    for (auto& button :
         m_Res->m_EventPreItemObj ? m_Res->m_EventPreItemObj->ButtonList() : std::vector<Ref<UiButtonAnimeBase>>())
        if (button) button->SetVisible(false);
    ShowRanking(banner, event->itemId1 > 0);
    if (event->itemId1 < 1) return;

    const auto* cache = NetRankingCache::Instance();
    const int32_t waiting = cache ? cache->m_achieveRewardCount : 0;
    banner.SetText(1, Owned(event->itemId1));
    banner.SetTextBestFit(1, true);
    if (m_EventPreItemForm) {
        m_EventPreItemForm->SetItemId(event->itemId1);
        m_EventPreItemForm->SetRenderFlgRarePicture(false);
    }
    banner.SetTextBestFit(0, true);
    banner.SetBtnText(Btn::Btn05, "報酬");
    if (cache) {
        banner.SetText(5, ToText(cache->m_achieveClearCount + waiting) + "/" + ToText(cache->m_achieveCount));
        banner.SetText(2, cache->m_rank < 1 ? "-" : ToText(cache->m_rank));
        banner.SetText(3, ComMes(common_RaidTop_TotalRaidPoint, {cache->m_point}));
        auto& rewards = cache->m_arrivalRewardList;
        const auto next = std::ranges::find_if(rewards, [&](auto& reward) { return reward.point > cache->m_point; });
        banner.SetText(
            4, ComMes(common_RaidTop_TotalRaidPointReward,
                      {next == rewards.end() ? std::string("-") : ToText(int64_t(next->point) - cache->m_point)}));
    }
    if (waiting < 1) {
        UtilGame::SafeRelease(m_UiNoticeLayout);
    } else if (!m_UiNoticeLayout) {
        m_UiNoticeLayout = UiNoticeLayout::Create(&banner, "c_parts_notice", UiNoticeLayout::eUseType::EXCLAMATION);
    }
}

void Form::CallBackEventBtnDecide(eUiBtnType type) {
    static constexpr std::pair<int32_t, std::function<void()> Form::*> ACTS[] = {
        {Btn::Btn00, &Form::SelectEventFunc},       {Btn::Btn01, &Form::SelectEventFunc},
        {Btn::Btn02, &Form::SelectEventTutoFunc},   {Btn::Btn03, &Form::EventResouceTouchFunc},
        {Btn::Btn04, &Form::EventMissionTouchFunc}, {Btn::Btn05, &Form::EventRankingTouchFunc}};
    for (auto [button, act] : ACTS)
        if (button == type && this->*act) return (this->*act)();
}
