#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"

struct MeshVertex {
    Vec3 position;
    Color32 color;
    Vec2 uv;   // of the main texture, origin bottom left
    Vec2 uv2;  // a second set for materials of one's own
};

class Mesh;
using MeshPtr = std::shared_ptr<Mesh>;

// Triangles. A mesh with several parts is drawn with as many materials, one each.
class Mesh {
public:
    struct Part {
        int32_t first = 0, count = 0;  // in m_Indices
    };
    std::string m_Name;
    std::vector<MeshVertex> m_Vertices;
    std::vector<uint16_t> m_Indices;
    std::vector<Part> m_Parts;  // none = one part with everything

    void Clear();
    void AddQuad(const Rect& rect, const Rect& uv = {0, 0, 1, 1}, Color32 color = {});
    // A square of 1 x 1 around the origin.
    static MeshPtr Quad();
};
