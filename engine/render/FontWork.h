#pragma once
#include "engine/render/FontFace.h"

// What the layout asks of a face. Measures are in em: multiplied with the font size they are units.
struct FontGlyph {
    uint32_t id = 0;
    uint32_t cluster = 0;  // index of its first character in the run
    float advance = 0;
    Vec2 offset;
};
struct GlyphPicture {
    Rect box;  // from the pen's place on the base line, in em
    Rect uv;   // in the atlas; empty when the glyph has no picture
};

struct FontWork {
    static bool Has(FontFace& face, char32_t character);
    // The face itself, or the first of the machine's other faces that has the character.
    static FontFace* FaceFor(FontFace& face, char32_t character);
    static void Shape(FontFace& face, std::u32string_view run, std::vector<FontGlyph>& glyphs);
    static FontFace* BoldOf(FontFace& face);  // the family's own bold face, or none
    static const GlyphPicture& Picture(FontFace& face, uint32_t glyph, float size, bool thicken);
};
