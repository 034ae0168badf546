#pragma once
// What the guild battle's real-time server tells, named as it names it. Times are milliseconds since 1970 (UTC).
#include <vector>

#include "engine/base/Base.h"
#include "features/gvg/core/GvGUnitData.h"

// The rows of a record that has more than them, or that extends another one.
#define GVG_ROWS(...)          \
    RECORD_FIELDS(__VA_ARGS__) \
    void each(auto&& f) { RECORD_EACH(__VA_ARGS__) }
#define GVG_MORE_ROWS(Base, ...)             \
    RECORD_FIELDS(__VA_ARGS__)               \
    void each([[maybe_unused]] auto&& f) {   \
        Base::each(f);                       \
        RECORD_EACH(__VA_ARGS__)             \
    }

// clang-format off
namespace GvG {
ENUM(EnGvGCrisisType, 通常の戦闘, チャンスタイムカチコミ, 奥義カチコミ);

// How far the three missions of a guild are.
RECORD(sAchieveProgressCount, (int32_t, COUNT))
RECORD(sAchieve, (std::vector<sAchieveProgressCount>, COUNT_LIST))
RECORD(sAchieveTime, (int64_t, BEGIN, END))
// USER_CARD_ID is 0 for the fixed units of a quest: then MASTER_ID names the unit.
RECORD(sUnitStatus, (int64_t, USER_CARD_ID), (int32_t, MASTER_ID, HP_MAX, HP_NOW, IS_ATTACKER, LEVEL))
RECORD(sPlayerStatus, (int64_t, USER_ID), (int32_t, BP_NOW, BP_MAX, HG_NOW, HG_MAX, HT_POINT, BP_COST, BP_COST_RECOVERY), (int64_t, REPAIR_AT_OFFENSE, REPAIR_AT_DEFENSE), (std::vector<sUnitStatus>, UNIT_STATUS))
RECORD(sAttackUnitStatus, (int64_t, USER_CARD_ID))
RECORD(sRepairInfo, (int32_t, IS_REPAIRING_OFFENSE, IS_REPAIRING_DEFENSE), (int64_t, REPAIR_AT_OFFENSE, REPAIR_AT_DEFENSE))
RECORD(sGuildPointInfo, (int64_t, GUILD_ID), (int32_t, POINT))
RECORD(sPlayerChanceStatus, (int64_t, USER_ID), (int32_t, COUNT, HG_NOW))
RECORD(sPlayerOfficerStatus, (int64_t, USER_ID), (int32_t, POST, COUNT, IS_DOWN))
RECORD(sGuildStatus, (int32_t, POINT_GET, POINT_GET_BASE, POINT_GET_DEFEAT, POINT_GET_DEFEAT_ALL, POINT_GET_ABILITY, POINT_GET_CHAIN, IS_GET_GOREI, GOREI_COUNT, GOREI_COUNTER, CHAIN_COUNT, CHAIN_RATE, CHAIN_LIMIT_TIME, BONUS_CHAIN), (int64_t, CRISIS_LIMIT_TIME), (int32_t, CRISIS_TYPE), (std::vector<sPlayerChanceStatus>, CRISIS), (std::vector<sPlayerOfficerStatus>, OFFICER), (int32_t, POINT_MAX, POINT, DEFEATED_COUNT, DEFEATED_COUNT_TOTAL, USER_COUNT, DEFENSE_UNIT_COUNT, RANK, IS_FINISHED_CRISIS, IS_POINT_UP))
struct sGuildAndPlayerStatus : sGuildStatus {
    const sPlayerStatus* PLAYER_STATE() const { return PLAYER_STATE_LIST.empty() ? nullptr : &PLAYER_STATE_LIST[0]; }
    GVG_MORE_ROWS(sGuildStatus, (std::vector<sPlayerStatus>, PLAYER_STATE_LIST))
};
using sInitialInfoGuild = sGuildAndPlayerStatus;
using sAttackResultGuild = sGuildAndPlayerStatus;

// Special moves: one that the player may use, and one in effect.
RECORD(sOugi, (int32_t, ABILITY_ID, HG, LEVEL, COUNT))
RECORD(sUsedOugi, (int32_t, ABILITY_ID, VARIATION, COUNT))
struct sOugiDuring {
    int64_t GetTimeLimitSeconds() const { return (TIME_LIMIT + 500) / 1000; }
    GVG_ROWS((int32_t, ABILITY_ID), (int64_t, TIME_LIMIT, BEGIN_TIME, GUILD_ID, USER_ID, LEVEL, COUNT), (int32_t, VARIATION))
};
RECORD(sOugiDuringGuildList, (std::vector<sOugiDuring>, GUILD_LIST))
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
RECORD(sSendUnitInfo, (std::string, ID), (int32_t, HP_NOW, HP_ZOUGEN))
RECORD(sSendResultUnitHp, (std::vector<sSendUnitInfo>, UNIT_POS))
RECORD(sSendTeamKillUnitNum, (int32_t, NUM))
RECORD(sSendTeamTotalDamage, (int32_t, DAMAGE))
RECORD(sSendTeamMaxDamage, (int32_t, DAMAGE))
RECORD(sSendHeatGauge, (int32_t, POINT, COUNT))
RECORD(sSendBattleAttack, (int32_t, COUNT))
RECORD(sSendSkillAttack, (int32_t, COUNT))

// The common part of every message: to the server, with the session's id as the key, and from it.
RECORD(ParamaterSendCommon, (std::string, command, key))
struct ParamaterRecvCommon {
    virtual ~ParamaterRecvCommon() = default;
    GVG_ROWS((std::string, command, em), (int32_t, sc), (int64_t, SERVER_TIME, USER_ID), (std::vector<sAchieveTime>, ACHIEVE_TIME), (std::vector<sAchieve>, ACHIEVE))
    virtual const ValueType& Type() const { return ValueTypeOf<ParamaterRecvCommon>(); }  // to read and write it
};
}  // namespace GvG
// clang-format on
