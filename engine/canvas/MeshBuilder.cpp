#include "engine/canvas/MeshBuilder.h"

void MeshBuilder::SetTexture(TexturePtr texture, TexturePtr alphaTexture) {
    if (!m_Parts.empty() && m_Parts.back().texture == texture && m_Parts.back().alphaTexture == alphaTexture) return;
    if (!m_Parts.empty() && m_Parts.back().firstIndex == m_Indices.size()) m_Parts.pop_back();
    m_Parts.push_back({std::move(texture), std::move(alphaTexture), static_cast<uint32_t>(m_Indices.size()),
                       static_cast<uint32_t>(m_Vertices.size())});
}

void MeshBuilder::AddQuad(const Rect& r, const Rect& uv, Color32 color) {
    AddQuad({{{r.x, r.y}, {uv.x, uv.y}, {uv.x, uv.y}, color},
             {{r.x, r.YMax()}, {uv.x, uv.YMax()}, {uv.x, uv.YMax()}, color},
             {{r.XMax(), r.YMax()}, {uv.XMax(), uv.YMax()}, {uv.XMax(), uv.YMax()}, color},
             {{r.XMax(), r.y}, {uv.XMax(), uv.y}, {uv.XMax(), uv.y}, color}});
}

void MeshBuilder::AddQuad(const CanvasVertex (&corners)[4]) {
    if (m_Parts.empty()) SetTexture(nullptr);
    uint32_t first = static_cast<uint32_t>(m_Vertices.size());
    m_Vertices.insert(m_Vertices.end(), std::begin(corners), std::end(corners));
    m_Indices.insert(m_Indices.end(), {first, first + 1, first + 2, first + 2, first + 3, first});
}

void MeshBuilder::AddTriangle(const CanvasVertex& a, const CanvasVertex& b, const CanvasVertex& c) {
    if (m_Parts.empty()) SetTexture(nullptr);
    uint32_t first = static_cast<uint32_t>(m_Vertices.size());
    m_Vertices.insert(m_Vertices.end(), {a, b, c});
    m_Indices.insert(m_Indices.end(), {first, first + 1, first + 2});
}

void MeshBuilder::Append(const MeshBuilder& other) {
    uint32_t vertices = static_cast<uint32_t>(m_Vertices.size()), indices = static_cast<uint32_t>(m_Indices.size());
    for (Part part : other.m_Parts) {
        part.firstIndex += indices, part.firstVertex += vertices;
        m_Parts.push_back(std::move(part));
    }
    m_Vertices.insert(m_Vertices.end(), other.m_Vertices.begin(), other.m_Vertices.end());
    for (uint32_t index : other.m_Indices) m_Indices.push_back(index + vertices);
}
