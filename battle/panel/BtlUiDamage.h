#pragma once
#include "battle/hud/BtlUiPart.h"

class GameUiObject;

// What rises over a unit: damage, healing, states, and an enemy's last words.
class BtlUiDamage : public BtlUiPart {
public:
    using BtlUiPart::BtlUiPart;
    ENUM(eStatEffType, AVOID, DEATH, MISS, PARALYSIS, BLEEDING, BRUISE, CONFUSION, SEALED, FRACTURE, NONE_RECOVERY,
         COUNTER, RESTRANINT, FASCINATION, INHIBITION, SLEEP, INVALID, DARKNESS, DISEASE, FEAR, FAIL, DRUNK, NUM);

    // Takes at most one new entry of the unit's damage list a frame.
    void ContDamageEffectCheck(int32_t /*teamNo*/, int32_t /*unitPos*/) { NotBuilt("a unit's damage on screen"); }
    void ContDamageEffectUpdate() { NotBuilt("BtlUiDamage::ContDamageEffectUpdate"); }
    void ContStatDispEffectUpdate() { NotBuilt("BtlUiDamage::ContStatDispEffectUpdate"); }
    void ContDeathAgonyUpdate() { NotBuilt("BtlUiDamage::ContDeathAgonyUpdate"); }
    void SetDeathAgonyClearAll() { NotBuilt("BtlUiDamage::SetDeathAgonyClearAll"); }
    void ClearDamageDispReq() { NotBuilt("BtlUiDamage::ClearDamageDispReq"); }
    // Without an anchor over the unit's own one.
    void SetStatEffectReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*eStatEffType*/,
                          GameUiObject* /*anchor*/ = nullptr) {
        NotBuilt("the name of a state over a unit");
    }
    void SetRecoverEffectReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*hp*/) { NotBuilt("healing on screen"); }
    static std::string GetBuffText(int32_t value) {  // yellow above 100 percent
        return (value > 100 ? "<color=yellow>" : "<color=white>") + std::to_string(value) + "%</color>";
    }
};
