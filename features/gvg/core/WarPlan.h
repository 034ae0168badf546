#pragma once
// With what a guild war begins. Nothing here knows the player's collection or master data: whoever plans, looks up.
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Base.h"

namespace GvG {
struct WarUnit {
    int32_t chara = 0, level = 1;
    bool isAttacker = true;  // else it defends
    int64_t card = 0;        // of the player's own units
    int32_t hp = 0;          // of those that are raised; else as the level has it
};
struct WarMember {
    std::string name;
    std::vector<WarUnit> units;
    int64_t userId = 0;    // 0: the next one
    bool isProxy = false;  // entered by his guild, not by himself
    int32_t post = 0;      // in the guild; 0: by the order of its members
};
// Ways to take points from a guild
ENUM(eWarLoss, STRIKE, RAID, OUGI, NUM);
struct WarSide {
    int64_t guildId = 0;
    std::string name;
    int32_t emblem = 0, chara = 0, rank = 1, point = 0, pointMax = 0, goreiCount = 0;
    std::vector<WarMember> members;                              // without the player
    std::array<int32_t, eWarLoss::NUM> worth = {100, 100, 100};  // percent of what is due that it takes so
};
ENUM(eWarKind, PRACTICE, QUEST, BATTLE);  // a tutorial's, against the computer, between guilds
struct WarPlan {
    int64_t userId = 0;
    std::vector<WarUnit> units;    // the player's
    std::array<WarSide, 2> sides;  // the player's guild, the enemy's
    int32_t bp = 100;
    int32_t damageToEnemy = 17900, damageToBoss = 387900;  // guild points that a strike and a boss strike take
    eWarKind kind = eWarKind::PRACTICE;                    // there a strike takes half of them
    float enemyHp = 1;                                     // share of their hit points with which enemies begin
    int32_t raids = 1;                                     // on the boss, of the player in a chance time
    int32_t post = 0;                                      // the player's, as a member's
};

// A quest's war. Of the sides come names, members, points and orders; `pveClass` is the quest's (1 to 3, else none).
WarPlan PlanQuestWar(int64_t userId, std::vector<WarUnit> units, std::array<WarSide, 2> sides, int32_t pveClass);
// The war of the tutorials, against so many enemies.
WarPlan PlanPracticeWar(int64_t userId, std::vector<WarUnit> units, int32_t enemies);
}  // namespace GvG
