#pragma once
#include "battle/menu/BtlFormUiResultBoardMain.h"
#include "battle/menu/BtlResultSteps.h"

class BtlResultStatus;
class GameNetStepBase;

// What happens around a won quest's result board: the next quest's request, the offer to follow the helper, and the
// news of a first clear.
class BtlResultBoard : public BtlScreenSteps, public BtlResultBoardTypes {
public:
    ENUM(eStepFriendFlow, NONE, INIT_START, CONT_WAIT_DIALOG, CONT_WAIT_ACCESS, CONT_AFTER_DIALOG, FINISH, NUM);
    ENUM(eStepAccess, NONE = -1, INIT_START, CONT_START_ACCESS, CONT_WAIT_ACCESS, CONT_END_ACCESS, NUM);
    ENUM(eFriendAnswer, NONE, FOLLOW, DECLINE);
    static constexpr float ADD_EXP_SEC = 5, ANIME_OUT_SEC = 0.2f;
    static constexpr int32_t UNLOCK_PVP_QUEST_ID = 35;

    BtlResultBoard();
    ~BtlResultBoard() override;
    void InitAll() override;
    void ContMain() override;

    // Of the form.
    void SetFriendStartReq() { m_FriendStartReq = true; }
    void SetFinishReq() { m_FinishReq = true; }
    void SetFinishFriendReq(bool follow) {
        m_FinishFriendReq = follow ? eFriendAnswer::FOLLOW : eFriendAnswer::DECLINE;
    }

    static BtlResultStatus& Status();
    static bool CheckStoryQuestClear(int32_t quest_id);
    static bool CheckQuestFirstClear();
    static bool ChkFriendRequest();
    static bool HasNextQuest();

    Ptr<GameNetStepBase> m_TutoListAccess;
    eFriendAnswer m_FinishFriendReq = eFriendAnswer::NONE;
    int32_t m_QuestUnlockStep = 0, m_CntStepFriendFlow = -1;
    bool m_FriendStartReq = false, m_FinishReq = false, m_NewsFg = false;  // the last: something is being told
    bool m_FriendAccessEndFg = false, m_FollowFailedFg = false, m_NextQuestAccessEndFg = false;  // by their stacks
    bool m_AutoRepeatStaminaFg = false;  // the board goes on by itself, or could not: nobody is offered to be followed
    eStepFriendFlow m_StepFriendFlow = eStepFriendFlow::NONE, m_StepFriendFlowReq = eStepFriendFlow::NONE;
    eStepAccess m_StepFriendAccess = eStepAccess::NONE, m_StepNextQuestAccess = eStepAccess::NONE;

private:
    void ContStep();
    void ContQuestUnlock();
    void ContNews();
    void ShowNews(const std::string& message, const std::string& title = {});
    void ContTutoList();
    bool ContFriendMain();
    bool ContFriendAccess();
    void ContNextQuestAccess();
};

class BtlMenuResultBoard : public BtlScreenMenu<BtlResultBoard, BtlResUiResultBoardMain, BtlFormUiResultBoardMain> {
public:
    void ResInsert() override;
    bool m_FriendMenuPopFg = false;

protected:
    void ContUpdate() override;
};
