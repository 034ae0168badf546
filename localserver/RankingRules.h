#pragma once
#include "localserver/People.h"
#include "localserver/ServerRules.h"

// How many points the player has in a contest: "raid", "event 4", "tower 1" ... They last as long as it does.
struct Contest {
    static int64_t Points(GameServer& server, const std::string& name);
    static void Add(GameServer& server, const std::string& name, int64_t points);
    // Adds them, too, and gives the rewards that are reached with them; as replies list these.
    static Json Earn(GameServer& server, const std::string& name, int64_t points);
    // Where the player stands; 0 without points.
    static int64_t Rank(GameServer& server, const std::string& name);
    static int64_t ToNextReward(GameServer& server, const std::string& name);  // points that are missing, or 0
    // Everybody who takes part, the first one first.
    static std::vector<People::Place> Standings(GameServer& server, const std::string& name);
    // Sends him what his place brings, and says what that is. `bands`: as the windows show them; `of`: "6月の"
    static Json PayPlace(GameServer& server, const Json& bands, int64_t rank, const std::string& of);
    // What a screen asks for: a page of these places from one on, the first ones, his own, or where rewards change.
    static constexpr int64_t PAGE = 20;
    enum ePage { NUMBER, TOP, OWN, BORDER };
};
