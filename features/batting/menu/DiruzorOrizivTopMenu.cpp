#include "features/batting/menu/DiruzorOrizivTopMenu.h"

#include <algorithm>

#include "assets/SoundTypes.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "features/batting/DiruzorOrizivSound.h"
#include "features/batting/menu/DiruzorOrizivStartConfirm.h"
#include "features/events/ImageName.h"
#include "features/events/UtilEvent.h"
#include "features/missions/MenuMission2Types.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/DiruzorOrizivUtil.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HeaderAndBar.h"

using Res = DiruzorOrizivTopRes;
using Menu = DiruzorOrizivTopMenu;
using Mgr = DiruzorOrizivMgr;
using Btn = eUiBtnType_;
using Part = Res::eUiObj;
using Tab = SceneHome::SceneTab;
using Tran = SceneHomeTypes::eSceneTranType;

namespace {
constexpr auto NO_CANVAS = GameUiObject::eCanvasType::NONE;
constexpr PartRow ROWS[] = {
    {"m_event_bat/root_m_event_bat_top_tr", "root_m_event_bat_top_tr_con_btn_00", NO_CANVAS, true},
    {"m_event_bat/root_m_event_bat_top_tl", "root_m_event_bat_top_tl_set_m_event_bat_ticket", NO_CANVAS},
    {"m_event_bat/root_m_event_bat_top_cc", "root_m_event_bat_top_cc_set_m_event_bat_mode_panel", NO_CANVAS, true}};
void SetBannerPicture(GameUiObject& part, const DiruzorOrizivBannerInfo& info, const std::string& button) {
    for (const char* face : {"btn", "btn_ef"}) part.SetTextureChange("layer", info.texture(), face, button);
}
}  // namespace

// --- The layouts

Res::DiruzorOrizivTopRes() : PartsRes(ROWS) {}
void Res::ContLoad() {
    PartsRes::ContLoad();
    for (auto& card : m_CardItemBuf) card.Load();
}
bool Res::IsResReady() {
    return PartsRes::IsResReady() && std::ranges::all_of(m_CardItemBuf, [](auto& card) { return card.IsReady(); });
}
void Res::ContInit() {
    PartsRes::ContInit();
    for (size_t i = 0; i < m_CardItemBuf.size(); ++i)
        m_CardItemBuf[i].AddTo((*this)[Part::TL], "res_card_item_0" + ToText(static_cast<int32_t>(i)));
    (*this)[Part::TR].SetBtnText(Btn::Btn00, ComMes(common_CourseRewards));
}
void Res::Destroy() {
    for (auto& card : m_CardItemBuf) card.Release();
    PartsRes::Destroy();
}

void Res::SetupAll() {
    for (int32_t i = 0; i < DiruzorOrizivDefine::COURSE_MAX; ++i) InitCourseButton(i);
    InitItemCount();
    InitBanner();
    InitAchieveButton();
    (*this)[Part::TR].SetButtonVisible(Btn::Btn01, !Mgr::EventImageIdList().empty());
    for (auto part : {Part::TR, Part::TL, Part::CC}) (*this)[part].SetCanvasType(eCanvasType::UI);
    MoveIn();
}
// A locked one has a tape over it; the first play is free.
void Res::InitCourseButton(int32_t idx) {
    auto& courses = (*this)[Part::CC];
    auto* course = Mgr::GetBattingInfoListByIdx(idx);
    const bool open = Mgr::IsOpen(course);
    const std::string letter(1, static_cast<char>('a' + idx));
    courses.SetText(idx, Mgr::GetCourseName(course));
    const auto button = static_cast<eUiBtnType>(Btn::Btn00 + idx);
    courses.SetButtonForceOff(button, open);
    if (auto* pressed = courses.GetButton(button))
        pressed->SetOnClickSeReq(eSeSys::NO_SOUND);  // OnCourseSelect plays one
    courses.SetImageDisp("img_m_event_bat_tape_01_" + letter, !open);
    courses.SetLayerDisp("sw_set_m_event_bat_mode_panel_anim_m_event_bat_huki_free_" + letter,
                         open && course->firstFlg != 0);
}
// One or two kinds of tickets, and the points.
void Res::InitItemCount() {
    constexpr int64_t MOST = 99999;
    auto& items = (*this)[Part::TL];
    std::vector<int32_t> tickets;
    for (int32_t i = 0; i < Mgr::GetBattingInfoListNum(); ++i) {
        const auto& course = *Mgr::GetBattingInfoListByIdx(i);
        for (int32_t item : {course.useItemId, course.useItemId2})
            if (item > 0 && std::ranges::find(tickets, item) == tickets.end()) tickets.push_back(item);
    }
    if (tickets.size() > 2) tickets.resize(2);
    auto* first = Mgr::GetBattingInfoListByIdx(0);
    size_t place = 0;
    for (int32_t item : tickets) {
        items.SetText(static_cast<int32_t>(place), GameUser::GetHaveNumText(item));
        m_CardItemBuf[place++].Show(eRewardKind::ITEM, item);
    }
    if (first) {
        const int64_t points = std::min<int64_t>(GameUser::GetOwnerItemNumFromDbId(first->getItemId), MOST);
        items.SetText(static_cast<int32_t>(place),
                      ComMes(common_DiruzorOriziv_YuPoint, {UtilGame::GetNumberMsgComma(points)}));
        m_CardItemBuf[place++].Show(eRewardKind::ITEM, first->getItemId);
    }
    const char* BOXES[] = {"a", "b", "c"};
    for (size_t i = place; i < m_CardItemBuf.size(); ++i) {
        m_CardItemBuf[i].Hide();
        items.SetText(static_cast<int32_t>(i), "");
        items.SetLayerDisp(std::string("sw_set_m_event_bat_ticket_img_m_event_bat_box_01_") + BOXES[i], false);
    }
}
void Res::InitBanner() {
    auto& part = (*this)[Part::TL];
    auto* info = Mgr::GetBannerInfo(Mgr::eBannerId::Banner);
    const bool period = info && info->bannerList().periodDisplayFlg != 0 && info->bannerList().endDt != DateTime();
    if (info) {
        SetBannerPicture(part, *info, "con_btn_00");
        if (!DiruzorOrizivUtil::IsBannerValidTransition(&info->bannerList()))
            part.SetButtonEnableTouch(Btn::Btn00, false);
    }
    if (period) part.SetText(4, UtilEvent::GetPeriodStr_To(info->bannerList().endDt));
    part.SetLayerDisp("sw_set_m_event_bat_banner_01_con_btn_00", info);
    part.SetLayerDisp("sw_set_m_event_bat_banner_01_img_home_banner_waku", info && !period);
    part.SetLayerDisp("m_event_bat_obi_03_banner_01_img_m_event_bat_obi_03", period);
    part.SetLayerDisp("sw_set_m_event_bat_banner_01_con_txts_04", period);
}
void Res::InitAchieveButton() {
    auto& part = (*this)[Part::TL];
    int32_t cleared = 0, most = 0;
    Mgr::GetEventAchieveCount(cleared, most);
    auto* info = Mgr::GetBannerInfo(Mgr::eBannerId::Achieve);
    if (info) SetBannerPicture(part, *info, "con_btn_01");
    part.SetText(3, ToText(cleared) + "/" + ToText(most));
    for (const char* layer : {"con_btn_01", "img_home_banner_waku_02", "con_txts_03"})
        part.SetLayerDisp(std::string("sw_set_m_event_bat_banner_01_") + layer, info);
}

// --- The screen

void DiruzorOrizivTopMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::BATTING);
    auto menu = MenuCreate<Menu>();
    menu->OnExit = m_OnExit;
    menu->m_Stack = this;
}
void Menu::ResInsert() {
    m_Res = ResCreate<Res>();
    MenuHomeBase::ResInsert();
}
void Menu::FormInsert() {
    HomeResource::Instance()->SetInOutAnime(true);
    for (Part part : {Part::TR, Part::TL, Part::CC})
        (*m_Res)[part].AfterClick(Late(this, [this, part](eUiBtnType type) { OnButton(part, type); }));
    Req(&Menu::md_Init);
}
void Menu::SetActive(bool active) {
    if (m_Res && m_Res->IsThere()) m_Res->SetTouch(active);
}

void Menu::md_Init(int32_t act) {
    if (act != ActMode::ACT_EXEC || !SceneHome::IsSeen()) return;
    m_Res->SetupAll();
    if (Mgr::CheckNewOpenBattingId(m_NewOpenBattingId)) return Req(&Menu::md_NewOpen);
    m_OpenPlayTutorialFlag = Mgr::IsEventFirstTransition();
    m_OpenPlayTutorialFlag ? Req(&Menu::md_EventInfoWindow) : Wait();
}
void Menu::md_NewOpen(int32_t act) {
    if (act != ActMode::ACT_EXEC || m_NewOpenBattingId == 0 || !DiruzorOrizivUtil::IsGameUiDialogReady()) return;
    const std::string name = Mgr::GetCourseName(Mgr::GetBattingInfoList(m_NewOpenBattingId));
    Mgr::ClearNewOpen(std::exchange(m_NewOpenBattingId, 0));
    Ask({.text = ComMes(common_CourseOpened, {name}), .buttons = eAsk::OK}, this, [this](eUiBtnType) { Wait(); });
}
// Pictures of the event; on the first visit those of the game follow.
void Menu::md_EventInfoWindow(int32_t act) {
    if (act == ActMode::ACT_INIT) {
        std::vector<std::string> pictures;
        for (int32_t id : Mgr::EventImageIdList())
            pictures.push_back(ImageNameExtension::Name(ImageName::Event::eFormat::Tutorial, id));
        if (!pictures.empty()) UtilEvent::ShowTutorialWindow(pictures);
    } else if (act == ActMode::ACT_EXEC && !UtilEvent::IsTutorialWindowExist()) {
        std::exchange(m_OpenPlayTutorialFlag, false) ? DiruzorOrizivUtil::OpenPlayTutorialWindow() : Wait();
    }
}
void Menu::md_GuildLock(int32_t act) {
    if (act == ActMode::ACT_INIT)
        Ask({.text = ComMes(common_GuildBattleNotYet), .buttons = eAsk::OK}, this, [this](eUiBtnType) { Wait(); });
}
void Menu::md_FadeOut(int32_t act) {
    if (act == ActMode::ACT_INIT) {
        m_Res->MoveOut();
        HomeResource::Instance()->SetInOutAnime(false);
        m_ChatHidden.Set(true);
    } else if (act == ActMode::ACT_EXEC && m_Stack && !m_Res->IsMoving()) {
        if (OnExit) OnExit(m_SelectBattingId);
        MenuMan::MenuStackPop(std::exchange(m_Stack, nullptr));
    }
}

// --- Its buttons

void Menu::OnButton(eUiObj part, eUiBtnType type) {
    if (!m_WaitModeFlag || SceneHome::IsTransition()) return;
    if (part == Part::CC) return OnCourseSelect(type - Btn::Btn00);
    if (part == Part::TL) return OnBanner(type == Btn::Btn00 ? Mgr::eBannerId::Banner : Mgr::eBannerId::Achieve);
    if (type == Btn::Btn01) return Req(&Menu::md_EventInfoWindow);
    MenuMan::MenuStackPush(New<DiruzorOrizivRewardListMenuStack>());
}
void Menu::OnCourseSelect(int32_t idx) {
    auto* course = Mgr::GetBattingInfoListByIdx(idx);
    if (!course) return;
    DiruzorOrizivSound::PlaySe(DiruzorOrizivSound::DEC);
    m_SelectBattingId = course->battingId;
    Req(&Menu::md_Confirm);
    MenuMan::MenuStackPush(New<DiruzorOrizivPracticeStartConfirmMenuStack>(
        m_SelectBattingId, Late(this, [this](bool start) { start ? Req(&Menu::md_FadeOut) : Wait(); })));
}
void Menu::OnBanner(int32_t idx) {
    using Mission = MenuMission2Types::sMissionTransitionArgument;
    auto* info = Mgr::GetBannerInfo(idx);
    if (!info || !DiruzorOrizivUtil::IsBannerValidTransition(&info->bannerList())) return;
    const auto& banner = info->bannerList();
    if (idx == Mgr::eBannerId::Banner && banner.tranType == Tran::SCENE_GUILD && !GameUser::m_GuildFlag)
        return Req(&Menu::md_GuildLock);
    const auto leave = Late(this, [this] { Req(&Menu::md_Exit); });
    if (idx == Mgr::eBannerId::Banner || banner.tranType != Tran::SCENE_ACHIEVEMENT)
        return UtilGame::BannerTransition(banner, leave);
    SceneHome::Transition(Tab::SCENE_MISSION, New<Mission>(MissionLayoutFormTypes::eBtnTab::MANAGEMENT_EVENT_01));
    leave();
}
