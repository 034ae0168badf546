#pragma once
#include "features/missions/MissionJumps.h"
#include "features/missions/PanelMissionForm.h"
#include "features/presents/MenuRewardGetWindow.h"
#include "net/CommonAccess.h"
#include "net/commands/Achieve.h"
#include "ui/home/HeaderAndBar.h"

class DialogReward;

struct NetAchieveGetAchieveCompleteListAccess : Access<NetAchieveGetAchieveCompleteList> {
    using Reply = NetAchieveGetAchieveCompleteList::DecodeData;
    using ReplyFunc = std::function<void(const Reply&)>;
    NetAchieveGetAchieveCompleteListAccess(int32_t kind, ReplyFunc SetMissionListFunc);
};
class AchieveGetAchieveCompleteListCom : public CommonAccessCom {
public:
    void SetConpleteKind(int32_t kind) { m_ConpleteKind = kind; }
    NetAchieveGetAchieveCompleteListAccess::ReplyFunc ComEndFunc;

protected:
    Ptr<GameNetStepBase> CreateAccess() override {
        return New<NetAchieveGetAchieveCompleteListAccess>(m_ConpleteKind, ComEndFunc);
    }

private:
    int32_t m_ConpleteKind = 1;
};
// Only asks; whoever gets the reply pops it.
class AchieveGetAchieveCompleteListComStack : public MenuStackBase {
public:
    AchieveGetAchieveCompleteListComStack(int32_t kind, NetAchieveGetAchieveCompleteListAccess::ReplyFunc func)
        : ComEndFunc(std::move(func)), m_ConpleteKind(kind) {}
    void ComInsert() override;
    NetAchieveGetAchieveCompleteListAccess::ReplyFunc ComEndFunc;
    const int32_t m_ConpleteKind;
};

// The beginner's nine missions on one board.
class MenuPanelMissionStack : public MenuStackBase, public MenuPanelMissionTypes {
public:
    void ComInsert() override;
    void MenuInsert() override;
    void SetAchieveList(const NetAchieveGetAchieveCompleteListAccess::Reply& reply);

private:
    std::shared_ptr<sAchieveData> m_AchieveData;
    bool m_ComCompFlg = false;
};

// Shows what was done since the last visit, panel by panel, and its rewards; a full board brings a character and leads
// home.
class MenuPanelMission : public MenuBase, public MenuPanelMissionTypes {
public:
    ENUM(JOB_MODE, IDLE, GET_CHECK, GET_ANIM, GET_END, GET_WINDOW, TRANSITION_CHECK, TRANSITION, NOT_OPEN_DIALOG,
         COMP_ANIM, COMP_INIT, COMP);
    using eSceneTranType = SceneHomeTypes::eSceneTranType;

    void SetAchieveData(std::shared_ptr<sAchieveData> data) { m_AchieveData = std::move(data); }
    void ResInsert() override;
    void FormInsert() override;
    void Destroy() override;
    void MissionModeChange(eSceneTranType tranType);
    JOB_MODE JobMode() const { return m_JobMode; }

private:
    void JobExec();
    bool GetCheck();  // plays the next panel that was done
    void GetEnd();
    void GetRewardMenuClose();
    void Comp();
    void Answered(eUiBtnType answer);
    void CompTold();
    void GoBackHome();
    void SetAllActive(bool active);  // with header, bar and back key

    JOB_MODE m_JobMode = JOB_MODE::GET_CHECK;
    std::shared_ptr<sAchieveData> m_AchieveData;
    int32_t m_GetIndex = -1;
    eSceneTranType m_TransitionType = eSceneTranType::NONE;
    BackKey m_BackKey;
    HeaderAndBarOff m_BarsOff;
    Ptr<DialogReward> m_CompReward;
    Ptr<PanelMissionRes> m_MissionRes;
    Ptr<PanelMissionForm> m_MissionForm;
};
