#include "localserver/ServerRules.h"

namespace {
using Call = ServerCall;
void UseItem(GameServer& server, Call& call) {
    constexpr int32_t REFILLS = 7, RAISES = 22;
    constexpr const char* RAISED[] = {"questPoint", "questPointMax", "bpMax"};
    const int64_t item = call.Number("itemId"), count = call.Number("count");
    const auto type = static_cast<size_t>(call.Number("useType"));
    const auto row = server.Table("m_item_int").Find(item);
    if (type >= std::size(RAISED) || row["KIND"] != (type == 0 ? REFILLS : RAISES) || count < 1 ||
        !Price::Items(item, count).Pay(server))
        return call.Forged();
    const int64_t points = row["EFFICACY_1"];  // 0: all
    Belongings::Add(server, RAISED[type], count * (points ? points : Belongings::Figure(server, "questPointMax")));
}
void RecoverStamina(GameServer& server, Call& call) {
    if (!Price{Price::STONE, server.Setting("recoverQPNeedMagicStone")}.Pay(server)) return call.Forged();
    Belongings::Add(server, "questPoint", Belongings::Figure(server, "questPointMax"));
}
}  // namespace

void ItemRules(ServerRules& rules) {
    rules.Answer({
        {"/UserItem/useUserItem", UseItem},
        {"/Quest/recoverQuestPoint", RecoverStamina},
    });
}
