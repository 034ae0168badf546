#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/canvas/DrawList.h"

// Positions are local units, measured from the rectangle's pivot; the colour is complete, the graphic's is in it.
struct CanvasVertex {
    Vec2 position, uv;
    Vec2 uv2;  // of the alpha texture, or what the material makes of it
    Color32 color;
};

// What one graphic draws: upright rectangles, which most are, and free triangles.
class MeshBuilder {
public:
    struct Place {
        size_t quad, vertex, index;
    };
    struct Part {  // from `start` on: its rectangles first, then its triangles
        TexturePtr texture, alphaTexture;
        Place start;
    };
    UnsetVector<CanvasQuad> m_Quads;
    std::vector<CanvasVertex> m_Vertices;
    std::vector<uint32_t> m_Indices;

    std::span<const Part> Parts() const { return {m_Parts.data(), m_PartCount}; }

    void Clear();
    bool IsEmpty() const { return m_Quads.empty() && m_Indices.empty(); }
    void SetTexture(const TexturePtr& texture,
                    const TexturePtr& alphaTexture = nullptr);  // of what follows; none = white
    void AddQuad(const Rect& rect, const Rect& uv, Color32 color);
    void AddQuad(const CanvasVertex (&corners)[4]);  // in order around it
    void AddTriangle(const CanvasVertex& a, const CanvasVertex& b, const CanvasVertex& c);
    void Append(const MeshBuilder& other);
    // Turns the rectangles into four vertices each: lower left, upper left, upper right, lower right.
    void ToVertices();

    void Measure();
    void SetMeasure(const Rect& box, bool visible) { m_Box = box, m_IsVisible = visible, m_IsMeasured = true; }
    const Rect& Box() const { return m_Box; }       // around all of it
    bool IsVisible() const { return m_IsVisible; }  // anything in it

private:
    void Begin(const TexturePtr& texture, const TexturePtr& alphaTexture);
    // Those past the count are from before Clear: their textures mostly come again.
    std::vector<Part> m_Parts;
    size_t m_PartCount = 0;
    Place End() const { return {m_Quads.size(), m_Vertices.size(), m_Indices.size()}; }
    Place EndOf(size_t part) const { return part + 1 < m_PartCount ? m_Parts[part + 1].start : End(); }
    friend struct CanvasWalk;
    Rect m_Box;
    bool m_IsVisible = false, m_IsMeasured = false;
};
