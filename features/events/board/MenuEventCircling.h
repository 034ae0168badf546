#pragma once
#include "engine/base/Late.h"
#include "features/events/MenuEventBase.h"
#include "features/events/board/CirclingMap.h"
#include "features/events/board/EventCirclingLayoutForm.h"
#include "features/events/board/EventCirclingPins.h"
#include "features/events/board/EventCirclingWindows.h"
#include "features/quest/QuestRoad.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/util/OfPlayer.h"
#include "net/CommandCom.h"
#include "net/commands/Quest.h"

class CanvasRect;

// The dice event: the player throws, his piece walks over a board, and each square brings something, or somebody to
// fight. The server decides what; it is told where the piece went.
//
// A throw goes: ThrowDice, the dice roll, MoveDataSet as often as the way is interrupted, and then Proceed, which goes
// on as soon as the piece has arrived and the server has answered, whichever comes last.
class MenuEventCircling : public MenuEventBase, public MenuEventCirclingTypes {
public:
    using eUI = EventCirclingLayoutRes::eUI;
    ENUM(MAIN_STEP, NONE, INIT_START, DRAMA_WAIT, IDLE, WAIT, DICE_THROW_BEFORE_SCR, PLAYER_MOVE, CHOICE_MAP_PIN,
         CHECK_POINT_WINDOW, EFFECT_WAIT, REWARD_WINDOW, BOUNUS_ANIM, BATTLE_START_ANIM, QUEST_DETAIL_WAIT, NEXT_SCENE);
    static constexpr float MOVE_SCR_RATE = 0.3f, MOVE_SCR_VEC_LENGTH = 10, WAIT_DISP_REWARD_SEC = 0.5f;

    // They outlive the screen, for the way over a battle.
    static inline OfPlayer<int32_t> INIT_DISP_MODE = 0;
    static inline OfPlayer<bool> GoalBattleStartFlg = false, m_NormalRollFlg = false;
    static inline OfPlayer<eAutoPlayStatus> m_AutoPlayStatus = eAutoPlayStatus::STOP;

    MenuEventCircling();
    ~MenuEventCircling() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    bool Stands() override;
    void ContRelease() override;
    void AnimOut() override;
    MAIN_STEP step() const { return m_MainStep; }

protected:
    bool IsOffered() const override { return Event() && !m_Map.m_MapDataList.empty(); }

private:
    using SquareReply = NetQuestSelectCirclSquare::DecodeData;
    using ClearReply = NetQuestClearQuestOp::DecodeData;
    bool IsIdle() const { return m_MainStep == MAIN_STEP::IDLE && m_StepCnt > 0; }
    void ChangeStep(MAIN_STEP step) { m_MainStep = step, m_StepCnt = 0, m_StepSec = 0; }

    // --- The screen
    void MakeBoard();
    void MakePins();
    void BindButtons();
    void PressedMain(eUI part, eUiBtnType type);
    void ContOpening();
    void OpenBoard();
    void ContIdle();
    void SetScreenActive(bool active);
    void SetScroll(bool on);
    Vec2 ScrollTarget() const;
    bool ScrollTo(bool glide);
    void ViewAllMenu(bool shown);
    void ChangeDispMode(int32_t mode);
    void OpenRanking(int32_t window);
    void OpenStories();
    void ShowGuide() const;
    void LeaveHome();
    void PlayBgm();
    void LuckEnds();
    bool IsBonusTime() const;
    void DrawSquares();

    // --- Playing by itself
    bool IsAuto() const { return m_AutoPlayStatus != eAutoPlayStatus::STOP && m_NormalRollFlg; }
    void SetAutoPlay(bool on);
    void ShowAutoPlay(bool on);
    void StopAutoPlay();
    void ShowAutoPlayUI();
    void ContAutoPlay();

    // --- A throw
    void PushDice();
    void PushDoubleDice();
    void UseItem(eCycleItemKind kind, int32_t itemId);
    void ThrowDice(int32_t itemId);
    void ShakeDiceComEnd(const NetQuestShakeCirclDice::DecodeData& reply);
    void CirclingBoostComEnd(const NetQuestUseCirclBoost::DecodeData& reply);
    void DiceResultEnd();
    template <class C, class F>
    void AskBoard(typename C::Keys keys, F answered);

    // --- The way
    void MoveDataSet(const CirclingMap::Walk& walk);
    void PlayerPinMoveEnd();
    void PlayerMoveChangeTexture(int32_t index, int32_t before);
    void PlayerMoveArrowUpdate(const sMapData& square, int32_t beforeId);
    void ChoiceStart();
    void ProgressingDirectionSelect(int32_t direction);
    void TouchSquare(int32_t index);
    void CheckPointArrival();
    void Report();

    // --- What the square brings
    bool Settles() const;  // its quest needs no fight
    void SelectSquareComEnd(const SquareReply& reply);
    void Settle(int64_t userQuestId);
    void QuestClearQuestOpComEnd(const ClearReply& reply);
    void Proceed();
    void CircleStatusUpdate();  // as the record says, on the way in
    void ItemGetInit();
    void ConvertToUserQuestOpList(const ReplyList<UserQuestOpList>& list);
    void RewardWindowOpen();
    void PushReward();
    void TakeBonusPoints();
    void ItemRewardWindowClose();
    void AskRanking();
    void Emptied();
    void ChanceTimeWindowOpen();
    void GoalDialogClose();
    void StartDialogStart();
    void GoOn();  // the piece may be moved

    // --- Fights
    void StartBattle(Quest quest);
    void ContWarning();
    void SetBoosts(MenuQuest2Types::sUserQuestList& quest) const;
    void SetUpBattle();
    void QuestClosed();
    void CancelBattleComEnd(const NetQuestCancelCirclBattle::DecodeData& reply);
    void Leave(SceneHomeTypes::SceneTab tab, SceneHome::Argument argument, bool is_prev_transition);

    CirclingMap m_Map;
    eMoveState m_MoveState = eMoveState::NONE;
    int32_t m_StartSquareId = 0;  // of the present walk
    Ptr<EventCirclingLayoutRes> m_EventLayoutRes;
    Ptr<EventCirclingMapPinLayoutRes> m_EventPinLayoutRes;
    Ptr<EventCirclingStartDialogRes> m_EventStartDialogRes;
    Ptr<EventCirclingRewardWindowRes> m_EventRewardWindowRes;
    Ptr<EventCirclingGoalDialogRes> m_EventGoalDialogRes;
    Ptr<EventCirclingRouletteRes> m_EventRouletteRes;
    Ptr<EventCirclingAreaClearWindowRes> m_EventAreaClearRes;
    Ptr<EventCirclingLayoutForm> m_EventLayoutForm;
    std::vector<Ptr<EventCirclingMapPinLayoutForm>> m_EventPinLayoutForm;
    Ptr<EventCirclingCharaPinLayoutForm> m_PlayerPinForm;
    Ptr<EventCirclingStartDialogForm> m_EventStartDialogForm;
    Ptr<EventCirclingRewardWindowForm> m_EventRewardWindowForm;
    Ptr<EventCirclingGoalDialogForm> m_EventGoalDialogForm;  // only after the lap's last fight
    Ptr<EventCirclingRouletteForm> m_EventRouletteForm;
    Ptr<EventCirclingAreaClearWindowForm> m_EventAreaClearForm;
    Ref<LayoutUGUIScrollSupport> m_MapPinScroll;
    Ptr<QuestRoad> m_Road;

    MAIN_STEP m_MainStep = MAIN_STEP::NONE;
    int32_t m_StepCnt = 0;  // frames in this step
    float m_StepSec = 0;
    bool m_isClose = false, m_StartEffectPlayedFlg = false, m_NeedUpdateRanking = false, m_IsAutoDrama = false,
         m_Getaway = false;
    TapWatch m_Tap;
    HeaderAndBarOff m_BarsOff;
    HeaderBack m_HeaderBack;

    int32_t m_UseDiceItemId = 0, m_DiceNumber = 0, m_DiceNumber01 = 0, m_DiceNumber02 = 0;
    std::vector<sRoadData> m_BranchRoadDataList;
    std::optional<SquareReply> m_QuestSelectCirclSquare;
    std::optional<ClearReply> m_RewardGetData;
    bool m_RouletteDone = false;
    QuestRoad::Helpers m_RsvUnitList;
    Quest m_SelectQuestData;

    // A board request leaves the board alive; whatever ends it, touches are locked again as usual.
    struct TouchesStay {
        TouchesStay();
        ~TouchesStay();
    };
    std::optional<TouchesStay> m_TouchesStay;
};

template <class C, class F>
void MenuEventCircling::AskBoard(typename C::Keys keys, F answered) {
    m_TouchesStay.emplace();
    auto com = New<CommandCom<C>>(std::move(keys));
    com->onSucceeded = Late(this, [this, answered](typename C::DecodeData& reply) {
        m_TouchesStay.reset();
        (this->*answered)(reply);
    });
    ComAdd(com);
}

class MenuEventCirclingStack : public MenuStackBase {
public:
    void MenuInsert() override;
};
