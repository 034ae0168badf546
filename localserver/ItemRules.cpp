#include "localserver/ServerRules.h"

namespace {
using Call = ServerCall;
void UseItem(GameServer& server, Call& call) {
    constexpr int32_t REFILLS = 7, RAISES = 22;
    constexpr const char* RAISED[] = {"questPoint", "questPointMax", "bpMax"};
    const int64_t item = call.Number("itemId"), count = call.Number("count");
    const auto type = static_cast<size_t>(call.Number("useType"));
    const int64_t kind = server.Table("m_item_int").Find(item)["KIND"];
    if (type >= std::size(RAISED) || kind != (type == 0 ? REFILLS : RAISES) || count < 1 ||
        !Price::Items(item, count).Pay(server))
        return call.Forged();
    Belongings::Add(server, RAISED[type], count * Restored(server, item, Belongings::Figure(server, "questPointMax")));
}
void RecoverStamina(GameServer& server, Call& call) {
    if (!Price{Price::STONE, server.Setting("recoverQPNeedMagicStone")}.Pay(server)) return call.Forged();
    Belongings::Add(server, "questPoint", Belongings::Figure(server, "questPointMax"));
}
// Earlier versions gave scrolls that nothing uses: who has some gets the books that took their place.
void TakeScrolls(GameServer& server) {
    for (auto [scroll, book] : {std::pair{14, 271}, {15, 272}})
        if (const int64_t count = Belongings::Items(server, scroll); count > 0) {
            Belongings::AddItems(server, scroll, -count);
            Belongings::AddItems(server, book, count);
        }
}
}  // namespace

void ItemRules(ServerRules& rules) {
    rules.After("/Home/getHomeList", [](auto& server, auto&) { TakeScrolls(server); });
    rules.Answer({
        {"/UserItem/useUserItem", UseItem},
        {"/Quest/recoverQuestPoint", RecoverStamina},
    });
}
