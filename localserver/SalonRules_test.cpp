#include "localserver/RulesTest.h"

namespace {
struct Salon : RulesTest {
    // The numbers of those with whom a talk is free.
    std::string Free() {
        std::string ids;
        for (auto& hostess : reply["workHostessList"].Items())
            if (hostess["firstFlg"].AsLong() > 0) ids += std::to_string(hostess["hostessId"].AsLong());
        return ids;
    }
};

TEST_F(Salon, PromisesAFirstTalkWithThoseWhoAreThere) {
    constexpr int64_t WEDNESDAY = 3;
    while (Ask("/ZoveradClub/getZoveradClubInfo"),
           reply["week"].AsLong() != WEDNESDAY || reply["pattern"].AsLong() != 2)
        server.MoveClock(86400);
    ASSERT_EQ(Free(), "14");  // of the four
    EXPECT_EQ(Ask("/ZoveradClub/hostessTalkSelect", R"({"hostessId": "1", "addIntimacy": "5", "talkNo": [10000]})"), 0);
    EXPECT_EQ(Free(), "4");
    server.MoveClock(86400);
    Ask("/ZoveradClub/getZoveradClubInfo");
    EXPECT_EQ(Free(), "2") << "who was away still has hers";
}

TEST_F(Salon, GivesBackWhatATalkThatWasCutOffCost) {
    constexpr int64_t CARD = 47, FLOWERS = 36;
    Ask("/ZoveradClub/getZoveradClubInfo");
    const std::string her = "{\"hostessId\": " + reply["workHostessList"][0]["hostessId"].ToText(),
                      talked = her + R"(, "addIntimacy": "5", "talkNo": [1]})";
    ASSERT_EQ(Ask("/ZoveradClub/hostessTalkSelect", talked), 0);  // the free one
    for (int64_t item : {CARD, FLOWERS}) Belongings::AddItems(server, item, 5);
    enum { CUT_OFF, LEFT, ENDED };
    for (int32_t end : {CUT_OFF, LEFT, ENDED}) {
        const int64_t before = Belongings::Items(server, CARD), flowers = Belongings::Items(server, FLOWERS);
        ASSERT_EQ(Ask("/ZoveradClub/designateHostess", her + "}"), 0);
        ASSERT_EQ(Ask("/ZoveradClub/hostessPresent", her + R"(, "presentItemId": "36"})"), 0);
        EXPECT_EQ(Belongings::Items(server, CARD), before - 1);
        if (end == LEFT) Ask("/Home/getHomeList");
        if (end == ENDED) Ask("/ZoveradClub/hostessTalkSelect", talked);
        for (int32_t day = 0; day < 2; ++day) {
            server.NewSession(server.UserId());
            ASSERT_EQ(Ask("/Home/getHomeList"), 0);
            EXPECT_EQ(Belongings::Items(server, CARD), before - (end != CUT_OFF)) << end;
            EXPECT_EQ(Belongings::Items(server, FLOWERS), flowers - (end != CUT_OFF)) << end;
        }
    }
}
}  // namespace
