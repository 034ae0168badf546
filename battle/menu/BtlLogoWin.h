#pragma once
#include "battle/menu/BtlResultSteps.h"
#include "battle/menu/BtlScreen.h"

// After a won battle, and after every guild and raid battle: the logo, the best unit with its words, and a quest's last
// story scene.
class BtlResultLogoWin : public BtlScreenSteps, public BtlResultLogoWinTypes {
public:
    static constexpr float WIN_LOGO_DISP_SEC = 3, BGM_START_SEC = 0.75f, TIMEOUT_SEC = 15;
    float m_StartSec = 0;
    bool m_FinishReq = false;     // the screen may go on
    bool m_FinishAnimFg = false;  // it has closed
    bool m_GvGResultFinishAnimFg = false;
    bool m_BgmStartFg = false;

    void SetFinishReq() { m_FinishReq = true; }
    void SetFinishAnim() { m_FinishAnimFg = true; }
    void SetGvGResultFinishAnim() { m_GvGResultFinishAnimFg = true; }
    void InitAll() override;
    void ContMain() override;

private:
    void ContMission();
    void ContErase();
    void ContGvGAccess();
    bool StartDrama();
    bool m_FadeOutFg = false;
};

class BtlResUiLogoWinMain : public BtlScreenRes {
public:
    Ptr<GameUiObject> m_UiObject, m_UiGvGObject, m_UiMvpObject;  // the latter two only where there is something to say
    const char* m_InOutLayer = "";

protected:
    void ContInitLayout() override;
};

class BtlFormUiLogoWinMain : public BtlScreenForm, public BtlResultLogoWinTypes {
public:
    static constexpr float MVP_DISP_START = 1, GVG_RESULT_DISP_SEC = 3;
    BtlFormUiLogoWinMain(Ptr<BtlResultLogoWin> steps, Ptr<BtlResUiLogoWinMain> res);

    Ptr<BtlResultLogoWin> m_ResultLogoWin;
    Ptr<BtlResUiLogoWinMain> m_ResUiLogoWinMain;
    int32_t m_GvgResultSkip = 0;  // 0: waits, 1: starts, 2: shown
    bool m_MvpStartFg = false, m_MvpEndReq = false;

private:
    void ContInitStart() override;
    void ContForm() override;
    void InitGvGResult();
    static void SetGvGTexts(GameUiObject& object);
    void InitMvp();
    void ContMvp();
    void ContGvGResult();
};

class BtlMenuLogoWinMain : public BtlScreenMenu<BtlResultLogoWin, BtlResUiLogoWinMain, BtlFormUiLogoWinMain> {
protected:
    void ContUpdate() override;
};
