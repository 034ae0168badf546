#pragma once
#include "engine/render/FontFace.h"
#include "engine/scene/Component.h"

// A font and the size that it is made for.
class FontInfo {
public:
    FontFacePtr font;
    int32_t size = 0;
};

// Holds the game's fonts; its template fills the table.
class FontManager : public Component {
public:
    std::vector<FontInfo> fontTable;
};
