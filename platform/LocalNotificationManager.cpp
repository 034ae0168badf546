#include "platform/LocalNotificationManager.h"

#include "engine/device/Services.h"

using Service = LocalNotificationService;

void Service::SetNotification(const std::string& message, int32_t delayTime, int32_t id, int32_t) {
    LocalNotifier::Schedule(appName, message, delayTime, id);
}
void Service::CancelNotification(int32_t id) { LocalNotifier::Cancel(id); }
void Service::CancelAllFiredNotifications() { LocalNotifier::CancelShown(); }

void LocalNotificationManager::SetNotification(const std::string& message, int32_t fireDateSecond, int32_t id) {
    Service::SetNotification(message, fireDateSecond, id, 1);
}
void LocalNotificationManager::CancelNotification(int32_t id) {
    Service::CancelNotification(id);
    Instance();
}
void LocalNotificationManager::CancelAllNotification() {
    Service::CancelAllNotifications();
    Instance();
}

void LocalNotificationManager::Start() {
    Service::CancelAllFiredNotifications();
    Service::RegisterAppFocusing(true);
    Initialize("ヴェクト");
}
void LocalNotificationManager::OnPause(bool paused) {
    Service::RegisterAppFocusing(!paused);
    if (!paused) Service::CancelAllFiredNotifications();
}

void FirebaseCloudMessagingInit::Start() {
    PushClient::s_OnToken = &OnTokenReceived;
    PushClient::s_OnMessage = &OnMessageReceived;
}
void FirebaseCloudMessagingInit::OnDestroy() { PushClient::s_OnToken = {}, PushClient::s_OnMessage = {}; }

// What a message holds is nobody's business but the player's.
void FirebaseCloudMessagingInit::OnMessageReceived(const std::string&, const Data&) {
    LogInfo("Received a new message");
}
