#pragma once
#include "engine/render/Renderer.h"

// A ribbon behind a moving object.
class TrailRenderer : public Renderer {
public:
    float m_Time = 1;  // seconds until a piece is gone
    float m_WidthStart = 0.5f, m_WidthEnd = 0;
    Color m_ColorStart, m_ColorEnd{1, 1, 1, 0};
    bool m_Emitting = true;

    void Clear() { m_Points.clear(); }
    int32_t PointCount() const { return int32_t(m_Points.size()); }
    void LateUpdate() override;
    void Draw(const Camera& camera) override;

private:
    struct Point {
        Vec3 place;
        float age;
    };
    std::vector<Point> m_Points;  // the newest last
    Mesh m_Mesh;
};
