/*
 * Shows characters in two ways: drawn into a shared texture for a picture of a layout, or as a
 * model of their own in the scene. Both start a load and then have to be polled once a frame until
 * it is over. A new request releases the character before it, and an unknown character counts as
 * ready, so nobody waits for one that won't come.
 */
#include "features/gvg/battle/ImageCutin.h"

#include "battle/panel/BtlPanelMaterial.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamChara.h"
#include "engine/canvas/CanvasImage.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "game/UtilGame.h"
#include "presentation/ModSpine.h"
#include "ui/GameUiObject.h"

namespace {
constexpr const char *WAIT = "00_wait", *ATTACK = "10_atk", *NORMAL = "00_nml", *ANGRY = "20_ang";
constexpr int32_t LOAD_TRIES = 3;
constexpr RenderTextureMan::TYPE PLACES[] = {RenderTextureMan::TYPE::GVG_BTL_FRONT_CUTIN0,
                                             RenderTextureMan::TYPE::GVG_BTL_FRONT_CUTIN1};
}  // namespace

// The model's x, y and scale are relative to the place and are all multiplied by at.w, the
// vertical one too. With at.x = 100, at.w = 400 and x = 0.5 the character stands at 300.
void PlaceInTexture(GameUiSpine& spine, RenderTextureMan::TYPE place, int32_t spineID, int32_t kind) {
    auto* places = RenderTextureMan::Instance();
    if (!places) return;
    Vec4 at = places->EnableDrawRect(place);
    float x = 0, y = 0, angle = 0, scale = 1, speed = 1;
    GameParam::GetSpineParam(x, y, angle, scale, speed, spineID, kind);
    spine.SetColor(1, 1, 1);
    spine.SetPos(at.x + at.w * x, at.y + at.w * y, at.z);
    spine.SetRotZ(angle);
    spine.SetScale(at.w * scale);
}

// Release leaves the object ready, so an unknown character ends here with nothing to wait for.
// m_ID picks the place in the texture and has to be 0 or 1. The pause is lifted here, so SetPause
// has to follow the request.
void ImageCutin::RequestLoad(int32_t charaID, RawImageEx* image, bool isDamage) {
    Release();
    auto* chara = GameParam::GetCharaFromDataIdOrNull(charaID);
    if (!chara) return;
    m_IsReady = m_Pause = false;
    m_WillAttack = !isDamage;
    m_SpineID = chara->GetSpineNo();
    std::string asset, name;
    chara->GetSpineName(asset, name);
    m_Spine = New<GameUiSpine>(PLACES[m_ID], GameUiSpine::eCategory::GvG);
    m_Spine->InitModelStartAssetbundle(name, asset);
    if (image) m_Spine->SetLayer(image);
}

void ImageCutin::Show(int32_t charaID, GameUiObject& plate, const std::string& name, const std::string& parent,
                      const std::string& path) {
    auto* image = plate.GetRawImageEx(name, parent);
    // An extra cut-in ID above 0 replaces whichever character was asked for.
    RequestLoad(GvGBtlStateContext::m_ExCutinCharaID > 0 ? GvGBtlStateContext::m_ExCutinCharaID : charaID, image);
    if (!image || !m_Spine) return;
    SetFadingEdges(*image, path);
}

void ImageCutin::Update() {
    if (!m_Spine) return;
    if (!m_IsReady) {
        m_Spine->ContMain(true);
        if (!m_Spine->IsReady()) return;
        m_IsReady = true;
        // Position and animation can be set only once the model is ready. The same call then goes
        // on to the strike, unless it is held back.
        PlaceInTexture(*m_Spine, PLACES[m_ID], m_SpineID, GameParamSpine::eKindType::BASE_FOOT);
        m_Spine->SetAnimeName(WAIT, true, GameUiSpine::eSpineAnimType::MENU, NORMAL);
    }
    m_Spine->ContMain(true);
    // A pause holds back only the strike, not the animation. m_WillAttack stays set meanwhile, so
    // the strike follows once the pause ends.
    if (!m_WillAttack || m_Pause) return;
    m_WillAttack = false;
    m_Spine->SetAnimeName(ATTACK, false, GameUiSpine::eSpineAnimType::BATTLE, ANGRY);
    // Queued behind the strike, which does not loop, so the character goes back to waiting with
    // its normal face.
    m_Spine->SetNextAnimeName(WAIT, true, GameUiSpine::eSpineAnimType::MENU, NORMAL);
}

void ImageCutin::SetActive(bool flag) {
    if (m_Spine) m_Spine->SetActiveFg(flag);
}

void ImageCutin::Release() {
    UtilGame::SafeRelease(m_Spine);
    m_IsReady = true;
}

// --- A model of its own

void ModSpineObject::Start(int32_t modelID) {
    Release();
    ParamChara::GetSpineNameFromSpineNo(m_AssetName, m_PrefabName, modelID);
    m_LoadFailures = 0;
    m_IsLoading = true;
}
void ModSpineObject::ModSpLoadStart(int32_t charaID) {
    auto* chara = GameParam::GetCharaFromDataIdOrNull(charaID);
    // The old model goes even if the new character is unknown; the load then counts as complete
    // and SpineMod() is null.
    if (!chara) return Release();
    m_SpineNo = chara->GetSpineNo();
    Start(m_SpineNo);
}
void ModSpineObject::ModSpLoadStartModelID(int32_t modelID) { Start(modelID); }

void ModSpineObject::UpdateLoad() {
    if (!m_IsLoading) return;
    bool idle = !ModSpine::IsLoading();
    auto* prefab = ModSpine::CreateFromAssetbundle(m_AssetName, m_PrefabName);
    if (!prefab) {
        // Misses count only while the loader is idle, and the fourth ends the load.
        // ModSpIsLoadComplete is then true without a model, so users have to check SpineMod().
        m_IsLoading = !idle || ++m_LoadFailures <= LOAD_TRIES;  // without it nobody is seen
        return;
    }
    m_SpineMod = ModSpine::Create(prefab, {}, {}, true, nullptr, ModSpine::eCategory::None);
    m_IsLoading = false;
    if (!m_SpineMod) return;
    m_SpineMod->SetLayer(LAYER);
    // Hidden as soon as it is made, so it does not show before its user calls ModSpEnable.
    ModSpEnable(false);
}
void ModSpineObject::ModSpEnable(bool flag) {
    if (m_SpineMod) m_SpineMod->SetActive(flag);
}
// Also ends a load that is still under way, as UpdateLoad does nothing once m_IsLoading is false.
void ModSpineObject::Release() {
    ModSpine::Delete(m_SpineMod);
    m_SpineMod = nullptr;
    m_IsLoading = false;
}
