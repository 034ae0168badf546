#pragma once
#include "data/Records.h"
#include "framework/screen/ComBase.h"
#include "net/GameNetStepBase.h"

// A request of the battle scene: runs its access until that has succeeded or answered a refusal that the battle knows.
// All other failures end on the error page.
class BtlComAccess : public ComBase {
public:
    ENUM(eStepAccess, START, WAIT, COMPLETE);
    // The refusals of quests and the tower; raids know 1 (the boss has fallen) and 2, the others only 1.
    ENUM(eStartFailedType, NONE, LIMIT_OVER, COST_FAILED, OTHER);

    BtlComAccess();
    bool IsReady() override { return m_StepAccess == eStepAccess::COMPLETE; }

    Ptr<GameNetStepBase> m_NetAccess;
    int32_t m_StepAccess = eStepAccess::START;
    int32_t m_StartFaildType = eStartFailedType::NONE;

protected:
    virtual Ptr<GameNetStepBase> CreateAccess() = 0;
    virtual bool TakeStatus(int32_t /*status*/) { return false; }  // of a claimed refusal; true ends the job

private:
    void CallbackContAccess();
};

#define BTL_COM(Name)                                 \
    class Name : public BtlComAccess {                \
    protected:                                        \
        Ptr<GameNetStepBase> CreateAccess() override; \
    };
#define BTL_COM_REFUSED(Name)                         \
    class Name : public BtlComAccess {                \
    protected:                                        \
        Ptr<GameNetStepBase> CreateAccess() override; \
        bool TakeStatus(int32_t status) override;     \
    };

// The start, by kind of battle: its reply fills both sides' units, the waves and the missions.
BTL_COM_REFUSED(BtlComStartAccess)
BTL_COM_REFUSED(BtlComRaidStartAccess)
BTL_COM_REFUSED(BtlComTowerStartAccess)
BTL_COM_REFUSED(BtlComTroubleStartAccess)
BTL_COM_REFUSED(BtlComDungeonStartAccess)
// The end: reports the fight and keeps what the server grants for the results.
BTL_COM(BtlComEndAccess)
BTL_COM(BtlComRaidEndAccess)
BTL_COM(BtlComTowerEndAccess)
// From the result screens.
BTL_COM(BtlComContinueAccess)
BTL_COM_REFUSED(BtlComNextQuestAccess)
#undef BTL_COM
#undef BTL_COM_REFUSED

// Follows the helper's owner; a refusal is shown before the job is ready.
class BtlComFriendAccess : public BtlComAccess {
public:
    bool m_FollowFailedFg = false;

protected:
    Ptr<GameNetStepBase> CreateAccess() override;
    bool TakeStatus(int32_t status) override;

private:
    static constexpr int32_t WARNING = 4;  // a step of its own
};

// The list of cleared tutorials, run by the result board itself.
Ptr<GameNetStepBase> CreateBtlNetTutoListAccess();

const RsvUnitList* StrongestHelper(const ReplyList<RsvUnitList>& helpers);  // none of none
