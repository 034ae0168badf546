#include "engine/render/Camera.h"

#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"

namespace {
std::vector<Camera*>& Cameras() {
    static std::vector<Camera*> cameras;
    return cameras;
}
}  // namespace

void Camera::OnEnable() { Cameras().push_back(this); }
void Camera::OnDisable() { std::erase(Cameras(), this); }

std::vector<Camera*> Camera::All() {
    auto all = Cameras();
    std::stable_sort(all.begin(), all.end(), [](Camera* a, Camera* b) { return a->m_Depth < b->m_Depth; });
    return all;
}

Camera* Camera::Main() {
    auto all = All();
    for (Camera* camera : all)
        if (camera->ObjectName() == "Main Camera") return camera;
    return all.empty() ? nullptr : all[0];
}

Vec2 Camera::PixelSize() const {
    Vec2 size = m_Target ? m_Target->Size() : Vec2{float(Screen::Width()), float(Screen::Height())};
    return size * m_Viewport.Size();
}

float Camera::Aspect() const {
    if (m_Aspect > 0) return m_Aspect;
    Vec2 size = PixelSize();
    return size.y > 0 ? size.x / size.y : 1;
}

Matrix44 Camera::ViewMatrix() const {
    return Matrix44::TRS(Owner()->Position(), Owner()->Rotation(), {1, 1, 1}).Inverse();
}

Matrix44 Camera::ProjectionMatrix() const {
    Matrix44 p;
    float depth = m_Far - m_Near;
    if (m_Orthographic) {
        p.m[0][0] = 1 / (m_OrthographicSize * Aspect());
        p.m[1][1] = 1 / m_OrthographicSize;
        p.m[2][2] = 2 / depth;
        p.m[3][2] = -(m_Far + m_Near) / depth;
    } else {
        float focus = 1 / std::tan(m_FieldOfView * DEGREES_TO_RADIANS / 2);
        p.m[0][0] = focus / Aspect();
        p.m[1][1] = focus;
        p.m[2][2] = (m_Far + m_Near) / depth;
        p.m[2][3] = 1;
        p.m[3][2] = -2 * m_Far * m_Near / depth;
        p.m[3][3] = 0;
    }
    return p;
}

Vec3 Camera::WorldToViewport(Vec3 point) const {
    Vec3 seen = ViewMatrix().Point(point);
    Vec4 clip = ProjectionMatrix().Project(seen);
    return {clip.x / 2 + 0.5f, clip.y / 2 + 0.5f, seen.z};
}

Vec3 Camera::ViewportToWorld(Vec3 point) const {
    float half = m_Orthographic ? m_OrthographicSize : std::tan(m_FieldOfView * DEGREES_TO_RADIANS / 2) * point.z;
    Vec3 seen{(point.x * 2 - 1) * half * Aspect(), (point.y * 2 - 1) * half, point.z};
    return Owner()->Position() + Owner()->Rotation().Rotate(seen);
}

Vec3 Camera::WorldToScreen(Vec3 point) const {
    Vec3 at = WorldToViewport(point);
    Vec2 size = PixelSize();
    Vec2 whole = {size.x / m_Viewport.width, size.y / m_Viewport.height};
    return {m_Viewport.x * whole.x + at.x * size.x, m_Viewport.y * whole.y + at.y * size.y, at.z};
}

Vec3 Camera::ScreenToWorld(Vec3 point) const {
    Vec2 size = PixelSize();
    Vec2 whole = {size.x / m_Viewport.width, size.y / m_Viewport.height};
    return ViewportToWorld(
        {(point.x - m_Viewport.x * whole.x) / size.x, (point.y - m_Viewport.y * whole.y) / size.y, point.z});
}

Ray Camera::ScreenRay(Vec2 point) const {
    Vec3 from = ScreenToWorld({point.x, point.y, m_Near}), to = ScreenToWorld({point.x, point.y, m_Far});
    Vec3 way = to - from;
    float length = way.Length();
    return {from, length > 0 ? way / length : Vec3{0, 0, 1}};
}
