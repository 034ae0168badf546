#pragma once
#include <algorithm>
#include <iterator>

#include "engine/base/Base.h"

// The steps of the tutorials that are played within a battle, and whether the battle's screen takes no touches during
// each. A step past the table counts as the last one, one before it as the first.
template <int32_t N>
struct TutoControl {
    bool closed[N];
    constexpr bool operator[](int32_t step) const { return closed[std::clamp<int32_t>(step, 0, N - 1)]; }
};
template <class... Flags>
TutoControl(Flags...) -> TutoControl<sizeof...(Flags)>;

struct TutoData001 {  // the first battle
    ENUM(eStepScript, INIT, START, INTRO, FREE01, SKILL_ATTACK01, SKILL_ATTACK02, SKILL_ATTACK03, SKILL_ATTACK04,
         WAIT01, FREE02, HEAT_ACTION00, HEAT_ACTION01, HEAT_ACTION02, HEAT_ACTION03, HEAT_ACTION04, WAIT02, HEAT_QTE01,
         HEAT_QTE02, FREE03, ACCESS, ENDING, FINISH, NUM);
    static constexpr TutoControl m_ControlFg{true, true, true, true, true, true,  true, true,  true, false, true,
                                             true, true, true, true, true, false, true, false, true, true,  true};
    static_assert(std::size(m_ControlFg.closed) == eStepScript::NUM);
};
struct TutoData002 {  // the second battle
    ENUM(eStepScript, INIT, START, CHARA_ATTR01, ENEMY_SELECT01, ENEMY_SELECT02, ENEMY_SELECT03, ENEMY_SELECT04,
         ENEMY_SELECT05, ENEMY_SELECT06, ENEMY_CHARGE00, ENEMY_CHARGE04, ENEMY_CHARGE05, ENEMY_CHARGE06,
         ENEMY_CHARGE06B, FREE03, WAIT01, ACCESS, FINISH, NUM);
    static constexpr TutoControl m_ControlFg{true, true, true,  true, true, true,  true, true, true,
                                             true, true, false, true, true, false, true, true, true};
    static_assert(std::size(m_ControlFg.closed) == eStepScript::NUM);
};
struct TutoData006 {  // attributes
    ENUM(eStepScript, INIT, START, INTRO, ACCESS, FINISH, NUM);
    static constexpr TutoControl m_ControlFg{true, true, true, true, false};
    static_assert(std::size(m_ControlFg.closed) == eStepScript::NUM);
};
struct TutoData012 {  // a battle between guilds
    ENUM(eStepScript, BTL_INIT, BTL_START, BTL_WAIT01, BTL_FINISH);
    static constexpr TutoControl m_ControlFg{true, true, true, false};
};
