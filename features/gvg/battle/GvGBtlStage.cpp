/*
 * Runs the enemy's crowd and its boss as animated figures. Each figure polls for its model and
 * then plays queued coroutines one after the other, stepped by UpdateAction. The stage updates the
 * figures once a frame and places them afterwards, so a slide offset changed by an action already
 * shows in that frame. Counting goes by a figure's state and not by what is visible: one that
 * falls and comes back still counts, one that falls for good stops counting as soon as it is told
 * to. Initialize has to run before the figures are used.
 */
#include "features/gvg/battle/GvGBtlStage.h"

#include <algorithm>
#include <numeric>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/skeleton/SkelPlayer.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/GvGEffectManager.h"
#include "features/gvg/battle/MenuGvGBtlParam.h"
#include "presentation/EffectManager.h"
#include "presentation/ModSpine.h"
#include "presentation/SpineColorCorrection.h"
#include "ui/GameUiSpine.h"

namespace {
constexpr const char *WAIT = "00_wait", *NORMAL = "00_nml";
constexpr int32_t LOAD_TRIES = 3, EFF_HIT = 137, ROW_M = 7, ROW_B = 13;
// Of the members' hits, on the canvas; in the order of the members.
constexpr Vec2 HITS[] = {{650, 480}, {490, 480}, {810, 480}, {330, 480}, {970, 480},  {170, 480}, {1130, 480},
                         {728, 420}, {592, 420}, {864, 420}, {456, 420}, {1000, 420}, {320, 420}, {672, 360},
                         {548, 360}, {796, 360}, {424, 360}, {920, 360}, {300, 360},  {1044, 360}};
// The rows hold 7, 6 and 7 members: 0 to 6, 7 to 12 and 13 to 19. HITS follows the same split, so
// its entries, these borders and MOBS have to change together.
int32_t RowOf(int32_t mob) { return mob < ROW_M ? 0 : mob < ROW_B ? 1 : 2; }
int32_t StageNo() {
    auto* state = GvGBtlStateContext::Instance();
    return state ? std::clamp(state->m_CurrentBgNo, 0, MenuGvGBtlSetting::STAGES - 1) : 0;
}
const MenuGvGBtlSetting& Setting() { return MenuGvGBtlParam::Instance()->Setting(); }
}  // namespace

// --- A figure

void GvGBtlMobEnemy::StartLoad(int32_t modelId, bool startVisible, bool mot_stop) {
    m_SpineID = modelId, m_StartVisible = startVisible, m_MotStop = mot_stop;
    ParamChara::GetSpineNameFromSpineNo(m_AssetName, m_PrefabName, modelId);
    m_ProvokeTimer = RandomFloat(10, 30);
    m_IsLoading = true;
}

// Works in a fixed order: finish the load, run down the taunt timer, step the running action, then
// start the next one. Until there is a model nothing after the load is reached.
void GvGBtlMobEnemy::UpdateAction() {
    if (m_IsLoading) {
        bool idle = !ModSpine::IsLoading();
        auto* prefab = ModSpine::CreateFromAssetbundle(m_AssetName, m_PrefabName);
        if (!prefab) {
            // A miss counts only if the loader was idle before the request; while it is busy the
            // wait goes on. The fourth idle miss gives up: the figure then passes as loaded but
            // has no model, and Act drops what it is given.
            m_IsLoading = !idle || ++m_LoadFailures <= LOAD_TRIES;
            return;
        }
        m_IsLoading = false;
        m_Spine = ModSpine::Create(prefab, {}, {}, false, nullptr, ModSpine::eCategory::None);
        if (!m_Spine) return;
        m_Spine->SetLayer(GvGBtlStage::LAYER);
        if (m_IsCool)
            if (auto* colours = SpineColorCorrectionAnimator::Create(m_Spine->Owner()))
                colours->SetColor(SpineColorCorrectionAnimator::eCorrection::DepthNightCool, 0);
        // Both ways go through Rest, which sets the waiting animation. The speed is stopped only
        // after that, and a Fade from 0 sets it going again.
        m_StartVisible ? InitState() : DisappearState();
        if (m_MotStop) m_Spine->SetAnimSpeed(0);
    }
    if (!m_Spine) return;
    // The timer is the last of the tests, so it runs down only while the figure has nothing to do.
    // It is drawn anew even if the figure is down and does not taunt.
    if (m_EnableProvoke && !IsAction() && (m_ProvokeTimer -= Clock::FrameSeconds()) <= 0) {
        m_ProvokeTimer = RandomFloat(20, 50);
        if (IsEnableState()) Act(Provoke());
    }
    m_Tasks.Update(Clock::FrameSeconds());
    // A finished action is cleared before the queue is looked at, so the next one starts in the
    // same frame.
    if (m_Action && !m_Tasks.IsRunning(m_Action)) m_Action = 0;
    if (m_Action || m_ActionWorkList.empty()) return;
    Task next = std::move(m_ActionWorkList.front());
    m_ActionWorkList.pop_front();
    m_Action = m_Tasks.Start(std::move(next));
}

// Without a model the action is dropped, not kept for later. The queued tasks may therefore use
// m_Spine directly, as Fade does.
void GvGBtlMobEnemy::Act(Task action) {
    if (m_Spine) m_ActionWorkList.push_back(std::move(action));
}

void GvGBtlMobEnemy::SetAnimation(const char* name, const char* next) {
    if (!m_Spine) return;
    m_Spine->SetAnimation(name, !next, "");
    if (next) m_Spine->SetNextAnimation(next, true, "");
}
void GvGBtlMobEnemy::SetSkin(const std::string& name) {
    if (m_Spine) m_Spine->SetSkin(name);
}
void GvGBtlMobEnemy::SetAlpha(float alpha) {
    if (auto* player = m_Spine ? m_Spine->SkAnime() : nullptr; player && player->Pose())
        player->Pose()->m_Color.a = std::clamp(alpha, 0.0f, 1.0f);
}
float GvGBtlMobEnemy::GetAlpha() const {
    auto* player = m_Spine ? m_Spine->SkAnime() : nullptr;
    return player && player->Pose() ? player->Pose()->m_Color.a : 0;
}
// Can cut an action off in its middle, so it puts back what a half-done one may leave behind:
// offset, skin and animation. State and alpha are left to the callers.
void GvGBtlMobEnemy::Rest() {
    m_ActionWorkList.clear();
    m_Tasks.StopAll();
    m_Action = 0;
    m_OffsetX = 0;
    SetSkin(NORMAL);
    SetAnimation(WAIT, nullptr);
}
void GvGBtlMobEnemy::InitState() {
    Rest();
    m_MobState = EnMobState::Active;
    SetAlpha(1);
}
void GvGBtlMobEnemy::DisappearState() {
    Rest();
    m_MobState = EnMobState::DownDisappear;
    SetAlpha(0);
}

// The state changes when the fade begins, not when it is queued. A step of 0.05 takes about 20
// frames.
Task GvGBtlMobEnemy::Fade(float from, float step, int32_t state) {
    m_MobState = state;
    if (from == 0) m_Spine->SetAnimSpeed(1);  // it stood still until it is seen
    for (float alpha = from; alpha >= 0 && alpha <= 1; alpha += step) {
        SetAlpha(alpha);
        co_await NextFrame();
    }
    // Sets the exact end value, as the added steps may miss it through rounding.
    SetAlpha(1 - from);
}
void GvGBtlMobEnemy::PlayAppearAnim(float interval) {
    bool fromRight = m_ScreenPos.x > 667;
    Act(SlideIn((fromRight ? 20 : -20) * interval, (fromRight ? -1 : 1) * interval));
}
// "from" and "step" have opposite signs, and the loop ends once the offset reaches or crosses
// zero. With an interval of 2, a figure on the right starts at 40 and moves by -2 for 20 frames.
Task GvGBtlMobEnemy::SlideIn(float from, float step) {
    SetAlpha(1);
    for (m_OffsetX = from; m_OffsetX * from > 0; m_OffsetX += step) co_await NextFrame();
    m_OffsetX = 0;
}
Task GvGBtlMobEnemy::Provoke() {
    SetAnimation("50_prv", WAIT);
    co_await Seconds(2);
}
// A busy figure skips the strike, so strikes don't pile up in its queue. The random delay of up to
// 0.7 seconds keeps the crowd from striking in step.
void GvGBtlMobEnemy::PlayAttack() {
    if (!IsAction()) Act(Attack(RandomFloat(0, 0.7f)));
}
Task GvGBtlMobEnemy::Attack(float delay) {
    co_await Seconds(delay);
    SetAnimation("10_atk", WAIT);
    co_await Seconds(3);
}
// Its state tells at once that it goes: whoever counts must not take it twice.
void GvGBtlMobEnemy::Fall(bool revives) {
    // Set here and not in Down, which may wait behind other actions. FakeMoving still counts as
    // standing, DownDisappear does not.
    m_MobState = revives ? EnMobState::FakeMoving : EnMobState::DownDisappear;
    Act(Down(revives));
}
// Hit after half a second, death two seconds later, then a fade of about ten frames. One that
// revives stays away for two more seconds and fades in again within the same action, so nothing
// else from its queue can come between.
Task GvGBtlMobEnemy::Down(bool revives) {
    SetAnimation("30_dmg", "40_down");
    co_await Seconds(0.5f);
    SetSkin("01_nml_dmg");
    EffectManager::SetEffectReqOnCanvas(EFF_HIT, m_ScreenPos.x, m_ScreenPos.y, 0, 0.3f, true);
    GameSound::Instance()->PlaySeBattle(eSeBattle::ATK_HIT_POSITIVE);
    co_await Seconds(2);
    GameSound::Instance()->PlaySeBattle(eSeBattle::ENEMY_DEAD);
    for (float alpha = 1; alpha > 0.1f; alpha -= 0.1f) {
        SetAlpha(alpha);
        co_await NextFrame();
    }
    SetAlpha(0);
    if (revives) {
        co_await Seconds(2);
        SetAnimation(WAIT, nullptr);
        m_MobState = EnMobState::Active;
        SetSkin(NORMAL);
        for (float alpha = 0; alpha < 1; alpha += 0.1f) {
            SetAlpha(alpha);
            co_await NextFrame();
        }
        SetAlpha(1);
    }
    // Also for one that stays down, so that it does not come back with the damaged skin.
    SetSkin(NORMAL);
}
// The face is taken by value, because the task may still be queued when the caller's string is
// gone. Being queued, the change also waits for the actions before it.
Task GvGBtlMobEnemy::ChangeFace(std::string face) {
    m_IdleFace = face;
    SetSkin(face);
    co_return;
}
Task GvGBtlMobEnemy::BossDamage(float startDelay) {
    co_await Seconds(startDelay);
    SetAnimation("30_dmg", WAIT);
    SetSkin("40_srw");
    if (auto* effects = GvGEffectManager::Instance()) {
        auto effect = New<GvGEffectObj>();
        effect->Set(EFF_HIT, MenuGvGBtlParam::Instance()->GetBossDamageEffectPos(),
                    MenuGvGBtlParam::m_EffectCameraBasePosHigh, 1);
        effects->Add(effect);
    }
    co_await Seconds(0.5f);
    // Goes back to the face that ChangeFace set last, so a boss that was made to look different
    // keeps that look after a hit.
    SetSkin(m_IdleFace);
}

void GvGBtlMobEnemy::Place(Vec3 camera, Vec3 at, float scale) {
    if (m_Spine)
        GameUiSpine::GetDispPos(camera.x, camera.y, at.x + m_OffsetX, at.y, scale, m_SpineID, m_Spine->Owner(), at.z);
}
void GvGBtlMobEnemy::SetVisible(bool visible) {
    if (m_Spine) m_Spine->SetActive(visible);
}
void GvGBtlMobEnemy::Destroy() {
    // The tasks have to stop before the model is deleted, since they work on it.
    Rest();
    m_IsLoading = false;
    ModSpine::Delete(m_Spine);
    m_Spine = nullptr;
}

// --- The front

void GvGBtlStage::Initialize(Camera*) {
    for (int32_t i = 0; i < MOBS; i++) {
        auto& mob = m_MobList[static_cast<size_t>(i)] = New<GvGBtlMobEnemy>();
        mob->m_ScreenPos = HITS[i];
        mob->m_IsCool = RowOf(i) > 0;
        mob->StartLoad(Setting().m_BaseSpnListAll[static_cast<size_t>(i)].m_SpineName, true, false);
    }
    using State = GvGBtlStateContext;
    auto* state = State::Instance();
    // The enemy guild's character is taken in PvE or when not offline, otherwise the one from the
    // settings. An extra boss ID above 0 overrides both.
    int32_t id = state && (State::IsPvE() || !State::IsOffline()) ? state->GuildInfoEnemy().mCharaId
                                                                  : MenuGvGBtlSetting::m_BossID;
    if (State::m_ExEnemyBossCharaID > 0) id = State::m_ExEnemyBossCharaID;
    auto* chara = GameParam::GetCharaFromDataIdOrNull(id);
    m_MobBoss = New<GvGBtlMobEnemy>();
    m_MobBoss->m_EnableProvoke = false;
    // The boss loads unseen and with its animation stopped, until StartBossAppear. If the
    // character is unknown no load starts, and IsLoaded does not wait for it.
    if (chara) m_MobBoss->StartLoad(chara->GetSpineNo(), false, true);
}

void GvGBtlStage::OnDestroy() {
    for (auto& mob : m_MobList)
        if (mob) mob->Destroy();
    if (m_MobBoss) m_MobBoss->Destroy();
}

bool GvGBtlStage::IsLoaded() const {
    // Initialize makes the boss last, so if he is there, all the members are too and can be asked.
    return m_MobBoss && m_MobBoss->IsLoaded() &&
           std::ranges::all_of(m_MobList, [](auto& mob) { return mob->IsLoaded(); });
}

void GvGBtlStage::Update() {
    if (!m_MobBoss) return;
    for (auto& mob : m_MobList) mob->UpdateAction();
    m_MobBoss->UpdateAction();
    PlaceAll();
}

void GvGBtlStage::PlaceAll() {
    auto stage = static_cast<size_t>(StageNo());
    const auto& boss = Setting().m_BossBaseInfo[stage];
    m_MobBoss->Place(MenuGvGBtlParam::m_BossCameraBasePos, boss.m_Offset, boss.m_Scale);
    const auto& line = Setting().m_MobBaseLineInfo[stage];
    for (int32_t i = 0; i < MOBS; i++) {
        const auto& mob = Setting().m_BaseSpnListAll[static_cast<size_t>(i)];
        int32_t row = RowOf(i);
        float k = line.m_Interval[row];
        // The row's interval stretches x and z around the base position, while height depends on
        // the row alone. Member 8 is in row 1, so it stands one slope away from the base height.
        Vec3 at(k * mob.x + line.m_BasePos.x, line.m_BasePos.y + static_cast<float>(row) * line.m_Slope,
                k * mob.z + line.m_BasePos.z);
        m_MobList[static_cast<size_t>(i)]->Place(MenuGvGBtlParam::m_StageCameraPos, at, line.m_Scale[row]);
    }
}

void GvGBtlStage::Enable(bool flag) {
    SetEnabled(flag);
    for (auto& mob : m_MobList)
        if (mob) mob->SetVisible(flag);
    if (m_MobBoss) m_MobBoss->SetVisible(flag);
}

int32_t GvGBtlStage::GetActiveMobCount() const {
    return static_cast<int32_t>(std::ranges::count_if(m_MobList, [](auto& mob) { return mob->IsEnableState(); }));
}
int32_t GvGBtlStage::IsMobAction() const {
    return static_cast<int32_t>(std::ranges::count_if(m_MobList, [](auto& mob) { return mob->IsAction(); }));
}

// Brings the number of standing members to "count", going through the list from its start. With 9
// standing and 12 wanted, the first three that are down come back; with 12 standing and 9 wanted,
// the first three that stand vanish without a fall.
void GvGBtlStage::SetActive(int32_t count, bool slides) {
    int32_t missing = count - GetActiveMobCount();
    float interval = Setting().m_MobBaseLineInfo[static_cast<size_t>(StageNo())].m_Interval[0] * 25;
    for (auto& mob : m_MobList) {
        if (missing > 0 && !mob->IsEnableState()) {
            // Has to come before the slide is queued, because it empties the queue.
            mob->InitState();
            if (slides) mob->PlayAppearAnim(interval);
            --missing;
        } else if (missing < 0 && mob->IsEnableState()) {
            mob->DisappearState();
            ++missing;
        }
    }
}

void GvGBtlStage::MobAttack() {
    for (auto& mob : m_MobList)
        if (mob->IsEnableState()) mob->PlayAttack();
}
// Takes the first members that stand. As each one's state changes at once, a call for 3 and then
// one for 2 hit five different members, even in the same frame. A count beyond those standing has
// no further effect.
void GvGBtlStage::MobDamageDownDisappear(int32_t downCount) {
    for (auto& mob : m_MobList)
        if (downCount > 0 && mob->IsEnableState()) mob->PlayDamageDownDisappear(), --downCount;
}
void GvGBtlStage::MobDamageDown() {
    for (auto& mob : m_MobList)
        if (mob->IsEnableState()) mob->PlayDamageDownDisappearRevive();
}
// With an interval of 0 SlideIn ends without moving, so the figures only become opaque; their
// state stays as it is.
void GvGBtlStage::AppearTest() {
    for (auto& mob : m_MobList) mob->PlayAppearAnim(0);
}
void GvGBtlStage::DebugMobDamage() {
    for (auto& mob : m_MobList)
        if (mob->IsEnableState()) mob->DebugPlayDamage();
}
void GvGBtlStage::DebugMobDown() {
    for (auto& mob : m_MobList)
        if (mob->IsEnableState()) mob->DebugPlayDown();
}
// Picks only from members that stand and have nothing to do. Each chosen one leaves the list, so
// none is picked twice, and fewer fall if too few are free.
void GvGBtlStage::MobRandomFakeDamgeDown(int32_t count) {
    std::vector<GvGBtlMobEnemy*> able;
    for (auto& mob : m_MobList)
        if (mob->IsEnableState() && !mob->IsAction()) able.push_back(mob);
    for (; count > 0 && !able.empty(); --count) {
        auto chosen = able.begin() + RandomInt(0, static_cast<int32_t>(able.size()));
        (*chosen)->PlayDamageDownDisappearRevive();
        able.erase(chosen);
    }
}
// Cuts off whatever the standing members do, including a fall with revival, and shows them fully
// at once.
void GvGBtlStage::ResetMobAnim() {
    for (auto& mob : m_MobList)
        if (mob->IsEnableState()) mob->InitState();
}
void GvGBtlStage::StartBossAppear() {
    // Puts the boss in place before his fade is queued, so he does not depend on an earlier Update
    // for his position.
    PlaceAll();
    m_MobBoss->PlayAlphaAppearAnim();
}
