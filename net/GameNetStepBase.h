#pragma once
#include "net/GameNetPostBase.h"

// Sends one command and applies its reply. A job calls ContMain once a frame until it answers something other than 0;
// called again after that, it sends a new command. What the access does not claim goes to the error page.
class GameNetStepBase : public Object {
public:
    ENUM(eStep, INIT_START, CONT_ACCESS_WAIT, CONT_ERROR_PAGE, CONT_ACCESS_FAILE, END_ALL, NUM);
    ENUM(eAccessStat, RETRY = -3, MAINTENANCE, ERROR, WAIT, COMPLETE, FAILED, NUM);

    virtual void ContAccessWait() {}
    virtual void InitStart() = 0;                              // makes the command: m_NetAccess = Send<...>(...)
    virtual int32_t ContCompleted() = 0;                       // applies the reply; 0 = once more in the next frame
    virtual void ContError(int32_t& status) { (void)status; }  // claims a failure by setting the status, also to ERROR

    int32_t ContMain();
    void InitNetAccess(Ptr<GameNetPostBase> command) { m_NetAccess = std::move(command); }
    void SetStepReq(eStep step) { m_StepReq = step; }
    void SetStepNext() { m_StepReq = static_cast<eStep>(m_Step + 1); }
    void ContEndAll() { m_StepReq = eStep::INIT_START; }
    int32_t ContErrorAll(bool& errorPage, bool& retry);
    static void ShowWaiting();  // in this frame: the connecting mark, and no touches (ui/GameUiLoadingMain.cpp)

    Ptr<GameNetPostBase> m_NetAccess;
    int32_t m_CntStep = -1;
    int32_t m_AccessStat = 0;
    eStep m_Step = eStep::INIT_START, m_StepReq = eStep::INIT_START;
};
