/*
 * Shows the battle's background, scrolls it on between waves, shakes the field and closes or opens
 * touch during tutorials. Two places lie in one layout: the first holds the picture of the present
 * wave, the second that of the next, and m_BgTexListNo names the slot of the first. ContInitStart
 * has to run before the updates, as it fills the places and notes the rest positions that shaking
 * starts from. The pictures belong to BtlResUiMain and must be loaded by then. ContBgUpdate and
 * ContTutoUpdate follow the battle's and the lesson's steps and are meant to be called each frame.
 */
#include "battle/hud/BtlUiBg.h"

#include "assets/UiDLTexture.h"
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/hud/BtlResUiMain.h"
#include "engine/scene/SceneObject.h"
#include "story/AdvBgEffectManager.h"
#include "story/GameTuto.h"
#include "story/TutoData.h"
#include "ui/GameUiMoviePlayer.h"
#include "ui/GameUiObject.h"

namespace {
using Step = BtlCalcMain::eStepMain;
// Counted from the start of the interval step, before the scroll sets in.
constexpr float WAVE_BG_SEC = 2;
// Moved as a whole: what moves within the places goes on.
constexpr const char* SCROLL = "sw_anim_btl_bg_anim_btl_bg_loop";
// The index is that of m_UiBgSubObject: 0 is the present place, 1 the next.
constexpr const char* PLACES[] = {"sw_temp_res_bg_res_bg", "sw_temp_res_bg_next_res_bg_next"};
}  // namespace

BtlUiBg::BtlUiBg(BtlFormUiMain& form) : BtlUiPart(form) {}
BtlUiBg::~BtlUiBg() = default;

void BtlUiBg::ContInitStart() {
    auto& res = Res();
    auto& bg = *res.m_UiBgObject;
    for (size_t i = 0; i < res.m_UiBgSubObject.size(); i++) {
        // Taken out before being put in, so that a restart does not add the same view twice.
        bg.SetRemoveView(res.m_UiBgSubObject[i], PLACES[i]);
        bg.SetAddView(res.m_UiBgSubObject[i], PLACES[i]);
    }
    // Has to be 0 before SetBgTextures, which reads it to choose the slots.
    m_BgTexListNo = 0;
    SetBgTextures();
    res.SetWaveBgDefault();  // a restart has read the waves anew
    // Comes after the defaults, because the effect is looked up by the wave's background number.
    SetBgEffect(0);
    // Only GVG loads this picture. Without it, or if it was not found, the layer is hidden instead
    // of standing there empty.
    if (res.m_DlTexGvGGaya && res.m_DlTexGvGGaya->IsFound())
        res.m_DlTexGvGGaya->GetTextureData(bg.GetRawImageEx("layer", "res_bg_0000200"), "");
    else
        bg.SetLayerDisp("sw_anim_btl_bg_loop_res_bg_0000200", false);
    // Once: a restart may begin while the field still shakes.
    if (!std::exchange(m_BaseFg, true)) {
        // Every shake is added to these values. Were they read again in the middle of one, with
        // the field 8 off its place, that 8 would stay in all later positions.
        m_UiBgPosition = bg.Root()->GetRect()->AnchoredPosition();
        m_UiBasePosition = res.m_UiEnemyBaseObject->Root()->GetRect()->AnchoredPosition();
    }
    m_StepWaveBgAnime = eStepWaveBgAnime::NONE;
}
// Only the slot goes back; the places keep their pictures until SetBgTextures runs again.
void BtlUiBg::ContInitNextQuestStart() { m_BgTexListNo = 0; }

void BtlUiBg::SetBgTextures() {
    auto& res = Res();
    for (int32_t i : {0, 1}) {
        // Slot 10 is the last: from there on both places show it. An empty slot leaves the place
        // as it was.
        auto& texture = res.m_DlTexBg[std::min(m_BgTexListNo + i, BtlResUiMain::TEXTURE_BG_MAX - 1)];
        if (texture) texture->GetTextureData(res.m_UiBgSubObject[i]->GetRawImageEx("res_bg"), "");
    }
}

// The old effect goes in any case, so a wave out of range simply ends with none. That happens
// after the last wave, when ContBgUpdate asks for the one behind it.
void BtlUiBg::SetBgEffect(int32_t wave) {
    if (auto old = std::exchange(m_BgEffect, nullptr)) old->DestroyAdvBgEffectMenu();
    if (wave < 0 || wave >= BtlCalcMain::WAVE_NUM) return;
    m_BgEffect = AdvBgEffectManager::Create(Calc().m_WaveBgTexNo[wave], Res().m_UiBgSubObject[0],
                                            "sw_temp_adv_ef_bg_adv_ef_bg", "Battle");
}

void BtlUiBg::ContBgUpdate() {
    // Count 0 marks the step's first frame, so each interval starts the scroll once.
    if (Calc().m_StepMain == Step::WAVE_AFTER_INTERVAL && Calc().m_CntStepMain == 0)
        m_StepWaveBgAnime = eStepWaveBgAnime::START;
    auto& bg = *Res().m_UiBgObject;
    if (m_StepWaveBgAnime == eStepWaveBgAnime::START && Calc().m_StepMainSec > WAVE_BG_SEC) {
        bg.SetSibilingLayerAnime(SCROLL, "s_14", "e_14", false);
        // Still the old slot here, hence the + 1; the slot itself moves on two lines below.
        SetBgEffect(m_BgTexListNo + 1);
        Calc().m_Sound->SetPlaySe(eSeBattle::WAVE_NEXT);
        m_BgTexListNo = (m_BgTexListNo + 1) % BtlResUiMain::TEXTURE_BG_MAX;
        m_StepWaveBgAnime = eStepWaveBgAnime::WAIT;
    } else if (m_StepWaveBgAnime == eStepWaveBgAnime::WAIT && !bg.ChkLayerAnimePlayingSibling(SCROLL)) {
        // Jumps back to the start and refills the places together. With slot 0 the places held 0
        // and 1; after the scroll they hold 1 and 2, so the picture that has just come in is now
        // in the first place and the jump does not show.
        bg.SetSibilingLayerAnime(SCROLL, "s_00", "s_00", false);
        SetBgTextures();
        // Tells the calculation that the scroll is over; it is set only after the new pictures are
        // in.
        Calc().m_WaveIntervalBgFg = true;
        m_StepWaveBgAnime = eStepWaveBgAnime::NONE;
    }
}

void BtlUiBg::ContCameraShake() const { SetOffsetData(Calc().m_Shake.m_ShakeData); }
// Background and enemies move by the same amount and so stay together; depth is ignored. The
// offset is added to the rest position, not to the present one, so nothing adds up and a zero
// offset brings both back exactly.
void BtlUiBg::SetOffsetData(Vec3 offset) const {
    const Vec2 by{offset.x, offset.y};
    Res().m_UiBgObject->Root()->GetRect()->SetAnchoredPosition(m_UiBgPosition + by);
    Res().m_UiEnemyBaseObject->Root()->GetRect()->SetAnchoredPosition(m_UiBasePosition + by);
}

// --- Tutorials

void BtlUiBg::ContTutoUpdate() {
    using Tuto = TutoDataList::eTutoDef;
    auto& script = Calc().m_Tuto;
    auto* tuto = GameTuto::Instance();
    int32_t step = script.m_StepScript;
    const bool plays = script.m_TutoPlayFg && step >= 0 && tuto;
    // One more pass runs after the lesson has ended, with plays false, and reopens everything;
    // after that this returns at once.
    if (!std::exchange(m_TutoPlayed, plays) && !plays) return;  // what a lesson has closed opens with its end
    // Not playing is asked first, since the step may then be negative and must not serve as an
    // index. A lesson without a table here leaves touch open.
    bool closed = !plays                                     ? false
                  : tuto->ChkPlayId(Tuto::STEP_TUTO_FLAG001) ? TutoData001::m_ControlFg[step]
                  : tuto->ChkPlayId(Tuto::STEP_TUTO_FLAG002) ? TutoData002::m_ControlFg[step]
                  : tuto->ChkPlayId(Tuto::STEP_TUTO_FLAG006) ? TutoData006::m_ControlFg[step]
                  : tuto->ChkPlayId(Tuto::STEP_TUTO_FLAG012) ? TutoData012::m_ControlFg[step]
                                                             : false;
    auto& res = Res();
    // The headers stay closed through the whole lesson, whatever the step's flag says.
    for (auto* header : {&res.m_UiHeaderTCObject, &res.m_UiHeaderTRObject, &res.m_UiHeaderTLObject})
        plays ? (*header)->SetRaycastTargetTempOff() : (*header)->SetRaycastTargetTempRecover();
    auto touch = [closed](auto& object) {
        // The GvG header is null in battles of other kinds.
        if (!object) return;
        if (closed)
            object->SetRaycastTargetTempOff();
        else
            object->SetRaycastTargetTempRecover();
    };
    for (auto* one : {&res.m_UiBgObject, &res.m_UiFooterBCObject, &res.m_UiFooterBC2Object, &res.m_UiGvgHeaderObject})
        touch(*one);
    for (auto* five :
         {&res.m_UiPlayerPanelObject, &res.m_UiPlayerSubObject, &res.m_UiEnemyPanelObject, &res.m_UiSkillQteObject})
        for (auto& object : *five) touch(object);
    // These come after the general pass, because they open or close single parts against it. As
    // that pass runs each frame, they have to repeat their setting each frame too.
    if (tuto->ChkPlayId(Tuto::STEP_TUTO_FLAG001)) ContTutoFirstBattle(step, script.m_CntStepScript == 0);
    if (tuto->ChkPlayId(Tuto::STEP_TUTO_FLAG002)) ContTutoSecondBattle(step);
}

// Button settings are repeated while the step lasts, but the movie is paused and restarted only in
// a step's first frame. It stands still from WAIT02 until HEAT_QTE01.
void BtlUiBg::ContTutoFirstBattle(int32_t step, bool first) {
    using Script = TutoData001::eStepScript;
    auto& res = Res();
    auto* movies = GameUiMoviePlayer::Instance();
    switch (step) {
        case Script::SKILL_ATTACK02:
            return res.m_UiPlayerPanelObject[0]->SetBtnRaycastTarget("con_btn_00", true);
        case Script::FREE02:
        case Script::HEAT_ACTION00:
            return res.m_UiPlayerSubObject[0]->SetBtnRaycastTarget("con_btn_00", false);
        case Script::HEAT_ACTION02:
            res.m_UiPlayerSubObject[0]->SetRaycastTarget("res_ha", true, "btn", "btn_btl_pl_skill_02");
            return res.m_UiPlayerSubObject[0]->SetBtnRaycastTarget("btn_btl_pl_skill_02", true);
        case Script::WAIT02:
            if (first && movies) movies->SetMoviePlayerPause();
            return;
        case Script::HEAT_QTE01:
            if (first && movies) movies->SetMoviePlayerRestart();
            return;
        default:
            return;
    }
}

// Lets the player touch only the third enemy in ENEMY_SELECT01. ENEMY_SELECT05 freezes the visible
// plain damage numbers with speed 0, and ENEMY_SELECT06 lets them run on and closes all enemy
// panels.
void BtlUiBg::ContTutoSecondBattle(int32_t step) {
    using Script = TutoData002::eStepScript;
    auto& res = Res();
    auto numbers = [&](float speed) {
        for (auto& number : res.m_UiEffectDamageObject)
            if (number->GetActive()) number->SetAnimeSpeed(speed);
    };
    switch (step) {
        case Script::ENEMY_SELECT01:
            return res.m_UiEnemyPanelObject[2]->SetRaycastTargetTempRecover();
        case Script::ENEMY_SELECT05:
            return numbers(0);
        case Script::ENEMY_SELECT06:
            numbers(1);
            for (auto& panel : res.m_UiEnemyPanelObject) panel->SetRaycastTargetTempOff();
            return;
        default:
            return;
    }
}
