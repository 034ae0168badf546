#include "battle/net/BtlComAccess.h"

namespace {
// Succeeds at once.
class NoAccess : public GameNetStepBase {
public:
    void InitStart() override {}
    int32_t ContCompleted() override { return eAccessStat::COMPLETE; }
};
}  // namespace

BtlComAccess::BtlComAccess() { JobAdd(&BtlComAccess::CallbackContAccess); }

void BtlComAccess::CallbackContAccess() {
    if (m_StepAccess == eStepAccess::START) {
        m_NetAccess = CreateAccess();
        m_StepAccess = m_NetAccess ? eStepAccess::WAIT : eStepAccess::COMPLETE;
    } else if (m_StepAccess == eStepAccess::WAIT) {
        int32_t status = m_NetAccess->ContMain();
        if (status == GameNetStepBase::eAccessStat::COMPLETE ||
            (status != GameNetStepBase::eAccessStat::WAIT && TakeStatus(status)))
            m_StepAccess = eStepAccess::COMPLETE;
    }
}

// Without an access the job is done at once.
Ptr<GameNetStepBase> BtlComRaidStartAccess::CreateAccess() {
    NotBuilt("the start request of a raid");
    return {};
}
bool BtlComRaidStartAccess::TakeStatus(int32_t) { return false; }
Ptr<GameNetStepBase> BtlComTowerStartAccess::CreateAccess() {
    NotBuilt("the start request of the tower");
    return {};
}
bool BtlComTowerStartAccess::TakeStatus(int32_t) { return false; }
Ptr<GameNetStepBase> BtlComTroubleStartAccess::CreateAccess() {
    NotBuilt("the start request of an area's trouble");
    return {};
}
bool BtlComTroubleStartAccess::TakeStatus(int32_t) { return false; }
Ptr<GameNetStepBase> BtlComDungeonStartAccess::CreateAccess() {
    NotBuilt("the start request of the dungeon");
    return {};
}
bool BtlComDungeonStartAccess::TakeStatus(int32_t) { return false; }
Ptr<GameNetStepBase> BtlComEndAccess::CreateAccess() {
    NotBuilt("the end request of a battle");
    return {};
}
bool BtlComEndAccess::TakeStatus(int32_t) { return false; }
Ptr<GameNetStepBase> BtlComRaidEndAccess::CreateAccess() {
    NotBuilt("the end request of a raid");
    return {};
}
bool BtlComRaidEndAccess::TakeStatus(int32_t) { return false; }
Ptr<GameNetStepBase> BtlComTowerEndAccess::CreateAccess() {
    NotBuilt("the end request of the tower");
    return {};
}
bool BtlComTowerEndAccess::TakeStatus(int32_t) { return false; }
Ptr<GameNetStepBase> BtlComContinueAccess::CreateAccess() {
    NotBuilt("the request to continue a lost battle");
    return {};
}
bool BtlComContinueAccess::TakeStatus(int32_t) { return false; }
Ptr<GameNetStepBase> BtlComNextQuestAccess::CreateAccess() {
    NotBuilt("the request for the next quest");
    return {};
}
bool BtlComNextQuestAccess::TakeStatus(int32_t) { return false; }
Ptr<GameNetStepBase> BtlComFriendAccess::CreateAccess() {
    NotBuilt("following a helper");
    return {};
}
bool BtlComFriendAccess::TakeStatus(int32_t) { return false; }
Ptr<GameNetStepBase> CreateBtlNetTutoListAccess() {
    NotBuilt("the list of tutorials after a battle");
    return New<NoAccess>();
}
