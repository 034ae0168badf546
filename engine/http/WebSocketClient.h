#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// A connection to a ws:// or wss:// address. It works on a thread of its own; the main thread collects what happened
// with Poll, in order. Closing and letting go never block the caller.
class WebSocketClient {
public:
    struct Event {
        enum Kind { Open, Text, Close, Error } kind;
        std::string text;  // the message, or the reason
        int32_t code = 0;  // of a close
    };
    virtual ~WebSocketClient() = default;
    virtual void Send(std::string text) = 0;
    virtual void Ping() = 0;
    virtual void Close() = 0;  // answered by a Close event, at the latest after five seconds
    virtual std::vector<Event> Poll() = 0;
};

// `proxy` is "http://host:port" or empty.
std::shared_ptr<WebSocketClient> ConnectWebSocket(const std::string& url, const std::string& proxy = {});
