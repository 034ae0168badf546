#pragma once
// Fills a unit slot of a battle from a card: the player's own, one of the scout arena, one of a reply, or one of the
// guild battle. Slots are those of the player's side or of the enemy's first wave.
#include "battle/core/BtlMasterEnums.h"
#include "data/player/GameCardDataAdapter.h"

class BtlCalcCore;
class BtlCalcUnitData;
class OwnerEquip;
struct sUnitInfo;
struct sUnitSkillInfo;
struct UserCharaEquipList;
struct UserCharaSkillList;

class BtlCalcUnitDataUtil {
public:
    static void SetUnitData(BtlCalcCore* p_calc_main, int32_t team_no, int32_t pos_no, int64_t dbid, int32_t damage_add,
                            int32_t hp_add);
    static void SetScoutArenaUnitData(BtlCalcCore* p_calc_main, int32_t team_no, int32_t pos_no, int64_t dbid,
                                      int32_t damage_add, int32_t hp_add);
    static void SetUnitData(BtlCalcCore* p_calc_main, int32_t team_no, int32_t pos_no,
                            const UserCharaList* p_user_chara_list, int32_t hp_now, int32_t hp_add, bool isGvgHP0Unit);
    static void SetUnitDataForHelper(BtlCalcCore* p_calc_main, int32_t team_no, int32_t pos_no,
                                     const UserCharaList* p_user_chara_list);
    static void SetUnitData(BtlCalcCore* p_calc_main, int32_t team_no, int32_t pos_no, const sUnitInfo* p_unit_info,
                            const sUnitSkillInfo* p_skill_info);
    static void SetUnitDataCore(BtlCalcUnitData* p_unit_data, const GameCardDataAdapter* p_chara, int32_t hp_now,
                                int32_t damage_add, int32_t hp_add, bool isGvgHP0Unit);

    static void GetEquipParam(int32_t& eqid, int32_t& eqlv, int32_t& eqab, const OwnerEquip* p_equip);
    static void GetEquipParam(int32_t& eqid, int32_t& eqlv, int32_t& eqab, std::array<int32_t, 3>& potenabil,
                              const sUnitInfo* p_unit_info, int32_t equip_idx);
    static void SetSkillId(BtlCalcUnitData* p_unit_data, int32_t btl_skill_kind, const GameCardDataAdapter* p_chara,
                           GameCardDataAdapter::SkillKind card_skill_kind);
    static void SetAbilityId(BtlCalcUnitData* p_unit_data, int32_t ability_idx, const GameCardDataAdapter* p_chara,
                             GameCardDataAdapter::SkillKind card_skill_kind);
    static UserCharaSkillList CreateUserCharaSkillList(int32_t heat_lvl, int32_t heat2_lvl, int32_t skill_lvl,
                                                       int32_t leader_skill_lvl, int32_t ougi_lvl, int32_t abi_a_lvl,
                                                       int32_t abi_b_lvl, int32_t abi_c_lvl, int32_t learn_skill_lvl);
    static UserCharaEquipList createUserCharaEquipList(const sUnitInfo* p_unit_info, int32_t equip_idx);
    static int32_t GetUnitLevelMax(int32_t chara_id, int32_t limit_break);
    static int32_t ConvertExSkillStateToCardILayoutStatus(int32_t ex_skill_state);
};
