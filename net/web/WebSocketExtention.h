#pragma once
#include "engine/scene/Component.h"
#include "net/web/IWebRequest.h"

class WebSocketClient;

// The game's one WebSocket connection. Texts that arrive are handed out in order, once a frame.
class WebSocketExtention : public Component {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::FRAMEWORK_ROOT;
    ENUM(EnConnectStatus, Initialize, Connected);
    using OneShot = std::function<bool(const std::string&)>;  // true: it took the text

    void Connect(const std::string& url);
    bool IsConnected() const { return m_WebSocket && m_IsConnected; }
    bool IsFaildConnect() const { return m_IsFaildConnect; }
    void Send(const std::string& text);
    // The handler sees what arrives before OnRecvMessage does, until it takes a text.
    void Send(const std::string& text, OneShot handler);
    void Disconnect();
    void Quit();
    void OnError(const std::exception& error);
    EnConnectStatus ConnectStatus() const { return m_ConnectStatus; }
    bool IsQuit() const { return m_IsQuit; }

    // Opens a connection; tests put their own in its place.
    static inline std::function<std::shared_ptr<WebSocketClient>(const std::string& url, const std::string& proxy)>
        Open;
    static constexpr float TIME_OUT = 40, PING_INTERVAL = 30;

    std::function<void(const std::string&)> OnRecvMessage;

    void Update() override;
    void OnDestroy() override;

private:
    void StartClient();
    void Receive(const std::string& text, const std::shared_ptr<WebSocketClient>& client);
    void Fail();

    EnConnectStatus m_ConnectStatus = EnConnectStatus::Initialize;
    std::shared_ptr<WebSocketClient> m_WebSocket, m_Closing;
    std::string m_Url;  // waits for the old connection to close
    OneShot m_OnRecvMessageOneShot;
    float m_Elapsed = 0;
    bool m_IsConnected = false, m_IsFaildConnect = false, m_IsQuit = false;
};

// A request that goes over that connection in place of HTTP.
class WebRequestWebSocket : public WebRequestBase {
public:
    ~WebRequestWebSocket() override;
    void Send() override;
    bool IsDone() const override { return m_RecvMsg.has_value(); }
    std::string Text() const override { return m_RecvMsg.value_or(std::string()); }
    void Abort() override;
    bool OnRecvMessage(const std::string& text);
    // The parameters as one JSON object; a value that is itself the text of an object becomes one.
    static std::string Message(const std::vector<WebParam>& params);

    std::string m_SendMsg;
    std::optional<std::string> m_RecvMsg;
    static inline std::function<bool(const std::string&)> OnFiltererdMsg;

private:
    std::shared_ptr<char> m_Alive = std::make_shared<char>();
};
