#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/canvas/DrawList.h"

// Positions are local units, measured from the rectangle's pivot; the colour is complete, the graphic's is in it; the
// slots are filled in when it is drawn.
using CanvasVertex = DrawVertex;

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
    std::vector<Part> m_Parts;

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
    const Rect& Box() const { return m_Box; }       // around all of it
    bool IsVisible() const { return m_IsVisible; }  // anything in it

private:
    Part m_Spare;  // the first part before Clear: its textures mostly come again
    Place End() const { return {m_Quads.size(), m_Vertices.size(), m_Indices.size()}; }
    Place EndOf(size_t part) const { return part + 1 < m_Parts.size() ? m_Parts[part + 1].start : End(); }
    friend struct CanvasWalk;
    Rect m_Box;
    bool m_IsVisible = false;
};
