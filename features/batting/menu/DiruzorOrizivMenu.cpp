#include "features/batting/menu/DiruzorOrizivMenu.h"

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameUser.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "features/batting/DiruzorOrizivTestMain.h"
#include "features/batting/menu/DiruzorOrizivWindows.h"
#include "features/events/ImageName.h"
#include "features/events/UtilEvent.h"
#include "features/missions/MenuMission2Types.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "net/ApplyReply.h"
#include "net/AskServer.h"
#include "net/LegionComBase.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "story/MenuTutoPictureStack.h"
#include "ui/Ask.h"
#include "ui/DiruzorOrizivUtil.h"
#include "ui/GameUiDialogMain.h"
#include "ui/home/HomeUtil.h"

using Menu = DiruzorOrizivMenu;
using Res = DiruzorOrizivRes;
using Btn = eUiBtnType_;
using Tab = SceneHome::SceneTab;
using Define = DiruzorOrizivDefine;

namespace {
constexpr int32_t VOICE_ID = 3, BANNER = 9, ACHIEVE = 10;
constexpr size_t SPEED = 6;
constexpr const char* MESSAGES[] = {"good", "exc", "foul", "str", "clear", "out", "speed"};
std::string MessageLayer(size_t part) { return std::string("sub_m_event_bat_") + MESSAGES[part]; }

class StartBattingCom : public CommandCom<NetBattingStartBatting> {
public:
    static constexpr int32_t EVENT_CLOSED = -22601;
    explicit StartBattingCom(int32_t battingId) : CommandCom({.battingId = battingId}, {EVENT_CLOSED}) {}
    Ptr<LegionAccessBase> CreateAccessBase() override {
        auto access = CommandCom::CreateAccessBase();
        access->m_EnableCommonErrorDialogFlag = false;  // the screen says it in its own words
        return access;
    }
};
}  // namespace

// --- The layouts

const std::array<PartRow, Res::eUI::NUM> Res::ROWS{
    {{"m_event_bat/root_m_event_bat_top_tr", "root_m_event_bat_top_tr_con_btn_00"},
     {"m_event_bat/root_m_event_bat_top_tl", "root_m_event_bat_top_tl_set_m_event_bat_ticket"},
     {"m_event_bat/root_m_event_bat_top_cc", "root_m_event_bat_top_cc_set_m_event_bat_mode_panel"},
     {"m_event_bat/root_m_event_bat_play_tr", "root_m_event_bat_play_tr_set_m_event_bat_count"},
     {"m_event_bat/root_m_event_bat_play_tl", "root_m_event_bat_play_br_con_btn_00"},
     {"m_event_bat/root_m_event_bat_play_bl", "root_m_event_bat_play_bl_set_m_event_bat_trn"},
     {"m_event_bat/root_m_event_bat_play_cc"},
     {"m_event_bat/root_m_event_bat_input"}}};

void Res::ContLoad() {
    auto* sound = GameSound::Instance();
    sound->LoadAcb(GameSound::AcbType::EVENT, GameSound::SoundCategory::EVENT);
    sound->LoadVoice("gv_morwick", VOICE_ID);
    PartsRes::ContLoad();
    for (auto& item : m_Items) item.Load();
    m_Loading = m_PanelImageBuf.size();
    for (size_t i = 0; i < m_PanelImageBuf.size(); ++i)
        ComImageLoad::SetRequest("res_mtrl_batting_panel_hr_" + ToTextPadded(static_cast<int32_t>(i), 2) + "_" +
                                     ToTextPadded(m_PanelImage, 8) + ".png",
                                 Late(this, [this, i](const TexturePtr& image) {
                                     m_PanelImageBuf[i] = image;
                                     --m_Loading;
                                 }));
}
bool Res::IsResReady() {
    return PartsRes::IsResReady() && m_Loading == 0 && m_Items[0].IsReady() && m_Items[1].IsReady() &&
           GameSound::Instance()->IsReadyAcb(GameSound::AcbType::EVENT);
}
void Res::Destroy() {
    PartsRes::Destroy();
    for (auto& item : m_Items) item.Release();
    GameSound::Instance()->UnloadVoiceFile(VOICE_ID);
    GameSound::Instance()->UnloadAcb(GameSound::AcbType::EVENT);
}

// --- The way in

void Menu::ComInsert() {
    auto com = ComCreate<CommandCom<NetBattingGetBattingInfo>>();
    com->onSucceeded = [this](auto& reply) { m_Info = reply; };
    MenuHomeBase::ComInsert();
}
void Menu::ResInsert() {
    const auto* course = m_Info.battingList.empty() || m_Info.battingList[0].battingInfoList.empty()
                             ? nullptr
                             : &m_Info.battingList[0].battingInfoList[0];
    m_Res = New<DiruzorOrizivRes>(course && course->backImageId > 0 ? course->backImageId : 1);
    ResAdd(m_Res);
    MenuHomeBase::ResInsert();
}

void Menu::ContMain() {
    if (m_Step == eStep::INIT) return Begin();
    if (m_Step == eStep::CLOSED && DiruzorOrizivUtil::OpenEventClosedDialog()) m_Step = eStep::WAIT;
    if (m_Step == eStep::GAME || m_Step == eStep::PAUSE) ContGame();
}

void Menu::Begin() {
    if (m_Info.battingList.empty()) {
        m_Res->SetDispActive(false);
        if (HomeUtil::UncoverScreen()) m_Step = eStep::CLOSED;
        return;
    }
    auto* mgr = DiruzorOrizivMgr::Create(m_Info.battingList, m_Res->m_PanelImageBuf);
    if (!mgr->GameMain())
        return GameSceneBase::SetErrorPage(
            -5, GameTextData::GetTextData(GameTextData::eTextNo::TITLE_DIALOG_ERROR_DATALOAD));
    if (m_FirstVisit || !HomeUtil::UncoverScreen()) return;
    BindButtons();
    BindGame();
    m_FirstVisit = m_Info.battingList[0].firstTransitionFlg != 0;
    Show(false);
    Arrive();
}

void Menu::Show(bool game) {
    for (size_t i = 0; i < eUI::NUM; ++i) {
        const bool shown = (i >= eUI::PLAY_TR) == game;
        (*m_Res)[i].SetActive(shown);
        if (shown) (*m_Res)[i].SetInOutAnimInReq();
    }
    if (auto* header = HomeResource::Instance()) header->SetEnable(!game);
    if (auto* bar = HomeBottomButton::Instance()) bar->SetChatLayoutVisible(!game);
    if (game) return;
    SetupTop();
    GameSound::Instance()->PlayBgm(eBgm::BATTING_DEF);
}

// What is new is told of first.
void Menu::Arrive() {
    auto* mgr = DiruzorOrizivMgr::Instance();
    m_Step = eStep::TOP;
    if (auto* course = DiruzorOrizivMgr::GetBattingInfoList(mgr->TakeNewOpenBattingId())) {
        auto* param = DiruzorOrizivMgr::GetCourseParam(course);
        return Tell(ComMes(2243, {param ? param->m_CourseName : course->battingName}));
    }
    if (std::exchange(m_FirstVisit, false)) DiruzorOrizivUtil::OpenPlayTutorialWindow();
}

void Menu::ContRelease() {
    m_BackKey.Clear();
    auto* sound = GameSound::Instance();
    sound->StopSeLoop(std::exchange(m_SePlayAmb, {}));
    sound->SetDuckingRate(1);
    if (m_Step == eStep::GAME || m_Step == eStep::PAUSE) {
        if (auto* header = HomeResource::Instance()) header->SetEnable(true);
        if (auto* bar = HomeBottomButton::Instance()) bar->SetChatLayoutVisible(true);
    }
    DiruzorOrizivMgr::Delete();
    MenuHomeBase::ContRelease();
}

// --- The courses

void Menu::SetupTop() {
    constexpr int64_t MOST = 99999;
    auto &courses = Ui(eUI::TOP_CC), &items = Ui(eUI::TOP_TL), &right = Ui(eUI::TOP_TR);
    const auto& event = DiruzorOrizivMgr::Instance()->Event();
    for (int32_t i = 0; i < Define::COURSE_MAX; ++i) {
        auto* course = DiruzorOrizivMgr::GetBattingInfoListByIdx(i);
        auto* param = DiruzorOrizivMgr::GetCourseParam(course);
        const bool open = DiruzorOrizivMgr::IsOpen(course);
        const std::string letter(1, static_cast<char>('a' + i));
        courses.SetText(i, param ? param->m_CourseName : "");
        courses.SetButtonForceOff(static_cast<eUiBtnType>(Btn::Btn00 + i), open);
        courses.SetImageDisp("img_m_event_bat_tape_01_" + letter, !open);
        courses.SetLayerDisp("sw_set_m_event_bat_mode_panel_anim_m_event_bat_huki_free_" + letter,
                             open && course->firstFlg != 0);
    }
    if (auto* first = DiruzorOrizivMgr::GetBattingInfoListByIdx(0)) {
        const int64_t points = GameUser::GetOwnerItemNumFromDbId(first->getItemId);
        m_Res->m_Items[0].Show(eRewardKind::ITEM, first->useItemId);
        m_Res->m_Items[1].Show(eRewardKind::ITEM, first->getItemId);
        items.SetText(0, GameUser::GetHaveNumText(first->useItemId));
        items.SetText(1, ComMes(2240, {UtilGame::GetNumberMsgComma(std::min(points, MOST))}));
    }
    items.SetText(3, ToText(event.achieveClearCount + event.achieveRewardCount) + "/" + ToText(event.achieveCount));
    items.SetText(4, UtilEvent::GetPeriodStr_To(event.endDt));
    right.SetBtnText(Btn::Btn00, ComMes(2242));
}

void Menu::BindButtons() {
    const char* places[] = {"res_card_item_00", "res_card_item_01"};
    for (size_t i = 0; i < m_Res->m_Items.size(); ++i) m_Res->m_Items[i].AddTo(Ui(eUI::TOP_TL), places[i]);
    for (eUI part : {eUI::TOP_TR, eUI::TOP_TL, eUI::TOP_CC})
        Ui(part).SetButtonCallbackAll({},
                                      Late(this,
                                           [this, part](eUiBtnType type) {
                                               if (m_Step != eStep::TOP || SceneHome::IsTransition()) return;
                                               if (part == eUI::TOP_CC) return SelectCourse(type - Btn::Btn00);
                                               if (part == eUI::TOP_TL)
                                                   return OpenBanner(type == Btn::Btn00 ? BANNER : ACHIEVE);
                                               type == Btn::Btn00 ? DiruzorOrizivWindows::OpenRewardList()
                                                                  : DiruzorOrizivUtil::OpenPlayTutorialWindow();
                                           }),
                                      {});
    for (const auto& banner : m_Info.bannerList) {
        if (banner.displayFlg != BANNER && banner.displayFlg != ACHIEVE) continue;
        const std::string button = banner.displayFlg == BANNER ? "con_btn_00" : "con_btn_01";
        ComImageLoad::SetRequest(banner.imageFileName, Late(this, [this, button](const TexturePtr& image) {
                                     if (image && m_Res->IsThere())
                                         Ui(eUI::TOP_TL).SetTextureChange("layer", image, "btn", button);
                                 }));
    }
}

void Menu::OpenBanner(int32_t displayFlg) {
    using Mission = MenuMission2Types::sMissionTransitionArgument;
    if (displayFlg == ACHIEVE)
        return SceneHome::Transition(Tab::SCENE_MISSION,
                                     New<Mission>(MissionLayoutFormTypes::eBtnTab::MANAGEMENT_EVENT_01));
    for (const auto& banner : m_Info.bannerList)
        if (banner.displayFlg == displayFlg && DiruzorOrizivUtil::IsBannerValidTransition(&banner))
            return UtilGame::BannerTransition(banner);
}

void Menu::SelectCourse(int32_t index) {
    auto* course = DiruzorOrizivMgr::GetBattingInfoListByIdx(index);
    if (!DiruzorOrizivMgr::IsOpen(course)) return;
    GameSound::Instance()->PlaySe(GameSound::AcbType::EVENT, "009_mng_batting_dec");
    DiruzorOrizivMgr::Instance()->m_PlayBattingId = course->battingId;
    DiruzorOrizivWindows::OpenPracticeStartConfirm(*course, Late(this, [this](eUiBtnType button) {
        if (button == DiruzorOrizivWindows::CHALLENGE) StartChallenge();
        if (button == DiruzorOrizivWindows::PRACTICE) StartGame(true);
    }));
}

// --- Tickets

// Once more: the ticket is asked for.
void Menu::AskChallenge() {
    auto* course = DiruzorOrizivMgr::Instance()->PlayCourse();
    auto* param = DiruzorOrizivMgr::GetCourseParam(course);
    const std::string name = param ? param->m_CourseName : "";
    const DiruzorOrizivTicketInfo tickets(course);
    const auto& items = tickets.m_ItemInfoList;
    const int32_t use = tickets.GetUseItemIdx();
    const auto answered = [this](eUiBtnType answer) { answer == Btn::Yes ? StartChallenge() : BackToTop(); };
    if (course && course->firstFlg != 0)
        return Ask(
            {.text = ComMes(2245, {name, items.empty() ? "" : items[static_cast<size_t>(std::max(use, 0))].item_name})},
            this, answered);
    if (use >= 0) {
        const auto& item = items[static_cast<size_t>(use)];
        return Ask(
            [&](auto& dialog) {
                dialog.SetDispDialogUse(eRewardKind::ITEM, item.item_id, item.use_num,
                                        ComMes(2244, {item.item_name, item.use_num, name}), "", "");
            },
            this, answered);
    }
    const std::string missing =
        items.size() > 1 ? ComMes(2247, {items[0].item_name, items[0].use_num, items[1].item_name, items[1].use_num})
        : items.empty()  ? ComMes(2271)
                         : ComMes(2246, {items[0].item_name, items[0].use_num});
    Ask({.text = missing, .buttons = eAsk::OK}, this, [this](eUiBtnType) { BackToTop(); });
}

void Menu::StartChallenge() {
    m_Step = eStep::WAIT;
    auto com = New<StartBattingCom>(DiruzorOrizivMgr::Instance()->m_PlayBattingId);
    com->onSucceeded = Late(this, [this](auto& reply) {
        ApplyReply(reply);
        StartGame(false);
    });
    com->onFailed = Late(this, [this] { m_Step = eStep::CLOSED; });
    ComAdd(com);
}

// --- A game

void Menu::StartGame(bool practice) {
    auto* mgr = DiruzorOrizivMgr::Instance();
    auto* course = mgr->PlayCourse();
    auto* param = DiruzorOrizivMgr::GetCourseParam(course);
    mgr->m_IsPracticeMode = practice;
    m_PauseInput = m_QuitGame = false;
    Show(true);
    Ui(eUI::PLAY_BL).SetActive(practice);
    auto& counts = Ui(eUI::PLAY_TR);
    counts.SetText(0, ComMes(2250)), counts.SetText(1, ComMes(2251)), counts.SetText(3, ComMes(2254));
    counts.SetText(4, ComMes(2241, {param->m_CourseName}));
    counts.SetTextureSlice("img_m_event_bat_mode_label_01",
                           "img_m_event_bat_mode_label_0" + ToText(mgr->GetPlayCourseLevel() + 1));
    mgr->GameMain()->ReqInitGame();
    mgr->GameMain()->ReqStartGame(param, course->clearHrNum);
    auto* sound = GameSound::Instance();
    m_SePlayAmb = sound->PlaySeLoop(GameSound::AcbType::EVENT, "017_mng_batting_amb");
    sound->SetDuckingRate(0.5f);
    m_BackKey.Set(Late(this, &Menu::ReqPause));
    m_Step = eStep::GAME;
}

void Menu::BindGame() {
    auto& game = *DiruzorOrizivMgr::Instance()->GameMain();
    game.OnSetRemainBallNum = Late(this, &Menu::SetRemainBallNum);
    game.OnSetHomeRunNum = Late(this, [this](int32_t homeRuns, int32_t clear) {
        Ui(eUI::PLAY_TR).SetText(2, ComMes(homeRuns < clear ? 2252 : 2253, {homeRuns, clear}));
    });
    game.OnPlayMessage = Late(this, [this](Define::eGameMessage message) { ShowMessage(message, 1.5f); });
    game.OnPlaySpeed = Late(this, [this](const std::string& text) {
        Ui(eUI::PLAY_CC).SetText(0, text);
        ShowMessage(SPEED, 2);
    });
    game.OnSetPauseButtonEnable = Late(this, [this](bool on) { SetPauseButtonEnable(on && !m_PauseInput); });
    game.OnGameEnd = Late(this, &Menu::GameEnd);
    Ui(eUI::PLAY_TL).SetButtonCallbackAll({}, Late(this, &Menu::ReqPause), {});
    auto* trigger = DiruzorOrizivUtil::NeedEventTrigger(
        DiruzorOrizivUtil::FindSceneObject(Ui(eUI::PLAY_INPUT).Root(), "Image_InpLow"));
    for (auto [event, on] : {std::pair{ePointerEvent::DOWN, true}, {ePointerEvent::UP, false}})
        DiruzorOrizivUtil::SetEventTriggerEntry(trigger, event, [on = on](const PointerData&) {
            if (auto* mgr = DiruzorOrizivMgr::Instance()) mgr->GameMain()->HoldBatting(on);
        });
}

void Menu::ContGame() {
    auto& game = *DiruzorOrizivMgr::Instance()->GameMain();
    for (size_t i = 0; i < m_MessageSec.size(); ++i) {
        if (m_MessageSec[i] <= 0 || (m_MessageSec[i] -= GameUpdate::GetFrameSec()) > 0) continue;
        Ui(eUI::PLAY_CC).SetLayerAnime(MessageLayer(i), "s_02", "e_02", false);
    }
    if (m_Step != eStep::GAME) return;
    if (GameUiDialogMain::Instance()->GetDialogOpen()) ReqPause();  // nothing moves that the player cannot see
    if (m_PauseInput && game.IsPaused()) OpenPause();
}
void Menu::ShowMessage(int32_t part, float seconds) {
    const auto which = static_cast<size_t>(part);
    m_MessageSec[which] = seconds;
    Ui(eUI::PLAY_CC).SetLayerAnime(MessageLayer(which), "s_00", "e_00", false);
}
void Menu::SetRemainBallNum(int32_t balls) {
    for (int32_t i = 1; i <= Define::GAME_BALL_MAX; ++i)
        Ui(eUI::PLAY_TR)
            .SetTextureSlice(
                "img_m_event_bat_icon_ball_on_" + ToTextPadded(i, 2),
                i > Define::GAME_BALL_MAX - balls ? "img_m_event_bat_icon_ball_on" : "img_m_event_bat_icon_ball_off");
}

// --- Pause

void Menu::SetPauseButtonEnable(bool on) { Ui(eUI::PLAY_TL).SetButtonForceOff(Btn::Btn00, on); }
void Menu::ReqPause() {
    if (m_Step != eStep::GAME || std::exchange(m_PauseInput, true)) return;
    SetPauseButtonEnable(false);
    DiruzorOrizivMgr::Instance()->GameMain()->ReqPause(true);
}
void Menu::OpenPause() {
    m_Step = eStep::PAUSE;
    MenuMan::MenuStackPush(New<MenuTutoPictureStack>(
        DiruzorOrizivUtil::GetPlayTutorialImageList(), ComMes(2257), ComMes(2258),
        [menu = Ref<Menu>(this)](int32_t button) { return !menu || menu->PauseAnswered(button); }));
}
bool Menu::PauseAnswered(int32_t button) {
    auto* mgr = DiruzorOrizivMgr::Instance();
    const auto quit = [this, mgr] {
        mgr->GameMain()->ReqQuitGame();
        BackToTop();
    };
    if (button != 0 && !mgr->m_IsPracticeMode) {
        Ask({.text = ComMes(2259)}, this, [quit](eUiBtnType answer) {
            if (answer != Btn::Yes) return;
            if (auto stack = MenuMan::FindStackType<MenuTutoPictureStack>()) MenuMan::MenuStackPop(stack);
            quit();
        });
        return false;
    }
    mgr->GameMain()->ReqPause(false);
    m_PauseInput = false, m_Step = eStep::GAME;
    SetPauseButtonEnable(true);
    if (button != 0) quit();
    return true;
}

// --- After it

void Menu::GameEnd(int32_t homeRuns, int32_t twoBreaks) {
    auto* mgr = DiruzorOrizivMgr::Instance();
    m_Result = {homeRuns, twoBreaks};
    m_BackKey.Clear();
    m_Step = eStep::WAIT;
    GameSound::Instance()->StopSeLoop(std::exchange(m_SePlayAmb, {}));
    if (mgr->m_IsPracticeMode) return ShowResult(nullptr);
    AskServer<NetBattingEndBatting>({.battingId = mgr->m_PlayBattingId, .hrNum = homeRuns, .twoBreak = twoBreaks}, this,
                                    [this](const NetBattingEndBatting::DecodeData& reply) {
                                        ApplyReply(reply);
                                        DiruzorOrizivMgr::Instance()->UpdateBattingList(reply.battingList);
                                        ShowResult(&reply);
                                    });
}
void Menu::ShowResult(const NetBattingEndBatting::DecodeData* reply) {
    auto* mgr = DiruzorOrizivMgr::Instance();
    DiruzorOrizivWindows::OpenResult(m_Result.m_HomeRunNum, m_Result.m_TwoBreakNum, reply, !mgr->HasNewOpen(),
                                     Late(this, [this, mgr](eUiBtnType button) {
                                         if (button != DiruzorOrizivWindows::RETRY) return BackToTop();
                                         mgr->m_IsPracticeMode ? StartGame(true) : AskChallenge();
                                     }));
}
void Menu::BackToTop() {
    auto* sound = GameSound::Instance();
    sound->StopSeLoop(std::exchange(m_SePlayAmb, {}));
    sound->SetDuckingRate(1);
    m_BackKey.Clear();
    m_Step = eStep::WAIT;
    AskServer<NetBattingGetBattingInfo>({}, this, [this](const NetBattingGetBattingInfo::DecodeData& reply) {
        auto* mgr = DiruzorOrizivMgr::Instance();
        mgr->GameMain()->ReqEndGame();
        mgr->UpdateBattingList(reply.battingList);
        Show(false);
        if (reply.battingList.empty()) {
            m_Step = eStep::CLOSED;
            return;
        }
        Arrive();
    });
}
