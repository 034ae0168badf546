#include "engine/device/DesktopNotices.h"

#include <gtest/gtest.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <systemd/sd-bus.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/base/Clock.h"
#include "engine/device/DeviceWork.h"
#include "engine/device/Services.h"

namespace {
using Heard = std::vector<std::string>;

// A session bus with nobody on it but what shows notices. It acts in Step only, so frames can come before its answers.
class Desktop {
public:
    ENUM(eKind, PLAIN, MARKUP, REFUSES);
    explicit Desktop(eKind kind) : m_Kind(kind) {
        sockaddr_un address{AF_UNIX, {}};
        const std::string path = testing::TempDir() + "notices-" + std::to_string(getpid());
        path.copy(address.sun_path, sizeof address.sun_path - 1);
        setenv("DBUS_SESSION_BUS_ADDRESS", ("unix:path=" + path).c_str(), 1);
        EXPECT_EQ(bind(m_Socket, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        EXPECT_EQ(listen(m_Socket, 1), 0);
        m_Path = path;
    }
    ~Desktop() {
        sd_bus_close_unref(m_Bus);
        close(m_Socket);
        unlink(m_Path.c_str());
    }

    void Step() {
        if (!m_Bus) {
            const int game = accept4(m_Socket, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
            if (game < 0) return;
            sd_bus_new(&m_Bus);
            sd_bus_set_fd(m_Bus, game, game);
            sd_bus_set_server(m_Bus, 1, {});
            sd_bus_add_filter(m_Bus, nullptr, Hear, this);
            EXPECT_GE(sd_bus_start(m_Bus), 0);
        }
        while (sd_bus_process(m_Bus, nullptr) > 0) {
        }
    }
    Heard m_Heard;

private:
    static int Hear(sd_bus_message* message, void* desktop, sd_bus_error*) {
        return static_cast<Desktop*>(desktop)->Answer(message);
    }
    int Answer(sd_bus_message* message) {
        const std::string_view operation = sd_bus_message_get_member(message);
        if (operation == "Hello") return sd_bus_reply_method_return(message, "s", ":1.1");
        if (m_Kind == eKind::REFUSES)
            return sd_bus_reply_method_errorf(message, SD_BUS_ERROR_SERVICE_UNKNOWN, "nobody is there");
        if (operation == "GetCapabilities")
            return sd_bus_reply_method_return(message, "as", 2, "body", m_Kind ? "body-markup" : "actions");
        uint32_t number = 0;
        if (operation == "CloseNotification") {
            sd_bus_message_read(message, "u", &number);
            m_Heard.push_back("close " + std::to_string(number));
            return 1;
        }
        const char *program = "", *icon = "", *title = "", *text = "";
        sd_bus_message_read(message, "susss", &program, &number, &icon, &title, &text);
        m_Heard.push_back(std::string(title) + ": " + text);
        return sd_bus_reply_method_return(message, "u", ++m_Last);
    }
    eKind m_Kind;
    std::string m_Path;
    int m_Socket = socket(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    sd_bus* m_Bus = nullptr;
    uint32_t m_Last = 0;
};

class DesktopNotices_ : public testing::Test {
protected:
    void SetUp() override { Clock::FollowFrames(DateTime(2030, 1, 1)); }
    void TearDown() override {
        DeviceWork::SetPaused(false);
        LocalNotifier::Update();
        Clock::Reset();
    }
    static void Pass(double seconds, Desktop& desktop) {
        Clock::NextFrame(seconds);
        for (int32_t frame = 0; frame < 10; ++frame) LocalNotifier::Update(), desktop.Step();
    }
    LogCapture m_Log;
};

TEST_F(DesktopNotices_, RemindsOnceWhileTheWindowIsAway) {
    const struct {
        Desktop::eKind kind;
        const char* shown;
    } cases[] = {{Desktop::eKind::PLAIN, "Game: <b>R&D"}, {Desktop::eKind::MARKUP, "Game: &lt;b&gt;R&amp;D"}};
    for (auto& c : cases) {
        Desktop desktop(c.kind);
        LocalNotifier::Schedule("Game", "due while he plays", 10, 1);
        LocalNotifier::Schedule("Game", "<b>R&D", 60, 2);
        Pass(30, desktop);
        DeviceWork::SetPaused(true);
        Pass(29, desktop);
        EXPECT_EQ(desktop.m_Heard, Heard{});
        Pass(1, desktop);
        Pass(60, desktop);
        EXPECT_EQ(desktop.m_Heard, Heard{c.shown});
        DeviceWork::SetPaused(false);
        Pass(0, desktop);
        EXPECT_EQ(desktop.m_Heard, (Heard{c.shown, "close 1"}));
    }
}

TEST_F(DesktopNotices_, NoneStaysThatIsCancelledBeforeTheDesktopHasAnswered) {
    Desktop desktop(Desktop::eKind::PLAIN);
    DeviceWork::SetPaused(true);
    size_t shown = 0;
    for (int32_t frames = 0; frames < 8; ++frames) {
        desktop.m_Heard.clear();
        LocalNotifier::Schedule("Game", "text", 0, 1);
        for (int32_t frame = 0; frame < frames; ++frame) LocalNotifier::Update(), desktop.Step();
        LocalNotifier::Cancel(1);
        Pass(0, desktop);
        if (desktop.m_Heard.empty()) continue;
        EXPECT_EQ(desktop.m_Heard, (Heard{"Game: text", "close " + std::to_string(++shown)})) << frames;
    }
    EXPECT_GT(shown, 0u);
}

TEST_F(DesktopNotices_, WithoutADesktopTheLogSaysSoOnce) {
    DeviceWork::SetPaused(true);
    const auto remind = [] {
        LocalNotifier::Schedule("Game", "text", 0, 1);
        LocalNotifier::Update();
    };
    {
        Desktop desktop(Desktop::eKind::REFUSES);
        remind();
        Pass(0, desktop);
        remind();  // and the bus ends
    }
    LocalNotifier::Update();
    remind();  // there is none
    EXPECT_EQ(m_Log.Count("the desktop shows no notices"), 1);
}
}  // namespace
