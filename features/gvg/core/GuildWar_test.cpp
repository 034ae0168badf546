#include "features/gvg/core/GuildWar.h"

#include <gtest/gtest.h>

#include <random>

#include "battle/core/BtlMasterEnums.h"
#include "engine/base/Json.h"

using namespace GvG;

namespace {
constexpr int64_t USER = 1000, START = 1'600'000'000'000;
constexpr int32_t OWN = GuildWar::OWN, ENEMY = GuildWar::ENEMY;
enum { LASTING = 1, OF_A_PARTY = 2, RAID = 13, ORDER = 125 };

class GuildWarTest : public testing::Test {
protected:
    WarRules Rules(uint32_t seed = 1) {
        return {.Hp = [](int32_t chara, int32_t level) { return chara * 10 + level * 1000; },
                .NeedBp = [](int32_t) { return 7; },
                .Ougi = [](int32_t id) -> std::optional<WarOugi> {
                    if (id == LASTING) return WarOugi{eOugiEffType::BTL_PARAM_DEF_DOWN, 30, 0, false};
                    if (id == OF_A_PARTY) return WarOugi{eOugiEffType::BTL_PARAM_ATK, 30, 0, false, {10}, false};
                    if (id == RAID) return WarOugi{eOugiEffType::GVG_SCORE, 40, 0, true};
                    if (id == ORDER) return WarOugi{eOugiEffType::BP_RECOVER, 0, 1, false};
                    return {};
                },
                .OrderOugi = [](int32_t order) { return order == 1 ? ORDER : 0; },
                .Random =
                    [random = std::mt19937(seed)](int32_t count) mutable {
                        return static_cast<int32_t>(random() % static_cast<uint32_t>(count));
                    },
                .Now = [this] { return m_Now; },
                .ServerTime = [] { return START; }};
    }
    // The player has attackers 0 and 1 and defender 2; a friend and two enemies have one of each.
    GuildWar Quest(int32_t pveClass = 0, int32_t points = 12000) {
        std::array<WarSide, 2> sides;
        sides[0].point = 9000;
        sides[0].members = {{"friend", {{0, 4, true}, {0, 4, false}}}};
        sides[1].point = points;
        sides[1].members = {{"a", {{0, 1, true}, {0, 1, false}}}, {"b", {{0, 1, true}, {0, 1, false}}, 0, true, 4}};
        std::vector<WarUnit> own{{10, 1, true, 501}, {11, 1, true, 502}, {0, 1, false, 503}};
        return {Rules(), PlanQuestWar(USER, own, sides, pveClass)};
    }
    template <class Command>
    auto Send(GuildWar& war, typename Command::ParamaterSend send = {}) {
        return std::static_pointer_cast<typename Command::ParamaterRecv>(war.Receive(send));
    }
    STRIKE_END::ParamaterSend Won(const STRIKE_BEGIN::ParamaterRecv& begun, int32_t hits = 20) {
        STRIKE_END::ParamaterSend send;
        send.RESULT_UNIT_HP.resize(2);
        for (size_t team : {0u, 1u})
            for (auto& unit : begun.SET_UNIT_DATA_1[team].UNIT_POS)
                send.RESULT_UNIT_HP[team].UNIT_POS.push_back(
                    {std::to_string(unit.ID), team ? 0 : unit.HP_NOW - 1, team ? -unit.HP_NOW : -1});
        send.TEAM_KILL_UNIT_NUM = {{static_cast<int32_t>(begun.SET_UNIT_DATA_1[1].UNIT_POS.size())}, {0}};
        send.BATTLE_ATTACK = {{hits}, {0}};
        return send;
    }
    int64_t m_Now = START;
};

TEST_F(GuildWarTest, APlanSaysWithWhatAWarBegins) {
    GuildWar war = Quest(2);
    EXPECT_EQ(war.m_AttackDamageToEnemy, 3000);
    EXPECT_EQ(war.m_AttackDamageToBoss, 4000);
    EXPECT_EQ(war.m_Sides[ENEMY].status.POINT_MAX, 30000);
    EXPECT_EQ(war.m_Sides[ENEMY].players[0].USER_ID, USER + 2);
    EXPECT_EQ(war.m_Sides[ENEMY].players[0].UNIT_STATUS[1].HP_MAX, 1000);
    EXPECT_EQ(war.m_Sides[ENEMY].players[0].UNIT_STATUS[1].HP_NOW, 550);
    EXPECT_EQ(war.m_Sides[OWN].status.USER_COUNT, 2);
    EXPECT_EQ(war.m_Sides[OWN].status.DEFENSE_UNIT_COUNT, 2);
    EXPECT_EQ(war.CalcAttackCost(), 14);
    EXPECT_EQ(Quest(0).m_Sides[ENEMY].players[0].UNIT_STATUS[1].HP_NOW, 1000);

    GuildWar practice(Rules(), PlanPracticeWar(USER, {{10, 1, true, 501}}, 1));
    EXPECT_EQ(practice.m_Sides[ENEMY].players[0].USER_ID, USER + 3);
    EXPECT_EQ(practice.m_Sides[ENEMY].status.DEFENSE_UNIT_COUNT, 5);
    EXPECT_EQ(practice.GetOugiLevel(LASTING), 5);
    EXPECT_EQ(practice.GetOugiLevel(99), 1);
    Send<STRIKE_BEGIN>(practice);
    EXPECT_EQ(Send<STRIKE_END>(practice)->GUILD_LIST[0].POINT_GET, 17900 / 2);
}

TEST_F(GuildWarTest, StrikesLeadToTheChanceTimeAndTheBossToTheEnd) {
    GuildWar war = Quest();
    war.m_Sides[OWN].status.GOREI_COUNTER = 30;
    for (int64_t enemy : {USER + 2, USER + 3}) {
        EXPECT_EQ(war.m_Sides[OWN].status.CRISIS_LIMIT_TIME, 0);
        auto begun = Send<STRIKE_BEGIN>(war);
        EXPECT_EQ(begun->GUILD_LIST[1].PLAYER_STATE()->USER_ID, enemy);
        ASSERT_EQ(begun->SET_UNIT_DATA_1[0].UNIT_POS.size(), 2);
        EXPECT_EQ(begun->SET_UNIT_DATA_1[0].UNIT_POS[1].CHARA_ID, 11);
        auto ended = Send<STRIKE_END>(war, Won(*begun));
        EXPECT_GT(ended->SERVER_TIME, begun->SERVER_TIME);
        const auto& earned = ended->GUILD_LIST[0];
        EXPECT_GT(earned.POINT_GET_BASE, 0);
        EXPECT_GT(earned.POINT_GET_DEFEAT, 0);
        EXPECT_EQ(earned.POINT_GET_BASE + earned.POINT_GET_DEFEAT + earned.POINT_GET_DEFEAT_ALL +
                      earned.POINT_GET_ABILITY + earned.POINT_GET_CHAIN,
                  earned.POINT_GET);
        EXPECT_EQ(ended->GUILD_LIST[0].IS_GET_GOREI, enemy == USER + 3);
    }
    EXPECT_EQ(war.m_Sides[OWN].status.GOREI_COUNTER, 30 - 40 + 750);
    EXPECT_EQ(war.m_Sides[OWN].status.GOREI_COUNT, 1);
    EXPECT_EQ(war.m_Sides[OWN].players[0].BP_NOW, 200 - 2 * 14);
    EXPECT_EQ(war.GetPlayerUnitHp(0), 1098);
    EXPECT_EQ(war.m_Sides[OWN].status.CRISIS_LIMIT_TIME, START + 60000);
    EXPECT_EQ(war.m_Sides[ENEMY].status.DEFENSE_UNIT_COUNT, 0);

    auto noFight = Send<STRIKE_BEGIN>(war);
    EXPECT_TRUE(noFight->SET_UNIT_DATA_1.empty());
    EXPECT_EQ(noFight->GUILD_LIST[0].CRISIS_LIMIT_TIME, START + 60000);
    EXPECT_EQ(war.m_Sides[OWN].players[0].BP_NOW, 172);

    EXPECT_EQ(Send<BEGIN_ATTACK_CRISIS>(war)->GUILD_LIST[1].POINT, 2000);
    auto back = Send<GET_RETURN_INFO>(war);
    EXPECT_EQ(back->GUILD_LIST[0].IS_FINISHED_CRISIS, 1);
    EXPECT_EQ(back->GUILD_LIST[1].DEFENSE_UNIT_COUNT, 2);
    EXPECT_EQ(Send<BEGIN_ATTACK_CRISIS>(war)->GUILD_LIST[1].POINT, 0);
}

TEST_F(GuildWarTest, WhomThePlayerFightsIsLeftToHim) {
    GuildWar war = Quest();
    auto begun = Send<STRIKE_BEGIN>(war);
    const int64_t rival = begun->GUILD_LIST[1].PLAYER_STATE()->USER_ID;
    for (int32_t i = 0; i < 3; i++) war.Act(eWarAction::FRIEND_STRIKES);
    EXPECT_EQ(war.m_Sides[ENEMY].status.DEFENSE_UNIT_COUNT, 1) << "the other one has fallen";
    auto ended = Send<STRIKE_END>(war, Won(*begun));
    EXPECT_EQ(ended->GUILD_LIST[1].PLAYER_STATE()->USER_ID, rival);
    EXPECT_EQ(war.m_Sides[ENEMY].status.DEFENSE_UNIT_COUNT, 0);
}

TEST_F(GuildWarTest, AChanceTimeEndsOnce) {
    GuildWar war = Quest();
    while (war.m_Sides[OWN].status.CRISIS_LIMIT_TIME == 0) Send<STRIKE_END>(war, Won(*Send<STRIKE_BEGIN>(war)));
    EXPECT_EQ(Send<GET_RETURN_INFO>(war)->GUILD_LIST[1].DEFENSE_UNIT_COUNT, 2);
    Send<STRIKE_END>(war, Won(*Send<STRIKE_BEGIN>(war)));
    EXPECT_EQ(Send<GET_RETURN_INFO>(war)->GUILD_LIST[1].DEFENSE_UNIT_COUNT, 1) << "nobody is healed by asking again";
}

TEST_F(GuildWarTest, AStrikesEndMayLackListsAndNameUnitsThatAreNotThere) {
    GuildWar war = Quest();
    Send<STRIKE_BEGIN>(war);
    STRIKE_END::ParamaterSend send;
    send.RESULT_UNIT_HP = {{{{"789099", 1, 0}, {"", 1, 0}, {"-5", 1, 0}, {"789001", -7, 0}}}};
    send.TEAM_KILL_UNIT_NUM = {{50}};
    auto ended = Send<STRIKE_END>(war, send);
    EXPECT_EQ(war.GetPlayerUnitHp(0), 1100);
    EXPECT_EQ(war.GetPlayerUnitHp(1), 0);
    EXPECT_EQ(ended->GUILD_LIST[1].DEFENSE_UNIT_COUNT, 0);
}

TEST_F(GuildWarTest, OtherMembersAct) {
    struct Case {
        const char* name;
        int32_t action, ownPoint, enemyPoint;
        int64_t first, second;  // whom the answer tells of; the attacker's side first
        int32_t defenderHp;     // of the second
    };
    for (const Case& c : {Case{"on the player", eWarAction::ENEMY_STRIKES_USER, 9000 - 312, 12000, 0, USER, 0},
                          Case{"on a friend", eWarAction::ENEMY_STRIKES_FRIEND, 9000 - 287, 12000, 0, USER + 1, 1000},
                          Case{"on an enemy", eWarAction::FRIEND_STRIKES, 9000, 12000 - 135, USER + 1, 0, 0}}) {
        SCOPED_TRACE(c.name);
        GuildWar war = Quest();
        auto recv = std::static_pointer_cast<STRIKE_END::ParamaterRecv>(war.Act(c.action));
        ASSERT_TRUE(recv);
        EXPECT_EQ(war.m_Sides[OWN].status.POINT, c.ownPoint);
        EXPECT_EQ(war.m_Sides[ENEMY].status.POINT, c.enemyPoint);
        if (c.first) {
            EXPECT_EQ(recv->GUILD_LIST[0].PLAYER_STATE()->USER_ID, c.first);
        }
        if (c.second) {
            EXPECT_EQ(recv->GUILD_LIST[1].PLAYER_STATE()->USER_ID, c.second);
        }
        EXPECT_EQ(recv->GUILD_LIST[1].PLAYER_STATE()->UNIT_STATUS.back().HP_NOW, c.defenderHp);
        EXPECT_EQ(war.m_Sides[OWN].current, 0);
    }
    GuildWar war = Quest();
    war.Act(eWarAction::ENEMY_STRIKES_USER);
    EXPECT_EQ(war.m_Sides[OWN].players[0].REPAIR_AT_DEFENSE, START);
    EXPECT_FALSE(war.Act(eWarAction::ENEMY_STRIKES_USER)) << "who recovers is left alone";
    // The raid's answer tells the truth about orders: the screen takes them from it.
    war.m_Sides[OWN].status.GOREI_COUNT = 3;
    war.m_Sides[OWN].status.POINT = 50;
    auto raid = std::static_pointer_cast<BEGIN_ATTACK_CRISIS::ParamaterRecv>(war.Act(eWarAction::ENEMY_RAIDS));
    EXPECT_EQ(raid->GUILD_LIST[1].GOREI_COUNT, 3);
    EXPECT_EQ(raid->GUILD_LIST[1].POINT, 0);
}

TEST_F(GuildWarTest, SecretArtsLastHalfAMinuteAndRaidsKeepTheirDamage) {
    GuildWar war = Quest();
    auto used = Send<USE_ABILITY>(war, {{}, LASTING});
    EXPECT_EQ(used->HG_NOW, 70);
    ASSERT_EQ(used->ABILITY_LIST_DURING_ALL[0].GUILD_LIST.size(), 1);
    EXPECT_EQ(Send<STRIKE_BEGIN>(war)->SET_UNIT_DATA_3[0].OUGI.size(), 1);
    m_Now += 31000;
    EXPECT_EQ(Send<STRIKE_BEGIN>(war)->SET_UNIT_DATA_3[0].OUGI.size(), 0);

    war.m_Sides[OWN].status.GOREI_COUNT = 1;
    EXPECT_EQ(Send<USE_ABILITY>(war, {{}, ORDER})->GOREI_COUNT, 0);
    EXPECT_EQ(Send<USE_ABILITY>(war, {{}, RAID})->POINT_LIST[1].POINT, 0);
    EXPECT_EQ(Send<GET_INFO>(war)->GUILD_LIST[1].POINT, 0);
}

TEST_F(GuildWarTest, AnArtForOnesPartyHelpsNobodyElse) {
    GuildWar war = Quest();
    war.UseOugi(OWN, 1, OF_A_PARTY, 1);
    EXPECT_EQ(Send<STRIKE_BEGIN>(war)->SET_UNIT_DATA_3[0].OUGI.size(), 0);
    EXPECT_EQ(Send<GET_ABILITY_INFO>(war)->ABILITY_LIST_DURING.size(), 0);
    Send<USE_ABILITY>(war, {{}, OF_A_PARTY});
    EXPECT_EQ(Send<STRIKE_BEGIN>(war)->SET_UNIT_DATA_3[0].OUGI.size(), 1);
}

TEST_F(GuildWarTest, AttackersComeBackForBpOrWithTime) {
    GuildWar war = Quest();
    sPlayerStatus& user = war.m_Sides[OWN].players[0];
    auto revive = [&](int32_t bp) {
        war.SetPlayerUnitHp(0, 0);
        user.BP_NOW = bp;
        Send<RUN_REVIVAL_WITH_BP>(war, {{}, EnGvGRecoveryTarget::ATTACK});
        return std::pair(user.BP_NOW, war.GetPlayerUnitHp(0));
    };
    EXPECT_EQ(revive(13), std::pair(13, 0));
    EXPECT_EQ(revive(14), std::pair(0, 1100));
    user.BP_NOW = 14;
    Send<RUN_REVIVAL_WITH_BP>(war, {{}, EnGvGRecoveryTarget::ATTACK});
    EXPECT_EQ(std::exchange(user.BP_NOW, 0), 14) << "asked twice";

    war.SetPlayerUnitHp(0, 0);
    user.BP_MAX = 103;
    GuildWar practice(Rules(), PlanPracticeWar(USER, {{10, 1, true, 501}}, 1));
    EXPECT_EQ(Send<RUN_RECOVERY>(practice, {{}, EnGvGRecoveryTarget::ATTACK})->REPAIR_AT, START + 10000);
    EXPECT_EQ(Send<GET_INFO>(practice)->REPAIR_LIST[0].REPAIR_AT_OFFENSE, START + 10000) << "also for who comes back";
    EXPECT_EQ(Send<RUN_RECOVERY>(war, {{}, EnGvGRecoveryTarget::ATTACK})->REPAIR_AT, START) << "a quest's clock stands";
    auto done = Send<GET_COMPLETE_RECOVERY>(war, {{}, EnGvGRecoveryTarget::ATTACK});
    EXPECT_EQ(done->PLAYER_STATE_LIST[0].BP_NOW, 21);
    EXPECT_EQ(done->PLAYER_STATE_LIST[0].UNIT_STATUS[0].HP_NOW, 1100);
    auto again = Send<GET_COMPLETE_RECOVERY>(war, {{}, EnGvGRecoveryTarget::ATTACK});
    EXPECT_EQ(std::pair(again->IS_REPAIR_FINISH, again->PLAYER_STATE_LIST[0].BP_NOW), std::pair(int16_t{1}, 21))
        << "asked twice";
    // Who recovers does not defend meanwhile.
    EXPECT_EQ(Send<RUN_RECOVERY>(war, {{}, EnGvGRecoveryTarget::DEFENCE})->DEFENSE_UNIT_COUNT, 1);
    EXPECT_EQ(Send<GET_STOP_RECOVERY>(war, {{}, EnGvGRecoveryTarget::DEFENCE})->DEFENSE_UNIT_COUNT, 2);
}

TEST_F(GuildWarTest, LogAndSituationTellWhatHappened) {
    GuildWar war = Quest();
    Send<STRIKE_END>(war, Won(*Send<STRIKE_BEGIN>(war)));
    war.Act(eWarAction::ENEMY_STRIKES_USER);
    Send<USE_ABILITY>(war, {{}, LASTING});
    auto log = Send<GET_LOG>(war)->LOG_LIST;
    ASSERT_EQ(log.size(), 3);
    EXPECT_EQ(std::tuple(log[0].TYPE, log[0].USER_ID, log[0].USER_ID_RIVAL, log[0].COUNT_DEFEAT, log[0].POINT),
              std::tuple(GET_LOG::eType::ATTACK, USER, USER + 2, 1, 3000));
    EXPECT_EQ(log[1].USER_ID_RIVAL, USER);
    EXPECT_EQ(std::tuple(log[2].TYPE, log[2].ESOTERIC_ID), std::tuple(GET_LOG::eType::OUGI, LASTING));

    auto guilds = Send<GET_SENKYOU>(war)->SENKYOU_LIST;
    EXPECT_EQ(std::tuple(guilds[0].OFFENSE_NOW, guilds[0].DEFENSE_NOW, guilds[0].DEFENSE_ALL), std::tuple(3, 1, 2));
    EXPECT_EQ(guilds[0].PLAYER_LIST[0].POINT, 3000);
    EXPECT_EQ(guilds[0].PLAYER_LIST[0].STATE_DEFENSE, GET_SENKYOU::eState::RECOVERS);
    EXPECT_EQ(guilds[1].PLAYER_LIST[0].STATE_DEFENSE, GET_SENKYOU::eState::ALL_DOWN);
    EXPECT_EQ(guilds[1].PLAYER_LIST[0].STATE_OFFENSE, GET_SENKYOU::eState::READY);
    const auto &first = guilds[1].PLAYER_LIST[0], &second = guilds[1].PLAYER_LIST[1];
    EXPECT_EQ(std::pair(first.IS_PROXY, first.POST), std::pair(0, 1));
    EXPECT_EQ(std::pair(second.IS_PROXY, second.POST), std::pair(1, 4)) << "as the plan says";
}

TEST_F(GuildWarTest, TheSameSeedGivesTheSameWar) {
    auto play = [&](uint32_t seed) {
        GuildWar war(Rules(seed), PlanPracticeWar(USER, {{10, 1, true, 501}, {10, 1, false, 502}}, 4));
        std::string told;
        for (int32_t turn = 0; turn < 30; ++turn)
            if (auto recv = war.Act(turn % 7)) {
                JsonWriter writer;
                WriteJson(writer, recv->Type(), recv.get());
                told += writer.Result();
            }
        return told;
    };
    EXPECT_EQ(play(3), play(3));
    EXPECT_NE(play(3), play(4));
}

TEST_F(GuildWarTest, MessagesAreReadAsTheyWereWritten) {
    GuildWar war = Quest();
    auto begun = war.Receive(STRIKE_BEGIN::ParamaterSend());
    begun->USER_ID = 5'000'000'000;
    JsonWriter writer;
    WriteJson(writer, begun->Type(), begun.get());
    STRIKE_BEGIN::ParamaterRecv read;
    ReadJson(writer.Result(), read);
    EXPECT_EQ(read.USER_ID, 5'000'000'000);
    EXPECT_EQ(read.command, "STRIKE_BEGIN");
    EXPECT_EQ(read.GUILD_LIST[1].POINT, 12000);
    EXPECT_EQ(WriteJson(read), writer.Result());
    EXPECT_THROW(ReadJson(R"({"command":"STRIKE_BEGIN","POINT":1})", read), FormatError);
    EXPECT_TRUE(IsComplete<STRIKE_BEGIN>(read));
    read.GUILD_LIST[1].PLAYER_STATE_LIST.clear();
    EXPECT_FALSE(IsComplete<STRIKE_BEGIN>(read));
    read.sc = -20101;
    EXPECT_TRUE(IsComplete<STRIKE_BEGIN>(read));
    GET_INFO::ParamaterRecv info;
    ReadJson(R"({"GUILD_LIST":[{"POINT":"42"},{}]})", info);
    EXPECT_EQ(info.GUILD_LIST[0].POINT, 42);
    EXPECT_EQ(info.GUILD_LIST[1].POINT, 0);
}
}  // namespace
