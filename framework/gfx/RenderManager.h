#pragma once
#include "engine/base/Math.h"
#include "framework/sys/Singleton.h"

// How the base area (1334 x 750, origin at its upper left corner, y down) lies on the screen.
struct ScreenFit {
    float renderingScale = 1;             // base units a pixel
    Vec2 offset;                          // the margin left of the base area or above it; one of the two is 0
    Rect renderingRect{0, 0, 1334, 750};  // the whole screen in base units

    void Update();  // keeps its figures while the screen has no size
    // Screen points count pixels from the upper left corner, engine points from the lower left one.
    Vec3 ToBase(Vec2 screen) const {
        return {screen.x * renderingScale - offset.x, screen.y * renderingScale - offset.y};
    }
    Vec3 EngineToBase(Vec2 engine) const;
    Vec3 ToScreen(Vec2 base) const {
        return {(base.x + offset.x) / renderingScale, (base.y + offset.y) / renderingScale};
    }
    Rect ToScreen(const Rect& base) const;
};

class RenderManager : public SingletonBehaviour<RenderManager> {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::FRAMEWORK_ROOT;
    static void Create(const std::string& name);
    void Awake() override;
    void Start() override { UpdateParameter(); }
    void Update() override { UpdateParameter(); }
    static void UpdateParameter() { s_Fit.Update(); }

    static float renderingScale() { return s_Fit.renderingScale; }
    static void SetRenderingScale(float scale) { s_Fit.renderingScale = scale; }
    static const Rect& renderingRect() { return s_Fit.renderingRect; }
    static void SetRenderingRect(const Rect& rect) { s_Fit.renderingRect = rect; }
    static Vec2 offset() { return s_Fit.offset; }
    static inline int32_t startWidth = 0, startHeight = 0;

    static Vec3 ScreenToAppPosition(Vec3 screenPosition) { return s_Fit.ToBase(screenPosition.XY()); }
    static Vec3 AppToScreenPosition(Vec3 appPosi) { return s_Fit.ToScreen(appPosi.XY()); }
    static Vec3 EngineToAppPosition(Vec3 enginePosi) { return s_Fit.EngineToBase(enginePosi.XY()); }
    static Rect MakeScreenRect(float rx, float ry, float rw, float rh) { return s_Fit.ToScreen(Rect{rx, ry, rw, rh}); }

    static void ChangeResolution(int32_t width, int32_t height, int32_t refreshRate = 0);
    static void ChangeResolution(Vec2 size, int32_t refreshRate = 0) {
        ChangeResolution(ToInt(size.x), ToInt(size.y), refreshRate);
    }
    static void ResetResolution() { ChangeResolution(startWidth, startHeight); }

private:
    static inline ScreenFit s_Fit;
};
