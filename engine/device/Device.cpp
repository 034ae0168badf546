#include "engine/device/Device.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <clocale>
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/device/DeviceWork.h"
#include "engine/scene/ScenePlayer.h"

extern char** environ;

namespace {
struct State {
    int32_t width = 1334, height = 750;
    float narrowest = 0.001f, widest = 1000;
    Rect window{0, 0, 1334, 750};
    float dpi = 96;
    std::optional<Rect> safeArea;
    int32_t frameRate = 60;
    std::map<std::string, std::string> options;
    bool quitAsked = false, quitting = false, paused = false, pauseTold = false;
};
State g;
std::atomic<bool> g_PageFailed;
}  // namespace

int32_t Screen::Width() { return g.width; }
int32_t Screen::Height() { return g.height; }
float Screen::Dpi() { return g.dpi; }
Rect Screen::SafeArea() { return g.safeArea.value_or(Rect{0, 0, float(g.width), float(g.height)}); }
void Screen::SetSafeArea(const Rect& area) { g.safeArea = area; }
void Screen::SetShapes(float narrowest, float widest) {
    g.narrowest = narrowest, g.widest = widest;
    DeviceWork::SetScreenSize(ToInt(g.window.width), ToInt(g.window.height), g.dpi);
}
Rect Screen::Window() { return g.window; }
void Screen::SetResolution(int32_t width, int32_t height) {
    if (width > 0 && height > 0) DeviceWork::Resize(width, height);
}
void Screen::SetKeepAwake(bool keep) { DeviceWork::KeepAwake(keep); }

void DeviceWork::SetScreenSize(int32_t width, int32_t height, float dpi) {
    width = std::max(width, 1), height = std::max(height, 1);
    if (Vec2(width, height) != g.window.Size()) g.safeArea.reset();
    g.width = std::clamp(ToInt(std::round(float(height) * g.widest)), 1, width);
    g.height = std::clamp(ToInt(std::round(float(width) / g.narrowest)), 1, height);
    g.window = {-float((width - g.width) / 2), -float((height - g.height) / 2), float(width), float(height)};
    g.dpi = dpi;
}

std::string Application::Version() { return "1.0.0"; }
std::string Application::Option(const std::string& name) {
    auto found = g.options.find(name);
    return found == g.options.end() ? "" : found->second;
}
void Application::SetOption(const std::string& name, const std::string& value) { g.options[name] = value; }
int32_t Application::FrameRate() { return g.frameRate; }
void Application::SetFrameRate(int32_t rate) { g.frameRate = std::clamp(rate, 1, 240); }
void Application::RequestQuit() { g.quitAsked = true; }
void Application::Quit() { g.quitting = true; }
bool Application::IsQuitting() { return g.quitting; }
bool Application::IsPaused() { return g.paused; }
void DeviceWork::SetPaused(bool paused) { g.paused = paused; }

void DeviceWork::UpdateApplication() {
    if (g.paused != g.pauseTold) ScenePlayer::Pause(g.pauseTold = g.paused);
    if (std::exchange(g.quitAsked, false) && ScenePlayer::AskQuit()) g.quitting = true;
}

bool Application::OpenUrl(const std::string& url) {
    bool web = url.starts_with("https://") || url.starts_with("http://");
    for (char c : url) web &= static_cast<unsigned char>(c) > ' ' && c != 127;
    if (!web) {
        LogWarning("only web addresses are opened in the browser");
        return false;
    }
    // An argument list, never a command line: the address cannot say anything to a shell.
    std::string program = "xdg-open", address = url;
    char* arguments[] = {program.data(), address.data(), nullptr};
    pid_t child = 0;
    if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ)) {
        LogWarning("no browser could be opened");
        g_PageFailed = true;
        return false;
    }
    std::thread([child] {
        int status = 0;
        waitpid(child, &status, 0);
        if (status) g_PageFailed = true;
    }).detach();
    return true;
}
bool Application::TakePageFailure() { return g_PageFailed.exchange(false); }

void Application::Vibrate() { LogInfo("the device vibrates"); }

int64_t Application::AllocatedMemory() {
    long pages = 0, resident = 0;
    if (FILE* file = std::fopen("/proc/self/statm", "r")) {
        if (std::fscanf(file, "%ld %ld", &pages, &resident) != 2) resident = 0;
        std::fclose(file);
    }
    return int64_t(resident) * sysconf(_SC_PAGESIZE);
}

std::string DeviceInfo::Name() {
    char name[256] = {};
    return gethostname(name, sizeof name - 1) == 0 && name[0] ? name : "unknown";
}

std::string DeviceInfo::SystemText() {
    utsname system{};
    return uname(&system) ? "unknown" : std::string(system.sysname) + " " + system.release;
}

std::string DeviceInfo::UniqueId() {
    static const std::string id = [] {
        std::string path = JoinPath(Folders().persistent, "device");
        auto known = ReadTextFile(path);
        if (known && known->size() == 36) return *known;
        if (FileExists(path)) (void)KeepAside(path);
        std::string made = RandomGuid();
        if (auto kept = WriteFile(path, made, FileAccess::Private); !kept) LogWarning(kept.Error());
        return made;
    }();
    return id;
}

namespace {
std::string LocaleText() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(name); value && *value) return value;
    return "";
}
}  // namespace

std::string DeviceInfo::Language() {
    std::string language = LocaleText().substr(0, 2);
    return language.size() == 2 && language[0] >= 'a' ? language : "ja";
}
std::string DeviceInfo::Country() {
    std::string text = LocaleText();
    return text.size() >= 5 && text[2] == '_' ? text.substr(3, 2) : "";
}

float DeviceInfo::BatteryLevel() {
    auto text = ReadTextFile("/sys/class/power_supply/BAT0/capacity");
    return text ? float(std::clamp(std::atoi(text->c_str()), 0, 100)) / 100 : 1;
}

namespace {
std::optional<bool> g_Network;
}  // namespace
void DeviceInfo::SetNetwork(std::optional<bool> there) { g_Network = there; }
bool DeviceInfo::HasNetwork() {
    if (g_Network) return *g_Network;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all)) return true;
    bool found = false;
    for (ifaddrs* one = all; one && !found; one = one->ifa_next)
        found = one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6) &&
                (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
    freeifaddrs(all);
    return found;
}

bool DeviceInfo::IsPhone() { return !Application::Option("phone").empty(); }
