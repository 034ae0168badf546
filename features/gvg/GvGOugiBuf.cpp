#include "features/gvg/GvGOugiBuf.h"

#include "battle/GameBattle.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"

namespace {
constexpr int32_t BACK_WATER_OUGI = 124;
// By target: whom a move serves.
ENUM(eSide, ATTACKER = 1, DEFENDER = 2, BOTH = 3);
constexpr int32_t SIDES[] = {
    0, eSide::BOTH, eSide::BOTH, eSide::ATTACKER, eSide::DEFENDER, eSide::ATTACKER, eSide::DEFENDER};
// By type: the signs with which the level's or the fixed value counts.
struct Effect {
    int32_t type, offence, defence, chain;
    bool fixed;
};
using Eff = eOugiEffType;
constexpr Effect EFFECTS[] = {{Eff::BTL_PARAM_ATK, 1, 0, 0, false},     {Eff::BTL_PARAM_DEF, 0, 1, 0, false},
                              {Eff::BTL_PARAM_ATK_DEF, 1, 1, 0, false}, {Eff::BTL_PARAM_ATK_DEF_SPD, 1, 1, 0, false},
                              {Eff::COMBO_UP, 0, 0, 1, false},          {Eff::BTL_PARAM_ATK2, 1, 0, 0, true},
                              {Eff::BTL_PARAM_DEF2, 0, 1, 0, true},     {Eff::BTL_PARAM_ATK_DEF2, 1, 1, 0, true},
                              {Eff::COMBO_UP2, 0, 0, 1, false},         {Eff::BTL_PARAM_DEF_DOWN, 0, -1, 0, false}};
}  // namespace

void GvGOugiBuf::Add(const std::vector<sUnitAbility>& ougis, bool isOwner) {
    for (auto& ougi : ougis) Add(ougi.ID, ougi.LEVEL, isOwner);
}

void GvGOugiBuf::Add(int32_t ougiId, int32_t level, bool isOwner) {
    using P = ParamOugi::eParam;
    auto* ougi = GameParam::GetOugiFromDataIdOrNull(ougiId);
    if (!ougi) return;
    auto add = [&](int32_t target, int32_t type, int32_t fixed, int32_t firstLevel) {
        int32_t to = ougi->GetParam(target), sides = to >= 0 && to < std::ssize(SIDES) ? SIDES[to] : 0;
        auto* effect = std::ranges::find(EFFECTS, ougi->GetParam(type), &Effect::type);
        if (sides == 0 || effect == std::end(EFFECTS)) return;
        int32_t value = effect->fixed               ? ougi->GetParam(fixed)
                        : level >= 1 && level <= 10 ? ougi->GetParam(firstLevel + level - 1)
                                                    : 0;
        if (sides & eSide::ATTACKER)
            m_AttackerOffence += effect->offence * value, m_AttackerDefence += effect->defence * value;
        if (sides & eSide::DEFENDER)
            m_DefenderOffence += effect->offence * value, m_DefenderDefence += effect->defence * value;
        m_Chain += effect->chain * value;
    };
    add(P::EFFECT_TARGET, P::EFFECT_TYPE, P::EFFECT_VALUE_FIX, P::EFFECT_VALUE_1);
    add(P::EFFECT2_TARGET, P::EFFECT2_TYPE, P::EFFECT2_VALUE_FIX, P::EFFECT2_VALUE_1);
    if (ougiId == BACK_WATER_OUGI)
        m_AttackerOffence +=
            isOwner ? GameBattle::m_GvGPlayerBackwaterFormationValue : GameBattle::m_GvGEnemyBackWaterFormationValue;
}
