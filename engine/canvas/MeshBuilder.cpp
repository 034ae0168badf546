#include "engine/canvas/MeshBuilder.h"

#include <algorithm>

void MeshBuilder::Clear() {
    m_Quads.clear(), m_Vertices.clear(), m_Indices.clear();
    m_PartCount = 0, m_IsMeasured = false;
}

void MeshBuilder::Begin(const TexturePtr& texture, const TexturePtr& alphaTexture) {
    if (m_PartCount == m_Parts.size()) m_Parts.emplace_back();
    Part& part = m_Parts[m_PartCount++];
    if (part.texture != texture) part.texture = texture;
    if (part.alphaTexture != alphaTexture) part.alphaTexture = alphaTexture;
    part.start = End();
}

void MeshBuilder::SetTexture(const TexturePtr& texture, const TexturePtr& alphaTexture) {
    if (m_PartCount) {
        const Part& last = m_Parts[m_PartCount - 1];
        if (last.texture == texture && last.alphaTexture == alphaTexture) return;
        if (last.start.quad == m_Quads.size() && last.start.index == m_Indices.size()) --m_PartCount;
    }
    Begin(texture, alphaTexture);
}

void MeshBuilder::AddQuad(const Rect& rect, const Rect& uv, Color32 color) {
    if (!m_PartCount) SetTexture(nullptr);
    if (m_Parts[m_PartCount - 1].start.index != m_Indices.size()) {  // it is to lie over the triangles
        const Part last = m_Parts[m_PartCount - 1];
        Begin(last.texture, last.alphaTexture);
    }
    m_Quads.push_back({rect, uv, 0, color});
}

void MeshBuilder::AddQuad(const CanvasVertex (&corners)[4]) {
    if (!m_PartCount) SetTexture(nullptr);
    uint32_t first = static_cast<uint32_t>(m_Vertices.size());
    m_Vertices.insert(m_Vertices.end(), std::begin(corners), std::end(corners));
    m_Indices.insert(m_Indices.end(), {first, first + 1, first + 2, first + 2, first + 3, first});
}

void MeshBuilder::AddTriangle(const CanvasVertex& a, const CanvasVertex& b, const CanvasVertex& c) {
    if (!m_PartCount) SetTexture(nullptr);
    uint32_t first = static_cast<uint32_t>(m_Vertices.size());
    m_Vertices.insert(m_Vertices.end(), {a, b, c});
    m_Indices.insert(m_Indices.end(), {first, first + 1, first + 2});
}

void MeshBuilder::Append(const MeshBuilder& other) {
    uint32_t vertices = static_cast<uint32_t>(m_Vertices.size());
    const Place before = End();
    for (const Part& part : other.Parts()) {
        Begin(part.texture, part.alphaTexture);
        m_Parts[m_PartCount - 1].start = {before.quad + part.start.quad, before.vertex + part.start.vertex,
                                          before.index + part.start.index};
    }
    m_Quads.insert(m_Quads.end(), other.m_Quads.begin(), other.m_Quads.end());
    m_Vertices.insert(m_Vertices.end(), other.m_Vertices.begin(), other.m_Vertices.end());
    for (uint32_t index : other.m_Indices) m_Indices.push_back(index + vertices);
}

void MeshBuilder::ToVertices() {
    if (m_Quads.empty()) return;
    MeshBuilder all;
    for (size_t p = 0; p < m_PartCount; ++p) {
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
    if (m_Parts.size() > m_PartCount) m_Parts.resize(m_PartCount);
    if (m_IsMeasured) return;
    Float4 least{1e30f, 1e30f, 0, 0}, most = -least;
    uint8_t alpha = 0;
    for (const CanvasQuad& q : m_Quads) {
        const Float4 box = Load4(&q.box), from = __builtin_shufflevector(box, box, 0, 1, 0, 1);
        least = Min(least, from);
        most = Max(most, from + __builtin_shufflevector(box, box, 2, 3, 2, 3));
        if (q.lean != 0) most = Max(most, Float4{q.box.XMax() + q.lean * q.box.height, most[1], 0, 0});
        alpha |= q.color.a;
    }
    float left = least[0], right = most[0], bottom = least[1], top = most[1];
    for (const CanvasVertex& v : m_Vertices) {
        left = std::min(left, v.position.x), right = std::max(right, v.position.x);
        bottom = std::min(bottom, v.position.y), top = std::max(top, v.position.y);
        alpha |= v.color.a;
    }
    m_Box = {left, bottom, right - left, top - bottom};
    m_IsVisible = alpha != 0;
}
