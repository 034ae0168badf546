#include "localserver/FriendRules.h"

#include <algorithm>
#include <map>

#include "engine/base/DateTime.h"
#include "engine/base/Number.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"
#include "localserver/People.h"
#include "localserver/QuestBook.h"
#include "localserver/ServerRules.h"
#include "localserver/WarDay.h"

namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr int64_t PAGE = 10;
enum Relation { FOLLOWER = 1, FOLLOW = 2 };  // friendType is the sum
enum Block { BY_OTHER = 1, BY_PLAYER = 2 };  // blockFlag is the sum

struct List {
    Json entries = Json::MakeArray();
    int64_t count = 0;
    int64_t Pages() const { return std::max<int64_t>(1, (count + PAGE - 1) / PAGE); }
};
// Page 0 is all of them.
List ListOf(GameServer& server, const char* key, int64_t bit, int64_t page) {
    List list;
    for (auto& person : People::All(server)) {
        if (!(person[key].AsLong() & bit)) continue;
        if (page == 0 || list.count / PAGE == page - 1) list.entries.Add(People::UserData(server, person));
        ++list.count;
    }
    return list;
}
void TellList(GameServer& server, Call& call, const char* name, const char* key, int64_t bit, int64_t page) {
    List list = ListOf(server, key, bit, page);
    std::string what = name;  // "Follower" or "Block"
    call.Set("pageMax" + what, list.Pages());
    call.Set("number" + what, list.count);
    what[0] = static_cast<char>(what[0] - 'A' + 'a');
    call.Set(what + "List", std::move(list.entries));
}
void TellFollowers(GameServer& server, Call& call, int64_t page) {
    TellList(server, call, "Follower", "friendType", FOLLOWER, page);
}
void TellBlocked(GameServer& server, Call& call, int64_t page) {
    TellList(server, call, "Block", "blockFlag", BY_PLAYER, page);
}
void TellAll(GameServer& server, Call& call) {
    LetOthersVisit(server);
    call.Set("followList", ListOf(server, "friendType", FOLLOW, 0).entries);
    TellFollowers(server, call, 1);
    TellBlocked(server, call, 1);
    // Who came since his last day here is new. The game asks several times a day, also when nobody looks.
    const Json days = server.State()["followersSeen"];  // when he first looked: the day before this one, and today
    const std::string now = server.Now().ToText();
    if (days[1].AsText().substr(0, 10) != now.substr(0, 10)) {
        Json seen = Json::MakeArray();
        seen.Add(days ? days[1] : Json(server.Began().ToText()));
        seen.Add(now);
        server.Keep("followersSeen", std::move(seen));
    }
    call.Set("checkDate", server.State()["followersSeen"][0]);
}

// One bit of a relation comes or goes; what has happened already may have a code.
struct Step {
    const char* key;
    int64_t bit;
    bool comes;
    int32_t refusal;
};
void Take(GameServer& server, Call& call, const Step& step) {
    const int64_t userId = call.Number("userId");
    const Json person = People::Find(server, userId);
    const int64_t value = person[step.key].AsLong(), block = person["blockFlag"].AsLong();
    const bool follows = step.bit == FOLLOW && step.comes && std::string_view(step.key) == "friendType";
    constexpr int32_t FOLLOWS_MOST = -20824;
    if (follows && (block & BY_OTHER)) return call.Refuse(eRefusal::BLOCKED_BY_OTHER);
    if (!person || userId == server.UserId() || bool(value & step.bit) == step.comes)
        return step.refusal == 0 ? call.Forged() : call.Refuse(step.refusal);
    const int64_t most = server.Setting("maxFollowCount");
    if (follows && ListOf(server, "friendType", FOLLOW, 1).count >= most) return call.Refuse(FOLLOWS_MOST);
    People::Change(server, userId, {{step.key, value ^ step.bit}});
    // Whom the player blocks does not follow him any more.
    if (step.comes && !follows)
        People::Change(server, userId, {{"friendType", person["friendType"].AsLong() & ~int64_t(FOLLOWER)}});
}
ServerRules::Rule Rule(const Step& step) {
    return [step](auto& server, auto& call) { Take(server, call, step); };
}

void Like(GameServer& server, Call& call) {
    const int64_t userId = call.Number("targetUserId");
    const Json person = People::Find(server, userId);
    const int64_t likes = person["likes"].AsLong() + !person["liked"].AsLong();
    People::Change(server, userId, {{"likes", likes}, {"liked", 1}});
    call.Set("totalLikeCount", likes);
}

void Search(GameServer& server, Call& call) {
    Json found = Json::MakeArray();
    for (auto& person : People::Search(server, call.Text("openId"), call.Text("userName")))
        found.Add(People::UserData(server, person));
    call.Set("userList", std::move(found));
}

// An offer that was answered is no longer listed.
void CloseOffers(GameServer& server, Call& call) {
    Json answered = server.State()["answeredOffers"] ? server.State()["answeredOffers"] : Json::MakeArray();
    const Json& ids = call.keys["applyId"];
    if (ids.GetKind() != Json::Array) answered.Add(ids);
    for (auto& id : ids.Items()) answered.Add(id);
    server.Keep("answeredOffers", std::move(answered));
}
void AnswerOffer(GameServer& server, Call& call) {
    constexpr int64_t PERMIT = 2;
    const Json open = GuildOffers(server);
    const auto offer = std::ranges::find(open.Items(), call.Number("applyId"),
                                         [](auto& one) { return one["entryList"]["applyId"].AsLong(); });
    if (offer == open.Items().end()) return call.Refuse(eRefusal::REQUEST_GONE);
    const int64_t guildId = (*offer)["guildStandardInfo"]["guildId"].AsLong();
    const bool comes = call.Number("acceptStatus") == PERMIT;
    if (comes && GuildState::IsFull(server, guildId)) return call.Refuse(eRefusal::GUILD_FULL);
    CloseOffers(server, call);
    if (comes) GuildState::Enter(server, guildId);
}
void ListOffers(GameServer& server, Call& call) {
    call.Set({{"scoutAcceptList", GuildOffers(server)}, {"gvgEventType", GuildState::EventType(server)}});
}
}  // namespace

// As the guilds are now; their leaders have written. Who wants no offers gets none.
Json GuildOffers(GameServer& server) {
    Json open = Json::MakeArray();
    if (const Json& wanted = server.State()["guildScoutFlg"]; wanted && !wanted.AsLong()) return open;
    const Json sample = server.Sample("/Guild/getScoutAcceptList");
    const Json& answered = server.State()["answeredOffers"];
    for (auto& offer : sample["scoutAcceptList"].Items()) {
        Json entry = offer["entryList"];
        const std::string id = ToText(entry["applyId"].AsLong());
        const int64_t guildId = offer["guildStandardInfo"]["guildId"].AsLong();
        if (guildId == GuildState::OwnGuild(server) ||
            std::ranges::any_of(answered.Items(), [&](auto& one) { return one.AsText() == id; }))
            continue;
        entry.Set("memberList", GuildState::Member(server, GuildState::Members(server, guildId)[0]));
        open.Add(Object({{"entryList", entry}, {"guildStandardInfo", GuildState::Standard(server, guildId)}}));
    }
    return open;
}

std::string NameOf(GameServer& server, const std::string& userId) {
    return People::Find(server, ParseLong(userId, 0))["userName"].AsText();
}

void TellRelations(GameServer& server, Json& reply) {
    int64_t follow = 0, follower = 0, mutual = 0;
    for (auto& person : People::All(server)) {
        const int64_t type = person["friendType"].AsLong();
        follow += (type & FOLLOW) != 0, follower += (type & FOLLOWER) != 0, mutual += type == FOLLOW + FOLLOWER;
    }
    for (auto [key, count] :
         {std::pair{"numberFollow", follow}, {"numberFollower", follower}, {"numberFollowMutual", mutual}})
        reply.Set(key, count);
}

void LetOthersVisit(GameServer& server) {
    constexpr int64_t SECONDS = 3 * 3600;
    std::vector<Json> people;  // copied once, however many visits there were
    CatchUp(server, "visitors", SECONDS, [&](Dice& dice, DateTime at) {
        if (people.empty()) people = People::All(server);
        if (people.empty() || !dice.Percent(60)) return;
        Json* visitor = &people[static_cast<size_t>(dice.Roll(std::ssize(people)))];
        for (auto& person : people)
            if (person["friendType"].AsLong() == FOLLOW && dice.Percent(20)) visitor = &person;
        Json& who = *visitor;
        if (who["blockFlag"].AsLong()) return;
        if (const int64_t type = who["friendType"].AsLong();
            !(type & FOLLOWER) && dice.Percent(type == FOLLOW ? 60 : 15)) {
            People::Change(server, who["userId"].AsLong(),
                           {{"friendType", type | FOLLOWER}, {"followed", at.ToText()}});
            who.Set("friendType", type | FOLLOWER);
        }
        Json likes = Json::MakeArray();
        likes.Add(Object({{"userId", who["userId"]}, {"execDt", at.ToText()}}));
        for (auto& like : server.State()["likes"].Items())
            if (like["userId"].AsLong() != who["userId"].AsLong())
                likes.Add(like);
            else
                return;  // nobody does it twice
        server.Keep("likes", std::move(likes));
    });
}

bool MayTalk(const Json& person) { return person["friendType"].AsLong() && !person["blockFlag"].AsLong(); }

Json TalkPartners(GameServer& server, bool followers) {
    Json partners = Json::MakeArray();
    for (auto& person : People::All(server)) {
        const int64_t type = person["friendType"].AsLong();
        if (!MayTalk(person) || !(type & (followers ? FOLLOWER : FOLLOW))) continue;
        partners.Add(Object({{"userId", person["userId"]},
                             {"userName", person["userName"]},
                             {"mCharaId", person["chara"]},
                             {"playerLevel", person["playerLevel"]},
                             {"eachOtherFlag", int64_t(type == FOLLOW + FOLLOWER)}}));
    }
    return partners;
}

void TellPerson(GameServer& server, Call& call) {
    const Json person = People::Find(server, call.Number("targetUserId"));
    const int64_t guildId = GuildState::GuildOf(person);
    const Json guild = GuildState::Guild(server, guildId);
    Json& reply = *call.reply;
    const Json shown = People::Shown(
        server, person,
        {"userName", "openId", "profile", "friendType", "blockFlag", "playerLevel", "vipIdList", "eventPlateList"});
    for (size_t i = 0; i < shown.Count(); ++i) reply.Set(shown.Key(i), shown[i]);
    reply.Set("lastAccessDate", People::SeenLast(server, person));
    reply.Set("beginnerDate", People::BeginnerUntil(server, person));
    for (const char* key : {"guildName", "emblemId", "guildRank"})
        if (guild) reply.Set(key, guild[key]);
    reply.Set("memberNum", static_cast<int64_t>(GuildState::Members(server, guildId).size()));
    reply.Set("guildId", guildId);
    reply.Set("guilPostType", person["guildId"].AsLong() > 0 ? person["post"] : Json(int64_t(GuildState::BOSS)));
    const Json& own = server.State()["guild"]["guildId"];
    const int64_t ownGuild = own ? own.AsLong() : Belongings::Figure(server, "guildId");
    reply.Set("scoutFlg", ownGuild == person["guildId"].AsLong() ? 2 : person["scoutFlg"].AsLong());
    Json cards = Json::MakeArray();
    reply.Set("honorData", GuildState::Honour(server, guild));
    for (const char* card : {"chara", "helper"})
        cards.Add(People::Card(server, person[card].AsLong(), person["level"].AsLong()));
    reply.Set("avatarReserveList", std::move(cards));
    reply.Set("bpMax", server.Table("m_user_lv_int").Find(person["playerLevel"].AsLong())["COST"]);
    // Who is liked is followed, and the player counts, too.
    const int64_t followers = person["likes"].AsLong() / 9, relation = person["friendType"].AsLong();
    reply.Set("numberFollower", followers + bool(relation & FOLLOW));
    reply.Set("numberFollowMutual",
              followers * (30 + call.Number("targetUserId") % 50) / 100 + (relation == FOLLOW + FOLLOWER));
    reply.Set("totalLikeCount", person["likes"]);
    reply.Set("likeExecutable", int64_t(!person["liked"].AsLong()));
}

Json Helpers(GameServer& server) {
    enum UnitType : int64_t { STRANGER, FOLLOWED, FRIEND };
    constexpr int64_t STRANGERS = 20, ABOVE = 12;
    // Strangers who are far ahead of the player would win his fights for him. Who has got there only since he began
    // lends him nobody above that.
    const int64_t most = Belongings::Figure(server, "playerLevel") + ABOVE;
    Json list = Json::MakeArray();
    int64_t strangers = 0;
    for (auto& person : People::All(server)) {
        if (person["blockFlag"].AsLong()) continue;
        const int64_t relation = person["friendType"].AsLong();
        const int64_t type = relation == FOLLOWER + FOLLOW ? FRIEND : relation == FOLLOW ? FOLLOWED : STRANGER;
        const int64_t level = person["level"].AsLong();
        if (type == STRANGER && (level - person["grown"].AsLong() > most || ++strangers > STRANGERS)) continue;
        Json& unit = list.Add(Object({{"userId", person["userId"]},
                                      {"unitType", type},
                                      {"playerName", person["userName"]},
                                      {"playerLevel", person["playerLevel"]},
                                      {"lastAccessDate", People::SeenLast(server, person)}}));
        Json card = People::Card(server, person["helper"].AsLong(), type == STRANGER ? std::min(level, most) : level);
        card.Set("supportCharaList", Json::MakeArray());
        unit.Set("charaList", std::move(card));
        unit.Set("rewardKind", 5);
        unit.Set("rewardCount", int64_t(type == STRANGER ? 5 : 10));
    }
    return list;
}

// With a piece in each place, as good as its wearer.
static Json Dressed(GameServer& server, Json card, Dice& dice) {
    constexpr int64_t BETTER = 12, BEST = 4;
    const int64_t level = card["level"].AsLong(), rarity = std::min(level / BETTER, BEST);
    for (int64_t place = 1; place <= 3; ++place) {
        Json fitting = Json::MakeArray();
        for (auto row : server.Table("m_equip_int"))
            if (row["KIND"] == place && row["RARITY"] == rarity && row["STRENGTH"] == 0)
                fitting.Add(Object({{"mEquipId", row["ID"]},
                                    {"equipLevel", 1 + level / 5},
                                    {"equipAbilityLevel", row["ABILITY_LEVEL"]}}));
        card.Set("equipId" + ToText(place), dice.Pick(fitting));
    }
    return card;
}

// Who has won a quest, and with whom: some of those who are ahead of the player and of its enemies.
static void TellWinners(GameServer& server, Call& call) {
    constexpr size_t SHOWN = 6;
    constexpr int64_t AHEAD = 5;
    const size_t places = call.Number("questType") == QuestBook::PVE ? 10 : 4;  // a guild's corps stands in two lines
    const auto quest = QuestBook(server).Find(call.Number("mQuestId"), "mQuestId");
    const int64_t level = std::max(Belongings::Figure(server, "playerLevel") + AHEAD, quest.Level()),
                  needed = quest.quest["sallyVal1"].AsLong();  // whom it takes along; 0: it is open to everybody
    auto people = People::All(server);
    const auto& characters = server.Table("m_character_int");
    std::erase_if(people, [&](auto& one) {
        int64_t found = needed == 0;
        for (size_t place = 0; place < places; ++place)
            found += characters.Find(one["corps"][place]["mCharaId"].AsLong())["PERSON"] == needed;
        return one["blockFlag"].AsLong() || one["playerLevel"].AsLong() < level || found == 0;
    });
    Dice dice("winners " + ToText(call.Number("mQuestId")));
    Json list = Json::MakeArray();
    for (size_t i = 0; i < std::min(SHOWN, people.size()); ++i) {
        std::swap(people[i], people[i + static_cast<size_t>(dice.Roll(std::ssize(people) - static_cast<int64_t>(i)))]);
        Json cards = Json::MakeArray();
        for (size_t place = 0; place < places; ++place) {
            // Nobody stands in both lines.
            const Json& others = people[place < 5 ? i : people.size() - 1 - i]["corps"];
            const int64_t chara = others[place % 5]["mCharaId"].AsLong(),
                          reached = people[i]["corps"][place % 5]["level"].AsLong();
            const Json card = People::Card(server, chara, std::min(reached, Belongings::LevelCap(server, chara)));
            cards.Add(Dressed(server, card, dice));
        }
        Json& row = list.Add(People::Shown(server, people[i], {"userId", "userName", "mCharaId"}));
        row.Set("beginnerDate", People::BeginnerUntil(server, people[i]));
        row.Set("userCharaList", std::move(cards));
    }
    call.Set("clearCorpsList", std::move(list));
}

void FriendRules(ServerRules& rules) {
    const auto page = [](Call& call) { return ParseInt(call.keys["page"].AsText(), 1); };
    rules.After("/Home/getHomeList", [](auto& server, auto&) { LetOthersVisit(server); });
    rules.Answer({
        {"/Friend/getFollowList", TellAll},
        {"/Friend/getFollowerPageList", [page](auto& server, auto& call) { TellFollowers(server, call, page(call)); }},
        {"/Friend/getBlockPageList", [page](auto& server, auto& call) { TellBlocked(server, call, page(call)); }},
        {"/Friend/followUser", Rule({"friendType", FOLLOW, true, -20831})},
        {"/Friend/unfollowUser", Rule({"friendType", FOLLOW, false, eRefusal::NOT_FOLLOWING})},
        {"/Friend/unfollowerUser", Rule({"friendType", FOLLOWER, false, eRefusal::NOT_FOLLOWED})},
        {"/Friend/blockUser", Rule({"blockFlag", BY_PLAYER, true, 0})},
        {"/Friend/unblockUser", Rule({"blockFlag", BY_PLAYER, false, 0})},
        {"/User/execLike", Like},
        {"/User/searchFriend", Search},
        {"/Quest/getClearCorps", TellWinners},
        {"/Guild/acceptScout", WarDay::InPeace(AnswerOffer)},
        {"/Guild/applyScoutReject", CloseOffers},
        {"/Guild/getScoutAcceptList", ListOffers},
    });
}
