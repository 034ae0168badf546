#include "scenes/AccountWindows.h"

#include "data/messages/GameNgWord.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/scene/SceneObject.h"
#include "game/GameUpdate.h"
#include "ui/Ask.h"
#include "ui/ComKeyboard.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using T = GameTextData::eTextNo;
using Btn = eUiBtnType_;

namespace {
constexpr const char* VIEWS[] = {"root_title_service_1_set_title_service", "root_title_service_2_set_title_service",
                                 "root_title_service_3_set_title_service"};
constexpr const char *CODE_BUTTON = "sw_set_title_service_2_con_btn_05",
                     *UNUSED[] = {"", "sw_set_title_service_2_con_btn_03", "sw_set_title_service_3_con_btn_00"};
constexpr eUiBtnType CHOICES[] = {Btn::Btn00, Btn::Btn01, Btn::Cancel};

std::string Text(T text) { return GameTextData::GetTextData(text); }
Question Notice(const std::string& text, const std::string& title = {}) {
    return {.text = text, .title = title, .buttons = eAsk::OK, .header = Text(T::TITLE_CONFIRM)};
}
}  // namespace

const char* AccountWindows::LayoutPath(eWindow window) {
    static constexpr const char* PATHS[] = {"Layout/title/root_title_service_1_layout_root",
                                            "Layout/title/root_title_service_2_layout_root",
                                            "Layout/title/root_title_service_3_layout_root"};
    return PATHS[window];
}

AccountWindows::AccountWindows(Windows windows) : m_Windows(std::move(windows)) {
    JobAdd(&AccountWindows::Cont);
    for (eWindow window : {eWindow::TOP, eWindow::ENTRY, eWindow::DONE}) {
        auto& ui = Window(window);
        ui.SetActive(false);
        ui.SetButtonCallbackAll({}, Late(this, [this, window](eUiBtnType type) { Pressed(window, type); }),
                                window == eWindow::TOP ? Late(this, &AccountWindows::Chosen) : UiButtonHandler());
        ui.SetText(EMPTY, "");
        ui.SetText(TITLE, Text(T::TITLE_BTN_TEXT_DATA_TOP));
        if (window == eWindow::TOP) continue;
        ui.SetText(CODE_LABEL, Text(T::ACCOUNT_CONNECT_004));
        ui.SetText(PASSWARD_LABEL, Text(T::ACCOUNT_CONNECT_005));
        ui.SetText(PASSWARD, "");
        ui.SetLayerDisp(UNUSED[window], false);
    }
    Window(eWindow::ENTRY).SetLayerDisp("sw_set_title_service_2_con_btn_00", false);
    auto &top = Window(eWindow::TOP), &done = Window(eWindow::DONE);
    top.SetText(EXPLANATION, Text(T::ACCOUNT_CONNECT_001));
    top.SetBtnText(Btn::Btn00, Text(T::TITLE_BTN_TEXT_DATA_1));
    top.SetBtnText(Btn::Btn01, Text(T::TITLE_BTN_TEXT_DATA_2));
    top.SetBtnText(Btn::Cancel, Text(T::TITLE_BTN_TEXT_CANCEL));
    done.SetText(EXPLANATION, Text(T::ACCOUNT_CONNECT_007));
    done.SetBtnText(Btn::Ok, Text(T::TITLE_BTN_TEXT_OK));
}

// --- Coming and going

void AccountWindows::Show(eWindow window) {
    auto& ui = Window(window);
    ui.Root()->SetLastSibling();
    ui.SetLayerAnime(VIEWS[window], "go_in", "st_in", false);
    ui.SetActive(true);
    m_Hiding[static_cast<size_t>(window)] = false;
    m_Open = window;
}
void AccountWindows::Hide() {
    const eWindow window = std::exchange(m_Open, eWindow::NUM);
    Window(window).SetLayerAnime(VIEWS[window], "go_out", "st_out", false);
    m_Hiding[static_cast<size_t>(window)] = true;
}
void AccountWindows::Cont() {
    for (int32_t i = 0; i < eWindow::NUM; ++i) {
        bool& hiding = m_Hiding[static_cast<size_t>(i)];
        if (!hiding || Window(i).ChkLayerAnimePlaying(VIEWS[i])) continue;
        Window(i).SetActive(false);
        hiding = false;
    }
}

void AccountWindows::Open(bool canRegister) {
    m_CanRegister = canRegister;
    for (auto type : CHOICES) Window(eWindow::TOP).SetButtonForceOff(type, true);
    Window(eWindow::TOP).SetButtonEnableTouchAndGray(Btn::Btn00, canRegister);
    m_BackKey.Set(Late(this, &AccountWindows::Back));
    Show(eWindow::TOP);
}
void AccountWindows::End(const std::function<void()>& ended) {
    m_BackKey.Clear();
    if (auto act = ended) act();
}

// While a request runs no window is open, and the key does nothing.
void AccountWindows::Back() {
    if (m_Open != eWindow::NUM) Pressed(m_Open, m_Open == eWindow::DONE ? Btn::Ok : Btn::Cancel);
}

// --- Buttons

void AccountWindows::Chosen() {
    for (auto type : CHOICES) Window(eWindow::TOP).SetButtonEnableTouchAndGray(type, false);
}
void AccountWindows::Pressed(eWindow window, eUiBtnType type) {
    if (window != m_Open) return;
    if (window == eWindow::ENTRY) return PressedEntry(type);
    if (window == eWindow::DONE) {
        if (type == Btn::Btn00) return CopyCode();
        if (type != Btn::Ok) return;
        Hide();
        return End(Noted);
    }
    if (std::ranges::find(CHOICES, type) == std::end(CHOICES)) return;
    Window(window).GetButton(type)->SetImpAnim();
    Hide();
    type == Btn::Cancel ? End(Cancelled) : ShowEntry(type == Btn::Btn00);
}

void AccountWindows::PressedEntry(eUiBtnType type) {
    switch (type) {
        case Btn::Btn03:
            return CopyCode();
        case Btn::Btn04:
            Hide();
            return m_Registers ? Register() : AskTransfer();
        case Btn::Btn05:
        case Btn::Btn06:
            return OpenKeyboard(type == Btn::Btn06);
        case Btn::Cancel:
            Hide();
            return Open(m_CanRegister);
        default:
            return;
    }
}

void AccountWindows::CopyCode() {
    Clipboard::SetText(GameUser::m_CustomerCode);
    ShowQuestion(Notice(Text(T::ACCOUNT_CONNECT_006)));
}

// --- Entering a code and a password

void AccountWindows::ShowEntry(bool registers) {
    m_Registers = registers;
    if (registers) GameUser::m_CustomerCode = GameOption::m_CustomerCode;
    auto& ui = Window(eWindow::ENTRY);
    ui.SetLayerDisp(CODE_BUTTON, !registers);
    ui.SetBtnRaycastTarget("con_btn_01", !registers);
    ui.SetText(TITLE, Text(registers ? T::TITLE_BTN_TEXT_DATA_1 : T::TITLE_BTN_TEXT_DATA_2));
    ui.SetText(EXPLANATION, Text(registers ? T::ACCOUNT_CONNECT_002 : T::ACCOUNT_CONNECT_003));
    ui.SetBtnText(Btn::Btn04, Text(registers ? T::TITLE_BTN_TEXT_DATA_3 : T::TITLE_BTN_TEXT_DATA_2));
    ui.SetBtnText(Btn::Cancel, Text(T::TITLE_BTN_TEXT_CANCEL));
    Show(eWindow::ENTRY);
    ChkPasswardString();
}

void AccountWindows::SetEntryButtons(bool enable) {
    for (auto type : {Btn::Btn05, Btn::Btn06, Btn::Btn03, Btn::Cancel})
        Window(eWindow::ENTRY).SetButtonEnableTouchAndGray(type, enable);
}

void AccountWindows::OpenKeyboard(bool passward) {
    ComKeyboard::Instance()->Open(
        GameUpdate::GetCanvasOver(), passward ? GameUser::m_CustomerPassward : GameUser::m_CustomerCode,
        passward ? ComKeyboard::eHeaderType::INPUT_PASSWARD : ComKeyboard::eHeaderType::INPUT_CUSTOMER_CODE,
        Late(this,
             [this, passward](const ComKeyboardEventArgs& args) {
                 if (args.Canceled) return;
                 (passward ? GameUser::m_CustomerPassward : GameUser::m_CustomerCode) = args.Text;
                 ChkPasswardString();
             }),
        PASSWARD_CHARA_MAX, true,
        Text(!passward     ? T::INPUT_DIALOG_COMMENT_CUSTOMER_CODE
             : m_Registers ? T::INPUT_DIALOG_COMMENT_PASSWORD1
                           : T::INPUT_DIALOG_COMMENT_PASSWORD2),
        Text(!passward     ? T::INPUT_DIALOG_HEADER_CUSTOMER_CODE
             : m_Registers ? T::INPUT_DIALOG_HEADER_PASSWORD1
                           : T::INPUT_DIALOG_HEADER_PASSWORD2));
}

// Shows what has been entered, and whether that will do.
void AccountWindows::ChkPasswardString() {
    const std::string &code = GameUser::m_CustomerCode, &password = GameUser::m_CustomerPassward;
    const int32_t length = Units(password);
    const bool valid =
        length >= PASSWARD_CHARA_MIN && length <= PASSWARD_CHARA_MAX && GameNgWord::ChkPassword(password);
    if (!valid && !password.empty()) {
        SetEntryButtons(false);
        Ask(Notice(Text(T::ACCOUNT_CONNECT_014)), this, [this] { SetEntryButtons(true); });
    }
    auto& ui = Window(eWindow::ENTRY);
    ui.SetText(CODE, code.empty() ? Text(T::ACCOUNT_CONNECT_009) : code);
    ui.SetText(PASSWARD,
               password.empty() ? Text(T::ACCOUNT_CONNECT_008) : std::string(static_cast<size_t>(length), '*'));
    ui.SetButtonEnableTouchAndGray(Btn::Btn04, valid && !code.empty());
}

// --- The requests

void AccountWindows::AskTransfer() {
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogButton2(eDialogSize::SIZE_L, Text(T::ACCOUNT_CONNECT_003_2), Text(T::TITLE_BTN_YES),
                                        Text(T::TITLE_BTN_NO), "", Text(T::TITLE_CONFIRM));
        },
        this, [this](eUiBtnType answer) { answer == Btn::Btn01 ? Transfer() : Open(m_CanRegister); });
}

void AccountWindows::Answered(int32_t code) {
    if (code == 0 && m_Registers) return ShowRegistered();
    if (code == 0)
        return Ask(Notice(Text(T::ACCOUNT_CONNECT_011), Text(T::ACCOUNT_CONNECT_010)), this,
                   [this] { End(TakenOver); });
    Ask(Notice(GameTextData::GetTextData(T::ACCOUNT_CONNECT_013, {code}), Text(T::ACCOUNT_CONNECT_012)), this,
        [this] { Open(m_CanRegister); });
}

void AccountWindows::ShowRegistered() {
    auto& done = Window(eWindow::DONE);
    done.SetText(CODE, GameUser::m_CustomerCode);
    done.SetText(PASSWARD, GameUser::m_CustomerPassward);  // to be noted down
    Show(eWindow::DONE);
}
