#include "engine/device/DesktopNotices.h"

#include <systemd/sd-bus.h>

#include <cstring>
#include <map>

#include "engine/base/Text.h"

namespace {
struct Notice {
    std::string title, text;
    uint32_t number = 0;  // the desktop's own; 0 before it has answered
};
std::map<intptr_t, Notice> g_Notices;  // those that nobody has taken back
sd_bus* g_Bus = nullptr;

void Failed(const std::string& why) {
    static bool said = false;
    if (!std::exchange(said, true)) LogWarning("the desktop shows no notices: " + why);
}

// Sends at once or later, and never waits. The answer comes in Update; an error when there is none for long.
template <class... Values>
void Call(const char* operation, sd_bus_message_handler_t answered, intptr_t notice, const char* types,
          Values... values) {
    constexpr const char* NAME = "org.freedesktop.Notifications";
    const int result = sd_bus_call_method_async(g_Bus, nullptr, NAME, "/org/freedesktop/Notifications", NAME, operation,
                                                answered, reinterpret_cast<void*>(notice), types, values...);
    if (result < 0) Failed(std::strerror(-result));
}
void Close(uint32_t number) { Call("CloseNotification", nullptr, 0, "u", number); }

bool IsError(sd_bus_message* answer) {
    const sd_bus_error* error = sd_bus_message_get_error(answer);
    if (error) Failed(error->message ? error->message : error->name);
    return error;
}

int Shown(sd_bus_message* answer, void* notice, sd_bus_error*) {
    uint32_t number = 0;
    if (IsError(answer) || sd_bus_message_read(answer, "u", &number) < 0) return 0;
    const auto found = g_Notices.find(reinterpret_cast<intptr_t>(notice));
    if (found == g_Notices.end())
        Close(number);
    else
        found->second.number = number;
    return 0;
}

int ToldWhatItCan(sd_bus_message* answer, void* notice, sd_bus_error*) {
    const auto found = g_Notices.find(reinterpret_cast<intptr_t>(notice));
    if (IsError(answer) || found == g_Notices.end()) return 0;
    std::string text = found->second.text;
    sd_bus_message_enter_container(answer, 'a', "s");
    for (const char* word = nullptr; sd_bus_message_read_basic(answer, 's', &word) > 0;)
        if (word == std::string_view("body-markup"))
            text = Replace(Replace(Replace(text, "&", "&amp;"), "<", "&lt;"), ">", "&gt;");
    const char* title = found->second.title.c_str();
    constexpr int NEW = 0, NONE = 0, AS_LONG_AS_USUAL = -1;
    Call("Notify", Shown, found->first, "susssasa{sv}i", title, NEW, "", title, text.c_str(), NONE, NONE,
         AS_LONG_AS_USUAL);
    return 0;
}
}  // namespace

int64_t DesktopNotices::Show(const std::string& title, const std::string& text) {
    static intptr_t last = 0;
    g_Notices[++last] = {title, text};
    if (!g_Bus || sd_bus_is_open(g_Bus) <= 0) {
        g_Bus = sd_bus_close_unref(g_Bus);
        if (const int result = sd_bus_open_user(&g_Bus); result < 0) {
            Failed(std::strerror(-result));
            return last;
        }
    }
    Call("GetCapabilities", ToldWhatItCan, last, "");
    return last;
}

void DesktopNotices::TakeBack(int64_t notice) {
    if (const auto taken = g_Notices.extract(notice); taken && taken.mapped().number) Close(taken.mapped().number);
}

void DesktopNotices::Update() {
    while (g_Bus && sd_bus_process(g_Bus, nullptr) > 0) {
    }
}
