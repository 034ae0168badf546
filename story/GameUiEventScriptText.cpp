#include "story/GameUiEventScriptText.h"

#include "data/messages/GameMessage.h"
#include "engine/base/Text.h"
#include "engine/canvas/ScrollArea.h"
#include "framework/layout/AbsoluteLayout.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "game/GameUpdate.h"
#include "story/GameEventScriptPlay.h"
#include "ui/UiMenuBase.h"

using eTextDisp = GameUiEventScriptMain::eTextDisp;

namespace {
const std::string SHAKE = "sw_anim_adv_mes_set_adv_mes", LOG = "root_adv_log_set_adv_log",
                  TAP = "root_adv_cc_con_btn_00";
constexpr int32_t MES_LOG_TITLE = 2361;

void ShowNewestLog(GameUiObject* log) {
    auto* scroll = log && log->UiBase() ? log->UiBase()->ScrollSp() : nullptr;
    if (scroll && scroll->m_scrollRect) scroll->m_scrollRect->SetVerticalPosition(0);
}
}  // namespace

GameUiEventScriptText::GameUiEventScriptText(GameUiEventScriptMain& main)
    : m_Main(main),
      m_MesDisp(New<ComMesDisp>()),
      m_EmphasisDisp(New<ComMesDisp>()),
      m_MesDisp_L(New<ComMesDisp>()),
      m_MesDisp_R(New<ComMesDisp>()) {}

void GameUiEventScriptText::WorkInit() {
    m_LogList.clear();
    m_MesDisp_L->InitDispStart("", 1);
    m_MesDisp_R->InitDispStart("", 1);
    m_UpdateMesShake = nullptr;
    m_InMessageClear = true;
}

void GameUiEventScriptText::Release() {
    if (auto log = std::exchange(m_UiLogBaseObject, nullptr)) log->SetRelease();
}

float GameUiEventScriptText::FrameSec() const { return GameUpdate::GetFrameSec() * m_Main.m_Controls.Ratio(); }

// --- Messages

void GameUiEventScriptText::SetMainWindowTextReq(int32_t, const std::string& name, const std::string& text,
                                                 const std::string& emphasis, int32_t speed, int32_t textObject) {
    m_MainWindowTextFg = true;
    m_CenterTextFg = false;
    m_DefSpeed = static_cast<float>(speed < 0 ? TEXT_SPEED_DEFAULT : speed);
    m_MesDisp->InitDispStart(text, m_DefSpeed);
    m_EmphasisDisp->InitDispStart(emphasis, m_DefSpeed);
    m_MesDisp->SetTextObjNo(textObject);
    if (auto* window = m_Main.Cockpit("BC")) window->SetText(eTextDisp::NAME, name);
}

void GameUiEventScriptText::SetCenterTextReq(const std::string& text, int32_t speed) {
    m_MainWindowTextFg = false;
    m_CenterTextFg = !text.empty();
    m_CurrentText = text;
    m_DefSpeed = static_cast<float>(speed < 0 ? TEXT_SPEED_DEFAULT : speed);
    m_MesDisp->InitDispStart(text, m_DefSpeed);
    GameUiObject* centre = m_Main.Cockpit("CC2");
    if (!centre) return;
    centre->SetLayerDisp("root_adv_cc2_band", !text.empty());
    if (text.empty()) centre->SetText(eTextDisp::CENTER_MES, "");
}

void GameUiEventScriptText::UpdateSpeed() {
    float speed = m_DefSpeed / m_Main.m_Controls.Ratio();
    if (!m_MesDisp->ChkTextFinish()) {
        m_MesDisp->ChangeDispSpeedFrm(speed);
        m_EmphasisDisp->ChangeDispSpeedFrm(speed);
    }
    for (auto& side : {m_MesDisp_L, m_MesDisp_R})
        if (!side->ChkTextFinish()) side->ChangeDispSpeedFrm(speed);
}

void GameUiEventScriptText::UpdateText() {
    GameUiObject *window = m_Main.Cockpit("BC"), *centre = m_Main.Cockpit("CC2");
    if (m_MainWindowTextFg && window) {
        int32_t object = m_MesDisp->TextObjNo();
        bool normal = object == eTextDisp::MESSAGE;
        window->SetText(normal ? eTextDisp::MESSAGE_LARGE : eTextDisp::MESSAGE, "");
        window->SetText(eTextDisp::MESSAGE_SUB, normal ? m_EmphasisDisp->GetTextMessage() : "");
        window->SetText(object, m_MesDisp->GetTextMessage());
    } else if (m_CenterTextFg && centre) {
        // What is still hidden keeps its place, so that the lines do not move; marks would make them longer.
        std::string text = m_MesDisp->GetTextMessage(true);
        int32_t whole = Units(m_CurrentText);
        if (Units(text) > whole) {
            text = TrimEnd(text);
            for (int32_t length = Units(text); length < whole; ++length) text += "　";
        }
        centre->SetText(eTextDisp::CENTER_MES, text);
    }
}

void GameUiEventScriptText::SetMainWindowTextAllReq() {
    for (auto& display : {m_MesDisp, m_MesDisp_L, m_MesDisp_R})
        if (!display->ChkTextFinish()) display->SetDispAll();
    if (m_MesShakeCount < 0) StopMesShake();
}

bool GameUiEventScriptText::ChkMainWindowTextFinish() {
    if (!m_MesDisp->ChkTextFinish()) return false;
    if (m_MesShakeCount < 0) StopMesShake();
    return m_MesDisp_L->ChkTextFinish() && m_MesDisp_R->ChkTextFinish();
}

void GameUiEventScriptText::SetMainWindowNextIconDisp(bool disp) {
    if (auto* icon = m_Main.Layer(GameUiEventScriptMain::eLayerList::MES_NEXT_ICON))
        icon->SetEnabled(disp && m_Main.m_Controls.IsBaseUiDisp());
}
void GameUiEventScriptText::SetNameBoardDisp(bool disp) {
    if (auto* board = m_Main.NameBoard()) board->SetEnabled(disp);
}

void GameUiEventScriptText::MessageWindowClear() {
    if (auto* window = m_Main.Cockpit("BC"))
        for (int32_t text = eTextDisp::NAME; text <= eTextDisp::MESSAGE_LARGE; ++text) window->SetText(text, "");
    SetNameBoardDisp(false);
    m_MainWindowTextFg = false;
}

// --- The window shakes

void GameUiEventScriptText::SetMesShake(float speed, float seconds, float delay) {
    m_MesShakeSpeed = speed;
    m_MesShakeCount = seconds;
    m_MesShakeDelaySec = std::max(delay, 0.0f);
    m_MesShakeDelayNum = delay < 0 ? ToInt(-delay) : 0;
    m_UpdateMesShake = nullptr;
    if (delay > 0)
        m_UpdateMesShake = &GameUiEventScriptText::DelayMesShake;
    else if (delay < 0)
        m_UpdateMesShake = &GameUiEventScriptText::DelayMesShakeText;
    else
        StartMesShake();
}
void GameUiEventScriptText::DelayMesShake() {
    if ((m_MesShakeDelaySec -= FrameSec()) <= 0) StartMesShake();
}
void GameUiEventScriptText::DelayMesShakeText() {
    if (m_MesDisp->TextLengthNow() >= m_MesShakeDelayNum) StartMesShake();
}
void GameUiEventScriptText::StartMesShake() {
    m_UpdateMesShake = m_MesShakeCount > 0 ? &GameUiEventScriptText::CountMesShake : nullptr;
    GameUiObject* window = m_Main.Cockpit("BC");
    if (!window) return;
    window->SetSibilingLayerAnime(SHAKE, "s_03", "e_03", true);
    window->SetAnimeSpeed(m_MesShakeSpeed);
}
void GameUiEventScriptText::CountMesShake() {
    if ((m_MesShakeCount -= FrameSec()) <= 0) StopMesShake();
}
void GameUiEventScriptText::StopMesShake() {
    m_MesShakeCount = 0;
    m_UpdateMesShake = nullptr;
    if (auto* window = m_Main.Cockpit("BC")) window->SetSibilingLayerAnime(SHAKE, "st_dummy", "st_dummy", true);
}

// --- The backlog

void GameUiEventScriptText::LogBaseInitLayout(GameUiObject* log) {
    m_UiLogBaseObject = log;
    if (!log) return;
    log->SetRaycastTargetOffOtherButton();
    log->SetText(0, ComMes(MES_LOG_TITLE));
    log->OnClick([self = Ref<GameUiEventScriptMain>(&m_Main)](auto*, auto&) {
        if (self) self->m_Text.LogCloseBtn();
    });
    log->SetActive(false);
}

void GameUiEventScriptText::CreateLog(const std::string& name, const std::string& text) {
    if (m_Main.IsNormal()) m_LogList.push_back(New<GameEventScriptLogInfo>(name, text, m_UiLogBaseObject.Get()));
}

void GameUiEventScriptText::SetLogOpenAnime() {
    m_InMessageClear = false;  // it comes back with its text
    m_Main.m_Controls.SetBaseUiDisp(false, 0);
    if (auto* screen = m_Main.Cockpit("CC")) screen->SetLayerDisp(TAP, false);
    if (!m_UiLogBaseObject) return;
    LogDisp(true);
    m_UiLogBaseObject->SetSibilingLayerAnime(LOG, "go_in", "st_in", false);
    m_UiLogBaseObject->SetSibilingLayerAnime("sw_anim_home_menu_touch_btn_c_win_close_click", "logo_act", "loen_act",
                                             true);
    ShowNewestLog(m_UiLogBaseObject);
}
bool GameUiEventScriptText::IsLogOpenAnimEnd() {
    if (!m_UiLogBaseObject) return true;
    ShowNewestLog(m_UiLogBaseObject);  // rows may still have been on their way
    return !m_UiLogBaseObject->ChkLayerAnimePlayingSibling(LOG);
}
void GameUiEventScriptText::SetLogTouchAnime() {
    if (m_UiLogBaseObject) m_UiLogBaseObject->SetSibilingLayerAnime(LOG, "logo_act_01", "loen_act_01", true);
}
void GameUiEventScriptText::SetLogCloseAnime() {
    m_Main.m_Controls.SetBtnTouch(true);
    if (m_UiLogBaseObject) {
        m_UiLogBaseObject->SetSibilingLayerAnime(LOG, "go_out", "st_out", false);
        LogDisp(true);
    }
    if (auto* screen = m_Main.Cockpit("CC")) screen->SetLayerDisp(TAP, true);
    m_Main.m_Controls.SetBaseUiDisp(true, 2);
    m_InMessageClear = true;
}
bool GameUiEventScriptText::ChkLogCloseAnime() {
    if (m_UiLogBaseObject && m_UiLogBaseObject->ChkLayerAnimePlayingSibling(LOG)) return true;
    LogDisp(false);
    return false;
}
void GameUiEventScriptText::LogCloseBtn() { m_Main.Play().SetLogFg(); }
void GameUiEventScriptText::LogDisp(bool disp) {
    if (m_UiLogBaseObject) m_UiLogBaseObject->SetActive(disp);
}
