/*
 * Builds what the batting field shows: shaded shapes, flat pictures from an atlas, the night
 * scenery and particle effects. SolidMesh gathers vertices and indices from its shape methods into
 * one mesh, and Make hangs that mesh on a scene object; the scenery is two such meshes, far and
 * near. Pictures and effects both get their texture through SetPicture, which needs the object's
 * renderer to be there first. Effects that should end get a component that destroys their object.
 */
#include "features/batting/stage/BattingModels.h"

#include <algorithm>
#include <cmath>

#include "engine/render/ParticleSystem.h"
#include "framework/layout/PictureAtlas.h"
#include "framework/sys/SystemConst.h"

namespace {
constexpr int SIDES = 10;
const Vec3 LIGHT{0.62f, 0.68f, 0.39f};
Vec3 Unit(Vec3 v) { return v / std::max(v.Length(), 1e-6f); }
Vec3 Ring(float turn) { return {std::cos(turn), std::sin(turn)}; }
float Turn(int part, int of = SIDES) { return 6.2831853f * static_cast<float>(part) / static_cast<float>(of); }
}  // namespace

// --- Shapes

void SolidMesh::Corner(Vec3 at, Vec3 normal, const Color& color) {
    // Faces turned away from the light keep 0.52 of their colour, those facing it get about 1.02.
    // Blue falls less, to 0.568, so shadows look bluish.
    const float light = 0.52f + 0.5f * std::max(Dot(normal, LIGHT), 0.0f);
    m_Mesh->m_Vertices.push_back({at, Color{color.r * light, color.g * light, color.b * (light * 0.9f + 0.1f), 1}, {}, {}});
}
void SolidMesh::Square(uint16_t a, uint16_t b, uint16_t c, uint16_t d) {
    // Two triangles share the diagonal a-c, so the corners have to be given in order around the
    // edge.
    for (uint16_t i : {a, b, c, a, c, d}) m_Mesh->m_Indices.push_back(i);
}

void SolidMesh::Box(Vec3 middle, Vec3 size, const Color& color) {
    const Vec3 half = size / 2;
    for (int axis = 0; axis < 3; ++axis)
        for (float side : {-1.0f, 1.0f}) {
            // Each face has four corners of its own, 24 in all, because neighbouring faces need
            // different normals. For axis 1, pick(1, -1, 1) is (1, 1, -1).
            const auto pick = [&](float along, float u, float v) {
                return axis == 0 ? Vec3(along, u, v) : axis == 1 ? Vec3(v, along, u) : Vec3(u, v, along);
            };
            // Taken before the corners are added, as the indices count from here. They have 16
            // bits, so one mesh can address 65536 vertices at most.
            const auto first = static_cast<uint16_t>(m_Mesh->m_Vertices.size());
            for (Vec2 corner : {Vec2{-1, -1}, {1, -1}, {1, 1}, {-1, 1}})
                Corner(middle + pick(side, corner.x, corner.y) * half, pick(side, 0, 0), color);
            Square(first, uint16_t(first + 1), uint16_t(first + 2), uint16_t(first + 3));
        }
}

void SolidMesh::Tube(Vec3 from, Vec3 to, float radius, float endRadius, const Color& color) {
    // The helper axis must not run along the tube, or the cross product would vanish: an upright
    // post has along.y = 1 and takes x instead of y.
    const Vec3 along = Unit(to - from), side = Unit(Cross(along, std::abs(along.y) < 0.9f ? Vec3(0, 1) : Vec3(1, 0))),
               other = Cross(along, side);
    const auto first = static_cast<uint16_t>(m_Mesh->m_Vertices.size());
    for (int i = 0; i < SIDES; ++i) {
        const Vec3 ring = Ring(Turn(i)), out = side * ring.x + other * ring.y;
        Corner(from + out * radius, out, color), Corner(to + out * endRadius, out, color);
    }
    for (int i = 0; i < SIDES; ++i) {
        // Even offsets lie at the start of the tube, odd ones at its end. The remainder closes the
        // ring: for i = 9, a is first + 18 and b is first again.
        const auto a = uint16_t(first + 2 * i), b = uint16_t(first + 2 * ((i + 1) % SIDES));
        Square(a, uint16_t(a + 1), uint16_t(b + 1), b);
    }
    Ball(from, radius, color), Ball(to, endRadius, color);
}

void SolidMesh::Ball(Vec3 middle, float radius, const Color& color) {
    constexpr int RINGS = 6;
    if (radius <= 0) return;
    const auto first = static_cast<uint16_t>(m_Mesh->m_Vertices.size());
    for (int ring = 0; ring <= RINGS; ++ring)
        for (int i = 0; i < SIDES; ++i) {
            // Runs from 0 at the top to half a turn at the bottom, ring 3 being the equator. The
            // pole rings hold ten corners at one point, which keeps the index pattern the same for
            // each row.
            const float up = Turn(ring, RINGS * 2);
            const Vec3 around = Ring(Turn(i)), out{around.x * std::sin(up), std::cos(up), around.y * std::sin(up)};
            Corner(middle + out * radius, out, color);
        }
    for (int ring = 0; ring < RINGS; ++ring)
        for (int i = 0; i < SIDES; ++i) {
            const int next = (i + 1) % SIDES, row = first + ring * SIDES;
            Square(uint16_t(row + i), uint16_t(row + next), uint16_t(row + SIDES + next), uint16_t(row + SIDES + i));
        }
}

void SolidMesh::Sheet(Vec3 a, Vec3 b, Vec3 c, Vec3 d, const Color& low, const Color& high) {
    const auto first = static_cast<uint16_t>(m_Mesh->m_Vertices.size());
    for (auto& [at, color] : {std::pair{a, low}, {b, low}, {c, high}, {d, high}})
        m_Mesh->m_Vertices.push_back({at, color, {}, {}});
    Square(first, uint16_t(first + 1), uint16_t(first + 2), uint16_t(first + 3));
}

// The object shares the mesh with this SolidMesh instead of getting a copy, so shapes added later
// would land in it too.
SceneObject* SolidMesh::Make(const char* name, SceneObject* parent) const {
    auto* object = SceneObject::Create(name, parent);
    object->SetLayer(SystemConst::Layer::UserModelLow);
    object->Add<MeshRenderer>([&](MeshRenderer& shown) {
        shown.m_Mesh = m_Mesh;
        shown.m_SharedMaterials = {std::make_shared<Material>("Solid")};
    });
    return object;
}

// --- Pictures

SceneObject* MakePicture(const std::string& name, SceneObject* parent) {
    auto* object = SceneObject::Create(name.empty() ? "picture" : name, parent);
    object->SetLayer(SystemConst::Layer::UserModelLow);
    object->SetLocalEuler({0, -90, 0});
    object->Add<MeshRenderer>([&](MeshRenderer& shown) {
        shown.m_Mesh = Mesh::Quad();
        shown.m_SharedMaterials = {std::make_shared<Material>("Plain")};
    });
    if (!name.empty()) SetPicture(*object, name);
    return object;
}
// Expects a renderer on the object. An unknown name or a missing material leaves the look as it
// was.
void SetPicture(SceneObject& object, const std::string& name) {
    auto* atlas = PictureAtlas::Get();
    auto* slice = atlas->GetUVData(name);
    auto material = object.Get<Renderer>()->FirstMaterial();
    if (!slice || !material) return;
    material->SetMainTexture(atlas->PageOf(*slice)->m_Texture);
    material->SetMainTextureScale({slice->width, slice->height});
    // The slice counts v from the top, the texture offset from the bottom: v 0.25 with height 0.25
    // gives 0.5.
    material->SetMainTextureOffset({slice->u, 1 - slice->v - slice->height});
}

// --- The field at night, with the town behind it

void BuildBattingScenery(SceneObject* parent) {
    constexpr float FAR = -46, WIDE = 70;
    const Color night{0.09f, 0.08f, 0.24f}, dusk{0.62f, 0.3f, 0.42f}, grass{0.2f, 0.42f, 0.3f}, sand{0.62f, 0.46f, 0.34f},
        white{0.95f, 0.93f, 0.88f}, wood{0.35f, 0.22f, 0.2f}, lamp{1, 0.72f, 0.4f};
    SolidMesh far, near;
    far.Sheet({FAR - 4, -4, -WIDE}, {FAR - 4, -4, WIDE}, {FAR - 4, 38, WIDE}, {FAR - 4, 38, -WIDE}, dusk, night);
    for (int i = 0; i < 26; ++i) {  // houses, lower and higher
        // The houses stand 3.4 apart from z = -43 to 42. Remainders vary them without random
        // numbers: i * 7 % 5 gives 0, 2, 4, 1, 3 in turn, so heights lie between 3 and 7.
        const float z = -WIDE / 2 - 8 + static_cast<float>(i) * 3.4f, high = 3 + static_cast<float>(i * 7 % 5),
                    x = FAR + static_cast<float>(i % 3);
        far.Box({x, high / 2, z}, {2, high, 3}, {0.2f, 0.16f, 0.34f});
        far.Box({x, high + 0.3f, z}, {3, 0.5f, 3.8f}, {0.14f, 0.12f, 0.28f});
        // One window of three stays dark, a different one from house to house. The lit ones sit
        // 0.1 in front of the wall, which ends at x + 1, so the surfaces don't clash.
        for (int window = 0; window < 3; ++window)
            if ((i + window) % 3 != 0)
                far.Sheet({x + 1.1f, high * 0.4f, z - 1 + static_cast<float>(window)},
                          {x + 1.1f, high * 0.4f, z - 0.5f + static_cast<float>(window)},
                          {x + 1.1f, high * 0.4f + 0.8f, z - 0.5f + static_cast<float>(window)},
                          {x + 1.1f, high * 0.4f + 0.8f, z - 1 + static_cast<float>(window)}, lamp, {1, 0.86f, 0.56f});
    }
    // Grass at -0.02, sand at 0 and white lines at 0.01 are kept apart in height so that they
    // don't flicker through each other.
    far.Sheet({8, -0.02f, -WIDE}, {8, -0.02f, WIDE}, {FAR, -0.02f, WIDE}, {FAR, -0.02f, -WIDE}, grass,
              {0.13f, 0.24f, 0.28f});
    near.Sheet({4, 0, -2.6f}, {4, 0, 2.6f}, {-19, 0, 1.4f}, {-19, 0, -1.4f}, sand, sand * Color{0.8f, 0.75f, 0.8f, 1});
    near.Sheet({-0.28f, 0.01f, -0.22f}, {-0.28f, 0.01f, 0.22f}, {-0.72f, 0.01f, 0.22f}, {-0.72f, 0.01f, -0.22f}, white,
               white);
    for (float side : {-1.0f, 1.0f}) {
        for (float end : {-1.0f, 1.0f})  // the batter's boxes
            near.Sheet({-0.5f + end * 0.9f, 0.01f, side * 0.45f}, {-0.5f + end * 0.9f, 0.01f, side * 1.25f},
                       {-0.5f + end * 0.84f, 0.01f, side * 1.25f}, {-0.5f + end * 0.84f, 0.01f, side * 0.45f}, white, white);
        for (int i = 0; i < 6; ++i) {  // a fence with lanterns
            const float x = 1 - static_cast<float>(i) * 4, z = side * (4.6f + static_cast<float>(i) * 1.2f);
            near.Tube({x, 0, z}, {x, 5.2f, z}, 0.06f, 0.05f, wood);
            if (i > 0) near.Tube({x, 5, z}, {x + 4, 5, z - side * 1.2f}, 0.015f, 0.015f, wood);
            // Red above 1 keeps the lantern bright even on its dark side: 1.7 * 0.52 is still
            // 0.88.
            near.Tube({x, 4.6f, z}, {x, 4.25f, z}, 0.17f, 0.17f, {1.7f, 0.75f, 0.4f});
        }
    }
    far.Make("bg_enkei", parent);
    near.Make("bg_stage", parent);
}

// --- Effects

namespace {
// Goes as soon as its particles have.
class DiruzorOrizivEffectCloser : public Component {
public:
    void Update() override {
        auto* particles = Owner()->Get<ParticleSystem>();
        if (!particles || !particles->IsAlive()) Owner()->Destroy();
    }
};
std::shared_ptr<const ParticleData> DataOf(DiruzorOrizivEffectMgr::eEffect effect) {
    using Effect = DiruzorOrizivEffectMgr::eEffect;
    auto data = std::make_shared<ParticleData>();
    data->loop = effect == Effect::ChargeBat, data->duration = 0.4f;
    // The looping charge gives off 60 particles a second; the others throw all of theirs at the
    // start and need no rate.
    data->rate = data->loop ? 60 : 0;
    data->shape = eParticleShape::SPHERE, data->radius = 0.05f;
    const bool just = effect == Effect::Hit_Just, wall = effect == Effect::Panel_Hit;
    if (!data->loop) data->bursts = {{0, just ? 46 : wall ? 30 : 16}};
    data->lifeMin = 0.2f, data->lifeMax = just || wall ? 0.7f : 0.4f;
    data->speedMin = data->loop ? 0.1f : wall ? 2 : 1, data->speedMax = data->loop ? 0.5f : wall ? 6 : just ? 4 : 2;
    data->sizeMin = wall ? 0.2f : 0.04f, data->sizeMax = wall ? 0.5f : just ? 0.16f : 0.1f;
    const ColorCurve::Key warm{0, 1, 0.9f, 0.5f, 1}, red{0, 1, 0.5f, 0.2f, 1}, cold{0, 0.5f, 0.7f, 1, 1};
    data->colorMin = effect == Effect::ChargeLost ? cold : warm;
    data->colorMax = effect == Effect::ChargeLost ? cold : red;
    data->sizeOverLife.keys = {{0, 1}, {1, 0}};
    return data;
}
}  // namespace

SceneObject* DiruzorOrizivEffectMgr::CreateEffect(eEffect effect, Vec3 at, SceneObject* parent) {
    auto* object = SceneObject::Create("effect", parent);
    object->SetLayer(SystemConst::Layer::UserModelLow);
    object->SetLocalPosition(at);
    object->Add<ParticleSystem>([&](ParticleSystem& particles) {
        particles.m_Data = DataOf(effect);
        particles.m_SharedMaterials = {std::make_shared<Material>("PlainAdd")};
    });
    SetPicture(*object, "glow");
    return object;
}
void DiruzorOrizivEffectMgr::CreateEffectOneShot(eEffect effect, Vec3 at, SceneObject* parent) {
    auto* object = CreateEffect(effect, at, parent);
    // CreateEffect took the point as local to the parent; here it is meant in world space, so it
    // is set again.
    object->SetPosition(at);
    object->Add<DiruzorOrizivEffectCloser>();
}
void DiruzorOrizivEffectMgr::CloseEffectAndNull(Ref<SceneObject>& effect) {
    // The caller's reference is emptied first, so a second call finds nothing and returns.
    auto* object = std::exchange(effect, nullptr).Get();
    if (!object) return;
    // Stopping is what lets the closer finish: ChargeBat loops and would otherwise not run out of
    // particles.
    if (auto* particles = object->Get<ParticleSystem>()) particles->Stop();
    object->Add<DiruzorOrizivEffectCloser>();
}
