#include "features/missions/MenuPanelMission.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/screen/MenuCreateMissing.h"
#include "game/UtilGame.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/CardItemLayoutForm.h"
#include "presentation/DialogReward.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

// --- The request

NetAchieveGetAchieveCompleteListAccess::NetAchieveGetAchieveCompleteListAccess(int32_t kind,
                                                                               ReplyFunc SetMissionListFunc)
    : Access({static_cast<int16_t>(kind)}, [SetMissionListFunc](NetAchieveGetAchieveCompleteList& command) {
          if (SetMissionListFunc) SetMissionListFunc(command.data);
      }) {}

void AchieveGetAchieveCompleteListComStack::ComInsert() {
    auto com = ComCreate<AchieveGetAchieveCompleteListCom>();
    com->SetConpleteKind(m_ConpleteKind);
    com->ComEndFunc = ComEndFunc;
}

// --- The stack

void MenuPanelMissionStack::ComInsert() {
    ComCreate<AchieveGetAchieveCompleteListCom>()->ComEndFunc = Late(this, &MenuPanelMissionStack::SetAchieveList);
}

namespace {
template <class Record>
void CopyReward(MenuPanelMissionTypes::sRewardCompleteList& to, const Record& from) {
    const auto small = [](int32_t value) { return static_cast<int16_t>(value); };
    to = {small(from.kind),      from.value, from.count, small(from.levelMax), small(from.level), small(from.awaken),
          small(from.transcends)};
}
}  // namespace

void MenuPanelMissionStack::SetAchieveList(const NetAchieveGetAchieveCompleteListAccess::Reply& reply) {
    m_AchieveData = std::make_shared<sAchieveData>();
    auto& data = *m_AchieveData;
    data.completeFlg = static_cast<int16_t>(reply.completeFlg);
    data.eventName = reply.eventName, data.charaLines = reply.charaLines;
    data.backImgId = reply.backImgId, data.charaImgId = reply.charaImgId;
    for (auto& record : reply.achieveCompleteList) {
        auto& mission = data.achieveCompleteList.emplace_back();
        CopyReward(mission, record);
        mission.no = static_cast<int16_t>(record.no), mission.achieveId = static_cast<int16_t>(record.achieveId);
        mission.achieveContent = record.achieveContent, mission.endDt = record.endDt;
        mission.targetKbn = record.targetKbn, mission.targetCount = record.targetCount;
        mission.qualityCount = record.qualityCount;
        mission.tranType = static_cast<SceneHomeTypes::eSceneTranType>(record.tranType);
        mission.rewardFlg = record.rewardFlg, mission.presentFlg = record.presentFlg;
    }
    for (auto& record : reply.rewardCompleteList) CopyReward(data.rewardCompleteList.emplace_back(), record);
    m_ComCompFlg = true;
}

void MenuPanelMissionStack::MenuInsert() {
    if (GameSceneBase::ChkErrorPage() || !m_ComCompFlg) return;
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::BEGINNER_MISSION);
    MenuCreateMissing<MenuUiStatusUnit>(*this);
    MenuCreate<MenuBaseUiStatusEquip>();
    MenuCreate<MenuUiResultEquipReleasePotentail>();
    MenuCreate<MenuPanelMission>()->SetAchieveData(m_AchieveData);
}

// --- The board

void MenuPanelMission::ResInsert() {
    m_MissionRes = ResCreate<PanelMissionRes>();
    m_MissionRes->SetCharaImageId(m_AchieveData->charaImgId);
}

void MenuPanelMission::FormInsert() {
    GameSound::Instance()->PlayBgm(eBgm::SYS_POPULARITY_POLL);
    JobAdd(&MenuPanelMission::JobExec);
    std::vector<Ptr<CardItemLayoutForm>> items;
    std::vector<Ptr<CardILayoutForm>> charas;
    for (size_t i = 0; i < PANEL_NUM; ++i) {
        items.push_back(FormCreate<CardItemLayoutForm>());
        items.back()->SetLayout(m_MissionRes->m_ItemCard[i]);
        charas.push_back(FormCreate<CardILayoutForm>());
        charas.back()->SetLayout(m_MissionRes->m_CharaCard[i]);
    }
    m_MissionForm = FormCreate<PanelMissionForm>();
    m_MissionForm->Setup(m_MissionRes, std::move(items), std::move(charas));
    m_MissionForm->SetAchieveData(m_AchieveData);
    m_MissionForm->TransitionFunc = Late(this, &MenuPanelMission::MissionModeChange);
    if (auto* header = HomeResource::Instance()) {
        header->SetInOutAnime(true);
        header->PushBackHomeEvent = Late(this, &MenuPanelMission::GoBackHome);
    }
}

void MenuPanelMission::Destroy() {
    UtilGame::SafeRelease(m_CompReward);
    MenuBase::Destroy();
}
void MenuPanelMission::GoBackHome() {
    m_MissionForm->SetOutAnim();
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
}
void MenuPanelMission::SetAllActive(bool active) {
    m_MissionForm->SetActive(active);
    m_BarsOff.Set(!active);
    active ? m_BackKey.Clear() : m_BackKey.Block();
}

void MenuPanelMission::JobExec() {
    switch (m_JobMode) {
        case JOB_MODE::GET_CHECK:
            if (!SceneHome::IsSeen()) return;
            m_MissionForm->InitializeLayout();
            m_JobMode = JOB_MODE::IDLE;
            if (!GetCheck()) return;
            SetAllActive(false);
            m_JobMode = JOB_MODE::GET_ANIM;
            return;
        case JOB_MODE::GET_ANIM:
            if (m_MissionForm->IsClearing(m_GetIndex)) return;
            m_MissionForm->HideCover(m_GetIndex);
            if (!GetCheck()) GetEnd();
            return;
        case JOB_MODE::COMP_ANIM:
            if (m_MissionForm->IsStopCompAnim()) Comp();
            return;
        default:
            return;
    }
}

// --- What was done since the last visit

bool MenuPanelMission::GetCheck() {
    auto& missions = m_AchieveData->achieveCompleteList;
    auto done = std::ranges::find(missions, 1, &sAchieveCompleteList::presentFlg);
    if (done == missions.end() || done - missions.begin() >= PANEL_NUM) return false;
    m_GetIndex = static_cast<int32_t>(done - missions.begin());
    m_MissionForm->PlayClear(m_GetIndex);
    GameSound::Instance()->PlaySeSys(eSeSys::LEVELUP);
    done->presentFlg = -1;
    return true;
}

void MenuPanelMission::GetEnd() {
    MenuRewardGetWindow::RewardList rows;
    for (auto& mission : m_AchieveData->achieveCompleteList)
        if (mission.presentFlg != 0) MenuRewardGetWindow::AddReward(rows, mission);
    MenuRewardGetWindowStack::Open(std::move(rows), Late(this, &MenuPanelMission::GetRewardMenuClose), {});
    m_JobMode = JOB_MODE::GET_END;
}
void MenuPanelMission::GetRewardMenuClose() {
    if (m_AchieveData->completeFlg < 1 || m_AchieveData->rewardCompleteList.empty()) {
        SetAllActive(true);
        m_JobMode = JOB_MODE::IDLE;
        return;
    }
    SetAllActive(false);
    m_MissionForm->Comp();
    m_JobMode = JOB_MODE::COMP_ANIM;
}

// --- The full board

void MenuPanelMission::Comp() {
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogTouchScr(eDialogSize::SIZE_S, ComMes(common_AllMissionsDone),
                                         ComMes(common_MissionDone));
            dialog.SetTextMainAnchor(eTextAnchor::LOWER_CENTER);
        },
        this, &MenuPanelMission::CompTold);
    m_CompReward = New<DialogReward>(m_AchieveData->rewardCompleteList[0]);
    m_JobMode = JOB_MODE::COMP;
}
void MenuPanelMission::CompTold() {
    UtilGame::SafeRelease(m_CompReward);
    SetAllActive(true);
    m_JobMode = JOB_MODE::IDLE;
    SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME);
}

// --- Ways to other screens

void MenuPanelMission::MissionModeChange(eSceneTranType tranType) {
    if (m_JobMode != JOB_MODE::IDLE) return;
    const auto question = MissionJumps::FromBoard(tranType);
    if (question.answer == MissionJumps::eAnswer::STOP) return;
    m_TransitionType = tranType;
    m_MissionForm->SetActive(false);
    const bool asks = question.answer == MissionJumps::eAnswer::CONFIRM;
    if (asks || question.title.empty())
        Ask({.text = question.text, .title = question.title, .buttons = asks ? eAsk::YES_NO : eAsk::OK}, this,
            &MenuPanelMission::Answered);
    else
        Ask([&](auto& dialog) { dialog.SetDispDialogTouchScr(eDialogSize::SIZE_S, question.text, question.title); },
            this, &MenuPanelMission::Answered);
    m_JobMode = asks ? JOB_MODE::TRANSITION_CHECK : JOB_MODE::NOT_OPEN_DIALOG;
}

void MenuPanelMission::Answered(eUiBtnType answer) {
    const JOB_MODE asked = std::exchange(m_JobMode, JOB_MODE::IDLE);
    if (asked == JOB_MODE::TRANSITION_CHECK && answer == eUiBtnType::Yes) SceneHome::Transition(m_TransitionType);
    if (!SceneHome::IsTransition()) m_MissionForm->SetActive(true);  // also when there is no way
}
