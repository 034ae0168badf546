/*
 * Turns a text into coloured glyph quads and decorates finished meshes with shadows, outlines,
 * gradients and bevels. A change of text or style drops the layout and marks the graphic dirty.
 * Build first tries to write a single line straight into the mesh and otherwise copies the glyphs
 * of Layout, which is reused while text, style, rectangle and atlas stay the same. Each
 * decoration's Modify rewrites the mesh it is given, so their order matters.
 */
#include "engine/canvas/CanvasText.h"

#include "engine/canvas/CanvasRect.h"

namespace {
// Texts are laid out in this colour: what still has it afterwards takes the graphic's, the rest is coloured by markup.
// So a change of colour (a fade, each frame) needs no new layout.
constexpr Color32 OWN_COLOR{1, 2, 3, 255};

uint8_t Mixed(float a, float b, float t) {
    return static_cast<uint8_t>(std::lround(std::clamp(a + (b - a) * t, 0.0f, 255.0f)));
}
}  // namespace

void CanvasText::SetText(std::string text) {
    if (m_Text == text) return;
    m_Text = std::move(text);
    m_LaidOut = false;
    MarkDirty();
}

void CanvasText::SetStyle(const TextStyle& style) {
    // The graphic holds the real colour; the one in m_Style is overwritten by Layout and Build.
    SetColor(style.m_Color);
    if (m_Style == style) return;
    m_Style = style;
    m_LaidOut = false;
    MarkDirty();
}

void CanvasText::SetBestFit(bool fit, int32_t sizeMin, int32_t sizeMax) {
    Change(&TextStyle::m_SizeMin, sizeMin);
    Change(&TextStyle::m_SizeMax, sizeMax);
    Change(&TextStyle::m_BestFit, fit);
}

void CanvasText::RectChanged() { m_LaidOut = false; }
bool CanvasText::IsStale() const { return m_AtlasVersion != FontFace::AtlasVersion(); }

const TextLayout& CanvasText::Layout() {
    CanvasRect* rect = Owner()->GetRect();
    Rect now = rect ? rect->LocalRect() : Rect{};
    if (m_LaidOut && now == m_LaidOutIn && !m_Layout.IsStale()) return m_Layout;
    m_Style.m_Color = OWN_COLOR;
    m_Layout.Build(m_Text, m_Style, now);
    m_LaidOut = true, m_LaidOutIn = now;
    return m_Layout;
}

float CanvasText::PreferredWidth() const { return TextLayout::Width(m_Text, m_Style); }
float CanvasText::PreferredHeight() const { return TextLayout::Height(m_Text, m_Style, Owner()->GetRect()->Width()); }

void CanvasText::Build(MeshBuilder& mesh) {
    mesh.SetTexture(FontFace::Atlas());
    // Taken before the layout: if that renews the atlas, this text counts as stale and can be
    // built again.
    m_AtlasVersion = FontFace::AtlasVersion();
    CanvasRect* rect = Owner()->GetRect();
    // BuildLine puts the colour straight into the quads, so it needs the real one; Layout sets the
    // marker again.
    m_Style.m_Color = Color();
    Rect around;
    if (!m_LaidOut && rect && TextLayout::BuildLine(m_Text, m_Style, rect->LocalRect(), mesh.m_Quads, around))
        return mesh.SetMeasure(around, Color().a > 0);
    auto& glyphs = Layout().Glyphs();
    Color32 own = Color();
    mesh.m_Quads.resize(glyphs.size());
    CanvasQuad* out = mesh.m_Quads.data();
    for (const CanvasQuad& glyph : glyphs) {
        *out = glyph;
        if (glyph.color == OWN_COLOR)
            out->color = own;
        else
            out->color.a = static_cast<uint8_t>(glyph.color.a * own.a / 255);
        ++out;
    }
}

// --- Decorations

void TextShadow::AddCopies(MeshBuilder& mesh, std::initializer_list<Vec2> offsets) const {
    MeshBuilder original = std::move(mesh), copy = original;
    mesh.Clear();
    Color32 color = m_Color;
    for (Vec2 offset : offsets) {
        for (size_t i = 0; i < copy.m_Vertices.size(); ++i) {
            const CanvasVertex& from = original.m_Vertices[i];
            // Each time from the original, so the offsets do not add up.
            copy.m_Vertices[i].position = from.position + offset;
            // The copy fades with what it was taken from; a vertex with alpha 0 gives an invisible
            // copy.
            copy.m_Vertices[i].color = {color.r, color.g, color.b, static_cast<uint8_t>(color.a * from.color.a / 255)};
        }
        mesh.Append(copy);
    }
    // Appended last so that it is drawn over its copies.
    mesh.Append(original);
}

void TextShadow::Modify(MeshBuilder& mesh) { AddCopies(mesh, {m_Distance}); }

void TextOutline::Modify(MeshBuilder& mesh) {
    Vec2 d = m_Distance;
    // One copy toward each diagonal; with the original the mesh grows to five times its vertices.
    AddCopies(mesh, {{d.x, d.y}, {d.x, -d.y}, {-d.x, d.y}, {-d.x, -d.y}});
}

void TextGradient::Modify(MeshBuilder& mesh) {
    if (mesh.m_Vertices.empty()) return;
    float low = mesh.m_Vertices[0].position.y, high = low;
    for (auto& v : mesh.m_Vertices) low = std::min(low, v.position.y), high = std::max(high, v.position.y);
    for (auto& v : mesh.m_Vertices) {
        // The height runs over the whole mesh, not each letter. Without any height the factor is
        // 1, which gives the first colour and avoids a division by zero.
        Color mix = Lerp(m_Second, m_First, high > low ? (v.position.y - low) / (high - low) : 1);
        v.color = ::Color(v.color) * mix;
    }
}

void TextInnerBevel::Modify(MeshBuilder& mesh) {
    // Each letter is lighter at its top and darker at its foot.
    for (size_t i = 0; i + 3 < mesh.m_Vertices.size(); i += 4) {
        CanvasVertex* quad = &mesh.m_Vertices[i];
        // Corners 0 and 2 lie opposite each other, so their mean is the middle of the quad.
        float middle = (quad[0].position.y + quad[2].position.y) / 2;
        for (int c = 0; c < 4; ++c) {
            Color32& color = quad[c].color;
            float to = quad[c].position.y > middle ? 255.0f : 0.0f;
            // A quarter of the way to white or black: 100 becomes 139 above the middle and 75
            // below; alpha stays.
            color = {Mixed(color.r, to, 0.25f), Mixed(color.g, to, 0.25f), Mixed(color.b, to, 0.25f), color.a};
        }
    }
}
