#pragma once
#include "ui/ComMesDisp.h"

class GameEventScriptLogInfo;
class GameUiEventScriptMain;
class GameUiObject;

// What is said in a story scene: the message window, the text in the middle, and the backlog.
class GameUiEventScriptText {
public:
    static constexpr int32_t TEXT_SPEED_DEFAULT = 2;  // 30 characters a second

    explicit GameUiEventScriptText(GameUiEventScriptMain& main);
    void WorkInit();
    void InitStartFinal() { m_MainWindowTextFg = m_CenterTextFg = false; }
    void Release();
    void UpdateSpeed();
    void UpdateShake() {
        if (m_UpdateMesShake) (this->*m_UpdateMesShake)();
    }
    void UpdateText();

    // speed: 60ths of a second for a character, 0 = all at once, negative = the default.
    // textObject: MESSAGE or MESSAGE_LARGE of GameUiEventScriptMain::eTextDisp
    void SetMainWindowTextReq(int32_t, const std::string& name, const std::string& text, const std::string& emphasis,
                              int32_t speed, int32_t textObject);
    void SetMainWindowTextAllReq();
    bool ChkMainWindowTextFinish();
    void SetMainWindowNextIconDisp(bool disp);
    void SetNameBoardDisp(bool disp);
    void SetCenterTextReq(const std::string& text, int32_t speed);
    // seconds: 0 = until it is stopped, negative = until the text has appeared.
    // delay: seconds, or negative = after so many characters
    void SetMesShake(float speed, float seconds, float delay);
    void StopMesShake();
    void MessageWindowClear();  // when it comes in

    // --- The backlog
    void LogBaseInitLayout(GameUiObject* log);
    void CreateLog(const std::string& name, const std::string& text);
    std::vector<Ptr<GameEventScriptLogInfo>>& GetLogList() { return m_LogList; }
    void SetLogOpenAnime();
    bool IsLogOpenAnimEnd();
    void SetLogTouchAnime();
    void SetLogCloseAnime();
    bool ChkLogCloseAnime();  // true while it closes
    void LogCloseBtn();
    void LogDisp(bool disp);
    GameUiObject* LogBase() const { return m_UiLogBaseObject; }

    bool m_InMessageClear = true;  // the window is emptied when it comes in

private:
    using Step = void (GameUiEventScriptText::*)();
    void DelayMesShake();
    void DelayMesShakeText();
    void StartMesShake();
    void CountMesShake();
    float FrameSec() const;  // doubled by fast forward

    GameUiEventScriptMain& m_Main;
    Ptr<ComMesDisp> m_MesDisp, m_EmphasisDisp, m_MesDisp_L, m_MesDisp_R;
    bool m_MainWindowTextFg = false, m_CenterTextFg = false;
    std::string m_CurrentText;
    float m_DefSpeed = TEXT_SPEED_DEFAULT;
    int32_t m_MesShakeDelayNum = 0;
    float m_MesShakeDelaySec = 0, m_MesShakeCount = 0, m_MesShakeSpeed = 1;
    Step m_UpdateMesShake = nullptr;
    Ptr<GameUiObject> m_UiLogBaseObject;
    std::vector<Ptr<GameEventScriptLogInfo>> m_LogList;
};
