#pragma once
#include "framework/screen/MenuMan.h"
#include "net/GameNetStepBase.h"

// A command given by three callbacks, for screens that need no class of their own.
struct GameNetCallbacks {
    ENUM(eFailure, ERROR_PAGE, CLAIMED);  // what follows a failure: the error page, or what the callback itself did
    std::function<Ptr<GameNetPostBase>()> m_CallbackInit;
    std::function<int32_t(GameNetPostBase&)> m_CallbackComp;  // its status; 0 = once more in the next frame
    std::function<eFailure(GameNetPostBase&)> m_CallbackError;
};

class GameNetGeneralAccess : public GameNetStepBase {
public:
    explicit GameNetGeneralAccess(GameNetCallbacks callbacks) : m_Callbacks(std::move(callbacks)) {}
    void InitStart() override { m_NetAccess = m_Callbacks.m_CallbackInit(); }
    int32_t ContCompleted() override { return m_Callbacks.m_CallbackComp(*m_NetAccess); }
    void ContError(int32_t& status) override {
        if (m_Callbacks.m_CallbackError(*m_NetAccess) == GameNetCallbacks::eFailure::CLAIMED)
            status = eAccessStat::FAILED;
    }

    GameNetCallbacks m_Callbacks;
};

class GameNetComGeneral : public ComBase {
public:
    ENUM(eStepAccess, START, WAIT, COMPLETE, NUM);
    GameNetComGeneral();
    void SetAccessCallback(GameNetCallbacks callbacks) { m_Callbacks = std::move(callbacks); }
    bool IsReady() override;
    void Destroy() override;

    Ptr<GameNetGeneralAccess> m_NetAccess;
    GameNetCallbacks m_Callbacks;
    eStepAccess m_StepAccess = eStepAccess::START;

private:
    void CallbackContAccess();
};

// A stack that only sends: MenuMan::MenuStackPush(New<GameNetGeneralStackBase>(GameNetCallbacks{init, comp, error})).
// Its callbacks pop it.
class GameNetGeneralStackBase : public MenuStackBase {
public:
    explicit GameNetGeneralStackBase(GameNetCallbacks callbacks) : m_Callbacks(std::move(callbacks)) {}
    void ComInsert() override;

    Ptr<GameNetComGeneral> m_ComAccess;
    GameNetCallbacks m_Callbacks;
};

// The menu of a stack that only sends: pops the stack as soon as its jobs are done.
class MenuBaseCom : public MenuBase {
public:
    void FormInsert() override;

    Ref<MenuStackBase> ComStack;  // none: the current one
};
