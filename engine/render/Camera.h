#pragma once
#include "engine/base/Math.h"
#include "engine/render/RenderTexture.h"
#include "engine/scene/Component.h"

ENUM(eCameraClear, COLOR, DEPTH, NOTHING);

struct Ray {
    Vec3 origin, direction;
};

// Draws what stands on its layers: renderers and canvases, by sorting layer, sorting order, render queue and distance.
// Cameras draw from the lowest depth to the highest; those with a target draw first.
class Camera : public Component {
public:
    float m_Depth = 0;
    eCameraClear m_Clear = eCameraClear::COLOR;
    Color m_BackgroundColor{0, 0, 0, 1};
    uint32_t m_CullingMask = 0xffffffff;  // bit n = layer n
    bool m_Orthographic = false;
    float m_OrthographicSize = 5;  // half the height of the view, in units
    float m_FieldOfView = 60;      // degrees, from top to bottom
    float m_Near = 0.3f, m_Far = 1000;
    float m_Aspect = 0;  // width / height; 0 = that of the target
    Rect m_Viewport{0, 0, 1, 1};
    RenderTexturePtr m_Target;  // none = the screen
    // Called each time around its drawing; between them more can be drawn with Graphics::DrawMesh.
    std::vector<std::function<void()>> m_BeforeDraw, m_AfterDraw;

    float Aspect() const;
    Vec2 PixelSize() const;  // of its target
    Matrix44 ViewMatrix() const;
    Matrix44 ProjectionMatrix() const;
    // Screen points are pixels from the lower left corner, with the distance from the camera in z; viewport points the
    // same as fractions.
    Vec3 WorldToScreen(Vec3 point) const;
    Vec3 ScreenToWorld(Vec3 point) const;
    Vec3 WorldToViewport(Vec3 point) const;
    Vec3 ViewportToWorld(Vec3 point) const;
    Ray ScreenRay(Vec2 point) const;

    // Every enabled camera, by depth.
    static std::vector<Camera*> All();
    // The first of them on an object named "Main Camera", else the first.
    static Camera* Main();

    void OnEnable() override;
    void OnDisable() override;
};
