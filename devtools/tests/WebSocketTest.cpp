#include "devtools/tests/WebSocketTest.h"

#include "data/player/GameUser.h"
#include "devtools/samples/DeveloperAddresses.h"
#include "engine/base/Clock.h"
#include "engine/base/Json.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/http/WebSocketClient.h"
#include "net/GameNetPostBase.h"
#include "net/web/WebSocketExtention.h"

// --- TestWebSocketWrapper

TestWebSocketWrapper::~TestWebSocketWrapper() = default;

Task TestWebSocketWrapper::Connection(Ptr<TestWebSocketWrapper> self, std::string url) {
    self->Dissconnect();
    while (self->m_WebSocket) co_await NextFrame();
    const auto fail = [&](const std::string& why) {
        self->m_WebSocket = nullptr;
        if (self->OnError) self->OnError(why);
    };
    if (!url.starts_with("wss://") && !WebRequestEngine::IsPlainAllowed(url)) {
        fail("[" + url + "]: only this machine is spoken to without encryption");
        co_return;
    }
    self->IsConnected = false;
    self->m_WebSocket = ConnectWebSocket(url);
    float waited = 0;
    while (self->m_WebSocket && !self->IsConnected && waited < WebSocketExtention::TIME_OUT) {
        co_await NextFrame();
        waited += Clock::UnscaledFrameSeconds();
    }
    if (self->m_WebSocket && !self->IsConnected) fail("the connection did not open in time");
}
void TestWebSocketWrapper::Dissconnect() {
    if (m_WebSocket) m_WebSocket->Close();
}
void TestWebSocketWrapper::Send(const std::string& text) {
    if (m_WebSocket) m_WebSocket->Send(text);
}
void TestWebSocketWrapper::Update() {
    if (!m_WebSocket) return;
    Ptr<TestWebSocketWrapper> self = this;  // a callback may drop it
    for (auto& event : m_WebSocket->Poll()) {
        switch (event.kind) {
            case WebSocketClient::Event::Open:
                IsConnected = true;
                break;
            case WebSocketClient::Event::Text:
                if (OnReceiveMessage) OnReceiveMessage(event.text);
                break;
            case WebSocketClient::Event::Close:
                m_WebSocket = nullptr;
                IsConnected = false;
                if (OnDissconnect) OnDissconnect();
                return;
            case WebSocketClient::Event::Error:
                m_WebSocket = nullptr;
                IsConnected = false;
                if (OnError) OnError(event.text);
                return;
        }
    }
}

// --- The scene

void SceneTestWebSocket::DoAwake() {
    if (GameUser::m_UserId > 0) m_UserId = ToText(GameUser::m_UserId);
}
void SceneTestWebSocket::DoUpdateMain() {
    if (m_WebSocket) m_WebSocket->Update();
    for (auto& socket : std::vector(m_StressTests)) socket->Update();
}

Json SceneTestWebSocket::CreateCommand(const std::string& command, const std::string& message) const {
    Json json = Json::MakeObject();
    json.Set("command", command);
    json.Set("message", message);
    if (command != COMMAND_LIST[0] || GameUser::m_UserId <= 0) return json;
    Json param = Json::MakeObject();
    param.Set("sid", GameNetPostBase::SessionId().value_or(""));
    param.Set("seq", ToText(GameNetPostBase::SeqNo()));
    json.Set("param", std::move(param));
    return json;
}
void SceneTestWebSocket::SendMessage(const Json& json) {
    if (!m_WebSocket) return;
    LogInfo(json["command"].AsText() + ": " + json["message"].AsText());  // the session stays out of the log
    m_WebSocket->Send(json.ToText());
}
void SceneTestWebSocket::Disconnect() {
    if (auto socket = std::exchange(m_WebSocket, nullptr)) socket->Dissconnect();
}
void SceneTestWebSocket::OnDisconnect() {
    LogInfo("Dissconnect!");
    m_WebSocket = nullptr;
}
void SceneTestWebSocket::OnError(const std::string& error) {
    LogInfo("Error!:" + error);
    m_WebSocket = nullptr;
    m_Error = error;
}

Task SceneTestWebSocket::CoConnection(std::string url) {
    m_WebSocket = New<TestWebSocketWrapper>();
    m_WebSocket->OnReceiveMessage = Late(this, &SceneTestWebSocket::OnReceiveMessage);
    m_WebSocket->OnDissconnect = Late(this, &SceneTestWebSocket::OnDisconnect);
    m_WebSocket->OnError = Late(this, &SceneTestWebSocket::OnError);
    m_Error.reset();
    co_await TestWebSocketWrapper::Connection(m_WebSocket, url);
}

void SceneTestWebSocket::OnReceiveMessage(const std::string& text) {
    LogInfo(text);
    const auto refuse = [&](const char* why) { m_PHPResponce = std::string("エラー:") + why + "\n" + text; };
    if (text.empty()) return refuse("メッセージが空です。");
    Json json;
    try {
        json = Json::Parse(text);
    } catch (const FormatError&) {
        return refuse("JSONではありません。");
    }
    if (!json["command"]) return refuse("command キーが見つかりませんでした。");
    const std::string& command = json["command"].AsText();
    if (command == "init") {
        const auto& list = json["chat_message_list"].Items();
        std::vector<std::string> lines;
        for (auto line = list.rbegin(); line != list.rend(); ++line) lines.push_back(line->AsText());
        m_MsgList = Join(lines, "\n");
    } else if (command == "chat_message_add") {
        m_MsgList = json["message"].AsText() + "\n" + m_MsgList;
    } else if (command == "http_message_add") {
        const Json& param = json["param"];
        if (!param) return refuse("param キーが見つかりませんでした。");
        const auto number = param["seq"].IsInteger() ? param["seq"].AsLong() : ParseLong(param["seq"].AsText());
        if (number) GameNetPostBase::SetSeqNo(*number + 1);
        m_PHPResponce = text;
    }
}

Task SceneTestWebSocket::CoStressTest(int32_t count) {
    m_IsExecStressTest = true;
    m_Error.reset();
    m_StressTestLog.clear();
    m_StressTests.clear();
    m_Received = 0;
    const auto take = Late(this, [this](const std::string& text) {
        ++m_Received;
        m_StressTestLog = text + "\n" + m_StressTestLog;
    });
    for (int32_t i = 1; i <= count && !m_Error; ++i) {
        auto socket = m_StressTests.emplace_back(New<TestWebSocketWrapper>());
        socket->OnReceiveMessage = take;
        socket->OnError = Late(this, [this](const std::string& error) { m_Error = error; });
        co_await TestWebSocketWrapper::Connection(socket, DeveloperAddresses::Get().Socket + ToText(i));
    }
    for (const char* phase : {"connecting", "sending"}) {
        if (m_Error) break;
        if (phase[0] == 's') {
            m_Received = 0;
            for (int32_t i = 1; i <= count; ++i)
                m_StressTests[i - 1]->Send(
                    CreateCommand(COMMAND_LIST[m_Select], Replace(m_SendMessage, "$USER_ID$", ToText(i))).ToText());
        }
        float waited = 0;
        while (m_Received < count && waited < WebSocketExtention::TIME_OUT) {
            co_await NextFrame();
            waited += Clock::UnscaledFrameSeconds();
        }
        if (m_Received < count)
            m_Error = "after " + std::string(phase) + " only " + ToText(m_Received) + " of " + ToText(count) +
                      " answers came";
    }
    for (auto& socket : std::exchange(m_StressTests, {})) socket->Dissconnect();
    m_IsExecStressTest = false;
}

void SceneTestWebSocket::Draw() {
    constexpr int32_t LOG_LENGTH = 10000;
    const bool opening = m_WebSocket && !m_WebSocket->IsConnected;
    WyxImGUI::BeginDisabledGroup(m_IsExecStressTest || opening);
    Label({50, 0, 35, 10}, "接続先URL\n" + DeveloperAddresses::Get().Socket);
    Label({0, 0, 50, 5}, "コマンドを選択してください。");
    static const std::vector<std::string> commands(std::begin(COMMAND_LIST), std::end(COMMAND_LIST));
    m_Select = SelectionGrid({0, 10, 50, 10}, m_Select, commands, 2);
    m_SendMessage = TextArea({0, 20, 50, 30}, m_SendMessage);
    const Rect log{50, 20, 50, 80};
    if (!m_StressTestLog.empty())
        m_StressTestLog = TextArea(log, m_StressTestLog, LOG_LENGTH);
    else
        TextArea(log, m_Select == 0 ? m_PHPResponce : m_MsgList);
    if (!m_WebSocket)
        DrawLogin();
    else if (m_WebSocket->IsConnected)
        DrawSend();
    else
        Label({0, 5, 50, 5}, "接続中...");
    if (m_Error) Label({0, 92, 50, 8}, *m_Error, GuiStyle{.textColor = {1, 0.6f, 0.5f, 1}, .wrap = true});
    WyxImGUI::EndDisabledGroup();
}
void SceneTestWebSocket::DrawLogin() {
    const bool php = m_Select == 0, known = GameUser::m_UserId > 0;
    Label({0, 55, 50, 10},
          "ログイン or 負荷テストを実行してください。\n(※phpコマンドでの負荷テストには現在未対応です。)");
    Label({0, 65, 10, 10}, "UserID:");
    WyxImGUI::BeginDisabledGroup(known);
    m_UserId = TextField({15, 65, 10, 10}, m_UserId);
    WyxImGUI::EndDisabledGroup();
    if (Button({25, 65, 10, 10}, "ログイン")) {
        m_StressTestLog.clear();
        Connect(DeveloperAddresses::Get().Socket + m_UserId);
    }
    WyxImGUI::BeginDisabledGroup(php);
    Label({0, 80, 15, 10}, "負荷テスト接続数:");
    m_StressTestConnectionNum = IntField({15, 80, 10, 10}, m_StressTestConnectionNum);
    if (Button({25, 80, 20, 10}, "負荷テスト実行")) StressTest(m_StressTestConnectionNum);
    WyxImGUI::EndDisabledGroup();
}
void SceneTestWebSocket::DrawSend() {
    Label({0, 50, 50, 10}, "送信ボタン押下で送信します。\n(※phpコマンドは別途ゲームサーバーへのログインが必要です)");
    WyxImGUI::BeginDisabledGroup(m_Select == 0 && GameUser::m_UserId <= 0);
    if (Button({40, 60, 10, 10}, "送信")) SendMessage(CreateCommand(COMMAND_LIST[m_Select], m_SendMessage));
    WyxImGUI::EndDisabledGroup();
    if (Button({0, 70, 10, 10}, "接続を切断")) Disconnect();
}
