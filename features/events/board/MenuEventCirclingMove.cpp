// A throw of MenuEventCircling, and the way over the board.
#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Late.h"
#include "features/events/board/CirclingWindowStacks.h"
#include "features/events/board/MenuEventCircling.h"
#include "features/status/MenuUseItemStack.h"
#include "framework/screen/MenuMan.h"
#include "net/ApplyReply.h"
#include "ui/Ask.h"

using Menu = MenuEventCircling;
using State = MenuEventCirclingTypes::eMoveState;

// --- The throw

void Menu::PushDice() {
    const int32_t cost = Event()->circleCost;
    if (GameUser::m_Stamina >= cost) {
        m_NormalRollFlg = true;
        if (GameOption::m_CirclingAutoPlayFlg) m_AutoPlayStatus = eAutoPlayStatus::THROW_DICE;
        return ThrowDice(0);
    }
    StopAutoPlay();
    MenuMan::MenuStackPush(
        New<MenuUseItemStack>(MenuUseItemStack::sArgument{.UseType = MenuUseItemStack::eUseType::STAMINA,
                                                          .GetNowValue = [] { return GameUser::m_Stamina; },
                                                          .GetMaxValue = [] { return GameUser::m_MaxStamina; }},
                              cost));
}
void Menu::PushDoubleDice() {
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogUse(eRewardKind::ITEM, eItemList::DOUBLE_DICE, 1, ComMes(common_CyclingUseDouble), "",
                                    "");
        },
        this,
        [this](eUiBtnType answer) {
            if (answer == eUiBtnType::Yes && IsIdle()) UseItem(eCycleItemKind::DICE, eItemList::DOUBLE_DICE);
        });
}
void Menu::UseItem(eCycleItemKind kind, int32_t itemId) {
    StopAutoPlay();
    if (kind == eCycleItemKind::DICE) return ThrowDice(itemId);
    ChangeStep(MAIN_STEP::WAIT);
    AskBoard<NetQuestUseCirclBoost>({.eventId = Event()->eventId, .itemId = static_cast<int16_t>(itemId)},
                                    &Menu::CirclingBoostComEnd);
}
void Menu::CirclingBoostComEnd(const NetQuestUseCirclBoost::DecodeData& reply) {
    ApplyReply(reply);
    Event()->circleBoostEndDt = reply.circleBoostEndDt;
    PlayBgm();
    m_EventLayoutForm->UpDateBoostTime(reply.circleBoostEndDt);
    m_PlayerPinForm->SetBoostEffect(true);
    ChangeStep(MAIN_STEP::IDLE);
}

void Menu::ThrowDice(int32_t itemId) {
    m_Map.BeginThrow();
    m_UseDiceItemId = itemId;
    m_DiceNumber = m_DiceNumber01 = m_DiceNumber02 = 0;
    m_EventLayoutForm->AnimTemporalOut();
    SetScroll(false);
    ChangeStep(MAIN_STEP::DICE_THROW_BEFORE_SCR);
    AskBoard<NetQuestShakeCirclDice>({.eventId = Event()->eventId, .itemId = static_cast<int16_t>(itemId)},
                                     &Menu::ShakeDiceComEnd);
}
void Menu::ShakeDiceComEnd(const NetQuestShakeCirclDice::DecodeData& reply) {
    ApplyReply(reply);
    m_DiceNumber01 = reply.circleDice1, m_DiceNumber02 = reply.circleDice2;
    m_DiceNumber = m_DiceNumber01 + m_DiceNumber02;
    m_EventLayoutForm->UpDateAchieveText(reply.achieveClearCount, reply.achieveRewardCount, reply.achieveCount);
}

void Menu::DiceResultEnd() {
    m_QuestSelectCirclSquare.reset(), m_RewardGetData.reset();
    m_RouletteDone = false;
    m_EventLayoutForm->RemainMoveOnNumInAnim();
    m_StartSquareId = m_Map.Now().squareId;
    MoveDataSet(m_Map.MoveOn(m_DiceNumber));
}

// --- The way

void Menu::MoveDataSet(const CirclingMap::Walk& walk) {
    m_DiceNumber = walk.restPips, m_MoveState = walk.state;
    if (walk.state == State::MOVE || walk.state == State::GOAL) Report();
    ChangeStep(MAIN_STEP::PLAYER_MOVE);
    if (walk.squares.empty()) return PlayerPinMoveEnd();
    std::vector<EventCirclingCharaPinLayoutForm::Goal> goals;
    for (int32_t index : walk.squares) goals.push_back({index, m_Map.Square(index).pos});
    m_PlayerPinForm->SetGoalPositions(std::move(goals), walk.forcedStop);
}
void Menu::Report() {
    AskBoard<NetQuestSelectCirclSquare>({.eventId = Event()->eventId, .squareId = m_Map.m_DirectionList},
                                        &Menu::SelectSquareComEnd);
}

void Menu::PlayerMoveChangeTexture(int32_t index, int32_t before) {
    PlayerMoveArrowUpdate(m_Map.Square(index), before < 0 ? m_StartSquareId : m_Map.Square(before).squareId);
    m_EventLayoutForm->UpdateRemainMoveOnNum(m_DiceNumber + static_cast<int32_t>(m_PlayerPinForm->RestOfWay()) - 1);
}
void Menu::PlayerMoveArrowUpdate(const sMapData& square, int32_t beforeId) {
    for (int32_t d = 0; d < eConnection::NUM; ++d) {
        const int32_t next = square.connectId[static_cast<size_t>(d)];
        m_PlayerPinForm->SetViewArrow(d, next > 0 && next != beforeId);
    }
}

void Menu::PlayerPinMoveEnd() {
    if (m_MoveState == State::CHOICE) return ChoiceStart();
    if (m_MoveState == State::CHECK_POINT) return CheckPointArrival();
    m_EventLayoutForm->RemainMoveOnNumOutAnim();
    if (IsAuto()) m_AutoPlayStatus = eAutoPlayStatus::RESULT;
    ChangeStep(MAIN_STEP::WAIT);
    Proceed();
}

// --- Where the roads part

void Menu::ChoiceStart() {
    auto& marks = m_EventPinLayoutRes->m_SelectPinArray;
    m_BranchRoadDataList = m_Map.Roads(m_DiceNumber);
    m_EventLayoutForm->BranchSelectTextLayoutInOut(true);
    for (auto& pin : m_EventPinLayoutForm) pin->SetPanelEnable(false), pin->SetEnableTouch(true);
    for (size_t i = 0; i < m_BranchRoadDataList.size(); ++i) {
        auto& road = m_BranchRoadDataList[i];
        auto& goal = *m_EventPinLayoutForm[static_cast<size_t>(road.m_GoalIndex)];
        goal.SetPanelEnable(true);
        m_PlayerPinForm->SetArrowBtnView(road.direction, true);
        if (i >= marks.size()) continue;
        marks[i]->SetActive(true);
        goal.UiObj()->SetAddView(marks[i], "sub_m_event_rote_00_set_m_event_rote_00");
    }
    for (int32_t d = 0; d < eConnection::NUM; ++d) m_PlayerPinForm->SetViewArrow(d, false);
    SetScroll(true);
    ChangeStep(MAIN_STEP::CHOICE_MAP_PIN);
}

void Menu::ProgressingDirectionSelect(int32_t direction) {
    auto road = std::ranges::find(m_BranchRoadDataList, direction, &sRoadData::direction);
    if (m_MainStep != MAIN_STEP::CHOICE_MAP_PIN || road == m_BranchRoadDataList.end()) return;
    GameSound::Instance()->PlaySeSys(eSeSys::DECIDE);
    auto& marks = m_EventPinLayoutRes->m_SelectPinArray;
    for (size_t i = 0; i < m_BranchRoadDataList.size() && i < marks.size(); ++i) {
        auto& goal = *m_EventPinLayoutForm[static_cast<size_t>(m_BranchRoadDataList[i].m_GoalIndex)];
        goal.UiObj()->SetRemoveView(marks[i], "sub_m_event_rote_00_set_m_event_rote_00");
        marks[i]->SetActive(false);
    }
    for (auto& pin : m_EventPinLayoutForm) pin->SetPanelEnable(true), pin->SetEnableTouch(false);
    for (int32_t d = 0; d < eConnection::NUM; ++d) m_PlayerPinForm->SetArrowBtnView(d, false);
    m_EventLayoutForm->BranchSelectTextLayoutInOut(false);
    SetScroll(false);
    m_StartSquareId = m_Map.Now().squareId;
    MoveDataSet(m_Map.MoveAlong(*road, m_DiceNumber));
}

// Tells what waits there; the way is chosen with the arrows.
void Menu::TouchSquare(int32_t index) {
    if (m_MainStep != MAIN_STEP::CHOICE_MAP_PIN) return;
    auto& square = m_Map.Square(index);
    int32_t questId = square.QuestId(IsBonusTime());
    if (index == 0) {
        questId = 0;
        int32_t latest = 0;
        for (auto& story : Event()->circleStoryList)
            if (story.circleLower > latest && story.circleLower <= Event()->circle)
                latest = story.circleLower, questId = story.questId;
    }
    if (square.squareType == eMapKind::BRANCH || square.IsRoulette() || square.blankFlg || questId < 1) return;
    auto quest = GetSelectQuestDataFromMasterQuestId(questId);
    if (!quest) return;
    m_EventLayoutForm->BranchSelectTextLayoutInOut(false);
    EventCirclingDetailsForm::Open(*this, quest,
                                   Late(this, [this] { m_EventLayoutForm->BranchSelectTextLayoutInOut(true); }));
}

// --- People on the way

void Menu::CheckPointArrival() {
    ChangeStep(MAIN_STEP::CHECK_POINT_WINDOW);
    m_EventAreaClearForm->Open(Event()->eventId, Event()->circle + 1, m_Map.Now().squareId, Late(this, [this] {
                                   m_Map.Now().checkPointFlg = false;
                                   m_StartSquareId = m_Map.Now().squareId;
                                   MoveDataSet(m_Map.MoveOn(m_DiceNumber));
                               }));
}
