#include "features/gvg/core/WarPlan.h"

#include "engine/base/Number.h"

namespace GvG {
namespace {
constexpr int64_t OWN_GUILD = 7700, ENEMY_GUILD = 7705;
constexpr int32_t POINT_MAX = 100000;

WarMember Member(std::string name, std::vector<int32_t> attackers, std::vector<int32_t> defenders) {
    WarMember member{std::move(name), {}};
    for (int32_t chara : attackers) member.units.push_back({chara, 1, true});
    for (int32_t chara : defenders) member.units.push_back({chara, 1, false});
    return member;
}
}  // namespace

WarPlan PlanQuestWar(int64_t userId, std::vector<WarUnit> units, std::array<WarSide, 2> sides, int32_t pveClass) {
    WarPlan plan{userId, std::move(units), std::move(sides)};
    auto& [own, enemy] = plan.sides;
    bool hasClass = pveClass >= 1 && pveClass <= 3;
    constexpr int32_t POINT_MAX_OF_CLASS[] = {10000, 30000, 45000};
    own.pointMax = enemy.pointMax = hasClass ? POINT_MAX_OF_CLASS[pveClass - 1] : POINT_MAX;
    own.guildId = OWN_GUILD;
    own.chara = 88;
    own.rank = 25;
    enemy.guildId = ENEMY_GUILD;
    enemy.rank = 10;
    plan.bp = 200;
    plan.damageToEnemy = enemy.point / 4;
    plan.damageToBoss = enemy.point / 3;
    plan.kind = eWarKind::QUEST;
    if (hasClass) plan.enemyHp = 0.55f;
    return plan;
}

WarPlan PlanPracticeWar(int64_t userId, std::vector<WarUnit> units, int32_t enemies) {
    WarPlan plan{userId, std::move(units), {}};
    plan.sides[0] = {OWN_GUILD, "オフギルド 00", 1514, 88, 1, 78954, 78954, 10, {}};
    plan.sides[0].members = {Member("味方 00", {87, 88, 97}, {107, 107, 110}),
                             Member("味方 01", {117, 141, 113}, {124, 111, 134})};
    plan.sides[1] = {ENEMY_GUILD, "オフギルド 01", 1340, 87, 1, 87654, 87654, 3, {}};
    for (int32_t number = 1; number <= enemies; ++number)
        plan.sides[1].members.push_back(
            Member("敵" + ToText(number), std::vector<int32_t>(5, 87), std::vector<int32_t>(5, 87)));
    return plan;
}
}  // namespace GvG
