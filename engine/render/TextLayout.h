#pragma once
#include "engine/canvas/DrawList.h"
#include "engine/render/FontFace.h"
#include "engine/render/Mesh.h"

ENUM(eTextAnchor, UPPER_LEFT, UPPER_CENTER, UPPER_RIGHT, MIDDLE_LEFT, MIDDLE_CENTER, MIDDLE_RIGHT, LOWER_LEFT,
     LOWER_CENTER, LOWER_RIGHT);

struct TextStyle {
    FontFacePtr m_Font;  // none = the standard face
    int32_t m_Size = 24;
    bool m_Bold = false, m_Italic = false;
    bool m_RichText = true;  // <color=#rrggbb> <color=name> <b> <i> <size=n>, each closed with </...>
    Color m_Color;
    eTextAnchor m_Anchor = eTextAnchor::UPPER_LEFT;
    float m_LineSpacing = 1;
    bool m_Wrap = true;      // breaks lines at the width
    bool m_Overflow = true;  // also shows lines that do not fit the height
    bool m_BestFit = false;  // the largest size between the two at which all of it fits
    int32_t m_SizeMin = 10, m_SizeMax = 40;
    bool operator==(const TextStyle&) const = default;
};

// Where one character of the text (counted in 16-bit units) stands; tags have none.
struct TextCharacter {
    int32_t position = 0;  // in the text as given, tags included
    int32_t line = 0;
    Rect box;  // its advance by the height of its line
    bool visible = false;
};

// Lays a text out in a rectangle of local units, y up.
class TextLayout {
public:
    void Build(std::string_view text, const TextStyle& style, const Rect& rect);
    // The short way for most texts, which change most: the glyphs of one line of plain letters, as Build would place
    // them. `around` gets the room that they can
    // take. False when the text needs Build.
    static bool BuildLine(std::string_view text, const TextStyle& style, const Rect& rect,
                          UnsetVector<CanvasQuad>& glyphs, Rect& around);
    // The glyph texture was renewed since Build.
    bool IsStale() const { return m_AtlasVersion != FontFace::AtlasVersion(); }

    // Six for each visible glyph in the order of the text; none for blanks, line feeds and tags.
    const std::vector<MeshVertex>& Vertices() const;
    const UnsetVector<CanvasQuad>& Glyphs() const { return m_Glyphs; }  // the same, one each
    const UnsetVector<TextCharacter>& Characters() const { return m_Characters; }
    int32_t LineCount() const { return m_LineCount; }
    int32_t UsedSize() const { return m_UsedSize; }  // the font size that best fit chose
    Vec2 Size() const { return m_Size; }             // what the text covers

    static float Width(std::string_view text, const TextStyle& style);  // of the longest line, without wrapping
    static float Height(std::string_view text, const TextStyle& style, float width);

private:
    void BuildOnce(std::string_view text, const TextStyle& style, const Rect& rect);
    UnsetVector<CanvasQuad> m_Glyphs;
    mutable std::vector<MeshVertex> m_Vertices;  // made when asked for
    UnsetVector<TextCharacter> m_Characters;
    int32_t m_LineCount = 0, m_UsedSize = 0;
    Vec2 m_Size;
    uint32_t m_AtlasVersion = 0;
};
