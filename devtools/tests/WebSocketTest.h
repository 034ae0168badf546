#pragma once
#include "devtools/DevScene.h"

class Json;
class WebSocketClient;

// One connection of its own, beside the game's.
class TestWebSocketWrapper : public Object {
public:
    ~TestWebSocketWrapper() override;
    // Ends when the connection is open, has failed, or did not open in time.
    static Task Connection(Ptr<TestWebSocketWrapper> self, std::string url);
    void Dissconnect();
    void Send(const std::string& text);
    void Update();  // hands on what has happened since the last frame

    std::function<void(const std::string&)> OnReceiveMessage, OnError;
    std::function<void()> OnDissconnect;
    bool IsConnected = false;

private:
    std::shared_ptr<WebSocketClient> m_WebSocket;
};

// Talks to the guild battles' server by hand, or with many connections at once.
class SceneTestWebSocket : public DevScene {
public:
    static constexpr const char* COMMAND_LIST[] = {"php", "chat_message"};
    void DoAwake() override;
    void DoUpdateMain() override;
    void Draw() override;
    void Leave() override { Disconnect(); }

    Json CreateCommand(const std::string& command, const std::string& message) const;
    void SendMessage(const Json& json);
    void Disconnect();
    void OnReceiveMessage(const std::string& text);
    void OnDisconnect();
    void OnError(const std::string& error);
    void Connect(const std::string& url) { StartTask(CoConnection(url)); }
    void StressTest(int32_t count) { StartTask(CoStressTest(count)); }
    bool IsConnected() const { return m_WebSocket && m_WebSocket->IsConnected; }

    std::string m_UserId = "1", m_SendMessage, m_MsgList, m_PHPResponce, m_StressTestLog;
    std::optional<std::string> m_Error;
    int32_t m_Select = 0, m_StressTestConnectionNum = 9;
    bool m_IsExecStressTest = false;

private:
    Task CoConnection(std::string url);
    Task CoStressTest(int32_t count);
    void DrawLogin();
    void DrawSend();
    Ptr<TestWebSocketWrapper> m_WebSocket;
    std::vector<Ptr<TestWebSocketWrapper>> m_StressTests;
    int32_t m_Received = 0;  // by all of them, in the present phase
};
