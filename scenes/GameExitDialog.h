#pragma once
#include "engine/base/Base.h"

class GameUiObject;

// Asks whether to quit the game, in a window of its own above everything.
class GameExitDialog : public Object {
public:
    static constexpr const char* LAYOUT_DIALOG_MAIN = "Layout/c_win/root_c_win_s_layout_root";
    ENUM(eStepMain, NONE, START, WAIT_OPEN, WAIT_INPUT, EXIT_GAME);
    ENUM(eBtnInputType, NONE, YES, NO);

    void SetOnApplicationQuit() { m_QuitReq = true; }  // opens it
    void ContMainUpdate();                             // once a frame
    void DialogClose();
    bool ChkDialogDisp() const { return m_StepMain != eStepMain::NONE; }
    bool QuitFg() const { return m_QuitFg; }
    void ForceQuitFlgTrue() { m_QuitFg = true; }

    Ptr<GameUiObject> m_UiObject;
    eStepMain m_StepMain = eStepMain::NONE;
    eBtnInputType m_BtnInputType = eBtnInputType::NONE;
    bool m_QuitReq = false;
    bool m_QuitFg = false;  // quitting was confirmed

private:
    bool IsLost() const;
    void ContInitDialog();
    void CallbackBtnYesAnimEnd() { m_BtnInputType = eBtnInputType::YES; }
    void CallbackBtnNoAnimEnd() { m_BtnInputType = eBtnInputType::NO; }
};
