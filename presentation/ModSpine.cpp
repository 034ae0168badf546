/*
 * Drives a skeletal model: its motions, skins, blinking and the effects tied to its motions.
 * Create clones a template or takes a used model from SpinePool, and Delete puts it back there or
 * destroys it. SetAnimation starts a motion, SetNextAnimation names its follower, and Update makes
 * the change once the end has been counted down. After the player has posed the skeleton, Posed
 * moves the motion's clock on, and UpdateEffects compares old and new time to find the effects
 * that are due. These two clock values and the current motion's name tie the parts together.
 */
#include "presentation/ModSpine.h"

#include <algorithm>

#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/skeleton/SkelPlayer.h"
#include "game/GameUpdate.h"
#include "presentation/EffectManager.h"
#include "presentation/SpineEffectEraser.h"

// --- Making and ending

SceneObject* ModSpine::CreateFromAssetbundle(const std::string& path, const std::string& pre_name) {
    return SpinePool::Prefab::Get(path, pre_name);
}
bool ModSpine::IsLoading() { return SpinePool::Prefab::isLoading(); }

ModSpine* ModSpine::Create(SceneObject* prefab, bool motion_stop, const std::string& label, Effects eff) {
    auto* model = Create(prefab, {}, {}, motion_stop, eff, eCategory::None);
    if (model && !label.empty()) model->SetLabel(label);
    return model;
}

// Returns null without a prefab. Otherwise the model stands at its place before it is initialized,
// whether it is new or used.
ModSpine* ModSpine::Create(SceneObject* prefab, Vec3 pos, const Quat& rot, bool motion_stop, Effects eff,
                           eCategory spinePoolCategory) {
    if (!prefab) return nullptr;
    auto* object = spinePoolCategory == eCategory::None ? nullptr : SpinePool::SpineObj::Pop(spinePoolCategory, prefab);
    // A used model gets ReInitialize, since Initialize would add its motion and skin names to the
    // lists a second time.
    bool again = object && object->Get<ModSpine>();
    if (!object) {
        object = prefab->Clone();
        object->SetActive(true);
    }
    object->SetPosition(pos);
    object->SetRotation(rot);
    auto* model = object->GetOrAdd<ModSpine>();
    if (again)
        model->ReInitialize(motion_stop, eff);
    else
        model->Initialize(prefab, motion_stop, eff, spinePoolCategory);
    return model;
}

void ModSpine::Awake() {
    m_ModelInstance = Owner();
    m_SkAnime = Get<SkelPlayer>();
    if (!m_SkAnime) return;
    // The Ref guards against a finish that arrives when the model is gone. The name is compared so
    // that a clip already replaced by another motion does not finish the new one.
    m_SkAnime->m_Finished.Add([self = Ref<ModSpine>(this)](const SkelPlaying& played) {
        if (self && played.clip->name == self->m_AnimNameNow) self->FinishMotion();
    });
    m_SkAnime->m_Posed.Add(Late(this, &ModSpine::Posed));
}

void ModSpine::Initialize(SceneObject* prefab, bool motion_stop, Effects eff, eCategory category) {
    m_Prefab = prefab;
    // The model keeps its own copy of the effect list, or none; m_PlayEffect refers to its rows by
    // index.
    m_EffData = eff ? std::optional(*eff) : std::nullopt;
    m_spinePoolCategory = category;
    m_SpineMotStop = motion_stop;
    if (!m_SkAnime || !m_SkAnime->Pose()) return;
    for (auto& clip : m_SkAnime->m_Data->m_Clips) m_AnimList.push_back(clip.name);
    for (auto& skin : m_SkAnime->m_Data->m_Skins) m_SkinList.push_back(skin.name);
    m_SkAnime->m_Speed = motion_stop ? 0 : Speed();
    // What the template plays and wears at first is noted, as ReInitialize returns to it for the
    // next user.
    if (auto* now = m_SkAnime->Now()) m_defaultAnimationName = now->clip->name;
    m_defaultSkinName = m_SkAnime->Pose()->Skin();
}

// Forgets its last user before it is posed, so that nothing of him acts on it any more.
void ModSpine::ReInitialize(bool motion_stop, Effects eff) {
    m_EffData = eff ? std::optional(*eff) : std::nullopt;
    for (auto* name : {&m_Label, &m_AnimNameOld, &m_AnimNameNow, &m_AnimNameNext, &m_SkinNow, &m_SkinNext})
        name->clear();
    m_BoneEffectReq.clear();
    m_AnimLoopNow = m_AnimLoopNext = m_ForceMoveFlag = false;
    m_MotionSpeed = m_MotSpeedRoot = 1;
    m_SpineMotStop = motion_stop;
    if (m_SkAnime && m_SkAnime->Pose()) {
        SkelPose& pose = *m_SkAnime->Pose();
        m_SkAnime->m_Speed = motion_stop ? 0 : 1;
        // Without blending, the first picture does not show remains of the last user's pose.
        if (auto* playing = m_SkAnime->Play(m_defaultAnimationName, true))
            playing->blendTime = playing->blendLength = 0;
        pose.m_Color = {};
        pose.SetSkin(m_defaultSkinName);
        pose.ResetSlots();
        if (auto* renderer = Get<SkelRenderer>()) {
            renderer->m_OwnMaterial.clear();
            renderer->m_SlotMaterial.clear();
        }
        // Poses the skeleton at once without moving time, so the model does not show its old pose
        // until the next frame.
        m_SkAnime->Advance(0);
    }
    // Reset after Advance, so that nothing a callback wrote while posing is left over.
    m_MotionKeyTime = m_MotionKeyTimeOld = 0;
    m_AnimFinishFg = 0;
}

void ModSpine::Delete() {
    EffectDelete();
    // Effects from bone requests are not in m_PlayEffect; they are found by the eraser that
    // MakeEffect puts on each node. Otherwise they would go into the pool with the model.
    for (auto* asked : Owner()->GetAllBelow<SpineEffectEraser>()) asked->Owner()->Destroy();
    IsEffectDisable = nullptr;
    if (m_spinePoolCategory == eCategory::None)
        Owner()->Destroy();
    else
        SpinePool::SpineObj::Push(m_spinePoolCategory, m_Prefab, Owner());
}

// --- Placement and looks

Vec3 ModSpine::Position() const { return Owner()->Position(); }
void ModSpine::SetPosition(Vec3 position) { Owner()->SetPosition(position); }
Vec3 ModSpine::LocalPosition() const { return Owner()->LocalPosition(); }
void ModSpine::SetLocalPosition(Vec3 position) { Owner()->SetLocalPosition(position); }
Quat ModSpine::Rotation() const { return Owner()->Rotation(); }
void ModSpine::SetRotation(const Quat& rotation) { Owner()->SetRotation(rotation); }
Vec3 ModSpine::RotationXYZ() const { return Owner()->Rotation().EulerDegrees(); }
void ModSpine::SetRotationXYZ(Vec3 degrees) { Owner()->SetRotation(Quat::Euler(degrees)); }
Vec3 ModSpine::LocalScale() const { return Owner()->LocalScale(); }
void ModSpine::SetLocalScale(Vec3 scale) { Owner()->SetLocalScale(scale); }
void ModSpine::SetLayer(int32_t layer) { Owner()->SetLayerBelow(layer); }
int32_t ModSpine::GetLayer() const { return Owner()->Layer(); }
void ModSpine::SetActive(bool active) { Owner()->SetActive(active); }
void ModSpine::SetOrderInLayer(int32_t order) {
    if (auto* renderer = Get<Renderer>()) renderer->m_SortingOrder = order;
}

bool ModSpine::ChkSkin(const std::string& skinname) const {
    return std::ranges::find(m_SkinList, skinname) != m_SkinList.end();
}
// An unknown skin changes nothing but still drops the skin planned next. The pose needs no check,
// because m_SkinList is filled only when there is one.
void ModSpine::SetSkin(const std::string& skinname) {
    if (ChkSkin(skinname)) {
        m_SkAnime->Pose()->SetSkin(skinname);
        m_SkAnime->Pose()->ResetSlots();
        m_SkinNow = skinname;
    }
    m_SkinNext.clear();
}

SkelBone* ModSpine::GetNode(const std::string& node_name) const {
    return m_SkAnime && m_SkAnime->Pose() ? m_SkAnime->Pose()->FindBone(node_name) : nullptr;
}
SkelSlot* ModSpine::GetSlot(const std::string& slot_name) const {
    return m_SkAnime && m_SkAnime->Pose() ? m_SkAnime->Pose()->FindSlot(slot_name) : nullptr;
}
Vec2 SpineParentBase::GetSlotPos(const SkelPose* pose, const SkelSlot* slot) {
    return pose && slot ? pose->MeshCentre(*slot) : Vec2();
}

// --- Motions

void ModSpine::SetAnimation(const std::string& name, bool loop, const std::string& skinname, eAnimUseType type) {
    // Asking again for one of these two motions lets the clip run on instead of jumping to its
    // start; effects, clock and next motion are still reset below.
    bool repeated = m_AnimNameNow == name && (name == "00_wait" || name == "20_atk_pre");
    // The old name is kept for UpdateEffects, which skips an effect if the motion before is listed
    // in its m_StartBeforeMotion.
    m_AnimNameOld = std::exchange(m_AnimNameNow, name);
    m_AnimLoopNow = loop;
    m_AnimNameNext.clear();
    m_AnimLoopNext = false;
    if (!skinname.empty()) SetSkin(skinname);
    m_SkinNow = skinname;
    m_SkinNext.clear();
    if (!repeated) {
        if (m_SpineMotStop) {
            // Posed ends a stopped motion only if this name is still the current one.
            m_SpineMotStopAnime = name;
            m_AnimFinishFg = 0;
        }
        if (auto* playing = m_SkAnime ? m_SkAnime->Play(name, loop) : nullptr) {
            m_AnimFinishFg = 0;
            if (m_SpineMotStop) playing->blendLength = 0;  // it would never get there
        }
    }
    // Has to follow the change of m_AnimNameNow, by which it decides what stays.
    EndEffects();
    // Below zero, so that an effect at time 0 is passed: with a first clip time of 0.02, 0 lies
    // between -0.1 and 0.02. Starting from 0 would miss it, as the lower bound is excluded.
    m_MotionKeyTime = m_MotionKeyTimeOld = -0.1f;
    m_MotUseType = type;
}
// Only remembered here, and cleared by SetAnimation, so it has to be called after that.
void ModSpine::SetNextAnimation(const std::string& name, bool loop, const std::string& skinname, eAnimUseType type) {
    m_AnimNameNext = name;
    m_AnimLoopNext = loop;
    m_SkinNext = skinname;
    m_MotUseTypeNext = type;
}

void ModSpine::Posed() {
    m_MotionKeyTimeOld = m_MotionKeyTime;
    // A stopped player brings no end of its own, so the time is counted here and the motion ends
    // when it crosses DEFAULT_MOTION_TIME; comparing with the old time makes that happen once. A
    // next motion can thus follow even on a still model.
    if (m_SpineMotStop || m_UseDummyMotion) {
        m_MotionKeyTime += Speed() * GameUpdate::GetFrameSec();
        bool ends = m_MotionKeyTime >= DEFAULT_MOTION_TIME && m_MotionKeyTimeOld < DEFAULT_MOTION_TIME;
        if (ends && (!m_SpineMotStop || m_SpineMotStopAnime == m_AnimNameNow)) FinishMotion();
    } else {
        m_MotionKeyTime = m_SkAnime->Now() ? m_SkAnime->Now()->ClipTime() : 0;
    }
    // Bone requests are also served in there, so they wait as long as the model is stopped or has
    // no effect data.
    if (!m_SpineMotStop && m_EffData) UpdateEffects();
}

void ModSpine::Update() {
    if (!m_SkAnime) return;
    // Counts frames after the end, with 0 meaning that nothing has ended. Name and skin are passed
    // as copies because SetAnimation clears both members while it still needs its arguments.
    if (m_AnimFinishFg > 0 && --m_AnimFinishFg == 0 && !m_AnimNameNext.empty())
        SetAnimation(std::string(m_AnimNameNext), m_AnimLoopNext, std::string(m_SkinNext), m_MotUseTypeNext);
    m_SkAnime->m_Speed = m_SpineMotStop ? 0 : Speed();
    Blink();
}

void ModSpine::SetBlinkData(const std::vector<std::string>& list) {
    // The last value read is at index 5, so shorter lists are ignored.
    if (list.size() > 5) SetBlinkReq(ParseInt(list[3], -1), ParseInt(list[4], -1), ParseInt(list[5], -1));
}

// Alternates between two timers: m_BlinkTimer until the eyes close and m_BlinkCloseTimer until
// they open. The settings are in milliseconds: a range of 2000 to 4000 with 100 closed means a
// wait of 2 to 4 s, then 0.1 s shut. A negative minimum turns blinking off and leaves the slot
// alone.
void ModSpine::Blink() {
    if (m_BlinkRangeMin < 0) return;
    float seconds = GameUpdate::GetFrameSec();
    if (m_BlinkTimer > 0 && (m_BlinkTimer -= seconds) <= 0) {
        m_BlinkCloseFg = true;
        m_BlinkCloseTimer = static_cast<float>(m_BlinkClose) * 0.001f;
    }
    if (m_BlinkCloseFg && (m_BlinkCloseTimer -= seconds) <= 0) m_BlinkCloseFg = false;
    // The next wait is drawn only when the eyes are open again, so the closed time comes on top of
    // it.
    if (m_BlinkTimer <= 0 && !m_BlinkCloseFg)
        m_BlinkTimer = static_cast<float>(RandomInt(m_BlinkRangeMin, m_BlinkRangeMax)) * 0.001f;
    // This slot holds the closed eyes, shown or hidden by alpha alone.
    if (auto* eyes = GetSlot("00_clo")) eyes->color.a = m_BlinkCloseFg ? 1 : 0;
}

// --- Effects and sounds of motions

const std::array<ModSpine::BoneEffectData, ModSpine::eBoneEffectType::NUM> ModSpine::m_BoneEffectDataList = {{
    {"ef_mouth", 90},
    {"ef_mouth", 91},
    {"ef_mouth", 92},
    {"Neck_01", 88, true, GameParamSpineEff::eDispPosType::COMPLIANCE},
}};

void ModSpine::SetEffectAddBoneReq(eBoneEffectType eff_type1) {
    int32_t row = eff_type1;
    // This value asks for a random row from the start of the table; the others name their row
    // directly.
    if (row == eBoneEffectType::BLOOD_STASIS_01) row = RandomInt(0, eBoneEffectType::BLOOD_STASIS_NUM);
    if (row < 0 || row >= eBoneEffectType::NUM) return;
    auto& data = m_BoneEffectDataList[row];
    SetEffectAddBoneReq(data.m_EffectId, data.m_BoneName, data.m_RagSec, data.m_EffectScale);
}
void ModSpine::SetEffectAddBoneReq(int32_t eff_no, const std::string& bone_name, float rag, float scale) {
    // Only queued: the effect is made by UpdateEffects when the delay has run out.
    m_BoneEffectReq.push_back({.m_BoneName = bone_name, .m_EffectId = eff_no, .m_RagSec = rag, .m_EffectScale = scale});
}

void ModSpine::EffectDelete() {
    // The list is emptied before anything is destroyed. Effects that have already gone leave an
    // empty Ref, hence the check.
    for (auto& effect : std::exchange(m_PlayEffect, {}))
        if (effect.m_ObjEffect) effect.m_ObjEffect->Destroy();
}

void ModSpine::EndEffects() {
    std::erase_if(m_PlayEffect, [&](PlayEffect& effect) {
        // Despite its name, the list holds the motions during which the effect lives on. If it is
        // empty or does not name the current motion, the effect ends.
        auto& kept = (*m_EffData)[effect.m_DataNo].m_KillParam;
        if (!kept.empty() && !kept[0].empty() && std::ranges::find(kept, m_AnimNameNow) != kept.end()) return false;
        if (effect.m_ObjEffect) effect.m_ObjEffect->Destroy();
        return true;
    });
}

bool ModSpine::MayStart(const GameParamSpineEff& effect) const {
    using Condition = GameParamSpineEff::eEffCondition;
    if (IsEffectDisable && IsEffectDisable()) return false;
    switch (m_MotUseType) {
        case eAnimUseType::NONE:
            // Outside battle, effects of skills stay away even when their condition fits.
            return effect.m_Kind != GameParamSpineEff::eEffKind::SKILL && effect.ChkEffCondition(Condition::HOME);
        case eAnimUseType::BTL_PIYO_FUKKI:
            return effect.ChkEffCondition(Condition::BTL_PIYO_FUKKI);
        case eAnimUseType::BTL_FUKKI:
            return false;
        default:  // attacks and damage stand in the same order
            // The type less 1 is used as the condition, so both enums must keep the same order up
            // to BTL_DAMAGE; later types start nothing.
            return m_MotUseType <= eAnimUseType::BTL_DAMAGE && effect.ChkEffCondition(m_MotUseType - 1);
    }
}

// A loop that has begun anew passes its end and its beginning; what starts at 0 starts once.
bool ModSpine::IsPassed(float time) const {
    // The start is excluded and the end included, so each time falls into just one frame: 0.2 is
    // passed going from 0.1 to 0.2, not from 0.2 to 0.3.
    if (m_MotionKeyTime >= m_MotionKeyTimeOld) return time > m_MotionKeyTimeOld && time <= m_MotionKeyTime;
    const float length = m_SkAnime->Now() ? m_SkAnime->Now()->clip->length : 0;
    // In a loop of 1 s going from 0.95 to 0.03, times 0.98 and 0.02 are both passed, but 0 is not.
    return (time > m_MotionKeyTimeOld && time <= length) || (time > 0 && time <= m_MotionKeyTime);
}

void ModSpine::UpdateEffects() {
    // Forgets effects whose node has been destroyed in the meantime.
    std::erase_if(m_PlayEffect, [](auto& effect) { return !effect.m_ObjEffect; });
    for (size_t i = 0; i < m_EffData->size(); ++i) {
        auto& effect = (*m_EffData)[i];
        if (effect.m_MotionName != m_AnimNameNow || !IsPassed(effect.m_MotionTime) || !MayStart(effect)) continue;
        auto& before = effect.m_StartBeforeMotion;
        if (!m_AnimNameOld.empty() && std::ranges::find(before, m_AnimNameOld) != before.end()) continue;
        m_PlayEffect.push_back(
            {MakeEffect(effect, EffectManager::GetSpineEffectPrefab(effect.m_EffName)), static_cast<int32_t>(i)});
    }
    for (size_t i = 0; i < m_BoneEffectReq.size(); ++i) {
        auto& request = m_BoneEffectReq[i];
        // A delay of 0 falls below zero at once and starts the effect in this same call.
        if (request.m_RagSec >= 0) request.m_RagSec -= GameUpdate::GetFrameSec() * m_MotionSpeed;
        if (request.m_RagSec > 0) continue;
        GameParamSpineEff effect("");
        effect.m_ConnectType = GameParamSpineEff::eConnectType::SLOT;
        effect.m_DispPosType = request.m_PosType;
        effect.m_BoneName = request.m_BoneName;
        effect.m_Scale = request.m_EffectScale;
        effect.m_TimeScale = 1;
        // Copied because erasing the request ends the reference to it.
        const int32_t number = request.m_EffectId;
        m_BoneEffectReq.erase(m_BoneEffectReq.begin() + static_cast<ptrdiff_t>(i));
        MakeEffect(effect, EffectManager::GetEffectObject(number));
        // One request a call: the list has just shifted, and the others get their turn in later
        // calls.
        break;
    }
    // A model that is fully transparent or switched off keeps no motion effects.
    if (m_SkAnime->Pose()->m_Color.a == 0 || !Owner()->ActiveInHierarchy()) EffectDelete();
}

// A node that follows the skeleton, an offset from it, and the effect below that.
SceneObject* ModSpine::MakeEffect(const GameParamSpineEff& effect, SceneObject* prefab) {
    const bool follows = effect.m_DispPosType == GameParamSpineEff::eDispPosType::COMPLIANCE;
    auto* node = SceneObject::Create("Spine Mesh", Owner());
    node->SetLayer(GetLayer());
    // Slots and bones are followed by different components; only the one for bones can take over
    // their rotation and scale.
    if (effect.m_ConnectType == GameParamSpineEff::eConnectType::SLOT) {
        node->Add<SpineNodeMesh>([&](SpineNodeMesh& follower) {
            follower.bone_name = effect.m_BoneName;
            follower.compliance = follows;
        });
    } else {
        node->Add<CardSpineNode>([&](CardSpineNode& follower) {
            follower.bone_name = effect.m_BoneName;
            follower.compliance = follows;
            follower.enable_spine_rotate = effect.m_SpineRot;
            follower.enable_spine_scale = effect.m_SpineScl;
        });
    }
    auto* offset = SceneObject::Create("Spine Offset", node);
    offset->SetLayer(GetLayer());
    // Set on a node of its own, so that the follower above can move without overwriting the
    // effect's offset and angles.
    offset->SetLocalPosition({effect.m_OffsetX, effect.m_OffsetY, 0});
    offset->SetLocalEuler({effect.m_RotX, effect.m_RotY, effect.m_RotZ});
    node->Add<SpineEffectEraser>()->SetParam(node, offset, prefab, GetLayer(), effect.m_LoopFg, effect.m_Scale,
                                             effect.m_TimeScale, effect.m_LoopTime, effect.m_SeQueName, "");
    return node;
}
