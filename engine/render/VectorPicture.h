#pragma once
#include "engine/base/Error.h"
#include "engine/render/Texture.h"

// A small picture described by its shapes, drawn from the first to the last:
//
//   picture button 96 64 border 24        name, size in units, how much of each side keeps its size when stretched
//     rect 4 4 88 56 r 14 fill #4f7fd6 #2f57a8 stroke 2 #cfe0ff
//     circle 48 32 10 fill #ffffff80 blur 4
//     poly 10,10 20,30 5,30 fill #ffffff          "/" before further outlines, which cut holes
//     star 32 32 28 12 5 fill #ffd75e   centre, outer and inner radius, points
//     line 4,4 60,60 width 6 fill #ffffff
//     text 48,32 12 size 24 fill #ffffff        one word in the bold face, centred there
//
//   digits score_ 20 28                   ten pictures, score_0 to score_9: each draws its digit for the text #
//     text 10,14 # size 26 fill #ffffff
//
// Coordinates count from the upper left corner. Two colours of a fill run from the shape's top to its bottom.
struct VectorPicture {
    struct Shape {
        enum Kind { RECT, CIRCLE, POLY, LINE, TEXT } kind = RECT;
        std::vector<Vec2> points;  // rect: corner and size; circle, text: centre
        float radius = 0;          // of the corners, the circle, half the line; the letters' size
        Color top{0, 0, 0, 0}, bottom{0, 0, 0, 0};
        float strokeWidth = 0, blur = 0;
        Color stroke;
        std::vector<size_t> outlines;  // of a poly: where each begins
        std::string text;
        float Distance(Vec2 p) const;  // to the outline, negative inside
        Rect Bounds() const;
    };
    std::string name;
    float width = 0, height = 0, border = 0;
    float detail = 1;  // in a sheet: part of its pixels a unit
    std::vector<Shape> shapes;

    static std::vector<VectorPicture> Read(std::string_view text, std::string_view file);  // raises FormatError
    std::pair<int32_t, int32_t> Size(float scale) const;                                   // in pixels
    ImageData Draw(float scale) const;                                                     // rows from the bottom up
    // Into a larger picture, whose rows are `stride` pixels apart.
    void Draw(float scale, std::vector<Color>& work, Color32* to, ptrdiff_t stride) const;
};

// Many pictures in one texture.
struct PictureSheet {
    struct Place {
        std::string name;
        Rect pixels;       // from the lower left corner
        float border = 0;  // pixels
        float scale = 1;   // pixels a unit
    };
    ImageData image;
    std::vector<Place> places;
    static PictureSheet Draw(const std::vector<VectorPicture>& pictures, float scale, int32_t width = 2048);
    // The same in two steps: first without pixels.
    static PictureSheet Arrange(const std::vector<VectorPicture>& pictures, float scale, int32_t width = 2048);
    ImageData Paint(const std::vector<VectorPicture>& pictures) const;
};
