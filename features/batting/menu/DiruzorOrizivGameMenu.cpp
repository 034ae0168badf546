#include "features/batting/menu/DiruzorOrizivGameMenu.h"

#include <algorithm>

#include "data/messages/GameMessage.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "engine/device/Device.h"
#include "features/batting/DiruzorOrizivSound.h"
#include "features/batting/DiruzorOrizivTestMain.h"
#include "features/batting/stage/DiruzorOrizivInput.h"
#include "features/events/UtilEvent.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "story/MenuTutoPictureStack.h"
#include "ui/Ask.h"
#include "ui/DiruzorOrizivUtil.h"

using Menu = DiruzorOrizivGameMenu;
using Res = DiruzorOrizivGameRes;
using Mgr = DiruzorOrizivMgr;
using Btn = eUiBtnType_;
using Part = Res::eUiObj;
using Sound = DiruzorOrizivSound;

// --- The layouts

namespace {
constexpr auto NO_CANVAS = GameUiObject::eCanvasType::NONE;
constexpr PartRow ROWS[] = {
    {"m_event_bat/root_m_event_bat_play_tr", "root_m_event_bat_play_tr_set_m_event_bat_count", NO_CANVAS},
    {"m_event_bat/root_m_event_bat_play_tl", "root_m_event_bat_play_br_con_btn_00", NO_CANVAS},
    {"m_event_bat/root_m_event_bat_play_bl", "root_m_event_bat_play_bl_set_m_event_bat_trn", NO_CANVAS},
    {"m_event_bat/root_m_event_bat_play_cc", nullptr, NO_CANVAS},
    {"m_event_bat/sub_m_event_bat_foul", "sub_m_event_bat_foul_img_m_event_bat_judge_06", NO_CANVAS},
    {"m_event_bat/sub_m_event_bat_exc", "sub_m_event_bat_exc_img_m_event_bat_judge_05_a", NO_CANVAS},
    {"m_event_bat/sub_m_event_bat_good", "sub_m_event_bat_good_img_m_event_bat_judge_04_a", NO_CANVAS},
    {"m_event_bat/sub_m_event_bat_clear", "sub_m_event_bat_clear_img_m_event_bat_judge_03_a_01", NO_CANVAS},
    {"m_event_bat/sub_m_event_bat_str", "sub_m_event_bat_str_img_m_event_bat_judge_02", NO_CANVAS},
    {"m_event_bat/sub_m_event_bat_out", "sub_m_event_bat_out_img_m_event_bat_judge_01", NO_CANVAS},
    {"m_event_bat/sub_m_event_bat_speed", "sub_m_event_bat_speed_set_m_event_bat_speed", NO_CANVAS}};
const char* LayerOf(int32_t message_id) { return ROWS[Part::Max + message_id].way; }
}  // namespace

Res::DiruzorOrizivGameRes() : PartsRes(ROWS) {}
void Res::ContInit() {
    PartsRes::ContInit();
    auto& counts = (*this)[Part::TR];
    counts.SetText(0, ComMes(common_DiruzorOriziv_Game_BallNum)),
        counts.SetText(1, ComMes(common_DiruzorOriziv_Game_ClearNum)),
        counts.SetText(3, ComMes(common_DiruzorOriziv_Game_HomeRunUnit));
    counts.SetText(
        4, ComMes(common_DiruzorOriziv_Course, {Mgr::GetCourseName(Mgr::GetBattingInfoList(Mgr::PlayBattingId()))}));
    counts.SetTextureSlice("img_m_event_bat_mode_label_01",
                           "img_m_event_bat_mode_label_0" + ToText(Mgr::GetPlayCourseLevel() + 1));
    SetHomeRunNum(0, 0);
    (*this)[Part::BL].SetLayerDisp("root_m_event_bat_play_bl_set_m_event_bat_trn", Mgr::IsPracticeMode());
    for (int32_t i = 0; i < eUiMessage::Max; ++i) {
        const std::string file = ROWS[Part::Max + i].file;
        (*this)[Part::CC].SetAddView(&Message(i), file.substr(file.find('/') + 1));
        Message(i).SetActive(true);
    }
}
void Res::FadeIn() {
    for (int32_t part = 0; part < Part::Max; ++part) (*this)[static_cast<size_t>(part)].SetCanvasType(eCanvasType::UI);
    for (auto part : {Part::TR, Part::TL, Part::BL}) (*this)[part].SetInOutAnimInReq();
}

// Those that are left stand at the end.
void Res::SetRemainBallNum(int32_t ball_num) {
    for (int32_t i = 1; i <= DISP_BALL_MAX; ++i)
        (*this)[Part::TR].SetTextureSlice(
            "img_m_event_bat_icon_ball_on_" + ToTextPadded(i, 2),
            i > DISP_BALL_MAX - ball_num ? "img_m_event_bat_icon_ball_on" : "img_m_event_bat_icon_ball_off");
}
void Res::SetHomeRunNum(int32_t homerun_num, int32_t clear_homerun_num) {
    (*this)[Part::TR].SetText(2, ComMes(homerun_num < clear_homerun_num ? common_DiruzorOriziv_Game_HomeRunNum
                                                                        : common_DiruzorOriziv_Game_HomeRunNum_Pass,
                                        {homerun_num, clear_homerun_num}));
}
// Each ball says it anew, and a finger may be on the button.
void Res::SetPauseButtonEnable(bool flg) {
    if (std::exchange(m_PauseButtonEnable, flg) != flg) (*this)[Part::TL].SetButtonForceOff(Btn::Btn00, flg);
}

void Res::PlayMessage(int32_t message_id, float wait_sec) {
    m_PlayMessageWaitSecBuf[static_cast<size_t>(message_id)] = wait_sec;
    Message(message_id).SetSibilingLayerAnime(LayerOf(message_id), "s_00", "e_00", false, {},
                                              Late(this, [this, message_id] {
                                                  if (m_PlayMessageWaitSecBuf[static_cast<size_t>(message_id)] > 0)
                                                      Message(message_id).SetSibilingLayerAnime(LayerOf(message_id), "s_01",
                                                                                                "e_01", true);
                                              }));
}
void Res::PlaySpeed(const std::string& speed_mes, float wait_sec) {
    PlayMessage(eUiMessage::Speed, wait_sec);
    Message(eUiMessage::Speed).SetText(0, speed_mes);
}
void Res::Update() {
    for (int32_t i = 0; i < eUiMessage::Max; ++i) {
        float& rest = m_PlayMessageWaitSecBuf[static_cast<size_t>(i)];
        if (rest > 0 && (rest -= GameUpdate::GetFrameSec()) <= 0)
            Message(i).SetSibilingLayerAnime(LayerOf(i), "s_02", "e_02", false);
    }
}

// --- The game

void DiruzorOrizivGameMenuStack::MenuInsert() {
    auto menu = MenuCreate<Menu>();
    menu->OnGameEnd = m_OnGameEnd;
    menu->m_Stack = this;
}
void Menu::ResInsert() {
    m_Res = ResCreate<Res>();
    MenuHomeBase::ResInsert();
}
void Menu::ContMain() {
    constexpr float DISPLAY_COMES = 2;
    DiruzorOrizivScreen::ContMain();
    if (!m_Res || !m_Res->IsThere()) return;
    m_Res->Update();
    if (m_FadeInWaitCnt < 0 || (m_FadeInWaitCnt += GameUpdate::GetFrameSec()) < DISPLAY_COMES) return;
    m_Res->FadeIn();
    m_FadeInWaitCnt = -1;
}

void Menu::md_Init(int32_t act) {
    if (act != ActMode::ACT_EXEC) return;
    m_FadeInWaitCnt = 0;
    m_BackKey.Set(Late(this, &Menu::ReqPause));
    (*m_Res)[Part::TL].AfterClick(Late(this, &Menu::ReqPause));
    DiruzorOrizivUIGame::SetGameInputActive(true);
    BindGame();
    Mgr::GameMain()->ReqStartGame(Mgr::PlayCourseId(), Mgr::GetBattingInfoList(Mgr::PlayBattingId()));
    m_SePlayAmb = Sound::PlaySeLoop(Sound::AMB);
    Sound::SetBgmDuckingRate(0.5f);
    Req(&Menu::md_Play);
}
void Menu::BindGame() {
    using Message = Res::eUiMessage;
    constexpr float MESSAGE = 1.5f, SPEED = 2;
    auto& game = *Mgr::GameMain();
    game.OnSetRemainBallNum = Late(this, [this](int32_t balls) { m_Res->SetRemainBallNum(balls); });
    game.OnSetHomeRunNum = Late(this, [this](int32_t homeRuns, int32_t clear) { m_Res->SetHomeRunNum(homeRuns, clear); });
    game.OnGameEnd = Late(this, [this](int32_t homeRuns, int32_t twoBreaks) {
        if (m_WaitModeFlag) End(false, homeRuns, twoBreaks);
    });
    game.OnPlayMessage = Late(this, [this](int32_t msg_idx) {
        constexpr Message PARTS[] = {Message::Good,   Message::Excellent, Message::Foul,
                                     Message::Strike, Message::Clear,     Message::Out};
        m_Res->PlayMessage(PARTS[msg_idx], MESSAGE);
    });
    game.OnPlaySpeed = Late(this, [this](const std::string& text) { m_Res->PlaySpeed(text, SPEED); });
    game.OnSetPauseButtonEnable = Late(this, [this](bool flg) {
        if (!flg) m_PauseInputFlag = false;
        if (!m_PauseInputFlag) m_Res->SetPauseButtonEnable(flg);
    });
}

// Nothing moves that the player cannot see.
void Menu::md_Play(int32_t act) {
    md_Wait(act);
    if (act != ActMode::ACT_EXEC) return;
    if (Application::IsPaused() || GameUpdate::IsAccessRetry || GameUiDialogMain::Instance()->GetDialogOpen())
        ReqPause();
    if (Mgr::GameMain()->IsPaused()) Req(&Menu::md_Pause);
}

void Menu::End(bool quit_flag, int32_t homerun_num, int32_t two_break_num) {
    if (!m_Stack) return;
    if (OnGameEnd) OnGameEnd(quit_flag, homerun_num, two_break_num);
    MenuMan::MenuStackPop(std::exchange(m_Stack, nullptr));
}
void Menu::ContRelease() {
    m_BackKey.Clear();
    Sound::StopSeLoop(std::exchange(m_SePlayAmb, {}));
    Sound::SetBgmDuckingRate(1);
    DiruzorOrizivUIGame::SetGameInputActive(false);
    auto* game = Mgr::GameMain();
    if (!game) return;
    game->OnSetRemainBallNum = nullptr, game->OnSetHomeRunNum = nullptr, game->OnGameEnd = nullptr;
    game->OnPlayMessage = nullptr, game->OnPlaySpeed = nullptr, game->OnSetPauseButtonEnable = nullptr;
}

// --- Pause

void Menu::ReqPause() {
    if (!m_WaitModeFlag || std::exchange(m_PauseInputFlag, true)) return;
    m_Res->SetPauseButtonEnable(false);
    Mgr::GameMain()->ReqPause(true);
}
void Menu::md_Pause(int32_t act) {
    if (act == ActMode::ACT_INIT) {
        m_ReqQuitGame = false;
        MenuMan::MenuStackPush(New<MenuTutoPictureStack>(
            DiruzorOrizivUtil::GetPlayTutorialImageList(), ComMes(common_DiruzorOriziv_Game_Return),
            ComMes(common_DiruzorOriziv_Game_Quit), Late(this, &Menu::onClick_PauseExit)));
    } else if (act == ActMode::ACT_EXEC && !UtilEvent::IsTutorialWindowExist()) {
        if (!m_ReqQuitGame) return Req(&Menu::md_PauseEnd);
        Mgr::GameMain()->ReqQuitGame();
        End(true, 0, 0);
    }
}
// Whether the window closes. Who gives a challenge up is asked once more.
bool Menu::onClick_PauseExit(int32_t btn_idx) {
    if (btn_idx == 0) return true;
    if (Mgr::IsPracticeMode()) return m_ReqQuitGame = true;
    Ask({.text = ComMes(common_DiruzorOriziv_Game_QuitConfirm)}, this, [this](eUiBtnType answer) {
        auto stack = MenuMan::FindStackType<MenuTutoPictureStack>();
        auto pictures = stack ? stack->MenuFind<TutoPictureLayoutMenu>() : nullptr;
        if (answer != Btn::Yes || !pictures) return;
        m_ReqQuitGame = true;
        pictures->Close();
    });
    return false;
}
void Menu::md_PauseEnd(int32_t act) {
    if (act == ActMode::ACT_INIT) {
        Mgr::GameMain()->ReqPause(false);
    } else if (act == ActMode::ACT_EXIT) {
        m_PauseInputFlag = false;
        m_Res->SetPauseButtonEnable(true);
    } else if (!Mgr::GameMain()->IsPaused()) {
        Req(&Menu::md_Play);
    }
}
