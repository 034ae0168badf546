#pragma once
#include <map>

#include "engine/base/DateTime.h"
#include "framework/util/OfPlayer.h"

class GameNetWSCmdBase;
class WebSocketExtention;

// Who takes the messages of a command, by its name. Each serves the whole run.
class NetWSCmdReceiverList {
public:
    static GameNetWSCmdBase* GetReceiver(const std::string& name);                // none for a name without one
    static inline OfProgram<std::map<std::string, std::shared_ptr<GameNetWSCmdBase>>> LIST;  // when it is first asked

private:
    static std::map<std::string, std::shared_ptr<GameNetWSCmdBase>> All();
};

// The client's end of a guild battle's connection, one a visit of the battle screen. Without a server (IsOffline)
// commands answer themselves.
class GameNetWSCmdManager : public Object {
public:
    explicit GameNetWSCmdManager(bool isOffline) : m_IsOffline(isOffline) {}
    ~GameNetWSCmdManager() override { Uninitialize(); }
    void Initialize(int64_t userId, int64_t guildId);  // connects; ask the next two for the outcome
    bool IsInitialized() const;
    bool IsFaildInitialize() const;
    void Uninitialize();

    // Until it is cleared, only commands of the filter are handed on; the others wait.
    void AddCommandFilter(std::string name) { m_CommandFilter.push_back(std::move(name)); }
    void ClearCommandFilter(bool isProcFilteredMsg);
    void OnRecvMessage(const std::string& msg);
    void Send(GameNetWSCmdBase& command);
    void RecvMessageTest();  // for developers: takes a sample message, the answer to the player's strike

    bool IsOffline() const { return m_IsOffline; }
    PROPERTY(bool, Block, m_IsBlock)  // receivers leave the battle's state alone meanwhile

private:
    const bool m_IsOffline;
    bool m_IsBlock = false;
    Ref<WebSocketExtention> m_WebSocketExt;
    std::vector<std::string> m_CommandFilter, m_FilteredMsg;
};

// For developers: a command that was sent, and for how long.
struct CmdWatcher {
    int64_t ID = -1;
    std::string SendCommand;
    DateTime SendTime;
    std::string GetString() const { return Text(-1); }
    void ShowDebugInfo(int32_t debugNo) const;  // in a box of its own, the lower the greater its number

private:
    std::string Text(int32_t no) const;
};
