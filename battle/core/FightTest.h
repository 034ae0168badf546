#pragma once
#include <gtest/gtest.h>

#include "battle/core/BtlRunFile.h"

// A started battle whose first frame is still to come.
struct Fight {
    BtlRunCase run = LoadBattleFile("tools/battle/cases/battles.json")[0];
    BtlRules rules = *run.m_Rules;
    BtlView view;
    std::unique_ptr<BtlCalcCore> calc;
    BtlCalcBattleMain* battle = nullptr;

    explicit Fight(int32_t kind = eBattleKind::QUEST) {
        run.m_Launch.m_BattleKind = kind;
        run.m_WaveList = {{{{3}, {1}, {1}, {1}, {1}}}};
    }
    Fight& Start() {
        calc = std::make_unique<BtlCalcCore>(rules, view, run.m_Launch, 1);
        battle = calc->m_BattleMain.get();
        calc->m_FrameSec = 1.0f / 30;
        battle->InitAll();
        run.SetUp(*calc);
        battle->ContInitStart(5);
        battle->ContInitWaveStart();
        battle->ContWaveStartMain();
        return *this;
    }
    void Frames(int32_t num) {
        calc->m_StepMain = BtlCalcCore::eStepMain::CONT_BATTLE_MAIN;
        for (; num > 0; num--) {
            battle->ContGameSpeedUpdate(false, false);
            battle->ContBattleMain();
        }
    }
    BtlCalcUnitMain& Unit(int32_t team, int32_t pos) { return battle->Unit(team, pos); }
    // Resolves a skill at once, without its place in the queue.
    void Use(BtlCalcUnitMain& unit, int32_t skillId, int32_t type = BtlCalcDefine::eActionType::SKILL_ATTACK) {
        unit.m_ActionTypeReq = type;
        unit.m_UnitSkill.GetSkillTargetUnitList(skillId, type);
        unit.SetActionActivate(skillId, 1, -1);
        unit.m_UnitSkill.SetSkillEffDataClear();
    }
    // Its columns, as {BtlAbilityRecord::TRIGGER_TYPE, eTriggerType::HP_PER}.
    void AddAbility(int32_t id, std::initializer_list<std::pair<int32_t, int32_t>> columns) {
        BtlAbilityRecord ability;
        ability.m_Param[BtlAbilityRecord::DATA_ID] = id;
        for (auto [column, value] : columns) ability.m_Param[column] = value;
        rules.m_Ability.Add(ability);
    }
    void AddSkill(int32_t id, std::initializer_list<std::array<int32_t, 5>> effects,
                  int32_t useType = eSkillUseType::BTL_SKILL_ATTACK) {
        BtlSkillRecord skill;
        skill.m_Param[BtlSkillRecord::DATA_ID] = id;
        skill.m_Param[BtlSkillRecord::USE_TYPE] = useType;
        int32_t row = 0;
        for (auto [type, target, fix, level, milli] : effects) {
            int32_t* eff = &skill.m_Param[12 + row++ * BtlSkillRecord::EFF_NUM];
            eff[BtlSkillRecord::TYPE] = type;
            eff[BtlSkillRecord::TARGET_TYPE] = target;
            eff[BtlSkillRecord::VALUE_FIX] = fix;
            eff[BtlSkillRecord::VALUE_LV] = level;
            eff[BtlSkillRecord::TIME_MIN] = milli;
        }
        for (int32_t i = 0; i < 4; i++) skill.m_Param[12 + i * BtlSkillRecord::EFF_NUM + BtlSkillRecord::QTE_DATA] = -1;
        rules.m_Skill.Add(skill);
    }
};

inline void AddBuff(BtlCalcUnitMain& unit, int32_t effect, int32_t fix, int32_t level,
                    int32_t skillSys = BtlCalcDefine::eSkillSys::ACTIVE, int32_t milli = 10000) {
    unit.SetBuffEffectList({.skillSys = skillSys,
                            .effect = effect,
                            .restMilli = milli,
                            .valueFix = fix,
                            .valueLevel = level,
                            .teamNo = unit.m_TeamNo,
                            .unitPos = unit.m_SetPosNo});
}
