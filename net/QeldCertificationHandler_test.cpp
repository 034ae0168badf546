#include "net/QeldCertificationHandler.h"

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <signal.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/http/HttpClient.h"
#include "net/GameAddress.h"
#include "net/web/IWebRequest.h"

extern char** environ;

namespace {
int FreePort() {
    int found = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    EXPECT_EQ(bind(found, reinterpret_cast<sockaddr*>(&address), size), 0);
    EXPECT_EQ(getsockname(found, reinterpret_cast<sockaddr*>(&address), &size), 0);
    close(found);
    return ntohs(address.sin_port);
}

// A server on this machine with a certificate of its own, which only its own file vouches for.
struct SecureServer {
    SecureServer() {
        EXPECT_TRUE(DeleteFolder(FOLDER));
        EXPECT_TRUE(WriteFile(std::string(FOLDER) + "/page", std::string("hello")));
        std::string make = "cd " + std::string(FOLDER) +
                           " && openssl req -x509 -newkey rsa:2048 -nodes -keyout key -out cert -subj /CN=localhost"
                           " -addext subjectAltName=IP:127.0.0.1 2>/dev/null"
                           " && openssl rsa -in key -RSAPublicKey_out -outform DER -out public 2>/dev/null";
        EXPECT_EQ(std::system(make.c_str()), 0);
        std::string run = "cd " + std::string(FOLDER) +
                          " && exec openssl s_server -quiet -WWW -cert cert -key key -accept " + std::to_string(port) +
                          " >/dev/null 2>&1";
        const char* arguments[] = {"sh", "-c", run.c_str(), nullptr};
        EXPECT_EQ(posix_spawnp(&process, "sh", nullptr, nullptr, const_cast<char**>(arguments), environ), 0);
    }
    ~SecureServer() {
        kill(process, SIGTERM);
        waitpid(process, nullptr, 0);
        EXPECT_TRUE(DeleteFolder(FOLDER));
    }
    bool Answers(bool trusted) const {
        auto transfer = StartHttp({.url = "https://127.0.0.1:" + std::to_string(port) + "/page",
                                   .pins = WebRequestEngine::Pins,
                                   .caFile = trusted ? std::string(FOLDER) + "/cert" : ""});
        for (int32_t i = 0; i < 5000 && !transfer->IsDone(); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return !transfer->IsNetworkError();
    }
    static constexpr const char* FOLDER = "build/test_pins";
    const int port = FreePort();
    pid_t process = 0;
};
}  // namespace

TEST(Pins, OnlyServersWithAKnownKeyAreTalkedTo) {
    SecureServer server;
    bool up = false;
    for (int32_t i = 0; i < 100 && !up; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        up = server.Answers(true);
    }
    ASSERT_TRUE(up);
    std::string own = ToHex(ReadFile(std::string(SecureServer::FOLDER) + "/public").ValueOr({})), foreign = own;
    foreign[100] = foreign[100] == '0' ? '1' : '0';
    const struct {
        const char* name;
        std::vector<std::string> keys;
        bool trusted, answers;
    } cases[] = {{"no pins", {}, true, true},
                 {"its key is among them", {foreign, own}, true, true},
                 {"a foreign key", {foreign}, true, false},
                 {"a pin that is none", {"not a key"}, true, false},
                 {"the key alone is not enough", {own}, false, false}};
    LogCapture log;
    for (auto& c : cases) {
        QeldCertificationHandler::SetPubKeys(c.keys);
        EXPECT_EQ(server.Answers(c.trusted), c.answers) << c.name;
    }
    // The keys are a setting of the installation.
    auto folders = std::exchange(Folders(), {"build/test_pins", "build/test_pins", "build/test_pins"});
    auto settings = GameAddress::GameAddressSetting;
    ASSERT_TRUE(
        WriteFile("build/test_pins/resources/GameAddressSetting.addresses", R"({"PubKeys":[")" + foreign + "\"]}"));
    GameAddress::ReadSettings();
    EXPECT_FALSE(server.Answers(true));
    GameAddress::GameAddressSetting = settings;
    Folders() = folders;
    QeldCertificationHandler::SetPubKeys({});
}
