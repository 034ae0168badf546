#pragma once
#include "features/missions/MissionRules.h"
#include "net/CommonAccess.h"

// What the missions ask the server: the lists, and rewards. What fails leads to the error page, save that the missions'
// time is over.

struct AchieveGetListAccess : Access<NetAchieveGetAchieveList> {
    using ListFunc = std::function<void(const MissionRules::Records& achieveList)>;
    explicit AchieveGetListAccess(ListFunc SetMissionListFunc);
};

struct NetAchieveGetAchieveRewardAccess : Access<NetAchieveGetAchieveReward> {
    ENUM(eAccessStat, ERROR = -1, WAIT, COMPLETE, FAILED, OUT_OF_TERM, NUM);
    using Reply = NetAchieveGetAchieveReward::DecodeData;
    using ReplyFunc = std::function<void(const Reply&)>;
    NetAchieveGetAchieveRewardAccess(int32_t kind, std::vector<int32_t> ids, ReplyFunc SetMissionListFunc);
    void HandleOwnError(int32_t& status) override;
};

class MissionComGetList : public CommonAccessCom {
public:
    void SetListFunc(AchieveGetListAccess::ListFunc func) { m_SetMissionListFunc = std::move(func); }

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<AchieveGetListAccess>(m_SetMissionListFunc); }

private:
    AchieveGetListAccess::ListFunc m_SetMissionListFunc;
};

// When the missions' time is over, it says so and leads home.
class MissionComGetReward : public CommonAccessCom {
public:
    ENUM(eTerm, OPEN, FADE, OUT_OF_TERM);
    MissionComGetReward() { JobAdd(&MissionComGetReward::TermExec); }
    void SetData(int32_t kind, std::vector<int32_t> ids) { m_AchieveKbn = kind, m_IdList = std::move(ids); }
    void SetListFunc(NetAchieveGetAchieveRewardAccess::ReplyFunc func) { m_SetMissionListFunc = std::move(func); }
    bool IsReady() override { return CommonAccessCom::IsReady() && m_Term == eTerm::OPEN; }

protected:
    Ptr<GameNetStepBase> CreateAccess() override {
        return New<NetAchieveGetAchieveRewardAccess>(m_AchieveKbn, m_IdList, m_SetMissionListFunc);
    }
    void Ended(int32_t status) override;

private:
    void TermExec();
    void LeaveHome();
    eTerm m_Term = eTerm::OPEN;
    int32_t m_AchieveKbn = 0;
    std::vector<int32_t> m_IdList;
    NetAchieveGetAchieveRewardAccess::ReplyFunc m_SetMissionListFunc;
};

// Stacks that only ask. Whoever gets the reply pops them.
class MissionComGetListStack : public MenuStackBase {
public:
    explicit MissionComGetListStack(AchieveGetListAccess::ListFunc func) : SetFunc(std::move(func)) {}
    void ComInsert() override { ComCreate<MissionComGetList>()->SetListFunc(SetFunc); }
    AchieveGetListAccess::ListFunc SetFunc;
};
class MissionComGetRewardStack : public MenuStackBase {
public:
    MissionComGetRewardStack(int32_t kind, std::vector<int32_t> ids, NetAchieveGetAchieveRewardAccess::ReplyFunc func)
        : SetFunc(std::move(func)), m_AchieveKbn(kind), m_IdList(std::move(ids)) {}
    void ComInsert() override;
    NetAchieveGetAchieveRewardAccess::ReplyFunc SetFunc;
    const int32_t m_AchieveKbn;
    const std::vector<int32_t> m_IdList;
};

// The missions: asks for their lists, and shows them when they are there.
class MenuMissionStack : public MenuStackBase {
public:
    void ComInsert() override;
    void MenuInsert() override;
    void SetMissionList(const MissionRules::Records& achieveList);

private:
    MissionRules::Lists m_MissionList;
    bool m_ComErrorFlg = true;  // until they are there
};
