#pragma once
#include "engine/base/Math.h"

// How the base area of 1334 x 750 lies in the screen: one scale, centred, the surplus of one axis as a margin.
struct RenderFit {
    float scale = 1;        // base units a pixel
    Vec2 offset;            // the margin left of or above the base area, in base units
    Rect rect{0, 0, 1334, 750};  // the whole screen in base coordinates
    static RenderFit Now();  // from SystemManager's figures

    // Pixels from the screen's upper left corner, y down.
    Vec2 ToBase(Vec2 screen) const { return {screen.x * scale - offset.x, screen.y * scale - offset.y}; }
    Vec2 ToScreen(Vec2 base) const { return {(base.x + offset.x) / scale, (base.y + offset.y) / scale}; }
    Rect ToScreen(const Rect& base) const {
        Vec2 from = ToScreen(base.Position()), to = ToScreen(Vec2{base.XMax(), base.YMax()});
        return {from.x, from.y, to.x - from.x, to.y - from.y};
    }
};
