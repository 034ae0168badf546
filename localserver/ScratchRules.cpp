#include <algorithm>
#include <map>

#include "data/RewardKind.h"
#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/Moves.h"
#include "localserver/RankingRules.h"
#include "localserver/ServerRules.h"

// The cards of the scratch event. What they cost and bring stands in content/server/rules/scratch.json; how many have
// been drawn, in State()["scratch"]. Their points and those of the event's fights are the same.
namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr int64_t KIND = 3, LOST = 7, MOST = 100;
constexpr const char* CONTEST = "event 3";
enum ePicture : int64_t { HIT = 1, CONTINUE, STOP };
constexpr int32_t ENDED = -21216;

Json Book(GameServer& server) { return server.Sample("/rules/scratch"); }
Json Kept(GameServer& server) { return server.State()["scratch"] ? server.State()["scratch"] : Json::MakeObject(); }
void Keep(GameServer& server, Json kept) { server.Keep("scratch", std::move(kept)); }

// What so many points bring, as this event's record has it.
Json Arrivals(GameServer& server) {
    Json arrivals = Json::MakeArray();
    for (const Json steps = server.Sample("/rules/contests")["arrivalRewardList"]; auto& step : steps.Items()) {
        arrivals.Add(Object({{"point", step["point"]}, {"scratchRewardList", step["rewardList"]}}));
    }
    return arrivals;
}

void List(GameServer& server, Call& call) {
    if (call.Number("eventKind") != KIND) return;
    const Json book = Book(server);
    Json kept = Kept(server), events = Json::MakeArray();
    for (Json event : (*call.reply)["userQuestOpList"].Items()) {
        event.Set("scratchPoint", Contest::Points(server, CONTEST));
        event.Set("scratchArrivalList", Arrivals(server));
        for (const char* list : {"scratchGradeList", "scratchPictureList"}) event.Set(list, book[list]);
        if (kept["chanceEnd"].AsText() > server.Now().ToText())
            event.Set("chanceFlg", 1), event.Set("chanceEndDt", kept["chanceEnd"]);
        events.Add(std::move(event));
    }
    call.Set("userQuestOpList", std::move(events));
    if (kept["welcome"] || server.HasPassed(book["eventEndDt"])) return;  // nobody draws any more
    for (auto& gift : book["welcome"].Items()) Belongings::AddReward(server, gift);
    kept.Set("welcome", 1);
    Keep(server, std::move(kept));
}

std::vector<Json> Lines(const Json& book, int64_t ticket, int64_t grade) {
    std::vector<Json> lines;
    for (auto& line : book["scratchGradeList"].Items())
        if (line["ticketKind"].AsLong() == ticket && line["grade"].AsLong() == grade) lines.push_back(line);
    return lines;
}

int64_t Grade(const Json& chances, Dice& dice) {
    int64_t rolled = dice.Roll(1, 100);
    for (size_t i = 0; i < chances.Count(); ++i)
        if ((rolled -= chances[i].AsLong()) <= 0) return static_cast<int64_t>(i) + 1;
    return LOST;
}

void Shuffle(std::vector<int64_t>& list, Dice& dice) {
    for (size_t i = list.size(); i > 1; --i)
        std::swap(list[i - 1], list[static_cast<size_t>(dice.Roll(static_cast<int64_t>(i)))]);
}

// The winning picture as often as it takes, every other one less often; then the one that ends the card, and what would
// have come.
Json Pictures(const Json& card, const Json& all, const std::vector<Json>& won, Dice& dice) {
    const int64_t boxes = card["boxes"].AsLong(), needed = card["needed"].AsLong(),
                  winner = won.empty() ? 0 : won[0]["imageId"].AsLong();
    std::vector<int64_t> open(static_cast<size_t>(winner ? needed : 0), winner), rest;
    for (auto& image : all.Items())
        if (image.AsLong() != winner)
            for (int64_t i = 1; i < needed; ++i) rest.push_back(image.AsLong());
    Shuffle(rest, dice);
    const int64_t fill = dice.Roll(winner ? 0 : 1, boxes - 1 - static_cast<int64_t>(open.size()));
    for (int64_t i = 0; i < fill; ++i) open.push_back(rest.back()), rest.pop_back();
    Shuffle(open, dice);
    Json pictures = Json::MakeArray();
    const auto add = [&](int64_t kind, int64_t image) {
        pictures.Add(Object({{"pictureKind", kind}, {"imageId", ToText(image)}}));
    };
    for (int64_t image : open) add(HIT, image);
    add(STOP, card["stop"].AsLong());
    while (static_cast<int64_t>(pictures.Count()) < boxes) add(HIT, rest.back()), rest.pop_back();
    return pictures;
}

Json Reward(const Json& from, int64_t count) {
    Json reward = Json::MakeObject();
    for (const char* key : {"kind", "value"}) reward.Set(key, from[key]);
    for (const char* key : {"levelMax", "level", "awaken", "transcends"}) reward.Set(key, 0);
    reward.Set("count", count);
    return reward;
}

void Draw(GameServer& server, Call& call) {
    const Json book = Book(server);
    const int64_t ticket = call.Number("kind"), count = call.Number("count");
    const Json& card = book["cards"][ToText(ticket)];
    if (server.HasPassed(book["eventEndDt"])) return call.Refuse(ENDED, Call::EVENT_IS_OVER);
    if (!card || count < 1 || count > MOST ||
        !Price::Items(card["item"].AsLong(), count * card["count"].AsLong()).Pay(server))
        return call.Forged();
    Achievements::Count(server, "scratch", count);

    Json kept = Kept(server);
    std::map<int64_t, int64_t> grades;
    std::map<std::pair<int64_t, int64_t>, Json> rewards;
    int64_t best = LOST, points = 0, more = 0;  // some pictures bring more
    for (int64_t i = 0; i < count; ++i) {
        kept.Set("draws", kept["draws"].AsLong() + 1);
        Dice dice = EventDice(server, "card" + ToText(kept["draws"].AsLong()));
        const int64_t grade = Grade(card["chances"], dice);
        ++grades[grade], best = std::min(best, grade);
        const auto lines = Lines(book, ticket, grade);
        for (auto& picture : book["scratchPictureList"].Items())
            if (!lines.empty() && lines[0]["imageId"].AsLong() == picture["imageId"].AsLong())
                more += picture["point"].AsLong();
        for (auto& line : lines) {
            points += line["point"].AsLong();
            if (line["kind"].AsLong() < 1) continue;
            Json& reward = rewards[{line["kind"].AsLong(), line["value"].AsLong()}];
            reward = Reward(line, reward["count"].AsLong() + line["count"].AsLong());
        }
        if (grade == LOST) points += book["consolation"].AsLong();
    }
    Dice dice = EventDice(server, "pictures" + ToText(kept["draws"].AsLong()));
    call.Set("grade", best), call.Set("outFlg", int64_t(best == LOST));
    call.Set("pictureList", Pictures(card, book["pictures"], Lines(book, ticket, best), dice));

    Json pointItem = Json::MakeObject();
    pointItem.Set("kind", eRewardKind::ITEM), pointItem.Set("value", book["pointItem"]);
    Json list = Json::MakeArray(), lottery = Json::MakeArray();
    for (auto& [what, reward] : rewards) list.Add(reward);
    list.Add(Reward(pointItem, points));
    for (auto& reward : list.Items()) Belongings::AddReward(server, reward);
    Belongings::AddItems(server, book["pointItem"].AsLong(), more);
    for (auto [grade, number] : grades) {
        lottery.Add(Object({{"grade", grade}, {"count", ToText(number)}}));
    }
    const bool chance = dice.Percent(book["chance"].AsLong());
    if (chance) kept.Set("chanceEnd", server.Now().Date().AddDays(1).ToText());
    call.Set("chanceFlg", int64_t(chance)), call.Set("addScratchPoint", more);
    call.Set("rewardList", std::move(list)), call.Set("lotteryList", std::move(lottery));
    call.Set("arrivalRewardList", Contest::Earn(server, CONTEST, points + more));
    Keep(server, std::move(kept));
}
}  // namespace

void ScratchRules(ServerRules& rules) {
    rules.OfEvents({"scratch"});
    rules.Answer({{"/Quest/drawQuestScratch", Draw}});
    rules.After("/Quest/getQuestOpList", List);
}
