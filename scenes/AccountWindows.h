#pragma once
#include <array>

#include "framework/screen/JobBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"

class GameUiObject;

// The windows in which an account is taken along to another device, at the title and in the options: the choice, the
// entry of a code and a password, and what has been registered. Whoever has them sends the requests, and says with
// Answered how one ended. What is typed stays in GameUser, and is there when the windows open again.
class AccountWindows : public JobBase {
public:
    static constexpr int32_t PASSWARD_CHARA_MIN = 8, PASSWARD_CHARA_MAX = 20;
    ENUM(eWindow, TOP, ENTRY, DONE, NUM);
    using Windows = std::array<Ptr<GameUiObject>, eWindow::NUM>;
    static const char* LayoutPath(eWindow window);

    explicit AccountWindows(Windows windows);  // their layouts are there
    void Open(bool canRegister = true);
    // 0: done; otherwise the server's code, and the player chooses again.
    void Answered(int32_t code);

    std::function<void()> Register, Transfer;           // the requests
    std::function<void()> Cancelled, Noted, TakenOver;  // the ends: nothing, a password registered, another account

private:
    enum eText { EMPTY, EXPLANATION, CODE_LABEL, CODE, PASSWARD_LABEL, PASSWARD, TITLE };
    void Cont();
    GameUiObject& Window(int32_t window) const { return *m_Windows[static_cast<size_t>(window)]; }
    void Show(eWindow window);
    void Hide();
    void End(const std::function<void()>& ended);
    void Back();

    void Chosen();  // one of the first window's buttons is touched
    void Pressed(eWindow window, eUiBtnType type);
    void PressedEntry(eUiBtnType type);
    void ShowEntry(bool registers);
    void SetEntryButtons(bool enable);
    void OpenKeyboard(bool passward);
    void ChkPasswardString();
    void CopyCode();
    void AskTransfer();
    void ShowRegistered();

    const Windows m_Windows;
    std::array<bool, eWindow::NUM> m_Hiding{};
    eWindow m_Open = eWindow::NUM;  // the one that takes touches
    bool m_Registers = false, m_CanRegister = true;
    BackKey m_BackKey;
};
