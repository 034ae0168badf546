// The decks for the guild's battle: who stands in them stays as he is until its end.
#include <algorithm>
#include <set>

#include "engine/base/Number.h"
#include "localserver/GuildState.h"
#include "localserver/QuestRules.h"
#include "localserver/WarDay.h"

using namespace GuildState;

namespace {
using Call = ServerCall;
constexpr const char* DECKS = "gvgCorpsList";

std::string Place(int64_t place) { return "ucharaId" + ToText(place); }
// Until he has chosen, those stand there with whom he began: whoever comes later is free for other things.
Json FirstDecks(GameServer& server) {
    constexpr const char* NAMES[] = {"潮風", "灯火", "霧払い", "大漁", "夜釣り"};
    constexpr size_t SIDE = 5;
    std::vector<int64_t> first;
    std::set<int64_t> characters;  // nobody stands twice on a side
    const auto began = static_cast<int64_t>(server.Sample("/Home/getHomeList")["userCharaList"].Count());
    for (const Json cards = Belongings::Get(server, "userCharaList"); auto& card : cards.Items())
        if (const int64_t id = card["userCharaId"].AsLong();
            id <= began && characters.insert(card["mCharaId"].AsLong()).second) {
            first.push_back(id);
            if (first.size() == SIDE) characters.clear();
        }
    first.resize(2 * SIDE);
    Json decks = Json::MakeArray();
    for (int64_t no = 0; no < std::ssize(NAMES); ++no) {
        Json& deck = decks.Add(Object({{"corpsNo", no}, {"corpsNm", NAMES[no]}}));
        for (size_t i = 0; i < first.size(); ++i) deck.Set(Place(int64_t(i) + 1), no == 0 ? first[i] : 0);
    }
    Json all = Json::MakeArray();
    all.Add(Object({{"activeNo", 0}, {"corpsList", decks}}));
    return all;
}
}  // namespace

Json WarDay::Decks(GameServer& server) { return server.State()[DECKS] ? server.State()[DECKS] : FirstDecks(server); }
bool WarDay::Engages(GameServer& server, int64_t userCharaId) {
    if (!IsFighting(server) || !Current(server)["came"]) return false;
    const Json decks = Decks(server)[0]["corpsList"];
    return std::ranges::any_of(decks.Items(), [&](auto& deck) {
        for (int64_t place = 1; place <= 10; ++place)
            if (deck[Place(place)].AsLong() == userCharaId) return true;
        return false;
    });
}

namespace {
// Only cards that he has stand in a deck: with others it could never be changed again.
Json OnlyOwned(GameServer& server, const Json& decks) {
    std::set<int64_t> owned;
    for (const Json cards = Belongings::Get(server, "userCharaList"); auto& card : cards.Items())
        owned.insert(card["userCharaId"].AsLong());
    Json list = Json::MakeArray();
    for (auto& deck : decks.Items()) {
        Json& copy = list.Add(deck);
        for (int64_t place = 1; place <= 10; ++place)
            if (!owned.contains(deck[Place(place)].AsLong())) copy.Set(Place(place), 0);
    }
    return list;
}
// Whoever is just being shown how decks are made makes his also while the others fight.
bool AreFixed(GameServer& server) {
    constexpr int64_t LESSON = 12;
    return WarDay::HoldsUp(server) && !IsTutorialOpen(server, LESSON);
}
void GetDecks(GameServer& server, Call& call) {
    Json decks = Json::MakeArray();
    const Json all = WarDay::Decks(server)[size_t(0)];
    Json& told = decks.Add(all);
    told.Set("bpMax", Belongings::Figure(server, "bpMax"));
    told.Set("corpsList", OnlyOwned(server, all["corpsList"]));
    call.Set({{DECKS, std::move(decks)},
              {"gvgCombatFlg", int64_t(AreFixed(server))},
              {"goreiNum", WarDay::Orders(server, OwnGuild(server))}});
}
void SaveDecks(GameServer& server, Call& call) {
    if (AreFixed(server)) return call.Refuse(eRefusal::IN_WAR);
    const int64_t active = call.Number("activeNo");
    Json decks = Json::MakeArray();
    const auto numbers = call.Numbers("corpsNo");
    if (!std::ranges::count(numbers, active)) return call.Forged();
    for (size_t i = 0; i < numbers.size(); ++i) {
        Json& deck = decks.Add(Object({{"corpsNo", numbers[i]}, {"corpsNm", call.keys["corpsNm"][i].AsText()}}));
        for (int64_t place = 1; place <= 10; ++place)
            deck.Set(Place(place), ParseLong(call.keys[Place(place)][i].AsText(), 0));
    }
    Json all = Json::MakeArray();
    all.Add(Object({{"activeNo", active}, {"corpsList", OnlyOwned(server, decks)}}));
    server.Keep(DECKS, std::move(all));
    WarDay::RebuildBattle(server);
}
}  // namespace

void GuildDeckRules(ServerRules& rules) {
    rules.Answer({{"/Corps/getGvgCorps", GetDecks}, {"/Corps/editGvgCorps", SaveDecks}});
    rules.AtHome("gvgCorpsListFlg", [](auto& server, auto& call) { call.Set(DECKS, WarDay::Decks(server)); });
}
