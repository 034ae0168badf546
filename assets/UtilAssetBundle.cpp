#include "assets/UtilAssetBundle.h"

#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "net/GameAddress.h"

namespace {
std::string ShippedFolder() { return "file://" + JoinPath(Folders().shipped, "StreamingAssets") + "/"; }
std::string Server() { return GameAddress::GetDataServerAddress(0); }
}  // namespace

std::string UtilAssetBundle::GetAssetListURL() { return GetAssetBundleURL(ASSET_LIST_NAME, false); }
std::string UtilAssetBundle::GetAssetBundleURL(const std::string& name, bool inapp) {
    return inapp ? ShippedFolder() + strInAppAssetPrefix[eTarget::eANDROID] + name
                 : Server() + strNamePrefix[eTarget::eANDROID] + name;
}
std::string UtilAssetBundle::GetCriDataListURL() { return GetCriDataURL(CRI_DATA_LIST_NAME); }
std::string UtilAssetBundle::GetCriDataURL(const std::string& name) { return Server() + CRI_DATA_FOLDER + name; }
std::string UtilAssetBundle::GetCriStreamingAssetUrl(const std::string& path) { return ShippedFolder() + path; }

std::string UtilAssetBundle::ShippedFile(const std::string& url) {
    const std::string folder = ShippedFolder();
    if (!url.starts_with(folder)) return {};
    return SafePath(folder.substr(7), url.substr(folder.size())).ValueOr({});
}

bool UtilAssetBundle::IsBareName(std::string_view name) {
    return name.find('/') == name.npos && name != "." && SafePath("x", name);
}

std::optional<Hash128> UtilAssetBundle::ParseHash(std::string_view text) {
    Hash128 hash{};
    if (text.size() != 32) return std::nullopt;
    for (size_t i = 0; i < hash.size(); ++i) {
        auto part = ParseHex(text.substr(8 * i, 8));
        if (!part) return std::nullopt;
        hash[i] = *part;
    }
    return hash;
}

std::string UtilAssetBundle::HashText(const Hash128& hash) {
    constexpr std::string_view DIGITS = "0123456789abcdef";
    std::string text;
    for (uint32_t part : hash)
        for (int shift = 28; shift >= 0; shift -= 4) text += DIGITS[part >> shift & 15];
    return text;
}
