#pragma once
#include <cstdint>

struct ChatLayoutResTypes {
    // A chat stamp that the player owns.
    struct StampInfo {
        int32_t itemId = 0, stampId = 0, orderNo = 0;
        int32_t hopeOrderNo = -1;  // its place among the favourites, from 1
        bool isFavorite = false;
    };
};
