#pragma once
#include "engine/base/Base.h"

class GameUiObject;

// The gauge that draws fill; full, it brings a character of the player's choice. `rate` counts full gauges: up to three
// lie over each other.
struct GachaGauge {
    static float Rate(int32_t points, int32_t cost);  // 0 for a lineup without one
    static void Show(GameUiObject& ui, float rate);
    static void ShowFrame(GameUiObject& ui, int32_t scoutImageId, bool shown = true);
    static std::string Percent(float rate);  // with one small digit behind the point
};
