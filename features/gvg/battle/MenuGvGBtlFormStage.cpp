#include "features/gvg/battle/MenuGvGBtlFormStage.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "features/gvg/GvGBtlEvents.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/GvGEffectManager.h"
#include "features/gvg/battle/GvGBtlStage.h"
#include "features/gvg/battle/MenuGvGBtlParam.h"
#include "framework/sys/DebugGui.h"
#include "scenes/SceneHome.h"
#include "story/AdvBgEffectManager.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/GameUiLoadingMain.h"

namespace {
using State = GvGBtlStateContext;
using Form = MenuGvGBtlFormStage;
using Step = Form::eMobStep;
using Move = EnStepProceedBG;
constexpr int32_t FEW = 20, BOSS_STAGE = 4, NEAR_STAGE = 3;
constexpr float MOB_DISAPPEAR_WAIT_TIME = 1.5f, MOB_APPEAR_WAIT_TIME = 0.5f, FOCUS_SPD = 0.35f, FOCUS_TIME_MIN = 0.25f;
constexpr const char *REMAIN = "sw_set_m_gvg_main_b_anim_m_gvg_remainder", *PLACE = "sw_anim_btl_bg_anim_btl_bg_loop",
                     *CROWD = "sw_anim_btl_bg_loop_res_bg_0000200";
constexpr const char* SLOTS[] = {"sw_temp_res_bg_res_bg", "sw_temp_res_bg_next_res_bg_next"};
constexpr int32_t BG_EFFECTS[] = {200001, 200002, 200003, 200004, 200005};

State& TheState() { return *State::Instance(); }
GvGBtlEventQueue& Queue() { return *GvGBtlEventQueue::Instance(); }
int32_t Defenders() { return TheState().GuildBtlInfoEnemy().DefenseUnitCount(); }
}  // namespace

int32_t Form::StageOf(int32_t n) { return n > 80 ? 0 : n > 60 ? 1 : n > 40 ? 2 : n > FEW ? NEAR_STAGE : BOSS_STAGE; }

void Form::Init() {
    auto& state = TheState();
    state.m_StepProceedBG = Move::Idle;
    const bool isFirst = state.GvGTransitionState() == State::eGvGTransitionState::FIRST;
    if (isFirst) {
        state.m_TotalMobCount = Defenders();
        state.m_CurrentBgNo = state.m_NextBgNo = StageOf(Defenders());
    }
    m_NextBgNo = state.m_NextBgNo;
    auto& bg = Ui(LayoutStageBG);
    for (auto [slot, part] : {std::pair{0, LayoutStageSubBG0}, {1, LayoutStageSubBG1}}) {
        bg.SetAddView(&Ui(part), SLOTS[slot]);
        SetBg(slot, state.m_CurrentBgNo);
    }
    SetCrowd(state.m_CurrentBgNo);
    SetRemain(Defenders());
    ShowBossName();
    PlaceBossName();
    StartBgEffect();
    StartBossEffect();
    PushBoss(state.m_CurrentBgNo);
    m_Res->m_Stage->SetActiveMobCount(state.m_TotalMobCount);
    if (state.GvGTransitionState() != State::eGvGTransitionState::BTL) return;
    Queue().PushEvent(New<GvGBtlEventBattleResult>());
    Queue().RemoveEvent(EnEventID::GvGBtlEventBattleMobUpdate);
    Queue().PushEvent(New<GvGBtlEventBattleMobUpdate>(Defenders()));
}

void Form::Destroy() {
    ExitBossEffect();
    m_AdvBgEffect = nullptr;
    GvGBtlForm::Destroy();
}

void Form::SetRemain(int32_t count) {
    count = std::clamp(count, 0, 99);
    for (auto [place, digit] : {std::pair{"a", count % 10}, {"b", count / 10}})
        Ui(LayoutMainB)
            .SetTextureSlice("layer", "img_m_gvg_rem_num_" + ToText(digit),
                             std::string("img_m_gvg_rem_num_0_") + place);
}
void Form::SetBg(int32_t slot, int32_t stage) {
    auto& texture = m_Res->m_BGTexList[static_cast<size_t>(std::clamp(stage, 0, BOSS_STAGE))];
    if (texture) texture->GetTextureData(Ui(slot ? LayoutStageSubBG1 : LayoutStageSubBG0).GetRawImageEx("res_bg"), "");
}
void Form::SetCrowd(int32_t stage) {
    auto& bg = Ui(LayoutStageBG);
    auto at = static_cast<size_t>(std::max(stage, 0));
    bool isShown = at < m_Res->m_MobTexList.size() && m_Res->m_MobTexList[at] && m_Res->m_MobTexList[at]->IsFound();
    bg.SetLayerDisp(CROWD, isShown);
    if (isShown) m_Res->m_MobTexList[at]->GetTextureData(bg.GetRawImageEx("layer", "res_bg_0000200"), "");
}

// The boss stands close by on the last stage but one, and comes out on the last.
void Form::PushBoss(int32_t stage) {
    if (stage == BOSS_STAGE && m_Res->m_Stage->IsBossAppear() <= 0)
        Queue().PushFrontEvent(New<GvGBtlEventBossAppear>(EnBossAppearType::出現));
    else if (stage == NEAR_STAGE)
        Queue().PushFrontEvent(New<GvGBtlEventBossAppear>(EnBossAppearType::至近));
}

void Form::StartBgEffect() {
    if (m_AdvBgEffect) m_AdvBgEffect->DestroyAdvBgEffectMenu();
    m_AdvBgEffect = AdvBgEffectManager::Create(BG_EFFECTS[std::clamp(TheState().m_CurrentBgNo, 0, BOSS_STAGE)],
                                               &Ui(LayoutStageSubBG0), "sw_temp_adv_ef_bg_adv_ef_bg", "GVGTOP");
}
void Form::StartBossEffect() {
    ExitBossEffect();
    auto* effects = GvGEffectManager::Instance();
    if (!effects) return;
    for (int32_t i : {0, 1}) {
        m_BossEffect[i] = New<GvGBossEffectObj>();
        m_BossEffect[i]->Start(i == 0 ? 0 : 1.7f);
        effects->Add(m_BossEffect[i]);
    }
}
void Form::ExitBossEffect() {
    for (auto& effect : m_BossEffect)
        if (auto ended = std::exchange(effect, nullptr)) ended->SetEnd();
}

void Form::ShowBossName() {
    auto& state = TheState();
    auto& name = Ui(LayoutBossName);
    name.SetActive(state.m_CurrentBgNo < BOSS_STAGE);
    constexpr int32_t OFFLINE_BOSS = 64;
    auto* chara =
        GameParam::GetCharaFromDataIdOrNull(State::IsOffline() ? OFFLINE_BOSS : state.GuildInfoEnemy().mCharaId);
    if (chara)
        name.SetTextureSlice("img_c_parts_ico_style_01",
                             "img_c_parts_ico_style_" + ToTextPadded(chara->GetParam(ParamChara::TYPE), 2));
}
void Form::PlaceBossName() {
    Vec3 at = MenuGvGBtlParam::Instance()->GetBossNamePos();
    Ui(LayoutBossName).Root()->GetRect()->SetAnchoredPosition({at.x, at.y});
}

// --- The place

void Form::UpdateBG() {
    auto& state = TheState();
    state.CheckStartProceedBG();
    ClearCrowd();
    auto stage = static_cast<size_t>(std::clamp(state.m_CurrentBgNo, 0, BOSS_STAGE));
    m_Res->m_BossEffectCamera->m_Depth = MenuGvGBtlParam::m_BossEffectCameraDepth[stage];
    m_Res->m_BossCamera->m_Depth = MenuGvGBtlSetting::m_BossCameraDepth[stage];
    PlaceBossName();
    ChangeBg();
#ifdef DEVTOOLS
    if (m_ShowsDebugButtons) ShowDebugButton();
#endif
}

void Form::ChangeBg() {
    auto& state = TheState();
    auto& bg = Ui(LayoutStageBG);
    switch (state.m_StepProceedBG) {
        case Move::Initialize:
            state.m_StepProceedBG = Move::Start;
            break;
        case Move::Start:
            m_NextBgNo = std::clamp(state.m_NextBgNo, 0, BOSS_STAGE);
            ExitBossEffect();
            SetBg(1, m_NextBgNo);
            PushBoss(m_NextBgNo);
            bg.SetSibilingLayerAnime(PLACE, "s_15", "e_15", false);
            state.m_StepProceedBG = Move::Execute;
            break;
        case Move::Execute:
            if (!bg.ChkLayerAnimePlayingSibling(PLACE)) state.m_StepProceedBG = Move::Complete;
            break;
        case Move::Complete:
            state.m_CurrentBgNo = m_NextBgNo;
            SetCrowd(m_NextBgNo);
            SetBg(0, m_NextBgNo);
            bg.SetSibilingLayerAnime(PLACE, "s_00", "s_00", false);
            ShowBossName();
            StartBgEffect();
            StartBossEffect();
            state.m_StepProceedBG = Move::Idle;
            break;
        default:
            break;
    }
}

// --- The crowd

// Who still stands goes when the player's guild may raid the boss.
void Form::ClearCrowd() {
    auto& state = TheState();
    auto& stage = *m_Res->m_Stage;
    if (!state.IsChanceTime(EnGvGGuild::Owner) || state.m_CurrentBgNo != BOSS_STAGE || !IsMobIdle() ||
        Queue().IsExist(EnEventID::GvGBtlEventMobUpdate) || Queue().IsExist(EnEventID::GvGBtlEventBattleMobUpdate) ||
        stage.GetActiveMobCount() < 1 || stage.IsMobAction())
        return;
    stage.MobDamageDownDisappear(stage.GetActiveMobCount());
    state.m_TotalMobCount = 0;
}

void Form::StartMobUpdateEffect(int32_t mobCount) {
    SetRemain(mobCount);
    if (!IsMobIdle()) return;
    int32_t now = Defenders(), before = TheState().m_TotalMobCount;
    m_MobStep = now >= FEW && now < before ? Step::FAKE_DISAPPEAR
                : now < before             ? Step::DISAPPEAR_EFFECT
                : now > before             ? Step::APPEAR
                                           : Step::DONE;
}

bool Form::UpdateMobUpdateEffect() {
    auto& state = TheState();
    auto& stage = *m_Res->m_Stage;
    auto& remain = Ui(LayoutMainB);
    const int32_t now = Defenders(), before = state.m_TotalMobCount;
    const bool isCovered = GameUiLoadingMain::Instance()->IsDispComp();
    auto wait = [&](float seconds, int32_t next) { m_WaitTimer = seconds, m_MobStep = next; };
    auto isPlaying = [&] { return remain.ChkLayerAnimePlayingSibling(REMAIN); };
    auto tellRemain = [&](const char* from, const char* to) {
        remain.SetSibilingLayerAnime(REMAIN, from, to, false);
        GameSound::Instance()->PlaySeSys(eSeSys::GVG_WINODW_SIDE);
    };
    m_WaitTimer -= Clock::FrameSeconds();
    switch (m_MobStep) {
        case Step::DISAPPEAR_EFFECT:
            if (!isCovered) m_MobStep = Step::DISAPPEAR;
            break;
        case Step::DISAPPEAR:
            if (before <= FEW || now >= FEW) {
                stage.MobDamageDownDisappear(before - now);
            } else {
                stage.MobDamageDownDisappear(FEW - now);
                stage.MobRandomFakeDamgeDown(before - FEW);
            }
            state.m_TotalMobCount = now;
            wait(MOB_DISAPPEAR_WAIT_TIME, Step::WAIT_DISAPPEAR);
            break;
        case Step::WAIT_DISAPPEAR:
            if (m_WaitTimer > 0) break;
            if (State::m_GvGAuxControl == EnGvGAuxControl::WaitBattleResult) {
                tellRemain("s_00", "s_01");
                m_MobStep = Step::DISP_REMAIN_WAIT;
            } else {
                tellRemain("s_00", "e_00");
                m_MobStep = Step::DISP_REMAIN;
            }
            State::m_GvGBtlFState = EnGvGBtlFState::StartDipsRemain;
            break;
        case Step::DISP_REMAIN_WAIT:
            if (State::m_GvGAuxControl != EnGvGAuxControl::None) break;
            remain.SetSibilingLayerAnime(REMAIN, "s_01", "e_00", false);
            m_MobStep = Step::FOCUS_FRONTLINE;
            break;
        case Step::DISP_REMAIN:
            if (!isPlaying()) m_MobStep = Step::FOCUS_FRONTLINE;
            break;
        case Step::APPEAR:
            if (isCovered) break;
            stage.AppearMob(now);
            state.m_TotalMobCount = now;
            wait(MOB_APPEAR_WAIT_TIME, Step::WAIT_APPEAR);
            break;
        case Step::WAIT_APPEAR:
            if (m_WaitTimer > 0) break;
            m_MobStep = Step::FOCUS_FRONTLINE;
            break;
        case Step::FOCUS_FRONTLINE: {
            m_BaseScrollPos = stage.GetScrollPos();
            Vec2 way = stage.GetFrontLineFocusNormalizedScrollPos() - m_BaseScrollPos;
            m_FocusTimer = 0;
            m_FocusCompleteTime = std::max(way.Length() / FOCUS_SPD, FOCUS_TIME_MIN);
            m_MobStep = Step::WAIT_FOCUS_FRONTLINE;
            break;
        }
        case Step::WAIT_FOCUS_FRONTLINE: {
            m_FocusTimer += Clock::FrameSeconds();
            Vec2 way = stage.GetFrontLineFocusNormalizedScrollPos() - m_BaseScrollPos;
            Vec2 at = m_BaseScrollPos + way * std::min(m_FocusTimer / m_FocusCompleteTime, 1.0f);
            stage.SetScroll(at.x, at.y);
            if (m_FocusTimer < m_FocusCompleteTime) break;
            m_MobStep = Step::DONE;
            State::m_GvGBtlFState = EnGvGBtlFState::BattleResultEnd;
            break;
        }
        case Step::FAKE_DISAPPEAR:
            if (isCovered) break;
            stage.MobRandomFakeDamgeDown(before - now);
            state.m_TotalMobCount = now;
            wait(MOB_DISAPPEAR_WAIT_TIME, Step::WAIT_FAKE_DISAPPEAR);
            break;
        case Step::WAIT_FAKE_DISAPPEAR:
            if (m_WaitTimer > 0) break;
            tellRemain("s_00", "e_00");
            m_MobStep = Step::DISP_FAKE_REMAIN;
            break;
        case Step::DISP_FAKE_REMAIN:
            if (!isPlaying()) m_MobStep = Step::DONE;
            break;
        default:
            break;
    }
    return IsMobIdle();
}

// --- Into a strike

bool Form::UpdateBattleStartEffect() {
    using Start = eBattleStartStep;
    if (TheState().IsProceedBG()) return false;
    auto* loading = GameUiLoadingMain::Instance();
    switch (m_BattleStartStep) {
        case Start::ZOOM:
            loading->SetLoadingBgStart(TheState().BgTexNo());
            m_BattleStartStep = Start::FADE_OUT;
            break;
        case Start::FADE_OUT:
            if (!loading->IsFading()) m_BattleStartStep = Start::BG_EFFECT_WAIT;
            break;
        case Start::BG_EFFECT_WAIT:
            if (loading->BgEffectReady()) m_BattleStartStep = Start::DONE;
            break;
        default:
            break;
    }
    return m_BattleStartStep == Start::DONE;
}

// --- The boss and the rest

void Form::StartBossAppear() {
    m_Res->m_Stage->StartBossAppear();
    ShowBossName();
}
void Form::StartBossDisAppear() { m_Res->m_Stage->StartBossDisAppear(); }
void Form::SetBossIdleFace(const std::string& face) { m_Res->m_Stage->SetBossIdleFace(face); }
void Form::PlayBossIntimidation() { m_Res->m_Stage->PlayBossIntimidation(); }
void Form::PlayBossNormalDamage(float startDelay) { m_Res->m_Stage->PlayBossNormalDamage(startDelay); }
void Form::MobAttack() { m_Res->m_Stage->MobAttack(); }

void Form::Enable(bool flag) {
    m_Res->m_Stage->Enable(flag);
    if (flag) SetCrowd(TheState().m_CurrentBgNo);
}

void Form::Skip() {
    auto& stage = *m_Res->m_Stage;
    stage.SetActiveMobCount(Defenders());
    TheState().m_TotalMobCount = Defenders();
    stage.ResetMobAnim();
    Vec2 front = stage.GetFrontLineFocusNormalizedScrollPos();
    stage.SetScroll(front.x, front.y);
    stage.SetZoom(1);
    m_BattleStartStep = eBattleStartStep::DONE;
    m_MobStep = Step::DONE;
}

Task Form::ToResultTransit() {
    auto* tutorial = GameTuto::Instance();
    if (tutorial->GetStepScriptNeedInput() == TutoCommandStepList::eTutoCommandStepDef::STEP_GVG_BTLTOP_BTL2RET_WAIT)
        tutorial->SetStepScriptNext();
    co_await NextFrame();
    co_await Until([tutorial] { return tutorial->GetStepScriptNeedInput() != -1; });
    tutorial->SetStepScriptNext();
    SceneHome::ResetPrevList();
    SceneHome::Transition(SceneHome::SceneTab::SCENE_GVG_RESULT, {}, true);
    co_await NextFrame();
}

#ifdef DEVTOOLS
void Form::ShowDebugButton() {
    auto& stage = *m_Res->m_Stage;
    const auto appear = [](int32_t type) { Queue().PushEvent(New<GvGBtlEventBossAppear>(type)); };
    WyxImGUI::BeginDisabledGroup(Queue().IsProcessQueue());
    ShowDebugButtons(2, {{"Result",
                          [this] {
                              Ui(LayoutResult).SetActive(true);
                              m_Res->Play(LayoutResult, "s_00", "e_00");
                          }},
                         {"Attack", [&] { stage.MobAttack(); }},
                         {"Damage", [&] { stage.DebugMobDamage(); }},
                         {"Down", [&] { stage.DebugMobDown(); }},
                         {"Down, revive", [&] { stage.MobDamageDown(); }},
                         {"Boss damage", [&] { stage.PlayBossNormalDamage(0); }},
                         {"Boss surprise", [&] { stage.PlayBossIntimidation(); }},
                         {"Appear", [&] { stage.AppearTest(); }},
                         {"Boss near", [&] { appear(EnBossAppearType::至近); }},
                         {"Boss out", [&] { appear(EnBossAppearType::出現); }},
                         {"Boss away", [] { Queue().PushEvent(New<GvGBtlEventBossDisAppear>()); }}});
    WyxImGUI::EndDisabledGroup();
}
#endif
