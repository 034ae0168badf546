#include "localserver/ServerRules.h"

#include <stdexcept>

#define FEATURE(Name) void Name##Rules(ServerRules& rules);
#include "localserver/Features.h"
#undef FEATURE

void ServerRules::Answer(std::initializer_list<std::pair<const char*, Rule>> rules) {
    for (auto& [path, rule] : rules)
        if (!m_Answers.emplace(path, rule).second) throw std::logic_error(std::string("two rules answer ") + path);
}

const ServerRules& ServerRules::All() {
    static const ServerRules all = [] {
        ServerRules rules;
#define FEATURE(Name) Name##Rules(rules);
#include "localserver/Features.h"
#undef FEATURE
        return rules;
    }();
    return all;
}

bool ServerRules::Follow(GameServer& server, ServerCall& call) const {
    if (const std::string round = server.Round().ToText(); server.State()["round"].AsText() != round) {
        for (auto& settle : m_Settle) settle(server);
        server.Forget(m_OfEvents);
        server.State().Set("round", round);
    }
    auto answer = m_Answers.find(call.path);
    if (answer == m_Answers.end() && !call.hasSample) return false;
    if (answer != m_Answers.end()) answer->second(server, call);
    auto [first, last] = m_After.equal_range(call.path);
    for (; first != last && call.code == 0; ++first) first->second(server, call);
    return true;
}

const std::pair<const std::string, ServerRules::Talk>* ServerRules::FindTalk(const std::string& path) const {
    for (auto& talk : m_Talks)
        if (path.starts_with(talk.first)) return &talk;
    return nullptr;
}

std::vector<std::string> ServerRules::Paths() const {
    std::vector<std::string> paths;
    for (auto& [path, rule] : m_Answers) paths.push_back(path);
    for (auto& [path, rule] : m_After) paths.push_back(path);
    return paths;
}
