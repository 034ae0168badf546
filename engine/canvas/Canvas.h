#pragma once
#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/DrawList.h"

class Camera;
class Graphic;

// The root of a tree of graphics. Its units: the whole base area of 1334 x 750 is visible on every screen, the origin
// in the middle, y up. Parents are drawn before their children, siblings in order; depth has no say.
class Canvas : public Component {
public:
    static constexpr int CANVAS_ROLE = eCanvasRole::CANVAS;
    static constexpr Vec2 BASE_SIZE{1334, 750};

    Ref<Camera> m_Camera;  // its depth comes first in the order of canvases; none lies over all cameras
    int32_t m_SortingLayer = 0;
    int32_t m_SortingOrder = 0;
    float m_PlaneDistance = 100;
    bool m_Raycast = true;  // whether its graphics take touches

    // For all canvases; pixels. Each takes its size from it.
    static void SetScreenSize(Vec2 pixels);
    static Vec2 ScreenSize();
    static float ScaleFactor();        // pixels a unit
    static Vec2 Size();                // of the canvases, in units
    static Vec2 ToCanvas(Vec2 pixel);  // from the screen's lower left corner
    static Vec2 ToScreen(Vec2 point);

    // Its own camera, or that of a canvas above; none: it lies over all cameras.
    Camera* DrawnBy() const;

    // What is to be drawn now. The same list with the same version as long as nothing below has changed.
    const DrawList& Draw();

    // Running canvases from the bottom to the top.
    static std::vector<Canvas*> All();
    // The graphics that take a touch there, the topmost first.
    static std::vector<Graphic*> Hits(Vec2 pixel);
    static Graphic* TopHit(Vec2 pixel);

protected:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Vec2 DrawnSize() const;
    void TakeSize();
    DrawList m_List;
    uint32_t m_AtlasVersion = 0;
};
