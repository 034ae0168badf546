#pragma once
#include "framework/sys/SystemConst.h"

ENUM(BatteryStatus, Unknown, Full, Charging, NotCharging);

// The framework's door to the device. What only a phone's own application offers does nothing here and answers as if it
// were not there.
class Platform {
public:
    using Language = SystemConst::Language;
    using Country = SystemConst::Country;
    static void Create();

    static std::string name() { return "android"; }
    static std::string GetApplicationVersion();
    static std::string GetApplicationTrueVersion() { return GetApplicationVersion(); }
    static std::string GetOsVersion();
    static std::string GetDeviceName();
    static std::string GetDeviceUniqueId();
    static Language GetLanguage() { return LanguageOf(Locale()); }
    static Country GetCountry() { return CountryOf(Locale()); }
    static Language LanguageOf(const std::string& locale);  // "zh_CN"
    static Country CountryOf(const std::string& locale);
    static float GetBatteryLevel();
    static BatteryStatus GetBatteryStatus() { return BatteryStatus::Unknown; }
    static void EnableBatteryMonitoring(bool) {}
    static void EnableLog(bool) {}

    static void ShowAlertDialog(const std::string& title, const std::string& body, const std::string& ok);
    static void ShowIndicator() {}
    static void HideIndicator() {}
    static void LocalNotify(const std::string& status, const std::string& main, const std::string& sub,
                            int32_t seconds);
    static void LocalNotifyByDate(const std::string& status, const std::string& main, const std::string& sub,
                                  int32_t unixTime);
    static void ClearLocalNotification() {}
    static void RegisterRemoteNotification(const std::string&) {}
    static void UnregisterRemoteNotification() {}
    static std::string GetRemoteNotificationToken() { return ""; }
    static void ClearNotificationBadgeCount() {}
    static std::string TestString() { return ""; }

    // A small store of texts, one file a key.
    static void InitializePreference(const std::string& root);
    static std::optional<std::string> LoadPreference(const std::string& key);  // none when missing or empty
    static void SavePreference(const std::string& key, const std::string& value);
    static bool HasPreference(const std::string& key);
    static void DeletePrefernce(const std::string& key);

    // What the player lets the program use. This system asks for nothing, and has no storage that all programs share.
    static bool appCheckSelfPermission(const std::string&) { return false; }
    static bool appShouldShowRequestPermissionRationale(const std::string&) { return false; }
    static bool appRequestPermissions(const std::string&) { return false; }  // the request was started
    static int32_t appPermissionIdle() { return 0; }                         // 0 no answer yet, 1 granted, 2 refused
    static void appStartPermissionSetting() {}

private:
    static std::string Locale();
    static std::string PathOf(const std::string& key);
    static inline std::string prefRoot;
};

struct ScreenInfo {
    static int32_t GetRenderScreenWidth();
    static int32_t GetRenderScreenHeight();
};

// Of another operating system.
struct IOSKeyChain {
    static std::optional<std::string> GetData(const std::string&) { return std::nullopt; }
    static bool ContainsKey(const std::string&) { return false; }
    static void SetData(const std::string&, const std::string&) {}
    static void DeleteData(const std::string&) {}
    static void DeleteAllData() {}
};
