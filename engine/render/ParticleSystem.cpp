#include "engine/render/ParticleSystem.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/SceneObject.h"

namespace {
// The two keys around a time, and how far it is from the first to the second.
template <class K>
std::tuple<const K*, const K*, float> Around(const std::vector<K>& keys, float time) {
    size_t next = 0;
    while (next < keys.size() && keys[next].time <= time) ++next;
    const K* b = &keys[std::min(next, keys.size() - 1)];
    const K* a = next ? &keys[next - 1] : b;
    float length = b->time - a->time;
    return {a, b, length > 0 ? (time - a->time) / length : 0};
}
}  // namespace

float ValueCurve::At(float time) const {
    if (keys.empty()) return 1;
    auto [a, b, t] = Around(keys, time);
    return Lerp(a->value, b->value, t);
}

Color ColorCurve::At(float time) const {
    if (keys.empty()) return {};
    auto [a, b, t] = Around(keys, time);
    return {Lerp(a->r, b->r, t), Lerp(a->g, b->g, t), Lerp(a->b, b->b, t), Lerp(a->a, b->a, t)};
}

void ParticleSystem::Play() {
    m_Emitting = true;
    if (m_Data && m_Data->prewarm && m_Particles.empty() && m_Time == 0) Simulate(m_Data->duration);
    for (auto& child : Owner()->Children())
        for (auto* below : child->GetAllBelow<ParticleSystem>()) below->m_Emitting = true;
}

void ParticleSystem::Stop() {
    for (auto* one : Owner()->GetAllBelow<ParticleSystem>()) one->m_Emitting = false, one->m_Time = one->m_Owed = 0;
}

void ParticleSystem::Clear() {
    for (auto* one : Owner()->GetAllBelow<ParticleSystem>()) one->m_Particles.clear(), one->m_Time = one->m_Owed = 0;
}

bool ParticleSystem::IsAlive() const {
    for (auto* one : Owner()->GetAllBelow<ParticleSystem>())
        if (one->m_Emitting || !one->m_Particles.empty()) return true;
    return false;
}

void ParticleSystem::OnEnable() {
    Renderer::OnEnable();
    if (m_Data && m_Data->playOnStart) Play();
}
void ParticleSystem::Update() { Simulate(Clock::FrameSeconds()); }

void ParticleSystem::Simulate(float seconds) {
    if (!m_Data) return;
    // Long steps in parts, so that a slow frame looks like several quick ones.
    for (seconds = std::min(seconds * m_Speed, 60.0f); seconds > 0; seconds -= 1 / 30.0f)
        Step(std::min(seconds, 1 / 30.0f));
}

void ParticleSystem::Step(float seconds) {
    const ParticleData& data = *m_Data;
    for (Particle& p : m_Particles) {
        p.age += seconds;
        p.velocity.y -= data.gravity * seconds;
        p.velocity *= std::max(0.0f, 1 - data.drag * seconds);
        p.position += p.velocity * (seconds * data.speedOverLife.At(p.age / p.life));
        p.turn += p.spin * seconds;
    }
    std::erase_if(m_Particles, [](const Particle& p) { return p.age >= p.life; });
    if (!m_Emitting) return;
    float before = m_Time - data.delay;
    m_Time += seconds;
    float now = m_Time - data.delay;
    if (now <= 0) return;
    float length = std::max(data.duration, 0.001f);
    if (!data.loop && before < length) now = std::min(now, length);
    if (data.loop && before >= length) m_Time -= length, before -= length, now -= length;
    m_Owed += data.rate * (now - std::max(before, 0.0f));
    auto count = int32_t(m_Owed);
    m_Owed -= float(count);
    for (auto& burst : data.bursts) {
        bool due = burst.time <= now && (burst.time > before || (burst.time <= 0 && before <= 0));
        bool again = data.loop && now > length && burst.time + length <= now;
        if (due || again) count += burst.count;
    }
    Emit(count);
    if (!data.loop && now >= length) m_Emitting = false, m_Time = 0;
}

void ParticleSystem::Emit(int32_t count) {
    const ParticleData& data = *m_Data;
    for (count = std::min(count, data.maximum - ParticleCount()); count > 0; --count) {
        Vec3 from, way{0, 1, 0};
        auto direction = [](bool flat) {
            float turn = RandomFloat(0, 360) * DEGREES_TO_RADIANS, z = flat ? 0 : RandomFloat(-1, 1);
            float r = std::sqrt(std::max(0.0f, 1 - z * z));
            return Vec3{std::cos(turn) * r, std::sin(turn) * r, z};
        };
        switch (data.shape) {
            case eParticleShape::CIRCLE:
            case eParticleShape::SPHERE:
                way = direction(data.shape == eParticleShape::CIRCLE);
                from = way * (data.radius * std::sqrt(RandomValue()));
                break;
            case eParticleShape::BOX:
                from.x = RandomFloat(-data.width / 2, data.width / 2);
                from.y = RandomFloat(-data.height / 2, data.height / 2);
                break;
            case eParticleShape::CONE: {
                Vec3 side = direction(true);
                float out = std::sqrt(RandomValue()), lean = data.angle * out * DEGREES_TO_RADIANS;
                from = Vec3{side.x, 0, side.y} * (data.radius * out);
                way = {side.x * std::sin(lean), std::cos(lean), side.y * std::sin(lean)};
                break;
            }
            default:
                break;
        }
        Particle p{};
        p.life = std::max(RandomFloat(data.lifeMin, data.lifeMax), 0.001f);
        p.size = RandomFloat(data.sizeMin, data.sizeMax);
        p.turn = RandomFloat(data.turnMin, data.turnMax);
        p.spin = RandomFloat(data.spinMin, data.spinMax);
        p.position = from;
        p.velocity = way * RandomFloat(data.speedMin, data.speedMax);
        float mix = RandomValue();
        const auto &a = data.colorMin, &b = data.colorMax;
        p.color = Lerp(Color{a.r, a.g, a.b, a.a}, Color{b.r, b.g, b.b, b.a}, mix);
        if (data.world) {
            const Matrix44& world = Owner()->World();
            p.position = world.Point(p.position), p.velocity = world.Direction(p.velocity);
            p.size *= std::abs(Owner()->WorldScale().x);
        }
        m_Particles.push_back(p);
    }
}

void ParticleSystem::Draw(const Camera& camera) {
    if (m_Particles.empty() || !m_Data) return;
    const ParticleData& data = *m_Data;
    m_Mesh.Clear();
    const Matrix44 world = data.world ? Matrix44{} : Owner()->World();
    float scale = data.world ? 1 : std::abs(Owner()->WorldScale().x);
    const Quat& facing = camera.Owner()->Rotation();
    Vec3 right = facing.Rotate({1, 0, 0}), up = facing.Rotate({0, 1, 0});
    int32_t pictures = std::max(1, data.columns * data.rows);
    for (const Particle& p : m_Particles) {
        if (m_Mesh.m_Vertices.size() > 65000) break;
        float t = p.age / p.life, half = p.size * data.sizeOverLife.At(t) * scale / 2;
        Vec3 place = world.Point(p.position);
        float turn = p.turn * DEGREES_TO_RADIANS;
        Vec3 x = (right * std::cos(turn) + up * std::sin(turn)) * half,
             y = (up * std::cos(turn) - right * std::sin(turn)) * half;
        if (data.stretch > 0) {
            Vec3 way = world.Direction(p.velocity);
            if (float speed = way.Length(); speed > 0) {
                y = way / speed * (half + speed * data.stretch / 2);
                x = Cross(way / speed, facing.Rotate({0, 0, 1})) * half;
            }
        }
        int32_t picture = std::min(int32_t(t * float(pictures)), pictures - 1);
        float w = 1.0f / float(std::max(1, data.columns)), h = 1.0f / float(std::max(1, data.rows));
        float u = float(picture % std::max(1, data.columns)) * w,
              v = 1 - float(picture / std::max(1, data.columns) + 1) * h;
        Color32 color(p.color * data.colorOverLife.At(t));
        auto first = uint16_t(m_Mesh.m_Vertices.size());
        m_Mesh.m_Vertices.push_back({place - x - y, color, {u, v}, {0, 0}});
        m_Mesh.m_Vertices.push_back({place - x + y, color, {u, v + h}, {0, 1}});
        m_Mesh.m_Vertices.push_back({place + x + y, color, {u + w, v + h}, {1, 1}});
        m_Mesh.m_Vertices.push_back({place + x - y, color, {u + w, v}, {1, 0}});
        for (int corner : {0, 1, 2, 0, 2, 3}) m_Mesh.m_Indices.push_back(uint16_t(first + corner));
    }
    Graphics::DrawMesh(m_Mesh, {}, m_SharedMaterials);
}
