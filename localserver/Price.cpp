#include "localserver/Price.h"

#include "localserver/Belongings.h"

bool Price::IsHeld(GameServer& server) const {
    switch (in) {
        case eIn::STONE:
            return Belongings::Figure(server, "magicStone") >= cost;
        case eIn::PAID_STONE:
            return Belongings::Figure(server, "magicStoneCharge") >= cost;
        case eIn::MONEY:
            return Belongings::Money(server) >= cost;
        case eIn::ITEM:
            return Belongings::Items(server, item) >= cost;
        case eIn::VIRTUE:
            return Belongings::Figure(server, "virtues") >= cost;
        default:
            return cost <= 0;
    }
}

void Price::Take(GameServer& server) const {
    if (cost == 0) return;
    if (in == eIn::STONE || in == eIn::PAID_STONE) Belongings::AddStones(server, -cost);
    if (in == eIn::MONEY) Belongings::AddMoney(server, -cost);
    if (in == eIn::ITEM) Belongings::AddItems(server, item, -cost);
    if (in == eIn::VIRTUE) Belongings::Add(server, "virtues", -cost);
}
