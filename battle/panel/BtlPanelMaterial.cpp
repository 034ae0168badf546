#include "battle/panel/BtlPanelMaterial.h"

#include "engine/canvas/CanvasImage.h"

namespace {
constexpr char PART[] = R"(
uniform vec4 _TextureUVOffsetScale;
vec4 Part() { return Read(_MainTex, _TextureUVOffsetScale.xy + uv * _TextureUVOffsetScale.zw) * color; }
)";
// A stroke runs from left to right, its rim is rough and it thins out at both ends. All lie in one part of the picture.
constexpr char STROKES[] = R"(
const vec4 PAPER = vec4(0.301, 0.258, 0.449, 0.449);
float Rough(float x) { return fract(sin(floor(x) * 12.9898) * 43758.5453); }
float Noise(float x) { return mix(Rough(x), Rough(x + 1.0), smoothstep(0.0, 1.0, fract(x))); }
float Stroke(float y, float wide, float seed) {
  vec2 place = (uv - PAPER.xy) / PAPER.zw;
  float at = place.y - y - (place.x - 0.5) * 0.22;
  float rim = wide * (1.0 - 0.35 * Noise(place.x * 9.0 + seed) - 0.15 * Noise(place.x * 41.0 + seed));
  float ends = smoothstep(0.0, 0.07, place.x - 0.05 * Noise(place.y * 60.0 + seed))
             * smoothstep(0.0, 0.07, 1.0 - place.x - 0.05 * Noise(place.y * 47.0 + seed));
  return smoothstep(rim, rim - 0.02, abs(at)) * ends;
}
)";
struct Row {
    const char *path, *fragment;
};
constexpr char FADE_EDGE[] = R"(
vec4 Shade() {
  vec4 c = Part();
  vec2 edge = smoothstep(vec2(0.0), vec2(0.06, 0.1), min(uv, 1.0 - uv));
  return vec4(c.rgb, c.a * edge.x * edge.y);
}
)";
// Whole figures reach from the lower to the upper end.
constexpr char FADE_SIDES[] = R"(
vec4 Shade() {
  vec4 c = Part();
  return vec4(c.rgb, c.a * smoothstep(0.0, 0.06, min(uv.x, 1.0 - uv.x)));
}
)";
constexpr Row ROWS[] = {
    {"Layout/btl_pl/FadeEdgeBtl", FADE_EDGE},
    {"Layout/m_gvg/FadeEdgeGvG", FADE_SIDES},
    {"Layout/m_gvg/FadeEdgeOpening00", FADE_SIDES},
    {"Layout/m_gvg/FadeEdgeOpening01", FADE_SIDES},
    {"Layout/m_gvg_top/FadeEdgeGvGOrg", FADE_EDGE},
    {"Layout/btl_ef/SkillAttackMask00",
     "vec4 Shade() { vec4 c = Part(); return vec4(c.rgb, c.a * Stroke(0.62, 0.2, 1.0)); }"},
    {"Layout/btl_ef/SkillAttackMask01",
     "vec4 Shade() { vec4 c = Part(); return vec4(c.rgb, c.a * max(Stroke(0.62, 0.2, 1.0), Stroke(0.82, 0.2, 5.0))); "
     "}"},
    {"Layout/btl_ef/SkillAttackMask02",
     "vec4 Shade() {\n"
     "  vec4 c = Part();\n"
     "  float ink = max(Stroke(0.62, 0.2, 1.0), max(Stroke(0.82, 0.2, 5.0), Stroke(0.48, 0.16, 9.0)));\n"
     "  return vec4(c.rgb, c.a * ink);\n"
     "}"},
};
}  // namespace

MaterialPtr LoadPanelMaterial(const std::string& path) {
    for (const Row& row : ROWS) {
        if (path != row.path) continue;
        Shader shader;
        shader.m_Name = path.substr(path.rfind('/') + 1);
        shader.m_Fragment = std::string(PART) + STROKES + row.fragment;
        if (!Shader::Find(shader.m_Name)) Shader::Add(shader);
        auto material = std::make_shared<Material>(shader.m_Name, shader.m_Name);
        material->SetVector("_TextureUVOffsetScale", {0, 0, 1, 1});
        return material;
    }
    return nullptr;
}

void SetPanelMaterials(RawImageEx& image, std::initializer_list<Material*> materials) {
    const Rect part = image.UvRect(), all{0, 0, 1, 1};
    if (part == all) return;  // the materials know its part already
    image.SetUvRect(all);
    for (auto* material : materials)
        if (material) material->SetVector("_TextureUVOffsetScale", {part.x, part.y, part.width, part.height});
}

void SetFadingEdges(RawImageEx& image, const std::string& path) {
    auto material = LoadPanelMaterial(path);
    SetPanelMaterials(image, {material.get()});
    image.m_MaterialMul = material;
    image.SetMaterial(material);
}
