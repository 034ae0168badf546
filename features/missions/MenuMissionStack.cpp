#include "features/missions/MenuMissionStack.h"

#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "features/missions/MenuMission2.h"
#include "net/ApplyReply.h"
#include "net/Refusal.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

AchieveGetListAccess::AchieveGetListAccess(ListFunc SetMissionListFunc)
    : Access({}, [SetMissionListFunc](NetAchieveGetAchieveList& command) {
          if (SetMissionListFunc) SetMissionListFunc(command.data.achieveList);
      }) {}

NetAchieveGetAchieveRewardAccess::NetAchieveGetAchieveRewardAccess(int32_t kind, std::vector<int32_t> ids,
                                                                   ReplyFunc SetMissionListFunc)
    : Access({static_cast<int16_t>(kind), std::move(ids)}, [SetMissionListFunc](NetAchieveGetAchieveReward& command) {
          auto& reply = command.data;
          GameParam::SetKizunaLevelUpListAccess(reply.charaBondList);
          ApplyReply(reply);
          if (SetMissionListFunc) SetMissionListFunc(reply);
      }) {}

void NetAchieveGetAchieveRewardAccess::HandleOwnError(int32_t& status) {
    if (GetErrorCode() == eRefusal::MISSION_EXPIRED) status = eAccessStat::OUT_OF_TERM;
}

// --- A claim

void MissionComGetReward::Ended(int32_t status) {
    if (status != NetAchieveGetAchieveRewardAccess::eAccessStat::OUT_OF_TERM) return;
    GameUiLoadingMain::Instance()->SetLoadingStart(GameUiLoadingMain::eDispType::TYPE_SIMPLE);
    m_Term = eTerm::FADE;
}
void MissionComGetReward::TermExec() {
    if (m_Term != eTerm::FADE || !GameUiLoadingMain::Instance()->IsFading()) return;
    Ask({.text = ComMes(common_MissionTermOver), .buttons = eAsk::OK}, this, &MissionComGetReward::LeaveHome);
    m_Term = eTerm::OUT_OF_TERM;
}
void MissionComGetReward::LeaveHome() {
    m_Term = eTerm::OPEN;
    SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME);
}

void MissionComGetRewardStack::ComInsert() {
    auto com = ComCreate<MissionComGetReward>();
    com->SetData(m_AchieveKbn, m_IdList);
    com->SetListFunc(SetFunc);
}

// --- The screen

void MenuMissionStack::ComInsert() {
    ComCreate<MissionComGetList>()->SetListFunc(Late(this, &MenuMissionStack::SetMissionList));
}
void MenuMissionStack::SetMissionList(const MissionRules::Records& achieveList) {
    m_ComErrorFlg = false;
    m_MissionList = MissionRules::MakeLists(achieveList);
}
void MenuMissionStack::MenuInsert() {
    if (GameSceneBase::ChkErrorPage() || m_ComErrorFlg) return;
    CreateHeaderAndBar(*this);
    MenuCreate<MenuMission2>()->SetMissionDataList(m_MissionList);
}
