#include "features/cropro/MenuCropro.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/device/Input.h"
#include "features/missions/MissionJumps.h"
#include "features/presents/MenuTextListDialog.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "net/CommandCom.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/ComKeyboard.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

using Btn = eUiBtnType_;
using Tab = CroproConfig::eTabKind;
using On = GameUiObject::eCanvasType;
using Anchor = GameUiObject::AnchorPosition;

void MenuCroproStack::MenuInsert() {
    if (GameSceneBase::ChkErrorAccess()) return;
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::CROPRO);
    MenuCreate<MenuCropro>();
}

// --- The layouts and pictures

namespace {
constexpr Anchor MIDDLE = Anchor::CENTER_CENTER;
constexpr PartRow CROPRO_PARTS[] = {
    {"res_bg/root_res_bg_0000000", nullptr, On::BOTTOM, false, MIDDLE},
    {"m_cropro/root_m_cropro_bg_tc", "root_m_cropro_bg_tc_img_ms_mission_obi_1", On::BOTTOM, false, Anchor::CENTER_TOP},
    {"m_cropro/root_m_cropro_cr"},
    {"m_cropro/root_m_cropro_fr"},
    {"m_cropro/root_m_cropro_tl"},
    {"m_cropro/root_m_cropro_tr", "root_m_cropro_tr_set_m_cropro_hd", On::UI, false, Anchor::RIGHT_TOP},
    {"m_cropro/root_m_cropro_bc", "root_m_cropro_bc_img_ms_mission_obi_2", On::UI, false, Anchor::CENTER_BOTTOM},
    {"m_cropro/sub_m_cropro_side", "sub_m_cropro_side_sub_m_cropro_panel", On::UI, false, MIDDLE},
    {"m_cropro/sub_m_cropro_panel", nullptr, On::UI, false, MIDDLE},
    {"m_cropro/sub_m_cropro_info", "sub_m_cropro_info_set_m_cropro_info", On::UI, false, MIDDLE},
    {"m_cropro/sub_m_cropro_banner", "sub_m_cropro_banner_set_m_cropro_banner", On::UI, false, MIDDLE},
    {"m_cropro/sub_m_cropro_id", "sub_m_cropro_id_set_m_cropro_user_pl_tr", On::UI, false, MIDDLE}};
}  // namespace

CroproRes::CroproRes() : PartsRes(CROPRO_PARTS) { Load(TOP_PAGE_COMMON_PANEL_TEXTURE); }
bool CroproRes::IsResReady() { return PartsRes::IsResReady() && !ComImageLoad::IsAccess(ComImageLoad::PATIENCE); }
void CroproRes::Load(const std::string& picture) {
    if (!picture.empty() && !m_Pictures.contains(picture)) m_Pictures[picture] = ComImageLoad::Picture(picture);
}

// --- The way in

void MenuCropro::ComInsert() {
    auto com =
        New<CommandCom<NetCroproGetCampaignList>>(NetCroproGetCampaignList::Keys{.platform = CroproConfig::ANDROID});
    com->onSucceeded = Late(this, [this](NetCroproGetCampaignList::DecodeData& reply) {
        m_CampaignList.assign(reply.campaignList.begin(), reply.campaignList.end());
    });
    ComAdd(com);
    MenuHomeBase::ComInsert();
}
void MenuCropro::ResInsert() {
    m_Res = ResCreate<CroproRes>();
    for (auto& campaign : m_CampaignList) {
        m_Res->Load(campaign.campaignTopImageId);
        m_Res->Load(campaign.campaignDetailImageId);
        if (CroproConfig::ValidRelationType(campaign, Tab::OUTER_SIDE_MISSION))
            m_Res->Load(campaign.requestLeftImageId);
        if (CroproConfig::ValidRelationType(campaign, Tab::BEXAL_SIDE_MISSION))
            m_Res->Load(campaign.responseLeftImageId);
    }
    MenuHomeBase::ResInsert();
}
void MenuCropro::FormInsert() {
    m_Started = true;
    MenuHomeBase::FormInsert();
}

void MenuCropro::SetUp() {
    Ui(eUi::TL).SetAddView(&Ui(eUi::SIDE), "root_m_cropro_tl_sub_m_cropro_side");
    Ui(eUi::SIDE).SetAddView(&Ui(eUi::SIDE_PANEL), "sub_m_cropro_side_sub_m_cropro_panel");
    Ui(eUi::CR).SetText(0, m_CampaignList.empty() ? ComMes(common_CroproNonCampaign) : "");
    SetUpButtons();
    auto& area = Ui(eUi::FR);
    m_UiScrollList = UiScrollList::Create(area.UguiRuntime(), area.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    if (auto* header = HomeResource::Instance()) header->PushBackHomeEvent = Late(this, &MenuCropro::GoBackHome);
    GameSound::Instance()->PlayBgmHome();
    // Whoever comes back from a mission finds its page.
    const auto argument = As<CroproSceneArgment>(SceneHome::NowSceneArgment());
    const bool known = argument && std::ranges::find(m_CampaignList, argument->m_SelectionCampaignId,
                                                     &Campaign::campaignId) != m_CampaignList.end();
    ChangeScreen(known ? argument->m_SelectionCampaignId : 0, known ? argument->m_TabKind : eTabKind(Tab::TOP));
}

void MenuCropro::SetUpButtons() {
    auto& tabs = Ui(eUi::TR);
    tabs.SetBtnText(Btn::Btn00, ComMes(common_CroproTabMessage_001));
    tabs.SetBtnText(Btn::Btn01, ComMes(common_CroproTabMessage_002));
    tabs.OnClick(Late(this, [this](eUiBtnType type) {
        if (type == Btn::Btn00) ChangeScreen(m_SelectCampaignId, Tab::OUTER_SIDE_MISSION);
        if (type == Btn::Btn01) ChangeScreen(m_SelectCampaignId, Tab::BEXAL_SIDE_MISSION);
    }));
    Ui(eUi::BANNER).OnClick(Late(this, [this](eUiBtnType type) {
        if (type == Btn::Btn01) OpenDetail();
    }));
    auto& info = Ui(eUi::INFO);
    for (auto [text, message] : {std::pair{1, 2658}, {2, 2659}, {3, 2660}, {4, 2662}, {5, 2661}, {6, 2663}})
        info.SetText(text, ComMes(message));
    info.SetTextBestFit(6, true, 19, 15);
    info.SetBtnText(Btn::Btn00, ComMes(common_CroproInfoButton_001));
    info.SetBtnText(Btn::Btn01, ComMes(common_CroproInfoButton_002));
    info.OnClick(Late(this, &MenuCropro::PressedInfo));
    auto& regist = Ui(eUi::REGIST);
    regist.SetBtnText(Btn::Btn02, ComMes(common_CroproInfoButton_003));
    regist.SetTextBestFit(0, true, 23, 15);
    regist.AfterClick(Late(this, &MenuCropro::PressedRegist));
}

void MenuCropro::ContMain() {
    if (!m_Started) return;
    if (!m_UiScrollList) SetUp();
    if (m_Creating && m_UiScrollList && m_UiScrollList->ContLoadMain()) CreateScreen();
    ContSidePicture();
}
void MenuCropro::ContRelease() {
    if (auto list = std::exchange(m_UiScrollList, nullptr)) list->ContReleaseMain();
    m_Started = false;
}

// --- The pages

MenuCropro::Campaign* MenuCropro::GetCurrentSelectCampaign() {
    if (m_TabKind == Tab::TOP) return nullptr;
    auto found = std::ranges::find(m_CampaignList, m_SelectCampaignId, &Campaign::campaignId);
    return found == m_CampaignList.end() ? nullptr : &*found;
}

void MenuCropro::ChangeScreen(int32_t campaignId, eTabKind tab) {
    constexpr int32_t CELLS = 8;
    m_SelectCampaignId = campaignId;
    m_TabKind = tab;
    const auto* campaign = GetCurrentSelectCampaign();
    m_TabKind = tab = campaign ? CroproConfig::PageOf(*campaign, tab) : eTabKind(Tab::TOP);
    m_InputRegisterId.clear();
    m_Creating = true;
    if (!m_UiScrollList) return;
    auto& support = *m_UiScrollList->ScrollSupport();
    m_UiScrollList->ContReleaseMain();
    support.RemoveAllView(false);
    for (auto part : {eUi::INFO, eUi::BANNER, eUi::REGIST}) Ui(part).SetActive(false);
    const float banner = UiScrollCell::SizeOf(&Ui(eUi::BANNER)).y;
    if (!campaign) {
        m_UiScrollList->Initialize<CroproTopBannerCell>(CELLS, 1, 0, 0, 0, 0,
                                                        static_cast<const CroproPictures*>(&m_Res->m_Pictures));
    } else if (tab == Tab::BEXAL_SIDE_MISSION) {
        m_UiScrollList->Initialize<CroproResponseMissionCell>(CELLS, 1, 0,
                                                              banner + UiScrollCell::SizeOf(&Ui(eUi::REGIST)).y, 0, 0);
    } else {
        const float info = CroproConfig::IsEnded(campaign->endDt) ? 0 : UiScrollCell::SizeOf(&Ui(eUi::INFO)).y;
        m_UiScrollList->Initialize<CroproRequestMissionCell>(CELLS, 1, 0, banner + info, 0, 0);
    }
}

void MenuCropro::CreateScreen() {
    m_Creating = false;
    const auto* campaign = GetCurrentSelectCampaign();
    ShowTabs(campaign);
    if (campaign) {
        m_HeaderBack.Set(Late(this, &MenuCropro::PrevMode));
        ShowPage(*campaign);
    } else {
        m_HeaderBack.Clear();
        m_UiScrollList->SetItemList(
            static_cast<int32_t>(m_CampaignList.size()),
            Late(this,
                 [this](int32_t i) -> ScrollValue {
                     return static_cast<const Campaign*>(&m_CampaignList[static_cast<size_t>(i)]);
                 }),
            true);
        m_UiScrollList->SetOnClickEevnt(Late(this, [this](const ScrollValue& id) {
            if (auto* chosen = id.Get<int32_t>()) ChangeScreen(*chosen, Tab::OUTER_SIDE_MISSION);
        }));
    }
    m_UiScrollList->SetEnableScrollH(false);
    m_Res->Move("s_00", "e_00");
}

void MenuCropro::ShowTabs(const Campaign* campaign) {
    auto& tabs = Ui(eUi::TR);
    tabs.SetActive(campaign && campaign->relationType == CroproConfig::eRelationType::MUTUAL);
    for (auto [button, view, tab] : {std::tuple{Btn::Btn00, "con_btn_00", Tab::OUTER_SIDE_MISSION},
                                     {Btn::Btn01, "con_btn_01", Tab::BEXAL_SIDE_MISSION}}) {
        tabs.SetTextureSlice("layer", m_TabKind == tab ? "btn_m_cropro_tab_on" : "btn_m_cropro_tab_off", "btn", view);
        tabs.SetButtonEnableTouch(button, m_TabKind != tab);
    }
}

void MenuCropro::ShowPage(const Campaign& campaign) {
    auto& support = *m_UiScrollList->ScrollSupport();
    auto& banner = Ui(eUi::BANNER);
    CroproTopBannerCell::ShowBanner(banner, campaign, campaign.campaignDetailImageId, m_Res->m_Pictures);
    const DateTime end = campaign.endDt;
    banner.SetText(
        0, DateTimeExtension::isDefaultValue(end)
               ? ""
               : ComMes(common_EventMessage015, {end.Year(), end.Month(), end.Day(), ToTextPadded(end.Hour(), 2),
                                                 ToTextPadded(end.Minute(), 2)}));
    banner.SetButtonEnableTouch(Btn::Btn00, false);
    const float below = UiScrollCell::SizeOf(&banner).y;
    const bool ended = CroproConfig::IsEnded(end);
    if (m_TabKind == Tab::BEXAL_SIDE_MISSION) {
        ShowRegistration(campaign);
        support.AddView(Ui(eUi::REGIST).Root(), 0, below);
        m_UiScrollList->SetItemList(static_cast<int32_t>(campaign.responseMissionList.size()),
                                    Late(this,
                                         [this, ended](int32_t i) -> ScrollValue {
                                             const auto& shown = *GetCurrentSelectCampaign();
                                             return CroproResponseMissionCell::Row{
                                                 &shown.responseMissionList[static_cast<size_t>(i)],
                                                 !shown.registerId.empty(), ended};
                                         }),
                                    true);
        m_UiScrollList->SetOnClickEevnt(Late(this, [this](const ScrollValue& mission) {
            if (auto* chosen = mission.Get<const CroproConfig::ResponseMission*>())
                OnClickRequestMissionPanel(**chosen);
        }));
    } else {
        if (!ended) {
            Ui(eUi::INFO).SetActive(true);
            support.AddView(Ui(eUi::INFO).Root(), 0, below);
        }
        m_UiScrollList->SetItemList(
            static_cast<int32_t>(campaign.requestMissionList.size()),
            Late(this,
                 [this](int32_t i) -> ScrollValue {
                     return &std::as_const(*GetCurrentSelectCampaign()).requestMissionList[static_cast<size_t>(i)];
                 }),
            true);
    }
    support.AddView(banner.Root(), 0, 0);
}

// The picture beside the list leaves, and comes back as another one.
std::string MenuCropro::SidePicture() {
    const auto* campaign = GetCurrentSelectCampaign();
    if (!campaign) return CroproRes::TOP_PAGE_COMMON_PANEL_TEXTURE;
    return m_TabKind == Tab::BEXAL_SIDE_MISSION ? campaign->responseLeftImageId : campaign->requestLeftImageId;
}
void MenuCropro::ContSidePicture() {
    auto& side = Ui(eUi::SIDE);
    const std::string wanted = SidePicture();
    if (wanted == m_SideShown && !m_SideLeaves) return;
    if (!m_SideLeaves && !m_SideShown.empty()) {
        side.SetInOutAnimReq("s_02", "e_02");
        m_SideLeaves = true;
        return;
    }
    if (m_SideLeaves && side.ChkInOutAnimPlayingAll()) return;
    m_SideLeaves = false;
    m_SideShown = wanted;
    Ui(eUi::SIDE_PANEL).SetTextureChange("btn_m_cropro_top_menu_00", m_Res->m_Pictures[wanted]);
    side.SetInOutAnimReq("s_00", "e_00");
}

void MenuCropro::PrevMode() {
    if (!m_Creating) ChangeScreen(0, Tab::TOP);
}
void MenuCropro::GoBackHome() {
    m_Res->Move("s_02", "e_02");
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
}

// --- The page of missions there

void MenuCropro::OpenDetail() {
    const auto* campaign = GetCurrentSelectCampaign();
    if (!campaign) return;
    using Type = CroproConfig::eRelationType;
    const int32_t message = campaign->relationType == Type::SENDING_ONLY      ? 2669
                            : campaign->relationType == Type::ATTRACTING_ONLY ? 2670
                                                                              : 2668;
    MenuMan::MenuStackPush(New<MenuTextListDialogStack>(
        CroproConfig::SplitDetail(
            ComMes(message, {campaign->appRelationTitle, campaign->startDt.ToText(), campaign->endDt.ToText()})),
        [](Ptr<MenuTextListDialog> menu) {
            menu->MenuClose = [menu = Ref(menu.Get())] {
                if (menu) menu->Release();
            };
        },
        "", ComMes(common_ShopVipDetailButtonText), eTextAnchor::MIDDLE_LEFT, true));
}

void MenuCropro::PressedInfo(eUiBtnType type) {
    const auto* campaign = GetCurrentSelectCampaign();
    if (type == Btn::Btn01 && campaign) ComUpdate::SetOpenBrowser(campaign->relationAppDLUrl);
    if (type != Btn::Btn00 || !GameUiDialogMain::Instance()->GetDialogCloseComp()) return;
    Clipboard::SetText(GameUser::m_OpenId);
    Tell(ComMes(common_IdCopyText));
}

// --- The player's id from there

void MenuCropro::ShowRegistration(const Campaign& campaign) {
    auto& regist = Ui(eUi::REGIST);
    const bool known = !campaign.registerId.empty(), open = !known && !CroproConfig::IsEnded(campaign.endDt);
    regist.SetText(1, ComMes(known ? common_CroproRelationRegist : common_CroproRelationUnRegist));
    regist.SetText(0, known                       ? campaign.registerId
                      : m_InputRegisterId.empty() ? ComMes(common_CroproRelationIDArea)
                                                  : m_InputRegisterId);
    regist.SetButtonForceOff(Btn::Btn03, open);
    regist.SetButtonForceOff(Btn::Btn02, open && !m_InputRegisterId.empty());
    regist.SetActive(true);
}

void MenuCropro::PressedRegist(eUiBtnType type) {
    constexpr int32_t MOST = 200;
    if (type == Btn::Btn02 && !m_InputRegisterId.empty())
        Ask({.text = ComMes(common_CroproRelationCheck)}, this, &MenuCropro::Register);
    if (type != Btn::Btn03) return;
    ComKeyboard::Instance()->Open(GameUpdate::GetCanvasOver(), m_InputRegisterId, ComKeyboard::eHeaderType::INPUT_ID,
                                  Late(this,
                                       [this](ComKeyboard*, const ComKeyboardEventArgs& typed) {
                                           const auto* campaign = GetCurrentSelectCampaign();
                                           if (typed.Canceled || !campaign) return;
                                           m_InputRegisterId = typed.Text;
                                           ShowRegistration(*campaign);
                                       }),
                                  MOST, true, "", ComMes(common_CroproRelationInputAreaHeader));
}

void MenuCropro::Register(eUiBtnType answer) {
    using Command = NetCroproRegisterId;
    if (answer != Btn::Yes || m_InputRegisterId.empty()) return;
    auto com = New<CommandCom<Command>>(Command::Keys{
        .registerId = m_InputRegisterId, .campaignId = m_SelectCampaignId, .platform = CroproConfig::ANDROID});
    com->onSucceeded =
        Late(this, [this, campaign = m_SelectCampaignId, id = m_InputRegisterId] { Registered(campaign, id); });
    ComAdd(com);
}
void MenuCropro::Registered(int32_t campaignId, const std::string& id) {
    auto found = std::ranges::find(m_CampaignList, campaignId, &Campaign::campaignId);
    if (found == m_CampaignList.end()) return;
    found->registerId = id;
    Tell(ComMes(common_CroproRelationComplete));
    if (campaignId != m_SelectCampaignId) return;
    m_InputRegisterId.clear();
    if (m_TabKind != Tab::BEXAL_SIDE_MISSION || m_Creating) return;
    ShowRegistration(*found);
    m_UiScrollList->ForceUpdateCells();
}

// --- The ways to missions here

void MenuCropro::OnClickRequestMissionPanel(const CroproConfig::ResponseMission& mission) {
    const auto type = static_cast<MissionJumps::eSceneTranType>(mission.tranType);
    const auto question = MissionJumps::FromList(type, CroproResponseMissionCell::TransitionId(mission));
    if (question.answer == MissionJumps::eAnswer::STOP) return;
    if (question.answer == MissionJumps::eAnswer::NOT_OPEN)
        return Ask({.text = question.text, .title = question.title, .buttons = eAsk::OK}, this, [] {});
    Ask({.text = question.text, .title = question.title}, this, [this, mission](eUiBtnType answer) {
        if (answer == Btn::Yes) Leave(mission);
    });
}
void MenuCropro::Leave(const CroproConfig::ResponseMission& mission) {
    const auto type = static_cast<MissionJumps::eSceneTranType>(mission.tranType);
    SceneHome::SetNowSceneArgment(New<CroproSceneArgment>(m_SelectCampaignId, m_TabKind));
    SceneHome::Transition(type, MissionJumps::ArgumentFor(type, mission.tranId));
}
