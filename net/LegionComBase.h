#pragma once
#include "framework/screen/ComBase.h"
#include "net/GameNetStepBase.h"

// An access that tells its command's reply to whoever made it.
class LegionAccessBase : public GameNetStepBase {
public:
    ENUM(eAccessStat, ERROR = -1, WAIT, COMPLETE, FAILED, NUM);
    using OnContCompletedFunc = std::function<void(GameNetPostBase&)>;

    virtual Ptr<GameNetPostBase> CreateNetPostBase() = 0;
    // Claims a failure by setting the status, as a rule to -1.
    virtual void HandleOwnError(int32_t& status) { (void)status; }

    void InitStart() override { m_NetAccess = CreateNetPostBase(); }
    int32_t ContCompleted() override;
    void ContError(int32_t& status) override { HandleOwnError(status); }
    std::string GetErrorMessage() const { return m_NetAccess ? m_NetAccess->ErrorMessage() : std::string(); }
    int32_t GetErrorCode() const { return m_NetAccess ? m_NetAccess->ResultCode() : 0; }
    GameNetPostBase* GetPostBase() const { return m_NetAccess; }

    OnContCompletedFunc m_OnContCompleted;
    bool m_EnableCommonErrorDialogFlag = true;  // the job shows the server's message for a claimed failure
};

// The part of the job below that does not depend on the reply.
class LegionComCore : public ComBase {
public:
    ENUM(eStepAccess, START, WAIT, COMPLETE, MESSAGE, NUM);

    virtual Ptr<LegionAccessBase> CreateAccessBase() = 0;
    bool IsReady() override { return m_StepAccess == eStepAccess::COMPLETE; }
    bool SuccessFg() const { return m_SuccessFg; }
    int32_t ErrorCode() const { return m_ErrorCode; }
    bool IsCloseErrorDialog() const;

    std::function<void()> onFailed;
    Ptr<LegionAccessBase> m_NetAccess;
    eStepAccess m_StepAccess = eStepAccess::START;
    bool m_SuccessFg = false;
    int32_t m_ErrorCode = 0;
    bool m_WaitsForMessage = false;  // a failure is told, and the job ready, when the player has read why

protected:
    LegionComCore();
    virtual void OnSucceeded() = 0;

private:
    void CallbackContAccess();
};

// A job that runs an access once and reports through onSucceeded or onFailed; T is the reply record. The derived job
// makes the access, whose m_OnContCompleted fills m_DecodeData.
template <class T>
class LegionComBase : public LegionComCore {
public:
    std::function<void(T&)> onSucceeded;
    T m_DecodeData;

protected:
    void OnSucceeded() override {
        if (onSucceeded) onSucceeded(m_DecodeData);
    }
};

using PvPAccessBase = LegionAccessBase;
template <class T>
using PvPComBase = LegionComBase<T>;
