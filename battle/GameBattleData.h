#pragma once
// What GameBattle keeps of the battles between players: replies of the server.
#include "battle/core/BtlMasterEnums.h"
#include "net/commands/Pvp.h"
#include "net/commands/ScoutArena.h"

struct PvPAIBattleDataClass {
    std::vector<int64_t> atkCorpList, defCorpList;
    int32_t atkBonus = 0, defBonus = 0, limitTime = 0;
    std::string userName, corpName;
};
struct PvPBattleDataClass {
    std::optional<NetPvpStartPvpBattle::DecodeData> data;
    std::optional<PvPAIBattleDataClass> aiBtlData;
    bool isAIMode = false;
};
struct PvPBattleResultDataClass {
    std::optional<NetPvpEndPvpBattle::DecodeData> data;
    eBattleResult result = eBattleResult::NONE;
    int32_t chain = 0;
};
struct ScoutArenaBattleDataClass {
    std::optional<NetScoutArenaStartBattle::DecodeData> data;
    bool isAIMode = false;
};
struct ScoutArenaBattleResultDataClass {
    std::optional<NetScoutArenaEndBattle::DecodeData> data;
    eBattleResult result = eBattleResult::NONE;
    int32_t chain = 0;
};
