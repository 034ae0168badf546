#include "battle/menu/TowerEventResult.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/menu/TowerEventTotalResultWindow.h"
#include "battle/net/BtlTowerEventResult.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "features/events/NetTowerCache.h"
#include "features/presents/MenuRewardGetWindow.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "ui/ComInput.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Res = TowerEventResultRes;
using Form = TowerEventResultForm;
using Layout_ = Res::eLayout;
using Btn = eUiBtnType_;

namespace {
constexpr struct {
    int32_t layout;
    const char *file, *way;
    GameUiObject::eCanvasType canvas;
    GameUiObject::AnchorPosition anchor;
} PANELS[] = {
    {Layout_::CR, "unit_tower_cr", "root_m_result_unit_tower_cr_m_result_unit_1", GameUiObject::eCanvasType::TOP,
     GameUiObject::AnchorPosition::RIGHT_CENTER},
    {Layout_::CL, "unit_tower_cl", "root_m_result_unit_tower_cl_set_m_result_cap_cl", GameUiObject::eCanvasType::TOP,
     GameUiObject::AnchorPosition::LEFT_CENTER},
    {Layout_::TC, "unit_tc", "root_m_result_unit_tc_set_m_result_cap_tc", GameUiObject::eCanvasType::TOP,
     GameUiObject::AnchorPosition::CENTER_TOP},
    {Layout_::TL, "unit_tl", "root_m_result_unit_tl_img_result_titletxt", GameUiObject::eCanvasType::TOP,
     GameUiObject::AnchorPosition::LEFT_TOP},
    {Layout_::CL_NORMAL, "unit_tower_normal_cl", "root_m_result_unit_tower_normal_cl_set_m_result_cap_tower_normal_cl",
     GameUiObject::eCanvasType::UI, GameUiObject::AnchorPosition::LEFT_CENTER}};
constexpr const char* BEST = "sw_set_m_result_cap_tower_cl_sw_anim_m_result_tower_bestscore";
bool Repeats() { return GameBattle::m_BtlAutoRepeatFg; }

// The wave, the damage, who survived, the time, the favoured characters, the sum, the best.
constexpr size_t TOTAL = 5, PARTS = 7;
std::array<int32_t, PARTS> Targets() {
    const auto& result = TowerEventFight::Result();
    const auto& score = result.TowerEventScoreList;
    return {score.wave,
            score.damage,
            score.survival,
            score.time,
            score.specialEffect,
            result.TowerEventTotalScore,
            TowerEventFight::IsHard() ? std::max(result.TowerEventBestScore, result.TowerEventTotalScore) : 0};
}
}  // namespace

// --- The fight

const BtlTowerEventResult& TowerEventFight::Result() {
    static const BtlTowerEventResult NONE;  // the server has not told any
    auto* calc = SceneBtl::CalcMain();
    return calc && calc->m_BattleMain->m_Setting->m_TowerEvent ? *calc->m_BattleMain->m_Setting->m_TowerEvent : NONE;
}
bool TowerEventFight::IsHard() { return Result().TowerEventQuestDifficult == NetTowerCache::QUEST_DIFFICULTY::HARD; }
bool TowerEventFight::IsBest() { return Result().TowerEventBestScore < Result().TowerEventTotalScore; }
std::string TowerEventFight::Points(int32_t points, bool best) {
    const std::string text = UiMes(ui_TowerPoints, {UtilGame::GetNumberMsgComma(points)});
    return best ? "<color=#fff000>" + text + "</color>" : text;
}

// --- Layouts

Res::TowerEventResultRes() = default;
Res::~TowerEventResultRes() = default;

void Res::ContInitLayout() {
    Load("res_bg/root_res_bg_0000000", Layer::UI, true)->SetActive(true);
    for (auto& panel : PANELS) {
        m_Layouts[panel.layout] =
            Load("m_result/root_m_result_" + std::string(panel.file), panel.canvas, false, panel.anchor);
        m_Layouts[panel.layout]->SetActive(true);
    }
    m_RepeatLayout = Load("m_result/root_m_result_repeat_cc");
    for (auto& unit : m_UnitLayouts) unit = Load("m_result/sub_m_result_unit_tower");
    for (auto& card : m_CardLayouts) (card = New<CardILayout>())->SetLayout();
}
bool Res::ChkCards() {
    return std::ranges::all_of(m_CardLayouts, [](auto& card) { return card->GetIsReadyLayout(); });
}
void Res::Destroy() {
    for (auto& card : m_CardLayouts)
        if (auto released = std::exchange(card, nullptr)) released->ReleaseLayout();
    BtlScreenRes::Destroy();
    m_Layouts = {}, m_UnitLayouts = {}, m_RepeatLayout = nullptr;
}

void Res::SetActive(bool active) {
    for (auto& layout : m_Layouts)
        if (layout) active ? layout->SetButtonTouchEnableTempRecover() : layout->SetButtonTouchEnableTempOff();
}
GameUiObject& Res::Score() const { return (*this)[TowerEventFight::IsHard() ? Layout_::CL : Layout_::CL_NORMAL]; }

void Res::Move(const char* from, const char* to) {
    const int32_t other = TowerEventFight::IsHard() ? Layout_::CL_NORMAL : Layout_::CL;
    for (auto& panel : PANELS)
        if (panel.layout != other) m_Layouts[panel.layout]->SetSibilingLayerAnime(panel.way, from, to, false);
}
bool Res::IsMoving() const {
    return std::ranges::any_of(
        PANELS, [this](auto& panel) { return m_Layouts[panel.layout]->ChkLayerAnimePlayingSibling(panel.way); });
}

void Res::ShowRepeat(std::function<void()> ended) {
    auto& cache = *NetTowerCache::Instance();
    m_RepeatLayout->SetCanvasType(Layer::SYSTEM);
    m_RepeatLayout->SetText(0, ToText(cache.eventStamina()) + "/" + ToText(cache.eventStaminaMax()));
    m_RepeatLayout->SetActive(true);
    m_RepeatLayout->SetLayerAnime("root_m_result_repeat_cc_anim_m_result_repeat_ef", "s_01", "e_01", true);
    m_RepeatLayout->SetLayerAnime("sw_anim_m_result_repeat_ef_btn_btl_hd_repeat_ef", "lo_00", "loen_00", true);
    if (ended)
        m_RepeatLayout->OnClick([this, ended](auto*, auto&) {
            EndRepeat();
            ended();
        });
}
void Res::EndRepeat() {
    GameBattle::m_BtlAutoRepeatFg = false;
    HideRepeat();
}
void Res::HideRepeat() {
    m_RepeatLayout->SetCanvasType(Layer::NONE);
    m_RepeatLayout->SetActive(false);
}

// --- The form

Form::TowerEventResultForm(Ptr<TowerEventResultRes> res) : m_Res(std::move(res)) {}
Form::~TowerEventResultForm() = default;
void Form::Destroy() {
    StopSound();
    BtlScreenForm::Destroy();
}
void Form::SetActive(bool active) { m_Res->SetActive(active); }

void Form::ContInitStart() {
    auto& res = *m_Res;
    res[Layout_::TC].SetText(1, "");
    res[Layout_::TL].SetImageDisp("layer", false, "img_result_titletxt_pvp");
    for (auto& panel : PANELS) res[Layout_(panel.layout)].SetSibilingLayerAnime(panel.way, "s_00", "s_00", false);
    res[Layout_::CL].SetLayerAnime(BEST, "s_00", "s_00", false);
    for (size_t part = 0; part < PARTS; ++part) ShowScore(part, 0, false);
    if (!TowerEventFight::IsBest()) ShowScore(PARTS - 1, TowerEventFight::Result().TowerEventBestScore, false);

    auto& units = res[Layout_::CR];
    units.SetBtnText(Btn::Btn00, UiMes(ui_TowerNext));
    units.SetButtonVisible(Btn::Btn01, false);
    units.AfterClick(Late(this, [this](eUiBtnType type) {
        if (m_StepMain == eStep::WAIT_BUTTON && type == Btn::Btn00) SetStepMainReq(eStep::WINDOW);
    }));
    InitUnits();
    if (Repeats()) {
        res.ShowRepeat(Late(this, [this] { SetActive(true); }));
        SetActive(false);
    } else {
        res.HideRepeat();
    }
}

void Form::InitUnits() {
    const auto& members = TowerEventFight::Result().TowerEventCharaExpList;
    for (size_t i = 0; i < Res::UNITS; ++i) {
        auto& unit = *m_Res->m_UnitLayouts[i];
        (*m_Res)[Layout_::CR].SetAddLayout("m_result_unit_" + ToText(static_cast<int32_t>(i + 1)), &unit);
        auto* card = i < members.size() ? GameUser::GetOwnerCharaFromDbIdOrNull(members[i].userCharaId) : nullptr;
        unit.SetActive(card);
        if (!card) continue;
        const int32_t full = GameParam::GetBondLevelPoint(members[i].bondLevel);
        const float part = full < 1 ? 1 : static_cast<float>(members[i].bondPoint) / static_cast<float>(full);
        unit.SetText(0, card->POwnerChara()->GetMasterParam()->GetFullName());
        unit.SetText(2, ComMes(common_TowerBond, {members[i].bondLevel}));
        for (const char* bar : {"img_result_panel_g_bar_1", "img_result_panel_g_bar_2"})
            unit.SetSibilingLayerAnimeLabelPer(std::string("sw_anim_gauge_unit_exp_") + bar, "s_00", "e_00",
                                               std::clamp(part, 0.0f, 1.0f));
        m_Res->m_CardLayouts[i]->SetUnitDbid(members[i].userCharaId);
        unit.SetAddView(m_Res->m_CardLayouts[i]->RootLayout(), "sw_set_res_card_i_res_card_i");
        unit.SetLayerDisp("sub_m_result_unit_tower_anim_m_result_mvp", false);
    }
}

void Form::ContForm() {
    using Step = eStep;
    const auto& result = TowerEventFight::Result();
    switch (m_StepMain) {
        case Step::ENTER:
            m_Res->Move("s_00", "e_00");
            return SetStepMainNext();
        case Step::ENTER_ANIMATION:
            if (!m_Res->IsMoving()) SetStepMainNext();
            return;
        case Step::SCORE_ANIMATION:
            return ContScore();
        case Step::BEST_SCORE_ANIMATION:
            if (!TowerEventFight::IsHard() || !TowerEventFight::IsBest()) return SetStepMainReq(Step::TOTAL_REWARD);
            (*m_Res)[Layout_::CL].SetLayerAnime(BEST, "s_00", "e_00", false);
            GameSound::Instance()->PlaySeSys(eSeSys::REWARD_GET);
            return SetStepMainNext();
        case Step::WAIT_BEST_SCORE_ANIMATION:
            if ((*m_Res)[Layout_::CL].ChkLayerAnimePlaying(BEST)) return;
            (*m_Res)[Layout_::CL].SetLayerAnime(BEST, "s_01", "e_01", true);
            return SetStepMainNext();
        case Step::TOTAL_REWARD: {
            const auto& rewards = result.TowerEventTotalRewardList;
            if (rewards.empty()) return SetStepMainReq(Step::ARRIVAL_REWARD);
            const int32_t reached = std::ranges::max(rewards, {}, [](auto& reward) { return reward.point; }).point;
            return OpenRewards(rewards, UiMes(ui_TowerRankReward),
                               UiMes(ui_TowerTotalReached, {UtilGame::GetNumberMsgComma(reached)}),
                               Step::ARRIVAL_REWARD);
        }
        case Step::ARRIVAL_REWARD: {
            const auto& rewards = result.TowerEventArrivalRewardList;
            const int32_t next = Repeats() ? Step::WINDOW : Step::WAIT_BUTTON;
            if (rewards.empty() || !TowerEventFight::IsHard()) return SetStepMainReq(next);
            const int32_t rank = std::ranges::max(rewards, {}, [](auto& reward) { return reward.rank; }).rank;
            std::string letter = TowerEventTotalResultWindowRes::GetRankString(rank);
            for (char& c : letter) c = static_cast<char>(c - 'a' + 'A');
            return OpenRewards(rewards, UiMes(ui_TowerEventArrivalRewardWindowsTitle),
                               UiMes(ui_TowerRankReached, {letter}), next);
        }
        case Step::WAIT_TOTAL_REWARD:
        case Step::WAIT_ARRIVAL_REWARD:
            return ContRewards();
        case Step::WINDOW:
            MenuMan::MenuStackPush(New<TowerEventTotalResultWindowStack>(
                m_Res, Late(this, [this] { SetStepMainReq(Step::EXIT_ANIMATION); })));
            return SetStepMainNext();
        case Step::EXIT_ANIMATION:
            m_Res->Move("e_00", "s_00");
            return SetStepMainNext();
        case Step::EXIT:
            if (m_Res->IsMoving()) return;
            SceneBtl::CalcMain()->SetResultFinish();
            return SetStepMainNext();
        default:
            return;
    }
}

// --- Counting up, a second a part

void Form::ShowScore(size_t part, int32_t value, bool best) {
    if (part == PARTS - 1 && !TowerEventFight::IsHard()) return;
    m_Res->Score().SetText(static_cast<int32_t>(part + 1), TowerEventFight::Points(value, best));
}
void Form::StopSound() {
    if (m_Se >= 0) GameSound::Instance()->StopSeSysLoop(std::exchange(m_Se, -1));
}
void Form::ContScore() {
    constexpr float SECONDS = 1;
    const auto targets = Targets();
    const bool best = TowerEventFight::IsHard() && TowerEventFight::IsBest();
    auto* input = ComInput::Instance();
    if (!Repeats() && input && (input->ChkTouchNow() || input->ChkAndroidBackKey())) {
        for (size_t part = 0; part < PARTS; ++part) ShowScore(part, targets[part], best && part >= TOTAL);
        StopSound();
        return SetStepMainReq(eStep::BEST_SCORE_ANIMATION);
    }
    const int32_t target = targets[m_Part];
    if (target > 0 && m_Se < 0) m_Se = GameSound::Instance()->PlaySeSysLoop(eSeSys::GAUGE_UP);
    m_AnimationTime += GameUpdate::GetFrameSec();
    const bool ends = m_AnimationTime > SECONDS;
    ShowScore(m_Part, ends ? target : ToInt(static_cast<float>(target) * m_AnimationTime),
              ends && best && m_Part >= TOTAL);
    if (!ends) return;
    StopSound();
    if (target > 0) GameSound::Instance()->PlaySeSys(eSeSys::SCRATCH_HIT);
    m_AnimationTime = 0;
    ++m_Part;
    // The best score counts only when it has changed.
    if (m_Part == PARTS || (m_Part > TOTAL && TowerEventFight::IsHard() && !best)) SetStepMainNext();
}

// --- Rewards

template <class Rewards>
void Form::OpenRewards(const Rewards& rewards, std::string title, std::string text, int32_t next) {
    MenuRewardGetWindowTypes::RewardList rows;
    for (auto& reward : rewards)
        rows.push_back(
            {reward.kind, reward.value, reward.count, reward.levelMax, reward.level, reward.awaken, reward.transcends});
    auto made = Late(this, [this, next](MenuRewardGetWindow* window) {
        m_RewardWindow = window;
        window->MenuClose = Late(this, [this, next] {
            std::exchange(m_RewardWindow, {})->Release();
            SetStepMainReq(next);
        });
    });
    MenuMan::MenuStackPush(
        New<MenuRewardGetWindowStack>(std::move(rows), std::move(made), 1, std::move(title), 1, std::move(text)));
    SetStepMainNext();
}
void Form::ContRewards() {
    if (Repeats() && m_RewardWindow && m_StepMainSec > REWARD_SECONDS) m_RewardWindow->Close();
}

// --- The menu

void TowerEventResultMenu::ResInsert() {
    GameManager::FadeIn();
    m_Res = ResCreate<TowerEventResultRes>();
}
void TowerEventResultMenu::FormInsert() { m_Form = FormCreate<TowerEventResultForm>(m_Res); }
void TowerEventResultStack::MenuInsert() { MenuCreate<TowerEventResultMenu>(); }
