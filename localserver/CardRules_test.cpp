#include <algorithm>

#include "localserver/QuestBook.h"
#include "localserver/RulesTest.h"

namespace {
struct Cards : RulesTest {
    const Json& Of(const Json& list, const char* key, int64_t id) {
        for (auto& one : list.Items())
            if (one[key].AsLong() == id) return one;
        ADD_FAILURE() << "no " << key << " " << id;
        return list;
    }
    void Get(int64_t kind, int64_t value) {
        Json reward = Json::MakeObject();
        reward.Set("kind", kind), reward.Set("value", value), reward.Set("count", 1);
        Belongings::AddReward(server, reward);
    }
    int64_t Newest() {
        const Json cards = Belongings::Get(server, "userCharaList");
        return cards[cards.Count() - 1]["userCharaId"].AsLong();
    }
};

// A card that goes takes along what hangs on it; the game hears of all that in the same reply.
TEST_F(Cards, LeaveNothingBehind) {
    constexpr int64_t CHARA = 2, FIRST = 1;
    Get(CHARA, 3);
    const int64_t card = Newest();
    const std::string id = "\"" + std::to_string(card) + "\"", who = "{\"userCharacterId\": " + id;
    const int64_t weapon = Belongings::Get(server, "userEquipList")[1]["userEquipId"].AsLong();
    EXPECT_EQ(Ask("/UserEquip/slipOnEquip", who + ", \"weaponUserEquipId\": \"" + std::to_string(weapon) +
                                                "\", \"protectUserEquipId\": \"0\", \"accessoryUserEquipId\": \"0\"}"),
              0);
    EXPECT_EQ(Of(reply["userEquipList"], "userEquipId", weapon)["userCharacterId"].AsLong(), card);
    EXPECT_EQ(Ask("/Character/slipOnSupportCharacter",
                  R"({"userCharacterId": "1", "supportFrameIndex": "1", "supportCharaId": )" + id + "}"),
              0);
    const auto support = [&] { return Of(reply["userCharaList"], "userCharaId", FIRST)["supportCharaList"][0]; };
    EXPECT_EQ(support()["level"].AsLong(), 1);
    Belongings::Change(server, "userCharaList", "userCharaId", card, [](Json& grown) { grown.Set("level", 7); });
    EXPECT_EQ(Ask("/Character/setCharacterFavorite", who + ", \"favorite\": \"0\"}"), 0);
    EXPECT_EQ(support()["level"].AsLong(), 7) << "it supports with what it is now";
    const std::string deck =
        R"({"activeNo": "0", "corpsNo": ["0"], "corpsNm": ["a"], "ucharaId1": ["1"], "ucharaId2": [)";
    EXPECT_EQ(Ask("/Corps/editCorps", deck + id + "]}"), 0);
    EXPECT_EQ(Ask("/Corps/editGvgCorps", deck + id + "]}"), 0);

    EXPECT_EQ(Ask("/Character/saleCharacter", "{\"userCharacterId\": [" + id + "]}"), 0);
    EXPECT_EQ(Of(reply["userEquipList"], "userEquipId", weapon)["userCharacterId"].AsLong(), 0);
    EXPECT_EQ(support()["userCharaId"].AsLong(), 0);
    EXPECT_EQ(support()["mCharaId"].AsLong(), 0);
    EXPECT_GT(reply["commonList"].Count(), 0u);
    EXPECT_EQ(Belongings::Get(server, "corpsDataList")[0]["corpsList"][0]["ucharaId2"].AsLong(), 0);
    EXPECT_EQ(Ask("/Corps/getGvgCorps"), 0);
    EXPECT_EQ(reply["gvgCorpsList"][0]["corpsList"][0]["ucharaId1"].AsLong(), 1);
    EXPECT_EQ(reply["gvgCorpsList"][0]["corpsList"][0]["ucharaId2"].AsLong(), 0);
    Get(CHARA, 3);
    EXPECT_GT(Newest(), card) << "nobody gets its number";
}

// Whoever was sold, or has taught what he knows, stays in the book, his story on the map, and the bond with him;
// missions count him.
TEST_F(Cards, AreRememberedWhenTheyAreGone) {
    constexpr int64_t CHARA = 2, GATHERED = 107;
    const auto stories = [&] {
        Ask("/Quest/getQuestFolderList", R"({"questType": "2"})");
        return reply["uQstDffList"][0]["characterCount"].AsLong();
    };
    const auto gathered = [&] {
        Ask("/Achieve/getAchieveList");
        return Of(reply["achieveList"][0]["achieveDtlList"], "achieveId", GATHERED)["qualityCount"].AsLong();
    };
    struct Way {
        const char *path, *keys, *end;
        int64_t chara;  // who has a story
    };
    for (auto& way :
         {Way{"/Character/saleCharacter", R"({"userCharacterId": [")", "\"]}", 4},
          Way{"/Character/learnSkill", R"({"userCharacterId": "1", "learnUserCharacterId": ")", "\"}", 5}}) {
        SCOPED_TRACE(way.path);
        const int64_t before = stories();
        Get(CHARA, way.chara);
        const int64_t opened = stories();
        EXPECT_GT(opened, before);
        const int64_t count = gathered(), person = server.Table("m_character_int").Find(way.chara)["PERSON"];
        server.Keep("bonds", std::to_string(person), JsonValues::Object({{"level", 2}, {"point", 5}}));
        EXPECT_EQ(Ask(way.path, way.keys + std::to_string(Newest()) + way.end), 0);
        EXPECT_EQ(stories(), opened);
        EXPECT_EQ(gathered(), count);
        EXPECT_EQ(Of(Belongings::Get(server, "userBondList"), "charaGroupNo", person)["level"].AsLong(), 2);
        Ask("/User/getBookCharacterList");
        EXPECT_EQ(std::ranges::count(reply["characterList"].Items(), way.chara, &Json::AsLong), 1);
        EXPECT_EQ(QuestBook(server).ThatOpen(way.chara).Count(), 0U) << "it is open";
    }
}

// A new piece can do what its kind can, and it grows on whoever wears it.
TEST_F(Cards, ShowWhatTheyWearAsItIs) {
    constexpr int64_t EQUIP = 6, SWORD = 25, ANOTHER = 9;
    Get(EQUIP, SWORD);
    const Json pieces = Belongings::Get(server, "userEquipList"), &piece = pieces[pieces.Count() - 1];
    const Json& equal = Of(pieces, "userEquipId", ANOTHER);
    EXPECT_EQ(piece["expNext"].AsLong(), equal["expNext"].AsLong());
    EXPECT_EQ(piece["abilityLevel"].AsLong(), 1);
    const std::string id = "\"" + std::to_string(piece["userEquipId"].AsLong()) + "\"";
    EXPECT_EQ(Ask("/UserEquip/slipOnEquip", R"({"userCharacterId": "1", "weaponUserEquipId": )" + id +
                                                R"(, "protectUserEquipId": "0", "accessoryUserEquipId": "0"})"),
              0);
    EXPECT_EQ(Ask("/UserEquip/strengthEquip", "{\"userEquipId\": " + id + R"(, "useEquipId": ["9"]})"), 0);
    const Json cards = Belongings::Get(server, "userCharaList"), &worn = cards[0]["equipId1"];
    EXPECT_EQ(worn["equipLevel"].AsLong(), 2);
    EXPECT_EQ(worn["equipAbilityLevel"].AsLong(), 2);
    const size_t before = Belongings::Get(server, "userEquipList").Count();
    EXPECT_EQ(Ask("/UserEquip/saleEquip", R"({"userEquipId": ["8"]})"), 0);
    EXPECT_EQ(reply["userEquipList"].Count(), before - 1) << "the game would still offer what was sold";
}

// Who has two heat actions gets both, and one panel raises both.
TEST_F(Cards, GrowInBothHeatActions) {
    constexpr int64_t CHARA = 2, HEAT = 3;
    const auto second = [&](int64_t id) {
        return Of(Belongings::Get(server, "userCharaList"), "userCharaId", id)["normalSkillList"]["heatActionSkill2Lv"]
            .AsLong();
    };
    Get(CHARA, 3);
    EXPECT_EQ(second(Newest()), 0);
    Get(CHARA, 1);
    const int64_t id = Newest();
    EXPECT_EQ(second(id), 1);
    Belongings::Change(server, "userCharaList", "userCharaId", id, [](Json& grown) {
        Json skills = grown["normalSkillList"];
        skills.Set("skillAttackLv", 5);
        grown.Set("level", 50), grown.Set("awaken", 7), grown.Set("normalSkillList", std::move(skills));
    });
    Belongings::AddMoney(server, 1'000'000);
    const int32_t board = server.Table("m_character_int").Find(1)["SOULBOARD"];
    for (auto row : server.Table("m_soulboard_int")) {
        if (row["PATTERN"] != board || row["KIND"] != HEAT) continue;
        for (auto item : {"ITEM_1_ID", "ITEM_2_ID", "ITEM_3_ID"})
            if (row[item] > 0) Belongings::AddItems(server, row[item], 99);
        const int64_t price = row["MONEY"] * 8 / 10;  // there is a campaign
        EXPECT_EQ(Ask("/Character/openSoulBoard", "{\"userCharacterId\": \"" + std::to_string(id) +
                                                      "\", \"soulBoardId\": \"" + std::to_string(row["ID"]) +
                                                      "\", \"useFunds\": \"" + std::to_string(price) +
                                                      "\", \"userItem\": \"1\"}"),
                  0);
        break;
    }
    EXPECT_EQ(second(id), 2);
}

TEST_F(Cards, AreNewUntilTheyWereLookedAt) {
    const auto seen = [&] {
        Ask("/Home/getHomeList");
        return reply["lastCharacterDate"].AsText();
    };
    server.MoveClock(60);
    Get(2, 3);
    const std::string came =
        Belongings::Get(server, "userCharaList")[Belongings::Get(server, "userCharaList").Count() - 1]["acquisitionDt"]
            .AsText();
    EXPECT_GT(came, seen());
    server.MoveClock(60);
    EXPECT_EQ(Ask("/Character/chkCharacter"), 0);
    EXPECT_LT(came, seen());
}
}  // namespace
