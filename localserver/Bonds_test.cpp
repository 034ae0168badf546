#include "localserver/Bonds.h"

#include "engine/base/Number.h"
#include "localserver/RulesTest.h"

namespace {
struct BondsOfTheServer : RulesTest {
    Json Of(int64_t person) {
        for (const Json list = Bonds::List(server); auto& bond : list.Items())
            if (bond["charaGroupNo"].AsLong() == person) return bond;
        return {};
    }
};

TEST_F(BondsOfTheServer, BelongToAPersonAndNotToHisCard) {
    const auto& characters = server.Table("m_character_int");
    const Json first = Belongings::Get(server, "userCharaList")[0];
    const int64_t person = characters.Find(first["mCharaId"].AsLong())["PERSON"];
    while (Of(person)["level"].AsLong() < 3) Bonds::Grow(server, {first["userCharaId"].AsLong()});

    int64_t other = 0;
    for (auto row : characters)
        if (row["PERSON"] == person && row["ID"] != first["mCharaId"].AsLong()) other = row["ID"];
    ASSERT_GT(other, 0);
    Belongings::AddReward(server, Json::Parse(R"({"kind": 2, "count": 1, "value": )" + ToText(other) + "}"));
    const Json cards = Belongings::Get(server, "userCharaList");
    const Json grown = Bonds::Grow(server, {cards[cards.Count() - 1]["userCharaId"].AsLong()});
    EXPECT_EQ(grown[0]["levelBefore"].AsLong(), 3);
    EXPECT_EQ(grown[0]["levelAfter"].AsLong(), 3) << "there is no higher one";
}

TEST_F(BondsOfTheServer, StayAsTheyAreAfterALostFight) {
    Ask("/Quest/startQuestBattle", R"({"userQuestId": "1", "corpsNo": "0"})");
    Ask("/Quest/endQuestBattle", R"({"userQuestId": "1", "battleResult": "1"})");
    EXPECT_EQ(reply["charaExpList"].Count(), 0U);
}
}  // namespace
