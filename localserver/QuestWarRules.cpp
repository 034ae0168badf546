// Quests that are a war between two guilds. The game plays them by itself; the server names who fights and rewards it.
#include "engine/base/Number.h"
#include "localserver/GuildState.h"
#include "localserver/QuestBook.h"
#include "localserver/WarDay.h"

using namespace GuildState;

namespace {
constexpr const char* RUNNING = "questWar";  // the quest that the player is in

// What another command would have answered.
bool Ask(GameServer& server, const char* path, const RequestKeys& keys, Json& reply) {
    ServerCall call{.path = path, .keys = keys, .reply = &reply};
    ServerRules::All().Follow(server, call);
    return call.code == 0;
}
void Copy(const Json& from, Json& to, std::initializer_list<const char*> members) {
    for (const char* member : members)
        if (from[member]) to.Set(member, from[member]);
}

// A guild with its first members. Their level follows what the quest recommends.
Json WhoFights(GameServer& server, int64_t side, int64_t guildId, size_t count, int64_t level, int64_t points) {
    const Json guild = Guild(server, guildId);
    Json users = Json::MakeArray();
    for (auto& person : People::Members(server, guildId)) {
        if (users.Count() == count) break;
        Json units = Json::MakeArray();
        for ([[maybe_unused]] int32_t line : {0, 1})
            for (auto& unit : person["corps"].Items())
                units.Add(
                    Object({{"unitNo", int64_t(units.Count() + 1)}, {"mCharaId", unit["mCharaId"]}, {"level", level}}));
        users.Add(Object({{"userName", person["userName"]}, {"pveUnitList", units}}));
    }
    constexpr int64_t ORDERS = 2;
    return Object({{"side", side},
                   {"guildName", guild["guildName"]},
                   {"emblemId", guild["emblemId"]},
                   {"tough", points},
                   {"goreiCount", ORDERS},
                   {"bossMCharaId", BossChara(server, guildId)},
                   {"pveUserList", users}});
}

void Start(GameServer& server, ServerCall& call) {
    constexpr int64_t LASTS = 15 * 60, FORCE_A_LEVEL = 2000;
    const int64_t id = call.Number("userQuestId");
    Json started = Json::MakeObject();
    // It costs what it costs now: the game explains no refusal here.
    const Json fight = Object({{"userQuestId", id}, {"corpsNo", call.Number("corpsNo")}});
    if (!Ask(server, "/Quest/startQuestBattle", fight, started)) return call.Forged();
    Copy(started, *call.reply,
         {"folderName", "questName", "attainKind1", "attainVal1", "attainKind2", "attainVal2", "attainKind3",
          "attainVal3", "attainFlg1", "attainFlg2", "attainFlg3"});
    const Json quest = QuestBook(server).Quest(id), decks = WarDay::Decks(server)[0]["corpsList"];
    call.Set({{"limitTime", LASTS}, {"corpsUseType", quest["corpsUseType"].AsLong()}});
    if (quest["pveFixCrpList"]) call.Set("pveFixedCorpsList", quest["pveFixCrpList"]);
    for (auto& deck : decks.Items())
        for (int64_t place = 1; place <= 10 && deck["corpsNo"].AsLong() == call.Number("corpsNo"); ++place)
            call.Set(("userCharaId" + ToText(place)).c_str(), deck["ucharaId" + ToText(place)]);
    const int64_t own = OwnGuild(server),
                  level = std::max<int64_t>(quest["recommendForce"].AsLong() / FORCE_A_LEVEL, 1);
    // The first three are lessons; two strikes leave nobody who defends in the first one.
    constexpr int64_t POINTS_OF_LESSON[] = {10000, 30000, 45000};
    const int64_t lesson = quest["mQuestId"].AsLong();
    const int64_t points = lesson >= 1 && lesson <= 3 ? POINTS_OF_LESSON[lesson - 1] : 100000;
    Json guilds = Json::MakeArray();
    guilds.Add(WhoFights(server, 0, own, 2, level, points));
    for (auto& guild : People::Guilds(server))
        if (guilds.Count() < 2 && guild["guildId"].AsLong() != own)
            guilds.Add(WhoFights(server, 1, guild["guildId"].AsLong(), lesson == 1 ? 2 : 3, level, points));
    call.Set("pveGuildList", std::move(guilds));
    server.Keep(RUNNING, id);
}

void End(GameServer& server, ServerCall& call) {
    if (server.State()[RUNNING].AsLong() != call.Number("userQuestId")) return call.Forged();
    server.Keep(RUNNING, 0);
    Json ended = Json::MakeObject();
    if (!Ask(server, "/Quest/endQuestBattle", call.keys, ended)) return call.Forged();
    Copy(
        ended, *call.reply,
        {"acquireFunds", "playerExp", "clearRewardList", "compRewardList", "achieveRewardList", "questTypeUnlockList"});
}
}  // namespace

void QuestWarRules(ServerRules& rules) {
    rules.Answer({{"/Quest/startPveBattle", Start}, {"/Quest/endPveBattle", End}});
}
