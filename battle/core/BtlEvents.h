#pragma once
#include <array>
#include <functional>

#include "engine/base/Base.h"

// What a fight resolves, in numbers, for developers who listen. Without a listener, and in release builds, nothing is
// told; nothing that is told changes the fight.
struct BtlEvent {
    ENUM(eKind, WAVE_START, WAVE_END, ACTION, EFFECT_START, EFFECT_END, CHANCE, DAMAGE, DEAD);
    eKind kind;
    int32_t teamNo = -1, unitPos = -1;
    int32_t effect = -1;  // eSkillEffItem; the number of a wave; eActionType of an action
    int32_t fix = 0, level = 0, milli = 0;
    int32_t rate = 0, drawn = -1;  // of a chance, in percent; -1: nothing was drawn
    bool done = true;
    // Of a damage: base, affinity, power, adjustment, critical hit, guild battle, event bonus, arena. `drawn` is added
    // to their product, and effects of both units then make `level` of it.
    std::array<float, 8> factors{};
};

class BtlEvents {
public:
#ifdef DEVTOOLS
    static inline std::function<void(const BtlEvent&)> s_Listener;
#endif
    static void Tell([[maybe_unused]] const BtlEvent& event) {
#ifdef DEVTOOLS
        if (s_Listener) s_Listener(event);
#endif
    }
    // Whether an effect comes to pass on or from a unit.
    static void Chance(const auto& unit, int32_t effect, int32_t rate, int32_t drawn, bool done) {
        Tell({.kind = BtlEvent::eKind::CHANCE,
              .teamNo = unit.m_TeamNo,
              .unitPos = unit.m_SetPosNo,
              .effect = effect,
              .rate = rate,
              .drawn = drawn,
              .done = done});
    }
};
