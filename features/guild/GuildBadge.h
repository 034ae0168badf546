#pragma once
#include "engine/base/Number.h"
#include "ui/GameUiObject.h"

// A mark or a number on a layout of its own, there as long as there is something to count.
struct GuildBadge {
    static constexpr int32_t NUM_MAX = 99;
    static std::string Text(int32_t number) { return number > NUM_MAX ? ToText(NUM_MAX) + "+" : ToText(number); }
    static void SetNum(GameUiObject& badge, int32_t number) {
        badge.SetText(0, "!");
        badge.SetActive(number > 0);
    }
    static void SetNewNum(GameUiObject& badge, int32_t number) {
        badge.SetText(0, Text(number));
        badge.SetActive(number > 0);
    }
};
