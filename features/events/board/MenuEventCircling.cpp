#include "features/events/board/MenuEventCircling.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "data/UrlDefine.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/scene/SceneObject.h"
#include "features/events/MenuEventStack.h"
#include "features/events/SpecialCharaWindow.h"
#include "features/events/UtilEvent.h"
#include "features/events/board/CirclingWindowStacks.h"
#include "features/missions/MenuMission2Types.h"
#include "features/ranking/MenuStackRanking.h"
#include "features/ranking/NetRankingCache.h"
#include "features/shop/MenuShop2Types.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/SystemManager.h"
#include "game/GameUpdate.h"
#include "scenes/SceneHome.h"
#include "story/GameEventScriptMain.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HeaderAndBar.h"

using Menu = MenuEventCircling;
using Btn = eUiBtnType_;
using Tab = SceneHomeTypes::SceneTab;

namespace {
constexpr const char *BGM = "bgm_event_sugoroku_top", *BGM_BOOST = "bgm_event_sugoroku_boost";
}  // namespace

void MenuEventCirclingStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreate<MenuEventCircling>();
}

Menu::MenuEventCircling() : MenuEventBase(MenuEventStack::eEventType::CIRCLING, BGM) {}
Menu::~MenuEventCircling() = default;

Menu::TouchesStay::TouchesStay() {
    if (auto* game = GameUpdate::Instance()) game->SetCanvasRaycastOffEnable(false);
}
Menu::TouchesStay::~TouchesStay() {
    if (auto* game = GameUpdate::Instance()) game->SetCanvasRaycastOffEnable(true);
}

// --- Making the screen

void Menu::ResInsert() {
    if (auto* event = Event()) {
        m_isClose = GameClock::ServerNow() > event->eventEndDt;
        m_Map = CirclingMap(*event, [event](int32_t squareId) {
            return GameMessage::GetCycleAreaMes(event->eventId, event->circle + 1, squareId, 1).has_value();
        });
        (m_EventLayoutRes = ResCreate<EventCirclingLayoutRes>())->Setup(*event);
        (m_EventPinLayoutRes = ResCreate<EventCirclingMapPinLayoutRes>())
            ->Setup(m_Map.m_MapDataList.size(), event->imageId3);
        m_EventRewardWindowRes = ResCreate<EventCirclingRewardWindowRes>();
        m_EventRouletteRes = ResCreate<EventCirclingRouletteRes>();
        m_EventAreaClearRes = ResCreate<EventCirclingAreaClearWindowRes>();
        m_EventStartDialogRes = ResCreate<EventCirclingStartDialogRes>();
        // Whoever has lost to the guard may have won elsewhere before he comes back.
        using Int = GameBattle::eQuestInt;
        const bool back = GameBattle::m_QuestListInt[Int::RETURN_SCENE] == GameBattle::eReturnScene::CIRCLING_EVENT;
        const bool won =
            (back && GameBattle::m_BattleResult == eBattleResult::WIN) || !event->circleGoalRewardList.empty();
        if (std::exchange(GoalBattleStartFlg, false) && won) {
            m_EventGoalDialogRes = ResCreate<EventCirclingGoalDialogRes>();
            GameBattle::m_BattleResult = eBattleResult::NONE;
            if (IsAuto()) m_AutoPlayStatus = eAutoPlayStatus::END_GOAL_BATTLE;
        }
    }
    MenuEventBase::ResInsert();
}

void Menu::FormInsert() {
    MenuEventBase::FormInsert();
    auto* event = Event();
    if (!event || m_Map.m_MapDataList.empty()) return;
    MakeBoard();
    using Mode = EventCirclingLayoutForm::DISP_MODE;
    const int32_t remembered = std::exchange(INIT_DISP_MODE, Mode::INFO);
    if (remembered == Mode::INFO) StopAutoPlay();  // not back from a fight: no throw that nobody asked for
    const int32_t mode = m_isClose                                         ? Mode::INFO
                         : event->circleStatus == eCircleStatus::DICE_WAIT ? remembered
                                                                           : Mode::EXPLORE;
    m_EventLayoutForm = FormCreate<EventCirclingLayoutForm>();
    m_EventLayoutForm->SetResBase(m_EventLayoutRes);
    m_EventLayoutForm->Setup(*event, mode, m_isClose);
    m_EventLayoutForm->DiceResultEndFunc = Late(this, &Menu::DiceResultEnd);
    m_EventLayoutForm->BonusTimeEndFunc = Late(this, [this] { DrawSquares(), LuckEnds(); });
    m_EventLayoutForm->BoostTimeEndFunc = Late(this, [this] { m_PlayerPinForm->SetBoostEffect(false), LuckEnds(); });
    MakePins();

    const auto make = [this](auto& form, auto& res) {
        using Form = std::remove_reference_t<decltype(*form)>;
        form = FormCreate<Form>();
        form->SetResBase(res);
    };
    make(m_EventRewardWindowForm, m_EventRewardWindowRes);
    make(m_EventRouletteForm, m_EventRouletteRes);
    make(m_EventAreaClearForm, m_EventAreaClearRes);
    make(m_EventStartDialogForm, m_EventStartDialogRes);
    if (m_EventGoalDialogRes) make(m_EventGoalDialogForm, m_EventGoalDialogRes);
    m_EventRewardWindowForm->PushFunc = Late(this, &Menu::PushReward);
    m_EventRewardWindowForm->CloseFunc = Late(this, &Menu::ItemRewardWindowClose);
    m_EventRewardWindowForm->EventRewardWindowOpenFunc = Late(this, [this] { DrawSquares(), PlayBgm(); });
    m_EventRouletteForm->CloseFunc = Late(this, &Menu::Proceed);
    m_EventStartDialogForm->CloseFunc = Late(this, &Menu::CircleStatusUpdate);

    m_Road = New<QuestRoad>(this);
    m_Road->m_Way = {.returnScene = GameBattle::eReturnScene::CIRCLING_EVENT,
                     .questType = eQuestType::OTHER,
                     .eventId = event->eventId,
                     .eventHelpers = true};
    m_Road->ShowScreen = Late(this, &Menu::ViewAllMenu);
    m_Road->Closed = Late(this, &Menu::QuestClosed);
    m_Road->Leave = Late(this, &Menu::Leave);

    BindButtons();
    if (auto* header = HomeResource::Instance()) {
        header->SetSubLayoutMode(HomeResource::eModeType::EVENT);
        header->PushBackHomeEvent = Late(this, &Menu::AnimOut);
    }
    m_HeaderBack.Set(Late(this, &Menu::LeaveHome));
    m_IsAutoDrama = !CheckAutoDrama(true).empty();
    AskRanking();
    ChangeStep(MAIN_STEP::INIT_START);
}

void Menu::MakeBoard() {
    Vec2 pinSize{85, 65};
    auto& pins = m_EventPinLayoutRes->m_MapSquarePinArray;
    if (auto* frame = pins.empty() ? nullptr : pins[0]->GetRawImageEx("img_m_event_rote_fr_00"))
        pinSize = frame->Owner()->GetRect()->Size() * 0.5f;
    const Vec2 start{static_cast<float>(Event()->circleX), static_cast<float>(Event()->circleY)};
    m_Map.MapCreate(pinSize, start, SystemManager::BaseScreenHalfSize);

    m_MapPinScroll = (*m_EventLayoutRes)[eUI::CC].UiBase()->ScrollSp();
    if (!m_MapPinScroll) return;
    auto& area = *m_MapPinScroll->m_scrollRect;
    area.m_Elastic = false;
    for (auto* bar : {&area.m_VerticalBar, &area.m_HorizontalBar})
        if (auto* shown = std::exchange(*bar, nullptr).Get()) shown->Owner()->SetActive(false);
    area.m_OnValueChanged.Add(Late(m_EventLayoutRes.Get(), &EventCirclingLayoutRes::SetBgPos));
    m_MapPinScroll->SetContentSize(m_Map.ScrollSize());
}

// Who stands lower hides what stands behind him; the piece hides all.
void Menu::MakePins() {
    for (size_t i = 0; i < m_Map.m_MapDataList.size(); ++i)
        m_EventPinLayoutForm.push_back(
            New<EventCirclingMapPinLayoutForm>(m_EventPinLayoutRes->m_MapSquarePinArray[i], &m_Map.m_MapDataList[i]));
    std::vector<const sMapData*> order;
    for (auto& square : m_Map.m_MapDataList) order.push_back(&square);
    std::ranges::stable_sort(order, {}, [](auto* square) { return square->pos.y; });
    const auto add = [this](GameUiObject& pin, Vec2 pos) {
        if (m_MapPinScroll) m_MapPinScroll->AddView(pin.Root(), pos.x, pos.y, false);
    };
    for (auto* square : order) add(*m_EventPinLayoutForm[static_cast<size_t>(square->listIndex)]->UiObj(), square->pos);
    const auto& now = m_Map.Now();
    m_PlayerPinForm = New<EventCirclingCharaPinLayoutForm>(m_EventPinLayoutRes->m_PlayerPin, now.pos);
    add(*m_EventPinLayoutRes->m_PlayerPin, now.pos);
    m_PlayerPinForm->MoveFunc = Late(this, &Menu::PlayerMoveChangeTexture);
    m_PlayerPinForm->MoveEndFunc = Late(this, &Menu::PlayerPinMoveEnd);

    // It looks where it came from to, or else along its way.
    using Side = EventCirclingCharaPinLayoutForm::eDirection;
    Side side = Side::RIGHT;
    if (auto* before = m_Map.Find(m_Map.m_BeforeSquareId))
        side = now.pos.x > before->pos.x ? Side::RIGHT : Side::LEFT;
    else
        for (int32_t next : now.nextListIndex)
            if (next >= 0) side = m_Map.Square(next).pos.x > now.pos.x ? Side::RIGHT : Side::LEFT;
    m_PlayerPinForm->SetDirection(side);
    m_PlayerPinForm->SetBoostEffect(EventCirclingLayoutForm::IsRunning(Event()->circleBoostEndDt));
    DrawSquares();
}

void Menu::BindButtons() {
    for (auto part : {eUI::TL, eUI::BL, eUI::TR, eUI::BR, eUI::BC, eUI::CC7, eUI::CC8, eUI::AUTO_STOP})
        m_MenuButton->AddButton(
            &(*m_EventLayoutRes)[part], {},
            [this, part](UiButtonAnimeBase* button, auto&) { PressedMain(part, button->UiBtnType()); }, {});
    m_MenuButton->AddButton(
        m_EventPinLayoutRes->m_PlayerPin, {},
        [this](UiButtonAnimeBase* button, auto&) { ProgressingDirectionSelect(button->UiBtnType() - Btn::Btn00); }, {});
    for (auto& square : m_Map.m_MapDataList)
        m_MenuButton->AddButton(m_EventPinLayoutRes->m_MapSquarePinArray[static_cast<size_t>(square.listIndex)], {},
                                [this, index = square.listIndex](UiButtonAnimeBase*, auto&) { TouchSquare(index); },
                                {});
}

void Menu::PressedMain(eUI part, eUiBtnType type) {
    using Mode = EventCirclingLayoutForm::DISP_MODE;
    using Mission = MissionLayoutFormTypes::eBtnTab;
    using Window = MenuStackRankingTypes::eRankingInitWindow;
    if (part == eUI::AUTO_STOP) return StopAutoPlay();
    if (part == eUI::CC7) return m_EventLayoutForm->NextBonusAnim();
    if (part == eUI::CC8) return m_EventLayoutForm->NextBoostAnim();
    if (part == eUI::BR && (type == Btn::Btn04 || type == Btn::Btn05)) return SetAutoPlay(type == Btn::Btn05);
    if (!IsIdle() || SceneHome::IsTransition()) return;
    const auto is = [&](eUI ui, int32_t button) { return part == ui && type == button; };
    if (is(eUI::TL, Btn::Btn00)) OpenStories();
    if (is(eUI::TL, Btn::Btn01))
        SceneTransition(Tab::SCENE_MISSION,
                        New<MenuMission2Types::sMissionTransitionArgument>(Mission::MANAGEMENT_EVENT_06));
    if (is(eUI::TL, Btn::Btn02)) ShowGuide();
    if (is(eUI::TL, Btn::Btn03)) SceneTransition(Tab::SCENE_DECK_EDIT);
    if (is(eUI::TL, Btn::Btn04) || is(eUI::BL, Btn::Btn00))
        SceneTransition(Tab::SCENE_SHOP,
                        New<MenuShop2Types::Argument>(MenuShop2Types::eShopKind::EVENT_06, int64_t(0)));
    if (is(eUI::TL, Btn::Btn05)) OpenRanking(Window::TOP);
    if (is(eUI::BC, Btn::Btn03)) OpenRanking(Window::CIRCLING_REWARD);
    if (part == eUI::BL && type != Btn::Btn00) {
        AnimOut();
        UtilEvent::SceneTransitionToGacha(*Event());
    }
    if (is(eUI::TR, Btn::Btn02)) ChangeDispMode(Mode::INFO);
    if (is(eUI::BR, Btn::Btn00)) ChangeDispMode(Mode::EXPLORE);
    if (is(eUI::BR, Btn::Btn01)) PushDice();
    if (is(eUI::BR, Btn::Btn02)) {
        ChangeStep(MAIN_STEP::WAIT);
        MenuMan::MenuStackPush(New<MenuEventCirclingDiceItemUseStack>(
            Event()->circleBoostEndDt, Late(this, &Menu::UseItem), Late(this, &Menu::GoOn)));
    }
    if (is(eUI::BR, Btn::Btn03)) PushDoubleDice();
}

// --- Each frame

void Menu::ContMain() {
    MenuEventBase::ContMain();
    if (m_MainStep == MAIN_STEP::NONE) return;
    const MAIN_STEP before = m_MainStep;
    const bool idle = before == MAIN_STEP::IDLE || before == MAIN_STEP::INIT_START;
    m_EventLayoutForm->SetControls(idle);
    m_BarsOff.Set(!idle && before != MAIN_STEP::QUEST_DETAIL_WAIT && before != MAIN_STEP::NEXT_SCENE);
    switch (m_MainStep) {
        case MAIN_STEP::INIT_START:
            ContOpening();
            break;
        case MAIN_STEP::DRAMA_WAIT:
            m_dramaOnlyMode.Update();
            if (!m_dramaOnlyMode.IsFinished()) break;
            m_EventLayoutForm->SetDispActive(true);
            ChangeStep(MAIN_STEP::INIT_START);
            break;
        case MAIN_STEP::IDLE:
            ContIdle();
            break;
        case MAIN_STEP::DICE_THROW_BEFORE_SCR:
            if (!ScrollTo(true) || m_DiceNumber01 < 1) break;
            ChangeStep(MAIN_STEP::WAIT);
            if (IsAuto()) ShowAutoPlayUI();
            m_EventLayoutForm->DiceThrow(m_DiceNumber01, m_DiceNumber02, m_UseDiceItemId > 0 && m_DiceNumber02 < 1);
            break;
        case MAIN_STEP::PLAYER_MOVE:
            ScrollTo(false);
            break;
        case MAIN_STEP::EFFECT_WAIT:
            if (!m_PlayerPinForm->ChkPlayingEffect()) RewardWindowOpen();
            break;
        case MAIN_STEP::BOUNUS_ANIM:
            if (m_EventLayoutForm->IsPlayingBonusAnime()) break;
            DrawSquares();
            ChanceTimeWindowOpen();
            break;
        case MAIN_STEP::BATTLE_START_ANIM:
            ContWarning();
            break;
        default:
            break;
    }
    ContAutoPlay();
    if (m_MainStep != before) return;
    ++m_StepCnt;
    m_StepSec += GameUpdate::GetFrameSec();
}

bool Menu::Stands() { return !IsOffered() || (m_EventLayoutForm && m_EventLayoutForm->InitForm() && !m_IsAutoDrama); }

void Menu::ContOpening() {
    if (!m_EventLayoutForm->InitForm()) return;
    if (std::exchange(m_IsAutoDrama, false)) {
        m_dramaOnlyMode.PlayReq(CheckAutoDrama(true));
        m_EventLayoutForm->SetDispActive(false);
        return ChangeStep(MAIN_STEP::DRAMA_WAIT);
    }
    if (SceneHome::IsSeen()) OpenBoard();
}

void Menu::OpenBoard() {
    auto& event = *Event();
    const bool explores = m_EventLayoutForm->DispMode() == EventCirclingLayoutForm::DISP_MODE::EXPLORE;
    m_EventLayoutForm->AnimIn();
    m_EventLayoutForm->UpdateRankingText();
    PlayBgm();
    if (m_MapPinScroll) m_MapPinScroll->m_scrollRange->SetAnchoredPosition(ScrollTarget());
    SetScroll(explores);
    if (!GameBattle::m_BtlAutoRepeatFg) StopAutoPlay();  // the fight has ended it
    ShowAutoPlay(GameOption::m_CirclingAutoPlayFlg && !m_isClose);
    ChangeStep(MAIN_STEP::IDLE);
    m_RsvUnitList = List().reserveUnitList;
    if (m_EventGoalDialogForm) {
        int32_t rest = 0;
        for (auto& reward : event.circleArrivalList)
            if (reward.circle > event.circle) {
                rest = reward.circle - event.circle;
                break;
            }
        SetScroll(false);
        ChangeStep(MAIN_STEP::WAIT);
        m_EventGoalDialogForm->CloseFunc = Late(this, &Menu::GoalDialogClose);
        m_EventGoalDialogForm->SetGoalData(event.circleGoalRewardList, rest, event.circle);
    } else {
        CircleStatusUpdate();
    }
    if (CheckAutoTutorial() && !m_isClose) ShowGuide();
}
void Menu::ShowGuide() const {
    ShowTutorialWindowWithSpecial(UrlDefine::eUrlType::EVENT_INFO_CYCLING,
                                  SpecialCharaWindowMenu::eSpecialEventType::Circle);
}

void Menu::ContIdle() {
    auto& event = *Event();
    if (event.circleBonusFlg == 1 &&
        m_EventLayoutForm->UpdateBonusPoint(event.circleBonusPoint, event.circleBonusEndDt)) {
        if (IsAuto()) m_AutoPlayStatus = eAutoPlayStatus::START_BONUS_TIME;
        DrawSquares();
        PlayBgm();
    }
}

void Menu::ContRelease() {
    if (m_Road) std::exchange(m_Road, nullptr)->Release();
    if (auto piece = std::exchange(m_PlayerPinForm, nullptr)) piece->Destroy();
    m_EventPinLayoutForm.clear();
    m_MainStep = MAIN_STEP::NONE;
    m_BarsOff.Set(false);
    m_HeaderBack.Clear();
    m_TouchesStay.reset();
    MenuEventBase::ContRelease();
}

// --- The screen

void Menu::AnimOut() {
    if (m_EventLayoutForm && m_EventLayoutForm->InitForm()) m_EventLayoutForm->AnimOut();
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
}
void Menu::ViewAllMenu(bool shown) {
    m_EventLayoutForm->SetDispActive(shown);
    m_PlayerPinForm->SetForcedDispClearReq(!shown);
    if (shown) PlayBgm();
}
void Menu::LeaveHome() {
    ChangeStep(MAIN_STEP::NEXT_SCENE);
    SceneTransition(Tab::SCENE_HOME);
}

void Menu::SetScroll(bool on) {
    if (!m_MapPinScroll) return;
    auto& area = *m_MapPinScroll->m_scrollRect;
    area.StopMovement();
    area.m_Horizontal = area.m_Vertical = on;
}
// With the piece in the middle, as far as the board reaches.
Vec2 Menu::ScrollTarget() const {
    const Vec2 view = m_MapPinScroll->RangeSize(), size = m_Map.ScrollSize(),
               corner = m_PlayerPinForm->Middle() - view * 0.5f;
    return {-std::clamp(corner.x, 0.0f, std::max(size.x - view.x, 0.0f)),
            std::clamp(corner.y, 0.0f, std::max(size.y - view.y, 0.0f))};
}
bool Menu::ScrollTo(bool glide) {
    constexpr float FRAMES = 30;  // a second, for which the steps are meant
    if (!m_MapPinScroll) return true;
    auto& content = *m_MapPinScroll->m_scrollRange;
    const Vec2 way = ScrollTarget() - content.AnchoredPosition();
    const float far = way.Length(), step = MOVE_SCR_VEC_LENGTH * GameUpdate::GetFrameSec() * FRAMES;
    const bool there = far <= std::max(step, MOVE_SCR_VEC_LENGTH);
    content.SetAnchoredPosition(content.AnchoredPosition() + (there   ? way
                                                              : glide ? way * MOVE_SCR_RATE
                                                                      : way * (step / far)));
    return there;
}

void Menu::ChangeDispMode(int32_t mode) {
    const bool explores = mode == EventCirclingLayoutForm::DISP_MODE::EXPLORE;
    m_EventLayoutForm->ChangeDispMode(mode);
    SetScroll(explores);
    if (explores && m_Map.IsAtStart() && !m_StartEffectPlayedFlg && Event()->circleStatus == eCircleStatus::DICE_WAIT)
        StartDialogStart();
}

void Menu::OpenRanking(int32_t window) {
    using Ranking = MenuStackRanking;
    auto ranking = New<Ranking::sRankingTransitionArgument>(Ranking::eRankingType::CIRCLING,
                                                            static_cast<Ranking::eRankingInitWindow>(window));
    ranking->lapRewards = Event()->circleArrivalList, ranking->reached = Event()->circle;
    ranking->music = GameSound::Instance()->NowBGM();
    SceneTransition(Tab::SCENE_RANKING, ranking);
}

void Menu::OpenStories() {
    auto form =
        New<EventCirclingStoryWindowForm>(EventCirclingStoryWindowForm::SetCircleStoryList(*Event()), Event()->circle);
    form->EventMenuRenderFunc = Late(this, &Menu::ViewAllMenu);
    form->ChangeBgmFunc = Late(this, &Menu::PlayBgm);
    form->Gone = Late(this, [this] {
        m_EventLayoutForm->m_SpineVoicePlayFlg = true;
        ChangeStep(MAIN_STEP::IDLE);
    });
    m_EventLayoutForm->m_SpineVoicePlayFlg = false;
    ChangeStep(MAIN_STEP::WAIT);
    MenuMan::MenuStackPush(New<HomeFormStack>(form));
}

bool Menu::IsBonusTime() const { return EventCirclingLayoutForm::IsRunning(Event()->circleBonusEndDt); }
void Menu::PlayBgm() {
    if (IsBonusTime() || EventCirclingLayoutForm::IsRunning(Event()->circleBoostEndDt))
        GameSound::Instance()->PlayBgm(BGM_BOOST);
    else
        PlayEventBgm();
}
// A story keeps its own music.
void Menu::LuckEnds() {
    if (GameEventScriptMain::Instance()->IsIdle()) PlayBgm();
}
void Menu::DrawSquares() {
    for (auto& pin : m_EventPinLayoutForm) pin->TextureSet(IsBonusTime());
}

// --- Playing by itself

void Menu::SetAutoPlay(bool on) {
    if (std::exchange(GameOption::m_CirclingAutoPlayFlg, on) != on) {
        GameOption::ContSave();
        if (on) Tell(ComMes(common_CyclingAuto));
    }
    ShowAutoPlay(on);
}
void Menu::ShowAutoPlay(bool on) {
    auto& buttons = (*m_EventLayoutRes)[eUI::BR];
    const bool explores = m_EventLayoutForm->DispMode() == EventCirclingLayoutForm::DISP_MODE::EXPLORE;
    buttons.SetButtonVisible(Btn::Btn04, explores && on);
    buttons.SetButtonVisible(Btn::Btn05, explores && !on);
    if (!on || !IsAuto()) return StopAutoPlay();
    ShowAutoPlayUI();
}
void Menu::StopAutoPlay() {
    (*m_EventLayoutRes)[eUI::AUTO_STOP].SetActive(false);
    m_AutoPlayStatus = eAutoPlayStatus::STOP;
    GameBattle::m_BtlAutoRepeatFg = m_NormalRollFlg = false;
}
void Menu::ShowAutoPlayUI() {
    auto& ui = (*m_EventLayoutRes)[eUI::AUTO_STOP];
    ui.SetActive(true);
    ui.Root()->GetRect()->SetAnchoredPosition({-224, -66});  // below the header
    ui.SetText(0, "");
    ui.SetLayerAnime("root_btl_hd_repeat_cc_anim_btl_hd_repeat_ef", "s_01", "e_01", true);
    ui.SetLayerAnime("sw_anim_btl_hd_repeat_ef_btn_btl_hd_repeat_ef", "lo_00", "loen_00", true);
}

void Menu::ContAutoPlay() {
    using Status = eAutoPlayStatus;
    if (!IsAuto()) return;
    // Whatever asks the player something ends it.
    if (GameUiDialogMain::Instance()->GetDialogInitialize()) return StopAutoPlay();
    if (m_AutoPlayStatus == Status::END_GOAL_BATTLE && m_StepSec > 1 && m_EventGoalDialogForm) {
        m_AutoPlayStatus = Status::START_READY_IN_GOAL;
        return m_EventGoalDialogForm->Close();
    }
    if (m_MainStep == MAIN_STEP::REWARD_WINDOW && m_StepSec > 1) {
        m_AutoPlayStatus = Status::REWARD_CLOSE;
        return PushReward();
    }
    const float wait = m_AutoPlayStatus == Status::START_READY_IN_GOAL ? 3
                       : m_AutoPlayStatus == Status::START_BONUS_TIME  ? 2
                                                                       : 1;
    const bool rests = m_MainStep == MAIN_STEP::IDLE;
    if ((!rests && m_MainStep != MAIN_STEP::BOUNUS_ANIM) || m_StepSec <= wait) return;
    m_EventLayoutForm->NextBonusAnim();
    if (rests) PushDice();
}
