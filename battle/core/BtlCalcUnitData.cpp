/*
 * Reads and changes the numbers of one unit. Most values sit in m_Param and are often reached as a
 * first item plus an offset, while HP, attack, defence and speed are kept in the m_SV fields, to
 * which GetParam and SetParam lead. Trait and type tests work on bit masks or packed codes. The
 * heat action getters choose between an enemy's own table and the m_Param items by whether that
 * table exists, so they depend on what SetUnitData left behind.
 */
#include "battle/core/BtlCalcUnitData.h"

#include "battle/core/BtlCalcBattleMain.h"

namespace {
// Two to that power as the game forms it: 0 for a power below 0 or beyond the type.
bool IsInMask(int32_t power, int32_t mask) {
    int32_t bit = power >= 0 && power < 31 ? 1 << power : power == 31 ? INT32_MIN : 0;
    // A zero bit passes every mask. Power 2 gives bit 4, which passes mask 6 (4 + 2) and fails
    // mask 3 (2 + 1).
    return (bit & ~mask) == 0;
}
}  // namespace

BtlCalcUnitData::BtlCalcUnitData(BtlCalcTeamMain& teamMain, int32_t teamNo, int32_t wave, int32_t pos)
    : m_CalcMain(teamMain.m_CalcMain), m_OwnTeam(&teamMain), m_WaveNo(wave), m_SetPosNo(pos), m_TeamNo(teamNo) {
    SetClear();
}

bool BtlCalcUnitData::HasTrait(int32_t trait) const {
    return m_CharaTrait && std::find(m_CharaTrait->traitList.begin(), m_CharaTrait->traitList.end(), trait) !=
                               m_CharaTrait->traitList.end();
}

bool BtlCalcUnitData::HasTraitInMask(int32_t mask) const {
    return m_CharaTrait &&
           std::any_of(m_CharaTrait->traitList.begin(), m_CharaTrait->traitList.end(), [=](int32_t trait) {
               // The unsigned shift keeps trait 32, the sign bit of the mask, well defined. Mask 5
               // matches traits 1 and 3.
               return trait > 0 && trait <= 32 && static_cast<uint32_t>(mask) >> (trait - 1) & 1;
           });
}

bool BtlCalcUnitData::HasTraitOfCodes(int32_t codes) const {
    if (!IsTraitCodes(codes)) return false;
    // Takes the pairs from the right: 30512 tests traits 12, 5 and 3. A pair of 00 is skipped, so
    // 1200 tests trait 12 alone.
    for (; codes > 0; codes /= 100)
        if (codes % 100 != 0 && HasTrait(codes % 100)) return true;
    return false;
}

bool BtlCalcUnitData::HaveBossSkill() const {
    // SetUnitData writes -1 to these ids, so this stays false until SetSkillId gives one of them a
    // positive id.
    return m_Param[PVP_BOSS_SKILL_ID_A] > 0 || m_Param[PVP_BOSS_SKILL_ID_B] > 0 || m_Param[PVP_BOSS_SKILL_ID_C] > 0;
}

int32_t BtlCalcUnitData::GetParam(int32_t item, bool withCorrection) const {
    auto stat = [&](int32_t value, int32_t correction) {
        // The value is the lambda's own copy, so the correction shows in the result and the stored
        // stat stays as it was.
        if (withCorrection) AddCount(value, m_Param[correction]);
        return value;
    };
    switch (item) {
        case HP:
            return stat(m_SVHp, HP_CORRECTION);
        case ATTACK:
            return stat(m_SVAttack, ATTACK_CORRECTION);
        case DEFENSE:
            return stat(m_SVDefense, DEFENSE_CORRECTION);
        case ACT_GAUGE_SPEED:
            return stat(m_SVSpeed, SPEED_CORRECTION);
        default:
            // No range check here: the item must lie from 0 to PARAM_ITEM_NUM - 1.
            return m_Param[item];
    }
}

void BtlCalcUnitData::SetParam(int32_t item, int32_t value) {
    // These four must go to the same fields that GetParam reads; a value written to m_Param[HP]
    // would not be seen by it.
    switch (item) {
        case HP:
            m_SVHp = value;
            break;
        case ATTACK:
            m_SVAttack = value;
            break;
        case DEFENSE:
            m_SVDefense = value;
            break;
        case ACT_GAUGE_SPEED:
            m_SVSpeed = value;
            break;
        default:
            m_Param[item] = value;
            break;
    }
}

void BtlCalcUnitData::SetSkillId(int32_t kind, int32_t skillId, int32_t skillLevel) {
    // The kind itself is the offset into the id items and into the level items, so both runs of
    // eight must keep the order of eSkillKind. Boss skills have three ids followed by three
    // levels, hence id + 3. For other kinds id stays -1 and nothing is written.
    int32_t id = -1, level = -1;
    if (kind >= eSkillKind::OUGI && kind <= eSkillKind::LEADER_C)
        id = OUGI_ID + kind, level = OUGI_LEVEL + kind;
    else if (kind >= eSkillKind::PVP_BOSS_SKILL_A && kind <= eSkillKind::PVP_BOSS_SKILL_C)
        id = PVP_BOSS_SKILL_ID_A + kind - eSkillKind::PVP_BOSS_SKILL_A, level = id + 3;
    if (id < 0) return;
    m_Param[id] = skillId;
    m_Param[level] = skillLevel;
}

void BtlCalcUnitData::SetSkillLevel(int32_t kind, int32_t level) {
    switch (kind) {
        case eSkillKind::OUGI:
            m_Param[OUGI_LEVEL] = level;
            break;
        case eSkillKind::HEAT:
            m_Param[HEAT_ACTION_A_LEVEL] = level;
            break;
        case eSkillKind::HEAT_B:
            m_Param[HEAT_ACTION_B_LEVEL] = level;
            break;
        case eSkillKind::SKILL_ATTACK:
            m_Param[SKILL_ATTACK_LEVEL] = level;
            break;
        case eSkillKind::LEADER:
            // One level serves all three leader skills. Kinds without a case here change nothing.
            for (int32_t i = 0; i < 3; i++) m_Param[LEADER_SKILL_A_LEVEL + i] = level;
            break;
        default:
            break;
    }
}

void BtlCalcUnitData::SetAbilityId(int32_t abilityNo, int32_t abilityId, int32_t abilityLevel) {
    // abilityNo runs from 0 to 4; 2 reaches ABILITY_C_ID and ABILITY_C_LEVEL. A 5 would already
    // land in the first level item.
    m_Param[ABILITY_A_ID + abilityNo] = abilityId;
    m_Param[ABILITY_A_LEVEL + abilityNo] = abilityLevel;
}

const BtlAbilityRecord* BtlCalcUnitData::GetAbilityMasterParam(int32_t abilityNo) const {
    return m_CalcMain->m_Rules.m_Ability.Get(m_Param[ABILITY_A_ID + abilityNo]);
}

void BtlCalcUnitData::SetUnitAbilityLevel(int32_t level1, int32_t level2, int32_t level3, int32_t level4,
                                          int32_t level5) {
    int32_t abilityNo = 0;
    for (int32_t level : {level1, level2, level3, level4, level5}) SetAbilityLevel(abilityNo++, level);
    // The power is worked out from these five levels among others, so it has to follow them.
    // SetAbilityLevel and SetAbilityId alone leave the old power in place.
    UpdateBattlePower();
}

// Types count from 1, so type 1 asks for bit 0 and type 3 for bit 2. Attack types below count from
// 0 and are not shifted.
bool BtlCalcUnitData::CheckType(int32_t triggerValue) const { return IsInMask(m_Param[TYPE] - 1, triggerValue); }

bool BtlCalcUnitData::CheckAttackType(int32_t triggerValue) const { return IsInMask(m_Param[ATK_TYPE], triggerValue); }

void BtlCalcUnitData::SetEquipData(int32_t equip1Id, int32_t equip2Id, int32_t equip3Id, int32_t equip1Lvl,
                                   int32_t equip2Lvl, int32_t equip3Lvl, int32_t ability1Lvl, int32_t ability2Lvl,
                                   int32_t ability3Lvl) {
    const int32_t ids[] = {equip1Id, equip2Id, equip3Id}, levels[] = {equip1Lvl, equip2Lvl, equip3Lvl},
                  abilityLevels[] = {ability1Lvl, ability2Lvl, ability3Lvl};
    for (int32_t i = 0; i < 3; i++) {
        m_Param[EQUIP_A_ID + i] = ids[i];
        m_Param[EQUIP_A_LEVEL + i] = levels[i];
        // SetEquipEffect fills this id from the equipment's record later; only the ability's level
        // comes from the caller.
        m_Param[ABILITY_EQUIP_A_ID + i] = 0;
        m_Param[ABILITY_EQUIP_A_LEVEL + i] = abilityLevels[i];
    }
}

void BtlCalcUnitData::SetEquipPotentialAbilityData(const std::array<int32_t, 9>& abilityIds) {
    std::copy(abilityIds.begin(), abilityIds.end(), m_Param.begin() + WEAPON_POTENTIAL_A_ID);
}

void BtlCalcUnitData::SetSupportCharaParamData(int32_t supChara1Id, int32_t supChara2Id, int32_t supChara3Id,
                                               int32_t supChara4Id, int32_t hp, int32_t atk, int32_t def) {
    // The list follows the order of the items, stats first and ids after, and not the order of the
    // arguments. SetUnitData adds the three stats, so they must be stored before it runs.
    int32_t item = SUP_CHARA_PARAM_HP;
    for (int32_t value : {hp, atk, def, supChara1Id, supChara2Id, supChara3Id, supChara4Id}) m_Param[item++] = value;
}

int32_t BtlCalcUnitData::GetSpineNo() const { return m_SpineId >= 1 ? m_SpineId : m_Chara ? m_Chara->m_SpineNo : 0; }

void BtlCalcUnitData::UpdateBattlePower() {
    m_BattlePower = 0;
    // Without a record or a power function in the rules the power stays 0.
    if (!m_Chara || !m_CalcMain->m_Rules.m_GetBattlePower) return;
    m_BattlePower = m_CalcMain->m_Rules.m_GetBattlePower(
        *m_Chara, {m_Param[LEVEL], m_Param[AWAKE_NUM], m_Param[LIMIT_BREAK_NUM], m_Param[HEAT_ACTION_A_LEVEL],
                   m_Param[SKILL_ATTACK_LEVEL], m_Param[ABILITY_A_LEVEL], m_Param[ABILITY_B_LEVEL],
                   m_Param[ABILITY_C_LEVEL], m_Param[ABILITY_D_LEVEL], m_Param[ABILITY_E_LEVEL]});
}

int32_t BtlCalcUnitData::GetHeatActionSkillId(bool powerUp) const {
    // An enemy's table wins, and powerUp then has no effect: the row is chosen by
    // m_EnemyHeatActionType.
    if (m_EnemyHeatParam) return (*m_EnemyHeatParam)[m_EnemyHeatActionType][eEnemyHeatActionParam::SKILL_ID];
    return m_Param[powerUp ? HEAT_ACTION_B_ID : HEAT_ACTION_A_ID];
}

int32_t BtlCalcUnitData::GetHeatActionSkillLevel(bool powerUp) const {
    if (m_EnemyHeatParam) return (*m_EnemyHeatParam)[m_EnemyHeatActionType][eEnemyHeatActionParam::SKILL_LEVEL];
    return m_Param[powerUp ? HEAT_ACTION_B_LEVEL : HEAT_ACTION_A_LEVEL];
}

int32_t BtlCalcUnitData::GetHeatActionSkillId2(bool powerUp) const {
    // Reads the row kept by SetEnemyHeatActionTypeKeep, so a later change of type does not alter
    // the answer. Units without a table have nothing kept and get the usual skill.
    if (m_EnemyHeatParam) return (*m_EnemyHeatParam)[m_EnemyHeatActionKeepType][eEnemyHeatActionParam::SKILL_ID];
    return GetHeatActionSkillId(powerUp);
}

int32_t BtlCalcUnitData::GetHeatActionSkillLevel2(bool powerUp) const {
    if (m_EnemyHeatParam) return (*m_EnemyHeatParam)[m_EnemyHeatActionKeepType][eEnemyHeatActionParam::SKILL_LEVEL];
    return GetHeatActionSkillLevel(powerUp);
}

void BtlCalcUnitData::GetHeatActionTiming(float& sec1, float& sec2) const {
    // Units without an enemy table get 0 for both times.
    sec1 = sec2 = 0;
    if (!m_EnemyHeatParam) return;
    const auto& row = (*m_EnemyHeatParam)[m_EnemyHeatActionType];
    sec1 = static_cast<float>(row[eEnemyHeatActionParam::ACT_TIMING1]);
    sec2 = static_cast<float>(row[eEnemyHeatActionParam::ACT_TIMING2]);
}
