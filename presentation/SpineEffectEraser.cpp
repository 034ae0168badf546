#include "presentation/SpineEffectEraser.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "engine/base/Text.h"
#include "engine/render/ParticleSystem.h"
#include "engine/skeleton/SkelPlayer.h"
#include "game/GameUpdate.h"
#include "presentation/CharactorDrawBase.h"

namespace {
SpineParentBase* ModelOf(const Component& follower) {
    auto* parent = follower.Owner()->Parent();
    return parent ? parent->Get<SpineParentBase>() : nullptr;
}
}  // namespace

void CardSpineNode::Update() {
    if (!compliance && update) return;
    auto* model = ModelOf(*this);
    auto* bone = model ? model->GetNode(bone_name) : nullptr;
    if (!bone) return;
    update = true;
    Owner()->SetLocalPosition({bone->worldX, bone->worldY, 0});
    Owner()->SetLocalTurn(enable_spine_rotate ? bone->worldRot : 0);
    Owner()->SetLocalScale(enable_spine_scale ? Vec3{bone->worldSx, bone->worldSy, 1} : Vec3{1, 1, 1});
}

void SpineNodeMesh::Update() {
    if (!compliance && update) return;
    auto* model = ModelOf(*this);
    auto* slot = model ? model->GetSlot(bone_name) : nullptr;
    if (!slot) return;
    update = true;
    auto* player = model->Get<SkelPlayer>();
    Owner()->SetLocalPosition(SpineParentBase::GetSlotPos(player ? player->Pose() : nullptr, slot));
    Owner()->SetLocalTurn(0);
    Owner()->SetLocalScale(1);
}

void SpineEffectEraser::SetParam(SceneObject* node, SceneObject* offset, SceneObject* effectPrefab, int32_t layer,
                                 bool loop, float scale, float time_scl, float loop_time,
                                 const std::string& sound_cue_name, const std::string& not_delete) {
    TrsNode = node, TrsOffset = offset, EffectPrefab = effectPrefab;
    EffectLayer = layer;
    LoopEffect = loop;
    EffectScale = scale, EffectTimeScale = time_scl, EffectLoopTime = loop_time;
    SoundCueName = sound_cue_name;
    NotDelete = Split(not_delete, '.');
}

bool SpineEffectEraser::IsDelete(const std::string& next_motion) const {
    return next_motion.empty() ||
           std::ranges::none_of(NotDelete, [&](auto& kept) { return kept == next_motion || kept == "ALL"; });
}

void SpineEffectEraser::Update() {
    if (!TrsOffset) return;
    auto systems = TrsOffset->GetAllBelow<ParticleSystem>();
    if (std::ranges::any_of(systems, &ParticleSystem::IsAlive)) {
        EffectEmitTime += GameUpdate::GetFrameSec();
        if (EffectLoopTime > 0 && EffectEmitTime >= EffectLoopTime && IsEmit) {
            for (auto* system : systems) system->Stop();
            IsEmit = false;
        }
    } else if (Count > 0 && (!LoopEffect || !EffectPrefab)) {
        return Owner()->Destroy();
    } else {
        Begin();
    }
    if (!IsEmit) StopSound();
}

void SpineEffectEraser::Begin() {
    if (EffectGameObject) EffectGameObject->Destroy();
    if (EffectPrefab) {
        EffectGameObject = EffectPrefab->Clone(TrsOffset);
        EffectGameObject->SetLocalScale(EffectScale);
        for (auto* system : TrsOffset->GetAllBelow<ParticleSystem>()) {
            system->m_Speed *= EffectTimeScale;
            system->Owner()->SetLayer(EffectLayer);
        }
        EffectGameObject->SetLayerBelow(EffectLayer);
    }
    EffectEmitTime = 0;
    IsEmit = true;
    StopSound();
    if (auto* sound = SoundCueName.empty() ? nullptr : GameSound::Instance()) {
        if (EffectLoopTime > 0 && EffectPrefab)
            SePlayID = sound->PlaySpineSoundLoop(SoundCueName);
        else
            sound->PlaySpineSound(SoundCueName);
    }
    ++Count;
}

void SpineEffectEraser::StopSound() {
    if (int32_t playing = std::exchange(SePlayID, -1); playing >= 0 && GameSound::Instance())
        GameSound::Instance()->StopLoopSeBattle(playing);
}
