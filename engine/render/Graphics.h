#pragma once
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/RenderTexture.h"

struct DrawList;

// The drawing of a frame over OpenGL ES 3.
class Graphics {
public:
    // Uses the window's context, or makes one without a screen. False, with a log line, when there is none to be had.
    static bool Start();
    static bool StartOffScreen(int32_t width, int32_t height);
    static bool IsStarted();
    static uint32_t StartCount();
    static void Stop();

    // All cameras by depth with their canvases, then the canvases that lie over everything.
    static void DrawFrame();
    // The last frame, as it is on the screen.
    static ImageData ReadScreen();
    // Straight colours, rows from the bottom up, of a texture that only the graphics processor has.
    static void ReadTexture(uint32_t texture, int32_t width, int32_t height, Color32* pixels);

    // Within a camera's drawing, also in its callbacks.
    static void DrawMesh(const Mesh& mesh, const Matrix44& world, const std::vector<MaterialPtr>& materials);
    static void DrawCanvas(const DrawList& list, const Matrix44& world);
    // Changes, until the camera's next thing, how the world comes to the screen: both sides reach from -1 to 1.
    static void SetView(const Matrix44& worldToClip);
    // Pixels of the target from its upper left corner, y down.
    static Matrix44 PixelView();
};
