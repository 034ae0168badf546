#include "features/missions/MissionJumps.h"

#include <algorithm>

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerCorps.h"
#include "features/missions/MissionPanelForm.h"
#include "features/quest/MenuQuest2Types.h"
#include "story/GameTuto.h"

namespace {
using Tran = SceneHomeTypes::eSceneTranType;
using Bank = GameMessage::eMesType;
enum eAsk { PLACE, ASK };  // "Do you want to go to …?" with the place's name, or a question of its own
constexpr int32_t SHUT_SUB_QUEST = 2276;

struct Row {
    int32_t first, last;
    eAsk ask;
    int32_t text;
    bool keepsId = false;
    bool (*isOpen)(int32_t tranId) = nullptr;
    int32_t shut = 0;  // what is said while the place is not open
    int32_t bank = Bank::COMMON;
};
bool Guild(int32_t) { return GameUser::m_GuildFlag; }
bool Salon(int32_t) { return GameUser::m_SalonFlag; }
bool Dispatch(int32_t) { return GameUser::m_DispatchFlag; }
bool SubQuest(int32_t) { return GameUser::m_SubQuestFlg; }
bool Legion(int32_t) { return GameUser::m_LegionFlag; }
bool PvP(int32_t) { return MissionJumps::IsPvPOpen(); }
bool Club(int32_t tranId) { return tranId > MissionPanelBase::NOT_TRAN_SALON_AND_BATTHING_TRANID; }

constexpr Row LIST[] = {{Tran::SCENE_SHOP_PAYMENT, Tran::SCENE_SHOP_LIMIT, PLACE, 448},
                        {Tran::SCENE_QUEST_STORY, Tran::SCENE_QUEST_EVENT, PLACE, 705, true},
                        {Tran::SCENE_QUEST_SUB, Tran::SCENE_QUEST_SUB, PLACE, 705, true, SubQuest, SHUT_SUB_QUEST},
                        {Tran::SCENE_GACHA_RARE, Tran::SCENE_GACHA_ITEM, PLACE, 707},
                        {Tran::SCENE_ARENA, Tran::SCENE_ARENA, PLACE, 708},
                        {Tran::SCENE_ACHIEVEMENT, Tran::SCENE_ACHIEVEMENT, PLACE, 709},
                        {Tran::SCENE_GUILD, Tran::SCENE_GUILD, PLACE, 710, false, Guild, 2437},
                        {Tran::SCENE_DISPATCH, Tran::SCENE_DISPATCH, PLACE, 719, false, Dispatch, 2434},
                        {Tran::SCENE_GVG, Tran::SCENE_GVG, ASK, 702, false, Guild, 2437},
                        {Tran::SCENE_RAID, Tran::SCENE_RAID, PLACE, 713},
                        {Tran::SCENE_LVUP_EVENT, Tran::SCENE_LVUP_EVENT, PLACE, 720},
                        {Tran::SCENE_PRE_EVENT, Tran::SCENE_PRE_EVENT, PLACE, 721},
                        {Tran::SCENE_VOTE, Tran::SCENE_VOTE, PLACE, 722},
                        {Tran::SCENE_SALON, Tran::SCENE_SALON, PLACE, 711, false, Salon, 2435},
                        {Tran::SCENE_ITEM_EVENT, Tran::SCENE_ITEM_EVENT, PLACE, 723},
                        {Tran::SCENE_UNIT_STRANG, Tran::SCENE_UNIT_STRANG, PLACE, 714},
                        {Tran::SCENE_SCRATCH, Tran::SCENE_SCRATCH, PLACE, 724},
                        {Tran::SCENE_EVENT_QUEST, Tran::SCENE_EVENT_QUEST, PLACE, 705, true},
                        {Tran::SCENE_ALL_EQUIP, Tran::SCENE_ALL_EQUIP, PLACE, 725},
                        {Tran::SCENE_CICLE_EVENT, Tran::SCENE_CICLE_EVENT, PLACE, 2230},
                        {Tran::SCENE_ULTIMATE_QUEST, Tran::SCENE_ULTIMATE_QUEST, ASK, 2480, true},
                        {Tran::SCENE_VASK_QUEST, Tran::SCENE_HARD_QUEST, PLACE, 705, true},
                        {Tran::SCENE_BATTING_CAGE, Tran::SCENE_BATTING_CAGE, PLACE, 2235, false, Salon, 2436},
                        {Tran::SCENE_TORVIN_NORMAL, Tran::SCENE_TORVIN_HARD, PLACE, 705, true},
                        {Tran::SCENE_VELMOR, Tran::SCENE_VELMOR, PLACE, 2310, false, Club, 2438},
                        {Tran::SCENE_LEGION_TOP, Tran::SCENE_LEGION_TOP, PLACE, 46, false, Legion, 44, Bank::LEGION},
                        {Tran::SCENE_GOLD_QUEST_NORMAL, Tran::SCENE_GOLD_QUEST_HARD, PLACE, 705, true},
                        {Tran::SCENE_SUPER_ULTIMATE_QUEST, Tran::SCENE_SUPER_ULTIMATE_QUEST, ASK, 2480, true},
                        {Tran::SCENE_PVP_TOP, Tran::SCENE_PVP_TOP, ASK, 507, false, PvP, 506, Bank::UI},
                        {Tran::SCENE_TOWER, Tran::SCENE_TOWER, PLACE, 2624},
                        {Tran::SCENE_SCOUT_ARENA_TOP, Tran::SCENE_SCOUT_ARENA_TOP, PLACE, 726}};

// Where the board says something else.
constexpr Row BOARD[] = {{Tran::SCENE_GUILD, Tran::SCENE_GUILD, PLACE, 710, false, Guild, 692},
                         {Tran::SCENE_DISPATCH, Tran::SCENE_DISPATCH, PLACE, 719, false, Dispatch, 693},
                         {Tran::SCENE_GVG, Tran::SCENE_GVG, PLACE, 712, false, Guild, 694},
                         {Tran::SCENE_SALON, Tran::SCENE_SALON, PLACE, 711, false, Salon, 695}};

template <size_t count>
const Row* Find(const Row (&rows)[count], int32_t type) {
    auto* row = std::ranges::find_if(rows, [&](auto& one) { return type >= one.first && type <= one.last; });
    return row == std::end(rows) ? nullptr : row;
}
MissionJumps::Question Ask(const Row* row, int32_t tranId) {
    if (!row) return {};
    if (row->isOpen && !row->isOpen(tranId))
        return {MissionJumps::eAnswer::NOT_OPEN, GameMessage::GetMes(row->bank, row->shut), {}};
    const std::string text = GameMessage::GetMes(row->bank, row->text);
    return {MissionJumps::eAnswer::CONFIRM,
            row->ask == ASK ? text : ComMes(common_MissionChallengeTransition, {text}),
            {},
            row->keepsId};
}
}  // namespace

bool MissionJumps::IsPvPOpen() {
    if (GameTuto::Instance()->Chk_PvPOpen()) return true;
    auto& corps = GameUser::PvpCorps().CorpsList()[GameOwnerPvpCorps::PvpDeckType::RAID].CorpsList();
    return !corps.empty() && std::ranges::count(corps[0].CharaDbId(), 0) <= 5 - GameOwnerPvpCorps::CORPS_UNIT_MAX;
}

MissionJumps::Question MissionJumps::FromList(eSceneTranType type, int32_t tranId) {
    auto question = Ask(Find(LIST, type), tranId);
    if (type == Tran::SCENE_QUEST_SUB && question.answer == eAnswer::NOT_OPEN)
        question.title = ComMes(common_MissionSceneNoTransitionTitle);
    return question;
}

MissionJumps::Question MissionJumps::FromBoard(eSceneTranType type) {
    if (type == Tran::NONE)
        return {eAnswer::NOT_OPEN, ComMes(common_MissionPanel3Login), ComMes(common_MissionPanel3LoginTitle)};
    const Row* row = Find(BOARD, type);
    const bool known = type < Tran::SCENE_SCRATCH || type == Tran::SCENE_ALL_EQUIP || type == Tran::SCENE_PVP_TOP ||
                       type == Tran::SCENE_SCOUT_ARENA_TOP;
    auto question = Ask(row || !known ? row : Find(LIST, type), -1);
    if (type != Tran::SCENE_PVP_TOP && question.answer != eAnswer::STOP)
        question.title = ComMes(question.answer == eAnswer::CONFIRM ? common_MissionSceneTransitionTitle
                                                                    : common_MissionSceneNoTransitionTitle);
    return question;
}

MissionJumps::Question MissionJumps::FromTask(eSceneTranType type) {
    if (type == Tran::NONE) return FromBoard(type);
    if (type == Tran::SCENE_VELMOR || type == Tran::SCENE_SCOUT_ARENA_TOP) return {};
    const Row* row = Find(BOARD, type);
    auto question = Ask(row ? row : Find(LIST, type), -1);
    const bool quest = row || (Find(LIST, type) && Find(LIST, type)->text == 705);
    if (question.answer != eAnswer::STOP && (type < Tran::SCENE_SCRATCH || quest))
        question.title = ComMes(question.answer == eAnswer::CONFIRM ? common_MissionSceneTransitionTitle
                                                                    : common_MissionSceneNoTransitionTitle);
    if (type == Tran::SCENE_TOWER) question.title = ComMes(common_SceneInfo);
    return question;
}

Ptr<SceneHomeTypes::sSceneTransitionArgument> MissionJumps::ArgumentFor(eSceneTranType type, int32_t tranId) {
    constexpr int32_t LIMIT_EVENT = 6;
    if (type != Tran::SCENE_EVENT_QUEST) return {};
    return New<MenuQuest2Types::QuestArgumentInfo>(LIMIT_EVENT, "", tranId, 0, false);
}
