#include "localserver/CardFigures.h"

#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/source/SampleData.h"
#include "localserver/RulesTest.h"

namespace {
struct Figures : RulesTest {};

// Guilds show the server's beside those that the player's own screens reckon.
TEST_F(Figures, ACardsPowerIsTheOneThatTheGameShows) {
    ReadSampleData();
    const Json cards = Belongings::Get(server, "userCharaList");
    for (const int64_t level : {1, 37, 100})
        for (const int64_t more : {0, 3})  // awakenings, limit breaks, supports, equipment and learned skills
            for (Json card : cards.Items()) {
                for (const char* raised : {"awaken", "transcends"}) card.Set(raised, more);
                card.Set("level", level);
                Json supports = Json::MakeArray();
                for (size_t i = 0; i < static_cast<size_t>(more); ++i) {
                    Json& support = supports.Add(Json::MakeObject());
                    for (const char* value : {"userCharaId", "mCharaId"}) support.Set(value, cards[i][value]);
                    support.Set("level", level / 2 + 1), support.Set("awaken", int64_t(1));
                }
                card.Set("supportCharaList", std::move(supports));
                if (more > 0) {
                    card.Set("equipId1", Json::Parse(R"({"mEquipId": 30, "equipLevel": 7})"));
                    card.Set("equipId2", Json::Parse(R"({"mEquipId": 23, "equipLevel": 12})"));
                    card.Set("extraSkillList", Json::Parse(R"({"skillAttackLv": 2, "abilityALv": 1})"));
                }
                UserCharaList told;
                ReadJson(card.ToText(), told);
                EXPECT_EQ(CardFigures::Power(server, card),
                          GameParam::GetCharaFromDataId(told.mCharaId)->GetBattlePower(told, false))
                    << told.mCharaId << " at " << level << ", " << more;
            }
    GameParam::Reset();
}
}  // namespace
