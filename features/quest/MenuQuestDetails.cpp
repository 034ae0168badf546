#include "features/quest/MenuQuestDetails.h"

#include "battle/GameBattle.h"
#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerGvGCorps.h"
#include "data/player/OwnerItem.h"
#include "engine/base/Text.h"
#include "features/cards/MenuListStack.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/home/UserItemAccess.h"
#include "features/presents/MenuRewardGetWindow.h"
#include "features/quest/QuestComs.h"
#include "features/status/MenuUseItemStack.h"
#include "features/status/StatusWindows.h"
#include "framework/screen/MenuCreateMissing.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/CachedResourcesManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/ModSpine.h"
#include "scenes/SceneHome.h"
#include "story/GameEventScriptCommandList.h"
#include "story/GameEventScriptMain.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/Ask.h"
#include "ui/BoostForms.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Dialog = GameUiDialogMain;
using Size = Dialog::eDialogSize;
using Btn = eUiBtnType_;
using Tuto = GameTuto::eTutoDef;

namespace {
bool IsDrama(const std::string& id) { return !id.empty() && id != "0"; }
}  // namespace

// --- The stack

MenuQuestDetailsStack::MenuQuestDetailsStack(SetMenu setMenu) : SetMenuFunc(std::move(setMenu)) { m_BackKey.Block(); }
void MenuQuestDetailsStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreateMissing<MenuUiStatusUnit>(*this);
    MenuCreateMissing<MenuUiStatusItem>(*this);
    MenuCreate<MenuBaseUiStatusEquip>();
    MenuCreate<MenuUiResultEquipReleasePotentail>();
    auto menu = MenuCreate<MenuQuestDetails>();
    SetMenuFunc(menu);
    if (menu->GetQuestData()) return;
    // Whoever opened the window has gone meanwhile.
    auto none = std::make_shared<MenuQuest2Types::sUserQuestList>();
    none->readStatus = 1;
    menu->SetQuestData(none);
    menu->PrevFunc = [] {};
    menu->SceneTransitionFunc = [](auto) {};
    menu->DramaBeforeWaitFunc = [] { return true; };
    menu->SetFinish();
}

// --- Life

MenuQuestDetails::MenuQuestDetails() : m_BonusEndTime(DateTime::Now()) {}
MenuQuestDetails::~MenuQuestDetails() = default;

void MenuQuestDetails::Destroy() { m_BackKey.Clear(); }

void MenuQuestDetails::SetFinish() {
    DisplayEnable(false);
    m_JobMode = JOB_MODE::FINISH;
    m_BackKey.Clear();
    if (auto stack = MenuMan::FindStackType<MenuQuestDetailsStack>()) MenuMan::MenuStackPop(stack);
}

bool MenuQuestDetails::Release() {
    if (!m_QuestStartFlg && m_QuestDetailsData && m_QuestDetailsData->readStatus == 0 &&
        !GameSceneBase::ChkErrorPage()) {
        m_ReleaseFlg = true;
        if (m_JobMode != JOB_MODE::READ_COM) SendRead();
        return false;
    }
    m_JobMode = JOB_MODE::FINISH;
    m_BackKey.Clear();
    if (auto* window = m_RewardGetWindow.Get()) m_RewardGetWindow = nullptr, window->Release();
    if (auto stack = MenuMan::FindStackType<MenuQuestDetailsStack>()) MenuMan::MenuStackPop(stack);
    return true;
}

void MenuQuestDetails::SetCancelBtnType(eCancelBtnKind kind) {
    m_CancelBtnType = kind;
    if (m_QuestDetailsForm) m_QuestDetailsForm->m_CancelBtnType = kind;
}
void MenuQuestDetails::SetDetailKind(eQuestDetailKind kind) {
    m_QuestDetailKind = kind;
    if (m_QuestDetailsForm) m_QuestDetailsForm->m_DetailKind = kind;
}
void MenuQuestDetails::SetActiveFlg(bool active) {
    if (m_QuestDetailsForm) m_QuestDetailsForm->SetActive(active);
    for (auto& panel : m_UnitForm) panel->SetActive(active);
}
void MenuQuestDetails::DisplayEnable(bool on) {
    if (auto* window = m_QuestDetailsForm ? m_QuestDetailsForm->UiObject() : nullptr) window->SetActive(on);
}
void MenuQuestDetails::SetRepeatStartFlg(bool flag) {
    m_RepeatStartFlg = flag;
    if (m_QuestDetailsForm) m_QuestDetailsForm->RepeatStartFlg = flag;
}
void MenuQuestDetails::SetRepeatClear() { SetRepeatStartFlg(false); }

void MenuQuestDetails::ReloadSet() {
    m_QuestDetailsForm->ReloadSet(m_QuestDetailsData, m_HelperData);
    m_QuestDetailsForm->UpdateUnitData();
    ShowHelper();
}

void MenuQuestDetails::UseItemAccessStart(int32_t itemId, int32_t count) {
    ComCreate<UserItemUseUserItemCom>()->SetUseItemData(itemId, count, 0);
    m_JobMode = JOB_MODE::ITEM_USE_COM;
    GameUpdate::Instance()->SetCanvasRaycastOffReq();
}

// --- May the corps go?

MenuQuestDetails::Check MenuQuestDetails::QuestStart() const {
    const auto& quest = *m_QuestDetailsData;
    if (quest.endDt <= GameClock::ServerNow()) return {Cause::LIMIT_TIME, false};
    if (!quest.pveFlg) {
        auto& list = GameUser::Corps().m_CorpsList;
        const int32_t no = SelectCorps();
        if (no < 0 || no >= int32_t(list.size()) || list[size_t(no)].m_CharaDbId[0] <= 0)
            return {Cause::NO_LEADER, false};
    } else if (quest.corpsUseType == MenuQuest2Types::eCorpsUseType::NORMAL) {
        auto* corps = GameUser::GvGCorps().GetCorps(SelectCorps());
        if (!corps || corps->m_CharaDbId[0] <= 0 || corps->m_CharaDbId[5] <= 0) return {Cause::NO_LEADER, false};
    }
    if (quest.sallyType != 0) {
        auto* item = GameUser::GetOwnerItemFromDbIdOrNull(quest.sallyItemId);
        if (!item || item->GetParam(OwnerItem::ITEM_NUM) < quest.cost) return {Cause::ITEM_COST, false};
    } else if (GameUser::m_Stamina < quest.cost) {
        return {Cause::STAMINA, false};
    }
    const bool story = IsDrama(quest.beforeDramaId) && !StorySkipFlg() &&
                       (Units(quest.afterDramaId) >= 2 || Units(quest.beforeDramaId) >= 2);
    return {story ? Cause::DRAMA : Cause::NONE, true};
}

// A touch beside the question answers it, too.
template <class Window, class F>
void MenuQuestDetails::AskPlayer(JOB_MODE mode, Window window, F answered) {
    m_JobMode = mode;
    const auto ask = [&](Dialog& dialog) {
        window(dialog);
        dialog.SetDispDialogScrButton();
    };
    Ask(ask, this, answered);
}

void MenuQuestDetails::ShowCause(Cause cause) {
    const auto& quest = *m_QuestDetailsData;
    const auto tell = [this](const std::string& text) {
        AskPlayer(
            JOB_MODE::NO_LEADER, [&](Dialog& dialog) { dialog.SetDispDialogOk(Size::SIZE_S, text); },
            [this](eUiBtnType) { m_JobMode = JOB_MODE::IDLE; });
    };
    switch (cause) {
        case Cause::STAMINA: {
            m_JobMode = JOB_MODE::IDLE;
            MenuUseItemStack::sArgument argument;
            argument.UseType = MenuUseItemStack::eUseType::STAMINA;
            argument.GetNowValue = [] { return GameUser::m_Stamina; };
            argument.GetMaxValue = [] { return GameUser::m_MaxStamina; };
            argument.AfterUseItemAction = [self = Ref<MenuQuestDetails>(this)] {
                if (!self) return;
                self->m_QuestDetailsForm->CostTextUpdate();
                self->m_JobMode = JOB_MODE::FINISH;
            };
            return MenuMan::MenuStackPush(New<MenuUseItemStack>(argument, quest.cost));
        }
        case Cause::NO_LEADER:
            return tell(ComMes(common_ChooseLeader));
        case Cause::ITEM_COST:
            return tell(ComMes(common_EventItemShort, {GameParam::GetItemFromDataId(quest.sallyItemId)->m_Name}));
        case Cause::UNIT_MAX: {
            const auto ask = [](Dialog& dialog) {
                dialog.SetDispDialogButton2Cancel(
                    Size::SIZE_M,
                    ComMes(common_CharaPlacesFull, {GameUser::GetHaveCharaNum(), GameUser::m_UnitCapacity}),
                    ComMes(common_WidenPlaces), ComMes(common_Sell), ComMes(common_CharaPlaces));
            };
            return AskPlayer(JOB_MODE::UNIT_FRAME_LACK, ask, &MenuQuestDetails::FramesAnswered);
        }
        case Cause::LIMIT_TIME: {
            struct TimeOver {
                int32_t message;
                Tab back;
            };
            static constexpr TimeOver KINDS[] = {
                {518, Tab::SCENE_QUEST}, {519, Tab::SCENE_HOME}, {520, Tab::SCENE_RAID}, {520, Tab::SCENE_EVENT}};
            const TimeOver& kind = KINDS[quest.questKind >= 1 && quest.questKind <= 3 ? quest.questKind : 0];
            m_JobMode = JOB_MODE::LIMIT_TIME;
            return Ask({.size = Size::SIZE_M, .text = ComMes(kind.message), .buttons = eAsk::OK}, this,
                       [this, back = kind.back](eUiBtnType) {
                           m_JobMode = JOB_MODE::FINISH;
                           SceneTransitionFunc(back);
                       });
        }
        default:
            break;
    }
}

// --- No place for another companion: more of it for stones, or some are sold

void MenuQuestDetails::FramesAnswered(eUiBtnType answer) {
    m_JobMode = JOB_MODE::IDLE;
    if (answer == Btn::Btn03) {
        const auto ask = [](Dialog& dialog) {
            dialog.SetDispDialogYesNo(
                Size::SIZE_M,
                ComMes(common_BuyCharaPlacesHeld, {5, GameUser::GetHaveCharaNum(), GameUser::m_UnitCapacity,
                                                   GameUser::AllStone(), GameDefine::CharacterNeedMagicStone()}));
        };
        AskPlayer(JOB_MODE::DECK_EXTENSION, ask, &MenuQuestDetails::ExtensionAnswered);
    } else if (answer == Btn::Btn04) {
        m_JobMode = JOB_MODE::FINISH;
        SceneHome::Transition(Tab::SCENE_ALL_LIST);
    }
}
void MenuQuestDetails::ExtensionAnswered(eUiBtnType answer) {
    m_JobMode = JOB_MODE::IDLE;
    if (answer != Btn::Yes) return;
    if (GameUser::AllStone() >= GameDefine::CharacterNeedMagicStone()) {
        ComCreate<GameCharacterChargeCharacterMaxAccessCom>();
        m_JobMode = JOB_MODE::DECK_EXTENSION_COM;
        return;
    }
    AskPlayer(
        JOB_MODE::SHOP_TRANSITION,
        [](Dialog& dialog) {
            dialog.SetDispDialogYesNo(Size::SIZE_M, ComMes(common_ItemShortGoToShop, {ComMes(common_MagicStoneUnit)}));
        },
        [this](eUiBtnType shop) {
            m_JobMode = shop == Btn::Yes ? JOB_MODE::FINISH : JOB_MODE::IDLE;
            if (shop == Btn::Yes) SceneTransitionFunc(Tab::SCENE_SHOP);
        });
}

// --- Where to

void MenuQuestDetails::SceneTransitionDecision(Tab tab) {
    if (tab == Tab::SCENE_DECK_EDIT) return DeckEditTransition();
    if (tab != Tab::BATTLE_SCENE && tab != Tab::SCENE_GVG_BTL) return SceneTransitionFunc(tab);
    const auto [cause, pass] = QuestStart();
    if (!pass) {
        m_QuestDetailsForm->SetEnableTouch(true);
        SetRepeatClear();
        return ShowCause(cause);
    }
    auto& tuto = *GameTuto::Instance();
    if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG002)) tuto.SetStepScriptNext();
    if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG005)) {
        tuto.SetPlayFinish();
        ModSpine::SetRootAnimSpeed(1);
    }
    if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG014)) {
        tuto.SetStepScriptNext();
        tuto.SetClearAccessReq(Tuto::STEP_TUTO_FLAG014, false);
        m_TutorialTab = tab;
        m_QuestDetailsForm->SetActive(false);
        m_JobMode = JOB_MODE::TUTO_CLEAR_WAIT_014;
        return;
    }
    GameBattle::AchieveRewardListClear();
    GameBattle::m_QuestClearFlg = m_QuestDetailsData->clearCount > 0;
    m_RepeatStartFlg = m_QuestDetailsForm->RepeatStartFlg;
    if (TransitionBeforeWaitFunc) {
        SetActiveFlg(false);
        for (auto& card : m_CardILayoutForm) card->SetActive(false);
        m_JobMode = JOB_MODE::TRANSITION_BEFORE_WAIT;
        return;
    }
    m_QuestStartFlg = true;
    cause == Cause::DRAMA ? StartDrama() : SceneTransitionFunc(tab);
}

void MenuQuestDetails::DeckEditTransition() {
    const auto& quest = *m_QuestDetailsData;
    if (quest.readStatus == 0 && quest.userQuestId > 0) {
        m_ReleaseFlg = false;
        m_ReadComEndTransitionTab = Tab::SCENE_DECK_EDIT;
        return SendRead();
    }
    m_JobMode = JOB_MODE::DECK_EDIT_TRANSITION;
    SceneTransitionFunc(Tab::SCENE_DECK_EDIT);
}
CardMarks MenuQuestDetails::Marks() const {
    constexpr int32_t WITH_PERSON = 13;
    const auto& quest = *m_QuestDetailsData;
    for (auto [kind, value] : {std::pair{quest.attainKind1, quest.attainVal1},
                               {quest.attainKind2, quest.attainVal2},
                               {quest.attainKind3, quest.attainVal3}})
        if (kind == WITH_PERSON)
            return {m_EventBoostFlg, GameParam::GetPersonFromDataId(value)->GetParam(ParamPerson::PERSON_ID)};
    return {m_EventBoostFlg};
}

void MenuQuestDetails::ContTransitionWait() {
    const auto answer = TransitionBeforeWaitFunc();
    if (answer == eTransitionWaitState::WAIT) return;
    const auto [cause, pass] = QuestStart();  // what it takes may have run out meanwhile
    if (answer == eTransitionWaitState::CANCEL || !pass) {
        m_QuestDetailsForm->SetEnableTouch(true);
        SetActiveFlg(true);
        for (auto& card : m_CardILayoutForm) card->SetActive(true);
        SetRepeatClear();
        m_JobMode = JOB_MODE::IDLE;
        if (answer != eTransitionWaitState::CANCEL) ShowCause(cause);
        return;
    }
    m_QuestDetailsForm->SetEnableTouch(true);
    m_QuestStartFlg = true;
    if (cause == Cause::DRAMA) return StartDrama();
    m_JobMode = JOB_MODE::FINISH;
    SceneTransitionFunc(m_QuestDetailsData->pveFlg ? Tab::SCENE_GVG_BTL : Tab::BATTLE_SCENE);
}

// --- The story before the fight

void MenuQuestDetails::StartStory(bool preInit) {
    const std::string& id = m_QuestDetailsData->beforeDramaId;
    GameEventScriptMain::Instance()->SetEventStartReq(GameEventScriptUtility::ConvEventNoToFileName(id), true, preInit,
                                                      GameEventScriptMain::eLayoutType::NORMAL, true);
}

void MenuQuestDetails::StartDrama() {
    const std::string& id = m_QuestDetailsData->beforeDramaId;
    if (DramaBeforeWaitFunc) {
        if (IsDrama(id) && Units(id) > 1) StartStory(true);
        DisplayEnable(false);
        m_JobMode = JOB_MODE::DRAMA_EVENT_INIT_WAIT;
        return;
    }
    m_Cover.Set(true);
    m_DramaState = eDramaState::START;
    m_JobMode = JOB_MODE::DRAMA;
}

void MenuQuestDetails::ContDrama() {
    if (m_DramaState == eDramaState::DRAMA) {
        if (GameEventScriptMain::Instance()->EventPlayFg()) return;
        m_Cover.Set(true);
        m_DramaState = eDramaState::END;
    }
    if (!m_Cover.IsClosed()) return;
    if (m_DramaState == eDramaState::START) {
        const std::string& id = m_QuestDetailsData->beforeDramaId;
        if (IsDrama(id) && Units(id) > 1) StartStory(false);
        if (HideAllMenuFunc) HideAllMenuFunc();
        m_DramaState = eDramaState::DRAMA;
    } else {
        m_JobMode = JOB_MODE::FINISH;
        if (!m_QuestDetailsData->pveFlg) return SceneTransitionFunc(Tab::BATTLE_SCENE);
        CachedResourcesManager::Instance()->ClearCache(false);
        SceneTransitionFunc(Tab::SCENE_GVG_BTL);
    }
}

// --- The mark that the quest has been seen, and closing

void MenuQuestDetails::SendRead() {
    MenuMan::MenuStackPush(
        New<QuestReadComStack>(std::vector{m_QuestDetailsData->userQuestId}, [self = Ref<MenuQuestDetails>(this)] {
            if (self) self->QuestReadComEnd();
        }));
    m_JobMode = JOB_MODE::READ_COM;
}
void MenuQuestDetails::QuestReadComEnd() {
    Ptr<MenuBase> held = this;  // it may take away its own stack
    MenuMan::MenuStackPop();
    m_JobMode = JOB_MODE::FINISH;
    m_QuestDetailsData->readStatus = 1;
    if (QuestReadSetFunc) QuestReadSetFunc();
    if (m_ReleaseFlg) {
        Release();
        return;
    }
    const Tab next = std::exchange(m_ReadComEndTransitionTab, Tab::NONE);
    if (next == Tab::NUM)
        PrevMode();
    else if (next != Tab::NONE)
        SceneTransitionDecision(next);
}

void MenuQuestDetails::PrevMode() {
    if (m_CancelBtnType == eCancelBtnKind::CANCEL && !m_QuestStartFlg && m_QuestDetailsData->readStatus == 0) {
        m_ReadComEndTransitionTab = Tab::NUM;
        return SendRead();
    }
    m_QuestDetailsForm->UiObject()->SetInOutAnimOutReq();
    m_JobMode = JOB_MODE::CLOSE_ANIM_START;
}
// Nothing while something else is on its way.
void MenuQuestDetails::AndroidPrevMode() {
    const bool rests = m_JobMode == JOB_MODE::IDLE || m_JobMode == JOB_MODE::FINISH;
    if (rests && m_QuestDetailsForm->IsShown() && m_CancelBtnType == eCancelBtnKind::CANCEL &&
        !GameTuto::Instance()->ChkPlay())
        PrevMode();
}

// --- Each frame

void MenuQuestDetails::CheckRelease() {
    if (m_ReleaseCheckFlg && SceneHome::GetNextScene() != Tab::NONE && SceneHome::IsTransition()) Release();
}

void MenuQuestDetails::JobExec() {
    Ptr<MenuBase> held = this;
    auto& tuto = *GameTuto::Instance();
    switch (m_JobMode) {
        case JOB_MODE::IDLE:
            return CheckRelease();
        case JOB_MODE::TRANSITION_BEFORE_WAIT:
            return ContTransitionWait();
        case JOB_MODE::DRAMA_EVENT_INIT_WAIT:
            if (auto* story = GameEventScriptMain::Instance(); story->IsPreInit() || story->IsIdle())
                m_JobMode = JOB_MODE::DRAMA_BEFORE_WAIT;
            return;
        case JOB_MODE::DRAMA_BEFORE_WAIT:
            if (!DramaBeforeWaitFunc()) return;
            if (HideAllMenuFunc) HideAllMenuFunc();
            GameEventScriptMain::Instance()->EventStartReq();
            m_DramaState = eDramaState::DRAMA;
            m_JobMode = JOB_MODE::DRAMA;
            return;
        case JOB_MODE::DRAMA:
            return ContDrama();
        case JOB_MODE::DECK_EXTENSION_COM:
            if (!IsComReady()) return;
            Tell(ComMes(common_CharaPlacesBought,
                        {5, GameUser::GetHaveCharaNum(), CharacterUtils::GetCharaCapacityUpAfterText(),
                         GameUser::AllStone(), GameDefine::CharacterNeedMagicStone()}),
                 Size::SIZE_M);
            Dialog::Instance()->SetDispDialogScrButton();
            Dialog::Instance()->SetOpenSe(eSeSys::CABA_CHOOSE);
            m_JobMode = JOB_MODE::IDLE;
            return;
        case JOB_MODE::ITEM_USE_COM:
            if (IsComReady()) m_JobMode = JOB_MODE::IDLE;
            return;
        case JOB_MODE::TUTO_CLEAR_WAIT:
        case JOB_MODE::TUTO_CLEAR_WAIT_014:
            if (!tuto.m_ClearAccessFg) return;
            tuto.SetPlayFinish();
            m_QuestDetailsForm->SetActive(true);  // the checks may keep the player here
            SceneTransitionDecision(m_TutorialTab);
            return;
        case JOB_MODE::CHARA_INFO_OPEN:
        case JOB_MODE::CHARA_INFO:
            return ContCharaInfo();
        case JOB_MODE::TUTO_5:
            if (tuto.GetStepScriptNeedInput() != TutoCommandStepList::eTutoCommandStepDef::STEP_T005_GOTO_QUEST) return;
            m_QuestDetailsForm->UiObject()->SetBtnRaycastTarget("con_btn_decide", true);
            tuto.SetStepScriptNext();
            return;
        case JOB_MODE::CLOSE_ANIM_START:
            m_JobMode = JOB_MODE::CLOSE_ANIM;
            return;
        case JOB_MODE::CLOSE_ANIM:
            if (!m_QuestDetailsForm->UiObject()->ChkInOutAnimOutComp()) return;
            m_JobMode = JOB_MODE::FINISH;
            PrevFunc();
            return;
        case JOB_MODE::DECK_EDIT_TRANSITION:
            if (!GameUiLoadingMain::Instance()->IsDispComp()) return;
            m_QuestDetailsForm->SetEnableTouch(true);
            m_JobMode = JOB_MODE::FINISH;
            return;
        default:
            return;
    }
}
