#pragma once
#include "framework/screen/ComBase.h"
#include "net/GameNetStepBase.h"

class TitleMenuTitleLogo;

// A server call of the title, made anew for each attempt. What it does not know how to take goes to the error page.
class TitleComAccess : public ComBase {
public:
    ENUM(eStepAccess, START, WAIT, COMPLETE);
    ENUM(eCallPhase, MENU, OTHER);  // for the title's menu newer versions and maintenance are no hindrance

    // It has ended, or the game goes to the error page.
    bool IsReady() override;
    bool ExceptionError() const { return m_ExceptionError; }

    Ptr<GameNetStepBase> m_NetAccess;
    eStepAccess m_StepAccess = eStepAccess::START;

protected:
    TitleComAccess();
    virtual Ptr<GameNetStepBase> CreateAccess() = 0;
    virtual bool TakeStatus(int32_t status) = 0;  // of an ended call; false for one that means nothing here
    bool m_ErrorPageEnds = true, m_CatchesExceptions = false, m_ExceptionError = false;

private:
    void CallbackContAccess();
};

// A login without more than the session, for whoever needs only that; no name is a new player, a refusal no login id.
class TitleLoginAccess : public GameNetStepBase {
public:
    ENUM(eAccessStat, ERROR = -1, WAIT, COMPLETE, FAILED, NEW_PLAYER, LOGIN_ID_LESS);
    void InitStart() override;
    int32_t ContCompleted() override;
    void ContError(int32_t& status) override;
};

class TitleComFileVersionAccess : public TitleComAccess {
public:
    TitleComFileVersionAccess() { m_CatchesExceptions = true; }
    PROPERTY(eCallPhase, CallPhase, m_CallPhase)
    bool NewApriFg() const { return m_NewApriFg; }

protected:
    Ptr<GameNetStepBase> CreateAccess() override;
    bool TakeStatus(int32_t status) override;
    eCallPhase m_CallPhase = eCallPhase::MENU;
    bool m_NewApriFg = false;
};

class TitleComMainteAccess : public TitleComAccess {
public:
    TitleComMainteAccess() { m_CatchesExceptions = true; }
    PROPERTY(eCallPhase, CallPhase, m_CallPhase)
    const std::string& TermsVer() const;
    bool MainteFg() const { return m_MainteFg; }
    bool NewApriFg() const { return m_NewApriFg; }

protected:
    Ptr<GameNetStepBase> CreateAccess() override;
    bool TakeStatus(int32_t status) override;
    eCallPhase m_CallPhase = eCallPhase::MENU;
    bool m_MainteFg = false, m_NewApriFg = false;
};

class TitleComLoginAccess : public TitleComAccess {
public:
    bool NewPlayerFg() const { return m_NewPlayerFg; }
    bool LoginIdLess() const { return m_LoginIdLess; }

protected:
    Ptr<GameNetStepBase> CreateAccess() override;
    bool TakeStatus(int32_t status) override;
    bool m_NewPlayerFg = false, m_LoginIdLess = false;
};

class TitleComNewPlayerAccess : public TitleComAccess {
public:
    TitleComNewPlayerAccess() { m_ErrorPageEnds = false; }
    void SetSendData(std::string name) { m_Name = std::move(name); }
    bool NgWordFg() const { return m_NgWordFg; }

protected:
    Ptr<GameNetStepBase> CreateAccess() override;
    bool TakeStatus(int32_t status) override;
    std::string m_Name;
    bool m_NgWordFg = false;
};

class TitleComGetTutorialAccess : public TitleComAccess {
public:
    TitleComGetTutorialAccess() { m_ErrorPageEnds = false; }

protected:
    Ptr<GameNetStepBase> CreateAccess() override;
    bool TakeStatus(int32_t) override { return false; }
};

class TitleComInterlockAccess : public TitleComAccess {
public:
    ENUM(eCallScene, TITLE, OPTION);
    PROPERTY(eCallScene, CallScene, m_CallScene)
    bool AccountFailedFg() const { return m_AccountFailedFg; }
    int32_t ErrorCode() const { return m_ErrorCode; }

protected:
    Ptr<GameNetStepBase> CreateAccess() override;
    bool TakeStatus(int32_t status) override;
    eCallScene m_CallScene = eCallScene::TITLE;
    bool m_AccountFailedFg = false;
    int32_t m_ErrorCode = 0;
};

class TitleComCustomerPwdAccess : public TitleComAccess {
public:
    int32_t ErrorCode() const { return m_ErrorCode; }
    bool MainteFg() const { return false; }

protected:
    Ptr<GameNetStepBase> CreateAccess() override;
    bool TakeStatus(int32_t status) override;
    int32_t m_ErrorCode = 0;
};

// The reward behind the link that launched the game.
class TitleComVazedarAccess : public TitleComAccess {
public:
    TitleComVazedarAccess() { m_ErrorPageEnds = false; }
    void SetSendData(std::string url, TitleMenuTitleLogo* titleMenu);

protected:
    Ptr<GameNetStepBase> CreateAccess() override;
    bool TakeStatus(int32_t status) override;
    std::string m_Url;
    Ref<TitleMenuTitleLogo> m_TitleMenu;  // is told the server's code
};
