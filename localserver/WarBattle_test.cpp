#include "localserver/WarBattle.h"

#include "engine/base/Number.h"
#include "localserver/RulesTest.h"

using namespace GvG;
using LogType = GET_LOG::eType;

namespace {
constexpr int32_t OWN = WarBattle::OWN, ENEMY = WarBattle::ENEMY;

// Somebody who plays whole battles: so many fall in his strikes, and so long does one last.
struct Player {
    const char* name;
    int32_t least, most, seconds, plays;  // of 100 times when he could
};
struct Figures {
    std::map<int32_t, int32_t> own, enemy;  // lines of the log by their type
    std::map<int32_t, int32_t> places;      // seconds until each place at the front
    int32_t left[2] = {}, seconds = 0, strikesAtPlayer = 0;
};

struct Line : ServerSocket {  // of a player who is there
    void Send(std::string) override {}
    void Close() override {}
    const std::string& Path() const override { return path; }
    uint64_t Id() const override { return 1; }
    std::string path = "/gvg/";
};

struct WarBattleTest : RulesTest {
    void Say(const char* command, const Json& message) {
        ServerRules::All().FindTalk("/gvg/")->second.said.at(command)(server, nullptr, message);
    }
    void Say(const char* command, int32_t value = 0, const char* key = "TARGET") {
        Json message = Json::MakeObject();
        if (value > 0) message.Set(key, value);
        Say(command, message);
    }
    void EndStrike(WarBattle& battle, int32_t defeats, int32_t hits) {
        STRIKE_END::ParamaterSend send;
        send.RESULT_UNIT_HP.resize(2);
        send.BATTLE_ATTACK = {{hits}};
        const auto& units = battle.m_War.m_Sides[ENEMY].players[*battle.m_War.m_Rival].UNIT_STATUS;
        for (size_t i = 0; i < units.size(); ++i)
            if (units[i].IS_ATTACKER == 0 && units[i].HP_NOW > 0 && defeats-- > 0)
                send.RESULT_UNIT_HP[ENEMY].UNIT_POS.push_back({ToText(987000 + i), 0, -units[i].HP_NOW});
        Say(STRIKE_END::COMMAND, Json::Parse(WriteJson(send)));
    }
    Figures Fight(const Player& player, int32_t no) {
        EXPECT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
        server.MoveClock(61);
        WarDay::Came(server);
        auto battle = WarBattle::Find(server);
        const auto line = std::make_shared<Line>();
        battle->m_Line = line;
        auto &own = battle->m_War.m_Sides[OWN], &enemy = battle->m_War.m_Sides[ENEMY];
        auto& user = battle->Player();
        Dice dice(player.name + ToText(no));
        Figures figures;
        int32_t busy = 15, rests = 0;
        for (int32_t& now = figures.seconds;; now += 3) {
            server.MoveClock(3);
            battle->CatchUp();
            if (WarDay::Phase(server, WarDay::Current(server)) != WarDay::BATTLE) break;
            const int32_t place = 5 - std::clamp(enemy.status.DEFENSE_UNIT_COUNT - 1, 0, 99) / 20;
            figures.places.emplace(place, now);
            if ((busy -= 3) > 0 || player.plays == 0) continue;
            if (battle->m_War.m_Rival) {
                EndStrike(*battle, static_cast<int32_t>(dice.Roll(player.least, player.most)),
                          static_cast<int32_t>(dice.Roll(10, 40)));
                busy = 8;
                continue;
            }
            if (std::exchange(rests, 0)) Say(GET_COMPLETE_RECOVERY::COMMAND, EnGvGRecoveryTarget::ATTACK);
            if (!dice.Percent(player.plays)) {
                busy = 10;
            } else if (user.REPAIR_AT_DEFENSE > 0 && user.BP_NOW >= battle->m_War.CalcCost(false)) {
                Say(GET_COMPLETE_RECOVERY::COMMAND, EnGvGRecoveryTarget::DEFENCE);
                busy = 4;
            } else if (user.HG_NOW >= 45) {
                Say(USE_ABILITY::COMMAND, 1, "ABILITY_ID");
                busy = 4;
            } else if (user.BP_NOW < battle->m_War.CalcAttackCost()) {
                Say(RUN_RECOVERY::COMMAND, EnGvGRecoveryTarget::ATTACK);
                busy = 11, rests = 1;
            } else if (own.status.CRISIS_LIMIT_TIME > 0) {
                if (!own.status.CRISIS.empty() && own.status.CRISIS[0].COUNT > 0 && !battle->IsChanceOver(OWN))
                    Say(BEGIN_ATTACK_CRISIS::COMMAND);
                busy = 8;
            } else {
                Say(STRIKE_BEGIN::COMMAND);
                busy = player.seconds;
            }
        }
        for (int32_t side : {OWN, ENEMY}) figures.left[side] = battle->m_War.m_Sides[side].status.POINT;
        for (const auto& entry : battle->m_War.m_Log) {
            const bool isOwn = entry.GUILD_ID == own.guildId;
            if (entry.USER_ID != user.USER_ID) ++(isOwn ? figures.own : figures.enemy)[entry.TYPE];
            figures.strikesAtPlayer += entry.USER_ID_RIVAL == user.USER_ID;
        }
        server.MoveClock(1240 - figures.seconds);
        EXPECT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
        EXPECT_EQ(reply["status"].AsLong(), WarDay::RESULT);
        return figures;
    }
};

TEST_F(WarBattleTest, LastsItsWholeTimePassesEveryPlaceAndAsksForTheStronger) {
    server.NewSession(7);
    std::map<std::string, int32_t> lead;
    for (const Player& player : {Player{"away", 0, 0, 60, 0}, {"strong", 5, 5, 55, 100}})
        for (int32_t no = 0; no < 3; ++no) {
            SCOPED_TRACE(player.name + ToText(no));
            const Figures battle = Fight(player, no);
            EXPECT_GT(battle.seconds, 900);
            EXPECT_EQ(battle.places.size(), 5u);
            for (const auto& deeds : {battle.own, battle.enemy})
                for (int32_t type : {LogType::ATTACK, LogType::OUGI, LogType::JOIN, LogType::POINT_UP})
                    EXPECT_TRUE(deeds.contains(type)) << type;
            EXPECT_GT(battle.strikesAtPlayer, 0);
            lead[player.name] += battle.left[OWN] - battle.left[ENEMY];
        }
    EXPECT_LT(lead["away"], 0) << "the player is missed";
    EXPECT_GT(lead["strong"], 0);
}

TEST_F(WarBattleTest, OrdersForDefenceLetThePlayersDefendersHold) {
    constexpr int32_t ORDER = 10;  // 20 percent more
    server.NewSession(7);
    int32_t held[2] = {}, fell[2] = {};
    for (int32_t with : {0, 1}) {  // the same battle
        ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
        server.MoveClock(61);
        const auto battle = WarBattle::Find(server);
        GvG::sOugiDuring order{ORDER, server.ToMilliseconds(server.Now()) + 3600000};
        order.LEVEL = 1;
        battle->m_War.m_Sides[OWN].ougi.insert(battle->m_War.m_Sides[OWN].ougi.end(), with * 1000, order);
        server.MoveClock(1160);
        battle->CatchUp();
        for (const auto& entry : battle->m_War.m_Log)
            if (entry.USER_ID_RIVAL == battle->Player().USER_ID) ++(entry.COUNT_DEFEAT > 0 ? fell : held)[with];
        server.MoveClock(80);
    }
    ASSERT_GT(fell[0], 0);
    EXPECT_GT(held[1], 2 * held[0]) << fell[0] << ", " << fell[1];
}

TEST_F(WarBattleTest, GoesOnWhereItStoodWhenTheServerStartsAnew) {
    server.NewSession(7);
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    server.MoveClock(400);
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    GameServer other({.content = Content()});
    TakeOver(other);
    WarBattle::Find(other)->Save();
    EXPECT_GT(WarDay::Current(server)["log"].Count(), 20u);
    EXPECT_EQ(WarDay::Current(other).ToText(), WarDay::Current(server).ToText());
}

TEST_F(WarBattleTest, WhoeverLooksOrComesForAMomentChangesNothingOfItsEnd) {
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    GameServer looks({.content = Content()}), comes({.content = Content()});
    for (GameServer* one : {&looks, &comes}) TakeOver(*one);
    const auto line = std::make_shared<Line>();
    for (int32_t i = 0; i < 3; ++i) {
        std::vector<int64_t> results;
        for (GameServer* one : {&server, &looks, &comes}) {
            WarDay::Announce(*one, one->Now().AddSeconds(60));
            one->MoveClock(90);
            if (one != &server) one->Ask("/Guild/getGuildInfo", Json::MakeObject());
            if (one == &comes) {
                WarDay::Came(*one);
                WarBattle::Find(*one)->m_Line = line;  // his machine falls asleep
            }
            one->MoveClock(1350);
            one->Ask("/Home/getHomeList", Json::MakeObject());
            results.push_back(WarDay::Last(*one)["result"].AsLong());
        }
        EXPECT_EQ(results[0], results[1]) << i;
        EXPECT_EQ(results[0], results[2]) << i;
    }
}

TEST_F(WarBattleTest, IsFoughtWithTheDeckThatWasMadeAfterItsStart) {
    server.NewSession(7);
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    server.MoveClock(400);
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    const int64_t taken = WarDay::Current(server)["rival"].AsLong();
    ASSERT_EQ(Ask("/Corps/editGvgCorps", R"({"activeNo": "0", "corpsNo": ["0"], "ucharaId1": ["3"]})"), 0);
    const auto battle = WarBattle::Find(server);
    ASSERT_EQ(battle->Player().UNIT_STATUS.size(), 1u);
    EXPECT_EQ(battle->Player().UNIT_STATUS[0].USER_CARD_ID, 3);
    EXPECT_EQ(battle->m_War.m_Sides[ENEMY].status.POINT, taken) << "the others go on";
    const int32_t hp = battle->Player().UNIT_STATUS[0].HP_MAX;
    Belongings::Change(server, "userCharaList", "userCharaId", 3, [](Json& raised) { raised.Set("level", 50); });
    WarDay::Came(server);
    EXPECT_GT(WarBattle::Find(server)->Player().UNIT_STATUS[0].HP_MAX, hp);
}

TEST_F(WarBattleTest, BringsTheSecretArtThatACardHasLearned) {
    constexpr int32_t EXTRA = 14;  // of the first card
    Belongings::Change(server, "userCharaList", "userCharaId", 1,
                       [](Json& card) { card.Set("extraSkillList", Json::Parse(R"({"secretSkillLv": 1})")); });
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    server.MoveClock(61);
    WarDay::Came(server);
    EXPECT_EQ(std::ranges::count(WarBattle::Find(server)->m_War.m_OugiList, EXTRA, &sOugi::ABILITY_ID), 1);
}

TEST_F(WarBattleTest, AStrikeThatBeganInTimeCounts) {
    server.NewSession(7);
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    server.MoveClock(61);
    WarDay::Came(server);
    const auto battle = WarBattle::Find(server);
    server.MoveClock(1190);
    battle->CatchUp();
    Say(STRIKE_BEGIN::COMMAND);
    ASSERT_TRUE(battle->m_War.m_Rival);
    server.MoveClock(50);
    const int32_t left = battle->m_War.m_Sides[ENEMY].status.POINT;
    EndStrike(*battle, 5, 20);
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    EXPECT_LT(reply["enemyPoint"].AsLong(), left);
}
}  // namespace
