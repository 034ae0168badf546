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
    const FontInfo& GetFontInfo(int32_t index) const { return fontTable.at(static_cast<size_t>(index)); }
    int32_t GetFontInfoLength() const { return static_cast<int32_t>(fontTable.size()); }
};
