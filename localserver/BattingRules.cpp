#include <algorithm>

#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/ServerRules.h"

// The batting centre. Its courses stand in content/server/rules/batting.json; which of them the player has played and
// cleared, and the one he has paid for, in State()["batting"].
namespace {
using Call = ServerCall;

Json Book(GameServer& server) { return server.Sample("/rules/batting"); }
Json Kept(GameServer& server) { return server.State()["batting"] ? server.State()["batting"] : Json::MakeObject(); }
void Keep(GameServer& server, Json kept) { server.Keep("batting", std::move(kept)); }
Json Noted(const Json& kept, const Json& course) {
    const Json& noted = kept[ToText(course["battingId"].AsLong())];
    return noted ? noted : Json::MakeObject();
}

// Each course opens when the one before has been cleared; the first game of each is free.
Json Courses(GameServer& server) {
    const Json book = Book(server), kept = Kept(server);
    Json courses = Json::MakeArray();
    bool open = true;
    for (Json course : book["courses"].Items()) {
        const Json noted = Noted(kept, course);
        course.Set("lockFlg", int64_t(!open));
        course.Set("firstFlg", int64_t(!noted["played"]));
        open = open && noted["cleared"];
        courses.Add(std::move(course));
    }
    return courses;
}
Json Event(GameServer& server) {
    Json event = Book(server)["event"], events = Json::MakeArray();
    if (event["endDt"].AsText() <= server.Now().ToText()) return events;
    event.Set("battingInfoList", Courses(server));
    event.Set("firstTransitionFlg", int64_t(!Kept(server)["seen"]));
    Achievements::Tell(server, event, Achievements::LEVEL_UP);  // the batting centre's button leads to that list
    events.Add(std::move(event));
    return events;
}
Json Course(GameServer& server, int64_t id) {
    const Json courses = Courses(server);
    for (auto& course : courses.Items())
        if (course["battingId"].AsLong() == id) return course;
    return {};
}

void Info(GameServer& server, Call& call) {
    Json kept = Kept(server);
    call.Set({{"battingList", Event(server)}, {"bannerList", Book(server)["banners"]}});
    kept.Set("seen", 1);
    Keep(server, std::move(kept));
}

void Start(GameServer& server, Call& call) {
    if (Event(server).Count() == 0) return call.Refuse(eRefusal::BATTING_OVER);
    const Json course = Course(server, call.Number("battingId"));
    if (!course) return call.Forged();
    if (course["lockFlg"].AsLong() != 0) return call.Refuse(eRefusal::BATTING_OVER);  // it was open in the event before
    if (course["firstFlg"].AsLong() == 0) {
        const auto pays = [&](const char* item, const char* count) {
            const int64_t id = course[item].AsLong();
            return id > 0 && PayStake(server, Price::Items(id, course[count].AsLong()));
        };
        if (!pays("useItemId", "useCount") && !pays("useItemId2", "useCount2")) return call.Forged();
    }
    Json kept = Kept(server);
    kept.Set("started", course["battingId"]);
    Keep(server, std::move(kept));
}

// A game that was begun in time counts, also when the event has ended meanwhile.
void End(GameServer& server, Call& call) {
    constexpr int64_t MOST = 60;  // home runs that ten balls can bring
    Json kept = Kept(server);
    const Json course = Course(server, call.Number("battingId"));
    const int64_t homeRuns = call.Number("hrNum"), twoBreaks = call.Number("twoBreak");
    if (!course || kept["started"].AsLong() != course["battingId"].AsLong() || homeRuns < 0 || homeRuns > MOST ||
        twoBreaks < 0 || twoBreaks > 10)
        return call.Forged();
    kept.Set("started", 0);
    EndStake(server);
    Json noted = Noted(kept, course), rewards = Json::MakeArray();
    const int64_t points = homeRuns * course["hrPoint"].AsLong(), more = twoBreaks * course["twoBreakPoint"].AsLong();
    const bool cleared = homeRuns >= course["clearHrNum"].AsLong();
    for (auto& reward : course[cleared && !noted["cleared"] ? "clearRewardList" : "notClearRewardList"].Items()) {
        Belongings::AddReward(server, reward);
        rewards.Add(reward);
    }
    noted.Set("played", 1);
    if (cleared) noted.Set("cleared", 1);
    kept.Set(ToText(course["battingId"].AsLong()), std::move(noted));
    Keep(server, std::move(kept));
    Belongings::AddItems(server, course["getItemId"].AsLong(), points + more);
    Achievements::Count(server, "batting");
    call.Set("getItemId", course["getItemId"]);
    call.Set("hrNumPoint", points), call.Set("twoBreakPoint", more);
    call.Set("rewardList", std::move(rewards)), call.Set("battingList", Event(server));
}
}  // namespace

void BattingRules(ServerRules& rules) {
    rules.OfEvents({"batting"});
    rules.Answer({{"/Batting/getBattingInfo", Info}, {"/Batting/startBatting", Start}, {"/Batting/endBatting", End}});
}
