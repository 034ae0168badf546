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
}  // namespace
