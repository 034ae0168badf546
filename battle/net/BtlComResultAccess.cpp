// What the result screens ask of the server.
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/net/BtlComAccess.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "net/ApplyReply.h"
#include "net/CommandCom.h"
#include "net/commands/Friend.h"
#include "net/commands/Quest.h"
#include "net/commands/User.h"
#include "scenes/SusDataMain.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"

const RsvUnitList* StrongestHelper(const ReplyList<RsvUnitList>& helpers) {
    const RsvUnitList* best = nullptr;
    for (const RsvUnitList& helper : helpers)
        if (!best || GameParam::GetRsvUnitBattlePower(helper) > GameParam::GetRsvUnitBattlePower(*best)) best = &helper;
    return best;
}

// --- Continuing a lost battle

Ptr<GameNetStepBase> BtlComContinueAccess::CreateAccess() {
    using Command = NetQuestRetryQuest;
    auto* calc = SceneBtl::CalcMain();
    if (!calc) return {};
    const bool item = GameUser::GetOwnerItemNumFromItemKind(eItemKind::BTL_CONTINUE) > 0;
    const Command::Keys keys{GameBattle::m_QuestListLong[GameBattle::eQuestLong::USER_QUEST_ID], int16_t(item),
                             static_cast<int16_t>(calc->m_BattleMain->m_Setting->m_WaveNo)};
    return New<Access<Command>>(keys, [](Command& command) {
        SusDataMain::ContSusDataConvertNew(nullptr, &command.data);
        ApplyReply(command.data);
    });
}

// --- The next quest

namespace {
void TakeNextQuest(NetQuestGetQuest& command) {
    using Int = GameBattle::eQuestInt;
    const auto& reply = command.data;
    auto& next = GameBattle::m_NextQuestListInt;
    next[Int::COMP_REWARD_KIND] = reply.compRewardKind, next[Int::COMP_REWARD_VALUE] = reply.compRewardValue;
    next[Int::COMP_REWARD_COUNT] = reply.compRewardCount, next[Int::CLEAR_REWARD_KIND] = reply.clRewardKind;
    next[Int::CLEAR_REWARD_VALUE] = reply.clRewardValue, next[Int::CLEAR_REWARD_COUNT] = reply.clRewardCount;
    next[Int::CLEAR_COUNT] = reply.clearCount, next[Int::BATTLE_FG] = reply.battleFlg ^ 1;
    next[Int::QUEST_ID] = reply.mQuestId;
    const bool alone = reply.reserveUnitUseFlg == 1, lent = !alone && reply.mCharacterId >= 1;
    next[Int::NPC_CHARA_ID] = lent ? reply.mCharacterId : alone ? 0 : -1;
    next[Int::NPC_CHARA_LEVEL] = lent ? reply.level : -1;
    GameBattle::m_QuestClearFlg = reply.clearCount > 0;
    GameUser::SetVipList(&reply.vipList);
    GameBattle::SetQuestParam(true, reply.questName, GameBattle::GetQuestParam(true).m_UserQuestId, reply.sallyType,
                              reply.sallyItemId, reply.cost, reply.beforeDramaId, reply.afterDramaId, reply.endDt);
    if (alone || lent) return;     // whoever fights this quest again keeps the helper for it
    ReplyList<RsvUnitList> first;  // some helpers go before all others
    for (const RsvUnitList& helper : reply.rsvUnitList)
        if (helper.unitType) first.push_back(helper);
    const RsvUnitList* helper = StrongestHelper(first.empty() ? reply.rsvUnitList : first);
    GameBattle::SetFriendParam(helper, true);
}
}  // namespace

Ptr<GameNetStepBase> BtlComNextQuestAccess::CreateAccess() {
    using Command = NetQuestGetQuest;
    return New<Access<Command>>(Command::Keys{GameBattle::GetQuestParam(true).m_UserQuestId}, TakeNextQuest);
}
bool BtlComNextQuestAccess::TakeStatus(int32_t) { return true; }  // the screens go on without it

// --- Following the helper's owner

namespace {
// The codes with the message that explains each.
constexpr std::pair<int32_t, int32_t> FOLLOW_REFUSALS[] = {{NetFriendFollowUser::ERR_20831, 806},
                                                           {NetFriendFollowUser::ERR_20824, 807},
                                                           {NetFriendFollowUser::ERR_20825, 808},
                                                           {NetFriendFollowUser::ERR_20827, 809}};
}  // namespace

Ptr<GameNetStepBase> BtlComFriendAccess::CreateAccess() {
    using Command = NetFriendFollowUser;
    return New<Access<Command>>(Command::Keys{GameBattle::GetFriendParam(false).m_ReserveUserId});
}

bool BtlComFriendAccess::TakeStatus(int32_t) {
    const auto* access = As<LegionAccessBase>(m_NetAccess.Get());
    auto refusal =
        std::ranges::find(FOLLOW_REFUSALS, access ? access->GetErrorCode() : 0, &std::pair<int32_t, int32_t>::first);
    if (refusal == std::end(FOLLOW_REFUSALS)) return false;
    m_FollowFailedFg = true;
    if (!GameUiDialogMain::Instance()) return true;
    m_StepAccess = WARNING;
    Ask({.text = ComMes(refusal->second), .buttons = eAsk::OK}, this,
        [this](eUiBtnType) { m_StepAccess = eStepAccess::COMPLETE; });
    return false;
}

// --- The list of cleared tutorials

Ptr<GameNetStepBase> CreateBtlNetTutoListAccess() {
    using Command = NetUserGetTutorialList;
    return New<Access<Command>>(Command::Keys(), [](Command& command) {
        auto& list = command.data.tutorialList;
        if (auto* tuto = GameTuto::Instance(); tuto && list.IsPresent()) tuto->SetTutoListSave(list);
    });
}
