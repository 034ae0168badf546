#include "framework/util/GameSetting.h"

#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"

#ifdef __ANDROID__
bool GameSetting::ChkAndroid() { return true; }
#else
bool GameSetting::ChkAndroid() { return DeviceInfo::IsPhone(); }  // a phone played on the desktop is this one
#endif
bool GameSetting::ChkIos() { return false; }
bool GameSetting::ChkStandAlone() { return !ChkPhone(); }

void GameVersion::InitApriVersion() {
    m_ApriVerName = Application::Version();
    GetConvApriVersion(m_ApriVerNumber, m_ApriVerName);
}

void GameVersion::GetConvApriVersion(int32_t& number, std::string_view text) {
    number = 0;
    auto parts = Split(text, '.');
    if (parts.size() < 3) return;
    auto a = ParseInt(parts[0]), b = ParseInt(parts[1]), c = ParseInt(parts[2]);
    if (a && b && c) number = static_cast<int32_t>(int64_t(*a) * 10000 + int64_t(*b) * 100 + *c);
}

bool GameVersion::ChkNewApriUpdate(std::string_view text) {
    if (text == "0") return false;
    int32_t number = 0;
    GetConvApriVersion(number, text);
    return m_ApriVerNumber < number;
}

std::string AppEnv::GetStreamingAssetFilePath(const std::string& name) { return Folders().shipped + "/" + name; }
std::string AppEnv::GetStorageFilePath(const std::string& name) { return "file://" + Folders().cache + "/." + name; }
