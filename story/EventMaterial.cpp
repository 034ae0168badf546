/*
 * Builds a new material on each call from a small table that pairs a path with its fragment shader
 * text. A shader is registered only when none of its name exists yet; later calls refer to it by
 * name and set their own parameter values. Tinting rows get the shared Tint function put before
 * their text, and starting values for its uniforms.
 */
#include "story/EventMaterial.h"

namespace {
constexpr char TINT[] = R"(
uniform vec4 _Color0;
uniform vec4 _Color1;
uniform int _Mode;
vec3 Tint(vec3 c) { return (_Mode == 2 ? _Color0.rgb : vec3(dot(c, _Color0.rgb))) * _Color1.rgb; }
)";
struct Row {
    const char *path, *fragment;
    bool tints;
};
constexpr Row ROWS[] = {
    {"Layout/adv/Material/EventColorChangeMesh",
     "vec4 Shade() { vec4 c = Picture() * color; return vec4(Tint(c.rgb), c.a); }", true},
    {"Layout/adv/Material/EventColorChangeMesh2",
     "uniform float _Rate;\n"
     "vec4 Shade() { vec3 c = Behind(); return vec4(mix(c, Tint(c), _Rate), color.a); }",
     true},
    {"Layout/adv/Material/EventMosaic",
     "vec4 Shade() {\n"
     "  vec2 squares = vec2(textureSize(_ScreenTex, 0)) / 20.0;\n"
     "  return vec4(Behind((floor(screen * squares) + 0.5) / squares), color.a);\n"
     "}",
     false},
    {"FadeEdgeTuto",
     "uniform vec4 _TextureUVOffsetScale;\n"
     "vec4 Shade() {\n"
     "  vec4 c = Read(_MainTex, _TextureUVOffsetScale.xy + uv * _TextureUVOffsetScale.zw) * color;\n"
     "  vec2 edge = smoothstep(vec2(0.0), vec2(0.06, 0.2), min(uv, 1.0 - uv));\n"
     "  return vec4(c.rgb, c.a * edge.x * (uv.y < 0.5 ? edge.y : 1.0));\n"
     "}",
     false},
};
}  // namespace

MaterialPtr LoadEventMaterial(const std::string& path) {
    for (const Row& row : ROWS) {
        if (path != row.path) continue;
        Shader shader;
        // Without a slash, rfind gives npos and adding 1 wraps to 0, so "FadeEdgeTuto" keeps its
        // whole path as name.
        shader.m_Name = path.substr(path.rfind('/') + 1);
        shader.m_Fragment = (row.tints ? TINT : "") + std::string(row.fragment);
        if (!Shader::Find(shader.m_Name)) Shader::Add(shader);
        auto material = std::make_shared<Material>(shader.m_Name, shader.m_Name);
        material->SetVector("_TextureUVOffsetScale", {0, 0, 1, 1});
        if (row.tints) {
            // The weights add up to 0.859, so in mode 0 pure white becomes grey 0.859 before
            // "_Color1" multiplies it.
            material->SetColor("_Color0", {0.257f, 0.504f, 0.098f, 1});
            material->SetColor("_Color1", {1, 1, 1, 1});
            material->SetInt("_Mode", 0);
            material->SetFloat("_Rate", 1);
        }
        return material;
    }
    return nullptr;
}
