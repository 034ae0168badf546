#pragma once
// What the guild battle's real-time server tells, named as it names it. Times are milliseconds since 1970 (UTC).
#include <vector>

#include "engine/base/Record.h"
#include "features/gvg/GvGUnitData.h"

namespace GvG {
ENUM(EnGvGCrisisType, 通常の戦闘, チャンスタイムカチコミ, 奥義カチコミ);

// How far the three missions of a guild are.
struct sAchieveProgressCount {
    int32_t COUNT = 0;
    GVG_FIELDS(COUNT)
};
struct sAchieve {
    std::vector<sAchieveProgressCount> COUNT_LIST;
    GVG_FIELDS(COUNT_LIST)
};
struct sAchieveTime {
    int64_t BEGIN = 0, END = 0;
    GVG_FIELDS(BEGIN, END)
};
struct sUnitStatus {
    int64_t USER_CARD_ID = 0;  // 0 for the fixed units of a quest: then MASTER_ID names the unit
    int32_t MASTER_ID = 0, HP_MAX = 0, HP_NOW = 0, IS_ATTACKER = 0, LEVEL = 0;
    GVG_FIELDS(USER_CARD_ID, MASTER_ID, HP_MAX, HP_NOW, IS_ATTACKER, LEVEL)
};
struct sPlayerStatus {
    int64_t USER_ID = 0;
    int32_t BP_NOW = 0, BP_MAX = 0, HG_NOW = 0, HG_MAX = 0, HT_POINT = 0, BP_COST = 0, BP_COST_RECOVERY = 0;
    int64_t REPAIR_AT_OFFENSE = 0, REPAIR_AT_DEFENSE = 0;
    std::vector<sUnitStatus> UNIT_STATUS;
    GVG_FIELDS(USER_ID, BP_NOW, BP_MAX, HG_NOW, HG_MAX, HT_POINT, BP_COST, BP_COST_RECOVERY, REPAIR_AT_OFFENSE,
               REPAIR_AT_DEFENSE, UNIT_STATUS)
};
struct sAttackUnitStatus {
    int64_t USER_CARD_ID = 0;
    GVG_FIELDS(USER_CARD_ID)
};
struct sRepairInfo {
    int32_t IS_REPAIRING_OFFENSE = 0, IS_REPAIRING_DEFENSE = 0;
    int64_t REPAIR_AT_OFFENSE = 0, REPAIR_AT_DEFENSE = 0;
    GVG_FIELDS(IS_REPAIRING_OFFENSE, IS_REPAIRING_DEFENSE, REPAIR_AT_OFFENSE, REPAIR_AT_DEFENSE)
};
struct sGuildPointInfo {
    int64_t GUILD_ID = 0;
    int32_t POINT = 0;
    GVG_FIELDS(GUILD_ID, POINT)
};
struct sPlayerChanceStatus {
    int64_t USER_ID = 0;
    int32_t COUNT = 0, HG_NOW = 0;
    GVG_FIELDS(USER_ID, COUNT, HG_NOW)
};
struct sPlayerOfficerStatus {
    int64_t USER_ID = 0;
    int32_t POST = 0, COUNT = 0, IS_DOWN = 0;
    GVG_FIELDS(USER_ID, POST, COUNT, IS_DOWN)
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
    GVG_FIELDS(POINT_GET, POINT_GET_BASE, POINT_GET_DEFEAT, POINT_GET_DEFEAT_ALL, POINT_GET_ABILITY, POINT_GET_CHAIN,
               IS_GET_GOREI, GOREI_COUNT, GOREI_COUNTER, CHAIN_COUNT, CHAIN_RATE, CHAIN_LIMIT_TIME, BONUS_CHAIN,
               CRISIS_LIMIT_TIME, CRISIS_TYPE, CRISIS, OFFICER, POINT_MAX, POINT, DEFEATED_COUNT, DEFEATED_COUNT_TOTAL,
               USER_COUNT, DEFENSE_UNIT_COUNT, RANK, IS_FINISHED_CRISIS, IS_POINT_UP)
};
struct sGuildAndPlayerStatus : sGuildStatus {
    std::vector<sPlayerStatus> PLAYER_STATE_LIST;
    const sPlayerStatus* PLAYER_STATE() const { return PLAYER_STATE_LIST.empty() ? nullptr : &PLAYER_STATE_LIST[0]; }
    GVG_MORE_FIELDS(sGuildStatus, PLAYER_STATE_LIST)
};
using sInitialInfoGuild = sGuildAndPlayerStatus;
using sAttackResultGuild = sGuildAndPlayerStatus;

// Special moves: one that the player may use, and one in effect.
struct sOugi {
    int32_t ABILITY_ID = 0, HG = 0, LEVEL = 0, COUNT = 0;
    GVG_FIELDS(ABILITY_ID, HG, LEVEL, COUNT)
};
struct sUsedOugi {
    int32_t ABILITY_ID = 0, VARIATION = 0, COUNT = 0;
    GVG_FIELDS(ABILITY_ID, VARIATION, COUNT)
};
struct sOugiDuring {
    int32_t ABILITY_ID = 0;
    int64_t TIME_LIMIT = 0, BEGIN_TIME = 0, GUILD_ID = 0, USER_ID = 0, LEVEL = 0, COUNT = 0;
    int32_t VARIATION = 0;
    int64_t GetTimeLimitSeconds() const { return (TIME_LIMIT + 500) / 1000; }
    GVG_FIELDS(ABILITY_ID, TIME_LIMIT, BEGIN_TIME, GUILD_ID, USER_ID, LEVEL, COUNT, VARIATION)
};
struct sOugiDuringGuildList {
    std::vector<sOugiDuring> GUILD_LIST;
    GVG_FIELDS(GUILD_LIST)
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

// What a strike's fight tells the server. Its lists have an entry a team: the player's own, then the rival's.
struct sSendUnitInfo {
    std::string ID;
    int32_t HP_NOW = 0, HP_ZOUGEN = 0;
    GVG_FIELDS(ID, HP_NOW, HP_ZOUGEN)
};
struct sSendResultUnitHp {
    std::vector<sSendUnitInfo> UNIT_POS;
    GVG_FIELDS(UNIT_POS)
};
struct sSendTeamKillUnitNum {
    int32_t NUM = 0;
    GVG_FIELDS(NUM)
};
struct sSendTeamTotalDamage {
    int32_t DAMAGE = 0;
    GVG_FIELDS(DAMAGE)
};
struct sSendTeamMaxDamage {
    int32_t DAMAGE = 0;
    GVG_FIELDS(DAMAGE)
};
struct sSendHeatGauge {
    int32_t POINT = 0, COUNT = 0;
    GVG_FIELDS(POINT, COUNT)
};
struct sSendBattleAttack {
    int32_t COUNT = 0;
    GVG_FIELDS(COUNT)
};
struct sSendSkillAttack {
    int32_t COUNT = 0;
    GVG_FIELDS(COUNT)
};

// The common part of every message to the server.
struct ParamaterSendCommon {
    std::string command, key;  // key: the session's id
    GVG_FIELDS(command, key)
};
// The common part of every message of the server.
struct ParamaterRecvCommon {
    virtual ~ParamaterRecvCommon() = default;
    std::string command, em;
    int32_t sc = 0;
    int64_t SERVER_TIME = 0, USER_ID = 0;
    std::vector<sAchieveTime> ACHIEVE_TIME;
    std::vector<sAchieve> ACHIEVE;  // per guild
    GVG_FIELDS(command, em, sc, SERVER_TIME, USER_ID, ACHIEVE_TIME, ACHIEVE)
    virtual const ValueType& Type() const { return ValueTypeOf<ParamaterRecvCommon>(); }  // to read and write it
};
}  // namespace GvG
