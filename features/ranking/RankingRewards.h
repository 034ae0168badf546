#pragma once
#include "features/ranking/RankingKinds.h"
#include "features/ranking/RankingRewardCell.h"
#include "net/commands/Dispute.h"

// What can be won in a ranking, as the rows of a list.
struct RankingRewards {
    using Value = RankingRewardCell::RankRewardValue;
    using Values = std::vector<Value>;

    // From what the event has told. top and members: how the player and his guild stand, or none.
    static Values Make(RankingKind::eRankingType kind, RankingTab::eList list, const RankingPage* top,
                       const RankingPage* members);
    // The guilds' ones are asked for. Classes from the highest on, and only those with rewards.
    static Values Make(const NetDisputeGvgRankRewardList::DecodeData& reply, int32_t ownClass);
    static Values Make(const NetDisputeGvgMonthRewardList::DecodeData& reply);
    static Values Make(const NetDisputeGvgUnityRewardList::DecodeData& reply, const RankingPage* own);

    static int64_t MissingToNext(const Values& values);  // 0: all points have been reached
    static int32_t LastReached(const Values& values);    // where the list begins
};
