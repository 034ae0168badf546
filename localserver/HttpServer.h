#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

// A small HTTP and WebSocket server on the loopback interface. All handlers run on its one thread, so what they share
// needs no lock.
struct ServerRequest {
    std::string method, path, query, body;
    std::map<std::string, std::string> headers;  // names in lower case
    std::map<std::string, std::string> form;     // of a URL-encoded body
};

struct ServerReply {
    int32_t status = 200;
    std::string type = "application/json";
    std::string body;
    // Ways to misbehave, for tests.
    double delay = 0;       // seconds before anything is sent
    int64_t cutAfter = -1;  // the connection ends after so many bytes of the body
    int64_t pieces = 1;     // the body arrives in so many parts, 20 ms apart
    bool silent = false;    // no answer at all; the connection stays open
    bool refuse = false;    // the connection is closed without an answer
};

// Not to be held longer than the server lives.
class ServerSocket {
public:
    virtual ~ServerSocket() = default;
    virtual void Send(std::string text) = 0;
    virtual void Close() = 0;
    virtual const std::string& Path() const = 0;
    virtual uint64_t Id() const = 0;
};

struct ServerHandlers {
    std::function<ServerReply(const ServerRequest&)> request;
    // Without these, WebSocket connections are refused. `closed` is called once for each opened one.
    std::function<void(const std::shared_ptr<ServerSocket>&)> opened;
    std::function<void(const std::shared_ptr<ServerSocket>&, const std::string& text)> received;
    std::function<void(const std::shared_ptr<ServerSocket>&)> closed;
    bool anyHost = false;  // for tests that come by another name than that of this machine
};

class HttpServer {
public:
    // Port 0 takes a free one. Throws std::runtime_error when the port is taken.
    HttpServer(ServerHandlers handlers, uint16_t port = 0);
    ~HttpServer();  // ends every connection
    void Stop();    // for whoever keeps connections: they go before the server
    uint16_t Port() const;
    std::string Url() const;  // "http://127.0.0.1:PORT"
    // Runs the action on the server's thread, after the given seconds, unless the server has ended.
    void Post(std::function<void()> action, double seconds = 0);
    bool IsOnThread() const;

private:
    struct Inside;
    std::shared_ptr<Inside> m_Inside;
};

std::string UrlDecode(const std::string& text);
