#include "platform/Platform.h"

#include "engine/base/DateTime.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Services.h"
#include "framework/gfx/RenderManager.h"

void Platform::Create() { ClearLocalNotification(); }

std::string Platform::GetApplicationVersion() { return Application::Version(); }
std::string Platform::GetOsVersion() { return DeviceInfo::SystemText(); }
std::string Platform::GetDeviceName() { return DeviceInfo::Name(); }
std::string Platform::GetDeviceUniqueId() { return DeviceInfo::UniqueId(); }
float Platform::GetBatteryLevel() { return DeviceInfo::BatteryLevel(); }
std::string Platform::Locale() { return DeviceInfo::Language() + "_" + DeviceInfo::Country(); }

namespace {
template <class T>
struct Name {
    const char* text;
    T value;
};
template <class T, size_t N>
T Named(const std::string& text, const Name<T> (&names)[N], T other) {
    for (auto& name : names)
        if (text == name.text) return name.value;
    return other;
}
std::string CountryText(const std::string& locale) {
    size_t split = locale.find('_');
    return split == locale.npos ? "" : locale.substr(split + 1);
}
}  // namespace

Platform::Language Platform::LanguageOf(const std::string& locale) {
    using L = Language;
    std::string text = locale.substr(0, locale.find('_'));
    if (text == "zh") return CountryText(locale) == "CN" ? L::Chinese_zh_Hans : L::Chinese_zh_Hant;
    constexpr Name<L> NAMES[] = {{"jp", L::Japanese}, {"en", L::English}, {"fr", L::French},
                                 {"de", L::German},   {"it", L::Italian}, {"ko", L::Korean}};
    return Named(text, NAMES, L::Japanese);
}
Platform::Country Platform::CountryOf(const std::string& locale) {
    using C = Country;
    constexpr Name<C> NAMES[] = {{"JP", C::Japan},  {"US", C::UnitedStates}, {"GB", C::UnitedKingdom},
                                 {"FR", C::France}, {"DE", C::Germany},      {"IT", C::Italy},
                                 {"KR", C::Korea},  {"CN", C::China},        {"TW", C::Taiwan}};
    return Named(CountryText(locale), NAMES, C::Japan);
}

void Platform::ShowAlertDialog(const std::string& title, const std::string& body, const std::string&) {
    LogInfo(title + ": " + body);
}
void Platform::LocalNotify(const std::string& status, const std::string& main, const std::string& sub,
                           int32_t seconds) {
    constexpr int32_t ID = 1000;  // beside those of the game's own reminders
    LocalNotifier::Schedule(status, sub.empty() ? main : main + "\n" + sub, seconds, ID);
}
void Platform::LocalNotifyByDate(const std::string& status, const std::string& main, const std::string& sub,
                                 int32_t unixTime) {
    int64_t seconds = unixTime - DateTime::UtcNow().ToUnix();
    if (seconds >= 1) LocalNotify(status, main, sub, static_cast<int32_t>(seconds));
}

// --- Preferences

namespace {
std::string HashText(const std::string& text) {
    uint32_t h[2] = {5381, 5381};
    size_t place = 0;
    for (char16_t unit : ToUtf16(text)) {
        if (unit == 0) break;
        uint32_t& part = h[place++ % 2];
        part = part * 33 ^ unit;
    }
    return ToText(static_cast<int32_t>(h[0] + h[1] * 1566083941u));
}
}  // namespace

void Platform::InitializePreference(const std::string& root) { prefRoot = HashText(root); }
std::string Platform::PathOf(const std::string& key) {
    return JoinPath(JoinPath(JoinPath(Folders().persistent, ".pruv"), prefRoot), HashText(key));
}
std::optional<std::string> Platform::LoadPreference(const std::string& key) {
    auto text = ReadTextFile(PathOf(key));
    return text && !text->empty() ? std::optional(*text) : std::nullopt;
}
void Platform::SavePreference(const std::string& key, const std::string& value) {
    if (auto written = WriteFile(PathOf(key), value, FileAccess::Private); !written) LogWarning(written.Error());
}
bool Platform::HasPreference(const std::string& key) { return FileExists(PathOf(key)); }
void Platform::DeletePrefernce(const std::string& key) {
    if (!HasPreference(key)) return;
    if (auto deleted = DeleteFile(PathOf(key)); !deleted) LogWarning(deleted.Error());
}

int32_t ScreenInfo::GetRenderScreenWidth() { return RenderManager::startWidth; }
int32_t ScreenInfo::GetRenderScreenHeight() { return RenderManager::startHeight; }
