#pragma once
#include <map>

#include "engine/base/Base.h"

class GameNetWSCmdBase;
class WebSocketExtention;

// Who takes the messages of a command, by its name. Each serves the whole run.
class NetWSCmdReceiverList {
public:
    static GameNetWSCmdBase* GetReceiver(const std::string& name);                // none for a name without one
    static inline std::map<std::string, std::shared_ptr<GameNetWSCmdBase>> LIST;  // made when it is first asked

private:
    static std::map<std::string, std::shared_ptr<GameNetWSCmdBase>> All();
};

// The client's end of a guild battle's connection, one a visit of the battle screen. Without a server (IsOffline)
// commands answer themselves.
class GameNetWSCmdManager : public Object {
public:
    explicit GameNetWSCmdManager(bool isOffline) : m_IsOffline(isOffline) {}
    void Initialize(int64_t userId, int64_t guildId);  // connects; ask the next two for the outcome
    bool IsInitialized() const;
    bool IsFaildInitialize() const;
    void Uninitialize();

    // Until it is cleared, only commands of the filter are handed on; the others wait.
    void AddCommandFilter(std::string name) { m_CommandFilter.push_back(std::move(name)); }
    void ClearCommandFilter(bool isProcFilteredMsg);
    void OnRecvMessage(const std::string& msg);
    void Send(GameNetWSCmdBase& command);

    bool IsOffline() const { return m_IsOffline; }
    PROPERTY(bool, Block, m_IsBlock)  // receivers leave the battle's state alone meanwhile

private:
    const bool m_IsOffline;
    bool m_IsBlock = false;
    Ref<WebSocketExtention> m_WebSocketExt;
    std::vector<std::string> m_CommandFilter, m_FilteredMsg;
};
