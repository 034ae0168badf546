#include "battle/menu/TowerEventTotalResultWindow.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/menu/TowerEventResult.h"
#include "battle/net/BtlTowerEventResult.h"
#include "battle/scene/SceneBtl.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "engine/base/Late.h"
#include "engine/scene/SceneObject.h"
#include "features/events/NetTowerCache.h"
#include "features/status/MenuUseItemStack.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Res = TowerEventTotalResultWindowRes;
using Form = TowerEventTotalResultWindowForm;
using Btn = eUiBtnType_;
using Fight = TowerEventFight;

namespace {
constexpr const char* BEST = "sw_set_m_result_tower_total_win_sw_anim_m_result_tower_bestscore";
std::vector<Res::Step> Ladder() {
    std::vector<Res::Step> ladder;
    for (auto& step : Fight::Result().TowerEventRankingInfo.firstArrivalRewardInfo)
        ladder.push_back({step.rank, step.point});
    return ladder;
}
}  // namespace

void TowerEventTotalResultWindowStack::MenuInsert() {
    auto menu = MenuCreate<TowerEventTotalResultWindowMenu>();
    menu->m_ResultRes = m_ResultRes;
    menu->m_Finished = [self = Ref(this), finished = m_Finished] {
        if (self) MenuMan::MenuStackPop(self);
        finished();
    };
}

// --- Layouts

std::string Res::GetRankString(int32_t rank) {
    static constexpr std::string_view LETTERS = "gfedcbas";
    return rank >= 0 && rank < static_cast<int32_t>(LETTERS.size()) ? std::string(1, LETTERS[static_cast<size_t>(rank)])
                                                                    : "";
}

float Res::HeightOf(const std::vector<Step>& ladder, int64_t score, int32_t from) {
    float height = 0;
    for (size_t i = 0; i < ladder.size() && score >= ladder[i].point; ++i) {
        if (i + 1 == ladder.size()) return RANK_HEIGHT / 2;
        const auto band = static_cast<float>(std::max<int64_t>(ladder[i + 1].point - ladder[i].point, 1));
        height = static_cast<float>(ladder[i].rank - from) * RANK_HEIGHT +
                 std::min(static_cast<float>(score - ladder[i].point) / band, 1.0f) * RANK_HEIGHT;
    }
    return height;
}

void Res::ContInitLayout() {
    if (!Fight::IsHard()) {
        m_Layout = Load("m_result/root_m_result_tower_total_win_normal");
        m_Layout->SetActive(true);
        return;
    }
    const auto& result = Fight::Result();
    m_Layout = Load("m_result/root_m_result_tower_total_win");
    m_Layout->SetActive(true);
    const int32_t highest = std::max(result.TowerEventBestScore, result.TowerEventTotalScore);
    for (auto& step : Ladder())
        if (step.point < highest) m_Rank = step.rank;
    m_RankString = Fight::IsBest() ? GetRankString(m_Rank) : "z";
    m_ScoreName = result.TowerEventRankingInfo.firstArrivalRankUpdateFlg == 1 ? "sub_m_result_tower_rank_score"
                                                                              : "sub_m_result_tower_rank_score_2";
    m_RankLayout = Load("m_result/sub_anim_m_result_tower_rising_" + m_RankString);
    m_TowerLayout = Load("m_result/sub_m_result_tower_rising_tower");
    m_ScoreLayout = Load("m_result/" + m_ScoreName);
}
void Res::ContInitLayoutAfter() {
    if (!m_RankLayout) return;
    m_Layout->SetAddLayout("sw_anim_m_result_tower_rising_00", m_RankLayout);
    m_RankLayout->SetAddLayout("sub_m_result_tower_rising_tower", m_TowerLayout);
    m_RankLayout->SetAddLayout("sub_m_result_tower_rank_score", m_ScoreLayout);
    m_Layout->SetLayerAnime(BEST, "s_00", "s_00", false);
    m_Layout->SetLayerDisp(BEST, Fight::IsBest());
    const auto& result = Fight::Result();
    const auto ladder = Ladder();
    m_StartPosY = HeightOf(ladder, result.TowerEventBestScore, m_Rank);
    m_EndPosY = Fight::IsBest() ? HeightOf(ladder, result.TowerEventTotalScore, m_Rank) : m_StartPosY;
    m_FootPosY = m_ScoreLayout->Root()->LocalPosition().y;
    SetScoreHeight(m_StartPosY);
    // Without a new best the tower stands where the player is.
    if (!Fight::IsBest()) {
        Vec3 place = m_TowerLayout->Root()->LocalPosition();
        place.y -= static_cast<float>(m_Rank) * RANK_HEIGHT;
        m_TowerLayout->Root()->SetLocalPosition(place);
    }
}
void Res::Destroy() {
    BtlScreenRes::Destroy();
    m_Layout = m_TowerLayout = m_RankLayout = m_ScoreLayout = nullptr;
}

bool Res::IsMoving() const { return m_Layout->ChkInOutAnimPlayingAll(); }

void Res::SetScoreHeight(float height) {
    Vec3 place = m_ScoreLayout->Root()->LocalPosition();
    place.y = m_FootPosY + height;
    m_ScoreLayout->Root()->SetLocalPosition(place);
}
void Res::StartTowerAnimation() {
    const std::string rising = "sub_anim_m_result_tower_rising_" + m_RankString;
    m_RankLayout->SetLayerAnime(rising + "_sub_m_result_tower_rising_tower", "s_00", "e_00", false);
    m_ScoreLayout->SetLayerAnime(m_ScoreName + "_score", "s_00", "e_00", false);
    m_AnimationTime = 0;
}
bool Res::IsTowerAnimationRunning() const {
    return m_RankLayout->ChkLayerAnimePlaying("sub_anim_m_result_tower_rising_" + m_RankString +
                                              "_sub_m_result_tower_rising_tower");
}
bool Res::UpdateScoreAnimation() {
    constexpr float FRAMES_A_SECOND = 30;
    m_AnimationTime = std::min(m_AnimationTime + GameUpdate::GetFrameSec() * FRAMES_A_SECOND, SCORE_ANIMATION_FRAMES);
    const float part = m_AnimationTime / SCORE_ANIMATION_FRAMES;
    SetScoreHeight(m_StartPosY + (m_EndPosY - m_StartPosY) * part);
    if (part < 1 || m_ScoreLayout->ChkLayerAnimePlaying(m_ScoreName + "_score")) return true;
    m_ScoreLayout->SetLayerAnime(m_ScoreName + "_score", "s_01", "e_01", true);
    return false;
}

// Which ranks' rewards the player has, and which others have taken.
void Res::ShowMarks() {
    for (auto& step : Fight::Result().TowerEventRankingInfo.firstArrivalRewardInfo) {
        const std::string letter = GetRankString(step.rank), mark = "img_txt_m_result_tower_mark_clear_" + letter,
                          panel = "img_m_result_tower_update_rank_panel_" + letter;
        if (step.rewardStatus == 0) m_TowerLayout->SetLayerDisp("sub_m_result_tower_rising_tower_" + mark, false);
        if (step.rewardStatus == 2) m_TowerLayout->SetTextureSlice("layer", "img_txt_m_result_tower_mark_end", mark);
        if (step.rewardStatus == 1 || step.rewardStatus == 2)
            m_TowerLayout->SetTextureSlice("layer", panel + "_off", panel + "_on");
    }
}

// --- The form

Form::TowerEventTotalResultWindowForm(Ptr<TowerEventTotalResultWindowRes> res, Ptr<TowerEventResultRes> resultRes,
                                      std::function<void()> finished)
    : m_Res(std::move(res)), m_ResultRes(std::move(resultRes)), m_Finished(std::move(finished)) {}
void Form::SetActive(bool active) { m_Res->Result().SetRaycastTargetTemp(active); }

void Form::ContInitStart() {
    const auto& result = Fight::Result();
    const auto& score = result.TowerEventScoreList;
    const bool hard = Fight::IsHard();
    auto& window = m_Res->Result();
    const std::string name = hard ? "m_result_tower_total_win" : "m_result_tower_total_win_normal";
    window.SetText(0, UiMes(ui_TowerResult));
    int32_t text = 0;
    for (int32_t points : {score.wave, score.damage, score.survival, score.time, score.specialEffect})
        window.SetText(++text, Fight::Points(points));
    window.SetText(6, Fight::Points(result.TowerEventTotalScore, hard && Fight::IsBest()));
    window.SetText(14, UiMes(ui_TowerStartAtOnce));
    window.SetBtnText(Btn::Btn00, UiMes(ui_TowerToEvent));
    window.SetBtnText(Btn::Btn01, UiMes(ui_TowerAgain));
    window.AfterClick(Late(this, &Form::OnButton));
    if (hard) {
        m_Res->m_ScoreLayout->SetText(1,
                                      Fight::Points(std::max(result.TowerEventBestScore, result.TowerEventTotalScore)));
        m_Res->ShowMarks();
    }
    ShowSkip();
    SetActive(false);
    window.SetInOutLayer("root_" + name + "_" + name);
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    window.SetInOutAnime("go_in", "st_in");
    if (GameBattle::m_BtlAutoRepeatFg) m_ResultRes->ShowRepeat(Late(this, [this] { SetActive(true); }));
}
void Form::ShowSkip() {
    const bool skip = GameOption::BtlResultSkip() != 0;
    m_Res->Result().SetButtonVisible(Btn::Btn08, skip);
    m_Res->Result().SetButtonVisible(Btn::Btn09, !skip);
}

void Form::ContForm() {
    using Step = eStep;
    auto& window = m_Res->Result();
    switch (m_StepMain) {
        case Step::START_ANIMATION:
            if (!m_Res->IsMoving()) SetStepMainNext();
            return;
        case Step::ENTER:
            if (Fight::IsHard() && Fight::IsBest()) {
                window.SetLayerAnime(BEST, "s_00", "e_00", false);
                return SetStepMainReq(Step::ENTER_ANIMATION);
            }
            if (GameBattle::m_BtlAutoRepeatFg) {
                Repeat();
                return SetStepMainReq(Step::WAIT);
            }
            SetActive(true);
            return SetStepMainReq(Step::WAIT_BUTTON);
        case Step::WAIT:
            if (m_StepMainSec > WAIT_SECONDS)
                SetStepMainReq(GameBattle::m_BtlAutoRepeatFg ? Step::CHECK_STAMINA : Step::WAIT_BUTTON);
            return;
        case Step::ENTER_ANIMATION:
            if (window.ChkLayerAnimePlaying(BEST)) return;
            window.SetLayerAnime(BEST, "s_01", "e_01", true);
            return SetStepMainNext();
        case Step::TOWER_ANIMATION:
            m_Res->StartTowerAnimation();
            GameSound::Instance()->PlaySeSys(eSeSys::NEW_CARD_APPEAR_02);
            return SetStepMainNext();
        case Step::WAIT_TOWER_ANIMATION:
            if (m_Res->IsTowerAnimationRunning()) return;
            if (!std::exchange(m_ScoreAnimationSe, true)) GameSound::Instance()->PlaySeSys(eSeSys::LEVELUP);
            if (m_Res->UpdateScoreAnimation()) return;
            SetActive(true);
            if (!GameBattle::m_BtlAutoRepeatFg) return SetStepMainReq(Step::WAIT_BUTTON);
            Repeat();
            return SetStepMainNext();
        case Step::CHECK_STAMINA:
            return CheckStamina();
        case Step::EXIT_ANIMATION:
            window.SetInOutAnime("go_out", "st_out");
            return SetStepMainNext();
        case Step::EXIT:
            if (!m_Res->IsMoving()) Finish();
            return;
        default:
            return;
    }
}

void Form::Repeat() {
    SceneBtl::CalcMain()->m_BtlFinType = SceneBtl::eBtlFinType::RETRY_QUEST;
    GameOption::SetBtlResultSkip(1);
    ShowSkip();
}

// Without the strength for another fight he is offered some. Nothing used: he is asked again what follows.
void Form::CheckStamina() {
    auto& cache = *NetTowerCache::Instance();
    const int32_t cost = cache.GetQuestCost(Fight::Result().TowerEventQuestDifficult);
    if (cache.eventStamina() >= cost) return SetStepMainReq(eStep::EXIT_ANIMATION);
    m_TmpRepeat = GameBattle::m_BtlAutoRepeatFg;
    if (m_TmpRepeat) m_ResultRes->HideRepeat();
    MenuUseItemStack::sArgument argument;
    argument.UseType = MenuUseItemStack::eUseType::TOWER;
    argument.GetNowValue = [&cache] { return cache.eventStamina(); };
    argument.GetMaxValue = [&cache] { return cache.eventStaminaMax(); };
    MenuMan::MenuStackPush(New<MenuUseItemStack>(
        std::move(argument), 0, UiMes(ui_TowerStrength), UiMes(ui_TowerStrengthShort, {cache.eventStamina(), cost}),
        std::function<void(int32_t, int32_t)>(), Late(this, [this, cost](bool used) {
            SetActive(true);
            GameBattle::m_BtlAutoRepeatFg = used && m_TmpRepeat;
            const bool goesOn = GameBattle::m_BtlAutoRepeatFg && NetTowerCache::Instance()->eventStamina() >= cost;
            if (goesOn) m_ResultRes->ShowRepeat({});
            SetStepMainReq(goesOn ? eStep::EXIT_ANIMATION : eStep::WAIT_BUTTON);
        })));
    SetActive(false);
    SetStepMainNext();
}

void Form::OnButton(eUiBtnType type) {
    if (m_StepMain != eStep::WAIT_BUTTON || m_StepMainReq != eStep::WAIT_BUTTON) return;
    switch (static_cast<int32_t>(type)) {
        case Btn::Btn00:
            SceneBtl::CalcMain()->m_BtlFinType = SceneBtl::eBtlFinType::RETURN_QUEST;
            return SetStepMainReq(eStep::EXIT_ANIMATION);
        case Btn::Btn01:
            SceneBtl::CalcMain()->m_BtlFinType = SceneBtl::eBtlFinType::RETRY_QUEST;
            GameBattle::m_BtlAutoRepeatFg = m_TmpRepeat;
            return SetStepMainReq(GameOption::BtlResultSkip() == 1 ? eStep::CHECK_STAMINA : eStep::EXIT_ANIMATION);
        case Btn::Btn08:
        case Btn::Btn09:
            GameOption::SetBtlResultSkip(type == Btn::Btn09);
            return ShowSkip();
        default:
            return;
    }
}

// The tower's screen opens the same fight's window, unless the fight begins again at once.
void Form::Finish() {
    auto& cache = *NetTowerCache::Instance();
    const bool opens =
        GameOption::BtlResultSkip() == 0 && SceneBtl::CalcMain()->m_BtlFinType == SceneBtl::eBtlFinType::RETRY_QUEST;
    cache.OpenDeckHard = opens && Fight::IsHard();
    cache.OpenDeckNormal = opens && !Fight::IsHard();
    SetStepMainReq(eStep::FINISH);
    m_Finished();
}
