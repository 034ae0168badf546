// What a square of MenuEventCircling brings: a reward, the roulette, or a fight.
#include "assets/GameSound.h"
#include "data/GameDefine.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "features/events/MenuEventStack.h"
#include "features/events/board/MenuEventCircling.h"
#include "features/missions/MenuChanceTimeOccurrence.h"
#include "features/quest/MenuQuestDetails.h"
#include "features/ranking/NetRankingCache.h"
#include "framework/screen/MenuMan.h"
#include "net/ApplyReply.h"

using Menu = MenuEventCircling;
using Tab = SceneHomeTypes::SceneTab;
using Effect = EventCirclingCharaPinLayoutForm::eEffectName;

namespace {
bool IsPrecious(int32_t itemId) { return itemId == 18 || itemId == 189 || itemId == 230; }
}  // namespace

// --- What the server says

bool Menu::Settles() const {
    return m_QuestSelectCirclSquare->circleStatus == eCircleStatus::QUEST_WAIT &&
           m_QuestSelectCirclSquare->battleFlg == 1;
}
void Menu::SelectSquareComEnd(const SquareReply& reply) {
    m_QuestSelectCirclSquare = reply;
    m_RsvUnitList = QuestRoad::ConvertHelpers({reply.rsvUnitList.begin(), reply.rsvUnitList.end()});
    m_EventLayoutForm->UpDateAchieveText(reply.achieveClearCount, reply.achieveRewardCount, reply.achieveCount);
    if (reply.chanceFlg == 1) m_EventLayoutForm->SetGachaChance(true, reply.chanceEndDt);
    if (Settles()) Settle(reply.circleUserQuestId);
    Proceed();
}
void Menu::Settle(int64_t userQuestId) {
    AskBoard<NetQuestClearQuestOp>({userQuestId}, &Menu::QuestClearQuestOpComEnd);
}
void Menu::QuestClearQuestOpComEnd(const ClearReply& reply) {
    m_RewardGetData = reply;
    m_QuestSelectCirclSquare ? Proceed() : ItemGetInit();
}

// The piece has arrived, or an answer has; with both it goes on.
void Menu::Proceed() {
    if (m_MainStep != MAIN_STEP::WAIT || !m_QuestSelectCirclSquare || (Settles() && !m_RewardGetData)) return;
    const auto& square = m_Map.Now();
    const bool waits = m_QuestSelectCirclSquare->circleStatus == eCircleStatus::QUEST_WAIT;
    if (waits && square.IsRoulette() && !square.blankFlg && !std::exchange(m_RouletteDone, true)) {
        using Wheel = EventCirclingRouletteForm;
        auto result = Wheel::eLotteryResult::BATTLE;
        if (Settles() && !m_RewardGetData->rewardList.empty())
            result = Wheel::ResultOf(m_RewardGetData->rewardList[0].kind, m_RewardGetData->rewardList[0].value);
        return m_EventRouletteForm->RouletteStart(
            result, IsBonusTime() ? Wheel::eRouletteKind::Bonus : Wheel::eRouletteKind::Normal);
    }
    const auto reply = *std::exchange(m_QuestSelectCirclSquare, std::nullopt);
    if (!waits) return GoOn();
    if (reply.battleFlg == 1) return ItemGetInit();
    auto quest = std::make_shared<MenuQuest2Types::sUserQuestList>();
    quest->Take(reply);
    quest->userQuestId = reply.circleUserQuestId, quest->mQuestId = reply.mQuestId, quest->corpsUseType = 1;
    SetBoosts(*quest);
    StartBattle(quest);
}

// Somebody comes back to a board on which something still waits for him.
void Menu::CircleStatusUpdate() {
    auto& event = *Event();
    PlayerMoveArrowUpdate(m_Map.Now(), m_Map.m_BeforeSquareId);
    if (m_isClose) return GoOn();
    if (event.circleStatus == eCircleStatus::QUEST_WAIT) {
        ChangeStep(MAIN_STEP::WAIT);
        m_QuestSelectCirclSquare.reset();
        auto quest = GetSelectQuestData(event.circleUserQuestId);
        return quest && quest->battleFlg == 0 ? StartBattle(quest) : Settle(event.circleUserQuestId);
    }
    if (event.circleStatus == eCircleStatus::SQUARE_SELECT) {
        m_EventLayoutForm->AnimTemporalOut();
        SetScroll(false);
        m_DiceNumber = event.circleDice1 + event.circleDice2;
        m_EventLayoutForm->UpdateRemainMoveOnNum(m_DiceNumber);
        return DiceResultEnd();
    }
    GoOn();
}

void Menu::GoOn() {
    using Mode = EventCirclingLayoutForm::DISP_MODE;
    m_EventLayoutForm->AnimTemporalIn();
    SetScroll(m_EventLayoutForm->DispMode() == Mode::EXPLORE);
    ChangeStep(MAIN_STEP::IDLE);
}

// --- Rewards

void Menu::ItemGetInit() {
    if (!m_RewardGetData) return GoOn();
    const auto& reply = *m_RewardGetData;
    ConvertToUserQuestOpList(reply.userQuestOpList);
    if (reply.rewardList.empty()) {
        TakeBonusPoints();
        return ItemRewardWindowClose();
    }
    const auto& reward = reply.rewardList[0];
    const bool item = reward.kind == eRewardKind::ITEM, point = item && reward.value == Event()->itemId1;
    m_NeedUpdateRanking |= point;
    if (item || reward.kind == eRewardKind::MONEY)
        m_PlayerPinForm->StartEffect(!item                      ? Effect::MONEY
                                     : point                    ? Effect::PT
                                     : IsPrecious(reward.value) ? Effect::GO_ITEM
                                                                : Effect::ITEM);
    ChangeStep(MAIN_STEP::EFFECT_WAIT);
}

// The screen's parts share one record: it changes in place.
void Menu::ConvertToUserQuestOpList(const ReplyList<UserQuestOpList>& list) {
    NetQuestGetQuestOpList::DecodeData reply;
    reply.userQuestOpList = list;
    const auto events = EventQuestOp::Convert(reply, MenuEventStack::eEventType::CIRCLING).userQuestOpList;
    if (!events.empty()) *Event() = *events[0];
}

void Menu::RewardWindowOpen() {
    const auto& reply = *m_RewardGetData;
    const auto& reward = reply.rewardList[0];
    ChangeStep(MAIN_STEP::REWARD_WINDOW);
    m_EventRewardWindowForm->WindowOpen(
        {.title = GameMessage::GetCycleMes(reply.circleMsgId, true),
         .text = GameMessage::GetCycleMes(reply.circleMsgId, false),
         .picture = "res_mtrl_event_ev_" + ToTextPadded(reply.circleResultImageId, 8) + ".png",
         .kind = reward.kind,
         .id = reward.value,
         .count = reward.count,
         .bonusTime = IsBonusTime(),
         .boost = reward.eventCharaFlg == 1});
}

void Menu::PushReward() {
    if (m_MainStep != MAIN_STEP::REWARD_WINDOW || m_StepSec < WAIT_DISP_REWARD_SEC ||
        !m_EventRewardWindowForm->IsOpen())
        return;
    ChangeStep(MAIN_STEP::WAIT);
    m_EventRewardWindowForm->Close();
    ApplyReply(*m_RewardGetData);
    m_EventLayoutForm->UpDateEventItemHaveText();
    TakeBonusPoints();
}
void Menu::TakeBonusPoints() {
    if (!m_EventLayoutForm->UpdateBonusPoint(Event()->circleBonusPoint, Event()->circleBonusEndDt)) return;
    PlayBgm();
    if (IsAuto()) m_AutoPlayStatus = eAutoPlayStatus::START_BONUS_TIME;
}

void Menu::ItemRewardWindowClose() {
    Emptied();
    if (m_NeedUpdateRanking) AskRanking();
    if (m_EventLayoutForm->IsPlayingBonusAnime()) return ChangeStep(MAIN_STEP::BOUNUS_ANIM);
    ChanceTimeWindowOpen();
}
void Menu::AskRanking() {
    auto com = ComCreate<NetEventCommonGetRewardCom>();
    com->InitializeByNetEventKind(MenuEventStack::eNetEventKind::CIRCLING);
    com->onSucceeded = Late(this, [this] {
        if (m_EventLayoutForm->InitForm()) m_EventLayoutForm->UpdateRankingText();
    });
}
void Menu::Emptied() {
    m_EventPinLayoutForm[static_cast<size_t>(m_Map.m_NowMapIndex)]->SetBlankSquare(true, IsBonusTime());
}

// When the square has begun one.
void Menu::ChanceTimeWindowOpen() {
    if (m_RewardGetData->chanceFlg != 1) return GoOn();
    m_EventLayoutForm->SetGachaChance(true, m_RewardGetData->chanceEndDt);
    MenuMan::MenuStackPush(New<MenuChanceTimeOccurrenceStack>(
        [id = Event()->tranId](Ptr<MenuChanceTimeOccurrence> menu) { menu->SetGachaId(id); }, Late(this, &Menu::GoOn)));
}

// --- Laps

void Menu::GoalDialogClose() { m_StartEffectPlayedFlg ? CircleStatusUpdate() : StartDialogStart(); }
void Menu::StartDialogStart() {
    m_StartEffectPlayedFlg = true;
    SetScroll(false);
    ChangeStep(MAIN_STEP::WAIT);
    m_EventStartDialogForm->SetStartData(Event()->circle + 1);
}

// --- Fights

void Menu::SetBoosts(MenuQuest2Types::sUserQuestList& quest) const {
    auto known = GetSelectQuestData(quest.userQuestId);
    if (!known) return;
    for (auto flag :
         {&MenuQuest2Types::sUserQuestList::rewardCountUpFlg, &MenuQuest2Types::sUserQuestList::rewardRateUpFlg,
          &MenuQuest2Types::sUserQuestList::costDownFlg, &MenuQuest2Types::sUserQuestList::playerExpUpFlg,
          &MenuQuest2Types::sUserQuestList::bondPointUpFlg, &MenuQuest2Types::sUserQuestList::fundsUpFlg})
        quest.*flag = (*known).*flag;
    quest.mFolderId = known->mFolderId;
}

void Menu::StartBattle(Quest quest) {
    m_SelectQuestData = quest;
    auto& pin = *m_EventPinLayoutForm[static_cast<size_t>(m_Map.m_NowMapIndex)];
    if (m_Map.Now().blankFlg) pin.SetBlankSquare(false, IsBonusTime());
    if (m_Map.Now().IsRoulette()) pin.TextureImageSet(static_cast<int32_t>(Event()->circleSquareImageId));
    const auto told = [](const std::string& drama) { return EventDramaModeBase::IsValidDramaId(drama); };
    if (IsAuto() && !told(quest->beforeDramaId) && !told(quest->afterDramaId)) {
        ChangeStep(MAIN_STEP::QUEST_DETAIL_WAIT);
        SetUpBattle();
        return m_Road->Launch(quest, m_RsvUnitList, GameUser::m_SelectCorpsNo, {});
    }
    StopAutoPlay();
    using Type = EventCirclingLayoutForm::eQuestStartType;
    SetScroll(false);
    m_EventLayoutForm->StartBattleWarningAnime(quest->backImgId == 1 ? Type::STRONG_ENEMY : Type::NORMAL);
    ChangeStep(MAIN_STEP::BATTLE_START_ANIM);
}

// A touch cuts it short.
void Menu::ContWarning() {
    if (m_Tap.Step() && m_StepCnt > 0) m_EventLayoutForm->StopBattleWarningAnime();
    if (m_StepCnt < 2 || m_EventLayoutForm->IsPlayingBattleWarningAnime()) return;
    ChangeStep(MAIN_STEP::QUEST_DETAIL_WAIT);
    m_EventLayoutForm->AnimTemporalIn();
    SetUpBattle();
    m_Road->Open(m_SelectQuestData, m_RsvUnitList);
}

void Menu::SetUpBattle() {
    using Cancel = MenuQuestDetailsTypes::eCancelBtnKind;
    m_Getaway = false;
    m_Road->SetUpWindow = Late(this, [this](MenuQuestDetails& window) {
        window.SetCancelBtnType(m_Map.IsAtStart() ? Cancel::HOME : Cancel::GETAWAY);
        window.SetDetailKind(MenuQuestDetailsTypes::eQuestDetailKind::CIRCLING_EVENT);
        window.SetBonusPoint(Event()->circleBonusPoint, IsBonusTime(), Event()->circleBonusEndDt);
        window.PushCancelBtnFunc = Late(this, [this] { m_Getaway = true; });
    });
    m_Road->BeforeBattle = Late(this, [this] {
        GoalBattleStartFlg = m_Map.IsAtStart();
        INIT_DISP_MODE = EventCirclingLayoutForm::DISP_MODE::EXPLORE;
        if (IsAuto()) m_AutoPlayStatus = eAutoPlayStatus::BATTLE;
        GameOption::SetCircleBonusPoint(Event()->circleBonusPoint);
        GameOption::ContSave();
    });
}

// Without a fight: home from the start, and anywhere else he runs away, which empties the square.
void Menu::QuestClosed() {
    if (!std::exchange(m_Getaway, false) || m_Map.IsAtStart()) return LeaveHome();
    ChangeStep(MAIN_STEP::WAIT);
    AskBoard<NetQuestCancelCirclBattle>({Event()->eventId}, &Menu::CancelBattleComEnd);
}
void Menu::CancelBattleComEnd(const NetQuestCancelCirclBattle::DecodeData&) {
    Event()->circleStatus = eCircleStatus::DICE_WAIT;
    Emptied();
    GoOn();
}

void Menu::Leave(Tab tab, SceneHome::Argument argument, bool is_prev_transition) {
    ChangeStep(MAIN_STEP::NEXT_SCENE);
    SceneTransition(tab, argument, is_prev_transition);
}
