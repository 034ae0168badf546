#include "features/cropro/CroproCells.h"

#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/home/HomeBanner.h"
#include "ui/GameUiObject.h"

using Btn = eUiBtnType_;

namespace {
constexpr const char *ENDED_LOCK = "sw_set_m_cropro_banner_sw_set_cropro_banner_panel_lock",
                     *CLEAR = "anim_ms_mission_clear";

}  // namespace

// --- A campaign

void CroproTopBannerCell::Create(const ScrollValue& option) {
    if (auto* pictures = option.Get<const CroproPictures*>()) m_ImageCache = *pictures;
    m_UiObject = CreateUi("Layout/m_cropro/sub_m_cropro_banner_layout_root");
}
void CroproTopBannerCell::ShowBanner(GameUiObject& banner, const CroproConfig::Campaign& campaign,
                                     const std::string& picture, const CroproPictures& pictures) {
    if (auto found = pictures.find(picture); found != pictures.end())
        banner.SetTextureChange("layer", found->second, "btn", "con_btn_00");
    banner.SetTextBestFit(0, true, 20, 10);
    banner.SetImageDisp("col", false);
    const bool ended = CroproConfig::IsEnded(campaign.endDt);
    banner.SetLayerDisp(ENDED_LOCK, ended);
    banner.SetText(1, ended ? ComMes(common_CroproCampaignEnd) : "");
    banner.SetActive(true);
}
void CroproTopBannerCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    const auto& campaign = **item.Get<const CroproConfig::Campaign*>();
    m_CampaignId = campaign.campaignId;
    if (m_ImageCache) ShowBanner(*m_UiObject, campaign, campaign.campaignTopImageId, *m_ImageCache);
    m_UiObject->SetText(0, DateTimeExtension::isDefaultValue(campaign.endDt) ? "" : HomeBanner::Until(campaign.endDt));
    m_UiObject->SetButtonVisible(Btn::Btn01, false);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
void CroproTopBannerCell::SetClickEvent(ClickEvent onClickEvent) {
    m_UiObject->AfterClick(Late(this, [this, onClickEvent] { onClickEvent(m_CampaignId); }));
}

// --- A mission there

void CroproRequestMissionCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/m_cropro/sub_m_cropro_panel_sou_layout_root");
    m_Card.Load();
}
bool CroproRequestMissionCell::IsReady() {
    if (!UiScrollCell::IsReady() || !m_Card.IsReady()) return false;
    if (!std::exchange(m_HasCard, true)) m_Card.AddTo(*m_UiObject, "sw_temp_res_card_item_01_res_card_item_01");
    return true;
}
void CroproRequestMissionCell::Release() {
    m_Card.Release();
    UiScrollCell::Release();
}
void CroproRequestMissionCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    const auto& mission = **item.Get<const CroproConfig::RequestMission*>();
    const auto kind = static_cast<eRewardKind>(mission.kind);
    m_UiObject->SetText(0, mission.missionContent);
    m_UiObject->SetText(1, kind == eRewardKind::CHARA
                               ? GameParam::GetCharaFromDataId(mission.value)->GetFullName()
                               : GameParam::GetRewardNameFromRewardKind(kind, mission.value, true));
    m_Card.Show(kind, mission.value);
    m_Card.SetNumber(RewardCount(kind, mission.count));
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}

// --- A mission here

void CroproResponseMissionCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/m_cropro/sub_m_cropro_panel_syu_layout_root");
}
void CroproResponseMissionCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    m_Row = *item.Get<Row>();
    const auto& mission = *m_Row.mission;
    const bool done = m_Row.registed && mission.achieveFlg != 0,
               leads = m_Row.registed && !done && mission.tranType != 0 && !m_Row.ended;
    auto& panel = *m_UiObject;
    panel.SetText(0, mission.missionContent);
    panel.SetText(1, ToText(m_Row.registed ? mission.qualityCount : 0) + "/" + ToText(mission.targetCount));
    panel.SetText(2, mission.rewardContent);
    panel.SetText(3, "");
    for (const char* mark : {"img_ms_mission_clear", "img_ms_mission_clear_ef"})
        panel.SetImageDisp("layer", done, mark, CLEAR);
    if (done) panel.SetLayerAnime("sw_anim_m_cropro_clear_img_ms_mission_clear_ef", "s_00", "e_00", true);
    panel.SetBtnText(Btn::Btn00, UiMes(ui_MissionToTargetDisp));
    panel.SetButtonVisible(Btn::Btn00, leads);
    panel.SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
void CroproResponseMissionCell::SetClickEvent(ClickEvent onClickEvent) {
    m_UiObject->OnClick(Late(this, [this, onClickEvent](eUiBtnType type) {
        if (type == Btn::Btn00 && m_Row.mission) onClickEvent(m_Row.mission);
    }));
}
int32_t CroproResponseMissionCell::TransitionId(const CroproConfig::ResponseMission& mission) {
    constexpr int32_t SALON_AND_BATTING = 58;
    const bool closed = mission.tranType == SceneHomeTypes::eSceneTranType::SCENE_VELMOR &&
                        mission.achieveKind == SALON_AND_BATTING && !GameUser::m_SalonFlag;
    return closed ? NOT_OPEN : mission.tranId;
}
