#pragma once
#include <array>
#include <map>

#include "engine/base/Base.h"
#include "engine/base/DateTime.h"

// Every value of GameOption: R(type, field, property, key, default) and W(...) for properties that may be written;
// without a key of its own a value is packed with others, or forgotten at the end. Keys, default values and their order
// are the stored format. The default is for a first start: a value that is added is 0, empty or false for whoever has
// played before.
#define GAME_OPTIONS(R, W)                                                                                        \
    R(std::string, m_UuidData, UuidData, nullptr, "")                                                             \
    W(std::string, m_LoginId, LoginId, nullptr, "")                                                               \
    R(std::string, m_TermsOfService, TermsOfService, "m_TermsOfService", "")                                      \
    R(std::string, m_CustomerCode, CustomerCode, "m_CustomerCode", "")                                            \
    R(std::string, m_BytesVer, BytesVer, "m_BytesVer", "0")                                                       \
    R(int32_t, m_DataVer, DataVer, nullptr, 0)                                                                    \
    R(int32_t, m_AssetBundleVer, AssetBundleVer, "m_AssetBundleVer", 0)                                           \
    W(DateTime, m_UserBirthday, UserBirthday, "m_UserBirthday", DateTime())                                       \
    W(DateTime, m_InfoCheckDay, InfoCheckDay, "m_InfoCheckDay", DateTime())                                       \
    W(int32_t, m_InfoCheckIndex, InfoCheckIndex, "m_InfoCheckIndex", 0)                                           \
    R(int32_t, m_VolBgm, VolBgm, "m_VolBgm", VOL_DEF_BGM)                                                         \
    R(int32_t, m_VolSe, VolSe, "m_VolSe", VOL_DEF_SE)                                                             \
    R(int32_t, m_VolVoice, VolVoice, "m_VolVoice", VOL_DEF_VOICE)                                                 \
    R(int32_t, m_SaveVolBgm, SaveVolBgm, "m_SaveBgm", VOL_DEF_BGM)                                                \
    R(int32_t, m_SaveVolSe, SaveVolSe, "m_SaveSe", VOL_DEF_SE)                                                    \
    R(int32_t, m_SaveVolVoice, SaveVolVoice, "m_SaveVoice", VOL_DEF_VOICE)                                        \
    W(int32_t, m_VibrationSettingMaster, VibrationSettingMaster, "m_VibrationSettingMaster", 0)                   \
    W(int32_t, m_VibrationSettingBE, VibrationSettingBT, "m_VibrationSettingBE", 0)                               \
    R(int32_t, m_CustomHomeBGMCollectionId, CustomHomeBGMCollectionId, "m_CustomHomeBGMId", 0)                    \
    R(int32_t, m_BtlSpeed, BtlSpeed, "m_BtlSpeed", 0)                                                             \
    R(int32_t, m_BtlSpeedRaid, BtlSpeedRaid, "m_BtlSpeedRaid", 0)                                                 \
    R(int32_t, m_BtlSpeedGvG, BtlSpeedGvG, "m_BtlSpeedGvG", 0)                                                    \
    R(int32_t, m_BtlSpeedPvP, BtlSpeedPvP, "m_BtlSpeedPvP", 0)                                                    \
    R(int32_t, m_BtlAuto, BtlAuto, "m_BtlAuto", 0)                                                                \
    W(int32_t, m_BtlContinueCost, BtlContinueCost, "m_BtlContinueCost", 10)                                       \
    R(int32_t, m_BtlResultSkip, BtlResultSkip, "m_BtlResultSkip", 0)                                              \
    W(std::string, m_AccessServerName, AccessServerName, "m_AccessServerName", "")                                \
    R(TextMap, m_LoginTable, LoginTable, "m_LoginTable", {})                                                      \
    R(TextMap, m_AppUrlTable, AppUrlTable, "m_AppUrlTable", {})                                                   \
    R(TextMap, m_DataUrlTable, DataUrlTable, "m_DataUrlTable", {})                                                \
    R(TextMap, m_WsUrlTable, WsUrlTable, "m_WsUrlTable", {})                                                      \
    R(int32_t, m_AdjustFlg, AdjustFlg, "m_AdjustFlg", 0)                                                          \
    W(bool, m_PassPortDialogFlag, PassPortDialogFlag, "m_PassPortDialogFlag", false)                              \
    W(bool, m_ReviewDispFlg, ReviewDisplayFlg, "m_ReviewDispFlg", false)                                          \
    R(int32_t, m_LowModeType, LowModeType, "m_LowModeType", 0)                                                    \
    W(std::string, m_TermsServiceUrl, TermsServiceUrl, "m_TermsServiceUrl", "")                                   \
    W(std::string, m_PrivacyPolicyUrl, PrivacyPolicyUrl, "m_PrivacyPolicyUrl", "")                                \
    W(std::string, m_CustomerUrl, CustomerUrl, "m_CustomerUrl", "")                                               \
    W(std::string, m_CustomerCidUrl, CustomerCidUrl, "m_CustomerCidUrl", "")                                      \
    W(std::string, m_OfficialSiteUrl, OfficialSiteUrl, "m_OfficialSiteUrl", "")                                   \
    /* for the run only */                                                                                        \
    W(bool, m_isMatching, isMatching, nullptr, false)                                                             \
    W(int32_t, m_eventId, eventId, nullptr, -1)                                                                   \
    W(int16_t, m_difficulty, difficulty, nullptr, -1)                                                             \
    W(std::string, m_CpuPlayerName, CpuPlayerName, nullptr, "")                                                   \
    W(std::string, m_CorpsName, CorpsName, nullptr, "")                                                           \
    /* what the player last chose */                                                                              \
    W(int16_t, m_SelectQuestTab, SelectQuestTab, "m_SelectQuestTab", 0)                                           \
    W(int16_t, m_QuestDifficulty, QuestDifficulty, "m_QuestDifficulty", 0)                                        \
    W(int16_t, m_QuestOriginalDifficulty, QuestOriginalDifficulty, "m_QuestOriginalDifficulty", 0)                \
    W(int16_t, m_GoldQuestDifficulty, GoldQuestDifficulty, "m_GoldQuestDifficulty", 0)                            \
    W(UnitInts, m_UnitSortType, UnitSortType, nullptr, FIRST_UNIT_SORT)                                           \
    W(UnitInts, m_UnitSortTypeFilter, UnitSortTypeFilter, nullptr, {})                                            \
    W(UnitInts, m_UnitSortFilter, UnitSortFilter, nullptr, {})                                                    \
    W(UnitInts, m_UnitOugiSort, UnitOugiSort, nullptr, {})                                                        \
    W(UnitInts, m_UnitEquipSort, UnitEquipSort, nullptr, {})                                                      \
    W(UnitBools, m_UnitSortReverse, UnitSortReverse, nullptr, FIRST_UNIT_REVERSE)                                 \
    W(UnitBools, m_UnitSortSpecial, UnitSortSpecial, nullptr, {})                                                 \
    W(BoolMap, m_UnitOugiIdFilterTable, UnitOugiIdFilterTable, "m_UnitSortOugiIdFilter", {})                      \
    W(int32_t, m_NoteSortType, NoteSortType, nullptr, 0)                                                          \
    W(int32_t, m_NoteSortTypeFilter, NoteSortTypeFilter, nullptr, 0)                                              \
    W(int32_t, m_NoteSortFilter, NoteSortFilter, nullptr, 0)                                                      \
    W(int32_t, m_NoteOugiSort, NoteOugiSort, nullptr, 0)                                                          \
    W(int32_t, m_ItemSortType, ItemSortType, nullptr, 0)                                                          \
    W(bool, m_ItemSortReverse, ItemSortReverse, nullptr, false)                                                   \
    W(int32_t, m_EquipSortType, EquipSortType, nullptr, 0)                                                        \
    W(bool, m_EquipSortReverse, EquipSortReverse, nullptr, false)                                                 \
    W(int32_t, m_EquipFilter, EquipFilter, nullptr, 0)                                                            \
    W(int32_t, m_EquipWeponSortType, EquipWeponSortType, nullptr, 0)                                              \
    W(bool, m_EquipWeponSortReverse, EquipWeponSortReverse, nullptr, false)                                       \
    W(int32_t, m_EquipArmorSortType, EquipArmorSortType, nullptr, 0)                                              \
    W(bool, m_EquipArmorSortReverse, EquipArmorSortReverse, nullptr, false)                                       \
    W(int32_t, m_EquipAccessrySortType, EquipAccessrySortType, nullptr, 0)                                        \
    W(bool, m_EquipAccessrySortReverse, EquipAccessrySortReverse, nullptr, false)                                 \
    W(bool, m_EquipMaterialSortReverse, EquipMaterialSortReverse, nullptr, false)                                 \
    W(int32_t, m_BossSortType, BossSortType, nullptr, 0)                                                          \
    W(int32_t, m_BossSortTypeFilter, BossSortTypeFilter, nullptr, 0)                                              \
    W(int32_t, m_BossSortFilter, BossSortFilter, nullptr, 0)                                                      \
    W(int32_t, m_BossOugiSort, BossOugiSort, nullptr, 0)                                                          \
    W(FriendInts, m_FriendSortType, FriendSortType, nullptr, {})                                                  \
    W(FriendInts, m_FriendSortReverse, FriendSortReverse, nullptr, {})                                            \
    W(int32_t, m_PresentFilter, PresentFilter, "m_PresentFilter", 0)                                              \
    W(int32_t, m_PresentRarity, PresentRarity, "m_PresentRarity", 0)                                              \
    W(int32_t, m_PresentOrder, PresentOrder, "m_PresentOrder", 0)                                                 \
    W(int32_t, m_GvGTutorialGoureiNo, GvGTutorialGoureiNo, "m_GvGTutorialGoureiNo", 0)                            \
    W(int32_t, m_GvGTutorialStyleNo, GvGTutorialStyleNo, "m_GvGTutorialStyleNo", 0)                               \
    W(int32_t, m_GvGTutorialComboMax, GvGTutorialComboMax, "m_GvGTutorialComboMax", 0)                            \
    W(int32_t, m_GvGTutorialDefeatNum, GvGTutorialDefeatNum, "m_GvGTutorialDefeatNum", 0)                         \
    W(int16_t, m_CharaQuestSortType, CharaQuestSortType, "m_CharaQuestSortType", 0)                               \
    W(int32_t, m_CharaQuestNameFilter, CharaQuestNameFilter, "m_CharaQuestNameFilter", 0)                         \
    W(int16_t, m_CharaQuestAlignmentSequence, CharaQuestAlignmentSequence, "m_CharaQuestAlignmentSequence", 0)    \
    W(int16_t, m_QuestHelperSortType, QuestHelperSortType, "m_QuestHelperSortType", 0)                            \
    W(int32_t, m_QuestHelperAttributeFilter, QuestHelperAttributeFilter, "m_QuestHelperAttributeFilter", 0)       \
    W(int32_t, m_QuestHelperTypeFilter, QuestHelperTypeFilter, "m_QuestHelperTypeFilter", 0)                      \
    W(int16_t, m_QuestHelperAlignmentSequence, QuestHelperAlignmentSequence, "m_QuestHelperAlignmentSequence", 1) \
    W(bool, m_QuestHelperEventBoostSortFlg, QuestHelperEventBoostSortFlg, nullptr, false)                         \
    R(IntMap, m_LastSelectedTenantOfArea, LastSelectedTenantOfArea, "m_lastSelectedTenantInArea", {})             \
    W(int32_t, m_CircleBonusPoint, CircleBonusPoint, "m_CircleBonusPoint", -1)                                    \
    W(int32_t, m_SupportTab, SupportTab, "m_SupportTab", 0)                                                       \
    W(bool, m_CirclingAutoPlayFlg, CirclingAutoPlayFlg, "m_CirclingAutoPlay", false)                              \
    W(int32_t, m_RepeatBtlMaxItem, RepeatBtlMaxItem, nullptr, 0)

// Local settings and what the player last chose. Plain setters change memory only; ContSave stores everything.
class GameOption {
public:
    static constexpr int32_t DATA_VER = 18100401, VOL_DEF_BGM = 100, VOL_DEF_SE = 100, VOL_DEF_VOICE = 100;
    static constexpr int32_t UNIT_LISTS = 14;  // SortUnitLayoutRoot::eUseType
    using TextMap = std::map<std::string, std::string>;
    using IntMap = std::map<int32_t, int32_t>;
    using BoolMap = std::map<int32_t, bool>;
    using UnitInts = std::array<int32_t, UNIT_LISTS>;
    using UnitBools = std::array<bool, UNIT_LISTS>;
    using FriendInts = std::array<int32_t, 3>;
    // The list of skills to learn starts sorted by level, highest first.
    static constexpr UnitInts FIRST_UNIT_SORT = {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 2};
    static constexpr UnitBools FIRST_UNIT_REVERSE = {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1};

#define READ(Type, Field, Name, Key, Default) \
    static Type Field;                        \
    static Type& Name() { return Field; }
#define WRITE(Type, Field, Name, Key, Default) \
    READ(Type, Field, Name, Key, Default)      \
    static void Set##Name(Type value) { Field = std::move(value); }
    GAME_OPTIONS(READ, WRITE)
#undef READ
#undef WRITE

    static const std::array<const char*, 4> PUSH_NOTICE;
    static std::array<bool, 4> m_PushNoticeFg;  // operation, stamina, dispatch, conflict
    static std::array<bool, 4>& PushNoticeFg() { return m_PushNoticeFg; }
    static bool m_InitFg, m_InitFailedFg;
    static bool& InitFailedFg() { return m_InitFailedFg; }
    static void SetInitFailedFg(bool failed) { m_InitFailedFg = failed; }

    static void ContLoad();  // a FormatError ends it early; whoever catches it sets the failed flag
    static void ContSave();
    static void InitAll() { m_InitFg = true; }
    static void SetDeleteAll();
    static void Reset();  // every value as on the first start, nothing stored

    // They store at once.
    static void SetVolumeSave(int32_t bgm, int32_t se, int32_t voice);
    static void SetSaveVolumeSave(int32_t bgm, int32_t se, int32_t voice);
    static void SetPushNoticeSave(bool fg1, bool fg2, bool fg3, bool fg4);
    static void SetVibrationSettingMasterSave(int32_t value);
    static void SetVibrationSettingBE(int32_t value);
    static void SetCustomeHomeBGMCollectionId(int32_t id);
    static void SetBtlSpeed(int32_t speed);
    static void SetBtlSpeedRaid(int32_t speed);
    static void SetBtlSpeedGvG(int32_t speed);
    static void SetBtlSpeedPvP(int32_t speed);
    static void SetBtlAuto(int32_t type);
    static void SetContinueCost(int32_t num);
    static void SetBtlResultSkip(int32_t fg1);
    static void SetAssetBundleVer(int32_t ver);
    static void SetBytesVer(std::string ver);
    static void SetTermsOfServiceVer(std::string ver);
    static void SetCustomerCode(std::string code);
    static void SetUuidData(std::string uuid);
    static void SetLowModeFlg(bool fg1);
    static void SetAdjustFlg(int32_t type);

    static void SetVolume(int32_t bgm, int32_t se, int32_t voice);
    static bool LowModeFlg() { return m_LowModeType == 2; }
    static bool GetAdjustFlg(int32_t type) { return type >= 0 && type < 32 && (m_AdjustFlg >> type & 1); }
    static int32_t ChkTermsOfServiceVer(const std::string& ver);  // 1 = show as new, 2 = show as changed, 0 = accepted

    // By the name of a server setting; "" = none
    static std::string GetLoginIdOf(const std::string& server_name);
    static std::string GetAppUrlOf(const std::string& server_name);
    static std::string GetDataUrlOf(const std::string& server_name);
    static std::string GetWsUrlOf(const std::string& server_name);
    static void SetLoginIdOf(const std::string& server_name, std::string id) {
        m_LoginTable[server_name] = std::move(id);
    }
    static void SetAppUrlOf(const std::string& server_name, std::string url) {
        m_AppUrlTable[server_name] = std::move(url);
    }
    static void SetDataUrlOf(const std::string& server_name, std::string url) {
        m_DataUrlTable[server_name] = std::move(url);
    }
    static void SetWsUrlOf(const std::string& server_name, std::string url) {
        m_WsUrlTable[server_name] = std::move(url);
    }
    static int32_t GetLastSelectedTenantIDOf(int32_t areaID);  // 0 = none
    static void SetLastSelectedTenantIDOf(int32_t areaID, int32_t tenantID) {
        m_LastSelectedTenantOfArea[areaID] = tenantID;
    }

    // Of fights for developers; always these
    static int32_t DebugBattleWave() { return 1; }
    static int32_t DebugBattleWinTerms() { return 0; }
    static int32_t DebugBattleWinTermsValue() { return 0; }
    static void InitDebugBattleUnitParam(int32_t, int32_t) {}
};
