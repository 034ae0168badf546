// GameParam: guild, GvG, salon, dispatch, legion, PvP and VIP; and the chance of learning a skill.
#include "data/master/GameParam.h"
#include "data/master/ParamArea.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/master/ParamItem.h"
#include "data/master/PoolSearch.h"
#include "data/master/PvPParam.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"

int32_t GameParam::GetGuildPostData(int32_t post) {
    Row row = FindRow(m_GuildPostDataList, {{eGuildPostData::POST, post}});
    return row ? row[eGuildPostData::REWARD_RATIO] : 0;
}
GameParam::Row GameParam::GetGuildRankData(int32_t rank) {
    return FindRow(m_GuildRankDataList, {{eGuildRankData::RANK, rank}});
}
int32_t GameParam::GetGuildEffectFormRank(int32_t rank, int32_t effect) {
    int32_t value = 0;
    for (auto& row : m_GuildRankDataList)
        if (row[eGuildRankData::RANK] <= rank && row[eGuildRankData::EFFECT_TYPE] == effect)
            value = row[eGuildRankData::EFFECT_VALUE];
    return value;
}

ParamGvGRoundEffect* GameParam::GetGvGRoundEffect(int32_t id) {
    return FindColumn(m_ParamGvGRoundEffect, ParamGvGRoundEffect::eParam::ID, id);
}
ParamGvGRoundEffect* GameParam::GetGvGRoundEffectArrayIndex(int32_t index) {
    return AtChecked(m_ParamGvGRoundEffect, index, "GvG round effect");
}

ParamSalonHostess* GameParam::GetSalonHostess(int32_t hostess_id) {
    return FindColumn(m_ParamSalonHostess, ParamSalonHostess::eParam::ID, hostess_id);
}
GameParam::Row GameParam::GetSalonHostessLevelData_from_Index(int32_t index) {
    return AtChecked(m_SalonHostessLevelDataList, index, "hostess level row")->data();
}
GameParam::Row GameParam::GetSalonHostessLevelData_from_Level(int32_t level) {
    return FindRow(m_SalonHostessLevelDataList, {{eSalonHostessLevelData::LEVEL, level}});
}
GameParam::Row GameParam::GetSalonHostessLevelData_from_Rank(int32_t rank) {
    return FindRow(m_SalonHostessLevelDataList, {{eSalonHostessLevelData::RANK, rank}});
}
GameParam::Row GameParam::GetSalonHostessLectureData(int32_t type) {
    return RowOrFirst(m_SalonHostessLectureDataList,
                      FindRow(m_SalonHostessLectureDataList, {{eSalonHostessLecture::TYPE, type}}));
}

ParamArea* GameParam::GetArea(int32_t list_id) { return At(m_ParamArea, list_id); }
ParamArea* GameParam::GetAreaFromDataId(int32_t data_id) {
    ParamArea* area = FindColumn(m_ParamArea, ParamArea::DATA_ID, data_id);
    return area ? area : &m_ParamArea[0];
}
ParamTennant* GameParam::GetTennant(int32_t list_id) { return At(m_ParamTennant, list_id); }
ParamTennant* GameParam::GetTennantFromDataId(int32_t data_id) {
    ParamTennant* tennant = FindColumn(m_ParamTennant, ParamTennant::DATA_ID, data_id);
    return tennant ? tennant : &m_ParamTennant[0];
}
ParamTrouble* GameParam::GetTrouble(int32_t id) { return AtChecked(m_ParamTrouble, id, "trouble"); }
ParamTrouble* GameParam::GetTroubleFromDataIdOrNull(int32_t data_id) {
    return data_id < 0 ? nullptr : FindColumn(m_ParamTrouble, ParamTrouble::DATA_ID, data_id);
}
ParamTrouble* GameParam::GetTroubleFromDataId(int32_t id) {
    ParamTrouble* trouble = GetTroubleFromDataIdOrNull(id);
    return trouble ? trouble : &m_ParamTrouble[0];
}

ParamLegionCollection* GameParam::GetLegionCollection(int32_t idx) {
    auto found = m_ParamLegionCollectionMap.find(idx);
    return found == m_ParamLegionCollectionMap.end() ? nullptr : &found->second;
}
ParamLegionCollection* GameParam::GetLegionCollectionFromId(int32_t id) {
    return GetLegionCollection(ParamLegionCollection::eParam::ID, id);
}
ParamLegionCollection* GameParam::GetLegionCollection(int32_t kind, int32_t value) {
    return kind >= 0 && kind < ParamLegionCollection::eParam::NUM ? FindColumn(m_ParamLegionCollectionMap, kind, value)
                                                                  : nullptr;
}
std::vector<ParamLegionCollection*> GameParam::GetLegionCollectionList(int32_t legionId, int32_t gorupId) {
    std::vector<ParamLegionCollection*> list;
    for (auto& [row, collection] : m_ParamLegionCollectionMap) {
        const int32_t group = collection.GetParam(ParamLegionCollection::eParam::GROUP_ID);
        if (collection.GetParam(ParamLegionCollection::eParam::LEGION_ID) == legionId &&
            (group == gorupId || (gorupId == 1 && group == 6)))
            list.push_back(&collection);
    }
    return list;
}

ParamPvPConst* GameParam::GetPvPConst(int32_t idx) { return FindColumn(m_ParamPvPConstMap, ParamPvPConst::IDX, idx); }
ParamPvPHonor* GameParam::GetPvPHonor(int32_t list_id) {
    return list_id < 0 ? &m_ParamPvPHonor[0] : AtChecked(m_ParamPvPHonor, list_id, "PvP honour");
}
int32_t GameParam::GetPvPHonorIDByImageID(int32_t image_id) {
    const ParamPvPHonor* honor = FindColumn(m_ParamPvPHonor, ParamPvPHonor::IMAGE_ID, image_id);
    return honor ? honor->GetParam(ParamPvPHonor::DATA_ID) : -1;
}

ParamVip* GameParam::GetVip(int32_t list_id) { return At(m_ParamVip, list_id); }
ParamVip* GameParam::GetVipFromDataIdOrNull(int32_t dataId) {
    return FindColumn(m_ParamVip, ParamVip::DATA_ID, dataId);
}
ParamVipEffect* GameParam::GetVipEffect(int32_t list_id) { return At(m_ParamVipEffect, list_id); }
std::vector<ParamVipEffect*> GameParam::GetVipEffectsByVipType(int32_t vipType) {
    std::vector<ParamVipEffect*> list;
    for (auto& effect : m_ParamVipEffect)
        if (effect.GetParam(ParamVipEffect::VIP_TYPE) == vipType) list.push_back(&effect);
    return list;
}

// ---- The chance of learning a skill

namespace {
const SkillLearnParam* LearnRate(int32_t rarity, int32_t kind, int32_t no) {
    for (auto& row : GameParam::m_ParamSkillLearnBuf)
        if (row.m_Rarity == rarity && row.m_Kind == kind && row.m_No == no) return &row;
    return nullptr;
}
constexpr int32_t SAME_CHARACTER = 0, OTHER_CHARACTER = 1, ITEM = 2;
}  // namespace

int32_t GameParam::GetSkillLearnRateByCard(int32_t kind, int64_t id) {
    const OwnerChara& card = *GameUser::GetOwnerCharaFromDbId(id)->POwnerChara();
    const int32_t rarity = card.GetMasterParam(ParamChara::RARITY);
    const SkillLearnParam* rate = LearnRate(rarity, kind, card.DataID());
    if (!rate) rate = LearnRate(rarity, kind, 0);
    return rate ? rate->m_Value : 0;
}
int32_t GameParam::GetSkillLearnItemRate(int32_t itemId, int32_t rarity) {
    const SkillLearnParam* rate = LearnRate(rarity, ITEM, itemId);
    if (!rate) LogOutside("learning rate of item", itemId);
    return rate ? rate->m_Value : 0;
}
int32_t GameParam::GetSkillLearnRate(int64_t learnCharaId, const std::vector<int64_t>& learnIdArray, int32_t itemRare,
                                     const std::vector<int16_t>& itemIdarray,
                                     const std::vector<int32_t>& itemCountArray) {
    const GameCardDataAdapter* learner = GameUser::GetOwnerCharaFromDbIdOrNull(learnCharaId);
    if (!learner) return 0;
    const OwnerChara& chara = *learner->POwnerChara();
    int32_t rate = GetSkillLearnRateByCard(SAME_CHARACTER, learnCharaId) * (chara.LimitBreakNum() + 1);
    for (int64_t id : learnIdArray) {
        const bool same = GameUser::GetOwnerCharaFromDbId(id)->POwnerChara()->DataID() == chara.DataID();
        rate += GetSkillLearnRateByCard(same ? SAME_CHARACTER : OTHER_CHARACTER, id);
    }
    for (size_t i = 0; i < itemIdarray.size() && i < itemCountArray.size(); ++i)
        rate += GetSkillLearnItemRate(itemIdarray[i], itemRare) * itemCountArray[i];
    return std::min(rate, 100);
}
