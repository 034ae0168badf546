#include "localserver/ChatRules.h"

#include <algorithm>
#include <map>

#include "engine/base/DateTime.h"
#include "engine/base/Number.h"
#include "localserver/FriendRules.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"
#include "localserver/RaidRules.h"
#include "localserver/ServerRules.h"
#include "localserver/WarDay.h"

namespace {
using Call = ServerCall;
using namespace JsonValues;
// Kinds of messages: with which others call for help, and which tell of the guild's battles.
constexpr const char *RAID = "4", *WAR = "6";

// By the kind of message: the list in which its room comes, and its count of what is unread.
struct Room {
    const char *list, *unread;
};
constexpr Room ROOMS[] = {{"infoList", "info"},
                          {"guildList", "guildNormal"},
                          {"guildList", "guildGvg"},
                          {"firiendMsgList", "friend"},
                          {"noticeRaidList", "noticeRaid"},
                          {"", ""},
                          {"noticeGvgList", "noticeGvg"},
                          {"firiendMsgList", "friend"},
                          {"guildList", "guildStrategy"},
                          {"legionNormalList", "legionNormal"},
                          {"legionLeaderList", "legionLeader"},
                          {"legionGuildList", "legionGuild"}};
const Room& RoomOf(const std::string& kind) {
    return ROOMS[std::clamp(ParseInt(kind, 0), 0, int32_t(std::size(ROOMS)) - 1)];
}
// Guild and legion talk among themselves; 0: a room is the same for all. What the samples say is of the first guild.
int64_t CircleOf(GameServer& server, const std::string& unread) {
    if (unread.starts_with("guild")) return GuildState::OwnGuild(server);
    return unread.starts_with("legion") ? server.State()["legion"]["id"].AsLong() : 0;
}
bool HasSamples(GameServer& server, const std::string& unread) {
    const int64_t circle = CircleOf(server, unread);
    return unread.starts_with("guild") ? circle == GuildState::FIRST_GUILD
                                       : !unread.starts_with("legion") || circle > 0;
}

// With whom one can talk, where a talk itself is not asked for.
const char* ListOf(const Call& call, const std::string& kind) {
    const char* list = RoomOf(kind).list;
    return call.path == "/Msg/getMsgList" && list == std::string_view("firiendMsgList") ? "friendList" : list;
}

// Talks with one partner are read one by one, other rooms as a whole. A talk is the same from both lists of partners.
bool IsFriends(const std::string& kind) { return RoomOf(kind).unread == std::string_view("friend"); }
std::string TalkWith(const std::string& partner) { return "friend " + partner; }
bool IsOfRoom(const Json& message, const std::string& kind, const std::string& partner) {
    const std::string& room = message["_room"].AsText();
    return message["_partner"].AsText() == partner && (room == kind || (IsFriends(room) && IsFriends(kind)));
}
// By what its being read is known.
std::string RoomName(const Json& message) {
    const std::string& kind = message["_room"].AsText();
    return IsFriends(kind) ? TalkWith(message["_partner"].AsText()) : RoomOf(kind).unread;
}
bool IsRead(GameServer& server, const std::string& room) { return server.State()["readRooms"][room].AsBool(); }
// What came since the game began is marked itself.
bool IsNew(GameServer& server, const Json& message, const std::string& room) {
    return message["newFlg"].AsLong() == 1 && RoomName(message) == room &&
           message["_circle"].AsLong() == CircleOf(server, room);
}
int64_t CountNew(GameServer& server, const std::string& room) {
    return std::ranges::count_if(server.State()["said"].Items(),
                                 [&](auto& message) { return IsNew(server, message, room); });
}
constexpr const char* WARS_READ = "warsRead";
void Read(GameServer& server, const std::string& room) {
    if (room == RoomOf(RAID).unread) return RaidCalls::See(server);
    if (room == RoomOf(WAR).unread) return server.Keep(WARS_READ, server.Now().ToText());
    server.Keep("readRooms", room, true);
    if (CountNew(server, room) == 0) return;
    Json said = Json::MakeArray();
    for (auto& message : server.State()["said"].Items())
        if (Json& kept = said.Add(message); IsNew(server, message, room)) kept.Set("newFlg", 0);
    server.Keep("said", std::move(said));
}
// "talks" are the samples'.
int64_t UnreadOf(GameServer& server, const Json& talks, int64_t userId) {
    const std::string room = TalkWith(ToText(userId));
    int64_t count = CountNew(server, room);
    for (auto& talk : talks.Items())
        if (talk["userId"].AsLong() == userId && !IsRead(server, room)) count += talk["unreadCount"].AsLong();
    return count;
}

// What was before the player's first visit is no news.
std::string KnownUntil(GameServer& server, const char* kept) {
    const Json& time = server.State()[kept];
    if (time) return time.AsText();
    return server.Began().ToText();
}
// How the guild's battles ended, and that it has taken the player in, the newest first.
Json Wars(GameServer& server) {
    constexpr int64_t BEFORE_FIRST_TEXT = 2000, TAKEN_IN = 2004, TO_GUILD = 14;
    constexpr size_t MOST = 30;
    const std::string read = KnownUntil(server, WARS_READ), takenIn = GuildState::Own(server)["takenIn"].AsText();
    std::vector<Json> news;
    const auto add = [&](const std::string& at, int64_t text, const std::string& guild) {
        news.push_back(Object({{"sendDt", at},
                               {"msgId", text},
                               {"param1", guild},
                               {"tranType", TO_GUILD},
                               {"newFlg", int64_t(at > read)}}));
    };
    const auto wars = WarDay::Over(server);
    for (auto war = wars.rbegin(); war != wars.rend() && news.size() < MOST; ++war)
        add((*war)["end"].AsText(), BEFORE_FIRST_TEXT + (*war)["result"].AsLong(), WarDay::EnemyName(server, *war));
    if (!takenIn.empty())
        add(takenIn, TAKEN_IN, GuildState::Guild(server, GuildState::OwnGuild(server))["guildName"].AsText());
    std::ranges::stable_sort(news, std::greater(), [](auto& one) { return one["sendDt"].AsText(); });
    Json list = Json::MakeArray();
    for (auto& one : news) list.Add(std::move(one));
    return list;
}

// The sample's counts and what came since, but for what was read and for who waits for an answer.
void SetUnread(GameServer& server, Call& call) {
    const Json sample = server.Sample("/Msg/getUnreadCount")["unreadCountList"][0];
    Json counts = Json::MakeObject();
    for (size_t i = 0; i < sample.Count(); ++i) {
        const std::string& room = sample.Key(i);
        const bool isRead = IsRead(server, room) || !HasSamples(server, room);
        counts.Set(room, (isRead ? 0 : sample[i].AsLong()) + CountNew(server, room));
    }
    const Json talks = server.Sample("/Msg/getMsgList")["friendList"];
    int64_t unread = 0;
    for (auto& person : People::All(server))
        if (MayTalk(person)) unread += UnreadOf(server, talks, person["userId"].AsLong());
    counts.Set("friend", unread);
    counts.Set("noticeRaid", RaidCalls::Unseen(server));
    counts.Set(RoomOf(WAR).unread,
               std::ranges::count(Wars(server).Items(), 1, [](auto& war) { return war["newFlg"].AsLong(); }));
    counts.Set("guildScout", static_cast<int64_t>(GuildOffers(server).Count()));
    counts.Set("guildEntry", GuildState::Applicants(server));
    Json list = Json::MakeArray();
    list.Add(counts);
    call.Set("unreadCountList", std::move(list));
}

// With when they last talked, and what of it is unread.
Json Partners(GameServer& server, const std::string& kind) {
    const Json talks = server.Sample("/Msg/getMsgList")["friendList"], partners = TalkPartners(server, kind == "7");
    Json list = Json::MakeArray();
    for (auto& partner : partners.Items()) {
        Json& shown = list.Add(partner);
        shown.Set("sendDate", "1000-01-01 00:00:00");
        shown.Set("unreadCount", UnreadOf(server, talks, partner["userId"].AsLong()));
        for (auto& talk : talks.Items())
            if (talk["userId"].AsLong() == partner["userId"].AsLong()) shown.Set("sendDate", talk["sendDate"]);
        for (auto& message : server.State()["said"].Items())
            if (message["_partner"].AsText() == ToText(partner["userId"].AsLong()))
                shown.Set("sendDate", message["sendDate"]);
    }
    return list;
}

Json RoomList(GameServer& server, const Call& call, const std::string& kind, const std::string& partner) {
    if (call.path == "/Msg/getMsgList" && IsFriends(kind)) return Partners(server, kind);
    if (kind == RAID) return RaidCalls::List(server);
    Json list = Json::MakeArray();
    if (kind == WAR) {
        const Json guild = GuildState::Guild(server, GuildState::OwnGuild(server));
        list.Add(
            Object({{"guildName", guild["guildName"]}, {"emblemId", guild["emblemId"]}, {"noticeList", Wars(server)}}));
        return list;
    }
    const auto& said = server.State()["said"].Items();
    const std::string unread = RoomOf(kind).unread;
    for (auto message = said.rbegin(); message != said.rend(); ++message)
        if (IsOfRoom(*message, kind, partner) && (*message)["_circle"].AsLong() == CircleOf(server, unread))
            list.Add(*message);
    if (!HasSamples(server, unread)) return list;
    const Json samples = server.Sample(IsFriends(kind) ? "/Msg/getFriendMsg" : "/Msg/getMsgList");
    for (auto& sample : samples[ListOf(call, kind)].Items())
        if ((!sample["_room"] || ToText(sample["_room"].AsLong()) == kind) &&
            (!sample["_partner"] || ToText(sample["_partner"].AsLong()) == partner)) {
            Json& shown = list.Add(sample);
            if (sample["newFlg"] && IsRead(server, IsFriends(kind) ? TalkWith(partner) : RoomOf(kind).unread))
                shown.Set("newFlg", 0);
        }
    return list;
}

// A room keeps its newest messages.
int64_t Keep(GameServer& server, Json message) {
    constexpr int64_t FIRST_ID = 100000;
    constexpr ptrdiff_t KEPT = 100;
    const Json& said = server.State()["said"];
    const auto isThere = [&](const Json& one) {
        return IsOfRoom(one, message["_room"].AsText(), message["_partner"].AsText());
    };
    ptrdiff_t tooOld = std::ranges::count_if(said.Items(), isThere) + 1 - KEPT;
    int64_t id = FIRST_ID;
    Json kept = Json::MakeArray();
    for (auto& one : said.Items()) {
        id = std::max({id, one["id"].AsLong() + 1, one["_id"].AsLong() + 1});
        if (!isThere(one) || tooOld-- <= 0) kept.Add(one);
    }
    message.Set(IsFriends(message["_room"].AsText()) ? "_id" : "id", id);
    message.Set("_circle", CircleOf(server, RoomOf(message["_room"].AsText()).unread));
    kept.Add(std::move(message));
    server.Keep("said", std::move(kept));
    return id;
}

// Now and then somebody in the player's guild or legion has something to say, and each day the legion's leader.
void LetCirclesTalk(GameServer& server) {
    static constexpr struct {
        const char *kind, *lines, *circle;
        int64_t seconds, most;
    } TALKERS[] = {
        {"1", "guild", "guildId", 480, 4}, {"9", "legion", "legionId", 3600, 4}, {"10", "leader", "", 86400, 3}};
    std::vector<Json> everybody;  // copied once, however much was said
    for (auto& talker : TALKERS) {
        const int64_t circle = CircleOf(server, RoomOf(talker.kind).unread);
        const auto talk = [&](Dice& dice, DateTime at) {
            if (circle == 0) return;
            const bool leads = !*talker.circle;
            std::vector<const Json*> people;
            if (!leads && everybody.empty()) everybody = People::All(server);
            for (auto& one : everybody)
                if (!leads && one[talker.circle].AsLong() == circle) people.push_back(&one);
            if (people.empty() && !leads) return;
            const Json lines = server.Sample("/rules/talk")[talker.lines + (leads ? ToText(circle) : "")];
            const Json who = leads ? Json() : *people[static_cast<size_t>(dice.Roll(std::ssize(people)))];
            // Nobody repeats what has just been said.
            constexpr size_t REMEMBERED = 12;
            const auto& said = server.State()["said"].Items();
            Json fresh = Json::MakeArray();
            for (auto& line : lines.Items())
                if (std::none_of(said.end() - static_cast<ptrdiff_t>(std::min(said.size(), REMEMBERED)), said.end(),
                                 [&](auto& one) { return one["msg"].AsText() == line["msg"].AsText(); }))
                    fresh.Add(line);
            const Json& line = dice.Pick(fresh.Count() > 0 ? fresh : lines);
            Json message = Object({{"_room", talker.kind},
                                   {"_partner", "0"},
                                   {"sendDate", at.ToText()},
                                   {"msg", line["msg"].AsText()},
                                   {"stampId", line["stampId"].AsLong()},
                                   {"newFlg", 1}});
            if (!leads)
                Set(message, {{"mCharaId", who["chara"]}, {"userId", who["userId"]}, {"userName", who["userName"]}});
            Keep(server, std::move(message));
        };
        CatchUp(server, talker.lines + std::string(" talk"), talker.seconds, talk, talker.most);
    }
}

// To whom the player has written, he answers once he has been here again.
void LetFriendsAnswer(GameServer& server) {
    std::map<std::string, Json> talks;  // the last message of each
    for (auto& message : server.State()["said"].Items())
        if (IsFriends(message["_room"].AsText())) talks[message["_partner"].AsText()] = message;
    for (auto& [partner, last] : talks) {
        const Json person = People::Find(server, ParseLong(partner, 0));
        if (!last["sendFlg"].AsLong() || !MayTalk(person)) continue;
        const std::string seen = People::SeenLast(server, person), &written = last["sendDate"].AsText();
        if (seen <= written) continue;
        const Json lines = server.Sample("/rules/talk")["friend"];
        const Json line = Dice(partner + written).Pick(lines);
        Keep(server, Object({{"_room", last["_room"]},
                             {"_partner", partner},
                             {"sendDate", seen},
                             {"mCharaId", person["chara"]},
                             {"msg", line["msg"].AsText()},
                             {"stampId", line["stampId"].AsLong()},
                             {"newFlg", 1}}));
    }
}
void LetOthersTalk(GameServer& server) {
    LetCirclesTalk(server);
    LetFriendsAnswer(server);
}

// Nobody writes where only the game tells something, nor to whom he does not know.
bool IsRefused(GameServer& server, Call& call) {
    const std::string kind = call.Text("msgType"), list = ListOf(call, kind);
    if (!CommandRecords::Find(call.path)->reply.record().Find(std::string_view(list)))
        call.Refuse(eRefusal::NOT_FOLLOWING);
    if (!IsFriends(kind) || call.path == "/Msg/getMsgList") return call.code != 0;
    const Json person = People::Find(server, call.Number("userId"));
    const int64_t block = person["blockFlag"].AsLong();
    if (call.path == "/Msg/sendMsg" && block != 0)
        call.Refuse(block == 1 ? eRefusal::BLOCKED_BY_OTHER : eRefusal::BLOCKED);
    else if (!person["friendType"].AsLong())
        call.Refuse(eRefusal::NOT_FOLLOWING);
    return call.code != 0;
}

void ListRoom(GameServer& server, Call& call) {
    if (IsRefused(server, call)) return;
    LetOthersTalk(server);
    const std::string kind = call.Text("msgType");
    const std::string partner = call.path == "/Msg/getMsgList" ? "0" : call.Text("userId");
    const std::string list = ListOf(call, kind);
    Json reply = Json::MakeObject();
    reply.Set(list, RoomList(server, call, kind, partner));
    for (size_t i = 0; i < call.reply->Count(); ++i)  // without the other rooms' lists
        if (const std::string& key = call.reply->Key(i); !key.ends_with("List")) reply.Set(key, (*call.reply)[i]);
    if (reply["userName"]) reply.Set("userName", NameOf(server, partner));
    *call.reply = std::move(reply);
    if (!IsFriends(kind))
        Read(server, RoomOf(kind).unread);
    else if (partner != "0")
        Read(server, TalkWith(partner));
    SetUnread(server, call);
    if (call.path != "/Msg/getMsgList") return;
    call.Set("raidFlg", int64_t(RaidCalls::AreThere(server)));
    if (auto& phrases = server.State()["phrases"]) call.Set("templateMsgList", phrases);
}

// The newest message is told once, and before it what is rare: how a battle ended, and who asks for help.
void TellNewest(GameServer& server, Call& call) {
    LetOthersTalk(server);
    SetUnread(server, call);
    call.Set("raidFlg", int64_t(RaidCalls::AreThere(server)));
    call.Set("raidRescueFlg", int64_t((*call.reply)["unreadCountList"][0]["noticeRaid"].AsLong() > 0));
    constexpr int64_t ASKS_FOR_HELP = 2;
    const auto tell = [&](const std::string& kind, const Json& when, JsonValues::Values news) {
        Json list = Json::MakeArray();
        Set(list.Add(Object(news)), {{"msgType", int64_t(ParseInt(kind, 0))}, {"sendDt", when}});
        call.Set("newMsgList", std::move(list));
    };
    const auto isUntold = [&](const char* told, const Json& one, const Json& when) {
        if (one["newFlg"].AsLong() != 1 || when.AsText() <= KnownUntil(server, told)) return false;
        server.Keep(told, when);
        return true;
    };
    const Json wars = Wars(server), calls = RaidCalls::List(server), &war = wars[0], &raid = calls[0];
    if (isUntold("toldWar", war, war["sendDt"])) {
        const Json guild = GuildState::Guild(server, GuildState::OwnGuild(server));
        return tell(WAR, war["sendDt"],
                    {{"msgId", war["msgId"]},
                     {"param1", war["param1"]},
                     {"guildName", guild["guildName"]},
                     {"emblemId", guild["emblemId"]}});
    }
    if (isUntold("toldRaid", raid, raid["sendDate"]))
        return tell(RAID, raid["sendDate"],
                    {{"mCharaId", raid["mCharaId"]}, {"userName", raid["userName"]}, {"status", ASKS_FOR_HELP}});
    const auto& said = server.State()["said"].Items();
    if (said.empty() || !IsNew(server, said.back(), RoomName(said.back()))) return;
    const Json newest = said.back();
    const bool isFriends = IsFriends(newest["_room"].AsText());
    const Json& id = newest[isFriends ? "_id" : "id"];
    if (server.State()["toldMessage"].AsLong() == id.AsLong()) return;
    server.Keep("toldMessage", id);
    tell(newest["_room"].AsText(), newest["sendDate"],
         {{"mCharaId", newest["mCharaId"]},
          {"userName", isFriends ? NameOf(server, newest["_partner"].AsText()) : newest["userName"].AsText()},
          {"msg", newest["msg"]},
          {"stampId", newest["stampId"]}});
}

void Say(GameServer& server, Call& call) {
    if (IsRefused(server, call)) return;
    LetOthersTalk(server);  // what was said meanwhile stands above
    const std::string kind = call.keys["msgType"].AsText();
    Json message = Object({{"_room", kind},
                           {"_partner", call.keys["userId"].AsText()},
                           {"sendDate", server.Now().ToText()},
                           {"mCharaId", People::Find(server, server.UserId())["chara"]},
                           {"msg", call.keys["msg"].AsText()},
                           {"stampId", int64_t(ParseInt(call.keys["stampId"].AsText(), 0))}});
    if (IsFriends(kind)) {
        message.Set("sendFlg", 1);
    } else {
        message.Set("userId", server.UserId());
        message.Set("userName", server.State()["userName"].AsText());
    }
    call.Set("sendMsgId", Keep(server, std::move(message)));
    ListRoom(server, call);
}

void EditPhrase(GameServer& server, Call& call) {
    Json phrases = Json::MakeArray();
    if (call.keys["resetFlag"].AsText() != "1") {
        const std::string index = call.keys["msgNo"][0].AsText();
        for (auto& phrase : server.State()["phrases"].Items())
            if (ToText(phrase["msgNo"].AsLong()) != index) phrases.Add(phrase);
        Json phrase = Object({{"msgNo", int64_t(ParseInt(index, 0))}, {"msg", call.keys["msg"][0].AsText()}});
        phrases.Add(std::move(phrase));
    }
    server.Keep("phrases", std::move(phrases));
}

// The favourites come first, in their order.
void ListStamps(GameServer& server, Call& call) {
    const auto& favorites = server.State()["favoriteStamps"].Items();
    std::vector<Json> stamps = server.Sample("/Stamp/getStampList")["stampList"].Items();
    const auto place = [&](const Json& stamp) {
        return std::ranges::find(favorites, ToText(stamp["itemId"].AsLong()), &Json::AsText) - favorites.begin();
    };
    std::ranges::stable_sort(stamps, {}, place);
    Json list = Json::MakeArray();
    for (auto& stamp : stamps) {
        stamp.Set("seq", static_cast<int64_t>(list.Count()));
        stamp.Set("favoriteFlag", int64_t(place(stamp) < std::ssize(favorites)));
        list.Add(stamp);
    }
    call.Set("stampList", std::move(list));
}
void ChooseStamps(GameServer& server, Call& call) {
    server.Keep("favoriteStamps", call.keys["stampItemId"] ? call.keys["stampItemId"] : Json::MakeArray());
    ListStamps(server, call);
}
}  // namespace

int64_t ChatRooms::AddInBattle(GameServer& server, int64_t userId, DateTime at, const std::string& text) {
    const Json who = People::Find(server, userId);
    return Keep(server, Object({{"_room", "2"},
                                {"_partner", "0"},
                                {"sendDate", at.ToText()},
                                {"mCharaId", who["chara"]},
                                {"userId", userId},
                                {"userName", who["userName"]},
                                {"msg", text},
                                {"newFlg", 1}}));
}

// What others have said before are the samples of server/Msg, each with its `_room`, the newest first; what they and
// the player say since, and his phrases and favourite stamps, are kept with his state.
void ChatRules(ServerRules& rules) {
    rules.Answer({
        {"/Msg/getUnreadCount", TellNewest},
        {"/Msg/getMsgList", ListRoom},
        {"/Msg/getFriendMsg", ListRoom},
        {"/Msg/sendMsg", Say},
        {"/Msg/editMsg", EditPhrase},
        {"/Stamp/getStampList", ListStamps},
        {"/Stamp/editFavoriteStampList", ChooseStamps},
    });
    rules.AtHome("stampListFlg", ListStamps);
}
