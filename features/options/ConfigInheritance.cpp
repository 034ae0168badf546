#include "features/options/ConfigInheritance.h"

#include "data/messages/GameNgWord.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "framework/util/AllReady.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "scenes/TitleButtons.h"
#include "scenes/TitleFormTitleLogo.h"
#include "scenes/TitleMenuTitleLogo.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

using namespace TitleButtons;
using T = GameTextData::eTextNo;
using Top = TitleFormTitleLogo::eConnect1BtnType;
using Entry = TitleFormTitleLogo::eConnect2BtnType;
using Done = TitleFormTitleLogo::eConnect3BtnType;
using On = GameUiObject::eCanvasType;
using Dialog = GameUiDialogMain;

namespace {
constexpr int32_t BACK_TASK_ID = 4410;
constexpr std::span<const eUiBtnType> BUTTONS[] = {CONNECT1, CONNECT2, CONNECT3};
// The texts of the windows.
enum { EMPTY, EXPLANATION, CODE_LABEL, CODE, PASSWARD_LABEL, PASSWARD, TITLE };

std::string Text(T text) { return GameTextData::GetTextData(text); }
std::string Name(int32_t window) { return "title_service_" + std::to_string(window + 1); }
std::string View(int32_t window) { return "root_" + Name(window) + "_set_title_service"; }
void Tell(T message, const std::string& title = {}) {
    Dialog::Instance()->SetDispDialogOk(Dialog::eDialogSize::SIZE_S, Text(message), title, Text(T::TITLE_CONFIRM));
}
bool Answered() { return Dialog::Instance()->GetDialogBtnTypeWithClose() == eUiBtnType::Ok; }
}  // namespace

// --- The windows

void ConfigInheritanceRes::CallbackLayoutInitAll() {
    if (m_StepInit == 0) {
        for (int32_t i = 0; i < eWindow::NUM; ++i) {
            m_UiConnect[i] = GameUiObject::Create("Layout/title/root_" + Name(i) + "_layout_root", On::NONE);
            m_UiConnect[i]->SetActive(true);
        }
        m_StepInit = 1;
    } else if (m_StepInit == 1 && AllReady(m_UiConnect)) {
        for (auto& window : m_UiConnect) window->SetActive(false);
        m_UiConnect[eWindow::TOP]->SetCanvasType(On::OVER);
        auto* filter = SceneObject::CreateRect("ServiceBgFilter", m_UiConnect[eWindow::TOP]->Root()->Parent());
        filter->SetLayer(filter->Parent()->Layer());
        filter->GetRect()->SetSizeDelta(
            {2.0f * static_cast<float>(Screen::Width()), 2.0f * static_cast<float>(Screen::Height())});
        filter->Add<RawImageEx>()->SetColor({0, 0, 0, 0});
        m_ServiceBgFilter = filter;
        m_StepInit = 2;
    }
}
void ConfigInheritanceRes::Destroy() {
    for (auto& window : m_UiConnect) UtilGame::SafeRelease(window);
    if (m_ServiceBgFilter) m_ServiceBgFilter->Destroy();
    ResBase::Destroy();
}

void ConfigInheritanceForm::Show(eWindow window) {
    GameUiObject& ui = Window(window);
    ui.SetCanvasType(On::OVER);
    ui.Root()->SetLastSibling();
    ui.SetLayerAnime(View(window), "go_in", "st_in", false);
    ui.SetActive(true);
    m_Hiding[window] = false;
    m_BtnInput[window] = -1;
}
void ConfigInheritanceForm::Hide(eWindow window) {
    Window(window).SetLayerAnime(View(window), "go_out", "st_out", false);
    m_Hiding[window] = true;
}

// --- The way

ConfigInheritanceForm::ConfigInheritanceForm() { JobAdd(&ConfigInheritanceForm::CallbackContUpdate); }

void ConfigInheritanceForm::Destroy() {
    FormBase::Destroy();
    GameManager::PopAndroidBackTask(BACK_TASK_ID);
    GameUser::m_CustomerPassward.clear();
    if (!m_GoTitle) GameUser::m_CustomerCode = GameOption::m_CustomerCode;
}

void ConfigInheritanceForm::Go(eStepMain main, eSubStep sub) {
    m_StepMain = main;
    m_ConnectSubStep = sub;
}
void ConfigInheritanceForm::GoTopDialog() { Go(eStepMain::TOP, eSubStep::TOP_OPEN); }

void ConfigInheritanceForm::CallbackContUpdate() {
    switch (m_StepMain) {
        case eStepMain::WAIT_LAYOUT:
            if (m_Res->IsReady()) m_StepMain = eStepMain::INIT;
            return;
        case eStepMain::INIT:
            ContInitStart();
            return GoTopDialog();
        case eStepMain::TOP:
            ContTop();
            break;
        case eStepMain::PASSWARD:
            ContPassward();
            break;
        case eStepMain::CONNECT:
            ContConnect();
            break;
        default:
            break;
    }
    for (int32_t i = 0; i < eWindow::NUM; ++i) {
        if (!m_Hiding[i] || Window(static_cast<eWindow>(i)).ChkLayerAnimePlaying(View(i))) continue;
        Window(static_cast<eWindow>(i)).SetActive(false);
        m_Hiding[i] = false;
    }
}

void ConfigInheritanceForm::ContInitStart() {
    for (int32_t i = 0; i < eWindow::NUM; ++i) {
        const auto window = static_cast<eWindow>(i);
        GameUiObject& ui = Window(window);
        ui.SetButtonCallbackAll(
            {},
            [self = Ref<ConfigInheritanceForm>(this), window](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
                if (self) self->Pressed(window, args.BtnType());
            },
            {});
        ui.SetText(EMPTY, "");
        ui.SetText(TITLE, Text(T::TITLE_BTN_TEXT_DATA_TOP));
        if (window == eWindow::TOP) continue;
        ui.SetText(CODE_LABEL, Text(T::ACCOUNT_CONNECT_004));
        ui.SetText(PASSWARD_LABEL, Text(T::ACCOUNT_CONNECT_005));
        ui.SetText(PASSWARD, "");
    }
    GameUiObject &top = Window(eWindow::TOP), &done = Window(eWindow::DONE);
    top.SetText(EXPLANATION, Text(T::ACCOUNT_CONNECT_001));
    top.SetBtnText(eUiBtnType::Btn00, Text(T::TITLE_BTN_TEXT_DATA_1));
    top.SetBtnText(eUiBtnType::Btn01, Text(T::TITLE_BTN_TEXT_DATA_2));
    top.SetBtnText(eUiBtnType::Cancel, Text(T::TITLE_BTN_TEXT_CANCEL));
    done.SetText(EXPLANATION, Text(T::ACCOUNT_CONNECT_007));
    done.SetBtnText(eUiBtnType::Ok, Text(T::TITLE_BTN_TEXT_OK));
    done.SetLayerDisp("sw_set_title_service_3_con_btn_00", false);
    Window(eWindow::ENTRY).SetLayerDisp("sw_set_title_service_2_con_btn_00", false);
    GameUser::m_CustomerCode = GameOption::m_CustomerCode;
    GameManager::AddAndroidBackTask(
        [self = Ref<ConfigInheritanceForm>(this)] { return !self || self->CallbackBackButton(); }, false, BACK_TASK_ID);
}

void ConfigInheritanceForm::ContTop() {
    if (m_ConnectSubStep == eSubStep::TOP_OPEN) {
        Show(eWindow::TOP);
        m_ConnectSubStep = eSubStep::TOP_WAIT;
        return;
    }
    const int32_t pressed = std::exchange(m_BtnInput[eWindow::TOP], -1);
    if (pressed < 0) return;
    Hide(eWindow::TOP);
    if (pressed == Top::CANCEL)
        m_StepMain = eStepMain::END;
    else if (pressed == Top::PASSWARD)
        Go(eStepMain::PASSWARD, eSubStep::PASSWARD_OPEN);
    else
        Go(eStepMain::CONNECT, eSubStep::CONNECT_OPEN);
}

void ConfigInheritanceForm::ContPassward() {
    switch (m_ConnectSubStep) {
        case eSubStep::PASSWARD_OPEN:
            GameUser::m_CustomerCode = GameOption::m_CustomerCode;
            ShowEntry(true);
            m_ConnectSubStep = eSubStep::PASSWARD_WAIT;
            break;
        case eSubStep::PASSWARD_WAIT:
            if (ContWarning()) break;
            switch (std::exchange(m_BtnInput[eWindow::ENTRY], -1)) {
                case Entry::PASSWARD:
                    m_PasswerdAccess = true;
                    m_ConnectSubStep = eSubStep::PASSWARD_ACCESS;
                    break;
                case Entry::INPUT_PASSWARD:
                    OpenKeyboard(true);
                    break;
                case Entry::CANCEL:
                    Hide(eWindow::ENTRY);
                    GoTopDialog();
                    break;
                default:
                    break;
            }
            break;
        case eSubStep::PASSWARD_ACCESS:
            if (m_NetResult == 0) break;
            Hide(eWindow::ENTRY);
            m_ConnectSubStep = std::exchange(m_NetResult, 0) > 0 ? eSubStep::DONE_OPEN : eSubStep::FAILED_OPEN;
            break;
        case eSubStep::DONE_OPEN:
            Window(eWindow::DONE).SetText(CODE, GameUser::m_CustomerCode);
            Window(eWindow::DONE).SetText(PASSWARD, GameUser::m_CustomerPassward);  // to be noted down
            GameUser::m_CustomerPassward.clear();
            Show(eWindow::DONE);
            m_ConnectSubStep = eSubStep::DONE_WAIT;
            break;
        case eSubStep::DONE_WAIT:
            if (std::exchange(m_BtnInput[eWindow::DONE], -1) != Done::OK) break;
            Window(eWindow::DONE).SetText(PASSWARD, "");
            Hide(eWindow::DONE);
            GoTopDialog();
            break;
        default:
            ContFailed();
            break;
    }
}

void ConfigInheritanceForm::ContConnect() {
    auto& dialog = *Dialog::Instance();
    switch (m_ConnectSubStep) {
        case eSubStep::CONNECT_OPEN:
            ShowEntry(false);
            m_ConnectSubStep = eSubStep::CONNECT_WAIT;
            break;
        case eSubStep::CONNECT_WAIT:
            if (ContWarning()) break;
            switch (const int32_t pressed = std::exchange(m_BtnInput[eWindow::ENTRY], -1)) {
                case Entry::PASSWARD:
                    Hide(eWindow::ENTRY);
                    m_ConnectSubStep = eSubStep::CONNECT_ASK;
                    break;
                case Entry::INPUT_CODE:
                case Entry::INPUT_PASSWARD:
                    OpenKeyboard(pressed == Entry::INPUT_PASSWARD);
                    break;
                case Entry::CANCEL:
                    Hide(eWindow::ENTRY);
                    GoTopDialog();
                    break;
                default:
                    break;
            }
            break;
        case eSubStep::CONNECT_ASK:
            dialog.SetDispDialogButton2(Dialog::eDialogSize::SIZE_L, Text(T::ACCOUNT_CONNECT_003_2),
                                        Text(T::TITLE_BTN_YES), Text(T::TITLE_BTN_NO), "", Text(T::TITLE_CONFIRM));
            m_ConnectSubStep = eSubStep::CONNECT_ANSWER;
            break;
        case eSubStep::CONNECT_ANSWER:
            if (const eUiBtnType answer = dialog.GetDialogBtnTypeWithClose(); answer == eUiBtnType::Btn01) {
                m_AccountConnectAccess = true;
                m_ConnectSubStep = eSubStep::CONNECT_ACCESS;
            } else if (answer == eUiBtnType::Btn02) {
                GoTopDialog();
            }
            break;
        case eSubStep::CONNECT_ACCESS:
            if (m_NetResult == 0) break;
            GameUser::m_CustomerPassward.clear();
            m_ConnectSubStep = std::exchange(m_NetResult, 0) > 0 ? eSubStep::DONE_OPEN : eSubStep::FAILED_OPEN;
            break;
        case eSubStep::DONE_OPEN:
            Tell(T::ACCOUNT_CONNECT_011, Text(T::ACCOUNT_CONNECT_010));
            m_ConnectSubStep = eSubStep::DONE_WAIT;
            break;
        case eSubStep::DONE_WAIT:
            if (!Answered()) break;
            m_GoTitle = true;
            m_ConnectSubStep = eSubStep::DONE_TITLE;
            break;
        default:
            ContFailed();
            break;
    }
}

void ConfigInheritanceForm::ContFailed() {
    if (m_ConnectSubStep == eSubStep::FAILED_OPEN) {
        GameUser::m_CustomerPassward.clear();
        Dialog::Instance()->SetDispDialogOk(
            Dialog::eDialogSize::SIZE_S, GameTextData::GetTextData(T::ACCOUNT_CONNECT_013, {m_AccountConnectErrorCode}),
            Text(T::ACCOUNT_CONNECT_012));
        m_ConnectSubStep = eSubStep::FAILED_WAIT;
    } else if (m_ConnectSubStep == eSubStep::FAILED_WAIT && Answered()) {
        GoTopDialog();
    }
}

void ConfigInheritanceForm::SetNetResult(int32_t result, int32_t errorCode) {
    m_PasswerdAccess = result == 0;
    m_NetResult = result;
    m_AccountConnectErrorCode = errorCode;
}
void ConfigInheritanceForm::ContAccountConnectAccess(int32_t result, int32_t errorCode) {
    m_AccountConnectAccess = result == 0;
    m_NetResult = result;
    m_AccountConnectErrorCode = errorCode;
}

// --- Buttons

void ConfigInheritanceForm::Pressed(eWindow window, eUiBtnType type) {
    const int32_t pressed = IndexOf(BUTTONS[window], type);
    if (window != eWindow::TOP && pressed == Entry::COPY) {  // the same place in both windows
        Clipboard::SetText(GameUser::m_CustomerCode);
        Tell(T::ACCOUNT_CONNECT_006);
    } else if (pressed >= 0 && !(window == eWindow::ENTRY && pressed == Entry::BTN0)) {
        m_BtnInput[window] = pressed;
    }
}

// Stays as long as the windows do. During a request it does nothing.
bool ConfigInheritanceForm::CallbackBackButton() {
    switch (m_ConnectSubStep) {
        case eSubStep::TOP_WAIT:
            m_BtnInput[eWindow::TOP] = Top::CANCEL;
            break;
        case eSubStep::PASSWARD_WAIT:
        case eSubStep::CONNECT_WAIT:
            m_BtnInput[eWindow::ENTRY] = Entry::CANCEL;
            break;
        case eSubStep::DONE_WAIT:
            m_BtnInput[eWindow::DONE] = Done::OK;
            break;
        default:
            break;
    }
    return false;
}

// --- Entering a code and a password

void ConfigInheritanceForm::ShowEntry(bool registration) {
    GameUiObject& ui = Window(eWindow::ENTRY);
    ui.SetLayerDisp("sw_set_title_service_2_con_btn_05", !registration);
    ui.SetLayerDisp("sw_set_title_service_2_con_btn_03", false);
    ui.SetText(TITLE, Text(registration ? T::TITLE_BTN_TEXT_DATA_1 : T::TITLE_BTN_TEXT_DATA_2));
    ui.SetText(EXPLANATION, Text(registration ? T::ACCOUNT_CONNECT_002 : T::ACCOUNT_CONNECT_003));
    ui.SetBtnText(eUiBtnType::Btn04, Text(registration ? T::TITLE_BTN_TEXT_DATA_3 : T::TITLE_BTN_TEXT_DATA_2));
    ui.SetBtnText(eUiBtnType::Cancel, Text(T::TITLE_BTN_TEXT_CANCEL));
    Show(eWindow::ENTRY);
    ChkPasswardString();
}

void ConfigInheritanceForm::ShowCodeAndPassward() {
    const std::string &code = GameUser::m_CustomerCode, &password = GameUser::m_CustomerPassward;
    GameUiObject& ui = Window(eWindow::ENTRY);
    ui.SetText(CODE, code.empty() ? Text(T::ACCOUNT_CONNECT_009) : code);
    ui.SetText(PASSWARD, password.empty() ? Text(T::ACCOUNT_CONNECT_008)
                                          : std::string(static_cast<size_t>(Units(password)), '*'));
}

void ConfigInheritanceForm::OpenKeyboard(bool passward) {
    const bool registration = m_StepMain == eStepMain::PASSWARD;
    ComKeyboard::Instance()->Open(
        GameUpdate::GetCanvasOver(), passward ? GameUser::m_CustomerPassward : GameUser::m_CustomerCode,
        passward ? ComKeyboard::eHeaderType::INPUT_PASSWARD : ComKeyboard::eHeaderType::INPUT_CUSTOMER_CODE,
        [self = Ref<ConfigInheritanceForm>(this), passward](ComKeyboard*, const ComKeyboardEventArgs& args) {
            if (!self || args.Canceled) return;
            (passward ? GameUser::m_CustomerPassward : GameUser::m_CustomerCode) = args.Text;
            self->ChkPasswardString();
        },
        PASSWARD_CHARA_MAX, true,
        Text(!passward      ? T::INPUT_DIALOG_COMMENT_CUSTOMER_CODE
             : registration ? T::INPUT_DIALOG_COMMENT_PASSWORD1
                            : T::INPUT_DIALOG_COMMENT_PASSWORD2),
        Text(!passward      ? T::INPUT_DIALOG_HEADER_CUSTOMER_CODE
             : registration ? T::INPUT_DIALOG_HEADER_PASSWORD1
                            : T::INPUT_DIALOG_HEADER_PASSWORD2));
}

void ConfigInheritanceForm::SetEntryButtons(bool enable) {
    for (auto button : {Entry::INPUT_CODE, Entry::INPUT_PASSWARD, Entry::COPY, Entry::CANCEL})
        Window(eWindow::ENTRY).SetButtonEnableTouchAndGray(CONNECT2[button], enable);
}

// The dialog about an unfit password; true = it is or was there in this frame.
bool ConfigInheritanceForm::ContWarning() {
    if (!m_PassWarningOpen) return false;
    if (Dialog::Instance()->GetDialogCloseComp()) {
        m_PassWarningOpen = false;
        SetEntryButtons(true);
    }
    return true;
}

void ConfigInheritanceForm::ChkPasswardString() {
    const std::string& password = GameUser::m_CustomerPassward;
    const int32_t length = Units(password);
    const bool valid =
        length >= PASSWARD_CHARA_MIN && length <= PASSWARD_CHARA_MAX && GameNgWord::ChkPassword(password);
    if (!valid && !password.empty()) {
        m_PassWarningOpen = true;
        Tell(T::ACCOUNT_CONNECT_014);
        SetEntryButtons(false);
    }
    ShowCodeAndPassward();
    Window(eWindow::ENTRY).SetButtonEnableTouchAndGray(eUiBtnType::Btn04, valid && !GameUser::m_CustomerCode.empty());
}
