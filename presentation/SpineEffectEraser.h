#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// Keeps its object, a child of a skeletal model, on a bone. Without `compliance` it is placed once.
class CardSpineNode : public Component {
public:
    std::string bone_name;
    bool compliance = true, enable_spine_rotate = false, enable_spine_scale = false;
    void Update() override;

private:
    bool update = false;  // has been placed
};

// The same on the middle of a slot's mesh.
class SpineNodeMesh : public Component {
public:
    std::string bone_name;  // the slot's
    bool compliance = true;
    void Update() override;

private:
    bool update = false;
};

// Plays an effect below its object, again and again if asked to, with its sound; ends the object when it is over.
class SpineEffectEraser : public Component {
public:
    void SetParam(SceneObject* node, SceneObject* offset, SceneObject* effectPrefab, int32_t layer, bool loop,
                  float scale, float time_scl, float loop_time, const std::string& sound_cue_name,
                  const std::string& not_delete);
    bool IsDelete(const std::string& next_motion) const;  // whether it ends with that change of motion
    void Update() override;
    void OnDestroy() override { StopSound(); }

    Ref<SceneObject> TrsNode, TrsOffset, EffectPrefab, EffectGameObject;
    int32_t EffectLayer = 0;
    bool LoopEffect = false, IsEmit = false;
    float EffectScale = 1, EffectTimeScale = 1, EffectLoopTime = 0, EffectEmitTime = 0;
    std::vector<std::string> NotDelete;
    std::string SoundCueName;
    int32_t SePlayID = -1, Count = 0;  // the looping sound; how often it has begun

private:
    void Begin();
    void StopSound();
};
