#pragma once
#include "features/gacha/GachaLineup.h"

// The tickets that pay for draws. Each kind is an item, and a lineup takes some of the kinds.
class GachaTickets {
public:
    using Kind = MenuGacha2Types::eGachaTicketType;
    struct Row {
        int32_t itemId;
        const char* title;              // its picture
        bool inPack;                    // of the downloaded pack; else of the layouts' pictures
        const char* more;               // what it promises besides, or none
        const char* special = nullptr;  // what it is for, over that
    };
    static const Row& Of(int32_t kind);
    static std::vector<MenuGacha2Types::sGachaTicketData> Held();  // what the player has, in the order of the kinds
    static bool IsTaken(int32_t lineupTicketType, int32_t kind);
};
