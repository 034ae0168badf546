#include "net/web/WebSocketExtention.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Json.h"
#include "engine/http/WebSocketClient.h"
#include "net/web/Proxy.h"
#include "net/web/WebRequestManager.h"

namespace {
// "https://host/http/" becomes "wss://host/ws/": servers are named that way.
std::string SocketUrl(std::string url) {
    if (!url.starts_with("http")) return url;
    for (size_t at = 0; (at = url.find("http", at)) != url.npos; at += 2) url.replace(at, 4, "ws");
    return url;
}

std::string PlainText(const Json& value) {
    switch (value.GetKind()) {
        case Json::Text:
            return value.AsText();
        case Json::Null:
            return {};
        default:
            return value.ToText();
    }
}

bool IsEnd(const WebSocketClient::Event& event) {
    return event.kind == WebSocketClient::Event::Close || event.kind == WebSocketClient::Event::Error;
}
}  // namespace

void WebSocketExtention::Connect(const std::string& url) {
    if (m_WebSocket) Disconnect();
    m_ConnectStatus = EnConnectStatus::Initialize;
    m_IsConnected = m_IsFaildConnect = false;
    m_Elapsed = 0;
    m_Url = SocketUrl(url);
    if (!m_Closing) StartClient();
}

void WebSocketExtention::StartClient() {
    std::string url = std::exchange(m_Url, {}), proxy;
    if (!::Proxy::isUseProxy(url, proxy)) proxy.clear();
    const bool allowed = url.starts_with("wss://") || WebRequestEngine::IsPlainAllowed(url);
    m_WebSocket = Open ? Open(url, proxy) : allowed ? ConnectWebSocket(url, proxy) : nullptr;
    LogInfo("WebSocket: connecting with the engine's client");
    if (!m_WebSocket) Fail();
}

void WebSocketExtention::Fail() {
    m_WebSocket.reset();
    m_OnRecvMessageOneShot = nullptr;
    m_IsFaildConnect = true;
}

void WebSocketExtention::OnError(const std::exception& error) {
    LogWarning(std::string("WebSocket: ") + error.what());
    Fail();
}

void WebSocketExtention::Receive(const std::string& text, const std::shared_ptr<WebSocketClient>& client) {
    if (auto taker = std::exchange(m_OnRecvMessageOneShot, nullptr)) {
        if (taker(text)) return;
        if (!m_OnRecvMessageOneShot && m_WebSocket == client) m_OnRecvMessageOneShot = std::move(taker);
    }
    if (OnRecvMessage) OnRecvMessage(text);
}

void WebSocketExtention::Update() {
    if (m_Closing) {
        // The old connection says when it is closed, at the latest after some seconds.
        if (std::ranges::any_of(m_Closing->Poll(), IsEnd)) m_Closing.reset();
        if ((m_Elapsed += Clock::UnscaledFrameSeconds()) >= TIME_OUT) m_Closing.reset();
        if (m_Closing) return;
        m_Elapsed = 0;
    }
    if (!m_Url.empty()) StartClient();
    if (!m_WebSocket) return;

    // A handler may close or replace the connection; what had arrived is handed out all the same.
    std::shared_ptr<WebSocketClient> client = m_WebSocket;
    for (auto& event : client->Poll()) {
        if (m_Closing == client && IsEnd(event)) m_Closing.reset();
        switch (event.kind) {
            case WebSocketClient::Event::Open:
                m_ConnectStatus = EnConnectStatus::Connected;
                m_IsConnected = true;
                m_Elapsed = 0;
                break;
            case WebSocketClient::Event::Text:
                try {
                    Receive(event.text, client);
                } catch (const std::exception& error) {
                    // What came behind this text, a close above all, must not be lost.
                    LogError(std::string("WebSocket: the handler of a text failed: ") + error.what());
                }
                break;
            case WebSocketClient::Event::Close:
                if (m_WebSocket != client) break;
                if (m_IsConnected) {
                    m_WebSocket.reset();
                    m_OnRecvMessageOneShot = nullptr;
                    m_IsConnected = false;
                } else {
                    Fail();
                }
                break;
            case WebSocketClient::Event::Error:
                if (m_WebSocket == client) Fail();
                break;
        }
    }
    if (m_WebSocket != client) return;
    m_Elapsed += Clock::UnscaledFrameSeconds();
    if (!m_IsConnected && m_Elapsed >= TIME_OUT) {
        client->Close();
        Fail();
    } else if (m_IsConnected && m_Elapsed >= PING_INTERVAL) {
        client->Ping();
        m_Elapsed = 0;
    }
}

void WebSocketExtention::Send(const std::string& text) { Send(text, nullptr); }

void WebSocketExtention::Send(const std::string& text, OneShot handler) {
    if (text.empty() || !IsConnected()) return;
    if (handler) m_OnRecvMessageOneShot = std::move(handler);
    m_WebSocket->Send(text);
}

void WebSocketExtention::Disconnect() {
    m_IsConnected = false;
    m_OnRecvMessageOneShot = nullptr;
    m_Url.clear();
    if (!m_WebSocket) return;
    m_WebSocket->Close();
    m_Closing = std::exchange(m_WebSocket, nullptr);
    m_Elapsed = 0;
}

void WebSocketExtention::Quit() {
    if (!IsConnected()) return;
    Disconnect();
    m_IsQuit = true;
}

void WebSocketExtention::OnDestroy() { Disconnect(); }

WebRequestWebSocket::~WebRequestWebSocket() = default;

void WebRequestWebSocket::Send() {
    auto* manager = WebRequestManager::Instance();
    if (!manager || !manager->WebSocketExt) return;
    manager->WebSocketExt->Send(m_SendMsg, [this, alive = std::weak_ptr<char>(m_Alive)](const std::string& text) {
        return !alive.expired() && OnRecvMessage(text);
    });
}

bool WebRequestWebSocket::OnRecvMessage(const std::string& text) {
    if (OnFiltererdMsg && !OnFiltererdMsg(text)) return false;
    m_RecvMsg = text;
    return true;
}

void WebRequestWebSocket::Abort() {
    auto* manager = WebRequestManager::Instance();
    if (manager && manager->WebSocketExt) manager->WebSocketExt->Disconnect();
}

std::string WebRequestWebSocket::Message(const std::vector<WebParam>& params) {
    JsonWriter writer(JsonWriter::Escape::Ascii);
    writer.BeginObject();
    for (auto& [key, value] : params) {
        writer.Key(key);
        Json object;
        if (value.starts_with('{')) {
            try {
                object = Json::Parse(value);
            } catch (const FormatError&) {
            }
        }
        if (object.GetKind() != Json::Object) {
            writer.Text(value);
            continue;
        }
        writer.BeginObject();
        for (size_t i = 0; i < object.Count(); ++i) writer.Key(object.Key(i)).Text(PlainText(object[i]));
        writer.EndObject();
    }
    return writer.EndObject().Result();
}
