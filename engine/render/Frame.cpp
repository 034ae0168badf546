#include "engine/canvas/Canvas.h"
#include "engine/device/Device.h"
#include "engine/render/FontFace.h"
#include "engine/render/GraphicsWork.h"
#include "engine/render/Renderer.h"

namespace {
// One thing that a camera draws: a renderer or a canvas.
struct Item {
    int32_t layer, order, queue;
    float distance;
    Renderer* renderer;
    Canvas* canvas;  // drawn itself, or the one that the renderer stands in
};

// Canvas units to clip space; depth within a canvas counts up to 1000 units to either side.
Matrix44 CanvasView(Vec2 size) { return Matrix44::Scale({2 / size.x, 2 / size.y, 0.001f}); }

void DrawCamera(Camera& camera, const std::vector<Canvas*>& canvases) {
    GraphicsWork::Target(camera.m_Target.get());
    Matrix44 view = camera.ProjectionMatrix() * camera.ViewMatrix();
    GraphicsWork::View(camera.m_Viewport, view);
    if (camera.m_Clear != eCameraClear::NOTHING)
        GraphicsWork::Clear(camera.m_Clear == eCameraClear::COLOR ? &camera.m_BackgroundColor : nullptr);
    for (auto& call : std::vector(camera.m_BeforeDraw)) call();

    std::vector<Item> items;
    auto sees = [&](const Component& one) { return camera.m_CullingMask >> one.Owner()->Layer() & 1; };
    for (Canvas* canvas : canvases)
        if (canvas->DrawnBy() == &camera && sees(*canvas))
            items.push_back(
                {canvas->m_SortingLayer, canvas->m_SortingOrder, 3000, canvas->m_PlaneDistance, nullptr, canvas});
    Vec3 eye = camera.Owner()->Position(), ahead = camera.Owner()->Rotation().Rotate({0, 0, 1});
    for (Renderer* renderer : Renderer::All()) {
        if (!sees(*renderer)) continue;
        Canvas* canvas = renderer->Owner()->GetAbove<Canvas>();
        if (canvas && canvas->DrawnBy() != &camera) continue;
        const Material* material = renderer->m_SharedMaterials.empty() ? nullptr : renderer->m_SharedMaterials[0].get();
        Vec3 place = renderer->Owner()->Position();
        items.push_back({renderer->m_SortingLayer, renderer->m_SortingOrder, material ? material->RenderQueue() : 3000,
                         canvas ? canvas->m_PlaneDistance + place.z : Dot(place - eye, ahead), renderer, canvas});
    }
    std::stable_sort(items.begin(), items.end(), [](const Item& a, const Item& b) {
        return std::tie(a.layer, a.order, a.queue, b.distance) < std::tie(b.layer, b.order, b.queue, a.distance);
    });
    for (const Item& item : items) {
        GraphicsWork::View(camera.m_Viewport, item.canvas ? CanvasView(item.canvas->Draw().size) : view);
        if (item.renderer)
            item.renderer->Draw(camera);
        else
            Graphics::DrawCanvas(item.canvas->Draw(), {});
    }
    GraphicsWork::View(camera.m_Viewport, view);
    for (auto& call : std::vector(camera.m_AfterDraw)) call();
}
}  // namespace

void Graphics::DrawFrame() {
    if (!IsStarted()) return;
    const Rect window = Screen::Window();
    GraphicsWork::BeginFrame(window.Size(), {-window.x, -window.y, float(Screen::Width()), float(Screen::Height())});
    // Building a text can renew the glyph texture, and with it every text built before.
    std::vector<Canvas*> canvases = Canvas::All();
    uint32_t glyphs = 0;
    for (int attempt = 0; attempt < 2 && glyphs != FontFace::AtlasVersion(); ++attempt) {
        glyphs = FontFace::AtlasVersion();
        for (Canvas* canvas : canvases) canvas->Draw();
    }

    std::vector<Camera*> cameras = Camera::All();
    std::stable_partition(cameras.begin(), cameras.end(), [](Camera* camera) { return camera->m_Target != nullptr; });
    for (Camera* camera : cameras) DrawCamera(*camera, canvases);

    GraphicsWork::Target(nullptr);
    for (Canvas* canvas : canvases) {
        if (canvas->DrawnBy()) continue;
        GraphicsWork::View({0, 0, 1, 1}, CanvasView(canvas->Draw().size));
        DrawCanvas(canvas->Draw(), {});
    }
    GraphicsWork::EndFrame();
    RemadeTexture::ForgetOld();
}
