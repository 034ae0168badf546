/*
 * Chooses which unit of a team takes the next heat action. The constructor shuffles the units into
 * a queue and draws a power-up flag for each; after that every call of CheckCanActivateHeatAction
 * counts down an interval and examines only the unit at the front. The queue, the flags and the
 * counter are the state the methods share. A failed check either sends the unit to the back or
 * leaves it in front to be tried again, and a chosen unit goes to the back too.
 */
#include "battle/core/BtlCalcHeatActionAI.h"

#include "battle/core/BtlCalcBattleMain.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;

void BtlCalcHeatActionAI::Shuffle(std::vector<BtlCalcUnitMain*>& list) {
    int32_t count = static_cast<int32_t>(list.size());
    for (int32_t i = 0; i < count; i++) {
        // One draw for each entry, from the whole list and not just the rest; changing this shifts
        // the later draws of the same generator.
        int32_t j = btlCalcTeamMain->m_BattleMain->GetRandRangeReplay(0, count - 1);
        std::swap(list[i], list[j]);
    }
}

BtlCalcHeatActionPvPRandomOnceAI::BtlCalcHeatActionPvPRandomOnceAI(BtlCalcTeamMain& team, BtlCalcCore& calc)
    : BtlCalcHeatActionAI(team, calc) {
    // The queue borrows pointers that the team owns, so the units must outlive this object.
    for (auto& unit : team.m_UnitMain) orderOfActivationHeatActionUnit.push_back(unit.get());
    Shuffle(orderOfActivationHeatActionUnit);
    // Has to follow the filling of the queue, which it walks. The qualified name shows that no
    // further override is reached during construction.
    BtlCalcHeatActionPvPRandomOnceAI::SetPowerUpHeatActionFlgByRand();
    intervalCounter = HeatActionCheckInterval();
}

float BtlCalcHeatActionPvPRandomOnceAI::HeatActionCheckInterval() const {
    // The setting is in thousandths of a second: 2500 becomes 2.5.
    return static_cast<float>(btlCalcMain->GetBtlOtherDataList(BtlOtherData::CPUPL_HEAT_AI_LEVEL3)) * 0.001f;
}

int32_t BtlCalcHeatActionPvPRandomOnceAI::CheckCanActivateHeatAction(bool& powerUp) {
    powerUp = false;
    // A forced action is returned at once, leaving the queue and the interval untouched.
    if (int32_t forced = btlCalcTeamMain->m_CpuMain->CheckEnemyForceInvokeHeatAction(powerUp); forced >= 0)
        return forced;
    // The call above got the flag by reference and may have set it.
    powerUp = false;
    // The empty test comes first because it guards the access to the front entry below. With an
    // empty queue the interval does not run either.
    if (CheckUnitCount() || CheckCalcInterval()) return HEAT_ACTION_ACTIVATION_FAILURE;
    const auto& unit = *orderOfActivationHeatActionUnit[FIRST_ORDER];
    // Evaluation stops at the first failure, so the queue turns at most once in a call. The
    // reference is to the unit itself, not to its queue place, and stays valid when the queue
    // turns.
    if (CheckDeadOrNonParticipation(unit) || CheckHasHeatActionSkill(unit) || CheckHeatActionLevel(unit) ||
        CheckHeatActionPosiFg(unit) || CheckHeatActionGaugeSufficient(unit) || CheckAbnormal(unit) ||
        CheckSpecialEffect(unit))
        return HEAT_ACTION_ACTIVATION_FAILURE;
    return DecideHeacActionActionableUnitPos(unit, powerUp);
}

void BtlCalcHeatActionPvPRandomOnceAI::SetPowerUpHeatActionFlgByRand() {
    powerUpHeatActionFlg.clear();
    // The random draw is last in the chain, so it is made only for participating, living units of
    // rarity 5 or more, each with a 0 or 1 result.
    for (const auto* unit : orderOfActivationHeatActionUnit)
        powerUpHeatActionFlg[unit->m_SetPosNo] = unit->m_UnitData && !unit->IsDeadOrNonParticipation() &&
                                                 unit->m_UnitData->GetMasterParam(BtlCharaRecord::RARITY) >= 5 &&
                                                 btlCalcTeamMain->m_BattleMain->GetRandRange(0, 1) == 1;
}

bool BtlCalcHeatActionPvPRandomOnceAI::GetPowerUpHeatActionFlg(int32_t slotId) {
    // A lookup with find leaves the map unchanged for an unknown slot, which counts as not powered
    // up.
    auto found = powerUpHeatActionFlg.find(slotId);
    return found != powerUpHeatActionFlg.end() && found->second;
}

void BtlCalcHeatActionPvPRandomOnceAI::LineFirstOrderUpAtBack() {
    // Needs at least one unit, since begin() + 1 is formed; CheckUnitCount has ruled out the empty
    // queue before the checks run.
    std::rotate(orderOfActivationHeatActionUnit.begin(), orderOfActivationHeatActionUnit.begin() + 1,
                orderOfActivationHeatActionUnit.end());
}

bool BtlCalcHeatActionPvPRandomOnceAI::CheckUnitCount() const { return orderOfActivationHeatActionUnit.empty(); }

bool BtlCalcHeatActionPvPRandomOnceAI::CheckCalcInterval() {
    intervalCounter -= btlCalcTeamMain->m_BattleMain->m_BattleSpeedSec;
    if (intervalCounter > 0) return true;
    // Restarted before the unit is examined, so a unit that fails but keeps its place is tried
    // again only after another full interval.
    intervalCounter = HeatActionCheckInterval();
    return false;
}

// A unit that cannot act at all lets the next one be looked at in the next frame.
bool BtlCalcHeatActionPvPRandomOnceAI::PassOver(bool fails) {
    if (!fails) return false;
    LineFirstOrderUpAtBack();
    intervalCounter = 0;
    return true;
}

bool BtlCalcHeatActionPvPRandomOnceAI::CheckDeadOrNonParticipation(const BtlCalcUnitMain& unit) {
    return PassOver(unit.IsDeadOrNonParticipation());
}

bool BtlCalcHeatActionPvPRandomOnceAI::CheckHasHeatActionSkill(const BtlCalcUnitMain& unit) {
    // The flag selects which skill is looked up. A unit without data fails but keeps its place,
    // whereas one without a skill is passed over.
    return !unit.m_UnitData ||
           PassOver(unit.m_UnitData->GetHeatActionSkillId(GetPowerUpHeatActionFlg(unit.m_SetPosNo)) <= 0);
}

bool BtlCalcHeatActionPvPRandomOnceAI::CheckHeatActionLevel(const BtlCalcUnitMain& unit) {
    return !unit.m_UnitData ||
           PassOver(unit.m_UnitData->GetHeatActionSkillLevel(GetPowerUpHeatActionFlg(unit.m_SetPosNo)) <= 0);
}

bool BtlCalcHeatActionPvPRandomOnceAI::CheckHeatActionPosiFg(const BtlCalcUnitMain& unit) const {
    // The queue does not turn here: the unit keeps the front, and those behind it wait until its
    // flag is set.
    return !unit.m_UnitData || !unit.m_HeatActionPosiFg;
}

bool BtlCalcHeatActionPvPRandomOnceAI::CheckHeatActionGaugeSufficient(const BtlCalcUnitMain& unit) {
    if (!unit.m_UnitData) return true;
    int32_t skillId = unit.m_UnitData->GetHeatActionSkillId(GetPowerUpHeatActionFlg(unit.m_SetPosNo));
    // The gauge has to exceed the cost. A unit short of gauge keeps its turn, so cheaper units
    // behind it do not overtake.
    return BtlCalcCpuMain::GetHeatActionCost(unit, skillId) >= ToInt(btlCalcTeamMain->m_HeatGaugeNow);
}

bool BtlCalcHeatActionPvPRandomOnceAI::CheckAbnormal(const BtlCalcUnitMain& unit) {
    if (!unit.ChkBuffEffectAny({BUFF_PARALYSIS, BUFF_CONFUSION, BUFF_SEALED, BUFF_SKILL_SEALED})) return false;
    // Unlike PassOver this leaves the restarted interval running, so the next unit is looked at
    // only after a full wait.
    LineFirstOrderUpAtBack();
    return true;
}

bool BtlCalcHeatActionPvPRandomOnceAI::CheckSpecialEffect(const BtlCalcUnitMain& unit) {
    if (!unit.ChkBuffEffect(BUFF_SLEEP)) return false;
    LineFirstOrderUpAtBack();
    return true;
}

int32_t BtlCalcHeatActionPvPRandomOnceAI::DecideHeacActionActionableUnitPos(const BtlCalcUnitMain& unit,
                                                                            bool& powerUp) {
    // The unit goes to the back as soon as it is chosen, whatever becomes of the action
    // afterwards.
    LineFirstOrderUpAtBack();
    powerUp = GetPowerUpHeatActionFlg(unit.m_SetPosNo);
    return unit.m_SetPosNo;
}

bool BtlCalcHeatActionPvPRandomOnceAndHeatGaugeOrMoreAI::CheckHeatActionGaugeSufficient(const BtlCalcUnitMain& unit) {
    // At a gauge of 499 the unit waits even if its skill costs 100; from 500 on the inherited cost
    // check decides.
    return ToInt(btlCalcTeamMain->m_HeatGaugeNow) < HEAT_ACTION_ACTIVATION_REFERENCE_GAUGE ||
           BtlCalcHeatActionPvPRandomOnceAI::CheckHeatActionGaugeSufficient(unit);
}
