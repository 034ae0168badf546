#pragma once
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"

// The steps of a frame that Graphics::DrawFrame and tests put together.
struct GraphicsWork {
    static void BeginFrame(int32_t width, int32_t height);
    static void EndFrame();
    static void Target(RenderTexture* target, int32_t width, int32_t height);  // none = the screen, of that size
    static void View(const Rect& fractions, const Matrix44& camera);
    static void Clear(const Color* color);  // depth and stencil always
};
