#include "battle/GameBattle.h"

void GameBattle::SetParamClear() { NotBuilt("GameBattle::SetParamClear"); }
void GameBattle::SetParamFriendClear() { NotBuilt("GameBattle::SetParamFriendClear"); }
void GameBattle::SetQuestParam(bool, const std::string&, int64_t, int32_t, int32_t, int32_t, const std::string&,
                               const std::string&, DateTime) {
    NotBuilt("GameBattle::SetQuestParam");
}
void GameBattle::SetParamFriend(const std::string&, int32_t, int32_t, int32_t, int32_t, int32_t, int32_t, int32_t) {
    NotBuilt("GameBattle::SetParamFriend");
}
void GameBattle::SetFriendParam(const RsvUnitList*, bool) { NotBuilt("GameBattle::SetFriendParam"); }
void GameBattle::SetParamNpc(int32_t, int32_t) { NotBuilt("GameBattle::SetParamNpc"); }
void GameBattle::SetCompRewardParam(int32_t, int32_t, int32_t) { NotBuilt("GameBattle::SetCompRewardParam"); }
void GameBattle::SetClearRewardParam(int32_t, int32_t, int32_t) { NotBuilt("GameBattle::SetClearRewardParam"); }
void GameBattle::SetParamAfterBattle(eBattleResult, int32_t, bool, bool, const std::string&) {
    NotBuilt("GameBattle::SetParamAfterBattle");
}
void GameBattle::SetParamAfterPvPBattle(eBattleResult) { NotBuilt("GameBattle::SetParamAfterPvPBattle"); }
void GameBattle::SetParamAfterScoutArenaBattle(eBattleResult) { NotBuilt("GameBattle::SetParamAfterScoutArenaBattle"); }
void GameBattle::SetParamAfterAIGvGBattle() { NotBuilt("GameBattle::SetParamAfterAIGvGBattle"); }
void GameBattle::SetAchieveRewardList(std::shared_ptr<std::vector<AchieveRewardList>>) {
    NotBuilt("GameBattle::SetAchieveRewardList");
}
void GameBattle::AchieveRewardListClear() { NotBuilt("GameBattle::AchieveRewardListClear"); }
void GameBattle::SetPvEQuestData(int32_t, int64_t, const std::string&, int32_t, bool, int32_t) {
    NotBuilt("GameBattle::SetPvEQuestData");
}
void GameBattle::SetPvEDrama(const std::string&, const std::string&) { NotBuilt("GameBattle::SetPvEDrama"); }
void GameBattle::EndRequest() { NotBuilt("GameBattle::EndRequest"); }
