#include "battle/core/BtlCalcUnitSkill.h"

#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlEvents.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using Skill = BtlSkillRecord;

BtlCalcUnitSkill::BtlCalcUnitSkill(BtlCalcUnitMain& unitMain)
    : m_CalcMain(unitMain.m_CalcMain), m_UnitMain(&unitMain), m_SkillEfSet(EFF_KEY_NUM) {
    for (auto& list : m_RandTarList) list.fill({-1, 0, 0});
}

void BtlCalcUnitSkill::InitTeamMain() { m_TeamMain = {m_UnitMain->m_TeamMain, &m_UnitMain->m_TeamMain->OpTeam()}; }

BtlCalcUnitMain& BtlCalcUnitSkill::GetUnit(int32_t team, int32_t pos) const {
    return *m_TeamMain[team]->m_UnitMain[pos];
}

// --- The record table

void BtlCalcUnitSkill::SetSkillEffDataClear() {
    for (const auto& kept : m_SkillEfData) m_SkillEfSet[kept.key] = 0;
    m_SkillEfData.clear();
}

void BtlCalcUnitSkill::SetSkillEfSet(int32_t team, int32_t pos, int32_t effect, int32_t same, int32_t value) {
    GetSkillEfDataSet(team, pos, effect, same);
    int32_t& count = m_SkillEfSet[Key(team, pos, effect, same)];
    count = value >= 0 ? value : count - value;
}

BtlCalcUnitSkill::Record& BtlCalcUnitSkill::GetSkillEfDataSet(int32_t team, int32_t pos, int32_t effect, int32_t same) {
    int32_t key = Key(team, pos, effect, same);
    auto place = std::lower_bound(m_SkillEfData.begin(), m_SkillEfData.end(), key,
                                  [](const Kept& kept, int32_t wanted) { return kept.key < wanted; });
    if (place == m_SkillEfData.end() || place->key != key)
        place = m_SkillEfData.insert(place, {key, std::make_unique<Record>()});
    return *place->record;
}

BtlCalcUnitSkill::Record& BtlCalcUnitSkill::GetSkillEfDataSetFree(int32_t team, int32_t pos, int32_t effect,
                                                                  int32_t& same) {
    same = 0;
    while (same < SKILL_EFF_SAME_MAX - 1 && GetSkillEfSet(team, pos, effect, same) != 0) same++;
    return GetSkillEfDataSet(team, pos, effect, same);
}

bool BtlCalcUnitSkill::NextSkillEf(RecordPlace& place) const {
    auto next = std::upper_bound(m_SkillEfData.begin(), m_SkillEfData.end(),
                                 Key(place.team, place.pos, place.effect, place.same),
                                 [](int32_t key, const Kept& kept) { return key < kept.key; });
    while (next != m_SkillEfData.end() && m_SkillEfSet[next->key] <= 0) ++next;
    if (next == m_SkillEfData.end()) return false;
    int32_t key = next->key;
    place.same = key % SKILL_EFF_SAME_MAX, key /= SKILL_EFF_SAME_MAX;
    place.effect = key % eSkillEffItem::NUM, key /= eSkillEffItem::NUM;
    place.pos = key % UNIT_NUM;
    place.team = key / UNIT_NUM;
    return true;
}

// --- Target pre-selection

void BtlCalcUnitSkill::GetSkillTargetUnitList(int32_t skillId, int32_t actionType) {
    constexpr int32_t ROW_NUM = Skill::EFF_ROW_NUM;
    const auto& skill = *m_CalcMain->m_Rules.m_Skill.Get(skillId);
    auto& battle = *m_UnitMain->m_BattleMain;
    for (auto& list : m_RandTarList) list.fill({-1, 0, 0});
    InitTeamMain();

    // How many targets a row takes over from an earlier row's query.
    int32_t share[ROW_NUM][ROW_NUM] = {}, shareMax = 0;
    for (int32_t row = 1; row < ROW_NUM; row++)
        for (int32_t from = 0; from < row; from++) {
            int32_t target = skill.GetEff(from, Skill::TARGET_TYPE);
            if (skill.GetEff(row, Skill::TYPE) == 0 || skill.GetEff(row, Skill::TARGET_TYPE) != target ||
                skill.GetEff(row, Skill::TARGET_VALUE) != skill.GetEff(from, Skill::TARGET_VALUE))
                continue;
            bool one = target == eSkillTarget::ALLY_MEMBER || target == eSkillTarget::ENEMY_MEMBER;
            share[row][from] = one ? 1 : skill.GetEff(row, Skill::TARGET_MAX);
            shareMax = std::max(shareMax, share[row][from]);
        }

    for (int32_t row = 0; row < ROW_NUM; row++) {
        int32_t type = skill.GetEff(row, Skill::TYPE), target = skill.GetEff(row, Skill::TARGET_TYPE);
        if (row > 0 && type == 0) continue;
        if (std::any_of(share[row], share[row] + row, [](int32_t num) { return num > 0; })) continue;
        int32_t num = skill.GetEff(row, Skill::TARGET_MAX);
        if (BtlCalcSkillData::GetFromSkillTargetToTargetNum(target) == 0) {
            num = 1;
        } else if (num == 0) {
            int32_t team = BtlCalcSkillData::GetFromSkillTargetToTeamNo(target);
            if (team != 1) num += m_TeamMain[0]->m_AliveUnitNum;
            if (team != 0) num += m_TeamMain[1]->m_AliveUnitNum;
        }

        bool attributeSkill = skillId == m_CalcMain->GetBtlOtherDataList(BtlOtherData::ATK_ATTRIBUTE_SKILL_ID);
        if (skill.GetParam(Skill::USE_TYPE) != eSkillUseType::BTL_ABILITY && skillId < 10000 &&
            (m_UnitMain->GetBuffEffectList(CONFUSION) || m_UnitMain->GetBuffEffectList(BUFF_CONFUSION)))
            target = eSkillTarget::ALL_RANDOM;
        if ((actionType == eActionType::ATTRIBUTE || actionType == eActionType::FASCINATION_SKILL_ATTACK) &&
            attributeSkill && m_UnitMain->ChkAbnormalStateCheck(eAbnormalStateType::FASCINATION))
            target = eSkillTarget::ALLY_MEMBER;
        if (actionType == eActionType::DRUNK_HEAT_TO_NORMAL_ATTACK && attributeSkill &&
            m_UnitMain->ChkSpeciallEffStateCheck(eSpecialEffectType::DRUNK))
            target = eSkillTarget::ALL_RANDOM;

        int32_t wanted = std::clamp(std::max(num, shareMax), 0, SKILL_RAND_TARGET_MAX);
        int32_t gender = type == eSkillEffType::BUFF_FASCINATION ? skill.GetEff(row, Skill::VALUE_FIX) : 0;
        BtlCalcBattleMain::TargetAnswer answer;
        battle.GetSkillTarUnitList(answer, m_UnitMain->m_TeamNo, m_UnitMain->m_SetPosNo, target,
                                   skill.GetEff(row, Skill::TARGET_VALUE), wanted, gender);
        for (int32_t order = 0; order < wanted; order++)
            for (int32_t team = 0; team < TEAM_NUM; team++)
                for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
                    int32_t picks = answer[m_TeamMain[team]->m_TeamNo][pos];
                    if (picks <= 0 || (picks >> order & 1) == 0) continue;
                    RandTar entry{team, pos, order};
                    if (order < num) m_RandTarList[row][order] = entry;
                    for (int32_t later = row + 1; later < ROW_NUM; later++)
                        if (order < share[later][row]) m_RandTarList[later][order] = entry;
                }
    }
}

void BtlCalcUnitSkill::GetSkillTargetUnitListForCounter(int32_t actionType, int32_t targetPos) {
    InitTeamMain();
    bool enemy = actionType == eActionType::COUNTER_ENEMY || actionType == eActionType::COUNTER_ENEMY_BY_DEF;
    for (auto& list : m_RandTarList) {
        list.fill({-1, 0, 0});
        if (targetPos >= 0) list[0] = {enemy ? 1 : 0, targetPos, 0};
    }
}

// --- Resolution

void BtlCalcUnitSkill::SetSkillData(int32_t skillId, int32_t skillLevel, int32_t targetPos, bool, int32_t& outTeamNo,
                                    int32_t& outTargetPos, bool chargeFg, int32_t actionType) {
    auto& battle = *m_UnitMain->m_BattleMain;
    outTeamNo = 0;
    outTargetPos = -1;
    if (skillId < 1) return;
    battle.UseSkillUniqId = battle.UseSkillUniqId == INT32_MAX ? 0 : battle.UseSkillUniqId + 1;
    InitTeamMain();
    // Nobody reads these three orders; drawing them is part of the sequence.
    for (int32_t num : {5, 5, 10}) {
        int32_t order[10];
        battle.GetRandListReplay(std::span(order, num));
    }

    m_ParamSkill = m_CalcMain->m_Rules.m_Skill.Get(skillId);
    m_SkillLevel = skillLevel;
    m_TargetPos = targetPos;
    if (m_TargetPos >= 0 && !GetUnit(1, m_TargetPos).m_UnitAliveFg)
        for (int32_t pos = 0; pos < UNIT_NUM; pos++)
            if (GetUnit(1, pos).m_HpNow > 0) {
                m_TargetPos = pos;
                break;
            }

    m_ActiChargeList = chargeFg;
    m_ActiSkillId = skillId;
    ResolveRows(actionType, outTeamNo, outTargetPos);

    m_HpDamageInfo = {};
    takenDamageTargets = {};
    const int32_t useType = m_ParamSkill->GetParam(Skill::USE_TYPE);
    const bool sureHit = m_ParamSkill->GetEff(0, Skill::TYPE) == eSkillEffType::ACCURACY_ATTACK;
    SetHpDamagePerCalc(useType, sureHit, actionType);
    SetHpDamageNumberCalc(useType, sureHit, actionType);
    SetHpDamageBuffNumberCalc();
    SetTakenHpDamage(false, actionType);
    SetHpRecoverCalc();
    SetBuffEffectCalc();
    SetOtherEffectCalc(actionType);
}

// Every row is read twice: for what its type does, and for the damage that it does besides.
void BtlCalcUnitSkill::ResolveRows(int32_t actionType, int32_t& outTeamNo, int32_t& outTargetPos) {
    const auto& skill = *m_ParamSkill;
    const int32_t useType = skill.GetParam(Skill::USE_TYPE), firstType = skill.GetEff(0, Skill::TYPE);
    const bool battleSkill = useType == eSkillUseType::BTL_SKILL_ATTACK || useType == eSkillUseType::BTL_HEAT_ACTION;
    const int32_t group = DrawGroup();
    bool plusCounted = false;
    for (const bool byType : {true, false}) {
        m_ActiInflictPerB = m_ActiInflictPerD = 100;
        for (int32_t row = 0; row < Skill::EFF_ROW_NUM; row++) {
            if (row == 1 && firstType == eSkillEffType::BUFF_ATK_ADD_BUFF) continue;
            const int32_t type = skill.GetEff(row, Skill::TYPE);
            if (row == 0) m_InflictBuffEff = type == eSkillEffType::INFLICT_BUFF;
            if (row == 2) m_InflictBuffEff = type == eSkillEffType::INFLICT_BUFF2;
            m_ActiAttribute = skill.GetEff(row, Skill::ATTRIBUTE);
            m_ActiRestSec = skill.GetLimitTimeLevel(m_SkillLevel, row);
            m_ActiEffFix = skill.GetEff(row, Skill::VALUE_FIX);
            m_ActiEffLevel = skill.GetEffLevel(row, m_SkillLevel);
            if (!IsTriggered(row, group)) continue;

            m_ActiDefCut = m_ActiDamageAbsorption = m_ActiDamageAjust = 0;
            m_ActiValueAddBuf = -1;
            m_PenetrateFg = m_BarrierPenetrateFg = m_ReflectionPenetrateFg = m_ImmortalityPenetrateFg =
                m_CounterPenetrateFg = false;
            int32_t hits = 1;
            if (!(byType ? ReadEffect(row, actionType, hits) : ReadDamage(row))) continue;
            int32_t target = skill.GetEff(row, Skill::TARGET_TYPE);
            if (m_UnitMain->GetBuffEffectList(CONFUSION) || m_UnitMain->GetBuffEffectList(BUFF_CONFUSION))
                target = eSkillTarget::ALL_RANDOM;
            if (m_UnitMain->ChkBuffEffect(BUFF_BARRIER_PENETRATE)) m_BarrierPenetrateFg = true;
            if (m_UnitMain->ChkBuffEffect(BUFF_REFLECTION_PENETRATE)) m_ReflectionPenetrateFg = true;
            if (battleSkill)
                CorrectByBuffs(type, BtlCalcSkillData::GetFromSkillTargetToTeamNo(target), m_ActiEffLevel, m_ActiEffFix,
                               m_ActiRestSec);
            if (battleSkill && !plusCounted && BtlCalcSkillData::GetBuffIdentify(m_ActiEffItem, m_ActiEffLevel) == 1) {
                plusCounted = true;
                AddCount(m_UnitMain->UsePlusBuffNum, 1);
            }
            WriteRecords(row, target, hits, outTeamNo, outTargetPos);
        }
    }
}

// Of the rows in groups one group is drawn by weight; 0: none.
int32_t BtlCalcUnitSkill::DrawGroup() const {
    int32_t weights[5] = {};
    for (int32_t row = 0; row < Skill::EFF_ROW_NUM; row++) {
        int32_t value = m_ParamSkill->GetEff(row, Skill::TRIGGER_VALUE);
        if (m_ParamSkill->GetEff(row, Skill::TRIGGER_TYPE) == eTriggerType::RANDOM_ACTIVATE_BY_RATE && value > 100 &&
            value / 100 <= 4)
            weights[value / 100] += value % 100;
    }
    int32_t draw = m_UnitMain->m_BattleMain->GetRandRangePeplayPercentage();
    for (int32_t group = 1, sum = 0; group <= 4; group++)
        if ((sum += weights[group]) >= draw + 1) return group;
    return 0;
}

// Whether a row happens now. Some triggers also say how strongly.
bool BtlCalcUnitSkill::IsTriggered(int32_t row, int32_t group) {
    int32_t trigger = m_ParamSkill->GetEff(row, Skill::TRIGGER_TYPE),
            value = m_ParamSkill->GetEff(row, Skill::TRIGGER_VALUE);
    bool situation = m_UnitMain->ChkTriggerSituType(m_ParamSkill->GetEff(row, Skill::TRIGGER_SITU_TYPE));
    if (trigger == eTriggerType::RANDOM_ACTIVATE_BY_RATE && situation) return group == 0 || value / 100 == group;
    bool replaced;
    int32_t level;
    if (!m_UnitMain->ChkSkillEffectTrigger(replaced, level, trigger, value, m_ActiEffLevel) || !situation) return false;
    if (replaced) m_ActiEffLevel = level;
    return true;
}

// What a row does by its type, and how often; false: it leaves no record.
bool BtlCalcUnitSkill::ReadEffect(int32_t row, int32_t actionType, int32_t& hits) {
    const int32_t type = m_ParamSkill->GetEff(row, Skill::TYPE), qteData = m_ParamSkill->GetEff(row, Skill::QTE_DATA);
    if (actionType == eActionType::HEAT_ACTION && qteData >= 0) {
        int32_t rate = qteData + MulDiv(m_UnitMain->m_BattleMain->m_QteChargePer2, 100 - qteData, 100);
        if (rate >= 0) m_ActiEffLevel = MulDiv(m_ActiEffLevel, rate, 100);
    }
    const int32_t fix = m_ActiEffFix;
    m_ActiEffItem = BtlCalcSkillData::GetEffItem(type);
    switch (type) {
        case eSkillEffType::HP_DAMAGE_NO_DEF:
            m_ActiDefCut = fix;
            break;
        case eSkillEffType::HP_DRAIN_PER:
        case eSkillEffType::HP_DRAIN_NUMBER:
            m_ActiDamageAbsorption = fix;
            break;
        case eSkillEffType::HP_DAMAGE_MULTI_PER:
        case eSkillEffType::HP_DAMAGE_MULTI_NUMBER:
        case eSkillEffType::QTE_A_DAMAGE_PER:
        case eSkillEffType::QTE_A_DAMAGE_NUMBER:
        case eSkillEffType::HP_DAMAGE_MULTI_PER_BY_DEF:
            hits = fix;
            break;
        case eSkillEffType::DAMAGE_FIN_PER:
            m_ActiDamageAjust = fix;
            break;
        case eSkillEffType::FRIEND_NUM_ATTACK: {
            int32_t alive = 0;
            for (const auto& unit : m_TeamMain[0]->m_UnitMain) alive += unit->m_UnitAliveFg;
            AddCount(m_ActiEffLevel, MulDiv(alive - 1, fix, 1));
            break;
        }
        case eSkillEffType::FRIEND_DEAD_NUM_PARAM_UP:
            m_ActiValueAddBuf = m_TeamMain[0]->m_DeadUnitNum;
            if (m_ActiValueAddBuf == 0) return false;
            break;
        case eSkillEffType::INFLICT_BUFF:
            m_ActiInflictPerB = m_ActiEffLevel;
            break;
        case eSkillEffType::INFLICT_BUFF2:
            m_ActiInflictPerD = m_ActiEffLevel;
            break;
        case eSkillEffType::PENETRATE_DAMAGE_PER:
        case eSkillEffType::PENETRATE_DAMAGE_NUMBER:
        case eSkillEffType::PENETRATE_DAMAGE_PER_BY_DEFENCE:
            m_PenetrateFg = true;
            break;
        case eSkillEffType::BARRIER_PENETRATE_DAMAGE_PER:
            m_BarrierPenetrateFg = true;
            break;
        case eSkillEffType::REFLECTION_PENETRATE_DAMAGE_PER:
            m_ReflectionPenetrateFg = true;
            break;
        case eSkillEffType::IMMORTALITY_PENETRATE_DAMAGE_PER:
            m_ImmortalityPenetrateFg = true;
            break;
        case eSkillEffType::COUNTER_PENETRATE_DAMAGE_PER:
            m_CounterPenetrateFg = true;
            break;
        default:
            break;
    }
    return m_ActiEffItem != NONE && m_ActiEffItem != INFLICT_BUFF && m_ActiEffItem != INFLICT_BUFF2;
}

// The damage that a row does besides.
bool BtlCalcUnitSkill::ReadDamage(int32_t row) {
    int32_t damage = m_ParamSkill->GetEff(row, Skill::HP_DAMAGE_PER);
    m_ActiEffItem = damage > 0 ? HP_DAMAGE_PER : HP_DAMAGE_NUMBER;
    m_ActiEffLevel = std::abs(damage);
    return damage != 0;
}

// One on each target, as often as the effect hits.
void BtlCalcUnitSkill::WriteRecords(int32_t row, int32_t target, int32_t hits, int32_t& outTeamNo,
                                    int32_t& outTargetPos) {
    const int32_t targetTeam = BtlCalcSkillData::GetFromSkillTargetToTeamNo(target);
    const int32_t per = row == 1 ? m_ActiInflictPerB : row == 3 ? m_ActiInflictPerD : 100;
    auto writeOwn = [&](int32_t pos, int32_t times) {
        for (int32_t i = 0; i < times && pos >= 0; i++) SetSkillEffData(MakeRecordSet(0, pos, -1, per));
    };
    hits = std::min(hits, 255);  // only the first eight that succeed find a place
    if (target == eSkillTarget::MY_SELF) {
        writeOwn(m_UnitMain->m_SetPosNo, hits);
        outTeamNo = 0;
        if (row == 0) outTargetPos = m_UnitMain->m_SetPosNo;
    } else if (m_ActiEffItem == REVIVAL) {
        int32_t max = target == eSkillTarget::ALLY_MEMBER ? 1 : m_ParamSkill->GetEff(row, Skill::TARGET_MAX);
        for (int32_t pos : GetRevivalTargetPos(max)) writeOwn(pos, 1);
        outTeamNo = target == eSkillTarget::ALLY_MEMBER ? 0 : targetTeam;
        if (row == 0 && target != eSkillTarget::ALLY_MEMBER) outTargetPos = -1;
    } else if (target == eSkillTarget::ALLY_MEMBER) {
        int32_t pick = GetMyMemberTargetPos(1)[0];
        if (m_CalcMain->m_BattleSkipFg) m_UnitMain->m_BattleMain->m_ReplayCont.SetActivateSkillOverTargetPos(pick);
        if (outTargetPos < 0) outTargetPos = pick >= 0 ? pick : m_UnitMain->m_SetPosNo;
        writeOwn(outTargetPos, hits);
        outTeamNo = 0;
    } else {
        SetSkillActivateFromRandTarList(row, hits, per);
        outTeamNo = targetTeam;
        if (row == 0) outTargetPos = -1;
    }
}

// Skill attacks and heat actions: buffs of the user change a row's values and duration, by its effect type and side.
void BtlCalcUnitSkill::CorrectByBuffs(int32_t type, int32_t targetTeam, int32_t& level, int32_t& fix,
                                      int32_t& duration) const {
    int32_t side = targetTeam == 0 ? 10000 : targetTeam == 1 ? 20000 : 0;
    bool fracture = type == eSkillEffType::BUFF_FRACTURE || type == eSkillEffType::BUFF_FRACTURE2;
    int32_t other = eSkillEffType::BUFF_FRACTURE + eSkillEffType::BUFF_FRACTURE2 - type;
    auto sum = [&](int32_t effect) {
        int32_t value = m_UnitMain->GetBuffLevelOf(effect, type + side);
        if (fracture) AddCount(value, m_UnitMain->GetBuffLevelOf(effect, other + side));
        return value;
    };
    auto correct = [](int32_t& value, int32_t add) {
        int32_t old = value;
        AddCount(value, add);
        if ((old >= 0 && value < 0) || (old < 0 && value > 0)) value = 0;
    };
    int32_t levelAdd = sum(level >= 0 ? BUFF_SKILL_PARAM_RATE_LV_FOR_PLUS : BUFF_SKILL_PARAM_RATE_LV_FOR_MINUS);
    int32_t fixAdd = type == eSkillEffType::BUFF_BARRIER && fix == 0
                         ? 0
                         : sum(fix >= 0 ? BUFF_SKILL_PARAM_RATE_FIX_FOR_PLUS : BUFF_SKILL_PARAM_RATE_FIX_FOR_MINUS);
    correct(level, levelAdd);
    correct(fix, fixAdd);

    int32_t base = duration >= 0 ? duration : level;
    int32_t time = sum(BUFF_SKILL_EFF_TIME_CRT_PLUS_BY_SEC);
    AddCount(time, -sum(BUFF_SKILL_EFF_TIME_CRT_MINUS_BY_SEC));
    AddCount(time, MulDiv(base, sum(BUFF_SKILL_EFF_TIME_CRT_PLUS_BY_PER), 100));
    AddCount(time, -MulDiv(base, sum(BUFF_SKILL_EFF_TIME_CRT_MINUS_BY_PER), 100));
    if (time == 0) return;
    int32_t& changed = duration < 0 ? level : duration;
    AddCount(changed, time);
    changed = std::max(changed, 1);
}

BtlCalcUnitSkill::RecordSet BtlCalcUnitSkill::MakeRecordSet(int32_t team, int32_t pos, int32_t range,
                                                            int32_t per) const {
    return {team,
            pos,
            m_ActiEffItem,
            m_ActiRestSec,
            m_ActiEffFix,
            m_ActiEffLevel,
            m_ActiDamageAbsorption,
            m_ActiDefCut,
            m_ActiDamageAjust,
            m_ActiValueAddBuf,
            m_ActiSkillId,
            m_ActiAttribute,
            range,
            m_ActiChargeList,
            per,
            m_InflictBuffEff,
            0};
}

void BtlCalcUnitSkill::SetSkillActivateFromRandTarList(int32_t row, int32_t hits, int32_t per) {
    for (const auto& entry : m_RandTarList[row]) {
        if (entry[eRandAtkList::TEAM_NO] == -1) break;
        for (int32_t i = 0; i < hits; i++)
            SetSkillEffData(MakeRecordSet(entry[eRandAtkList::TEAM_NO], entry[eRandAtkList::UNIT_POS], 0, per));
    }
}

void BtlCalcUnitSkill::SetSkillEffData(const RecordSet& set) {
    auto& target = GetUnit(set.team, set.pos);
    if (set.effect != REVIVAL && !target.m_UnitAliveFg) return;
    int32_t same = 0;
    while (same < SKILL_EFF_SAME_MAX && GetSkillEfSet(set.team, set.pos, set.effect, same) != 0) same++;
    if (same == SKILL_EFF_SAME_MAX) return;

    int32_t per = set.per;
    if (int32_t state = ToAbnormalStateIndex(set.effect)) {
        if (set.inflictFg) AddCount(per, target.GetStateAbnormalityPer(set.effect));
        AddCount(per, m_UnitMain->GetInflictBuffPer(state));
    }
    if (int32_t state = GetSpecialEffState(set.effect)) {
        if (set.inflictFg) AddCount(per, target.GetSpecialEffectPer(set.effect));
        AddCount(per, m_UnitMain->GetInflictSpacialBuffPer(state));
    }
    if (per <= 99) {
        const int32_t drawn = per < 1 ? -1 : m_UnitMain->m_BattleMain->GetRandRangePeplayPercentage();
        const bool done = per >= 1 && drawn < per;
        BtlEvents::Chance(target, set.effect, per, drawn, done);
        if (!done) return m_CalcMain->SetEffectBuffStartFailedReq(target.m_TeamNo, set.pos, set.effect);
    }

    int32_t useType = m_ParamSkill->GetParam(Skill::USE_TYPE);
    if ((useType == eSkillUseType::BTL_SKILL_ATTACK || useType == eSkillUseType::BTL_HEAT_ACTION) &&
        !(set.option & eOptionFlg::BY_INVERSION_SKILL) && ChkDebuffInversionSkill(set))
        return;

    auto& record = GetSkillEfDataSet(set.team, set.pos, set.effect, same);
    SetSkillEfSet(set.team, set.pos, set.effect, same, 1);
    record[eSkillValueItem::DATA_SET] = 0;
    record[eSkillValueItem::SKILL_ID] = set.skillId;
    record[eSkillValueItem::FIX] = set.fix;
    record[eSkillValueItem::LEVEL] = record[eSkillValueItem::VALUE] = set.level;
    record[eSkillValueItem::DAMAGE_STAT] = eDamageStat::NORMAL;
    record[eSkillValueItem::ADD1] = set.drain;
    record[eSkillValueItem::ADD2] = set.defCut;
    record[eSkillValueItem::EFF_DAMAGE] = set.damageAdjust;
    record[eSkillValueItem::ADD_BUF] = set.valueAddBuf;
    record[eSkillValueItem::BUF_PER] = 100;
    record[eSkillValueItem::REST_SEC] = set.restSec < 0 ? set.level : set.restSec;
    record[eSkillValueItem::ATTRIBUTE] = set.attribute;
    record[eSkillValueItem::EFF_RANGE_FG] = set.range;
    record[eSkillValueItem::CHARGE_LIST] = set.chargeFg;
    record[eSkillValueItem::CRITICAL] = 0;
    record[eSkillValueItem::BY_TEAM_NO] = m_UnitMain->m_TeamNo;
    record[eSkillValueItem::BY_UNIT_POS] = m_UnitMain->m_SetPosNo;
    record[eSkillValueItem::PENETRATE] = (m_PenetrateFg ? DamageOptionFlag::PENETRATE : 0) |
                                         (m_BarrierPenetrateFg ? DamageOptionFlag::BARRIER_PENETRATE : 0) |
                                         (m_ReflectionPenetrateFg ? DamageOptionFlag::REFLECTION_PENETRATE : 0) |
                                         (m_ImmortalityPenetrateFg ? DamageOptionFlag::IMMORTALITY_PENETRATE : 0) |
                                         (m_CounterPenetrateFg ? DamageOptionFlag::COUNTER_PENETRATE : 0);
    record[eSkillValueItem::OPTION_FLG] = set.option;
}

// A minus effect may turn into a plus effect on its target.
bool BtlCalcUnitSkill::ChkDebuffInversionSkill(const RecordSet& set) {
    if (set.effect == NONE || !IsMinusEffect(set.effect, set.level)) return false;
    const auto& target = GetUnit(set.team, set.pos);
    int32_t strength, chance;
    if (!target.GetBuffEffectValue(DEBUFF_INVERSION_FOR_ENEMY_BOSS, strength, chance, eBuffSkillType::ABILITY)) {
        if (!target.GetBuffEffectValue(DEBUFF_INVERSION, strength, chance, eBuffSkillType::ABILITY)) return false;
        chance = std::min(chance, m_CalcMain->GetBtlOtherDataList(BtlOtherData::DEBUFF_INVERSION_MAX_PROBABILITY));
        strength = std::min(strength, m_CalcMain->GetBtlOtherDataList(BtlOtherData::DEBUFF_INVERSION_MAX_PER));
    }
    if (m_UnitMain->m_BattleMain->GetRandRangePeplayPercentage() >= chance) return false;
    RecordSet turned = set;
    turned.level = -ToInt(static_cast<float>(set.level) / 100 * static_cast<float>(strength));
    turned.drain = turned.defCut = turned.damageAdjust = 0;
    turned.per = 100;
    turned.inflictFg = false;
    turned.option = eOptionFlg::BY_INVERSION_SKILL;
    SetSkillEffData(turned);
    return true;
}

std::array<int32_t, BtlCalcUnitSkill::UNIT_NUM> BtlCalcUnitSkill::GetMyMemberTargetPos(int32_t max) {
    auto& battle = *m_UnitMain->m_BattleMain;
    const auto& units = m_TeamMain[0]->m_UnitMain;
    int32_t chosen = battle.GetTarAllyUnitPos(m_UnitMain->m_TeamNo);
    std::array<int32_t, UNIT_NUM> picks;
    picks.fill(-1);
    max = std::min(max, UNIT_NUM);
    int32_t num = 0;
    auto add = [&](int32_t pos) {
        if (num < max) picks[num++] = pos;
    };
    switch (m_ParamSkill->GetEff(0, Skill::TYPE)) {
        case eSkillEffType::REVIVAL:
            if (chosen >= 0 && !units[chosen]->m_UnitAliveFg) add(chosen);
            for (int32_t pos = 0; pos < UNIT_NUM; pos++)
                if (pos != chosen && units[pos]->m_UnitData && !units[pos]->m_UnitAliveFg) add(pos);
            break;
        case eSkillEffType::RECOVER_HP_PER:
        case eSkillEffType::RECOVER_HP_NUMBER:
        case eSkillEffType::HP_TIME_RECOVER_PER:
        case eSkillEffType::HP_TIME_RECOVER_NUMBER:
        case eSkillEffType::BUFF_HP_TIME_RECOVER_PER:
        case eSkillEffType::BUFF_HP_TIME_RECOVER_NUMBER: {
            if (chosen >= 0 && (!units[chosen]->m_UnitAliveFg || units[chosen]->m_HpPer >= 1)) chosen = -1;
            std::array<std::array<int32_t, 2>, UNIT_NUM> rows;  // per cent, position
            int32_t count = 0;
            for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
                int32_t per = ToInt(units[pos]->m_HpPer * 100);
                if (units[pos]->m_UnitAliveFg && per <= 99) rows[count++] = {per, pos};
            }
            GetSort(rows.data(), true, count);
            for (int32_t i = 0; i < std::min(count, max); i++)
                if (rows[i][1] == chosen) add(chosen);
            for (int32_t i = 0; i < count; i++)
                if (rows[i][1] != chosen) add(rows[i][1]);
            break;
        }
        default: {
            if (chosen >= 0) {
                add(chosen);
                break;
            }
            std::vector<int32_t> alive;
            for (int32_t pos = 0; pos < UNIT_NUM; pos++)
                if (units[pos]->m_UnitAliveFg) alive.push_back(pos);
            int32_t count = static_cast<int32_t>(alive.size());
            for (int32_t i = 0; i < count - 1; i++) {
                int32_t r = battle.GetRandRange(0, count - 1);
                std::swap(alive[i], alive[r]);
            }
            if (count > 0) add(alive[0]);
            break;
        }
    }
    return picks;
}

std::array<int32_t, BtlCalcUnitSkill::UNIT_NUM> BtlCalcUnitSkill::GetRevivalTargetPos(int32_t max) {
    std::array<int32_t, UNIT_NUM> picks, fallen, order;
    picks.fill(-1);
    int32_t count = 0;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        const auto& unit = GetUnit(0, pos);
        if (unit.m_UnitData && !unit.m_UnitAliveFg) fallen[count++] = pos;
    }
    order[0] = 0;
    if (count > 1) m_UnitMain->m_BattleMain->GetRandListReplay(std::span(order).first(count));
    for (int32_t i = 0; i < std::min(count, count == 1 ? 1 : max); i++) picks[i] = fallen[order[i]];
    return picks;
}

int32_t BtlCalcUnitSkill::ChkAttributeData(const BtlCalcUnitMain& attacker, const BtlCalcUnitMain& target,
                                           int32_t attribute) const {
    constexpr int32_t OWN = 6;  // the attacker's own attribute
    if (attribute == 0 || !attacker.m_UnitData || !target.m_UnitData) return eDamageStat::NORMAL;
    if (attribute == OWN) attribute = attacker.m_UnitData->GetParam(BtlCalcUnitData::TYPE, true);
    return ChkDamageStat(attribute, target.m_UnitData->GetParam(BtlCalcUnitData::TYPE, true));
}

namespace {
bool Among(int32_t effect, std::initializer_list<int32_t> effects) {
    return std::find(effects.begin(), effects.end(), effect) != effects.end();
}
bool IsCoolTime(int32_t effect) {
    return Among(effect, {SKILL_COOL_TIME_VALUE_PER, HEAT_ACTION_COOL_TIME_VALUE_PER, SKILL_COOL_TIME_VALUE_SEC,
                          HEAT_ACTION_COOL_TIME_VALUE_SEC, SKILL_ATK_COOL_TIME_PER,
                          BUFF_DISABLE_CLEAR_PARAM_SKILL_COOL_TIME, HEAT_ACTION_COOL_TIME_PER});
}
bool IsParam(int32_t effect) {
    return Among(effect, {BUFF_AVOID, BUFF_PARAM_ATTACK, BUFF_PARAM_DEFENSE, BUFF_PARAM_SPEED,
                          BUFF_DISABLE_CLEAR_PARAM_AVOID, BUFF_DISABLE_CLEAR_PARAM_CRITICAL}) ||
           (effect >= BUFF_PARAM_ATK_DEF && effect <= BUFF_CRITICAL) ||
           (effect >= BUFF_DISABLE_CLEAR_PARAM_ATTACK && effect <= BUFF_DISABLE_CLEAR_PARAM_ATK_DEF_SPD);
}
}  // namespace

bool BtlCalcUnitSkill::IsMinusEffect(int32_t effect, int32_t level) {
    return level < 0 && (IsCoolTime(effect) || IsParam(effect));
}

bool BtlCalcUnitSkill::IsParamPlusEffect(int32_t effect, int32_t level) {
    return level > 0 && (IsParam(effect) || effect == BUFF_CRITICAL_DAMAGE);
}

bool BtlCalcUnitSkill::IsCoolTimePlusEffect(int32_t effect, int32_t level) { return level > 0 && IsCoolTime(effect); }
