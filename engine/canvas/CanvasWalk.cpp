#include "engine/canvas/CanvasWalk.h"

#include <bit>
#include <cstring>
#include <ranges>

#include "engine/canvas/CanvasMask.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/Graphic.h"
#include "engine/render/Material.h"

namespace {
// Whether the material only says how to blend; then its pictures share calls with all others.
bool IsPlain(const Material& material, bool& additive) {
    static const std::string PLAIN = Shader().m_Fragment;
    const Shader& shader = *material.Shader();
    additive = shader.m_Blend == eBlend::ADD;
    return (additive || shader.m_Blend == eBlend::ALPHA) && shader.m_ColorWrite &&
           shader.m_StencilCompare == eCompare::ALWAYS && shader.m_StencilPass == eStencilOp::KEEP &&
           shader.m_Fragment == PLAIN && material.Keywords().empty() && !material.HasProperty("_Color") &&
           !material.HasProperty("_MainAlphaTex") && material.MainTextureOffset() == Vec2{} &&
           material.MainTextureScale() == Vec2{1, 1};
}

}  // namespace

Graphic* CanvasWalk::GraphicOf(const SceneObject& object) {
    if (object.m_Graphic && object.m_Graphic->m_Running) return static_cast<Graphic*>(object.m_Graphic);
    if (object.m_Graphic)
        for (auto& component : object.m_Components)
            if (component->m_Type->canvasRole == eCanvasRole::GRAPHIC && component->m_Running)
                return static_cast<Graphic*>(component.Get());
    return nullptr;
}

CanvasMask* CanvasWalk::MaskOf(const SceneObject& object) {
    if (object.m_CanvasRoles & eCanvasRole::MASK)
        for (auto& component : object.m_Components)
            if (component->m_Type->canvasRole == eCanvasRole::MASK && component->m_Running)
                return static_cast<CanvasMask*>(component.Get());
    return nullptr;
}

CanvasWalk::CanvasWalk(SceneObject& canvas, DrawList& list) : m_List(list), m_Canvas(canvas) {
    m_Clip.box = {-list.size.x / 2, -list.size.y / 2, list.size.x, list.size.y};
    m_Moved = canvas.World() != Matrix44{};
    if (m_Moved) m_ToCanvas = canvas.World().Inverse();
}

void CanvasWalk::Fill(SceneObject& canvas, Vec2 size, DrawList& list) {
    auto indices = std::move(list.indices);  // they are always the same
    list.Clear();
    list.size = size, list.indices = std::move(indices);
    CanvasWalk walk(canvas, list);
    walk.Visit(canvas);
    if (!list.uv2.empty()) walk.FillUv2();
    for (auto first = static_cast<uint32_t>(list.indices.size() / 6 * 4); first < list.vertices.size(); first += 4)
        for (uint32_t corner : {0, 1, 2, 2, 3, 0}) list.indices.push_back(first + corner);
    auto end = static_cast<uint32_t>(list.vertices.size() / 4 * 6);
    for (DrawBatch& batch : std::views::reverse(list.batches))
        batch.indexCount = end - batch.firstIndex, end = batch.firstIndex;
}

void CanvasWalk::Visit(SceneObject& object) {
    if (!object.m_Active) return;
    if (object.m_CanvasRoles & eCanvasRole::CANVAS && &object != &m_Canvas) return;  // draws itself
    object.m_Changed = false;
    Graphic* graphic = GraphicOf(object);
    CanvasMask* mask = graphic ? MaskOf(object) : nullptr;
    if (graphic && (!mask || mask->ShowGraphic())) Emit(*graphic, DrawStencil::Test);
    if (!mask) {
        for (auto& child : object.m_Children) Visit(*child);
        return;
    }
    if (object.m_Children.empty()) return;
    Clip outer = m_Clip;
    bool stencil = mask && !ClipTo(*graphic);
    if (stencil) Emit(*graphic, DrawStencil::Enter), ++m_Clip.level;
    for (auto& child : object.m_Children) Visit(*child);
    if (stencil) --m_Clip.level, Emit(*graphic, DrawStencil::Leave);
    m_Clip = outer;
}

// An upright plain rectangle clips by itself; other shapes need the stencil.
bool CanvasWalk::ClipTo(Graphic& graphic) {
    const MeshBuilder& mesh = graphic.Mesh();
    const Matrix44& place = Place(*graphic.Owner());
    if (mesh.m_Quads.size() != 1 || !mesh.m_Vertices.empty()) return false;
    if (mesh.Parts()[0].texture || mesh.Parts()[0].alphaTexture) return false;
    if (std::abs(place.m[0][1]) > 1e-5f || std::abs(place.m[1][0]) > 1e-5f) return false;
    const Rect& shape = mesh.m_Quads[0].box;
    Vec2 a = place.Point({shape.x, shape.y}).XY(), b = place.Point({shape.XMax(), shape.YMax()}).XY();
    Rect& box = m_Clip.box;
    float left = std::max(box.x, std::min(a.x, b.x)), bottom = std::max(box.y, std::min(a.y, b.y));
    float right = std::min(box.XMax(), std::max(a.x, b.x)), top = std::min(box.YMax(), std::max(a.y, b.y));
    box = {left, bottom, std::max(right - left, 0.0f), std::max(top - bottom, 0.0f)};
    m_Clip.clipped = true;
    return true;
}

// Puts the two textures into free places of the last batch; false when something else must begin a new one.
bool CanvasWalk::JoinLast(const MaterialPtr& material, DrawStencil stencil, const MeshBuilder::Part& part) {
    if (m_List.batches.empty()) return false;
    DrawBatch& last = m_List.batches.back();
    if (last.material != material || last.stencil != stencil || last.level != m_Clip.level ||
        last.clipped != m_Clip.clipped || (m_Clip.clipped && last.clip != m_Clip.box))
        return false;
    int32_t used = m_Used;
    const auto place = [&](const TexturePtr& texture) {
        int32_t slot = 0;
        while (slot < m_Used && last.textures[size_t(slot)] != texture) ++slot;
        return slot < m_Used ? slot : used++;
    };
    constexpr int32_t NONE = DrawVertex::NO_TEXTURE;
    const int32_t slot = part.texture ? place(part.texture) : NONE;
    const int32_t alphaSlot = !part.alphaTexture                  ? NONE
                              : part.alphaTexture == part.texture ? slot
                                                                  : place(part.alphaTexture);
    // A shader of its own reads one pair of textures for the whole call.
    if (used > DrawBatch::TEXTURES || (material && m_Used && (slot != m_Slot || alphaSlot != m_AlphaSlot)))
        return false;
    if (used > m_Used) {
        if (slot != NONE) last.textures[size_t(slot)] = part.texture;
        if (alphaSlot != NONE) last.textures[size_t(alphaSlot)] = part.alphaTexture;
    }
    m_Used = used, m_Slot = slot, m_AlphaSlot = alphaSlot;
    return true;
}

void CanvasWalk::Emit(Graphic& graphic, DrawStencil stencil) {
    const MeshBuilder& mesh = graphic.Mesh();
    if (mesh.IsEmpty()) return;
    bool additive = false, masks = stencil != DrawStencil::Test;
    const MaterialPtr& own = graphic.Material();
    const MaterialPtr& material = own && !masks && !IsPlain(*own, additive) ? own : m_None;

    const Matrix44& place = Place(*graphic.Owner());
    if (!masks) {  // what cannot be seen is left out
        const Rect& box = mesh.Box();
        const Float4 right = Load4(place.m[0]), up = Load4(place.m[1]), room = Load4(&m_Clip.box);
        const Float4 middle = right * (box.x + box.width / 2) + up * (box.y + box.height / 2) + Load4(place.m[3]);
        const Float4 roomSize = __builtin_shufflevector(room, room, 2, 3, 2, 3);
        const Float4 reach = Abs(right) * box.width + Abs(up) * box.height + roomSize;
        const auto outside = Abs(middle - (room + roomSize / 2)) * 2 > reach;
        if (!mesh.IsVisible() || outside[0] || outside[1]) return;
    }
    for (size_t i = 0; i < mesh.Parts().size(); ++i) {
        const MeshBuilder::Part& part = mesh.Parts()[i];
        const MeshBuilder::Place &start = part.start, end = mesh.EndOf(i);
        if (!JoinLast(material, stencil, part)) {
            DrawBatch& batch = m_List.batches.emplace_back();
            batch.material = material, batch.stencil = stencil, batch.level = m_Clip.level;
            batch.clipped = m_Clip.clipped, batch.clip = m_Clip.box;
            batch.firstIndex = static_cast<uint32_t>(m_List.vertices.size() / 4 * 6);
            m_Used = 0;
            JoinLast(material, stencil, part);
        }
        const Slots slots{static_cast<uint8_t>(m_Slot), static_cast<uint8_t>(m_AlphaSlot),
                          static_cast<uint8_t>(additive ? 255 : 0), 0};
        size_t firstVertex = m_List.vertices.size();
        AddQuads({mesh.m_Quads.data() + start.quad, end.quad - start.quad}, place, slots);
        if (start.index != end.index) AddTriangles(mesh, start, end, place, slots);
        if (masks)
            for (size_t v = firstVertex; v < m_List.vertices.size(); ++v) m_List.vertices[v].color.a = 255;
    }
}

void CanvasWalk::AddQuads(std::span<const CanvasQuad> quads, const Matrix44& place, Slots slots) {
    const size_t first = m_List.vertices.size();
    m_List.vertices.resize(first + quads.size() * 4);
    DrawVertex* v = m_List.vertices.data() + first;
    const float a = place.m[0][0], b = place.m[0][1], c = place.m[1][0], d = place.m[1][1];
    const float e = place.m[3][0], f = place.m[3][1];
    const bool turned = b != 0 || c != 0;
    const Float4 scale{a, d, a, d}, move{e, f, e, f}, none{};
    uint64_t slotBits = 0;
    std::memcpy(reinterpret_cast<char*>(&slotBits) + sizeof(Color32), &slots, sizeof slots);
    for (const CanvasQuad& q : quads) {
        uint32_t color;
        std::memcpy(&color, &q.color, sizeof color);
        const uint64_t tail = color | slotBits;
        const auto put = [&](Float4 placeAndUv) {
            Store4(&v->position, placeAndUv), std::memcpy(static_cast<void*>(&v->color), &tail, sizeof tail);
            ++v;
        };
        // Left, lower, right and upper side.
        const Float4 box = Load4(&q.box), uv = Load4(&q.uv);
        const Float4 sides =
            __builtin_shufflevector(box, box, 0, 1, 0, 1) + __builtin_shufflevector(none, box, 0, 1, 6, 7);
        const Float4 uvs = __builtin_shufflevector(uv, uv, 0, 1, 0, 1) + __builtin_shufflevector(none, uv, 0, 1, 6, 7);
        if (!(turned | std::bit_cast<uint32_t>(q.lean))) [[likely]] {
            const Float4 at = sides * scale + move;
            put(__builtin_shufflevector(at, uvs, 0, 1, 4, 5)), put(__builtin_shufflevector(at, uvs, 0, 3, 4, 7));
            put(__builtin_shufflevector(at, uvs, 2, 3, 6, 7)), put(__builtin_shufflevector(at, uvs, 2, 1, 6, 5));
        } else {
            const auto corner = [&](float x, float y, float u, float w) {
                put(Float4{a * x + c * y + e, b * x + d * y + f, u, w});
            };
            const float lean = q.lean * q.box.height;
            corner(sides[0], sides[1], uvs[0], uvs[1]), corner(sides[0] + lean, sides[3], uvs[0], uvs[3]);
            corner(sides[2] + lean, sides[3], uvs[2], uvs[3]), corner(sides[2], sides[1], uvs[2], uvs[1]);
        }
    }
}

// Up to the last vertex.
void CanvasWalk::FillUv2() {
    for (size_t i = m_List.uv2.size(); i < m_List.vertices.size(); ++i) m_List.uv2.push_back(m_List.vertices[i].uv);
}

// Each becomes a quad; two that share a side, as those of a quad do, become one.
void CanvasWalk::AddTriangles(const MeshBuilder& mesh, const MeshBuilder::Place& start, const MeshBuilder::Place& end,
                              const Matrix44& place, Slots slots) {
    for (size_t i = start.index; i + 2 < end.index; i += 3) {
        const uint32_t* n = &mesh.m_Indices[i];
        const bool two = i + 5 < end.index && n[3] == n[2] && n[5] == n[0];
        for (const uint32_t index : {n[0], n[1], n[2], two ? n[4] : n[2]}) {
            const CanvasVertex& from = mesh.m_Vertices[index];
            DrawVertex& v = m_List.vertices.emplace_back();
            v.position = place.Point(from.position).XY(), v.uv = from.uv, v.color = from.color;
            std::memcpy(&v.texture, &slots, sizeof slots);
            if (from.uv2 != from.uv || !m_List.uv2.empty()) FillUv2(), m_List.uv2.back() = from.uv2;
        }
        if (two) i += 3;
    }
}

// --- Touch

void CanvasWalk::FindHits(SceneObject& canvas, Vec2 point, std::vector<Graphic*>& hits) {
    Hit(canvas, &canvas, canvas.World().Point(point).XY(), hits);
}

namespace {
// The point of the object's plane that lies under a point of the world; false when the object is seen edge-on.
bool ToPlane(const Matrix44& world, Vec2 point, Vec2& local) {
    float a = world.m[0][0], b = world.m[0][1], c = world.m[1][0], d = world.m[1][1];
    float area = a * d - b * c;
    if (area == 0) return false;
    Vec2 p = point - world.Position().XY();
    local = {(p.x * d - p.y * c) / area, (p.y * a - p.x * b) / area};
    return true;
}
}  // namespace

void CanvasWalk::Hit(SceneObject& object, const SceneObject* canvas, Vec2 point, std::vector<Graphic*>& hits) {
    if (!object.m_Active) return;
    if (object.m_CanvasRoles & eCanvasRole::CANVAS && &object != canvas) return;
    Graphic* graphic = GraphicOf(object);
    bool inside = false;
    Vec2 local;
    if (graphic && (graphic->RaycastTarget() || MaskOf(object))) {
        const Matrix44& world = object.World();
        inside = world.m[2][2] >= 0 && ToPlane(world, point, local) && graphic->HitTest(local);  // not seen from behind
        if (!inside && MaskOf(object)) return;
    }
    for (size_t i = object.m_Children.size(); i-- > 0;) Hit(*object.m_Children[i], canvas, point, hits);
    if (!inside || !graphic->RaycastTarget()) return;
    auto* filter = object.Get<TouchFilter>();
    if (!filter || !filter->IsRunning() || filter->IsRaycastLocationValid(local)) hits.push_back(graphic);
}
