#pragma once
// The messages of a guild battle's real-time connection: what the client sends, what the server answers or tells.
#include "features/gvg/GvGRecords.h"

#define GVG_RECV_FIELDS(...)                                                                        \
    const ValueType& Type() const override { return ValueTypeOf<std::decay_t<decltype(*this)>>(); } \
    GVG_MORE_FIELDS(ParamaterRecvCommon, __VA_ARGS__)

// Commands that send nothing but their name, and get nothing but the common part.
#define GVG_PLAIN_COMMAND(Name)                        \
    struct Name {                                      \
        static constexpr const char* COMMAND = #Name;  \
        struct ParamaterSend : ParamaterSendCommon {}; \
        struct ParamaterRecv : ParamaterRecvCommon {}; \
    }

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
struct BEGIN_ATTACK {
    static constexpr const char* COMMAND = "BEGIN_ATTACK";
    struct ParamaterSend : ParamaterSendCommon {};
    struct ParamaterRecv : ParamaterRecvCommon {
        AttackResults GUILD_LIST;
        std::vector<sAttackUnitStatus> OFFENSE_UNIT_LIST;
        int32_t RIVAL_POST = 0, RAND_SEED = 0;
        std::vector<int32_t> BATTLE_LOG_DATA, UNIT_DATA;
        std::vector<sOugiDuring> ABILITY_LIST_DURING_BATTLE;
        int32_t STYLE_RIVAL = 0;
        GVG_RECV_FIELDS(GUILD_LIST, OFFENSE_UNIT_LIST, RIVAL_POST, RAND_SEED, BATTLE_LOG_DATA, UNIT_DATA,
                        ABILITY_LIST_DURING_BATTLE, STYLE_RIVAL)
    };
};
// What a message that names no command is read as.
struct COMMON_ONLY {
    static constexpr const char* COMMAND = "COMMON_ONLY";
    struct ParamaterSend : ParamaterSendCommon {};
    using ParamaterRecv = GET_INFO::ParamaterRecv;
};
struct GET_INFO_SMALL {
    static constexpr const char* COMMAND = "GET_INFO_SMALL";
    struct ParamaterSend : ParamaterSendCommon {};
    struct ParamaterRecv : ParamaterRecvCommon {
        AttackResults GUILD_LIST_SMALL;
        std::vector<sRepairInfo> REPAIR_LIST;
        GVG_RECV_FIELDS(GUILD_LIST_SMALL, REPAIR_LIST)
    };
};
struct GET_INFO_DATE {
    static constexpr const char* COMMAND = "GET_INFO_DATE";
    struct ParamaterSend : ParamaterSendCommon {
        int64_t CLIENT_TIME = 0;
        GVG_MORE_FIELDS(ParamaterSendCommon, CLIENT_TIME)
    };
    struct ParamaterRecv : ParamaterRecvCommon {
        int64_t CLIENT_TIME = 0, SERVER_TIME_NOW = 0;
        GVG_RECV_FIELDS(CLIENT_TIME, SERVER_TIME_NOW)
    };
};
struct GET_INFO_SYSTEM {
    static constexpr const char* COMMAND = "GET_INFO_SYSTEM";
    struct ComboRate {  // from COUNT chained attacks on
        int32_t COUNT = 0, RATE = 0;
        GVG_FIELDS(COUNT, RATE)
    };
    struct ParamaterSend : ParamaterSendCommon {};
    struct ParamaterRecv : ParamaterRecvCommon {
        int32_t RECOVERY_RATE = 0, GET_GOREI_COUNT = 0;
        ReplyList<ComboRate> COMBO_RATE;
        int32_t RATE_ATTACK_COST = 0, RATE_RECOVERY_OFFENSE = 0, RATE_RECOVERY_DEFENSE = 0;
        GVG_RECV_FIELDS(RECOVERY_RATE, GET_GOREI_COUNT, COMBO_RATE, RATE_ATTACK_COST, RATE_RECOVERY_OFFENSE,
                        RATE_RECOVERY_DEFENSE)
    };
};
struct GET_JOIN {
    static constexpr const char* COMMAND = "GET_JOIN";
    struct ParamaterSend : ParamaterSendCommon {};
    struct ParamaterRecv : ParamaterRecvCommon {
        int32_t POST = 0;
        GVG_RECV_FIELDS(POST)
    };
};
struct GET_LOG {
    static constexpr const char* COMMAND = "GET_LOG";
    ENUM(eType, ATTACK = 1, OUGI, ORDER, MISSION, CHANCE_TIME, RAID);
    struct LOG_DATA {
        int32_t TYPE = 0;
        int64_t GUILD_ID = 0, USER_ID = 0, USER_ID_RIVAL = 0;
        int32_t COMBO_COUNT = 0, COUNT_DEFEAT = 0, POINT = 0, GOREI_TYPE = 0, ESOTERIC_ID = 0, ESOTERIC_LEVEL = 0,
                G_MISSION_ID = 0, ACHIEVEMENT = 0;
        int64_t CREATED_AT = 0;
        GVG_FIELDS(TYPE, GUILD_ID, USER_ID, USER_ID_RIVAL, COMBO_COUNT, COUNT_DEFEAT, POINT, GOREI_TYPE, ESOTERIC_ID,
                   ESOTERIC_LEVEL, G_MISSION_ID, ACHIEVEMENT, CREATED_AT)
    };
    struct ParamaterSend : ParamaterSendTarget {};
    struct ParamaterRecv : ParamaterRecvCommon {
        std::vector<LOG_DATA> LOG_LIST;
        GVG_RECV_FIELDS(LOG_LIST)
    };
};
struct GET_SENKYOU {
    static constexpr const char* COMMAND = "GET_SENKYOU";
    ENUM(eState, READY = 1, SOME_DOWN, ALL_DOWN, RECOVERS);  // of a player's attackers, of his defenders
    struct PLAYER {
        int64_t USER_ID = 0;
        int32_t POST = 0, POINT = 0, STATE_OFFENSE = 0, STATE_DEFENSE = 0, IS_PROXY = 0;
        GVG_FIELDS(USER_ID, POST, POINT, STATE_OFFENSE, STATE_DEFENSE, IS_PROXY)
    };
    struct SENKYOU_DATA {  // a guild's situation
        int32_t JOIN_NOW = 0, JOIN_ALL = 0, OFFENSE_NOW = 0, OFFENSE_ALL = 0, DEFENSE_NOW = 0, DEFENSE_ALL = 0;
        std::vector<PLAYER> PLAYER_LIST;
        GVG_FIELDS(JOIN_NOW, JOIN_ALL, OFFENSE_NOW, OFFENSE_ALL, DEFENSE_NOW, DEFENSE_ALL, PLAYER_LIST)
    };
    struct ParamaterSend : ParamaterSendTarget {};
    struct ParamaterRecv : ParamaterRecvCommon {
        std::vector<SENKYOU_DATA> SENKYOU_LIST;
        GVG_RECV_FIELDS(SENKYOU_LIST)
    };
};
// A line for the guild's board. It comes back with its number as a number and its date as a date.
struct SEND_BOARD_COMMENT {
    static constexpr const char* COMMAND = "SEND_BOARD_COMMENT";
    struct ParamaterSend : ParamaterSendCommon {
        std::string SEQUENCE_ID, MESSAGE;
        int32_t MSG_TYPE = 0, CARD_MASTER_ID = 0;
        std::string SEND_DATE;
        int32_t STAMP_ID = 0, IS_RECOVERY = 0;
        GVG_MORE_FIELDS(ParamaterSendCommon, SEQUENCE_ID, MESSAGE, MSG_TYPE, CARD_MASTER_ID, SEND_DATE, STAMP_ID,
                        IS_RECOVERY)
    };
    struct ParamaterRecv : ParamaterRecvCommon {
        int64_t SEQUENCE_ID = 0;
        std::string MESSAGE;
        int32_t MSG_TYPE = 0, CARD_MASTER_ID = 0;
        DateTime SEND_DATE;
        int32_t STAMP_ID = 0, BP_NOW = 0;
        GVG_RECV_FIELDS(SEQUENCE_ID, MESSAGE, MSG_TYPE, CARD_MASTER_ID, SEND_DATE, STAMP_ID, BP_NOW)
    };
};
struct USE_BP_RECOVERY_ITEM {
    static constexpr const char* COMMAND = "USE_BP_RECOVERY_ITEM";
    struct ParamaterSend : ParamaterSendCommon {};
    struct ParamaterRecv : ParamaterRecvCommon {
        int32_t BP_NOW = 0, BP_MAX = 0;
        GVG_RECV_FIELDS(BP_NOW, BP_MAX)
    };
};
struct USE_BP_RECOVERY_STONE {
    static constexpr const char* COMMAND = "USE_BP_RECOVERY_STONE";
    struct ParamaterSend : ParamaterSendTarget {};
    struct ParamaterRecv : ParamaterRecvCommon {
        int32_t BP_NOW = 0, BP_MAX = 0, USER_COUNT = 0, DEFENSE_UNIT_COUNT = 0;
        GVG_RECV_FIELDS(BP_NOW, BP_MAX, USER_COUNT, DEFENSE_UNIT_COUNT)
    };
};

// For developers
GVG_PLAIN_COMMAND(DEBUG_BATTLE_POINT_MAX);
GVG_PLAIN_COMMAND(DEBUG_ESOTERIC_POINT_MAX);
GVG_PLAIN_COMMAND(DEBUG_NEXT_G_MISSION);
struct DEBUG_COMBO {
    static constexpr const char* COMMAND = "DEBUG_COMBO";
    struct ParamaterSend : ParamaterSendCommon {
        int32_t COMBO_INCREMENT = 0;
        GVG_MORE_FIELDS(ParamaterSendCommon, COMBO_INCREMENT)
    };
    struct ParamaterRecv : ParamaterRecvCommon {
        ReplyList<sGuildPointInfo> POINT_LIST;
        GVG_RECV_FIELDS(POINT_LIST)
    };
};
struct DEBUG_SET_CLAN_POINT {
    static constexpr const char* COMMAND = "DEBUG_SET_CLAN_POINT";
    struct ParamaterSend : ParamaterSendCommon {
        int64_t GUILD_ID = 0, POINT = 0;
        GVG_MORE_FIELDS(ParamaterSendCommon, GUILD_ID, POINT)
    };
    using ParamaterRecv = DEBUG_COMBO::ParamaterRecv;
};
struct DEBUG_ESOTERIC_END {
    static constexpr const char* COMMAND = "DEBUG_ESOTERIC_END";
    struct ParamaterSend : ParamaterSendCommon {
        int32_t ABILITY_ID = 0;
        GVG_MORE_FIELDS(ParamaterSendCommon, ABILITY_ID)
    };
    using ParamaterRecv = ParamaterRecvCommon;
};
struct DEBUG_ESOTERIC_POINT {
    static constexpr const char* COMMAND = "DEBUG_ESOTERIC_POINT";
    struct ParamaterSend : ParamaterSendCommon {
        int32_t POINT = 0;
        GVG_MORE_FIELDS(ParamaterSendCommon, POINT)
    };
    using ParamaterRecv = ParamaterRecvCommon;
};
struct DEBUG_GET_ABILITY_INFO {
    static constexpr const char* COMMAND = "DEBUG_GET_ABILITY_INFO";
    struct ParamaterSend : ParamaterSendCommon {};
    struct ParamaterRecv : ParamaterRecvCommon {
        std::vector<sOugiDuring> ABILITY_LIST_DURING;
        std::vector<sOugi> ABILITY_LIST;
        GVG_RECV_FIELDS(ABILITY_LIST_DURING, ABILITY_LIST)
    };
};
struct DEBUG_GET_INFO {
    static constexpr const char* COMMAND = "DEBUG_GET_INFO";
    struct ParamaterSend : ParamaterSendCommon {};
    using ParamaterRecv = GET_INFO::ParamaterRecv;
};
struct DEBUG_JUDGE_COUNT {
    static constexpr const char* COMMAND = "DEBUG_JUDGE_COUNT";
    struct ParamaterSend : ParamaterSendCommon {
        int32_t COUNT = 0;
        GVG_MORE_FIELDS(ParamaterSendCommon, COUNT)
    };
    using ParamaterRecv = ParamaterRecvCommon;
};
struct DEBUG_RECOVERY_TIME_END {
    static constexpr const char* COMMAND = "DEBUG_RECOVERY_TIME_END";
    using ParamaterSend = ParamaterSendTarget;
    using ParamaterRecv = ParamaterRecvCommon;
};
struct DEBUG_SET_ACHIEVE_COUNT {
    static constexpr const char* COMMAND = "DEBUG_SET_ACHIEVE_COUNT";
    struct ParamaterSend : ParamaterSendCommon {
        int32_t ACHIEVE_COUNT = 0;
        GVG_MORE_FIELDS(ParamaterSendCommon, ACHIEVE_COUNT)
    };
    using ParamaterRecv = ParamaterRecvCommon;
};
struct DEBUG_SET_ESOTERIC {
    static constexpr const char* COMMAND = "DEBUG_SET_ESOTERIC";
    struct ParamaterSend : ParamaterSendCommon {
        int32_t ABILITY_ID = 0, ABILITY_LV = 0;
        GVG_MORE_FIELDS(ParamaterSendCommon, ABILITY_ID, ABILITY_LV)
    };
    using ParamaterRecv = ParamaterRecvCommon;
};
struct DEBUG_SET_REMAINING_UNIT {
    static constexpr const char* COMMAND = "DEBUG_SET_REMAINING_UNIT";
    using ParamaterSend = DEBUG_JUDGE_COUNT::ParamaterSend;
    using ParamaterRecv = DEBUG_COMBO::ParamaterRecv;  // it is answered like that one
};

// Whether a message has the lists that whoever takes it relies on: two guilds, the player whom it is about. A refusal
// needs none.
template <class Command>
bool IsComplete(const typename Command::ParamaterRecv& recv) {
    auto hasGuilds = [](const AttackResults& guilds, bool bothPlayers) {
        return guilds.size() >= 2 && guilds[0].PLAYER_STATE() && (!bothPlayers || guilds[1].PLAYER_STATE());
    };
    if (recv.sc < 0 || std::is_same_v<Command, COMMON_ONLY>) return true;
    if constexpr (requires { recv.GUILD_LIST_SMALL; })
        return hasGuilds(recv.GUILD_LIST_SMALL, false) && !recv.REPAIR_LIST.empty();
    else if constexpr (std::is_same_v<typename Command::ParamaterRecv, GET_INFO::ParamaterRecv>)
        return hasGuilds(recv.GUILD_LIST, false) && !recv.REPAIR_LIST.empty();
    else if constexpr (requires { recv.GUILD_LIST; })
        return hasGuilds(recv.GUILD_LIST, !std::is_same_v<Command, GET_RETURN_INFO>);  // else it is an attack
    else if constexpr (requires { recv.PLAYER_STATE_LIST; })
        return !recv.PLAYER_STATE_LIST.empty();
    else
        return true;
}
}  // namespace GvG
