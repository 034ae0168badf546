#include <algorithm>

#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/Bonds.h"
#include "localserver/Favourites.h"
#include "localserver/JsonValues.h"
#include "localserver/Moves.h"
#include "localserver/QuestBook.h"
#include "localserver/RankingRules.h"
#include "localserver/ServerRules.h"

using namespace JsonValues;

// The tower. Its event with the easy and the hard fight stands in the book of quests; State()["tower"] keeps since when
// it runs for the player, his strength for its fights (`points` at `pointsAt`), how much of it he had `before` the
// one that he is in, and how many `ranks` he has taken.
namespace {
using Call = ServerCall;
constexpr int64_t KIND = 7, MOST_POINTS = 5, DAY = 86400, FIGHTS_DAYS = 7, OPEN_DAYS = 10;
constexpr const char *TOTAL = "tower 0", *HISCORE = "tower 1";

Json Tower(GameServer& server) {
    if (server.State()["tower"]) return server.State()["tower"];
    for (const char* ranking : {TOTAL, HISCORE})  // nobody stands anywhere before his first fight
        Contest::Add(server, ranking, -Contest::Points(server, ranking));
    return Object({{"began", server.ToldRound().ToText()}, {"points", MOST_POINTS}, {"ranks", 0}});
}
void Keep(GameServer& server, Json tower) { server.Keep("tower", std::move(tower)); }
DateTime Time(const Json& text) { return DateTime::Parse(text.AsText()).value_or(DateTime()); }
bool IsOver(GameServer& server, const Json& tower) {
    return server.Now() > Time(tower["began"]).AddSeconds(FIGHTS_DAYS * DAY);
}

Refill Points(GameServer& server, const Json& tower) {
    return {MOST_POINTS, server.Setting("towerEventPointRecoverySec"), tower["points"].AsLong(),
            Time(tower["pointsAt"])};
}
void AddPoints(GameServer& server, Json& tower, int64_t more) {
    Refill points = Points(server, tower);
    points.Add(server.Now(), more);
    Set(tower, {{"points", points.had}, {"pointsAt", points.at.ToText()}});
}
void GiveBack(GameServer& server, Json& tower) {
    AddPoints(server, tower, Points(server, tower).Owed(server.Now(), Returned(server, tower["before"])));
    tower.Set("before", 0);
}

// 0: the easy fight.
int64_t Difficulty(GameServer& server, int64_t userQuestId) {
    const Json events = QuestBook(server)["eventScreens"];
    for (auto& event : events.Items()) {
        if (event["eventKind"].AsLong() != KIND) continue;
        const auto& quests = event["folders"][0]["quests"].Items();
        return std::ranges::find(quests, userQuestId, [](auto& quest) { return quest["userQuestId"].AsLong(); }) -
               quests.begin();
    }
    return 0;
}

Json List(Json only) {
    Json list = Json::MakeArray();
    list.Add(std::move(only));
    return list;
}

// --- What is told

void TellStamina(GameServer& server, Call& call, const Json& tower) {
    const Refill points = Points(server, tower);
    Json stamina = Object({{"towerPoint", points.Now(server.Now())}, {"towerPointMax", MOST_POINTS}});
    if (const auto next = points.Next(server.Now())) stamina.Set("towerPointUpdDt", next->ToText());
    call.Set("stamina", List(std::move(stamina)));
}

const Json& Rewards(GameServer& server, const char* list) {
    return server.Once("the tower's rewards",
                       [](GameServer& same) { return same.Sample("/Tower/getTowerEventList"); })[list];
}
void TellRanks(GameServer& server, Call& call) {
    call.Set({{"rankingTotal", List(Object({{"rank", Contest::Rank(server, TOTAL)},
                                            {"point", Contest::Points(server, TOTAL)},
                                            {"nextRewardPoint", Contest::ToNextReward(server, TOTAL)}}))},
              {"rankingHiscore", List(Object({{"rank", Contest::Rank(server, HISCORE)},
                                              {"point", Contest::Points(server, HISCORE)},
                                              {"nextPoint", Contest::ToNextReward(server, HISCORE)}}))}});
}

bool IsGone(GameServer& server, const Json& tower) {
    return server.Now() > Time(tower["began"]).AddSeconds(OPEN_DAYS * DAY);
}
void TellFirsts(GameServer& server, Call& call, const Json& tower) {
    Json firsts = Json::MakeArray();
    for (Json reward : Rewards(server, "firstArrivalRewardList").Items()) {
        reward.Set("rewardFlg", int64_t(static_cast<int64_t>(firsts.Count()) < tower["ranks"].AsLong()));
        firsts.Add(std::move(reward));
    }
    call.Set("firstArrivalRewardList", std::move(firsts));
}

void ShowRewards(GameServer& server, Call& call) {
    const Json tower = Tower(server);
    Keep(server, tower);
    for (auto [list, ranking] : {std::pair{"rankingTotalRewardList", TOTAL}, {"rankingHiscoreRewardList", HISCORE}}) {
        Json bands = Json::MakeArray();
        for (Json band : Rewards(server, list).Items()) {
            band.Set("rewardList", Json(band["rewardList"][0]));  // this reply tells one of each
            bands.Add(std::move(band));
        }
        call.Set(list, List(Object({{"rankingRewardList", std::move(bands)},
                                    {"rank", Contest::Rank(server, ranking)},
                                    {"point", Contest::Points(server, ranking)}})));
    }
    call.Set("arrivalRewardList", Rewards(server, "arrivalRewardList"));
    TellFirsts(server, call, tower);
    Achievements::Tell(server, *call.reply, Achievements::TOWER);
}

void ShowTop(GameServer& server, Call& call) {
    Json tower = Tower(server);
    GiveBack(server, tower);
    Keep(server, tower);
    if (IsGone(server, tower)) return call.Refuse(eRefusal::EVENT_GONE);
    TellFirsts(server, call, tower);
    call.Set("corpsList", Belongings::Get(server, "towerCorpsList"));
    TellStamina(server, call, tower);
    TellRanks(server, call);
}

// In the list of events it has its own term, its strength, and says which of its fights is which.
void ShowEvent(GameServer& server, Call& call) {
    if (call.Number("eventKind") != KIND) return;
    Json tower = Tower(server);
    GiveBack(server, tower);
    Keep(server, tower);
    const DateTime began = Time(tower["began"]);
    Json events = Json::MakeArray();
    for (Json event : (*call.reply)["userQuestOpList"].Items()) {
        if (IsGone(server, tower)) break;
        Json folder = event["uQstFldList"][0], quests = Json::MakeArray();
        for (Json quest : folder["uQstList"].Items()) {
            quest.Set("difficulty", Difficulty(server, quest["userQuestId"].AsLong()));
            quests.Add(std::move(quest));
        }
        folder.Set("uQstList", std::move(quests));
        event.Set("uQstFldList", List(std::move(folder)));
        event.Set("eventEndDt", began.AddSeconds(FIGHTS_DAYS * DAY).ToText());
        event.Set("endDt", began.AddSeconds(OPEN_DAYS * DAY).ToText());
        event.Set(
            "towerData",
            List(Object({{"tower_point", Points(server, tower).Now(server.Now())}, {"tower_point_max", MOST_POINTS}})));
        events.Add(std::move(event));
    }
    call.Set("userQuestOpList", std::move(events));
}

// --- A fight

// The members of the player's deck, by their cards.
std::vector<Json> Members(GameServer& server, int64_t corpsNo) {
    std::vector<Json> members;
    const Json decks = Belongings::Get(server, "towerCorpsList")[0]["corpsList"],
               cards = Belongings::Get(server, "userCharaList");
    for (auto& deck : decks.Items()) {
        if (deck["corpsNo"].AsLong() != corpsNo) continue;
        for (int64_t i = 1; i <= 5; ++i)
            for (auto& card : cards.Items())
                if (card["userCharaId"].AsLong() == deck["ucharaId" + ToText(i)].AsLong()) members.push_back(card);
    }
    return members;
}

void Start(GameServer& server, Call& call) {
    const int64_t id = call.Number("userQuestId");
    const Json quest = QuestBook(server).Quest(id);
    Json tower = Tower(server);
    const auto members = Members(server, call.Number("corpsNo"));
    const int64_t cost = quest["cost"].AsLong();
    if (!quest["userQuestId"]) return call.Refuse(eRefusal::QUEST_GONE);
    if (IsOver(server, tower)) return call.Refuse(eRefusal::USED_UP);
    if (members.empty()) return call.Forged();
    GiveBack(server, tower);
    if (!call.Agrees("cost", cost) || Points(server, tower).Now(server.Now()) < cost)
        return call.Refuse(eRefusal::COST_CHANGED);
    tower.Set("before", Stake(server, Points(server, tower).Now(server.Now())));
    AddPoints(server, tower, -cost);
    Keep(server, tower);
    for (size_t i = 0; i < 5; ++i)
        call.Set(("userCharaId" + ToText(static_cast<int64_t>(i + 1))).c_str(),
                 i < members.size() ? members[i]["userCharaId"] : Json(0));
    call.Set({{"cpuCorpsList", QuestBook(server).Waves(id)}, {"questName", quest["questName"]}});
    TellStamina(server, call, tower);
}

// What each part of a fight was worth.
Json Score(GameServer& server, Call& call, const std::vector<Json>& members) {
    int64_t floors = 0, time = 0, survival = 0, damage = 0;
    const auto of = [&call](const char* what, int64_t wave) { return call.Number((what + ToText(wave)).c_str()); };
    int64_t won = 5;
    while (won > 0 && of("aliveNumWave", won) < 1) --won;
    if (call.Number("battleResult") != 0) --won;  // there he was beaten
    for (int64_t i = 1; i <= 5; ++i) {
        damage += std::min<int64_t>(of("totalDamageWave", i) / 30, 300);
        if (i > won) continue;
        floors += 300;
        time += std::max<int64_t>(60 - of("durationWave", i), 0) * 5;
        survival += 40 * of("aliveNumWave", i);
    }
    const int64_t special =
        (floors + time + survival + damage) * Favourites::Of(server, Favourites::TOWER, members).first / 100;
    return Object(
        {{"wave", floors}, {"time", time}, {"survival", survival}, {"damage", damage}, {"specialEffect", special}});
}

// A reward of a list, given and told as the fight's reply has it.
void Give(GameServer& server, const Json& reached, Json& told, std::initializer_list<const char*> keys) {
    for (Json reward : reached["rewardList"].Items()) {
        Belongings::AddReward(server, reward);
        for (const char* key : keys) reward.Set(key, reached[key]);
        told.Add(std::move(reward));
    }
}

void End(GameServer& server, Call& call) {
    const Json quest = QuestBook(server).Quest(call.Number("userQuestId"));
    if (!quest["userQuestId"]) return call.Forged();
    Json tower = Tower(server);
    const auto members = Members(server, call.Number("corpsNo"));
    Json team = Json::MakeArray();
    for (auto& member : members) team.Add(Object({{"userCharaId", member["userCharaId"]}}));
    call.Set("charaExpList", std::move(team));
    Bonds::GrowTeam(server, call);

    const bool hard = Difficulty(server, quest["userQuestId"].AsLong()) > 0;
    const Json score = Score(server, call, members);
    int64_t total = 0;
    for (auto& part : score.Items()) total += part.AsLong();
    const int64_t before = Contest::Points(server, TOTAL), best = Contest::Points(server, HISCORE);
    Contest::Add(server, TOTAL, total);
    Json arrivals = Json::MakeArray(), firsts = Json::MakeArray(), ladder = Json::MakeArray();
    for (auto& reward : Rewards(server, "arrivalRewardList").Items())
        if (reward["point"].AsLong() > before && reward["point"].AsLong() <= before + total)
            Give(server, reward, arrivals, {"point"});

    // Only the hard fight leads up: whoever is among the first to reach a rank gets its reward.
    const int64_t had = tower["ranks"].AsLong();
    int64_t rank = 0, reached = had;
    if (hard && total > best) Contest::Add(server, HISCORE, total - best);
    for (Json step : Rewards(server, "firstArrivalRewardList").Items()) {
        const bool open = step["count"].AsLong() < step["max"].AsLong(), now = hard && total >= step["point"].AsLong();
        step.Set("rank", rank);
        if (now && rank >= had) {
            reached = rank + 1;
            if (open) Give(server, step, firsts, {"point", "rank"});
        }
        ladder.Add(Object({{"rank", rank},
                           {"point", step["point"]},
                           {"rewardStatus", rank < reached ? 1
                                            : open         ? 0
                                                           : 2}}));
        ++rank;
    }
    Set(tower, {{"ranks", reached}, {"before", 0}});
    Keep(server, tower);

    call.Set("scoreList", score);
    call.Set("bestScore", best), call.Set("totalScore", total), call.Set("difficulty", int64_t(hard));
    call.Set("firstArrivalInfo", Object({{"beforeRank", had},
                                         {"afterRank", reached},
                                         {"firstArrivalRankUpdateFlg", int64_t(reached > had)},
                                         {"firstArrivalRewardInfo", std::move(ladder)}}));
    call.Set("eventArrivalRewardList", std::move(arrivals));
    call.Set("eventFirstArrivalRewardList", std::move(firsts));
    TellStamina(server, call, tower);
    TellRanks(server, call);
}

void Recover(GameServer& server, Call& call) {
    Json tower = Tower(server);
    if (IsOver(server, tower)) return call.Refuse(eRefusal::FIGHTS_OVER, Call::EVENT_IS_OVER);
    const int64_t more = BuyStrength(server, call, MOST_POINTS, {342, 343, 344, 345}, "towerEventPointUseMagicStone");
    if (more == 0) return call.Forged();
    AddPoints(server, tower, more);
    Keep(server, tower);
    TellStamina(server, call, tower);
}
}  // namespace

void TowerRules(ServerRules& rules) {
    rules.OfEvents({"tower"});
    rules.Answer({{"/Tower/getTowerEventList", ShowTop},
                  {"/Tower/getTowerRankingRewardList", ShowRewards},
                  {"/Tower/recoveryTower", Recover},
                  {"/Quest/startTowerBattle", Start},
                  {"/Quest/endTowerBattle", End}});
    rules.After("/Quest/getQuestOpList", ShowEvent);
}
