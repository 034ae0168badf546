#pragma once
#include "features/missions/MissionJumps.h"
#include "features/missions/MissionRules.h"
#include "features/presents/MenuRewardGetWindow.h"
#include "ui/home/HeaderAndBar.h"

class CardILayoutRes;
class GlowingRowsRes;
class MenuChanceTimeOccurrence;
class MissionCompPanelForm;
class MissionLayoutForm;
class MissionLayoutRes;
class MissionPanelForm;
class UiNoticeLayout;
class UiVariableSizeScrollList;

// The missions in their tabs: their progress, the claims of rewards with all that follows, and the ways to where they
// are played. MenuMissionStack brings the lists.
class MenuMission2 : public MenuBase, public MenuMission2Types {
public:
    static constexpr int32_t PANEL_CACHE_COUNT_MAX = 8, NOT_GET_DIALOG_S_MES_NUM = 2;
    static constexpr const char* UI_MISSION_PANEL_PATH = "Layout/ms_mission/sub_ms_mission_panel_layout_root";
    ENUM(JOB_MODE, IDLE, LIST_ADD, PANEL_ANIM, COM, TRANSITION_CHECK, TRANSITION, DISP_DIALOG, PARTIALLY_UNRECEIVED,
         QUEST_UNLOCK, CARD_NEW_GET, CARD_NEW_GET_END, CHANCE_TIME_WINDOW, NOT_OPEN_DIALOG);
    ENUM(eListStep, LOAD, SET_ITEM, END);
    using Reply = NetAchieveGetAchieveReward::DecodeData;

    void ResInsert() override;
    void FormInsert() override;
    void Destroy() override;

    void SetMissionDataList(Lists lists);  // before its layouts are made
    const Lists& GetMissionList() const { return m_MissionList; }
    JOB_MODE JobMode() const { return m_JobMode; }
    const std::vector<Mission>& NowTabDataList() const { return m_NowTabDataList; }

    // --- Claims
    void MissionRewardGet(Claim requests, int32_t index);
    void PushAllGetBtn();
    void SetMissionList(const Reply& reply);

    // --- Ways to other screens
    void MissionModeChange(eSceneTranType type, int32_t tranId);

private:
    void Answered(eUiBtnType answer);
    void JobExec();

    // --- The list
    const sMissionList* FirstList() const;  // of the current tab
    void SetUpPanels();
    void NowTabDataListUpdate();
    float ListTop() const;  // where its rows begin
    void SetUpList();
    void ContListAdd();
    void ContPanelAnim();
    void ShowCompPanel();
    ENUM(eScroll, KEEP, TOP);
    void ShowItems(eScroll scroll);
    void TabChange(int32_t tab);
    void TabScrollUpdate();
    MissionPanelForm* GetMissionPanelForm();
    void LoopAnimStartKeySync();
    void GoBackHome();

    // --- After a claim, in this order
    void TellNotReceived();
    void ToldNotReceived();
    void OpenRewards(MenuRewardGetWindow::RewardList rows);
    void OpenChanceTime();
    void RewardGetWindowClose();
    ENUM(eChain, NEW_CARD, QUEST, CHANCE, LIST);
    void GoOn(eChain from, eScroll scroll);
    void ChanceTimeWindowClose();

    Lists m_MissionList;
    std::vector<Mission> m_NowTabDataList;  // a null row: room for the second title
    int32_t m_NowListLinkIndex = 0;         // where that is
    float m_ListTop = 0;                    // as the titles stand
    int32_t m_LinkShown = 0;
    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    eListStep m_ListStep = eListStep::LOAD;
    size_t m_ScrAnimPanelIndex = 0, m_NowSetPanelIndex = 0;
    eSceneTranType m_TransitionType = eSceneTranType::NONE;
    int32_t m_TranId = -1;

    ReplyList<NetAchieveGetAchieveReward::sRewardList> m_RewardList;  // of the last claim
    MenuRewardGetWindow::RewardList m_GetRewardList;
    std::vector<int32_t> m_NotGetRewardList;  // eNotGetType
    Claim m_RewardGetDataList;
    int32_t m_RewardGetIndex = 0, m_GetRewardKindNum = 1;
    bool m_RewardAllGetFlg = true, m_ChanceTimeStartFlg = false;

    HeaderAndBarOff m_BarsOff;  // under the rewards
    Ptr<MissionLayoutRes> m_MissionRes;
    Ptr<GlowingRowsRes> m_MissionPanelRes;
    Ptr<CardILayoutRes> m_CardILayoutRes, m_CardItemLayoutRes;
    Ptr<MissionLayoutForm> m_MissionForm;
    std::vector<Ptr<MissionPanelForm>> m_MissionPanelForm;
    Ptr<MissionCompPanelForm> m_CompPanelForm;
    std::vector<Ptr<UiNoticeLayout>> m_MissionClearBadge;
    Ref<UiVariableSizeScrollList> m_UiScrollList;
    Ref<MenuChanceTimeOccurrence> m_MenuChanceTime;
};
