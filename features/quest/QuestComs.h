#pragma once
#include "features/quest/MenuQuest2Types.h"
#include "net/CommonAccess.h"
#include "net/commands/Quest.h"

// The kinds of quests as the server counts them, in the order in which the map asks for them. No tab: guild battles
// against the computer, which the tab SUB shows as well.
struct QuestKind {
    MenuQuest2Types::eTabKind tab;
    int16_t questType;
};
inline constexpr QuestKind QUEST_KINDS[] = {
    {MenuQuest2Types::eTabKind::STORY, 1}, {MenuQuest2Types::eTabKind::CHARA, 2},
    {MenuQuest2Types::eTabKind::EVENT, 3}, {MenuQuest2Types::eTabKind::NONE, 7},
    {MenuQuest2Types::eTabKind::SUB, 4},   {MenuQuest2Types::eTabKind::HIGH_LEVEL, 8},
    {MenuQuest2Types::eTabKind::VASK, 9},  {MenuQuest2Types::eTabKind::GOLD, 10}};
constexpr int16_t QuestTypeOf(int32_t tab) {
    for (auto& kind : QUEST_KINDS)
        if (kind.tab == tab) return kind.questType;
    return 0;
}

// --- The quest map's requests

// The map can be touched while the folders of a kind come.
class QuestGetFolderCom : public CommandCom<NetQuestGetQuestFolderList> {
public:
    using SetQuestFolderListFunc = std::function<void(const NetQuestGetQuestFolderList::DecodeData&)>;
    ~QuestGetFolderCom() override { KeepTouches(false); }
    void SetData(int16_t questKind, int16_t questSectionId, bool rsvUnitFlg) {
        m_Keys = {questKind, questSectionId, static_cast<int16_t>(rsvUnitFlg)};
    }
    void SetFunc(SetQuestFolderListFunc setFunc) { m_SetFunc = std::move(setFunc); }
    Ptr<LegionAccessBase> CreateAccessBase() override;

protected:
    void OnSucceeded() override;

private:
    void KeepTouches(bool keep);
    SetQuestFolderListFunc m_SetFunc;
    bool m_Keeps = false;
};
class QuestGetEventListCom : public CommandCom<NetQuestGetEventList> {};
// A quest that is only a story. The player's state follows the reply.
class QuestNoQuestBattleCom : public CommandCom<NetQuestClearQuest> {
protected:
    void OnSucceeded() override;
};
// Opens a locked folder for stones (1) or for its key (2); it may have been opened or closed by others meanwhile.
class QuestUnlockQuestLimitCom : public CommandCom<NetQuestUnlockQuestLimit> {
public:
    QuestUnlockQuestLimitCom() { m_TellsRefusal = false; }

protected:
    void OnSucceeded() override;
};

// They only ask; whoever pushed one takes it away in the function that it gave.
template <class Com>
class QuestComStack : public MenuStackBase {
public:
    using SetFunc = std::function<void(const decltype(Com::m_DecodeData)&)>;
    QuestComStack(decltype(Com::m_Keys) keys, SetFunc setFunc, std::function<void()> refused = {})
        : m_Keys(std::move(keys)), m_SetFunc(std::move(setFunc)), m_Refused(std::move(refused)) {}
    void ComInsert() override {
        auto com = ComCreate<Com>();
        com->m_Keys = m_Keys;
        com->onSucceeded = m_SetFunc;
        com->onFailed = m_Refused;
    }

private:
    decltype(Com::m_Keys) m_Keys;
    SetFunc m_SetFunc;
    std::function<void()> m_Refused;
};
struct QuestGetFolderComStack : QuestComStack<QuestGetFolderCom> {
    QuestGetFolderComStack(int16_t questKind, int16_t questId, SetFunc setFunc)
        : QuestComStack({questKind, questId, 1}, std::move(setFunc)) {}
};
struct QuestNoQuestBattleComStack : QuestComStack<QuestNoQuestBattleCom> {
    QuestNoQuestBattleComStack(int64_t questId, SetFunc setFunc) : QuestComStack({questId}, std::move(setFunc)) {}
};
struct QuestUnlockQuestLimitComStack : QuestComStack<QuestUnlockQuestLimitCom> {
    QuestUnlockQuestLimitComStack(int32_t folderId, int16_t useItemKind, SetFunc setFunc,
                                  std::function<void()> setComError21213)
        : QuestComStack({static_cast<int16_t>(folderId), useItemKind}, std::move(setFunc),
                        std::move(setComError21213)) {}
};

// --- The requests around a quest's start

struct NetQuestGetQuestAccess : Access<NetQuestGetQuest> {
    using EndFunc = std::function<void(Ptr<NetQuestGetQuest>)>;
    NetQuestGetQuestAccess(int64_t questId, EndFunc endFunc);
    void HandleOwnError(int32_t& status) override;  // the asker hears that it is gone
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
