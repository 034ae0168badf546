#include "battle/scene/BtlStartAccess.h"

#include "battle/GameBattle.h"

Ptr<BtlStartAccess> BtlStartAccess::Create(int32_t battleKind) {
    switch (battleKind) {
        case eBattleKind::QUEST:
            if (GameBattle::m_QuestListLong[GameBattle::eQuestLong::USER_QUEST_ID] < 0) return {};
            [[fallthrough]];
        case eBattleKind::TOWER:
        case eBattleKind::RAID:
        case eBattleKind::DISPATCH:
        case eBattleKind::DUNGEON:
            NotBuilt("the start request of a battle");
            return {};
        default:
            return {};
    }
}
