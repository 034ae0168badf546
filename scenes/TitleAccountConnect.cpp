#include "scenes/TitleAccountConnect.h"

#include "assets/SecretlyDownload.h"
#include "data/messages/GameNgWord.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameUser.h"
#include "engine/base/Text.h"
#include "framework/screen/TakeStep.h"
#include "platform/AdjustManagerQeld.h"
#include "scenes/TitleFormTitleLogo.h"
#include "scenes/TitleMenuTitleLogo.h"
#include "ui/GameUiDialogMain.h"

namespace {
using Form = TitleFormTitleLogo;
using T = GameTextData::eTextNo;
std::string Text(T text) { return GameTextData::GetTextData(text); }
}  // namespace

bool TitleAccountConnect::ContUpdate() {
    int32_t count = TakeStep(m_StepMain, m_StepMainReq, m_CntStepMain);
    switch (m_StepMain) {
        case eStepMain::START:
            m_StepMainReq = eStepMain::CONT_WAIT_LOGIN;
            break;
        case eStepMain::CONT_WAIT_LOGIN:
            if (int32_t login = m_MenuTitleLogo->ContLoginUpdate(count)) {
                if (login == 1) m_LoginFg = true;
                if (std::exchange(m_TransferFg, false))
                    AdjustManagerQeld::SetSessionCallbackParameter(GameUser::m_UserId);
                m_StepMainReq = eStepMain::CONT_WAIT_TOP;
            }
            break;
        case eStepMain::CONT_WAIT_TOP:
            ContTop();
            break;
        case eStepMain::CONT_WAIT_PASSWARD:
            ContPassward();
            break;
        case eStepMain::CONT_WAIT_CONNECT:
            ContConnect();
            break;
        case eStepMain::FINISH:
            m_StepMain = m_StepMainReq = eStepMain::START;
            return true;
    }
    return false;
}

void TitleAccountConnect::ContTop() {
    TakeStep(m_StepTop, m_StepTopReq, m_CntStepTop);
    auto leave = [&](eStepMain next) {
        m_StepTopReq = eStepTop::INIT_START;
        m_StepMainReq = next;
    };
    switch (m_StepTop) {
        case eStepTop::INIT_START:
            m_StepTopReq = eStepTop::CONT_WAIT_DIALOG;
            break;
        case eStepTop::CONT_WAIT_DIALOG:
            switch (m_FormTitleLogo->GetConnect1BtnType()) {
                case Form::eConnect1BtnType::PASSWARD:
                    m_StepTopReq = eStepTop::FINISH_PASSWARD;
                    break;
                case Form::eConnect1BtnType::CONNECT:
                    m_StepTopReq = eStepTop::FINISH_CONNECT;
                    break;
                case Form::eConnect1BtnType::CANCEL:
                    m_StepTopReq = eStepTop::FINISH_BACK;
                    break;
                default:
                    break;
            }
            break;
        case eStepTop::FINISH_PASSWARD:
            leave(eStepMain::CONT_WAIT_PASSWARD);
            break;
        case eStepTop::FINISH_CONNECT:
            leave(eStepMain::CONT_WAIT_CONNECT);
            break;
        case eStepTop::FINISH_BACK:
            leave(eStepMain::FINISH);
            break;
    }
}

// The dialog about an unfit password; true = it is or was there in this frame.
bool TitleAccountConnect::ContWarning() {
    if (!m_PassWarningOpen) return false;
    if (GameUiDialogMain::Instance()->GetDialogCloseComp()) {
        m_FormTitleLogo->Connect2AllBtnEnable(true);
        m_PassWarningOpen = false;
    }
    return true;
}

// The account has changed: a new login, then the title without another window.
void TitleAccountConnect::LoginAgain() {
    GameUser::m_CustomerPassward.clear();  // a secret stays no longer than its request
    m_StepMainReq = eStepMain::START;
    m_StepTopReq = eStepTop::FINISH_BACK;
    m_FormTitleLogo->ConnectFilterOff();  // the windows have taken their back keys away themselves
}
void TitleAccountConnect::BackToTop() {
    m_StepMainReq = eStepMain::CONT_WAIT_TOP;
    m_StepTopReq = eStepTop::INIT_START;
}

void TitleAccountConnect::ContPassward() {
    int32_t count = TakeStep(m_StepPassward, m_StepPasswardReq, m_CntStepPassward);
    switch (m_StepPassward) {
        case eStepPassward::INIT_START:
            m_StepPasswardReq = eStepPassward::CONT_WAIT_DIALOG;
            break;
        case eStepPassward::CONT_WAIT_DIALOG:
            if (ContWarning()) break;
            if (int32_t pressed = m_FormTitleLogo->GetConnect2BtnType(); pressed == Form::eConnect2BtnType::PASSWARD)
                m_StepPasswardReq = eStepPassward::CONT_WAIT_ACCESS;
            else if (pressed == Form::eConnect2BtnType::CANCEL)
                m_StepPasswardReq = eStepPassward::FINISH;
            break;
        case eStepPassward::CONT_WAIT_ACCESS:
            if (m_MenuTitleLogo->ContPasswardAccess(count)) m_StepPasswardReq = eStepPassward::CONT_WAIT_COMPLETE;
            break;
        case eStepPassward::CONT_WAIT_COMPLETE:
            if (m_FormTitleLogo->GetConnect3BtnType() == Form::eConnect3BtnType::OK)
                m_StepPasswardReq = eStepPassward::CLOSE;
            break;
        case eStepPassward::FINISH:
            m_StepPasswardReq = eStepPassward::INIT_START;
            BackToTop();
            break;
        case eStepPassward::CLOSE:
            m_StepPasswardReq = eStepPassward::INIT_START;
            LoginAgain();
            break;
    }
}

void TitleAccountConnect::ContConnect() {
    int32_t count = TakeStep(m_StepConnect, m_StepConnectReq, m_CntStepConnect);
    auto& dialog = *GameUiDialogMain::Instance();
    // Shows a message; true once it was answered.
    auto tell = [&](const std::string& message, T title) {
        if (count == 0) {
            dialog.SetDispDialogOk(GameUiDialogMain::eDialogSize::SIZE_S, message, Text(title), Text(T::TITLE_CONFIRM));
            return false;
        }
        return dialog.GetDialogBtnTypeWithClose() == eUiBtnType::Ok;
    };
    switch (m_StepConnect) {
        case eStepConnect::INIT_START:
            m_StepConnectReq = eStepConnect::CONT_WAIT_DIALOG;
            break;
        case eStepConnect::CONT_WAIT_DIALOG:
            if (ContWarning()) break;
            if (int32_t pressed = m_FormTitleLogo->GetConnect2BtnType(); pressed == Form::eConnect2BtnType::PASSWARD)
                m_StepConnectReq = eStepConnect::CONT_WAIT_ACCESS;
            else if (pressed == Form::eConnect2BtnType::CANCEL)
                m_StepConnectReq = eStepConnect::FINISH;
            break;
        case eStepConnect::CONT_WAIT_ACCESS:
            switch (m_MenuTitleLogo->ContAccountConnectAccess(count, m_AccountConnectErrorCode)) {
                case 1:
                    SecretlyDownload::SetFirstDownload(false);
                    m_TransferFg = true;
                    m_StepConnectReq = eStepConnect::CONT_WAIT_COMPLETE;
                    break;
                case 2:
                    m_StepConnectReq = eStepConnect::CONT_WAIT_FAILED;
                    break;
                default:
                    break;
            }
            break;
        case eStepConnect::CONT_WAIT_COMPLETE:
            if (tell(Text(T::ACCOUNT_CONNECT_011), T::ACCOUNT_CONNECT_010)) m_StepConnectReq = eStepConnect::CLOSE;
            break;
        case eStepConnect::CONT_WAIT_FAILED:
            if (tell(GameTextData::GetTextData(T::ACCOUNT_CONNECT_013, {m_AccountConnectErrorCode}),
                     T::ACCOUNT_CONNECT_012)) {
                GameUser::m_CustomerPassward.clear();
                m_StepConnectReq = eStepConnect::FINISH;
            }
            break;
        case eStepConnect::FINISH:
            m_StepConnectReq = eStepConnect::INIT_START;
            BackToTop();
            break;
        case eStepConnect::CLOSE:
            m_StepConnectReq = eStepConnect::INIT_START;
            LoginAgain();
            break;
    }
}

void TitleAccountConnect::ChkPasswardString() {
    const std::string& password = GameUser::m_CustomerPassward;
    int32_t length = Units(password);
    bool valid = length >= PASSWARD_CHARA_MIN && length <= PASSWARD_CHARA_MAX && GameNgWord::ChkPassword(password);
    if (password.empty()) {
        m_FormTitleLogo->Connect2PassSetDefaultText();
    } else if (!valid) {
        m_PassWarningOpen = true;
        GameUiDialogMain::Instance()->SetDispDialogOk(GameUiDialogMain::eDialogSize::SIZE_S,
                                                      Text(T::ACCOUNT_CONNECT_014), "", Text(T::TITLE_CONFIRM));
        m_FormTitleLogo->Connect2AllBtnEnable(false);
    }
    if (GameUser::m_CustomerCode.empty()) m_FormTitleLogo->Connect2CodeSetDefaultText();
    m_PassSetBtnEnable = valid ? ePassBtnState::ON : ePassBtnState::OFF;
    m_FormTitleLogo->Connect2PassSetBtnEnable(valid && !GameUser::m_CustomerCode.empty());
}
