/*
 * Decides which slot each side is focusing on in battle, and counts units to answer skill trigger
 * conditions. The focus half works on shared per-team slot numbers, where -1 means none: effect
 * holders are settled first, untargetable flags are derived from them, and the player's focus is
 * then checked against those flags. Running these updates as provocation, flags, focus lets each
 * one read fresh results. The counting half leaves battle state unchanged: a trigger kind picks
 * the side or sides, a test filters their units, and the threshold checks compare the resulting
 * count.
 */
#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlCalcTypeJudgeData.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using Trigger = eTriggerType;

// Passing a negative unitPos asks for an automatic pick, which exists only for the player side.
// For the other team the number is stored as given, so -1 simply clears its focus.
void BtlCalcBattleMain::SetTargetUnitPos(int32_t teamNo, int32_t unitPos, bool release, bool randomSelect) {
    std::array<int32_t, UNIT_NUM> order{0, 1, 2, 3, 4};
    // Swapping keeps the array a permutation, so each slot is still tried exactly once. The twenty
    // random draws happen whenever randomSelect is set, even if a slot was named and the order
    // goes unused.
    if (randomSelect)
        for (int32_t i = 0; i < 10; i++) {
            int32_t a = GetRandRange(0, UNIT_NUM - 1);
            int32_t b = GetRandRange(0, UNIT_NUM - 1);
            std::swap(order[a], order[b]);
        }
    int32_t choice = unitPos;
    if (teamNo == eTeamNo::PLAYER) {
        const auto& enemies = m_TeamMain[eTeamNo::ENEMY]->m_UnitMain;
        // Returns the first living enemy in the chosen order that passes the test. If there is
        // none, it returns the current choice, so a failed search keeps what an earlier one found,
        // or -1.
        auto first = [&](auto&& test) {
            for (int32_t pos : order)
                if (enemies[pos]->m_UnitAliveFg && test(pos)) return pos;
            return choice;
        };
        if (unitPos < 0) choice = first([&](int32_t pos) { return !m_ImpossibleTargetUnitFg[eTeamNo::ENEMY][pos]; });
        // In this mode an automatic pick is searched again by the hide flag alone, and a hit
        // replaces the earlier choice. Naming a hidden enemy returns early and leaves the old
        // focus untouched.
        if (m_WinTermsType == eBattleWaveWinTerms::GUARD_BOSS) {
            if (unitPos < 0)
                choice = first([&](int32_t pos) { return !enemies[pos]->m_GuardBossHideFg; });
            else if (enemies[unitPos]->m_GuardBossHideFg)
                return;
        }
    }
    // Release acts as a toggle and compares the requested slot, not the picked one: with focus 2,
    // asking for 2 again gives -1, while asking for 3 moves the focus to 3.
    m_TargetUnitPos[teamNo] = release && unitPos == m_TargetUnitPos[teamNo] ? -1 : choice;
}

void BtlCalcBattleMain::SetTarAllyUnitPos(int32_t teamNo, int32_t unitPos, bool release) {
    m_TarAllyUnitPos[teamNo] = release && unitPos == m_TarAllyUnitPos[teamNo] ? -1 : unitPos;
}

// A provoking unit is never flagged, even if it carries the untargetable effect, because attacks
// are being drawn to it. This reads m_ProvocationUnitPos, so a change of holder shows up here only
// on the next run.
void BtlCalcBattleMain::ContImpossibleTargetUpdate() {
    for (int32_t team = 0; team < TEAM_NUM; team++)
        for (int32_t pos = 0; pos < UNIT_NUM; pos++)
            m_ImpossibleTargetUnitFg[team][pos] = Unit(team, pos).m_UnitAliveFg && m_ProvocationUnitPos[team] != pos &&
                                                  Unit(team, pos).ChkBuffEffect(BUFF_IMPOSSIBLE_TARGET);
}

namespace {
// The lowest other living slot that holds one of the effects takes the place; who loses it loses the effects.
void UpdateHolder(BtlCalcBattleMain& battle, int32_t team, int32_t& holder, std::initializer_list<int32_t> effects) {
    // Being alive is part of holding, so a fallen holder loses the place even if its effect is
    // still set.
    auto holds = [&](int32_t pos) {
        return battle.Unit(team, pos).m_UnitAliveFg && battle.Unit(team, pos).ChkBuffEffectAny(effects);
    };
    int32_t next = -1;
    // The current holder is skipped, so any hit is a challenger. If slots 1 and 3 both gain the
    // effect while nobody holds the place, slot 1 takes it on this call; on the next, slot 3 is
    // the challenger, slot 1 is cleared and slot 3 stays holder.
    for (int32_t pos = 0; pos < BtlCalcDefine::UNIT_NUM && next < 0; pos++)
        if (pos != holder && holds(pos)) next = pos;
    if (holder < 0) {
        holder = next;
        return;
    }
    if (next < 0 && holds(holder)) return;
    // Clearing the old holder keeps it from counting as a challenger on the next call, which would
    // make the place swing back and forth. With no challenger, this also strips a dead or expired
    // holder and leaves -1.
    for (int32_t effect : effects) battle.Unit(team, holder).SetBuffItemClear(effect);
    holder = next;
}
}  // namespace

void BtlCalcBattleMain::ContProvocationUpdate() {
    for (int32_t team = 0; team < TEAM_NUM; team++)
        UpdateHolder(*this, team, m_ProvocationUnitPos[team], {PROVOCATION, BUFF_PROVOCATION});
    // Needs its own loop, since each team reads the other team's holder and both must be settled
    // first. A provoker overrides whatever focus was set before, on every call.
    for (int32_t team = 0; team < TEAM_NUM; team++)
        if (m_ProvocationUnitPos[team ^ 1] >= 0) m_TargetUnitPos[team] = m_ProvocationUnitPos[team ^ 1];
}

void BtlCalcBattleMain::ContTeamProtectUpdate() {
    for (int32_t team = 0; team < TEAM_NUM; team++)
        UpdateHolder(*this, team, m_TeamProtectUnitPos[team], {TEAM_DAMAGE_PROTECT});
}

void BtlCalcBattleMain::ContTargetUnitUpdate() {
    const auto& enemies = m_TeamMain[eTeamNo::ENEMY]->m_UnitMain;
    const auto& impossible = m_ImpossibleTargetUnitFg[eTeamNo::ENEMY];
    // A reference into the shared array, so each SetTargetUnitPos call below changes focus at once
    // and the next check tests the new slot.
    int32_t& focus = m_TargetUnitPos[eTeamNo::PLAYER];
    if (focus < 0) {
        // With no enemy flagged, slot 0 is taken directly and the loop is skipped. The search for
        // a living, unflagged and unhidden enemy runs only when at least one flag is set.
        if (std::none_of(impossible.begin(), impossible.end(), [](bool fg) { return fg; })) focus = 0;
        for (int32_t pos = 0; pos < UNIT_NUM && focus < 0; pos++)
            if (enemies[pos]->m_UnitAliveFg && !impossible[pos] && !enemies[pos]->m_GuardBossHideFg) focus = pos;
        return;
    }
    // The re-pick may find nobody and leave -1, which is why the later checks test focus >= 0
    // before using it as an index.
    if (!enemies[focus]->m_UnitAliveFg) SetTargetUnitPos(eTeamNo::PLAYER, -1, false, false);
    // A focus that became untargetable is replaced in shuffled order, whereas the other two
    // re-picks take the lowest fitting slot.
    if (focus >= 0 && impossible[focus]) SetTargetUnitPos(eTeamNo::PLAYER, -1, false, true);
    // Once fewer than two enemies are alive, a hidden one may stay in focus.
    if (m_WinTermsType == eBattleWaveWinTerms::GUARD_BOSS && m_TeamMain[eTeamNo::ENEMY]->m_AliveUnitNum >= 2 &&
        focus >= 0 && enemies[focus]->m_GuardBossHideFg)
        SetTargetUnitPos(eTeamNo::PLAYER, -1, false, false);
}

void BtlCalcBattleMain::SetAbilityBuffCancel(int32_t teamNo1, int32_t unitPos1, int32_t teamNo2, int32_t unitPos2,
                                             int32_t abilityId) {
    // Only the receiving unit's position is range checked, because it is used to look the unit up.
    // The first pair is passed on as it is.
    if (teamNo2 >= 0 && teamNo2 < TEAM_NUM && unitPos2 >= 0 && unitPos2 < UNIT_NUM)
        Unit(teamNo2, unitPos2).SetAbilityBuffCancel(teamNo1, unitPos1, abilityId);
}

namespace {
// Of the sides that a trigger kind means: the asking one for the own kinds, the other for the other kinds, else both.
std::vector<BtlCalcUnitMain*> GetSideUnits(const BtlCalcBattleMain& battle, int32_t myTeamNo, int32_t triggerType,
                                           std::initializer_list<int32_t> own, std::initializer_list<int32_t> other) {
    auto isOf = [&](auto& kinds) { return std::find(kinds.begin(), kinds.end(), triggerType) != kinds.end(); };
    std::vector<BtlCalcUnitMain*> units;
    for (int32_t team = 0; team < BtlCalcDefine::TEAM_NUM; team++) {
        // A kind found in neither list skips nothing, so both teams are returned. The pointers are
        // not owned, and they include fallen units and slots without unit data, so callers must
        // test m_UnitData before using it.
        if ((isOf(own) && team != myTeamNo) || (isOf(other) && team == myTeamNo)) continue;
        for (auto& unit : battle.m_TeamMain[team]->m_UnitMain) units.push_back(unit.get());
    }
    return units;
}

template <class Test>
int32_t Count(const std::vector<BtlCalcUnitMain*>& units, Test&& test) {
    return static_cast<int32_t>(std::count_if(units.begin(), units.end(), test));
}

// Item and value are captured by copy because the returned test outlives this call. Slots without
// data never match, but fallen units do, as m_UnitAliveFg is not consulted.
auto HasParam(int32_t item, int32_t value) {
    return [=](BtlCalcUnitMain* unit) { return unit->m_UnitData && unit->m_UnitData->GetParam(item, true) == value; };
}
}  // namespace

int32_t BtlCalcBattleMain::GetCharaTypeNum(int32_t myTeamNo, int32_t triggerType, int32_t value) const {
    return Count(
        GetSideUnits(*this, myTeamNo, triggerType, {Trigger::MY_CHARA_TYPE_NUM}, {Trigger::ENEMY_CHARA_TYPE_NUM}),
        HasParam(BtlCalcUnitData::TYPE, value));
}

int32_t BtlCalcBattleMain::GetMyTeamCharaTypeNum(int32_t myTeamNo, int32_t typeValue) const {
    return GetCharaTypeNum(myTeamNo, Trigger::MY_CHARA_TYPE_NUM, typeValue);
}

int32_t BtlCalcBattleMain::GetEnemyTeamCharaTypeNum(int32_t myTeamNo, int32_t typeValue) const {
    return GetCharaTypeNum(myTeamNo, Trigger::ENEMY_CHARA_TYPE_NUM, typeValue);
}

// The UNDER and OVER kinds serve only to choose the side here; the plain count is returned and no
// threshold is applied.
int32_t BtlCalcBattleMain::GetAtkTypeNum(int32_t myTeamNo, int32_t triggerType, int32_t value) const {
    return Count(
        GetSideUnits(
            *this, myTeamNo, triggerType,
            {Trigger::MY_ATK_TYPE, Trigger::MY_PARTY_ATTACK_TYPE_UNDER, Trigger::MY_PARTY_ATTACK_TYPE_OVER},
            {Trigger::ENEMY_ATK_TYPE, Trigger::ENEMY_PARTY_ATTACK_TYPE_UNDER, Trigger::ENEMY_PARTY_ATTACK_TYPE_OVER}),
        HasParam(BtlCalcUnitData::ATK_TYPE, value));
}

int32_t BtlCalcBattleMain::GetUnitGenderNum(int32_t myTeamNo, int32_t triggerType) const {
    bool male = triggerType == Trigger::MY_MALE_NUM || triggerType == Trigger::ENEMY_MALE_NUM;
    return Count(GetSideUnits(*this, myTeamNo, triggerType, {Trigger::MY_MALE_NUM, Trigger::MY_FEMALE_NUM},
                              {Trigger::ENEMY_MALE_NUM, Trigger::ENEMY_FEMALE_NUM}),
                 [=](BtlCalcUnitMain* unit) {
                     // Comparing the two booleans lets one test serve both kinds: for a female
                     // kind, male is false and every unit whose gender is not MALE is counted.
                     return unit->m_UnitData &&
                            (unit->m_UnitData->GetParam(BtlCalcUnitData::GENDER, true) == eGender::MALE) == male;
                 });
}

int32_t BtlCalcBattleMain::GetAbnormalStateNum(int32_t myTeamNo, int32_t triggerType, int32_t value) const {
    return Count(
        GetSideUnits(*this, myTeamNo, triggerType, {Trigger::MY_ABNORMAL_STATE, Trigger::MY_PARTY_ABNORMAL_STATE_OVER},
                     {Trigger::ENEMY_ABNORMAL_STATE, Trigger::ENEMY_PARTY_ABNORMAL_STATE_OVER}),
        [=](BtlCalcUnitMain* unit) { return unit->m_UnitData && unit->ChkAbnormalStateCheck(value); });
}

int32_t BtlCalcBattleMain::GetSpecialEffStateNum(int32_t myTeamNo, int32_t triggerType, int32_t value) const {
    return Count(GetSideUnits(*this, myTeamNo, triggerType,
                              {Trigger::MY_SPECIAL_EFF_STATE, Trigger::MY_PARTY_SPECIAL_STATE_OVER},
                              {Trigger::ENEMY_SPECIAL_EFF_STATE, Trigger::ENEMY_PARTY_SPECIAL_STATE_OVER}),
                 [=](BtlCalcUnitMain* unit) { return unit->m_UnitData && unit->ChkSpeciallEffStateCheck(value); });
}

int32_t BtlCalcBattleMain::GetUnitDeadNum(int32_t myTeamNo, int32_t triggerType) const {
    return Count(GetSideUnits(*this, myTeamNo, triggerType, {Trigger::MY_DEAD_NUM}, {Trigger::ENEMY_DEAD_NUM}),
                 [](BtlCalcUnitMain* unit) { return !unit->m_UnitData || !unit->m_UnitAliveFg; });
}

int32_t BtlCalcBattleMain::GetEffectUnitNum(int32_t myTeamNo, int32_t triggerType, int32_t value) const {
    return Count(
        GetSideUnits(*this, myTeamNo, triggerType, {Trigger::MY_NOW_EFFECT_NUM}, {Trigger::ENEMY_NOW_EFFECT_NUM}),
        [&](BtlCalcUnitMain* unit) {
            if (!unit->m_UnitData || !unit->m_UnitAliveFg) return false;
            // Value 5 is answered by the immortality buff instead of the kind lookup. Values above
            // 11 match nothing, so the count is 0.
            if (value == 5) return unit->ChkBuffEffect(BUFF_IMMORTALITY);
            return value <= 11 && unit->ChkPlusEffectKind(value);
        });
}

std::vector<BtlCalcUnitMain*> BtlCalcBattleMain::GetCharaTraitList(int32_t myTeamNo, int32_t triggerType,
                                                                   int32_t value) const {
    auto units =
        GetSideUnits(*this, myTeamNo, triggerType, {Trigger::MY_CHARA_TRAIT_NUM}, {Trigger::ENEMY_CHARA_TRAIT_NUM});
    // Erasing keeps slot order, and fallen units stay in the list.
    std::erase_if(units,
                  [=](BtlCalcUnitMain* unit) { return !unit->m_UnitData || !unit->m_UnitData->HasTrait(value); });
    return units;
}

int32_t BtlCalcBattleMain::GetCharaTraitNum(int32_t myTeamNo, int32_t triggerType, int32_t value) const {
    return static_cast<int32_t>(GetCharaTraitList(myTeamNo, triggerType, value).size());
}

std::vector<BtlCalcUnitMain*> BtlCalcBattleMain::GetUnits(int32_t teamNo, bool my) const {
    std::vector<BtlCalcUnitMain*> units;
    // Flipping the lowest bit of the team number gives the opposing side. Every returned unit has
    // data, so callers can dereference m_UnitData, but it may be fallen.
    for (auto& unit : m_TeamMain[my ? teamNo : teamNo ^ 1]->m_UnitMain)
        if (unit->m_UnitData) units.push_back(unit.get());
    return units;
}

bool BtlCalcBattleMain::CheckSkillTriggerCharaType(int32_t teamNo, int32_t triggerType, int32_t triggerValue) const {
    bool own = triggerType == Trigger::MY_CHARA_TYPE_UNDER || triggerType == Trigger::MY_CHARA_TYPE_OVER;
    // The value packs two numbers: 32 means type 3 with threshold 2, so UNDER passes at two or
    // fewer and OVER at two or more. The threshold is one digit, 0 to 9. The kind is mapped to a
    // NUM kind because GetCharaTypeNum does not list UNDER or OVER and would count both sides.
    int32_t count =
        GetCharaTypeNum(teamNo, own ? Trigger::MY_CHARA_TYPE_NUM : Trigger::ENEMY_CHARA_TYPE_NUM, triggerValue / 10);
    bool under = triggerType == Trigger::MY_CHARA_TYPE_UNDER || triggerType == Trigger::ENEMY_CHARA_TYPE_UNDER;
    return under ? count <= triggerValue % 10 : count >= triggerValue % 10;
}

bool BtlCalcBattleMain::CheckSkillTriggerCharaTrait(int32_t teamNo, int32_t triggerType, int32_t triggerValue) const {
    bool own = triggerType == Trigger::MY_CHARA_TRAIT_UNDER || triggerType == Trigger::MY_CHARA_TRAIT_OVER;
    // Uses the same packing as the type check, with the trait in the tens and above: 124 means
    // trait 12 and threshold 4.
    int32_t count =
        GetCharaTraitNum(teamNo, own ? Trigger::MY_CHARA_TRAIT_NUM : Trigger::ENEMY_CHARA_TRAIT_NUM, triggerValue / 10);
    bool under = triggerType == Trigger::MY_CHARA_TRAIT_UNDER || triggerType == Trigger::ENEMY_CHARA_TRAIT_UNDER;
    return under ? count <= triggerValue % 10 : count >= triggerValue % 10;
}

bool BtlCalcBattleMain::CheckSkillTriggerPartyNum(int32_t& value, int32_t teamNo, int32_t triggerType,
                                                  int32_t levelValue, int32_t invokerPos,
                                                  int32_t activationCondition) const {
    using Judge = BtlCalcTypeJudgeData;
    // Counts living allies apart from the invoker, matched by m_SetPosNo, not by list index. The
    // data can be dereferenced because GetUnits drops units without it.
    auto others = [&](auto&& test) {
        int32_t num = 0;
        for (auto* unit : GetUnits(teamNo, true))
            num +=
                unit->m_UnitAliveFg && unit->m_SetPosNo != invokerPos && test(activationCondition, *unit->m_UnitData);
        return num;
    };
    int32_t count = 0;
    switch (triggerType) {
        case Trigger::MY_PARTY_NUM:
            // This total includes the invoker if it is alive, unlike the OTHER_THAN_MYSELF kinds.
            count = m_TeamMain[teamNo]->m_AliveUnitNum;
            break;
        case Trigger::ENEMY_PARTY_NUM:
            count = m_TeamMain[teamNo ^ 1]->m_AliveUnitNum;
            break;
        case Trigger::MY_PARTY_NUM_OTHER_THAN_MYSELF:
            count = others([](int32_t, const BtlCalcUnitData&) { return true; });
            break;
        case Trigger::MY_PARTY_ATTR_NUM_OTHER_THAN_MYSELF:
            count = others(Judge::IsMatchAttributeCondition);
            break;
        case Trigger::MY_PARTY_ATK_TYPE_NUM_OTHER_THAN_MYSELF:
            count = others(Judge::IsMatchAttackTypeCondition);
            break;
        case Trigger::MY_PARTY_GENDER_NUM_OTHER_THAN_MYSELF:
            count = others(Judge::IsMatchGenderCondition);
            break;
        case Trigger::MY_PARTY_TRAIT_NUM_OTHER_THAN_MYSELF:
            count = others(Judge::IsMatchTraitCondition);
            break;
        default:
            break;
    }
    // The output is written even when the result is false. An unlisted kind leaves the count at 0
    // and so fails.
    value = MulDiv(levelValue, count, 1);
    return count >= 1;
}
