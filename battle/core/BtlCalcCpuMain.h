/*
 * Holds one team's decision state and the functions that turn it into actions. ContMain is the
 * entry for each frame and branches by AI level into the semi, manual, automatic or enemy routine,
 * or into the replay. Enemy heat actions follow a table whose clocks are kept in m_EnemyContData,
 * while the automatic level chooses its heat actions by score. Where a unit or a target is picked,
 * -1 stands for none.
 */
#pragma once
// The computer player of one side.
#include <array>

#include "battle/core/BtlCalcDefine.h"
#include "battle/core/BtlRules.h"

class BtlCalcCore;
class BtlCalcHeatActionAI;
class BtlCalcTeamMain;
class BtlCalcUnitMain;

class BtlCalcCpuMain : public BtlCalcDefine {
public:
    ENUM(eScoreItem, ROUGHLY, SKILL_ID, SKILL_LEVEL, SCORE, POWER, POW_PER, BUFF, NUM);
    // NONE means that no clock is running for the row, NOT_POSSIBLE that its condition fails,
    // WAIT_POSSIBLE that it holds.
    ENUM(eEnemyHeatActUseStep, NONE, NOT_POSSIBLE, WAIT_POSSIBLE, NUM);
    // These values are compared directly with the types in the AI pattern rows, so reordering them
    // changes what existing rows mean.
    ENUM(eAiAtkTargetType, RANDOM, MALE, FEMALE, ATTRIBUTE, CHARA_NAME, CHARA_DAMAGE_HIGH, WEAK_ATT, LEADER,
         CHARA_ATK_HIGH, CHARA_HP_LOW, COUNTER_ATK, COUNTER_SKILL, NUM);
    ENUM(eAiSpAtkTargetTypeTerms, NONE, HP_UNDER, UNIT_NUMBER);

    // The state of one row of an enemy's heat table. m_SecUseStep is the time spent in m_UseStep
    // and restarts at 0 when the step changes.
    struct EnemyHeatData {
        float m_SecUseStep = 0;
        int32_t m_CntUseStep = 0, m_UseNum = 0;
        int32_t m_UseStep = eEnemyHeatActUseStep::NONE;
        // The member initialisers are the cleared state, so a new field needs one that suits the
        // start of a wave.
        void SetClear() { *this = {}; }
    };
    // m_SecHeatActionAfter is the wait left after a heat action. m_UseHeatTypeNo is the row last
    // chosen and goes back to -1 when that wait runs out.
    struct EnemyData {
        std::array<EnemyHeatData, eEnemyHeatActionType::NUM> m_HeatData;
        float m_SecHeatActionAfter = 0;
        int32_t m_UseHeatTypeNo = -1, m_UseHeatActionNum = 0;
        void SetClear() { *this = {}; }
    };
    struct EnableAutoHeatList {
        int32_t m_UnitPos;
        bool m_IsPowerUp;
    };

    explicit BtlCalcCpuMain(BtlCalcTeamMain& teamMain);
    ~BtlCalcCpuMain();

    BtlCalcCore* m_CalcMain;
    BtlCalcTeamMain* m_TeamMain;
    BtlCalcTeamMain* m_OpTeamMain = nullptr;
    std::unique_ptr<BtlCalcHeatActionAI> m_btlCalcHeatActionPvPAI;
    // Indexed by unit position.
    std::array<EnemyData, UNIT_NUM> m_EnemyContData;
    std::array<std::array<int32_t, eScoreItem::NUM>, UNIT_NUM> m_HeatAiSkillScore{};
    float m_SecHeatAiInterval = 0, m_HeatActionPosiPer = 0;
    int32_t m_HeatActionPosiNum = 0, m_HeatActionPowUpPosiNum = 0, m_AiLevel = 0;
    // The plain attack chosen in this frame, reset to -1 at the start of ContMain.
    int32_t m_ActionUnitPos = -1, m_TargetUnitPos = -1, m_ActionType = -1;
    // One flag for the whole team, not one for each unit; only the start of a wave clears it.
    bool m_AiTypePatternSpFg = false;
    // Seconds of battle time left; at 0 or below, the next drunk unit that is ready may act.
    float m_AutoHACoolTimeForDrunk = 0;

    void InitAll();
    void ContInitStart() {}
    void ContRelease() {}
    void ContInitWaveStart();
    void ContMain();

    // --- Action and target choice
    bool ContAiNormalAttackCheck(int32_t unitPos) const;
    bool ContAiSkillAttackCheck(int32_t unitPos, int32_t& targetPos);
    void ContSpBattleStartBSAction();
    // Defined in BtlCalcCpuMain.cpp, so only code in there can instantiate it.
    template <class F>
    void ContAiPlayerMain(F takes);
    void ContAiSemiMain();
    void ContAiManualMain();
    void ContAiAutoMain();
    void ContAiReplayMain();
    void ContAiEnemyMain();
    void ContCheckAutoHeatForDrunkBuff();
    int32_t CheckEnemyAutoHeatForDrunkBuff(bool& powerUp);
    int32_t CheckEnemyForceInvokeHeatAction(bool& powerUp) const;
    int32_t GetAiAtkTargetMain(int32_t unitPos);
    int32_t GetAiAtkTargetRandom(bool exclude);
    int32_t GetRandomUnitPos(const BtlCalcTeamMain& team);
    int32_t GetAiEnemyNormalAttackTarget(int32_t unitPos, bool heatAction);

    // --- Heat actions of enemies with a table
    bool ContAiEnemyHeatActionCheck(int32_t unitPos);
    bool ContAiEnemyHeatActionUseCheck(int32_t unitPos);
    void AddHeatUseNum(int32_t unitPos, int32_t heatType);

    // --- Heat actions by score
    int32_t ContAiAutoHeatActionCheck(int32_t& targetPos, bool& powerUp);
    bool ContAiAutoHeatActionScore(bool powerUp);
    void ContAiAutoHeatActionScoreRecoverHpSolo(int32_t damageMax, bool powerUp);
    void ContAiAutoHeatActionScoreRecoverHpRange(int32_t damageMax, bool powerUp);
    int32_t ContAiAutoHeatActionTimeMiddle(int32_t& targetPos, bool early);
    int32_t ContAiAutoHeatActionRecoverRange();
    int32_t ContAiAutoHeatActionRevival(int32_t& targetPos);
    int32_t ContAiAutoHeatActionRecoverSolo(int32_t& targetPos);
    int32_t ContAiAutoHeatActionProvocation();
    int32_t ContAiAutoHeatActionAttackRange(int32_t& later3, int32_t& later2);
    int32_t ContAiAutoHeatActionAttackSolo(int32_t& targetPos, int32_t& laterPos, int32_t& laterTargetPos);
    int32_t ContAiAutoHeatActionBuff(int32_t kind);
    int32_t ContAiAutoHeatActionDebuff(int32_t kind);
    int32_t ContAiAutoHeatActionFinal(int32_t& targetPos);
    int32_t GetAttackDamage(int32_t unitPos, int32_t targetPos, const BtlSkillRecord& skill, int32_t skillLevel,
                            int32_t attack, int32_t buff) const;
    int32_t GetSkillTargetNumber(bool enemySide, int32_t skillId) const;
    // The heat gauge that the unit needs for that skill, 0 or more.
    static int32_t GetHeatActionCost(const BtlCalcUnitMain& unit, int32_t skillId);

private:
    std::vector<EnableAutoHeatList> GetEnableAutoHeatList();
    int32_t PickAutoHeatForDrunk(bool& powerUp);
    // What the first effect of a skill heals.
    struct Heal {
        int32_t percent = 0, number = 0;
        // A percentage above 0 takes precedence over the fixed number: 15 percent of 2000 maximum
        // HP gives 300.
        int32_t GetAmount(int32_t hpMax) const { return percent > 0 ? MulDiv(hpMax, percent, 100) : number; }
    };
    Heal GetHeal(int32_t skillId, int32_t skillLevel) const;
    bool IsUnable(int32_t unitPos) const;
    int32_t GetRangeBuff(int32_t roughly, bool debuff) const;
    int32_t PickRandom(const std::vector<int32_t>& positions);
    int32_t GetAiAtkTargetFromType(int32_t unitPos, int32_t type, int32_t value, bool& final);
};
