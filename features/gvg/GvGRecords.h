#pragma once
// What the guild battle's real-time server tells, named as it names it. Times are milliseconds since 1970 (UTC).
#include <vector>

#include "features/gvg/GvGUnitData.h"

namespace GvG {
ENUM(EnGvGCrisisType, 通常の戦闘, チャンスタイムカチコミ, 奥義カチコミ);

struct sAchieveTime {
    int64_t BEGIN = 0, END = 0;
};
struct sUnitStatus {
    int64_t USER_CARD_ID = 0;  // 0 for the fixed units of a quest: then MASTER_ID names the unit
    int32_t MASTER_ID = 0, HP_MAX = 0, HP_NOW = 0, IS_ATTACKER = 0, LEVEL = 0;
};
struct sPlayerStatus {
    int64_t USER_ID = 0;
    int32_t BP_NOW = 0, BP_MAX = 0, HG_NOW = 0, HG_MAX = 0, HT_POINT = 0, BP_COST = 0, BP_COST_RECOVERY = 0;
    int64_t REPAIR_AT_OFFENSE = 0, REPAIR_AT_DEFENSE = 0;
    std::vector<sUnitStatus> UNIT_STATUS;
};
struct sPlayerChanceStatus {
    int64_t USER_ID = 0;
    int32_t COUNT = 0, HG_NOW = 0;
};
struct sPlayerOfficerStatus {
    int64_t USER_ID = 0;
    int32_t POST = 0, COUNT = 0, IS_DOWN = 0;
};
struct sGuildStatus {
    int32_t POINT_GET = 0, POINT_GET_BASE = 0, POINT_GET_DEFEAT = 0, POINT_GET_DEFEAT_ALL = 0, POINT_GET_ABILITY = 0,
            POINT_GET_CHAIN = 0, IS_GET_GOREI = 0, GOREI_COUNT = 0, GOREI_COUNTER = 0, CHAIN_COUNT = 0, CHAIN_RATE = 0,
            CHAIN_LIMIT_TIME = 0, BONUS_CHAIN = 0;
    int64_t CRISIS_LIMIT_TIME = 0;
    int32_t CRISIS_TYPE = 0;
    std::vector<sPlayerChanceStatus> CRISIS;
    std::vector<sPlayerOfficerStatus> OFFICER;
    int32_t POINT_MAX = 0, POINT = 0, DEFEATED_COUNT = 0, DEFEATED_COUNT_TOTAL = 0, USER_COUNT = 0,
            DEFENSE_UNIT_COUNT = 0, RANK = 1, IS_FINISHED_CRISIS = 0, IS_POINT_UP = 0;
};
struct sGuildAndPlayerStatus : sGuildStatus {
    std::vector<sPlayerStatus> PLAYER_STATE_LIST;
    const sPlayerStatus* PLAYER_STATE() const { return PLAYER_STATE_LIST.empty() ? nullptr : &PLAYER_STATE_LIST[0]; }
};
using sInitialInfoGuild = sGuildAndPlayerStatus;
using sAttackResultGuild = sGuildAndPlayerStatus;

// Special moves: one that the player may use, and one in effect.
struct sOugi {
    int32_t ABILITY_ID = 0, HG = 0, LEVEL = 0, COUNT = 0;
};
struct sOugiDuring {
    int32_t ABILITY_ID = 0;
    int64_t TIME_LIMIT = 0, BEGIN_TIME = 0, GUILD_ID = 0, USER_ID = 0, LEVEL = 0, COUNT = 0;
    int32_t VARIATION = 0;
    int64_t GetTimeLimitSeconds() const { return (TIME_LIMIT + 500) / 1000; }
};
struct sOugiDuringGuildList {
    std::vector<sOugiDuring> GUILD_LIST;
};
struct OugiDuringTime {
    int64_t TIME_LIMIT = 0, BEGIN_TIME = 0;
};
// Several that are shown as one icon.
struct OugiDuringMargeInfo {
    sOugiDuring ougi;
    int32_t margeCount = 0;
    std::vector<OugiDuringTime> timeList;
};

// The common part of every message of the server.
struct ParamaterRecvCommon {
    virtual ~ParamaterRecvCommon() = default;
    std::string command, em;
    int32_t sc = 0;
    int64_t SERVER_TIME = 0, USER_ID = 0;
    std::vector<sAchieveTime> ACHIEVE_TIME;
    std::vector<std::vector<int32_t>> ACHIEVE;  // per guild the progress of the three missions
};
}  // namespace GvG
