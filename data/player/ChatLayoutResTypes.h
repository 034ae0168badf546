#pragma once
#include <cstdint>

struct ChatLayoutResTypes {
    // A chat stamp that the player owns.
    struct StampInfo {
        int32_t itemId = 0, stampId = 0, orderNo = 0, hopeOrderNo = 0;
        bool isFavorite = false;
    };
};
