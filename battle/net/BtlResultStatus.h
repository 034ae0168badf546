#pragma once
#include <array>

#include "net/commands/Quest.h"

// What the server granted for a quest. The end requests fill it, the result board shows it.
class BtlResultStatus {
public:
    ENUM(eRewardItem, KIND, VALUE, COUNT, LEVEL_MAX, LEVEL, AWAKEN, LIMIT_BREAK, QUEST_UNLOCK, NEW, CHEST, EVENT_CHARA,
         VIP_FLG, NUM);
    using Reward = std::array<int32_t, eRewardItem::NUM>;
    struct CharaExp {
        int64_t dbId = 0, kizunaLevel = 0, kizunaPoint = 0;
    };
    struct AreaUnlock {
        int32_t m_AreaId = 0;
        std::string m_AreaName;
    };

    void SetClear();
    // What the reply's rows have; the last three columns are those of drops.
    template <class Rows>
    static std::vector<Reward> ToRewards(const Rows& rows) {
        std::vector<Reward> rewards;
        for (const auto& row : rows) {
            Reward& reward = rewards.emplace_back(Reward{row.kind, row.value, row.count, row.levelMax, row.level,
                                                         row.awaken, row.transcends, row.questUnlock, row.newFlg});
            if constexpr (requires { row.chestKind; })
                reward[eRewardItem::CHEST] = row.chestKind, reward[eRewardItem::EVENT_CHARA] = row.eventCharaFlg,
                reward[eRewardItem::VIP_FLG] = row.vipFlg;
        }
        return rewards;
    }
    void SetRewards(const NetQuestEndQuestBattle::DecodeData& reply);  // all lists but the unlocked quests
    void SetQuestUnlockList(const ReplyList<QuestTypeUnlockList>& rows, int32_t partUnlock);

    // Empty where the reply had none.
    std::vector<Reward> m_PlayerRewardList, m_RewardList, m_FirstRewardList, m_CompRewardList;
    std::vector<CharaExp> m_CharaExpList;
    std::vector<AreaUnlock> m_AreaUnlockList;
    std::vector<int32_t> m_QuestUnlockList;
    int32_t m_GetFunds = 0, m_GetPlayerExp = 0, m_EventCirclingPointBefore = 0, m_EventCirclingPointAdd = 0,
            m_QuestSubUnlockFg = 0;
    bool m_ReserveFriendReq = false, m_UserFollowMaxFg = false, m_AppReviewFlg = false;
};
