#include "features/events/dungeon/SallyLimits.h"

#include <algorithm>

#include "data/master/ParamChara.h"
#include "data/player/OwnerChara.h"

namespace {
using Type = SallyLimits::eLimitType;
using Rule = SallyLimits::eRule;
// Kinds 1 to 12: four properties with three rules each; 13 to 15: a level, at least, at most or exactly; 16 to 18:
// certain characters.
constexpr int32_t KINDS = 18, RULES = 3;
bool IsKnown(const ChalSallyLimitList& limit) { return limit.kind >= 1 && limit.kind <= KINDS; }
Type TypeOf(const ChalSallyLimitList& limit) { return static_cast<Type>((limit.kind - 1) / RULES); }
bool IsForAll(const ChalSallyLimitList& limit) {
    return TypeOf(limit) == Type::LEVEL || (limit.kind - 1) % RULES == Rule::ALL;
}
bool Names(const ChalSallyLimitList& limit, const SallyLimits::Member& member) {
    return std::ranges::find(limit.chalCharaList, member.charaId) != limit.chalCharaList.end();
}
bool Fits(const ChalSallyLimitList& limit, const SallyLimits::Member& member) {
    const Type type = TypeOf(limit);
    if (type == Type::UNIT) return Names(limit, member);
    if (type != Type::LEVEL) return member.values[type] == limit.val1;
    switch ((limit.kind - 1) % RULES) {
        case Rule::AT_LEAST:
            return member.level >= limit.val1;
        case Rule::AT_MOST:
            return member.level <= limit.val1;
        default:
            return member.level == limit.val1;
    }
}
}  // namespace

SallyLimits::Member SallyLimits::Member::Of(const OwnerChara& chara) {
    return {{chara.GetMasterParam(ParamChara::TYPE), chara.GetMasterParam(ParamChara::ATK_TYPE),
             chara.GetMasterParam(ParamChara::GENDER), chara.GetMasterParam(ParamChara::RARITY)},
            chara.Level(),
            chara.DataID()};
}

bool SallyLimits::IsTarget(const Limits& limits, const Member& member) {
    return std::ranges::any_of(limits, [&](auto& limit) { return Names(limit, member); });
}
bool SallyLimits::IsAllowed(const Limits& limits, const Member& member) {
    return std::ranges::all_of(limits,
                               [&](auto& limit) { return !IsKnown(limit) || !IsForAll(limit) || Fits(limit, member); });
}
int32_t SallyLimits::CountTargetNum(const ChalSallyLimitList& limit, std::span<const Member> members) {
    return static_cast<int32_t>(std::ranges::count_if(members, [&](auto& member) { return Fits(limit, member); }));
}
std::string SallyLimits::Errors(const Limits& limits, std::span<const Member> members) {
    std::string errors;
    for (auto& limit : limits) {
        if (!IsKnown(limit) || IsForAll(limit)) continue;
        const int32_t count = CountTargetNum(limit, members);
        if ((limit.kind - 1) % RULES == Rule::AT_LEAST ? count < limit.val2 : count > limit.val2)
            errors += limit.name + "\n";
    }
    return errors;
}
