#include "features/quest/QuestComs.h"

#include "data/player/GameUser.h"
#include "data/player/OwnerCorps.h"
#include "features/status/RecoveryComs.h"
#include "game/GameUpdate.h"
#include "net/ApplyReply.h"

// --- The quest map's requests

void QuestGetFolderCom::KeepTouches(bool keep) {
    if (std::exchange(m_Keeps, keep) != keep && GameUpdate::Instance())
        GameUpdate::Instance()->SetCanvasRaycastOffEnable(!keep);
}
Ptr<LegionAccessBase> QuestGetFolderCom::CreateAccessBase() {
    KeepTouches(true);
    return CommandCom::CreateAccessBase();
}
void QuestGetFolderCom::OnSucceeded() {
    KeepTouches(false);
    GameUser::SetVipList(&m_DecodeData.vipList);
    if (m_SetFunc) m_SetFunc(m_DecodeData);
    CommandCom::OnSucceeded();
}
void QuestNoQuestBattleCom::OnSucceeded() {
    ApplyReply(m_DecodeData);
    CommandCom::OnSucceeded();
}
void QuestUnlockQuestLimitCom::OnSucceeded() {
    ApplyReply(m_DecodeData);
    CommandCom::OnSucceeded();
}

// --- Those around a quest's start

NetQuestGetQuestAccess::NetQuestGetQuestAccess(int64_t questId, EndFunc endFunc)
    : Access({questId}, [endFunc](NetQuestGetQuest& command) {
          if (endFunc) endFunc(&command);
      }) {}
void NetQuestGetQuestAccess::HandleOwnError(int32_t& status) {
    Access::HandleOwnError(status);
    if (status != eAccessStat::WAIT) m_OnContCompleted(*m_NetAccess);
}
NetQuestGetQuestDataAccess::NetQuestGetQuestDataAccess(SetFunc setFunc, int64_t questId)
    : Access({questId}, [setFunc](NetQuestGetQuestData& command) {
          if (setFunc) setFunc(command.data);
          GameUser::Corps().SetCorpsListAccess(command.data.corpsDataList);
      }) {}
NetQuestGetQuestRewardAccess::NetQuestGetQuestRewardAccess(int64_t questId, EndFunc endFunc)
    : Access({questId}, [endFunc](NetQuestGetQuestReward& command) {
          if (endFunc) endFunc(command.data);
      }) {}
NetQuestReadQuestAccess::NetQuestReadQuestAccess(std::vector<int64_t> questIds, std::function<void()> endFunc)
    : Access({std::move(questIds)}, [endFunc](NetQuestReadQuest&) {
          if (endFunc) endFunc();
      }) {}

void QuestGetQuestRewardComStack::ComInsert() {
    auto com = ComCreate<QuestGetQuestRewardCom>();
    com->SetData(m_QuestId);
    com->SetFunc(m_SetFunc);
}
void QuestReadComStack::ComInsert() {
    auto com = ComCreate<QuestReadCom>();
    com->SetData(m_QuestIds);
    com->SetEndFunc(m_EndFunc);
}
void QuestRecoverQuestPointComStack::ComInsert() {
    ComCreate<QuestRecoverQuestPointCom>()->onSucceeded = [endFunc = m_EndFunc](auto&) {
        if (endFunc) endFunc();
    };
}
