/*
 * Keeps addresses and settings as static members and hands them out through small getters. They
 * come from three sides: the shipped settings, the environment chosen among them, which brings
 * type, name and proxy, and the addresses passed to SetAutoSelectUrl. Parts are joined as plain
 * text, so each getter relies on the slashes that its parts bring along.
 */
#pragma once
#include "engine/base/Base.h"
#include "engine/base/Bytes.h"

// All server addresses, and the paths made from them. Empty until the server has named them; the API address is then
// the boot address of the settings.
class GameAddress {
public:
    // The shipped file holds these as plain numbers in Type, so existing entries must keep their
    // places: PRUV is 0, VORN 1, CUSTOM 2.
    ENUM(eAccessType, NONE = -1, PRUV, VORN, CUSTOM, RELEASE, SPECIAL, NUM);
    struct AddressSetting {
        int32_t Type = eAccessType::NONE;
        std::string Name, AppServer, DataServer, CriServer, Proxy, WSServer;
        // The names in the text and the values behind it belong together by position; a new field
        // goes into both at the same place.
        void each(auto&& f) {
            f("Type, Name, AppServer, DataServer, CriServer, Proxy, WSServer", Type, Name, AppServer, DataServer,
              CriServer, Proxy, WSServer);
        }
    };
    // What differs between installations: the shipped file "GameAddressSetting.addresses".
    struct Settings {
        std::string BootUrl, NoahUrl, NoahSalt;
        std::vector<std::string> PubKeys;      // the servers' public keys; none: any that its certificate proves
        std::vector<AddressSetting> settings;  // the title takes the first one
        void each(auto&& f) {
            f("BootUrl, NoahUrl, NoahSalt, PubKeys, settings", BootUrl, NoahUrl, NoahSalt, PubKeys, settings);
        }
    };
    // Empty until ReadSettings() has run, and then GetBootUrl() is empty too.
    static inline Settings GameAddressSetting;
    static void ReadSettings();

    // Keeps a copy of the setting and puts its proxy into effect at once.
    static void SetCurrentSetting(const AddressSetting& setting);
    static void SetupProxy();
    static std::string GetCurrentSettingName() { return m_Setting ? m_Setting->Name : std::string(); }
    // NONE as long as no setting was chosen. The number from the file is cast as it is, without a
    // check of its range.
    static eAccessType GetAccessType() {
        return static_cast<eAccessType>(m_Setting ? m_Setting->Type : eAccessType::NONE);
    }
    static std::string GetProxyAddress() { return m_Setting ? m_Setting->Proxy : std::string(); }
    static const std::string& GetBootUrl() { return GameAddressSetting.BootUrl; }
    // The reference is to a static string, whose text changes with the next SetAutoSelectUrl; copy
    // it to keep the present address.
    static const std::string& GetCommonAddress() { return m_GameUrl.empty() ? GetBootUrl() : m_GameUrl; }
    // Joined without a slash: an action such as "/Raid/startRaid" needs an address that ends
    // without one.
    static std::string GetMakeAddress(const std::string& action) { return GetCommonAddress() + action; }
    // Remembered in the options, and only in an environment of one's own.
    static void SetCommonAddress(const std::string& address);
    static void SetDataAddress(const std::string& address);
    static void SetWsServerAddress(const std::string& address);

    static const std::string& GetDataAddress() { return m_AssetDownloadUrl; }
    static std::string GetMasterVersionDir();
    static std::string GetRevisionDir();
    static std::string GetDataServerAddress(int32_t type);  // 1 master data, texts and scripts; else all other data
    static std::string GetBinaryFilePath() { return DataPath("Param/"); }
    static std::string GetMessageFilePath() { return DataPath("Message/"); }
    static std::string GetEventScriptFilePath() { return DataPath("Event/"); }
    static const std::string& GetImageFilePath() { return m_ImageDownloadUrl; }
    static const std::string& GetCriSoundAddress() { return m_CriDownloadUrl; }
    static const std::string& GetWSServerAddress() { return m_GvGWebSocketUrl; }

    static std::string GetStorageBasePath();
    // A plain path for file functions, ending with a slash: the cache folder "/c" gives
    // "/c/vorn/qeld/".
    static std::string GetStoragePathSimple() { return GetStorageBasePath() + "/vorn/qeld/"; }
    static std::string GetStoragePath() { return "file://" + GetStoragePathSimple(); }
    static std::string GetStoragePathBytes() { return GetStoragePathSimple() + "com/"; }
    static std::string GetStorageFilePath(const std::string& name) { return GetStoragePath() + name; }
    static bool ContWriteBinaryFile(const std::string& name, const Bytes& bytes);
    static std::optional<Bytes> ContReadBinaryFile(const std::string& name);

    // Empties the game address as well, so commands go to the boot address again.
    static void ResetAutoSelectUrl() { SetAutoSelectUrl({}, {}, {}, {}); }
    static void SetAutoSelectUrl(const std::string& game, const std::string& download, const std::string& gvg,
                                 const std::string& cri);
    static void SetApriStoreUrl(std::string url) { m_ApriStoreUrl = std::move(url); }
    static const std::string& GetApriStoreUrl() { return m_ApriStoreUrl; }
    static void SetMasterServerFg(bool flag) { m_MasterServerFg = flag; }
    static bool GetMasterServerFg() { return m_MasterServerFg; }

    // The title screen's web pages; remembered in the options until the server names them again.
    static const std::string& TitleServiceUrl() { return TitlePages().service; }
    static const std::string& TitlePrivacyUrl() { return TitlePages().privacy; }
    static const std::string& TitleContactUrl() { return TitlePages().contact; }
    static const std::string& TitleContactCidUrl() { return TitlePages().contactCid; }
    static const std::string& TitleOfficialUrl() { return TitlePages().official; }
    // Like the setters below, this counts for the running program only; the options are not
    // written here.
    static void SetTitleServiceUrl(std::string url) { TitlePages().service = std::move(url); }
    static void SetTitlePrivacyUrl(std::string url) { TitlePages().privacy = std::move(url); }
    static void SetTitleContactUrl(std::string url) { TitlePages().contact = std::move(url); }
    static void SetTitleContactCidUrl(std::string url) { TitlePages().contactCid = std::move(url); }
    static void SetTitleOfficialUrl(std::string url) { TitlePages().official = std::move(url); }
    static std::string NoahWebURL();  // the offer wall's page for this device; never to be logged

    static std::string LOCAL_ASSET_URI();
    // May hold line ends; GetRevisionDir() takes them out.
    static inline std::string RomRevision;
    static constexpr bool ADDRESS_FIX_TYPE = true;

private:
    struct Pages {
        std::string service, privacy, contact, contactCid, official;
    };
    static Pages& TitlePages();
    static std::string DataPath(const char* kind);

    // No value until SetCurrentSetting(). The getters above then answer with an empty text or
    // NONE, so ask them and do not read it directly.
    static inline std::optional<AddressSetting> m_Setting;
    // The asset and binary addresses are set together from one `download`, but read apart: type 1
    // of GetDataServerAddress takes the binary one.
    static inline std::string m_GameUrl, m_AssetDownloadUrl, m_BinaryDownloadUrl, m_GvGWebSocketUrl, m_CriDownloadUrl,
        m_ImageDownloadUrl, m_ApriStoreUrl;
    static inline bool m_MasterServerFg = false;
};
