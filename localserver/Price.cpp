#include "localserver/Price.h"

int32_t Price::Refusal(GameServer& server) const {
    struct Currency {
        int32_t refusal;
        int64_t held;
    };
    const auto currency = [&]() -> Currency {
        switch (in) {
            case eIn::STONE:
                return {-20102, Belongings::Figure(server, "magicStone")};
            case eIn::PAID_STONE:
                return {-20102, Belongings::Figure(server, "magicStoneCharge")};
            case eIn::MONEY:
                return {-20101, Belongings::Money(server)};
            case eIn::ITEM:
                return {-20103, Belongings::Items(server, item)};
            case eIn::VIRTUE:
                return {-20105, Belongings::Figure(server, "virtues")};
            default:
                return {-20104, 0};
        }
    }();
    return currency.held < cost ? currency.refusal : 0;
}

void Price::Take(GameServer& server) const {
    if (cost == 0) return;
    if (in == eIn::STONE || in == eIn::PAID_STONE) Belongings::AddStones(server, -cost);
    if (in == eIn::MONEY) Belongings::AddMoney(server, -cost);
    if (in == eIn::ITEM) Belongings::AddItems(server, item, -cost);
    if (in == eIn::VIRTUE) Belongings::Add(server, "virtues", -cost);
}
