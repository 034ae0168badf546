#pragma once
// What each unit did in a battle; for reports only.
#include <array>

#include "battle/core/BtlCalcDefine.h"

class BtlCalcCollectDataCont : public BtlCalcDefine {
public:
    ENUM(eCollect, TakenDamage, AttackDamage, TakenRecovery, TakenRecoveryTimes, Recovery, RecoveryTimes,
         BattleSkillInvoke, HeatActionInvoke, NormalAttack, NUM);

    void RecordUnitTakenDamage(int32_t team, int32_t pos, int32_t value) {
        Add(team, pos, eCollect::TakenDamage, value);
    }
    void RecordUnitAttackDamage(int32_t team, int32_t pos, int32_t value) {
        Add(team, pos, eCollect::AttackDamage, value);
    }
    void RecordUnitTakenRecovery(int32_t team, int32_t pos, int32_t value) {
        Add(team, pos, eCollect::TakenRecovery, value);
        Add(team, pos, eCollect::TakenRecoveryTimes, 1);
    }
    void RecordUnitRecovery(int32_t team, int32_t pos, int32_t value) {
        Add(team, pos, eCollect::Recovery, value);
        Add(team, pos, eCollect::RecoveryTimes, 1);
    }
    void RecordUnitBattleSkillInvoke(int32_t team, int32_t pos) { Add(team, pos, eCollect::BattleSkillInvoke, 1); }
    void RecordUnitHeatActionInvoke(int32_t team, int32_t pos) { Add(team, pos, eCollect::HeatActionInvoke, 1); }
    void RecordUnitNormalAttack(int32_t team, int32_t pos) { Add(team, pos, eCollect::NormalAttack, 1); }

    // -1 for a team that does not exist.
    int32_t Get(int32_t team, int32_t pos, int32_t what) const {
        return Valid(team, pos) ? m_Data[team][what][pos] : -1;
    }
    int32_t GetUnitTakenDamage(int32_t team, int32_t pos) const { return Get(team, pos, eCollect::TakenDamage); }
    int32_t GetUnitAttackDamage(int32_t team, int32_t pos) const { return Get(team, pos, eCollect::AttackDamage); }
    int32_t GetUnitTakenRecovery(int32_t team, int32_t pos) const { return Get(team, pos, eCollect::TakenRecovery); }
    int32_t GetUnitTakenRecoveryTimes(int32_t team, int32_t pos) const {
        return Get(team, pos, eCollect::TakenRecoveryTimes);
    }
    int32_t GetUnitRecovery(int32_t team, int32_t pos) const { return Get(team, pos, eCollect::Recovery); }
    int32_t GetUnitRecoveryTimes(int32_t team, int32_t pos) const { return Get(team, pos, eCollect::RecoveryTimes); }
    int32_t GetUnitBattleSkillInvoke(int32_t team, int32_t pos) const {
        return Get(team, pos, eCollect::BattleSkillInvoke);
    }
    int32_t GetUnitHeatActionlInvoke(int32_t team, int32_t pos) const {
        return Get(team, pos, eCollect::HeatActionInvoke);
    }
    int32_t GetUnitNormalAttack(int32_t team, int32_t pos) const { return Get(team, pos, eCollect::NormalAttack); }

private:
    static bool Valid(int32_t team, int32_t pos) { return team >= 0 && team < TEAM_NUM && pos >= 0 && pos < UNIT_NUM; }
    void Add(int32_t team, int32_t pos, int32_t what, int32_t value) {
        if (Valid(team, pos)) AddCount(m_Data[team][what][pos], value);
    }
    std::array<std::array<std::array<int32_t, UNIT_NUM>, eCollect::NUM>, TEAM_NUM> m_Data{};
};
