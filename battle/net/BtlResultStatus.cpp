#include "battle/net/BtlResultStatus.h"

#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/scene/SceneBtl.h"
#include "game/GameUpdate.h"

void BtlResultStatus::SetClear() {
    m_CharaExpList.clear(), m_RewardList.clear(), m_FirstRewardList.clear(), m_CompRewardList.clear();
    m_AreaUnlockList.clear();
    m_GetFunds = m_GetPlayerExp = 0;
    m_ReserveFriendReq = false;
}

void BtlResultStatus::SetRewards(const NetQuestEndQuestBattle::DecodeData& reply) {
    m_PlayerRewardList = ToRewards(reply.playerRewardList);
    m_FirstRewardList = ToRewards(reply.clearRewardList);
    m_CompRewardList = ToRewards(reply.compRewardList);
    m_RewardList = ToRewards(reply.rewardList);
    m_CharaExpList.clear(), m_AreaUnlockList.clear();
    for (auto& row : reply.charaExpList) m_CharaExpList.push_back({row.userCharaId, row.bondLevel, row.bondPoint});
    for (auto& row : reply.areaUnlockList) m_AreaUnlockList.push_back({row.areaId, row.areaName});
}

void BtlResultStatus::SetQuestUnlockList(const ReplyList<QuestTypeUnlockList>& rows, int32_t partUnlock) {
    constexpr int32_t STORY = 1, CHAPTERS = 14;
    using Int = GameBattle::eQuestInt;
    m_QuestUnlockList.clear();
    for (auto& row : rows) m_QuestUnlockList.push_back(row.questType);
    m_QuestSubUnlockFg = rows.empty() ? 0 : partUnlock;
    if (!std::ranges::count(m_QuestUnlockList, STORY) || GameBattle::m_QuestListInt[Int::QUEST_TYPE] != STORY) return;
    auto* calc = SceneBtl::CalcMain();
    const int32_t quest = GameBattle::m_QuestListInt[Int::QUEST_ID];
    for (int32_t chapter = 1; calc && quest >= 0 && chapter <= CHAPTERS; ++chapter)
        if (calc->GetBtlOtherDataList(BtlOtherData::STORY_QUEST_CHAPTER_01_QUEST_ID + chapter - 1) == quest)
            return GameUpdate::SetAdjustRequest(GameUpdate::eAdjustType::CLEAR_STORY, chapter);
}
