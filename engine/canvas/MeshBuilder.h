#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Math.h"

class Texture;
using TexturePtr = std::shared_ptr<Texture>;

struct CanvasVertex {
    Vec2 position;  // local units, measured from the rectangle's pivot
    Vec2 uv;        // of the texture, origin lower left
    Vec2 uv2;       // of the alpha texture, or what the graphic's own material makes of it
    Color32 color;  // complete: the graphic's colour is already in it
};

// The triangles of one graphic.
class MeshBuilder {
public:
    struct Part {  // triangles from `first` on read these textures
        TexturePtr texture, alphaTexture;
        uint32_t firstIndex, firstVertex;
    };
    std::vector<CanvasVertex> m_Vertices;
    std::vector<uint32_t> m_Indices;
    std::vector<Part> m_Parts;

    void Clear() { m_Vertices.clear(), m_Indices.clear(), m_Parts.clear(); }
    void SetTexture(TexturePtr texture, TexturePtr alphaTexture = nullptr);  // of what follows; none = white
    void AddQuad(const Rect& rect, const Rect& uv, Color32 color);
    void AddQuad(const CanvasVertex (&corners)[4]);  // in order around it
    void AddTriangle(const CanvasVertex& a, const CanvasVertex& b, const CanvasVertex& c);
    void Append(const MeshBuilder& other);
};
