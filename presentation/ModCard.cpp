/*
 * Loads battle cards and moves them frame by frame. CreateFromAssetbundle is meant to be polled:
 * it starts a load, returns none meanwhile and later hands over the asset, from which Create
 * builds the frame with its picture, border and marks. Setters such as SetTarget or SetPosition
 * record a state, and Update turns it into place, turn, marks and drawing order, adding sway,
 * entrance and attack. The character's own model, if one is given, appears for about a second of
 * each attack.
 */
#include "presentation/ModCard.h"

#include <cmath>
#include <map>

#include "assets/ComAssetBundle.h"
#include "engine/base/Random.h"
#include "engine/render/ParticleSystem.h"
#include "engine/skeleton/SkelPlayer.h"
#include "game/GameUpdate.h"
#include "presentation/EffectManager.h"
#include "presentation/ModSpine.h"

namespace {
constexpr float PI = 3.14159265f, MARK_SCALE = 0.12f, MOTION_TIME = 0.8f;
constexpr int32_t ORDER_BEHIND = -10;

// One entry a path while it loads; a failed one is forgotten.
using CardAsset = std::shared_ptr<const BtlCardAsset>;
// A null entry means that the load is under way, a filled one that the asset waits to be fetched,
// and no entry that nothing has been asked or that the load failed.
std::map<std::string, CardAsset>& Loads() {
    static std::map<std::string, CardAsset> loads;
    return loads;
}

// Without a prefab the mark is null, which Show accepts, so a frame may lack any of its marks.
SceneObject* MakeMark(SceneObject* prefab, SceneObject* root, bool active) {
    if (!prefab) return nullptr;
    auto* mark = prefab->Clone(root, [&](SceneObject& made) { made.SetActive(active); });
    mark->SetLocalScale(MARK_SCALE);
    return mark;
}
void Show(SceneObject* mark, bool shown) {
    if (mark) mark->SetActive(shown);
}
}  // namespace

std::shared_ptr<const BtlCardAsset> ModCard::CreateFromAssetbundle(const std::string& path,
                                                                   const std::string& pre_name) {
    PresentationAssets::AddMakers();
    const std::string key = path + "/" + pre_name;
    if (auto found = Loads().find(key); found != Loads().end()) {
        auto asset = found->second;
        // Handing the asset over ends the entry: the caller holds it from now on, and a later call
        // loads again. The pointer was copied first because erasing destroys the entry.
        if (asset) Loads().erase(found);
        return asset;
    }
    // Entered before the load starts, so that IsLoading is true at once and a callback that ran
    // immediately would not have its result overwritten.
    Loads()[key] = nullptr;
    ComAssetBundle::LoadOnce(path, pre_name, [key](const Asset& asset) {
        if (auto card = asset.As<BtlCardAsset>()) {
            Loads()[key] = card;
        } else {
            LogWarning("there is no battle card " + key);
            Loads().erase(key);
        }
    });
    return nullptr;
}

bool ModCard::IsLoading(const std::string& path, const std::string& pre_name) {
    auto found = Loads().find(path + "/" + pre_name);
    return found != Loads().end() && !found->second;
}

ModCard* ModCard::Create(std::shared_ptr<const BtlCardAsset> btl_card_asset, SceneObject* boss_aura, int32_t model_type,
                         Vec3 pos, const Quat& rot, CharactorDrawBase* spine) {
    auto* root = SceneObject::Create("btlcard_root");
    root->SetPosition(pos);
    root->SetRotation(rot);
    auto* card = root->Add<ModCard>();
    card->m_Pos = pos;
    // Kept as angles because Update adds the entrance and damage turns to them before it makes a
    // rotation.
    card->m_Rot = rot.EulerDegrees();
    card->m_BtlCardAsset = std::move(btl_card_asset);
    card->Initialize(EffectManager::GetFrameData(card->m_BtlCardAsset ? card->m_BtlCardAsset->frame_mdl : ""),
                     boss_aura, model_type, spine);
    return card;
}

void ModCard::Initialize(const SpineEffectSetting::FrameData& frame, SceneObject* boss_aura, int32_t model_type,
                         CharactorDrawBase* spine) {
    m_RootInstance = Owner();
    if (frame.frame) m_ModelInstance = frame.frame->Clone(Owner());
    if (auto picture = OwnMaterial("c_chara"); picture && m_BtlCardAsset)
        picture->SetMainTexture(m_BtlCardAsset->btl_card_tex);
    auto border = OwnMaterial("c_frame");
    // A type without a texture leaves the border as the template has it: with two textures, types
    // 0 and 1 change it and 2 does not.
    if (border && model_type >= 0 && model_type < static_cast<int32_t>(frame.attribute_texture.size()))
        border->SetMainTexture(frame.attribute_texture[model_type]);
    m_Spine = spine;
    if (spine && spine->Owner()) m_ModSkeletonAnime = spine->Get<SkelPlayer>();
    // The marks are cloned after the frame, so with a full set the children are frame, attack,
    // selection, impossible selection and aura, in that order.
    m_AtEff = MakeMark(frame.at_eff, Owner(), true);
    m_SlEff = MakeMark(frame.sl_eff, Owner(), false);
    m_ImpossibleSlEff = MakeMark(frame.impossible_sl_eff, Owner(), false);
    m_BossAuraEff = MakeMark(boss_aura, Owner(), true);
    if (m_AtEff)
        for (auto* particles : m_AtEff->GetAllBelow<ParticleSystem>()) m_AtParticleSystem.push_back(particles);
    for (auto& particles : m_AtParticleSystem) particles->Stop();
}

MaterialPtr ModCard::OwnMaterial(const char* child) {
    auto* part = m_ModelInstance ? m_ModelInstance->FindBelow(child) : nullptr;
    auto* renderer = part ? part->Get<Renderer>() : nullptr;
    return renderer ? renderer->FirstMaterial() : nullptr;
}

// Does nothing if the new shader is unknown, so the materials keep what they have.
void ModCard::changeShader(SceneObject* target, const std::string& ShaderName_to, const std::string& ShaderName_from) {
    const Shader* shader = Shader::Find(ShaderName_to);
    if (!target || !shader) return;
    for (auto* renderer : target->GetAllBelow<Renderer>())
        for (auto& material : renderer->Materials())
            if (ShaderName_from.empty() || material->ShaderName() == ShaderName_from) material->SetShader(shader);
}
void ModCard::SetMaterialColor(const Color& color) {
    if (!m_ModelInstance) return;
    for (auto* renderer : m_ModelInstance->GetAllBelow<MeshRenderer>())
        for (auto& material : renderer->Materials()) material->SetColor("_ColorMask", color);
}
void ModCard::SetCardOrderInLayer(int32_t order_in_layer) {
    // Without a model the order is not recorded either, as the test stops before the exchange.
    // Otherwise the renderers are visited only on a change; the initial 100 differs from both
    // orders Update uses, so its first call gets through.
    if (!m_ModelInstance || std::exchange(m_CardOrderInLayer, order_in_layer) == order_in_layer) return;
    for (auto* renderer : m_ModelInstance->GetAllBelow<Renderer>()) renderer->m_SortingOrder = order_in_layer;
}

// --- As a character

Vec3 ModCard::LocalPosition() const { return Owner()->LocalPosition(); }
void ModCard::SetLocalPosition(Vec3 position) { Owner()->SetLocalPosition(position); }
Quat ModCard::Rotation() const { return Owner()->Rotation(); }
void ModCard::SetRotation(const Quat& rotation) { Owner()->SetRotation(rotation); }
Vec3 ModCard::LocalScale() const { return Owner()->LocalScale(); }
// Update computes m_AtkScl but does not write the scale, so the growth shows only if this is
// called during the attack. At the peak a scale of 1 becomes 1.6.
void ModCard::SetLocalScale(Vec3 scale) { Owner()->SetLocalScale(scale + Vec3{m_AtkScl, m_AtkScl, m_AtkScl}); }
void ModCard::SetLayer(int32_t layer) { Owner()->SetLayerBelow(layer); }
int32_t ModCard::GetLayer() const { return Owner()->Layer(); }

void ModCard::SetActive(bool active) {
    Owner()->SetActive(active);
    for (auto& particles : m_AtParticleSystem)
        if (particles) particles->Stop();
    // Hidden whichever way the card is switched; while an attack runs, the next Update shows it
    // again.
    if (m_Spine) m_Spine->SetActive(false);
}

void ModCard::SetAnimation(const std::string& name, bool, const std::string&, eAnimUseType) {
    m_AnimNameNow = name;
    m_AnimNameNext.clear();
    m_AnimLoopNext = false;
    if (name == "10_atk") {
        // The phase runs from 0 to PI at 8 * PI a second, so the card grows and shrinks back
        // within an eighth of a second; the character's phase below takes a whole second.
        m_Atak = {0, 8 * PI};
        m_AtakSpn = {0, 1};
        for (auto& particles : m_AtParticleSystem)
            if (particles) particles->Play();
    }
    m_MotionKeyTime = m_MotionKeyTimeOld = 0;
}
// Call it after SetAnimation, which clears the next motion, and before MOTION_TIME is reached,
// since Update looks for it only at that moment.
void ModCard::SetNextAnimation(const std::string& name, bool loop, const std::string&, eAnimUseType type) {
    m_AnimNameNext = name;
    m_AnimLoopNext = loop;
    m_MotUseTypeNext = type;
}

void ModCard::SetBoneAddRotBase(float degrees) {
    m_DamageRot = degrees;
    float turn = degrees * DEGREES_TO_RADIANS;
    // The shift that makes the turn pivot 3 units below the card: at 90 degrees it is (-3, -3), at
    // 0 nothing.
    m_DamageRotMove.x = -3 * std::sin(turn);
    m_DamageRotMove.y = -3 * (1 - std::cos(turn));
}

void ModCard::Enter() {
    // At speed 1 the card stands up from lying in 90 / 180 = 0.5 s and rises its 2 units in 2 / 5
    // = 0.4 s.
    m_RotStart = 90, m_RotStartSpd = 180;
    m_MovStart = -2, m_MovStartSpd = 5;
}

void ModCard::SetColor(float r, float g, float b) {
    m_Color = {r, g, b, m_Color.a};
    SetMaterialColor(m_Color);
    if (m_ModSkeletonAnime && m_ModSkeletonAnime->Pose())
        m_ModSkeletonAnime->Pose()->m_Color = {r, g, b, m_ModSkeletonAnime->Pose()->m_Color.a};
}
void ModCard::SetAlpha(float a) {
    m_Color.a = a;
    SetMaterialColor(m_Color);
    SetSpineAlpha();
}
void ModCard::SetSpineAlpha() {
    // The attack's fade and the card's own alpha multiply: half of each gives a quarter.
    if (m_ModSkeletonAnime && m_ModSkeletonAnime->Pose())
        m_ModSkeletonAnime->Pose()->m_Color.a = m_SpineAlpha * m_Color.a;
}

// --- Frame by frame

void ModCard::Start() {
    // A random phase and speed, one sway in 2 to 4 seconds, keep several cards from floating in
    // step.
    for (Swing* sway : {&m_Sway, &m_Sway1}) {
        sway->m_Sync = RandomFloat(0, 2 * PI);
        sway->m_SyncSpd = RandomFloat(PI / 2, PI);
    }
}

void ModCard::Update() {
    const float step = m_MotionSpeed * ModSpine::m_MotSpeedRoot * GameUpdate::GetFrameSec();
    m_MotionKeyTimeOld = m_MotionKeyTime;
    m_MotionKeyTime += step;
    // Compares old and new time so that the change happens once. The name is copied because
    // SetAnimation clears m_AnimNameNext while it still reads its argument.
    if (m_MotionKeyTime >= MOTION_TIME && m_MotionKeyTimeOld < MOTION_TIME && !m_AnimNameNext.empty())
        SetAnimation(std::string(m_AnimNameNext), m_AnimLoopNext, "", m_MotUseTypeNext);

    m_Move = {0, m_MovStart + 0.07f * std::sin(m_Sway.m_Sync), m_ZOffset};
    // Uses the phase before it advances. With steps of 0.05 s an attack gives 0, 0.57, 0.35 and
    // then 0, as the speed is 0 once the phase has passed PI.
    m_AtkScl = m_Atak.m_SyncSpd > 0 ? 0.6f * std::sin(m_Atak.m_Sync) : 0;
    for (Swing* swing : {&m_Sway, &m_Sway1, &m_Atak, &m_AtakSpn}) swing->m_Sync += step * swing->m_SyncSpd;
    if (m_Atak.m_Sync > PI) m_Atak.m_SyncSpd = 0;

    const bool appears = m_AtakSpn.m_SyncSpd > 0;
    // Fades the character in over the first 0.2 s: after 0.1 s he is half visible.
    if (appears) m_SpineAlpha = std::min(m_AtakSpn.m_Sync / 0.2f, 1.0f);
    if (m_Spine && m_Spine->Owner()) m_Spine->SetActive(appears);
    SetSpineAlpha();
    if (m_AtakSpn.m_Sync > 1) m_AtakSpn.m_SyncSpd = 0;

    m_RotStart = std::max(0.0f, m_RotStart - step * m_RotStartSpd);
    m_MovStart = std::min(0.0f, m_MovStart + step * m_MovStartSpd);
    // Composed anew from m_Pos and m_Rot each frame, so a lasting move has to go through those
    // two.
    Owner()->SetPosition(m_Pos + m_Move + m_DamageRotMove);
    Owner()->SetRotation(Quat::Euler(m_Rot + Vec3{m_RotStart, 0, m_DamageRot}));

    // A card can be chosen only when fully opaque and fully risen; then it is also drawn at order
    // 0, before the others at ORDER_BEHIND.
    const bool selectable = m_Target && m_Color.a >= 1 && m_MovStart >= 0;
    Show(m_SlEff, selectable);
    Show(m_ImpossibleSlEff, m_ImpossibleTarget);
    SetCardOrderInLayer(selectable ? 0 : ORDER_BEHIND);
}
