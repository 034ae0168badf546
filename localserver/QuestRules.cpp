#include <algorithm>
#include "engine/base/Number.h"
#include "localserver/FriendRules.h"
#include "localserver/ServerRules.h"

namespace {
using Call = ServerCall;
// What the player has done with the sample quest.
void GetQuest(GameServer& server, Call& call) {
    call.reply->Set("rsvUnitList", Helpers(server));
    for (const char* figure : {"readStatus", "clearCount", "attainFlg1", "attainFlg2", "attainFlg3"})
        call.reply->Set(figure, server.State()[figure].AsLong());
}
void ReadQuest(GameServer& server, Call&) {
    server.State().Set("readStatus", int64_t(1));
    server.Save();
}
// The chosen corps and helper go.
void StartQuest(GameServer& server, Call& call) {
    const Json quest = server.Sample("/Quest/getQuest");
    const int64_t cost = quest["cost"].AsLong(), corps = call.Number("corpsNo"),
                  helper = call.Number("reserveUnitUserId");
    if (Belongings::Figure(server, "questPoint") < cost) {
        call.code = -20602;
        return;
    }
    Belongings::Add(server, "questPoint", -cost);
    const Json decks = Belongings::Get(server, "corpsDataList");
    for (auto& one : decks[0]["corpsList"].Items())
        if (one["corpsNo"].AsLong() == corps)
            for (int64_t i = 1; i <= 5; ++i)
                call.reply->Set("userCharaId" + ToText(i), i < 5 ? one["ucharaId" + ToText(i)].AsLong() : int64_t(0));
    Json along = Json::MakeArray();
    const Json helpers = Helpers(server);
    for (auto& unit : helpers.Items())
        if (unit["userId"].AsLong() == helper) {
            along.Add(unit["charaList"]);
            server.State().Set("helpedBy", unit["unitType"]);
        }
    call.reply->Set("reserveUnitData", std::move(along));
}
// Whoever fought comes closer to the player; the leader most. The card tells how close the character is.
void GrowBonds(GameServer& server, Call& call) {
    constexpr int64_t LEADER = 60, MEMBER = 30, HIGHEST = 4;
    const Json team = (*call.reply)["charaExpList"], cards = Belongings::Get(server, "userCharaList");
    Json bonds = Json::MakeArray(), members = Json::MakeArray();
    for (auto& member : team.Items())
        for (auto& card : cards.Items()) {
            if (card["userCharaId"].AsLong() != member["userCharaId"].AsLong()) continue;
            const int64_t before = std::max<int64_t>(card["bondLevel"].AsLong(), 1), point = card["bondPoint"].AsLong();
            int64_t level = before, now = point + (members.Count() == 0 ? LEADER : MEMBER);
            for (auto need : server.Table("m_bond_level_int"))
                if (need["LEVEL"] == level && level < HIGHEST && now >= need["POINT"]) now -= need["POINT"], ++level;
            Belongings::Change(server, "userCharaList", "userCharaId", card["userCharaId"].AsLong(), [&](Json& entry) {
                entry.Set("bondLevel", level);
                entry.Set("bondPoint", now);
            });
            Json& told = members.Add(member);
            told.Set("bondLevel", level);
            told.Set("bondPoint", now);
            Json& bond = bonds.Add(Json::MakeObject());
            bond.Set("charaGroupNo", server.Table("m_character_int").Find(card["mCharaId"].AsLong())["PERSON"]);
            for (auto [key, value] :
                 {std::pair{"levelBefore", before}, {"levelAfter", level}, {"pointBefore", point}, {"pointAfter", now}})
                bond.Set(key, value);
        }
    call.reply->Set("charaExpList", std::move(members));
    call.reply->Set("charaBondList", std::move(bonds));
}
// A new level brings room for more stamina, and fills it.
void GrowPlayer(GameServer& server, int64_t experience) {
    Belongings::Add(server, "playerExpPoint", experience);
    const auto figure = [&](const char* name) { return Belongings::Figure(server, name); };
    for (auto row : server.Table("m_user_lv_int")) {
        const int64_t level = row["LEVEL"], need = row["EXP"], stamina = row["STAMINA"], cost = row["COST"];
        if (level <= figure("playerLevel") || need > figure("playerExpPoint")) continue;
        Belongings::Add(server, "playerLevel", level - figure("playerLevel"));
        Belongings::Add(server, "questPointMax", stamina - figure("questPointMax"));
        Belongings::Add(server, "bpMax", cost - figure("bpMax"));
        Belongings::Add(server, "questPoint", stamina);
    }
}
void EndQuest(GameServer& server, Call& call) {
    // A helper whom the player does not follow yet is offered to him.
    const Json helper = server.State()["helpedBy"];
    call.reply->Set("reserveUnitStatus", int64_t(!helper || helper.AsLong() != 0));
    call.reply->Set("rsvUnitList", Helpers(server));  // for the next fight
    if (server.State()["clearCount"].AsLong() > 0) call.reply->Set("clearRewardList", Json::MakeArray());
    if (call.Number("battleResult") == 0) {
        GrowBonds(server, call);
        server.State().Set("clearCount", server.State()["clearCount"].AsLong() + 1);
        for (const char* goal : {"attainFlg1", "attainFlg2", "attainFlg3"})
            if (call.Number(goal) == 1) server.State().Set(goal, int64_t(1));
    }
    Belongings::Add(server, "funds", (*call.reply)["acquireFunds"].AsLong());
    GrowPlayer(server, (*call.reply)["playerExp"].AsLong());
    for (const char* list : {"clearRewardList", "rewardList"})
        for (auto& reward : (*call.reply)[list].Items()) Belongings::AddReward(server, reward);
}
}  // namespace

void QuestRules(ServerRules& rules) {
    rules.Answer({
        {"/Quest/getQuest", GetQuest},
        {"/Quest/readQuest", ReadQuest},
        {"/Quest/startQuestBattle", StartQuest},
        {"/Quest/endQuestBattle", EndQuest},
        {"/Quest/clearQuest", EndQuest},
    });
}
