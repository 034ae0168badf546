#include "net/web/WebSocketExtention.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/http/WebSocketClient.h"
#include "engine/scene/ScenePlayer.h"
#include "localserver/HttpServer.h"
#include "net/web/Proxy.h"
#include "net/web/WebRequestManager.h"

namespace {
using Event = WebSocketClient::Event;

struct Fake : WebSocketClient {
    void Send(std::string text) override { sent += text + ";"; }
    void Ping() override { sent += "ping;"; }
    void Close() override { sent += "close;"; }
    std::vector<Event> Poll() override { return std::exchange(events, {}); }
    std::vector<Event> events;
    std::string sent, url;
};

struct Socket : testing::Test {
    Socket() {
        WebRequestManager::Create();
        socket = WebRequestManager::Instance()->WebSocketExt;
        socket->OnRecvMessage = [this](auto& text) { seen += text + ";"; };
        WebSocketExtention::Open = [this](const std::string& url, const std::string&) {
            client = std::make_shared<Fake>();
            client->url = url;
            return client;
        };
    }
    ~Socket() override {
        WebSocketExtention::Open = nullptr;
        ScenePlayer::Reset();
        FreeReleasedObjects();
    }
    void Pass(int frames, double seconds = 1.0 / 30) {
        for (int i = 0; i < frames; ++i) {
            Clock::NextFrame(seconds);
            ScenePlayer::Frame(float(seconds));
        }
    }
    void Connected() {
        socket->Connect("https://host/http/x");
        client->events = {{Event::Open, ""}};
        Pass(1);
        ASSERT_TRUE(socket->IsConnected());
    }
    WebSocketExtention* socket;
    std::shared_ptr<Fake> client;
    std::string seen;
};

TEST_F(Socket, HandsTextsOutInOrder) {
    socket->Send("lost", [](auto&) { return true; });  // not connected: neither text nor handler stays
    Connected();
    EXPECT_EQ(client->url, "wss://host/ws/x");
    socket->Send("ask", [](auto& text) { return text == "answer"; });
    client->events = {{Event::Text, "a"}, {Event::Text, "answer"}, {Event::Text, "answer"}, {Event::Close, ""}};
    Pass(1);
    EXPECT_EQ(seen, "a;answer;");
    EXPECT_FALSE(socket->IsConnected());
    EXPECT_FALSE(socket->IsFaildConnect());
    socket->Quit();
    EXPECT_FALSE(socket->IsQuit());
}

TEST_F(Socket, LosesNothingBehindAFailedHandler) {
    LogCapture log;
    Connected();
    socket->OnRecvMessage = [this](auto& text) {
        seen += text;
        if (text == "a") throw std::runtime_error("no JSON");
    };
    client->events = {{Event::Text, "a"}, {Event::Text, "b"}, {Event::Close, ""}};
    Pass(1);
    EXPECT_EQ(seen, "ab");
    EXPECT_FALSE(socket->IsConnected());
}

TEST_F(Socket, PingsAndReplacesItsConnection) {
    Connected();
    Pass(61, 1);
    EXPECT_EQ(client->sent, "ping;ping;");
    auto old = client;
    // A handler may connect anew; what had come before is still handed out.
    socket->OnRecvMessage = [&](auto& text) {
        seen += text + ";";
        if (text == "move") socket->Connect("http://other");
    };
    old->events = {{Event::Text, "move"}, {Event::Text, "rest"}};
    Pass(3);
    EXPECT_EQ(seen, "move;rest;");
    EXPECT_EQ(client, old);  // waits until the old one is closed
    old->events = {{Event::Close, ""}};
    Pass(1);
    EXPECT_EQ(client->url, "ws://other");
    old = client;
    old->events = {{Event::Open, ""}, {Event::Text, "move"}, {Event::Close, ""}};
    Pass(2);
    EXPECT_NE(client, old) << "closed from both sides at once";
    client->events = {{Event::Open, ""}};
    Pass(1);
    socket->Quit();
    EXPECT_TRUE(socket->IsQuit());
    EXPECT_EQ(client->sent, "close;");
}

TEST_F(Socket, SaysWhenItCannotConnect) {
    for (auto kind : {Event::Error, Event::Close, Event::Text}) {
        socket->Connect("http://host");
        EXPECT_FALSE(socket->IsFaildConnect());
        client->events = {{kind, "x"}};
        Pass(2);
        if (kind == Event::Text) Pass(40, 1);  // no answer at all
        EXPECT_TRUE(socket->IsFaildConnect()) << kind;
        EXPECT_FALSE(socket->IsConnected());
    }
}

TEST_F(Socket, SpeaksWithARealServer) {
    HttpServer server({.request = [](auto&) { return ServerReply{}; },
                       .opened = [](auto&) {},
                       .received = [](auto& from, auto& text) { from->Send("echo " + text); },
                       .closed = [](auto&) {}});
    WebSocketExtention::Open = nullptr;
    auto until = [&](auto done) {
        for (int i = 0; i < 4000 && !done(); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(1)), Pass(1, 0.001);
        EXPECT_TRUE(done());
    };
    socket->Connect(server.Url() + "/socket");
    until([&] { return socket->IsConnected(); });
    // A command may go over it in place of HTTP.
    WebRequestWebSocket request;
    request.m_SendMsg = WebRequestWebSocket::Message({{"command", "php"}, {"param", R"({"a":1,"b":["x"]})"}});
    request.Send();
    until([&] { return request.IsDone(); });
    EXPECT_EQ(request.Text(), R"(echo {"command":"php","param":{"a":"1","b":"[\"x\"]"}})");
    socket->Send("second");
    until([&] { return seen == "echo second;"; });
    socket->Disconnect();
    EXPECT_FALSE(socket->IsConnected());
}

TEST(WebSocketClient, ALongAddressIsNoTrouble) {
    auto client = ConnectWebSocket("ws://127.0.0.1:1/" + std::string(50'000, 'a'));
    std::vector<WebSocketClient::Event> events;
    while (events.empty()) events = client->Poll(), std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(events[0].kind, WebSocketClient::Event::Error);  // nobody listens there
}

TEST(Proxy, IsChosenFromTheSettingOrTheEnvironment) {
    struct Case {
        const char *host, *bypass, *variable, *none, *url, *proxy;
    };
    const Case cases[] = {
        {"", "", "", "", "http://a.example/x", ""},
        {"http://p:1", "", "http://q:2", "", "http://a.example/x", "http://p:1"},
        {"http://p:1", "b.example, a.example", "", "", "ws://a.example:80/x", ""},
        {"", "", "http://q:2", "", "wss://a.example", "http://q:2"},
        {"", "", "http://q:2", "b,.example", "wss://a.example", ""},
        {"", "", "http://q:2", "le", "wss://a.example", "http://q:2"},
        {"http://p:1", "", "", "", "http://127.0.0.1:80/", ""},
        {"http://p:1", "", "", "", "http://localhost/", ""},
    };
    unsetenv("http_proxy");
    for (auto& c : cases) {
        Proxy::Reset();
        Proxy::proxyHost = c.host;
        Proxy::noProxy = c.bypass;
        setenv("HTTP_PROXY", c.variable, 1);
        setenv("NO_PROXY", c.none, 1);
        std::string proxy;
        EXPECT_EQ(Proxy::isUseProxy(c.url, proxy), *c.proxy != 0) << c.url;
        EXPECT_EQ(proxy, c.proxy) << c.url;
    }
    Proxy::Reset();
    unsetenv("HTTP_PROXY");
    unsetenv("NO_PROXY");
}
}  // namespace
