#pragma once
#include "engine/render/Texture.h"

// Line drawings with soft shading, made of curves. Places count in hundredths of a unit, y up.
struct Drawing {
    struct Point {
        float x, y;
        bool corner = false, open = false;  // open: no outline from here to the next
    };
    struct Mark {
        enum Kind { FILL, FLAT, SHADE, LINE, PEN } kind = FILL;
        std::vector<Point> points;
        Color top, bottom, outline;  // colours from the upper to the lower end
        float width = 0;             // of the outline or the line
        float soft = 0;              // how far the edge fades
        bool more = false;           // belongs together with the mark before it
    };
    // FILL has an outline, FLAT none; SHADE colours only the last FILL inside its outline; LINE is thin at its ends.
    std::vector<Mark> marks;

    struct Picture {
        ImageData image;  // rows from the bottom up, cut to what is drawn
        Vec2 corner;      // the lower left one's place
    };
    Picture Draw(float pixels) const;  // for each hundredth of a unit
    // A mark's edge, that of a line too, in straight pieces of about that length.
    static std::vector<Vec2> Edge(const Mark& mark, float piece);
};
