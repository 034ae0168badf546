#pragma once

// What the soul board's menu shares with the windows over it and with those that open it.
struct MenuSoulBoardTopTypes {
    static int32_t CallbackUnitSelectFilter(int64_t dbid);  // 1: the card may not be used up
};
