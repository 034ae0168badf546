#include "features/options/ConfigPageForm.h"

#include <algorithm>

#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "ui/UiButtonAnimeBase.h"

void ConfigPageForm::SetActive(bool active) { m_UiObj->SetRaycastTargetTemp(active); }

void ConfigPageForm::InAnime() {
    if (m_Mode == MODE::HIDE) m_Mode = MODE::IDLE;  // back before it was gone
    m_UiObj->SetInOutAnimReq("s_00", "e_00");
}
void ConfigPageForm::HidePanel() {
    m_UiObj->SetInOutAnimReq("s_00", "s_00");
    m_Mode = MODE::HIDE;
}

void ConfigPageForm::JobExec() {
    switch (m_Mode) {
        case MODE::INIT: {
            m_UiObj->SetButtonCallbackAll({}, Late(this, &ConfigPageForm::CallBackBtnDecideLayout),
                                          Late(this, &ConfigPageForm::CallBackBtnOnClick));
            m_UiObj->SetActive(true);
            TextInitSet();
            m_Mode = MODE::BTN_INIT;
            break;
        }
        case MODE::BTN_INIT:
            if (!m_UiObj->ChkInitLayout()) break;
            InitLayout();
            m_Mode = MODE::IDLE;
            break;
        case MODE::HIDE:
            if (m_UiObj->ChkInOutAnimPlayingAll()) break;
            m_UiObj->SetActive(false);
            m_Mode = MODE::IDLE;
            break;
        default:
            break;
    }
}

void ConfigPageForm::InitLayout() {
    for (auto& button : m_UiObj->ButtonList())
        if (button) BtnInitialize(button->UiBtnType());
}

void ConfigPageForm::SetComTexts(std::initializer_list<int32_t> messages) {
    int32_t text = 0;
    for (int32_t message : messages) {
        if (message >= 0) m_UiObj->SetText(text, ComMes(message));
        ++text;
    }
}

std::string ConfigSwitch::Group(int32_t button) { return "con_btn_" + ToTextPadded(button, 2); }
void ConfigSwitch::SetSlice(GameUiObject& ui, int32_t button, const std::string& slice) {
    for (auto* part : {"btn", "btn_ef"}) ui.SetTextureSlice("layer", slice, part, Group(button));
}
void ConfigSwitch::SetLook(GameUiObject& ui, int32_t button, bool on, eChosen chosen) {
    SetSlice(ui, button, std::string(on ? "btn_mw_option_on" : "btn_mw_option_off") + (chosen ? "_active" : ""));
}

void ConfigSwitch::BtnSet(GameUiObject& ui, int32_t button) {
    for (int32_t half : {button, button ^ 1}) {
        SetLook(ui, half, half % 2 == 0, half == button ? CHOSEN : PLAIN);
        ui.SetButtonEnableTouch(Btn(half), half != button);
    }
}

void ConfigSwitch::ShowAll(GameUiObject& ui, std::span<const bool> switches) {
    for (bool on : {true, false}) {
        const int32_t button = !on;
        const bool all = std::ranges::all_of(switches, [on](bool one) { return one == on; });
        SetLook(ui, button, on, all ? CHOSEN : PLAIN);
        ui.SetButtonEnableTouch(Btn(button), !all);
    }
}
