#include "ui/GameUiSpine.h"

#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "engine/base/Number.h"
#include "engine/skeleton/SkelPlayer.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CameraAnimManager.h"
#include "presentation/ModSpine.h"
#include "presentation/SpineDispSetting.h"

namespace {
// By eCharaAnimeType. Hostesses have a list of their own.
constexpr const char* m_CharaAnimeName[] = {"",       "00_wait",    "01_wait_btl", "30_dmg",
                                            "10_atk", "20_atk_pre", "40_down",     "50_prv"};
constexpr const char* m_HostessAnimeName[] = {
    "",       "00_wait",  "00_wait", "00_wait",  "00_wait", "00_wait",  "00_wait", "01_wait_joy", "02_wait_srw",
    "10_joy", "11_joy02", "20_srw",  "21_srw02", "30_tch",  "31_tch02", "32_tch03"};
constexpr size_t TEMPLATE_PREFIX = 3;
constexpr int32_t LOAD_TRIES = 2;
}  // namespace

GameUiSpine::GameUiSpine(int32_t id, bool orthographic, eCategory in_spinePoolCategory)
    : m_Id(id), m_spinePoolCategory(in_spinePoolCategory) {
    char name[32];
    std::snprintf(name, sizeof(name), id < 0 ? "SpineCamera-%02d" : "SpineCamera%02d", std::abs(id));
    auto* object = SceneObject::Create(name);
    object->SetLocalPosition(m_CameraPos + CameraShift());
    m_Camera = object->Add<Camera>([&](Camera& camera) {
        camera.m_Clear = eCameraClear::DEPTH;
        camera.m_CullingMask = 1u << SET_LAYER;
        camera.m_Orthographic = orthographic;
    });
    m_CameraManager = New<CameraAnimManager>();
    m_CameraManager->Initialise(m_Camera, 1 << SET_LAYER);
    m_CameraManager->SetCameraPosition(m_CameraPos + CameraShift());
    m_CameraManager->SetCameraRotate({});
    m_Camera->m_Depth = -999;
}
GameUiSpine::GameUiSpine(RenderTextureMan::TYPE type, eCategory in_spinePoolCategory)
    : m_RtType(type), m_spinePoolCategory(in_spinePoolCategory) {}
GameUiSpine::~GameUiSpine() = default;

bool GameUiSpine::InitModelStartAssetbundle(Text prefabName, Text assetName, eCharaType type) {
    m_PrefabName = prefabName;
    m_AssetName = assetName;
    m_CharaType = type;
    m_Prefab = ModSpine::CreateFromAssetbundle(assetName, prefabName);
    m_ModelId = prefabName.size() > TEMPLATE_PREFIX ? prefabName.substr(TEMPLATE_PREFIX) : std::string();
    return true;
}

void GameUiSpine::ContMain(bool motion_stop) {
    if (m_Phase == ePhase::LOAD_WAIT) {
        if (!m_Prefab && !m_PrefabName.empty()) {
            bool idle = !ModSpine::IsLoading();
            m_Prefab = ModSpine::CreateFromAssetbundle(m_AssetName, m_PrefabName);
            if (!m_Prefab && idle) ++m_LoadFailures;
        }
        if (CreateModel(motion_stop)) m_Phase = ePhase::MAIN;
    } else if (m_ActiveFg) {
        UpdatePos();
    }
}

bool GameUiSpine::CreateModel(bool motion_stop) {
    auto number = ParseInt(m_ModelId);
    auto* effects = number ? GameParam::GetEffectData(*number) : nullptr;
    if (m_Prefab) m_ModSpine = ModSpine::Create(m_Prefab, {}, {}, motion_stop, effects, m_spinePoolCategory);
    // The screen goes on without its character when there is no such model.
    else if (m_LoadFailures > LOAD_TRIES)
        m_ModSpine = SceneObject::Create(m_PrefabName)->Add<ModSpine>();
    if (!m_ModSpine) return false;
    SetPos(0, 0, 10);
    m_ModRot = {};
    m_ModSpine->SetLayer(m_RtType ? SET_RT_LAYER : SET_LAYER);
    m_ModSpine->SetPosition(m_ModPos);
    m_ModSpine->SetRotationXYZ(m_ModRot);
    SetScale(m_ScaleDef);
    SetAlpha(1);
    if (m_ModSpine->SkAnime())
        GameSpineUtility::SetDefaultSpineAnimBrend(number.value_or(0), m_ModSpine->SkAnime(), true);
    SetAnimeType(eCharaAnimeType::WAIT, true, eSpineAnimType::MENU);
    SetActiveFg(true);
    return true;
}

void GameUiSpine::SetRelease() {
    if (m_Camera) m_Camera->Owner()->Destroy();
    CharactorDrawBase::Delete(m_ModSpine);
    UtilGame::SafeRelease(m_CameraManager);
    if (auto* places = RenderTextureMan::Instance()) places->DisableDrawRect(m_RtType);
}

// --- How it is shown

SceneObject* GameUiSpine::GetModSpineGameObject() const { return m_ModSpine ? m_ModSpine->Owner() : nullptr; }

void GameUiSpine::SetLayer(RawImageEx* image, bool big_size, int32_t size_x, int32_t size_y) {
    if (m_RtType) {
        if (auto* places = RenderTextureMan::Instance()) places->PasteRenderTexture(image, m_RtType);
    } else if (m_CameraManager)
        m_CameraManager->PasteRenderTexture(image, big_size, size_x, size_y);
}
bool GameUiSpine::SetActiveFg(bool fg1) {
    if (!m_ModSpine) return false;
    if (m_ActiveFg != fg1) m_ModSpine->SetActive(fg1);
    m_ActiveFg = fg1;
    return true;
}
void GameUiSpine::SetScale(Vec3 scale) {
    if (m_ModSpine) m_ModSpine->SetLocalScale(scale);
}
void GameUiSpine::SetAnimeSpeed(float speed) {
    if (m_ModSpine) m_ModSpine->SetAnimSpeed(speed);
}

namespace {
SkelPose* PoseOf(const ModSpine* model) { return model && model->SkAnime() ? model->SkAnime()->Pose() : nullptr; }
}  // namespace

void GameUiSpine::SetColor(float r1, float g1, float b1) {
    if (auto* pose = PoseOf(m_ModSpine)) pose->m_Color = {r1, g1, b1, pose->m_Color.a};
}
void GameUiSpine::SetAlpha(float alpha) {
    if (auto* pose = PoseOf(m_ModSpine)) pose->m_Color.a = alpha;
}
void GameUiSpine::SetDepth(float depth) {
    if (m_Camera) m_Camera->m_Depth = depth;
}
void GameUiSpine::SetCameraAspect(float aspect) {
    if (m_Camera) m_Camera->m_Aspect = aspect;
}
void GameUiSpine::SetCameraEnabled(bool enabled) {
    if (m_Camera) m_Camera->SetEnabled(enabled);
}
void GameUiSpine::SetCameraView(Rect part, float shift_x) {
    if (!m_Camera) return;
    m_Camera->m_Viewport = part;
    m_Camera->Owner()->SetLocalPosition(m_CameraPos + CameraShift() + Vec3(shift_x, 0, 0));
}
bool GameUiSpine::IsCameraEnabled() const { return m_Camera && m_Camera->IsEnabled(); }
const Shader* GameUiSpine::ChangeShader(const Shader* sd) {
    auto* renderer = m_ModSpine ? m_ModSpine->Get<Renderer>() : nullptr;
    MaterialPtr material = renderer ? renderer->FirstMaterial() : nullptr;
    if (!material) return nullptr;
    auto* before = material->Shader();
    if (sd) material->SetShader(sd);
    return before;
}
void GameUiSpine::GetResourceSize(int32_t& width, int32_t& height) const {
    auto* pose = PoseOf(m_ModSpine);
    width = pose ? ToInt(pose->Data().m_Width) : 0;
    height = pose ? ToInt(pose->Data().m_Height) : 0;
}

// --- Moving

void GameUiSpine::MoveSpineAnim(Vec3 start, Vec3 end, float time, bool is_in) {
    m_MovePos_From = start;
    m_MovePos_To = end;
    m_AnimTime = 0;
    m_TargetTime = time;
    m_IsAnimFadeIn = is_in;
}

void GameUiSpine::UpdatePos() {
    if (!m_ModSpine) return;
    Vec3 offset = m_MovePos_To;
    if (m_AnimTime < m_TargetTime) {
        float t = m_AnimTime / m_TargetTime;
        offset = Lerp(m_MovePos_From, m_MovePos_To, t);
        m_AnimTime += GameUpdate::GetFrameSec();
        if (m_AnimTime >= m_TargetTime) t = 1;
        SetAlpha(m_IsAnimFadeIn ? t : 1 - t);
    }
    m_ModSpine->SetPosition(m_ModPos + offset);
    m_ModSpine->SetRotationXYZ(m_ModRot);
}

// --- Motions

std::string GameUiSpine::MotionName(eCharaAnimeType type) const {
    auto* object = GetModSpineGameObject();
    bool hostess = object && object->Name().size() > 4 && object->Name().compare(3, 2, "12") == 0;
    auto find = [&](auto& names) {
        return type >= 0 && static_cast<size_t>(type) < std::size(names) ? names[type] : "";
    };
    return hostess ? find(m_HostessAnimeName) : find(m_CharaAnimeName);
}
std::string GameUiSpine::SkinOf(Text animName, eSpineAnimType use, Text otherwise) const {
    std::string skin, other;
    return GameParam::GetSpineAnimData(skin, other, m_ModelId, animName, use) ? skin : otherwise;
}

void GameUiSpine::SetAnimeType(eCharaAnimeType type, bool loop, eSpineAnimType use, bool force) {
    std::string name = MotionName(type);
    if (!name.empty() && (force || GetCurrentAnim() != name)) SetAnimeName(name, loop, use);
}
void GameUiSpine::SetAnimeName(Text animName, bool loop, eSpineAnimType use, Text skin) {
    SetAnimeNameAsSkinName(animName, loop, SkinOf(animName, use, skin));
}
void GameUiSpine::SetAnimeNameAsSkinName(Text animName, bool loop, Text skin) {
    if (m_ModSpine) m_ModSpine->SetAnimation(animName, loop, skin);
}
void GameUiSpine::SetNextAnimeType(eCharaAnimeType type, bool loop, eSpineAnimType use) {
    std::string name = MotionName(type);
    if (!name.empty()) SetNextAnimeName(name, loop, use);
}
void GameUiSpine::SetNextAnimeName(Text animName, bool loop, eSpineAnimType use, Text skin) {
    if (m_ModSpine) m_ModSpine->SetNextAnimation(animName, loop, SkinOf(animName, use, skin));
}
bool GameUiSpine::IsExistAnim(Text animName, eSpineAnimType use) const {
    std::string skin, other;
    return GameParam::GetSpineAnimData(skin, other, m_ModelId, animName, use);
}
bool GameUiSpine::HasMotion(Text animationName) const {
    auto* pose = PoseOf(m_ModSpine);
    return pose && pose->Data().FindClip(animationName);
}
std::string GameUiSpine::GetCurrentAnim() const { return m_ModSpine ? m_ModSpine->AnimNameNow() : std::string(); }
bool GameUiSpine::IsSetNextAnim() const { return m_ModSpine && !m_ModSpine->AnimNameNext().empty(); }
void GameUiSpine::SetSkin(Text name) {
    if (m_ModSpine) m_ModSpine->SetSkin(name);
}
void GameUiSpine::SetUseDummyMotion(bool value) {
    if (m_ModSpine) m_ModSpine->SetUseDummyMotion(value);
}

bool GameUiSpine::CheckSpineCollider(Vec3 screen_pos) {
    if (!m_ModSpine || !m_CameraManager || !m_Camera || !GameUpdate::IsCanvasRaycastEnable()) return false;
    m_ModSpine->Owner()->GetOrAdd<MeshCollider>();
    RayHit hit;
    return m_CameraManager->CheckHitRayTarget(screen_pos, hit, m_Camera->m_Depth);
}

// --- Named places

const GameSpineSetting::SpinePos* GameUiSpine::FindPlace(Text disp_id) {
    return SpineDispSetting::Instance() ? SpineDispSetting::Instance()->GetSpinePos(disp_id) : nullptr;
}
GameUiSpine::Place GameUiSpine::PlaceOf(const GameSpineSetting::SpinePos& at, int32_t spine_id, float posz,
                                        float other_scale) {
    using eKindType = GameParamSpine::eKindType;
    float offx = 0, offy = 0, rotz = 0, scale = 1, speed = 1;
    GameParam::GetSpineParam(offx, offy, rotz, scale, speed, spine_id,
                             at.base_foot ? eKindType::BASE_FOOT : eKindType::BASE_FACE);
    Vec4 point = SpineDispSetting::GetDispInfo(at);
    float size = point.z * other_scale;
    return {{point.x + offx * size, point.y + offy * size, posz}, rotz, size * scale, speed};
}

void GameUiSpine::SetDispPos(int32_t spine_id, Text disp_id) {
    auto* at = FindPlace(disp_id);
    if (!at) return;
    SetDepth(static_cast<float>(at->depth));
    Place place = PlaceOf(*at, spine_id, m_ModPos.z, 1);
    m_PlacedModel = spine_id, m_PlacedAt = disp_id;
    m_Placed = {place.pos.x, place.pos.y};
    SetPos(place.pos);
    SetRot(0, 0, place.rotz);
    SetScale(place.scale);
    SetAnimeSpeed(place.speed);
}
// It keeps what its owner has moved it by.
void GameUiSpine::PlaceAgain() {
    auto* at = m_PlacedAt.empty() ? nullptr : FindPlace(m_PlacedAt);
    if (!at) return;
    const Place place = PlaceOf(*at, m_PlacedModel, m_ModPos.z, 1);
    m_ModPos = m_ModPos + Vec3(place.pos.x - m_Placed.x, place.pos.y - m_Placed.y);
    m_Placed = {place.pos.x, place.pos.y};
    SetScale(place.scale);
    UpdatePos();  // not every screen steps a figure that stands
}
Vec3 GameUiSpine::GetDispPos(int32_t spine_id, Text disp_id) const {
    auto* at = FindPlace(disp_id);
    return at ? PlaceOf(*at, spine_id, 0, 1).pos : Vec3();
}
void GameUiSpine::GetDispPos(Vec3& pos, Vec3& rot, Vec3& scale, float& speed, int32_t spine_id, Text disp_id,
                             float posz, float other_scale) {
    auto* at = FindPlace(disp_id);
    if (!at) return;
    Place place = PlaceOf(*at, spine_id, posz, other_scale);
    pos = place.pos;
    rot = {0, 0, place.rotz};
    scale = {place.scale, place.scale, place.scale};
    speed = place.speed;
}
void GameUiSpine::GetDispPos(int32_t spine_id, Text disp_id, CharactorDrawBase* spine, Camera* cam, float posz,
                             float other_scale, float off_x, float off_y) {
    auto* at = FindPlace(disp_id);
    if (!at) return;
    if (cam) {
        cam->Owner()->SetLocalPosition(m_CameraPos);
        cam->m_Depth = static_cast<float>(at->depth);
    }
    if (!spine) return;
    Place place = PlaceOf(*at, spine_id, posz, other_scale);
    spine->SetPosition(place.pos + Vec3(off_x, off_y));
    spine->SetRotationXYZ({0, 0, place.rotz});
    spine->SetLocalScale({place.scale, place.scale, place.scale});
    spine->SetAnimSpeed(place.speed);
}
Vec3 GameUiSpine::GetDispPos(float camera_ofs_x, float camera_ofs_y, float locate_x, float locate_y, float locate_scale,
                             int32_t spine_id, SceneObject* spine, float posz, float other_scale) {
    GameSpineSetting::SpinePos at{"", GameSpineSetting::ANCHOR::CC, locate_x, locate_y, locate_scale, 0, true};
    Place place = PlaceOf(at, spine_id, posz, other_scale);
    if (spine) {
        spine->SetPosition(place.pos + Vec3(camera_ofs_x, camera_ofs_y));
        spine->SetRotation(Quat::RotZ(place.rotz));
        spine->SetLocalScale(place.scale);
    }
    return place.pos;
}
