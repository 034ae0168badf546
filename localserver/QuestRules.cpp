#include "localserver/QuestRules.h"

#include <algorithm>
#include <array>

#include "data/RewardKind.h"
#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/Bonds.h"
#include "localserver/FriendRules.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"
#include "localserver/QuestBook.h"
#include "localserver/QuestFinds.h"
#include "localserver/RankingRules.h"
#include "localserver/ServerRules.h"
#include "localserver/ShopRules.h"
#include "localserver/WarDay.h"

using namespace JsonValues;

namespace {
using Call = ServerCall;
constexpr int64_t COLLECTING = 2;  // the event that is no contest

// --- The map

// What a campaign adds to quests of one kind, or to those of events (0).
void TellCampaign(Call& call, const QuestBook& book, int64_t questType) {
    Json added = Json::MakeArray();
    for (auto& one : book["campaign"].Items())
        if (one["questType"].AsLong() == questType) added.Add(one);
    call.Set("qstRewAddList", std::move(added));
}

void ListFolders(GameServer& server, Call& call) {
    const int64_t kind = call.Number("questType");
    const QuestBook book(server);
    *call.reply = Json::MakeObject();
    book.ShowTree(*call.reply, kind);
    if (kind == QuestBook::STORY || kind == QuestBook::CHARA) TellCampaign(call, book, kind);
    if (call.Number("rsvUnitListFlg") == 1) call.Set("rsvUnitList", Helpers(server));
}

void ListEvents(GameServer& server, Call& call) {
    const QuestBook book(server);
    Json events = Json::MakeArray();
    for (auto& event : book["events"].Items()) {
        if (!server.HasPassed(event["startDt"]) || server.HasPassed(event["endDt"])) continue;
        Json record = Json::MakeObject(), folders = Json::MakeArray();
        for (size_t i = 0; i < event.Count(); ++i)
            if (event.Items()[i].GetKind() != Json::Array) record.Set(event.Key(i), event.Items()[i]);
        for (auto& folder : event["folders"].Items()) folders.Add(book.Folder(folder));
        record.Set("uQstFldList", std::move(folders));
        events.Add(std::move(record));
    }
    call.Set("eventList", std::move(events));
    TellCampaign(call, book, 0);
}

// A key (2) or stones (1) for a folder.
void UnlockFolder(GameServer& server, Call& call) {
    constexpr int32_t CHANGED = -21213;
    const int64_t id = call.Number("mFolderId");
    call.code = CHANGED;
    const QuestBook book(server);
    for (auto& kind : book["kinds"].Items())
        for (auto& part : kind["parts"].Items())
            for (auto& folder : part["folders"].Items()) {
                if (folder["mFolderId"].AsLong() != id || !folder["unlockFlg"]) continue;
                const Price price = call.Number("kind") == 2 ? Price::Items(folder["unlockItemId"].AsLong(),
                                                                            folder["unlockItemCount"].AsLong())
                                                             : Price{Price::STONE, folder["unlockCount"].AsLong()};
                if (price.cost < 1 || !price.Pay(server)) return call.Forged();
                call.code = 0;
                book.Open(id);
                Json tree = Json::MakeObject();
                book.ShowTree(tree, kind["questType"].AsLong());
                call.Set("uQstDffList", tree["uQstDffList"]);
                return;
            }
}

// --- A single quest

void GetQuest(GameServer& server, Call& call) {
    const QuestBook book(server);
    const QuestBook::Place place = book.Find(call.Number("userQuestId"));
    if (!place) return call.Refuse(eRefusal::QUEST_GONE);
    const Json record = book.Quest(place);
    for (size_t i = 0; i < call.reply->Count(); ++i)  // what this reply has of it
        if (auto& value = record[call.reply->Key(i)]) call.Set(std::string(call.reply->Key(i)), Json(value));
    for (const char* more : {"sallyKind", "sallyVal1", "mCharacterId", "level", "backImgId", "reserveUnitUseFlg"})
        if (auto& value = record[more]) call.Set(more, value);
    call.Set("rsvUnitList", Helpers(server));
}
void ReadQuest(GameServer& server, Call& call) {
    const QuestBook book(server);
    for (int64_t id : call.Numbers("userQuestId")) book.Note(id, {{"readStatus", 1}});
}

// What its chests hold, and without a chest what a campaign adds.
Json Finds(GameServer& server, const QuestBook& book, const QuestBook::Place& place) {
    Json finds = Json::MakeArray();
    if (!place.quest["waves"]) return finds;
    finds = QuestFinds::Of(server, place.folder, place.index, place.Level());
    for (auto& more : book["campaign"].Items())
        if (more["mQuestId"].AsLong() == place.quest["mQuestId"].AsLong())
            finds.Add(Belongings::Reward(more["kind"], more["value"], 1));
    return finds;
}

// The same thing from two finds is one gain.
Json Gains(const Json& finds) {
    struct Sum {
        int64_t count = 0, byPass = 0;
    };
    std::map<std::pair<int64_t, int64_t>, Sum> sums;
    const auto what = [](const Json& find) { return std::pair(find["kind"].AsLong(), find["value"].AsLong()); };
    for (auto& find : finds.Items()) {
        Sum& sum = sums[what(find)];
        sum.count += find["count"].AsLong(), sum.byPass |= find["vipFlg"].AsLong();
    }
    Json gains = Json::MakeArray();
    for (Json find : finds.Items())
        if (const Sum sum = std::exchange(sums[what(find)], {}); sum.count > 0) {
            Set(find, {{"count", sum.count}, {"vipFlg", sum.byPass}});
            gains.Add(std::move(find));
        }
    return gains;
}

bool IsUsedUp(const Json& quest) {
    const int64_t limit = quest["sallyLimit"].AsLong();
    return limit > 0 && quest["sallyCount"].AsLong() >= limit;
}

// The chosen corps and helper go.
void StartQuest(GameServer& server, Call& call) {
    constexpr int64_t HOLD_OUT = 2;
    const QuestBook book(server);
    const int64_t id = call.Number("userQuestId"), corps = call.Number("corpsNo"),
                  chosen = call.Number("reserveUnitUserId");
    const QuestBook::Place place = book.Find(id);
    if (!place || book.IsLocked(place)) return call.Refuse(eRefusal::QUEST_GONE);
    if (server.HasPassed(place.fightsUntil)) return call.Refuse(eRefusal::USED_UP);
    const Json record = book.Quest(place);
    const bool choosesHelper = !record["mCharacterId"] && record["reserveUnitUseFlg"].AsLong() != 1;
    const int64_t cost = record["cost"].AsLong();
    const Price price{record["sallyType"].AsLong() == 1 ? Price::ITEM : Price::STAMINA, cost,
                      record["sallyItemId"].AsLong()};
    if (IsUsedUp(record)) return call.Refuse(eRefusal::USED_UP);
    const int64_t named = call.Number("cost");  // none: a play script has begun the fight
    // A pass has begun or run out. A lesson may have begun since the map was fetched.
    if ((cost > 0 && named != 0 && named != cost) || !PayStake(server, price))
        return call.Refuse(eRefusal::COST_CHANGED);
    book.Note(id, {{"readStatus", 1}});

    if (place.quest["waves"]) {
        call.Set({{"cpuCorpsList", book.Waves(place)},
                  {"chestList", QuestFinds::Carriers(Finds(server, book, place), place.quest["waves"])}});
        // Also for who goes on after a defeat.
        if (const Json& goal = place.quest["goal"]; goal[0].AsLong() == HOLD_OUT) call.Set("limitTime", goal[1]);
    }
    call.Set({{"questName", record["questName"]}, {"folderName", place.folder["folderName"]}});
    if (place.fightsUntil) call.Set("endDt", place.fightsUntil);
    for (const char* goal : {"attainKind1", "attainVal1", "attainKind2", "attainVal2", "attainKind3", "attainVal3",
                             "attainFlg1", "attainFlg2", "attainFlg3"})
        call.Set(goal, record[goal]);
    const bool isWar = place.kind == QuestBook::PVE;  // others fight there
    const Json decks = isWar ? Json() : Belongings::Get(server, "corpsDataList");
    Json team = Json::MakeArray();
    for (auto& one : decks[0]["corpsList"].Items())
        if (one["corpsNo"].AsLong() == corps)
            for (int64_t i = 1; i <= 5; ++i) {
                const int64_t member = i < 5 ? one["ucharaId" + ToText(i)].AsLong() : 0;
                call.Set("userCharaId" + ToText(i), member);
                if (member > 0) team.Add(Object({{"userCharaId", member}}));
            }
    server.Keep("team", std::move(team));
    server.Keep("fightBegan", server.Now().ToText());
    Json along = Json::MakeArray(), helped;
    const Json helpers = Helpers(server);
    for (auto& unit : helpers.Items())
        if (choosesHelper && unit["userId"].AsLong() == chosen) {
            along.Add(unit["charaList"]);
            helped = Object({{"unitType", unit["unitType"]}, {"virtues", cost > 0 ? unit["rewardCount"].AsLong() : 0}});
        }
    server.Keep("helpedBy", std::move(helped));
    call.Set("reserveUnitData", std::move(along));
}

}  // namespace

bool IsTutorialOpen(GameServer& server, int64_t id) {
    const Json open = server.State()["tutorialList"];
    return std::ranges::any_of(open.Items(), [id](auto& entry) { return entry["tutorialId"].AsLong() == id; });
}

bool CloseTutorial(GameServer& server, int64_t id) {
    const bool open = IsTutorialOpen(server, id);
    Json rest = Json::MakeArray();
    for (auto& entry : server.State()["tutorialList"].Items())
        if (entry["tutorialId"].AsLong() != id) rest.Add(entry);
    server.Keep("tutorialList", std::move(rest));
    return open;
}

bool AskForReview(GameServer& server) {
    constexpr const char* ASKED = "reviewAsked";
    if (server.State()[ASKED]) return false;
    server.Keep(ASKED, 1);
    return true;
}

// A new level brings room for more stamina, and fills it. What had made room before stays.
void GrowPlayer(GameServer& server, int64_t experience) {
    Belongings::Add(server, "playerExpPoint", experience);
    const auto figure = [&](const char* name) { return Belongings::Figure(server, name); };
    const auto& levels = server.Table("m_user_lv_int");
    for (auto row : levels) {
        const auto before = levels.Find(figure("playerLevel"));
        if (row["LEVEL"] <= before["LEVEL"] || row["EXP"] > figure("playerExpPoint")) continue;
        Belongings::Add(server, "playerLevel", row["LEVEL"] - before["LEVEL"]);
        Belongings::Add(server, "questPointMax", row["STAMINA"] - before["STAMINA"]);
        Belongings::Add(server, "bpMax", row["COST"] - before["COST"]);
        Belongings::Add(server, "questPoint", figure("questPointMax"));
    }
}

namespace {

// Going on after a defeat: with a charm, if he has one.
void Continue(GameServer& server, Call& call) {
    constexpr int64_t CHARM = 2;
    const Price price = call.Number("continueKbn") == 1 ? Price::Items(CHARM)
                                                        : Price{Price::STONE, server.Setting("retryNeedMagicStone")};
    if (!AddToStake(server, price)) call.Forged();
}

// What a fight brings more than usual, in percent: by the signs of its folder, as help for beginners, by his guild's
// rank. Passes have signs of their own.
struct Boosts {
    int64_t experience = 0, finds = 0;
    Boosts(GameServer& server, const QuestBook::Place& place) {
        constexpr int64_t SIGN = 50, BEGINNER = 20;
        experience = SIGN * place.folder["playerExpUpFlg"].AsLong();
        finds = SIGN * place.folder["rewardCountUpFlg"].AsLong();
        const Json player = People::Find(server, server.UserId());
        if (!server.HasPassed(People::BeginnerUntil(server, player))) experience += BEGINNER, finds += BEGINNER;
        experience += WarDay::OfRank(server, GuildState::OwnGuild(server), WarDay::EXPERIENCE);
    }
};

// What a won quest brings, once each: the reward for the first time, that for all goals, and that of the chapter; and
// what opens then.
void Reward(GameServer& server, Call& call, const QuestBook& book, const QuestBook::Place& place, int64_t id) {
    const Json before = book.Quest(place);
    const bool first = before["clearCount"].AsLong() == 0;
    const bool chapterWasDone = book.IsDone(place.folder, place.difficulty);
    const auto only = [](const Json& record, const char* prefix, bool given) {
        Json list = Json::MakeArray();
        const std::string name = prefix;
        if (given && record[name + "Count"].AsLong() > 0)
            list.Add(Belongings::Reward(record[name + "Kind"], record[name + "Value"], record[name + "Count"]));
        return list;
    };
    const int64_t chapter = book.Chapter();
    book.Note(id, {{"clearCount", before["clearCount"].AsLong() + 1}, {"readStatus", 1}});
    Achievements::Count(server, "quest");
    if (place.kind == QuestBook::SUB) Achievements::Count(server, "subQuest");
    if (place.eventKind == Achievements::QUESTS) Achievements::Count(server, "assault");
    for (auto& goal : QuestBook::GOALS)
        if (before[goal.kind].AsLong() > 0 && call.Number(goal.flag, 0) == 1) book.Note(id, {{goal.flag, 1}});
    const Json after = book.Quest(place);
    const bool all = after["compFlg"].AsLong() == 1 && before["compFlg"].AsLong() == 0;
    call.Set("clearRewardList", only(after, "clReward", first));
    // A quest that is only a story has no goals.
    if (after["battleFlg"].AsLong() != 1) call.Set("compRewardList", only(after, "compReward", all));

    const bool chapterDone = !chapterWasDone && book.IsDone(place.folder, place.difficulty);
    Json achieved = Json::MakeArray(), opened = Json::MakeArray();
    if (chapterDone && place.folder["reward"])
        achieved.Add(place.folder["reward"]).Set("mFolderId", place.folder["mFolderId"]);
    if (chapterDone && place.nextFolder && place.kind == QuestBook::STORY)
        opened.Add(Object({{"questType", QuestBook::STORY}}));
    for (const Json kinds = book["kinds"]; auto& kind : kinds.Items())
        for (auto& part : kind["parts"].Items())
            for (auto& folder : part["folders"].Items())
                if (first && folder["_opensWith"].AsLong() == id)
                    opened.Add(Object({{"questType", kind["questType"]}}));
    if (const int64_t next = book.Chapter(); next > chapter) {
        Json areas = Json::MakeArray();
        const Json names = server.Sample("/rules/areas")["names"];
        areas.Add(Object({{"areaId", next}, {"areaName", names[static_cast<size_t>(next - 1)]}}));
        call.Set("areaUnlockList", std::move(areas));
        CloseTutorial(server, ARENA_OPENS);
    }
    call.Set({{"achieveRewardList", std::move(achieved)}, {"questTypeUnlockList", std::move(opened)}});
    for (const char* list : {"clearRewardList", "compRewardList", "achieveRewardList"})
        for (auto& reward : (*call.reply)[list].Items()) Belongings::AddReward(server, reward);
}

void EndQuest(GameServer& server, Call& call) {
    const QuestBook book(server);
    const int64_t id = call.Number("userQuestId");
    const QuestBook::Place place = book.Find(id);
    // A helper whom the player does not follow yet is offered to him.
    const Json helper = server.State()["helpedBy"];
    call.Set({{"reserveUnitStatus", int64_t(!helper || helper["unitType"].AsLong() != 0)},
              {"rsvUnitList", Helpers(server)}});  // for the next fight
    const bool won = call.Number("battleResult") == 0;
    if (won) EndStake(server);
    if (!won || !place) {
        for (const char* list :
             {"charaExpList", "clearRewardList", "compRewardList", "rewardList", "achieveRewardList"})
            call.Set(list, Json::MakeArray());
        return;
    }
    if (auto& team = server.State()["team"]) call.Set("charaExpList", team);
    call.Set("charaBondList", Bonds::GrowTeam(server, call));
    const bool wasDone = book.IsDone(place.folder, place.difficulty);
    Reward(server, call, book, place, id);
    if (place.kind == QuestBook::STORY && !wasDone && book.IsDone(place.folder, place.difficulty))
        call.Set("reviewRequestFlg", int64_t(AskForReview(server)));
    const Boosts boosts(server, place);
    const int64_t passFinds = VipPass::Effect(server, VipPass::QUEST_REWARD),
                  passExperience = VipPass::Effect(server, VipPass::EXP);
    Dice dice("finds " + ToText(id) + " " + ToText(book.Clears(id)));
    Json finds = Json::MakeArray();
    for (const Json chests = Finds(server, book, place); auto& find : chests.Items()) {
        const int64_t count = find["count"].AsLong(), byPass = dice.More(count, passFinds) - count;
        Set(finds.Add(find), {{"count", dice.More(count, boosts.finds) + byPass}, {"vipFlg", int64_t(byPass > 0)}});
    }
    if (const int64_t virtues = helper["virtues"].AsLong(); virtues > 0)
        finds.Add(Belongings::Reward(eRewardKind::TOKU, 0, virtues));
    call.Set("rewardList", Gains(finds));
    const int64_t funds = book.Quest(place)["acquireFunds"].AsLong();
    call.Set("acquireFunds", funds);
    if (place.eventKind > 0 && place.eventKind != COLLECTING &&
        server.State()["fightBegan"].AsText() <= place.fightsUntil.AsText())
        call.Set("eventArrivalRewardList",
                 Contest::Earn(server, "event " + ToText(place.eventKind), 50 * place.Tickets() + 10 * place.Level()));
    call.Set("playerExp", (40 + 10 * place.Level()) * (100 + boosts.experience + passExperience) / 100);
    for (auto [flag, percent] : {std::pair{"playerExpUpFlg", boosts.experience},
                                 {"rewardCountUpFlg", boosts.finds},
                                 {"vipPlayerExpUpFlg", passExperience},
                                 {"vipRewardCountUpFlg", passFinds},
                                 {"vipBondPointUpFlg", VipPass::Effect(server, VipPass::BONDS)}})
        call.Set(flag, int64_t(percent > 0));
    Belongings::Add(server, "funds", funds);
    GrowPlayer(server, (*call.reply)["playerExp"].AsLong());
    call.Set("rsvUnitList", Helpers(server));  // at a new level others come along
    for (auto& reward : (*call.reply)["rewardList"].Items()) Belongings::AddReward(server, reward);

    QuestBook::Place next = place;
    next.quest = place.folder["quests"][place.index + 1];
    if (!next || next.quest["battleFlg"].AsLong() == 1 || book.IsLocked(next)) return;
    const Json record = book.Quest(next);
    // Beside the next one the game offers this one again.
    if (IsUsedUp(record) || IsUsedUp(book.Quest(place))) return;
    call.Set({{"userQuestNextId", record["userQuestId"]},
              {"questNextName", record["questName"]},
              {"nextSallyType", record["sallyType"]},
              {"nextSallyItemId", record["sallyItemId"]},
              {"nextCost", record["cost"]},
              {"nextBattleFlg", 0}});
}

// A quest that is only a story.
void ClearQuest(GameServer& server, Call& call) {
    WinStory(server, call);
    if (call.code != 0) return;
    const QuestBook book(server);
    book.ShowTree(*call.reply, book.Find(call.Number("userQuestId")).kind);
    call.Set("rsvUnitList", Helpers(server));
}

void ListRewards(GameServer& server, Call& call) {
    const QuestBook book(server);
    const QuestBook::Place place = book.Find(call.Number("userQuestId"));
    const Json finds = Gains(Finds(server, book, place));
    Json list = Json::MakeArray();
    for (auto& find : finds.Items())
        list.Add(Object({{"kind", find["kind"]}, {"value", find["value"]}, {"addFlg", find["chestKind"] ? 0 : 1}}));
    call.Set("questRewardList", place.quest["drops"] ? place.quest["drops"] : std::move(list));
}

// Where materials are found, as far as the story has come.
void ListPlaces(GameServer& server, Call& call) {
    const QuestBook book(server);
    ItemPlaces places;
    for (auto& kind : book["kinds"].Items()) {
        bool reached = kind["questType"].AsLong() != QuestBook::CHARA && kind["questType"].AsLong() != QuestBook::PVE;
        for (auto& part : kind["parts"].Items())
            for (auto& folder : part["folders"].Items()) {
                if (!reached) break;
                for (auto& quest : folder["quests"].Items()) {
                    if (server.HasPassed(quest["endDt"])) continue;
                    const Json finds = Finds(server, book, book.Find(quest["userQuestId"].AsLong()));
                    for (auto& find : finds.Items())
                        if (find["kind"].AsLong() == eRewardKind::ITEM)
                            places.Add(find["value"].AsLong(), folder["folderName"], quest["questName"]);
                }
                reached = kind["chapters"].AsLong() != 1 || book.IsDone(folder);
            }
    }
    call.Set("itemDtlList", places.List());
}
}  // namespace

void WinStory(GameServer& server, ServerCall& call) {
    const QuestBook book(server);
    const QuestBook::Place place = book.Find(call.Number("userQuestId"));
    if (!place || place.quest["battleFlg"].AsLong() != 1) return call.Forged();
    Reward(server, call, book, place, call.Number("userQuestId"));
}

// The game asks for all lists when a fight goes on from the title: whoever gives up after that has paid.
static void Resume(GameServer& server, ServerCall& call) {
    if (call.Number("eventCharaListFlg") == 1) ResumeStake(server);
}

// The home screen's signs: some quests, or an event that its icon leads to, bring more.
static void TellBoosts(GameServer& server, ServerCall& call) {
    const QuestBook book(server);
    const auto bringMore = [](const Json& folders) {
        return std::ranges::any_of(folders.Items(), [](auto& folder) {
            return folder["playerExpUpFlg"].AsLong() == 1 || folder["rewardCountUpFlg"].AsLong() == 1;
        });
    };
    for (auto& kind : book["kinds"].Items())
        for (auto& part : kind["parts"].Items())
            if (bringMore(part["folders"])) call.Set("boostQuestFlg", 1);
    for (auto& event : book["eventScreens"].Items())
        if (!server.HasPassed(event["eventEndDt"]) && bringMore(event["folders"]))
            call.Set(event["eventKind"].AsLong() == COLLECTING ? "boostEventFlg" : "boostAdvanceEventFlg", 1);
}

void QuestRules(ServerRules& rules) {
    rules.OfEvents({"eventQuests"});
    rules.Answer({{"/Quest/getQuestFolderList", ListFolders},
                  {"/Quest/getEventList", ListEvents},
                  {"/Quest/unlockQuestLimit", UnlockFolder},
                  {"/Quest/getQuest", GetQuest},
                  {"/Quest/getQuestReward", ListRewards},
                  {"/Quest/readQuest", ReadQuest},
                  {"/Quest/startQuestBattle", StartQuest},
                  {"/Quest/continueQuest", Continue},
                  {"/Quest/endQuestBattle", EndQuest},
                  {"/Quest/clearQuest", ClearQuest},
                  {"/UserItem/getItemDtlList", ListPlaces}});
    rules.After("/Common/getCommonList", Resume);
    rules.After("/Home/getHomeList", TellBoosts);
    rules.After("/Home/getHomeList", [](auto& server, auto&) { ReturnStake(server); });
}
