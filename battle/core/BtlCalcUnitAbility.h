#pragma once
// One passive ability of a unit: up to two effects behind one trigger.
#include <array>

#include "battle/core/BtlCalcDefine.h"
#include "battle/core/BtlRules.h"

class BtlCalcCore;
class BtlCalcTeamMain;
class BtlCalcUnitMain;

class BtlCalcUnitAbility : public BtlCalcDefine {
public:
    ENUM(eAbilityDataItem, DATA_SET, TARGET_TYPE, TARGET_VALUE, TARGET_MAX, USE_TARGET_EFF_B, TARGET_TYPE_EFF_B,
         TARGET_VALUE_EFF_B, TARGET_MAX_EFF_B, TRIGGER_TYPE, TRIGGER_VALUE, EFF_A_TYPE, EFF_A_TIME, EFF_A_COOL_TIME,
         EFF_A_VALUE_FIX, EFF_A_VALUE_LEVEL, EFF_B_TYPE, EFF_B_TIME, EFF_B_COOL_TIME, EFF_B_VALUE_FIX,
         EFF_B_VALUE_LEVEL, NUM);
    static constexpr int32_t eAbirityEffType[ABILITY_EFF_NUM] = {eAbilityDataItem::EFF_A_TYPE,
                                                                 eAbilityDataItem::EFF_B_TYPE};
    static constexpr int32_t eAbirityEffValueLevel[ABILITY_EFF_NUM] = {eAbilityDataItem::EFF_A_VALUE_LEVEL,
                                                                       eAbilityDataItem::EFF_B_VALUE_LEVEL};
    static constexpr int32_t eAbirityEffTime[ABILITY_EFF_NUM] = {eAbilityDataItem::EFF_A_TIME,
                                                                 eAbilityDataItem::EFF_B_TIME};

    BtlCalcUnitAbility(BtlCalcUnitMain& unitMain, bool equipFg);

    BtlCalcCore* m_CalcMain;
    BtlCalcUnitMain* m_UnitMain;
    std::array<BtlCalcTeamMain*, TEAM_NUM> m_TeamMain{};  // 0 the owner's, 1 the opposing; set with the first load
    bool m_EquipFg;
    const BtlAbilityRecord* m_ParamAbility = nullptr;
    const BtlEquipRecord* m_ParamEquip = nullptr;
    std::array<int32_t, eAbilityDataItem::NUM> m_AbilityData{};
    int32_t m_AbilityId = -1, m_AbilityLevel = 0;
    int32_t m_EquipId = -1, m_EquipLevel = 0;
    bool m_IsEquipPotentialAbility = false;
    float m_RestActivateSec = 0;
    int32_t m_CntActivateKeep = 0;
    std::array<std::array<bool, UNIT_NUM>, TEAM_NUM> m_BuffCancelFg{};
    bool m_ActivateRealtimeReq = false, m_ActivateRealtimeFg = false, m_ActivateReqFg = false, m_ActivateKeepFg = false;
    bool m_EffAbilityActivateReq = false;

    // The effect being applied.
    int32_t m_ActiEffType = -1, m_ActiEffFix = 0, m_ActiEffLevel = 0, m_ActiTrigType = 0, m_ActiTrigValue = 0;
    bool m_ActiRealtimeFg = false, m_ActiKeepFg = false;
    float m_ActiReplaceActivateSec = 0;
    int32_t m_ActiTargetValue = 0;
    bool m_ActiOwnTargetB = false;

    bool m_ImmediatelyBeforeDead = false;
    float m_AbilityEffACoolTimeSec = 0, m_AbilityEffBCoolTimeSec = 0;

    // Events that the trigger has used already; none that came before a unit that joins a running battle counts.
    bool m_OldEventsFg = false;
    int32_t m_Common01 = 0, m_Common02 = 0, m_Common03 = 0, m_Common04 = 0, m_Common05 = 0;
    std::array<int32_t, eAbnormalStateType::NUM> m_Common06{}, m_Common07{};
    std::array<int32_t, MINUS_EFFECT_NUM> m_Common08{}, m_Common09{};
    std::array<int32_t, eSpecialEffectType::NUM> m_Common10{};

    std::array<std::array<int32_t, UNIT_NUM>, TEAM_NUM> m_ActTargetList{};
    bool m_SetActTargetFg = false;
    std::array<bool, ABILITY_EFF_NUM> m_ReqReawakeForNoneCondition{}, m_IsAwakeEffForNoneCondition{};
    // Without a condition: what raises parameters for good is not done again after a continue.
    std::array<bool, ABILITY_EFF_NUM> m_RaisedFg{};
    bool m_IsAwakeOpenningFlag = false;
    bool m_InvokeNormalAttackTrigger = false;

    void SetAbilityDataClear();
    void SetAbilityData(int32_t abilityId, int32_t level, bool potential);
    void SetEquipAbilityData(int32_t equipId, int32_t level);
    void ReqReawakeAbility(int32_t effectIndex);
    void SetNewUnitStart();            // the slot holds another unit, or another battle begins
    void SetNewEnemyStart();           // the opposing units are new ones
    void SetNoneFallen(bool ownSide);  // a continue revived all of that side: their next deaths are new ones
    void SetAbilityDataUnitDead() {}
    void SetKnownDead(int32_t num);  // the trigger value of effects that hold after a death: those it has seen

    void ContAbilityActivateCheck(float frameSec, bool opening);
    bool SetEffectActivateCheck(bool& keepFg, float frameSec);
    void ContAbilityUpdate(float frameSec);
    // An id of -1 applies the record itself.
    void SetAbilityActivate(float frameSec, bool keepFg, int32_t abilityId, int32_t level);
    void SetAbilityActivateReq(int32_t effectIndex, int32_t targetType, int32_t targetMax, int32_t abilityId);
    struct ActivateSet {
        int32_t skillSys, effect, restMilli, valueFix, valueLevel;
        bool realtimeFg, keepFg;
        int32_t triggerType, triggerValue, abilityId;
    };
    void SetAbilityActivateSet(int32_t side, int32_t unitPos, const ActivateSet& set);
    void ContAbilityCoolTimeUpdate(float frameSec);

    bool IsOpeningAbility(int32_t priority) const;
    void ContOpeningAbilityActivateCheckAndUpdate(float frameSec, int32_t priority);
    void ContOpeningAbilityEnd() { m_IsAwakeOpenningFlag = false; }

    // Kinds whose entries act only at the moment of an attack or a hit.
    static bool IsAlwaysActiveBuff(int32_t triggerType) {
        return triggerType == eTriggerType::ATTACK_PER || triggerType == eTriggerType::DAMAGE_PER ||
               (triggerType >= eTriggerType::ALLY_ATTACK_INCLUDING_MYSELF &&
                triggerType <= eTriggerType::ALLY_GENDER_ATTACK_INCLUDING_MYSELF) ||
               (triggerType >= eTriggerType::ALLY_DAMAGE_INCLUDING_MYSELF &&
                triggerType <= eTriggerType::ALLY_GENDER_DAMAGE_INCLUDING_MYSELF) ||
               triggerType == eTriggerType::DAMAGE_PER_WITH_TRAIT;
    }
    int32_t GetAbnormalStateNum(int32_t triggerType, int32_t value) const;
    int32_t GetSpecialEffStateNum(int32_t triggerType, int32_t value) const;
    int32_t GetAtkTypeNum(int32_t triggerType, int32_t value) const;
    int32_t GetEffectUnitNum(int32_t triggerType, int32_t value) const;

    int32_t GetAbirityEffType(int32_t item) const { return m_AbilityData[item]; }
    int32_t GetAbirityEffValueLevel(int32_t item) const { return m_AbilityData[item]; }
    const std::array<int32_t, eAbilityDataItem::NUM>& GetAbilityData() const { return m_AbilityData; }
    int32_t TriggerTYPE() const { return m_AbilityData[eAbilityDataItem::TRIGGER_TYPE]; }
    int32_t TriggerValue() const { return m_AbilityData[eAbilityDataItem::TRIGGER_VALUE]; }
    void SetAbilityBuffCancel(int32_t teamNo, int32_t unitPos) { m_BuffCancelFg[teamNo][unitPos] = true; }

private:
    int32_t GetScaledLevel(int32_t trigger, int32_t value, int32_t level) const;
    // The units that a trigger kind counts: the own side for the first, the other for the second, else both.
    template <class Test>
    int32_t CountUnits(bool own, bool other, Test&& test) const;
    bool TakeEvent(int32_t& used, int32_t events, bool all);
    bool ChkEventTrigger(int32_t trigger, int32_t value);
    bool ChkNewBuffTrigger(int32_t trigger, int32_t value);
    int32_t GetStartGaugeNum(bool own, bool other) const;
};
