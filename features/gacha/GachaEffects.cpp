#include "features/gacha/GachaEffects.h"

#include "engine/base/Number.h"
#include "engine/render/Animator.h"
#include "engine/scene/TemplateStore.h"
#include "features/gacha/GachaStage.h"

namespace {
using Colour = MenuGachaPerformanceTypes::eEffectColor_;

// "_Rate" runs from 0 to 1 over the effect's life.
constexpr char HEAD[] = R"(
uniform float _Rate; uniform float _Rainbow;
float Dice(vec2 p) { return fract(sin(dot(p, vec2(41.3, 289.1))) * 45758.5453); }
float Smooth(float x) { float i = floor(x), f = fract(x); f = f * f * (3.0 - 2.0 * f);
    return mix(Dice(vec2(i, 7.0)), Dice(vec2(i + 1.0, 7.0)), f); }
vec3 Tint(float t) { return mix(color.rgb, 0.62 + 0.38 * cos(6.2832 * (t + vec3(0.0, 0.33, 0.67))), _Rainbow); }
)";
constexpr char WAVE[] = R"(
vec4 Shade() {
    vec2 p = uv * 2.0 - 1.0;
    float r = length(p), at = 1.0 - pow(1.0 - _Rate, 3.0), thin = 0.16 * (1.0 - _Rate) + 0.02;
    float ring = smoothstep(thin, 0.0, abs(r - at * 0.95)), second = smoothstep(thin * 0.5, 0.0, abs(r - at * 0.7)) * 0.6;
    float core = exp(-r * r * 14.0) * (1.0 - _Rate) * 1.4;
    float sum = (ring + second + core) * (1.0 - _Rate * _Rate);
    return vec4(mix(Tint(r - _Rate), vec3(1.0), clamp(core + ring * 0.3, 0.0, 0.9)), clamp(sum, 0.0, 1.0));
})";
// A band of colour with the house's crest; the second one lies across and burns higher.
constexpr char CUTIN[] = R"(
uniform float _Hot;
vec4 Shade() {
    vec2 p = uv * 2.0 - 1.0;
    p.y += p.x * mix(0.0, 0.22, _Hot);
    float open = smoothstep(0.0, 0.1, _Rate) * smoothstep(1.0, 0.9, _Rate), half_ = mix(0.42, 0.62, _Hot) * open;
    float edge = half_ * (1.0 + 0.06 * sin(p.x * 18.0 - _Time * 14.0) + 0.12 * _Hot * (Smooth(p.x * 9.0 - _Time * 9.0) - 0.5));
    float inside = smoothstep(edge, edge - 0.02, abs(p.y)), rim = smoothstep(0.05, 0.0, abs(abs(p.y) - edge)) * step(0.01, open);
    float streak = Smooth(p.x * 2.2 - _Time * 9.0 + floor(p.y * 26.0) * 13.7) * Smooth(p.x * 5.0 - _Time * 16.0 + floor(p.y * 41.0) * 5.1);
    vec3 tint = Tint(p.x * 0.25 + p.y * 0.4 - _Time * 0.4), c = mix(pow(tint, vec3(5.0)) * 0.4, tint, streak * 1.5);
    vec2 q = vec2((p.x - mix(0.28, -0.04, _Rate)) * 3.1, p.y) * mix(1.75, 1.25, _Hot);
    float r = length(q), a = atan(q.y, q.x), turn = _Time * 1.5;
    float crest = smoothstep(0.02, 0.2, sin(3.0 * a + 5.0 * log(max(r, 0.02)) - turn)) * smoothstep(0.58, 0.55, r) * smoothstep(0.08, 0.12, r);
    crest = max(crest, smoothstep(0.035, 0.015, abs(r - 0.66)));
    float halo = exp(-r * r * 2.2);
    c = mix(c, vec3(1.0, 0.97, 0.86), clamp(crest + halo * 0.35, 0.0, 1.0));
    c = mix(c, vec3(1.0), rim);
    return vec4(c, clamp(inside + rim, 0.0, 1.0));
})";
constexpr char CRACK[] = R"(
float Line(vec2 p) {
    float r = length(p), a = atan(p.y, p.x), sum = 0.0;
    for (int i = 0; i < 11; ++i) {
        float k = float(i), at = (k + 0.7 * Dice(vec2(k, 1.0))) * 0.5712 - 3.1416, reach = 0.45 + 0.55 * Dice(vec2(k, 4.0));
        float bend = (Dice(vec2(floor(r * 7.0 + k), k)) - 0.5) * 0.14, off = abs(mod(a - at - bend + 3.1416, 6.2832) - 3.1416) * r;
        sum = max(sum, smoothstep(0.012, 0.002, off) * smoothstep(reach, reach * 0.7, r));
        float web = abs(r - (0.14 + 0.17 * floor(mod(k, 4.0)) + 0.05 * sin(a * 3.0 + k)));
        sum = max(sum, smoothstep(0.006, 0.001, web) * 0.6 * step(0.45, Dice(vec2(floor(a * 3.0), k))));
    }
    return sum;
})";
constexpr char CRACKED[] = R"(
vec4 Shade() {
    vec2 p = uv * 2.0 - 1.0;
    float line = Line(p), shadow = Line(p - vec2(0.012, -0.012));
    float white = exp(-dot(p, p) * 30.0);
    return vec4(vec3(line + white) * vec3(0.95, 0.98, 1.0), clamp(max(line, shadow * 0.5) + white * 0.6, 0.0, 1.0) * smoothstep(0.0, 0.03, _Rate));
})";
// The picture in pieces that fly apart; what was seen is still on them.
constexpr char SHARDS[] = R"(
vec4 Shade() {
    vec2 p = (uv * 2.0 - 1.0) * vec2(1.8, 1.0), q = p * (2.6 + 1.6 * exp(-dot(p, p) * 2.0)), base = floor(q), cell = base;
    float near = 9.0, next = 9.0;
    for (int i = 0; i < 9; ++i) {
        vec2 c = base + vec2(float(i - i / 3 * 3) - 1.0, float(i / 3) - 1.0);
        float away = length(q - c - 0.1 - 0.8 * vec2(Dice(c), Dice(c + 31.7)));
        next = min(next, max(near, away));
        cell = away < near ? c : cell;
        near = min(near, away);
    }
    float dice = Dice(cell + 5.0), fall = max(_Rate - 0.1 * dice, 0.0) * 1.3, edge = next - near;
    vec2 away = normalize(cell + 0.5) * fall * 0.3 - vec2(0.0, 1.5 * fall * fall);
    vec3 seen = Behind(clamp(screen - away * 0.4, 0.0, 1.0));
    vec3 c = seen * (0.7 + 0.6 * dice) + smoothstep(0.05, 0.0, edge) * vec3(0.8, 0.9, 1.0) + 0.16 * smoothstep(0.22, 0.0, edge) + exp(-_Rate * 11.0);
    return vec4(c, step(fall, 0.25 + 0.75 * dice) * smoothstep(1.0, 0.8, _Rate));
})";

void AddRate() {
    AnimatedValue::Add("rate", {[](SceneObject& object) {
                                    auto* renderer = object.Get<Renderer>();
                                    return renderer ? renderer->FirstMaterial()->GetFloat("_Rate") : 0.0f;
                                },
                                [](SceneObject& object, float value) {
                                    if (auto* renderer = object.Get<Renderer>())
                                        renderer->FirstMaterial()->SetFloat("_Rate", value);
                                }});
}

struct Shape {
    const char* shader;
    float width, height, sec;
    bool stays;  // until it is taken away
    float hot;
};
void AddEffect(int32_t number, const Shape& shape, int32_t colour) {
    TemplateStore::Register("Effect/gacha/ef_" + ToTextPadded(number, 4), [=](SceneObject& root) {
        root.Add<MeshRenderer>([&](MeshRenderer& one) {
            one.m_Mesh = std::make_shared<Mesh>();
            one.m_Mesh->AddQuad({-shape.width / 2, -shape.height / 2, shape.width, shape.height});
            auto material = std::make_shared<Material>(shape.shader);
            material->SetColor(GachaStage::ColorOf(colour));
            material->SetFloat("_Rainbow", colour == Colour::RAINBOW ? 1 : 0);
            material->SetFloat("_Hot", shape.hot);
            one.m_SharedMaterials = {material};
        });
        root.Add<Animator>([&](Animator& animator) {
            AnimationClip clip{.name = "play", .length = shape.sec, .loop = shape.stays};
            clip.tracks.push_back({.target = "", .property = "rate", .keys = {{0, shape.stays ? 1.0f : 0.0f}, {shape.sec, 1}}});
            AnimatorData data;
            data.clips.push_back(std::move(clip));
            data.states.push_back({.name = "play", .clip = "play"});
            animator.m_Data = std::make_shared<AnimatorData>(std::move(data));
        });
    });
}
}  // namespace

void AddGachaEffects() {
    const auto add = [](const char* name, std::string body, eBlend blend) {
        Shader shader;
        shader.m_Name = name, shader.m_Blend = blend, shader.m_DepthTest = false;
        shader.m_Fragment = HEAD + std::move(body);
        Shader::Add(std::move(shader));
    };
    add("GachaWave", WAVE, eBlend::ADD);
    add("GachaCutin", CUTIN, eBlend::ALPHA);
    add("GachaCracked", std::string(CRACK) + CRACKED, eBlend::ALPHA);
    add("GachaShards", SHARDS, eBlend::ALPHA);
    AddRate();
    constexpr float WIDE = 27;  // also a long screen
    static constexpr Shape WAVE_SHAPE{"GachaWave", 25, 25, 0.8f, false, 0}, CUTIN_SHAPE{"GachaCutin", WIDE, 9, 1.6f, false, 0},
        CUTIN_02{"GachaCutin", WIDE, 10, 1.6f, false, 1}, GLASS{"GachaShards", WIDE, 15, 1.1f, false, 0},
        CRACK_SHAPE{"GachaCracked", 9, 9, 1, true, 0};
    for (auto [shape, red, green, blue, rainbow, ur] : {std::tuple{&WAVE_SHAPE, 154, 155, 156, 193, 0},
                                                        {&CUTIN_SHAPE, 148, 149, 150, 191, 194},
                                                        {&CUTIN_02, 151, 152, 153, 192, 195}}) {
        const int32_t numbers[] = {red, green, blue, rainbow, ur};
        for (int32_t colour = 0; colour < Colour::NUM; ++colour)
            if (numbers[colour] > 0) AddEffect(numbers[colour], *shape, colour);
    }
    AddEffect(157, GLASS, Colour::NONE);
    AddEffect(163, CRACK_SHAPE, Colour::NONE);
}
