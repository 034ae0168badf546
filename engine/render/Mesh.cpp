/*
 * Builds rectangles out of two triangles each, and one quad that is shared.
 */
#include "engine/render/Mesh.h"

void Mesh::Clear() { m_Vertices.clear(), m_Indices.clear(), m_Parts.clear(); }

void Mesh::AddQuad(const Rect& r, const Rect& uv, Color32 color) {
    // The new corners' numbers must fit 16 bits, so a mesh holds at most 16384 quads.
    auto first = uint16_t(m_Vertices.size());
    m_Vertices.push_back({{r.x, r.y}, color, {uv.x, uv.y}, {0, 0}});
    m_Vertices.push_back({{r.x, r.YMax()}, color, {uv.x, uv.YMax()}, {0, 1}});
    m_Vertices.push_back({{r.XMax(), r.YMax()}, color, {uv.XMax(), uv.YMax()}, {1, 1}});
    m_Vertices.push_back({{r.XMax(), r.y}, color, {uv.XMax(), uv.y}, {1, 0}});
    // With 4 vertices already there this adds 4, 5, 6 and 4, 6, 7.
    for (int corner : {0, 1, 2, 0, 2, 3}) m_Indices.push_back(uint16_t(first + corner));
}

MeshPtr Mesh::Quad() {
    static MeshPtr quad = [] {
        auto mesh = std::make_shared<Mesh>();
        mesh->m_Name = "Quad";
        mesh->AddQuad({-0.5f, -0.5f, 1, 1});
        return mesh;
    }();
    return quad;
}
