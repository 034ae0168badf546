#pragma once
// Judges a quest's three missions.
#include <array>

#include "battle/core/BtlCalcDefine.h"

class BtlCalcBattleMain;

ENUM(eCompMissionType, NONE, DEAD_UNDER, CLEAR_TIME, CLEAR_SKILL, UNIT_NUM_UNDER, CHARA_TYPE_ONLY, UNIT_LEVEL_UNDER,
     CHARA_NAME, HEAT_RE_ZERO, GENDER_ONLY, CLEAR_BTL_ITEM, CONTINUE_ZERO, CLEAR_QUEST, NO_DEAD_CHARA_NAME, BREAK_OVER,
     CLEAR_BREAK_FEVER, NUM);

class BtlCalcMissionData {
public:
    int32_t m_Work = 0;  // a count, milliseconds or a done mark, by type
    int32_t m_MissionType = eCompMissionType::NONE, m_MissionValue = 0;
    bool m_ClearFg = false;       // achieved in this battle
    bool m_StartClearFg = false;  // achieved in an earlier play
};

class BtlCalcMissionMain {
public:
    explicit BtlCalcMissionMain(BtlCalcBattleMain& battleMain) : m_BattleMain(&battleMain) {}

    BtlCalcBattleMain* m_BattleMain;
    std::array<BtlCalcMissionData, 3> m_Data;

    void SetMissionId(int32_t listNo, int32_t type, int32_t value, bool achievedBefore);
    void ContInitQuestStart();
    // The ids of the skills whose damage killed the unit, -1 for empty places.
    void SetDeadData(int32_t teamNo, const std::array<int32_t, 5>& skillIds);
    void SetWaveFinishMain();
    void SetEnemyHeatActionNumAdd();
    void SetBreakNumAdd();
    void ContQuestWinMain();

private:
    void Add(int32_t type, int32_t value);
    bool ChkClear(const BtlCalcMissionData& data) const;
};
