#pragma once
// The messages of a guild battle's real-time connection: what the client sends, what the server answers or tells.
#include "features/gvg/GvGRecords.h"

#define GVG_RECV_FIELDS(...)                                                                        \
    const ValueType& Type() const override { return ValueTypeOf<std::decay_t<decltype(*this)>>(); } \
    GVG_MORE_FIELDS(ParamaterRecvCommon, __VA_ARGS__)

namespace GvG {
using AttackResults = std::vector<sAttackResultGuild>;
ENUM(EnGvGRecoveryTarget, ATTACK = 1, DEFENCE);

struct STRIKE_BEGIN {
    static constexpr const char* COMMAND = "STRIKE_BEGIN";
    struct ParamaterSend : ParamaterSendCommon {};
    struct ParamaterRecv : ParamaterRecvCommon {
        std::vector<sUnitData1> SET_UNIT_DATA_1;
        std::vector<sUnitData2> SET_UNIT_DATA_2;
        std::vector<sUnitData3> SET_UNIT_DATA_3;
        AttackResults GUILD_LIST;
        std::vector<sAttackUnitStatus> OFFENSE_UNIT_LIST;
        int32_t RIVAL_POST = 0;
        std::vector<sRepairInfo> REPAIR_LIST;
        GVG_RECV_FIELDS(SET_UNIT_DATA_1, SET_UNIT_DATA_2, SET_UNIT_DATA_3, GUILD_LIST, OFFENSE_UNIT_LIST, RIVAL_POST,
                        REPAIR_LIST)
    };
};
struct STRIKE_END {
    static constexpr const char* COMMAND = "STRIKE_END";
    struct ParamaterSend : ParamaterSendCommon {
        std::vector<sSendResultUnitHp> RESULT_UNIT_HP;
        std::vector<sSendTeamKillUnitNum> TEAM_KILL_UNIT_NUM;
        std::vector<sSendTeamTotalDamage> TEAM_TOTAL_DAMAGE;
        std::vector<sSendTeamMaxDamage> TEAM_MAX_DAMAGE;
        std::vector<sSendHeatGauge> HEAT_GAUGE;
        std::vector<sSendBattleAttack> BATTLE_ATTACK;
        std::vector<sSendSkillAttack> SKILL_ATTACK;
        bool IS_FORCE_LOSE = false;
        GVG_MORE_FIELDS(ParamaterSendCommon, RESULT_UNIT_HP, TEAM_KILL_UNIT_NUM, TEAM_TOTAL_DAMAGE, TEAM_MAX_DAMAGE,
                        HEAT_GAUGE, BATTLE_ATTACK, SKILL_ATTACK, IS_FORCE_LOSE)
    };
    struct ParamaterRecv : ParamaterRecvCommon {
        AttackResults GUILD_LIST;
        std::vector<sAttackUnitStatus> OFFENSE_UNIT_LIST;
        int32_t RIVAL_POST = 0;
        std::string LOG;
        GVG_RECV_FIELDS(GUILD_LIST, OFFENSE_UNIT_LIST, RIVAL_POST, LOG)
    };
};
struct BEGIN_ATTACK_CRISIS {
    static constexpr const char* COMMAND = "BEGIN_ATTACK_CRISIS";
    struct ParamaterSend : ParamaterSendCommon {};
    struct ParamaterRecv : ParamaterRecvCommon {
        AttackResults GUILD_LIST;
        std::string LOG;
        GVG_RECV_FIELDS(GUILD_LIST, LOG)
    };
};
struct USE_ABILITY {
    static constexpr const char* COMMAND = "USE_ABILITY";
    struct ParamaterSend : ParamaterSendCommon {
        int32_t ABILITY_ID = 0;
        GVG_MORE_FIELDS(ParamaterSendCommon, ABILITY_ID)
    };
    struct ParamaterRecv : ParamaterRecvCommon {
        int32_t ABILITY_ID = 0, ABILITY_LEVEL = 0, USER_COUNT = 0, DEFENSE_UNIT_COUNT = 0, POINT_GET = 0;
        ReplyList<sGuildPointInfo> POINT_LIST;
        ReplyList<sOugiDuringGuildList> ABILITY_LIST_DURING_ALL;
        int32_t VARIATION = 0, HG_NOW = 0, BONUS_POINT = 0, BONUS_TYPE = 0, GOREI_COUNT = 0;
        std::string LOG;
        GVG_RECV_FIELDS(ABILITY_ID, ABILITY_LEVEL, USER_COUNT, DEFENSE_UNIT_COUNT, POINT_GET, POINT_LIST,
                        ABILITY_LIST_DURING_ALL, VARIATION, HG_NOW, BONUS_POINT, BONUS_TYPE, GOREI_COUNT, LOG)
    };
};
struct GET_UNIT_INFO {
    static constexpr const char* COMMAND = "GET_UNIT_INFO";
    struct ParamaterSend : ParamaterSendCommon {};
    struct ParamaterRecv : ParamaterRecvCommon {
        std::vector<sPlayerStatus> PLAYER_STATE_LIST;
        GVG_RECV_FIELDS(PLAYER_STATE_LIST)
    };
};
struct GET_ABILITY_INFO {
    static constexpr const char* COMMAND = "GET_ABILITY_INFO";
    struct ParamaterSend : ParamaterSendCommon {
        int32_t IS_CACHE = 0;
        GVG_MORE_FIELDS(ParamaterSendCommon, IS_CACHE)
    };
    struct ParamaterRecv : ParamaterRecvCommon {
        std::vector<sOugiDuring> ABILITY_LIST_DURING;
        std::vector<sOugi> ABILITY_LIST;
        std::vector<sUsedOugi> USED_ABILITY_LIST;
        GVG_RECV_FIELDS(ABILITY_LIST_DURING, ABILITY_LIST, USED_ABILITY_LIST)
    };
};
struct GET_INFO {
    static constexpr const char* COMMAND = "GET_INFO";
    struct ParamaterSend : ParamaterSendCommon {};
    struct ParamaterRecv : ParamaterRecvCommon {
        int32_t IS_FINISHED_CRISIS = 0;
        int64_t TIME_LIMIT = 0, TIME_LIMIT_HALF = 0;
        int32_t ROUND_EFFECT = 0;
        AttackResults GUILD_LIST;
        int32_t IS_FIRST_JOIN = 0, IS_RECOVERY = 0;
        std::vector<sRepairInfo> REPAIR_LIST;
        int32_t BACKWATER_FORMATION_VALUE_PLAYER = 0, BACKWATER_FORMATION_VALUE_RIVAL = 0;
        GVG_RECV_FIELDS(IS_FINISHED_CRISIS, TIME_LIMIT, TIME_LIMIT_HALF, ROUND_EFFECT, GUILD_LIST, IS_FIRST_JOIN,
                        IS_RECOVERY, REPAIR_LIST, BACKWATER_FORMATION_VALUE_PLAYER, BACKWATER_FORMATION_VALUE_RIVAL)
    };
};
struct GET_RETURN_INFO {
    static constexpr const char* COMMAND = "GET_RETURN_INFO";
    struct ParamaterSend : ParamaterSendCommon {
        int32_t TYPE = 0;  // whose chance time is over: 0 the own guild's, 1 the enemy's
        GVG_MORE_FIELDS(ParamaterSendCommon, TYPE)
    };
    struct ParamaterRecv : ParamaterRecvCommon {
        int32_t IS_FINISHED_CRISIS = 0, TYPE = 0;
        int64_t TIME_LIMIT = 0, TIME_LIMIT_HALF = 0;
        int32_t ROUND_EFFECT = 0;
        AttackResults GUILD_LIST;
        int32_t DAMAGE_MAX = 0, DAMAGE_TOTAL = 0;
        int64_t USER_ID_MVP = 0;
        int32_t CRISIS_NO = 0, IS_FIRST_JOIN = 0, IS_RECOVERY = 0;
        std::vector<sRepairInfo> REPAIR_LIST;
        int32_t BACKWATER_FORMATION_VALUE_PLAYER = 0, BACKWATER_FORMATION_VALUE_RIVAL = 0;
        GVG_RECV_FIELDS(IS_FINISHED_CRISIS, TYPE, TIME_LIMIT, TIME_LIMIT_HALF, ROUND_EFFECT, GUILD_LIST, DAMAGE_MAX,
                        DAMAGE_TOTAL, USER_ID_MVP, CRISIS_NO, IS_FIRST_JOIN, IS_RECOVERY, REPAIR_LIST,
                        BACKWATER_FORMATION_VALUE_PLAYER, BACKWATER_FORMATION_VALUE_RIVAL)
    };
};
// What the commands about one of the player's two corps send.
struct ParamaterSendTarget : ParamaterSendCommon {
    int32_t TARGET = 0;  // EnGvGRecoveryTarget
    GVG_MORE_FIELDS(ParamaterSendCommon, TARGET)
};
struct RUN_RECOVERY {
    static constexpr const char* COMMAND = "RUN_RECOVERY";
    struct ParamaterSend : ParamaterSendTarget {};
    struct ParamaterRecv : ParamaterRecvCommon {
        int32_t TARGET = 0;
        int16_t IS_REPAIRING = 0, IS_REPAIR_START = 0;
        int64_t REPAIR_AT = 0;
        int32_t USER_COUNT = 0, DEFENSE_UNIT_COUNT = 0;
        GVG_RECV_FIELDS(TARGET, IS_REPAIRING, IS_REPAIR_START, REPAIR_AT, USER_COUNT, DEFENSE_UNIT_COUNT)
    };
};
struct GET_COMPLETE_RECOVERY {
    static constexpr const char* COMMAND = "GET_COMPLETE_RECOVERY";
    struct ParamaterSend : ParamaterSendTarget {};
    struct ParamaterRecv : ParamaterRecvCommon {
        int16_t IS_REPAIR_FINISHED = 0, IS_REPAIRING = 0, IS_REPAIR_FINISH = 0;
        int32_t USER_COUNT = 0, DEFENSE_UNIT_COUNT = 0, TARGET = 0;
        std::vector<sPlayerStatus> PLAYER_STATE_LIST;
        GVG_RECV_FIELDS(IS_REPAIR_FINISHED, IS_REPAIRING, IS_REPAIR_FINISH, USER_COUNT, DEFENSE_UNIT_COUNT, TARGET,
                        PLAYER_STATE_LIST)
    };
};
struct GET_STOP_RECOVERY {
    static constexpr const char* COMMAND = "GET_STOP_RECOVERY";
    struct ParamaterSend : ParamaterSendTarget {};
    struct ParamaterRecv : ParamaterRecvCommon {
        int16_t IS_REPAIRING = 0, IS_REPAIR_STOP = 0;
        int32_t USER_COUNT = 0, DEFENSE_UNIT_COUNT = 0, TARGET = 0;
        std::vector<sPlayerStatus> PLAYER_STATE_LIST;
        GVG_RECV_FIELDS(IS_REPAIRING, IS_REPAIR_STOP, USER_COUNT, DEFENSE_UNIT_COUNT, TARGET, PLAYER_STATE_LIST)
    };
};
struct RUN_REVIVAL_WITH_BP {
    static constexpr const char* COMMAND = "RUN_REVIVAL_WITH_BP";
    struct ParamaterSend : ParamaterSendTarget {};
    struct ParamaterRecv : ParamaterRecvCommon {
        int32_t TARGET = 0;
        std::vector<sPlayerStatus> PLAYER_STATE_LIST;
        int32_t USER_COUNT = 0, DEFENSE_UNIT_COUNT = 0;
        GVG_RECV_FIELDS(TARGET, PLAYER_STATE_LIST, USER_COUNT, DEFENSE_UNIT_COUNT)
    };
};
}  // namespace GvG
