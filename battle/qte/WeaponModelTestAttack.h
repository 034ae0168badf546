#pragma once
#include "engine/scene/SceneObject.h"

class Animator;
class TrailRenderer;

// Sounds and effects at the moments that a weapon's motion names.
class WeaponModelTestAnimEvent : public Component {
public:
    void Start() override;
    void PlayBattleSE(const std::string& cue_name);
    void PlayBattleEffect();
};

// Builds the weapon and leads it from strike to strike.
class WeaponModelTestAttack : public Component {
public:
    ENUM(eMode, Off, Wait, Attack, ThrowStartWait, Throw);

    void Init(int32_t weapon_id);
    void Attack(int32_t target_pos);
    void End() { m_ReqEnd = true; }
    bool IsAttackActive() const { return m_Mode != eMode::Wait || m_WeaponAttackActiveFlag; }
    bool IsAttackCancel() const { return m_Mode != eMode::Wait || m_WeaponAttackCancelFlag; }
    void SetSpeedRate(float spd_rate);
    void PlayEffect();
    void PlayEffect_Hit();
    void DeleteEffect();
    float GetDeltaTime() const;
    void Update() override;

    eMode m_Mode = eMode::Off;
    int32_t m_WeaponId = -1, m_TargetPos = 0;
    Ref<SceneObject> m_WeaponPref, m_WeaponMdl;
    Ref<Animator> m_Anim;
    float m_SpeedRate = 1;
    int32_t m_WeaponAttackCnt = 0, m_WeaponAttackMotionIdx = 0;

private:
    void Build();
    void ContWait();
    void StartAttack();
    void PlaceClothesIron(Vec3 base);
    void ContThrowStartWait();
    void ContThrow();
    void Play(const char* state);
    SceneObject* CreateEffect(int32_t effect_id, Vec3 pos);
    Task After(float sec, std::function<void()> act);

    Ref<TrailRenderer> m_Trail;
    bool m_StartPosMoveFlag = false;
    std::vector<Ref<SceneObject>> m_EffectObjList;
    float m_WeaponAttackTime = 0;  // since the last strike began, at the weapon's speed
    bool m_WeaponAttackActiveFlag = false, m_WeaponAttackCancelFlag = false;
    bool m_ReqInit = false, m_ReqAttack = false, m_ReqEnd = false;  // for the next frame
};
