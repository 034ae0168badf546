#pragma once
#include <array>

#include "framework/screen/UiButtonTypes.h"

class GameUiEventScriptMain;

// What the player of a story scene steers it with: the buttons, fast forward and the way to skip.
class GameUiEventScriptControls {
public:
    ENUM(eUI, SKIP_BTN, LOG_BTN, MESSAGE_WIN, NEXT_MARK, NUM);

    explicit GameUiEventScriptControls(GameUiEventScriptMain& main) : m_Main(main) {}
    void WorkInit();
    void InitLayout();  // all parts out
    void UpdateSkip() {
        if (m_UpdateSkip) (this->*m_UpdateSkip)();
    }

    // skip: what stays when the rest goes; 0 nothing, 1 the skip button, 2 also the mark for more text
    void SetBaseUiDisp(bool show, int32_t skip);
    void InAnimSkipBtn(bool in);
    void InAnimLogBtn(bool in);
    void InAnimMessageWindow(bool in);
    bool IsUiAnimEnd();
    void SetBtnEnable(bool on);
    void SetBtnTouch(bool on);  // of the tap area and both buttons
    void FastForwardCheck();    // once a frame
    void FastForwrdSwitch(bool on);
    bool FastForward() const { return m_FastForwrdFlag; }
    float Ratio() const { return m_FastForwrdFlag ? 2.0f : 1.0f; }
    void CallSkip();
    bool ChkSkipUiDisp();
    void CloseWindow();
    void SkipCutsceneEnd();  // a running question is closed and counts as No
    bool IsBaseUiDisp() const { return m_BaseUiDispFg; }

    bool m_AutoButtonFg = false, m_SkipButtonFg = false;

private:
    using Step = void (GameUiEventScriptControls::*)();
    void InAnimButton(const char* cockpit, const char* layer, eUiBtnType button, eUI part, bool in);
    void UpdateSkipInit();
    void UpdateSkipAsked() {}
    void SkipAnswered(eUiBtnType answer);
    void UpdateSkipNetWait();
    void UpdateSkipConfirmWait();
    void UpdateSkipCutsceneWait();
    void SkipFinished();

    GameUiEventScriptMain& m_Main;
    std::array<bool, eUI::NUM> m_UiEnableArray{};
    bool m_BaseUiDispFg = false, m_FastForwrdFlag = false, m_SkipConfirm = false;
    float m_FastForwrdTime = 0, m_NetErrorCheckCount = 0;
    Step m_UpdateSkip = nullptr;
    bool m_SkipUserResult = false;
    int32_t m_SkipQuestion = 0;  // counts them: only the last one's answer matters
};
