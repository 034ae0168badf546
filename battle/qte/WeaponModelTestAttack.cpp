/*
 * Shows a weapon model and leads it through its entry, its strikes and a closing throw, with
 * effects and sounds matched to the motion. Init, Attack and End merely leave orders; Update
 * carries them out and then drops them, so an order lives for one Update. Build makes the model
 * and opens the Wait mode, where strikes start and are timed; End leads on to the throw, after
 * which the mode is Off until the next Init. Strike timing and delayed effects run on frame time
 * scaled by the speed rate.
 */
#include "battle/qte/WeaponModelTestAttack.h"

#include "assets/GameSound.h"
#include "battle/qte/WeaponModelTestMgr.h"
#include "engine/base/Random.h"
#include "engine/render/Animator.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "game/GameUpdate.h"

namespace {
using Mgr = WeaponModelTestMgr;
using Weapon = Mgr::eWeapon;
using Effect = Mgr::eEffect;
constexpr const char *ANIM_STATE_PRE = "atk_pre", *ANIM_STATE_ATTACK_BUF[]{"atk_01", "atk_02"},
                     *ANIM_STATE_THROW = "throw";
constexpr float THROW_BLEND_SEC = 0.1f, AIM_Z = 20, DEGREES = 57.29578f;
constexpr float EFF_SWORD_MODEL_ANG_Y = -35, EFF_SWORD_MODEL_ANG_Z_0 = 0, EFF_SWORD_MODEL_ANG_Z_1 = 70,
                EFF_SWORD_EFF_POS_X = 5, EFF_SWORD_EFF_POS_Z = 22, EFF_SWORD_EFF_START_SEC = 0.15f,
                EFF_GUN_EFF_RANDOM_RANGE = 1.2f, EFF_MACHINE_GUN_OFS_Y = -3, EFF_SALT_SPRINKLE_POS_X = 2.5f,
                EFF_SALT_SPRINKLE_POS_Y = 4, EFF_SALT_SPRINKLE_START_SEC = 0.1f, EFF_SALT_AREA_START_SEC = 0.3f,
                EFF_CLOTHES_IRON_OFS_Y = -0.5f, EFF_CLOTHES_IRON_START_SEC = 0.4f,
                MTN_CLOTHES_IRON_ATTACK_OFS_X = -0.67f, MTN_CLOTHES_IRON_ATTACK_OFS_Z = -0.076f;

// T must be named by the caller, since it can't be deduced from a lambda passed as a
// std::function.
template <class T>
void ForEachBelow(SceneObject& object, const std::function<void(T&)>& act) {
    object.ForAllBelow([&](SceneObject& each) {
        if (auto* component = each.Get<T>()) act(*component);
    });
}
}  // namespace

// Needs an Animator on the same object, which is why Build adds this component to the animator's
// owner. Events with other names are ignored.
void WeaponModelTestAnimEvent::Start() {
    auto* anim = Get<Animator>();
    if (!anim) return;
    anim->m_OnEvent.Add(Bind([this](const std::string& name, const std::string& argument) {
        if (name == "PlayBattleSE") PlayBattleSE(argument);
        if (name == "PlayBattleEffect") PlayBattleEffect();
    }));
}
void WeaponModelTestAnimEvent::PlayBattleSE(const std::string& cue_name) {
    if (auto* sound = GameSound::Instance()) sound->PlayAcbSeWithOption(GameSound::AcbType::BTL, cue_name);
}
void WeaponModelTestAnimEvent::PlayBattleEffect() { Mgr::WeaponPlayEffect(); }

// --- Orders, for the next frame

void WeaponModelTestAttack::Init(int32_t weapon_id) {
    m_WeaponId = weapon_id;
    m_WeaponPref = Mgr::GetModelPrefab(weapon_id);
    m_StartPosMoveFlag = Mgr::GetStartPosMoveFlag(weapon_id);
    m_ReqInit = true;
}
// The flags fall here and not just in StartAttack, so that a caller asking before the next Update
// doesn't read the previous strike's state.
void WeaponModelTestAttack::Attack(int32_t target_pos) {
    m_TargetPos = target_pos;
    m_ReqAttack = true;
    m_WeaponAttackActiveFlag = m_WeaponAttackCancelFlag = false;
}
// Timers read the rate each frame, but the animator takes it in Build and particles when they are
// created, so set it before Init to keep them in step.
void WeaponModelTestAttack::SetSpeedRate(float spd_rate) { m_SpeedRate = std::max(spd_rate, Mgr::SPEED_MIN); }
float WeaponModelTestAttack::GetDeltaTime() const { return GameUpdate::GetFrameSec() * m_SpeedRate; }

void WeaponModelTestAttack::Update() {
    if (m_ReqInit)
        Build();
    else if (m_Mode == eMode::Wait)
        ContWait();
    else if (m_Mode == eMode::ThrowStartWait)
        ContThrowStartWait();
    else if (m_Mode == eMode::Throw)
        ContThrow();
    // Orders that the current mode didn't take are dropped too: an Attack given in the same frame
    // as Init is lost, because Build goes first.
    m_ReqInit = m_ReqAttack = m_ReqEnd = false;
}

void WeaponModelTestAttack::Build() {
    // Off comes first so that the early returns below leave nothing running. Outside Wait,
    // IsAttackActive and IsAttackCancel both answer true, so a caller polling them isn't held up.
    m_Mode = eMode::Off;
    if (m_WeaponMdl) m_WeaponMdl->Destroy();
    m_WeaponMdl = nullptr;
    DeleteEffect();
    auto* root = m_WeaponPref ? Mgr::GetModelRoot() : nullptr;
    if (!root) return;
    m_WeaponMdl = SceneObject::Create("WeaponRoot", root);
    // The clone hangs under a root of its own, so strikes can move and turn that root without
    // overwriting the prefab's own transform.
    m_WeaponPref->Clone(m_WeaponMdl)->SetActive(true);
    m_Trail = nullptr;
    m_Anim = nullptr;
    ForEachBelow<TrailRenderer>(*m_WeaponMdl, [&](TrailRenderer& trail) {
        if (!m_Trail) m_Trail = &trail;
    });
    ForEachBelow<Animator>(*m_WeaponMdl, [&](Animator& anim) {
        // The first animator that has data wins; those without data can't play the states.
        if (!m_Anim && anim.m_Data) m_Anim = &anim;
    });
    if (!m_Anim) {
        m_WeaponMdl->Destroy();
        m_WeaponMdl = nullptr;
        return;
    }
    m_Anim->Owner()->GetOrAdd<WeaponModelTestAnimEvent>();
    m_Anim->m_Speed = m_SpeedRate;
    Play(ANIM_STATE_PRE);
    m_WeaponMdl->SetLayerBelow(Mgr::GetModelLayer());
    m_WeaponMdl->SetLocalPosition(Mgr::WEAPON_BASE_POS);
    // A count of 0 means that no strike has begun: ContWait then leaves the timer alone, and the
    // throw needn't wait for a motion to end.
    m_WeaponAttackCnt = m_WeaponAttackMotionIdx = 0;
    m_WeaponAttackActiveFlag = m_WeaponAttackCancelFlag = false;
    m_Mode = eMode::Wait;
}

void WeaponModelTestAttack::Play(const char* state) { m_Anim->Play(Animator::Hash(state)); }

// --- Strikes

void WeaponModelTestAttack::ContWait() {
    // End wins over an Attack ordered in the same frame.
    if (m_ReqEnd) {
        m_Mode = eMode::ThrowStartWait;
        return;
    }
    if (m_ReqAttack) return StartAttack();
    if (m_WeaponAttackCnt == 0) return;
    m_WeaponAttackTime += GetDeltaTime();
    // The flag makes the hit effect play once per strike. Both limits count from the strike's
    // start, so after a long frame the strike can become active and cancellable in the same call.
    if (!m_WeaponAttackActiveFlag && m_WeaponAttackTime >= Mgr::GetAttackStartupSec(m_WeaponId)) {
        m_WeaponAttackActiveFlag = true;
        PlayEffect_Hit();
    }
    if (m_WeaponAttackActiveFlag && m_WeaponAttackTime >= Mgr::GetAttackCancelSec(m_WeaponId))
        m_WeaponAttackCancelFlag = true;
}

void WeaponModelTestAttack::StartAttack() {
    if (m_Anim) Play(ANIM_STATE_ATTACK_BUF[m_WeaponAttackMotionIdx]);
    if (m_Trail) m_Trail->Clear();
    Vec3 at = Mgr::WEAPON_BASE_POS;
    if (m_StartPosMoveFlag) at.x = Mgr::GetTargetPosOffsetX(m_WeaponId, m_TargetPos);
    if (m_WeaponMdl) m_WeaponMdl->SetLocalPosition(at);
    if (m_WeaponMdl && (m_WeaponId == Weapon::Gun || m_WeaponId == Weapon::MachineGun)) {
        // The yaw is measured from the z axis: an aim 5 away in x and 20 in z gives atan2(5, 20),
        // about 14 degrees.
        const Vec3 aim = Mgr::GetEffectPos(m_TargetPos, AIM_Z);
        m_WeaponMdl->SetLocalEuler({0, std::atan2(aim.x - at.x, aim.z - at.z) * DEGREES, 0});
    }
    // Replaces the position set above, and works from the base position without the target offset
    // in x.
    if (m_WeaponMdl && m_WeaponId == Weapon::ClothesIron) PlaceClothesIron(Mgr::WEAPON_BASE_POS);
    PlayEffect();
    m_WeaponAttackActiveFlag = m_WeaponAttackCancelFlag = false;
    // Advances after Play and PlayEffect, which both need the index of the current strike. Counts
    // 0, 1, 2 give the motions atk_01, atk_02, atk_01.
    m_WeaponAttackMotionIdx = ++m_WeaponAttackCnt % 2;
    m_WeaponAttackTime = 0;
}

// Its sole comes down on the target.
void WeaponModelTestAttack::PlaceClothesIron(Vec3 base) {
    const float z = base.z + MTN_CLOTHES_IRON_ATTACK_OFS_Z;
    const Vec3 target = Mgr::GetEffectPos(m_TargetPos, z);
    const Quat turn = Quat::Euler({0, std::atan2(target.x, target.z) * DEGREES, 0});
    // The contact point's offset from the model's pivot, once the model is turned towards the
    // target.
    const Vec3 back = turn.Rotate({MTN_CLOTHES_IRON_ATTACK_OFS_X, 0, MTN_CLOTHES_IRON_ATTACK_OFS_Z});
    // Subtracting the turned offset puts the contact point, not the pivot, at the wanted place.
    // For a target straight ahead with x 0 there is no turn, back equals the plain offset, and the
    // model lands exactly on base.
    m_WeaponMdl->SetLocalPosition(
        {base.x + MTN_CLOTHES_IRON_ATTACK_OFS_X + target.x - back.x, base.y - back.y, z - back.z});
    m_WeaponMdl->SetLocalRotation(turn);
}

// Lets the last strike's motion play out before blending into the throw. A stopped animator would
// never reach its end, so it doesn't wait for that.
void WeaponModelTestAttack::ContThrowStartWait() {
    if (!m_Anim) {
        m_Mode = eMode::Off;
    } else if (m_Anim->m_Speed <= 0 || m_WeaponAttackCnt == 0 || m_Anim->NormalizedTime() >= 1) {
        m_Anim->CrossFade(Animator::Hash(ANIM_STATE_THROW), THROW_BLEND_SEC);
        m_Mode = eMode::Throw;
    }
}
// Waits for the blend to finish and then for the motion to reach its end. The model is just hidden
// here; the next Build destroys it.
void WeaponModelTestAttack::ContThrow() {
    if (m_Anim && (m_Anim->IsCrossFading() || m_Anim->NormalizedTime() < 1)) return;
    if (m_WeaponMdl) m_WeaponMdl->SetActive(false);
    m_Mode = eMode::Off;
}

// --- Effects

void WeaponModelTestAttack::PlayEffect() {
    DeleteEffect();
    const Vec3 at = Mgr::GetEffectPos(m_TargetPos, Mgr::EFFECT_POS_Z);
    auto random = [] { return RandomFloat(-EFF_GUN_EFF_RANDOM_RANGE, EFF_GUN_EFF_RANDOM_RANGE); };
    switch (m_WeaponId) {
        case Weapon::Gun: {
            const float x = at.x + random();
            CreateEffect(Effect::SingleShot, {x, at.y + random(), at.z});
            break;
        }
        case Weapon::Sword: {
            const float x = Mgr::GetEffectPos(m_TargetPos, EFF_SWORD_EFF_POS_Z).x + EFF_SWORD_EFF_POS_X;
            const float tilt = m_WeaponAttackMotionIdx ? EFF_SWORD_MODEL_ANG_Z_1 : EFF_SWORD_MODEL_ANG_Z_0;
            // x and tilt are captured by value because StartAttack moves the motion index on
            // before the delay has passed.
            StartTask(After(EFF_SWORD_EFF_START_SEC, [this, x, tilt] {
                auto* slash = CreateEffect(Effect::Slash, {x, 0, EFF_SWORD_EFF_POS_Z});
                // The tilt goes to the first child, so the slash leans differently for each of the
                // two motions while its root stays unturned.
                if (slash && slash->ChildCount()) slash->Child(0)->SetLocalEuler({0, EFF_SWORD_MODEL_ANG_Y, tilt});
            }));
            break;
        }
        case Weapon::ShotGun:
            // Centred whatever the target is, as is the salt area below.
            CreateEffect(Effect::MultiShot, {0, 0, Mgr::EFFECT_POS_Z});
            break;
        case Weapon::ClothesIron:
            StartTask(After(EFF_CLOTHES_IRON_START_SEC, [this, at] {
                CreateEffect(Effect::ClothesIron, {at.x, at.y + EFF_CLOTHES_IRON_OFS_Y, at.z});
            }));
            break;
        case Weapon::Salt:
            StartTask(After(EFF_SALT_SPRINKLE_START_SEC, [this] {
                CreateEffect(Effect::SaltSprinkle,
                             {EFF_SALT_SPRINKLE_POS_X, EFF_SALT_SPRINKLE_POS_Y, Mgr::EFFECT_POS_Z});
            }));
            StartTask(After(EFF_SALT_AREA_START_SEC, [this] {
                CreateEffect(Effect::SaltArea, {0, 0, Mgr::EFFECT_POS_Z});
            }));
            break;
        default:
            break;
    }
}

void WeaponModelTestAttack::PlayEffect_Hit() {
    Vec3 at = Mgr::GetEffectPos(m_TargetPos, Mgr::EFFECT_POS_Z);
    if (m_WeaponId == Weapon::Bicycle || m_WeaponId == Weapon::SignBoard || m_WeaponId == Weapon::TrashBox)
        CreateEffect(Effect::HeavyAttack, at);
    if (m_WeaponId == Weapon::MachineGun)
        CreateEffect(Effect::MachineGunShot, {at.x, at.y + EFF_MACHINE_GUN_OFS_Y, at.z});
}

void WeaponModelTestAttack::DeleteEffect() {
    // The list is emptied before anything is destroyed. An entry may already be null if its effect
    // has gone by itself.
    for (auto& effect : std::exchange(m_EffectObjList, {}))
        if (effect) effect->Destroy();
}

// Returns null when there is no prefab, so callers must check before using the result.
SceneObject* WeaponModelTestAttack::CreateEffect(int32_t effect_id, Vec3 pos) {
    auto* prefab = Mgr::GetEffectPrefab(effect_id);
    if (!prefab) return nullptr;
    // The effect becomes a sibling of the weapon, not its child, so it neither follows the
    // strike's movement nor vanishes when the throw hides the model.
    auto* effect = prefab->Clone(m_WeaponMdl ? m_WeaponMdl->Parent() : nullptr);
    effect->SetActive(true);
    effect->SetLayerBelow(Mgr::GetModelLayer());
    // Listed so that DeleteEffect can clear it at the next strike or rebuild.
    m_EffectObjList.emplace_back(effect);
    ForEachBelow<ParticleSystem>(*effect, [&](ParticleSystem& particles) { particles.m_Speed = m_SpeedRate; });
    effect->SetLocalPosition(pos);
    return effect;
}

// Counts time at the weapon's speed: at rate 2, a delay of 0.4 passes in 0.2 real seconds. Both
// parameters are taken by value because the coroutine outlives the call that started it.
Task WeaponModelTestAttack::After(float sec, std::function<void()> act) {
    for (float passed = 0; passed < sec; passed += GetDeltaTime()) co_await NextFrame();
    act();
}
