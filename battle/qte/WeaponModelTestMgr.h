#pragma once
#include <array>

#include "assets/ComAssetBundle.h"
#include "engine/scene/SceneObject.h"

class WeaponModelTestAttack;

// What the bundle of the weapons holds, each in its place.
class WeaponModelTestRes : public Component {
public:
    std::vector<Ref<SceneObject>> m_ModelPrefabList, m_EffectPrefabList;  // eWeapon, eEffect
};

// The weapon of the item game: stands before the player, strikes when he touches, is thrown away in the end. The
// battle's scene makes it and ends it; without it each strike hits at once.
class WeaponModelTestMgr : public Component {
public:
    ENUM(eMode, Init, LoadWait, Exec);
    ENUM(eWeapon, Bicycle, GolfIron, Gun, SignBoard, Sword, ShotGun, TrashBox, MachineGun, ClothesIron, Salt, Max);
    ENUM(eEffect, Slash, SingleShot, MultiShot, SaltSprinkle, SaltArea, ClothesIron, HeavyAttack, MachineGunShot, Max);
    static constexpr Vec3 WEAPON_BASE_POS{0.7f, -0.16f, 1};
    static constexpr float EFFECT_POS_Z = 8, SPEED_MIN = 0.1f;

    static void Initialize();
    static void FinalizeEx();
    static WeaponModelTestMgr* Instance() { return s_Inst; }

    static void WeaponStart(int32_t skill_id, float spd_rate);
    static void WeaponAttack(int32_t target_pos);
    static void WeaponEnd();
    static bool IsAttackActive();  // the blow has landed
    static bool IsAttackCancel();  // the next strike may begin
    static void WeaponPlayEffect();

    static SceneObject* GetModelPrefab(int32_t weapon_id);
    static SceneObject* GetEffectPrefab(int32_t effect_id);
    static bool GetStartPosMoveFlag(int32_t weapon_id);
    static float GetTargetPosOffsetX(int32_t weapon_id, int32_t target_pos);
    static float GetAttackStartupSec(int32_t weapon_id);
    static float GetAttackCancelSec(int32_t weapon_id);
    static Vec3 GetEffectPos(int32_t target_pos, float zz);  // before an enemy, so far from the camera
    static int32_t GetModelLayer();
    static SceneObject* GetModelRoot();
    static int32_t ConvSkillId(int32_t skill_id);  // eWeapon

    void Awake() override;
    void Update() override;
    void OnDestroy() override;

    eMode m_Mode = eMode::Init;
    Ptr<ComAssetBundle::Handle> m_Handle;
    Ref<SceneObject> m_Asb, m_ModelRoot;
    Ref<WeaponModelTestRes> m_Res;
    Ref<WeaponModelTestAttack> m_Attack;

private:
    static inline Ref<WeaponModelTestMgr> s_Inst;
};
