#pragma once
#include <array>

#include "battle/menu/BtlScreen.h"

class BtlCalcMain;
class BtlCalcUnitMain;
class BtlResultBoard;
class BtlResultStatus;
class CardILayout;
class CardItemLayout;
class GameUiKizunaDialog;
class ParamPerson;

// The layouts and cards of the result board, and the rows of what was won as it shows them.
class BtlResUiResultBoardMain : public BtlScreenRes {
public:
    ENUM(eLayoutBaseMain, CC, CL, BC, CR, TC, TL, NUM);
    ENUM(eCompItem, COMPLETION, FIRST_CLEAR, NUM);
    static constexpr int32_t UNIT_NUM = 4, REWARD_DISP_MAX = 10;
    struct Reward {
        int32_t value = 0, count = 0, kind = 0;  // eRewardKind
        int32_t eventChara = 0;                  // above 0: characters of the event have added to it
        bool vip = false;
    };
    // The largest additions of the event's characters, by what was added to.
    struct Special {
        int32_t num = 0, circlingPnt = 0, ticketNum = 0, trainingPnt = 0;
    };

    BtlResUiResultBoardMain();
    ~BtlResUiResultBoardMain() override;
    void Destroy() override;

    std::array<Ptr<GameUiObject>, eLayoutBaseMain::NUM> m_UiObject;
    std::array<Ptr<GameUiObject>, UNIT_NUM> m_UiCharaObject;
    std::vector<Ptr<GameUiObject>> m_UiRewardObject, m_RewardBoostVipIcon;  // the latter is none without a VIP's share
    std::array<Ptr<GameUiObject>, 3 + UNIT_NUM> m_UiBoostObject;            // experience, funds, rewards; bonds by unit
    std::array<Ptr<GameUiObject>, eCompItem::NUM> m_UiCompItemObject;
    Ptr<GameUiObject> m_UiFriendObject, m_UiFriendSubObject, m_UiLvupObject, m_UiKizunaObject, m_UiBgObject,
        m_UiRepeatBtnObject;
    std::array<Ptr<CardILayout>, UNIT_NUM> m_CardIObject;
    std::array<Ptr<CardILayout>, eCompItem::NUM> m_CardIRewardObject;
    std::array<Ptr<CardItemLayout>, eCompItem::NUM + REWARD_DISP_MAX> m_CardItemObject;  // then those of the cells
    Ptr<CardILayout> m_CardIFriendObject;
    Ptr<GameUiKizunaDialog> m_KizunaDialog;
    std::vector<Reward> m_RewardList;
    Special m_RewardSpecial;

    // What a first clear or full completion gives: from the reply, else as the quest says.
    static Reward GetPrize(int32_t compItem);
    // The rows of what was won, each with what the event's characters have added to it.
    static std::vector<Reward> MergeRewards(const BtlResultStatus& status, Special& special);

protected:
    void ContInitLayout() override;
    bool ChkCards() override;
    void ContInitLayoutAfter() override;
};

// The result board: what was won, the player's experience, the units' bonds, and what to do next.
class BtlFormUiResultBoardMain : public BtlScreenForm {
public:
    ENUM(eStepForm, NONE = -1, INIT_START, CONT_WAIT1, CONT_WAIT2, CONT_FRI_START, CONT_FRI_WAIT, CONT_WAIT3,
         CONT_WAIT4, CONT_ANIME_OUT, FINISH, NUM);
    // Each of the first six has its counterpart for the next quest six further on.
    ENUM(eStepExitConf, NONE = -1, RETRY_SELECT, RETRY_DIALOG, RETRY_CONFIRM, RETRY_STAMINA_DIALOG, RETRY_ITEM_DIALOG,
         RETRY_DURATION, NEXT_SELECT, NEXT_DIALOG, NEXT_CONFIRM, NEXT_STAMINA_DIALOG, NEXT_ITEM_DIALOG, NEXT_DURATION,
         NUM);
    ENUM(ePlayerLvup, CLOSING = -3, OPEN, NONE);  // of m_PlayerLvlOld; from 0 on: the level before, the window is due
    ENUM(eGaugeSe, STOPPED = -2, NONE);           // from 0 on: what plays
    ENUM(eStepKizuna, START, WAIT_LEVELUP);
    ENUM(eCompItemStep, NONE = -1, BEFORE, STEP1, NO_ANIME);
    static constexpr float PLAYER_EXP_ADD_START_SEC = 0.5f, PLAYER_EXP_ADD_END_SEC = 1.5f, PLAYER_EXP_END_SEC = 3,
                           KIZUNA_EXP_ADD_START_SEC = 0.5f, KIZUNA_EXP_ADD_END_SEC = 1, PLAYER_LVLUP_DIALOG_SEC = 1.5f,
                           REWARD_DISP_START_SEC = 0.5f, REWARD_DISP_RAG_SEC = 0.1f, FRIEND_SKIP_START_RAG = 0.5f,
                           LAYOUT_FADE_OUT_ANIME_SEC = 0.2f;
    static constexpr int32_t UNIT_NUM = BtlResUiResultBoardMain::UNIT_NUM, KIZUNA_MARK_NUM = 5;

    BtlFormUiResultBoardMain(Ptr<BtlResultBoard> board, Ptr<BtlResUiResultBoardMain> res);
    ~BtlFormUiResultBoardMain() override;

    Ptr<BtlResultBoard> m_ResultBoard;
    Ptr<BtlResUiResultBoardMain> m_ResUiResultBoardMain;
    int32_t m_StepExitConf = eStepExitConf::NONE;
    bool m_NextTouchFg = false;       // go on
    bool m_NextStoryReq = false;      // with the next quest
    bool m_NextReplayPosiFg = false;  // the quest may be fought again
    bool m_OkButtonFg = false;        // it may only be left
    bool m_BtlAutoRepeatFgOld = false;

    float m_PlayerExpPer = 0, m_UnitExpPer = 0, m_SecPlayerLvlDisp = 0;
    int32_t m_DispPlayerLevel = -1, m_PlayerLvlOld = ePlayerLvup::NONE, m_PlayerLvlFirst = -1;
    int32_t m_PlayerExpSeFg = eGaugeSe::NONE, m_KizunaExpSeFg = eGaugeSe::NONE;
    bool m_PlayerLvupNextReq = false;

    struct Kizuna {
        int32_t pointOld = 0, pointNew = 0, levelMax = 0, level = 0;  // the level that is drawn
        bool levelUp = false;                                         // has to be told
    };
    std::array<Kizuna, UNIT_NUM> m_Kizuna;
    int32_t m_KizunaLevelUpNum = -1;  // still to be told; -1: not counted yet
    eStepKizuna m_StepKizuna = eStepKizuna::START;

    std::array<int32_t, BtlResUiResultBoardMain::REWARD_DISP_MAX> m_RewardItemAnimeList{};  // 0 shut, 1 opens, 2 open
    int32_t m_RewardDispNum = -1;  // the last cell that has opened
    std::array<eCompItemStep, 2> m_CompItemEffStep{eCompItemStep::NONE, eCompItemStep::NONE};
    bool m_MissionCompFg = false, m_RewardBoostFg = false;

private:
    using Layout = BtlResUiResultBoardMain::eLayoutBaseMain;
    GameUiObject& Ui(int32_t layout) const { return *m_ResUiResultBoardMain->m_UiObject[layout]; }

    void ContForm() override;
    void ContInitStart() override;
    void ContWaitMain1();
    void ContWaitMain2();
    void ContFriendStart();
    void ContFriendWait();
    void ContWaitMain3();
    void ContFinish();
    void SetLayoutAnimeAll(const std::string& st1, const std::string& ed1);

    // --- Buttons and exits
    void InitButtons();
    void OnButton(int32_t type);
    void ContSkipCheckBoxUpdate();
    void SetExitButtons();
    void ContRetryNextSelectUpdate();
    void ContSelect(bool next);
    void ContConfirm(bool next);
    void OnStaminaUsed(bool next);
    void SetBtlAutoRepeatClear();
    void SetBtlAutoRepeatOn();
    void SetRepeatBadge();
    void InitFriendWindow();
    void OpenFriendWindow();
    void AnswerFriend(bool follow);

    // --- Panels
    void InitUnitPanels();
    void InitBoostBadges();
    void InitTexts();
    void InitExitKinds();
    void ContPlayerExpUpdate();
    void InitPlayerLevelUp(int32_t level);
    void SetLevelDigits(int32_t level);
    bool ContPlayerLevelUpDisp();
    bool ContUnitKizunaGaugeUpdate(bool init);
    void SetKizunaMarks(int32_t unitPos, int32_t level, int32_t filled, bool init);
    bool ContKizunaLevelUpUpdate();
    void SetGaugeSe(int32_t& playing, bool moves, bool ends);

    // --- Rewards
    void ContInitRewardItem();
    void InitRewardNote();
    void ContRewardItemUpdate();
    bool ContInitCompleteMission(int32_t list_no);
    void ContInitFirstOrCompReward(int32_t type);
    void ContCompItemUpdate();
};
