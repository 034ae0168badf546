#pragma once
// Both sides' units as the guild battle's server names them.
#include <vector>

#include "engine/base/RecordMacros.h"

// clang-format off
RECORD(sEquipInfo, (int32_t, ID, LEVEL, ABILITY_LEVEL, POTENTIAL_ABILITY_1, POTENTIAL_ABILITY_2, POTENTIAL_ABILITY_3))
RECORD(sSupportCharaInfo, (int32_t, CHARA_ID, AWAKE, LIMIT, LEVEL))
RECORD(sUnitInfo, (int32_t, ID, CHARA_ID, LEVEL, AWAKE, LIMIT, HP_NOW), (std::vector<sEquipInfo>, EQUIP), (std::vector<sSupportCharaInfo>, SUPPORT_CHARACTER))
RECORD(sUnitSkillInfo, (int32_t, HEAT, HEAT2, SKILL_ATk, LEADER, OUGI, ABI_1, ABI_2, ABI_3, EX_HEAT, EX_HEAT2, EX_SKILL_ATk, EX_LEADER, EX_OUGI, EX_ABI_1, EX_ABI_2, EX_ABI_3, LEARN_SKILL_ATK_ID, LEARN_SKILL_ATK_LV, LEARN_CHARA_ID))
RECORD(sUnitAbility, (int32_t, ID, LEVEL))
// One entry a side: 0 attacks, 1 defends. Units stand in the order of their places.
RECORD(sUnitData1, (int32_t, TEAM_NO), (std::vector<sUnitInfo>, UNIT_POS))
RECORD(sUnitData2, (int32_t, TEAM_NO), (std::vector<sUnitSkillInfo>, UNIT_POS))
RECORD(sUnitData3, (int32_t, TEAM_NO, GUILD_RANK, STYLE, MEMBER_NUM), (std::vector<sUnitAbility>, OUGI))
// clang-format on
