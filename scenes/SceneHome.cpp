#include "scenes/SceneHome.h"

#include <algorithm>

#include "assets/ComAssetBundle.h"
#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "features/dispatch/DispatchStack.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/home/HomeGetListAccess.h"
#include "features/home/MenuHome2Types.h"
#include "framework/screen/MenuMan.h"
#include "game/BackKey.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "scenes/HomeMenuBase.h"
#include "scenes/MenuBootStack.h"
#include "scenes/SceneHomeTabs.h"
#include "story/GameTuto.h"
#include "ui/ComKeyboard.h"
#include "ui/GameObjectPool.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/SpinePool.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeFade.h"
#include "ui/home/HomeResource.h"
#include "ui/home/ScreenCover.h"
#include "ui/home/SleepTask.h"
#ifdef DEVTOOLS
#include "devtools/menus/MenuDebug.h"
#endif

using Tab = SceneHome::SceneTab;

SceneHome::SceneHome() = default;
SceneHome::~SceneHome() = default;

// --- What others ask

Tab SceneHome::GetNowScene() { return m_Instance ? m_Instance->m_NowSceneTab : Tab::NONE; }
Tab SceneHome::GetNextScene() { return m_Instance ? m_Instance->m_NextSceneTab : Tab::NONE; }
Tab SceneHome::GetPrevSceneTab() {
    return m_Instance && !m_Instance->m_PrevSceneList.empty() ? m_Instance->m_PrevSceneList.back().prevSceneTab
                                                              : Tab::NONE;
}
bool SceneHome::IsTransition() { return m_Instance && m_Instance->m_IsTransition; }
void SceneHome::SetIsTransition(bool flag) {
    if (m_Instance) m_Instance->m_IsTransition = flag;
}
void SceneHome::UncoverWhenReady() {
    if (m_Instance) m_Instance->m_Covered = true;
}
bool SceneHome::IsSeen() { return !m_Instance || (!m_Instance->m_Covered && m_Instance->m_NextSceneTab == Tab::NONE); }
SceneHome::Argument SceneHome::NowSceneArgment() { return m_Instance ? m_Instance->m_NowArgument : nullptr; }
void SceneHome::SetNowSceneArgment(Argument argument) {
    if (m_Instance) m_Instance->m_NowArgument = std::move(argument);
}
SceneHome::Argument SceneHome::NextSceneArgument() { return m_Instance ? m_Instance->m_NextArgument : nullptr; }
void SceneHome::SetPushBackHomeEvent(std::function<void()> event) {
    if (m_Instance) m_Instance->PushBackHomeEvent = std::move(event);
}
void SceneHome::SetPushBackEvent(std::function<void()> event) {
    if (m_Instance) m_Instance->PushBackEvent = std::move(event);
}
bool SceneHome::CheckDispatchStack() {
    auto* argument = As<MenuHome2Types::sHomeTransitionArgument>(NowSceneArgment());
    return !argument || argument->initTownType != MenuHome2Types::eInitTownType::DISPATCH ||
           DispatchStack::m_DispatchStep != 0 || MenuMan::FindStackType<DispatchStack>();
}
void SceneHome::TransitionBattle() {
    if (m_Instance) m_Instance->NextScene("Btl");
}
void SceneHome::TransitionTitle() {
    if (m_Instance) m_Instance->NextScene("Title");
}
bool SceneHome::WaitUGUIRuntime() { return m_NowScene && m_NowScene->Is_Ready(); }
bool SceneHome::IsTransitCheck_NoFade(SceneTab scene) const { return IsTransitCheck_NoFade(Tab::SCENE_HOME, scene); }
bool SceneHome::IsTransitCheck_NoFade(SceneTab nextScene, SceneTab nowScene) const {
    return (m_NextSceneTab == nextScene && m_NowSceneTab == nowScene) ||
           (m_NextSceneTab == nowScene && m_NowSceneTab == nextScene);
}

// --- Requests

bool SceneHome::Request(SceneTab tab, Argument argument, bool is_prev_transition, bool not_release) {
    if (m_IsTransition || m_Step == eStep::TRANSITION || (not_release && m_Step != eStep::MAIN)) return false;
    if (!Tabs::Accepts(tab, argument)) {
        LogWarning("the home scene has no way to tab " + ToText(static_cast<int32_t>(tab)) + " like that");
        return false;
    }
    m_NextArgument = std::move(argument);
    m_IsTransition = true;
    m_NoReleaseFlag = not_release;
    m_MayLeave = false;
    m_Step = eStep::TRANSITION;
    m_NextSceneTab = tab;
    if (!is_prev_transition) {
        Tab from = m_NowSceneTab;
        if (from == Tab::SCENE_GVG_RESULT) from = Tab::SCENE_GVG_TOP;
        if (from == Tab::SCENE_RAID_RESULT || from == Tab::SCENE_DISPATCH) from = Tab::SCENE_HOME;
        m_PrevSceneList.push_back({from, m_NowArgument});
    }
    if (m_NowScene) not_release ? m_NowScene->SetStepFadeOutNotReleaseReq() : m_NowScene->SetStepFadeOutReq();
    return true;
}

void SceneHome::Transition(SceneTab tab, Argument argument, bool is_prev_transition) {
    if (m_Instance) m_Instance->Request(tab, std::move(argument), is_prev_transition, false);
}
void SceneHome::TransitionNotRelease(SceneTab tab, Argument argument, bool is_prev_transition) {
    if (m_Instance) m_Instance->Request(tab, std::move(argument), is_prev_transition, true);
}

void SceneHome::ResetPrevList() {
    if (m_Instance) m_Instance->m_PrevSceneList.clear();
}
void SceneHome::AddPrevSceneList(SceneTab tab, Argument argument) {
    if (m_Instance) m_Instance->m_PrevSceneList.push_back({tab, std::move(argument)});
}

void SceneHome::PrevTransition(bool not_release, Argument argument) {
    if (!m_Instance) return;
    SceneHome& home = *m_Instance;
    auto& list = home.m_PrevSceneList;
    if (list.empty()) {
        if (home.m_NowSceneTab == Tab::SCENE_HOME) return;
        home.Request(Tab::SCENE_HOME, {}, true, not_release);
    } else {
        auto& [tab, kept] = list.back();
        if (argument && !not_release && tab != Tab::SCENE_HOME) kept = argument;
        // Before the first tab there was none to go back to.
        bool toHome = tab == Tab::SCENE_HOME || !Tabs::Accepts(tab, kept);
        if (home.Request(toHome ? Tab::SCENE_HOME : tab, toHome ? nullptr : kept, true, not_release)) list.pop_back();
    }
    if (auto event = std::exchange(home.PushBackEvent, {})) event();
}

// --- The scene

void SceneHome::DoAwake() {
    m_Instance = this;
    enableFade = false;
    ComUpdate::Create();
    GameUpdate::Create();
    GameUpdate::Instance()->m_NowScene = GameUpdate::SceneType::HOME;
    if (!GvGBtlStateContext::IsPlayingGvG()) {
        HomeFade::Initialize();
        GameManager::FadeIn();
        GameUiLoadingMain::Instance()->SetLoadingStart(GameUiLoadingMain::eDispType::TYPE_SIMPLE, false);
    }
    if (!std::exchange(SkipCreateBootFlag, false)) MenuMan::MenuStackNext(New<MenuBootStack>());
#ifdef DEVTOOLS
    m_SceneList[Tab::SCENE_DEBUG] = New<MenuDebug>(this);
#endif
}

void SceneHome::DoUpdateGameMain() {
    if (m_Step == eStep::TRANSITION)
        UpdateTransition();
    else if (m_Step == eStep::MAIN)
        UpdateMenu();
    WatchSwitch();
}

// A loading screen that stays has a name.
void SceneHome::WatchSwitch() {
    constexpr float LONG = 20;
    const bool waits = (m_Covered && !ScreenCover::IsAny()) || m_Step == eStep::TRANSITION ||
                       GameUiLoadingMain::Instance()->IsDispLayout();
    const float before = std::exchange(m_WaitingSec, waits ? m_WaitingSec + Clock::FrameSeconds() : 0);
    if (before >= LONG || m_WaitingSec < LONG) return;
    // The one that does not stand, or else the uppermost.
    const auto& below = MenuMan::m_MenuStackTbl;
    const auto late = std::ranges::find_if(below, [](auto& stack) { return !stack->Stands(); });
    const MenuStackBase* named = late != below.end() ? *late : MenuMan::m_MenuCurrent;
    LogWarning((named ? named->ClassName() : "no screen") + " has kept the player waiting for 20 s");
}

bool SceneHome::DoUpdateLeave() {
    m_Instance = nullptr;
    HomeFade::Release();
    MenuMan::LeaveScene();
    if (!GvGBtlStateContext::IsPlayingGvG()) GameSound::Instance()->StopBgm();
    return true;
}

namespace {
OfPlayer<DateTime> g_ScreenDay, g_LastTouch;

// Whoever leaves one of these screens open overnight finds it anew in the morning, with what the day brings.
bool IsOfYesterday(Tab tab) {
    static constexpr Tab DAILY[] = {Tab::SCENE_HOME, Tab::SCENE_QUEST, Tab::SCENE_GUILD, Tab::SCENE_GACHA,
                                    Tab::SCENE_SHOP, Tab::SCENE_MISSION, Tab::SCENE_EVENT, Tab::SCENE_PVP_TOP,
                                    Tab::SCENE_PANEL_MISSION, Tab::SCENE_RAID, Tab::SCENE_LEGION_TOP,
                                    // the same by other ways
                                    Tab::SCENE_TOWER_TOP, Tab::SCENE_SCOUT_ARENA_TOP};
    constexpr double ALONE_SEC = 60;
    const DateTime now = GameClock::ServerNow(), today = HomeGetListAccess::Today();
    const auto* header = HomeResource::Instance();
    const auto* bar = HomeBottomButton::Instance();
    const bool isBusy = !GameManager::GetEnableAwakeTaskFlag() || !header || !header->GetActive() || !bar ||
                        bar->IsOpenChat() || !Input::Touches().empty() || !MenuMan::m_MenuStackTbl.empty() ||
                        GameUiDialogMain::Instance()->GetDialogOpen() || ComKeyboard::GetInstance() ||
                        GameTuto::Instance()->ChkPlay();
    if (isBusy || !SceneHome::IsSeen()) g_LastTouch = now;
    if (DateTimeExtension::isDefaultValue(g_ScreenDay)) g_ScreenDay = today;
    const DateTime shown = tab == Tab::SCENE_HOME ? HomeGetListAccess::NewsDay : g_ScreenDay;
    return shown != today && now > g_LastTouch.AddSeconds(ALONE_SEC) && std::ranges::count(DAILY, tab) > 0 &&
           DeviceInfo::HasNetwork();  // a machine that wakes up has none yet
}
}  // namespace

void SceneHome::UpdateMenu() {
    auto* loading = GameUiLoadingMain::Instance();
    // Not for who is on his way to the error page: its fade must not be taken back.
    if (m_Covered && !ScreenCover::IsAny() && MenuMan::Stands() && !GameSceneBase::ChkErrorAccess())
        m_Covered = !Uncover();
    if (!loading->IsDispLayout()) m_IsTransition = false;
    if (m_NowScene) m_NowScene->UpdateMain();
    if (IsOfYesterday(m_NowSceneTab))
        Request(m_NowSceneTab, m_NowSceneTab == Tab::SCENE_HOME ? nullptr : m_NowArgument, true, false);
}

// --- A switch

namespace {
template <class... T>
bool IsOneOf(Tab tab, T... tabs) {
    return ((tab == tabs) || ...);
}

// The home background closes between the home screen and its neighbours; elsewhere the loading screen is shown.
bool HasCurtain(Tab from, Tab to) {
    switch (from) {
        case Tab::SCENE_HOME:
            return IsOneOf(to, Tab::SCENE_QUEST, Tab::SCENE_PRESENT, Tab::SCENE_MISSION, Tab::SCENE_CHARACTER_TOP);
        case Tab::SCENE_QUEST:
        case Tab::SCENE_PRESENT:
        case Tab::SCENE_MISSION:
            return to == Tab::SCENE_HOME;
        case Tab::SCENE_DECK_EDIT:
        case Tab::SCENE_ALL_LIST:
        case Tab::SCENE_GVG_ORG:
            return to == Tab::SCENE_CHARACTER_TOP;
        case Tab::SCENE_CHARACTER_TOP:
            return IsOneOf(to, Tab::SCENE_HOME, Tab::SCENE_DECK_EDIT, Tab::SCENE_ALL_LIST, Tab::SCENE_GVG_ORG);
        default:
            return false;
    }
}
}  // namespace

bool SceneHome::Cover() {
    if (HasCurtain(m_NowSceneTab, m_NextSceneTab)) {
        HomeFade::FadeIn();
    } else if (m_NowSceneTab != Tab::NONE) {
        GameManager::FadeIn();
        GameUiLoadingMain::Instance()->SetLoadingStart(GameUiLoadingMain::eDispType::TYPE_SIMPLE);
    }
    return GameUiLoadingMain::Instance()->IsFading() || HomeFade::IsFading();
}

bool SceneHome::Uncover() {
    GameManager::FadeIn(0.15f);
    HomeFade::FadeOut();
    return GameUiLoadingMain::Instance()->SetLoadingFinish();
}

void SceneHome::ResetCommonMenus() {
    UpdateListsAfterSleep();
    GameManager::AwakeNeglectTask = [] {
        if (auto* header = HomeResource::Instance()) header->UpdateCDataNum();
    };
    GameManager::SetEnableAwakeTaskFlag(true);  // a war of guilds goes without
    BackKey::ForgetAll();
    if (auto* header = HomeResource::Instance()) {
        header->SetButtonActive(true);
        for (auto* hook : {&header->PushBackHomeEvent, &header->PushShopPlusUniqueEvent,
                           &header->CloseMiniShopLayoutEvent, &header->PushInfoEvent})
            *hook = {};
        header->ClearSubLayoutTypeList();
    }
    OwnHeader::ForgetAll();
    if (auto* bar = HomeBottomButton::Instance()) bar->SetOpen(false, false);
}

void SceneHome::UpdateTransition() {
    if (!m_MayLeave && !(m_MayLeave = MenuMan::MayLeave())) return;
    if (auto event = std::exchange(PushBackHomeEvent, {})) event();
    PushBackEvent = {};
    if (Cover() || GameTuto::Instance()->IsBusy()) return;
    if (GameTuto::Instance()->m_TutoPlayFg) GameTuto::Instance()->SetStepScriptNext();
    ResetCommonMenus();
    g_ScreenDay = DateTime();
    if (!IsOneOf(m_NextSceneTab, Tab::SCENE_QUEST, Tab::SCENE_EVENT, Tab::BATTLE_SCENE, Tab::SCENE_RAID,
                 Tab::SCENE_RAID_BATTLE, Tab::SCENE_SCRATCH_GAME)) {
        SpinePool::SpineObj::Release(SpinePool::eCategory::EventScript);
        SpinePool::SpineObj::Release(SpinePool::eCategory::Battle);
    }
    if (IsOneOf(m_NextSceneTab, Tab::BATTLE_SCENE, Tab::TITLE_SCENE)) return LeaveScene();

    ComAssetBundle::SetAssetBundleUnloadAll(false);                    // what the last screen alone has used
    if (m_NextSceneTab != Tab::SCENE_GVG_BTL) HomeFade::Initialize();  // that one has done without
    Ptr<MenuStackBase> stack = Tabs::Make(*this, m_NextSceneTab);
    m_NowScene = m_SceneList[m_NextSceneTab];
    m_Covered = true;
    if (!stack) {
        // The old screen is seen again.
    } else if (m_NoReleaseFlag) {
        MenuMan::MenuStackPush(stack);
    } else {
        MenuMan::MenuStackNext(stack);
        m_NowSceneTab = m_NextSceneTab;
    }
    m_NowArgument = std::exchange(m_NextArgument, nullptr);
    m_NextSceneTab = Tab::NONE;
    m_NoReleaseFlag = false;
    if (m_NowScene) m_NowScene->SetArgment(m_NowArgument);
    if (auto* header = HomeResource::Instance()) {
        header->SetPrevAction([] { PrevTransition(); });
        header->CompleteTransition();
    }
    m_Step = eStep::MAIN;
}

void SceneHome::LeaveScene() {
    bool battle = m_NextSceneTab == Tab::BATTLE_SCENE;
    MenuMan::MenuStackNext(battle ? New<EndHomeStack>() : New<EndHomeStack>(&SceneHome::TransitionTitle),
                           battle ? "Btl" : "Title");
    m_Step = eStep::END;
    if (!battle || !GvGBtlStateContext::IsPlayingGvG()) GameSound::Instance()->PlayBgm(static_cast<eBgm>(-1));
    if (battle) GameUpdate::ObjectPool()->ReleaseGotoBattle();
}
