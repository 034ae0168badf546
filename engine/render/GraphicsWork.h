#pragma once
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"

// The steps of a frame that Graphics::DrawFrame and tests put together.
struct GraphicsWork {
    static void BeginFrame(Vec2 window, const Rect& picture);  // the window turns black
    static void EndFrame();
    static void Target(RenderTexture* target);  // none = the picture in the window
    static void View(const Rect& fractions, const Matrix44& camera);
    static void Clear(const Color* color);  // depth and stencil always
};
