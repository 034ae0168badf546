#pragma once
#include "net/web/IWebRequest.h"

// Where asset bundles, sounds and their lists lie: on the content server, and in the folder that ships with the
// program.
class UtilAssetBundle {
public:
    ENUM(eTarget, eSTANDALONE, eANDROID, eIOS, eMAC, TARGET_NUM);
    static constexpr const char* strNamePrefix[] = {"Assets/Pc/", "Assets/And/", "Assets/Ios/", "Assets/Mac/"};
    static constexpr const char* strInAppAssetPrefix[] = {"InApp/Pc/", "InApp/And/", "InApp/Ios/", "InApp/Mac/"};
    static constexpr const char* ASSET_LIST_NAME = "asset_list.csv";
    static constexpr const char* CRI_DATA_FOLDER = "Assets/cri/";
    static constexpr const char* CRI_DATA_LIST_NAME = "cri_list.csv";

    static std::string GetAssetListURL();
    static std::string GetAssetBundleURL(const std::string& name, bool inapp);
    static std::string GetCriDataListURL();
    static std::string GetCriDataURL(const std::string& name);
    static std::string GetCriStreamingAssetUrl(const std::string& path);

    // The file behind the address of a shipped one; none for any other address.
    static std::string ShippedFile(const std::string& url);
    // A name that a list gave and that is to be a file's name here: no folder, nothing else than a name.
    static bool IsBareName(std::string_view name);

    static std::optional<Hash128> ParseHash(std::string_view text);  // 32 hexadecimal digits
    static std::string HashText(const Hash128& hash);
};
