#pragma once
// Both sides' units as the guild battle's server names them.
#include <vector>

#include "engine/base/Base.h"

// The fields of a record as the server names them; one that extends another tells the other's first.
#define GVG_FIELDS(...) \
    void each(auto&& f) { f(#__VA_ARGS__, __VA_ARGS__); }
#define GVG_MORE_FIELDS(Base, ...)    \
    void each(auto&& f) {             \
        Base::each(f);                \
        f(#__VA_ARGS__, __VA_ARGS__); \
    }

struct sEquipInfo {
    int32_t ID = 0, LEVEL = 0, ABILITY_LEVEL = 0, POTENTIAL_ABILITY_1 = 0, POTENTIAL_ABILITY_2 = 0,
            POTENTIAL_ABILITY_3 = 0;
    GVG_FIELDS(ID, LEVEL, ABILITY_LEVEL, POTENTIAL_ABILITY_1, POTENTIAL_ABILITY_2, POTENTIAL_ABILITY_3)
};
struct sSupportCharaInfo {
    int32_t CHARA_ID = 0, AWAKE = 0, LIMIT = 0, LEVEL = 0;
    GVG_FIELDS(CHARA_ID, AWAKE, LIMIT, LEVEL)
};
struct sUnitInfo {
    int32_t ID = 0, CHARA_ID = 0, LEVEL = 0, AWAKE = 0, LIMIT = 0, HP_NOW = 0;
    std::vector<sEquipInfo> EQUIP;
    std::vector<sSupportCharaInfo> SUPPORT_CHARACTER;
    GVG_FIELDS(ID, CHARA_ID, LEVEL, AWAKE, LIMIT, HP_NOW, EQUIP, SUPPORT_CHARACTER)
};
struct sUnitSkillInfo {
    int32_t HEAT = 0, HEAT2 = 0, SKILL_ATk = 0, LEADER = 0, OUGI = 0, ABI_1 = 0, ABI_2 = 0, ABI_3 = 0, EX_HEAT = 0,
            EX_HEAT2 = 0, EX_SKILL_ATk = 0, EX_LEADER = 0, EX_OUGI = 0, EX_ABI_1 = 0, EX_ABI_2 = 0, EX_ABI_3 = 0,
            LEARN_SKILL_ATK_ID = 0, LEARN_SKILL_ATK_LV = 0, LEARN_CHARA_ID = 0;
    GVG_FIELDS(HEAT, HEAT2, SKILL_ATk, LEADER, OUGI, ABI_1, ABI_2, ABI_3, EX_HEAT, EX_HEAT2, EX_SKILL_ATk, EX_LEADER,
               EX_OUGI, EX_ABI_1, EX_ABI_2, EX_ABI_3, LEARN_SKILL_ATK_ID, LEARN_SKILL_ATK_LV, LEARN_CHARA_ID)
};
struct sUnitAbility {
    int32_t ID = 0, LEVEL = 0;
    GVG_FIELDS(ID, LEVEL)
};
// One entry a side: 0 attacks, 1 defends. Units stand in the order of their places.
struct sUnitData1 {
    int32_t TEAM_NO = 0;
    std::vector<sUnitInfo> UNIT_POS;
    GVG_FIELDS(TEAM_NO, UNIT_POS)
};
struct sUnitData2 {
    int32_t TEAM_NO = 0;
    std::vector<sUnitSkillInfo> UNIT_POS;
    GVG_FIELDS(TEAM_NO, UNIT_POS)
};
struct sUnitData3 {
    int32_t TEAM_NO = 0, GUILD_RANK = 0, STYLE = 0, MEMBER_NUM = 0;
    std::vector<sUnitAbility> OUGI;
    GVG_FIELDS(TEAM_NO, GUILD_RANK, STYLE, MEMBER_NUM, OUGI)
};
