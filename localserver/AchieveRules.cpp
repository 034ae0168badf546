#include "localserver/AchieveRules.h"

#include <algorithm>

#include "data/RewardKind.h"
#include "engine/base/Number.h"
#include "localserver/LegionRules.h"
#include "localserver/PresentRules.h"
#include "localserver/QuestBook.h"
#include "localserver/ServerRules.h"
#include "localserver/ShopRules.h"

namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr const char *LIST = "/Achieve/getAchieveList", *BOARD = "/Achieve/getAchieveCompleteList";
constexpr const char *DEEDS = "deeds", *TODAY = "deedsToday", *OF_EVENTS = "deedsOfEvents", *CLAIMED = "achieveClaimed",
                     *PAID = "achievePaid", *SHOWN = "boardShown";

// All that missions can count.
constexpr std::string_view KNOWN[] = {"arenaWon", "assault", "batting",   "chat",       "corps",       "dice",
                                      "draw",     "dungeon", "eventArea", "gather",     "guildBattle", "item",
                                      "lap",      "level",   "login",     "present",    "quest",       "raid",
                                      "raidCall", "raidWon", "salon",     "scoutArena", "scratch",     "strengthen",
                                      "subQuest", "tower",   "train",     "wear"};
void Check(std::string_view deed) {
    if (!std::ranges::count(KNOWN, deed)) throw FormatError("no mission can count \"" + std::string(deed) + "\"");
}

std::string Day(GameServer& server) { return server.Now().Date().ToText(); }
// What the player has done, ever, today or since the present events began; "login": on how many days he came back,
// "level" and "gather": how far he is, and how many companions have come to him.
Json Deeds(GameServer& server, const char* since) {
    const Json& kept = server.State()[since];
    return kept && (since != TODAY || kept["day"].AsText() == Day(server)) ? kept : Json::MakeObject();
}
// Also those who have left again: cards are numbered as they come.
int64_t Gathered(GameServer& server) {
    const auto now = static_cast<int64_t>(Belongings::Get(server, "userCharaList").Count());
    return std::max(now, server.State()["last userCharaId"].AsLong());
}
int64_t Done(GameServer& server, const Json& mission, const char* since) {
    const std::string& deed = Achievements::DeedOf(mission);
    const int64_t done = deed == "login"    ? server.State()["bonusDays"].AsLong()
                         : deed == "level"  ? Belongings::Figure(server, "playerLevel")
                         : deed == "gather" ? Gathered(server)
                                            : Deeds(server, since)[deed].AsLong();
    return std::min(mission["qualityCount"].AsLong() + done, mission["targetCount"].AsLong());
}
bool IsDone(const Json& mission) { return mission["qualityCount"].AsLong() >= mission["targetCount"].AsLong(); }
void Keep(GameServer& server, const char* list, int64_t id, const std::string& value) {
    server.Keep(list, ToText(id), value);
}

// --- The lists

// As they stand: what can be claimed comes first, what was claimed last. Or those of events that are over.
Json Lists(GameServer& server, bool past = false) {
    const Json samples = server.Sample(LIST)["achieveList"];
    const Json& claimed = server.State()[CLAIMED];
    const std::string tomorrow = server.Now().Date().AddDays(1).ToText();
    Json lists = Json::MakeArray();
    for (auto& sample : samples.Items()) {
        const Json& end = sample["achieveDtlList"][0]["endDt"];
        const bool daily = sample["_daily"].AsLong() == 1;
        const char* since = daily ? TODAY : end ? OF_EVENTS : DEEDS;
        const std::string from = daily ? Day(server) : end ? server.ToldRound().ToText() : "0";  // claims count
        std::vector<Json> missions;
        int64_t done = 0, waiting = 0;
        const auto add = [&](const Json& one, int64_t quality) {
            const std::string& at = claimed[ToText(one["achieveId"].AsLong())].AsText();
            Json mission = one;
            mission.Set("qualityCount", quality);
            mission.Set("achieveFlg", int64_t(IsDone(mission)));
            mission.Set("rewardFlg", int64_t(at >= from));
            if (server.HasPassed(one["eventEndDt"])) mission.Set("tranType", 0);  // nothing can be done there any more
            for (const char* until : {"eventEndDt", "endDt"})                     // at midnight it begins anew
                if (daily) mission.Set(until, std::min(one[until].AsText(), tomorrow));
            waiting += IsDone(mission) && mission["rewardFlg"].AsLong() == 0;
            missions.push_back(std::move(mission));
        };
        for (auto& one : sample["achieveDtlList"].Items())
            if (one["_all"].AsLong() == 0 && server.HasPassed(one["endDt"]) == past) {
                add(one, Done(server, one, since));
                done += IsDone(missions.back());
            }
        for (auto& one : sample["achieveDtlList"].Items())
            if (one["_all"].AsLong() == 1 && server.HasPassed(one["endDt"]) == past)
                add(one, std::min(done, one["targetCount"].AsLong()));
        if (missions.empty()) continue;
        std::ranges::stable_sort(missions, {}, [](const Json& mission) {
            return mission["rewardFlg"].AsLong() == 1 ? 2 : mission["achieveFlg"].AsLong() == 1 ? 0 : 1;
        });
        Json list = sample, details = Json::MakeArray();
        for (auto& mission : missions) details.Add(std::move(mission));
        list.Set("achieveCount", waiting);
        list.Set("achieveDtlList", std::move(details));
        lists.Add(std::move(list));
    }
    return lists;
}

void List(GameServer& server, Call& call) { call.Set("achieveList", Lists(server)); }

// What he has done for an event's missions, and not claimed in time. Those of a day are for that day.
void PayUnclaimed(GameServer& server) {
    for (const Json lists = Lists(server, true); auto& list : lists.Items())
        for (auto& mission : list["achieveDtlList"].Items()) {
            const int64_t id = mission["achieveId"].AsLong();
            const bool open = mission["rewardFlg"].AsLong() == 0 && !server.State()[PAID][ToText(id)];
            if (list["_daily"].AsLong() == 1 || !open || !IsDone(mission)) continue;
            PresentBox::Send(server, mission, PresentBox::OF_EVENT);
            Keep(server, PAID, id, Day(server));
        }
}

bool HasRoomFor(GameServer& server, const Json& reward) {
    const int64_t kind = reward["kind"].AsLong(), value = reward["value"].AsLong(), count = reward["count"].AsLong();
    if (kind == eRewardKind::ITEM) {
        const int64_t held = Belongings::Items(server, value);
        return held < 1 || held + count <= server.Table("m_item_int").Find(value)["MAX_DISP"];
    }
    if (kind != eRewardKind::CHARA && kind != eRewardKind::EQUIP) return true;
    const Json owned = Belongings::Get(server, kind == eRewardKind::CHARA ? "userCharaList" : "userEquipList");
    const Json profile = VipPass::ProfileList(server)[0];
    return static_cast<int64_t>(owned.Count()) + count <=
           profile[kind == eRewardKind::CHARA ? "maxCharacterCount" : "maxEquipCount"].AsLong();
}

void Claim(GameServer& server, Call& call) {
    enum { ACQUIRED = 1, NOT_ACHIEVED, POSSESSION_LIMIT };
    const Json lists = Lists(server), characters = Belongings::Get(server, "userCharaList");
    Json rewards = Json::MakeArray(), refused = Json::MakeArray();
    const auto asked = call.Numbers("achieveId");
    for (auto& list : lists.Items())
        for (auto& mission : list["achieveDtlList"].Items()) {
            const int64_t id = mission["achieveId"].AsLong();
            if (list["achieveKbn"].AsLong() != call.Number("achieveKbn") || !std::ranges::count(asked, id)) continue;
            if (const int64_t why = mission["rewardFlg"].AsLong() == 1 ? ACQUIRED
                                    : !IsDone(mission)                 ? NOT_ACHIEVED
                                    : !HasRoomFor(server, mission)     ? POSSESSION_LIMIT
                                                                       : 0) {
                refused.Add(Object({{"achieveId", id}, {"notGetType", why}}));
                continue;
            }
            Json& reward = rewards.Add(Json::MakeObject());
            for (const char* value : {"kind", "value", "count", "level"}) reward.Set(value, mission[value].AsLong());
            const auto isHis = [&](auto& card) { return card["mCharaId"].AsLong() == mission["value"].AsLong(); };
            reward.Set("newGroupFlg", int64_t(mission["kind"].AsLong() == eRewardKind::CHARA &&
                                              std::ranges::none_of(characters.Items(), isHis)));
            if (reward["newGroupFlg"].AsLong() == 1)
                reward.Set("questTypeUnlockList", QuestBook(server).ThatOpen(mission["value"].AsLong()));
            if (mission["gachaChanceId"].AsLong() > 0) call.Set("chanceFlg", 1);
            Belongings::AddReward(server, mission);
            Keep(server, CLAIMED, id, server.Now().ToText());
        }
    if (rewards.Count() + refused.Count() == 0) return call.Refuse(eRefusal::MISSION_EXPIRED);
    call.Set({{"rewardList", std::move(rewards)},
              {"notGetAchieveList", std::move(refused)},
              {"achieveList", Lists(server)}});
}

// --- The beginner's board: rewards come by themselves, as presents, and are told at the next visit

constexpr int32_t BOARD_GIFT = 1003;  // what a present says

void Board(GameServer& server, Call& call) {
    constexpr int64_t BEGINNER = 1;
    if (call.Number("completeKind", BEGINNER) != BEGINNER) return Legions::ShowTasks(server, call);
    const Json samples = server.Sample(BOARD)["achieveCompleteList"], shown = server.State()[SHOWN];
    Json missions = Json::MakeArray();
    bool complete = true;
    for (auto& sample : samples.Items()) {
        Json& mission = missions.Add(sample);
        mission.Set("qualityCount", Done(server, sample, DEEDS));
        const int64_t id = sample["achieveId"].AsLong();
        const bool isPaid = bool(shown[ToText(id)]), done = isPaid || IsDone(mission), isNew = !isPaid && done;
        complete = complete && done;
        mission.Set("rewardFlg", int64_t(done));
        mission.Set("presentFlg", int64_t(isNew));
        if (!isNew) continue;
        PresentBox::Send(server, sample, BOARD_GIFT);
        Keep(server, SHOWN, id, Day(server));
    }
    call.Set({{"achieveCompleteList", std::move(missions)}, {"completeFlg", int64_t(complete)}});
    if (!complete || shown["0"]) return;
    for (auto& reward : (*call.reply)["rewardCompleteList"].Items()) PresentBox::Send(server, reward, BOARD_GIFT);
    Keep(server, SHOWN, 0, Day(server));
}
// Its banner leads there until the last gift has been shown.
void HideFullBoard(GameServer& server, Call& call) {
    constexpr int64_t BOARDS = 69;
    if (!server.State()[SHOWN]["0"]) return;
    Json banners = Json::MakeArray();
    for (auto& banner : (*call.reply)["bannerList"].Items())
        if (banner["tranType"].AsLong() != BOARDS) banners.Add(banner);
    call.Set("bannerList", std::move(banners));
}
}  // namespace

const std::string& Achievements::DeedOf(const Json& mission) {
    const Json& deed = mission["_deed"];
    if (deed) Check(deed.AsText());
    return deed.AsText();
}
int64_t Achievements::Done(GameServer& server, const std::string& deed) {
    return Deeds(server, OF_EVENTS)[deed].AsLong();
}
int64_t Achievements::Waiting(GameServer& server) {
    int64_t waiting = 0;
    const Json lists = Lists(server);
    for (auto& list : lists.Items()) waiting += list["achieveCount"].AsLong();
    return waiting;
}

void Achievements::Count(GameServer& server, const char* deed, int64_t times) {
    Check(deed);
    for (const char* since : {DEEDS, TODAY, OF_EVENTS}) {
        Json deeds = Deeds(server, since);
        deeds.Set(deed, deeds[deed].AsLong() + times);
        if (since == TODAY) deeds.Set("day", Day(server));
        server.Keep(since, std::move(deeds));
    }
}
void Achievements::Tell(GameServer& server, Json& reply, eEvent event) {
    constexpr std::pair<int64_t, int64_t> LISTS[] = {{},       {4, 12},  {6, 13},  {8, 15},  {23, 24}, {10, 9},
                                                     {11, 16}, {27, 28}, {31, 32}, {21, 22}, {7, 14},  {25, 26}};
    int64_t claimed = 0, waiting = 0, all = 0, open = 0;
    const Json lists = Lists(server);
    for (auto& list : lists.Items())
        if (const int64_t kind = list["achieveKbn"].AsLong(); kind == LISTS[event].first || kind == LISTS[event].second)
            for (auto& mission : list["achieveDtlList"].Items())
                ++all, ++(mission["rewardFlg"].AsLong() == 1 ? claimed : IsDone(mission) ? waiting : open);
    reply.Set("achieveClearCount", claimed), reply.Set("achieveRewardCount", waiting), reply.Set("achieveCount", all);
}

void AchieveRules(ServerRules& rules) {
    rules.OfEvents({OF_EVENTS, PAID}, PayUnclaimed);
    rules.After("/Home/getHomeList", [](auto& server, auto&) { PayUnclaimed(server); });
    for (const char* home : {"/Home/getHomeList", "/Home/getBannerList"}) rules.After(home, HideFullBoard);
    static constexpr struct {
        const char *path, *deed, *list = nullptr;  // list: counts its entries
    } COUNTED[] = {{"/Home/getPresent", "present", "userPresentId"},
                   {"/UserItem/useUserItem", "item"},
                   {"/Vip/useVipPass", "item"},
                   {"/UserEquip/slipOnEquip", "wear"},
                   {"/UserEquip/strengthEquip", "strengthen"},
                   {"/Corps/editCorps", "corps"},
                   {"/Msg/sendMsg", "chat"},
                   {"/Character/characterLevelUp", "train"},
                   {"/Raid/startRaid", "raidCall"},
                   {"/Raid/endAttackRaid", "raid"},
                   {"/Challenge/sallyChal", "dungeon"},
                   {"/Quest/endTowerBattle", "tower"},
                   {"/ZoveradClub/hostessTalkSelect", "salon"},
                   {"/ScoutArena/endBattle", "scoutArena"}};
    for (auto& one : COUNTED)
        rules.After(one.path, [one](GameServer& server, Call& call) {
            Achievements::Count(server, one.deed,
                                one.list ? static_cast<int64_t>(call.keys[one.list].Items().size()) : 1);
        });
    rules.Answer({
        {LIST, List},
        {"/Achieve/getAchieveReward", Claim},
        {BOARD, Board},
    });
}
