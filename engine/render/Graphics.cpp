#include "engine/render/Graphics.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES3/gl3.h>

#include <unordered_map>

#include "engine/base/Clock.h"
#include "engine/canvas/DrawList.h"
#include "engine/render/GraphicsWork.h"

namespace {
constexpr char HEAD[] = "#version 300 es\nprecision highp float;\nprecision highp int;\n";

// What a fragment of the canvas reads is told by its vertices; COUNT textures are bound.
constexpr char CANVAS_VERTEX[] = R"(
layout(location = 0) in vec2 a_position;
layout(location = 1) in vec2 a_uv;
layout(location = 4) in vec2 a_uv2;
layout(location = 2) in vec4 a_color;
layout(location = 3) in uvec4 a_slots;
uniform mat4 u_clip;
out vec4 v_uv;
out vec4 v_color;
flat out uvec2 v_slots;
void main() {
    gl_Position = u_clip * vec4(a_position, 0.0, 1.0);
    v_uv = vec4(a_uv, a_uv2);
    v_color = vec4(a_color.rgb * a_color.a, a_slots.z == 0u ? a_color.a : 0.0);
    v_slots = a_slots.xy;
}
)";
constexpr char CANVAS_FRAGMENT[] = R"(
in vec4 v_uv;
in vec4 v_color;
flat in uvec2 v_slots;
uniform sampler2D u_texture[4];
out vec4 o_color;
vec4 Read(uint slot, vec2 uv) {
#if COUNT > 1
    if (slot == 1u) return textureLod(u_texture[1], uv, 0.0);
#endif
#if COUNT > 2
    if (slot == 2u) return textureLod(u_texture[2], uv, 0.0);
#endif
#if COUNT > 3
    if (slot == 3u) return textureLod(u_texture[3], uv, 0.0);
#endif
#if COUNT > 0
    if (slot == 0u) return textureLod(u_texture[0], uv, 0.0);
#endif
    return vec4(1.0);
}
void main() {
    o_color = Read(v_slots.x, v_uv.xy) * v_color;
#if ALPHA
    o_color *= Read(v_slots.y, v_uv.zw).a;
#endif
#if MASK
    if (o_color.a <= 0.001) discard;
#endif
}
)";

constexpr char MESH_VERTEX[] = R"(
#if CANVAS
layout(location = 0) in vec2 a_position;
layout(location = 1) in vec2 a_uv;
layout(location = 4) in vec2 a_uv2;
#else
layout(location = 0) in vec3 a_position;
layout(location = 1) in vec2 a_uv;
layout(location = 4) in vec2 a_uv2;
#endif
layout(location = 2) in vec4 a_color;
uniform mat4 u_clip;
uniform vec4 u_uv;
uniform vec4 _Color;
out vec2 uv;
out vec2 uv2;
out vec4 color;
out vec2 screen;
void main() {
#if CANVAS
    gl_Position = u_clip * vec4(a_position, 0.0, 1.0);
#else
    gl_Position = u_clip * vec4(a_position, 1.0);
#endif
    uv = a_uv * u_uv.zw + u_uv.xy;
    uv2 = a_uv2;
    color = a_color * _Color;
    screen = gl_Position.xy / gl_Position.w * 0.5 + 0.5;
}
)";
// Textures are premultiplied; shaders see and give straight colours.
constexpr char MESH_FRAGMENT_HEAD[] = R"(
in vec2 uv;
in vec2 uv2;
in vec4 color;
in vec2 screen;
uniform vec4 _Color;
uniform float _Time;
uniform sampler2D _MainTex;
uniform sampler2D _MainAlphaTex;
uniform sampler2D _ScreenTex;
uniform bool u_hasAlpha;
out vec4 o_color;
vec4 Read(sampler2D from, vec2 at) {
    vec4 c = texture(from, at);
    return c.a > 0.0 ? vec4(c.rgb / c.a, c.a) : vec4(0.0);
}
vec4 Picture(vec2 at) {
    vec4 c = Read(_MainTex, at);
    if (u_hasAlpha) c.a *= texture(_MainAlphaTex, at).a;
    return c;
}
vec4 Picture() { return Picture(uv); }
vec3 Behind(vec2 at) { return texture(_ScreenTex, at).rgb; }
vec3 Behind() { return Behind(screen); }
)";
constexpr char MESH_FRAGMENT_END[] = R"(
void main() {
    vec4 c = clamp(Shade(), 0.0, 1.0);
#if BLEND == 0
    o_color = c;
#elif BLEND == 3
    o_color = vec4(mix(vec3(1.0), c.rgb, c.a), 1.0);
#else
    o_color = vec4(c.rgb * c.a, BLEND == 2 ? 0.0 : c.a);
#endif
#if CUT
    if (c.a <= 0.001) discard;
#endif
}
)";

struct Program {
    GLuint id = 0;
    std::unordered_map<std::string, GLint> places;
    GLint Place(const std::string& name) {
        auto [found, isNew] = places.try_emplace(name, -1);
        if (isNew) found->second = glGetUniformLocation(id, name.c_str());
        return found->second;
    }
};

struct CanvasBuffers {
    GLuint vertexArray = 0, vertices = 0, uv2 = 0, indices = 0;
    size_t indexCount = 0;
    uint64_t version = 0;
    int64_t frame = 0;
};

struct State {
    bool started = false, offScreen = false;
    EGLDisplay display = EGL_NO_DISPLAY;
    EGLContext context = EGL_NO_CONTEXT;
    std::unique_ptr<RenderTexture> screen;  // off screen
    Vec2 window;                            // pixels, like all that follow
    Rect picture;                           // in the window
    Rect target;                            // what is drawn into: the picture, or a whole texture
    int64_t frame = 0;
    Matrix44 camera;  // from the world to clip space
    Rect viewport;
    std::map<std::string, Program> programs;
    std::unordered_map<const DrawList*, CanvasBuffers> canvases;
    GLuint meshArray = 0, meshVertices = 0, meshIndices = 0;
    GLuint behind = 0;  // a copy of the target, for shaders that read it
};
State g;
uint32_t g_Starts = 0;

void BindScreen() { glBindFramebuffer(GL_FRAMEBUFFER, g.offScreen ? g.screen->Framebuffer() : 0); }

GLuint Compile(GLenum kind, const std::string& text, const std::string& name) {
    GLuint id = glCreateShader(kind);
    const char* code = text.c_str();
    glShaderSource(id, 1, &code, nullptr);
    glCompileShader(id);
    GLint good = 0;
    glGetShaderiv(id, GL_COMPILE_STATUS, &good);
    if (!good) {
        char log[1024] = {};
        glGetShaderInfoLog(id, sizeof log, nullptr, log);
        LogError("the shader " + name + " does not compile: " + log);
    }
    return id;
}

Program& Link(const std::string& key, const std::string& name, const std::string& vertex, const std::string& fragment) {
    Program& program = g.programs[key];
    program.id = glCreateProgram();
    GLuint parts[] = {Compile(GL_VERTEX_SHADER, vertex, name), Compile(GL_FRAGMENT_SHADER, fragment, name)};
    for (GLuint part : parts) glAttachShader(program.id, part), glDeleteShader(part);
    glLinkProgram(program.id);
    GLint good = 0;
    glGetProgramiv(program.id, GL_LINK_STATUS, &good);
    if (!good) {
        LogError("the shader " + name + " does not link");
        glDeleteProgram(program.id);
        program.id = 0;
    }
    return program;
}

Program& CanvasProgram(int32_t count, bool alpha, bool mask) {
    std::string key = "canvas " + std::to_string(count) + (alpha ? "a" : "") + (mask ? "m" : "");
    auto found = g.programs.find(key);
    if (found != g.programs.end()) return found->second;
    std::string head = HEAD + ("#define COUNT " + std::to_string(count)) + "\n#define ALPHA " + (alpha ? "1" : "0") +
                       "\n#define MASK " + (mask ? "1" : "0") + "\n";
    Program& program = Link(key, key, head + CANVAS_VERTEX, head + CANVAS_FRAGMENT);
    glUseProgram(program.id);
    const GLint slots[] = {0, 1, 2, 3};
    glUniform1iv(program.Place("u_texture"), 4, slots);
    return program;
}

Program& MaterialProgram(const Material& material, bool canvas) {
    const Shader& shader = *material.Shader();
    std::string key = shader.m_Name + "\n" + std::to_string(shader.m_Version) + (canvas ? "c" : "m");
    for (auto& keyword : material.Keywords()) key += " " + keyword;
    auto found = g.programs.find(key);
    if (found != g.programs.end()) return found->second;
    std::string head = HEAD;
    for (auto& keyword : material.Keywords()) head += "#define " + keyword + " 1\n";
    head += "#define CANVAS " + std::to_string(canvas) + "\n#define BLEND " + std::to_string(shader.m_Blend) +
            "\n#define CUT " + std::to_string(shader.m_StencilPass != eStencilOp::KEEP || shader.m_DepthWrite) + "\n";
    Program& program =
        Link(key, shader.m_Name, head + MESH_VERTEX, head + MESH_FRAGMENT_HEAD + shader.m_Fragment + MESH_FRAGMENT_END);
    if (!program.id && shader.m_Name != "Plain") program = MaterialProgram(Material("Plain"), canvas);
    return program;
}

GLenum Compare(eCompare compare) {
    constexpr GLenum all[] = {GL_ALWAYS, GL_NEVER, GL_EQUAL, GL_NOTEQUAL, GL_LESS, GL_LEQUAL, GL_GREATER, GL_GEQUAL};
    return all[compare];
}

void Stencil(eCompare compare, int32_t reference, eStencilOp pass) {
    constexpr GLenum all[] = {GL_KEEP, GL_ZERO, GL_REPLACE, GL_INCR, GL_DECR};
    if (compare == eCompare::ALWAYS && pass == eStencilOp::KEEP) return glDisable(GL_STENCIL_TEST);
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(Compare(compare), reference, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, all[pass]);
}

void Switch(GLenum what, bool on) { on ? glEnable(what) : glDisable(what); }

// Takes the next free texture unit.
void BindTexture(Program& program, const std::string& name, const TexturePtr& texture, GLint& unit) {
    GLint place = program.Place(name);
    if (place < 0) return;
    GLuint id = (texture ? texture : Texture::White())->Upload();
    glActiveTexture(GL_TEXTURE0 + GLenum(unit));
    glBindTexture(GL_TEXTURE_2D, id);
    glUniform1i(place, unit++);
}

void BindBehind(Program& program, GLint& unit) {
    GLint place = program.Place("_ScreenTex");
    if (place < 0) return;
    if (!g.behind) glGenTextures(1, &g.behind);
    glActiveTexture(GL_TEXTURE0 + GLenum(unit));
    glBindTexture(GL_TEXTURE_2D, g.behind);
    for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
    glCopyTexImage2D(GL_TEXTURE_2D, 0, GL_RGB, int(g.target.x), int(g.target.y), int(g.target.width),
                     int(g.target.height), 0);
    glUniform1i(place, unit++);
}
}  // namespace

class MaterialWork {
public:
    // The main texture and its alpha can be given by the picture that is drawn in place of the material.
    static void Use(const Material& material, const Matrix44& clip, bool canvas, TexturePtr main = {},
                    TexturePtr alpha = {}) {
        Program& program = MaterialProgram(material, canvas);
        // Uploading changes what is bound to the first unit, so all of it goes before.
        for (auto& [name, texture] : material.m_Textures)
            if (texture) texture->Upload();
        Texture::White()->Upload();
        if (main) main->Upload();
        if (alpha) alpha->Upload();
        glUseProgram(program.id);
        glUniformMatrix4fv(program.Place("u_clip"), 1, GL_FALSE, &clip.m[0][0]);
        glUniform4f(program.Place("u_uv"), material.m_Offset.x, material.m_Offset.y, material.m_Scale.x,
                    material.m_Scale.y);
        Color color = material.Color();
        glUniform4f(program.Place("_Color"), color.r, color.g, color.b, color.a);
        glUniform1f(program.Place("_Time"), float(std::fmod(Clock::GameSeconds(), 3600.0)));
        for (auto& [name, value] : material.m_Values) {
            GLint place = name == "_Color" ? -1 : program.Place(name);
            if (place < 0) continue;
            const Vec4& v = value.value;
            if (value.kind == Material::FLOAT)
                glUniform1f(place, v.x);
            else if (value.kind == Material::INT)
                glUniform1i(place, ToInt(v.x));
            else
                glUniform4f(place, v.x, v.y, v.z, v.w);
        }
        GLint unit = 0;
        if (!main) main = material.MainTexture();
        if (!alpha) alpha = material.GetTexture("_MainAlphaTex");
        BindTexture(program, "_MainTex", main, unit);
        glUniform1i(program.Place("u_hasAlpha"), alpha != nullptr);
        BindTexture(program, "_MainAlphaTex", alpha, unit);
        BindBehind(program, unit);
        for (auto& [name, texture] : material.m_Textures)
            if (name != "_MainTex" && name != "_MainAlphaTex") BindTexture(program, name, texture, unit);

        const Shader& shader = *material.Shader();
        glColorMask(shader.m_ColorWrite, shader.m_ColorWrite, shader.m_ColorWrite, shader.m_ColorWrite);
        if (shader.m_Blend == eBlend::MULTIPLY)
            glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE);
        else if (shader.m_Blend == eBlend::NONE)
            glBlendFunc(GL_ONE, GL_ZERO);
        else
            glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }
};

// --- Start and end

bool Graphics::IsStarted() { return g.started; }
uint32_t Graphics::StartCount() { return g_Starts; }

bool Graphics::Start() {
    g.started = true;
    ++g_Starts;
    glEnable(GL_BLEND);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    return CanvasProgram(1, false, false).id != 0;  // else nothing at all would be seen
}

bool Graphics::StartOffScreen(int32_t width, int32_t height) {
    auto getDisplay = reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(eglGetProcAddress("eglGetPlatformDisplayEXT"));
    if (getDisplay) g.display = getDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    if (g.display == EGL_NO_DISPLAY) g.display = eglGetDisplay(EGL_DEFAULT_DISPLAY);
    const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_NONE};
    const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
    EGLConfig config = nullptr;
    EGLint count = 0;
    if (!eglInitialize(g.display, nullptr, nullptr) || !eglBindAPI(EGL_OPENGL_ES_API) ||
        !eglChooseConfig(g.display, wanted, &config, 1, &count) || count < 1 ||
        (g.context = eglCreateContext(g.display, config, EGL_NO_CONTEXT, version)) == EGL_NO_CONTEXT ||
        !eglMakeCurrent(g.display, EGL_NO_SURFACE, EGL_NO_SURFACE, g.context)) {
        LogError("OpenGL ES 3 is not to be had without a screen (the package libegl-mesa0 has it)");
        return false;
    }
    g.offScreen = true;
    g.screen = std::make_unique<RenderTexture>(width, height);
    return Start();
}

void Graphics::Stop() {
    if (!g.started) return;
    g.screen.reset();
    g.started = false;
    if (g.display != EGL_NO_DISPLAY) {
        eglMakeCurrent(g.display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        eglDestroyContext(g.display, g.context);  // the display stays: its driver forgets memory when it is unloaded
    }
    g = {};
}

// --- Targets

void GraphicsWork::BeginFrame(Vec2 window, const Rect& picture) {
    if (g.offScreen) glFinish();  // no swap of buffers does it, and the memory of frames would pile up
    if (g.offScreen && g.screen->Size() != window)
        g.screen = std::make_unique<RenderTexture>(int32_t(window.x), int32_t(window.y));
    g.window = window, g.picture = picture;
    BindScreen();
    g.target = {0, 0, window.x, window.y};
    View({0, 0, 1, 1}, {});
    const Color black{0, 0, 0, 1};
    Clear(&black);
    ++g.frame;
}

void GraphicsWork::EndFrame() {
    std::erase_if(g.canvases, [](auto& entry) {
        const CanvasBuffers& b = entry.second;
        if (g.frame - b.frame < 60) return false;
        GLuint buffers[] = {b.vertices, b.uv2, b.indices};
        glDeleteBuffers(3, buffers);
        glDeleteVertexArrays(1, &b.vertexArray);
        return true;
    });
}

void GraphicsWork::Target(RenderTexture* target) {
    if (target)
        glBindFramebuffer(GL_FRAMEBUFFER, target->Framebuffer());
    else
        BindScreen();
    g.target = target ? Rect{0, 0, target->Size().x, target->Size().y} : g.picture;
}

void GraphicsWork::View(const Rect& fractions, const Matrix44& camera) {
    const Rect& all = g.target;
    g.viewport = {all.x + std::round(fractions.x * all.width), all.y + std::round(fractions.y * all.height),
                  std::round(fractions.width * all.width), std::round(fractions.height * all.height)};
    g.camera = camera;
    glViewport(int(g.viewport.x), int(g.viewport.y), int(g.viewport.width), int(g.viewport.height));
    glScissor(int(g.viewport.x), int(g.viewport.y), int(g.viewport.width), int(g.viewport.height));
}

void GraphicsWork::Clear(const Color* color) {
    glEnable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glDepthMask(GL_TRUE);
    glStencilMask(0xff);
    if (color) glClearColor(color->r * color->a, color->g * color->a, color->b * color->a, color->a);
    glClear((color ? GL_COLOR_BUFFER_BIT : 0) | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
}

// --- Drawing

void Graphics::DrawMesh(const Mesh& mesh, const Matrix44& world, const std::vector<MaterialPtr>& materials) {
    if (!g.started || mesh.m_Indices.empty()) return;
    if (!g.meshArray) {
        glGenVertexArrays(1, &g.meshArray);
        glGenBuffers(1, &g.meshVertices), glGenBuffers(1, &g.meshIndices);
        glBindVertexArray(g.meshArray);
        glBindBuffer(GL_ARRAY_BUFFER, g.meshVertices);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, g.meshIndices);
        auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
        constexpr GLsizei stride = sizeof(MeshVertex);
        glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, stride, at(offsetof(MeshVertex, position)));
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, stride, at(offsetof(MeshVertex, uv)));
        glVertexAttribPointer(4, 2, GL_FLOAT, GL_FALSE, stride, at(offsetof(MeshVertex, uv2)));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, stride, at(offsetof(MeshVertex, color)));
        for (GLuint i : {0, 1, 2, 4}) glEnableVertexAttribArray(i);
    }
    glBindVertexArray(g.meshArray);
    glBindBuffer(GL_ARRAY_BUFFER, g.meshVertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(mesh.m_Vertices.size() * sizeof(MeshVertex)), mesh.m_Vertices.data(),
                 GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(mesh.m_Indices.size() * sizeof(uint16_t)), mesh.m_Indices.data(),
                 GL_STREAM_DRAW);
    const Mesh::Part whole{0, int32_t(mesh.m_Indices.size())};
    std::span<const Mesh::Part> parts(&whole, 1);
    if (!mesh.m_Parts.empty()) parts = mesh.m_Parts;
    static const MaterialPtr plain = std::make_shared<Material>("Plain");
    for (size_t i = 0; i < parts.size(); ++i) {
        const MaterialPtr& given = materials.empty() ? plain : materials[std::min(i, materials.size() - 1)];
        const Material& material = given ? *given : *plain;
        const Shader& shader = *material.Shader();
        MaterialWork::Use(material, g.camera * world, false);
        Stencil(shader.m_StencilCompare, shader.m_StencilReference, shader.m_StencilPass);
        Switch(GL_DEPTH_TEST, shader.m_DepthTest);
        glDepthFunc(GL_LEQUAL);
        glDepthMask(shader.m_DepthWrite);
        // With the keyword "LINES" a material draws lines between pairs of indices.
        const GLenum mode = material.IsKeywordEnabled("LINES") ? GL_LINES : GL_TRIANGLES;
        glDrawElements(mode, parts[i].count, GL_UNSIGNED_SHORT,
                       reinterpret_cast<const void*>(size_t(parts[i].first) * sizeof(uint16_t)));
    }
}

void Graphics::DrawCanvas(const DrawList& list, const Matrix44& world) {
    if (!g.started || list.batches.empty()) return;
    CanvasBuffers& buffers = g.canvases[&list];
    bool isNew = !buffers.vertexArray;
    if (isNew) {
        glGenVertexArrays(1, &buffers.vertexArray);
        glGenBuffers(1, &buffers.vertices), glGenBuffers(1, &buffers.uv2), glGenBuffers(1, &buffers.indices);
    }
    buffers.frame = g.frame;
    glBindVertexArray(buffers.vertexArray);
    if (isNew || buffers.version != list.version) {
        buffers.version = list.version;
        auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
        constexpr GLsizei stride = sizeof(DrawVertex);
        glBindBuffer(GL_ARRAY_BUFFER, buffers.vertices);
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(list.vertices.size() * sizeof(DrawVertex)), list.vertices.data(),
                     GL_DYNAMIC_DRAW);
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, stride, at(offsetof(DrawVertex, position)));
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, stride, at(offsetof(DrawVertex, uv)));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, stride, at(offsetof(DrawVertex, color)));
        glVertexAttribIPointer(3, 4, GL_UNSIGNED_BYTE, stride, at(offsetof(DrawVertex, texture)));
        if (list.uv2.empty()) {
            glVertexAttribPointer(4, 2, GL_FLOAT, GL_FALSE, stride, at(offsetof(DrawVertex, uv)));
        } else {
            glBindBuffer(GL_ARRAY_BUFFER, buffers.uv2);
            glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(list.uv2.size() * sizeof(Vec2)), list.uv2.data(), GL_DYNAMIC_DRAW);
            glVertexAttribPointer(4, 2, GL_FLOAT, GL_FALSE, sizeof(Vec2), at(0));
        }
        for (GLuint i : {0, 1, 2, 3, 4}) glEnableVertexAttribArray(i);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers.indices);
        if (std::exchange(buffers.indexCount, list.indices.size()) != list.indices.size())  // else they are the same
            glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(list.indices.size() * sizeof(uint32_t)),
                         list.indices.data(), GL_STATIC_DRAW);
    }
    glDisable(GL_DEPTH_TEST);
    Matrix44 clip = g.camera * world;
    for (const DrawBatch& batch : list.batches) {
        if (!batch.indexCount) continue;
        bool mask = batch.stencil != DrawStencil::Test, alpha = false;
        int32_t count = 0;
        const DrawVertex& first = list.vertices[list.indices[batch.firstIndex]];
        if (batch.material && !mask) {
            auto slot = [&](uint8_t i) { return i < DrawBatch::TEXTURES ? batch.textures[i] : nullptr; };
            MaterialWork::Use(*batch.material, clip, true, slot(first.texture), slot(first.alphaTexture));
        } else {
            for (auto& texture : batch.textures)
                if (texture) texture->Upload();
            for (; count < DrawBatch::TEXTURES && batch.textures[count]; ++count) {
                glActiveTexture(GLenum(GL_TEXTURE0 + count));
                glBindTexture(GL_TEXTURE_2D, batch.textures[count]->Upload());
            }
            for (uint32_t i = 0; i < batch.indexCount && !alpha; i += 3)
                alpha = list.vertices[list.indices[batch.firstIndex + i]].alphaTexture < DrawBatch::TEXTURES;
            Program& program = CanvasProgram(count, alpha, mask);
            glUseProgram(program.id);
            glUniformMatrix4fv(program.Place("u_clip"), 1, GL_FALSE, &clip.m[0][0]);
            glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
            glColorMask(!mask, !mask, !mask, !mask);
        }
        if (mask) {
            bool enter = batch.stencil == DrawStencil::Enter;
            Stencil(eCompare::EQUAL, enter ? batch.level : batch.level + 1,
                    enter ? eStencilOp::INCREASE : eStencilOp::DECREASE);
        } else {
            Stencil(batch.level ? eCompare::EQUAL : eCompare::ALWAYS, batch.level, eStencilOp::KEEP);
        }
        Switch(GL_SCISSOR_TEST, batch.clipped);
        if (batch.clipped) {
            Vec4 low = clip.Project({batch.clip.x, batch.clip.y}),
                 high = clip.Project({batch.clip.XMax(), batch.clip.YMax()});
            auto pixel = [](float from, float size, float at) { return int(std::lround(from + (at + 1) / 2 * size)); };
            int x0 = pixel(g.viewport.x, g.viewport.width, std::min(low.x, high.x));
            int y0 = pixel(g.viewport.y, g.viewport.height, std::min(low.y, high.y));
            int x1 = pixel(g.viewport.x, g.viewport.width, std::max(low.x, high.x));
            int y1 = pixel(g.viewport.y, g.viewport.height, std::max(low.y, high.y));
            glScissor(x0, y0, std::max(x1 - x0, 0), std::max(y1 - y0, 0));
        }
        glDrawElements(GL_TRIANGLES, GLsizei(batch.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(size_t(batch.firstIndex) * sizeof(uint32_t)));
    }
    glDisable(GL_SCISSOR_TEST);
}

void Graphics::SetView(const Matrix44& worldToClip) { g.camera = worldToClip; }

Matrix44 Graphics::PixelView() {
    return Matrix44::Translate({-1, 1, 0}) * Matrix44::Scale({2 / g.viewport.width, -2 / g.viewport.height, 0.001f});
}

// --- Reading back

void Graphics::ReadTexture(uint32_t texture, int32_t width, int32_t height, Color32* pixels) {
    GLuint framebuffer = 0;
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glDeleteFramebuffers(1, &framebuffer);
    for (int64_t i = 0; i < int64_t(width) * height; ++i) {
        Color32& p = pixels[i];
        if (p.a == 0 || p.a == 255) continue;
        auto straight = [a = p.a](uint8_t c) { return uint8_t(std::min(255, (c * 255 + a / 2) / a)); };
        p.r = straight(p.r), p.g = straight(p.g), p.b = straight(p.b);
    }
}

ImageData Graphics::ReadScreen() {
    const auto width = int32_t(g.window.x), height = int32_t(g.window.y);
    if (!g.started || !width) return {};
    BindScreen();
    ImageData image{width, height, std::vector<Color32>(size_t(width) * height)};
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    for (Color32& p : image.pixels) p.a = 255;
    return image;
}
