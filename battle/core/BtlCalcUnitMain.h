#pragma once
// One of the five unit slots of a side: all that changes in a battle for one character or enemy. Its operations stand
// in one file a subject: BtlCalcUnitMain.cpp, ...Gauge.cpp, ...Hp.cpp, ...Action.cpp, ...State.cpp, ...Buff.cpp,
// ...BuffValue.cpp, ...Trigger.cpp, ...Ability.cpp.
#include <array>
#include <span>

#include "battle/core/BtlCalcSkillData.h"
#include "battle/core/BtlCalcUnitAbility.h"
#include "battle/core/BtlCalcUnitSkill.h"

class BtlCalcBattleMain;
class BtlCalcUnitData;

// An entry of the buff list, by eBuffListItem; EFFECT -1 marks a free row.
using BtlBuffEffect = std::array<int32_t, BtlCalcDefine::eBuffListItem::NUM>;

class BtlCalcUnitMain : public BtlCalcDefine {
public:
    static constexpr int32_t DAMAGE_LIST_MAX = 256, HP_RECOVER_LIST_MAX = 64, UNIT_BUFF_LIST_MAX = 256,
                             BUFF_OVER_REST_MAX = 600000, BUFF_EFF_ACTIVATE_MAX = 16,
                             SP_BATTLE_START_SKILL_GAGUE_FOR_ATTACK = 400,
                             SP_BATTLE_START_SKILL_GAGUE_FOR_DEFFENCE = 300;
    static constexpr int32_t HELI_SPINE_NO = 1102140;
    ENUM(eDamageListItem, DAMAGE, STAT, DISP_TIME, BREAK, SKILL_ID, EFF_RAG, BY_TEAM_NO, BY_UNIT_POS, DEF_CUT_PER,
         GET_DAMAGE, CRITICAL, COMBO, DAMAGE_OPTION, NUM);
    ENUM(eRecoverListItem, RECOVER, SKILL_ID, OVER_RECOVER_INFO, NUM);
    ENUM(eBuffActivateEffItem, ABILITY_ID, COUNT, NUM);
    ENUM(eCharaAnimeItem, NONE, DAMAGE, ATTACK, DEAD, DAMAGE_PIYO, PROVOCATION, APPARENT_DEATH, REVIVAL, CONTINUE,
         SKILL_ATTACK);
    using eBuffIdentify = BtlCalcSkillData::eBuffIdentify;
    using eBuffClearTargetType = BtlCalcSkillData::eBuffClearTargetType;
    using DamageRow = std::array<int32_t, eDamageListItem::NUM>;
    using RecoverRow = std::array<int32_t, eRecoverListItem::NUM>;

    BtlCalcUnitMain(BtlCalcTeamMain& teamMain, int32_t setPosNo);
    ~BtlCalcUnitMain();
    BtlCalcUnitMain(const BtlCalcUnitMain&) = delete;

    // --- Owned objects and links
    BtlCalcCore* m_CalcMain;
    BtlCalcBattleMain* m_BattleMain;
    BtlCalcTeamMain* m_TeamMain;
    int32_t m_SetPosNo, m_TeamNo;
    BtlCalcUnitSkill m_UnitSkill;
    // All 26 in the order in which they are always visited; the spans are parts of it.
    std::vector<BtlCalcUnitAbility> m_Ability;
    std::span<BtlCalcUnitAbility> m_UnitLeaderAbility, m_UnitBossAbility, m_UnitAbility, m_UnitEquipAbility,
        m_UnitEquipPotentialAbility;
    BtlCalcUnitData* m_UnitData = nullptr;   // null in an empty slot
    std::array<float, 2> m_EffectBasePos{};  // written by those who draw the unit, as m_SpineModelPos
    std::array<float, 3> m_SpineModelPos{};

    // --- State
    int32_t m_UnitStatReq = eUnitStat::NONE, m_UnitStat = eUnitStat::NONE, m_CntUnitStat = -1;
    float m_SecUnitStat = 0;
    bool m_UnitAliveFg = false, m_DisableAbility = false, m_UnitLastActionFg = false;
    float m_UnitLastActionSec = 0;

    // --- HP
    int32_t m_HpMax = 0, m_HpNow = 0, m_HpAddMax = 0, m_HpAddMaxReq = 0, m_TemporaryHpMax = 0;
    float m_HpPer = 0, m_HpPerOld = 0;
    float m_SecApparentDeath = 0;

    // --- Gauges, break, cool-downs (seconds)
    float m_AttackGaugeMax = 0, m_AttackGaugeNow = 0, m_ActGaugeMax = 0, m_ActGaugeNow = 0, m_ActGaugeAddNormalAtk = 0;
    bool m_AttackGaugeFullFg = false, m_ActGaugeFullFg = false;
    int32_t m_BreakGaugeMax = 0, m_BreakGaugeNow = 0, m_BreakNum = 0;
    float m_SecBreakStatRest = 0, m_SecBreakStatMax = 0;
    bool m_BreakStatFg = false, m_BreakFeverFg = false;
    float m_SecSkillAttackCool = 0, m_SecSkillAttackCoolMax = 0, m_SecHeatActionCool = 0, m_SecHeatActionCoolMax = 0;

    // --- Skill attack, heat action, action request
    int32_t m_SkillAttackNeed = 0;
    bool m_SkillAttackPosiFg = false, m_SkillAttackFg = false, m_SkillAttackCutinReq = false,
         m_AttributeAttackFg = false, m_IsFirstBSFg = false;
    float m_SecHeatActionChargeMax = 0, m_SecHeatActionChargeNow = 0, m_SecHeatActionChargeStart = 0,
          m_HeatActionChargePer = 0;
    bool m_HeatActionPosiFg = false, m_PowerUpHeatActionPosiFg = false, m_HeatActionChargeFg = false,
         m_HeatActionFg = false, m_PowerUpHeatFg = false;
    int32_t m_HeatActionTargetPosReq = -1;
    float m_NextActionHeatGaugePer = 0;
    bool m_AutoHeatReqByDrunk = false;
    int32_t m_ForceInvokeHeatActionPriority = -1;
    bool m_ForceInvokeHeatActionPowerUp = false;
    int32_t m_ActionTypeReq = -1, m_ActionTargetPos = -1, m_CpuActionTypeReq = -1;

    // --- Rings of pending damage and healing: row N lies at N modulo the size
    std::array<DamageRow, DAMAGE_LIST_MAX> m_DamageList;
    std::array<RecoverRow, HP_RECOVER_LIST_MAX> m_HpRecoverList;
    int32_t m_DamageLastListNo = -1, m_DamageGetListNo = 0, m_HpRecoverLastListNo = -1, m_HpRecoverGetListNo = 0;

    // --- Abnormal and special states
    int32_t m_AbnormalState = 0, m_SpecialEffState = 0;  // bit N: state N
    bool m_ParalysisFg = false;

    // --- Buff list. Rows change only through WriteBuffEffect and SetBuffEffectClearOne, which keep the counts.
    std::array<BtlBuffEffect, UNIT_BUFF_LIST_MAX> m_BuffEffectList;
    std::array<std::array<int32_t, eBuffActivateEffItem::NUM>, BUFF_EFF_ACTIVATE_MAX> m_BuffActivateEffectList;
    int32_t m_BuffListNo = 0, m_BuffListLastNo = -1, m_LastUseSkillUniqId = -1;
    std::array<int16_t, eSkillEffItem::NUM> m_BuffEffectNum{};  // entries by effect: most questions end here

    // --- Parameters with buffs, refreshed every frame
    int32_t m_ParamAtkAddBuff = 0, m_ParamDefAddBuff = 0, m_ParamSpAddBuff = 0;

    // --- Counters
    int32_t m_DeadNum = 0, m_ComebackNum = 0, m_HealNum = 0, m_HealBySkillNum = 0;
    float m_HealAddOldTime = -1, m_HealBySkillAddOldTime = -1;
    bool CounterFlag = false, AvoidFlag = false, ReflectionFlag = false, ClearAbnormalStateFlag = false,
         m_ClearSpecialEffectFlag = false;
    int32_t CounterNum = 0, AvoidNum = 0, ReflectionNum = 0, AttackCount = 0, NormalAttackCount = 0, targetUnitPos = 0,
            DamageCount = 0, TeamProtectDamageCount = 0, UsePlusBuffNum = 0;
    std::array<int32_t, eAbnormalStateType::NUM> ClearAbnormalStateNum{};
    std::array<int32_t, MINUS_EFFECT_NUM> ClearMinusBuffNumForVerOneTime{};
    std::array<int32_t, eSpecialEffectType::NUM> m_ClearSpecialEffectNum{};

    // --- Computer player, boss
    int32_t m_CpuAiAtkTargetType = 0, m_CpuAiAtkTargetValue = 0;
    float m_EnemyAiHeatActionTiming1 = 0, m_EnemyAiHeatActionTiming2 = 0;
    bool m_BossFg = false, m_GuardBossFg = false, m_GuardBossHideFg = false;

    // --- Requests to those who draw the unit
    int32_t m_CharaAnimeReq = eCharaAnimeItem::NONE;
    float m_SecCharaAnimeReq = 0;
    int32_t m_DamageSkillUseType = eSkillUseType::BTL_ATK_ATTRIBUTE;
    int32_t m_StepModelAtkAnime = -1;
    bool m_ModelShakeReq = false, m_ModelShakeFractureOrDrunkReq = false;
    int32_t m_BodyLoopSeBufNo = -1;

    // ===== Life of a slot
    void SetClear();
    bool InitParamData(BtlCalcUnitData* unitData, int32_t continueNum, bool continueFg);
    void ContInitWaveStart(int32_t continueNum, bool continueFg);
    void ContInitContinue();
    void ContWaveStartMain();
    void ContWaveIntervalMain();
    void ContBeforeMain();
    void ContAfterMain();
    void ContMain();
    void UpdateParamAddBuff();
    void InitResultStart() { m_SkillAttackPosiFg = false; }
    bool IsDead() const { return m_UnitStat == eUnitStat::DEAD || m_UnitStat == eUnitStat::APPARENT_DEATH; }
    bool IsDeadOrNonParticipation() const { return IsDead() || m_UnitStat == eUnitStat::NONE; }
    bool IsAliveStat() const { return m_UnitStat == eUnitStat::NORMAL || m_UnitStat == eUnitStat::KNOCKBACK; }
    int32_t ExSkillState() const;
    void SetUnitStatReq(int32_t stat) { m_UnitStatReq = stat; }
    void SetCharaAnimeReq(int32_t anime, int32_t useType = eSkillUseType::BTL_ATK_NORMAL);
    bool IsHeli() const;
    void PlayHeliBodyLoopSe();
    void StopBodyLoopSe();

    // ===== Gauges and cool-downs
    bool ChkUnitStop() const;
    void InitActGaugeAddNormalAtk();
    void SetActGaugeAddRealtime();
    void SetActGaugeAdd(float amount);
    void SetActGaugeAddAttackNormal(int32_t percent);
    void SetActGaugeClear();
    void SetAttackGaugeClear() { m_AttackGaugeNow = 0; }
    void SetBreakGaugeNow(int32_t value);
    void SetBreakGaugeAdd(int32_t amount);
    void SetBreakStatStart();
    void SetBreakStatClear(bool anime);
    void ContBreakStatUpdate();
    void ContSkillAttackCoolUpdate();
    void SetSkillAttackCoolSec(int32_t milli);
    void SetHeatActionCoolSec(int32_t milli);
    void SetSkillAttackCoolSecNum(float sec) { m_SecSkillAttackCool = std::max(sec, 0.0f); }
    void SetHeatActionCoolSecNum(float sec) { m_SecHeatActionCool = std::max(sec, 0.0f); }
    void SetSkillAttackCoolStartRandom();  // the first wave's shortened cool-down
    void SetSkillCoolTimeValuePer(int32_t value, bool effect);
    void SetSkillCoolTimeValueSec(int32_t value, bool effect);
    void SetHeatActionCoolTimeValuePer(int32_t value, bool effect);
    void SetHeatActionCoolTimeValueSec(int32_t value, bool effect);
    float GetHeatActionCoolTimeRate(int32_t percent) const;
    // What an ability of this unit changes of a cool-down, by its corrections; false when they turn it round.
    bool CorrectSkillCoolTimeValue(int32_t& value) const;

    // ===== Damage and healing, death and revival
    void SetHpNow(int32_t hp);
    void SetHpAdd(int32_t amount);
    int32_t GetHpNow() const { return m_HpNow; }
    int32_t HpNow() const { return m_HpNow; }
    int32_t GetMaxHP() const {
        int32_t max = m_HpMax;
        AddCount(max, m_TemporaryHpMax);
        return max;
    }
    int32_t HpMax() const { return GetMaxHP(); }
    float HpPer() const { return m_HpPer; }
    int32_t TemporaryHpMax() const { return m_TemporaryHpMax; }
    void SetHpMax(int32_t hpMax) { m_HpMax = hpMax; }
    void RequestPlusHpMax(int32_t amount) { AddCount(m_HpAddMaxReq, amount); }
    void ContNowHpCheck();
    void ContHpMaxUpdate();
    struct Damage {
        int32_t damage, stat, breakDamage = 0, skillId = -1, teamNo = -1, unitPos = -1, defCutPer = 0;
        float delay = 0;
        int32_t critical = 0, option = 0;
    };
    void SetDamageList(const Damage& damage);
    void SetDamageAdjust(int32_t amount);  // of the newest one
    int32_t GetDamageList(int32_t listNo, int32_t& damage, int32_t& skillId, int32_t& option);
    const DamageRow& GetDamageList(int32_t listNo) const;
    struct DamageDisp {
        int32_t damage = -1, dispTime = -1, critical = 0, skillId = -1, teamNo = -1, unitPos = -1;
        float delay = 0;
        int32_t cutPer = 0;
    };
    int32_t GetDamageListDispTime(int32_t listNo, DamageDisp& disp) const;
    void SetDamageListDispTime(int32_t listNo, int32_t milli);
    bool ChkAliveAddDamage() const;
    void ContHpDamageCheck();
    void SetHpRecoverList(int32_t amount, int32_t skillId, int32_t overRecoverInfo);
    int32_t GetHpRecoverList(int32_t listNo, int32_t& skillId, int32_t& overRecoverInfo) const;
    void ContHpRecoverCheck();
    void AddHealCount();
    void AddHealBySkillCount();
    bool SetDeadStart(const std::array<int32_t, 5>& skillIds, bool immortalityPenetrate);
    void ContApparentDeathUpdate();
    void SetRevivalDeadStart();
    void SetEffectSpecialRevive();
    void AddTakenDamage(int32_t amount);
    void AddTakenDamageSelf(int32_t amount);
    void MoveTakenDamageSelf();
    int32_t GetTakenDamage() const;
    void ResetTakenDamage();

    // ===== Action requests and heat-action charge
    void ContSkillAttackPosiCheck();
    void ContHeatActionPosiCheck();
    bool SetActionReq(int32_t type, int32_t targetPos, bool powerUp);
    bool SetSqBattleStartBSActionReq(int32_t targetPos);
    void SetActionActivateReq(int32_t type, int32_t targetPos);
    void SetCpuActionTypeReq(int32_t type) { m_CpuActionTypeReq = type; }
    void SetActionActivate(int32_t skillId, int32_t skillLevel, float per);
    void ContActionReqMain(int32_t skillId, int32_t skillLevel, float per);
    void GetActionTypeToSkillId(int32_t type, int32_t& skillId, int32_t& skillLevel) const;
    int32_t GetSkillLevel(int32_t skillId) const;
    float GetActionHeatGaugeAdd(int32_t skillId, int32_t actionType);
    // The heat action's change of the gauge, 0 or less; 9999 when there is none.
    int32_t GetHeatActionGaugeUse(bool powerUp) const;
    bool CheckImpossibleSkillAttackByEffect() const;
    void SetHeatActionChargeStart();
    bool ContHeatActionChargeUpdate();
    void SetHeatActionCancel();
    void SetForceInvokeHeatActionPriority(int32_t priority, bool powerUp);
    // An action of that type was dropped before it began: the unit may ask for it again.
    void SetActionDropped(int32_t type);

    // ===== Abnormal and special states
    void ContAbnormalStateCheck();
    void ContSpecialEffStateCheck();
    bool ChkAbnormalStateCheck(int32_t state) const;
    bool ChkSpeciallEffStateCheck(int32_t state) const;
    bool CheckRestranintAndProcForBattleSkill();
    bool CheckFascinationAndProcForBattleSkill();
    bool CheckFearAndProc(int32_t actionType);
    bool CheckRestranintAndProcForHeatAction();
    bool CheckFascinationAndProcForHeatAction();
    bool CheckDrunkAndProcForHeatAction();
    void SwitchingConfusionAndFascination(int32_t effect);
    void SwitchingDraknessAndFear(int32_t effect);
    void ClearSpecialEffect(int32_t kind);
    int32_t GetStateAbnormalityPer(int32_t effect) const;
    int32_t GetSpecialEffectPer(int32_t effect) const;

    // ===== Buff list
    struct BuffAdd {
        int32_t skillSys, effect, restMilli, valueFix, valueLevel;
        bool realtimeFg = false, keepFg = false;
        int32_t triggerType = -1, triggerValue = 0;
        int32_t teamNo = -1, unitPos = -1, abilityId = -1, skillId = -1, useSkillUniqId = -1, option = 0;
    };
    void SetBuffEffectList(const BuffAdd& add);
    void ContBuffEffectUpdate();
    void UpdateTemporaryHpMax();
    void ContBuffEffectRealtimeDelete();
    void SetBuffEffectClear();
    void SetBuffEffectClearOne(int32_t row);
    void SetBuffEffectClearByPlayer();
    bool SetBuffClear(int32_t target, bool checkOnly = false, bool force = false);
    void SetBuffItemClear(int32_t effect);
    bool SetStatusPlusBuffClear();
    bool SetSpecifiedBuffClear(int32_t group);
    void SetAbilityBuffCancel(int32_t teamNo, int32_t unitPos, int32_t abilityId);
    bool ChkBuffEffectSubValueFix(int32_t effect, int32_t& level, int32_t& fix);
    bool ChkBuffEffectSubValueLvl(int32_t effect, int32_t fix, int32_t& level);
    int32_t PlusBuffBarrier(int32_t fix, int32_t& amount);
    void ChkBuffBarrierMax(BtlBuffEffect& entry) const;
    void ContBuffEffectFill();
    void ContBuffEffectSort() {}
    void ContBuffEffectListUseCheck();
    void SetEffectAbilityActivate(int32_t abilityId, int32_t effect, int32_t fix, int32_t level);
    void ContEffectAbilityActivateUpdate();
    BtlBuffEffect* GetBuffEffectList(int32_t effect);
    const BtlBuffEffect* GetBuffEffectList(int32_t effect) const;
    std::vector<BtlBuffEffect*> GetBuffEffectAllList(int32_t effect);
    bool GetBuffEffectFromListId(int32_t listId, int32_t skillType1, int32_t skillType2, int32_t& effect,
                                 int32_t& level) const;
    std::vector<int32_t> GetBuffEffectNewList(int32_t num, int32_t skillType1, int32_t skillType2) const;
    bool ChkBuffIdentify(int32_t identity, bool withAbilities) const;
    int32_t GetRateInvalidForClearBuff(int32_t effect) const;

    // ===== Buff values
    bool GetBuffEffectValue(int32_t effect, int32_t& level, int32_t& fix,
                            int32_t skillType = eBuffSkillType::ALL) const;
    bool ChkBuffEffect(int32_t effect) const;
    bool GetBuffEffectValueAddFix(int32_t& level, int32_t effect, int32_t skillType, int32_t fix) const;
    // The same values alone, 0 when the unit does not hold the effect.
    int32_t GetBuffLevel(int32_t effect) const;
    int32_t GetBuffFix(int32_t effect) const;
    int32_t GetBuffLevelOf(int32_t effect, int32_t fix) const;
    bool ChkBuffEffectAny(std::initializer_list<int32_t> effects) const;
    // The good effects that targets and triggers ask for, by their number there.
    bool ChkPlusEffectKind(int32_t kind) const;
    float GetBuffEffectAttackPow() const;
    float GetBuffEffectDefensePow() const;
    float GetBuffEffectSpeedPow() const;
    void BaseParamPlusSkillEffProc(int32_t effect, int32_t value);
    int32_t GetInflictBuffPer(int32_t state) const;
    int32_t GetInflictSpacialBuffPer(int32_t state) const;
    int32_t GetAddAttackBuffCorrectionRate(int32_t effect) const;
    void ContBuffEffectHpTimeRecover(const BtlBuffEffect& entry, int32_t oldRest);
    void ContBuffEffectHpTimeDamage(const BtlBuffEffect& entry, int32_t oldRest);
    void ContBuffEffectHeatGaugeTimeAdd(const BtlBuffEffect& entry, int32_t oldRest);

    // ===== After-attack effects and triggers
    void ChkBuffAttackAfter(int32_t skillId, int32_t relTeam, int32_t unitPos);
    void CheckBossAbilityOnAllyAttack(int32_t teamNo);
    void RecoveryOnAllyAttack(int32_t healPos, int32_t teamNo, int32_t bossPos, int32_t abilityIndex,
                              int32_t effectIndex);
    bool ChkSkillEffectTrigger(bool& valueFg, int32_t& value, int32_t triggerType, int32_t triggerValue, int32_t level);
    bool ChkTriggerSituType(int32_t situType) const;
    int32_t GetSupportCharaConditionCount(int32_t triggerType, int32_t triggerValue) const;
    void OnUseHeatGaugeBuff();
    BtlCalcUnitAbility* CheckImmediatelyBeforeDeadTrigger();
    void ChkBtlItemSkill();

    // ===== Abilities
    void ContAbilityActivateCheck();
    void ContAbilityUpdate();
    void LastAbilityCheck();
    void LastAbilityUpdate();
    void ContOpeningAbilityActivateCheckAndUpdate(int32_t priority);
    void ContOpeningAbilityEnd();
    int32_t GetAbilityLevel(int32_t abilityId) const;

private:
    void WriteBuffEffect(int32_t row, const BtlBuffEffect& entry);
    void InitHpMax(bool continued);
    void InitAbility(bool load, bool continueFg);
    void UpdateUnitStat();
};
