#include "data/master/GameParam.h"

#include <algorithm>

#include "battle/core/BtlMasterEnums.h"
#include "data/master/GameParamExSkill.h"
#include "data/master/GameParamSpine.h"
#include "data/master/LegionParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamArea.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/master/ParamItem.h"
#include "data/master/ParamSkill.h"
#include "data/master/PoolSearch.h"
#include "data/master/PvPParam.h"

namespace {
template <class T>
std::vector<T> Pool(int32_t size) {
    std::vector<T> pool;
    pool.reserve(size);
    for (int32_t i = 0; i < size; ++i)
        if constexpr (std::is_constructible_v<T, int32_t>)
            pool.emplace_back(i);
        else
            pool.emplace_back();
    return pool;
}

auto NoLevelCaps() {
    decltype(GameParam::m_UnitLevelMaxList) list{};
    for (auto& rarity : list)
        for (auto& row : rarity) row[GameParam::eCharaLimitBreakItem::LEVEL_MAX] = -1;
    return list;
}
}  // namespace

// The pools, made once. Everything else starts empty.
#define POOL(Type, Field, Size) std::vector<Type> GameParam::Field = Pool<Type>(Size);
#define POOLS(POOL)                                                              \
    POOL(ParamChara, m_ParamChara, PARAM_CHARA_MAX)                              \
    POOL(ParamEnemy, m_ParamEnemy, PARAM_ENEMY_MAX)                              \
    POOL(ParamPerson, m_ParamPerson, PARAM_PERSON_MAX)                           \
    POOL(ParamArea, m_ParamArea, PARAM_AREA_MAX)                                 \
    POOL(ParamTennant, m_ParamTennant, PARAM_TEANNANT_MAX)                       \
    POOL(ParamItem, m_ParamItem, PARAM_ITEM_MAX)                                 \
    POOL(ParamSkill, m_ParamSkill, PARAM_SKILL_MAX)                              \
    POOL(ParamAbility, m_ParamAbility, PARAM_ABILITY_MAX)                        \
    POOL(ParamSalonHostess, m_ParamSalonHostess, PARAM_SALON_HOSTESS_MAX)        \
    POOL(ParamGvGRoundEffect, m_ParamGvGRoundEffect, PARAM_GVG_ROUND_EFFECT_MAX) \
    POOL(ParamOugi, m_ParamOugi, PARAM_OUGI_MAX)                                 \
    POOL(ParamTrouble, m_ParamTrouble, PARAM_TROUBLE_MAX)                        \
    POOL(ParamAdvBgEffect, m_ParamAdvBgEffect, PARAM_ADV_BG_EFFECT_MAX)          \
    POOL(ParamEquip, m_ParamEquip, PARAM_EQUIP_MAX)                              \
    POOL(ParamVip, m_ParamVip, PARAM_VIP_MAX)                                    \
    POOL(ParamVipEffect, m_ParamVipEffect, PARAM_VIP_EFFECT_MAX)                 \
    POOL(ParamPvPHonor, m_ParamPvPHonor, PARAM_PVP_HONOR_MAX)
POOLS(POOL)
#undef POOL

#define STORE(Type, Field, ...) Type GameParam::Field{__VA_ARGS__};
#define STORES(STORE)                                                                                               \
    STORE(std::vector<GameParamSpine>, m_ParamSpine)                                                                \
    STORE(std::vector<::ParamHeatMovie>, m_ParamHeatMovie)                                                          \
    STORE(std::vector<GameParamSpineBrend>, m_SpineAnimBrendList)                                                   \
    STORE(std::vector<ParamSkillContext>, m_ParamSkillContextsList)                                                 \
    STORE(std::vector<LegionParamLegion>, m_ParamLegionBuf)                                                         \
    STORE(std::vector<LegionParamCollectionGroup>, m_ParamLegionCollectionGroupBuf)                                 \
    STORE(std::vector<LegionParamFeverCategory>, m_ParamLegionFeverCategoryBuf)                                     \
    STORE(std::vector<LegionParamRewardLineup>, m_ParamLegionRewardLineupBuf)                                       \
    STORE(std::vector<LegionParamLoveLevel>, m_ParamLegionLoveLevelBuf)                                             \
    STORE(std::vector<LegionParamDonateRankBorder>, m_ParamLegionDonateRankBorderBuf)                               \
    STORE(std::vector<LegionParamTalk>, m_ParamLegionTalkBuf)                                                       \
    STORE(std::vector<LegionAchieveCategory>, m_ParamLegionAchieveBuf)                                              \
    STORE(std::vector<GameParamExSkill>, m_ParamExSkillBuf)                                                         \
    STORE(std::vector<GameParamExSkillLevelUp>, m_ParamExSkillLevelUpBuf)                                           \
    STORE(std::vector<PvPParamRewardRange>, m_ParamPvPRewardRangeBuf)                                               \
    STORE(std::vector<PvPParamSeasonTier>, m_ParamPvPSeasonTierBuf)                                                 \
    STORE(std::vector<SkillLearnParam>, m_ParamSkillLearnBuf)                                                       \
    STORE(PvPParamRewardLineup, m_ParamPvPRewardLineupBuf)                                                          \
    STORE(std::vector<GameParam::BgmID>, m_BgmIDList)                                                               \
    STORE(GameParam::Map<ParamLegionCollection>, m_ParamLegionCollectionMap)                                        \
    STORE(GameParam::Map<ParamPvPBossChara>, m_ParamPvPBossCharaMap)                                                \
    STORE(GameParam::Map<ParamCharaTrait>, m_ParamCharaTraitMap)                                                    \
    STORE(GameParam::Map<ParamTrait>, m_ParamTraitMap)                                                              \
    STORE(GameParam::Map<ParamPvPConst>, m_ParamPvPConstMap)                                                        \
    STORE(std::vector<std::string>, m_AssetStartInstallList)                                                        \
    STORE(std::vector<std::string>, m_GachaShrineString)                                                            \
    STORE(std::vector<GameParam::SpineAnimRow>, m_SpineAnimList)                                                    \
    STORE(std::vector<GameParam::SpineOtherRow>, m_SpineOtherDataList)                                              \
    STORE(std::string, m_ParamDiruzorOriziv)                                                                        \
    STORE(GameParam::Rows<3>, m_PlayerLevelList)                                                                    \
    STORE(decltype(GameParam::m_UnitLevelMaxList), m_UnitLevelMaxList, NoLevelCaps())                               \
    STORE(GameParam::Rows<1>, m_CharaLevelUpParamList, GameParam::Rows<1>(GameParam::CHARA_LEVEL_MAX))              \
    STORE(GameParam::Rows<10>, m_CharaStrengthDataList)                                                             \
    STORE(GameParam::Rows<5>, m_CharaAwakenDataList)                                                                \
    STORE(std::vector<int32_t>, m_BtlOtherDataList)                                                                 \
    STORE(GameParam::Rows<4>, m_BtlItemGroupList)                                                                   \
    STORE(GameParam::Rows<8>, m_BtlAiPatternList)                                                                   \
    STORE(GameParam::Rows<3>, m_SalonHostessLevelDataList, GameParam::Rows<3>(GameParam::SALON_HOSTESS_LEVEL_MAX))  \
    STORE(GameParam::Rows<2>, m_GuildPostDataList, GameParam::Rows<2>(GameParam::GUILD_POST_MAX))                   \
    STORE(GameParam::Rows<6>, m_GuildRankDataList)                                                                  \
    STORE(GameParam::Rows<3>, m_SalonHostessLectureDataList, GameParam::Rows<3>(GameParam::SALON_HOSTESS_TYPE_MAX)) \
    STORE(GameParam::Rows<2>, m_BondDataList, GameParam::Rows<2>(GameParam::BOND_RARITY_MAX))                       \
    STORE(GameParam::Rows<2>, m_BondLevelDataList, GameParam::Rows<2>(GameParam::BOND_LEVEL_MAX))                   \
    STORE(GameParam::Rows<14>, m_SoulBoardDataList)                                                                 \
    STORE(GameParam::Rows<3>, m_AwakeStrDataList)                                                                   \
    STORE(GameParam::Rows<5>, m_CharaSaleDataList)                                                                  \
    STORE(GameParam::Rows<4>, m_EquipExpDataList)                                                                   \
    STORE(GameParam::Rows<3>, m_EquipStrDataList)                                                                   \
    STORE(GameParam::Rows<5>, m_EquipSaleDataList)                                                                  \
    STORE(GameParam::Rows<6>, m_EnemyAgonyDataList)                                                                 \
    STORE(GameParam::Rows<8>, m_SpineOtherDataListSub)                                                              \
    STORE(GameParam::Rows<2>, m_BossCardSpineID)                                                                    \
    STORE(GameParam::Rows<4>, m_GachaShrineParam)                                                                   \
    STORE(std::vector<int32_t>, m_EquipLevelMax)                                                                    \
    STORE(int32_t, m_PlayerLevelMax, 0)                                                                             \
    STORE(int32_t, m_ParamEnemyMax, 0)                                                                              \
    STORE(int32_t, m_ParamCharaMax, GameParam::PARAM_CHARA_MAX)                                                     \
    STORE(int32_t, m_BtlItemSkillListMin, 0)                                                                        \
    STORE(int32_t, m_BtlItemSkillListMax, 0)                                                                        \
    STORE(int32_t, m_EquipRaritlyMax, 0)                                                                            \
    STORE(bool, m_FailLoadCharaData, false)
STORES(STORE)
#undef STORE
std::map<int32_t, int32_t> GameParam::m_ParamBgCCList;

void GameParam::Reset() {
    // The records stay the same objects: others hold pointers to them.
#define POOL(Type, Field, Size)                               \
    {                                                         \
        auto fresh = Pool<Type>(Size);                        \
        std::move(fresh.begin(), fresh.end(), Field.begin()); \
        ++Type::s_IdChanges;                                  \
    }
    POOLS(POOL)
#undef POOL
#define STORE(Type, Field, ...) Field = Type{__VA_ARGS__};
    STORES(STORE)
#undef STORE
    m_ParamBgCCList.clear();
}

void GameParam::InitEquipRaritlyNum() {
    std::set<int32_t> rarities;
    for (auto& row : m_EquipStrDataList) rarities.insert(row[eEquipStrenghtItem::RARITY]);
    m_EquipRaritlyMax = static_cast<int32_t>(rarities.size());
}

void GameParam::InitEquipLevelMax() {
    m_EquipLevelMax.assign(m_EquipRaritlyMax, 0);
    for (int32_t rarity = 0; rarity < m_EquipRaritlyMax; ++rarity)
        m_EquipLevelMax[rarity] = CountRows(m_EquipStrDataList, {{eEquipStrenghtItem::RARITY, rarity}});
}

// ---- Characters, enemies, persons

ParamChara* GameParam::GetChara(int32_t list_id, bool check_limit) {
    if (!AtOrNull(m_ParamChara, list_id)) return &m_ParamChara[0];
    if (check_limit && list_id > m_ParamCharaMax) {
        m_FailLoadCharaData = true;
        return &m_ParamChara[0];
    }
    return &m_ParamChara[list_id];
}

ParamChara* GameParam::GetCharaFromDataIdOrNull(int32_t data_id) {
    ParamChara* chara = data_id < 0 ? nullptr : FindId(m_ParamChara, data_id);
    return chara && chara->m_ListId < m_ParamCharaMax ? chara : nullptr;
}

ParamChara* GameParam::GetCharaFromDataId(int32_t data_id) {
    if (ParamChara* chara = GetCharaFromDataIdOrNull(data_id)) return chara;
    m_FailLoadCharaData = true;
    return &m_ParamChara[0];
}

ParamChara* GameParam::GetCharaFromTextureIdOrNull(int32_t texture_id) {
    ParamChara* chara = FindColumn(m_ParamChara, ParamChara::TEXTURE_NO, texture_id);
    return chara && chara->m_ListId < m_ParamCharaMax ? chara : nullptr;
}

void GameParam::SetChangeCharaTextureNo(int32_t target_tex_no, int32_t new_tex_no) {
    for (int32_t i = 0; i < std::min(m_ParamCharaMax, PARAM_CHARA_MAX); ++i)
        if (m_ParamChara[i].GetParamTexture() == target_tex_no) m_ParamChara[i].SetChangeTextureNo(new_tex_no);
}

int32_t GameParam::GetLastCharaId(int32_t lastReleaseCharaId) {
    int32_t count = 0;
    for (int32_t i = 0; i < std::min(m_ParamCharaMax, PARAM_CHARA_MAX); ++i) {
        if (m_ParamChara[i].m_Param[ParamChara::DATA_ID] > lastReleaseCharaId) break;
        count += m_ParamChara[i].m_Param[ParamChara::DICTIONALY_NO] > 0;
    }
    return count;
}

ParamEnemy* GameParam::GetEnemy(int32_t list_id) { return At(m_ParamEnemy, list_id); }
ParamEnemy* GameParam::GetEnemyFromDataIdOrNull(int32_t data_id) {
    return data_id < 0 ? nullptr : FindId(m_ParamEnemy, data_id);
}
ParamEnemy* GameParam::GetEnemyFromDataId(int32_t data_id) {
    ParamEnemy* enemy = GetEnemyFromDataIdOrNull(data_id);
    return enemy ? enemy : &m_ParamEnemy[0];
}

ParamPerson* GameParam::GetPerson(int32_t list_id) { return At(m_ParamPerson, list_id); }
ParamPerson* GameParam::GetPersonFromDataIdOrNull(int32_t data_id) { return FindId(m_ParamPerson, data_id); }
ParamPerson* GameParam::GetPersonFromDataId(int32_t data_id) {
    ParamPerson* person = GetPersonFromDataIdOrNull(data_id);
    return person ? person : &m_ParamPerson[0];
}

void GameParam::SetPersonKizunaClearAll() {
    for (auto& person : m_ParamPerson) person.SetKizunaClear();
}

GameParam::Row GameParam::GetBondData(int32_t rarity) {
    return RowOrFirst(m_BondDataList, FindRow(m_BondDataList, {{eBond::RARITY, rarity}}));
}
int32_t GameParam::GetBondPoint(int32_t rarity) {
    Row row = FindRow(m_BondDataList, {{eBond::RARITY, rarity}});
    return row ? row[eBond::POINT] : 0;
}
GameParam::Row GameParam::GetBondLevelData(int32_t level) {
    return RowOrFirst(m_BondLevelDataList, FindRow(m_BondLevelDataList, {{eBondLevel::LEVEL, level}}));
}
int32_t GameParam::GetBondLevelPoint(int32_t level) {
    Row row = FindRow(m_BondLevelDataList, {{eBondLevel::LEVEL, level}});
    return row ? row[eBondLevel::POINT] : 0;
}
int32_t GameParam::GetBondLevelTotalPoint(int32_t level) {
    int32_t total = 0;
    if (level >= 2)
        for (auto& row : m_BondLevelDataList)
            if (row[eBondLevel::LEVEL] < level) total += row[eBondLevel::POINT];
    return total;
}
float GameParam::GetBondLevelPerFromTotalPoint(int32_t point) {
    if (point < 1) return 1.0f;
    int32_t reached = 0;
    for (auto& row : m_BondLevelDataList) {
        int32_t next = reached + row[eBondLevel::POINT];
        if (point < next)
            return static_cast<float>(row[eBondLevel::LEVEL]) +
                   static_cast<float>(point - reached) / static_cast<float>(next - reached);
        reached = next;
    }
    return static_cast<float>(m_BondLevelDataList.size());
}

int32_t GameParam::GetCharaSaleData(int32_t list_no, int32_t item) {
    return Cell(m_CharaSaleDataList, list_no, item, "character sale row");
}
int32_t GameParam::GetCharaSaleCount(int32_t rarity, int32_t kind, int32_t id) {
    int32_t count = 0;
    for (auto& row : m_CharaSaleDataList)
        if (Matches(row, {{eCharaSaleItem::RARITY, rarity},
                          {eCharaSaleItem::REWARD_KIND, kind},
                          {eCharaSaleItem::REWARD_VALUE, id}}))
            count += row[eCharaSaleItem::REWARD_COUNT];
    return count;
}
std::vector<GameParam::Row> GameParam::GetCharaSaleList(int32_t rarity, int32_t kind) {
    std::vector<Row> list;
    for (auto& row : m_CharaSaleDataList)
        if (Matches(row, {{eCharaSaleItem::RARITY, rarity}, {eCharaSaleItem::REWARD_KIND, kind}}))
            list.push_back(row.data());
    return list;
}

ParamTrait* GameParam::GetTrait(int32_t idx) {
    auto found = m_ParamTraitMap.find(idx);
    return found == m_ParamTraitMap.end() ? nullptr : &found->second;
}
ParamTrait* GameParam::GetTraitFromId(int32_t id) { return FindColumn(m_ParamTraitMap, ParamTrait::ID, id); }
ParamCharaTrait* GameParam::GetCharaTraitFromCharaId(int32_t chara_id) {
    return FindColumn(m_ParamCharaTraitMap, ParamCharaTrait::CHARACTER_ID, chara_id);
}
ParamPvPBossChara* GameParam::GetPvPBossCharaFromCharaIdOrNull(int32_t id) {
    return FindColumn(m_ParamPvPBossCharaMap, ParamPvPBossChara::CHARACTER_ID, id);
}
bool GameParam::HaveBossSkill(int32_t id) { return GetPvPBossCharaFromCharaIdOrNull(id); }

// ---- Items and equipment

ParamItem* GameParam::GetItem(int32_t list_id) { return At(m_ParamItem, list_id); }
ParamItem* GameParam::GetItemOrNull(int32_t list_id) { return AtOrNull(m_ParamItem, list_id); }
ParamItem* GameParam::GetItemFromDataIdOrNull(int32_t data_id) { return FindId(m_ParamItem, data_id); }
ParamItem* GameParam::GetItemFromDataId(int32_t data_id) {
    ParamItem* item = GetItemFromDataIdOrNull(data_id);
    return item ? item : &m_ParamItem[0];
}
ParamItem* GameParam::GetItemFromItemKind(int32_t kind) {
    ParamItem* item = FindColumn(m_ParamItem, ParamItem::TYPE, kind);
    return item ? item : &m_ParamItem[0];
}

ParamEquip* GameParam::GetEquip(int32_t list_id) { return At(m_ParamEquip, list_id); }
ParamEquip* GameParam::GetEquipOrNull(int32_t list_id) { return AtOrNull(m_ParamEquip, list_id); }
ParamEquip* GameParam::GetEquipFromDataIdOrNull(int32_t data_id) {
    return data_id < 0 ? nullptr : FindId(m_ParamEquip, data_id);
}
ParamEquip* GameParam::GetEquipFromDataId(int32_t data_id) {
    ParamEquip* equip = GetEquipFromDataIdOrNull(data_id);
    return equip ? equip : &m_ParamEquip[0];
}

int32_t GameParam::GetEquipExpData(int32_t list_no, int32_t item) {
    return Cell(m_EquipExpDataList, list_no, item, "equipment experience row");
}
int32_t GameParam::GetEquipExpDataListNoFromRarity(int32_t rarity) {
    return RowNo(m_EquipExpDataList, {{eEquipExpItem::RARITY, rarity}});
}
int32_t GameParam::GetEquipExpDataParamFromRarity(int32_t rarity, int32_t item) {
    int32_t row = GetEquipExpDataListNoFromRarity(rarity);
    return row < 0 ? -1 : GetEquipExpData(row, item);
}
int32_t GameParam::GetEquipStrData(int32_t list_no, int32_t item) {
    return Cell(m_EquipStrDataList, list_no, item, "equipment strengthening row");
}
int32_t GameParam::GetEquipStrDataListNoFromRarity(int32_t rarity) {
    return RowNo(m_EquipStrDataList, {{eEquipStrenghtItem::RARITY, rarity}});
}
int32_t GameParam::GetEquipStrExpFromRarity(int32_t rarity, int32_t level) {
    Row row = FindRow(m_EquipStrDataList, {{eEquipStrenghtItem::RARITY, rarity}, {eEquipStrenghtItem::LEVEL, level}});
    return row ? row[eEquipStrenghtItem::EXP] : -1;
}
int32_t GameParam::GetEquipSaleData(int32_t list_no, int32_t item) {
    return Cell(m_EquipSaleDataList, list_no, item, "equipment sale row");
}
int32_t GameParam::GetEquipSaleDataListNoFromLevel(int32_t rarity, int32_t no) {
    return RowNo(m_EquipSaleDataList, {{eEquipSaleItem::RARITY, rarity}, {eEquipSaleItem::REWARD_NO, no}});
}

// ---- Skills, abilities, ougi

ParamSkill* GameParam::GetSkill(int32_t list_id) { return At(m_ParamSkill, list_id); }
ParamSkill* GameParam::GetSkillFromDataIdOrNull(int32_t data_id) { return FindId(m_ParamSkill, data_id); }
ParamSkill* GameParam::GetSkillFromDataId(int32_t data_id) {
    ParamSkill* skill = GetSkillFromDataIdOrNull(data_id);
    return skill ? skill : &m_ParamSkill[0];
}
ParamAbility* GameParam::GetAbility(int32_t list_id) { return At(m_ParamAbility, list_id); }
ParamAbility* GameParam::GetAbilityFromDataIdOrNull(int32_t data_id) { return FindId(m_ParamAbility, data_id); }
ParamAbility* GameParam::GetAbilityFromDataId(int32_t data_id) {
    ParamAbility* ability = GetAbilityFromDataIdOrNull(data_id);
    return ability ? ability : &m_ParamAbility[0];
}

// In a whole table row k holds the one with the id k.
ParamOugi* GameParam::GetOugi(int32_t id) { return GetOugiFromDataId(id); }
ParamOugi* GameParam::GetOugiFromDataIdOrNull(int32_t data_id) {
    return data_id < 0 ? nullptr : FindId(m_ParamOugi, data_id);
}
ParamOugi* GameParam::GetOugiFromDataId(int32_t data_id) {
    ParamOugi* ougi = GetOugiFromDataIdOrNull(data_id);
    return ougi ? ougi : &m_ParamOugi[0];
}
ParamOugi* GameParam::GetGoureiOugi(int32_t type) {
    return FindColumn(m_ParamOugi, ParamOugi::eParam::IS_GOUREI, type);
}
int32_t GameParam::GetGoureiCount() {
    return static_cast<int32_t>(std::count_if(m_ParamOugi.begin(), m_ParamOugi.end(), [](auto& ougi) {
        return ougi.GetParam(ParamOugi::eParam::IS_GOUREI) > 0;
    }));
}

namespace {
template <class F>
bool AnyOugi(int32_t id, F holds) {
    for (auto& ougi : GameParam::m_ParamOugi)
        if (ougi.GetParam(ParamOugi::eParam::DATA_ID) == id && holds(ougi)) return true;
    return false;
}
bool IsGuildTarget(const ParamOugi& ougi) {
    for (int32_t column : {ParamOugi::eParam::EFFECT_TARGET, ParamOugi::eParam::EFFECT2_TARGET})
        switch (ougi.GetParam(column)) {
            case eOugiEffTarget::MY_GUILD_ALL:
            case eOugiEffTarget::MY_GUILD_ATK:
            case eOugiEffTarget::MY_GUILD_DEF:
                return true;
        }
    return false;
}
}  // namespace

bool GameParam::IsGoureiOugi(int32_t id) {
    return AnyOugi(id, [](auto& ougi) { return ougi.GetParam(ParamOugi::eParam::IS_GOUREI) > 0; });
}
bool GameParam::IsOdaiOugi(int32_t id) {
    return AnyOugi(id, [](auto& ougi) { return ougi.GetParam(ParamOugi::eParam::PRODUCTION_TYPE) == 2; });
}
bool GameParam::IsKachikomiOugi(int32_t id) {
    return AnyOugi(id, [](auto& ougi) { return ougi.GetParam(ParamOugi::eParam::PRODUCTION_TYPE) == 1; });
}
bool GameParam::IsDisadvantageTypeOugi(int32_t id) {
    return AnyOugi(id, [](auto& ougi) { return ougi.GetParam(ParamOugi::eParam::CONDITIONS) == 2; });
}
bool GameParam::IsAffectGuild(int32_t id) { return AnyOugi(id, IsGuildTarget); }
bool GameParam::IsToAllGuildMembers(int32_t id) { return IsGuildTarget(*GetOugi(id)); }

ParamSkillContext* GameParam::GetSkillContextParam(int32_t id) {
    for (auto& context : m_ParamSkillContextsList)
        if (context.m_id == id) return &context;
    return nullptr;
}
ParamSkillContext* GameParam::GetSkillContextParamArrayIndex(int32_t index) {
    return AtOrNull(m_ParamSkillContextsList, index);
}

int32_t GameParam::GetBtlOtherData(int32_t slot) {
    if (slot >= 0 && slot < static_cast<int32_t>(m_BtlOtherDataList.size())) return m_BtlOtherDataList[slot];
    LogOutside("battle constant", slot);
    return 0;
}
