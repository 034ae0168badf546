#include "battle/net/BtlResultStatus.h"

void BtlResultStatus::SetClear() { NotBuilt("BtlResultStatus::SetClear"); }
void BtlResultStatus::SetQuestUnlockList(const ReplyList<QuestTypeUnlockList>&, int32_t) {
    NotBuilt("BtlResultStatus::SetQuestUnlockList");
}
