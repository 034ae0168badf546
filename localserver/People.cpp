#include "localserver/People.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <set>

#include "engine/base/Number.h"
#include "localserver/GuildState.h"
#include "localserver/LegionRules.h"
#include "localserver/Moves.h"
#include "localserver/ShopRules.h"

namespace {
using namespace JsonValues;
enum ePost { BOSS = 1, UNDER_BOSS, DEPUTY, COMRADE, MEMBER };
// With those of the file as many as the leagues' tournaments take. The first are nearly full and fight wars, the others
// have a few members each.
constexpr int64_t FIRST_GUILD = 4001, GUILDS = 189, BIG_GUILDS = 14, OF_BIG = 18;
// Players of whom only the rankings tell come after those with a name.
constexpr int64_t FIRST_PLAYER = 210000, NAMED = 852, CROWD = 3000;
constexpr const char *CHANGES = "people", *MADE_GUILDS = "guilds", *OPEN_ID = "TABI";

// Whom a player can have; the book knows them all.
Json Characters(GameServer& server) {
    Json list = Json::MakeArray();
    for (auto row : server.Table("m_character_int"))
        if (row["BOOK_NO"] > 0 && row["RARITY"] > 0) list.Add(row["ID"]);
    return list;
}
const Json& KnownCharacters(GameServer& server) { return server.Once("characters", Characters); }

int64_t Days(GameServer& server) { return (server.Now() - server.Began()).ticks / TimeSpan::DAY; }
// The levels that somebody has gained since the player began: many at first, fewer the higher he is.
int64_t Growth(GameServer& server, const Json& person) {
    constexpr int64_t HIGHEST = 100;
    Dice dice("growth " + ToText(person["userId"].AsLong()));
    const int64_t days = Days(server), pace = dice.Roll(60, 400);  // days for half of what he lacks
    return std::max<int64_t>(HIGHEST - person["playerLevel"].AsLong(), 0) * days / (days + pace);
}

Json MakePerson(Dice& dice, const Json& words, int64_t number) {
    Json person = Json::MakeObject();
    // Every first and last half of a name meets once.
    const auto firsts = static_cast<int64_t>(words["names"].Count()),
               lasts = static_cast<int64_t>(words["endings"].Count());
    const std::string name = words["names"][static_cast<size_t>(number % firsts)].AsText() +
                             words["endings"][static_cast<size_t>((number / firsts + number * 7) % lasts)].AsText();
    const int64_t level = std::min<int64_t>(5 + dice.Roll(50) + dice.Roll(50), 100);
    constexpr int64_t AWAY[] = {2, 15, 45, 90, 180, 400, 900, 1500, 3000, 9000};
    person.Set("userId", FIRST_PLAYER + number);
    person.Set("openId", OPEN_ID + ToTextPadded(number, 4));
    person.Set("userName", name);
    person.Set("playerLevel", level);
    person.Set("profile", dice.Pick(words["profiles"]));
    for (const char* none : {"friendType", "blockFlag"}) person.Set(none, 0);
    person.Set("legionId", dice.Roll(1, 3));
    person.Set("legionLevel", std::max<int64_t>(dice.Roll(10), 1));
    const int64_t away = AWAY[dice.Roll(std::size(AWAY))];
    person.Set("likes", dice.Roll(level * 20));
    person.Set("minutesAgo", away + dice.Roll(away));
    return person;
}
int64_t GuildOf(int64_t number) {
    constexpr int64_t ONE_IS_FREE = 8;
    const int64_t others = number - BIG_GUILDS * OF_BIG;
    if (others < 0) return FIRST_GUILD + number % BIG_GUILDS;
    return others % ONE_IS_FREE == ONE_IS_FREE - 1 ? 0 : FIRST_GUILD + BIG_GUILDS + others % (GUILDS - BIG_GUILDS);
}
// The five that fight for him; the first is shown, unless the person says whom. All have grown with him.
void AddCorps(GameServer& server, Json& person) {
    const Json& characters = KnownCharacters(server);
    Dice dice("corps " + ToText(person["userId"].AsLong()));
    constexpr int64_t OF_LEVEL = 110;
    Json corps = Json::MakeArray();
    int64_t force = 0;
    const int64_t grown = Growth(server, person);
    const int64_t start = dice.Roll(static_cast<int64_t>(characters.Count()));
    for (int64_t i = 0; i < 5; ++i) {
        const int64_t taste = i < 2 ? 0 : person["userId"].AsLong() % 7, next = start + i * 5 + taste;
        const int64_t chara = i == 0 && person["chara"]
                                  ? person["chara"].AsLong()
                                  : characters[static_cast<size_t>(next) % characters.Count()].AsLong();
        const int64_t level =
            std::clamp<int64_t>(
                i == 0 && person["level"] ? person["level"].AsLong() : person["playerLevel"].AsLong() - dice.Roll(8), 1,
                Belongings::LevelCap(server, chara)) +
            grown;
        corps.Add(Object({{"mCharaId", chara}, {"level", level}}));
        force += 900 + level * OF_LEVEL;
    }
    if (!person["chara"]) person.Set("chara", corps[0]["mCharaId"]);
    person.Set("level", corps[0]["level"]);
    if (!person["helper"]) person.Set("helper", corps[1]["mCharaId"]);
    person.Set("corps", std::move(corps));
    person.Set("corpsForce", force), person.Set("beganForce", force - 5 * grown * OF_LEVEL);
    person.Set("grown", grown);
    person.Set("beganLevel", person["playerLevel"]), person.Set("playerLevel", person["playerLevel"].AsLong() + grown);
}
// In each guild the strongest leads.
void GivePosts(std::vector<Json>& people) {
    std::map<int64_t, std::vector<Json*>> guilds;
    for (Json& person : people)
        if (person["guildId"].AsLong() > 0) guilds[person["guildId"].AsLong()].push_back(&person);
    for (auto& [guild, members] : guilds) {
        std::ranges::stable_sort(members, std::greater(), [](Json* one) { return (*one)["beganLevel"].AsLong(); });
        for (size_t i = 0; i < members.size(); ++i)
            if (!(*members[i])["post"])
                members[i]->Set("post", i < 2 ? int64_t(BOSS + i) : i < 5 ? int64_t(DEPUTY) : int64_t(COMRADE));
    }
}
// The many who only take part in contests, without their corps.
Json MakeCrowd(GameServer& server) {
    const Json words = server.Sample("/rules/people");
    Json crowd = Json::MakeArray();
    for (int64_t number = NAMED; number < NAMED + CROWD && words["names"]; ++number) {
        Dice dice("person " + ToText(number));
        Json& person = crowd.Add(MakePerson(dice, words, number));
        person.Set("userName", person["userName"].AsText() + ToText(dice.Roll(10, 99)));
        person.Set("guildId", 0);
    }
    return crowd;
}
const Json& Crowd(GameServer& server) { return server.Once("crowd", MakeCrowd); }
Json MakePeople(GameServer& server) {
    const Json words = server.Sample("/rules/people");
    std::vector<Json> people = words["people"].Items();
    std::set<std::string> names;
    for (auto& person : people) names.insert(person["userName"].AsText());
    for (int64_t i = 0; i < NAMED && words["names"]; ++i) {
        Dice dice("person " + ToText(i));
        Json person = MakePerson(dice, words, i);
        person.Set("guildId", GuildOf(i));
        while (!names.insert(person["userName"].AsText()).second)
            person.Set("userName", person["userName"].AsText() + "丸");
        people.push_back(std::move(person));
    }
    Json list = Json::MakeArray();
    for (Json& person : people) AddCorps(server, person);
    GivePosts(people);
    for (Json& person : people) list.Add(std::move(person));
    return list;
}
const std::vector<Json>& Known(GameServer& server) {  // as they are today
    return server.Once("people " + ToText(Days(server)), MakePeople).Items();
}

Json MakeGuilds(GameServer& server) {
    const Json words = server.Sample("/rules/people");
    Json guilds = Json::MakeArray();
    const auto add = [&](Json guild) {
        Dice dice("guild " + ToText(guild["guildId"].AsLong()));
        const std::pair<const char*, int64_t> values[] = {
            {"emblemId", dice.Roll(1, 4)},
            {"guildRank", dice.Roll(1, 20)},
            {"gvgRank", dice.Roll(1, 8)},
            {"gvgDtType1", dice.Roll(1, 3)},
            {"moodType", dice.Roll(1, 3)},
            {"wantedType", dice.Roll(1, 3)},
            {"requestStatus", dice.Roll(1, 2)},
            {"gvgDtType2", dice.Roll(1, 3)},
            {"league", std::ssize(guilds.Items()) / People::OF_A_LEAGUE + 1}};
        for (auto [key, value] : values)
            if (!guild[key]) guild.Set(key, value);
        if (!guild["comment"]) guild.Set("comment", dice.Pick(words["comments"]));
        guilds.Add(std::move(guild));
    };
    for (auto& guild : words["guilds"].Items()) add(guild);
    for (int64_t i = 0; i < GUILDS && words["places"]; ++i) {
        const auto places = static_cast<int64_t>(words["places"].Count()),
                   kinds = static_cast<int64_t>(words["kinds"].Count());
        Json guild =
            Object({{"guildId", FIRST_GUILD + i},
                    {"guildName", words["places"][static_cast<size_t>(i % places)].AsText() +
                                      words["kinds"][static_cast<size_t>((i / places + i) % kinds)].AsText()}});
        add(std::move(guild));
    }
    return guilds;
}

Json Changed(GameServer& server, const Json& person) {
    const Json& changes = server.State()[CHANGES][ToText(person["userId"].AsLong())];
    Json now = person;
    for (size_t i = 0; i < changes.Count(); ++i) now.Set(changes.Key(i), changes[i]);
    // He comes again and again, after twice as long as he was away at first.
    const int64_t away = person["minutesAgo"].AsLong(),
                  passed = (server.Now() - server.Began()).ticks / (60 * TimeSpan::SECOND);
    now.Set("minutesAgo", (passed + away) % (away * 2 + 1));
    return now;
}
}  // namespace

// The player as others see him. His card is the very one that he has chosen.
static Json Player(GameServer& server) {
    const Json cards = Belongings::Get(server, "userCharaList"), profile = VipPass::ProfileList(server)[0];
    const auto card = [&](const char* which) {
        for (auto& one : cards.Items())
            if (one["userCharaId"].AsLong() == profile[which].AsLong()) return one;
        return cards[0];
    };
    const Json shown = card("avatarUserCharacterId");
    return Object({{"userId", server.UserId()},
                   {"openId", server.State()["openId"].AsText()},
                   {"userName", server.State()["userName"].AsText()},
                   {"playerLevel", Belongings::Figure(server, "playerLevel")},
                   {"profile", profile["profile"].AsText()},
                   {"guildId", GuildState::OwnGuild(server)},
                   {"post", GuildState::Own(server)["post"]},
                   {"legionId", server.State()["legion"]["id"].AsLong()},
                   {"legionLevel", Legions::Position(server)},
                   {"corpsForce", GuildState::PlayersForce(server)},
                   {"chara", shown["mCharaId"].AsLong()},
                   {"level", shown["level"].AsLong()},
                   {"helper", card("reserveUserCharacterId")["mCharaId"].AsLong()},
                   {"card", shown}});
}

// All, or only a guild's.
static std::vector<Json> Gather(GameServer& server, std::optional<int64_t> guildId) {
    const Json& changes = server.State()[CHANGES];
    const auto fits = [&](const Json& person, const std::string& id) {
        const Json& moved = changes[id]["guildId"];
        return !guildId || (moved ? moved : person["guildId"]).AsLong() == *guildId;
    };
    std::vector<Json> people;
    for (auto& person : Known(server))
        if (fits(person, ToText(person["userId"].AsLong()))) people.push_back(Changed(server, person));
    for (size_t i = 0; i < changes.Count(); ++i)
        if (const int64_t id = ParseLong(changes.Key(i), 0); id >= FIRST_PLAYER + NAMED && fits({}, changes.Key(i)))
            people.push_back(People::Find(server, id));
    return people;
}
std::vector<Json> People::All(GameServer& server) { return Gather(server, {}); }
Json People::Find(GameServer& server, int64_t userId) {
    if (userId == server.UserId()) return Player(server);
    const int64_t number = userId - FIRST_PLAYER;
    if (number >= NAMED && number < NAMED + CROWD) {
        Json person = Crowd(server)[static_cast<size_t>(number - NAMED)];
        if (person) AddCorps(server, person);
        return Changed(server, person);
    }
    for (auto& person : Known(server))
        if (person["userId"].AsLong() == userId) return Changed(server, person);
    return {};
}
std::vector<Json> People::Search(GameServer& server, const std::string& openId, const std::string& name) {
    constexpr size_t MOST = 50;
    std::vector<Json> found;
    for (auto* people : {&Known(server), &Crowd(server).Items()})
        for (auto& person : *people)
            if (found.size() < MOST &&
                (openId.empty() ? !name.empty() && person["userName"].AsText().find(name) != std::string::npos
                                : person["openId"].AsText() == openId))
                found.push_back(Find(server, person["userId"].AsLong()));
    return found;
}
void People::Change(GameServer& server, int64_t userId, JsonValues::Values values) {
    server.Change(CHANGES, ToText(userId), values);
}

std::vector<Json> People::Guilds(GameServer& server) { return server.Once(MADE_GUILDS, MakeGuilds).Items(); }
Json People::Guild(GameServer& server, int64_t guildId) {
    for (auto& guild : server.Once(MADE_GUILDS, MakeGuilds).Items())
        if (guild["guildId"].AsLong() == guildId) return guild;
    return {};
}
std::vector<Json> People::Members(GameServer& server, int64_t guildId) {
    auto members = guildId > 0 ? Gather(server, guildId) : std::vector<Json>();
    std::ranges::stable_sort(members, {}, [](auto& one) { return one["post"].AsLong(); });
    return members;
}

// Whoever is above the first cap has broken it as often as that takes.
Json People::Card(GameServer& server, int64_t chara, int64_t level) {
    const int32_t rarity = server.Table("m_character_int").Find(chara)["RARITY"];
    int64_t levelMax = 1, breaks = 0;
    for (auto row : server.Table("m_character_level_int"))
        if (row["RARITY"] == rarity && (row["BREAKS"] == 0 || levelMax < level))
            levelMax = row["LEVEL"], breaks = row["BREAKS"];
    Json card = Json::MakeObject(), skills = Json::MakeObject();
    for (const char* skill :
         {"heatActionSkillLv", "skillAttackLv", "leaderAbilityLv", "secretSkillLv", "abilityALv", "abilityBLv"})
        skills.Set(skill, 1);
    card.Set("mCharaId", chara);
    card.Set("level", std::min(level, levelMax));
    card.Set("levelMax", levelMax);
    card.Set("transcends", breaks);
    card.Set("normalSkillList", std::move(skills));
    return card;
}
std::string People::SeenLast(GameServer& server, const Json& person) {
    std::string seen = server.Now().AddMinutes(static_cast<double>(-person["minutesAgo"].AsLong())).ToText();
    for (auto& message : server.State()["said"].Items())  // he was here when he said something
        if (message["userId"].AsLong() == person["userId"].AsLong())
            seen = std::max(seen, message["sendDate"].AsText());
    return seen;
}

// The VIP passes of others are theirs for ever.
static Json Passes(GameServer& server, const Json& person) {
    const int64_t userId = person["userId"].AsLong();
    if (userId == server.UserId()) return VipPass::Ids(server);
    Json passes = Json::MakeArray();
    for (int64_t id = 1, count = userId / 3 % 4; id <= count; ++id) passes.Add(id);
    return passes;
}
constexpr int64_t FIRST_PLATE = 621, PLATES = 14;
static int64_t Plate(GameServer& server, const Json& person) {
    const int64_t userId = person["userId"].AsLong();
    if (userId == server.UserId()) return ParseLong(server.State()["plates"][0].AsText(), 0);
    Dice dice("plate " + ToText(userId));
    return dice.Percent(60) ? FIRST_PLATE + dice.Roll(PLATES) : 0;
}
// The one that he shows, and some others.
static Json Plates(GameServer& server, const Json& person) {
    Json list = Json::MakeArray();
    const auto add = [&](int64_t id, int64_t favourite) {
        list.Add(Object({{"itemId", id}, {"seq", static_cast<int64_t>(list.Count())}, {"favoriteFlag", favourite}}));
    };
    const int64_t first = Plate(server, person);
    if (first == 0) return list;
    add(first, 1);
    Dice dice("plates " + ToText(person["userId"].AsLong()));
    for (int64_t id = FIRST_PLATE; id < FIRST_PLATE + PLATES; ++id)
        if (id != first && dice.Percent(30)) add(id, 0);
    return list;
}
Json People::Shown(GameServer& server, const Json& person, std::initializer_list<const char*> members) {
    const auto value = [&](std::string_view member) -> Json {
        if (member == "leaderCharaList")
            return person["card"] ? person["card"] : Card(server, person["chara"].AsLong(), person["level"].AsLong());
        if (member == "vipIdList") return Passes(server, person);
        if (member == "eventPlateId") return Plate(server, person);
        if (member == "eventPlateList") return Plates(server, person);
        return person[member == "mCharaId" ? "chara" : member == "playerName" ? "userName" : member];
    };
    Json shown = Json::MakeObject();
    for (const char* member : members) shown.Set(member, value(member));
    return shown;
}
Json People::UserData(GameServer& server, const Json& person) {
    constexpr int64_t MUTUAL = 3;
    Json entry =
        Shown(server, person,
              {"userId", "userName", "playerLevel", "profile", "guildId", "legionId", "leaderCharaList", "vipIdList"});
    for (const char* key : {"friendType", "blockFlag"}) entry.Set(key, person[key].AsLong());
    entry.Set("eachOtherFlag", int64_t(person["friendType"].AsLong() == MUTUAL));
    entry.Set("lastAccessDate", SeenLast(server, person));
    entry.Set("guildName", GuildState::Guild(server, GuildState::GuildOf(person))["guildName"].AsText());
    entry.Set("createDate", person["followed"] ? person["followed"].AsText() : "2020-01-01 00:00:00");
    return entry;
}
// From the day on which they began: the player, and those who were still low then.
std::string People::BeginnerUntil(GameServer& server, const Json& person) {
    constexpr int64_t EXPERIENCED = 20, DAYS = 14;
    const int64_t userId = person["userId"].AsLong(), level = person["beganLevel"].AsLong();
    return server.Began()
        .AddDays(userId == server.UserId() ? DAYS
                 : level < EXPERIENCED     ? static_cast<double>(userId % DAYS)
                                           : -1.0)
        .ToText();
}

std::vector<People::Place> People::Ranking(GameServer& server, const std::string& contest, DateTime begin, DateTime end,
                                           int64_t pace, int64_t own, int64_t legion) {
    const double hours = std::max(0.0, (std::min(server.Now(), end) - begin).TotalHours());
    std::vector<Place> places{{0, server.UserId(), own}};
    const auto compete = [&](const Json& person) {
        const int64_t userId = person["userId"].AsLong();
        if (legion > 0 && person["legionId"].AsLong() != legion) return;
        Dice dice(contest + " " + ToText(userId));
        // Few are quick, and some never take part.
        const auto zeal = static_cast<double>(dice.Roll(1, 1000000)) / 1e6;
        const auto points = static_cast<int64_t>(std::floor(static_cast<double>(pace) * hours * zeal * zeal * zeal));
        if (points > 0) places.push_back({0, userId, points});
    };
    for (auto& person : Known(server)) compete(person);
    for (auto& person : Crowd(server).Items()) compete(person);
    std::ranges::stable_sort(places, std::greater(), &Place::points);
    for (size_t i = 0; i < places.size(); ++i)
        places[i].rank = i > 0 && places[i].points == places[i - 1].points ? places[i - 1].rank : int64_t(i) + 1;
    return places;
}
