#include "localserver/HttpServer.h"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>
#include <set>
#include <thread>

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using Tcp = asio::ip::tcp;

std::string UrlDecode(const std::string& text) {
    auto digit = [](char c) {
        return c >= '0' && c <= '9' ? c - '0' : (c | 32) >= 'a' && (c | 32) <= 'f' ? (c | 32) - 'a' + 10 : -1;
    };
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '+') {
            result += ' ';
        } else if (text[i] == '%' && i + 2 < text.size() && digit(text[i + 1]) >= 0 && digit(text[i + 2]) >= 0) {
            result += char(digit(text[i + 1]) * 16 + digit(text[i + 2]));
            i += 2;
        } else {
            result += text[i];
        }
    }
    return result;
}

struct HttpServer::Inside {
    ServerHandlers handlers;
    asio::io_context io{1};
    Tcp::acceptor acceptor{io};
    std::thread thread;

    asio::awaitable<void> Wait(double seconds) {
        asio::steady_timer timer(io, std::chrono::microseconds(int64_t(seconds * 1e6)));
        co_await timer.async_wait(asio::use_awaitable);
    }

    asio::awaitable<void> Accept() {
        while (true) {
            auto socket = co_await acceptor.async_accept(asio::use_awaitable);
            socket.set_option(Tcp::no_delay(true));
            asio::co_spawn(io, Serve(beast::tcp_stream(std::move(socket))), asio::detached);
        }
    }

    static ServerRequest Read(const http::request<http::string_body>& from) {
        ServerRequest request;
        request.method = std::string(from.method_string());
        std::string target(from.target());
        size_t question = target.find('?');
        request.path = UrlDecode(target.substr(0, question));
        if (question != target.npos) request.query = target.substr(question + 1);
        for (auto& field : from) {
            std::string name(field.name_string());
            for (char& c : name) c = char(std::tolower(static_cast<unsigned char>(c)));
            request.headers[name] = std::string(field.value());
        }
        request.body = from.body();
        if (request.headers["content-type"].starts_with("application/x-www-form-urlencoded")) {
            for (size_t at = 0; at < request.body.size();) {
                size_t end = std::min(request.body.find('&', at), request.body.size());
                std::string pair = request.body.substr(at, end - at);
                size_t equals = std::min(pair.find('='), pair.size());
                request.form[UrlDecode(pair.substr(0, equals))] =
                    UrlDecode(pair.substr(std::min(equals + 1, pair.size())));
                at = end + 1;
            }
        }
        return request;
    }

    // A page that the player's browser shows may send requests here, too, and a name of its own may lead here. Only our
    // programs, which name neither another origin nor another host, are answered.
    bool IsOurs(const http::request<http::string_body>& from) const {
        const std::string port = ":" + std::to_string(acceptor.local_endpoint().port());
        const std::string host(from[http::field::host]), origin(from[http::field::origin]);
        const auto isHere = [&](const std::string& name) {
            return name == "127.0.0.1" + port || name == "localhost" + port;
        };
        return (handlers.anyHost || isHere(host)) &&
               (origin.empty() || (origin.starts_with("http://") && isHere(origin.substr(7))));
    }

    // What still runs at the end goes with `io`; holding this object here would keep both for ever.
    asio::awaitable<void> Serve(beast::tcp_stream stream) {
        try {
            beast::flat_buffer buffer;
            while (true) {
                http::request_parser<http::string_body> parser;
                parser.body_limit(64 << 20);
                co_await http::async_read(stream, buffer, parser, asio::use_awaitable);
                auto from = parser.release();
                const bool ours = IsOurs(from);
                if (ours && websocket::is_upgrade(from)) {
                    if (handlers.opened) co_await Talk(std::move(stream), std::move(from));
                    co_return;
                }
                ServerReply reply = ours ? handlers.request(Read(from)) : ServerReply{.status = 403};
                if (reply.delay > 0) co_await Wait(reply.delay);
                while (reply.silent) co_await Wait(3600);
                if (reply.refuse) co_return;
                std::string head = "HTTP/1.1 " + std::to_string(reply.status) + " " +
                                   std::string(http::obsolete_reason(http::status(reply.status))) +
                                   "\r\nContent-Type: " + reply.type +
                                   "\r\nContent-Length: " + std::to_string(reply.body.size()) + "\r\n\r\n";
                co_await asio::async_write(stream, asio::buffer(head), asio::use_awaitable);
                if (reply.cutAfter >= 0) reply.body.resize(std::min(reply.body.size(), size_t(reply.cutAfter)));
                size_t piece = reply.body.size() / size_t(std::max<int64_t>(reply.pieces, 1)) + 1;
                for (size_t at = 0; at < reply.body.size(); at += piece) {
                    if (at) co_await Wait(0.02);
                    auto part = asio::buffer(reply.body.data() + at, std::min(piece, reply.body.size() - at));
                    co_await asio::async_write(stream, part, asio::use_awaitable);
                }
                if (reply.cutAfter >= 0 || !from.keep_alive()) co_return;
            }
        } catch (const std::exception&) {
            // the other side went away
        }
    }

    struct Socket : ServerSocket, std::enable_shared_from_this<Socket> {
        Socket(Inside& owner, beast::tcp_stream tcp, std::string where)
            : inside(owner), stream(std::move(tcp)), path(std::move(where)) {
            static uint64_t last = 0;
            id = ++last;
        }
        void Send(std::string text) override {
            out.push_back(std::move(text));
            if (std::exchange(sending, true)) return;
            asio::co_spawn(inside.io, SendAll(), asio::detached);
        }
        void Close() override { asio::co_spawn(inside.io, CloseIt(), asio::detached); }
        const std::string& Path() const override { return path; }
        uint64_t Id() const override { return id; }

        asio::awaitable<void> SendAll() {
            auto self = shared_from_this();
            try {
                while (!out.empty()) {
                    std::string text = std::move(out.front());
                    out.pop_front();
                    stream.text(true);
                    co_await stream.async_write(asio::buffer(text), asio::use_awaitable);
                }
            } catch (const std::exception&) {
            }
            sending = false;
        }
        asio::awaitable<void> CloseIt() {
            auto self = shared_from_this();
            try {
                websocket::close_reason reason(websocket::close_code::normal);
                co_await stream.async_close(reason, asio::use_awaitable);
            } catch (const std::exception&) {
            }
        }

        Inside& inside;
        websocket::stream<beast::tcp_stream> stream;
        std::string path;
        uint64_t id;
        std::deque<std::string> out;
        bool sending = false;
    };

    asio::awaitable<void> Talk(beast::tcp_stream tcp, http::request<http::string_body> from) {
        auto socket = std::make_shared<Socket>(*this, std::move(tcp), std::string(from.target()));
        bool open = false;
        try {
            co_await socket->stream.async_accept(from, asio::use_awaitable);
            open = true;
            handlers.opened(socket);
            beast::flat_buffer buffer;
            while (true) {
                co_await socket->stream.async_read(buffer, asio::use_awaitable);
                if (handlers.received) handlers.received(socket, beast::buffers_to_string(buffer.data()));
                buffer.consume(buffer.size());
            }
        } catch (const std::exception&) {
        }
        if (open && handlers.closed) handlers.closed(socket);
    }
};

HttpServer::HttpServer(ServerHandlers handlers, uint16_t port) : m_Inside(std::make_shared<Inside>()) {
    m_Inside->handlers = std::move(handlers);
    Tcp::endpoint loopback(asio::ip::address_v4::loopback(), port);
    auto& acceptor = m_Inside->acceptor;
    acceptor.open(loopback.protocol());
    acceptor.set_option(Tcp::acceptor::reuse_address(true));
    acceptor.bind(loopback);
    acceptor.listen();
    asio::co_spawn(m_Inside->io, m_Inside->Accept(), asio::detached);
    m_Inside->thread = std::thread([inside = m_Inside.get()] { inside->io.run(); });
}

HttpServer::~HttpServer() { Stop(); }
void HttpServer::Stop() {
    m_Inside->io.stop();
    if (m_Inside->thread.joinable()) m_Inside->thread.join();
}

uint16_t HttpServer::Port() const { return m_Inside->acceptor.local_endpoint().port(); }

bool HttpServer::IsOnThread() const { return m_Inside->io.get_executor().running_in_this_thread(); }

std::string HttpServer::Url() const { return "http://127.0.0.1:" + std::to_string(Port()); }

void HttpServer::Post(std::function<void()> action, double seconds) {
    if (seconds <= 0) return asio::post(m_Inside->io, std::move(action));
    auto timer = std::make_shared<asio::steady_timer>(m_Inside->io, std::chrono::microseconds(int64_t(seconds * 1e6)));
    timer->async_wait([timer, action = std::move(action)](boost::system::error_code error) {
        if (!error) action();
    });
}
