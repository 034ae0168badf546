#include "battle/calc/BtlMasterRules.h"

#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/master/ParamItem.h"
#include "data/master/ParamSkill.h"

// The fight has its own list of the columns (battle/core/BtlRules.h). A column that comes or goes in a table moves the
// last one here: the same has to happen there.
static_assert(+ParamChara::HEAT_ACTION_B_LEVEL == +BtlCharaRecord::HEAT_ACTION_B_LEVEL);
static_assert(+ParamEnemy::HEAT_ACTION_FIRST_TIMING == +BtlCharaRecord::HEAT_ACTION_FIRST_TIMING);
static_assert(+ParamSkill::EFF_A_STOCK_VALUE == 12 + BtlSkillRecord::STOCK_VALUE);
static_assert(+ParamAbility::EFF_B_EFFECT_TIME_ADD == +BtlAbilityRecord::EFF_B_EFFECT_TIME_ADD);
static_assert(+ParamEquip::ABILITY_ID == +BtlEquipRecord::ABILITY_ID);
static_assert(+ParamOugi::eParam::EFFECT2_TYPE == +BtlOugiRecord::EFFECT2_TYPE);

namespace {
template <class Record, class Pool>
void AddAll(BtlTable<Record>& table, const Pool& pool) {
    for (const auto& from : pool) {
        if (from.GetParam(0) < 0) continue;
        Record record;
        record.m_Param = from.m_Param;
        table.Add(std::move(record));
    }
}

template <class Pool>
void AddCharas(BtlTable<BtlCharaRecord>& table, const Pool& pool) {
    for (const auto& from : pool) {
        if (from.m_Param[ParamChara::DATA_ID] < 0) continue;
        BtlCharaRecord record;
        std::copy_n(from.m_Param.begin(), std::min(from.m_Param.size(), record.m_Param.size()), record.m_Param.begin());
        record.m_CardName = from.GetCardName();
        record.m_SpineNo = from.GetSpineNo();
        record.m_Source = &from;
        table.Add(std::move(record));
    }
}
}  // namespace

std::shared_ptr<const BtlRules> CreateBtlRules() {
    auto rules = std::make_shared<BtlRules>();
    AddCharas(rules->m_Chara, GameParam::m_ParamChara);
    AddCharas(rules->m_Enemy, GameParam::m_ParamEnemy);
    AddAll(rules->m_Skill, GameParam::m_ParamSkill);
    AddAll(rules->m_Ability, GameParam::m_ParamAbility);
    AddAll(rules->m_Equip, GameParam::m_ParamEquip);
    AddAll(rules->m_Ougi, GameParam::m_ParamOugi);
    for (const auto& [place, trait] : GameParam::m_ParamCharaTraitMap) {
        int32_t id = trait.GetParam(ParamCharaTrait::CHARACTER_ID);
        rules->m_CharaTrait.try_emplace(id, BtlTraitRecord{id, trait.traitList, &trait});
    }
    rules->m_GuildRankDataList.assign(GameParam::m_GuildRankDataList.begin(), GameParam::m_GuildRankDataList.end());
    rules->m_BtlItemGroupList = GameParam::m_BtlItemGroupList;
    rules->m_BtlAiPatternList = GameParam::m_BtlAiPatternList;
    rules->m_BtlOtherDataList = GameParam::m_BtlOtherDataList;
    rules->m_GetParamAddLevel = [](const BtlCharaRecord& chara, int32_t item, int32_t level, int32_t awake,
                                   int32_t limit) {
        return chara.m_Source->GetParamAddLevel(item, level, awake, limit);
    };
    rules->m_GetBattlePower = [](const BtlCharaRecord& chara, const std::array<int32_t, 10>& v) {
        return chara.m_Source->GetBattlePower(v[0], v[1], v[2], v[3], v[4], v[5], v[6], v[7], v[8], v[9], -1, 1, -1, 1,
                                              -1, 1, 0, 0, 0, 0, 0, 0, 0, nullptr);
    };
    return rules;
}
