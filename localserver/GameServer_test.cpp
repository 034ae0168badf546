#include "localserver/GameServer.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/http/HttpClient.h"
#include "engine/http/WebSocketClient.h"
#include "localserver/ServerRules.h"

namespace {
struct Answer {
    int32_t status;
    Json param;
    std::string body;
};

struct Server {
    Server() {
        EXPECT_TRUE(WriteFile(folder + "/version", "7\n"));
        EXPECT_TRUE(WriteFile(folder + "/data/a/b.txt", "file"));
        EXPECT_TRUE(WriteFile(folder + "/server/System/getFileVersion.json", R"({"downloadUrl": "$url/data/"})"));
        EXPECT_TRUE(
            WriteFile(folder + "/server/Home/getHomeList.json", R"({"commonList": [{"userName": "$userName"}]})"));
        Restart();
    }
    void Restart() {
        game.reset();
        game = std::make_unique<GameServer>(GameServer::Options{folder, folder + "/state.json", 0});
    }
    ~Server() {
        game.reset();
        EXPECT_TRUE(DeleteFolder(folder));
    }
    HttpRequest Request(const std::string& path, const std::string& keys, int64_t user) {
        std::string text = "{" + keys + "\"secure\":\"1\"}", plain = std::to_string(user) + path + text;
        for (char& c : plain) c = char(std::tolower(c));
        std::erase(plain, '\\');
        text.insert(text.size() - 1, ",\"qeld_signature\":\"" + ToHex(Md5(plain)) + "\"");
        HttpRequest request;
        request.url = game->Url() + path;
        request.post = true;
        request.form = {{"param", text}};
        return request;
    }
    Answer Ask(HttpRequest request) {
        auto transfer = StartHttp(std::move(request));
        while (!transfer->IsDone()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        bool readable = transfer->Status() == 200 && transfer->Body().starts_with("{\"param\":{");
        return {transfer->Status(), readable ? Json::Parse(transfer->Body())["param"] : Json(), transfer->Body()};
    }
    Answer Ask(const std::string& path, const std::string& keys = "", int64_t user = 0) {
        return Ask(Request(path, keys, user));
    }
    // With its number within the session of that login; `again`: it has had no answer.
    Json Ask(const std::string& path, const Json& session, int64_t number, bool again) {
        auto request =
            Request(path, "\"seq\":\"" + std::to_string(number) + "\",\"sid\":\"" + session["sid"].AsText() + "\",",
                    session["userId"].AsLong());
        if (again) request.form[0].second.insert(1, "\"rt\":\"1\",");
        return Ask(std::move(request)).param;
    }
    std::string folder = "build/test_game_server_" + std::to_string(getpid());
    std::unique_ptr<GameServer> game;
};

TEST(GameServer, LogsInARegisteredPlayerAndKeepsHim) {
    Server server;
    EXPECT_EQ(server.Ask("/System/getFileVersion").param["downloadUrl"].AsText(), server.game->Url() + "/data/");
    EXPECT_EQ(server.Ask("/Login/loginSp", "\"uuid\":\"a\",").param["userName"].AsText(), "");
    auto made = server.Ask("/Login/registUserNameSp", "\"uuid\":\"a\",\"userName\":\"Ren\",").param;
    int64_t user = made["userId"].AsLong();
    EXPECT_EQ(server.Ask("/Home/getHomeList", "\"sid\":\"old\",", user).param["sc"].AsText(), "-10104");
    std::string session = "\"sid\":\"" + made["sid"].AsText() + "\",";
    EXPECT_EQ(server.Ask("/Common/getCommonList", session + "\"commonListFlg\":\"1\",", user)
                  .param["commonList"][0]["userName"]
                  .AsText(),
              "Ren");

    server.Restart();
    EXPECT_EQ(server.Ask("/Login/loginSp", "\"uuid\":\"b\",").param["userName"].AsText(), "");
    EXPECT_EQ(server.Ask("/Login/loginSp", "\"uuid\":\"a\",").param["userName"].AsText(), "Ren");

    const std::string name = "$userName";  // means something in samples
    server.game->Keep("userName", name);
    EXPECT_EQ(server.game->Sample("/Home/getHomeList")["commonList"][0]["userName"].AsText(), name);
}

TEST(GameServer, HandsAnAccountOverForItsPassword) {
    Server server;
    auto made = server.Ask("/Login/registUserNameSp", "\"uuid\":\"a\",\"userName\":\"Ren\",").param;
    auto transfer = [&](const std::string& password, bool again = false) {
        auto request = server.Request(
            "/Login/interlock",
            "\"uuid\":\"b\",\"code\":\"" + made["code"].AsText() + "\",\"pass\":\"" + password + "\",", 0);
        if (again) request.form[0].second.insert(1, "\"rt\":\"1\",");
        return server.Ask(request).param["sc"].AsText();
    };
    EXPECT_EQ(transfer(""), "-20229") << "none was set";
    server.Ask("/Login/setCustomerPwd", "\"pass\":\"lantern42\",\"sid\":\"" + made["sid"].AsText() + "\",",
               made["userId"].AsLong());
    const std::string kept = ReadTextFile(server.folder + "/state.json").ValueOr("");
    EXPECT_NE(kept.find("\"pass\""), kept.npos);
    EXPECT_EQ(kept.find("lantern42"), kept.npos) << "anybody who reads the file could take the account";
    for (const std::string& wrong : {std::string(), std::string("lantern43"), server.game->State()["pass"].AsText()})
        EXPECT_EQ(transfer(wrong), "-20229") << wrong;
    EXPECT_EQ(transfer("lantern42", true), "0") << "it was lost on its way the first time";
    const auto name = [&](const std::string& device) {
        return server.Ask("/Login/loginSp", "\"uuid\":\"" + device + "\",").param["userName"].AsText();
    };
    EXPECT_EQ(name("b"), "Ren");
    EXPECT_EQ(name("a"), "Ren");
    EXPECT_EQ(name("c"), "");
    server.game->Keep("tutorialList", Json::MakeArray());
    server.Ask("/Login/registUserNameSp", "\"uuid\":\"c\",\"userName\":\"Mei\",");
    EXPECT_TRUE(server.game->State()["tutorialList"].Items().empty()) << "he would fight his next quest as a lesson";
    for (const char* device : {"a", "b", "c"}) EXPECT_EQ(name(device), "Mei") << device;
}

TEST(GameServer, TellsTheZoneOfItsTimesInSeconds) {
    const char* before = getenv("TZ");
    const std::string zone = before ? before : "";
    setenv("TZ", "JST-9", 1), tzset();
    Server server;
    EXPECT_TRUE(WriteFile(server.folder + "/server/System/getMaintenance.json", R"({"timeZoneOffset": "$zone"})"));
    auto told = server.Ask("/System/getMaintenance").param;
    EXPECT_EQ(told["timeZoneOffset"].AsText(), "32400");
    auto now = DateTime::Parse(told["st"].AsText());
    EXPECT_TRUE(now && std::abs((*now - DateTime::UtcNow()).TotalSeconds() - 32400) < 60);
    before ? setenv("TZ", zone.c_str(), 1) : unsetenv("TZ"), tzset();
}

TEST(GameServer, StaminaComesBackPointByPoint) {
    Server server;
    ASSERT_TRUE(WriteFile(server.folder + "/server/Home/getHomeList.json",
                          R"({"commonList": [{}], "systemParam": [{"questPointRecoverySec": 100}]})"));
    auto made = server.Ask("/Login/registUserNameSp", "\"uuid\":\"a\",\"userName\":\"Ren\",").param;
    struct Case {
        int64_t points, late, now;
        bool told;
    } cases[] = {{10, 250, 13, true}, {10, -50, 10, true}, {23, 1000, 25, false}, {30, 1000, 30, false}};
    for (auto& one : cases) {
        Json figures = Json::MakeArray();
        Json& common = figures.Add(Json::MakeObject());
        common.Set("questPoint", one.points), common.Set("questPointMax", int64_t{25});
        server.game->Keep("commonList", std::move(figures));
        server.game->Keep("questPointRecovers", DateTime::Now().ToUnix() - one.late);
        Json told =
            server
                .Ask("/Common/getCommonList", "\"commonListFlg\":\"1\",\"sid\":\"" + made["sid"].AsText() + "\",",
                     made["userId"].AsLong())
                .param["commonList"][0];
        EXPECT_EQ(told["questPoint"].AsLong(), one.now) << one.points;
        EXPECT_EQ(!told["questPointUpdDt"].AsText().empty(), one.told) << one.points;
    }
}

TEST(GameServer, StonesThatWerePaidAreCreditedOnce) {
    Server server;
    ASSERT_TRUE(WriteFile(
        server.folder + "/server/Shop/getShopLineupList.json",
        R"({"chargeList": [{"shopLineupId": 4, "goodsId": "stones", "price": 3000, "magicStone": 50, "magicStoneFree": 7}]})"));
    auto made = server.Ask("/Login/registUserNameSp", "\"uuid\":\"a\",\"userName\":\"Ren\",").param;
    const auto ask = [&](const std::string& path, const std::string& keys) {
        return server.Ask(path, "\"sid\":\"" + made["sid"].AsText() + "\"," + keys, made["userId"].AsLong()).param;
    };
    const auto pay = [&](const std::string& order, const std::string& signedOrder) {
        return ask("/Shop/androidPayment", "\"signed_data\":" + Json(order).ToText() + ",\"signature\":\"" +
                                               ToBase64(Sha256(signedOrder)) + "\",");
    };
    const auto sell = [&](const std::string& id) {
        const Json checked = ask("/Shop/spPaymentCheck", "\"shopLineupId\":4,");
        return R"({"productId":"stones","orderId":")" + id + R"(","developerPayload":)" +
               checked["developerPayload"].ToText() + "}";
    };
    const std::string grown = "\"birthDate\":\"1990/01/01 0:00:00\",";
    EXPECT_EQ(ask("/Shop/editBirthDate", grown)["sc"].AsText(), "0");
    const std::string order = sell("o1"), other = sell("o2");
    EXPECT_EQ(pay(order, other)["sc"].AsText(), "-21602");
    const Json figures = pay(order, order)["commonList"][0];
    EXPECT_EQ(figures["magicStoneCharge"].AsLong(), 50);
    EXPECT_EQ(figures["magicStone"].AsLong(), 57);
    EXPECT_EQ(pay(order, order)["sc"].AsText(), "-21603");
    EXPECT_EQ(ask("/Shop/getStoneLog", "\"ym\":\"\",\"page\":1,")["stoneLogList"].Count(), 2u);
    EXPECT_EQ(ask("/Shop/getStoneLog", "\"ym\":\"199901\",\"page\":1,")["stoneLogList"].Count(), 0u);

    // A child may spend 5,000 yen a month.
    const std::string child = DateTime::Now().AddDays(-3700).ToText("yyyy/MM/dd H:mm:ss");
    EXPECT_EQ(ask("/Shop/editBirthDate", "\"birthDate\":\"" + child + "\",")["sc"].AsText(), "0");
    EXPECT_EQ(ask("/Shop/spPaymentCheck", "\"shopLineupId\":4,")["sc"].AsText(), "-21006");
    EXPECT_EQ(ask("/Shop/editBirthDate", grown)["sc"].AsText(), "0");
    EXPECT_EQ(ask("/Shop/spPaymentCheck", "\"shopLineupId\":4,")["sc"].AsText(), "0");
    server.game->MoveClock(31 * 86400);
    EXPECT_EQ(pay(other, other)["sc"].AsText(), "0");
    EXPECT_EQ(ask("/Shop/getShopLineupList", "\"shopKind\":1,")["monthChargePrice"].AsLong(), 0)
        << "it was last month's money";
}

TEST(GameServer, WhatIsSoldOnceADayIsThereAgainTomorrow) {
    Server server;
    ASSERT_TRUE(WriteFile(server.folder + "/server/Shop/getShopLineupList.json",
                          R"({"chargeList": [{"shopLineupId": 4, "goodsId": "day", "limitedCount": 1, "limitedType": 3},
                                             {"shopLineupId": 5, "goodsId": "once", "limitedCount": 1, "limitedType": 1}]})"));
    auto made = server.Ask("/Login/registUserNameSp", "\"uuid\":\"a\",\"userName\":\"Ren\",").param;
    const auto ask = [&](const std::string& path, const std::string& keys) {
        return server.Ask(path, "\"sid\":\"" + made["sid"].AsText() + "\"," + keys, made["userId"].AsLong()).param;
    };
    const auto bought = [&] {
        const Json list = ask("/Shop/getShopLineupList", "\"shopKind\":1,")["chargeList"];
        return std::pair{list[0]["buyCount"].AsLong(), list[1]["buyCount"].AsLong()};
    };
    const auto sell = [&](int32_t id) {
        return ask("/Shop/spPaymentCheck", "\"shopLineupId\":" + std::to_string(id) + ",")["developerPayload"].ToText();
    };
    const auto credit = [&](const std::string& goods, const std::string& sale) {
        const std::string order = R"({"orderId":")" + goods + sale.substr(1) + R"(,"productId":")" + goods +
                                  R"(","developerPayload":)" + sale + "}";
        ask("/Shop/androidPayment",
            "\"signed_data\":" + Json(order).ToText() + ",\"signature\":\"" + ToBase64(Sha256(order)) + "\",");
    };
    credit("once", R"("5 ")");  // as an earlier version has sold it
    const std::string late = sell(4);
    server.game->MoveClock(24 * 60 * 60);
    credit("day", late);
    EXPECT_EQ(bought(), std::pair(int64_t{0}, int64_t{1})) << "it was yesterday's";
    credit("day", sell(4));
    EXPECT_EQ(bought(), std::pair(int64_t{1}, int64_t{1}));
    server.game->MoveClock(24 * 60 * 60);
    EXPECT_EQ(bought(), std::pair(int64_t{0}, int64_t{1}));
}

TEST(GameServer, RefusesWhatNobodyAnswersAndNamesIt) {
    Server server;
    LogCapture log;
    const Json refusal = server.Ask("/System/neverWritten").param;
    EXPECT_EQ(refusal["sc"].AsText(), "-10120");
    EXPECT_NE(refusal["em"].AsText().find("/System/neverWritten"), std::string::npos);
    EXPECT_TRUE(log.Has("/System/neverWritten"));
}

TEST(GameServer, GameAndRulesUnderstandEachOther) {
    ServerRules rules;
    Server server;
    rules.Answer(
        {{"/System/getFileVersion",
          [](auto&, auto& call) {
              EXPECT_EQ(call.Text("strange"), "") << "the game never sends it";
              call.Set("downloadUrl", 5), call.Set("nothing", Json()), call.Set("_rank", 3);
              call.Set("fileSize", 1), call.Set("mission", Json::MakeArray());
          }},
         {"/Login/loginSp", [](auto&, auto& call) { call.Expect("uuid", 7) && call.Expect("uuid", 8); }},
         {"/Login/interlock", [](auto&, auto& call) { call.Refuse(call.Text("code") == "a" ? -20229 : -1); }}});
    server.game = std::make_unique<GameServer>(GameServer::Options{.content = server.folder, .rules = &rules});
    LogCapture log;
    EXPECT_EQ(server.Ask("/System/getFileVersion", "\"strange\":\"1\",").param["sc"].AsText(), "-10120");
    const Json told = server.Ask("/System/getFileVersion").param;
    EXPECT_EQ(told["sc"].AsText(), "0");
    EXPECT_EQ(told["downloadUrl"].AsLong(), 5);
    for (const char* member : {"nothing", "_rank", "fileSize", "mission"}) EXPECT_FALSE(told[member]) << member;
    EXPECT_EQ(server.Ask("/Login/loginSp", "\"uuid\":\"7\",").param["em"].AsText(), "") << "the player is not told";
    for (const std::string code : {"a", "b"})
        EXPECT_NE(server.Ask("/Login/interlock", "\"code\":\"" + code + "\",").param["em"].AsText(), "")
            << "many screens show it";
    const std::vector<std::string> wrong = {
        R"(/System/getFileVersion: request.strange is not known to the game: {"strange":"1"})",
        "/System/getFileVersion: reply.fileSize is not known to the game",
        "/System/getFileVersion: reply.mission is not known to the game",
        "/System/getFileVersion: the game never sends strange",
        R"(/Login/loginSp: uuid is 7, not 8: {"uuid":"7"})",
        "/Login/interlock: the game claims no refusal -1",
    };
    EXPECT_EQ(server.game->Wrong(), wrong);
    EXPECT_TRUE(log.Has(wrong[0]));
}

TEST(GameServer, APlayerIsPlayedOnce) {
    Server server;
    const GameServer::Options same{server.folder, server.folder + "/state.json", 0};
    EXPECT_THROW(GameServer{same}, std::runtime_error);
    server.game.reset();
    EXPECT_NO_THROW(GameServer{same});
}

// The game offers a fight that was cut off when the login names the number that it was given last.
TEST(GameServer, TheNextLoginNamesWhereAResumedFightStands) {
    Server server;
    auto made = server.Ask("/Login/registUserNameSp", "\"uuid\":\"a\",\"userName\":\"Ren\",").param;
    const std::string session = "\"sid\":\"" + made["sid"].AsText() + "\",";
    server.Ask("/Home/getHomeList", session, made["userId"].AsLong());
    const Json resumed = server.Ask("/Common/getCommonList", session, made["userId"].AsLong()).param;
    server.Restart();
    EXPECT_EQ(std::to_string(server.Ask("/Login/loginSp", "\"uuid\":\"a\",").param["seqId"].AsLong()),
              resumed["seq"].AsText());
}

TEST(GameServer, WhatTheDiskHasNoRoomForIsSavedLater) {
    Server server;
    const std::string file = server.folder + "/state.json", inTheWay = file + ".new";
    const auto ask = [&](const char* name) {
        const std::string keys = std::string("\"uuid\":\"a\",\"userName\":\"") + name + "\",";
        return server.Ask("/Login/registUserNameSp", keys).param["sc"].AsText();
    };
    ASSERT_TRUE(MakeFolder(inTheWay + "/full"));
    LogCapture log;
    EXPECT_EQ(ask("Ren"), "-10122") << "the player is told";
    EXPECT_EQ(ask("Rin"), "0") << "once";
    EXPECT_FALSE(FileExists(file));
    ASSERT_TRUE(DeleteFolder(inTheWay));
    server.Ask("/System/getFileVersion");
    EXPECT_NE(ReadTextFile(file).ValueOr("").find("Rin"), std::string::npos);
}

TEST(GameServer, WhatIsSetToNothingStaysNothing) {
    Server server;
    server.game->Keep("defeat", Json());
    server.Ask("/Login/registUserNameSp", "\"uuid\":\"a\",\"userName\":\"Ren\",");
    EXPECT_EQ(ReadTextFile(server.folder + "/state.json").ValueOr("").find("defeat"), std::string::npos);
    server.game.reset();
    ASSERT_TRUE(
        WriteFile(server.folder + "/state.json", R"({"defeat": null, "wars": [{"_no": 1, "alone": null}, null]})"));
    server.Restart();
    EXPECT_FALSE(server.game->State()["defeat"]) << "as earlier servers wrote it";
    EXPECT_EQ(server.game->State()["wars"].ToText(), R"([{"_no":1}])");
}

TEST(GameServer, AFileThatIsNoPlayersIsKeptAside) {
    Server server;
    const std::string file = server.folder + "/state.json", aside = file + ".damaged";
    const std::string cases[] = {
        "", "[]", "null", R"({"userName": "Ren)", R"({"userItemList": {}})", R"({"userCharaList": [5]})"};
    for (size_t i = 0; i < std::size(cases); ++i) {
        SCOPED_TRACE(cases[i]);
        server.game.reset();
        ASSERT_TRUE(WriteFile(file, cases[i]));
        LogCapture log;
        server.Restart();
        server.Ask("/System/getFileVersion");
        const Json told = server.Ask("/Login/loginSp", "\"uuid\":\"a\",").param;
        EXPECT_EQ(told["sc"].AsText(), "-10122");
        EXPECT_NE(told["em"].AsText().find("state.json.damaged"), std::string::npos);
        EXPECT_EQ(server.Ask("/Login/registUserNameSp", "\"uuid\":\"a\",\"userName\":\"Rin\",").param["sc"].AsText(),
                  "0");
        EXPECT_EQ(ReadTextFile(aside + (i > 0 ? std::to_string(i + 1) : "")).ValueOr("none"), cases[i]);
    }
}

// The answer was lost with the server that gave it, and the game asks the next one again.
TEST(GameServer, WhatWasDoneBeforeARestartIsNotDoneAgain) {
    Server server;
    const auto made = server.Ask("/Login/registUserNameSp", "\"uuid\":\"a\",\"userName\":\"Ren\",").param;
    const auto ask = [&](int64_t number, bool again) { return server.Ask("/User/editUserName", made, number, again); };
    const int64_t next = ParseLong(ask(0, false)["seq"].AsText(), 0) + 1;
    EXPECT_EQ(ask(next, false)["sc"].AsText(), "0");
    EXPECT_EQ(ask(next, true)["sc"].AsText(), "0") << "the same answer";
    server.game->MoveClock(0);
    server.Restart();
    server.Ask("/Login/loginSp", "\"uuid\":\"b\",");  // another device
    const Json refusal = ask(next, true);
    EXPECT_EQ(refusal["sc"].AsText(), "-10122");
    EXPECT_EQ(ask(ParseLong(refusal["seq"].AsText(), 0) + 1, true)["sc"].AsText(), "0") << "that one never came";
}

// The answer was lost, and before the game asks again somebody opens it on another device, or goes on with a session
// that has ended.
TEST(GameServer, OtherDevicesLetNothingBeDoneTwice) {
    Server server;
    const Json ended = server.Ask("/Login/registUserNameSp", "\"uuid\":\"a\",\"userName\":\"Ren\",").param,
               session = server.Ask("/Login/loginSp", "\"uuid\":\"a\",").param;
    const Json first = server.Ask("/User/editUserName", session, 0, false);
    EXPECT_EQ(server.Ask("/Login/loginSp", "\"uuid\":\"b\",").param["userName"].AsText(), "");
    EXPECT_EQ(server.Ask("/User/editUserName", ended, 0, false)["sc"].AsText(), "-10104");
    EXPECT_EQ(server.Ask("/User/editUserName", session, 0, true)["seq"].AsText(), first["seq"].AsText());
}

// What its last command began is then called off, and its next one is new.
TEST(GameServer, KnowsAtALoginWhetherTheGameWasCutOff) {
    const struct {
        const char* what;
        bool again, newData, stillRuns, cutOff;
    } cases[] = {{"the game was closed", false, false, false, false},
                 {"an error led it to the title", false, false, true, true},
                 {"the answer was asked for twice, and then it was closed", true, false, false, true},
                 {"the answer told of new data, and then it was closed", false, true, false, true}};
    Server server;
    Json session = server.Ask("/Login/registUserNameSp", "\"uuid\":\"a\",\"userName\":\"Ren\",").param;
    int64_t number = 1;
    const auto ask = [&](bool again) { return server.Ask("/Common/getCommonList", session, number, again); };
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        const Json first = ask(true);
        EXPECT_EQ(first["sc"].AsText(), "0") << "it was lost on its way the first time";
        number = ParseLong(first["seq"].AsText(), 0) + 1;
        if (one.newData) server.game->Order("data 2");
        ask(false);
        if (one.again) ask(true);
        const std::string sid = one.stillRuns ? session["sid"].AsText() : "";
        session = server.Ask("/Login/loginSp", "\"uuid\":\"a\",\"sid\":\"" + sid + "\",").param;
        EXPECT_EQ(server.game->WasCutOff(), one.cutOff);
    }
}

// Whatever the machine's clock and zone do, the player's time goes on, and its hours stay those of his zone.
TEST(GameServer, TimeNeverRunsBackwards) {
    const DateTime begin(2026, 6, 17, 8);
    const std::string zone = getenv("TZ") ? getenv("TZ") : "";
    setenv("TZ", "JST-9", 1), tzset();
    Clock::FollowFrames(begin);
    {
        Server server;
        server.Ask("/Login/registUserNameSp", "\"uuid\":\"a\",\"userName\":\"Ren\",");
        EXPECT_EQ(server.game->Now(), begin.AddHours(9));
        struct Case {
            double hoursBack;
            const char* zone;
            bool restarts;
            double later;  // hours, for the player
        } cases[] = {{0.05, "JST-9", false, 0},
                     {1, "JST-9", false, 23},
                     {17, "JST-9", true, 7},
                     {720, "JST-9", true, 0},
                     {720, "PST8", true, 0}};
        for (auto& one : cases) {
            SCOPED_TRACE(one.hoursBack);
            Clock::FollowFrames(begin);
            server.game->MoveClock(0);  // saves
            const DateTime before = server.game->Now(), machine = begin.AddHours(-one.hoursBack);
            setenv("TZ", one.zone, 1), tzset();
            Clock::FollowFrames(machine);
            if (one.restarts) server.Restart();
            EXPECT_EQ(server.game->Now(), before.AddHours(one.later));
            Clock::FollowFrames(machine.AddHours(1));
            EXPECT_EQ(server.game->Now().TimeOfDay(), machine.AddHours(10).TimeOfDay());
        }
        Clock::FollowFrames(DateTime(2000, 1, 1));  // as after an empty battery, until the network tells the time
        (void)server.game->Now();
        Clock::FollowFrames(begin.AddDays(60));
        EXPECT_EQ(server.game->Now(), begin.AddDays(60).AddHours(9));
    }
    {
        Server server;  // as earlier servers wrote it, when the clock had been far ahead
        server.game.reset();
        ASSERT_TRUE(WriteFile(server.folder + "/state.json",
                              R"({"userName": "Ren", "began": "2027-06-17 08:00:00", "later": 252000000000})"));
        server.Restart();
        EXPECT_GE(server.game->Now(), server.game->Began());
        EXPECT_EQ(server.game->Now().TimeOfDay(), DateTime::Now().TimeOfDay());
    }
    Clock::FollowFrames({});
    zone.empty() ? unsetenv("TZ") : setenv("TZ", zone.c_str(), 1), tzset();
}

TEST(GameServer, MovedClockStaysMoved) {
    Server server;
    const auto hoursAhead = [&] {
        server.Ask("/System/getFileVersion");
        const auto told = DateTime::Parse(server.Ask("/System/getFileVersion").param["st"].AsText());
        return told ? std::lround((*told - DateTime::Now()).TotalHours()) : -1;
    };
    EXPECT_EQ(hoursAhead(), 0);
    server.game->MoveClock(86400);
    EXPECT_EQ(hoursAhead(), 24);
    HttpRequest order{.url = server.game->Url() + "/local", .post = true, .form = {{"order", "later 3600"}}};
    EXPECT_EQ(server.Ask(order).status, 200);
    order.form[0].second = "sooner";
    EXPECT_EQ(server.Ask(order).status, 400);
    server.Restart();
    EXPECT_EQ(hoursAhead(), 25);
}

// The next thing that happened on a connection.
WebSocketClient::Event Next(WebSocketClient& from) {
    static std::vector<WebSocketClient::Event> events;
    for (int32_t i = 0; i < 5000; ++i) {
        if (events.empty()) events = from.Poll();
        if (!events.empty()) {
            const auto event = events.front();
            events.erase(events.begin());
            return event;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return {WebSocketClient::Event::Error, "nothing came", 0};
}

TEST(GameServer, WhatAWebSocketTellsGoesWrongOnOrder) {
    ServerRules rules;
    Server server;
    rules.Listen("/war/", {.said = {{"COUNT", [](auto& game, auto& line, auto&) {
                                         for (const char* text : {"1", "2", "3"}) game.Tell(line, text, text);
                                     }}}});
    server.game = std::make_unique<GameServer>(GameServer::Options{.content = server.folder, .rules = &rules});
    const std::string address = "ws" + server.game->Url().substr(4) + "/war/7";
    auto client = ConnectWebSocket(address);
    EXPECT_EQ(Next(*client).kind, WebSocketClient::Event::Open);
    for (auto [fault, heard] : {std::pair{"late 0.05", "231"}, {"swap", "213"}, {"twice", "1123"}}) {
        SCOPED_TRACE(fault);
        server.game->AddFault({"/war/1", fault});
        client->Send(R"({"command":"COUNT"})");
        std::string all;
        while (all.size() < std::string_view(heard).size()) all += Next(*client).text;
        EXPECT_EQ(all, heard);
    }
    server.game->AddFault({"/war/2", "lost"});
    client->Send(R"({"command":"COUNT"})");
    EXPECT_EQ(Next(*client).text, "1");
    EXPECT_EQ(Next(*client).kind, WebSocketClient::Event::Close);
}

TEST(GameServer, AWebSocketIsHeardByItsRules) {
    ServerRules rules;  // before the server, which asks them until it ends
    int32_t closed = 0;
    Server server;
    rules.Listen(
        "/war/",
        {.opened = [](auto&, auto& line) { line->Send("welcome " + line->Path()); },
         .said = {{"HIT", [](auto&, auto& line, auto& message) { line->Send("hit " + message["on"].AsText()); }},
                  {"", [](auto& game, auto& line, auto&) { game.After(0.01, [line] { line->Send("later"); }); }}},
         .closed = [&](auto&, auto&) { ++closed; }});
    server.game = std::make_unique<GameServer>(GameServer::Options{.content = server.folder, .rules = &rules});
    server.game->AddFault({"/war/HIT", "body cut short"});
    server.game->AddFault({"/war/STOP", "refuse"});
    const std::string address = "ws" + server.game->Url().substr(4);
    auto client = ConnectWebSocket(address + "/war/7");
    using Event = WebSocketClient::Event;
    EXPECT_EQ(Next(*client).kind, Event::Open);
    EXPECT_EQ(Next(*client).text, "welcome /war/7");
    for (auto [said, heard] : {std::pair{R"({"on":"Ren","command":"HIT"})", "cut short"},
                               {R"({"on":"Ren","command":"HIT"})", "hit Ren"},
                               {R"({"command":"WAIT"})", "later"}}) {
        client->Send(said);
        EXPECT_EQ(Next(*client).text, heard);
    }
    LogCapture log;
    client->Send("not JSON");
    client->Send(R"({"command":"STOP"})");
    EXPECT_EQ(Next(*client).kind, Event::Close);
    EXPECT_TRUE(log.Has("/war/7")) << "what cannot be read is named";
    auto lost = ConnectWebSocket(address + "/elsewhere");
    EXPECT_EQ(Next(*lost).kind, Event::Open);
    EXPECT_EQ(Next(*lost).kind, Event::Close);
    EXPECT_TRUE(log.Has("/elsewhere"));
    EXPECT_EQ(server.game->Log().back(), "/elsewhere");
    EXPECT_EQ(closed, 1);
}

TEST(GameServer, ChecksSignaturesAndPathsAndMisbehavesOnDemand) {
    Server server;
    auto request = server.Request("/System/getFileVersion", "", 0);
    request.form[0].second.insert(1, "\"a\":\"1\",");
    EXPECT_EQ(server.Ask(request).status, 403);
    HttpRequest file;
    for (auto [path, status] : {std::pair{"/data/7/a/b.txt", 200},
                                {"/data/a/b.txt", 200},
                                {"/data/7/../state.json", 404},
                                {"/data/%2e%2e/state.json", 404}}) {
        file.url = server.game->Url() + path;
        EXPECT_EQ(server.Ask(file).status, status) << path;
    }
    server.game->AddFault({"/System/", "code -19005"});
    EXPECT_EQ(server.Ask("/System/getFileVersion").param["sc"].AsText(), "-19005");
    EXPECT_EQ(server.Ask("/System/getFileVersion").param["sc"].AsText(), "0");
    EXPECT_EQ(server.game->Log().back(), "/System/getFileVersion");
}
}  // namespace
