/*
 * Holds one slot's state as a flat array of integers, four separate base stats, links to the
 * master records and, for units of the enemy master, a table of heat actions. Equipment,
 * potentials, support stats and m_LearnSkillCharaId are inputs and must be stored before
 * SetUnitData, which reads them while it builds the rest. Skills, levels, the spine id and the
 * boss flag are overwritten by SetUnitData, so their setters belong after it. Current HP is not
 * stored; it is m_SVHp less m_HpMinus.
 */
#pragma once
// Everything known about one unit slot before and during one wave.
#include <array>

#include "battle/core/BtlCalcDefine.h"
#include "battle/core/BtlRules.h"

class BtlCalcCore;
class BtlCalcTeamMain;

class BtlCalcUnitData : public BtlCalcDefine {
public:
    // The items of m_Param. HP, ATTACK, DEFENSE and ACT_GAUGE_SPEED live in fields of their own.
    enum : int32_t {
        DATA_ID,
        LEVEL,
        GENDER,
        AWAKE_NUM,
        LIMIT_BREAK_NUM,
        TYPE,
        ATK_TYPE,
        // GetParam and SetParam do not use the m_Param places of these four items.
        HP,
        ATTACK,
        DEFENSE,
        BREAK_GAUGE,
        ACT_GAUGE_START_PER,
        ACT_GAUGE_SPEED,
        // The eight ids from here and the eight levels from OUGI_LEVEL stand in the same order,
        // because SetSkillId reaches both with one offset.
        OUGI_ID,
        OUGI_2_ID,
        HEAT_ACTION_A_ID,
        HEAT_ACTION_B_ID,
        SKILL_ATTACK_ID,
        LEADER_SKILL_A_ID,
        LEADER_SKILL_B_ID,
        LEADER_SKILL_C_ID,
        OUGI_LEVEL,
        OUGI_2_LEVEL,
        HEAT_ACTION_A_LEVEL,
        HEAT_ACTION_B_LEVEL,
        SKILL_ATTACK_LEVEL,
        LEADER_SKILL_A_LEVEL,
        LEADER_SKILL_B_LEVEL,
        LEADER_SKILL_C_LEVEL,
        // Five ids and then five levels, reached by ability number 0 to 4.
        ABILITY_A_ID,
        ABILITY_B_ID,
        ABILITY_C_ID,
        ABILITY_D_ID,
        ABILITY_E_ID,
        ABILITY_A_LEVEL,
        ABILITY_B_LEVEL,
        ABILITY_C_LEVEL,
        ABILITY_D_LEVEL,
        ABILITY_E_LEVEL,
        // Equipment items come in threes and are reached by slot 0 to 2; the same holds for the
        // abilities of the equipment.
        EQUIP_A_ID,
        EQUIP_B_ID,
        EQUIP_C_ID,
        EQUIP_A_LEVEL,
        EQUIP_B_LEVEL,
        EQUIP_C_LEVEL,
        COMBO,
        ABILITY_EQUIP_A_ID,
        ABILITY_EQUIP_B_ID,
        ABILITY_EQUIP_C_ID,
        ABILITY_EQUIP_A_LEVEL,
        ABILITY_EQUIP_B_LEVEL,
        ABILITY_EQUIP_C_LEVEL,
        // SetSkillId finds the level three items after the id, so nothing may be put between these
        // six.
        PVP_BOSS_SKILL_ID_A,
        PVP_BOSS_SKILL_ID_B,
        PVP_BOSS_SKILL_ID_C,
        PVP_BOSS_SKILL_LEVEL_A,
        PVP_BOSS_SKILL_LEVEL_B,
        PVP_BOSS_SKILL_LEVEL_C,
        ATTACK_CORRECTION,
        DEFENSE_CORRECTION,
        SPEED_CORRECTION,
        HP_CORRECTION,
        // SetSupportCharaParamData writes these seven in a row from a list in this order.
        SUP_CHARA_PARAM_HP,
        SUP_CHARA_PARAM_ATK,
        SUP_CHARA_PARAM_DEF,
        SUP_CHARA_1_ID,
        SUP_CHARA_2_ID,
        SUP_CHARA_3_ID,
        SUP_CHARA_4_ID,
        TAKEN_DAMAGE,
        TAKEN_DAMAGE_SELF,
        // Nine ids read as slot * 3 + i, with the equipment slot first.
        WEAPON_POTENTIAL_A_ID,
        WEAPON_POTENTIAL_B_ID,
        WEAPON_POTENTIAL_C_ID,
        ARMOR_POTENTIAL_A_ID,
        ARMOR_POTENTIAL_B_ID,
        ARMOR_POTENTIAL_C_ID,
        ACCESSORY_POTENTIAL_A_ID,
        ACCESSORY_POTENTIAL_B_ID,
        ACCESSORY_POTENTIAL_C_ID,
        // Sizes m_Param. New items go before it, since an item after the alias below would count
        // on from BREAK_GAUGE.
        PARAM_ITEM_NUM,
        SKILL_GAUGE_START = BREAK_GAUGE  // the same item, for units that are no such enemies
    };
    // FillEnemyHeatParam uses these as the second index of HEAT_COLUMNS, so the order must match
    // the columns there.
    ENUM(eEnemyHeatActionParam, SKILL_ID, SKILL_LEVEL, CHANGE_TYPE, CHANGE_VALUE, CHANGE_PER, ACT_TIMING1, ACT_TIMING2,
         USE_MAX, NUM);
    using EnemyHeatParam = std::array<std::array<int32_t, eEnemyHeatActionParam::NUM>, eEnemyHeatActionType::NUM>;

    BtlCalcUnitData(BtlCalcTeamMain& teamMain, int32_t teamNo, int32_t wave, int32_t pos);

    // Both pointers lead to objects that this class does not own and that must outlive it.
    BtlCalcCore* m_CalcMain;
    BtlCalcTeamMain* m_OwnTeam;
    // Null until SetUnitData finds a record, hence the tests in the methods that use it.
    const BtlCharaRecord* m_Chara = nullptr;
    const BtlTraitRecord* m_CharaTrait = nullptr;
    std::string m_CharaName;
    int64_t m_DbId = -1;
    // A factor: 1.0 leaves damage unchanged, 1.2 adds 20 percent.
    float m_DamageAdd = 1.0f;
    std::array<int32_t, PARAM_ITEM_NUM> m_Param{};
    // Present only for units of the enemy master. The heat action getters take its presence as the
    // sign to use it.
    std::optional<EnemyHeatParam> m_EnemyHeatParam;
    // The raw stats; corrections are kept apart in m_Param and are added by GetParam on request.
    int32_t m_SVAttack = 0, m_SVDefense = 0, m_SVSpeed = 0, m_SVHp = 0;
    int32_t m_WaveNo, m_SetPosNo;
    int32_t m_ServerUnitNo = -1;
    // HP lost so far. With m_SVHp 1000 and 300 here the unit has 700 left.
    int32_t m_HpMinus = 0;
    // Below 1 the record's own number is used.
    int32_t m_SpineId = -1;
    int32_t m_BattlePower = 0;
    int32_t m_VoiceBuffNo = -1;
    int32_t m_EnemyDispLevel = 1;
    int32_t m_EnemyHeatFirstTiming = 0;
    int32_t m_AccuracyPer = 0;
    int32_t m_LearnSkillCharaId = -1;
    bool m_BossFg = false;
    int32_t m_TeamNo;
    int32_t m_CharaMasterType = eCharaMasterType::NORMAL;
    int32_t m_EnemyHeatActionType = eEnemyHeatActionType::PARAM_A;
    int32_t m_EnemyHeatActionKeepType = eEnemyHeatActionType::PARAM_A;
    int32_t m_ExSkillState = eExSkillState::None;
    int32_t m_LearnExSkillState = eExSkillState::None;

    // Marks the slot as empty by its id alone. The other fields keep their values, so ask IsEmpty
    // before trusting them.
    void SetClear() { m_Param[DATA_ID] = -1; }
    bool IsEmpty() const { return m_Param[DATA_ID] < 1; }
    // The records that those who draw the unit know.
    const ParamChara* Chara() const { return m_Chara ? m_Chara->m_Source : nullptr; }
    const ParamCharaTrait* CharaTrait() const { return m_CharaTrait ? m_CharaTrait->m_Source : nullptr; }
    bool HasTrait(int32_t trait) const;
    bool HasTraitInMask(int32_t mask) const;  // bit N - 1 stands for trait N
    // One to four two-digit trait numbers in one value.
    static bool IsTraitCodes(int32_t codes) { return codes > 0 && codes < 100000000; }
    bool HasTraitOfCodes(int32_t codes) const;
    bool HaveBossSkill() const;

    int32_t GetParam(int32_t item, bool withCorrection) const;
    void SetParam(int32_t item, int32_t value);
    // The plain column of the record, without growth by level; 0 when there is no record.
    int32_t GetMasterParam(int32_t item) const { return m_Chara ? m_Chara->GetParam(item) : 0; }

    void SetSkillId(int32_t kind, int32_t skillId, int32_t skillLevel);
    void SetSkillLevel(int32_t kind, int32_t level);
    void SetAbilityId(int32_t abilityNo, int32_t abilityId, int32_t abilityLevel);
    void SetAbilityLevel(int32_t abilityNo, int32_t abilityLevel) {
        m_Param[ABILITY_A_LEVEL + abilityNo] = abilityLevel;
    }
    int32_t GetAbilityLevel(int32_t abilityNo) const { return m_Param[ABILITY_A_LEVEL + abilityNo]; }
    // Reads m_Param directly, so the four stats held in fields must be asked for through GetParam.
    int32_t GetAbilityParam(int32_t item) const { return m_Param[item]; }
    const BtlAbilityRecord* GetAbilityMasterParam(int32_t abilityNo) const;
    void SetUnitAbilityLevel(int32_t level1, int32_t level2, int32_t level3, int32_t level4, int32_t level5);
    bool CheckType(int32_t triggerValue) const;
    bool CheckAttackType(int32_t triggerValue) const;

    void SetEquipData(int32_t equip1Id, int32_t equip2Id, int32_t equip3Id, int32_t equip1Lvl, int32_t equip2Lvl,
                      int32_t equip3Lvl, int32_t ability1Lvl, int32_t ability2Lvl, int32_t ability3Lvl);
    // Three of the weapon, three of the armour, three of the accessory.
    void SetEquipPotentialAbilityData(const std::array<int32_t, 9>& abilityIds);
    void SetSupportCharaParamData(int32_t supChara1Id, int32_t supChara2Id, int32_t supChara3Id, int32_t supChara4Id,
                                  int32_t hp, int32_t atk, int32_t def);

    void SetUnitBossFg(bool boss) { m_BossFg = boss; }
    void SetUnitSpineId(int32_t spineId) { m_SpineId = spineId; }
    void SetServerUnitNo(int32_t unitNo) { m_ServerUnitNo = unitNo; }
    // The lost HP stays as it is, so a new maximum moves the current HP by the same amount.
    void SetUnitSubDataHpMax(int32_t hpMax) { m_SVHp = hpMax; }
    void SetUnitSubDataHpMinus(int32_t hpMinus) { m_HpMinus = hpMinus; }
    int32_t GetSpineNo() const;
    void UpdateBattlePower();

    void SetEnemyHeatActionType(int32_t type) { m_EnemyHeatActionType = type; }
    // Freezes the present row for the getters ending in 2, so the type may change while a heat
    // action is charging.
    void SetEnemyHeatActionTypeKeep() { m_EnemyHeatActionKeepType = m_EnemyHeatActionType; }
    int32_t GetHeatActionSkillId(bool powerUp) const;
    int32_t GetHeatActionSkillLevel(bool powerUp) const;
    // The same for the heat action that is being charged.
    int32_t GetHeatActionSkillId2(bool powerUp) const;
    int32_t GetHeatActionSkillLevel2(bool powerUp) const;
    void GetHeatActionTiming(float& sec1, float& sec2) const;

    // A negative id empties the slot; hpNow -1 means full HP; an empty name takes the record's.
    void SetUnitData(int32_t type, int64_t dbId, int32_t dataId, int32_t level, int32_t awake, int32_t limit,
                     int32_t hpAdd, int32_t hpNow, const std::string& name, int32_t damageAdd,
                     bool isGvgHP0Unit = false);

    // Bonuses from outside the character; they add to their arguments.
    void SetEquipEffect(int32_t& atkAdd, int32_t& defAdd, int32_t& spAdd, int32_t& hpAdd);
    void SetOugiEffect(int32_t& atkAdd, int32_t& defAdd, int32_t& spAdd, int32_t& hpAdd, int32_t& accAdd) const;
    void SetGvGStyleEffect(int32_t& atkAdd, int32_t& defAdd, int32_t& spAdd, int32_t& hpAdd) const;
    void SetGuildRankEffect(int32_t& atkAdd, int32_t& defAdd, int32_t& spAdd, int32_t& hpAdd) const;

private:
    // Needs m_Chara, the level and m_SVHp, so it runs after they are set.
    void FillEnemyHeatParam();
    // Raises the stats in place; a second call on the same unit would add the bonuses again.
    void AddBonusEffects();
};
