#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "game/GameUpdate.h"
#include "scenes/TitleAccountConnect.h"
#include "scenes/TitleButtons.h"
#include "scenes/TitleFormTitleLogo.h"
#include "scenes/TitleMenuTitleLogo.h"
#include "scenes/TitleResTitleLogo.h"
#include "ui/GameUiDialogMain.h"

using namespace TitleButtons;
using T = GameTextData::eTextNo;
using Account = TitleAccountConnect;

namespace {
constexpr const char *VIEW1 = "root_title_service_1_set_title_service",
                     *VIEW2 = "root_title_service_2_set_title_service",
                     *VIEW3 = "root_title_service_3_set_title_service";
// The texts of the windows.
enum { EMPTY, EXPLANATION, CODE_LABEL, CODE, PASSWARD_LABEL, PASSWARD, TITLE };

std::string Text(T text) { return GameTextData::GetTextData(text); }
std::string Masked(const std::string& password) {
    return password.empty() ? Text(T::ACCOUNT_CONNECT_008) : std::string(static_cast<size_t>(Units(password)), '*');
}
}  // namespace

void TitleFormTitleLogo::InitConnect() {
    auto &top = *m_ResTitleLogo->m_UiConnect1, &entry = *m_ResTitleLogo->m_UiConnect2,
         &done = *m_ResTitleLogo->m_UiConnect3;
    for (auto* window : {&top, &entry, &done}) {
        window->SetActive(false);
        window->SetText(EMPTY, "");
    }
    BindButtons(&top, CONNECT1, &TitleFormTitleLogo::CallbackConnect1BtnAnimEnd,
                &TitleFormTitleLogo::CallbackConnectBtnDown_Connect);
    BindButtons(&entry, CONNECT2, &TitleFormTitleLogo::CallbackConnect2BtnAnimEnd);
    BindButtons(&done, CONNECT3, &TitleFormTitleLogo::CallbackConnect3BtnAnimEnd);
    entry.SetLayerDisp("sw_set_title_service_2_con_btn_00", false);
    done.SetLayerDisp("sw_set_title_service_3_con_btn_00", false);
    top.SetText(EXPLANATION, Text(T::ACCOUNT_CONNECT_001));
    top.SetText(TITLE, Text(T::TITLE_BTN_TEXT_DATA_TOP));
    for (auto* window : {&entry, &done}) {
        window->SetText(CODE_LABEL, Text(T::ACCOUNT_CONNECT_004));
        window->SetText(PASSWARD_LABEL, Text(T::ACCOUNT_CONNECT_005));
    }
    done.SetText(EXPLANATION, Text(T::ACCOUNT_CONNECT_007));
    done.SetText(PASSWARD, "");
    done.SetText(TITLE, Text(T::TITLE_BTN_TEXT_DATA_TOP));
    top.SetBtnText(eUiBtnType::Btn00, Text(T::TITLE_BTN_TEXT_DATA_1));
    top.SetBtnText(eUiBtnType::Btn01, Text(T::TITLE_BTN_TEXT_DATA_2));
    top.SetBtnText(eUiBtnType::Cancel, Text(T::TITLE_BTN_TEXT_CANCEL));
}

void TitleFormTitleLogo::ContAccountConnect() {
    switch (m_MenuTitleLogo->AccountConnect()->StepMain()) {
        case Account::eStepMain::CONT_WAIT_TOP:
            ContConnectTop();
            break;
        case Account::eStepMain::CONT_WAIT_PASSWARD:
            ContConnectPassward();
            break;
        case Account::eStepMain::CONT_WAIT_CONNECT:
            ContConnectTransfer();
            break;
        default:
            break;
    }
}

void TitleFormTitleLogo::ContConnectTop() {
    auto& account = *m_MenuTitleLogo->AccountConnect();
    auto* window = m_ResTitleLogo->m_UiConnect1.Get();
    if (account.StepTop() == Account::eStepTop::INIT_START) {
        for (auto type : CONNECT1) window->SetButtonForceOff(type, true);
        if (!std::exchange(m_InitTopFg, true))
            window->SetButtonEnableTouchAndGray(eUiBtnType::Btn00, account.LoginFg());
        m_WindowKey.Set(Late(this, &TitleFormTitleLogo::CallbackBackButton_ContAccountConnect));
        m_ConnectSubStep = 0;
    }
    if (account.StepTop() != Account::eStepTop::CONT_WAIT_DIALOG) return;
    if (m_ConnectSubStep >= 10) m_ConnectSubStep = 0;
    if (m_ConnectSubStep == 0) {
        Open(window, VIEW1);
        m_ResTitleLogo->ServiceBgFilterEnable(true);
        m_Connect1BtnInput = m_Connect1BtnInputComp = -1;
        m_ConnectSubStep = 1;
    } else if (m_ConnectSubStep == 1 && m_Connect1BtnInput >= 0) {
        Close(window, VIEW1);
        m_ConnectSubStep = 2;
        if (m_Connect1BtnInput == eConnect1BtnType::CANCEL) ConnectCloseProc();
    } else if (m_ConnectSubStep == 2) {
        m_Connect1BtnInputComp = std::exchange(m_Connect1BtnInput, -1);
    }
}

// Opens the window in which a code and a password are entered.
void TitleFormTitleLogo::ShowEntry(const std::string& explanation) {
    auto* window = m_ResTitleLogo->m_UiConnect2.Get();
    window->SetText(EXPLANATION, explanation);
    Connect2CodeSetCustomerCodeText();
    Connect2SetPasswardText();
    window->SetLayerDisp("sw_set_title_service_2_con_btn_03", false);
    Open(window, VIEW2);
    m_Connect2BtnInput = m_Connect2BtnInputComp = -1;
    m_MenuTitleLogo->AccountConnect()->ChkPasswardString();
}

void TitleFormTitleLogo::ContConnectPassward() {
    auto *entry = m_ResTitleLogo->m_UiConnect2.Get(), *done = m_ResTitleLogo->m_UiConnect3.Get();
    switch (m_MenuTitleLogo->AccountConnect()->StepPassward()) {
        case Account::eStepPassward::INIT_START:
            entry->SetLayerDisp("sw_set_title_service_2_con_btn_05", false);
            entry->SetBtnRaycastTarget("con_btn_01", false);
            entry->SetText(TITLE, Text(T::TITLE_BTN_TEXT_DATA_1));
            entry->SetBtnText(eUiBtnType::Btn04, Text(T::TITLE_BTN_TEXT_DATA_3));
            entry->SetBtnText(eUiBtnType::Cancel, Text(T::TITLE_BTN_TEXT_CANCEL));
            m_ConnectSubStep = 10;
            break;
        case Account::eStepPassward::CONT_WAIT_DIALOG:
            if (m_ConnectSubStep < 10 || m_ConnectSubStep > 19) m_ConnectSubStep = 10;
            if (m_ConnectSubStep == 10) {
                GameUser::m_CustomerCode = GameOption::m_CustomerCode;
                m_ConnectSubStep = 11;
                ShowEntry(Text(T::ACCOUNT_CONNECT_002));
            } else if (m_ConnectSubStep == 11) {
                if (m_Connect2BtnInput == eConnect2BtnType::INPUT_PASSWARD) {
                    OpenPasswardKeyboard(true);
                } else if (m_Connect2BtnInput == eConnect2BtnType::PASSWARD ||
                           m_Connect2BtnInput == eConnect2BtnType::CANCEL) {
                    m_WindowKey.Clear();
                    Close(entry, VIEW2);
                    m_ConnectSubStep = 12;
                }
            } else if (m_ConnectSubStep == 12) {
                m_Connect2BtnInputComp = std::exchange(m_Connect2BtnInput, -1);
            }
            break;
        case Account::eStepPassward::CONT_WAIT_COMPLETE:
            if (m_ConnectSubStep < 30 || m_ConnectSubStep > 39) m_ConnectSubStep = 30;
            if (m_ConnectSubStep == 30) {
                done->SetText(CODE, GameUser::m_CustomerCode);
                done->SetText(PASSWARD, GameUser::m_CustomerPassward.empty() ? Text(T::ACCOUNT_CONNECT_008)
                                                                             : GameUser::m_CustomerPassward);
                done->SetLayerDisp("sw_set_title_service_3_con_btn_00", false);
                done->SetBtnText(eUiBtnType::Ok, Text(T::TITLE_BTN_TEXT_OK));
                Open(done, VIEW3);
                m_Connect3BtnInput = m_Connect3BtnInputComp = -1;
                m_ConnectSubStep = 31;
                m_WindowKey.Set(Late(this, &TitleFormTitleLogo::CallbackBackButton_ContAccountConnect));
            } else if (m_ConnectSubStep == 31 && m_Connect3BtnInput == eConnect3BtnType::OK) {
                m_WindowKey.Clear();
                Close(done, VIEW3);
                m_ConnectSubStep = 32;
            } else if (m_ConnectSubStep == 32) {
                m_Connect3BtnInputComp = std::exchange(m_Connect3BtnInput, -1);
            }
            break;
        default:
            break;
    }
}

void TitleFormTitleLogo::ContConnectTransfer() {
    auto* entry = m_ResTitleLogo->m_UiConnect2.Get();
    auto& dialog = *GameUiDialogMain::Instance();
    int32_t step = m_MenuTitleLogo->AccountConnect()->StepConnect();
    if (step == Account::eStepConnect::INIT_START) {
        entry->SetLayerDisp("sw_set_title_service_2_con_btn_05", true);
        entry->SetBtnRaycastTarget("con_btn_01", true);
        entry->SetText(TITLE, Text(T::TITLE_BTN_TEXT_DATA_2));
        entry->SetBtnText(eUiBtnType::Btn04, Text(T::TITLE_BTN_TEXT_DATA_2));
        entry->SetBtnText(eUiBtnType::Cancel, Text(T::TITLE_BTN_TEXT_CANCEL));
        m_ConnectSubStep = 20;
    }
    if (step != Account::eStepConnect::CONT_WAIT_DIALOG) return;
    if (m_ConnectSubStep < 20 || m_ConnectSubStep > 39) m_ConnectSubStep = 20;
    switch (m_ConnectSubStep) {
        case 20:
            m_ConnectSubStep = 21;
            ShowEntry(Text(T::ACCOUNT_CONNECT_003));
            break;
        case 21:
            if (m_Connect2BtnInput == eConnect2BtnType::INPUT_CODE) {
                OpenCodeKeyboard();
            } else if (m_Connect2BtnInput == eConnect2BtnType::INPUT_PASSWARD) {
                OpenPasswardKeyboard(false);
            } else if (m_Connect2BtnInput == eConnect2BtnType::PASSWARD ||
                       m_Connect2BtnInput == eConnect2BtnType::CANCEL) {
                m_WindowKey.Clear();
                Close(entry, VIEW2);
                m_ConnectSubStep = m_Connect2BtnInput == eConnect2BtnType::PASSWARD ? 30 : 22;
            }
            break;
        case 22:
            m_Connect2BtnInputComp = std::exchange(m_Connect2BtnInput, -1);
            break;
        case 30:
            dialog.SetDispDialogButton2(GameUiDialogMain::eDialogSize::SIZE_L, Text(T::ACCOUNT_CONNECT_003_2),
                                        Text(T::TITLE_BTN_YES), Text(T::TITLE_BTN_NO), "", Text(T::TITLE_CONFIRM));
            m_ConnectSubStep = 31;
            break;
        case 31:
            switch (dialog.GetDialogBtnTypeWithClose()) {
                case eUiBtnType::Btn01:
                    m_Connect2BtnInputComp = std::exchange(m_Connect2BtnInput, -1);
                    break;
                case eUiBtnType::Btn02:
                    m_Connect2BtnInput = -1;
                    m_Connect2BtnInputComp = eConnect2BtnType::CANCEL;
                    break;
                default:
                    break;
            }
            break;
        default:
            break;
    }
}

void TitleFormTitleLogo::ConnectCloseProc() {
    m_WindowKey.Clear();
    ConnectFilterOff();
}
void TitleFormTitleLogo::ConnectFilterOff() { m_ResTitleLogo->ServiceBgFilterEnable(false); }

// --- The window for a code and a password

void TitleFormTitleLogo::Connect2AllBtnEnable(bool flg) {
    for (auto type : {eConnect2BtnType::INPUT_CODE, eConnect2BtnType::INPUT_PASSWARD, eConnect2BtnType::COPY,
                      eConnect2BtnType::CANCEL})
        m_ResTitleLogo->m_UiConnect2->SetButtonEnableTouchAndGray(CONNECT2[type], flg);
}
void TitleFormTitleLogo::Connect2PassSetBtnEnable(bool flg) {
    m_ResTitleLogo->m_UiConnect2->SetButtonEnableTouchAndGray(CONNECT2[eConnect2BtnType::PASSWARD], flg);
}
void TitleFormTitleLogo::Connect2PassSetDefaultText() {
    m_ResTitleLogo->m_UiConnect2->SetText(PASSWARD, Text(T::ACCOUNT_CONNECT_008));
}
void TitleFormTitleLogo::Connect2CodeSetDefaultText() {
    m_ResTitleLogo->m_UiConnect2->SetText(CODE, Text(T::ACCOUNT_CONNECT_009));
}
void TitleFormTitleLogo::Connect2CodeSetCustomerCodeText() {
    if (GameUser::m_CustomerCode.empty())
        Connect2CodeSetDefaultText();
    else
        m_ResTitleLogo->m_UiConnect2->SetText(CODE, GameUser::m_CustomerCode);
}
void TitleFormTitleLogo::Connect2SetPasswardText() {
    m_ResTitleLogo->m_UiConnect2->SetText(PASSWARD, Masked(GameUser::m_CustomerPassward));
}

void TitleFormTitleLogo::OpenCodeKeyboard() {
    m_Connect2BtnInput = -1;
    ComKeyboard::Instance()->Open(
        GameUpdate::GetCanvasOver(), GameUser::m_CustomerCode, ComKeyboard::eHeaderType::INPUT_CUSTOMER_CODE,
        Late(this, &TitleFormTitleLogo::CallbackCustomerCodeKeyboardEvent), PASSWARD_CHARA_MAX, true,
        Text(T::INPUT_DIALOG_COMMENT_CUSTOMER_CODE), Text(T::INPUT_DIALOG_HEADER_CUSTOMER_CODE));
}
void TitleFormTitleLogo::OpenPasswardKeyboard(bool registration) {
    m_Connect2BtnInput = -1;
    ComKeyboard::Instance()->Open(
        GameUpdate::GetCanvasOver(), GameUser::m_CustomerPassward, ComKeyboard::eHeaderType::INPUT_PASSWARD,
        Late(this, &TitleFormTitleLogo::CallbackPasswardKeyboardEvent), PASSWARD_CHARA_MAX, true,
        Text(registration ? T::INPUT_DIALOG_COMMENT_PASSWORD1 : T::INPUT_DIALOG_COMMENT_PASSWORD2),
        Text(registration ? T::INPUT_DIALOG_HEADER_PASSWORD1 : T::INPUT_DIALOG_HEADER_PASSWORD2));
}
void TitleFormTitleLogo::CallbackCustomerCodeKeyboardEvent(const ComKeyboardEventArgs& args) {
    if (args.Canceled) return;
    GameUser::m_CustomerCode = args.Text;
    Connect2CodeSetCustomerCodeText();
    m_MenuTitleLogo->AccountConnect()->ChkPasswardString();
}
void TitleFormTitleLogo::CallbackPasswardKeyboardEvent(const ComKeyboardEventArgs& args) {
    if (args.Canceled) return;
    GameUser::m_CustomerPassward = args.Text;
    Connect2SetPasswardText();
    m_MenuTitleLogo->AccountConnect()->ChkPasswardString();
}

// --- Buttons

void TitleFormTitleLogo::CallbackConnect1BtnAnimEnd(eUiBtnType type) { m_Connect1BtnInput = IndexOf(CONNECT1, type); }
void TitleFormTitleLogo::CallbackConnectBtnDown_Connect(eUiBtnType) {
    for (auto type : CONNECT1) m_ResTitleLogo->m_UiConnect1->SetButtonEnableTouchAndGray(type, false);
}
void TitleFormTitleLogo::CallbackConnect2BtnAnimEnd(eUiBtnType type) {
    int32_t pressed = IndexOf(CONNECT2, type);
    if (pressed == eConnect2BtnType::COPY)
        CopyCustomerCode();
    else if (pressed != eConnect2BtnType::BTN0)
        m_Connect2BtnInput = pressed;
}
void TitleFormTitleLogo::CallbackConnect3BtnAnimEnd(eUiBtnType type) {
    int32_t pressed = IndexOf(CONNECT3, type);
    if (pressed == eConnect3BtnType::COPY)
        CopyCustomerCode();
    else
        m_Connect3BtnInput = pressed;
}
void TitleFormTitleLogo::CopyCustomerCode() {
    Clipboard::SetText(GameUser::m_CustomerCode);
    GameUiDialogMain::Instance()->SetDispDialogOk(GameUiDialogMain::eDialogSize::SIZE_S, Text(T::ACCOUNT_CONNECT_006),
                                                  "", Text(T::TITLE_CONFIRM));
}
void TitleFormTitleLogo::CallbackBackButton_ContAccountConnect() {
    auto& account = *m_MenuTitleLogo->AccountConnect();
    if (account.StepTop() == Account::eStepTop::CONT_WAIT_DIALOG) m_Connect1BtnInput = eConnect1BtnType::CANCEL;
    if (account.StepConnect() == Account::eStepConnect::CONT_WAIT_DIALOG) m_Connect2BtnInput = eConnect2BtnType::CANCEL;
    if (account.StepPassward() == Account::eStepPassward::CONT_WAIT_COMPLETE)
        m_Connect3BtnInput = eConnect3BtnType::OK;
    else if (account.StepPassward() == Account::eStepPassward::CONT_WAIT_DIALOG)
        m_Connect2BtnInput = eConnect2BtnType::CANCEL;
}
