#pragma once
#include <initializer_list>
#include <map>

#include "localserver/GameServer.h"

// What the server works out, feature by feature. A feature has a file of its own and one line in Features.h:
//
//     #include "localserver/ServerRules.h"
//
//     namespace {
//     void Start(GameServer& server, ServerCall& call) {
//         if (Belongings::Items(server, call.Number("itemId")) < 1) return call.Refuse(-20103);
//         call.reply->Set("userItemList", Belongings::Get(server, "userItemList"));
//     }
//     }  // namespace
//
//     void RaidRules(ServerRules& rules) {
//         rules.Answer({{"/Raid/startRaid", Start}});
//     }
//
// The reply is already filled from the command's sample, if there is one; a command with neither is refused.
class ServerRules {
public:
    using Rule = std::function<void(GameServer&, ServerCall&)>;

    // Each command is answered once.
    void Answer(std::initializer_list<std::pair<const char*, Rule>> rules);
    // What happens, too, when a command was answered and not refused, whichever feature did that.
    void After(const char* path, Rule rule) { m_After.emplace(path, std::move(rule)); }

    static const ServerRules& All();
    // False when nobody answers that.
    bool Follow(GameServer& server, ServerCall& call) const;
    std::vector<std::string> Paths() const;

private:
    std::map<std::string, Rule, std::less<>> m_Answers;
    std::multimap<std::string, Rule, std::less<>> m_After;
};
