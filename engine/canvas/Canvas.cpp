/*
 * Keeps the screen's size and the list of enabled canvases, and answers what each canvas draws and
 * which graphics lie under a pixel. OnEnable puts a canvas on the shared list that SetScreenSize,
 * All and Hits go through, and OnDisable takes it off. Draw hands out its stored list until the
 * object, the glyph atlas or the drawn size differs, then fills it again.
 */
#include "engine/canvas/Canvas.h"

#include <limits>
#include <tuple>

#include "engine/canvas/CanvasWalk.h"
#include "engine/render/Camera.h"
#include "engine/render/FontFace.h"

namespace {
Vec2 g_Screen = Canvas::BASE_SIZE;
std::vector<Canvas*>& Running() {
    static std::vector<Canvas*> list;
    return list;
}
}  // namespace

void Canvas::SetScreenSize(Vec2 pixels) {
    // Zero or negative sizes stop here, because Size() and ToCanvas() divide by a factor taken
    // from them.
    if (pixels == g_Screen || pixels.x <= 0 || pixels.y <= 0) return;
    g_Screen = pixels;
    for (Canvas* canvas : Running()) canvas->TakeSize();
}
Vec2 Canvas::ScreenSize() { return g_Screen; }
// The smaller ratio keeps the whole base area visible: 2668 x 750 pixels give min(2, 1) = 1, so
// Size() is 2668 x 750 units.
float Canvas::ScaleFactor() { return std::min(g_Screen.x / BASE_SIZE.x, g_Screen.y / BASE_SIZE.y); }
Vec2 Canvas::Size() { return g_Screen / ScaleFactor(); }
Vec2 Canvas::ToCanvas(Vec2 pixel) { return (pixel - g_Screen / 2) / ScaleFactor(); }
Vec2 Canvas::ToScreen(Vec2 point) { return point * ScaleFactor() + g_Screen / 2; }

void Canvas::Awake() {
    if (!Owner()->GetRect()) Owner()->Add<CanvasRect>();
}

// One that is drawn into a texture has the texture's pixels as units.
Vec2 Canvas::DrawnSize() const {
    const Camera* camera = DrawnBy();
    return camera && camera->m_Target ? camera->PixelSize() : Size();
}
void Canvas::TakeSize() {
    SceneObject* parent = Owner()->Parent();
    if (parent && parent->GetAbove<Canvas>()) return;  // one inside another keeps its own rectangle
    CanvasRect* rect = Owner()->GetRect();
    // With both anchors at one point their difference is zero, so the size delta below is the
    // whole size.
    rect->SetAnchors({0.5f, 0.5f}), rect->SetPivot({0.5f, 0.5f});
    rect->SetSizeDelta(DrawnSize());
}

void Canvas::OnEnable() {
    Running().push_back(this);
    TakeSize();
}
void Canvas::OnDisable() { std::erase(Running(), this); }

Camera* Canvas::DrawnBy() const {
    for (const Canvas* canvas = this; canvas;) {
        if (canvas->m_Camera) return canvas->m_Camera;
        SceneObject* parent = canvas->Owner()->Parent();
        canvas = parent ? parent->GetAbove<Canvas>() : nullptr;
    }
    return nullptr;
}

const DrawList& Canvas::Draw() {
    if (!Owner()->m_Changed && m_AtlasVersion == FontFace::AtlasVersion() && m_List.size == DrawnSize()) return m_List;
    // Laying a text out can renew the glyph texture, and with it every text before.
    for (int attempt = 0; attempt < 3; ++attempt) {
        // Read before filling, so a renewal during the fill shows up as a difference and causes
        // another pass. If the third pass still differs, the older number stays stored and the
        // next Draw fills again.
        m_AtlasVersion = FontFace::AtlasVersion();
        CanvasWalk::Fill(*Owner(), DrawnSize(), m_List);
        if (m_AtlasVersion == FontFace::AtlasVersion()) break;
    }
    // One counter serves all canvases, so lists of different canvases do not share a version
    // either.
    static uint64_t version = 0;
    m_List.version = ++version;
    return m_List;
}

std::vector<Canvas*> Canvas::All() {
    std::vector<Canvas*> all = Running();
    auto place = [](Canvas* canvas) {
        Camera* camera = canvas->DrawnBy();
        // Infinity puts canvases without a camera last, thus on top. The distance is negated so
        // that the nearer one comes later: 100 and 50 become -100 and -50.
        return std::make_tuple(camera ? camera->m_Depth : std::numeric_limits<float>::infinity(),
                               canvas->m_SortingLayer, canvas->m_SortingOrder, -canvas->m_PlaneDistance);
    };
    std::stable_sort(all.begin(), all.end(), [&](Canvas* a, Canvas* b) { return place(a) < place(b); });
    return all;
}

std::vector<Graphic*> Canvas::Hits(Vec2 pixel) {
    std::vector<Graphic*> hits;
    std::vector<Canvas*> all = All();
    // Backwards through the bottom-to-top order, so hits of the topmost canvas come first and
    // TopHit can take hits[0].
    for (size_t i = all.size(); i-- > 0;) {
        Camera* camera = all[i]->DrawnBy();
        if (!all[i]->m_Raycast || (camera && !camera->IsRunning())) continue;
        CanvasWalk::FindHits(*all[i]->Owner(), ToCanvas(pixel), hits);
    }
    return hits;
}

Graphic* Canvas::TopHit(Vec2 pixel) {
    auto hits = Hits(pixel);
    return hits.empty() ? nullptr : hits[0];
}
