#pragma once
#include "engine/render/FontFace.h"

// A "<" in the text that never begins a mark; it is drawn like any other.
constexpr char32_t PLAIN_LESS = 0xE03C;

// What the layout asks of a face. Measures are in em: multiplied with the font size they are units.
struct FontGlyph {
    uint32_t id = 0;
    uint32_t cluster = 0;  // index of its first character in the run
    float advance = 0;
    Vec2 offset;
};
struct FontCharacter {
    uint32_t glyph = 0;  // 0 = the face lacks it
    float advance = 0;   // em
    bool plain = false;  // there, and looks the same beside any other; else it must be shaped together with them
};
struct GlyphPicture {
    Rect box;  // from the pen's place on the base line, in em
    Rect uv;   // in the atlas; empty when the glyph has no picture
};

// The glyphs of a face that were drawn at one size.
struct GlyphPictures {
    uint32_t key;
    std::vector<int32_t> places;  // by glyph: 1 + index in `list`
    std::vector<GlyphPicture> list;
    Rect around;  // all of their boxes
    const GlyphPicture* Find(uint32_t glyph) const {
        return glyph < places.size() && places[glyph] ? &list[size_t(places[glyph] - 1)] : nullptr;
    }
};

struct FontWork {
    // The 256 characters that share the upper bits with this one.
    static const FontCharacter* Page(FontFace& face, char32_t character);
    static const FontCharacter& Character(FontFace& face, char32_t character) {
        return Page(face, character)[character & 255];
    }
    static bool Has(FontFace& face, char32_t character);
    // The face itself, or the first of the machine's other faces that has the character.
    static FontFace* FaceFor(FontFace& face, char32_t character);
    static void Shape(FontFace& face, std::u32string_view run, std::vector<FontGlyph>& glyphs);
    static FontFace* BoldOf(FontFace& face);  // the family's own bold face, or none
    // What there is already; holds until the atlas version changes.
    static const GlyphPictures& Pictures(FontFace& face, float size, bool thicken);
    static const GlyphPicture& Picture(FontFace& face, uint32_t glyph, float size, bool thicken);
};
