#pragma once
#include "net/commands/Quest.h"

// What the tower's result screens show.
struct BtlTowerEventResult {
    using Reply = NetQuestEndTowerBattle;
    ScoreList TowerEventScoreList;
    int32_t TowerEventBestScore = 0, TowerEventTotalScore = 0, TowerEventQuestDifficult = 0;
    ReplyList<Reply::sCharaExpList> TowerEventCharaExpList;
    ReplyList<Reply::EventArrivalRewardList> TowerEventTotalRewardList;
    ReplyList<Reply::FirstArrivalRewardList> TowerEventArrivalRewardList;
    FirstArrivalInfo TowerEventRankingInfo;
};
