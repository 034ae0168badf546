// How a unit's data come from the master data, and the bonuses from outside its character.
#include "battle/core/BtlCalcBattleMain.h"

using Chara = BtlCharaRecord;

// Fills the slot in an order that matters: record and level, columns and grown stats, support
// stats, lost HP, special HP of raids and circling events, battle power, heat table, and then the
// outside bonuses. The start HP is reported at the end, when nothing changes it any more. Flags
// and corrections from an earlier use of the slot are reset on the way.
void BtlCalcUnitData::SetUnitData(int32_t type, int64_t dbId, int32_t dataId, int32_t level, int32_t awake,
                                  int32_t limit, int32_t hpAdd, int32_t hpNow, const std::string& name,
                                  int32_t damageAdd, bool) {
    const auto& rules = m_CalcMain->m_Rules;
    auto& battle = *m_CalcMain->m_BattleMain;
    const auto& setting = *battle.m_Setting;
    bool enemySide = m_TeamNo == eTeamNo::ENEMY;
    bool circling = m_CalcMain->m_CirclingEvent && enemySide;
    bool gvg = m_CalcMain->IsBattleKind({eBattleKind::GVG});

    // Cleared before the early returns, so an emptied slot does not keep the power of its last
    // unit.
    m_BattlePower = 0;
    if (dataId < 0) return SetClear();
    const BtlCharaRecord* chara =
        type == eCharaMasterType::NORMAL ? rules.m_Chara.GetOrNull(dataId) : rules.m_Enemy.Get(dataId);
    if (type == eCharaMasterType::NORMAL) m_CharaTrait = rules.GetCharaTraitFromCharaIdOrNull(dataId);
    // Stored before the null test, so an id without a record also drops the record of the unit
    // that was here.
    m_Chara = chara;
    m_CharaMasterType = type;
    if (!chara) return SetClear();

    m_BossFg = false;
    m_DbId = dbId;
    m_Param[DATA_ID] = dataId;
    m_Param[LEVEL] = level;
    // Must come before the first use of stat below, which reads the level from m_Param; otherwise
    // the stats would be those of the lower level.
    if (circling) AddCount(m_Param[LEVEL], setting.m_CirclingEnemyLevel);
    m_Param[AWAKE_NUM] = awake;
    m_Param[LIMIT_BREAK_NUM] = limit;
    // Grows a column by level, awakening and limit break through the rules' function, or takes the
    // plain column when the rules have none.
    auto stat = [&](int32_t item) {
        return rules.m_GetParamAddLevel ? rules.m_GetParamAddLevel(*chara, item, m_Param[LEVEL], awake, limit)
                                        : chara->GetParam(item);
    };
    m_Param[GENDER] = chara->GetParam(Chara::GENDER);
    m_Param[TYPE] = chara->GetParam(Chara::TYPE);
    m_Param[ATK_TYPE] = chara->GetParam(Chara::ATK_TYPE);
    m_Param[COMBO] = chara->GetParam(Chara::COMBO);
    m_CharaName = name.empty() ? chara->m_CardName : name;
    m_VoiceBuffNo = -1;

    m_SVHp = hpAdd;
    AddCount(m_SVHp, stat(Chara::HP));
    m_SVAttack = stat(Chara::ATTACK);
    m_SVDefense = stat(Chara::DEFENSE);
    m_SVSpeed = stat(Chara::ACT_GAUGE_SPEED);
    m_Param[BREAK_GAUGE] = stat(Chara::BREAK_GAUGE);
    // Pairs of item and column. Ability ids and levels alternate in the record: ability A has its
    // id in column 28 and its level in 29, ability B in 30 and 31.
    static constexpr int32_t ids[][2] = {
        {OUGI_ID, Chara::OUGI_ID},
        {HEAT_ACTION_A_ID, Chara::HEAT_ACTION_ID},
        {HEAT_ACTION_B_ID, Chara::HEAT_ACTION_B_ID},
        {SKILL_ATTACK_ID, Chara::SKILL_ATTACK_ID},
        {LEADER_SKILL_A_ID, Chara::LEADER_SKILL_ID},
        {ABILITY_A_ID, 28},
        {ABILITY_B_ID, 30},
        {ABILITY_C_ID, 32},
        {ABILITY_D_ID, 34},
        {ABILITY_E_ID, 36},
    };
    for (auto [item, column] : ids) m_Param[item] = stat(column);
    // No column fills these six here. The -1 stands for no skill until SetSkillId sets one.
    for (int32_t item : {PVP_BOSS_SKILL_ID_A, PVP_BOSS_SKILL_ID_B, PVP_BOSS_SKILL_ID_C, OUGI_2_ID, LEADER_SKILL_B_ID,
                         LEADER_SKILL_C_ID})
        m_Param[item] = -1;
    int32_t startMin = stat(Chara::ACT_GAUGE_START_PER_S), startMax = stat(Chara::ACT_GAUGE_START_PER_L);
    // The starting gauge is drawn between the two columns. The draw comes after the returns for
    // empty slots, so those make none.
    m_Param[ACT_GAUGE_START_PER] = battle.GetRandRange(startMin, startMax);
    // A unit that learned another character's skill takes that character's break gauge, grown with
    // its own level, awakening and limit break. If the character has no record, the unit's own
    // gauge from above stays.
    if (const auto* learn = m_LearnSkillCharaId >= 1 ? rules.m_Chara.GetOrNull(m_LearnSkillCharaId) : nullptr)
        m_Param[BREAK_GAUGE] = rules.m_GetParamAddLevel
                                   ? rules.m_GetParamAddLevel(*learn, Chara::BREAK_GAUGE, m_Param[LEVEL], awake, limit)
                                   : learn->GetParam(Chara::BREAK_GAUGE);
    static constexpr int32_t levels[][2] = {
        {OUGI_LEVEL, Chara::OUGI_LEVEL},
        {OUGI_2_LEVEL, Chara::OUGI_2_LEVEL},
        {HEAT_ACTION_A_LEVEL, Chara::HEAT_ACTION_LEVEL},
        {HEAT_ACTION_B_LEVEL, Chara::HEAT_ACTION_B_LEVEL},
        {SKILL_ATTACK_LEVEL, Chara::SKILL_ATTACK_LEVEL},
        {LEADER_SKILL_A_LEVEL, Chara::LEADER_SKILL_LEVEL},
        {LEADER_SKILL_B_LEVEL, Chara::LEADER_SKILL_B_LEVEL},
        {LEADER_SKILL_C_LEVEL, Chara::LEADER_SKILL_C_LEVEL},
        {ABILITY_A_LEVEL, 29},
        {ABILITY_B_LEVEL, 31},
        {ABILITY_C_LEVEL, 33},
        {ABILITY_D_LEVEL, 35},
        {ABILITY_E_LEVEL, 37},
    };
    for (auto [item, column] : levels) m_Param[item] = stat(column);

    // A usable level in advance; SetSkillId replaces it together with the id.
    for (int32_t i = 0; i < 3; i++) m_Param[PVP_BOSS_SKILL_LEVEL_A + i] = 1;
    for (int32_t item : {ATTACK_CORRECTION, DEFENSE_CORRECTION, SPEED_CORRECTION, HP_CORRECTION}) m_Param[item] = 0;
    m_AccuracyPer = 0;
    m_HpMinus = 0;
    // Back to the record's spine, so SetUnitSpineId has to be called after this method.
    m_SpineId = -1;
    // The argument is a percentage: 25 gives 1.25 and 0 gives 1.0.
    m_DamageAdd = static_cast<float>(damageAdd) * 0.01f + 1.0f;
    m_Param[TAKEN_DAMAGE] = m_Param[TAKEN_DAMAGE_SELF] = 0;

    // Support stats go in before the bonuses, so percentages from equipment and guild are counted
    // on them too.
    AddCount(m_SVAttack, m_Param[SUP_CHARA_PARAM_ATK]);
    AddCount(m_SVDefense, m_Param[SUP_CHARA_PARAM_DEF]);
    AddCount(m_SVHp, m_Param[SUP_CHARA_PARAM_HP]);

    if (gvg) {
        int32_t atk = 0, def = 0, sp = 0, hp = 0;
        // In GVG the HP bonuses are settled here, before the lost HP is worked out, so that hpNow
        // is measured against the full maximum. AddBonusEffects leaves HP out for GVG, or it would
        // count twice.
        SetEquipEffect(atk, def, sp, hp);
        AddCount(m_SVHp, hp);
        // The bonus methods add to their arguments, so the equipment's amounts must be cleared
        // before percentages are gathered. Only hp is used here; the other three are worked out
        // again in AddBonusEffects.
        atk = def = sp = hp = 0;
        SetGuildRankEffect(atk, def, sp, hp);
        // With 1000 HP, 200 from equipment and a guild bonus of 5 percent, this is (5 + 100) *
        // 1200 / 100 = 1260 before the half is added for rounding.
        m_SVHp = ToInt((static_cast<float>(hp) + 100.0f) * static_cast<float>(m_SVHp) / 100.0f + 0.5f);
        m_HpMinus = hpNow >= 0 ? m_SVHp - hpNow : 0;
    } else if (m_SVHp < hpNow) {
        // A current HP above the computed maximum lifts the maximum to it, and nothing counts as
        // lost: 1000 with hpNow 1200 becomes 1200.
        m_SVHp = hpNow;
    } else if (hpNow >= 0) {
        // 1000 with hpNow 700 stores a loss of 300. The loss stays fixed when later bonuses raise
        // the maximum, so the current HP rises with it. An hpNow of -1 skips this and leaves the
        // loss at 0.
        m_HpMinus = m_SVHp - hpNow;
    }

    if (m_CalcMain->IsBattleKind({eBattleKind::RAID}) && enemySide && m_SetPosNo == m_CalcMain->m_RaidBossUnitPos) {
        // The raid boss takes its HP from the raid's 64-bit values instead of its record. They are
        // clamped to what the field can hold, and the start HP to the maximum, so the loss lies
        // between 0 and the maximum: 1000 with a start of 400 gives 600.
        m_SVHp = static_cast<int32_t>(std::clamp<int64_t>(m_CalcMain->m_RaidBossMaxHp, 0, INT32_MAX));
        m_HpMinus = m_SVHp - static_cast<int32_t>(std::clamp<int64_t>(m_CalcMain->m_RaidBossStartHp, 0, m_SVHp));
    }
    // A percentage that only raises: 150 turns 1000 into 1500, while 100 or less changes nothing.
    if (circling && setting.m_CirclingEnemyHp > 100) m_SVHp = MulDiv(m_SVHp, setting.m_CirclingEnemyHp, 100);
    UpdateBattlePower();

    // Dropped first, so a normal character placed in a slot that held an enemy goes back to the
    // heat actions in m_Param.
    m_EnemyHeatParam.reset();
    m_EnemyHeatActionType = m_EnemyHeatActionKeepType = eEnemyHeatActionType::PARAM_A;
    // Comes before the bonuses because the displayed level is taken from m_SVHp, which they would
    // change.
    if (type == eCharaMasterType::ENEMY) FillEnemyHeatParam();

    // A unit with no HP left gets no bonuses. As the loss is fixed, 200 more HP on a unit with
    // 1000 of 1000 lost would bring it back with 200. A forced tutorial step also leaves the stats
    // plain.
    if (m_CalcMain->m_View.GetTutoForced() <= 0 && m_SVHp - m_HpMinus >= 1) AddBonusEffects();

    // The GvG boss borrows only name, gender and types from the character; stats and skills stay
    // those of dataId. As this follows the bonuses, type conditions of equipment were tested
    // against the types of dataId.
    if (m_CalcMain->m_GvGBossBattleFg && enemySide && m_SetPosNo == 0 && m_CalcMain->m_GvGBossCharaId >= 1) {
        const auto* boss = rules.m_Chara.GetOrNull(m_CalcMain->m_GvGBossCharaId);
        if (!boss) return SetClear();
        m_CharaName = boss->m_CardName;
        m_Param[GENDER] = boss->GetParam(Chara::GENDER);
        m_Param[TYPE] = boss->GetParam(Chara::TYPE);
        m_Param[ATK_TYPE] = boss->GetParam(Chara::ATK_TYPE);
    }
    // Reports the HP left after all bonuses. The returns above leave without a report.
    m_CalcMain->SetResultUnitStartData(m_TeamNo, m_SetPosNo, m_DbId, m_SVHp - m_HpMinus);
}

void BtlCalcUnitData::FillEnemyHeatParam() {
    // Makes a new table, and the loops then fill all its cells through HEAT_COLUMNS, which gives
    // the record's column for a row and item. m_Chara must be set.
    auto& table = m_EnemyHeatParam.emplace();
    for (int32_t row = 0; row < eEnemyHeatActionType::NUM; row++)
        for (int32_t item = 0; item < eEnemyHeatActionParam::NUM; item++)
            table[row][item] = m_Chara->GetParam(Chara::HEAT_COLUMNS[row][item]);
    m_EnemyHeatFirstTiming = m_Chara->GetParam(Chara::HEAT_ACTION_FIRST_TIMING);
    bool circling = m_CalcMain->m_CirclingEvent && m_TeamNo == eTeamNo::ENEMY;
    bool hasWave = m_WaveNo >= 1 && m_WaveNo <= WAVE_NUM;  // the player's row belongs to no wave
    // In a normal wave the hundreds digit of the HP shifts the wave's base level by 0 to 3: 12780
    // HP has the digit 7, and 7 / 3 adds 2. Circling events show the real level, already raised.
    // The wave test also keeps the index within the array.
    m_EnemyDispLevel =
        circling || !hasWave ? m_Param[LEVEL] : m_CalcMain->m_WaveEnemyBaseLavel[m_WaveNo - 1] + m_SVHp / 100 % 10 / 3;
}

void BtlCalcUnitData::AddBonusEffects() {
    bool gvg = m_CalcMain->IsBattleKind({eBattleKind::GVG});
    int32_t atk = 0, def = 0, sp = 0, hp = 0, acc = 0;
    // Flat amounts first, percentages second, so the percentages below also raise what the
    // equipment gave.
    SetEquipEffect(atk, def, sp, hp);
    AddCount(m_SVAttack, atk);
    AddCount(m_SVDefense, def);
    AddCount(m_SVSpeed, sp);
    if (!gvg) AddCount(m_SVHp, hp);

    // The variables change their meaning from amounts to percentages here, so the amounts must not
    // be carried over.
    atk = def = sp = hp = 0;
    SetOugiEffect(atk, def, sp, hp, acc);
    SetGvGStyleEffect(atk, def, sp, hp);
    SetGuildRankEffect(atk, def, sp, hp);
    // SetUnitData has already put the guild's HP percentage into the GVG maximum.
    if (gvg) hp = 0;
    // The percentages are summed and applied once: 1000 attack with 20 and 5 gains 250 and becomes
    // 1250, not 1000 * 1.2 * 1.05 = 1260.
    AddCount(m_SVAttack, MulDiv(m_SVAttack, atk, 100));
    AddCount(m_SVDefense, MulDiv(m_SVDefense, def, 100));
    AddCount(m_SVSpeed, MulDiv(m_SVSpeed, sp, 100));
    AddCount(m_SVHp, MulDiv(m_SVHp, hp, 100));
    m_AccuracyPer += acc;
}

void BtlCalcUnitData::SetEquipEffect(int32_t& atkAdd, int32_t& defAdd, int32_t& spAdd, int32_t& hpAdd) {
    // The arguments stay as they came, and the ability ids of the equipment are not filled in
    // either.
    if (m_CalcMain->m_DisableAddParamEffect) return;
    const auto& rules = m_CalcMain->m_Rules;
    // Four kinds in a row raise attack, defence, speed and HP.
    auto add = [&](int32_t kind, int32_t first, int32_t amount) {
        if (kind == first) AddCount(atkAdd, amount);
        if (kind == first + 1) AddCount(defAdd, amount);
        if (kind == first + 2) AddCount(spAdd, amount);
        if (kind == first + 3) AddCount(hpAdd, amount);
    };
    auto addAbility = [&](const BtlAbilityRecord& ability, int32_t level) {
        // An ability counts here only if its effect is one of the four flat kinds; other kinds
        // fall through add without a trace.
        for (auto [type, value] : {std::pair{BtlAbilityRecord::EFF_A_TYPE, BtlAbilityRecord::EFF_A_VALUE_LV1},
                                   std::pair{BtlAbilityRecord::EFF_B_TYPE, BtlAbilityRecord::EFF_B_VALUE_LV1}})
            add(ability.GetParam(type), eSkillEffType::PARAM_ATTACK_ADD_ABI, ability.GetParamAddLevel(value, level));
    };
    // In the order of the PARAM_..._PER kinds, which index it. The values are those from before
    // this call's bonuses, so two items of 10 percent on 2000 attack give 200 each and do not
    // build on one another.
    const int32_t stats[] = {m_SVAttack, m_SVDefense, m_SVSpeed, m_SVHp};
    for (int32_t slot = 0; slot < 3; slot++) {
        // An empty slot is passed over whole, with its ability and its three potentials.
        if (m_Param[EQUIP_A_ID + slot] < 1) continue;
        const auto* equip = rules.m_Equip.GetOrNull(m_Param[EQUIP_A_ID + slot]);
        if (!equip) continue;
        for (auto [type, value] : {std::pair{BtlEquipRecord::EFF_A_TYPE, BtlEquipRecord::EFF_A_VALUE_LV1},
                                   std::pair{BtlEquipRecord::EFF_B_TYPE, BtlEquipRecord::EFF_B_VALUE_LV1}}) {
            int32_t kind = equip->GetParam(type);
            int32_t amount = equip->GetParamAddLevel(value, m_Param[EQUIP_A_LEVEL + slot]);
            add(kind, eSkillEffType::PARAM_ATTACK_ADD, amount);
            // Turns a percentage into a flat amount of the matching stat: 10 percent of 2000
            // attack adds 200 to atkAdd.
            if (kind >= eSkillEffType::PARAM_ATTACK_PER && kind <= eSkillEffType::PARAM_HP_PER)
                add(kind, eSkillEffType::PARAM_ATTACK_PER,
                    MulDiv(stats[kind - eSkillEffType::PARAM_ATTACK_PER], amount, 100));
        }
        // Stored in m_Param as well, which is why this method is not const.
        int32_t abilityId = m_Param[ABILITY_EQUIP_A_ID + slot] = equip->GetParam(BtlEquipRecord::ABILITY_ID);
        int32_t abilityLevel = m_Param[ABILITY_EQUIP_A_LEVEL + slot];
        const auto* ability = abilityLevel > 0 && abilityId > 0 ? rules.m_Ability.GetOrNull(abilityId) : nullptr;
        if (ability) {
            int32_t trigger = ability->GetParam(BtlAbilityRecord::TRIGGER_TYPE);
            int32_t value = ability->GetParam(BtlAbilityRecord::TRIGGER_VALUE);
            // Only the unit's own type and attack type are tested here; an ability with any other
            // trigger is added without a condition.
            if (trigger == eTriggerType::MYSELF_TYPE       ? CheckType(value)
                : trigger == eTriggerType::MYSELF_ATK_TYPE ? CheckAttackType(value)
                                                           : true)
                addAbility(*ability, abilityLevel);
        }
        for (int32_t i = 0; i < 3; i++) {
            // Slot 1 with i = 2 is offset 5, ARMOR_POTENTIAL_C_ID. Potentials count at level 1 and
            // without a trigger test.
            int32_t id = m_Param[WEAPON_POTENTIAL_A_ID + slot * 3 + i];
            if (const auto* potential = id > 0 ? rules.m_Ability.GetOrNull(id) : nullptr) addAbility(*potential, 1);
        }
    }
}

// Adds percentages to its arguments from the team's list of ougi. The unnamed argument is HP,
// which no effect here raises.
void BtlCalcUnitData::SetOugiEffect(int32_t& atkAdd, int32_t& defAdd, int32_t& spAdd, int32_t&, int32_t& accAdd) const {
    bool player = m_TeamNo == eTeamNo::PLAYER;
    // The player's side counts as the attacker and the other side as the defender; targets outside
    // these six get nothing.
    auto applies = [&](int32_t target) {
        switch (target) {
            case eOugiEffTarget::MY_PARTY_ALL:
            case eOugiEffTarget::MY_GUILD_ALL:
                return true;
            case eOugiEffTarget::MY_PARTY_ATK:
            case eOugiEffTarget::MY_GUILD_ATK:
                return player;
            case eOugiEffTarget::MY_PARTY_DEF:
            case eOugiEffTarget::MY_GUILD_DEF:
                return !player;
            default:
                return false;
        }
    };
    using Eff = eOugiEffType;
    constexpr int32_t BACKWATER_OUGI_ID = 124;
    for (const auto& [id, level] : m_OwnTeam->m_OugiList) {
        // A negative id ends the list, whereas an entry with a level below 1 or without a record
        // is just skipped.
        if (id < 0) break;
        const auto* ougi = level >= 1 ? m_CalcMain->m_Rules.m_Ougi.GetOrNull(id) : nullptr;
        if (!ougi) continue;
        // One fixed value serves both effects and does not grow with the level.
        int32_t fix = ougi->GetParam(BtlOugiRecord::EFFECT_VALUE_FIX);
        // An ougi has two effects, each with a type, a target and a value of its own; one may
        // apply while the other does not.
        for (int32_t i = 0; i < 2; i++) {
            int32_t kind = ougi->GetParam(i ? BtlOugiRecord::EFFECT2_TYPE : BtlOugiRecord::EFFECT_TYPE);
            int32_t value = i ? ougi->GetParam2AddLevel(level) : ougi->GetParamAddLevel(level);
            // The attack bonus of a raid does not ask whom it is for.
            if (kind != Eff::KACHIKOMI_ATK &&
                !applies(ougi->GetParam(i ? BtlOugiRecord::EFFECT2_TARGET : BtlOugiRecord::EFFECT_TARGET)))
                continue;
            switch (kind) {
                case Eff::BTL_PARAM_ATK:
                    atkAdd += value;
                    // This one id gets a further amount, asked for by side, on top of its own
                    // value.
                    if (id == BACKWATER_OUGI_ID) atkAdd += m_CalcMain->GetGvGBackwaterFormationValue(player);
                    break;
                case Eff::BTL_PARAM_DEF:
                    defAdd += value;
                    break;
                case Eff::KACHIKOMI_ATK:
                    atkAdd += value;
                    break;
                case Eff::BTL_PARAM_ATK_DEF:
                    atkAdd += value, defAdd += value;
                    break;
                case Eff::BTL_PARAM_ATK_DEF_SPD:
                    atkAdd += value, defAdd += value, spAdd += value;
                    break;
                // The kinds from here to BTL_PARAM_ATK_DEF2 take the fixed value instead of the
                // one grown by level.
                case Eff::BTL_PARAM_ATK2:
                    atkAdd += fix;
                    break;
                case Eff::BTL_PARAM_DEF2:
                case Eff::GUILD_DEF_COMBO_UP:
                    defAdd += fix;
                    break;
                case Eff::BTL_PARAM_ATK_DEF2:
                    atkAdd += fix, defAdd += fix;
                    break;
                case Eff::ACCURACY_UP:
                    accAdd += value;
                    break;
                case Eff::BTL_PARAM_DEF_DOWN:
                    // Can take the sum below zero: 10 from one ougi and 15 down from another leave
                    // -5 percent, which lowers the defence in AddBonusEffects.
                    defAdd -= value;
                    break;
                default:
                    break;
            }
        }
    }
}

void BtlCalcUnitData::SetGvGStyleEffect(int32_t& atkAdd, int32_t&, int32_t&, int32_t&) const {
    int32_t style = m_OwnTeam->m_GvGStyle;
    // Styles count from 1 and their values lie in a row, so style 1 reads the entry of style A.
    // Style 0 and the enemy's side get nothing.
    if (m_TeamNo == eTeamNo::PLAYER && style >= 1)
        atkAdd += m_CalcMain->GetBtlOtherDataList(BtlOtherData::GVG_STYLE_A_ATK_BUFF_ATK_PER - 1 + style);
}

// Adds up the bonuses of all ranks from 1 to the team's own: rank 3 takes one row each of ranks 1,
// 2 and 3 where the list has them. The unnamed argument is speed, which ranks do not raise.
void BtlCalcUnitData::SetGuildRankEffect(int32_t& atkAdd, int32_t& defAdd, int32_t&, int32_t& hpAdd) const {
    if (m_CalcMain->m_DisableAddParamEffect) return;
    using Rank = BtlRules::eGuildRankData;
    std::set<int32_t> seen;  // the first row of a rank counts
    for (const auto& row : m_CalcMain->m_Rules.m_GuildRankDataList) {
        // The insert comes last, so only ranks within reach are remembered. A first row uses up
        // its rank even when its effect type is none of the three below.
        if (row[Rank::RANK] < 1 || row[Rank::RANK] > m_OwnTeam->m_GuildRank || !seen.insert(row[Rank::RANK]).second)
            continue;
        if (row[Rank::EFFECT_TYPE] == 1) AddCount(hpAdd, row[Rank::EFFECT_VALUE]);
        if (row[Rank::EFFECT_TYPE] == 2) AddCount(atkAdd, row[Rank::EFFECT_VALUE]);
        if (row[Rank::EFFECT_TYPE] == 3) AddCount(defAdd, row[Rank::EFFECT_VALUE]);
    }
}
