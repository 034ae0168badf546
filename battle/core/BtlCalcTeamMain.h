/*
 * Declares the state that the units of a side share: the gauge, the unit counts, the attack
 * counters and the item slots. Its fields are public, so other code works on them directly:
 * ability code scales effects by the number of fallen units and adds to the gauge and the attack
 * counters, while the party triggers compare against the living units. The two sides reach each
 * other through OpTeam. The units, their data and the computer player are held by unique_ptr and
 * die with the team.
 */
#pragma once
// One side of a battle: five units, their data of every wave, a computer player, the heat gauge and the battle items.
#include <array>

#include "battle/core/BtlCalcCpuMain.h"
#include "battle/core/BtlCalcUnitData.h"
#include "battle/core/BtlCalcUnitMain.h"

class BtlCalcTeamMain : public BtlCalcDefine {
public:
    // Number of rows in m_OugiList, whose valid indexes are therefore 0 to 255.
    static constexpr int32_t OUGI_ACTIVATE_MAX = 256;
    ENUM(eOugiListItem, OUGI_ID, OUGI_LEVEL, NUM);
    ENUM(eGuildBuffListType, ATTACK, DEFENSE, CRITICAL, BSCT, NUM);
    // STOCK and FIELD count up from 0 and index the rows of m_BtlItemSkillList. NONE is -1 and
    // must not be used as an index.
    ENUM(eBtlItemType, NONE = -1, STOCK, FIELD, NUM);
    ENUM(eBtlItemItem, SKILL_ID, SKILL_LEVEL, DROP_UNIT_POS, NUM);

    BtlCalcTeamMain(BtlCalcBattleMain& battleMain, int32_t teamNo);
    ~BtlCalcTeamMain();

    BtlCalcCore* m_CalcMain;
    BtlCalcBattleMain* m_BattleMain;
    // Ability code gets the other side's number by flipping the lowest bit, so the two sides have
    // to be 0 and 1.
    int32_t m_TeamNo, m_OpTeamNo;
    // By wave row and slot: the player's side has one row for all waves, the enemy's row w - 1 for wave w.
    std::vector<std::array<std::unique_ptr<BtlCalcUnitData>, UNIT_NUM>> m_UnitData;
    std::array<std::unique_ptr<BtlCalcUnitMain>, UNIT_NUM> m_UnitMain;
    std::unique_ptr<BtlCalcCpuMain> m_CpuMain;

    float m_HeatGaugeMax = 0, m_HeatGaugeNow = 0, m_HeatGaugePer = 0, m_HeatGaugeFraction = 0, m_HeatGaugeNumber = 0,
          m_HeatGaugeAuto = 0;
    float m_HeatGaugeUseReq = 0;  // reserved by pending heat actions: 0 or less
    float m_SecHeatActionChargeMax = 0, m_SecHeatActionChargeNow = 0, m_HeatActionChargePer = 0;
    float m_GvGDamagePer = 1.0f;
    int32_t m_AtkDamageWeakPer = 100, m_AtkDamageResistPer = 100;
    std::array<std::array<int32_t, eOugiListItem::NUM>, OUGI_ACTIVATE_MAX> m_OugiList;
    std::array<std::array<int32_t, eBtlItemItem::NUM>, eBtlItemType::NUM> m_BtlItemSkillList;
    std::array<int32_t, UNIT_NUM> m_UnitReDamage{};
    std::array<int32_t, eGuildBuffListType::NUM> m_GuildBuffList;
    int32_t m_FriendUnitPosNo = -1;
    // Slots count from 0, so -1 stands for no unit.
    int32_t m_HeatActionUnitPosReq = -1, m_HeatActionTargetPosReq = -1, m_HeatGaugeUsePosNo = -1;
    // Party-size triggers compare with m_AliveUnitNum, and m_DeadOrNonParticipationUnitNum
    // multiplies the level of effects that grow with the fallen. A stale count changes both when
    // abilities start and how strong they are.
    int32_t m_DeadUnitNum = 0, m_AliveUnitNum = 0, m_DeadOrNonParticipationUnitNum = 0;
    int32_t m_BattlePower = 0;  // of all its units, from the wave's start
    int32_t m_LastActionUnitPos = -1, m_LastActionType = -1, m_LastTarUnitPos = -1;
    int32_t m_GuildRank = 0, m_GvGStyle = 0;
    int32_t m_MaxReDamage = 0;
    int32_t m_NormalAttackNum = 0, m_SkillAttackNum = 0, m_HeatActionNum = 0;
    bool m_HeatActionFg = false, m_BtlItemSkillFg = false, m_TutoChargeFg = false, m_TeamExtinctionPreFg = false;
    int32_t m_AiLevel = eAiLevel::MANUAL;
    int32_t m_ForceInvokeHeatActionPriority = 0;

    BtlCalcTeamMain& OpTeam() const;

    void InitAll();
    void ContInitStart();
    void ContRelease();
    void ContInitWaveStart();
    void ContInitContinue();
    void ContBuffEffectClear();
    void ContWaveStartMain();
    void ContWaveIntervalMain();
    void ContOpeningMainStart(int32_t priority);
    void ContOpeningMainEnd();
    void InitResultStart();
    void ContBeforeMain();
    void ResetFlags();
    void ContMain();
    void SetOugiData(int32_t row, int32_t ougiId, int32_t level);
    void SetGuildBuffData(int32_t type, int32_t value);

    void SetHeatActionGaugeNow(float value);
    // Abilities call this once per chosen target, even a fallen one, because the gauge belongs to
    // the team and not to the unit.
    void SetHeatActionGaugeAdd(float amount);
    void SetHeatActionGaugeAdd_NoCorrect(float amount);
    void SetHeatActionGaugeAddCom(float amount, float rate);
    void SetHeatActionGaugeUseReqAdd(float amount, int32_t unitPos);
    void SetHeatActionGaugeUseReqClear();
    void SetHeatActionReq(int32_t unitPos, int32_t targetPos, bool powerUp);
    void SetHeatActionCancel(int32_t unitPos);
    bool ChkHeatActionChargeNow(int32_t unitPos) const;
    float GetHeatActionChargeNow(int32_t unitPos) const;
    // The ability effect calls this whatever its draw gives; the draw decides only powerUp.
    void SetForceInvokeHeatAction(int32_t unitPos, bool powerUp);

    int32_t SetActionActivateReq(int32_t unitPos, int32_t actionType, int32_t targetPos);
    void SetActionActivate(int32_t unitPos, int32_t skillId, int32_t skillLevel, float per);
    // An ability effect that lengthens the combo also adds here, so the count can be higher than
    // the attacks made.
    void SetNormalAttackNumAdd(int32_t num) { m_NormalAttackNum += num; }
    void SetSkillAttackNumAdd(int32_t num) { m_SkillAttackNum += num; }
    void SetHeatActionNumAdd(int32_t num) { m_HeatActionNum += num; }
    // Three normal attacks, two skills and one heat action give a chain of 6.
    int32_t ChainNum() const { return m_NormalAttackNum + m_SkillAttackNum + m_HeatActionNum; }
    void SetTatalReDamageAdd(int32_t damage, int32_t unitPos);
    void SetPlayerAiLevelChange();
    bool ChkTeamExtinctionPre();
    int32_t GetFallenNum() const;  // slots that hold a unit, but no living one
    // The party triggers pass the tens digit of their value to these three and compare the result
    // with the ones digit.
    int32_t GetAliveTargetAttributeNum(int32_t value) const;
    int32_t GetAliveTargetAtkTypeNum(int32_t value) const;
    int32_t GetAliveTargetGenderNum(int32_t value) const;

    // Battle items.
    int32_t SetBtlItemSkillReq(int32_t actionType);
    void SetBtlItemSkillId(int32_t skillId, int32_t level, int32_t type, int32_t dropUnitPos);
    int32_t GetBtlItemSkillId(int32_t& skillId, int32_t& level, int32_t type) const;
    // Forgets only the unit that dropped the item; the skill and level in the row stay. The type
    // is used as the index, so it must be STOCK or FIELD.
    void SetBtlItemSkillIdUnitPosClear(int32_t type) { m_BtlItemSkillList[type][eBtlItemItem::DROP_UNIT_POS] = -1; }
    void SetBtlItemFromFieldToStock();

private:
    void SetKnownDead();
    void CountUnits();
    void InitGvGWave();
    void ContHeatActionCharge();
};
