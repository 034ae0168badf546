/*
 * Answers questions about characters' extra skills and the cost rows of their level-up boards,
 * using arrays that the caller passes in. Skill questions find the character's set and then pick a
 * field through a table indexed by Kind. Board questions copy the matching rows, so the caller's
 * array keeps its order.
 */
#include "data/master/GameParamExSkill.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamSkill.h"

namespace {
// The first set with the id wins. The pointer leads into the caller's array and lasts only as long
// as that array is unchanged.
const GameParamExSkill* Find(const Extensions::Array& array, int32_t charaId) {
    for (auto& set : array)
        if (set.CharaID == charaId) return &set;
    return nullptr;
}
// By Kind: the id, and its highest level where the set itself names one.
constexpr struct {
    // The entries must keep the order of Kind, whose value is the index: HEAT2ID comes last there,
    // so HeatAction2ID is last here.
    int32_t GameParamExSkill::*id;
    int32_t GameParamExSkill::*maxLevel;
} KINDS[] = {{&GameParamExSkill::OugiID, nullptr},
             {&GameParamExSkill::HeatActionID, nullptr},
             {&GameParamExSkill::SkillAttackID, nullptr},
             {&GameParamExSkill::LeaderSkillID, &GameParamExSkill::MaxLeaderSkillLevel},
             {&GameParamExSkill::AbilityAID, &GameParamExSkill::MaxAblityALevel},
             {&GameParamExSkill::AbilityBID, &GameParamExSkill::MaxAblityBLevel},
             {&GameParamExSkill::AbilityCID, &GameParamExSkill::MaxAblityCLevel},
             {&GameParamExSkill::HeatAction2ID, nullptr}};
bool IsKind(int32_t kind) { return kind >= 0 && kind < static_cast<int32_t>(std::size(KINDS)); }
}  // namespace

int32_t Extensions::Id(const Array& array, int32_t charaId, GameParamExSkill::Kind kind) {
    const GameParamExSkill* set = Find(array, charaId);
    return set && IsKind(kind) ? set->*KINDS[kind].id : -1;
}

int32_t Extensions::MaxLevel(const Array& array, int32_t charaId, GameParamExSkill::Kind kind) {
    const GameParamExSkill* set = Find(array, charaId);
    if (!set || !IsKind(kind)) return 0;
    if (kind == GameParamExSkill::Kind::OUGIID) return 1;
    if (KINDS[kind].maxLevel) return set->*KINDS[kind].maxLevel;
    // Kinds without a level field of their own take it from the skill record. GetSkillFromDataId
    // falls back to the pool's first record, hence no null test.
    return GameParam::GetSkillFromDataId(set->*KINDS[kind].id)->MAXLEVEL();
}

bool Extensions::AnyExSkill(const Array& array, int32_t charaId) { return Find(array, charaId); }

bool Extensions::HaveExSkill(const Array& array, int32_t charaId, GameParamExSkill::Kind kind) {
    // A missing character, an unknown kind and a negative id in the set all come out as false.
    return Id(array, charaId, kind) >= 0;
}

namespace {
using LevelUps = GameParamExSkillLevelUpExtensions::Array;
template <class F>
LevelUps Rows(const LevelUps& array, F matches) {
    LevelUps rows;
    std::copy_if(array.begin(), array.end(), std::back_inserter(rows), matches);
    return rows;
}
// Takes its rows by value and sorts that copy. Levels 3, 1, 2 become 1, 2, 3, and rows of equal
// level keep their table order.
LevelUps ByLevel(LevelUps rows) {
    std::stable_sort(rows.begin(), rows.end(), [](auto& a, auto& b) { return a.Level < b.Level; });
    return rows;
}
}  // namespace

LevelUps GameParamExSkillLevelUpExtensions::GetGameParamExSkillLevelUpArray(const Array& array, int32_t puttern,
                                                                            PanelKind kind) {
    return ByLevel(Rows(array, [&](auto& row) { return row.BoardPuttern == puttern && row.PanelType == kind; }));
}
LevelUps GameParamExSkillLevelUpExtensions::GetGameParamExSkillLevelUpArray(const Array& array, int32_t puttern) {
    // Rows of several panel kinds are mixed here, and they stay in table order.
    return Rows(array, [&](auto& row) { return row.BoardPuttern == puttern; });
}
LevelUps GameParamExSkillLevelUpExtensions::GetGameParamExSkillLevelUpArray(const Array& array, PanelKind kind) {
    return ByLevel(Rows(array, [&](auto& row) { return row.PanelType == kind; }));
}
