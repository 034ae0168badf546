#include "engine/http/WebSocketClient.h"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/connect.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/http/WebAddress.h"

namespace {
namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using Tcp = asio::ip::tcp;
using Plain = websocket::stream<beast::tcp_stream>;
using Secure = websocket::stream<beast::ssl_stream<beast::tcp_stream>>;

// Shared by the caller's handle and the connection's thread.
struct Connection : std::enable_shared_from_this<Connection> {
    std::string url, proxy;
    asio::io_context io{1};
    asio::ssl::context ssl{asio::ssl::context::tls_client};

    std::mutex lock;
    std::vector<WebSocketClient::Event> events;

    // On the connection's thread only.
    std::deque<std::string> out;  // an empty text stands for a ping
    bool open = false, sending = false, closing = false, ended = false;
    std::function<asio::awaitable<void>()> sendAll;
    std::function<void()> close, cut;

    void Tell(WebSocketClient::Event event) {
        std::lock_guard guard(lock);
        events.push_back(std::move(event));
    }
    void End(WebSocketClient::Event event) {
        if (ended) return;
        ended = true;
        open = false;
        Tell(std::move(event));
    }

    void Push(std::string text) {
        if (!open || closing) return;
        out.push_back(std::move(text));
        if (sending) return;
        sending = true;
        asio::co_spawn(io, sendAll(), asio::detached);
    }

    void StartClose() {
        if (closing) return;
        closing = true;
        if (!open) {
            if (cut) cut();
            return End({WebSocketClient::Event::Close, "closed before it was open", 1000});
        }
        close();
        auto timer = std::make_shared<asio::steady_timer>(io, std::chrono::seconds(5));
        timer->async_wait([self = shared_from_this(), timer](auto) {
            if (self->ended) return;
            self->cut();
            self->End({WebSocketClient::Event::Close, "no answer to the close", 1006});
        });
    }

    asio::awaitable<void> ConnectTcp(beast::tcp_stream& stream, const WebAddress& address) {
        const std::optional<WebAddress> via = proxy.empty() ? address : WebAddress::Parse(proxy);
        if (!via) throw std::runtime_error("not a proxy address");
        Tcp::resolver resolver(io);
        auto found = co_await resolver.async_resolve(via->host, via->port, asio::use_awaitable);
        stream.expires_after(std::chrono::seconds(30));
        co_await stream.async_connect(found, asio::use_awaitable);
        if (proxy.empty()) co_return;
        std::string target = address.host + ":" + address.port;
        beast::http::request<beast::http::empty_body> ask(beast::http::verb::connect, target, 11);
        ask.set(beast::http::field::host, target);
        co_await beast::http::async_write(stream, ask, asio::use_awaitable);
        beast::http::response_parser<beast::http::empty_body> answer;
        answer.skip(true);
        beast::flat_buffer buffer;
        co_await beast::http::async_read_header(stream, buffer, answer, asio::use_awaitable);
        if (answer.get().result() != beast::http::status::ok) throw std::runtime_error("the proxy refused");
    }

    template <class Stream>
    asio::awaitable<void> Talk(std::shared_ptr<Stream> stream, const WebAddress& address) {
        auto& tcp = beast::get_lowest_layer(*stream);
        cut = [stream] { beast::get_lowest_layer(*stream).close(); };
        co_await ConnectTcp(tcp, address);
        if constexpr (std::is_same_v<Stream, Secure>) {
            auto& tls = stream->next_layer();
            SSL_set_tlsext_host_name(tls.native_handle(), address.host.c_str());
            tls.set_verify_callback(asio::ssl::host_name_verification(address.host));
            co_await tls.async_handshake(asio::ssl::stream_base::client, asio::use_awaitable);
        }
        tcp.expires_never();
        stream->set_option(websocket::stream_base::timeout::suggested(beast::role_type::client));
        bool usual = address.port == (address.IsSecure() ? "443" : "80");
        std::string host = usual ? address.host : address.host + ":" + address.port;
        co_await stream->async_handshake(host, address.target, asio::use_awaitable);
        if (closing) co_return;

        auto self = shared_from_this();
        sendAll = [this, self, stream]() -> asio::awaitable<void> { return SendAll(stream); };
        close = [self, stream] { asio::co_spawn(self->io, CloseStream(stream), asio::detached); };
        open = true;
        Tell({WebSocketClient::Event::Open, {}, 0});
        beast::flat_buffer buffer;
        while (true) {
            co_await stream->async_read(buffer, asio::use_awaitable);
            if (stream->got_text()) Tell({WebSocketClient::Event::Text, beast::buffers_to_string(buffer.data()), 0});
            buffer.consume(buffer.size());
        }
    }

    template <class Stream>
    asio::awaitable<void> SendAll(std::shared_ptr<Stream> stream) {
        auto self = shared_from_this();
        try {
            while (!out.empty()) {
                std::string text = std::move(out.front());
                out.pop_front();
                if (text.empty()) {
                    websocket::ping_data none;
                    co_await stream->async_ping(none, asio::use_awaitable);
                } else {
                    stream->text(true);
                    co_await stream->async_write(asio::buffer(text), asio::use_awaitable);
                }
            }
        } catch (const std::exception&) {
            // the reader sees the lost connection too and reports it
        }
        sending = false;
    }

    template <class Stream>
    static asio::awaitable<void> CloseStream(std::shared_ptr<Stream> stream) {
        try {
            websocket::close_reason reason(websocket::close_code::normal);
            co_await stream->async_close(reason, asio::use_awaitable);
        } catch (const std::exception&) {
        }
    }

    template <class Stream, class... A>
    asio::awaitable<void> Run(WebAddress address, A&&... arguments) {
        auto self = shared_from_this();
        auto stream = std::make_shared<Stream>(io, std::forward<A>(arguments)...);
        try {
            co_await Talk(stream, address);
        } catch (const boost::system::system_error& e) {
            if (e.code() == websocket::error::closed || closing) {
                const auto& reason = stream->reason();
                End({WebSocketClient::Event::Close, std::string(reason.reason.c_str()), int32_t(reason.code)});
            } else {
                End({WebSocketClient::Event::Error, e.what(), 0});
            }
        } catch (const std::exception& e) {
            End({WebSocketClient::Event::Error, e.what(), 0});
        }
        cut = nullptr;
        close = nullptr;
        sendAll = nullptr;
    }

    void Start() {
        const auto address = WebAddress::Parse(url);
        if (!address) return End({WebSocketClient::Event::Error, "not a socket address", 0});
        if (address->IsSecure()) {
            ssl.set_default_verify_paths();
            ssl.set_verify_mode(asio::ssl::verify_peer);
            asio::co_spawn(io, Run<Secure>(*address, ssl), asio::detached);
        } else {
            asio::co_spawn(io, Run<Plain>(*address), asio::detached);
        }
    }
};

class Client : public WebSocketClient {
public:
    Client(const std::string& url, const std::string& proxy) : m_Connection(std::make_shared<Connection>()) {
        m_Connection->url = url;
        m_Connection->proxy = proxy;
        m_Connection->Start();
        std::thread([connection = m_Connection] { connection->io.run(); }).detach();
    }
    ~Client() override { Close(); }
    void Send(std::string text) override {
        if (!text.empty()) Post([text = std::move(text)](Connection& c) mutable { c.Push(std::move(text)); });
    }
    void Ping() override {
        Post([](Connection& c) { c.Push({}); });
    }
    void Close() override {
        Post([](Connection& c) { c.StartClose(); });
    }
    std::vector<Event> Poll() override {
        std::lock_guard guard(m_Connection->lock);
        return std::exchange(m_Connection->events, {});
    }

private:
    template <class F>
    void Post(F action) {
        asio::post(m_Connection->io, [connection = m_Connection, action = std::move(action)]() mutable {
            if (!connection->ended) action(*connection);
        });
    }
    std::shared_ptr<Connection> m_Connection;
};
}  // namespace

std::shared_ptr<WebSocketClient> ConnectWebSocket(const std::string& url, const std::string& proxy) {
    return std::make_shared<Client>(url, proxy);
}
