#pragma once
// What each unit did in a battle; for reports only.
#include <array>

#include "battle/core/BtlCalcDefine.h"

class BtlCalcCollectDataCont : public BtlCalcDefine {
public:
    ENUM(eCollect, unitTakenDamage, unitAttackDamage, unitTakenRecovery, unitTakenRecoveryTimes, unitRecovery,
         unitRecoveryTimes, unitBattleSkillInvokeCount, unitHeatActionInvokeCount, unitNormalAttackCount, NUM);
    using BtlCalcCollectData = std::array<std::array<int32_t, UNIT_NUM>, eCollect::NUM>;  // of a team, by place
    BtlCalcCollectData btlCalcCollectPlayerTeamData{}, btlCalcCollectEnemyTeamData{};

    void RecordUnitTakenDamage(int32_t team, int32_t pos, int32_t value) {
        Add(team, pos, eCollect::unitTakenDamage, value);
    }
    void RecordUnitAttackDamage(int32_t team, int32_t pos, int32_t value) {
        Add(team, pos, eCollect::unitAttackDamage, value);
    }
    void RecordUnitTakenRecovery(int32_t team, int32_t pos, int32_t value) {
        Add(team, pos, eCollect::unitTakenRecovery, value);
        Add(team, pos, eCollect::unitTakenRecoveryTimes, 1);
    }
    void RecordUnitRecovery(int32_t team, int32_t pos, int32_t value) {
        Add(team, pos, eCollect::unitRecovery, value);
        Add(team, pos, eCollect::unitRecoveryTimes, 1);
    }
    void RecordUnitBattleSkillInvoke(int32_t team, int32_t pos) {
        Add(team, pos, eCollect::unitBattleSkillInvokeCount, 1);
    }
    void RecordUnitHeatActionInvoke(int32_t team, int32_t pos) {
        Add(team, pos, eCollect::unitHeatActionInvokeCount, 1);
    }
    void RecordUnitNormalAttack(int32_t team, int32_t pos) { Add(team, pos, eCollect::unitNormalAttackCount, 1); }

    // -1 for a team that does not exist.
    int32_t Get(int32_t team, int32_t pos, int32_t what) const {
        return Valid(team, pos) ? (team ? btlCalcCollectEnemyTeamData : btlCalcCollectPlayerTeamData)[what][pos] : -1;
    }
    int32_t GetUnitTakenDamage(int32_t team, int32_t pos) const { return Get(team, pos, eCollect::unitTakenDamage); }
    int32_t GetUnitAttackDamage(int32_t team, int32_t pos) const { return Get(team, pos, eCollect::unitAttackDamage); }
    int32_t GetUnitTakenRecovery(int32_t team, int32_t pos) const {
        return Get(team, pos, eCollect::unitTakenRecovery);
    }
    int32_t GetUnitTakenRecoveryTimes(int32_t team, int32_t pos) const {
        return Get(team, pos, eCollect::unitTakenRecoveryTimes);
    }
    int32_t GetUnitRecovery(int32_t team, int32_t pos) const { return Get(team, pos, eCollect::unitRecovery); }
    int32_t GetUnitRecoveryTimes(int32_t team, int32_t pos) const {
        return Get(team, pos, eCollect::unitRecoveryTimes);
    }
    int32_t GetUnitBattleSkillInvoke(int32_t team, int32_t pos) const {
        return Get(team, pos, eCollect::unitBattleSkillInvokeCount);
    }
    int32_t GetUnitHeatActionlInvoke(int32_t team, int32_t pos) const {
        return Get(team, pos, eCollect::unitHeatActionInvokeCount);
    }
    int32_t GetUnitNormalAttack(int32_t team, int32_t pos) const {
        return Get(team, pos, eCollect::unitNormalAttackCount);
    }

private:
    static bool Valid(int32_t team, int32_t pos) { return team >= 0 && team < TEAM_NUM && pos >= 0 && pos < UNIT_NUM; }
    void Add(int32_t team, int32_t pos, int32_t what, int32_t value) {
        if (!Valid(team, pos)) return;
        AddCount((team ? btlCalcCollectEnemyTeamData : btlCalcCollectPlayerTeamData)[what][pos], value);
    }
};
