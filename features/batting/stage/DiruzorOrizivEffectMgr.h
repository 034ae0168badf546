#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// The small effects of the batting centre.
class DiruzorOrizivEffectMgr {
public:
    ENUM(eEffect, Ball_Blue, Ball_Red, Ball_Purple, Ball_yellow, Ball_White, Hit_Normal, Hit_Just, Panel_Hit, ChargeLine,
         ChargeCircle, ChargeLost, ChargeBat, Max);
    // Without a parent below the stage. None when there is no such effect.
    static SceneObject* CreateEffect(int32_t eff_id, Vec3 pos, SceneObject* parent = nullptr, bool in_world_space = false);
    // Goes when its particles have.
    static SceneObject* CreateEffectOneShot(int32_t eff_id, Vec3 pos, SceneObject* parent = nullptr,
                                            bool in_world_space = false);
    static void CloseEffect(SceneObject* effect);  // what lives plays out
    // Taken off its parent, it stays where it is.
    static void CloseEffectAndNull(Ref<SceneObject>& effect, bool off_parent_flag);
};
