#include <algorithm>

#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/Favourites.h"
#include "localserver/QuestBook.h"
#include "localserver/QuestRules.h"
#include "localserver/ServerRules.h"

// The events whose fights are on screens of their own: "eventScreens" in the book of quests. What the player has seen
// of each is State()["events"], by its number.
namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr int64_t SEEN = 1, UNSEEN = 2;

Json Kept(GameServer& server, const Json& event) { return server.State()["events"][ToText(event["eventId"].AsLong())]; }
void Keep(GameServer& server, const Json& event, const char* what, int64_t value) {
    server.Change("events", ToText(event["eventId"].AsLong()), {{what, value}});
}

// Locked quests are open to nobody, also not to those who have a key.
Json Folder(GameServer& server, const Json& folder) {
    Json record = QuestBook(server).Folder(folder), quests = Json::MakeArray();
    for (Json quest : record["uQstList"].Items()) {
        if (quest["sallyFlg"].AsLong() == 0) quest.Set("unlockFlg", 0);
        quests.Add(std::move(quest));
    }
    record.Set("uQstList", std::move(quests));
    return record;
}

// A story plays by itself the first time.
int64_t Story(GameServer& server, const Json& event, const char* flag, bool earned) {
    if (!earned) return 0;
    if (Kept(server, event)[flag].AsLong() == SEEN) return SEEN;
    Keep(server, event, flag, SEEN);
    return UNSEEN;
}

// Later kinds have no missions.
void TellMissions(GameServer& server, Json& event, int64_t kind) {
    if (kind <= Achievements::SCOUT_ARENA) Achievements::Tell(server, event, static_cast<Achievements::eEvent>(kind));
}

void ListEvents(GameServer& server, Call& call) {
    constexpr int64_t CURRENT = 99;
    const int64_t kind = call.Number("eventKind");
    Json events = Json::MakeArray(), dates = Json::MakeArray();
    for (auto& event : (*call.reply)["userQuestOpList"].Items()) {
        if (event["eventKind"].AsLong() != kind && kind != CURRENT) continue;
        if (server.HasPassed(event["endDt"])) {
            if (kind != CURRENT) return call.Refuse(eRefusal::EVENT_GONE);
            continue;
        }
        TellMissions(server, events.Add(event), event["eventKind"].AsLong());
    }
    const Json all = QuestBook(server)["eventScreens"];
    for (auto& event : all.Items()) {
        if (event["eventKind"].AsLong() != kind) continue;
        if (server.HasPassed(event["endDt"])) return call.Refuse(eRefusal::EVENT_GONE);
        Json record = Json::MakeObject(), folders = Json::MakeArray();
        for (size_t i = 0; i < event.Count(); ++i)
            if (event.Items()[i].GetKind() != Json::Array && event.Key(i) != "days")
                record.Set(event.Key(i), event.Items()[i]);
        const DateTime start = server.ToldRound().Date();
        const int64_t passed = (server.Now() - start).Days(),
                      head = event["days"].AsLong();  // as many are open on the first one
        bool done = true;
        std::vector<Json> open;
        for (size_t i = 0; i < event["folders"].Count(); ++i) {
            const Json& folder = event["folders"][i];
            done &= QuestBook(server).IsDone(folder);
            if (head == 0 || static_cast<int64_t>(i) < head + passed) open.push_back(Folder(server, folder));
            if (head == 0) continue;
            dates.Add(
                Object({{"folderId", folder["mFolderId"]},
                        {"startDt", start.AddDays(static_cast<double>(static_cast<int64_t>(i) - head + 1)).ToText()}}));
        }
        for (size_t i = open.size(); i-- > 0;) folders.Add(std::move(open[i]));  // the newest day first
        record.Set("uQstFldList", std::move(folders));
        record.Set("prologueFlg", Story(server, event, "prologue", true));
        record.Set("epilogueFlg", Story(server, event, "epilogue", done));
        TellMissions(server, record, kind);
        events.Add(std::move(record));
    }
    call.Set({{"userQuestOpList", std::move(events)}, {"questFolderDateList", std::move(dates)}});
}

bool IsOf(const Json& event, int64_t folder) {
    return std::ranges::any_of(event["folders"].Items(),
                               [&](auto& one) { return one["mFolderId"].AsLong() == folder; });
}

// Only the quests of these events; others have rules of their own.
void ClearStory(GameServer& server, Call& call) {
    const Json events = QuestBook(server)["eventScreens"];
    const int64_t folder = QuestBook(server).Find(call.Number("userQuestId")).folder["mFolderId"].AsLong();
    if (std::ranges::any_of(events.Items(), [&](auto& event) { return IsOf(event, folder); })) WinStory(server, call);
}

void UnlockQuest(GameServer& server, Call& call) {
    const QuestBook book(server);
    const int64_t id = call.Number("userQuestId"), key = book.Find(id).quest["unlockItemId"].AsLong();
    if (!Price::Items(key).Pay(server)) return call.Forged();
    book.Note(id, {{"unlocked", 1}});
}

// An event's fights bring its prizes; what they cost is found in all others.
struct Prize {
    Json reward;  // count 0: chests hold it, and favourites bring more
    int64_t event;
    bool own;
};
std::vector<Prize> Prizes(GameServer& server, const QuestBook::Place& place, const std::string& at) {
    constexpr int64_t FIRST_EVENT = 100;
    std::vector<Prize> prizes;
    const QuestBook book(server);
    for (const char* events : {"eventScreens", "events"})
        for (auto& event : book[events].Items()) {
            if (event["eventEndDt"].AsText() < at) continue;
            const bool own = IsOf(event, place.folder["mFolderId"].AsLong());
            for (auto& reward : event[own ? "prizes" : "found"].Items())
                prizes.push_back({reward, FIRST_EVENT + event["eventKind"].AsLong(), own});
        }
    return prizes;
}

void ListPrizes(GameServer& server, Call& call) {
    const QuestBook::Place place = QuestBook(server).Find(call.Number("userQuestId"));
    if (!place.quest["waves"]) return;
    Json list = (*call.reply)["questRewardList"];
    for (auto& [reward, event, own] : Prizes(server, place, server.Now().ToText()))
        if (reward["count"].AsLong() > 0)
            list.Add(Object({{"kind", reward["kind"]}, {"value", reward["value"]}, {"addFlg", 0}}));
    call.Set("questRewardList", std::move(list));
}
void RewardFight(GameServer& server, Call& call) {
    if (call.Number("battleResult") != 0) return;
    const QuestBook::Place place = QuestBook(server).Find(call.Number("userQuestId"));
    Json list = (*call.reply)["rewardList"] ? (*call.reply)["rewardList"] : Json::MakeArray();
    // He may have begun before an event's end.
    for (auto& [reward, event, own] : Prizes(server, place, server.State()["fightBegan"].AsText())) {
        const int64_t count = reward["count"].AsLong() * (own ? place.Tickets() : 1);
        const Favourites more = Favourites::OfTeam(server, event, *call.reply);
        const int64_t added = !own ? more.second : event == Favourites::SCRATCH ? count * more.first / 100 : more.first;
        reward.Set("count", count);
        if (count > 0) Belongings::AddReward(server, list.Add(reward));
        if (added < 1) continue;
        reward.Set("count", added), reward.Set("eventCharaFlg", 1);  // told apart
        Belongings::AddReward(server, list.Add(reward));
    }
    call.Set("rewardList", std::move(list));
}
}  // namespace

void EventRules(ServerRules& rules) {
    rules.OfEvents({"events"});
    rules.Answer({{"/Quest/clearQuestOp", ClearStory}, {"/Quest/unlockQuestItem", UnlockQuest}});
    rules.After("/Quest/getQuestOpList", ListEvents);
    rules.After("/Quest/getQuestReward", ListPrizes);
    rules.After("/Quest/endQuestBattle", RewardFight);
}
