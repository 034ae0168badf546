#include "presentation/SpineColorCorrection.h"

#include <algorithm>
#include <cmath>

#include "engine/skeleton/SkelPlayer.h"
#include "game/GameUpdate.h"

namespace {
constexpr const char* VARIANTS[] = {"VORN/Spine/Skeleton Split Alpha", "VORN/Spine/Skeleton Split Alpha St"};
constexpr const char* FAMILIES[] = {"", " CC", " CC Lerp"};
constexpr float SCALE = 15.0f / 16, OFFSET = 0.5f / 16;

// The table is a strip: its red runs along x within a square, its green down, its blue from square to square.
constexpr char LOOK_UP[] = R"(
uniform float _Scale, _Offset;
vec3 Grade(sampler2D table, vec3 c) {
    c = clamp(c, 0.0, 1.0);
    float slice = c.b * 15.0, low = floor(slice);
    vec2 at = vec2((c.r * _Scale + _Offset) / 16.0, 1.0 - (c.g * _Scale + _Offset));
    vec3 a = texture(table, at + vec2(low / 16.0, 0.0)).rgb;
    vec3 b = texture(table, at + vec2(min(low + 1.0, 15.0) / 16.0, 0.0)).rgb;
    return mix(a, b, slice - low);
}
)";
constexpr const char* FRAGMENTS[] = {
    "vec4 Shade() { return Picture() * color; }",
    "uniform sampler2D _ClutTex;\n"
    "vec4 Shade() { vec4 c = Picture() * color; return vec4(Grade(_ClutTex, c.rgb), c.a); }",
    "uniform sampler2D _ClutTexSrc, _ClutTexDst;\nuniform float _LerpT;\n"
    "vec4 Shade() { vec4 c = Picture() * color;\n"
    "  return vec4(mix(Grade(_ClutTexSrc, c.rgb), Grade(_ClutTexDst, c.rgb), _LerpT), c.a); }"};

// The game's own gradings, by eCorrection: what light falls on the colours, how much of them is left, and what is
// added.
struct Look {
    Color light;
    float saturation;
    Color glow{0, 0, 0, 0};
};
constexpr Look LOOKS[] = {
    {{1, 1, 1}, 1},
    {{0.48f, 0.56f, 0.86f}, 0.75f},                    // night, cool
    {{0.74f, 0.56f, 0.5f}, 0.8f},                      // night, warm
    {{0.94f, 0.96f, 1}, 0.9f, {0.05f, 0.05f, 0.05f}},  // day
    {{0.84f, 0.78f, 0.7f}, 0.85f},                     // indoors
    {{1, 0.76f, 0.56f}, 0.9f, {0.05f, 0.01f, 0}},      // evening
    {{0.66f, 0.56f, 0.9f}, 0.45f, {0.1f, 0, 0.2f}},    // not well
    {{1, 0.5f, 0.46f}, 0.6f, {0.25f, 0, 0}},           // hurt
};
static_assert(std::size(LOOKS) == SpineColorCorrectionTypes::eCorrection::Max);

TexturePtr DrawTable(const Look& look) {
    constexpr int32_t EDGE = SpineColorCorrectionManager::TEX_DIM;
    ImageData strip{EDGE * EDGE, EDGE, std::vector<Color32>(EDGE * EDGE * EDGE)};
    auto part = [](int32_t i) { return static_cast<float>(i) / (EDGE - 1); };
    for (int32_t blue = 0; blue < EDGE; ++blue)
        for (int32_t green = 0; green < EDGE; ++green)
            for (int32_t red = 0; red < EDGE; ++red) {
                Color c{part(red), part(green), part(blue)};
                float grey = 0.3f * c.r + 0.59f * c.g + 0.11f * c.b;
                c = Lerp(Color{grey, grey, grey}, c, look.saturation) * look.light;
                strip.pixels[(EDGE - 1 - green) * EDGE * EDGE + blue * EDGE + red] =
                    Color{c.r + look.glow.r, c.g + look.glow.g, c.b + look.glow.b};
            }
    return std::make_shared<Texture>(std::move(strip), "grading");
}

// "St" models keep within their place of the shared texture; the others do so too, as the plain skeleton shader does.
void AddShaders() {
    const Shader* skeleton = Shader::Find("Skeleton");
    for (auto* variant : VARIANTS)
        for (size_t i = 0; i < std::size(FAMILIES); ++i) {
            Shader shader = *skeleton;
            shader.m_Name = std::string(variant).append(FAMILIES[i]);
            shader.m_Fragment = std::string(i ? LOOK_UP : "") + FRAGMENTS[i];
            if (!Shader::Find(shader.m_Name)) Shader::Add(shader);
        }
}
}  // namespace

// --- The gradings

void SpineColorCorrectionManager::Create() {
    if (s_Inst) return;
    SceneObject::Create("SpineColorCorrectionManager")->Add<SpineColorCorrectionManager>([](auto& manager) {
        for (auto& look : LOOKS) manager.m_TlutList.push_back(DrawTable(look));
    });
}
void SpineColorCorrectionManager::Awake() {
    if (s_Inst && s_Inst != this) return Owner()->Destroy();
    s_Inst = this;
    Owner()->KeepOverScenes();
    m_Enable = !m_TlutList.empty();
    AddShaders();
}

bool SpineColorCorrectionManager::CheckCorrectionIndex(int32_t& cc_idx, int32_t cc_type) {
    cc_idx = cc_type;
    return s_Inst && cc_type >= 0 && cc_type < static_cast<int32_t>(s_Inst->m_TlutList.size());
}
int32_t SpineColorCorrectionManager::GetShaderIndex(const Material& p_mat) {
    // Models whose file names no shader have the plain one.
    if (p_mat.ShaderName() == "Skeleton") return 0;
    for (int32_t i = 0; i < static_cast<int32_t>(std::size(VARIANTS)); ++i)
        for (auto* family : FAMILIES)
            if (p_mat.ShaderName() == std::string(VARIANTS[i]).append(family)) return i;
    return -1;
}
TexturePtr SpineColorCorrectionManager::Table(int32_t type) const {
    auto& strip = m_TlutList[type];
    return strip && strip->Width() == TEX_WIDTH && strip->Height() == TEX_HEIGHT ? strip : nullptr;
}
void SpineColorCorrectionManager::SetFamily(Material& material, eFamily family) {
    int32_t index = GetShaderIndex(material);
    if (index >= 0) material.SetShader(Shader::Find(std::string(VARIANTS[index]).append(FAMILIES[family])));
    if (family == eFamily::PLAIN) return;
    material.SetFloat("_Scale", SCALE);
    material.SetFloat("_Offset", OFFSET);
}
SpineColorCorrectionManager::Materials SpineColorCorrectionManager::MaterialsOf(SceneObject* object) {
    auto* renderer = object ? object->GetBelow<Renderer>() : nullptr;
    return renderer ? renderer->Materials() : Materials();
}

void SpineColorCorrectionManager::SetCorrection(SceneObject* p_obj, int32_t correction_type) {
    if (correction_type == eCorrection::Default) return ClearCorrection(p_obj);
    if (s_Inst && s_Inst->m_Enable) SetCorrection(MaterialsOf(p_obj), correction_type);
}
void SpineColorCorrectionManager::SetCorrection(const Materials& p_mat_buf, int32_t correction_type) {
    int32_t index;
    if (!CheckCorrectionIndex(index, correction_type) || !s_Inst->m_Enable) return;
    TexturePtr table = s_Inst->Table(index);
    if (!table) return;
    for (auto& material : p_mat_buf) {
        if (GetShaderIndex(*material) < 0) continue;
        SetFamily(*material, eFamily::GRADED);
        material->SetTexture("_ClutTex", table);
    }
}
void SpineColorCorrectionManager::SetCorrection(SceneObject* p_obj, int32_t cc_a, int32_t cc_b, float tt) {
    if (s_Inst && s_Inst->m_Enable) SetCorrection(MaterialsOf(p_obj), cc_a, cc_b, tt);
}
void SpineColorCorrectionManager::SetCorrection(const Materials& p_mat_buf, int32_t cc_a, int32_t cc_b, float tt) {
    int32_t a, b;
    if (!CheckCorrectionIndex(a, cc_a) || !CheckCorrectionIndex(b, cc_b) || !s_Inst->m_Enable) return;
    TexturePtr from = s_Inst->Table(a), to = s_Inst->Table(b);
    if (!from || !to) return;
    for (auto& material : p_mat_buf) {
        if (GetShaderIndex(*material) < 0) continue;
        SetFamily(*material, eFamily::BLENDED);
        material->SetFloat("_LerpT", tt);
        material->SetTexture("_ClutTexSrc", from);
        material->SetTexture("_ClutTexDst", to);
    }
}
void SpineColorCorrectionManager::ClearCorrection(SceneObject* p_obj) {
    if (s_Inst && s_Inst->m_Enable) ClearCorrection(MaterialsOf(p_obj));
}
void SpineColorCorrectionManager::ClearCorrection(const Materials& p_mat_buf) {
    if (!s_Inst || !s_Inst->m_Enable) return;
    for (auto& material : p_mat_buf) SetFamily(*material, eFamily::PLAIN);
}

// --- Of one model

SpineColorCorrectionAnimator* SpineColorCorrectionAnimator::Create(SceneObject* spine_model) {
    if (!spine_model) return nullptr;
    auto* animator = spine_model->Add<SpineColorCorrectionAnimator>();
    animator->Init(spine_model);
    return animator;
}
void SpineColorCorrectionAnimator::Init(SceneObject* spine_model) {
    m_SpineModel = spine_model;
    m_InitFlag = false;
}
void SpineColorCorrectionAnimator::SetColor(eCorrection cc_type, float fade_sec) {
    m_BaseStartReq = true;
    m_BaseNextCC = cc_type;
    m_BaseAnimSec = fade_sec;
}
void SpineColorCorrectionAnimator::SetBlink(eCorrection cc_type, float loop_sec) {
    m_OffsetStartReq = true;
    m_OffsetEndReq = false;
    m_OffsetCC = cc_type;
    m_OffsetAnimSec = loop_sec;
}
void SpineColorCorrectionAnimator::ClearBlink(float loop_sec) {
    m_OffsetEndReq = true;
    m_OffsetAnimSec = loop_sec;
}
void SpineColorCorrectionAnimator::Reset() {
    SetCorrection(eCorrection::Default);
    m_Mode = eMode::Off;
    m_BaseStartReq = m_OffsetStartReq = m_OffsetEndReq = false;
    m_BaseCC = m_BaseNextCC = m_OffsetCC = eCorrection::Default;
}

void SpineColorCorrectionAnimator::SetCorrection(eCorrection cc_type) {
    if (m_SpineMaterialBuf.empty())
        SpineColorCorrectionManager::SetCorrection(m_SpineModel, cc_type);
    else
        SpineColorCorrectionManager::SetCorrection(m_SpineMaterialBuf, cc_type);
}
void SpineColorCorrectionAnimator::SetCorrection(eCorrection cc_a, eCorrection cc_b, float tt) {
    if (m_SpineMaterialBuf.empty())
        SpineColorCorrectionManager::SetCorrection(m_SpineModel, cc_a, cc_b, tt);
    else
        SpineColorCorrectionManager::SetCorrection(m_SpineMaterialBuf, cc_a, cc_b, tt);
}

// So that other models of the same kind keep their colours.
bool SpineColorCorrectionAnimator::TakeOver() {
    m_SpineSkeletonAnimation = m_SpineModel ? m_SpineModel->GetBelow<SkelPlayer>() : nullptr;
    auto* renderer = m_SpineSkeletonAnimation ? m_SpineSkeletonAnimation->Get<SkelRenderer>() : nullptr;
    if (!renderer) return false;
    m_SpineMaterialBuf.clear();
    for (auto& shared : renderer->m_SharedMaterials) {
        MaterialPtr& own = renderer->m_OwnMaterial[shared.get()];
        if (own && std::ranges::find(m_SpineMaterialBuf, own) != m_SpineMaterialBuf.end()) continue;
        own = shared->Copy();
        m_SpineMaterialBuf.push_back(own);
    }
    return true;
}

void SpineColorCorrectionAnimator::Update() {
    if (!m_InitFlag) m_InitFlag = TakeOver();
    if (!m_InitFlag) return;
    switch (m_Mode) {
        case eMode::Off:
        case eMode::BaseOn:
            if (m_OffsetStartReq)
                m_OffsetAnimRate = 0, m_Mode = eMode::OffsetLoop;
            else if (m_BaseStartReq)
                m_BaseAnimTime = 0, m_Mode = eMode::BaseIn;
            break;
        case eMode::BaseIn:
            FadeBase();
            break;
        case eMode::OffsetLoop:
            Blink();
            break;
    }
    m_BaseStartReq = m_OffsetStartReq = false;
}

void SpineColorCorrectionAnimator::FadeBase() {
    if (m_OffsetStartReq) {
        m_OffsetAnimRate = 0;
        m_BaseCC = m_BaseNextCC;
        m_Mode = eMode::OffsetLoop;
        return;
    }
    if (m_BaseStartReq) m_BaseAnimTime = 0;
    m_BaseAnimTime += GameUpdate::GetFrameSec();
    if (m_BaseAnimSec > 0 && m_BaseAnimTime < m_BaseAnimSec)
        return SetCorrection(m_BaseCC, m_BaseNextCC, m_BaseAnimTime / m_BaseAnimSec);
    m_BaseCC = m_BaseNextCC;
    SetCorrection(m_BaseCC);
    Rest();
}

void SpineColorCorrectionAnimator::Blink() {
    if (m_BaseStartReq) m_BaseCC = m_BaseNextCC;
    bool last = false;
    if (m_OffsetAnimSec > 0) {
        float elapsed = m_OffsetAnimSec * m_OffsetAnimRate + GameUpdate::GetFrameSec();
        if (elapsed >= m_OffsetAnimSec) {
            last = m_OffsetEndReq;
            elapsed = last ? 0 : std::fmod(elapsed, m_OffsetAnimSec);
        }
        m_OffsetAnimRate = elapsed / m_OffsetAnimSec;
        SetCorrection(m_BaseCC, m_OffsetCC, m_OffsetAnimRate <= 0.5f ? 2 * m_OffsetAnimRate : 2 - 2 * m_OffsetAnimRate);
    } else if (m_OffsetAnimRate == 0) {
        SetCorrection(m_BaseCC);
        last = m_OffsetEndReq;
    } else {
        SetCorrection(m_OffsetCC);
        m_OffsetAnimRate = 0.5f;
    }
    if (!last) return;
    m_OffsetEndReq = false;
    Rest();
}
