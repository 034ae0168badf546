/*
 * Joins server addresses, storage paths and web pages from static members. ReadSettings fills the
 * installation's settings, SetCurrentSetting chooses the environment with its proxy, and
 * SetAutoSelectUrl takes the addresses in use. The data addresses are put together anew on each
 * call, so a new version or address counts from the next call on.
 */
#include "net/GameAddress.h"

#include "data/player/GameOption.h"
#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/scene/RecordAsset.h"
#include "framework/sys/SystemManager.h"
#include "framework/util/GameSetting.h"
#include "net/QeldCertificationHandler.h"
#include "net/web/IWebRequest.h"

void GameAddress::ReadSettings() {
    // The maker has to be known before Load meets this ending. If nothing can be read, the
    // settings stay as they are, and their keys are still passed on.
    ResourceStore::AddMaker(".addresses", &MakeRecordAsset<Settings>);
    if (auto read = ResourceStore::Load("GameAddressSetting").As<Settings>()) GameAddressSetting = *read;
    QeldCertificationHandler::SetPubKeys(GameAddressSetting.PubKeys);
}

void GameAddress::SetCurrentSetting(const AddressSetting& setting) {
    // Stored first, because SetupProxy reads the proxy out of m_Setting.
    m_Setting = setting;
    SetupProxy();
}

void GameAddress::SetupProxy() { WebRequestEngine::ProxyAddress = GetProxyAddress(); }

// Changes the options, not the address in use. The type can be CUSTOM only when m_Setting has a
// value, so the access to its name holds.
void GameAddress::SetCommonAddress(const std::string& address) {
    if (GetAccessType() == eAccessType::CUSTOM) GameOption::SetAppUrlOf(m_Setting->Name, address);
}
void GameAddress::SetDataAddress(const std::string& address) {
    if (GetAccessType() == eAccessType::CUSTOM) GameOption::SetDataUrlOf(m_Setting->Name, address);
}
void GameAddress::SetWsServerAddress(const std::string& address) {
    if (GetAccessType() == eAccessType::CUSTOM) GameOption::SetWsUrlOf(m_Setting->Name, address);
}

// Version "0" means no directory at all; "12" gives "12/".
std::string GameAddress::GetMasterVersionDir() {
    const std::string& version = GameVersion::FileVerName();
    return version == "0" ? std::string() : version + "/";
}

std::string GameAddress::GetRevisionDir() {
    if (GetAccessType() != eAccessType::VORN) return {};
    std::string revision = RomRevision;
    // A line end in the revision would break the address: "a1\r\n" becomes "a1/".
    std::erase_if(revision, [](char c) { return c == '\r' || c == '\n'; });
    return revision + "/";
}

std::string GameAddress::GetDataServerAddress(int32_t type) {
    // No slash is put between the two, so the download address must end with its own.
    return (type == 1 ? m_BinaryDownloadUrl : m_AssetDownloadUrl) + GetMasterVersionDir();
}

std::string GameAddress::DataPath(const char* kind) {
    // With version "12" and encryption on, "Param/" gives the address followed by
    // "12/Conv/Param/".
    return GetDataServerAddress(1) + (SystemManager::BinaryEncryptFg ? "Conv/" : "Com/") + kind;
}

std::string GameAddress::GetStorageBasePath() { return Folders().cache; }

bool GameAddress::ContWriteBinaryFile(const std::string& name, const Bytes& bytes) {
    // When SafePath gives no path for the name, nothing is written and the answer is false.
    auto path = SafePath(GetStoragePathSimple(), name);
    return path && WriteFile(*path, bytes);
}

// No value can mean a refused name as well as a file that could not be read.
std::optional<Bytes> GameAddress::ContReadBinaryFile(const std::string& name) {
    auto path = SafePath(GetStoragePathSimple(), name);
    if (!path) return std::nullopt;
    auto bytes = ReadFile(*path);
    return bytes ? std::optional(std::move(*bytes)) : std::nullopt;
}

void GameAddress::SetAutoSelectUrl(const std::string& game, const std::string& download, const std::string& gvg,
                                   const std::string& cri) {
    m_GameUrl = game;
    m_AssetDownloadUrl = m_BinaryDownloadUrl = download;
    m_GvGWebSocketUrl = gvg;
    m_CriDownloadUrl = cri;
}

GameAddress::Pages& GameAddress::TitlePages() {
    // The options are read on the first call only, so they must be loaded by then. Later the
    // setters change this copy and not the options.
    static Pages pages{GameOption::TermsServiceUrl(), GameOption::PrivacyPolicyUrl(), GameOption::CustomerUrl(),
                       GameOption::CustomerCidUrl(), GameOption::OfficialSiteUrl()};
    return pages;
}

std::string GameAddress::NoahWebURL() {
    std::string device = GameOption::UuidData();
    // The text is added directly, so NoahUrl must end where a query parameter can follow. The hash
    // covers the device text with the salt right behind it.
    return GameAddressSetting.NoahUrl + "user_id=" + device +
           "&m_id=23&pf=2&crypt=" + ToHex(Sha256(device + GameAddressSetting.NoahSalt));
}

std::string GameAddress::LOCAL_ASSET_URI() { return "file://" + Folders().shipped + "/../AssetBundleLocal/"; }
