#include "localserver/People.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "engine/base/Number.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"

namespace {
enum ePost { BOSS = 1, UNDER_BOSS, DEPUTY, COMRADE, MEMBER };
constexpr int64_t PLAYERS = 400, FIRST_PLAYER = 210000, GUILDS = 36, FIRST_GUILD = 4001, MOST_MEMBERS = 20;
// Further guilds with a few members each, as many as a tournament needs.
constexpr int64_t SMALL_GUILDS = 36, SMALL_GUILD = 4;
// Players of whom only the rankings tell.
constexpr int64_t NAMED = PLAYERS + SMALL_GUILDS * SMALL_GUILD, CROWD = 3000;
constexpr const char *CHANGES = "people", *MADE = "people", *MADE_GUILDS = "guilds";

// Whom a player can have; the book knows them all.
Json Characters(GameServer& server) {
    Json list = Json::MakeArray();
    for (auto row : server.Table("m_character_int"))
        if (row["BOOK_NO"] > 0 && row["RARITY"] > 0) list.Add(row["ID"]);
    return list;
}

Json MakePerson(Dice& dice, const Json& words, int64_t number) {
    Json person = Json::MakeObject();
    // Every first and last half of a name meets once.
    const auto firsts = static_cast<int64_t>(words["names"].Count()),
               lasts = static_cast<int64_t>(words["endings"].Count());
    const std::string name = words["names"][static_cast<size_t>(number % firsts)].AsText() +
                             words["endings"][static_cast<size_t>((number / firsts + number * 7) % lasts)].AsText();
    const int64_t level = 5 + dice.Roll(50) + dice.Roll(50);
    constexpr int64_t AWAY[] = {2, 15, 45, 90, 180, 400, 900, 1500, 3000, 9000};
    person.Set("userId", FIRST_PLAYER + number);
    person.Set("openId", "GUEST" + ToTextPadded(number, 3));
    person.Set("userName", name);
    person.Set("playerLevel", level);
    person.Set("profile", dice.Pick(words["profiles"]));
    for (const char* none : {"friendType", "blockFlag"}) person.Set(none, 0);
    person.Set("guildId", dice.Percent(10) ? 0 : FIRST_GUILD + std::min(dice.Roll(GUILDS), dice.Roll(GUILDS * 2)));
    person.Set("legionId", dice.Roll(1, 3));
    person.Set("legionLevel", dice.Roll(10));
    person.Set("minutesAgo", AWAY[dice.Roll(std::size(AWAY))]);
    person.Set("likes", dice.Roll(level * 20));
    return person;
}
// The five that fight for him; the first is shown, unless the person says whom.
void AddCorps(GameServer& server, Json& person, const Json& characters) {
    Dice dice("corps " + ToText(person["userId"].AsLong()));
    Json corps = Json::MakeArray();
    int64_t force = 0;
    const int64_t start = dice.Roll(static_cast<int64_t>(characters.Count()));
    for (int64_t i = 0; i < 5; ++i) {
        const int64_t chara =
            i == 0 && person["chara"]
                ? person["chara"].AsLong()
                : characters[static_cast<size_t>((start + i * 5) % static_cast<int64_t>(characters.Count()))].AsLong();
        const int64_t level = std::clamp<int64_t>(
            i == 0 && person["level"] ? person["level"].AsLong() : person["playerLevel"].AsLong() - dice.Roll(8), 1,
            Belongings::LevelCap(server, chara));
        Json& card = corps.Add(Json::MakeObject());
        card.Set("mCharaId", chara), card.Set("level", level);
        force += 900 + level * 110;
    }
    if (!person["chara"]) person.Set("chara", corps[0]["mCharaId"]), person.Set("level", corps[0]["level"]);
    if (!person["helper"]) person.Set("helper", corps[1]["mCharaId"]);
    person.Set("corps", std::move(corps));
    person.Set("corpsForce", force);
}
// In each guild the strongest leads.
void GivePosts(std::vector<Json>& people) {
    std::map<int64_t, std::vector<Json*>> guilds;
    for (Json& person : people)
        if (person["guildId"].AsLong() > 0) guilds[person["guildId"].AsLong()].push_back(&person);
    for (auto& [guild, members] : guilds) {
        std::ranges::stable_sort(members, std::greater(), [](Json* one) { return (*one)["playerLevel"].AsLong(); });
        for (size_t i = 0; i < members.size(); ++i)
            if (!(*members[i])["post"])
                members[i]->Set("post", i < 2 ? int64_t(BOSS + i) : i < 5 ? int64_t(DEPUTY) : int64_t(COMRADE));
    }
}
// One of the many who only take part in contests.
Json MakeOneOfTheCrowd(GameServer& server, int64_t number) {
    Dice dice("person " + ToText(number));
    Json person = MakePerson(dice, server.Sample("/rules/people"), number);
    person.Set("userName", person["userName"].AsText() + ToText(dice.Roll(10, 99)));
    person.Set("guildId", 0);
    AddCorps(server, person, Characters(server));
    return person;
}
Json MakePeople(GameServer& server) {
    const Json words = server.Sample("/rules/people");
    std::vector<Json> people = words["people"].Items();
    std::map<int64_t, int64_t> members;
    std::set<std::string> names;
    for (auto& person : people) names.insert(person["userName"].AsText());
    for (int64_t i = 0; i < NAMED && words["names"]; ++i) {
        Dice dice("person " + ToText(i));
        Json person = MakePerson(dice, words, i);
        if (i >= PLAYERS) person.Set("guildId", FIRST_GUILD + GUILDS + i % SMALL_GUILDS);
        while (!names.insert(person["userName"].AsText()).second)
            person.Set("userName", person["userName"].AsText() + "丸");
        if (++members[person["guildId"].AsLong()] > MOST_MEMBERS) person.Set("guildId", 0);
        people.push_back(std::move(person));
    }
    const Json characters = Characters(server);
    Json list = Json::MakeArray();
    for (Json& person : people) AddCorps(server, person, characters);
    GivePosts(people);
    for (Json& person : people) list.Add(std::move(person));
    return list;
}

Json MakeGuilds(GameServer& server) {
    const Json words = server.Sample("/rules/people");
    Json guilds = Json::MakeArray();
    const auto complete = [&](Json guild) {
        Dice dice("guild " + ToText(guild["guildId"].AsLong()));
        const std::pair<const char*, int64_t> values[] = {
            {"emblemId", dice.Roll(1, 4)},      {"guildRank", dice.Roll(1, 20)}, {"gvgRank", dice.Roll(1, 8)},
            {"honorId", dice.Roll(10, 16)},     {"moodType", dice.Roll(1, 3)},   {"wantedType", dice.Roll(1, 3)},
            {"requestStatus", dice.Roll(1, 2)}, {"gvgDtType1", dice.Roll(1, 3)}, {"gvgDtType2", dice.Roll(1, 3)}};
        for (auto [key, value] : values)
            if (!guild[key]) guild.Set(key, value);
        if (!guild["comment"]) guild.Set("comment", dice.Pick(words["comments"]));
        return guild;
    };
    for (auto& guild : words["guilds"].Items()) guilds.Add(complete(guild));
    for (int64_t i = 0; i < GUILDS + SMALL_GUILDS && words["places"]; ++i) {
        const auto places = static_cast<int64_t>(words["places"].Count()),
                   kinds = static_cast<int64_t>(words["kinds"].Count());
        Json guild = Json::MakeObject();
        guild.Set("guildId", FIRST_GUILD + i);
        guild.Set("guildName", words["places"][static_cast<size_t>(i % places)].AsText() +
                                   words["kinds"][static_cast<size_t>((i / places + i) % kinds)].AsText());
        guilds.Add(complete(std::move(guild)));
    }
    return guilds;
}

Json Changed(GameServer& server, const Json& person) {
    const Json& changes = server.State()[CHANGES][ToText(person["userId"].AsLong())];
    Json now = person;
    for (size_t i = 0; i < changes.Count(); ++i) now.Set(changes.Key(i), changes[i]);
    return now;
}
}  // namespace

std::vector<Json> People::All(GameServer& server) {
    std::vector<Json> people;
    for (auto& person : server.Once(MADE, MakePeople).Items()) people.push_back(Changed(server, person));
    return people;
}
Json People::Find(GameServer& server, int64_t userId) {
    for (auto& person : server.Once(MADE, MakePeople).Items())
        if (person["userId"].AsLong() == userId) return Changed(server, person);
    const int64_t number = userId - FIRST_PLAYER;
    if (number < NAMED || number >= NAMED + CROWD) return {};
    return Changed(server, MakeOneOfTheCrowd(server, number));
}
void People::Change(GameServer& server, int64_t userId, std::initializer_list<std::pair<const char*, Json>> values) {
    Json all = server.State()[CHANGES] ? server.State()[CHANGES] : Json::MakeObject();
    const std::string id = ToText(userId);
    Json person = all[id] ? all[id] : Json::MakeObject();
    for (auto& [key, value] : values) person.Set(key, value);
    all.Set(id, std::move(person));
    server.State().Set(CHANGES, std::move(all));
    server.Save();
}

std::vector<Json> People::Guilds(GameServer& server) { return server.Once(MADE_GUILDS, MakeGuilds).Items(); }
Json People::Guild(GameServer& server, int64_t guildId) {
    for (auto& guild : server.Once(MADE_GUILDS, MakeGuilds).Items())
        if (guild["guildId"].AsLong() == guildId) return guild;
    return {};
}
std::vector<Json> People::Members(GameServer& server, int64_t guildId) {
    std::vector<Json> members;
    for (auto& person : All(server))
        if (guildId > 0 && person["guildId"].AsLong() == guildId) members.push_back(person);
    std::ranges::stable_sort(members, {}, [](auto& one) { return one["post"].AsLong(); });
    return members;
}

Json People::Card(GameServer& server, int64_t chara, int64_t level) {
    const int64_t levelMax = Belongings::LevelCap(server, chara);
    Json card = Json::MakeObject(), skills = Json::MakeObject();
    for (const char* skill :
         {"heatActionSkillLv", "skillAttackLv", "leaderAbilityLv", "secretSkillLv", "abilityALv", "abilityBLv"})
        skills.Set(skill, 1);
    card.Set("mCharaId", chara);
    card.Set("level", std::min(level, levelMax));
    card.Set("levelMax", levelMax);
    card.Set("normalSkillList", std::move(skills));
    return card;
}
std::string People::SeenLast(GameServer& server, const Json& person) {
    return server.Now().AddMinutes(static_cast<double>(-person["minutesAgo"].AsLong())).ToText();
}
Json People::UserData(GameServer& server, const Json& person) {
    constexpr int64_t MUTUAL = 3;
    Json entry = Json::MakeObject();
    for (const char* key :
         {"userId", "userName", "playerLevel", "friendType", "blockFlag", "profile", "guildId", "legionId"})
        entry.Set(key, person[key]);
    entry.Set("eachOtherFlag", int64_t(person["friendType"].AsLong() == MUTUAL));
    entry.Set("lastAccessDate", SeenLast(server, person));
    entry.Set("guildName", GuildState::Guild(server, GuildState::GuildOf(person))["guildName"].AsText());
    entry.Set("leaderCharaList", Card(server, person["chara"].AsLong(), person["level"].AsLong()));
    entry.Set("createDate", "2020-01-01 00:00:00");
    entry.Set("vipIdList", Passes(person));
    return entry;
}
std::string People::BeginnerUntil(GameServer& server, int64_t playerLevel) {
    constexpr int64_t EXPERIENCED = 20;
    return server.Now().AddDays(playerLevel < EXPERIENCED ? 3 : -3).ToText();
}
Json People::Passes(const Json& person) {
    Json passes = Json::MakeArray();
    for (int64_t id = 1, count = person["userId"].AsLong() % 4; id <= count; ++id) passes.Add(id);
    return passes;
}

std::vector<People::Place> People::Ranking(GameServer& server, const std::string& contest, DateTime begin, DateTime end,
                                           int64_t pace, int64_t own) {
    const double hours = std::max(0.0, (std::min(server.Now(), end) - begin).TotalHours());
    std::vector<Place> places{{0, server.UserId(), own}};
    const auto compete = [&](int64_t userId) {
        Dice dice(contest + " " + ToText(userId));
        // Few are quick, and some never take part.
        const auto zeal = static_cast<double>(dice.Roll(1, 1000000)) / 1e6;
        const auto points = static_cast<int64_t>(std::floor(static_cast<double>(pace) * hours * zeal * zeal * zeal));
        if (points > 0) places.push_back({0, userId, points});
    };
    for (auto& person : server.Once(MADE, MakePeople).Items()) compete(person["userId"].AsLong());
    for (int64_t i = 0; i < CROWD; ++i) compete(FIRST_PLAYER + NAMED + i);
    std::ranges::stable_sort(places, std::greater(), &Place::points);
    for (size_t i = 0; i < places.size(); ++i)
        places[i].rank = i > 0 && places[i].points == places[i - 1].points ? places[i - 1].rank : int64_t(i) + 1;
    return places;
}
