#include "engine/render/TrailRenderer.h"

#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/SceneObject.h"

void TrailRenderer::LateUpdate() {
    for (Point& point : m_Points) point.age += Clock::FrameSeconds();
    std::erase_if(m_Points, [this](const Point& point) { return point.age >= m_Time; });
    Vec3 place = Owner()->Position();
    if (m_Emitting && (m_Points.empty() || !(m_Points.back().place == place))) m_Points.push_back({place, 0});
}

void TrailRenderer::Draw(const Camera& camera) {
    if (m_Points.size() < 2) return;
    m_Mesh.Clear();
    Vec3 eye = camera.Owner()->Position(), ahead = camera.Owner()->Rotation().Rotate({0, 0, 1});
    size_t first = m_Points.size() > 16000 ? m_Points.size() - 16000 : 0;
    for (size_t i = first; i < m_Points.size(); ++i) {
        const Point& point = m_Points[i];
        Vec3 way = m_Points[std::min(i + 1, m_Points.size() - 1)].place - m_Points[i > first ? i - 1 : i].place;
        Vec3 side = Cross(way, camera.m_Orthographic ? ahead : point.place - eye);
        float length = side.Length(), t = m_Time > 0 ? point.age / m_Time : 1;
        if (length > 0) side *= Lerp(m_WidthStart, m_WidthEnd, t) / 2 / length;
        Color32 color(Lerp(m_ColorStart, m_ColorEnd, t));
        m_Mesh.m_Vertices.push_back({point.place - side, color, {t, 0}, {t, 0}});
        m_Mesh.m_Vertices.push_back({point.place + side, color, {t, 1}, {t, 1}});
        if (i == first) continue;
        auto last = uint16_t(m_Mesh.m_Vertices.size() - 4);
        for (int corner : {0, 1, 3, 0, 3, 2}) m_Mesh.m_Indices.push_back(uint16_t(last + corner));
    }
    Graphics::DrawMesh(m_Mesh, {}, m_SharedMaterials);
}
