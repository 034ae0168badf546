#include "features/events/MenuEventGvGCampaign.h"

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerItem.h"
#include "features/events/ImageName.h"
#include "features/events/MenuEventStack.h"
#include "features/events/UtilEvent.h"
#include "features/missions/MenuMission2Types.h"
#include "features/quest/MenuQuest2Types.h"
#include "features/shop/MenuShop2Types.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/UiBadges.h"
#include "ui/home/HomeResource.h"

using Tab = SceneHome::SceneTab;
using Btn = eUiBtnType_;
using Res = EventGvGCampaignLayoutRes;
using Part = Res::eLayout;

namespace {
constexpr PartRow CAMPAIGN_PARTS[] = {{"m_event/root_m_event_gvg_tr", "root_m_event_gvg_tr_set_m_event_gvg_tr"},
                                      {"m_event/root_m_event_gvg_tl", "root_m_event_gvg_tl_set_m_event_gvg_tl"},
                                      {"m_event/root_m_event_gvg_bc", "root_m_event_gvg_bc_set_m_event_gvg_bc"},
                                      {"m_event/root_m_event_gvg_cc", "root_m_event_gvg_cc_set_m_event_gvg_cc"},
                                      {"m_event/root_m_event_gvg_tc", "root_m_event_gvg_tc_set_m_event_gvg_tc"},
                                      {"m_event/root_m_itmevent_bc", nullptr, GameUiObject::eCanvasType::BOTTOM}};
static_assert(std::size(CAMPAIGN_PARTS) == Part::NUM);
constexpr const char* ITEM = "sw_temp_res_card_item_05_res_card_item_05";
}  // namespace

// --- Layouts

Res::EventGvGCampaignLayoutRes() : EventLayoutResBase(CAMPAIGN_PARTS, 1) {}
void Res::ContInit() {
    EventLayoutResBase::ContInit();
    // Light behind the three ways.
    auto& ways = (*this)[Part::CC];
    ways.SetSibilingLayerAnime("sw_anim_m_event_txt_eff_img_m_event_ef_1_1", "logo_", "loen_", true);
    for (const char* way : {"00", "01", "02"})
        ways.SetSibilingLayerAnime("sw_anim_m_event_eff_img_m_event_ef_2_1", "logo_", "loen_", true,
                                   std::string("sw_set_m_event_gvgev_") + way + "_sw_anim_m_event_eff");
}

// --- What they show

void EventGvGCampaignLayoutForm::ContInitStart() {
    auto& parts = *m_Res;
    auto &item = parts[Part::TC], &ways = parts[Part::CC], &term = parts[Part::TR];
    parts.ShowPicture(Part::TL, ImageNameExtension::Name(ImageName::Event::eFormat::Logo, m_Event->imageId2),
                      "img_m_event_evtitle");
    if (m_Campaign) parts.ShowPicture(Part::TR, m_Campaign->imageFileName, "res_banner_0025");
    term.SetButtonVisible(Btn::Btn00, m_Campaign);
    term.SetImageDisp("img_home_banner_waku_s_a", m_Campaign);
    term.SetText(1, UtilEvent::GetPeriodStr_To(m_Event->endDt));

    item.SetAddView(m_Res->Item().RootLayout(), ITEM);
    if (m_Event->itemId1 > 0) {
        m_Res->Item().SetItemId(m_Event->itemId1);
        m_Res->Item().SetRenderFlgRare(false);
    } else {
        item.SetLayerDisp(ITEM, false);
    }
    auto* owned = GameUser::GetOwnerItemFromDbIdOrNull(m_Event->itemId1);
    item.SetText(0, owned ? owned->GetHaveNumText() : "0");
    item.SetText(1, ComMes(common_Event_ItemOwnTitle));
    parts[Part::BC_GVG].SetText(0, ComMes(common_Event_GvG_AlertMsg));
    for (auto [button, text] : {std::pair{Btn::Btn00, 238}, {Btn::Btn01, 239}, {Btn::Btn02, 240}})
        ways.SetBtnText(button, UiMes(text));
    for (int32_t part : {Part::CC, Part::TR})
        parts[static_cast<size_t>(part)].AfterClick(
            Late(this, [this, part](eUiBtnType type) { OnClick(Part(part), type); }));
    m_UiNoticeLayout = UtilEvent::InitAchieveNotice(&ways, *m_Event);
    m_InitEnd = true;
}

void EventGvGCampaignLayoutForm::SetActive(bool active) {
    if (m_Res && m_Res->IsThere()) m_Res->SetTouch(active);
}
void EventGvGCampaignLayoutForm::ContRelease() {
    UtilGame::SafeRelease(m_UiNoticeLayout);
    HomeForm::ContRelease();
}

// --- The menu

MenuEventGvGCampaign::MenuEventGvGCampaign()
    : MenuEventBase(MenuEventStack::eEventType::GVG_CAMPAIGN, "bgm_event_gvg_top") {}
MenuEventGvGCampaign::~MenuEventGvGCampaign() = default;

void MenuEventGvGCampaign::ResInsert() {
    if (Event()) {
        m_eventLayoutRes = ResCreate<EventGvGCampaignLayoutRes>();
        m_eventLayoutRes->Setup(*Event());
    }
    MenuEventBase::ResInsert();
}

void MenuEventGvGCampaign::FormInsert() {
    MenuEventBase::FormInsert();
    if (!Event()) return;
    m_eventLayoutForm = FormCreate<EventGvGCampaignLayoutForm>();
    m_eventLayoutForm->SetResBase(m_eventLayoutRes);
    m_eventLayoutForm->Setup(*Event(), Campaign());
    m_eventLayoutForm->OnClick = Late(this, [this](Part part, eUiBtnType type) {
        part == Part::TR ? UtilGame::BannerTransition(*Campaign()) : OnButton(type);
    });
    if (auto* header = HomeResource::Instance()) {
        header->SetSubLayoutMode(HomeResource::eModeType::EVENT);
        header->PushBackHomeEvent = Late(this, &MenuEventGvGCampaign::AnimOut);
    }
}

void MenuEventGvGCampaign::ContMain() {
    MenuEventBase::ContMain();
    if (m_Shown || !m_eventLayoutForm || !m_eventLayoutForm->InitForm() || !SceneHome::IsSeen()) return;
    m_Shown = true;
    PlayEventBgm();
    m_eventLayoutRes->MoveIn();
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
}
void MenuEventGvGCampaign::AnimOut() {
    if (m_eventLayoutRes && m_eventLayoutRes->IsThere()) m_eventLayoutRes->MoveOut();
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
}

void MenuEventGvGCampaign::OnButton(eUiBtnType type) {
    using Mission = MissionLayoutFormTypes::eBtnTab;
    constexpr int32_t SHOP_TAB = 9;
    if (!m_Shown || SceneHome::IsTransition()) return;
    if (type == Btn::Btn01)
        return SceneTransition(Tab::SCENE_MISSION,
                               New<MenuMission2Types::sMissionTransitionArgument>(Mission::MANAGEMENT_EVENT_05));
    if (type == Btn::Btn02)
        return SceneTransition(Tab::SCENE_SHOP, New<MenuShop2Types::Argument>(SHOP_TAB, int64_t(0)));
    if (type != Btn::Btn00) return;
    if (GameUser::m_GuildFlag) return SceneTransition(Tab::SCENE_GUILD);
    Ask({.text = ComMes(common_MissionUnlockGuild) + "\n" +
                 ComMes(common_MissionSceneTransition, {ComMes(common_SceneGuild), ComMes(common_SceneQuest)})},
        this, &MenuEventGvGCampaign::GoToStory);
}
void MenuEventGvGCampaign::GoToStory(eUiBtnType answer) {
    if (answer != Btn::Yes) return;
    SceneTransition(Tab::SCENE_QUEST,
                    New<MenuQuest2Types::QuestArgumentInfo>(MenuQuest2Types::eTabKind::STORY, "", -1, 0, false));
}
