#pragma once
#include "engine/base/Bytes.h"
#include "engine/render/VectorPicture.h"

// The game's characters as drawings. All that tells one from another follows from the number.
struct People {
    using Shapes = std::vector<VectorPicture::Shape>;
    static Shapes Face(uint32_t number);  // head and shoulders in a square of 64
    // A whole figure that moves, 9 units high: the bytes of a ".model". `scale`: pixels for a 64th of the portrait.
    static Bytes Model(uint32_t number, float scale);
};
