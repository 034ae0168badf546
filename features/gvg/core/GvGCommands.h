#pragma once
// The messages of a guild battle's real-time connection: what the client sends, what the server answers or tells.
#include "features/gvg/core/GvGRecords.h"

// A command: what the client adds to the common part, and what the server does.
#define GVG_COMMAND(Name, ...)                        \
    struct Name {                                     \
        static constexpr const char* COMMAND = #Name; \
        __VA_ARGS__                                   \
    };
#define SEND(...) struct ParamaterSend : ParamaterSendCommon { GVG_MORE_ROWS(ParamaterSendCommon __VA_OPT__(,) __VA_ARGS__) };
#define RECV(...) struct ParamaterRecv : ParamaterRecvCommon { GVG_MORE_ROWS(ParamaterRecvCommon __VA_OPT__(,) __VA_ARGS__) const ValueType& Type() const override { return ValueTypeOf<ParamaterRecv>(); } };

// clang-format off
namespace GvG {
using AttackResults = std::vector<sAttackResultGuild>;
ENUM(EnGvGRecoveryTarget, ATTACK = 1, DEFENCE);  // a command's TARGET

GVG_COMMAND(STRIKE_BEGIN, SEND() RECV((std::vector<sUnitData1>, SET_UNIT_DATA_1), (std::vector<sUnitData2>, SET_UNIT_DATA_2), (std::vector<sUnitData3>, SET_UNIT_DATA_3), (AttackResults, GUILD_LIST), (std::vector<sAttackUnitStatus>, OFFENSE_UNIT_LIST), (int32_t, RIVAL_POST), (std::vector<sRepairInfo>, REPAIR_LIST)))
GVG_COMMAND(STRIKE_END, SEND((std::vector<sSendResultUnitHp>, RESULT_UNIT_HP), (std::vector<sSendTeamKillUnitNum>, TEAM_KILL_UNIT_NUM), (std::vector<sSendTeamTotalDamage>, TEAM_TOTAL_DAMAGE), (std::vector<sSendTeamMaxDamage>, TEAM_MAX_DAMAGE), (std::vector<sSendHeatGauge>, HEAT_GAUGE), (std::vector<sSendBattleAttack>, BATTLE_ATTACK), (std::vector<sSendSkillAttack>, SKILL_ATTACK), (bool, IS_FORCE_LOSE)) RECV((AttackResults, GUILD_LIST), (std::vector<sAttackUnitStatus>, OFFENSE_UNIT_LIST), (int32_t, RIVAL_POST), (std::string, LOG)))
GVG_COMMAND(BEGIN_ATTACK_CRISIS, SEND() RECV((AttackResults, GUILD_LIST), (std::string, LOG)))
GVG_COMMAND(USE_ABILITY, SEND((int32_t, ABILITY_ID)) RECV((int32_t, ABILITY_ID, ABILITY_LEVEL, USER_COUNT, DEFENSE_UNIT_COUNT, POINT_GET), (ReplyList<sGuildPointInfo>, POINT_LIST), (ReplyList<sOugiDuringGuildList>, ABILITY_LIST_DURING_ALL), (int32_t, VARIATION, HG_NOW, BONUS_POINT, BONUS_TYPE, GOREI_COUNT), (std::string, LOG)))
GVG_COMMAND(GET_UNIT_INFO, SEND() RECV((std::vector<sPlayerStatus>, PLAYER_STATE_LIST)))
GVG_COMMAND(GET_ABILITY_INFO, SEND((int32_t, IS_CACHE)) RECV((std::vector<sOugiDuring>, ABILITY_LIST_DURING), (std::vector<sOugi>, ABILITY_LIST), (std::vector<sUsedOugi>, USED_ABILITY_LIST)))
GVG_COMMAND(GET_INFO, SEND() RECV((int32_t, IS_FINISHED_CRISIS), (int64_t, TIME_LIMIT, TIME_LIMIT_HALF), (int32_t, ROUND_EFFECT), (AttackResults, GUILD_LIST), (int32_t, IS_FIRST_JOIN, IS_RECOVERY), (std::vector<sRepairInfo>, REPAIR_LIST), (int32_t, BACKWATER_FORMATION_VALUE_PLAYER, BACKWATER_FORMATION_VALUE_RIVAL)))
// TYPE: whose chance time is over; 0 the own guild's, 1 the enemy's
GVG_COMMAND(GET_RETURN_INFO, SEND((int32_t, TYPE)) RECV((int32_t, IS_FINISHED_CRISIS, TYPE), (int64_t, TIME_LIMIT, TIME_LIMIT_HALF), (int32_t, ROUND_EFFECT), (AttackResults, GUILD_LIST), (int32_t, DAMAGE_MAX, DAMAGE_TOTAL), (int64_t, USER_ID_MVP), (int32_t, CRISIS_NO, IS_FIRST_JOIN, IS_RECOVERY), (std::vector<sRepairInfo>, REPAIR_LIST), (int32_t, BACKWATER_FORMATION_VALUE_PLAYER, BACKWATER_FORMATION_VALUE_RIVAL)))
GVG_COMMAND(RUN_RECOVERY, SEND((int32_t, TARGET)) RECV((int32_t, TARGET), (int16_t, IS_REPAIRING, IS_REPAIR_START), (int64_t, REPAIR_AT), (int32_t, USER_COUNT, DEFENSE_UNIT_COUNT)))
GVG_COMMAND(GET_COMPLETE_RECOVERY, SEND((int32_t, TARGET)) RECV((int16_t, IS_REPAIR_FINISHED, IS_REPAIRING, IS_REPAIR_FINISH), (int32_t, USER_COUNT, DEFENSE_UNIT_COUNT, TARGET), (std::vector<sPlayerStatus>, PLAYER_STATE_LIST)))
GVG_COMMAND(GET_STOP_RECOVERY, SEND((int32_t, TARGET)) RECV((int16_t, IS_REPAIRING, IS_REPAIR_STOP), (int32_t, USER_COUNT, DEFENSE_UNIT_COUNT, TARGET), (std::vector<sPlayerStatus>, PLAYER_STATE_LIST)))
GVG_COMMAND(RUN_REVIVAL_WITH_BP, SEND((int32_t, TARGET)) RECV((int32_t, TARGET), (std::vector<sPlayerStatus>, PLAYER_STATE_LIST), (int32_t, USER_COUNT, DEFENSE_UNIT_COUNT)))
GVG_COMMAND(BEGIN_ATTACK, SEND() RECV((AttackResults, GUILD_LIST), (std::vector<sAttackUnitStatus>, OFFENSE_UNIT_LIST), (int32_t, RIVAL_POST, RAND_SEED), (std::vector<int32_t>, BATTLE_LOG_DATA, UNIT_DATA), (std::vector<sOugiDuring>, ABILITY_LIST_DURING_BATTLE), (int32_t, STYLE_RIVAL)))
// What a message that names no command is read as.
GVG_COMMAND(COMMON_ONLY, SEND() using ParamaterRecv = GET_INFO::ParamaterRecv;)
GVG_COMMAND(GET_INFO_SMALL, SEND() RECV((AttackResults, GUILD_LIST_SMALL), (std::vector<sRepairInfo>, REPAIR_LIST)))
GVG_COMMAND(GET_INFO_DATE, SEND((int64_t, CLIENT_TIME)) RECV((int64_t, CLIENT_TIME, SERVER_TIME_NOW)))
GVG_COMMAND(GET_INFO_SYSTEM, RECORD(ComboRate, (int32_t, COUNT, RATE)) SEND() RECV((int32_t, RECOVERY_RATE, GET_GOREI_COUNT), (ReplyList<ComboRate>, COMBO_RATE), (int32_t, RATE_ATTACK_COST, RATE_RECOVERY_OFFENSE, RATE_RECOVERY_DEFENSE)))
GVG_COMMAND(GET_JOIN, SEND() RECV((int32_t, POST)))
GVG_COMMAND(GET_LOG, ENUM(eType, ATTACK = 1, OUGI, ORDER, MISSION, CHANCE_TIME, RAID, JOIN, MISSION_BEGINS, ORDER_GOT, POINT_UP); RECORD(LOG_DATA, (int32_t, TYPE), (int64_t, GUILD_ID, USER_ID, USER_ID_RIVAL), (int32_t, COMBO_COUNT, COUNT_DEFEAT, POINT, GOREI_TYPE, ESOTERIC_ID, ESOTERIC_LEVEL, G_MISSION_ID, ACHIEVEMENT), (int64_t, CREATED_AT)) SEND((int32_t, TARGET)) RECV((std::vector<LOG_DATA>, LOG_LIST)))
// eState: of a player's attackers, of his defenders
GVG_COMMAND(GET_SENKYOU, ENUM(eState, READY = 1, SOME_DOWN, ALL_DOWN, RECOVERS); RECORD(PLAYER, (int64_t, USER_ID), (int32_t, POST, POINT, STATE_OFFENSE, STATE_DEFENSE, IS_PROXY)) RECORD(SENKYOU_DATA, (int32_t, JOIN_NOW, JOIN_ALL, OFFENSE_NOW, OFFENSE_ALL, DEFENSE_NOW, DEFENSE_ALL), (std::vector<PLAYER>, PLAYER_LIST)) SEND((int32_t, TARGET)) RECV((std::vector<SENKYOU_DATA>, SENKYOU_LIST)))
// A line for the guild's board. It comes back with its number as a number and its date as a date.
GVG_COMMAND(SEND_BOARD_COMMENT, SEND((std::string, SEQUENCE_ID, MESSAGE), (int32_t, MSG_TYPE, CARD_MASTER_ID), (std::string, SEND_DATE), (int32_t, STAMP_ID, IS_RECOVERY)) RECV((int64_t, SEQUENCE_ID), (std::string, MESSAGE), (int32_t, MSG_TYPE, CARD_MASTER_ID), (DateTime, SEND_DATE), (int32_t, STAMP_ID, BP_NOW)))
GVG_COMMAND(USE_BP_RECOVERY_ITEM, SEND() RECV((int32_t, BP_NOW, BP_MAX)))
GVG_COMMAND(USE_BP_RECOVERY_STONE, SEND((int32_t, TARGET)) RECV((int32_t, BP_NOW, BP_MAX, USER_COUNT, DEFENSE_UNIT_COUNT)))

// For developers
GVG_COMMAND(DEBUG_BATTLE_POINT_MAX, SEND() RECV())
GVG_COMMAND(DEBUG_ESOTERIC_POINT_MAX, SEND() RECV())
GVG_COMMAND(DEBUG_NEXT_G_MISSION, SEND() RECV())
GVG_COMMAND(DEBUG_COMBO, SEND((int32_t, COMBO_INCREMENT)) RECV((ReplyList<sGuildPointInfo>, POINT_LIST)))
GVG_COMMAND(DEBUG_SET_CLAN_POINT, SEND((int64_t, GUILD_ID, POINT)) RECV((ReplyList<sGuildPointInfo>, POINT_LIST)))
GVG_COMMAND(DEBUG_ESOTERIC_END, SEND((int32_t, ABILITY_ID)) RECV())
GVG_COMMAND(DEBUG_ESOTERIC_POINT, SEND((int32_t, POINT)) RECV())
GVG_COMMAND(DEBUG_GET_ABILITY_INFO, SEND() RECV((std::vector<sOugiDuring>, ABILITY_LIST_DURING), (std::vector<sOugi>, ABILITY_LIST)))
GVG_COMMAND(DEBUG_GET_INFO, SEND() using ParamaterRecv = GET_INFO::ParamaterRecv;)
GVG_COMMAND(DEBUG_JUDGE_COUNT, SEND((int32_t, COUNT)) RECV())
GVG_COMMAND(DEBUG_RECOVERY_TIME_END, SEND((int32_t, TARGET)) RECV())
GVG_COMMAND(DEBUG_SET_ACHIEVE_COUNT, SEND((int32_t, ACHIEVE_COUNT)) RECV())
GVG_COMMAND(DEBUG_SET_ESOTERIC, SEND((int32_t, ABILITY_ID, ABILITY_LV)) RECV())
GVG_COMMAND(DEBUG_SET_REMAINING_UNIT, SEND((int32_t, COUNT)) RECV((ReplyList<sGuildPointInfo>, POINT_LIST)))
// clang-format on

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
#undef SEND
#undef RECV
