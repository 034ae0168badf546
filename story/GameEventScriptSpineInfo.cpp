#include "story/GameEventScriptSpineInfo.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/skeleton/SkelPlayer.h"
#include "game/GameUpdate.h"
#include "presentation/ModSpine.h"
#include "ui/GameUiSpine.h"

namespace {
using Anime = GameEventScriptSpineInfo::eCharaAnimeType;
using Skin = GameEventScriptSpineInfo::eCharaSkinType;
constexpr const char* WAIT = "00_wait";
constexpr const char* m_CharaAnimeName[] = {"",       "00_wait", "01_wait_btl", "10_atk",      "20_atk_pre",
                                            "30_dmg", "40_down", "50_prv",      "02_wait_trb", "20_prv",
                                            "30_spr", "40_cig",  "41_wait_cig"};
// What a hostess does from ACT_H00_WAIT on; everything before is waiting.
constexpr const char* m_HostessAnimeName[] = {"00_wait",   "01_wait_02", "10_joy",   "11_joy_02", "20_srw",
                                              "21_srw_02", "30_tch",     "31_tch02", "32_tch03"};
constexpr const char* m_CharaSkin[] = {"",           "00_nml",    "01_nml_dmg", "10_sml",     "11_sml_dmg", "20_ang",
                                       "21_ang_dmg", "30_spr",    "31_spr_dmg", "40_srw",     "41_srw_dmg", "11_sml_02",
                                       "21_ang_02",  "31_spr_02", "41_srw_02",  "00_nml",     "10_sml",     "50_joy",
                                       "20_ang",     "40_srw",    "30_spr",     "01_nml_blu", "11_sml_blu", "60_ser"};
static_assert(std::size(m_CharaSkin) == Skin::NUM && std::size(m_HostessAnimeName) == Anime::NUM - Anime::ACT_H00_WAIT);

constexpr float FADE_SPEED = 8, MOVE_SPEED = 5;
constexpr int32_t MODEL_LAYER = 11, SPINE_DIRECT_REF_CODE = 10000, HOSTESS = 12;

std::string MotionName(bool hostess, int32_t type) {
    if (type == Anime::NONE) return {};
    if (hostess && type >= Anime::ACT_H00_WAIT && type < Anime::NUM)
        return m_HostessAnimeName[type - Anime::ACT_H00_WAIT];
    if (!hostess && type > 0 && type < int32_t(std::size(m_CharaAnimeName))) return m_CharaAnimeName[type];
    return WAIT;
}
}  // namespace

GameEventScriptSpineInfo::GameEventScriptSpineInfo(int32_t id, const std::string& prefabName,
                                                   const std::string& assetName, int32_t, int32_t layoutType,
                                                   bool motion_stop)
    : m_ModelId(id),
      m_AssetName(assetName),
      m_PrefabName(prefabName),
      m_LayoutType(layoutType),
      m_MotionStop(motion_stop) {}
GameEventScriptSpineInfo::~GameEventScriptSpineInfo() { Destroy(); }

void GameEventScriptSpineInfo::Init() {
    m_Alpha = 0;
    m_UpdateFade = nullptr;
    m_UpdateMove = m_DispFlag = false;
}

void GameEventScriptSpineInfo::Destroy() {
    if (m_SpineMod) ChangeShader(nullptr);
    CharactorDrawBase::Delete(m_SpineMod);
    m_Call = false;
}

void GameEventScriptSpineInfo::SetCamera(Camera* camera) { m_Camera = camera; }

// --- Loading

void GameEventScriptSpineInfo::Update() {
    if (!m_SpineMod) return UpdateLoad();
    if (m_baraFunc) UpdateBara();
    if (m_UpdateFade) (this->*m_UpdateFade)();
    if (m_UpdateMove) UpdateMoveMain();
    ShaderCheck();
}

void GameEventScriptSpineInfo::UpdateLoad() {
    if (!m_Call || IsMissing()) return;
    bool idle = !ModSpine::IsLoading();
    m_SpineObject = ModSpine::CreateFromAssetbundle(m_AssetName, m_PrefabName);
    if (m_SpineObject)
        CreateModel(m_SpineObject);
    else if (idle)
        ++m_LoadFailures;
}

void GameEventScriptSpineInfo::CreateModel(SceneObject* prefab) {
    m_SpineMod = ModSpine::Create(prefab, {}, {}, m_MotionStop, GameParam::GetEffectData(m_ModelId),
                                  ModSpine::eCategory::EventScript);
    SetAlpha(0);
    m_AnimNameArray.clear(), m_SkinNameArray.clear(), m_DefaultShaderList.clear();
    if (auto* player = m_SpineMod->SkAnime()) {
        player->m_DefaultBlend = 1;
        for (auto& clip : player->m_Data->m_Clips) m_AnimNameArray.push_back(clip.name);
        for (auto& skin : player->m_Data->m_Skins) m_SkinNameArray.push_back(skin.name);
        GameSpineUtility::SetDefaultSpineAnimBrend(m_ModelId, player, true);
    }
    SetNextAnimeType(Anime::ACT_00_WAIT, true);
    Place();
    m_SpineMod->SetLayer(MODEL_LAYER);
    for (auto& material : Materials()) m_DefaultShaderList.push_back(material->Shader());
    if (m_ColorMaterial) ChangeShader(m_ColorMaterial);
    Active(false);
}

// It desynchronises those who came together.
void GameEventScriptSpineInfo::StartBara() {
    m_baraTest = RandomValue();
    m_baraFunc = true;
}
void GameEventScriptSpineInfo::UpdateBara() {
    m_baraTest -= GameUpdate::GetFrameSec();
    if (m_baraTest > 0) return;
    SetAnimType(Anime::ACT_00_WAIT, true, true);
    m_baraFunc = false;
}

// --- Place

void GameEventScriptSpineInfo::Place() {
    GameUiSpine::GetDispPos(m_ModelId, "talk_scene_" + std::to_string(m_PosId), m_SpineMod, m_Camera,
                            m_Default_Z_Position);
    m_Placed = m_SpineMod->LocalPosition();
}
// It stays as far from its place.
void GameEventScriptSpineInfo::PlaceAgain() {
    if (!m_SpineMod) return;
    const Vec3 away = m_SpineMod->LocalPosition() - m_Placed;
    Place();
    m_SpineMod->SetLocalPosition(m_Placed + away);
}

bool GameEventScriptSpineInfo::SetPosition(int32_t posid, bool mot_init) {
    m_Call = true;
    if (!m_SpineMod) return IsMissing();
    constexpr int32_t NORMAL = 0, LEFT = 2, RIGHT = 6;
    m_PosId = m_LayoutType == NORMAL ? posid : posid == 0 ? LEFT : RIGHT;
    m_UpdateFade = nullptr;
    m_UpdateMove = false;
    Place();
    if (!mot_init) m_SpineMod->SetAnimation(WAIT, true, {});
    Active(true);
    m_Alpha = 1;
    SetAlpha(1);
    return true;
}

bool GameEventScriptSpineInfo::SetScale(float size) {
    if (!m_SpineMod) return IsMissing();
    Place();
    if (size > 0) SetPriority(size < 1 ? -1 : size > 1 ? 1 : 0);
    return true;
}
bool GameEventScriptSpineInfo::SetPriority(int32_t value) {
    if (!m_SpineMod) return false;
    m_SpineMod->SetOrderInLayer(value);
    return true;
}

void GameEventScriptSpineInfo::IO_MoveInit(eMoveDierction dir, bool toHome) {
    m_UpdateMove = false;
    if (!m_SpineMod || dir < 0 || dir >= eMoveDierction::NUM) return;
    m_MoveValue = 1;
    m_MoveVertical = dir == eMoveDierction::UP || dir == eMoveDierction::DOWN;
    Vec3 now = m_SpineMod->LocalPosition();
    float at = m_MoveVertical ? now.y : now.x;
    float way = dir == eMoveDierction::UP || dir == eMoveDierction::RIGHT ? m_MoveValue : -m_MoveValue;
    m_MoveFrom = toHome ? at - way : at;
    m_MoveTo = toHome ? at : at + way;
    m_UpdateMove = true;
}
void GameEventScriptSpineInfo::UpdateMoveMain() {
    float step = MOVE_SPEED * GameUpdate::GetFrameSec(), rest = m_MoveTo - m_MoveFrom;
    m_MoveFrom = std::abs(rest) <= step ? m_MoveTo : m_MoveFrom + std::copysign(step, rest);
    Vec3 now = m_SpineMod->LocalPosition();
    (m_MoveVertical ? now.y : now.x) = m_MoveFrom;
    m_SpineMod->SetLocalPosition(now);
    m_UpdateMove = m_MoveFrom != m_MoveTo;
}

// --- Motions

SkelPlayer* GameEventScriptSpineInfo::Anim() const { return m_SpineMod ? m_SpineMod->SkAnime() : nullptr; }
bool GameEventScriptSpineInfo::HasAnim(const std::string& name) const {
    return std::ranges::find(m_AnimNameArray, name) != m_AnimNameArray.end();
}
bool GameEventScriptSpineInfo::HasSkin(const std::string& name) const {
    return std::ranges::find(m_SkinNameArray, name) != m_SkinNameArray.end();
}
bool GameEventScriptSpineInfo::IsHostess() const {
    const std::string& name = m_SpineMod->Owner()->Name();
    return name.size() >= 5 && ParseInt(name.substr(3, 2)) == HOSTESS;
}

void GameEventScriptSpineInfo::SetAnimType(int32_t type, bool loop, bool force) {
    if (!m_SpineMod) return;
    bool hostess = IsHostess();
    std::string name = MotionName(hostess, type);
    if (hostess && !HasAnim(name)) name += "_loop";
    if (!HasAnim(name)) return m_SpineMod->SetAnimation(WAIT, loop || hostess, {});
    if (force || m_SpineMod->AnimNameNow() != name) m_SpineMod->SetAnimation(name, loop, {});
}
void GameEventScriptSpineInfo::SetNextAnimeType(int32_t type, bool loop) {
    if (!m_SpineMod) return;
    m_SpineMod->SetNextAnimation(MotionName(IsHostess(), type), loop, {});
    StartBara();
}
void GameEventScriptSpineInfo::SetAnim(int32_t animNo, int32_t nextAnimNo) {
    SetAnimType(animNo, nextAnimNo == -1, false);
    if (nextAnimNo >= 0) SetNextAnimeType(nextAnimNo, true);
    m_baraFunc = false;
}
bool GameEventScriptSpineInfo::SetAnimName(const std::string& name, const std::string& next) {
    if (!m_SpineMod || !HasAnim(name)) return false;
    m_baraFunc = false;
    if (m_SpineMod->AnimNameNow() != name) m_SpineMod->SetAnimation(name, next.empty(), {});
    if (HasAnim(next)) m_SpineMod->SetNextAnimation(next, true, {});
    return true;
}
void GameEventScriptSpineInfo::AnimSpeed(float speed) {
    if (m_SpineMod) m_SpineMod->SetAnimSpeed(speed);
}

// --- Faces

bool GameEventScriptSpineInfo::SetSkin(int32_t skinNo) {
    m_Call = true;
    if (!m_SpineMod) return IsMissing();
    if (skinNo >= SPINE_DIRECT_REF_CODE) {
        char part[16];
        std::snprintf(part, sizeof(part), "%02d", skinNo - SPINE_DIRECT_REF_CODE);
        auto found = std::ranges::find_if(m_SkinNameArray, [&](auto& name) { return name.find(part) != name.npos; });
        if (found != m_SkinNameArray.end()) m_SpineMod->SetSkin(*found);
        return true;
    }
    if (m_AssetName.find("spn12") != m_AssetName.npos) {
        switch (skinNo) {
            case Skin::NML:
                skinNo = Skin::H_NML;
                break;
            case Skin::SML:
                skinNo = Skin::H_SML;
                break;
            case Skin::ANG:
                skinNo = Skin::H_ANG;
                break;
            case Skin::SPR:
                skinNo = Skin::H_SPR;
                break;
            case Skin::SRW:
                skinNo = Skin::H_SRW;
                break;
            default:
                break;
        }
    } else if (skinNo >= Skin::H_NML) {
        skinNo = Skin::NONE;
    }
    std::string name = skinNo >= 0 && skinNo < Skin::NUM ? m_CharaSkin[skinNo] : "";
    m_SpineMod->SetSkin(HasSkin(name) ? name : m_CharaSkin[Skin::NML]);
    return true;
}
bool GameEventScriptSpineInfo::SetSkinName(const std::string& name) {
    m_Call = true;
    if (!m_SpineMod) return IsMissing();
    if (HasSkin(name)) m_SpineMod->SetSkin(name);
    return true;
}

// --- Looks

void GameEventScriptSpineInfo::Active(bool flg) {
    if (!m_SpineMod) return;
    m_SpineMod->SetEnabled(flg);
    m_SpineMod->SetActive(flg);
    if (flg && m_SpineMod->SkAnime()) m_SpineMod->SkAnime()->SetEnabled(true);
}
void GameEventScriptSpineInfo::SetCameraEnable(bool enable) { Active(enable); }

void GameEventScriptSpineInfo::SetColor(float r, float g, float b) {
    if (auto* player = Anim(); player && player->Pose()) player->Pose()->m_Color = {r, g, b, player->Pose()->m_Color.a};
}
void GameEventScriptSpineInfo::SetAlpha(float a) {
    if (auto* player = Anim(); player && player->Pose()) player->Pose()->m_Color.a = a;
}

void GameEventScriptSpineInfo::FadeIn(float start) {
    m_Alpha = start;
    m_UpdateFade = &GameEventScriptSpineInfo::UpdateFadeIn;
}
void GameEventScriptSpineInfo::FadeOut(float start) {
    m_Alpha = start;
    m_UpdateFade = &GameEventScriptSpineInfo::UpdateFadeOut;
}
void GameEventScriptSpineInfo::UpdateFadeIn() {
    m_Alpha = std::min(m_Alpha + FADE_SPEED * GameUpdate::GetFrameSec(), 1.0f);
    if (m_Alpha == 1) m_UpdateFade = nullptr;
    SetAlpha(std::max(m_Alpha, 0.0f));
}
void GameEventScriptSpineInfo::UpdateFadeOut() {
    m_Alpha = std::max(m_Alpha - FADE_SPEED * GameUpdate::GetFrameSec(), 0.0f);
    if (m_Alpha == 0) m_UpdateFade = nullptr;
    SetAlpha(m_Alpha);
}

std::vector<MaterialPtr> GameEventScriptSpineInfo::Materials() const {
    auto* renderer = m_SpineMod ? m_SpineMod->Get<Renderer>() : nullptr;
    return renderer ? renderer->m_SharedMaterials : std::vector<MaterialPtr>();
}
void GameEventScriptSpineInfo::ChangeShader(const MaterialPtr& mat) {
    m_ColorMaterial = mat;
    if (mat)
        for (auto& material : Materials()) {
            for (const char* color : {"_Color0", "_Color1"}) material->SetColor(color, mat->GetColor(color));
            material->SetInt("_Mode", mat->GetInt("_Mode"));
        }
    ShaderCheck();
}
void GameEventScriptSpineInfo::ShaderCheck() {
    auto materials = Materials();
    for (size_t i = 0; i < std::min(materials.size(), m_DefaultShaderList.size()); ++i) {
        const Shader* wanted = m_ColorMaterial ? m_ColorMaterial->Shader() : m_DefaultShaderList[i];
        if (materials[i]->Shader() != wanted) materials[i]->SetShader(wanted);
    }
}
