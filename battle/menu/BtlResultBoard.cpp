#include "battle/menu/BtlResultBoard.h"

#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/effect/BtlEffectMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/menu/BtlStacks.h"
#include "battle/net/BtlComAccess.h"
#include "battle/net/BtlResultStatus.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"

namespace {
using Int = GameBattle::eQuestInt;
using Scene = GameBattle::eReturnScene;
using Step = BtlResultBoard::eStepMain;
using Other = BtlOtherData;
auto& Ints = GameBattle::m_QuestListInt;

// What the first clear of a story quest opens.
struct News {
    int32_t step;
    std::vector<int32_t> quests;  // BtlOtherData
    int32_t message;
};
const News NEWS[] = {
    {Step::CONT_WAIT_UNLOCK_EQUIP, {Other::TUTO_UNLOCK_EQUIP_QUEST_ID}, 840},
    {Step::CONT_WAIT_UNLOCK_HARD_MODE, {Other::QUEST_HARD_MODE_QUEST_ID}, 2210},
    {Step::CONT_WAIT_UNLOCK_GACHA,
     {Other::FIRST_CLEAR_STORY_QUEST_ID01, Other::FIRST_CLEAR_STORY_QUEST_ID02, Other::FIRST_CLEAR_STORY_QUEST_ID03,
      Other::FIRST_CLEAR_STORY_QUEST_ID04, Other::FIRST_CLEAR_STORY_QUEST_ID05},
     2476},
    {Step::CONT_WAIT_UNLOCK_SUPER_HIGH_LEVEL, {Other::UNLOCK_SUPER_HIGH_LEVEL_QUEST_ID}, 2482},
};
}  // namespace

BtlResultBoard::BtlResultBoard() = default;
BtlResultBoard::~BtlResultBoard() = default;

BtlResultStatus& BtlResultBoard::Status() {
    auto& status = SceneBtl::CalcMain()->m_BattleMain->m_Setting->m_ResultStatus;
    if (!status) status = std::make_shared<BtlResultStatus>();  // a battle that no server knows
    return *status;
}
bool BtlResultBoard::CheckStoryQuestClear(int32_t quest_id) {
    return Ints[Int::BATTLE_KIND] == eBattleKind::QUEST && Ints[Int::QUEST_ID] == quest_id &&
           Ints[Int::QUEST_TYPE] == eQuestType::STORY;
}
bool BtlResultBoard::CheckQuestFirstClear() { return !Status().m_FirstRewardList.empty(); }
bool BtlResultBoard::ChkFriendRequest() {
    return GameBattle::m_FriendReqestFg && Ints[Int::NPC_CHARA_ID] < 0 &&
           GameBattle::m_QuestListLong[GameBattle::eQuestLong::RESERVE_USER_ID] > 0 && Status().m_ReserveFriendReq;
}
bool BtlResultBoard::HasNextQuest() {
    return GameBattle::m_NextQuestFg && GameBattle::GetQuestParam(true).m_UserQuestId > 0 &&
           GameBattle::m_NextQuestListInt[Int::BATTLE_FG] != 0;
}

void BtlResultBoard::InitAll() {
    m_StepFriendFlow = m_StepFriendFlowReq = eStepFriendFlow::NONE;
    SetStepNext();
}

void BtlResultBoard::ContMain() {
    auto* calc = SceneBtl::CalcMain();
    if (!calc) return;
    ContStepMain();
    if (First()) calc->m_ResultBoardStepMain = m_StepMain;
    ContStep();
    if (m_StepMain != Step::FINISH_ALL) ContNextQuestAccess();
}

void BtlResultBoard::ContStep() {
    auto& calc = *SceneBtl::CalcMain();
    switch (m_StepMain) {
        case Step::INIT_START:
            m_FinishReq = false;
            calc.m_EffectMain->SetEffectClearAll();
            m_StepNextQuestAccess = eStepAccess::INIT_START;
            return SetStepMainNext();
        case Step::CONT_WAIT_ADD_EXP:
            if (m_StepMainSec > ADD_EXP_SEC && m_StepNextQuestAccess == eStepAccess::CONT_END_ACCESS) SetStepMainNext();
            return;
        case Step::CONT_WAIT_BOARD:
            if (!ContFriendMain() && m_FinishReq) SetStepMainNext();
            return;
        case Step::CONT_WAIT_UNLOCK_QUEST:
            return ContQuestUnlock();
        case Step::CONT_WAIT_UNLOCK_LEGION: {
            auto* tuto = GameTuto::Instance();
            if (tuto && !tuto->Chk_LegionTutorialClear() &&
                CheckStoryQuestClear(GameParam::GetBtlOtherData(Other::TUTO_RESULT_HOME_1_4))) {
                tuto->SetLegionTutorialBlockFlag(true);
                GameBattle::m_BtlAutoRepeatFg = false;
            }
            return SetStepMainNext();
        }
        case Step::CONT_WAIT_TUTO_LIST:
            return ContTutoList();
        case Step::CONT_WAIT_ANIME_OUT:
            if (m_StepMainSec >= ANIME_OUT_SEC) SetStepMainNext();
            return;
        case Step::CONT_WAIT_FADEOUT:
            if (First())
                GameManager::FadeOut();
            else if (GameManager::IsFadeOut())
                SetStepMainNext();
            return;
        case Step::FINISH_ALL:
            calc.m_Sound->SetStopBgm();
            SetStepReleaseReq();
            return SetStepMainReq(Step::INIT_START);
        default:
            return ContNews();
    }
}

// A dialog in the way ends the automatic repetition.
void BtlResultBoard::ShowNews(const std::string& message, const std::string& title) {
    GameBattle::m_BtlAutoRepeatFg = false;
    m_NewsFg = true;
    Ask({.text = message, .title = title, .buttons = eAsk::OK}, this, [this](eUiBtnType) { m_NewsFg = false; });
}

void BtlResultBoard::ContNews() {
    if (First()) {
        bool news = false;
        std::string message;
        if (m_StepMain == Step::CONT_WAIT_UNLOCK_PVP) {
            news = CheckStoryQuestClear(UNLOCK_PVP_QUEST_ID);
            message = GameMessage::GetUiMes(ui_PvpOpenDialog);
        } else {
            const auto& row = *std::ranges::find(NEWS, m_StepMain, &News::step);
            news = std::ranges::any_of(
                row.quests, [](int32_t slot) { return CheckStoryQuestClear(GameParam::GetBtlOtherData(slot)); });
            message = GameMessage::GetComMes(row.message);
        }
        if (!news || !CheckQuestFirstClear()) return SetStepMainNext();
        ShowNews(message);
    } else if (!m_NewsFg) {
        SetStepMainNext();
    }
}

void BtlResultBoard::ContQuestUnlock() {
    auto& status = Status();
    auto& list = status.m_QuestUnlockList;
    if (First()) m_QuestUnlockStep = 0;
    if (m_NewsFg) return;
    // The tenth kind is told before the ninth.
    for (size_t i = 1; i < list.size(); i++)
        if (list[i - 1] == 9 && list[i] == 10) std::swap(list[i - 1], list[i]);
    auto at = [&](int32_t kind) {
        return m_QuestUnlockStep < static_cast<int32_t>(list.size()) && list[m_QuestUnlockStep] == kind;
    };
    for (int32_t silent : {1, 5, 6, 7, 8}) m_QuestUnlockStep += at(silent);
    int32_t scene = Ints[Int::RETURN_SCENE];
    bool sub = at(9) && scene == Scene::VASK_STORY && status.m_QuestSubUnlockFg != 0;
    if (at(9) && scene == Scene::VASK_STORY && !sub) m_QuestUnlockStep++;
    if (at(10) && scene == Scene::GOLD_STORY) m_QuestUnlockStep++;
    if (m_QuestUnlockStep >= static_cast<int32_t>(list.size())) return SetStepMainNext();
    int32_t kind = list[m_QuestUnlockStep++];
    if (kind < 1 || kind > 10) return;  // nothing is known to say about it
    int32_t title = sub ? 838 : 816 + 2 * kind;
    ShowNews(GameMessage::GetComMes(title + 1), GameMessage::GetComMes(title));
}

void BtlResultBoard::ContTutoList() {
    auto* tuto = GameTuto::Instance();
    if (First()) m_TutoListAccess = tuto && tuto->ChkTutoMorwickOld() ? CreateBtlNetTutoListAccess() : nullptr;
    if (m_TutoListAccess && (First() || m_TutoListAccess->ContMain() == 0)) return;
    m_TutoListAccess = nullptr;
    SetStepMainNext();
}

bool BtlResultBoard::ContFriendMain() {
    using Flow = eStepFriendFlow;
    if (std::exchange(m_FriendStartReq, false) && m_StepFriendFlow == Flow::NONE)
        m_StepFriendFlowReq = Flow::INIT_START;
    if (m_StepFriendFlow != m_StepFriendFlowReq) m_StepFriendFlow = m_StepFriendFlowReq, m_CntStepFriendFlow = -1;
    bool first = ++m_CntStepFriendFlow == 0;
    switch (m_StepFriendFlow) {
        case Flow::INIT_START: {
            m_FinishFriendReq = eFriendAnswer::NONE;
            bool offered = !GameBattle::m_BtlAutoRepeatFg && !m_AutoRepeatStaminaFg && !Status().m_UserFollowMaxFg &&
                           ChkFriendRequest();
            m_StepFriendFlowReq = offered ? Flow::CONT_WAIT_DIALOG : Flow::FINISH;
            return true;
        }
        case Flow::CONT_WAIT_DIALOG:
            if (m_FinishFriendReq == eFriendAnswer::FOLLOW) m_StepFriendFlowReq = Flow::CONT_WAIT_ACCESS;
            if (m_FinishFriendReq == eFriendAnswer::DECLINE) m_StepFriendFlowReq = Flow::FINISH;
            return true;
        case Flow::CONT_WAIT_ACCESS:
            if (first) m_StepFriendAccess = eStepAccess::INIT_START;
            if (ContFriendAccess()) m_StepFriendFlowReq = m_FollowFailedFg ? Flow::FINISH : Flow::CONT_AFTER_DIALOG;
            return true;
        case Flow::CONT_AFTER_DIALOG:
            if (first)
                Ask(
                    [](auto& dialog) {
                        dialog.SetDispDialogTouchScr(
                            eDialogSize::SIZE_S,
                            GameMessage::GetComMes(common_FollowDialog,
                                                   {GameBattle::GetFriendParam(false).m_FriendName}));
                    },
                    this, [this](eUiBtnType) { m_StepFriendFlowReq = Flow::FINISH; });
            return true;
        case Flow::FINISH:
            m_StepFriendFlowReq = Flow::NONE;
            return false;
        default:
            return false;
    }
}

bool BtlResultBoard::ContFriendAccess() {
    switch (m_StepFriendAccess) {
        case eStepAccess::INIT_START:
            m_FriendAccessEndFg = m_FollowFailedFg = false;
            m_StepFriendAccess = eStepAccess::CONT_START_ACCESS;  // the menu begins it
            return false;
        case eStepAccess::CONT_START_ACCESS:
            m_StepFriendAccess = eStepAccess::CONT_WAIT_ACCESS;
            return false;
        case eStepAccess::CONT_WAIT_ACCESS:
            if (m_FriendAccessEndFg) m_StepFriendAccess = eStepAccess::CONT_END_ACCESS;
            return false;
        default:
            return true;
    }
}

void BtlResultBoard::ContNextQuestAccess() {
    if (m_StepNextQuestAccess == eStepAccess::INIT_START) {
        bool next = HasNextQuest();
        if (next) SceneBtl::CalcMain()->m_BoardNextQuestFg = true, m_NextQuestAccessEndFg = false;
        m_StepNextQuestAccess = next ? eStepAccess::CONT_START_ACCESS : eStepAccess::CONT_END_ACCESS;
    } else if (m_StepNextQuestAccess == eStepAccess::CONT_WAIT_ACCESS && m_NextQuestAccessEndFg) {
        m_StepNextQuestAccess = eStepAccess::CONT_END_ACCESS;
    }
}

// --- Menu

void BtlMenuResultBoard::ResInsert() {
    BtlScreenMenu::ResInsert();
    GameManager::FadeIn();
}

void BtlMenuResultBoard::ContUpdate() {
    using Access = BtlResultBoard::eStepAccess;
    auto& board = *m_Steps;
    if (board.UpdateMain()) {
        m_FinishFg = true;
        if (auto* calc = SceneBtl::CalcMain()) calc->SetResultFinish();
        return ResRemove(m_ResUi);
    }
    if (board.m_StepNextQuestAccess == Access::CONT_START_ACCESS) {
        MenuMan::MenuStackPush(New<BtlNextQuestStackBase>(this));
        board.m_StepNextQuestAccess = Access::CONT_WAIT_ACCESS;
    }
    if (board.m_StepFriendFlow != BtlResultBoard::eStepFriendFlow::CONT_WAIT_ACCESS) return;
    if (board.m_StepFriendAccess == Access::CONT_START_ACCESS) MenuMan::MenuStackPush(New<BtlFriendStackBase>(this));
    if (board.m_StepFriendAccess == Access::CONT_END_ACCESS && !std::exchange(m_FriendMenuPopFg, true))
        MenuMan::MenuStackPop();
}
