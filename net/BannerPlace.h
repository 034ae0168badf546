#pragma once
#include "engine/base/Base.h"

// Where a banner shows: its "displayFlg". ARRIVAL comes up by itself when the player arrives, BOOK behind the book in
// the home screen's corner. One that does not show has mostly not begun (the server keeps it back until "startDt"),
// has ended ("endDt"), or its picture cannot be had.
ENUM(eBannerPlace, HOME = 1, OTHER_HALL, BOARD = 4, GUILD, SALON, BAR, BATTING_1 = 9, BATTING_2, ARRIVAL, ICON,
     BOOK = 14, ARRIVAL_2, BOOK_2);
