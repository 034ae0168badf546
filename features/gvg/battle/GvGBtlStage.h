#pragma once
#include <array>
#include <deque>

#include "engine/base/Math.h"
#include "engine/base/Task.h"
#include "engine/scene/Component.h"

class Camera;
class ModSpine;

// A figure of the front: one of the enemy's crowd, or his boss. It acts one thing after the other.
class GvGBtlMobEnemy : public Object {
public:
    ENUM(EnMobState, Active, FakeMoving, DownDisappear);
    void StartLoad(int32_t modelId, bool startVisible, bool mot_stop);
    bool IsLoaded() const { return !m_IsLoading; }  // or it cannot be had and stays away
    void UpdateAction();                            // once a frame
    void InitState();
    void DisappearState();

    void PlayAppearAnim(float interval);  // slides in from the side on which it stands
    void PlayAlphaAppearAnim() { Act(Fade(0, 0.05f, EnMobState::Active)); }
    void PlayAlphaDisAppearAnim() { Act(Fade(1, -0.05f, EnMobState::Active)); }
    void PlayAlphaDisAppearForBossAnim() { Act(Fade(1, -0.05f, EnMobState::DownDisappear)); }
    void PlayAttack();
    void PlayDamageDownDisappear() { Fall(false); }
    void PlayDamageDownDisappearRevive() { Fall(true); }
    void SetIdleFace(const std::string& faceName) { Act(ChangeFace(faceName)); }
    void PlayIntimidation() { SetIdleFace("30_spr"); }
    void PlayNoramlDamage(float startDelay) { Act(BossDamage(startDelay)); }
    void DebugPlayDamage() { SetAnimation("30_dmg", "00_wait"); }
    void DebugPlayDown() { SetAnimation("40_down", "00_wait"); }

    bool IsAction() const { return m_Action || !m_ActionWorkList.empty(); }
    bool IsEnableState() const { return m_MobState != EnMobState::DownDisappear; }
    int32_t GetMobState() const { return m_MobState; }
    float GetAlpha() const;
    // Where it stands; z is its distance.
    void Place(Vec3 camera, Vec3 at, float scale);
    void SetVisible(bool visible);
    void Destroy();

    bool m_EnableProvoke = true;  // whether it taunts by itself
    bool m_IsCool = false;        // in the colours of the rows behind
    Vec2 m_ScreenPos;             // of its hits

private:
    void Rest();  // whatever it does
    void Act(Task action);
    void Fall(bool revives);
    Task Fade(float from, float step, int32_t state);
    Task SlideIn(float from, float step);
    Task Provoke();
    Task Attack(float delay);
    Task Down(bool revives);
    Task ChangeFace(std::string face);
    Task BossDamage(float startDelay);
    void SetAnimation(const char* name, const char* next);  // next: looped afterwards; without one the first is
    void SetSkin(const std::string& name);
    void SetAlpha(float alpha);

    std::string m_AssetName, m_PrefabName;
    int32_t m_SpineID = 0, m_LoadFailures = 0, m_MobState = EnMobState::Active;
    bool m_IsLoading = false, m_StartVisible = true, m_MotStop = false;
    Ref<ModSpine> m_Spine;
    std::string m_IdleFace = "00_nml";
    float m_ProvokeTimer = 0, m_OffsetX = 0;
    std::deque<Task> m_ActionWorkList;
    TaskList m_Tasks;
    TaskId m_Action = 0;
};

// The enemy's front: twenty members in three rows, each ordered from its middle outwards, and the boss.
class GvGBtlStage : public Component {
public:
    static constexpr int32_t MOBS = 20, LAYER = 11;
    void Initialize(Camera* stageCamera);
    void Update() override;
    void OnDestroy() override;
    bool IsLoaded() const;
    void Enable(bool flag);
    void SetScroll(float x, float y) { m_ScrollPos = {x, y}; }
    Vec2 GetScrollPos() const { return m_ScrollPos; }
    PROPERTY(float, Zoom, m_Zoom)
    static Vec2 GetFrontLineFocusNormalizedScrollPos() { return {0.5f, 0.2f}; }

    int32_t GetActiveMobCount() const;
    int32_t IsMobAction() const;
    void SetActiveMobCount(int32_t count) { SetActive(count, false); }
    void AppearMob(int32_t count) { SetActive(count, true); }
    void MobAttack();
    void MobDamageDownDisappear(int32_t downCount);
    void MobDamageDown();
    void MobRandomFakeDamgeDown(int32_t count);
    void ResetMobAnim();
    void AppearTest();
    void DebugMobDamage();
    void DebugMobDown();

    void StartBossAppear();
    void StartBossDisAppear() { m_MobBoss->PlayAlphaDisAppearAnim(); }
    float IsBossAppear() const { return m_MobBoss->GetAlpha(); }
    void SetBossIdleFace(const std::string& face) { m_MobBoss->SetIdleFace(face); }
    void PlayBossIntimidation() { m_MobBoss->PlayIntimidation(); }
    void PlayBossNormalDamage(float startDelay) { m_MobBoss->PlayNoramlDamage(startDelay); }

private:
    void SetActive(int32_t count, bool slides);
    void PlaceAll();
    std::array<Ptr<GvGBtlMobEnemy>, MOBS> m_MobList;
    Ptr<GvGBtlMobEnemy> m_MobBoss;
    Vec2 m_ScrollPos{0.5f, 0.5f};
    float m_Zoom = 1;
    bool m_IsShown = true;
};
