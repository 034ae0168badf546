/*
 * Holds the game's master data in static fields and declares the look-ups over them, so the whole
 * program shares one copy and no object has to be made. Loading comes first: tables sized at run
 * time get blank rows from the Init calls, while other stores are replaced through setters or
 * filled through references. Game code then asks by slot, by data id, or by a row number that a
 * companion look-up has found. Pools, maps and number tables differ in how long a pointer into
 * them stays valid, so check the kind of store before changing how it is filled.
 */
#pragma once
#include <array>
#include <map>

#include "data/master/GameParamEnums.h"

// These records appear below as pointers, references and elements of containers, for which the
// bare name is enough. A caller that reads a member of a record, or assigns a whole list of them,
// has to include the header that defines it.
class GameParamSpine;
class GameParamSpineEff;
class ParamAbility;
class ParamAdvBgEffect;
class ParamArea;
class ParamChara;
class ParamCharaTrait;
class ParamEnemy;
class ParamEquip;
class ParamGvGRoundEffect;
class ParamItem;
class ParamLegionCollection;
class ParamOugi;
class ParamPerson;
class ParamPvPBossChara;
class ParamPvPConst;
class ParamPvPHonor;
class ParamSalonHostess;
class ParamSkill;
class ParamSkillContext;
class ParamTennant;
class ParamTrait;
class ParamTrouble;
class ParamVip;
class ParamVipEffect;
struct CharaBondList;
struct GameParamExSkill;
struct GameParamExSkillLevelUp;
struct GameParamSpineBrend;
struct LegionAchieveCategory;
struct LegionParamCollectionGroup;
struct LegionParamDonateRankBorder;
struct LegionParamFeverCategory;
struct LegionParamLegion;
struct LegionParamLoveLevel;
struct LegionParamRewardLineup;
struct LegionParamTalk;
struct ParamHeatMovie;
struct PvPParamRewardLineup;
struct PvPParamRewardRange;
struct PvPParamSeasonTier;
struct RsvUnitList;
struct SkillLearnParam;
struct UserBondList;

// A static store with its plain operations: STORE(int32_t, m_PlayerLevelMax, PlayerLevelMax).
#define STORE(Type, Field, Name)            \
    static Type Field;                      \
    static Type& Name() { return Field; }   \
    template <class Value = Type>           \
    static void Set##Name(Value&& value) {  \
        Field = std::forward<Value>(value); \
    }

// The downloaded master data. Look-ups:
//   GetX(list_id)              the record in that slot; outside the pool the first record
//   GetXFromDataId(id)         the first record with that id, or else the pool's first record
//   ...OrNull                  the same, or null
// Records of the pools stay the same objects for the whole run; a later load writes over them. Rows of the number
// tables are given as a pointer to their first cell: GetGuildRankData(3)[GameParam::eGuildRankData::EFFECT_VALUE].
class GameParam : public GameParamEnums {
public:
    // A row is a fixed array of W numbers, so a Row pointer to its first cell reaches cells 0 to W
    // - 1. The pointer does not carry W: with Rows<3>, index 3 already reads beyond the row. It
    // also dangles once the vector is assigned anew.
    template <int32_t W>
    using Rows = std::vector<std::array<int32_t, W>>;
    // The key is a position and not the record's own id, which is why there are separate look-ups
    // by idx and by id. Reading a missing key with operator[] would insert a blank record and
    // raise the size, so use find for a test.
    template <class T>
    using Map = std::map<int32_t, T>;  // by the row's place in its table
    using Row = const int32_t*;

    // These are compile-time sizes, fit for array bounds, and they do not follow the loaded
    // tables. PLAYER_LEVEL_MAX stays 150, for example, while m_PlayerLevelMax takes whatever max
    // is handed to SetPlayerLevelParam.
    static constexpr int32_t PARAM_CHARA_MAX = 2048, PARAM_SUB_CHARA_MAX = 256, PARAM_ENEMY_MAX = 4096,
                             PARAM_PERSON_MAX = 1024, PARAM_AREA_MAX = 128, PARAM_TEANNANT_MAX = 512,
                             PARAM_ITEM_MAX = 1024, PARAM_SKILL_MAX = 8192, PARAM_ABILITY_MAX = 6144,
                             PARAM_STYLE_ABI_MAX = 32, PARAM_ABILITY_FUND_MAX = 5, PARAM_SALON_HOSTESS_MAX = 99,
                             PARAM_GVG_ROUND_EFFECT_MAX = 20, PARAM_OUGI_MAX = 256, PARAM_TROUBLE_MAX = 256,
                             PARAM_VIP_MAX = 16, PARAM_VIP_EFFECT_MAX = 256, PARAM_PVP_HONOR_MAX = 6,
                             PLAYER_LEVEL_MAX = 150, CHARA_LEVEL_MAX = 201, ABILITY_EQUIP_MAX = 5, SALON_RANK_MAX = 99,
                             SALON_ATTRIBUTE_KIND_MAX = 3, SALON_HOSTESS_LEVEL_MAX = 256, SALON_HOSTESS_WORK_MAX = 4,
                             GUILD_POST_MAX = 10, SALON_HOSTESS_TYPE_MAX = 3, BOND_RARITY_MAX = 6, BOND_LEVEL_MAX = 3,
                             UNIT_SELL_PARM_MAX = 10, PARAM_ADV_BG_EFFECT_MAX = 1000, PARAM_EQUIP_MAX = 1024,
                             PARAM_SKILL_CONTEXT_MAX = 20;

    // One file name goes with two separate numbers, so an id from a story must not be passed to
    // GetBtlBgmFileName, nor a btl_id to GetBgmFileName. A default-made row has 0 for both and an
    // empty name.
    struct BgmID {
        int32_t id = 0, btl_id = 0;  // in stories, in battles
        std::string bgm_filename;
    };

    // Pools
    static std::vector<ParamChara> m_ParamChara;
    // Callers hold plain pointers into these vectors. Growing one past its capacity would move its
    // records and leave those pointers dangling, so a load has to write into the existing records
    // instead of adding to the vector.
    static std::vector<ParamEnemy> m_ParamEnemy;
    static std::vector<ParamPerson> m_ParamPerson;
    static std::vector<ParamArea> m_ParamArea;
    static std::vector<ParamTennant> m_ParamTennant;
    static std::vector<ParamItem> m_ParamItem;
    static std::vector<ParamSkill> m_ParamSkill;
    // Leader abilities live here too: the GetLeaderAbility look-ups forward to the GetAbility
    // ones. Both sorts therefore share one range of slots and one range of data ids.
    static std::vector<ParamAbility> m_ParamAbility;
    static std::vector<ParamSalonHostess> m_ParamSalonHostess;
    static std::vector<ParamGvGRoundEffect> m_ParamGvGRoundEffect;
    static std::vector<ParamOugi> m_ParamOugi;
    static std::vector<ParamTrouble> m_ParamTrouble;
    static std::vector<ParamAdvBgEffect> m_ParamAdvBgEffect;
    static std::vector<ParamEquip> m_ParamEquip;
    static std::vector<ParamVip> m_ParamVip;
    static std::vector<ParamVipEffect> m_ParamVipEffect;
    static std::vector<ParamPvPHonor> m_ParamPvPHonor;
    // The accessors here hand out the pool itself and not a copy. Writing to a record through them
    // changes it for the whole program, and adding or erasing elements would break the pointers
    // that others hold.
    static std::vector<ParamSalonHostess>& GetParamSalonHostess() { return m_ParamSalonHostess; }
    static std::vector<ParamAdvBgEffect>& GetParamAdvEffectList() { return m_ParamAdvBgEffect; }
    static std::vector<ParamPvPHonor>& ParamPvPHonors() { return m_ParamPvPHonor; }

    // Records as many as their table has rows
    STORE(std::vector<GameParamSpine>, m_ParamSpine, ParamSpine)
    STORE(std::vector<::ParamHeatMovie>, m_ParamHeatMovie, ParamHeatMovie)
    STORE(std::vector<GameParamSpineBrend>, m_SpineAnimBrendList, SpineAnimBrendList)
    static std::vector<ParamSkillContext> m_ParamSkillContextsList;
    // The setters made by STORE are templates, so the assignment inside is compiled where somebody
    // calls it. That lets the element type stay incomplete here, but the calling file must see its
    // full definition.
    STORE(std::vector<LegionParamLegion>, m_ParamLegionBuf, ParamLegionBuf)
    STORE(std::vector<LegionParamCollectionGroup>, m_ParamLegionCollectionGroupBuf, ParamLegionCollectionGroupBuf)
    STORE(std::vector<LegionParamFeverCategory>, m_ParamLegionFeverCategoryBuf, ParamLegionFeverCategoryBuf)
    STORE(std::vector<LegionParamRewardLineup>, m_ParamLegionRewardLineupBuf, ParamLegionRewardLineupBuf)
    STORE(std::vector<LegionParamLoveLevel>, m_ParamLegionLoveLevelBuf, ParamLegionLoveLevelBuf)
    STORE(std::vector<LegionParamDonateRankBorder>, m_ParamLegionDonateRankBorderBuf, ParamLegionDonateRankBorderBuf)
    STORE(std::vector<LegionParamTalk>, m_ParamLegionTalkBuf, ParamLegionTalkBuf)
    STORE(std::vector<LegionAchieveCategory>, m_ParamLegionAchieveBuf, ParamLegionAchieveBuf)
    STORE(std::vector<GameParamExSkill>, m_ParamExSkillBuf, ExSkillParam)
    STORE(std::vector<GameParamExSkillLevelUp>, m_ParamExSkillLevelUpBuf, ExSkillLevelUpParam)
    STORE(std::vector<PvPParamRewardRange>, m_ParamPvPRewardRangeBuf, ParamPvPRewardRangeBuf)
    STORE(std::vector<PvPParamSeasonTier>, m_ParamPvPSeasonTierBuf, ParamPvPSeasonTierBuf)
    STORE(std::vector<SkillLearnParam>, m_ParamSkillLearnBuf, ParamSkillLearnBuf)
    static PvPParamRewardLineup m_ParamPvPRewardLineupBuf;
    // This is a single record and not a list, and it has no setter: it is changed in place through
    // this reference or through the field.
    static PvPParamRewardLineup& ParamPvPRewardLineupBuf() { return m_ParamPvPRewardLineupBuf; }
    STORE(std::vector<BgmID>, m_BgmIDList, BgmIDList)

    // Records by their row's place
    static Map<ParamLegionCollection> m_ParamLegionCollectionMap;
    // Adding entries to a std::map does not move the existing ones, so a pointer to a record here
    // outlives later insertions. It ends when its own entry is erased or the map is cleared.
    static Map<ParamPvPBossChara> m_ParamPvPBossCharaMap;
    static Map<ParamCharaTrait> m_ParamCharaTraitMap;
    static Map<ParamTrait> m_ParamTraitMap;
    static Map<ParamPvPConst> m_ParamPvPConstMap;
    // Mind the word order: ParamTraitCharaMap gives m_ParamCharaTraitMap, whose records are
    // ParamCharaTrait, while ParamTraitMap gives the other map, with ParamTrait records.
    static Map<ParamCharaTrait>& ParamTraitCharaMap() { return m_ParamCharaTraitMap; }
    static Map<ParamTrait>& ParamTraitMap() { return m_ParamTraitMap; }

    // Texts
    STORE(std::vector<std::string>, m_AssetStartInstallList, AssetStartInstallList)
    STORE(std::vector<std::string>, m_GachaShrineString, GachaShrineString)
    using SpineAnimRow = std::array<std::string, eSpineAnimItem::NUM>;
    using SpineOtherRow = std::array<std::string, eSpineOtherItem::NUM>;
    // The width of a row is fixed at compile time by eSpineAnimItem::NUM, so a valid cell index is
    // 0 to NUM - 1. Changing that enum changes the row type, and the code that fills the rows has
    // to follow.
    STORE(std::vector<SpineAnimRow>, m_SpineAnimList, SpineAnimList)
    STORE(std::vector<SpineOtherRow>, m_SpineOtherDataList, SpineOtherDataList)
    STORE(std::string, m_ParamDiruzorOriziv, ParamDiruzorOriziv)

    // Rows of numbers
    static Rows<3> m_PlayerLevelList;                                                // by level
    // The third index is the item that GetUnitLimitBreakParam takes. The sizes are fixed, so
    // rarity runs from 0 to 7 and the other two from 0 to 4: [7][4][4] is the last cell, and
    // operator[] does not check the bounds.
    static std::array<std::array<std::array<int32_t, 5>, 5>, 8> m_UnitLevelMaxList;  // by rarity and limit breaks
    // A row has just one number, so 0 is the one item that fits in it.
    static Rows<1> m_CharaLevelUpParamList;                                          // by level
    static Rows<10> m_CharaStrengthDataList;
    static Rows<5> m_CharaAwakenDataList;
    // GetBtlOtherData answers 0 for a slot that a short table does not reach. Indexing the list
    // directly has no such guard.
    STORE(std::vector<int32_t>, m_BtlOtherDataList, BtlOtherDataList)  // by BtlOtherData
    STORE(Rows<4>, m_BtlItemGroupList, BtlItemGroupList)
    STORE(Rows<8>, m_BtlAiPatternList, BtlAiPatternList)
    static Rows<3> m_SalonHostessLevelDataList;
    // Three look-ups lead into this kind of row, by index, by level and by rank. The three numbers
    // are all int32_t, so the compiler will not notice if one is passed for another.
    static Rows<3>& SalonHostessLevelDataList() { return m_SalonHostessLevelDataList; }
    static Rows<2> m_GuildPostDataList;
    static Rows<6> m_GuildRankDataList;
    static Rows<3> m_SalonHostessLectureDataList;
    static Rows<2> m_BondDataList;
    static Rows<2> m_BondLevelDataList;
    // Because the id is the index, the size must exceed the highest id and not merely match the
    // number of rows: an id of 40 needs room for 41. Ids that the table skips stay as rows of
    // zeros.
    static Rows<14> m_SoulBoardDataList;  // by the row id that the table gives
    static Rows<3> m_AwakeStrDataList;
    static Rows<5> m_CharaSaleDataList;
    static Rows<4> m_EquipExpDataList;
    static Rows<3> m_EquipStrDataList;
    static Rows<5> m_EquipSaleDataList;
    STORE(Rows<6>, m_EnemyAgonyDataList, EnemyAgonyDataList)
    STORE(Rows<8>, m_SpineOtherDataListSub, SpineOtherDataListSub)
    STORE(Rows<2>, m_BossCardSpineID, BossCardSpineID)
    STORE(Rows<4>, m_GachaShrineParam, GachaShrineParam)
    static std::map<int32_t, int32_t> m_ParamBgCCList;
    // Reading through this reference with operator[] would add an entry of 0 for a background that
    // has none. Use find where the absence of an entry matters.
    static std::map<int32_t, int32_t>& ParamBgCCList() { return m_ParamBgCCList; }

    // This belongs with m_PlayerLevelList: SetPlayerLevelParam writes both, leaving the list one
    // row longer than this number. Changing it alone would break that match and let a level point
    // outside the list.
    static int32_t m_PlayerLevelMax;
    static int32_t PlayerLevelMax() { return m_PlayerLevelMax; }
    STORE(int32_t, m_ParamEnemyMax, ParamEnemyMax)
    STORE(int32_t, m_ParamCharaMax, ParamCharaMax)  // look-ups by data id see the characters before it
    STORE(int32_t, m_BtlItemSkillListMin, BtlItemSkillListMin)
    STORE(int32_t, m_BtlItemSkillListMax, BtlItemSkillListMax)
    static int32_t m_EquipRaritlyMax;
    static int32_t EquipRaritlyMax() { return m_EquipRaritlyMax; }
    static std::vector<int32_t> m_EquipLevelMax;
    static const std::vector<int32_t>& EquipLevelMax() { return m_EquipLevelMax; }
    STORE(bool, m_FailLoadCharaData, FailLoadCharaData)  // a character was missing: the game goes to the error page

    static void InitAll() {}
    // InitAll has an empty body, so calling it clears nothing; this is the call that puts the
    // stores back.
    static void Reset();  // as at the start of the program

    // Characters, enemies, persons
    static ParamChara* GetChara(int32_t list_id, bool check_limit);
    // Use this form to ask whether a character exists. GetCharaFromDataId is for ids that must be
    // present, since its miss leads to the error page and not just to a substitute record.
    static ParamChara* GetCharaFromDataIdOrNull(int32_t data_id);
    static ParamChara* GetCharaFromDataId(int32_t data_id);  // a miss raises the failed-load flag
    static ParamChara* GetCharaFromTextureIdOrNull(int32_t texture_id);
    static void SetChangeCharaTextureNo(int32_t target_tex_no, int32_t new_tex_no);
    static int32_t GetLastCharaId(int32_t lastReleaseCharaId);
    static int32_t GetRsvUnitBattlePower(const RsvUnitList& unit);
    static ParamEnemy* GetEnemy(int32_t list_id);
    static ParamEnemy* GetEnemyFromDataIdOrNull(int32_t data_id);
    static ParamEnemy* GetEnemyFromDataId(int32_t data_id);
    static ParamPerson* GetPerson(int32_t list_id);
    static ParamPerson* GetPersonFromDataIdOrNull(int32_t data_id);
    static ParamPerson* GetPersonFromDataId(int32_t data_id);
    static void SetPersonKizunaClearAll();
    static void SetKizunaLevelUpListAccess(const std::vector<CharaBondList>& list);
    static void SetKizunaParamListAccess(const std::vector<UserBondList>& list);
    static Row GetBondData(int32_t rarity);
    static int32_t GetBondPoint(int32_t rarity);
    static Row GetBondLevelData(int32_t level);
    static int32_t GetBondLevelPoint(int32_t level);
    static int32_t GetBondLevelTotalPoint(int32_t level);
    static float GetBondLevelPerFromTotalPoint(int32_t point);
    static int32_t GetCharaSaleData(int32_t list_no, int32_t item);
    static int32_t GetCharaSaleCount(int32_t rarity, int32_t kind, int32_t id);
    // The result is a list of pointers to rows and holds no numbers itself. Do not keep it across
    // InitCharaSaleDataList, which replaces the rows.
    static std::vector<Row> GetCharaSaleList(int32_t rarity, int32_t kind);
    static ParamTrait* GetTrait(int32_t idx);
    // Here id is the number inside the record, while GetTrait takes the row's place. The two can
    // differ for the same trait, so they are not interchangeable.
    static ParamTrait* GetTraitFromId(int32_t id);
    static ParamCharaTrait* GetCharaTraitFromCharaId(int32_t chara_id);
    static ParamPvPBossChara* GetPvPBossCharaFromCharaIdOrNull(int32_t id);
    static bool HaveBossSkill(int32_t id);

    // Items and equipment
    static ParamItem* GetItem(int32_t list_id);
    // Take this form when a bad slot must be told apart from slot 0: GetItem answers both with the
    // first record, so testing its result for null shows nothing.
    static ParamItem* GetItemOrNull(int32_t list_id);
    static ParamItem* GetItemFromDataIdOrNull(int32_t data_id);
    static ParamItem* GetItemFromDataId(int32_t data_id);
    static ParamItem* GetItemFromItemKind(int32_t kind);  // eItemKind
    static ParamEquip* GetEquip(int32_t list_id);
    static ParamEquip* GetEquipOrNull(int32_t list_id);
    static ParamEquip* GetEquipFromDataIdOrNull(int32_t data_id);
    static ParamEquip* GetEquipFromDataId(int32_t data_id);
    // An equip id is the same number as a data id: this and the next call pass it straight on,
    // with the same result on a miss.
    static ParamEquip* GetEquipFromEquipIdOrNull(int32_t equip_id) { return GetEquipFromDataIdOrNull(equip_id); }
    static ParamEquip* GetEquipFromEquipId(int32_t equip_id) { return GetEquipFromDataId(equip_id); }
    static int32_t GetEquipExpData(int32_t list_no, int32_t item);
    // The row number found here is meant as the list_no of GetEquipExpData.
    // GetEquipExpDataParamFromRarity takes the rarity itself, so do not give it a row number.
    static int32_t GetEquipExpDataListNoFromRarity(int32_t rarity);
    static int32_t GetEquipExpDataParamFromRarity(int32_t rarity, int32_t item);
    static int32_t GetEquipStrData(int32_t list_no, int32_t item);
    static int32_t GetEquipStrDataListNoFromRarity(int32_t rarity);
    static int32_t GetEquipStrExpFromRarity(int32_t rarity, int32_t level);
    static int32_t GetEquipSaleData(int32_t list_no, int32_t item);
    static int32_t GetEquipSaleDataListNoFromLevel(int32_t rarity, int32_t no);

    // Skills, abilities, ougi
    static ParamSkill* GetSkill(int32_t list_id);
    static ParamSkill* GetSkillFromDataIdOrNull(int32_t data_id);
    static ParamSkill* GetSkillFromDataId(int32_t data_id);
    static ParamAbility* GetAbility(int32_t list_id);
    static ParamAbility* GetAbilityFromDataIdOrNull(int32_t data_id);
    static ParamAbility* GetAbilityFromDataId(int32_t data_id);
    // The three leader look-ups add no check that the record is a leader ability; they return
    // whatever the shared pool has under that slot or id.
    static ParamAbility* GetLeaderAbility(int32_t list_id) { return GetAbility(list_id); }
    static ParamAbility* GetLeaderAbilityFromDataIdOrNull(int32_t id) { return GetAbilityFromDataIdOrNull(id); }
    static ParamAbility* GetLeaderAbilityFromDataId(int32_t id) { return GetAbilityFromDataId(id); }
    static ParamOugi* GetOugi(int32_t id);
    static ParamOugi* GetOugiFromDataIdOrNull(int32_t data_id);
    static ParamOugi* GetOugiFromDataId(int32_t data_id);
    static std::vector<ParamOugi>& GetParamOugis() { return m_ParamOugi; }
    static ParamOugi* GetGoureiOugi(int32_t type);
    static int32_t GetGoureiCount();
    static bool IsGoureiOugi(int32_t id);
    static bool IsOdaiOugi(int32_t id);
    static bool IsKachikomiOugi(int32_t id);
    static bool IsDisadvantageTypeOugi(int32_t id);
    // The answer is false whatever the id, so a branch that depends on it is not taken.
    static bool IsCountTypeOugi(int32_t) { return false; }
    static bool IsAffectGuild(int32_t id);
    static bool IsToAllGuildMembers(int32_t id);
    static ParamSkillContext* GetSkillContextParam(int32_t id);
    // The index is a position in m_ParamSkillContextsList, for walking through the list;
    // GetSkillContextParam takes the id instead.
    static ParamSkillContext* GetSkillContextParamArrayIndex(int32_t index);
    static int32_t GetSkillLearnRateByCard(int32_t kind, int64_t id);
    static int32_t GetSkillLearnItemRate(int32_t itemId, int32_t rarity);
    // Without item ids the counts are not looked at.
    static int32_t GetSkillLearnRate(int64_t learnCharaId, const std::vector<int64_t>& learnIdArray, int32_t itemRare,
                                     const std::vector<int16_t>& itemIdarray,
                                     const std::vector<int32_t>& itemCountArray);

    // Levels and growth
    static int32_t GetPlayerLevelParam(int32_t level, int32_t item);
    static int32_t GetPlayerLevelExp(int32_t level);
    static int32_t GetPlayerLevelFromExp(int32_t exp);
    static float GetPlayerLevelPerFromExp(int32_t exp);
    // Both results come back through the references, and the input stands last. Since level and
    // exp are both int32_t, swapping two variables there still compiles, and the exp variable
    // would then be written to.
    static void GetPlayerLevelPerFromExp(int32_t& level, float& per, int32_t exp);
    static int32_t GetUnitLevelMaxParam(int32_t rarity, int32_t limit_break_num);
    static int32_t GetUnitLimitBreakParam(int32_t rarity, int32_t limit, int32_t item);
    static int32_t GetCharaLevelUpParam(int32_t level, int32_t item);
    static int32_t GetCharaStrengthData(int32_t list_no, int32_t item);
    static int32_t GetCharaStrengthDataListNoFromLevel(int32_t pattern, int32_t type, int32_t level);
    static int32_t GetCharaAwakenData(int32_t list_no, int32_t item);
    static int32_t GetCharaAwakenDataListNoFromAwakeType(int32_t awakeType, int32_t awakeNum);
    static int32_t GetCharaAwakenDataFromAwakeType(int32_t awakeType, int32_t awakeNum, int32_t item);
    static int32_t GetAwakeStrenghtData(int32_t list_no, int32_t item);
    static int32_t GetAwakeStrenghDataFromRarity(int32_t rarity, int32_t awakeNum, int32_t item);
    static Row GetSoulBoardData(int32_t inId);
    static int32_t GetSoulBoardId(int32_t inUnlockLv, int32_t inPatten);
    static int32_t GetSoulBoardNumForUnlockLv(int32_t inUnlockLv, int32_t inPatten);
    static int32_t GetSoulBoardPanelNum(int32_t inPatten);
    // The extra argument narrows the count to one inType within the board pattern; without it the
    // overload above is chosen.
    static int32_t GetSoulBoardPanelNum(int32_t inPatten, int32_t inType);
    // This counts rows, blank ones included. After InitSetSoulBoardDataList(41) it gives 41 even
    // if the table filled only 30 of them, so it is a bound for ids and not a number of panels.
    static int32_t GetSoulBoardNum() { return static_cast<int32_t>(m_SoulBoardDataList.size()); }
    // Cards have had no experience of their own for long: these four say so.
    static int32_t GetCharaStrengthDataListNoFromLevel(int32_t, int32_t) { return -1; }
    // The result -1 is not a row number and must not be used as a list_no. Watch the overloads of
    // GetCharaStrengthDataListNoFromLevel as well: the one with pattern, type and level is a real
    // look-up, and dropping an argument silently selects the one that gives -1.
    static int32_t GetCharaStrengthDataListNoFromTotalExp(int32_t, int32_t) { return -1; }
    static int32_t GetCharaStrengthDataExpFromLevel(int32_t, int32_t, int32_t) { return -1; }
    // The constant does not depend on the arguments, and no table is read.
    static float GetCharaLevelPerFromExp(int32_t, int32_t, int32_t) { return 1.0f; }

    // Models, movies, music, backgrounds
    static void GetSpineParam(float& offx, float& offy, float& rotz, float& scale, float& mot_speed, int32_t spine_id,
                              int32_t kind);
    static const std::vector<GameParamSpineEff>* GetEffectData(int32_t spine_id);
    static bool GetSpineAnimData(std::string& skin1, std::string& skin2, const std::string& spine,
                                 const std::string& anim, int32_t type);
    // The same pair of type and spine_id serves four look-ups. They differ in what comes back:
    // numbers here, texts in the String forms, and a list of rows in the AllData forms.
    static Row GetSpineOtherTypeData(int32_t type, int32_t spine_id);
    static const SpineOtherRow* GetSpineOtherTypeDataString(int32_t type, int32_t spine_id);
    static std::vector<Row> GetSpineOtherTypeAllData(int32_t type, int32_t spine_id);
    // The pointers lead to the stored rows, so replacing the list with SetSpineOtherDataList ends
    // them. Copy the strings if they must last longer.
    static std::vector<const SpineOtherRow*> GetSpineOtherTypeAllDataString(int32_t type, int32_t spine_id);
    static Row GetEnemyAgonyData(int32_t spine_id);  // a model's last words and voice (eEnemyAgonyItem), or null
    // The leading :: is needed. A STORE above gives the class an accessor named ParamHeatMovie,
    // and inside the class that function hides the struct of the same name.
    static ::ParamHeatMovie* GetHeatMovie(int32_t tex_no);
    // The name is returned by value, so it stays good even if BgmIDList is replaced afterwards.
    static std::string GetBgmFileName(int32_t id);
    static std::string GetBtlBgmFileName(int32_t btl_id);
    static ParamAdvBgEffect* GetAdvBgEffectData(int32_t id);
    static int32_t GetBtlOtherData(int32_t slot);  // BtlOtherData; 0 past the end of the list
    static int32_t GetBgCCType(int32_t bg_no);     // SpineColorCorrectionManager::eCorrection
    static int32_t GetBossCardSpineID(int32_t card_id);

    // Rewards and missions
    static std::string GetRewardNameFromRewardKind(int32_t kind, int32_t value, bool isEquipSolutionName);
    static int32_t GetRewardIconFromRewardKind(int32_t kind, int32_t value);
    static std::string GetQuestMissionText(int32_t id, int32_t value, bool line);
    static std::string CutName(const std::string& name, int32_t len);

    // Guild, GvG, salon, dispatch, legion, PvP, VIP
    static int32_t GetGuildPostData(int32_t post);
    static Row GetGuildRankData(int32_t rank);
    static const Rows<6>& GetGuildRankAllData() { return m_GuildRankDataList; }
    // The highest rank is taken from the number of rows, filled or not: right after
    // InitGuildRankDataList(20) it is already 20. Sizing the table too generously would therefore
    // raise the top rank.
    static int32_t GetGuildRankMax() { return static_cast<int32_t>(m_GuildRankDataList.size()); }
    static int32_t GetGuildEffectFormRank(int32_t rank, int32_t effect);  // eGuildEffType
    static ParamGvGRoundEffect* GetGvGRoundEffect(int32_t id);
    static ParamGvGRoundEffect* GetGvGRoundEffectArrayIndex(int32_t index);
    static ParamSalonHostess* GetSalonHostess(int32_t hostess_id);
    static Row GetSalonHostessLevelData_from_Index(int32_t index);
    static Row GetSalonHostessLevelData_from_Level(int32_t level);
    static Row GetSalonHostessLevelData_from_Rank(int32_t rank);
    static Row GetSalonHostessLectureData(int32_t type);
    static ParamArea* GetArea(int32_t list_id);
    static ParamArea* GetAreaFromDataId(int32_t data_id);
    static ParamTennant* GetTennant(int32_t list_id);
    static ParamTennant* GetTennantFromDataId(int32_t data_id);
    static ParamTrouble* GetTrouble(int32_t id);
    static ParamTrouble* GetTroubleFromDataIdOrNull(int32_t data_id);
    static ParamTrouble* GetTroubleFromDataId(int32_t id);
    static ParamLegionCollection* GetLegionCollection(int32_t idx);
    static ParamLegionCollection* GetLegionCollectionFromId(int32_t id);
    // This overload searches by a field of the record: kind picks the field and value is what it
    // has to hold. With a single argument the call means the row's place or, in
    // GetLegionCollectionFromId, the id.
    static ParamLegionCollection* GetLegionCollection(int32_t kind, int32_t value);  // ParamLegionCollection::eParam
    static std::vector<ParamLegionCollection*> GetLegionCollectionList(int32_t legionId, int32_t gorupId);
    // The size of the map is the answer, so a blank record inserted by accident through operator[]
    // would be counted too.
    static int32_t GetLegionCollectionCount() { return static_cast<int32_t>(m_ParamLegionCollectionMap.size()); }
    // The map is keyed by row place and idx is an enum value, so the rows of the table have to
    // stand in the order of that enum.
    static ParamPvPConst* GetPvPConst(int32_t idx);  // ePvPConstType
    static ParamPvPHonor* GetPvPHonor(int32_t list_id);
    static int32_t GetPvPHonorIDByImageID(int32_t image_id);
    static ParamVip* GetVip(int32_t list_id);
    static ParamVip* GetVipFromDataIdOrNull(int32_t dataId);
    static ParamVipEffect* GetVipEffect(int32_t list_id);
    // The vector belongs to the caller, but the records it points to belong to the pool and must
    // not be deleted.
    static std::vector<ParamVipEffect*> GetVipEffectsByVipType(int32_t vipType);

    // Cells of the stores that are sized by their table, and of records made on demand
    static void InitCharaSaleDataList(int32_t max) { m_CharaSaleDataList.assign(max, {}); }
    // Like the other Init calls that use assign, this throws away the old rows and makes max rows
    // of zeros. It must run before the cells are filled, and a Row taken earlier is no longer
    // valid. A negative max becomes a huge unsigned size, on which assign throws.
    static void InitCharaStrengthDataList(int32_t max) { m_CharaStrengthDataList.assign(max, {}); }
    static void InitCharaAwakenDataList(int32_t max) { m_CharaAwakenDataList.assign(max, {}); }
    static void InitGuildRankDataList(int32_t max) { m_GuildRankDataList.assign(max, {}); }
    // Here max is a bound for the row ids, so pass the highest id plus one.
    static void InitSetSoulBoardDataList(int32_t max) { m_SoulBoardDataList.assign(max, {}); }
    static void InitSetAwakeStrenghtDataList(int32_t max) { m_AwakeStrDataList.assign(max, {}); }
    static void InitEquipExpDataList(int32_t max) { m_EquipExpDataList.assign(max, {}); }
    static void InitEquipStrDataList(int32_t max) { m_EquipStrDataList.assign(max, {}); }
    static void InitEquipSaleDataList(int32_t max) { m_EquipSaleDataList.assign(max, {}); }
    // Makes one row more than max so that a level can be used directly as the index: for a max of
    // 150 there are 151 rows, 0 to 150. In spite of its name it fills in no level data but wipes
    // what was there, so call it before storing the rows.
    static void SetPlayerLevelParam(int32_t max) { m_PlayerLevelList.assign(max + 1, {}), m_PlayerLevelMax = max; }
    static void InitEquipRaritlyNum();
    static void InitEquipLevelMax();
    // A second call for the same background replaces the first, so the last one wins.
    static void SetBgCCData(int32_t bg_no, int32_t cc_type) { m_ParamBgCCList[bg_no] = cc_type; }
};
#undef STORE
