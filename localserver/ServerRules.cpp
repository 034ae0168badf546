#include "localserver/ServerRules.h"

#include <algorithm>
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

// What tells the player of events. The next ones begin for him with one of these, never in the middle of a fight or
// between two buttons of a screen: until then he is in those that he sees, and they are over. The shop tells of some,
// too, but it also opens over their screens.
constexpr std::string_view TELLS_EVENTS[] = {
    "/Home/getHomeList",       "/Quest/getEventList",         "/Quest/getQuestOpList",  "/Raid/getRaidEventList",
    "/Batting/getBattingInfo", "/Challenge/getChalEventList", "/Gacha/getGachaList",    "/Shrine/getShrineTop",
    "/Achieve/getAchieveList", "/Enquete/getEnqueteList",     "/Cropro/getCampaignList"};

void ServerRules::BeginEvents(GameServer& server, const std::string& path) const {
    const std::string round = server.Round().ToText(), &told = server.State()["round"].AsText();
    if (told == round || (!told.empty() && !std::ranges::count(TELLS_EVENTS, path))) return;
    for (auto& settle : m_Settle) settle(server);
    server.Forget(m_OfEvents);
    server.Keep("round", round);
}

bool ServerRules::Follow(GameServer& server, ServerCall& call) const {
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
