#include "localserver/RaidRules.h"

#include <algorithm>
#include <set>

#include "data/RewardKind.h"
#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/Favourites.h"
#include "localserver/FriendRules.h"
#include "localserver/JsonValues.h"
#include "localserver/Moves.h"
#include "localserver/PresentRules.h"
#include "localserver/QuestBook.h"
#include "localserver/RankingRules.h"

using namespace JsonValues;

// The raid's event is content/server/rules/raid.json. What the player has of it lies in State()["raid"]: `bosses` that
// can be fought, his own first, with all `blows` against them; `history` of those that have fallen or got away; his
// `bossLevel`, strength (`bp` at `bpAt`) and which stories he has seen; in the chat he has `seen` who calls for help
// with a boss below that number. Each round of events has a raid of its own.
namespace {
using Call = ServerCall;
constexpr int32_t NOT_YET = -22014;
constexpr int64_t SSR = 3, HOUR = 3600, MOST_STRENGTH = 100;
enum eReward { DISCOVERER = 1, RESCUER, PARTICIPANT, FINAL_BLOW, BOB_TICKET, SLAYER };

constexpr const char *HAS_FLED = "この相手は、もういません。\n一覧を新しくしてください。",
                     *ENDED = "討伐の期間は終わりました。";

Json Event(GameServer& server) { return server.Sample("/rules/raid"); }
Json Raid(GameServer& server) {
    const Json& raid = server.State()["raid"];
    return raid ? raid
                : Object({{"bossLevel", 1},
                          {"bp", MOST_STRENGTH},
                          {"bosses", Json::MakeArray()},
                          {"history", Json::MakeArray()},
                          {"nextId", 1}});
}
void Keep(GameServer& server, Json raid) { server.Keep("raid", std::move(raid)); }
DateTime Time(const Json& text) { return DateTime::Parse(text.AsText()).value_or(DateTime()); }
// Fights end some days before the event goes; until then the player can look at what he has won.
bool IsOver(GameServer& server, const char* end = "eventEndDt") {
    return server.HasPassed(Event(server)["event"][end]);
}
bool IsBeaten(const Json& boss) { return boss["bossDamage"].AsLong() >= boss["bossHp"].AsLong(); }
bool IsOwn(GameServer& server, const Json& boss) { return boss["findUserId"].AsLong() == server.UserId(); }
bool IsHis(GameServer& server, const Json& boss) { return IsOwn(server, boss) || boss["entryFlg"].AsLong() > 0; }
Json Changed(const Json& list, const std::function<bool(Json& entry)>& stays) {
    Json changed = Json::MakeArray();
    for (Json entry : list.Items())
        if (stays(entry)) changed.Add(std::move(entry));
    return changed;
}

// --- Strength: a point every few minutes

int64_t Interval(GameServer& server) { return server.Setting("raidPointRecoverySec"); }
Refill Strength(GameServer& server, const Json& raid) {
    return {MOST_STRENGTH, Interval(server), raid["bp"].AsLong(), Time(raid["bpAt"])};
}
void AddStrength(GameServer& server, Json& raid, int64_t more) {
    Refill strength = Strength(server, raid);
    strength.Add(server.Now(), more);
    Set(raid, {{"bp", strength.had}, {"bpAt", strength.at.ToText()}});
}
void GiveBack(GameServer& server, Json& raid) {
    const int64_t before = Returned(server, raid["before"]), entered = raid["before"]["entered"].AsLong();
    AddStrength(server, raid, Strength(server, raid).Owed(server.Now(), before));
    raid.Set("before", 0);
    if (before == 0) return;
    raid.Set("bosses", Changed(raid["bosses"], [entered](Json& boss) {  // nor does it bring anything when others win
                 if (boss["userRaidDtlId"].AsLong() == entered) boss.Set("entryFlg", 0);
                 return true;
             }));
}

// --- Bosses

Json NewBoss(GameServer& server, Json& raid, const Json& finder, int64_t level, Dice& dice) {
    const Json kind = dice.Pick(Event(server)["bosses"]);
    const int64_t id = raid["nextId"].AsLong();
    raid.Set("nextId", id + 1);
    return Object({{"userRaidDtlId", id},
                   {"findUserId", finder["userId"]},
                   {"findUserName", finder["userName"]},
                   {"questName", kind["questName"]},
                   {"questEndDt", server.Now().AddSeconds(HOUR).ToText()},
                   {"rarity", SSR},
                   {"bossLevel", level},
                   {"backImageId", kind["backImageId"]},
                   {"imageId", kind["imageId"]},
                   {"bossHp", 30000 + 9000 * level},
                   {"bossDamage", 0},
                   {"rescueType", 0},
                   {"findType", 0},
                   {"entryFlg", 0},
                   {"damage", 0},
                   {"blows", Json::MakeArray()}});
}
void Strike(Json& boss, int64_t userId, int64_t damage, DateTime at) {
    const int64_t rest = boss["bossHp"].AsLong() - boss["bossDamage"].AsLong();
    damage = std::min(damage, rest);
    Json blows = boss["blows"];
    blows.Add(Object({{"userId", userId}, {"damage", damage}, {"exeDt", at.ToText()}}));
    Set(boss, {{"blows", std::move(blows)}, {"bossDamage", boss["bossDamage"].AsLong() + damage}});
    if (IsBeaten(boss)) boss.Set("beatDt", at.ToText());
}

std::set<int64_t> Fighters(const Json& boss) {
    std::set<int64_t> fighters;
    for (auto& blow : boss["blows"].Items()) fighters.insert(blow["userId"].AsLong());
    return fighters;
}

Json Take(GameServer& server, Json& raid, Json boss, bool asPresents = false);

// Others find bosses, too, and ask for help; and they help where they have been asked.
Json PassTime(GameServer& server) {
    Json raid = Raid(server);
    const auto people = People::All(server);
    const auto anybody = [&](Dice& dice) -> const Json& {
        return people[static_cast<size_t>(dice.Roll(static_cast<int64_t>(people.size())))];
    };
    const auto ask = [&](Dice& dice) {
        Json boss = NewBoss(server, raid, anybody(dice), dice.Roll(3, 30), dice);
        boss.Set("rescueType", 1);
        Strike(boss, boss["findUserId"].AsLong(), boss["bossHp"].AsLong() * dice.Roll(5, 30) / 100, server.Now());
        Json bosses = raid["bosses"];
        bosses.Add(std::move(boss));
        raid.Set("bosses", std::move(bosses));
    };
    CatchUp(server, "raid", 120, [&](Dice& dice, DateTime at) {
        raid.Set("bosses", Changed(raid["bosses"], [&](Json& boss) {
                     if (IsBeaten(boss)) return IsHis(server, boss);  // the others make room for those who ask next
                     const bool helped = boss["rescueType"].AsLong() > 0 && at < Time(boss["questEndDt"]);
                     if (!helped || !dice.Percent(IsOwn(server, boss) ? 85 : 60)) return true;
                     const Json& helper = anybody(dice);
                     Strike(boss, helper["userId"].AsLong(), boss["bossHp"].AsLong() * dice.Roll(4, 14) / 100, at);
                     return true;
                 }));
        if (raid["bosses"].Count() < 4 && dice.Percent(12)) ask(dice);
    });
    // Who got away from the player is only told of; what has fallen waits until he has looked at it, if it is his.
    Json history = raid["history"];
    raid.Set("bosses", Changed(raid["bosses"], [&](Json& boss) {
                 const bool over = server.Now() > Time(boss["questEndDt"]);
                 const bool fought = boss["entryFlg"].AsLong() > 0;
                 if (IsBeaten(boss) ? IsHis(server, boss) : !over) return true;
                 if (fought) history.Add(boss);
                 return false;
             }));
    raid.Set("history", std::move(history));
    if (!raid["began"]) {  // they wait for him: what time has passed changes nothing here
        raid.Set("began", server.Now().ToText());
        Dice dice = EventDice(server, "first raid");
        while (raid["bosses"].Count() < 2) ask(dice);
    }
    Keep(server, raid);
    // Once the fights have ended, he has no way to look at those that have fallen.
    if (IsOver(server))
        for (const Json bosses = raid["bosses"]; auto& boss : bosses.Items())
            if (IsBeaten(boss)) Take(server, raid, boss, true);
    return raid;
}
// Also for who never comes to the raid again.
void PayFallen(GameServer& server) {
    const auto isHis = [&](auto& boss) { return IsHis(server, boss); };
    if (std::ranges::any_of(server.State()["raid"]["bosses"].Items(), isHis) && IsOver(server)) PassTime(server);
}

Json* Find(Json& list, Call& call) {
    for (auto& boss : const_cast<std::vector<Json>&>(list.Items()))
        if (boss["userRaidDtlId"].AsLong() == call.Number("userRaidDtlId")) return &boss;
    return nullptr;
}

// --- What is told

// What every list tells of a boss, and some more.
Json Some(const Json& boss, std::initializer_list<const char*> more) {
    Json told = Json::MakeObject();
    for (const char* key : {"userRaidDtlId", "findUserId", "findUserName", "questName", "rarity", "bossLevel",
                            "backImageId", "imageId", "bossHp", "findType"})
        told.Set(key, boss[key]);
    for (const char* key : more)
        if (boss[key]) told.Set(key, boss[key]);
    return told;
}

void TellEvent(GameServer& server, Call& call) {
    const Json raid = PassTime(server), book = Event(server);
    Json event = book["event"];
    const Refill strength = Strength(server, raid);
    Json own = Json::MakeArray(), others = Json::MakeArray(), quests = Json::MakeArray();
    const Json folder = QuestBook(server).FoldersOfBoard(event["eventId"].AsLong())[0], &listed = folder["uQstList"];
    for (size_t i = listed.Count(); i > 0; --i) quests.Add(listed[i - 1]);  // the easiest first
    for (const char* sign : {"rewardCountUpFlg", "playerExpUpFlg"}) event.Set(sign, folder[sign]);
    for (auto& boss : raid["bosses"].Items()) {
        Json told = Some(boss, {"bossDamage", "rescueType", "entryFlg", "damage", "questEndDt"});
        auto helpers = Fighters(boss);
        helpers.erase(boss["findUserId"].AsLong());
        told.Set("rescueCount", std::ssize(helpers));
        (IsOwn(server, boss) ? own : others).Add(std::move(told));
    }
    const auto flag = [&](const char* story) { return raid[story].AsLong(); };
    Set(event, {{"prologueFlg", flag("prologue")},
                {"epilogueFlg", flag("epilogue")},
                {"bp", strength.Now(server.Now())},
                {"bpMax", MOST_STRENGTH},
                {"rank", Contest::Rank(server, "raid")},
                {"point", Contest::Points(server, "raid")},
                {"bossList", std::move(own)},
                {"bossRescueList", std::move(others)},
                {"raidQuestList", std::move(quests)}});
    if (const auto next = strength.Next(server.Now())) event.Set("bpUpdDt", next->ToText());
    Achievements::Tell(server, event, Achievements::RAID);
    Json events = Json::MakeArray();
    events.Add(std::move(event));
    call.Set("raidEventList", std::move(events));
}
void TellLevels(GameServer& server, Call& call) {
    Json levels = Json::MakeArray();
    levels.Add(Object({{"rarity", SSR}, {"bossLevel", Raid(server)["bossLevel"]}}));
    call.Set("bossLevelList", std::move(levels));
}

void ListEvent(GameServer& server, Call& call) {
    constexpr int64_t SEEN = 1, PLAYS = 2;  // a story, by itself the first time
    if (IsOver(server, "endDt")) return call.Refuse(NOT_YET);
    const Json book = Event(server), contests = server.Sample("/rules/contests");
    Json raid = Raid(server);
    for (auto [story, due] : {std::pair{"prologue", true}, {"epilogue", IsOver(server)}})
        if (due) raid.Set(story, raid[story] ? SEEN : PLAYS);
    GiveBack(server, raid);
    Keep(server, raid);
    TellEvent(server, call);
    TellLevels(server, call);
    for (const char* list : {"rankingRewardList", "arrivalRewardList"}) call.Set(list, contests[list]);
    for (const char* list : {"killRewardList", "dramaIdList", "bossMaxLevel"}) call.Set(list, book[list]);
    call.Set({{"raidCorpsList", Belongings::Get(server, "raidCorpsList")}, {"rsvUnitList", Helpers(server)}});
}

// --- Calling, and asking for help

void StartRaid(GameServer& server, Call& call) {
    const Json event = Event(server)["event"];
    const bool withTicket = call.Number("findType") == 1;
    if (IsOver(server)) return call.Refuse(eRefusal::FIGHTS_OVER, ENDED);
    Json raid = PassTime(server);
    for (auto& boss : raid["bosses"].Items())
        if (IsOwn(server, boss)) return call.Forged();
    if (!Price::Pay(server, {Price::Items(event["bossItemId3"].AsLong()),
                             Price::Items(event["chargeItemId"].AsLong(), int64_t(withTicket))}))
        return call.Forged();
    Dice dice = EventDice(server, "boss " + ToText(raid["nextId"].AsLong()));
    Json boss = NewBoss(server, raid, Object({{"userId", server.UserId()}, {"userName", server.State()["userName"]}}),
                        raid["bossLevel"].AsLong(), dice);
    boss.Set("findType", int64_t(withTicket));
    Json bosses = Json::MakeArray();
    bosses.Add(std::move(boss));
    for (auto& other : raid["bosses"].Items()) bosses.Add(other);
    raid.Set("bosses", std::move(bosses));
    Keep(server, raid);
    TellEvent(server, call);
}
void SendRescue(GameServer& server, Call& call) {
    Json raid = PassTime(server), bosses = raid["bosses"];
    Json* boss = Find(bosses, call);
    if (!boss || IsBeaten(*boss)) return call.Refuse(eRefusal::FIGHTS_OVER, HAS_FLED);
    if (!IsOwn(server, *boss) || (*boss)["rescueType"].AsLong() > 0) return call.Forged();
    boss->Set("rescueType", std::max<int64_t>(call.Number("rescueType"), 1));
    raid.Set("bosses", std::move(bosses));
    Keep(server, raid);
    TellEvent(server, call);
}
void Escape(GameServer& server, Call& call) {
    Json raid = PassTime(server);
    const int64_t id = call.Number("userRaidDtlId");
    raid.Set("bosses", Changed(raid["bosses"], [&](Json& boss) { return boss["userRaidDtlId"].AsLong() != id; }));
    Keep(server, raid);
    TellEvent(server, call);
}

// --- The fight

void StartAttack(GameServer& server, Call& call) {
    Json raid = PassTime(server);
    GiveBack(server, raid);
    Json bosses = raid["bosses"];
    Json* boss = Find(bosses, call);
    if (IsOver(server)) return call.Refuse(eRefusal::FIGHTS_OVER, ENDED);
    if (!boss || IsBeaten(*boss)) return call.Refuse(eRefusal::BOSS_GONE);
    const Json deck =
        Belongings::Get(server, "raidCorpsList")[0]["corpsList"][static_cast<size_t>(call.Number("corpsNo"))];
    const Json cards = Belongings::Get(server, "userCharaList");
    const Json event = Event(server), tools = event["event"]["raidEquipList"];
    std::vector<int64_t> team;
    int64_t cost = 0, byTools = 0;
    for (int64_t i = 1; i <= 5; ++i) {
        const int64_t id = deck[("ucharaId" + ToText(i)).c_str()].AsLong();
        call.Set(("userCharaId" + ToText(i)).c_str(), id);
        if (id > 0) team.push_back(id);
        for (auto& card : cards.Items()) {
            if (id < 1 || card["userCharaId"].AsLong() != id) continue;
            cost += server.Table("m_character_int").Find(card["mCharaId"].AsLong())["COST"];
            for (const char* worn : {"equipId1", "equipId2", "equipId3"})
                for (auto& tool : tools.Items())
                    if (card[worn]["mEquipId"].AsLong() == tool["equipId"].AsLong())
                        byTools += tool["dropUpRate"].AsLong();
        }
    }
    const int64_t strength = Strength(server, raid).Now(server.Now());
    if (strength < cost) return call.Refuse(eRefusal::TOO_WEAK);
    AddStrength(server, raid, -cost);
    Json paid = Stake(server, strength);
    if ((*boss)["entryFlg"].AsLong() == 0) {
        Set(*boss, {{"entryFlg", 1}, {"entryDt", server.Now().ToText()}});
        paid.Set("entered", (*boss)["userRaidDtlId"]);
    }
    raid.Set("before", std::move(paid));
    const int64_t rate = Favourites::Of(server, Favourites::RAID, team).first + byTools;
    boss->Set("pointUpRate", std::max((*boss)["pointUpRate"].AsLong(), rate));
    Json corps = (*call.reply)["cpuCorpsList"][0], units = Json::MakeArray(), list = Json::MakeArray();
    const Json kinds = event["bosses"];
    for (Json unit : corps["cpuUnitList"].Items()) {
        if (unit["bossFlg"].AsLong() == 1)
            for (auto& kind : kinds.Items())
                if (kind["imageId"].AsLong() == (*boss)["imageId"].AsLong())
                    Set(unit, {{"mCharaId", kind["imageId"]},
                               {"charaName", kind["name"]},
                               {"spineId", kind["spineId"]},
                               {"level", 5 + (*boss)["bossLevel"].AsLong()}});
        units.Add(std::move(unit));
    }
    corps.Set("cpuUnitList", std::move(units));
    list.Add(std::move(corps));
    call.Set("cpuCorpsList", std::move(list));
    for (const char* key : {"questName", "bossHp", "bossDamage", "backImageId"}) call.Set(key, (*boss)[key]);
    call.Set("endDt", (*boss)["questEndDt"]);
    raid.Set("bosses", std::move(bosses));
    Keep(server, raid);
}

Json Reward(eReward type, int64_t kind, int64_t value, int64_t count) {
    return Object({{"rewardType", int64_t(type)}, {"kind", kind}, {"value", value}, {"count", count}});
}
// What the player gets for his part in a boss that has fallen.
Json Rewards(GameServer& server, const Json& boss, int64_t points) {
    const Json event = Event(server)["event"];
    const int64_t coin = event["pointItemId"].AsLong(), level = boss["bossLevel"].AsLong();
    const Json& last = boss["blows"][boss["blows"].Count() - 1];
    Json rewards = Json::MakeArray();
    const auto add = [&](eReward type, int64_t kind, int64_t value, int64_t count) {
        rewards.Add(Reward(type, kind, value, count));
    };
    add(PARTICIPANT, eRewardKind::ITEM, coin, points);
    if (const int64_t more = points * boss["pointUpRate"].AsLong() / 100; more > 0)
        add(SLAYER, eRewardKind::ITEM, coin, more);
    add(PARTICIPANT, eRewardKind::MONEY, 0, 1000 + 200 * level);
    if (IsOwn(server, boss)) {
        add(DISCOVERER, eRewardKind::ITEM, coin, 50 + 5 * level);
        add(DISCOVERER, eRewardKind::MAG_STONE, 0, 10);
        add(DISCOVERER, eRewardKind::ITEM, event["bossItemId3"].AsLong(), 1);
    } else if (boss["damage"].AsLong() >= boss["bossHp"].AsLong() / 10) {  // the boss's window counts down to it
        add(RESCUER, eRewardKind::ITEM, coin, 20 + 2 * level);
        add(RESCUER, eRewardKind::ITEM, 8, 1);
    }
    if (last["userId"].AsLong() == server.UserId()) add(FINAL_BLOW, eRewardKind::ITEM, 13, 1 + level / 10);
    if (boss["findType"].AsLong() == 1) add(BOB_TICKET, eRewardKind::ITEM, event["bossLvUpItemId1"].AsLong(), 2);
    return rewards;
}

Json Result(GameServer& server, const Json& boss, Json rewards) {
    std::map<int64_t, int64_t> damage;
    for (auto& blow : boss["blows"].Items()) damage[blow["userId"].AsLong()] += blow["damage"].AsLong();
    std::vector<std::pair<int64_t, int64_t>> players(damage.begin(), damage.end());
    std::ranges::stable_sort(players, std::greater(), &std::pair<int64_t, int64_t>::second);
    Json ranking = Json::MakeArray();
    for (auto& [userId, sum] : players) {
        Json row = People::Shown(server, People::Find(server, userId),
                                 {"userId", "playerName", "playerLevel", "leaderCharaList", "vipIdList"});
        Set(row, {{"rank", static_cast<int64_t>(ranking.Count()) + 1}, {"bossDamage", sum}});
        ranking.Add(std::move(row));
    }
    Json result = Object({{"eventName", Event(server)["event"]["eventName"]},
                          {"raidRewardList", std::move(rewards)},
                          {"raidRankingList", std::move(ranking)}});
    for (const char* key : {"userRaidDtlId", "findUserId", "findUserName", "questName", "questEndDt", "rarity",
                            "bossLevel", "imageId", "bossHp", "bossDamage", "rescueType", "findType", "pointUpRate"})
        result.Set(key, boss[key]);
    return result;
}

// He gets what it brings, and it becomes a story. Presents come with the reward for his place, and so do the steps
// that their points reach.
Json Take(GameServer& server, Json& raid, Json boss, bool asPresents) {
    const std::string event = "「" + Event(server)["event"]["eventName"].AsText() + "」";
    const auto give = [&](const Json& reward) {
        asPresents ? PresentBox::Send(server, reward, PresentBox::OF_EVENT, event)
                   : Belongings::AddReward(server, reward);
    };
    const int64_t points = 100 + 10 * boss["bossLevel"].AsLong() + boss["damage"].AsLong() / 200;
    Json rewards = Rewards(server, boss, points);
    for (auto& reward : rewards.Items()) give(reward);
    boss.Set("rewards", rewards);
    Json result = Result(server, boss, std::move(rewards));
    Achievements::Count(server, "raidWon");
    const Json kinds = Event(server)["killRewardList"];
    if (asPresents)
        Contest::Add(server, "raid", points);
    else
        result.Set("raidArrivalRewardList", Contest::Earn(server, "raid", points));

    const int64_t kills = raid["kills"].AsLong() + 1;
    for (auto& kind : kinds.Items())
        for (auto& step : kind["arrivalRewardList"].Items())
            if (kind["rarity"].AsLong() == SSR && step["point"].AsLong() == kills) {
                Json list = Json::MakeArray(), all = Json::MakeArray();
                for (Json reward : step["rewardList"].Items()) {
                    give(reward);
                    reward.Set("point", kills);
                    list.Add(std::move(reward));
                }
                all.Add(Object({{"rarity", SSR}, {"raidArrivalRewardList", std::move(list)}}));
                result.Set("raidKillRewardList", std::move(all));
            }

    const int64_t id = boss["userRaidDtlId"].AsLong();
    raid.Set("bosses", Changed(raid["bosses"], [id](Json& other) { return other["userRaidDtlId"].AsLong() != id; }));
    Json history = raid["history"];
    history.Add(boss);
    Set(raid, {{"history", std::move(history)}, {"kills", kills}});
    if (IsOwn(server, boss))
        raid.Set("bossLevel", std::min(raid["bossLevel"].AsLong() + 1, Event(server)["bossMaxLevel"].AsLong()));
    Keep(server, raid);
    return result;
}
void Show(Call& call, Json result) {
    Json results = Json::MakeArray();
    results.Add(std::move(result));
    call.Set("raidResultList", std::move(results));
}

void EndAttack(GameServer& server, Call& call) {
    Json raid = Raid(server), bosses = raid["bosses"];
    Json* boss = Find(bosses, call);
    if (!boss) return call.Forged();
    const int64_t damage = std::max<int64_t>(call.Number("damage"), 0);
    Strike(*boss, server.UserId(), damage, server.Now());
    boss->Set("damage", (*boss)["damage"].AsLong() + damage);
    raid.Set("before", 0);
    const Json struck = *boss;
    raid.Set("bosses", std::move(bosses));
    Keep(server, raid);
    Show(call, IsBeaten(struck) ? Take(server, raid, struck) : Result(server, struck, Json::MakeArray()));
}
void ShowResult(GameServer& server, Call& call) {
    Json raid = PassTime(server), bosses = raid["bosses"], history = raid["history"];
    if (Json* fallen = Find(bosses, call); fallen && IsBeaten(*fallen)) return Show(call, Take(server, raid, *fallen));
    const Json* past = Find(history, call);
    if (!past) return call.Refuse(eRefusal::FIGHTS_OVER, HAS_FLED);
    Show(call, Result(server, *past, (*past)["rewards"] ? (*past)["rewards"] : Json::MakeArray()));
}

// --- What has been fought

void ListFights(GameServer& server, Call& call) {
    const Json raid = PassTime(server);
    Json fights = Json::MakeArray();
    for (auto& boss : raid["history"].Items()) fights.Add(Some(boss, {"bossDamage", "beatDt", "entryDt"}));
    call.Set("combatLogList", std::move(fights));
}
void ListBlows(GameServer& server, Call& call) {
    Json raid = PassTime(server), bosses = raid["bosses"];
    const Json* boss = Find(bosses, call);
    Json blows = Json::MakeArray();
    if (boss)
        for (Json blow : (*boss)["blows"].Items()) {
            const Json person = People::Find(server, blow["userId"].AsLong());
            Set(blow, {{"playerName", person["userName"]}, {"mCharaId", person["chara"]}});
            blows.Add(std::move(blow));
        }
    call.Set("battleLogList", std::move(blows));
}

// --- Items: strength, and the boss's level

void Recover(GameServer& server, Call& call) {
    if (IsOver(server)) return call.Refuse(eRefusal::FIGHTS_OVER, Call::EVENT_IS_OVER);
    const int64_t more = BuyStrength(server, call, MOST_STRENGTH, {132, 134}, "raidRecoverMagicStone");
    if (more == 0) return call.Forged();
    Json raid = Raid(server);
    AddStrength(server, raid, more);
    Keep(server, raid);
    TellEvent(server, call);
}
void RaiseLevel(GameServer& server, Call& call) {
    if (IsOver(server)) return call.Refuse(eRefusal::FIGHTS_OVER, ENDED);
    Json raid = Raid(server);
    const int64_t item = call.Number("itemId"), count = call.Number("count");
    if (item != Event(server)["event"]["bossLvUpItemId1"].AsLong() || count < 1 ||
        !Price::Items(item, count).Pay(server))
        return call.Forged();
    const int64_t more = count * server.Table("m_item_int").Find(item)["EFFICACY_1"];
    raid.Set("bossLevel", std::min(raid["bossLevel"].AsLong() + more, Event(server)["bossMaxLevel"].AsLong()));
    Keep(server, raid);
    TellEvent(server, call);
    TellLevels(server, call);
}
void ClearLevel(GameServer& server, Call& call) {
    Json raid = Raid(server);
    raid.Set("bossLevel", 1);
    Keep(server, raid);
    TellLevels(server, call);
}
}  // namespace

bool RaidCalls::AreThere(GameServer& server) { return !IsOver(server); }
Json RaidCalls::List(GameServer& server) {
    Json list = Json::MakeArray();
    if (IsOver(server)) return list;
    const Json raid = PassTime(server), ticket = Event(server)["event"]["chargeItemId"];
    for (size_t i = raid["bosses"].Count(); i-- > 0;) {
        const Json& boss = raid["bosses"][i];
        if (IsOwn(server, boss) || boss["rescueType"].AsLong() < 1 || IsBeaten(boss)) continue;
        list.Add(Object({{"userId", boss["findUserId"]},
                         {"userName", boss["findUserName"]},
                         {"mCharaId", People::Find(server, boss["findUserId"].AsLong())["chara"]},
                         {"sendDate", Time(boss["questEndDt"]).AddSeconds(-HOUR).ToText()},
                         {"questName", boss["questName"]},
                         {"rarity", boss["rarity"]},
                         {"backImageId", boss["backImageId"]},
                         {"bossImageId", boss["imageId"]},
                         {"bossLv", boss["bossLevel"]},
                         {"bossHp", boss["bossHp"]},
                         {"bossDamage", boss["bossDamage"]},
                         {"findType", boss["findType"]},
                         {"entryNum", std::ssize(Fighters(boss))},
                         {"endDt", boss["questEndDt"]},
                         {"newFlg", int64_t(boss["userRaidDtlId"].AsLong() >= raid["seen"].AsLong())},
                         {"chargeItemId", ticket}}));
    }
    return list;
}
int64_t RaidCalls::Unseen(GameServer& server) {
    const Json all = List(server);
    return std::ranges::count_if(all.Items(), [](auto& one) { return one["newFlg"].AsLong() == 1; });
}
void RaidCalls::See(GameServer& server) {
    Json raid = Raid(server);
    raid.Set("seen", raid["nextId"]);
    Keep(server, std::move(raid));
}

void RaidRules(ServerRules& rules) {
    rules.OfEvents({"raid"}, PayFallen);
    rules.After("/Home/getHomeList", [](auto& server, auto&) { PayFallen(server); });
    rules.Answer({{"/Raid/getRaidEventList", ListEvent},
                  {"/Raid/startRaid", StartRaid},
                  {"/Raid/sendRaidRescue", SendRescue},
                  {"/Raid/escapeRaid", Escape},
                  {"/Raid/startAttackRaid", StartAttack},
                  {"/Raid/endAttackRaid", EndAttack},
                  {"/Raid/getRaidResultList", ShowResult},
                  {"/Raid/getRaidCombatLog", ListFights},
                  {"/Raid/getRaidBattleLog", ListBlows},
                  {"/Raid/recoveryRaid", Recover},
                  {"/Raid/bossLevelUp", RaiseLevel},
                  {"/Raid/bossLevelClear", ClearLevel}});
    for (const char* ranking : {"/Raid/getRaidRankingType", "/Raid/getRaidRankingNumber"})
        rules.After(ranking, [](GameServer& server, Call& call) {
            Json kills = Json::MakeArray();
            kills.Add(Object({{"rarity", SSR}, {"count", Raid(server)["kills"].AsLong()}}));
            call.Set("killList", std::move(kills));
        });
}
