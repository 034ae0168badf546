#include "presentation/EffectManager.h"

#include <algorithm>

#include "assets/ComAssetBundle.h"
#include "engine/device/Device.h"
#include "engine/render/Animator.h"
#include "framework/util/UtilResource.h"

namespace {
constexpr char ROOT[] = "EffectRoot";
constexpr int32_t SORTING_LAYERS[] = {eSortingLayer::DEFAULT, eSortingLayer::EFFECT_LOW};

// An effect lives while one of its animations or particle systems does, the children's included.
bool IsAlive(SceneObject* object) {
    if (!object) return false;
    auto* animator = object->Get<Animator>();
    if (animator && object->ActiveSelf() && (animator->IsLooping() || animator->NormalizedTime() < 1)) return true;
    if (auto* particles = object->Get<ParticleSystem>(); particles && particles->IsAlive()) return true;
    return object->ActiveSelf() && std::ranges::any_of(object->Children(), [](auto& child) { return IsAlive(child); });
}

// Where a place of the canvas lies for the effects' camera, by the screen's shape.
struct CanvasRange {
    float x, y, z;  // for 100 units of the canvas
};
constexpr CanvasRange m_CanvasPosRange2[] = {{-1.53f, 1.51f, 10}, {-1.47f, 1.47f, 12.8f}, {-1.45f, 1.5f, 9.4f}};
constexpr float WIDE = 0.5625f, TALL = 0.75f, WIDEST = 0.4618f;

float Map(float v, float a, float b, float p, float q) { return a == b ? p : p + (q - p) * (v - a) / (b - a); }

template <class T>
void Load(const char* bundle, const char* asset, std::shared_ptr<const T>& to, EffectManager::eStepInit next) {
    auto step = EffectManager::m_StepInit;
    ComAssetBundle::LoadOnce(bundle, asset, [&to, step, next](const Asset& loaded) {
        if (EffectManager::m_StepInit != step) return;  // begun anew meanwhile
        auto before = std::exchange(to, loaded.As<T>());
        if (before && before != to)  // a bundle that is still there gives the same again
            for (auto& old : before->effect_data_list)
                if (old.effect) old.effect->Destroy();
        EffectManager::m_StepInit = next;
    });
}
SceneObject* Find(const EffectSetting* setting, auto fits) {
    if (!setting) return nullptr;
    auto found = std::ranges::find_if(setting->effect_data_list, [&](auto& data) { return fits(data.effect_name); });
    return found == setting->effect_data_list.end() ? nullptr : found->effect.Get();
}
}  // namespace

// --- One effect

bool EffectObject::ChkAlive() const { return IsAlive(m_ObjEffect); }

void EffectObject::SetDestroy() {
    if (!m_ObjEffect) return;
    if (!ChkAlive()) onFinished.Call(this);
    if (m_ObjEffect) m_ObjEffect->Destroy();
    m_ObjEffect = nullptr;
}

void EffectObject::SetPlaySpeed(float speed, SceneObject* obj) {
    if (!m_ObjEffect) return;
    (obj ? obj : m_ObjEffect.Get())->ForAllBelow([&](SceneObject& part) {
        if (auto* particles = part.Get<ParticleSystem>(); particles && particles->IsAlive())
            particles->m_Speed = m_PlaySpeed * speed;
        if (auto* animator = part.Get<Animator>()) animator->m_Speed = m_PlaySpeed * speed;
    });
}

void EffectObject::SetForcedDispClearReq(bool fg1) {
    m_ForcedDispClearReq = fg1;
    if (m_ObjEffect) m_ObjEffect->SetActive(!fg1);
}
void EffectObject::SetPos(float x1, float y1, float z1) {
    if (m_ObjEffect) m_ObjEffect->SetLocalPosition({x1, y1, z1});
}
void EffectObject::SetLayer(SceneObject* obj, int32_t layer) {
    if (obj) obj->SetLayerBelow(layer);
}

// --- The service

void EffectManager::Awake() {
    EffectRoot();
    m_StepInit = eStepInit::START;
    m_ForcedDispClearAllFg = false;
}

void EffectManager::OnDestroy() {
    if (m_EffectRoot) m_EffectRoot->Destroy();
    m_ObjectList.clear();
    SingletonPersistentBehaviour::OnDestroy();
}

// It goes with its scene; the next effect makes it anew.
SceneObject* EffectManager::EffectRoot() {
    if (!m_EffectRoot) m_EffectRoot = ScenePlayer::Find(ROOT);
    if (!m_EffectRoot) {
        m_EffectRoot = SceneObject::Create(ROOT);
        m_EffectRoot->SetLayer(SET_LAYER_CANVAS);
    }
    return m_EffectRoot;
}

EffectManager::Effect EffectManager::Make(int32_t eff_no, const Request& request) {
    auto *prefab = GetEffectObject(eff_no), *root = prefab && Instance() ? Instance()->EffectRoot() : nullptr;
    if (!root) return nullptr;
    auto* made = prefab->Clone(nullptr, [&](SceneObject& copy) {
        copy.SetPosition(request.pos);
        copy.SetRotation(request.rot);
        if (request.layer >= 0) copy.SetLayerBelow(request.layer);
    });
    made->SetParent(root, ePlace::KEEP_WORLD);
    made->SetLocalScale(request.scale);
    for (auto* renderer : made->GetAllBelow<Renderer>()) renderer->m_SortingLayer = SORTING_LAYERS[request.low];
    auto effect = New<EffectObject>();
    effect->m_ObjEffect = made;
    Instance()->m_ObjectList.push_back(effect);
    return effect;
}

void EffectManager::Update() {
    for (auto& effect : std::vector(m_ObjectList))
        if (effect->m_ObjEffect && !effect->m_ForcedDispClearReq) effect->SetPlaySpeed(m_EffectSpeed, nullptr);
    for (auto& effect : std::vector(m_ObjectList))
        if (effect->m_EraseReq || (!effect->m_ForcedDispClearReq && !effect->ChkAlive())) effect->SetDestroy();
    std::erase_if(m_ObjectList, [](auto& effect) { return !effect->m_ObjEffect; });
}

void EffectManager::SetEffectDeleteAll() {
    if (!IsValidInstance()) return;
    for (auto& effect : std::exchange(Instance()->m_ObjectList, {})) effect->SetDestroy();
}

void EffectManager::SetForcedDispClearAllReq(bool fg1) {
    if (IsValidInstance())
        for (auto& effect : Instance()->m_ObjectList)
            if (effect->m_ObjEffect) effect->SetForcedDispClearReq(fg1);
    m_ForcedDispClearAllFg = fg1;
}

// --- Requests

EffectManager::Effect EffectManager::SetEffectReq(int32_t eff_no, Vec3 pos, const Quat& rot, float scale, bool low) {
    return Make(eff_no, {pos, rot, scale, low ? SET_LAYER_UNDER_3D : SET_LAYER_ON_3D, low});
}
EffectManager::Effect EffectManager::SetEffectReqSpine(int32_t eff_no, Vec3 pos, const Quat& rot) {
    return Make(eff_no, {pos, rot, 1, SET_LAYER_SPINE});
}
EffectManager::Request EffectManager::OnCanvas(float posx, float posy, float euler, float scale, int32_t layer,
                                               bool low) {
    Request request{{}, Quat::RotZ(euler), scale, layer, low};
    ConvFromCanvasToEffectPos(request.pos.x, request.pos.y, request.pos.z, posx, posy);
    return request;
}
EffectManager::Effect EffectManager::SetEffectReqOnCanvas(int32_t eff_no, float posx, float posy, float euler,
                                                          float scale, bool low, bool) {
    return Make(eff_no, OnCanvas(posx, posy, euler, scale, SET_LAYER_CANVAS, low));
}
EffectManager::Effect EffectManager::SetEffectReqUnderCanvas(int32_t eff_no, float posx, float posy, float euler,
                                                             float scale) {
    return SetEffectReqOnCanvas(eff_no, posx, posy, euler, scale, true);
}
EffectManager::Effect EffectManager::SetEffectReqOnFade(int32_t eff_no, float posx, float posy, float euler,
                                                        float scale, bool, bool) {
    return Make(eff_no, OnCanvas(posx, posy, euler, scale, SET_LAYER_FADE, false));
}
EffectManager::Effect EffectManager::SetEffectReqCanvas(int32_t eff_no, float posx, float posy, int32_t layer,
                                                        float euler, float scale) {
    constexpr std::pair<int32_t, bool> LAYERS[] = {{SET_LAYER_CANVAS, false},
                                                   {SET_LAYER_CANVAS, true},
                                                   {SET_LAYER_SPINE, false},
                                                   {SET_LAYER_ON_3D, false},
                                                   {SET_LAYER_UNDER_3D, true}};
    auto [drawn, low] = layer >= 0 && layer < eEffectLayer::NUM ? LAYERS[layer] : std::pair{-1, false};
    return Make(eff_no, OnCanvas(posx, posy, euler, scale, drawn, low));
}

void EffectManager::SetEffectPosOnCanvas(EffectObject* obj, float posx, float posy) {
    if (!obj) return;
    Vec3 pos;
    ConvFromCanvasToEffectPos(pos.x, pos.y, pos.z, posx, posy);
    obj->SetPos(pos.x, pos.y, pos.z);
}

void EffectManager::ConvFromCanvasToEffectPos(float& retx, float& rety, float& retz, float posx, float posy) {
    float shape = static_cast<float>(Screen::Height()) / static_cast<float>(Screen::Width());
    bool tall = shape >= WIDE;
    float end = tall ? TALL : WIDEST;
    Vec2 size{tall ? 1334 : Map(shape, WIDE, end, 1334, 1622), tall ? Map(shape, WIDE, end, 750, 1000) : 750};
    Vec2 inset{tall ? 0 : Map(shape, WIDE, end, 0, 144), tall ? Map(shape, WIDE, end, 0, 126) : 0};
    Vec2 from = size * 0.5f - inset - Vec2{posx, posy};
    const CanvasRange &a = m_CanvasPosRange2[0], &b = m_CanvasPosRange2[tall ? 1 : 2];
    retx = Map(shape, WIDE, end, from.x * a.x, from.x * b.x) / 100;
    rety = Map(shape, WIDE, end, from.y * a.y, from.y * b.y) / 100;
    retz = Map(shape, WIDE, end, a.z, b.z);
}

// --- Tables

bool EffectManager::InitEffectParamAll() {
    if (m_InitEffectParamFg) return true;
    switch (m_StepInit) {
        case eStepInit::START:
        case eStepInit::OTHER_EFFECT_START:
            PresentationAssets::AddMakers();
            m_StepInit = eStepInit::OTHER_EFFECT_WAIT;
            Load("other_eff_set", "BundleEffectList", m_OtherEffectSetting, eStepInit::OTHER_EFFECT_INIT);
            return false;
        case eStepInit::OTHER_EFFECT_INIT:
            for (auto& row : m_EffectParam)
                if (!row.m_PrefabPath.empty() && !row.m_GachaFg)
                    row.m_EffectPrefab =
                        Find(m_OtherEffectSetting.get(), [&](auto& name) { return row.m_PrefabPath.ends_with(name); });
            [[fallthrough]];
        case eStepInit::CARD_EFFECT_START:
            m_StepInit = eStepInit::CARD_EFFECT_WAIT;
            Load("spn_eff_set", "SpineEffect", m_SpineEffectSetting, eStepInit::CARD_EFFECT_INIT);
            return false;
        case eStepInit::CARD_EFFECT_INIT:
            return m_InitEffectParamFg = true;
        default:
            return false;
    }
}

bool EffectManager::InitGachaEffectParamAll() {
    if (!std::exchange(m_InitEffectGachaFg, true))
        for (auto& row : m_EffectParam)
            if (!row.m_PrefabPath.empty() && row.m_GachaFg)
                row.m_EffectPrefab = UtilResource::Load("Effect/" + row.m_PrefabPath);
    return true;
}
void EffectManager::SetGachaEffectRelease() {
    if (!std::exchange(m_InitEffectGachaFg, false)) return;
    for (auto& row : m_EffectParam)
        if (row.m_GachaFg) row.m_EffectPrefab = nullptr;
}

SceneObject* EffectManager::GetEffectObject(int32_t eff_no) {
    return eff_no >= 0 && eff_no < static_cast<int32_t>(m_EffectParam.size())
               ? m_EffectParam[eff_no].m_EffectPrefab.Get()
               : nullptr;
}
int32_t EffectManager::GetEffectNoFromEffectName(const std::string& name) {
    auto found = std::ranges::find_if(m_EffectParam, [&](auto& row) { return row.m_PrefabPath.ends_with(name); });
    return found == m_EffectParam.end() ? -1 : static_cast<int32_t>(found - m_EffectParam.begin());
}
SceneObject* EffectManager::GetSpineEffectPrefab(const std::string& name) {
    return Find(m_SpineEffectSetting.get(), [&](auto& known) { return known == name; });
}
SpineEffectSetting::FrameData EffectManager::GetFrameData(const std::string& name) {
    if (!m_SpineEffectSetting || m_SpineEffectSetting->frame_data_list.empty()) return {};
    auto& list = m_SpineEffectSetting->frame_data_list;
    auto found = std::ranges::find(list, name, &SpineEffectSetting::FrameData::frame_name);
    return found == list.end() ? list.front() : *found;
}
