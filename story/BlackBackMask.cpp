#include "story/BlackBackMask.h"

#include <cmath>
#include <numbers>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/scene/TemplateStore.h"
#include "framework/sys/SystemManager.h"
#include "game/GameUpdate.h"

namespace {
constexpr float SPEED = 3.2f;  // the hole's whole way in a second

CanvasVertex Vertex(Vec2 at, Color32 color) {
    CanvasVertex vertex{};
    vertex.position = at;
    vertex.color = color;
    return vertex;
}
}  // namespace

BlackBackMask::BlackBackMask() : m_ZeroPos(SystemManager::BaseScreenHalfSize * -1) { SetColor({0, 0, 0, 0.7f}); }

void BlackBackMask::RegisterTemplate() {
    if (TemplateStore::Exists(PATH)) return;
    TemplateStore::Register(PATH, [](SceneObject& root) {
        root.GetOrAdd<CanvasRect>()->Fill();
        root.Add<BlackBackMask>();
    });
}

void BlackBackMask::SetParentGameObject(const std::string& gameobject_name) {
    m_ParentGameObjectName = gameobject_name;
    m_ParentFinder.reset();
    m_ParentGameObject = nullptr;
}

void BlackBackMask::SetHole(Vec2 pos, Vec2 size, bool circle) {
    m_Mask = {pos.x + m_ZeroPos.x, -m_ZeroPos.y - size.y - pos.y, size.x, size.y};
    m_MaskScriptPos = pos;
    m_MaskScriptSize = size;
    m_MaskTypeCircleFlag = circle;
    m_ParentGameObject = nullptr;
    m_ParentFinder.reset();
    if (!m_ParentGameObjectName.empty()) m_ParentFinder.emplace(m_ParentGameObjectName);
    Open();
}

void BlackBackMask::Open() {
    Vec2 full = FullHalfSize(), half{std::max(m_Mask.width / 2, 1.0f), std::max(m_Mask.height / 2, 1.0f)};
    m_AnimScaleMax = std::max((1.2f * full.x + std::abs(m_Mask.x + half.x)) / half.x,
                              (1.2f * full.y + std::abs(m_Mask.y + half.y)) / half.y);
    m_AnimScale = m_AnimScaleMax;
    m_AnimMode = eAnimMode::In;
    m_AnimFrm = 0;
    MarkDirty();
}

void BlackBackMask::PlaceBeside() {
    if (!m_ParentGameObject) return;
    Vec2 at = TutoGameObjectFinder::GetCanvasLocalPos(m_ParentGameObject);
    m_Mask.x = m_MaskScriptPos.x + at.x;
    m_Mask.y = at.y - m_MaskScriptPos.y - m_Mask.height;
}

void BlackBackMask::CloseMask() {
    m_AnimMode = eAnimMode::Out;
    m_AnimFrm = 1;
}

void BlackBackMask::Scale() {
    m_AnimScale = (m_AnimScaleMax - 1) * (1 - m_AnimFrm) * (1 - m_AnimFrm) + 1;
    MarkDirty();
}

void BlackBackMask::Update() {
    if (m_ParentFinder) {
        if (!m_ParentFinder->Exec()) return;
        m_ParentGameObject = m_ParentFinder->GetGameObject();
        m_ParentFinder.reset();
        PlaceBeside();
        return Open();
    }
    if (std::exchange(m_PlacedIn, Canvas::ScreenSize()) != Canvas::ScreenSize()) {
        PlaceBeside();
        MarkDirty();
    }
    float step = SPEED * GameUpdate::GetFrameSec();
    if (m_AnimMode == eAnimMode::End) {
        m_AnimMode = eAnimMode::Wait;
        Owner()->SetActive(false);
    } else if (m_AnimMode == eAnimMode::Out) {
        if (m_AnimFrm <= 0) m_AnimMode = eAnimMode::End, m_AnimFrm = 0;
        Scale();
        m_AnimFrm -= step;
    } else if (m_AnimMode == eAnimMode::In) {
        if (m_AnimFrm > 1) m_AnimMode = eAnimMode::Wait, m_AnimFrm = 1;
        Scale();
        m_AnimFrm += step;
    }
}

Vec2 BlackBackMask::FullHalfSize() {
    Vec2 screen = SystemManager::ScreenSize, base = SystemManager::BaseScreenSize;
    if (base.x / screen.x < base.y / screen.y) return {screen.x / 2 * base.y / screen.y, base.y / 2};
    return {base.x / 2, screen.y / 2 * base.x / screen.x};
}

// A point on the hole's edge passes through.
bool BlackBackMask::HitTest(Vec2 local) const {
    return local.x < m_Mask.x || local.x > m_Mask.XMax() || local.y < m_Mask.y || local.y > m_Mask.YMax();
}

void BlackBackMask::Build(MeshBuilder& mesh) {
    if (m_ParentFinder) return;
    Vec2 full = FullHalfSize(), centre{m_Mask.x + m_Mask.width / 2, m_Mask.y + m_Mask.height / 2};
    Vec2 half{m_AnimScale * (m_Mask.width + 2 * GRAD_SIZE) / 2, m_AnimScale * (m_Mask.height + 2 * GRAD_SIZE) / 2};
    Rect hole{centre.x - half.x, centre.y - half.y, 2 * half.x, 2 * half.y};
    Vec2 low{std::min(hole.x - 5, -full.x), std::min(hole.y - 5, -full.y)};
    Vec2 high{std::max(hole.XMax() + 5, full.x), std::max(hole.YMax() + 5, full.y)};
    Rect frame{low.x, low.y, high.x - low.x, high.y - low.y};
    if (m_MaskTypeCircleFlag)
        BuildCircle(mesh, frame, hole);
    else
        BuildRectangle(mesh, frame, hole);
}

void BlackBackMask::BuildRectangle(MeshBuilder& mesh, const Rect& frame, const Rect& hole) const {
    const Color32 solid = Color(), clear = Color().WithAlpha(0);
    auto corners = [](const Rect& r) {  // upper left, lower left, lower right, upper right
        return std::array<Vec2, 4>{Vec2{r.x, r.YMax()}, {r.x, r.y}, {r.XMax(), r.y}, {r.XMax(), r.YMax()}};
    };
    auto quad = [&](Vec2 a, Vec2 b, Vec2 c, Vec2 d, Color32 inner) {
        mesh.AddQuad({Vertex(a, solid), Vertex(b, solid), Vertex(c, inner), Vertex(d, inner)});
    };
    auto outer = corners(frame), inner = corners(hole);
    const Vec2 middle{hole.x + hole.width / 2, hole.y + hole.height / 2};
    std::array<Vec2, 8> edge;  // of the hole without its corners, from the upper left one on
    for (size_t i = 0; i < 4; ++i) {
        Vec2 before = inner[(i + 3) % 4], at = inner[i], next = inner[(i + 1) % 4];
        auto towards = [&](Vec2 to) {
            return Vec2{at.x + (to.x > at.x   ? CORNER_SIZE
                                : to.x < at.x ? -CORNER_SIZE
                                              : 0),
                        at.y + (to.y > at.y   ? CORNER_SIZE
                                : to.y < at.y ? -CORNER_SIZE
                                              : 0)};
        };
        quad(outer[i], outer[(i + 1) % 4], next, at, solid);
        edge[2 * i] = towards(before), edge[2 * i + 1] = towards(next);
        mesh.AddTriangle(Vertex(at, solid), Vertex(edge[2 * i], solid), Vertex(edge[2 * i + 1], solid));
    }
    auto inwards = [&](Vec2 p) {
        return Vec2{p.x + (p.x < middle.x ? GRAD_SIZE : -GRAD_SIZE), p.y + (p.y < middle.y ? GRAD_SIZE : -GRAD_SIZE)};
    };
    for (size_t i = 0; i < edge.size(); ++i) {
        Vec2 from = edge[i], to = edge[(i + 1) % edge.size()];
        quad(from, to, inwards(to), inwards(from), clear);
    }
}

void BlackBackMask::BuildCircle(MeshBuilder& mesh, const Rect& frame, const Rect& hole) const {
    constexpr uint32_t POINTS = 4 * CIRCLE_DIV_QUARTER_NUM, OUTER = 4, INNER = OUTER + POINTS;
    static const std::vector<uint32_t> indices = [] {
        std::vector<uint32_t> list;
        for (uint32_t i = 0; i < POINTS; ++i) {
            uint32_t next = (i + 1) % POINTS;
            list.insert(list.end(), {INNER + i, OUTER + i, OUTER + next, INNER + next, INNER + i, OUTER + next,
                                     i / CIRCLE_DIV_QUARTER_NUM, OUTER + i, OUTER + next});
        }
        for (uint32_t side = 0; side < 4; ++side)
            list.insert(list.end(), {side, (side + 3) % 4, OUTER + side * CIRCLE_DIV_QUARTER_NUM});
        return list;
    }();
    const Color32 solid = Color(), clear = Color().WithAlpha(0);
    mesh.SetTexture(nullptr);
    for (Vec2 corner :
         {Vec2{frame.XMax(), frame.YMax()}, {frame.x, frame.YMax()}, {frame.x, frame.y}, {frame.XMax(), frame.y}})
        mesh.m_Vertices.push_back(Vertex(corner, solid));
    for (float inset : {0.0f, GRAD_SIZE})
        for (uint32_t i = 0; i < POINTS; ++i) {
            float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / POINTS;
            mesh.m_Vertices.push_back(Vertex({hole.x + hole.width / 2 + std::cos(angle) * (hole.width / 2 - inset),
                                              hole.y + hole.height / 2 + std::sin(angle) * (hole.height / 2 - inset)},
                                             inset > 0 ? clear : solid));
        }
    mesh.m_Indices.insert(mesh.m_Indices.end(), indices.begin(), indices.end());
}
