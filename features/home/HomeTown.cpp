#include <algorithm>
#include <map>

#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/TemplateStore.h"
#include "features/home/HomeStage.h"
#include "framework/util/OfPlayer.h"

namespace {
const Color NIGHT{0.17f, 0.14f, 0.33f}, HAZE{0.86f, 0.42f, 0.42f}, PLASTER{0.93f, 0.84f, 0.78f},
    WOOD{0.46f, 0.27f, 0.24f}, RED{0.85f, 0.26f, 0.2f}, TILES{0.3f, 0.33f, 0.58f}, GRASS{0.3f, 0.4f, 0.36f},
    STONE{0.62f, 0.56f, 0.62f}, LIT{1, 0.84f, 0.5f};
const Vec3 EYE{0, 1.3f, 3.1f};  // from where the haze is measured

// Colours stay as they are; the shapes' light is in them.
const Shader* GlowShader() {
    Shader shader;
    shader.m_Name = "TownGlow";
    shader.m_Blend = eBlend::ADD;
    shader.m_Fragment = R"(vec4 Shade() {
        float far = length(uv - 0.5) * 2.0, core = clamp(1.0 - far, 0.0, 1.0);
        float flicker = 0.85 + 0.15 * sin(_Time * (1.5 + uv2.x * 2.0) + uv2.x * 40.0);
        return vec4(color.rgb, color.a * core * core * flicker);
    })";
    return Shader::Add(std::move(shader));
}
const Shader* SeaShader() {
    Shader shader;
    shader.m_Name = "TownSea";
    shader.m_Blend = eBlend::NONE, shader.m_DepthWrite = true, shader.m_RenderQueue = 2000;
    shader.m_Fragment = R"(vec4 Shade() {
        float swell = sin(uv.x * 5.0 + _Time * 0.7) + sin(uv.x * 11.0 - _Time * 0.5);
        float wave = sin(uv.y * 46.0 + swell + _Time * 1.1) * sin(uv.x * 7.0 + uv.y * 19.0 - _Time * 0.8);
        return vec4(color.rgb + vec3(0.55, 0.28, 0.2) * smoothstep(0.55, 1.0, wave) * (1.2 - uv2.y), 1.0);
    })";
    return Shader::Add(std::move(shader));
}
const Shader* SkyShader() {
    Shader shader;
    shader.m_Name = "TownSky";
    shader.m_Blend = eBlend::NONE, shader.m_DepthWrite = false, shader.m_RenderQueue = 1000;
    shader.m_Fragment = R"(vec4 Shade() {
        float cloud = smoothstep(0.5, 0.85, texture(_MainTex, uv).r) * uv2.x;
        return vec4(mix(color.rgb, color.rgb * 0.55 + vec3(0.5, 0.32, 0.34), cloud), 1.0);
    })";
    return Shader::Add(std::move(shader));
}

// Clouds that go on without a seam.
TexturePtr Clouds() {
    constexpr int32_t WIDTH = 256, HEIGHT = 64;
    const auto spot = [](int32_t x, int32_t y, int32_t size) {
        uint32_t h = uint32_t(x % size) * 374761393u + uint32_t(y) * 668265263u + uint32_t(size) * 2246822519u;
        h = (h ^ (h >> 13)) * 1274126177u;
        return float((h ^ (h >> 16)) & 0xffff) / 65535.0f;
    };
    ImageData image{WIDTH, HEIGHT, std::vector<Color32>(size_t(WIDTH) * HEIGHT)};
    for (int32_t y = 0; y < HEIGHT; ++y)
        for (int32_t x = 0; x < WIDTH; ++x) {
            float sum = 0, weight = 0.5f;
            for (int32_t size = 4; size <= 64; size *= 2, weight /= 2) {
                const float u = float(x * size) / WIDTH, v = float(y * size) / HEIGHT;
                const int32_t i = int32_t(u), j = int32_t(v);
                const auto ease = [](float t) { return t * t * (3 - 2 * t); };
                const float a = ease(u - float(i)), b = ease(v - float(j));
                sum += weight * Lerp(Lerp(spot(i, j, size), spot(i + 1, j, size), a),
                                     Lerp(spot(i, j + 1, size), spot(i + 1, j + 1, size), a), b);
            }
            const auto grey = static_cast<uint8_t>(std::clamp(sum, 0.0f, 1.0f) * 255);
            image.pixels[size_t(y) * WIDTH + size_t(x)] = {grey, grey, grey};
        }
    auto texture = std::make_shared<Texture>(std::move(image), "clouds");
    texture->SetWrap(eTextureWrap::REPEAT);
    return texture;
}

// Goes up and down, and to and fro.
class Afloat : public Component {
public:
    float m_Phase = 0;
    void Awake() override { m_Place = Owner()->LocalPosition(); }
    void Update() override {
        const auto time = static_cast<float>(std::fmod(Clock::GameSeconds(), 3600.0)) + m_Phase;
        Owner()->SetLocalPosition(m_Place + Vec3(0.05f * std::sin(time * 0.21f), 0.006f * std::sin(time * 1.3f)));
        Owner()->SetLocalEuler({0, 0, 2.5f * std::sin(time * 0.9f)});
    }

private:
    Vec3 m_Place;
};

// Reads what stands in the town, and builds it of plain shapes. In the file x counts to the right as the player sees
// it; he looks along -z, so it is turned round here.
class TownMaker {
public:
    void Read(const std::string& text) {
        if (!s_Town) m_Solid->m_Vertices.reserve(UINT16_MAX);  // growing took longer than building
        int32_t line = 0;
        for (auto& source : Split(text, '\n')) {
            ++line;
            auto words = Split(Trim(source.substr(0, source.find('#'))), ' ');
            std::erase(words, "");
            if (words.empty()) continue;
            auto command = COMMANDS.find(words[0]);
            m_Name = words.size() > 1 && !ParseFloat(words[1]) ? words[1] : "";
            m_Numbers.clear();
            for (size_t i = m_Name.empty() ? 1 : 2; i < words.size(); ++i) m_Numbers.push_back(ParseFloat(words[i], 0));
            if (command == COMMANDS.end() || m_Numbers.size() < command->second.numbers) {
                LogError("HomeStage.town:" + ToText(line) + ": nobody can build this");
                continue;
            }
            (this->*command->second.build)();
        }
    }

    void Finish() {
        s_Town = m_Solid;
        AddPart("Town", m_Solid, "Solid");
        AddPart("Lights", m_Glow, GlowShader()->m_Name);
        const auto& home = m_Places.m_CameraDataList.at(0);
        auto* camera = SceneObject::Create("StageCamera")->Add<Camera>([&](Camera& one) {
            one.m_CullingMask = 1;
            one.m_FieldOfView = home.m_FieldOfView;
            one.m_Near = 0.05f, one.m_Far = 60;
        });
        camera->Owner()->SetPosition(home.m_CameraPosition);
        camera->Owner()->SetLocalEuler(home.m_CameraRotation);
    }

private:
    struct Command {
        void (TownMaker::*build)();
        size_t numbers;
    };
    static const std::map<std::string, Command> COMMANDS;
    float N(size_t index) const { return m_Numbers[index]; }
    float Or(size_t index, float other) const { return index < m_Numbers.size() ? m_Numbers[index] : other; }
    float Random(float least, float most) {
        m_Seed = m_Seed * 1664525u + 1013904223u;
        return least + (most - least) * float(m_Seed >> 8) / 16777216.0f;
    }

    // --- Shapes

    static SceneObject* AddPart(const char* name, const MeshPtr& mesh, const std::string& shader) {
        auto* object = SceneObject::Create(name);
        object->Add<MeshRenderer>([&](MeshRenderer& part) {
            part.m_Mesh = mesh;
            part.m_SharedMaterials = {std::make_shared<Material>(shader)};
        });
        return object;
    }
    Color Lit(const Color& base, Vec3 normal, Vec3 at) const {
        const float up = std::max(normal.y, 0.0f), sun = std::max(Dot(normal, Vec3(-0.75f, 0.25f, -0.6f)), 0.0f);
        const Color light{0.44f + 0.3f * up + 0.75f * sun, 0.37f + 0.24f * up + 0.4f * sun,
                          0.6f + 0.2f * up + 0.2f * sun};
        const float haze = std::clamp(((at - EYE).Length() - 3) / 6, 0.0f, 0.8f);
        return Lerp(base * light, HAZE, haze);
    }
    // Corners in turn; the colour follows from where it faces.
    void Face(Vec3 a, Vec3 b, Vec3 c, Vec3 d, const Color& color, bool shine = false) {
        if (m_Solid == s_Town) return;
        Vec3 normal = Cross(b - a, d - a);
        const float length = normal.Length();
        if (length < 1e-9f) normal = Cross(c - b, d - b);
        normal = normal / std::max(normal.Length(), 1e-9f);
        if (Dot(normal, EYE - a) < 0) normal = -normal;
        Mesh& mesh = *m_Solid;
        const auto first = static_cast<uint16_t>(mesh.m_Vertices.size());
        if (mesh.m_Vertices.size() > 65500) return;
        for (Vec3 at : {a, b, c, d}) {
            const Color seen = shine ? Lerp(color, HAZE, std::clamp((at - EYE).Length() / 15 - 0.25f, 0.0f, 0.25f))
                                     : Lit(color, normal, at);
            mesh.m_Vertices.push_back({m_Shift + Vec3(-at.x, at.y, at.z), seen, {}, {}});
        }
        for (int i : {0, 1, 2, 0, 2, 3}) mesh.m_Indices.push_back(static_cast<uint16_t>(first + i));
    }
    void Box(Vec3 from, Vec3 to, const Color& color) {
        const Vec3 a = from, b = to;
        Face({a.x, a.y, b.z}, {b.x, a.y, b.z}, {b.x, b.y, b.z}, {a.x, b.y, b.z}, color);
        Face({a.x, a.y, a.z}, {a.x, a.y, b.z}, {a.x, b.y, b.z}, {a.x, b.y, a.z}, color);
        Face({b.x, a.y, a.z}, {b.x, a.y, b.z}, {b.x, b.y, b.z}, {b.x, b.y, a.z}, color);
        Face({a.x, b.y, a.z}, {b.x, b.y, a.z}, {b.x, b.y, b.z}, {a.x, b.y, b.z}, color);
    }
    // A roof whose eaves turn up a little: four sides that rise to a ridge.
    void Roof(Vec3 middle, float width, float depth, float height, float ridge, const Color& color) {
        const auto ring = [&](float part, float up) {
            const float w = Lerp(width, ridge, part) / 2, d = Lerp(depth, 0, part) / 2, y = middle.y + up;
            return std::array<Vec3, 4>{Vec3(middle.x - w, y, middle.z + d), Vec3(middle.x + w, y, middle.z + d),
                                       Vec3(middle.x + w, y, middle.z - d), Vec3(middle.x - w, y, middle.z - d)};
        };
        const std::array<Vec3, 4> rings[] = {ring(0, 0), ring(0.45f, height * 0.32f), ring(1, height)};
        for (int level = 0; level < 2; ++level)
            for (size_t i = 0; i < 4; ++i)
                Face(rings[level][i], rings[level][(i + 1) % 4], rings[level + 1][(i + 1) % 4], rings[level + 1][i],
                     color);
        const float w = width / 2, d = depth / 2;  // the edge that the evening catches
        Box({middle.x - w, middle.y - height * 0.06f, middle.z + d - 0.004f}, {middle.x + w, middle.y, middle.z + d},
            STONE);
        if (ridge > 0)
            Box({middle.x - ridge / 2 - 0.01f, middle.y + height - 0.004f, middle.z - 0.006f},
                {middle.x + ridge / 2 + 0.01f, middle.y + height + 0.01f, middle.z + 0.006f}, NIGHT);
    }
    void Glow(Vec3 at, float size, const Color& color) {
        Mesh& mesh = *m_Glow;
        const auto first = static_cast<uint16_t>(mesh.m_Vertices.size());
        const float phase = Random(0, 1);
        for (Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)})
            mesh.m_Vertices.push_back({Vec3(-at.x + (0.5f - corner.x) * size, at.y + (corner.y - 0.5f) * size, at.z),
                                       color,
                                       corner,
                                       {phase, 0}});
        for (int i : {0, 1, 2, 0, 2, 3}) mesh.m_Indices.push_back(static_cast<uint16_t>(first + i));
    }
    void Windows(float left, float right, float bottom, float top, float z, float chance) {
        constexpr float STEP = 0.042f, WIDE = 0.024f, HIGH = 0.028f;
        const int32_t columns = std::max(ToInt((right - left - 0.01f) / STEP), 1),
                      rows = ToInt((top - bottom) / 0.052f);
        const float start = (left + right - float(columns) * STEP) / 2 + (STEP - WIDE) / 2;
        for (int32_t row = 0; row < rows; ++row)
            for (int32_t i = 0; i < columns; ++i) {
                const float x = start + float(i) * STEP, y = bottom + 0.016f + float(row) * 0.052f;
                const bool lit = Random(0, 1) < chance;
                const Color color = lit ? Lerp(LIT, Color{1, 0.62f, 0.35f}, Random(0, 1)) : NIGHT;
                Face({x, y, z}, {x + WIDE, y, z}, {x + WIDE, y + HIGH, z}, {x, y + HIGH, z}, color, lit);
                if (lit && Random(0, 1) < 0.3f)
                    Glow({x + WIDE / 2, y + HIGH / 2, z + 0.01f}, 0.11f, {1, 0.55f, 0.25f, 0.35f});
            }
    }

    // The ground rises from the quay to the hills.
    float Ground(float z) const {
        for (size_t i = 1; i < m_Slope.size(); ++i)
            if (z >= m_Slope[i].x)
                return Lerp(m_Slope[i].y, m_Slope[i - 1].y, (z - m_Slope[i].x) / (m_Slope[i - 1].x - m_Slope[i].x));
        return m_Slope.empty() ? 0 : m_Slope.back().y;
    }
    Vec3 Place(size_t at = 0) const { return {N(at), Ground(N(at + 1)), N(at + 1)}; }

    // --- What a line builds

    void Sky() {  // heights and colours from the horizon up
        constexpr float FAR = 20, WIDE = 34;
        static const struct {
            float y;
            Color color;
            float clouds;
        } BANDS[] = {{-4, {0.98f, 0.72f, 0.5f}, 0},       {1.2f, {1, 0.74f, 0.5f}, 0},
                     {2.6f, {0.93f, 0.5f, 0.42f}, 0.35f}, {5, {0.7f, 0.33f, 0.45f}, 0.8f},
                     {8.5f, {0.36f, 0.24f, 0.5f}, 0.8f},  {16, {0.12f, 0.11f, 0.3f}, 0.2f}};
        auto mesh = std::make_shared<Mesh>();
        constexpr int32_t COLUMNS = 8;
        for (auto& band : BANDS)
            for (int32_t i = 0; i <= COLUMNS; ++i) {
                const float u = float(i) / COLUMNS;
                mesh->m_Vertices.push_back(
                    {{WIDE * (u - 0.5f) * 2, band.y, -FAR}, band.color, {u * 1.5f, band.y / 12}, {band.clouds, 0}});
            }
        for (int32_t row = 0; row + 1 < static_cast<int32_t>(std::size(BANDS)); ++row)
            for (int32_t i = 0; i < COLUMNS; ++i) {
                const int32_t at = row * (COLUMNS + 1) + i, above = at + COLUMNS + 1;
                for (int32_t corner : {at, at + 1, above + 1, at, above + 1, above})
                    mesh->m_Indices.push_back(static_cast<uint16_t>(corner));
            }
        auto* sky = AddPart("Sky", mesh, SkyShader()->m_Name);
        sky->Get<MeshRenderer>()->m_SharedMaterials[0]->SetMainTexture(Clouds());
        sky->Add<HomeSkyScroll>([&](HomeSkyScroll& scroll) { scroll.scrollSpeedU = N(0); });
        for (int32_t i = 0; i < 60; ++i) {
            const float x = Random(-14, 14), y = Random(4.5f, 11), size = Random(0.05f, 0.13f);
            Glow({x, y, -FAR + 0.3f}, size, Color{1, 0.95f, 0.85f, Random(0.4f, 1)});
        }
    }
    void Sun() {  // x, height, size
        Glow({N(0), N(1), -19}, N(2) * 7, {1, 0.5f, 0.3f, 0.55f});
        Glow({N(0), N(1), -18.9f}, N(2) * 2.6f, {1, 0.8f, 0.5f, 0.8f});
        for (int32_t i = 0; i < 2; ++i) Glow({N(0), N(1), -18.8f}, N(2) * 1.4f, {1, 0.9f, 0.7f, 1});
    }
    void Slope() { m_Slope.push_back({N(0), N(1)}); }  // z, height; from the front to the back
    void Land() {
        constexpr float WIDE = 9, STEP = 0.5f;
        for (size_t i = 1; i < m_Slope.size(); ++i)
            for (float x = -WIDE; x < WIDE; x += STEP) {
                const Vec2 near = m_Slope[i - 1], far = m_Slope[i];
                const Color color = Lerp(i == 1 ? STONE : GRASS, STONE, i == 1 ? 0.f : Random(0, 0.35f));
                Face({x, near.y, near.x}, {x + STEP, near.y, near.x}, {x + STEP, far.y, far.x}, {x, far.y, far.x},
                     color);
            }
        const Vec2 quay = m_Slope.front();
        Box({-WIDE, -0.2f, quay.x - 0.05f}, {WIDE, quay.y, quay.x}, STONE);
    }
    void Sea() {  // z of the shore
        auto mesh = std::make_shared<Mesh>();
        for (Vec2 at : {Vec2(-9, 4), Vec2(9, 4), Vec2(9, N(0)), Vec2(-9, N(0))}) {
            const float part = (4 - at.y) / (4 - N(0));
            mesh->m_Vertices.push_back({{-at.x, 0, at.y},
                                        Lerp(Color{0.16f, 0.13f, 0.34f}, Color{0.62f, 0.32f, 0.44f}, part),
                                        at,
                                        {0, 1 - part}});
        }
        mesh->m_Indices = {0, 1, 2, 0, 2, 3};
        AddPart("Sea", mesh, SeaShader()->m_Name);
    }
    void Hill() {  // x, z, width, height, how far it seems
        const Vec3 at = Place();
        const float width = N(2), height = N(3);
        constexpr int32_t STEPS = 14;
        const Color color = Lerp(Color{0.3f, 0.22f, 0.42f}, Color{0.75f, 0.38f, 0.47f}, Or(4, 0));
        float before = 0;
        for (int32_t i = 1; i <= STEPS; ++i) {
            const float t = float(i) / STEPS, rise = std::sin(t * 3.14159f);
            const float now = height * rise * (0.85f + 0.15f * std::sin(t * 19 + at.x));
            const float left = at.x + width * (t - 0.5f - 1.0f / STEPS), right = at.x + width * (t - 0.5f);
            Face({left, at.y - 0.3f, at.z}, {right, at.y - 0.3f, at.z}, {right, at.y + now, at.z - 0.4f},
                 {left, at.y + before, at.z - 0.4f}, color, true);
            before = now;
        }
    }
    void House(float x, float z, float width, float depth, float height, float chance) {
        const float y = Ground(z), left = x - width / 2, right = x + width / 2, front = z + depth / 2;
        const Color wall = Lerp(PLASTER, WOOD, Random(0, 1) < 0.35f ? 0.8f : Random(0, 0.25f));
        Box({left, y - 0.1f, z - depth / 2}, {right, y + height, front}, wall);
        Box({left, y, front}, {right, y + 0.018f, front + 0.002f}, WOOD);
        Windows(left, right, y + 0.02f, y + height, front + 0.003f, chance);
        const Color tiles = Lerp(TILES, Random(0, 1) < 0.25f ? Color{0.62f, 0.3f, 0.3f} : NIGHT, Random(0.1f, 0.5f));
        Roof({x, y + height, z}, width + 0.05f, depth + 0.06f, 0.07f + height * 0.12f, width * 0.6f, tiles);
    }
    void Houses() {  // from x to x, z, height, and the part of lit windows
        const float chance = Or(4, 0.6f);
        for (float x = N(0); x < N(1);) {
            const float width = Random(0.13f, 0.26f), height = N(3) * Random(0.7f, 1.35f);
            if (x + width > N(1)) break;
            House(x + width / 2, N(2) + Random(-0.03f, 0.03f), width, Random(0.16f, 0.2f), height, chance);
            x += width + Random(0.02f, 0.06f);
        }
    }
    void Hall() { House(N(0), N(1), N(2), N(3), N(4), 0.95f); }  // x, z, width, depth, height
    void Pagoda() {                                              // x, z, size, floors
        const Vec3 at = Place();
        float y = at.y, size = N(2);
        Box({at.x - size * 0.8f, y - 0.1f, at.z - size * 0.6f},
            {at.x + size * 0.8f, y + size * 0.1f, at.z + size * 0.6f}, STONE);
        y += size * 0.1f;
        const auto floors = static_cast<int32_t>(N(3));
        for (int32_t i = 0; i < floors; ++i) {
            const float body = size * 0.36f, high = size * 0.34f;
            Box({at.x - body, y, at.z - body}, {at.x + body, y + high, at.z + body}, RED);
            Windows(at.x - body * 0.9f, at.x + body * 0.9f, y - 0.006f, y + high, at.z + body + 0.002f, 1);
            Glow({at.x, y + high / 2, at.z + body + 0.02f}, size * 1.1f, {1, 0.5f, 0.2f, 0.28f});
            y += high;
            Roof({at.x, y, at.z}, size * 1.25f, size * 1.25f, size * 0.24f, i + 1 == floors ? 0 : size * 0.5f,
                 Lerp(TILES, NIGHT, 0.35f));
            y += size * 0.14f, size *= 0.86f;
        }
        Box({at.x - 0.006f, y, at.z - 0.006f}, {at.x + 0.006f, y + size * 0.7f, at.z + 0.006f}, LIT);
    }
    void Gate() {  // x, z, size: the red gate before a shrine
        const Vec3 at = Place();
        const float size = N(2), post = size * 0.05f;
        const auto beam = [&](float low, float high, float wide, const Color& color) {
            Box({at.x - size * wide, at.y + size * low, at.z - post},
                {at.x + size * wide, at.y + size * high, at.z + post}, color);
        };
        for (float side : {-0.36f, 0.36f})
            Box({at.x + size * side - post, at.y - 0.05f, at.z - post},
                {at.x + size * side + post, at.y + size * 0.82f, at.z + post}, RED);
        beam(0.58f, 0.66f, 0.44f, RED), beam(0.82f, 0.9f, 0.54f, RED), beam(0.9f, 0.96f, 0.58f, NIGHT);
    }
    void Tree() {  // x, z, size, how red
        const Vec3 at = Place();
        const float size = N(2);
        Box({at.x - size * 0.06f, at.y - 0.05f, at.z - 0.005f},
            {at.x + size * 0.06f, at.y + size * 0.5f, at.z + 0.005f}, WOOD);
        const Color leaves = Lerp(Color{0.33f, 0.47f, 0.42f}, Color{0.98f, 0.6f, 0.66f}, Or(3, 0));
        for (auto [x, y, r] : {std::tuple{-0.22f, 0.55f, 0.3f}, {0.22f, 0.58f, 0.28f}, {0.0f, 0.78f, 0.34f}}) {
            const Vec3 middle{at.x + size * x, at.y + size * y, at.z + 0.01f * y};
            constexpr int32_t SIDES = 8;
            for (int32_t i = 0; i < SIDES; i += 2) {
                const auto rim = [&](int32_t k) {
                    const float angle = float(k) * 6.28318f / SIDES;
                    return middle + Vec3(std::cos(angle) * size * r, std::sin(angle) * size * r, 0);
                };
                Face(middle + Vec3(0, 0, size * 0.12f), rim(i), rim(i + 1), rim(i + 2),
                     Lerp(leaves, NIGHT, i >= 4 ? 0.35f : 0));
            }
        }
    }
    void Grove() {  // from x to x, z, size, count, how red
        const std::vector<float> line = m_Numbers;
        for (int32_t i = 0; i < static_cast<int32_t>(line[4]); ++i) {
            m_Numbers = {Random(line[0], line[1]), line[2] + Random(-0.12f, 0.12f), line[3] * Random(0.7f, 1.3f),
                         line.size() > 5 ? line[5] : 0};
            Tree();
        }
    }
    void Lantern(Vec3 at, float size) {
        Box({at.x - size * 0.5f, at.y - size * 0.6f, at.z - 0.004f},
            {at.x + size * 0.5f, at.y + size * 0.6f, at.z + 0.004f}, RED);
        Face({at.x - size * 0.4f, at.y - size * 0.5f, at.z + 0.006f},
             {at.x + size * 0.4f, at.y - size * 0.5f, at.z + 0.006f},
             {at.x + size * 0.4f, at.y + size * 0.5f, at.z + 0.006f},
             {at.x - size * 0.4f, at.y + size * 0.5f, at.z + 0.006f}, {1, 0.62f, 0.3f}, true);
        Glow({at.x, at.y, at.z + 0.02f}, size * 7, {1, 0.45f, 0.2f, 0.5f});
    }
    void Lanterns() {  // from x, z to x, z, height, count: a string of them
        const Vec3 from = Place(0), to = Place(2);
        const auto count = static_cast<int32_t>(N(5));
        for (int32_t i = 0; i < count; ++i) {
            const float t = (float(i) + 0.5f) / float(count);
            Lantern(Lerp(from, to, t) + Vec3(0, N(4) - 0.05f * std::sin(t * 3.14159f)), 0.022f);
        }
    }
    void Pier() {  // x, from z to z, width
        const float half = N(3) / 2;
        Box({N(0) - half, 0.02f, N(1)}, {N(0) + half, 0.035f, N(2)}, WOOD);
        for (float z = N(1); z < N(2); z += 0.16f) Lantern({N(0) + half, 0.1f, z}, 0.016f);
    }
    void Boat() {  // x, z, size
        const float size = N(2);
        auto solid = std::exchange(m_Solid, std::make_shared<Mesh>());
        const Vec3 at{N(0), 0.01f, N(1)};
        m_Shift = Vec3(at.x, -at.y, -at.z);
        const float w = size / 2, d = size * 0.16f;
        Face(at + Vec3(-w * 0.75f, 0, d), at + Vec3(w * 0.75f, 0, d), at + Vec3(w, size * 0.17f, d),
             at + Vec3(-w, size * 0.17f, d), WOOD);
        Face(at + Vec3(-w, size * 0.17f, d), at + Vec3(w, size * 0.17f, d), at + Vec3(w * 0.8f, size * 0.17f, -d),
             at + Vec3(-w * 0.8f, size * 0.17f, -d), PLASTER);
        Box(at + Vec3(-w * 0.35f, size * 0.17f, -d * 0.6f), at + Vec3(w * 0.35f, size * 0.38f, d * 0.6f), PLASTER);
        Face(at + Vec3(-w * 0.25f, size * 0.21f, d * 0.62f), at + Vec3(w * 0.25f, size * 0.21f, d * 0.62f),
             at + Vec3(w * 0.25f, size * 0.32f, d * 0.62f), at + Vec3(-w * 0.25f, size * 0.32f, d * 0.62f), LIT, true);
        Roof(at + Vec3(0, size * 0.38f), w, d * 2.2f, size * 0.1f, w * 0.7f, TILES);
        m_Shift = {};
        auto boat = std::exchange(m_Solid, solid);
        auto* object = AddPart("Boat", boat, "Solid");
        object->SetPosition({-at.x, at.y, at.z});
        object->Add<Afloat>([&](Afloat& afloat) { afloat.m_Phase = at.x * 7; });
        Glow(at + Vec3(0, size * 0.26f, d + 0.02f), size * 1.1f, {1, 0.55f, 0.25f, 0.4f});
    }
    void Effect() {  // its template, x, height, z
        if (auto* effect = TemplateStore::Create(m_Name)) effect->SetPosition({-N(0), N(1), N(2)});
    }

    // --- Where icons hang and cameras stand

    void Icon() {
        static const std::map<std::string, Vec3 UiPositionList::*> NAMES{
            {"center", &UiPositionList::m_TownCenterPoint},        {"shop", &UiPositionList::m_ShopIconPosition},
            {"arena", &UiPositionList::m_ArenaIconPosition},       {"salon", &UiPositionList::m_SalonIconPosition},
            {"event2", &UiPositionList::m_ExtQuestPosition},       {"batting", &UiPositionList::m_BattingCagePosition},
            {"event", &UiPositionList::m_EventIconPosition},       {"weekly", &UiPositionList::m_WeeklyQuestPosition},
            {"dispatch", &UiPositionList::m_DispatchIconPosition}, {"high", &UiPositionList::m_HighLevelQuestPosition},
            {"shrine", &UiPositionList::m_ShirnePosition},         {"pvp", &UiPositionList::m_PvpTopPosition}};
        if (auto found = NAMES.find(m_Name); found != NAMES.end()) m_Places.*found->second = {-N(0), N(1), N(2)};
    }
    void View() {
        static const std::map<std::string, std::vector<UiPositionList::sCameraData> UiPositionList::*> NAMES{
            {"home", &UiPositionList::m_CameraDataList},
            {"town", &UiPositionList::m_TownCameraPosition},
            {"quest", &UiPositionList::m_QuestCameraPosition}};
        if (auto found = NAMES.find(m_Name); found != NAMES.end())
            (m_Places.*found->second).push_back({{-N(0), N(1), N(2)}, {N(3), 180 - N(4), 0}, N(5)});
    }
    void Limit() { m_Places.m_CameraAngleLimit = {N(0), N(1), N(2), N(3)}; }
    void Flight() { m_Places.m_TransitCamera = {N(0), N(1), N(2), N(3), N(4), N(5)}; }

    std::string m_Name;
    std::vector<float> m_Numbers;
    std::vector<Vec2> m_Slope;
    Vec3 m_Shift;
    uint32_t m_Seed = 11;
    // Its houses take long to build, and are the same at each visit.
    static inline OfProgram<MeshPtr> s_Town;
    MeshPtr m_Solid = s_Town ? s_Town : std::make_shared<Mesh>(), m_Glow = std::make_shared<Mesh>();
    UiPositionList& m_Places = *SceneObject::Create("UiPositionList")->Add<UiPositionList>();
};

const std::map<std::string, TownMaker::Command> TownMaker::COMMANDS{
    {"sky", {&TownMaker::Sky, 1}},           {"sun", {&TownMaker::Sun, 3}},       {"slope", {&TownMaker::Slope, 2}},
    {"land", {&TownMaker::Land, 0}},         {"sea", {&TownMaker::Sea, 1}},       {"hill", {&TownMaker::Hill, 4}},
    {"houses", {&TownMaker::Houses, 4}},     {"hall", {&TownMaker::Hall, 5}},     {"pagoda", {&TownMaker::Pagoda, 4}},
    {"gate", {&TownMaker::Gate, 3}},         {"tree", {&TownMaker::Tree, 3}},     {"grove", {&TownMaker::Grove, 5}},
    {"lanterns", {&TownMaker::Lanterns, 6}}, {"pier", {&TownMaker::Pier, 4}},     {"boat", {&TownMaker::Boat, 3}},
    {"effect", {&TownMaker::Effect, 3}},     {"icon", {&TownMaker::Icon, 3}},     {"view", {&TownMaker::View, 6}},
    {"limit", {&TownMaker::Limit, 4}},       {"flight", {&TownMaker::Flight, 6}},
};
}  // namespace

void BuildHomeStage() {
    auto text = ReadTextFile(JoinPath(Folders().shipped, "resources/HomeStage.town"));
    if (!text) LogError(text.Error());
    TownMaker maker;
    maker.Read(text.ValueOr(
        "view home 0 1.3 3 0 0 40\nview town 0 1.3 3 0 0 40\nview quest 0 1.3 3 0 0 40\nflight 1 1 1 1 1 1"));
    maker.Finish();
}
