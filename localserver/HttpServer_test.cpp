#include "localserver/HttpServer.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/http/HttpClient.h"
#include "engine/http/WebSocketClient.h"

namespace {
template <class F>
bool Within(double seconds, F condition) {
    auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return true;
}

std::shared_ptr<HttpTransfer> Finish(HttpRequest request) {
    auto transfer = StartHttp(std::move(request));
    EXPECT_TRUE(Within(5, [&] { return transfer->IsDone(); }));
    return transfer;
}

TEST(Http, EachKindOfAnswer) {
    ServerHandlers handlers;
    handlers.request = [](const ServerRequest& r) {
        ServerReply reply;
        reply.body = r.method + (r.form.count("param") ? r.form.at("param") : "") + std::string(1000, 'x');
        if (r.path == "/missing") reply.status = 404;
        if (r.path == "/cut") reply.cutAfter = 10;
        if (r.path == "/refuse") reply.refuse = true;
        if (r.path == "/pieces") reply.pieces = 5;
        return reply;
    };
    HttpServer server(handlers);
    struct Case {
        const char* path;
        int status;
        bool httpError, networkError;
    };
    for (Case c :
         {Case{"/good", 200, false, false}, Case{"/pieces", 200, false, false}, Case{"/missing", 404, true, false},
          Case{"/cut", 200, false, true}, Case{"/refuse", -1, false, true}}) {
        HttpRequest request;
        request.url = server.Url() + c.path;
        request.post = true;
        request.form = {{"param", "{\"a\":\"あ & =+%\"}"}};
        auto transfer = Finish(request);
        EXPECT_EQ(transfer->Status(), c.status) << c.path;
        EXPECT_EQ(transfer->IsHttpError(), c.httpError) << c.path;
        EXPECT_EQ(transfer->IsNetworkError(), c.networkError) << c.path;
        EXPECT_EQ(transfer->Error().empty(), !c.httpError && !c.networkError) << c.path;
        std::string whole = "POST{\"a\":\"あ & =+%\"}" + std::string(1000, 'x');
        EXPECT_EQ(transfer->Body() == whole, !c.networkError) << c.path;
    }
}

TEST(Http, PagesOfOtherPlacesAreRefused) {
    int32_t heard = 0;
    ServerHandlers handlers;
    handlers.request = [&](auto&) { return ++heard, ServerReply{}; };
    handlers.opened = [&](auto&) { ++heard; };
    HttpServer server(handlers);
    const std::string port = ":" + std::to_string(server.Port());
    struct Case {
        std::vector<std::string> headers;
        int32_t status;
    };
    for (const Case& one : {Case{{}, 200},
                            {{"Host: localhost" + port, "Origin: " + server.Url()}, 200},
                            {{"Origin: http://elsewhere.example"}, 403},
                            {{"Origin: null"}, 403},
                            {{"Origin: http://127.0.0.1:1"}, 403},
                            {{"Host: elsewhere.example" + port}, 403},
                            {{"Upgrade: websocket", "Connection: Upgrade", "Sec-WebSocket-Version: 13",
                              "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==", "Origin: http://elsewhere.example"},
                             403}}) {
        HttpRequest request{.url = server.Url() + "/local", .post = true, .form = {{"order", "later 60"}}};
        request.headers = one.headers;
        EXPECT_EQ(Finish(request)->Status(), one.status) << (one.headers.empty() ? "" : one.headers.back());
    }
    EXPECT_EQ(heard, 2);
}

TEST(Http, FileAbortAndScheme) {
    ServerHandlers handlers;
    handlers.request = [](const ServerRequest& r) {
        ServerReply reply;
        reply.body = "content";
        reply.silent = r.path == "/silent";
        return reply;
    };
    HttpServer server(handlers);
    std::string path = std::filesystem::temp_directory_path() / ("http_client_test_file_" + std::to_string(getpid()));
    HttpRequest request;
    request.url = server.Url() + "/file";
    request.filePath = path;
    EXPECT_FALSE(Finish(request)->IsNetworkError());
    std::string text;
    std::ifstream(path) >> text;
    EXPECT_EQ(text, "content");

    HttpRequest local;
    local.url = "file://" + path;
    EXPECT_TRUE(Finish(local)->IsNetworkError());
    local.allowFile = true;
    EXPECT_EQ(Finish(local)->Body(), "content");
    std::filesystem::remove(path);

    HttpRequest silent;
    silent.url = server.Url() + "/silent";
    auto transfer = StartHttp(silent);
    EXPECT_FALSE(Within(0.1, [&] { return transfer->IsDone(); }));
    transfer->Abort();
    EXPECT_TRUE(Within(2, [&] { return transfer->IsDone(); }));
    EXPECT_TRUE(transfer->IsNetworkError());
}

TEST(Http, PinOfAKeyIsTheDigestOfItsCertificateForm) {
    EXPECT_EQ(HttpPin("not hex"), "");
    EXPECT_EQ(HttpPin(std::string(540, 'A')).size(), 8u + 44u);
}

TEST(WebSocket, TalksInOrderAndCloses) {
    ServerHandlers handlers;
    handlers.request = [](auto&) { return ServerReply{}; };
    handlers.opened = [](auto& socket) { socket->Send("hello " + socket->Path()); };
    handlers.received = [](auto& socket, const std::string& text) {
        if (text == "bye") return socket->Close();
        socket->Send("1 " + text);
        socket->Send("2 " + text);
    };
    HttpServer server(handlers);
    std::vector<WebSocketClient::Event> events;
    auto collect = [&](WebSocketClient& client, size_t count) {
        return Within(5, [&] {
            for (auto& event : client.Poll()) events.push_back(event);
            return events.size() >= count;
        });
    };
    std::string url = "ws" + server.Url().substr(4) + "/room?a=1";
    auto client = ConnectWebSocket(url);
    ASSERT_TRUE(collect(*client, 2));
    EXPECT_EQ(events[0].kind, WebSocketClient::Event::Open);
    EXPECT_EQ(events[1].text, "hello /room?a=1");
    client->Send("あ");
    client->Ping();
    client->Send("b");
    ASSERT_TRUE(collect(*client, 6));
    EXPECT_EQ(events[2].text, "1 あ");
    EXPECT_EQ(events[5].text, "2 b");
    client->Send("bye");
    ASSERT_TRUE(collect(*client, 7));
    EXPECT_EQ(events[6].kind, WebSocketClient::Event::Close);
    EXPECT_EQ(events[6].code, 1000);

    events.clear();
    auto closing = ConnectWebSocket(url);
    ASSERT_TRUE(collect(*closing, 2));
    closing->Close();
    ASSERT_TRUE(collect(*closing, 3));
    EXPECT_EQ(events[2].kind, WebSocketClient::Event::Close);

    events.clear();
    auto refused = ConnectWebSocket("ws://127.0.0.1:1/");
    ASSERT_TRUE(collect(*refused, 1));
    EXPECT_EQ(events[0].kind, WebSocketClient::Event::Error);
}
}  // namespace
