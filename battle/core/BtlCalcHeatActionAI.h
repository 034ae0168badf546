/*
 * Declares a chain of three strategies for one team. The base declines every request, the next
 * takes turns through a queue, and the last adds a minimum gauge by overriding a single check. A
 * caller polls CheckCanActivateHeatAction and gets a slot number or the failure value, with the
 * power-up choice in the reference parameter.
 */
#pragma once
// How a computer-played side of a PvP or scout-arena battle takes its heat actions: in turns of a shuffled order.
#include <unordered_map>

#include "battle/core/BtlCalcDefine.h"

class BtlCalcCore;
class BtlCalcTeamMain;
class BtlCalcUnitMain;

class BtlCalcHeatActionAI : public BtlCalcDefine {
public:
    // Slots count from 0, so a negative value cannot be taken for one.
    static constexpr int32_t HEAT_ACTION_ACTIVATION_FAILURE = -1;
    BtlCalcHeatActionAI(BtlCalcTeamMain& team, BtlCalcCore& calc) : btlCalcTeamMain(&team), btlCalcMain(&calc) {}
    virtual ~BtlCalcHeatActionAI() = default;

    // Neither pointer is owned; the team and the core must outlive this object.
    BtlCalcTeamMain* btlCalcTeamMain;
    BtlCalcCore* btlCalcMain;

    virtual int32_t CheckCanActivateHeatAction(bool& powerUp) {
        return powerUp = false, HEAT_ACTION_ACTIVATION_FAILURE;
    }
    virtual void SetPowerUpHeatActionFlgByRand() {}
    virtual bool GetPowerUpHeatActionFlg(int32_t /*slotId*/) { return false; }

protected:
    void Shuffle(std::vector<BtlCalcUnitMain*>& list);
};

// Its checks answer true when they fail.
class BtlCalcHeatActionPvPRandomOnceAI : public BtlCalcHeatActionAI {
public:
    static constexpr int32_t FIRST_ORDER = 0;
    BtlCalcHeatActionPvPRandomOnceAI(BtlCalcTeamMain& team, BtlCalcCore& calc);

    // The front entry is next to act.
    std::vector<BtlCalcUnitMain*> orderOfActivationHeatActionUnit;
    // Keyed by m_SetPosNo, not by queue place, so it stays right when the queue turns.
    std::unordered_map<int32_t, bool> powerUpHeatActionFlg;
    // Seconds left until the front unit is examined again.
    float intervalCounter = 0;

    float HeatActionCheckInterval() const;
    int32_t CheckCanActivateHeatAction(bool& powerUp) override;
    void SetPowerUpHeatActionFlgByRand() override;
    bool GetPowerUpHeatActionFlg(int32_t slotId) override;
    // Virtual so that a subclass can tighten the gauge condition while the order of checks stays
    // the same.
    virtual bool CheckHeatActionGaugeSufficient(const BtlCalcUnitMain& unit);
    void LineFirstOrderUpAtBack();
    bool CheckUnitCount() const;
    bool CheckCalcInterval();
    bool CheckDeadOrNonParticipation(const BtlCalcUnitMain& unit);
    bool CheckHasHeatActionSkill(const BtlCalcUnitMain& unit);
    bool CheckHeatActionLevel(const BtlCalcUnitMain& unit);
    bool CheckHeatActionPosiFg(const BtlCalcUnitMain& unit) const;
    bool CheckAbnormal(const BtlCalcUnitMain& unit);
    bool CheckSpecialEffect(const BtlCalcUnitMain& unit);
    int32_t DecideHeacActionActionableUnitPos(const BtlCalcUnitMain& unit, bool& powerUp);

private:
    bool PassOver(bool fails);
};

class BtlCalcHeatActionPvPRandomOnceAndHeatGaugeOrMoreAI : public BtlCalcHeatActionPvPRandomOnceAI {
public:
    static constexpr int32_t HEAT_ACTION_ACTIVATION_REFERENCE_GAUGE = 500;
    using BtlCalcHeatActionPvPRandomOnceAI::BtlCalcHeatActionPvPRandomOnceAI;
    bool CheckHeatActionGaugeSufficient(const BtlCalcUnitMain& unit) override;
};
