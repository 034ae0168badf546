/*
 * Gathers battle events into one work value per mission and judges them when the quest is won.
 * Simple events go through Add, which feeds each mission of the matching type, while SetDeadData
 * also looks at the skills behind the final kill. ContQuestWinMain then asks ChkClear, which reads
 * either the work value or the player's units as they stand at that moment. Missions have to be
 * set before events arrive, because an event without a matching mission leaves no trace.
 */
#include "battle/core/BtlCalcMissionMain.h"

#include "battle/core/BtlCalcBattleMain.h"

void BtlCalcMissionMain::SetMissionId(int32_t listNo, int32_t type, int32_t value, bool achievedBefore) {
    if (listNo < 0 || listNo >= static_cast<int32_t>(m_Data.size())) return;
    // Replaces the whole entry, so the work value and m_ClearFg go back to their defaults.
    m_Data[listNo] = {.m_MissionType = type, .m_MissionValue = value, .m_StartClearFg = achievedBefore};
}

void BtlCalcMissionMain::ContInitQuestStart() {
    // The type, the target value and the clear flags survive; only the progress restarts.
    for (auto& data : m_Data) data.m_Work = 0;
}

void BtlCalcMissionMain::Add(int32_t type, int32_t value) {
    for (auto& data : m_Data)
        if (data.m_MissionType == type) BtlCalcDefine::AddCount(data.m_Work, value);
}

void BtlCalcMissionMain::SetDeadData(int32_t teamNo, const std::array<int32_t, 5>& skillIds) {
    if (teamNo == eTeamNo::PLAYER) return Add(eCompMissionType::DEAD_UNDER, 1);
    // Kill missions look only at the blow that ends the last wave. The dead unit's m_UnitAliveFg
    // must already be false here, or the loop below returns early.
    if (m_BattleMain->m_Setting->m_WaveNo < m_BattleMain->m_Setting->m_WaveMax) return;
    for (const auto& unit : m_BattleMain->m_TeamMain[eTeamNo::ENEMY]->m_UnitMain)
        if (unit->m_UnitAliveFg) return;

    auto mark = [&](int32_t type, auto&& matches) {
        // One fitting skill among the five is enough. Empty places are skipped before the rule
        // lookup, and the mark is set to 1, not counted up.
        for (auto& data : m_Data)
            if (data.m_MissionType == type)
                for (int32_t id : skillIds)
                    if (id >= 0 && matches(*m_BattleMain->m_CalcMain->m_Rules.m_Skill.Get(id))) data.m_Work = 1;
    };
    auto useType = [](const BtlSkillRecord& skill) { return skill.GetParam(BtlSkillRecord::USE_TYPE); };
    mark(eCompMissionType::CLEAR_SKILL, [&](const BtlSkillRecord& skill) {
        return useType(skill) == eSkillUseType::BTL_SKILL_ATTACK || useType(skill) == eSkillUseType::BTL_HEAT_ACTION;
    });
    mark(eCompMissionType::CLEAR_BREAK_FEVER,
         [&](const BtlSkillRecord& skill) { return useType(skill) == eSkillUseType::BTL_ATK_FEVER; });
    mark(eCompMissionType::CLEAR_BTL_ITEM, [](const BtlSkillRecord& skill) {
        int32_t id = skill.GetParam(BtlSkillRecord::DATA_ID);
        // Both ends belong to the range: 19999 matches, 20000 does not.
        return id >= 10000 && id <= 19999;
    });
}

void BtlCalcMissionMain::SetWaveFinishMain() {
    // Waves add up in milliseconds: 12.5 s and then 10 s make 22500.
    Add(eCompMissionType::CLEAR_TIME, ToInt(m_BattleMain->m_WaveRunningSec * 1000));
}

void BtlCalcMissionMain::SetEnemyHeatActionNumAdd() { Add(eCompMissionType::HEAT_RE_ZERO, 1); }

void BtlCalcMissionMain::SetBreakNumAdd() { Add(eCompMissionType::BREAK_OVER, 1); }

void BtlCalcMissionMain::ContQuestWinMain() {
    // A mission once cleared stays cleared and is not judged again.
    for (auto& data : m_Data) data.m_ClearFg = data.m_ClearFg || ChkClear(data);
}

bool BtlCalcMissionMain::ChkClear(const BtlCalcMissionData& data) const {
    int32_t work = data.m_Work, value = data.m_MissionValue;
    // Of the player's units, those for which the test holds.
    auto count = [&](auto&& test) {
        int32_t num = 0;
        // Units without data are left out, which lets the tests read m_UnitData unchecked.
        for (const auto& unit : m_BattleMain->m_TeamMain[eTeamNo::PLAYER]->m_UnitMain)
            if (unit->m_UnitData && test(*unit)) num++;
        return num;
    };
    auto differs = [value](int32_t item) {
        // Copies item and value, because the returned test outlives this call.
        return [=](const BtlCalcUnitMain& unit) { return unit.m_UnitData->GetParam(item, true) != value; };
    };
    auto isPerson = [value](const BtlCalcUnitMain& unit) {
        return unit.m_UnitData->GetMasterParam(BtlCharaRecord::PERSONAL_ID) == value;
    };
    switch (data.m_MissionType) {
        case eCompMissionType::DEAD_UNDER:
            return work <= value;
        case eCompMissionType::CLEAR_TIME:
            // The limit is in seconds: 60 allows up to 60000 ms inclusive. Widened because a limit
            // above 2147483 would overflow when multiplied.
            return int64_t{value} * 1000 >= work;
        case eCompMissionType::CLEAR_SKILL:
        case eCompMissionType::CLEAR_BTL_ITEM:
        case eCompMissionType::CLEAR_BREAK_FEVER:
            return work >= 1;
        case eCompMissionType::UNIT_NUM_UNDER:
            return count([](auto&) { return true; }) <= value;
        case eCompMissionType::CHARA_TYPE_ONLY:
            // The "only" missions count the units that break the rule, so a single one fails them.
            return count(differs(BtlCalcUnitData::TYPE)) == 0;
        case eCompMissionType::UNIT_LEVEL_UNDER:
            return count([&](auto& unit) { return unit.m_UnitData->GetParam(BtlCalcUnitData::LEVEL, true) > value; }) ==
                   0;
        case eCompMissionType::CHARA_NAME:
            return count(isPerson) >= 1;
        case eCompMissionType::HEAT_RE_ZERO:
            return work <= 0;
        case eCompMissionType::GENDER_ONLY:
            return count(differs(BtlCalcUnitData::GENDER)) == 0;
        case eCompMissionType::CONTINUE_ZERO:
            return m_BattleMain->m_ContinueNum < 1;
        case eCompMissionType::CLEAR_QUEST:
            return true;
        case eCompMissionType::NO_DEAD_CHARA_NAME:
            // Both conditions must hold for the same unit.
            return count([&](auto& unit) { return isPerson(unit) && unit.m_DeadNum == 0; }) >= 1;
        case eCompMissionType::BREAK_OVER:
            return work >= value;
        // Entries that were never set have type NONE and end here.
        default:
            return false;
    }
}
