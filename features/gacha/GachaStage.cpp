#include "features/gacha/GachaStage.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/ScenePlayer.h"
#include "game/GameUpdate.h"

namespace {
using Rare = GachaStage::eRareType_;
constexpr float BALL_STEP = 0.15f, BALL_SEC = 0.95f, FIRST_BALL = 0.12f;
const Vec3 DRUM{0, 0.6f, 6};
constexpr int32_t ROW = 7;  // lanterns on each of the two strings
constexpr size_t ONE_ROW = 5;  // so many lie side by side on the board
constexpr float CAMERA_FAR = -17, CAMERA_NEAR = -13.2f;

// How a ball shines: its paper, and whether all colours run over it.
struct Shine {
    Color color;
    float rainbow;
};
const Shine SHINES[] = {{{0.62f, 0.78f, 1}, 0},   {{0.4f, 0.95f, 0.6f}, 0}, {{1, 0.36f, 0.3f}, 0},
                        {{1, 0.8f, 0.3f}, 0},     {{1, 0.9f, 1}, 1},        {{1, 0.97f, 0.86f}, 0.25f},
                        {{1, 0.84f, 0.4f}, 0.3f}, {{1, 0.92f, 1}, 1},       {{1, 0.98f, 0.9f}, 0.35f}};
static_assert(std::size(SHINES) == Rare::NUM);

// What the shaders share: a soft random number, and all colours in turn.
constexpr char COMMON[] = R"(
float Dice(vec2 p) { return fract(sin(dot(p, vec2(41.3, 289.1))) * 45758.5453); }
float Smooth(float x) { float i = floor(x), f = fract(x); f = f * f * (3.0 - 2.0 * f);
    return mix(Dice(vec2(i, 7.0)), Dice(vec2(i + 1.0, 7.0)), f); }
vec3 Rainbow(float t) { return 0.62 + 0.38 * cos(6.2832 * (t + vec3(0.0, 0.33, 0.67))); }
)";
// The town across the harbour, with its lit windows in the water.
constexpr char NIGHT[] = R"(
uniform float _Dark; uniform float _Flash; uniform vec4 _Tint;
const vec3 LIT = vec3(1.0, 0.72, 0.36);
// A row of houses standing on `base`: over what lies behind them.
vec3 Houses(vec3 behind, vec2 p, float base, float size, float seed, vec3 tiles, vec3 wall) {
    float x = p.x / size + seed, i = floor(x), f = fract(x), high = base + size * (0.55 + 0.9 * Dice(vec2(i, seed)));
    float up = (p.y - high) / (size * 0.62), width = 0.56 - 0.3 * pow(clamp(up, 0.0, 1.0), 0.7);
    float roof = step(0.0, up) * step(up, 1.0) * smoothstep(width, width - 0.03, abs(f - 0.5));
    float house = step(base, p.y) * step(p.y, high) * smoothstep(0.43, 0.41, abs(f - 0.5));
    vec2 pane = vec2((f - 0.07) / 0.86 * 4.0, (high - p.y) / size * 3.4);
    float lit = step(0.42, Dice(floor(pane) + i * 7.0 + seed)) * step(abs(fract(pane.x) - 0.5), 0.27) * step(abs(fract(pane.y) - 0.5), 0.24);
    vec3 c = mix(behind, wall + LIT * lit * (0.7 + 0.3 * Dice(floor(pane) + i)), house);
    return mix(c, tiles * (0.8 + 0.45 * up), roof);
}
vec4 Shade() {
    vec2 p = uv * 2.0 - 1.0;
    const float SHORE = -0.5;
    vec3 sky = mix(vec3(0.34, 0.15, 0.3), vec3(0.035, 0.03, 0.12), smoothstep(-0.5, 0.6, p.y));
    vec2 cell = floor(uv * vec2(70.0, 40.0)), in_ = fract(uv * vec2(70.0, 40.0)) - 0.5;
    float star = Dice(cell);
    sky += step(0.95, star) * step(0.0, p.y) * smoothstep(0.2, 0.0, length(in_)) * (0.4 + 0.3 * sin(_Time * 2.0 + star * 90.0)) * 0.9;
    float moon = length((p - vec2(0.5, 0.24)) * vec2(1.95, 1.0));
    sky += vec3(1.0, 0.82, 0.6) * (0.8 * smoothstep(0.105, 0.1, moon) + 0.22 * exp(-moon * 5.0));
    vec3 hills = vec3(0.17, 0.09, 0.23);
    sky = mix(sky, hills, smoothstep(0.004, -0.004, p.y + 0.22 - 0.13 * Smooth(p.x * 3.0 + 4.0) - 0.04 * Smooth(p.x * 9.0)));
    float floor_ = (p.y + 0.32) / 0.105, part = fract(floor_), tower = abs(p.x + 0.47) * 1.95;
    float pagoda = step(0.0, floor_) * step(floor_, 4.0) * smoothstep(0.004, -0.004, tower - (0.085 - 0.012 * floor(floor_)) * (part > 0.45 ? 1.6 - 1.5 * (part - 0.45) : 0.8));
    pagoda = max(pagoda, step(4.0, floor_) * step(floor_, 4.9) * step(tower, 0.006));
    sky = mix(sky, part > 0.45 ? vec3(0.2, 0.14, 0.33) : vec3(0.15, 0.07, 0.16) + LIT * 0.7 * step(tower, 0.035), pagoda);
    sky = Houses(sky, p, SHORE, 0.062, 3.0, vec3(0.2, 0.14, 0.32), vec3(0.14, 0.08, 0.2));
    sky = Houses(sky, p, SHORE, 0.095, 11.4, vec3(0.15, 0.12, 0.31), vec3(0.1, 0.05, 0.14));
    if (p.y < SHORE) {
        float deep = SHORE - p.y, far = p.x + 0.012 * sin(p.y * 150.0 + _Time * 1.7);
        float light = pow(Smooth(far * 26.0), 3.0) * (0.55 + 0.45 * sin(p.y * 230.0 + 6.0 * Smooth(p.x * 9.0) + _Time * 2.3));
        sky = mix(vec3(0.13, 0.07, 0.19), vec3(0.05, 0.03, 0.12), clamp(deep * 3.0, 0.0, 1.0)) + LIT * light * 0.75 * exp(-deep * 6.0);
        sky += vec3(1.0, 0.8, 0.6) * 0.3 * smoothstep(0.09, 0.0, abs(far - 0.5)) * (0.5 + 0.5 * sin(p.y * 190.0 + _Time * 2.0));
    }
    for (int i = 0; i < 6; ++i) {
        float k = float(i), x = fract(Dice(vec2(k, 3.0)) + _Time * 0.002 * (1.0 + mod(k, 3.0))) * 2.4 - 1.2;
        vec2 at = vec2(x, -0.66 + 0.2 * Dice(vec2(k, 5.0)));
        float away = length((p - at) * vec2(1.78, 1.0)), size = 0.05 + 0.06 * Dice(vec2(k, 9.0));
        sky += vec3(1.0, 0.55 + 0.3 * Dice(vec2(k, 2.0)), 0.25) * smoothstep(size, size * 0.7, away) * 0.09;
    }
    float middle = exp(-dot(p * vec2(1.5, 1.0), p * vec2(1.5, 1.0)) * 2.2);
    sky += _Tint.rgb * _Tint.a * middle;
    sky *= (1.0 - 0.88 * _Dark) * (1.0 - 0.35 * dot(p, p) * 0.5);
    return vec4(mix(sky, vec3(1.0), _Flash), 1.0);
})";
// In units of the stage, from the drum's middle.
constexpr char GATE[] = R"(
uniform float _Dark;
float In(float from, float value, float to) { return smoothstep(from - 0.03, from + 0.03, value) * smoothstep(to + 0.03, to - 0.03, value); }
vec4 Shade() {
    vec2 q = (uv - 0.5) * vec2(17.0, 16.0) - vec2(0.0, 1.7);
    float side = abs(q.x), bend = 0.013 * q.x * q.x, post = (side - (5.2 - 0.03 * q.y)) / 0.43;
    vec3 red = vec3(0.72, 0.17, 0.13), gold = vec3(0.96, 0.74, 0.36), c = red;
    float a = In(-1.0, post, 1.0) * step(q.y, 5.2);
    c *= 1.15 - 0.45 * abs(post + 0.35 * sign(q.x));
    c = mix(c, gold, max(In(2.45, q.y, 2.75), In(-5.35, q.y, -5.05)));
    c = mix(c, vec3(0.16, 0.09, 0.15), step(q.y, -7.6));
    float tie = In(3.85, q.y, 4.3) * step(side, 6.4), beam = In(4.95 + bend, q.y, 5.4 + bend) * step(side, 7.3);
    c = mix(c, red * (0.8 + 0.9 * (q.y - 3.85)), tie);
    c = mix(c, red * (0.75 + 0.9 * (q.y - 4.95 - bend)), beam);
    float roof = In(5.4 + bend, q.y, 5.95 + bend) * step(side, 7.9 + 0.5 * (q.y - 5.4 - bend));
    c = mix(c, vec3(0.2, 0.17, 0.38) * (0.8 + 0.9 * (q.y - 5.4 - bend)) + 0.06 * step(0.5, fract(q.x * 2.2)), roof);
    c = mix(c, gold, In(5.36 + bend, q.y, 5.47 + bend) * step(side, 7.9));
    a = max(max(a, tie), max(beam, roof));
    return vec4(c * (1.0 - 0.85 * _Dark), a);
})";
constexpr char DRUM_FACE[] = R"(
uniform float _Charge; uniform float _Dark; uniform vec4 _Tint;
vec4 Shade() {
    vec2 p = uv * 2.0 - 1.0;
    float r = length(p), a = atan(p.y, p.x);
    vec3 skin = mix(vec3(0.98, 0.9, 0.74), vec3(0.74, 0.56, 0.4), smoothstep(0.1, 0.8, r));
    float swirl = sin(3.0 * a + 5.2 * log(max(r, 0.02)) - _Time * 6.0 * _Charge);
    float crest = smoothstep(0.05, 0.2, swirl) * smoothstep(0.6, 0.56, r) * smoothstep(0.1, 0.14, r);
    skin = mix(skin, vec3(0.62, 0.13, 0.12), crest);
    skin = mix(skin, vec3(0.62, 0.13, 0.12), smoothstep(0.02, 0.01, abs(r - 0.66)));
    vec3 rim = mix(vec3(0.75, 0.14, 0.12), vec3(0.32, 0.05, 0.07), smoothstep(-0.7, 0.8, -p.y));
    float stud = length(vec2((fract(a / 6.2832 * 30.0) - 0.5) * 0.19, r - 0.87));
    rim = mix(rim, vec3(1.0, 0.82, 0.42) * (1.1 - stud * 9.0), smoothstep(0.05, 0.04, stud));
    vec3 wood = mix(vec3(0.42, 0.2, 0.14), vec3(0.14, 0.06, 0.08), smoothstep(-0.6, 0.9, -p.y));
    vec3 c = mix(skin, rim, smoothstep(0.775, 0.785, r));
    c = mix(c, wood, smoothstep(0.945, 0.955, r));
    c *= 0.94 + 0.14 * p.y;
    float pulse = 0.6 + 0.4 * sin(_Time * 18.0);
    c += _Tint.rgb * _Charge * (exp(-r * r * 3.5) * (0.7 + 0.5 * pulse) + smoothstep(0.12, 0.0, abs(r - 0.66)) * 0.8 + crest * pulse * 0.5);
    return vec4(c * (1.0 - 0.85 * _Dark), smoothstep(1.0, 0.985, r));
})";
constexpr char PAPER[] = R"(
uniform float _Lit; uniform float _Rainbow;
vec4 Shade() {
    vec2 p = uv * 2.0 - 1.0;
    float body = length(p / vec2(0.8, 0.84));
    float cap = max(abs(p.x) - 0.3, abs(abs(p.y) - 0.86) - 0.08);
    vec3 paper = mix(color.rgb, Rainbow(uv.y * 0.8 + uv.x * 0.3 - _Time * 0.5), _Rainbow);
    float light = exp(-dot(p, p) * 1.3);
    vec3 c = paper * (0.16 + _Lit * (0.4 + 0.75 * light)) + vec3(1.0, 0.95, 0.8) * _Lit * pow(light, 3.0) * 0.55;
    c *= 0.82 + 0.18 * smoothstep(0.08, 0.2, abs(sin((p.y + 0.1 * p.x * p.x) * 15.0)));
    c *= 1.0 - 0.45 * smoothstep(0.6, 1.0, body);
    float inside = smoothstep(1.0, 0.965, body), lid = smoothstep(0.02, 0.0, cap);
    return vec4(mix(c, vec3(0.12, 0.05, 0.06) + 0.3 * _Lit * paper * 0.3, lid), max(inside, lid) * color.a);
})";
constexpr char GLOW[] = R"(
vec4 Shade() {
    float core = clamp(1.0 - length(uv - 0.5) * 2.0, 0.0, 1.0);
    return vec4(color.rgb, color.a * core * core);
})";
constexpr char LIGHTNING[] = R"(
uniform float _Charge; uniform float _Rainbow;
vec4 Shade() {
    vec2 p = uv * 2.0 - 1.0;
    float r = length(p), a = atan(p.y, p.x), sum = 0.0;
    for (int i = 0; i < 7; ++i) {
        float k = float(i), beat = floor(_Time * 13.0 + k * 0.37);
        float at = 6.2832 * Dice(vec2(k, beat)) - 3.1416;
        float bend = (Smooth(r * 9.0 + beat * 5.0 + k * 11.0) - 0.5) * 0.55 + (Smooth(r * 31.0 + beat) - 0.5) * 0.16;
        float off = abs(mod(a - at - bend + 3.1416, 6.2832) - 3.1416) * r;
        float reach = 0.5 + 0.5 * Dice(vec2(beat, k + 3.0));
        sum += (0.006 / (off + 0.004)) * smoothstep(reach, reach * 0.75, r) * smoothstep(0.3, 0.42, r) * step(0.35, Dice(vec2(k * 3.0, beat)));
    }
    vec3 tint = mix(color.rgb, Rainbow(a * 0.16 + _Time), _Rainbow);
    return vec4(mix(tint, vec3(1.0), clamp(sum - 0.8, 0.0, 1.0)), clamp(sum, 0.0, 1.0) * _Charge);
})";
constexpr char RAYS[] = R"(
float Round(float x, float n) { float i = floor(x), f = fract(x); f = f * f * (3.0 - 2.0 * f);
    return mix(Dice(vec2(mod(i, n), 7.0)), Dice(vec2(mod(i + 1.0, n), 7.0)), f); }
uniform float _Charge; uniform float _Rainbow;
vec4 Shade() {
    vec2 p = uv * 2.0 - 1.0;
    float r = length(p), a = atan(p.y, p.x) / 6.2832;
    float ray = Round(a * 46.0 + _Time * 0.9, 46.0) * Round(a * 23.0 - _Time * 1.3, 23.0);
    vec3 tint = mix(color.rgb, Rainbow(a * 2.0 + _Time * 0.3), _Rainbow);
    return vec4(tint, clamp(ray * 2.2, 0.0, 1.0) * smoothstep(1.0, 0.1, r) * _Charge);
})";

void AddShaders() {
    const auto add = [](const char* name, const char* body, eBlend blend, int32_t queue) {
        Shader shader;
        shader.m_Name = name, shader.m_Blend = blend, shader.m_RenderQueue = queue, shader.m_DepthTest = false;
        shader.m_Fragment = std::string(COMMON) + body;
        Shader::Add(std::move(shader));
    };
    add("GachaNight", NIGHT, eBlend::NONE, 1000);
    add("GachaRays", RAYS, eBlend::ADD, 2900);
    add("GachaGate", GATE, eBlend::ALPHA, 2950);
    add("GachaDrum", DRUM_FACE, eBlend::ALPHA, 3000);
    add("GachaLightning", LIGHTNING, eBlend::ADD, 3010);
    add("GachaPaper", PAPER, eBlend::ALPHA, 3020);
    add("GachaGlow", GLOW, eBlend::ADD, 3030);
}
MaterialPtr MaterialOf(SceneObject* object) { return object->Get<MeshRenderer>()->m_SharedMaterials[0]; }
float Toward(float value, float to, float step) {
    return value < to ? std::min(value + step, to) : std::max(value - step, to);
}
}  // namespace

Color GachaStage::ColorOf(int32_t effectColor) {
    static const Color COLORS[] = {
        {1, 0.28f, 0.2f}, {0.3f, 1, 0.5f}, {0.35f, 0.6f, 1}, {1, 0.62f, 0.9f}, {1, 0.93f, 0.7f}};
    return effectColor < 0 ? Color{1, 0.75f, 0.4f} : COLORS[effectColor];
}

// --- What stands there

void GachaStage::Build() { SceneObject::Create(GACHA_PERFORMANCE_3D_SCENE_ROOT_NAME)->Add<GachaStage>(); }

SceneObject* GachaStage::Quad(const char* name, SceneObject* parent, const char* shader, Vec3 at, float width,
                              float height, const Color& color) {
    auto* object = SceneObject::Create(name, parent);
    object->SetLocalPosition(at);
    object->Add<MeshRenderer>([&](MeshRenderer& one) {
        one.m_Mesh = std::make_shared<Mesh>();
        one.m_Mesh->AddQuad({-width / 2, -height / 2, width, height});
        one.m_SharedMaterials = {std::make_shared<Material>(shader)};
        one.m_SharedMaterials[0]->SetColor(color);
        for (const char* value : {"_Rainbow", "_Lit", "_Charge", "_Dark", "_Flash"})
            one.m_SharedMaterials[0]->SetFloat(value, 0);  // what is not set keeps another one's value
    });
    return object;
}

void GachaStage::Awake() {
    constexpr float PERFORMANCE_3D_POS_X = -100;
    AddShaders();
    Owner()->SetLocalPosition({PERFORMANCE_3D_POS_X, 0, 0});
    auto* camera = SceneObject::Create("GachaCamera", Owner());
    camera->SetLocalPosition({0, 0, CAMERA_FAR});
    m_Camera = camera->Add<Camera>([](Camera& one) { one.m_CullingMask = 1, one.m_FieldOfView = 42, one.m_Far = 80; });
    m_Night = MaterialOf(Quad("Night", Owner(), "GachaNight", {0, 0, 30}, 90, 46, {}));

    m_Machine = SceneObject::Create("Machine", Owner());
    m_Rays = MaterialOf(Quad("Rays", m_Machine, "GachaRays", DRUM + Vec3(0, 0, 1), 34, 34, {}));
    m_Gate = MaterialOf(Quad("Gate", m_Machine, "GachaGate", DRUM + Vec3(0, -1.7f, 0.5f), 17, 16, {}));
    for (float side : {-1.0f, 1.0f})
        Cord(m_Machine, DRUM + Vec3(side * 2.2f, 4.0f, 0.3f), DRUM + Vec3(side * 2.7f, 2.2f, 0.3f), 0.16f);
    m_Drum = MaterialOf(Quad("Drum", m_Machine, "GachaDrum", DRUM, 7.6f, 7.6f, {}));
    m_Lightning = MaterialOf(Quad("Lightning", m_Machine, "GachaLightning", DRUM - Vec3(0, 0, 0.2f), 17, 17, {}));

    const auto top = [](const Lantern& one) { return one.place + Vec3(0, 0.87f * one.size / 1.5f, 0.2f); };
    for (int32_t i = 0; i < ROW; ++i) {  // two strings of lanterns, from the middle outwards
        const auto step = static_cast<float>(i);
        const float near = 20 / (20 - step * 0.45f);
        for (float side : {-1.0f, 1.0f})
            HangLantern({side * (1.2f + step * 2.1f) * near, (5.2f - 0.11f * step * (7 - step) + 0.1f * step) * near, 3},
                        1.5f * near, i);
        const size_t made = m_Lanterns.size();
        if (made == 2) Cord(Owner(), top(m_Lanterns[0]), top(m_Lanterns[1]), 0.07f);
        for (size_t k = made - 2; made > 2 && k < made; ++k)
            Cord(Owner(), top(m_Lanterns[k - 2]), top(m_Lanterns[k]), 0.07f);
    }
    // From the one below, the second row of the lanterns on the board hangs.
    m_SecondCord = SceneObject::Create("SecondCord", Owner());
    constexpr float CORD_STEP = 2.5f;
    for (float x = -7 * CORD_STEP; x < 7 * CORD_STEP; x += CORD_STEP) {
        const auto at = [](float where) { return Vec3{where, 1.5f + 0.0045f * where * where, 3}; };
        Cord(m_SecondCord, at(x), at(x + CORD_STEP), 0.07f);
    }
    m_SecondCord->SetActive(false);
    for (int32_t i = 0; i < 3; ++i)
        for (float side : {-1.0f, 1.0f})
            HangLantern({side * 8.4f, 1.6f - static_cast<float>(i) * 2.3f, 4.5f}, 1.9f, ROW + i);
}

void GachaStage::Cord(SceneObject* parent, Vec3 from, Vec3 to, float width) {
    const Vec3 way = to - from;
    const float length = std::hypot(way.x, way.y);
    Quad("Cord", parent, "Plain", (from + to) * 0.5f, length, width, {0.72f, 0.5f, 0.26f})
        ->SetLocalTurn(std::atan2(way.y, way.x) * 57.29578f);
}
void GachaStage::HangLantern(Vec3 at, float size, int32_t index) {
    auto* object = SceneObject::Create("Lantern", Owner());
    object->SetLocalPosition(at);
    const Color color = index % 2 ? Color{1, 0.5f, 0.22f} : Color{1, 0.72f, 0.36f};
    auto* glow = Quad("Glow", object, "GachaGlow", {0, 0, 0.1f}, size * 3.4f, size * 3.4f, color);
    auto* paper = Quad("Paper", object, "GachaPaper", {}, size, size * 1.25f, color);
    m_Lanterns.push_back({object, MaterialOf(paper), MaterialOf(glow), at, size, static_cast<float>(index)});
}

// --- What the performance asks for

void GachaStage::SetBalls(const std::vector<eRareType>& looks) {
    for (auto& ball : std::exchange(m_Balls, {}))
        if (ball.object) ball.object->Destroy();
    for (auto look : looks) {
        const Shine& shine = SHINES[look];
        auto* object = SceneObject::Create("gacha_ball", Owner());
        auto glow = MaterialOf(Quad("Glow", object, "GachaGlow", {0, 0, 0.1f}, look >= Rare::SSR ? 7.5f : 5,
                                    look >= Rare::SSR ? 7.5f : 5, shine.color));
        auto paper = MaterialOf(Quad("Paper", object, "GachaPaper", {}, 2, 2.4f, shine.color));
        paper->SetFloat("_Lit", 1);
        paper->SetFloat("_Rainbow", shine.rainbow);
        object->SetActive(false);
        m_Balls.push_back({object});
    }
}
void GachaStage::Enter() { m_EnterSec = 0; }
void GachaStage::Charge(eEffectColor color) {
    m_IsCharging = true;
    m_Color = ColorOf(color);
    const float rainbow = color == eEffectColor::RAINBOW ? 1.0f : 0.0f;
    for (auto* material : {&m_Lightning, &m_Rays}) {
        (*material)->SetColor(m_Color);
        (*material)->SetFloat("_Rainbow", rainbow);
    }
    Shake(0.12f, 0.4f);
}
void GachaStage::Silence() { m_IsSilent = true; }
void GachaStage::Fire() {
    m_IsSilent = false;
    m_FireSec = 0, m_Flash = 0.85f;
    Shake(0.45f, FIRST_BALL + BALL_STEP * static_cast<float>(m_Balls.size()) + 0.7f);
}
bool GachaStage::IsOver() const {
    return m_FireSec >= FIRST_BALL + BALL_SEC + BALL_STEP * (static_cast<float>(m_Balls.size()) - 1);
}
void GachaStage::ShowBoard() {
    m_IsBoard = true;
    m_SecondCord->SetActive(m_Balls.size() > ONE_ROW);
    m_IsCharging = m_IsSilent = m_Held = false;
    m_ShakeSec = 0;
    for (auto& ball : m_Balls)
        if (ball.object) ball.object->SetActive(false);
}

// --- Every frame

void GachaStage::Update() {
    const float sec = m_Held ? 0 : GameUpdate::GetFrameSec();
    m_Sec += sec;
    if (m_EnterSec >= 0) m_EnterSec += sec;
    if (m_FireSec >= 0) m_FireSec += sec;
    m_Charged = Toward(m_Charged, m_IsCharging ? 1.0f : 0.0f, sec * (m_IsCharging ? 1.6f : 4));
    m_Dark = Toward(m_Dark, m_IsSilent ? 1.0f : m_IsBoard ? 0.35f : 0.0f, sec * 7);
    m_Flash = Toward(m_Flash, 0, sec * 2.4f);
    m_Board = Toward(m_Board, m_IsBoard ? 1.0f : 0.0f, sec * 2.5f);

    Color tint = m_Color;
    tint.a = 0.4f * m_Charged;
    m_Night->SetColor("_Tint", tint);
    m_Night->SetFloat("_Dark", m_Dark);
    m_Night->SetFloat("_Flash", m_Flash);
    const float loud = m_IsSilent ? 0 : m_Charged;
    m_Drum->SetColor("_Tint", m_Color);
    m_Drum->SetFloat("_Charge", loud);
    m_Drum->SetFloat("_Dark", m_Dark);
    m_Gate->SetFloat("_Dark", m_Dark);
    m_Lightning->SetFloat("_Charge", loud);
    m_Rays->SetFloat("_Charge", loud * (m_FireSec >= 0 ? 1 : 0.45f));

    // It rolls in from the dark, and sinks away under the cards.
    const float in = std::clamp(m_EnterSec / 0.9f, 0.0f, 1.0f), away = 1 - (1 - in) * (1 - in);
    m_Machine->SetLocalPosition({0, -15 * m_Board * m_Board, 22 * (1 - away)});
    m_Machine->SetActive(m_Board < 1 && m_EnterSec >= 0);
    LightLanterns();
    MoveCamera(GameUpdate::GetFrameSec());
    MoveBalls();
}

void GachaStage::LightLanterns() {
    for (auto& lantern : m_Lanterns) {
        const bool column = lantern.phase >= ROW;  // in the way of the cards
        lantern.object->SetActive(!column || m_Board < 1);
        const float lit = (1 - (column ? 1 : 0.7f) * m_Board) *
                          std::clamp((m_EnterSec - 0.35f - 0.09f * lantern.phase) * 6, 0.0f, 1.0f) *
                          (1 - 0.95f * (m_IsSilent ? 1.0f : 0.0f)) *
                          (0.92f + 0.08f * std::sin(m_Sec * 3 + lantern.phase * 2.4f));
        lantern.paper->SetFloat("_Lit", lit);
        Color glow = lantern.glow->Color();
        glow.a = 0.42f * lit;
        lantern.glow->SetColor(glow);
        lantern.object->SetLocalTurn(3.5f * std::sin(m_Sec * 1.1f + lantern.phase + lantern.place.x) *
                                     (1 + 2 * m_Charged));
    }
}

void GachaStage::MoveCamera(float sec) {
    m_ShakeSec = std::max(m_ShakeSec - sec, 0.0f);
    const float near = m_Charged * m_Charged, size = m_ShakeSec > 0 ? m_ShakeSize : 0;
    m_Camera->Owner()->SetLocalPosition({size * std::sin(m_ShakeSec * 71), size * std::sin(m_ShakeSec * 89 + 1),
                                         CAMERA_FAR + (CAMERA_NEAR - CAMERA_FAR) * near});
}

// Out of the drum, each another way past the player.
void GachaStage::MoveBalls() {
    constexpr float GOLDEN = 2.39996f;
    if (m_IsBoard || m_FireSec < 0) return;
    for (size_t i = 0; i < m_Balls.size(); ++i) {
        auto& ball = m_Balls[i];
        const float at = (m_FireSec - FIRST_BALL - BALL_STEP * static_cast<float>(i)) / BALL_SEC;
        const bool seen = at >= 0 && at < 1;
        ball.object->SetActive(seen);
        if (!seen) continue;
        if (!std::exchange(ball.sounded, true))
            GameSound::Instance()->PlaySeSys(i == 0 ? eSeSys::GACHA_BALL_SHOOT_1 : eSeSys::GACHA_BALL_SHOOT_10);
        const float way = at * at * (1.6f - 0.6f * at), angle = GOLDEN * static_cast<float>(i) + 0.9f;
        const float wide = 0.4f + 4.6f * std::sqrt(at);
        ball.object->SetLocalPosition({wide * std::cos(angle), DRUM.y * (1 - at) + 0.62f * wide * std::sin(angle),
                                       DRUM.z - 0.5f + (CAMERA_NEAR - 3 - DRUM.z) * way});
        ball.object->SetLocalTurn(at * 300 * (i % 2 ? 1.0f : -1.0f));
    }
}
