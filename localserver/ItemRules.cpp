#include <algorithm>
#include "localserver/ServerRules.h"

namespace {
using Call = ServerCall;
// What one of an item restores; 0: all.
int64_t StaminaOf(GameServer& server, int64_t item) { return server.Table("m_item_int").Find(item)["EFFICACY_1"]; }
void UseItem(GameServer& server, Call& call) {
    const int64_t item = call.Number("itemId"), count = call.Number("count");
    if (count < 1 || Belongings::Items(server, item) < count) return call.Forged();
    Belongings::AddItems(server, item, -count);
    const int64_t points = StaminaOf(server, item);
    switch (call.Number("useType")) {
        case 1:
            return Belongings::Add(server, "questPointMax", points * count);
        case 2:
            return Belongings::Add(server, "bpMax", points * count);
        default:
            Belongings::Add(server, "questPoint",
                            count * (points ? points : Belongings::Figure(server, "questPointMax")));
    }
}
void RecoverStamina(GameServer& server, Call& call) {
    const int64_t stones = server.Sample("/Home/getHomeList")["systemParam"][0]["recoverQPNeedMagicStone"].AsLong();
    if (Belongings::Figure(server, "magicStone") < stones) return call.Forged();
    Belongings::AddStones(server, -stones);
    Belongings::Add(server, "questPoint", Belongings::Figure(server, "questPointMax"));
}
}  // namespace

void ItemRules(ServerRules& rules) {
    rules.Answer({
        {"/UserItem/useUserItem", UseItem},
        {"/Quest/recoverQuestPoint", RecoverStamina},
    });
}
