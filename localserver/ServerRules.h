#pragma once
#include <initializer_list>
#include <map>

#include "localserver/Belongings.h"
#include "localserver/Price.h"

// What the server works out, feature by feature: a file of its own and a line in Features.h (docs/localserver.md). The
// reply is already filled from the command's sample, if there is one; a command with neither is refused.
class ServerRules {
public:
    using Rule = std::function<void(GameServer&, ServerCall&)>;

    // Each command is answered once.
    void Answer(std::initializer_list<std::pair<const char*, Rule>> rules);
    // What happens, too, when a command was answered and not refused, whichever feature did that.
    void After(const char* path, Rule rule) { m_After.emplace(path, std::move(rule)); }
    // A part of the home list: told when the game asks for it by this flag, otherwise it keeps what it has.
    void AtHome(const char* flag, Rule rule) {
        After("/Home/getHomeList", [=](GameServer& server, ServerCall& call) {
            if (call.Number(flag, 1) != 0) rule(server, call);
        });
    }
    // That flag, too: the home screen comes, and shows what is told only once.
    static constexpr const char* SHOWN = "pvpResultDisplayFlg";
    // What State() has under these names is forgotten when the events begin anew, once `settle` has paid what is due.
    void OfEvents(std::initializer_list<const char*> states, std::function<void(GameServer&)> settle = {}) {
        m_OfEvents.insert(m_OfEvents.end(), states);
        if (settle) m_Settle.push_back(std::move(settle));
    }

    // A WebSocket that was opened below a path. Its messages are JSON objects with a "command"; each command has its
    // rule, and that of "" hears all others. Whoever lets others act over time answers later, too: GameServer::After.
    //     rules.Listen("/gvg/", {.opened = Welcome, .said = {{"STRIKE_BEGIN", BeginStrike}, {"", Hear}}, .closed =
    //     Leave});
    using Line = std::shared_ptr<ServerSocket>;
    struct Talk {
        std::function<void(GameServer&, const Line&)> opened;
        std::map<std::string, std::function<void(GameServer&, const Line&, const Json& message)>> said;
        std::function<void(GameServer&, const Line&)> closed;
    };
    void Listen(const char* path, Talk talk) { m_Talks[path] = std::move(talk); }

    static const ServerRules& All();
    // When a command tells of events that have begun since the last one did.
    void BeginEvents(GameServer& server, const std::string& path) const;
    // False when nobody answers that.
    bool Follow(GameServer& server, ServerCall& call) const;
    std::vector<std::string> Paths() const;
    // Who listens there, under which path; none when nobody does.
    const std::pair<const std::string, Talk>* FindTalk(const std::string& path) const;

private:
    std::map<std::string, Rule, std::less<>> m_Answers;
    std::multimap<std::string, Rule, std::less<>> m_After;
    std::map<std::string, Talk> m_Talks;
    std::vector<const char*> m_OfEvents;
    std::vector<std::function<void(GameServer&)>> m_Settle;
};
