#include "features/quest/QuestComs.h"

#include "data/player/GameUser.h"
#include "data/player/OwnerCorps.h"
#include "features/status/RecoveryComs.h"

NetQuestGetQuestAccess::NetQuestGetQuestAccess(int64_t questId, EndFunc endFunc)
    : Access({questId}, [endFunc](NetQuestGetQuest& command) {
          if (endFunc) endFunc(&command);
      }) {}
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
