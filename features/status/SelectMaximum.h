#pragma once
#include <cstdint>

class CardItemLayout;
class GameUiObject;

// The window "root_c_win_item" as it asks which maximum an item is to raise: Btn03 the stamina's, Btn04 the cost's.
struct SelectMaximum {
    static bool IsFor(int32_t itemId);
    static void SetUp(GameUiObject& window, CardItemLayout* card);
    static void Fill(GameUiObject& window, CardItemLayout* card, int32_t itemId);
};
