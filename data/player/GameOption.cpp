#include "data/player/GameOption.h"

#include "data/UrlDefine.h"
#include "data/UtilSave.h"
#include "data/player/GameUser.h"
#include "framework/sys/SystemManager.h"
#include "framework/util/DeviceCipher.h"

#define DEFINE(Type, Field, Name, Key, Default) decltype(GameOption::Field) GameOption::Field = Default;
GAME_OPTIONS(DEFINE, DEFINE)
#undef DEFINE
const std::array<const char*, 4> GameOption::PUSH_NOTICE = {"m_PushNoticeFg_OPERATION", "m_PushNoticeFg_STAMINA",
                                                            "m_PushNoticeFg_DISPATCH", "m_PushNoticeFg_CONFLICT"};
std::array<bool, 4> GameOption::m_PushNoticeFg = {true, true, true, true};
bool GameOption::m_InitFg = false, GameOption::m_InitFailedFg = false;

namespace {
constexpr const char* DATE = "yyyyMMdd";

// The stored form of each type.
void Save(const char* key, int32_t value) { UtilSave::SetInt(key, value); }
void Save(const char* key, const std::string& value) { UtilSave::SetString(key, value); }
void Save(const char* key, DateTime value) { UtilSave::SetString(key, value.ToText(DATE)); }
template <class K, class V>
void Save(const char* key, const std::map<K, V>& value) {
    UtilSave::SetDictionary(key, value);
}
void Load(const char* key, int32_t& value) { value = UtilSave::GetInt(key); }
void Load(const char* key, int16_t& value) { value = static_cast<int16_t>(UtilSave::GetInt(key)); }
void Load(const char* key, bool& value) { value = UtilSave::GetBool(key); }
void Load(const char* key, std::string& value) { value = UtilSave::GetString(key); }
void Load(const char* key, DateTime& value) {
    value = DateTime::Parse(UtilSave::GetString(key), DATE).value_or(DateTime());
}
template <class K, class V>
void Load(const char* key, std::map<K, V>& value) {
    value = UtilSave::GetDictionary<K, V>(key);
}
// Without a key a value has no stored form of its own.
template <class T>
void SaveField(const char* key, const T& value) {
    if constexpr (requires { Save(key, value); })
        if (key) Save(key, value);
}
template <class T>
void LoadField(const char* key, T& value) {
    if constexpr (requires { Load(key, value); })
        if (key) Load(key, value);
}

// Several values in one stored number: the low bits of one, above them the other.
int32_t Packed(int32_t high, int32_t bits, int32_t low) {
    return static_cast<int32_t>((static_cast<uint32_t>(high) << bits) + static_cast<uint32_t>(low));
}
int32_t Low(int32_t value, int32_t bits) { return value & ((1 << bits) - 1); }

const struct {
    const char* key;
    int32_t *high, *low;
    int32_t bits;
} PAIRS[] = {{"m_NoteSortType", &GameOption::m_NoteSortType, &GameOption::m_NoteOugiSort, 3},
             {"m_NoteSortFilter", &GameOption::m_NoteSortFilter, &GameOption::m_NoteSortTypeFilter, 8},
             {"m_BossSortType", &GameOption::m_BossSortType, &GameOption::m_BossOugiSort, 3},
             {"m_BossSortFilter", &GameOption::m_BossSortFilter, &GameOption::m_BossSortTypeFilter, 8}};
// A sort key over a bit that is 0 for descending order.
const struct {
    const char* key;
    int32_t* type;
    bool* reverse;
} SORTS[] = {
    {"m_ItemSortType", &GameOption::m_ItemSortType, &GameOption::m_ItemSortReverse},
    {"m_EquipSortType", &GameOption::m_EquipSortType, &GameOption::m_EquipSortReverse},
    {"m_EquipWeponSortType", &GameOption::m_EquipWeponSortType, &GameOption::m_EquipWeponSortReverse},
    {"m_EquipArmorSortType", &GameOption::m_EquipArmorSortType, &GameOption::m_EquipArmorSortReverse},
    {"m_EquipAccessrySortType", &GameOption::m_EquipAccessrySortType, &GameOption::m_EquipAccessrySortReverse}};

std::string UnitKey(const char* key, int32_t list) { return key + std::to_string(list); }

// Page addresses that nobody has given yet.
void FillPages() {
    const std::pair<std::string*, int32_t> pages[] = {
        {&GameOption::m_TermsServiceUrl, UrlDefine::eUrlType::TERMS_SERVICE},
        {&GameOption::m_PrivacyPolicyUrl, UrlDefine::eUrlType::PRIVACY_POLICY},
        {&GameOption::m_CustomerUrl, UrlDefine::eUrlType::CUSTOMER_NO_CID},
        {&GameOption::m_CustomerCidUrl, UrlDefine::eUrlType::CUSTOMER},
        {&GameOption::m_OfficialSiteUrl, UrlDefine::eUrlType::OFFICIAL_SITE}};
    for (auto& [url, type] : pages)
        if (url->empty()) *url = UrlDefine::GetUrl(type);
}
}  // namespace

void GameOption::Reset() {
#define RESET(Type, Field, Name, Key, Default) Field = Default;
    GAME_OPTIONS(RESET, RESET)
#undef RESET
    m_PushNoticeFg = {true, true, true, true};
    m_InitFg = m_InitFailedFg = false;
    FillPages();
}

void GameOption::ContSave() {
    if (m_InitFailedFg) return;
    m_DataVer = DATA_VER;
    UtilSave::SetInt("m_DataVer", m_DataVer);
#define SAVE(Type, Field, Name, Key, Default) SaveField(Key, Field);
    GAME_OPTIONS(SAVE, SAVE)
#undef SAVE
    UtilSave::SetString("m_UuidData", DeviceCipher::Encipher(m_UuidData));
    for (size_t i = 0; i < PUSH_NOTICE.size(); ++i) UtilSave::SetBool(PUSH_NOTICE[i], m_PushNoticeFg[i]);
    for (auto& pair : PAIRS) UtilSave::SetInt(pair.key, Packed(*pair.high, pair.bits, *pair.low));
    for (auto& sort : SORTS) UtilSave::SetInt(sort.key, Packed(*sort.type, 1, !*sort.reverse));
    for (int32_t i = 0; i < UNIT_LISTS; ++i) {
        const int32_t low = !m_UnitSortReverse[i] + (m_UnitOugiSort[i] << 1) + (m_UnitEquipSort[i] << 4);
        UtilSave::SetInt(UnitKey("m_UnitSortType_", i), Packed(m_UnitSortType[i], 7, low));
        UtilSave::SetInt(UnitKey("m_UnitSortFilter_", i), Packed(m_UnitSortFilter[i], 4, m_UnitSortTypeFilter[i]));
        UtilSave::SetBool(UnitKey("m_UnitSortSpecial_", i), !m_UnitSortSpecial[i]);
    }
    int32_t friendTypes = 0, friendReverses = 0;
    for (int32_t i = 0; i < 3; ++i) {
        friendTypes += Low(m_FriendSortType[i], 4) << 4 * i;
        friendReverses += Low(m_FriendSortReverse[i], 1) << i;
    }
    UtilSave::SetInt("m_FriendSortType", friendTypes);
    UtilSave::SetInt("m_FriendSortReverse", friendReverses);
    UtilSave::SetInt("m_EquipSortFilter", m_EquipFilter);
    UtilSave::SetBool("m_QuestHelperEventBoostSortFlg", m_QuestHelperEventBoostSortFlg);
}

void GameOption::ContLoad() {
    if (m_InitFailedFg) return;
    InitAll();
    FillPages();
    m_DataVer = UtilSave::GetInt("m_DataVer");
    m_UuidData = DeviceCipher::Decipher(UtilSave::GetString("m_UuidData"));
    if (m_DataVer != DATA_VER) {
        // Another format: all starts anew but who the player is.
        m_CustomerCode = UtilSave::GetString("m_CustomerCode");
        ContSave();
        return;
    }
#define LOAD(Type, Field, Name, Key, Default) LoadField(Key, Field);
    GAME_OPTIONS(LOAD, LOAD)
#undef LOAD
    GameUser::m_LoginId = m_LoginId;
    if (!UtilSave::HasKey("m_BtlSpeedGvG")) m_BtlSpeedGvG = m_BtlSpeed;
    if (!UtilSave::HasKey("m_BtlSpeedPvP")) m_BtlSpeedPvP = m_BtlSpeed;
    if (m_LowModeType == 0) m_LowModeType = SystemManager::LowMemoryPhone ? 2 : 1;
    for (size_t i = 0; i < PUSH_NOTICE.size(); ++i) m_PushNoticeFg[i] = UtilSave::GetBool(PUSH_NOTICE[i]);
    for (auto& pair : PAIRS) {
        const int32_t value = UtilSave::GetInt(pair.key);
        *pair.low = Low(value, pair.bits), *pair.high = value >> pair.bits;
    }
    for (auto& sort : SORTS) {
        const int32_t value = UtilSave::GetInt(sort.key);
        *sort.reverse = Low(value, 1) == 0, *sort.type = value >> 1;
    }
    for (int32_t i = 0; i < UNIT_LISTS; ++i) {
        const int32_t type = UtilSave::GetInt(UnitKey("m_UnitSortType_", i));
        m_UnitSortReverse[i] = Low(type, 1) == 0;
        m_UnitOugiSort[i] = Low(type >> 1, 2);
        m_UnitEquipSort[i] = Low(type >> 4, 3);
        m_UnitSortType[i] = type >> 7;
        const int32_t filter = UtilSave::GetInt(UnitKey("m_UnitSortFilter_", i));
        m_UnitSortTypeFilter[i] = Low(filter, 4), m_UnitSortFilter[i] = filter >> 4;
        m_UnitSortSpecial[i] = UtilSave::GetInt(UnitKey("m_UnitSortSpecial_", i)) == 0;
    }
    constexpr int32_t SUPPORT = 12;  // that list never opens with special cards first
    m_UnitSortSpecial[SUPPORT] = false;
    const int32_t friendTypes = UtilSave::GetInt("m_FriendSortType"),
                  friendReverses = UtilSave::GetInt("m_FriendSortReverse");
    for (int32_t i = 0; i < 3; ++i) {
        m_FriendSortType[i] = Low(friendTypes >> 4 * i, 4);
        m_FriendSortReverse[i] = Low(friendReverses >> i, 1);
    }
    m_EquipFilter = Low(UtilSave::GetInt("m_EquipSortFilter"), 4);
    m_QuestHelperEventBoostSortFlg = UtilSave::GetInt("m_QuestHelperEventBoostSortFlg") == 1;
}

void GameOption::SetDeleteAll() {
    m_DataVer = m_AssetBundleVer = 0;
    m_BytesVer = "0";
    UtilSave::SetDeleteAll();
}

void GameOption::SetVolume(int32_t bgm, int32_t se, int32_t voice) { m_VolBgm = bgm, m_VolSe = se, m_VolVoice = voice; }

void GameOption::SetVolumeSave(int32_t bgm, int32_t se, int32_t voice) { SetVolume(bgm, se, voice), ContSave(); }
void GameOption::SetSaveVolumeSave(int32_t bgm, int32_t se, int32_t voice) {
    m_SaveVolBgm = bgm, m_SaveVolSe = se, m_SaveVolVoice = voice;
    ContSave();
}
void GameOption::SetPushNoticeSave(bool fg1, bool fg2, bool fg3, bool fg4) {
    m_PushNoticeFg = {fg1, fg2, fg3, fg4};
    ContSave();
}
#define STORES_AT_ONCE(Name, Type, Field) \
    void GameOption::Name(Type value) { Field = std::move(value), ContSave(); }
STORES_AT_ONCE(SetVibrationSettingMasterSave, int32_t, m_VibrationSettingMaster)
STORES_AT_ONCE(SetVibrationSettingBE, int32_t, m_VibrationSettingBE)
STORES_AT_ONCE(SetCustomeHomeBGMCollectionId, int32_t, m_CustomHomeBGMCollectionId)
STORES_AT_ONCE(SetBtlSpeed, int32_t, m_BtlSpeed)
STORES_AT_ONCE(SetBtlSpeedRaid, int32_t, m_BtlSpeedRaid)
STORES_AT_ONCE(SetBtlSpeedGvG, int32_t, m_BtlSpeedGvG)
STORES_AT_ONCE(SetBtlSpeedPvP, int32_t, m_BtlSpeedPvP)
STORES_AT_ONCE(SetBtlAuto, int32_t, m_BtlAuto)
STORES_AT_ONCE(SetContinueCost, int32_t, m_BtlContinueCost)
STORES_AT_ONCE(SetBtlResultSkip, int32_t, m_BtlResultSkip)
STORES_AT_ONCE(SetAssetBundleVer, int32_t, m_AssetBundleVer)
STORES_AT_ONCE(SetBytesVer, std::string, m_BytesVer)
STORES_AT_ONCE(SetTermsOfServiceVer, std::string, m_TermsOfService)
STORES_AT_ONCE(SetCustomerCode, std::string, m_CustomerCode)
STORES_AT_ONCE(SetUuidData, std::string, m_UuidData)
#undef STORES_AT_ONCE
void GameOption::SetLowModeFlg(bool fg1) { m_LowModeType = fg1 ? 2 : 1, ContSave(); }
void GameOption::SetAdjustFlg(int32_t type) {
    if (type >= 0 && type < 32) m_AdjustFlg |= static_cast<int32_t>(1u << type);
    ContSave();
}

int32_t GameOption::ChkTermsOfServiceVer(const std::string& ver) {
    if (ver.empty() || m_TermsOfService.empty()) return 1;
    return m_TermsOfService == ver ? 0 : 2;
}

namespace {
std::string Entry(const GameOption::TextMap& table, const std::string& name) {
    auto found = table.find(name);
    return found == table.end() ? "" : found->second;
}
}  // namespace

std::string GameOption::GetLoginIdOf(const std::string& server_name) { return Entry(m_LoginTable, server_name); }
std::string GameOption::GetAppUrlOf(const std::string& server_name) { return Entry(m_AppUrlTable, server_name); }
std::string GameOption::GetDataUrlOf(const std::string& server_name) { return Entry(m_DataUrlTable, server_name); }
std::string GameOption::GetWsUrlOf(const std::string& server_name) { return Entry(m_WsUrlTable, server_name); }
int32_t GameOption::GetLastSelectedTenantIDOf(int32_t areaID) {
    auto found = m_LastSelectedTenantOfArea.find(areaID);
    return found == m_LastSelectedTenantOfArea.end() ? 0 : found->second;
}
