/*
 * Hands the battle's step time to the entries of m_Ability, which do the work themselves. The two
 * Last methods run the same passes for a living unit, and m_DisableAbility stops the update passes
 * but neither the activation check nor the end of the opening.
 */
#include "battle/core/BtlCalcBattleMain.h"

void BtlCalcUnitMain::ContAbilityActivateCheck() {
    for (auto& ability : m_Ability) ability.ContAbilityActivateCheck(m_BattleMain->m_BattleSpeedSec, false);
}

void BtlCalcUnitMain::ContAbilityUpdate() {
    if (m_DisableAbility) return;
    for (auto& ability : m_Ability) ability.ContAbilityUpdate(m_BattleMain->m_BattleSpeedSec);
}

void BtlCalcUnitMain::LastAbilityCheck() {
    if (m_UnitAliveFg) ContAbilityActivateCheck();
}

void BtlCalcUnitMain::LastAbilityUpdate() {
    if (m_UnitAliveFg) ContAbilityUpdate();
}

void BtlCalcUnitMain::ContOpeningAbilityActivateCheckAndUpdate(int32_t priority) {
    if (m_DisableAbility) return;
    for (auto& ability : m_Ability)
        ability.ContOpeningAbilityActivateCheckAndUpdate(m_BattleMain->m_BattleSpeedSec, priority);
}

void BtlCalcUnitMain::ContOpeningAbilityEnd() {
    for (auto& ability : m_Ability) ability.ContOpeningAbilityEnd();
}

// The first entry with this id decides; 0 means that no entry matched.
int32_t BtlCalcUnitMain::GetAbilityLevel(int32_t abilityId) const {
    for (const auto& ability : m_Ability)
        if (ability.m_AbilityId == abilityId) return ability.m_AbilityLevel;
    return 0;
}
