#include <gtest/gtest.h>

#include <thread>

#include "engine/base/Number.h"
#include "engine/http/WebSocketClient.h"
#include "features/gvg/core/GvGCommands.h"
#include "localserver/GuildState.h"
#include "localserver/RulesTest.h"
#include "localserver/WarDay.h"

using namespace GvG;

namespace {
struct Wars : RulesTest {
    using Event = WebSocketClient::Event;
    Wars() {
        server.NewSession(7);
        EXPECT_EQ(RulesTest::Ask("/Dispute/getDisputeInfo", "{}"), 0);
        server.MoveClock(61);
    }
    void Join(const std::string& session) {
        client = ConnectWebSocket("ws" + server.Url().substr(4) + "/gvg/7/1/" + session);
        events.clear();
        EXPECT_EQ(Next().kind, Event::Open);
    }
    Event Next() {
        for (int32_t i = 0; i < 5000; ++i) {
            if (events.empty()) events = client->Poll();
            if (!events.empty()) {
                const Event event = events.front();
                events.erase(events.begin());
                return event;
            }
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return {Event::Error, "nothing came", 0};
    }
    // The next answer to that command; what others do meanwhile is passed over.
    template <class Command>
    typename Command::ParamaterRecv Hear() {
        typename Command::ParamaterRecv recv;
        for (Event event; (event = Next()).kind == Event::Text;) {
            const Json told = Json::Parse(event.text);
            if (told["sc"].AsLong() >= 0 && told["command"].AsText() != Command::COMMAND) continue;
            ReadJson(event.text, recv);
            break;
        }
        EXPECT_TRUE(IsComplete<Command>(recv)) << Command::COMMAND;
        return recv;
    }
    template <class Command>
    typename Command::ParamaterRecv Ask(typename Command::ParamaterSend send = {}) {
        send.command = Command::COMMAND;
        client->Send(WriteJson(send));
        return Hear<Command>();
    }
    // How a strike ends that fells everyone.
    STRIKE_END::ParamaterSend Won(const STRIKE_BEGIN::ParamaterRecv& begun) {
        STRIKE_END::ParamaterSend won;
        won.RESULT_UNIT_HP.resize(2);
        for (auto& unit : begun.SET_UNIT_DATA_1[1].UNIT_POS)
            won.RESULT_UNIT_HP[1].UNIT_POS.push_back({ToText(unit.ID), 0, -unit.HP_NOW});
        return won;
    }
    std::shared_ptr<WebSocketClient> client;
    std::vector<Event> events;
};

TEST_F(Wars, OnlyTheSessionThatPlaysIsLetIn) {
    Join("another");
    EXPECT_EQ(Json::Parse(Next().text)["sc"].AsLong(), -10104);
    EXPECT_EQ(Next().kind, Event::Close);
    // Another device logs in while he fights.
    Join(server.State()["sid"].AsText());
    const auto before = std::exchange(client, nullptr);
    server.NewSession(7);
    Join(server.State()["sid"].AsText());
    Hear<GET_INFO>();
    client = before;
    events.clear();
    Event event = Next();
    while (event.kind == Event::Text) event = Next();
    EXPECT_EQ(event.kind, Event::Close);
}

TEST_F(Wars, AStrikeTakesPointsAndTheLastOneEndsIt) {
    const std::string session = server.State()["sid"].AsText();
    Join(session);
    EXPECT_EQ(Hear<GET_INFO>().IS_FIRST_JOIN, 1);
    const auto begun = Ask<STRIKE_BEGIN>();
    ASSERT_EQ(begun.SET_UNIT_DATA_1.size(), 2u);
    const auto ended = Ask<STRIKE_END>(Won(begun));
    EXPECT_LT(ended.GUILD_LIST[1].POINT, ended.GUILD_LIST[1].POINT_MAX);
    EXPECT_EQ(ended.GUILD_LIST[0].DEFEATED_COUNT, std::ssize(begun.SET_UNIT_DATA_1[1].UNIT_POS));
    EXPECT_EQ(Ask<BEGIN_ATTACK_CRISIS>().sc, -20104) << "no chance";

    // Whoever comes again finds the battle as it was.
    Join(session);
    const auto info = Hear<GET_INFO>();
    EXPECT_EQ(info.IS_FIRST_JOIN, 0);
    EXPECT_LE(info.GUILD_LIST[1].POINT, ended.GUILD_LIST[1].POINT);
    DEBUG_SET_CLAN_POINT::ParamaterSend last;
    last.GUILD_ID = WarDay::Current(server)["enemy"].AsLong();
    Ask<DEBUG_SET_CLAN_POINT>(last);
    EXPECT_EQ(WarDay::Phase(server, WarDay::Current(server)), WarDay::RESULT);
    EXPECT_EQ(Ask<STRIKE_BEGIN>().sc, -11001);
    EXPECT_EQ(Ask<GET_INFO>().GUILD_LIST[1].POINT, 0);
    Join(session);
    const auto over = Hear<GET_INFO>();
    EXPECT_EQ(over.sc, -11000);
    EXPECT_EQ(over.command, GET_INFO::COMMAND) << "the screen would wait for it";
    ASSERT_EQ(RulesTest::Ask("/Guild/getGuildInfo"), 0);
    ASSERT_EQ(RulesTest::Ask("/Msg/getMsgList", R"({"msgType": "6", "page": "0"})"), 0);
    EXPECT_LE(reply["noticeGvgList"][0]["noticeList"][0]["sendDt"].AsText(), server.Now().ToText());
}

TEST_F(Wars, WhatAMemberSaysStandsInTheRoomToo) {
    Join(server.State()["sid"].AsText());
    Hear<GET_INFO>();
    server.MoveClock(400);
    const auto said = Hear<SEND_BOARD_COMMENT>();
    ASSERT_EQ(RulesTest::Ask("/Msg/getMsgList", R"({"msgType": "2", "page": "0"})"), 0);
    EXPECT_TRUE(std::ranges::any_of(reply["guildList"].Items(), [&](auto& one) {
        return one["id"].AsLong() == said.SEQUENCE_ID && one["msg"].AsText() == said.MESSAGE;
    }));
}

TEST_F(Wars, CardsFightAsTheyWereRaised) {
    Belongings::Change(server, "userCharaList", "userCharaId", 1, [](Json& card) {
        for (auto [key, value] : {std::pair{"level", 90}, {"awaken", 4}, {"transcends", 4}})
            card.Set(key, int64_t(value));
        card.Set("extraSkillList", Json::Parse(R"({"skillAttackLv": 2})"));
        card.Set("equipId3", Json::Parse(R"({"mEquipId": 30, "equipLevel": 1})"));
    });
    Join(server.State()["sid"].AsText());
    const auto begun = Ask<STRIKE_BEGIN>();
    ASSERT_EQ(begun.SET_UNIT_DATA_1.size(), 2u);
    const auto& unit = begun.SET_UNIT_DATA_1[0].UNIT_POS[0];
    EXPECT_EQ(unit.AWAKE, 4);
    EXPECT_EQ(unit.LIMIT, 4);
    EXPECT_EQ(unit.HP_NOW, 7326) << "6307, 946 by its charm and 1 % by his guild's rank: else it would begin hurt";
    ASSERT_EQ(unit.EQUIP.size(), 3u);
    EXPECT_EQ(unit.EQUIP[0].ID, 1);
    EXPECT_EQ(begun.SET_UNIT_DATA_2[0].UNIT_POS[0].EX_SKILL_ATk, 2);
}

TEST_F(Wars, ALostConnectionCostsNothingAndNothingCountsTwice) {
    const std::string session = server.State()["sid"].AsText();
    Join(session);
    const int32_t points = Hear<GET_INFO>().GUILD_LIST[0].PLAYER_STATE()->BP_NOW;
    ASSERT_EQ(Ask<STRIKE_BEGIN>().sc, 0);
    Join(session);  // cut during the strike
    EXPECT_EQ(Hear<GET_INFO>().GUILD_LIST[0].PLAYER_STATE()->BP_NOW, points);

    const int32_t once = Ask<STRIKE_BEGIN>().GUILD_LIST[0].PLAYER_STATE()->BP_NOW;
    const auto begun = Ask<STRIKE_BEGIN>();  // the answer was lost
    EXPECT_EQ(begun.GUILD_LIST[0].PLAYER_STATE()->BP_NOW, once);
    const auto ended = Ask<STRIKE_END>(Won(begun));
    EXPECT_LT(ended.GUILD_LIST[0].PLAYER_STATE()->BP_NOW, points);
    STRIKE_END::ParamaterSend again = Won(begun);
    again.command = STRIKE_END::COMMAND;
    client->Send(WriteJson(again));
    EXPECT_GE(Ask<GET_INFO>().GUILD_LIST[1].POINT, ended.GUILD_LIST[1].POINT);
}

TEST_F(Wars, OthersFightOnWhileThePlayerIsAwayAndTheResultTellsWhatHappened) {
    const std::string session = server.State()["sid"].AsText();
    Join(session);
    const auto begun = Ask<STRIKE_BEGIN>();
    const auto ended = Ask<STRIKE_END>(Won(begun));
    client = nullptr;
    server.MoveClock(120);
    ASSERT_EQ(RulesTest::Ask("/Dispute/getDisputeInfo", "{}"), 0);
    const Json day = WarDay::Current(server);
    EXPECT_LT(day["rival"].AsLong(), ended.GUILD_LIST[1].POINT);
    EXPECT_LT(day["own"].AsLong(), WarDay::POINTS);
    int64_t earned = 0;
    for (auto& line : day["log"].Items())
        if (line["USER_ID"].AsLong() == 7) earned += line["POINT"].AsLong();
    EXPECT_EQ(earned, ended.GUILD_LIST[0].POINT_GET);
    Join(session);
    EXPECT_EQ(Hear<GET_INFO>().GUILD_LIST[1].POINT, day["rival"].AsLong());
}

TEST_F(Wars, ASpecialMoveIsAsStrongAsTheDeckHasIt) {
    Join(server.State()["sid"].AsText());
    const int32_t heat = Hear<GET_INFO>().GUILD_LIST[0].PLAYER_STATE()->HG_NOW;
    const auto moves = Ask<GET_ABILITY_INFO>().ABILITY_LIST;
    ASSERT_FALSE(moves.empty());
    USE_ABILITY::ParamaterSend use;
    use.ABILITY_ID = moves[0].ABILITY_ID;
    const auto used = Ask<USE_ABILITY>(use);
    EXPECT_EQ(used.ABILITY_LEVEL, 1) << "one of his characters has it";
    EXPECT_EQ(used.HG_NOW, heat - moves[0].HG);
}

TEST_F(Wars, ARestEndsOnceAndHelpComesOnce) {
    Join(server.State()["sid"].AsText());
    ASSERT_EQ(Ask<STRIKE_BEGIN>().sc, 0);
    int32_t left = Ask<STRIKE_END>().GUILD_LIST[0].PLAYER_STATE()->BP_NOW;
    const auto most = static_cast<int32_t>(Belongings::Figure(server, "bpMax"));
    for (int32_t help : {most / 2, 0}) {
        EXPECT_EQ(Ask<SEND_BOARD_COMMENT>({.IS_RECOVERY = 1}).BP_NOW, std::min(left + help, most));
        left = std::min(left + help, most);
        EXPECT_EQ(Ask<GET_INFO>().IS_RECOVERY, 1);
    }
    for (int32_t target : {EnGvGRecoveryTarget::ATTACK, EnGvGRecoveryTarget::DEFENCE}) {
        ASSERT_EQ(Ask<RUN_RECOVERY>({.TARGET = target}).sc, 0);
        GET_COMPLETE_RECOVERY::ParamaterSend rested;
        rested.command = GET_COMPLETE_RECOVERY::COMMAND, rested.TARGET = target;
        const int32_t points = Ask<GET_COMPLETE_RECOVERY>(rested).PLAYER_STATE_LIST[0].BP_NOW;
        const auto again = Ask<GET_COMPLETE_RECOVERY>(rested);
        EXPECT_EQ(again.IS_REPAIR_FINISH, 1) << "the first answer may have been lost";
        EXPECT_EQ(again.PLAYER_STATE_LIST[0].BP_NOW, points);
    }
}

TEST_F(Wars, AnItemBringsWhatItPromisesWhileTheBattleLasts) {
    constexpr int64_t FULL = 30;
    Belongings::AddItems(server, FULL, 2);
    const auto use = [&] {
        return RulesTest::Ask("/Dispute/useDisputeUserResource", R"({"kind": "2", "itemId": "30"})");
    };
    ASSERT_EQ(use(), 0);
    const auto most = static_cast<int32_t>(Belongings::Figure(server, "bpMax"));
    EXPECT_GT(reply["userItemList"].Count(), 0u) << "the game shows how many are left";
    Join(server.State()["sid"].AsText());
    EXPECT_EQ(Hear<GET_INFO>().GUILD_LIST[0].PLAYER_STATE()->BP_NOW, 2 * most);
    client = nullptr;
    server.MoveClock(20 * 60);
    EXPECT_EQ(use(), 0);
    EXPECT_EQ(Belongings::Items(server, FULL), 1) << "too late";
}

TEST_F(Wars, AQuestsWarIsRewardedOnce) {
    const std::string quest = R"({"userQuestId": "701", "corpsNo": "0"})",
                      won = R"({"userQuestId": "701", "battleResult": "0"})";
    EXPECT_EQ(RulesTest::Ask("/Quest/endPveBattle", won), FORGED) << "not begun";
    ASSERT_EQ(RulesTest::Ask("/Quest/startPveBattle", quest), 0);
    ASSERT_EQ(reply["pveGuildList"].Count(), 2u);
    for (auto& guild : reply["pveGuildList"].Items())
        for (auto& user : guild["pveUserList"].Items()) EXPECT_EQ(user["pveUnitList"].Count(), 10u);
    EXPECT_GT(reply["userCharaId6"].AsLong(), 0);
    EXPECT_EQ(RulesTest::Ask("/Quest/endPveBattle", won), 0);
    EXPECT_EQ(reply["clearRewardList"].Count(), 1u);
    EXPECT_EQ(RulesTest::Ask("/Quest/endPveBattle", won), FORGED) << "over";
    ASSERT_EQ(RulesTest::Ask("/Quest/startPveBattle", quest), 0);
    EXPECT_EQ(RulesTest::Ask("/Quest/endPveBattle", won), 0);
    EXPECT_EQ(reply["clearRewardList"].Count(), 0u);
}
}  // namespace
