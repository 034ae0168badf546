#include "features/gacha/MenuGachaPerformance.h"

#include <algorithm>
#include <random>

#include "assets/GameSound.h"
#include "data/master/ParamItem.h"
#include "engine/base/Number.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/gacha/GachaEffects.h"
#include "features/gacha/GachaOpenBallForm.h"
#include "features/gacha/GachaStage.h"
#include "features/status/StatusWindows.h"
#include "framework/screen/MenuCreateMissing.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/OfPlayer.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardLLayoutForm.h"
#include "presentation/EffectManager.h"
#include "scenes/GameSceneBase.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/GameUiSpine.h"
#include "ui/SpinePool.h"
#include "ui/home/HeaderAndBar.h"

using Rare = MenuGachaPerformanceTypes::eRareType_;

namespace {
std::mt19937& Dice() {
    static OfProgram<std::mt19937> dice{std::random_device{}()};
    return dice;
}
}  // namespace

// --- The stack

void MenuGachaPerformanceStack::ComInsert() {
    if (m_GachaData) return;
    if (m_UseSelectTicket) {
        auto com = ComCreate<GachaGetSelectGachaCom>();
        com->m_Keys = {.gachaId = m_Keys.gachaId, .selectKind = m_Keys.selectKind, .selectValue = m_Keys.selectValue};
        com->ComEndFunc = Late(this, [this](const NetGachaGetSelectGacha::DecodeData& reply) {
            auto result = std::make_shared<sGachaResultData>();
            result->rewardList = reply.rewardList;
            result->addList = reply.addList;
            result->presentFlg = reply.presentFlg;
            m_GachaData = result;
        });
        return;
    }
    auto com = ComCreate<GachaGachaCom>();
    com->m_Keys = m_Keys;
    com->ComEndFunc = Late(this, [this](const sGachaResultData& reply) {
        m_GachaData = std::make_shared<sGachaResultData>(reply);
        // The guide's draw is made now: he does not meet it again, even if he leaves before its end.
        if (auto* tutorial = GameTuto::Instance(); tutorial && !tutorial->SetClearAccessReq())
            tutorial->SetClearFg(GameTuto::eTutoDef::STEP_TUTO_FLAG003, GameTuto::eClearFg::CLEAR);
    });
    com->ComErrorFunc = Late(this, [this](const std::string& message) { SetGachaComError(message); });
}

void MenuGachaPerformanceStack::SetGachaComError(const std::string& message) {
    GameUiLoadingMain::Instance()->SetLoadingFinish();
    Ask({.text = message, .buttons = eAsk::OK}, this, &MenuGachaPerformanceStack::OfferEnded);
}
void MenuGachaPerformanceStack::OfferEnded() {
    const auto ended = m_ErrFunc;
    MenuMan::MenuStackPop(this);
    if (ended) ended();
}

void MenuGachaPerformanceStack::MenuInsert() {
    if (!m_GachaData || GameSceneBase::ChkErrorAccess()) return;
    AddGachaEffects();
    EffectManager::InitGachaEffectParamAll();
    // What a held card opens.
    MenuCreateMissing<MenuUiStatusUnit>(*this);
    MenuCreate<MenuBaseUiStatusEquip>();
    MenuCreate<MenuUiResultEquipReleasePotentail>();
    MenuCreate<MenuUiStatusItem>();
    auto menu = MenuCreate<MenuGachaPerformance>();
    menu->m_ResultData = m_GachaData;
    menu->m_Stack = this;
    if (MenuSetFunc) MenuSetFunc(menu);
}

// --- What it is made of

void GachaGetCardRes::ContLoad() {
    m_Board = CreateUI("Layout/m_gacha/root_m_gacha_ef_10_cc_layout_root", eCanvasType::UI);
    for (size_t i = 0; i < m_Count; ++i)
        m_UiObject.push_back(CreateUI(GachaOpenBallForm::GACHA_GET_CARD_PATH, eCanvasType::NONE));
}

MenuGachaPerformance::eRareType MenuGachaPerformance::RareOf(const sRewardList& reward) const {
    const int32_t rarity =
        reward.kind == eRewardKind::MAG_STONE ? int32_t(Rare::SSR) : GachaRarityOf(reward.kind, reward.value);
    const bool featured = reward.kind == eRewardKind::CHARA && rarity >= Rare::SSR && m_Lineup &&
                          std::ranges::any_of(m_Lineup->pickupCharaList, [&](auto& one) {
                              return one.pickUpProductionFlg == 1 && one.mCharacterId == reward.value;
                          });
    return static_cast<eRareType>(std::clamp<int32_t>(rarity, Rare::N, Rare::UR) +
                                  (featured ? Rare::SSR_2 - Rare::SSR : 0));
}

void MenuGachaPerformance::ResInsert() {
    const auto& rewards = m_ResultData->rewardList;
    for (size_t i = 0; i < std::min(rewards.size(), BALL_MAX); ++i) m_Slots.push_back({rewards[i], RareOf(rewards[i])});
    std::ranges::shuffle(m_Slots, Dice());
    m_PickUpGetFlag = std::ranges::any_of(m_Slots, [](auto& slot) { return slot.rare >= Rare::SSR_2; });

    m_PerformanceForm = New<GachaPerformanceForm>();
    std::vector<eRareType> balls;
    for (auto& slot : m_Slots) balls.push_back(slot.rare);
    m_PerformanceForm->m_Production =
        GachaProduction::Roll(balls, *GachaEffectRateSetting::Load(), !IsFirstDrawGuided(),
                              [] { return s_Dice >= 0 ? s_Dice : static_cast<int32_t>(Dice()() % 100); });

    m_PerformanceRes = ResCreate<GachaBasePerformanceRes>();
    m_PerformanceRes->m_SpineFlg = m_PerformanceForm->m_Production.HasConfirm();
    m_GetCardRes = ResCreate<GachaGetCardRes>();
    m_GetCardRes->m_Count = m_Slots.size();
    m_CardLRes = ResCreate<CardLLayoutRes>();
    m_CardLRes->Setup(CardLLayoutBase::LAYOUT_PATH,
                      static_cast<int32_t>(
                          std::ranges::count(m_Slots, eRewardKind::CHARA, [](auto& slot) { return slot.reward.kind; })),
                      1);
    MenuHomeBase::ResInsert();
}

void MenuGachaPerformance::FormInsert() {
    FormAdd(m_PerformanceForm);
    m_PerformanceForm->SetResBase(m_PerformanceRes);
    m_PerformanceForm->BoardFunc = Late(this, &MenuGachaPerformance::ShowBoard);
    m_PerformanceForm->BeforeOpenFunc = Late(this, &MenuGachaPerformance::BreakGlass);
    m_PerformanceForm->ConfirmEndFunc = Late(this, &MenuGachaPerformance::ConfirmEnd);
    m_PerformanceForm->PerformanceEndFunc = Late(this, &MenuGachaPerformance::OpenAll);
    m_PerformanceForm->ResultEndFunc = Late(this, [this] { Finish(false); });
    m_PerformanceForm->OnceAgainFunc = Late(this, &MenuGachaPerformance::OnceAgain);

    const size_t count = m_Slots.size();
    for (size_t i = 0; i < count; ++i) {
        const auto& [reward, rare] = m_Slots[i];
        auto& layout = m_GetCardRes->m_UiObject[i];
        m_GetCardRes->m_Board->SetAddLayout(
            "m_gacha_list_card_" + ToTextPadded(int32_t(count), 2) + "_" + ToTextPadded(int32_t(i), 2), layout);
        auto ball = New<GachaOpenBallForm>(layout, reward, rare, m_PerformanceForm->m_Production.first[i]);
        if (reward.kind == eRewardKind::CHARA) {
            auto card = FormCreate<CardLLayoutForm>();
            card->SetLayout(m_CardLRes, static_cast<int32_t>(m_CardLForm.size()));
            card->SetUnitId(reward.value);
            card->m_StatusLevel = std::max<int32_t>(reward.level, 1);
            card->m_StatusAwake = reward.awaken, card->m_StatusLimit = reward.transcends;
            m_CardLForm.push_back(card);
            ball->SetCard(card);
        } else {
            auto card = New<CardItemLayout>();
            card->SetLayout();
            card->m_EquipLevel = std::max<int32_t>(reward.level, 1);
            card->SetRewardItem(reward.kind, reward.value);
            ball->SetCard(card);
        }
        ball->PushBallFunc = Late(this, &MenuGachaPerformance::TouchOpenBall);
        ball->ShakeFunc = Late(this, [this] { m_ShakeSec = 0.4f; });
        m_GachaBallOpenForm.push_back(ball);
    }
    GameSound::Instance()->PlayBgm(eBgm::GACHA_SEQ);
    m_BackKey.Block();
    m_Cover.Set(true);
    m_JobMode = JOB_MODE::NOW_LOAD;
}

// --- Every frame

void MenuGachaPerformance::ContMain() {
    if (m_JobMode == JOB_MODE::NONE || m_JobMode == JOB_MODE::FINISH) return;
    const float sec = GameUpdate::GetFrameSec();
    for (auto& ball : m_GachaBallOpenForm) ball->ContMain(sec);
    ContShake(sec);

    if (m_JobMode == JOB_MODE::NOW_LOAD) {
        if (!m_PerformanceForm->IsReady() || !m_Cover.IsClosed() || std::ranges::any_of(m_CardLForm, [](auto& card) {
                return card->SpineLayout() && !card->SpineLayout()->IsReady();
            }))
            return;
        if (m_Slots.empty()) return Finish(false);
        m_BarsHidden.Set(true);
        if (StartFunc) StartFunc();
        m_Cover.Set(false);
        m_PerformanceRes->m_Stage->SetBalls(m_PerformanceForm->m_Production.first);
        m_PerformanceForm->Start();
        m_JobMode = JOB_MODE::PERFORMANCE;
        if (!IsFirstDrawGuided()) m_BackKey.Set(Late(m_PerformanceForm.Get(), &GachaPerformanceForm::Skip));
    } else if (m_JobMode == JOB_MODE::ANIM_END_CHECK) {
        if (!std::ranges::all_of(m_GachaBallOpenForm, [](auto& ball) { return ball->IsLanded(); })) return;
        m_PerformanceRes->m_Stage->Shake(0.2f, 0.2f);
        m_PerformanceForm->ShowPrompt(true);
        m_JobMode = JOB_MODE::IDLE;
    } else if (m_JobMode == JOB_MODE::IDLE) {
        if (std::ranges::all_of(m_GachaBallOpenForm, [](auto& ball) { return ball->IsOpenEnd(); })) ResultStart();
    } else if (m_JobMode >= JOB_MODE::FOLLOW_UP) {  // the cards can be looked at
        const auto* status = MenuUiStatusUnit::Instance();
        const bool open = status && status->IsOpen();
        if (std::exchange(m_IsStatusOpen, open) != open)
            for (auto& card : m_CardLForm) card->SetVisible(!open);
    }
}

// All that is shown, from one side to the other.
void MenuGachaPerformance::ContShake(float sec) {
    constexpr int32_t WIDE = 20;
    if (m_ShakeSec <= 0) return;
    m_ShakeSec -= sec;
    const auto dice = [] { return static_cast<float>(static_cast<int32_t>(Dice()() % (2 * WIDE + 1)) - WIDE); };
    const Vec2 before = std::exchange(m_Shake, {});
    if (m_ShakeSec > 0) m_Shake = {std::copysign(dice(), before.x > 0 ? -1.0f : 1.0f), dice()};
    auto* board = m_GetCardRes->m_Board->Root()->GetRect();
    board->SetAnchoredPosition(board->AnchoredPosition() + m_Shake - before);
}

// --- The board

void MenuGachaPerformance::ShowBoard() {
    constexpr float STEP = 0.07f;
    m_PerformanceRes->m_Stage->ShowBoard();
    for (size_t i = 0; i < m_GachaBallOpenForm.size(); ++i)
        m_GachaBallOpenForm[i]->Admission(0.05f + STEP * static_cast<float>(i));
    m_JobMode = JOB_MODE::ANIM_END_CHECK;
}

bool MenuGachaPerformance::TouchOpenBall() { return m_JobMode == JOB_MODE::IDLE && !BreakGlass(); }
bool MenuGachaPerformance::BreakGlass() {
    if (!m_PerformanceForm->CheckResultConfirmEffectStart()) return false;
    for (auto& ball : m_GachaBallOpenForm) ball->SetRender(false);
    m_JobMode = JOB_MODE::PERFORMANCE;
    return true;
}
void MenuGachaPerformance::ConfirmEnd() {
    m_PerformanceRes->m_Stage->ShowBoard();
    for (auto& ball : m_GachaBallOpenForm) {
        ball->OriginalAppearance();
        ball->SetRender(true);
    }
    m_PerformanceForm->ShowPrompt(true);
    m_JobMode = JOB_MODE::IDLE;
}

void MenuGachaPerformance::OpenAll() {
    if (m_JobMode >= JOB_MODE::FOLLOW_UP) return;
    m_PerformanceRes->m_Stage->ShowBoard();
    m_ByHand = false;
    for (auto& ball : m_GachaBallOpenForm) ball->OpenEndState();
    GameSound::Instance()->PlaySeSys(eSeSys::ITEM_GET);
    ResultStart();
}

void MenuGachaPerformance::ResultStart() {
    const auto& duplicates = m_ResultData->duplicationRewardList;
    for (size_t i = 0; i < m_Slots.size(); ++i) {
        const auto& reward = m_Slots[i].reward;
        const auto same = std::ranges::count_if(
            m_Slots, [&](auto& slot) { return slot.reward.kind == reward.kind && slot.reward.value == reward.value; });
        if (!duplicates.empty() && same > 1) m_GachaBallOpenForm[i]->SetMultipleView(true);
        if (m_SelectValue > 0 && reward.value == m_SelectValue) m_GachaBallOpenForm[i]->SetSelectImageView(true);
    }
    m_PerformanceForm->PerformanceEnd(m_Lineup && !MenuGacha2Types::IsStepUpLoop(m_Lineup->gachaKind), CanDrawAgain());
    if (!IsFirstDrawGuided())
        m_BackKey.Set(Late(this, [this] {
            if (m_JobMode == JOB_MODE::END) Finish(false);
        }));
    GoOn(0);
}

void MenuGachaPerformance::SetResultActive(bool active) {
    m_PerformanceForm->SetButtonsActive(active);
    for (auto& ball : m_GachaBallOpenForm) ball->SetStatusOpen(active);
}

// --- The end

void MenuGachaPerformance::Finish(bool scout) {
    if (m_JobMode == JOB_MODE::FINISH) return;
    const auto end = PerformanceEndFunc;
    const Result result = m_ResultData;
    Release();
    if (end) end(result, scout);
}

void MenuGachaPerformance::Release() {
    if (std::exchange(m_JobMode, JOB_MODE::FINISH) == JOB_MODE::FINISH) return;
    ContRelease();
    if (m_Stack) MenuMan::MenuStackPop(m_Stack);
    SpinePool::Prefab::Regulate();
}

void MenuGachaPerformance::ContRelease() {
    m_BarsHidden.Set(false);
    m_BackKey.Clear();
    for (auto& ball : std::exchange(m_GachaBallOpenForm, {})) ball->Release();
    EffectManager::SetEffectDeleteAll();
    EffectManager::SetGachaEffectRelease();
}
