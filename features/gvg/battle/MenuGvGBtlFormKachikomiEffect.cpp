#include "features/gvg/battle/MenuGvGBtlFormKachikomiEffect.h"

#include "assets/GameSound.h"
#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/skeleton/SkelPlayer.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/GvGEffectManager.h"
#include "features/gvg/MenuGvGBtl.h"
#include "features/gvg/battle/MenuGvGBtlFormRoot.h"
#include "features/gvg/battle/MenuGvGBtlParam.h"
#include "game/GameManager.h"
#include "presentation/ModSpine.h"
#include "ui/GameUiMoviePlayer.h"
#include "ui/GameUiObject.h"

namespace {
using Form = MenuGvGBtlFormKachikomiEffect;
using State = GvGBtlStateContext;
constexpr const char* MOVIE = "h_100_01_0.usm";
constexpr int32_t EFF_HEAT_GAUGE = 77;
constexpr GvGDigits POINTS{"img_m_gvg_combo_num_0_", "abcdefg", "img_m_gvg_combo_num_"},
    OWN_POINTS{"img_m_gvg_btl_pt_num_0_", "abcdefg", "img_m_gvg_btl_pt_num_", "pt"},
    OWN_POINTS_GLOW{"img_m_gvg_btl_pt_num_0_", "abcdefg", "img_m_gvg_btl_pt_num_", "pt_eff"};
State& TheState() { return *State::Instance(); }

void SetOpacity(ModSpine& model, float alpha) {
    if (auto* player = model.SkAnime(); player && player->Pose()) player->Pose()->m_Color.a = std::max(alpha, 0.0f);
}
}  // namespace

void Form::Init() {
    m_IsPlayingMovie = false;
    for (auto part : {LayoutKachikomiEffectOwner, GameUiKachikomiOther, GameUiKachikomiEnemy})
        Ui(part).SetActive(false);
}
void Form::Destroy() {
    if (m_IsPlayingMovie) GameUiMoviePlayer::Instance()->SetMoviePlayerStop();
    m_IsPlayingMovie = false;
    GvGBtlForm::Destroy();
}

void Form::StartEffect(int32_t guild, int64_t playerID, int32_t charaID, int32_t damage, bool isOwner, bool isOugi) {
    if (IsSelf()) Skip();
    if (!isOwner) {
        ePart part = guild == State::eGuild::OWNER ? GameUiKachikomiOther : GameUiKachikomiEnemy;
        m_Panel.Start(m_Res, part);
        m_Res->m_ImageCutin1->Show(charaID, Ui(part));
        SetDigits(Ui(part), POINTS, damage);
        auto* player = TheState().GetPlayerInfo(playerID);
        Ui(part).SetText(0, player ? player->Name : "");
        if (guild == State::eGuild::OWNER)
            m_Panel.m_OnStands = [] { MenuGvGBtl::Instance()->NotifyPlayBossNormalDamage(0); };
        m_State = SIDE;
        return;
    }
    m_IsOugi = isOugi;
    m_ChanceLimitTime = TheState().GetChaceTimeLimit(EnGvGGuild::Owner);
    auto& ui = Ui(LayoutKachikomiEffectOwner);
    SetDigits(ui, OWN_POINTS, damage);
    SetDigits(ui, OWN_POINTS_GLOW, damage);
    ui.SetImageDisp("img_m_gvg_btl_txt_08", isOugi, "txt_08");
    m_AttackerCharaIDList.clear();
    for (auto* unit : TheState().Units(OwnerGvGCorps::eCorpType::ATTACK))
        if (unit->m_UnitMasterId > 0 && unit->HP > 0) m_AttackerCharaIDList.push_back(unit->m_UnitMasterId);
    m_Res->m_ImageCutin1->Show(charaID, ui);
    ui.SetActive(false);
    m_State = LOAD;
}

bool Form::UpdateEffect() {
    auto wait = [this](float seconds) {
        m_WaitTimer += Clock::FrameSeconds();
        return m_WaitTimer <= seconds;
    };
    switch (m_State) {
        case SIDE:
            if (m_Panel.Update()) m_State = DONE;
            break;
        case LOAD:
            if (!m_Res->m_ImageCutin1->IsReady()) break;
            Ui(LayoutKachikomiEffectOwner).SetActive(true);
            m_Res->Play(LayoutKachikomiEffectOwner, "s_00", "e_00");
            GameSound::Instance()->PlaySeSys(eSeSys::GVG_CUTIN);
            GameSound::Instance()->PlayVoice(eVoice::BTL_OUGI);
            m_State = IN;
            break;
        case IN:
            if (!m_Res->IsPlaying(LayoutKachikomiEffectOwner)) StartMovie();
            break;
        case WAIT: {
            constexpr float ALL = 5;
            if (wait(MenuGvGBtlParam::m_BossAttackStart +
                     MenuGvGBtlParam::m_BossAttackInterval * (ALL - static_cast<float>(m_AttackerCharaIDList.size()))))
                break;
            m_CutinStep = CUTIN_REQUEST;
            m_State = CUTINS;
            break;
        }
        case CUTINS:
            if (!m_AttackerCharaIDList.empty() && AppearCutin()) break;
            if (!m_AttackerCharaIDList.empty()) m_AttackerCharaIDList.erase(m_AttackerCharaIDList.begin());
            if (!m_AttackerCharaIDList.empty()) break;
            m_Res->Play(LayoutKachikomiEffectOwner, "s_01", "e_01");
            m_State = OUT;
            break;
        case OUT:
            if (m_Res->IsPlaying(LayoutKachikomiEffectOwner)) break;
            EndSelf();
            State::m_GvGBtlFState = EnGvGBtlFState::ReturnBossAttack;
            MenuGvGBtl::Instance()->NotifyPlayBossNormalDamage(0.5f);
            break;
        default:
            break;
    }
    return m_State == DONE;
}

void Form::StartMovie() {
    auto* menu = MenuGvGBtl::Instance();
    m_IsPlayingMovie = true;
    m_Res->m_ImageCutin1->SetActive(false);
    auto* movie = GameUiMoviePlayer::Instance();
    movie->SetMovieCanvasLayer(GameUiMoviePlayer::eCanvasType::UI);
    movie->SetMoviePlayerStart(MOVIE);
    ShowScreen(false);
    if (auto* effects = GvGEffectManager::Instance()) effects->EndObject(EFF_HEAT_GAUGE);
    menu->NotifyStartHeatAttackEffect();
    m_Res->m_EffectCameraHigh->m_Depth = MenuGvGBtlRes::EFFECT_DEPTH_RAID;
    m_WaitTimer = 0;
    m_State = WAIT;
}

void Form::ShowScreen(bool on) {
    m_Res->Show(HUD, on);
    MenuGvGBtl::Instance()->NotifyEnableLayout(on);
    Ui(GameUiBlackBoard).SetActive(!on);
    Ui(LayoutBossName).SetActive(on && TheState().m_CurrentBgNo < 4);
}

// One attacker after the other storms across the screen; false when he is through.
bool Form::AppearCutin() {
    constexpr float STORM_SEC = 0.55f;
    auto& cutin = *m_Res->m_ModSpineCutin;
    auto* model = cutin.SpineMod();
    if (m_CutinStep == CUTIN_REQUEST) {
        cutin.ModSpLoadStart(m_AttackerCharaIDList.front());
        m_CutinStep = CUTIN_LOAD;
        return true;
    }
    if (!cutin.ModSpIsLoadComplete()) return true;
    if (!model) {
        m_CutinStep = CUTIN_REQUEST;
        return false;
    }
    if (m_CutinStep == CUTIN_LOAD) {
        GameUiSpine::GetDispPos(cutin.SpineNo(), "gvg_boss_attack", model, nullptr);
        m_CurrentPos = model->Position();
        m_TargetX = std::exchange(m_CurrentPos.x, 0);
        model->SetAnimation("10_atk", false, "20_ang");
        model->SetNextAnimation("00_wait", true, "");
        m_Alpha = 0;
        m_WaitTimer = 0;
        cutin.ModSpEnable(true);
        m_CutinStep = CUTIN_IN;
    }
    if (m_CutinStep == CUTIN_IN) {
        m_CurrentPos.x = std::min(m_CurrentPos.x + 1, m_TargetX);
        m_Alpha = std::min(m_Alpha + 0.1f, 1.0f);
        m_WaitTimer += Clock::FrameSeconds();
        if (m_WaitTimer > STORM_SEC) m_CutinStep = CUTIN_OUT;
    } else {
        m_CurrentPos.x += 2;
        m_Alpha -= 0.25f;
    }
    model->SetPosition(m_CurrentPos + MenuGvGBtlParam::m_ModSpineCutinCameraBasePos);
    SetOpacity(*model, m_Alpha);
    if (m_Alpha >= 0) return true;
    cutin.Release();
    m_CutinStep = CUTIN_REQUEST;
    return false;
}

// The same at its end and when it is skipped.
void Form::EndSelf() {
    auto* menu = MenuGvGBtl::Instance();
    if (m_IsPlayingMovie) {
        menu->NotifyEndHeatAttackEffect();
        menu->NotifyReStartHeatGaugeEffect();
        m_Res->m_EffectCameraHigh->m_Depth = MenuGvGBtlRes::EFFECT_DEPTH_HIGH;
        GameUiMoviePlayer::Instance()->SetMoviePlayerStop();
        ShowScreen(true);
    }
    m_IsPlayingMovie = false;
    m_Res->m_ModSpineCutin->Release();
    Ui(LayoutKachikomiEffectOwner).SetActive(false);
    if (!m_IsOugi && TheState().IsChanceTime(EnGvGGuild::Owner) &&
        TheState().GetChaceTimeLimit(EnGvGGuild::Owner) == m_ChanceLimitTime)
        menu->NotifySetAttackButtonLabelStart(MenuGvGBtlFormRoot::EnAttackButtonDisalbeLabel::ボス襲撃済み);
    m_State = DONE;
}

void Form::Skip() {
    m_Panel.Skip();
    if (!IsSelf()) {
        m_State = DONE;
        return;
    }
    GameManager::FadeIn(0);
    EndSelf();
}
