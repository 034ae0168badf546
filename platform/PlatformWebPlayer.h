#pragma once
#include <stdexcept>

#include "platform/Platform.h"

// A device with fixed values, for running without one. What it does not name does nothing, as on any other.
class PlatformWebPlayer : public Platform {
public:
    static std::string name() { return "webplayer"; }
    static std::string GetApplicationVersion() { return "99.99.99"; }
    static std::string GetApplicationTrueVersion() { return "99.99.99"; }
    static std::string GetOsVersion() { return "99.99.99"; }
    static std::string GetDeviceName() { return "web player"; }
    static Language GetLanguage() { return Language::Japanese; }
    static Country GetCountry() { return Country::Japan; }
    static float GetBatteryLevel() { return 1; }
    static BatteryStatus GetBatteryStatus() { return BatteryStatus::Full; }
    static std::string GetRemoteNotificationToken() { return "webplayer : remote notification token"; }
    static bool appCheckSelfPermission(const std::string&) { return true; }

    static void ShowAlertDialog(const std::string&, const std::string&, const std::string&) {}
    static void LocalNotify(const std::string&, const std::string&, const std::string&, int32_t) {}
    static void LocalNotifyByDate(const std::string&, const std::string&, const std::string&, int32_t) {}

    // It keeps nothing.
    static void InitializePreference(const std::string&) { Fail(); }
    static std::optional<std::string> LoadPreference(const std::string&) { Fail(); }
    static void SavePreference(const std::string&, const std::string&) { Fail(); }
    static bool HasPreference(const std::string&) { Fail(); }
    static void DeletePrefernce(const std::string&) { Fail(); }

private:
    [[noreturn]] static void Fail() { throw std::logic_error("the web player has no preferences"); }
};
