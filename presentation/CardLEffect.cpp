#include "presentation/CardLEffect.h"

#include <algorithm>
#include <cmath>

#include "assets/ComAssetBundle.h"
#include "assets/UiTexture.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/render/Camera.h"
#include "engine/scene/RecordAsset.h"
#include "engine/skeleton/SkelPlayer.h"
#include "game/GameUpdate.h"
#include "presentation/CardLSpineParent.h"
#include "presentation/CardShaders.h"
#include "ui/GameUiSpine.h"

namespace {
constexpr int32_t LAYER = GameUiSpine::SET_RT_LAYER;
// A picture, or the one of a texture set.
TexturePtr TextureOf(const Asset& asset) {
    if (auto texture = asset.As<Texture>()) return texture;
    auto* set = asset.Template() ? asset.Template()->Get<UiTextureSet>() : nullptr;
    return set ? set->Texture() : nullptr;
}
}  // namespace

MaterialPtr CardMaterial::Make(const FindTexture& find) const {
    auto material = std::make_shared<Material>(shader);
    for (auto& value : values) material->SetVector(value.name, {value.x, value.y, value.z, value.w});
    for (auto& picture : textures) material->SetTexture(picture.name, find(picture.texture));
    return material;
}

// --- The background, and which look the card has

std::string CardLEffect::BundleName(int32_t spineId) { return "cbg_" + ToTextPadded(spineId, 7) + "_set"; }
bool CardLEffect::HasLook(int32_t spineId) { return ComAssetBundle::ChkAssetBundleHash(BundleName(spineId)); }

CardLEffect::CardLEffect(RawImageEx* image, Slot type) : m_Image(image), m_Type(type) { Prepare(); }
void CardLEffect::Prepare() {
    static const bool known = [] {
        ResourceStore::AddMaker(".cardlook", &MakeRecordAsset<CardSpineSetting>);
        AddCardShaders();
        return true;
    }();
    (void)known;
}

void CardLEffect::CreateBgMesh() {
    auto* places = RenderTextureMan::Instance();
    if (m_CardBg || !places) return;
    m_CardBg = SceneObject::CreateRect("CardBg", places->BgCanvas());
    m_CardBg->SetActive(false);
    m_CardBg->SetLayer(LAYER);
    Rect place = places->GetDrawRect(m_Type);
    m_CardBg->GetRect()->SetAnchoredPosition({place.x, place.y});
    m_CardBg->GetRect()->SetSizeDelta(place.Size());
    m_CardBg->Add<RawImageEx>()->SetRaycastTarget(false);
}
void CardLEffect::ShowBg(RawImageEx* picture) {
    if (!m_CardBg || !picture || !picture->Texture()) return;
    auto* image = m_CardBg->Get<RawImageEx>();
    image->SetMaterial(nullptr);  // of another character's look
    image->SetTexture(picture->Texture());
    image->SetUvRect({0, 0, 1, 1});
    m_CardBg->SetActive(true);
}

void CardLEffect::CardSpineSet(GameUiSpine* spine, int32_t spineId, std::function<void()> shown) {
    m_Spine = spine;
    if (m_CardEffectParent) m_CardEffectParent->Destroy();
    m_CardSetting = nullptr;
    if (auto handle = std::exchange(m_Handle, nullptr)) handle->Release();
    if (m_Image && RenderTextureMan::Instance()) RenderTextureMan::Instance()->PasteRenderTexture(m_Image, m_Type);
    ++m_LoadCount;
    if (!HasLook(spineId)) {
        if (m_Image) m_Image->Owner()->SetActive(true);
        if (shown) shown();
        return;
    }
    m_BundleName = BundleName(spineId);
    m_Handle = ComAssetBundle::Load(m_BundleName, ToTextPadded(spineId, 7),
                                    [self = Ref<CardLEffect>(this), count = m_LoadCount, shown](const Asset& asset) {
                                        if (!self || self->m_LoadCount != count)
                                            return;  // released, or another character since
                                        self->m_CardSetting = asset.As<CardSpineSetting>();
                                        self->CardSettingSet();
                                        if (self->m_Image) self->m_Image->Owner()->SetActive(true);
                                        if (shown) shown();
                                    });
}

void CardLEffect::CardSettingSet() {
    auto* places = RenderTextureMan::Instance();
    if (!m_CardSetting || !places) return;
    auto find = [&](const std::string& name) { return FindTexture(name); };
    if (m_Spine) {
        if (!m_CardSetting->spine_skin.empty()) m_Spine->SetSkin(m_CardSetting->spine_skin);
        if (!m_CardSetting->spine_anim.empty())
            m_Spine->SetAnimeName(m_CardSetting->spine_anim, true, GameUiSpine::eSpineAnimType::MENU);
        auto* model = m_Spine->GetModSpineGameObject();
        m_SkeletonAnim = model ? model->GetBelow<SkelPlayer>() : nullptr;
    }
    if (m_CardBg) {
        m_BgMat = m_CardSetting->material_bg.Make(find);
        auto* image = m_CardBg->Get<RawImageEx>();
        image->SetTexture(m_BgMat->MainTexture());
        image->SetMaterial(m_BgMat);
        m_CardBg->SetActive(true);
    }
    if (!m_CardEffectParent) {
        m_CardEffectParent = SceneObject::Create("CardEffectParent");
        m_CardEffectParent->Add<CardLSpineParent>()->SetSpineObject(m_Spine);
    }
    if (!m_Image) return;
    // The shader sees the whole texture and finds the model's place in it.
    places->PasteRenderTexture(m_Image, m_Type);
    Rect place = m_Image->UvRect();
    m_Image->SetUvRect({0, 0, 1, 1});
    m_CardMat = m_CardSetting->material_card.Make(find);
    m_CardMat->SetVector("_UVScale", {place.x, place.y, place.width, place.height});
    m_CardMat->SetFloat("_DistortionScaleRT", places->GetRectScale(m_Type));
    m_Image->m_MaterialMul = m_CardMat;
    m_Image->SetMaterial(m_CardMat);
}

void CardLEffect::CardSettingRelease() {
    ++m_LoadCount;
    if (m_CardEffectParent) m_CardEffectParent->Destroy();
    if (m_CardBg) m_CardBg->Destroy();
    if (auto handle = std::exchange(m_Handle, nullptr)) handle->Release();
    m_CardSetting = nullptr;
}

// --- Every frame

void CardLEffect::CardUpdate() {
    auto* places = RenderTextureMan::Instance();
    if (!m_CardSetting || !places) return;
    float motion = 0;
    if (m_SkeletonAnim)
        motion = m_SkeletonAnim->Now() ? m_SkeletonAnim->Now()->ClipTime() : 0;
    else if (auto* model = m_Spine ? m_Spine->GetModSpineGameObject() : nullptr)
        m_SkeletonAnim = model->GetBelow<SkelPlayer>();
    Vec4 bias = places->GetViewportRectBias(m_Type);
    if (m_CardMat && m_CardMat->ShaderName() == CARD_SHADER) UpdateCard(*m_CardMat, motion, bias);
    if (m_BgMat && m_BgMat->ShaderName() == BG_SHADER) UpdateBg(*m_BgMat, motion, bias);
    // What they draw has changed.
    if (m_Image) m_Image->MarkDirty();
    if (m_CardBg) m_CardBg->Get<RawImageEx>()->MarkDirty();
    shader_time += GameUpdate::GetFrameSec();
}

// --- The skeleton

const SpineParentBase* CardLEffect::Skeleton() const {
    return m_CardEffectParent ? m_CardEffectParent->Get<CardLSpineParent>() : nullptr;
}
const Camera* CardLEffect::Eye() const {
    auto* places = RenderTextureMan::Instance();
    return places ? places->GetRenderCamera() : nullptr;
}
const SkelPose* CardLEffect::Pose() const {
    return m_CardEffectParent ? m_CardEffectParent->Get<CardLSpineParent>()->GetSpineSkeleton() : nullptr;
}
TexturePtr CardLEffect::FindTexture(const std::string& name) const { return TextureIn(m_BundleName, name); }
TexturePtr CardLEffect::TextureIn(const std::string& bundle, const std::string& name) {
    return TextureOf(ComAssetBundle::Get(bundle, name));
}
void CardLSpineParent::SetSpineObject(GameUiSpine* spineObj) {
    m_SpineObject = spineObj;
    Follow();
}
void CardLSpineParent::Follow() {
    auto* model = m_SpineObject ? m_SpineObject->GetModSpineGameObject() : nullptr;
    if (!model) return;
    Owner()->SetLocalPosition(model->LocalPosition());
    Owner()->SetLocalRotation(model->LocalRotation());
    Owner()->SetLocalScale(model->LocalScale());
}
SkelPose* CardLSpineParent::GetSpineSkeleton() const {
    auto* model = m_SpineObject ? m_SpineObject->GetModSpineGameObject() : nullptr;
    auto* player = model ? model->GetBelow<SkelPlayer>() : nullptr;
    return player ? player->Pose() : nullptr;
}
SkelBone* CardLSpineParent::GetSpineBone(const std::string& node_name) const {
    auto* pose = GetSpineSkeleton();
    return pose ? pose->FindBone(node_name) : nullptr;
}
SkelSlot* CardLSpineParent::GetSpineSlot(const std::string& slot_name) const {
    auto* pose = GetSpineSkeleton();
    return pose ? pose->FindSlot(slot_name) : nullptr;
}
