#pragma once
#include "net/CommonAccess.h"
#include "net/commands/Quest.h"

// The requests around a quest's start. What fails goes to the error page, and nothing is told to whoever asked.

struct NetQuestGetQuestAccess : Access<NetQuestGetQuest> {
    using EndFunc = std::function<void(Ptr<NetQuestGetQuest>)>;
    NetQuestGetQuestAccess(int64_t questId, EndFunc endFunc);
};
struct NetQuestGetQuestDataAccess : Access<NetQuestGetQuestData> {  // also brings the player's corps
    using SetFunc = std::function<void(const NetQuestGetQuestData::DecodeData&)>;
    NetQuestGetQuestDataAccess(SetFunc setFunc, int64_t questId);
};
struct NetQuestGetQuestRewardAccess : Access<NetQuestGetQuestReward> {
    using EndFunc = std::function<void(const NetQuestGetQuestReward::DecodeData&)>;
    NetQuestGetQuestRewardAccess(int64_t questId, EndFunc endFunc);
};
struct NetQuestReadQuestAccess : Access<NetQuestReadQuest> {
    NetQuestReadQuestAccess(std::vector<int64_t> questIds, std::function<void()> endFunc);
};
struct NetQuestStartQuestBattleAccess : Access<NetQuestStartQuestBattle> {
    NetQuestStartQuestBattleAccess(int64_t userQuestId, int64_t reserveUnitUserId, int32_t corpsNo, int32_t retry)
        : Access({userQuestId, reserveUnitUserId, static_cast<int16_t>(corpsNo), static_cast<int16_t>(retry), 0, 0}) {}
};

class QuestGetDetailsDataCom : public CommonAccessCom {
public:
    void SetData(int64_t questId) { m_QuestId = questId; }
    void SetFunc(NetQuestGetQuestDataAccess::SetFunc setFunc) { m_SetFunc = std::move(setFunc); }

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<NetQuestGetQuestDataAccess>(m_SetFunc, m_QuestId); }

private:
    int64_t m_QuestId = 0;
    NetQuestGetQuestDataAccess::SetFunc m_SetFunc;
};
class QuestGetQuestCom : public CommonAccessCom {
public:
    void SetData(int64_t questId) { m_QuestId = questId; }
    void SetEndFunc(NetQuestGetQuestAccess::EndFunc endFunc) { m_EndFunc = std::move(endFunc); }

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<NetQuestGetQuestAccess>(m_QuestId, m_EndFunc); }

private:
    int64_t m_QuestId = -1;
    NetQuestGetQuestAccess::EndFunc m_EndFunc;
};
class QuestGetQuestRewardCom : public CommonAccessCom {
public:
    void SetData(int64_t questId) { m_QuestId = questId; }
    void SetFunc(NetQuestGetQuestRewardAccess::EndFunc endFunc) { m_EndFunc = std::move(endFunc); }

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<NetQuestGetQuestRewardAccess>(m_QuestId, m_EndFunc); }

private:
    int64_t m_QuestId = 0;
    NetQuestGetQuestRewardAccess::EndFunc m_EndFunc;
};
class QuestReadCom : public CommonAccessCom {
public:
    void SetData(std::vector<int64_t> questIds) { m_QuestIds = std::move(questIds); }
    void SetEndFunc(std::function<void()> endFunc) { m_EndFunc = std::move(endFunc); }

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<NetQuestReadQuestAccess>(m_QuestIds, m_EndFunc); }

private:
    std::vector<int64_t> m_QuestIds;
    std::function<void()> m_EndFunc;
};

// They only ask; whoever pushed one takes it away in the function that it gave.
class QuestGetQuestRewardComStack : public MenuStackBase {
public:
    QuestGetQuestRewardComStack(int64_t userQuestId, NetQuestGetQuestRewardAccess::EndFunc setFunc)
        : m_QuestId(userQuestId), m_SetFunc(std::move(setFunc)) {}
    void ComInsert() override;

private:
    int64_t m_QuestId;
    NetQuestGetQuestRewardAccess::EndFunc m_SetFunc;
};
class QuestReadComStack : public MenuStackBase {
public:
    QuestReadComStack(std::vector<int64_t> questIds, std::function<void()> endFunc)
        : m_QuestIds(std::move(questIds)), m_EndFunc(std::move(endFunc)) {}
    void ComInsert() override;

private:
    std::vector<int64_t> m_QuestIds;
    std::function<void()> m_EndFunc;
};
class QuestRecoverQuestPointComStack : public MenuStackBase {
public:
    explicit QuestRecoverQuestPointComStack(std::function<void()> endFunc) : m_EndFunc(std::move(endFunc)) {}
    void ComInsert() override;

private:
    std::function<void()> m_EndFunc;
};
