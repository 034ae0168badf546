#include "story/GameUiEventScriptControls.h"

#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "game/GameUpdate.h"
#include "net/web/WebRequestManager.h"
#include "scenes/GameSceneBase.h"
#include "story/GameEventScriptPlay.h"
#include "ui/Ask.h"
#include "ui/GameUiCutSceneMain.h"
#include "ui/InputManager.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiButtonNotifyBase.h"

namespace {
const std::string SKIP = "root_adv_tr_set_adv_menu", LOG = "root_adv_br_con_btn_01",
                  WINDOW = "root_adv_bc_anim_adv_mes", NEXT = "root_adv_br2_anim_adv_next",
                  FAST = "root_adv_fast_bc_img_adv_menu_fast";
constexpr int32_t MES_SKIP_CUT_SCENE = 1612;
constexpr float FAST_FORWARD_SEC = 1, NET_QUIET_SEC = 3;

struct Button {
    const char* cockpit;
    eUiBtnType type;
};
constexpr Button BUTTONS[] = {{"CC", eUiBtnType::Btn00}, {"BR", eUiBtnType::Btn01}, {"TR", eUiBtnType::Btn02}};

bool IsConnecting() { return WebRequestManager::Instance() && WebRequestManager::Instance()->IsConnect(); }
}  // namespace

void GameUiEventScriptControls::WorkInit() {
    m_SkipUserResult = eUiBtnType::None;
    m_UpdateSkip = nullptr;
    m_SkipConfirm = m_FastForwrdFlag = false;
    m_FastForwrdTime = m_NetErrorCheckCount = 0;
}

void GameUiEventScriptControls::InitLayout() {
    InAnimSkipBtn(false);
    InAnimLogBtn(false);
    InAnimMessageWindow(false);
}

// --- The parts come and go

void GameUiEventScriptControls::SetBaseUiDisp(bool show, int32_t skip) {
    bool normal = m_Main.IsNormal();
    auto part = [&](eUI ui, bool in, void (GameUiEventScriptControls::*move)(bool)) {
        if (m_UiEnableArray[ui] != in) (this->*move)(in);
    };
    part(eUI::MESSAGE_WIN, show, &GameUiEventScriptControls::InAnimMessageWindow);
    if (normal) {
        part(eUI::SKIP_BTN, show || skip >= 1, &GameUiEventScriptControls::InAnimSkipBtn);
        part(eUI::LOG_BTN, show, &GameUiEventScriptControls::InAnimLogBtn);
    }
    bool next = normal ? skip > 1 : show;
    if (auto* icon = m_Main.Cockpit("BR2")) icon->SetLayerDisp(NEXT, !normal || next);
    m_BaseUiDispFg = next;
}

void GameUiEventScriptControls::InAnimButton(const char* cockpit, const char* layer, eUiBtnType type, eUI part,
                                             bool in) {
    m_UiEnableArray[part] = in;
    GameUiObject* object = m_Main.Cockpit(cockpit);
    if (!object) return;
    object->SetSibilingLayerAnime(layer, in ? "s_00" : "s_02", in ? "e_00" : "e_02", false);
    object->SetButtonForceOff(type, in);
}
void GameUiEventScriptControls::InAnimSkipBtn(bool in) {
    InAnimButton("TR", SKIP.c_str(), eUiBtnType::Btn02, eUI::SKIP_BTN, in);
}
void GameUiEventScriptControls::InAnimLogBtn(bool in) {
    InAnimButton("BR", LOG.c_str(), eUiBtnType::Btn01, eUI::LOG_BTN, in);
}
void GameUiEventScriptControls::InAnimMessageWindow(bool in) {
    m_UiEnableArray[eUI::MESSAGE_WIN] = in;
    if (in && m_Main.m_Text.m_InMessageClear) m_Main.m_Text.MessageWindowClear();
    if (auto* window = m_Main.Cockpit("BC"))
        window->SetSibilingLayerAnime(WINDOW, in ? "s_00" : "s_02", in ? "e_00" : "e_02", false);
}

bool GameUiEventScriptControls::IsUiAnimEnd() {
    for (auto& [cockpit, layer] : {std::pair("TR", SKIP), std::pair("BR", LOG), std::pair("BC", WINDOW)}) {
        GameUiObject* object = m_Main.Cockpit(cockpit);
        if (object && object->ChkLayerAnimePlayingSibling(layer)) return false;
    }
    return true;
}

void GameUiEventScriptControls::SetBtnEnable(bool on) {
    for (auto [part, button] : {std::pair(eUI::LOG_BTN, BUTTONS[1]), std::pair(eUI::SKIP_BTN, BUTTONS[2])}) {
        GameUiObject* object = m_Main.Cockpit(button.cockpit);
        auto* found = object ? object->GetButton(button.type) : nullptr;
        if (!found) continue;
        if (!on)
            found->ForceOffNoEnable(false);
        else if (m_UiEnableArray[part])
            found->ForceOffIdle();
    }
}

void GameUiEventScriptControls::SetBtnTouch(bool on) {
    for (const Button& button : BUTTONS) {
        GameUiObject* object = m_Main.Cockpit(button.cockpit);
        auto* found = object ? object->GetButton(button.type) : nullptr;
        if (found && found->ButtonNotify() && found->ButtonNotify()->IsEnableLayer() != on)
            found->SetButtonRaycastTarget(on);
    }
}

// --- Fast forward

void GameUiEventScriptControls::FastForwardCheck() {
    if (m_Main.Play().LogModeFg() || m_SkipConfirm) return;
    bool held = InputManager::Instance() && InputManager::Instance()->GetTouchInfo(0);
    if (!held || m_Main.Play().PlayCutScene()) return FastForwrdSwitch(false);
    m_FastForwrdTime += GameUpdate::GetFrameSec();
    if (m_FastForwrdTime >= FAST_FORWARD_SEC) FastForwrdSwitch(true);
}

void GameUiEventScriptControls::FastForwrdSwitch(bool on) {
    if (GameUiObject* mark = m_Main.Cockpit("FBC")) {
        if (on && !m_FastForwrdFlag) mark->SetSibilingLayerAnime(FAST, "s_00", "e_00", true);
        mark->SetActive(on);
    }
    m_FastForwrdFlag = on;
    SetBtnTouch(!on);
    if (!on) m_FastForwrdTime = 0;
}

// --- Skipping

void GameUiEventScriptControls::CallSkip() {
    if (m_Main.Play().SkipFg() || m_SkipConfirm) return;
    if (m_Main.Play().SkipProhibitFg()) return SetBtnEnable(true);
    m_SkipConfirm = true;
    FastForwrdSwitch(false);
    SetBtnTouch(false);
    m_UpdateSkip = &GameUiEventScriptControls::UpdateSkipInit;
}

void GameUiEventScriptControls::UpdateSkipInit() {
    if (IsConnecting()) {
        m_NetErrorCheckCount = NET_QUIET_SEC;
        return;
    }
    if (m_NetErrorCheckCount > 0) {
        m_NetErrorCheckCount -= GameUpdate::GetFrameSec();
        return;
    }
    m_NetErrorCheckCount = 0;
    if (GameSceneBase::ChkErrorRequest()) return;
    int32_t message = m_Main.Play().PlayCutScene() ? MES_SKIP_CUT_SCENE : common_SkipSceneConfirm;
    m_UpdateSkip = &GameUiEventScriptControls::UpdateSkipAsked;
    Ask({.text = ComMes(message), .header = GameTextData::GetTextData(GameTextData::eTextNo::TITLE_CONFIRM)}, &m_Main,
        [this, question = ++m_SkipQuestion](eUiBtnType answer) {
            if (question == m_SkipQuestion) SkipAnswered(answer);
        });
}

void GameUiEventScriptControls::SkipAnswered(eUiBtnType answer) {
    m_SkipUserResult = answer == eUiBtnType::Yes;
    m_UpdateSkip = m_Main.Play().PlayCutScene() ? &GameUiEventScriptControls::UpdateSkipCutsceneWait
                                                : &GameUiEventScriptControls::UpdateSkipNetWait;
}

void GameUiEventScriptControls::UpdateSkipNetWait() {
    if (m_SkipUserResult && IsConnecting()) return;
    if (m_SkipUserResult) m_Main.Play().SetSkipFg();
    m_UpdateSkip = &GameUiEventScriptControls::UpdateSkipConfirmWait;
}

void GameUiEventScriptControls::UpdateSkipConfirmWait() {
    if (!m_Main.Play().SkipFg()) SkipFinished();
}

void GameUiEventScriptControls::UpdateSkipCutsceneWait() {
    if (m_SkipUserResult) GameUiCutSceneMain::Instance()->SetPlayStop();
    SkipFinished();
}

void GameUiEventScriptControls::SkipFinished() {
    m_UpdateSkip = nullptr;
    ++m_SkipQuestion;
    m_SkipConfirm = false;
    SetBtnTouch(true);
    SetBtnEnable(true);
}

void GameUiEventScriptControls::CloseWindow() {
    if (!m_UpdateSkip) return;
    GameUiDialogMain::Instance()->Close();
    SkipFinished();
}
void GameUiEventScriptControls::SkipCutsceneEnd() {
    if (!m_UpdateSkip) return;
    GameUiDialogMain::Instance()->Close();
    ++m_SkipQuestion;
    SkipAnswered(eUiBtnType::No);
}

bool GameUiEventScriptControls::ChkSkipUiDisp() {
    GameUiObject* object = m_Main.Cockpit("TR");
    SceneObject* menu = object && object->Root() ? object->Root()->FindBelow("set_adv_menu (AbsoluteLayout)") : nullptr;
    return menu && menu->ActiveInHierarchy();
}
