#pragma once
#include <map>

#include "framework/sys/Singleton.h"

// The device's reminders, under the game's name.
struct LocalNotificationService {
    static void Initialize(const std::string& name) { appName = name; }
    static bool IsNotificationPermitted() { return true; }
    static void OpenAppSettingPage() {}
    static void RegisterNotificationSettings() {}
    static void CancelAllNotifications() {}
    static void SetNotification(const std::string& message, int32_t delayTime, int32_t id, int32_t badgeNumber);
    static void CancelNotification(int32_t id);
    static void CancelAllFiredNotifications();
    static void RegisterAppFocusing(bool) {}
    static inline std::string appName;
};

// Plans reminders; the ones that are shown go away whenever the game comes to the front.
class LocalNotificationManager : public SingletonPersistentBehaviour<LocalNotificationManager> {
public:
    static constexpr const char* FULL_NAME = "WyxSys.LocalNotificationManager";

    void Initialize(const std::string& name) { LocalNotificationService::Initialize(name); }
    void SetNotification(const std::string& message, int32_t fireDateSecond, int32_t id);
    static void CancelNotification(int32_t id);
    static void CancelAllNotification();
    static void RegisterNotificationSettings() { LocalNotificationService::RegisterNotificationSettings(); }
    static bool IsNotificationPermitted() { return LocalNotificationService::IsNotificationPermitted(); }
    static void OpenApplicationSettings() { LocalNotificationService::OpenAppSettingPage(); }
    // For runs without a device.
    void InitializeEditor(const std::string&) {}
    void SetEditorNotification(const std::string&, int32_t, int32_t) {}
    void CancelEditorNotification(int32_t) {}
    void CancelAllEditorNotification() {}

    void Start() override;
    void OnPause(bool paused) override;
};

// Listens to push messages and does nothing with them.
class FirebaseCloudMessagingInit : public Component {
public:
    void Start() override;
    void OnDestroy() override;

private:
    using Data = std::map<std::string, std::string>;
    static void OnTokenReceived(const std::string&) {}
    static void OnMessageReceived(const std::string& from, const Data& data);
};
