#include "engine/canvas/MeshBuilder.h"

#include <algorithm>

void MeshBuilder::Clear() {
    if (!m_Parts.empty()) m_Spare = std::move(m_Parts[0]);
    m_Quads.clear(), m_Vertices.clear(), m_Indices.clear(), m_Parts.clear();
}

void MeshBuilder::SetTexture(const TexturePtr& texture, const TexturePtr& alphaTexture) {
    if (!m_Parts.empty()) {
        Part& last = m_Parts.back();
        if (last.texture == texture && last.alphaTexture == alphaTexture) return;
        if (last.start.quad == m_Quads.size() && last.start.index == m_Indices.size()) m_Parts.pop_back();
    }
    if (m_Parts.empty() && m_Spare.texture == texture && m_Spare.alphaTexture == alphaTexture) {
        m_Parts.push_back(std::move(m_Spare));
        m_Parts[0].start = End();
        return;
    }
    m_Parts.push_back({texture, alphaTexture, End()});
}

void MeshBuilder::AddQuad(const Rect& rect, const Rect& uv, Color32 color) {
    if (m_Parts.empty()) SetTexture(nullptr);
    if (m_Parts.back().start.index != m_Indices.size()) {  // it is to lie over the triangles
        m_Parts.push_back(Part(m_Parts.back()));
        m_Parts.back().start = End();
    }
    m_Quads.push_back({rect, uv, 0, color});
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
    uint32_t vertices = static_cast<uint32_t>(m_Vertices.size());
    for (Part part : other.m_Parts) {
        part.start.quad += m_Quads.size();
        part.start.vertex += m_Vertices.size(), part.start.index += m_Indices.size();
        m_Parts.push_back(std::move(part));
    }
    m_Quads.insert(m_Quads.end(), other.m_Quads.begin(), other.m_Quads.end());
    m_Vertices.insert(m_Vertices.end(), other.m_Vertices.begin(), other.m_Vertices.end());
    for (uint32_t index : other.m_Indices) m_Indices.push_back(index + vertices);
}

void MeshBuilder::ToVertices() {
    if (m_Quads.empty()) return;
    MeshBuilder all;
    for (size_t p = 0; p < m_Parts.size(); ++p) {
        const Place start = m_Parts[p].start, end = EndOf(p);
        all.SetTexture(m_Parts[p].texture, m_Parts[p].alphaTexture);
        for (size_t i = start.quad; i < end.quad; ++i) {
            const CanvasQuad& q = m_Quads[i];
            const Rect &r = q.box, &uv = q.uv;
            float lean = q.lean * r.height;
            all.AddQuad({{{r.x, r.y}, {uv.x, uv.y}, {uv.x, uv.y}, q.color},
                         {{r.x + lean, r.YMax()}, {uv.x, uv.YMax()}, {uv.x, uv.YMax()}, q.color},
                         {{r.XMax() + lean, r.YMax()}, {uv.XMax(), uv.YMax()}, {uv.XMax(), uv.YMax()}, q.color},
                         {{r.XMax(), r.y}, {uv.XMax(), uv.y}, {uv.XMax(), uv.y}, q.color}});
        }
        uint32_t move = static_cast<uint32_t>(all.m_Vertices.size() - start.vertex);
        all.m_Vertices.insert(all.m_Vertices.end(), m_Vertices.begin() + static_cast<ptrdiff_t>(start.vertex),
                              m_Vertices.begin() + static_cast<ptrdiff_t>(end.vertex));
        for (size_t i = start.index; i < end.index; ++i) all.m_Indices.push_back(m_Indices[i] + move);
    }
    *this = std::move(all);
}

void MeshBuilder::Measure() {
    float left = 1e30f, right = -1e30f, bottom = 1e30f, top = -1e30f;
    uint8_t alpha = 0;
    for (const CanvasQuad& q : m_Quads) {
        left = std::min(left, q.box.x), right = std::max(right, q.box.x + q.box.width + q.lean * q.box.height);
        bottom = std::min(bottom, q.box.y), top = std::max(top, q.box.y + q.box.height);
        alpha |= q.color.a;
    }
    for (const CanvasVertex& v : m_Vertices) {
        left = std::min(left, v.position.x), right = std::max(right, v.position.x);
        bottom = std::min(bottom, v.position.y), top = std::max(top, v.position.y);
        alpha |= v.color.a;
    }
    m_Box = {left, bottom, right - left, top - bottom};
    m_IsVisible = alpha != 0;
}
