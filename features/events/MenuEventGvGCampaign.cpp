#include "features/events/MenuEventGvGCampaign.h"

#include "assets/ComImageLoad.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerItem.h"
#include "features/events/ImageName.h"
#include "features/events/MenuEventStack.h"
#include "features/events/UtilEvent.h"
#include "features/missions/MenuMission2Types.h"
#include "features/quest/MenuQuest2Types.h"
#include "features/shop/MenuShop2Types.h"
#include "framework/screen/MenuButton.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeResource.h"
#include "ui/home/HomeUtil.h"

using Tab = SceneHome::SceneTab;
using Btn = eUiBtnType_;

namespace {
constexpr const char* FILES[] = {"gvg_tr", "gvg_tl", "gvg_bc", "gvg_cc", "gvg_tc", nullptr};
}  // namespace

// --- Layouts

void EventGvGCampaignLayoutRes::ContLoad() {
    CreateBackground(eCanvasType::BOTTOM);
    for (size_t i = eLayout::NUM; i-- > 0;)
        m_UiObject[i] = FILES[i] ? CreateUI("Layout/m_event/root_m_event_" + std::string(FILES[i]) + "_layout_root",
                                            eCanvasType::UI)
                                 : CreateUI("Layout/m_event/root_m_itmevent_bc_layout_root", eCanvasType::BOTTOM);
    m_Item = New<CardItemLayout>();
    m_Item->SetLayout();
}
void EventGvGCampaignLayoutRes::Destroy() {
    HomeResBase::Destroy();
    if (m_Item) std::exchange(m_Item, nullptr)->ReleaseLayout();
    m_UiObject = {};
}

// --- What they show

void EventGvGCampaignLayoutForm::LoadPicture(eLayout layout, const std::string& file, const char* view) {
    ComImageLoad::SetRequest(file, Late(this, [this, layout, view](const TexturePtr& image) {
                                 auto* place = m_Res && image ? m_Res->m_UiObject[layout].Get() : nullptr;
                                 if (place && place->GetTexture(view)) place->SetTextureChange(view, image);
                             }));
}

void EventGvGCampaignLayoutForm::ContInitStart() {
    auto& parts = m_Res->m_UiObject;
    for (size_t i = 0; i < eLayout::NUM; ++i)
        if (const std::string file = FILES[i] ? FILES[i] : ""; !file.empty())
            parts[i]->SetInOutLayer("root_m_event_" + file + "_set_m_event_" + file);
    auto &item = *parts[eLayout::TC], &buttons = *parts[eLayout::CC];
    LoadPicture(eLayout::TL, ImageNameExtension::Name(ImageName::Event::eFormat::Logo, m_Event->imageId2),
                "img_m_event_evtitle");
    if (m_Campaign) LoadPicture(eLayout::TR, m_Campaign->imageFileName, "res_banner_0025");
    parts[eLayout::TR]->SetButtonVisible(Btn::Btn00, m_Campaign != nullptr);
    parts[eLayout::TR]->SetImageDisp("img_home_banner_waku_s_a", m_Campaign != nullptr);
    parts[eLayout::TR]->SetText(1, UtilEvent::GetPeriodStr_To(m_Event->endDt));

    item.SetAddView(m_Res->m_Item->RootLayout(), "sw_temp_res_card_item_05_res_card_item_05");
    if (m_Event->itemId1 > 0) {
        m_Res->m_Item->SetItemId(m_Event->itemId1);
        m_Res->m_Item->SetRenderFlgRare(false);
    } else {
        item.SetLayerDisp("sw_temp_res_card_item_05_res_card_item_05", false);
    }
    auto* owned = GameUser::GetOwnerItemFromDbIdOrNull(m_Event->itemId1);
    item.SetText(0, owned ? owned->GetHaveNumText() : "0");
    item.SetText(1, ComMes(2050));
    parts[eLayout::BC_GVG]->SetText(0, ComMes(2115));
    for (auto [button, text] : {std::pair{Btn::Btn00, 238}, {Btn::Btn01, 239}, {Btn::Btn02, 240}})
        buttons.SetBtnText(button, UiMes(text));
    m_UiNoticeLayout = UtilEvent::InitAchieveNotice(&buttons, *m_Event);
    m_InitEnd = true;
}

void EventGvGCampaignLayoutForm::SetActive(bool active) {
    if (!m_Res) return;
    for (auto& part : m_Res->m_UiObject)
        if (part) part->SetRaycastTargetTemp(active);
}
void EventGvGCampaignLayoutForm::PlayInOutAnim(bool in) {
    for (auto& part : m_Res->m_UiObject) in ? part->SetInOutAnimInReq() : part->SetInOutAnimOutReq();
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(in);
}
void EventGvGCampaignLayoutForm::ContRelease() {
    UtilGame::SafeRelease(m_UiNoticeLayout);
    HomeFormBase::ContRelease();
}

// --- The menu

MenuEventGvGCampaign::MenuEventGvGCampaign()
    : MenuEventBase(MenuEventStack::eEventType::GVG_CAMPAIGN, "bgm_event_gvg_top") {}
MenuEventGvGCampaign::~MenuEventGvGCampaign() = default;

void MenuEventGvGCampaign::ResInsert() {
    if (Event()) m_eventLayoutRes = ResCreate<EventGvGCampaignLayoutRes>();
    MenuEventBase::ResInsert();
}

void MenuEventGvGCampaign::FormInsert() {
    MenuEventBase::FormInsert();
    if (!Event()) return;
    m_eventLayoutForm = FormCreate<EventGvGCampaignLayoutForm>();
    m_eventLayoutForm->SetResBase(m_eventLayoutRes);
    m_eventLayoutForm->Setup(*Event(), Campaign());
    for (auto layout : {EventGvGCampaignLayoutRes::eLayout::CC, EventGvGCampaignLayoutRes::eLayout::TR}) {
        const bool campaign = layout == EventGvGCampaignLayoutRes::eLayout::TR;
        m_MenuButton->AddButton(m_eventLayoutRes->m_UiObject[layout], {},
                                [this, campaign](UiButtonAnimeBase* button, auto&) {
                                    campaign ? UtilGame::BannerTransition(*Campaign()) : OnButton(button->UiBtnType());
                                },
                                {});
    }
    if (auto* header = HomeResource::Instance()) {
        header->SetSubLayoutMode(HomeResource::eModeType::EVENT);
        header->PushBackHomeEvent = Late(this, &MenuEventGvGCampaign::AnimOut);
    }
}

void MenuEventGvGCampaign::ContMain() {
    MenuEventBase::ContMain();
    if (m_Shown || !m_eventLayoutForm || !m_eventLayoutForm->InitForm() || !HomeUtil::UncoverScreen()) return;
    m_Shown = true;
    PlayEventBgm();
    m_eventLayoutForm->PlayInOutAnim(true);
}
void MenuEventGvGCampaign::AnimOut() {
    if (m_eventLayoutForm) m_eventLayoutForm->PlayInOutAnim(false);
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
    Ask({.text = ComMes(692) + "\n" + ComMes(701, {ComMes(705)})}, this, &MenuEventGvGCampaign::GoToStory);
}
void MenuEventGvGCampaign::GoToStory(eUiBtnType answer) {
    if (answer != Btn::Yes) return;
    SceneTransition(Tab::SCENE_QUEST,
                    New<MenuQuest2Types::QuestArgumentInfo>(MenuQuest2Types::eTabKind::STORY, "", -1, 0, false));
}
