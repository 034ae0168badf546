#pragma once
#include <array>

#include "scenes/GameSceneBase.h"
#include "scenes/SceneHomeTypes.h"

class HomeMenuBase;
class MenuStackBase;

// The root of the scene "Home" and the way to every feature: one tab at a time.
class SceneHome : public GameSceneBase, public SceneHomeTypes {
public:
    using Argument = Ptr<sSceneTransitionArgument>;
    struct sPrevSceneInfo {
        SceneTab prevSceneTab;
        Argument prevArgument;
    };

    static SceneHome* Instance() { return m_Instance; }
    static inline bool SkipCreateBootFlag = false;  // somebody has made the boot stack already

    static SceneTab GetNowScene();
    static SceneTab GetNextScene();
    static SceneTab GetPrevSceneTab();
    static bool IsTransition();
    static void SetIsTransition(bool flag);
    static void UncoverWhenReady();  // what hides the screen goes as soon as all that lies there stands
    static bool IsSeen();            // the screen stands and nothing covers it: what waited for that may begin
    // Refused without a trace while another switch runs; ask IsTransition first where that matters. Refused with a log
    // line: what is no tab, has no screen, or lacks the argument without which its screen cannot be made.
    static void Transition(SceneTab tab, Argument argument = {}, bool is_prev_transition = false);
    static void Transition(eSceneTranType type, Argument argument = {}, bool is_prev_transition = false);
    static bool HasWay(eSceneTranType type);  // a newer server may name places that are not known here
    // The new screen opens above the current one.
    static void TransitionNotRelease(SceneTab tab, Argument argument = {}, bool is_prev_transition = false);
    static void PrevTransition(bool not_release = false, Argument argument = {});
    static void ResetPrevList();
    static void AddPrevSceneList(SceneTab tab, Argument argument = {});
    static Argument NowSceneArgment();
    static void SetNowSceneArgment(Argument argument);
    static Argument NextSceneArgument();
    static void SetPushBackHomeEvent(std::function<void()> event);  // at the start of the next switch
    static void SetPushBackEvent(std::function<void()> event);      // after the next step back
    static bool CheckDispatchStack();
    static void SetInstanceClear() { m_Instance = nullptr; }
    static void TransitionBattle();
    static void TransitionTitle();
    void SetStep(eStep step) { m_Step = step; }
    bool WaitUGUIRuntime();
    bool IsTransitCheck_NoFade(SceneTab scene) const;
    bool IsTransitCheck_NoFade(SceneTab nextScene, SceneTab nowScene) const;

    SceneHome();
    ~SceneHome() override;
    void DoAwake() override;
    void DoUpdateGameMain() override;
    bool DoUpdateLeave() override;

private:
    struct Tabs;  // what each tab opens
    bool Request(SceneTab tab, Argument argument, bool is_prev_transition, bool not_release);
    void UpdateMenu();
    void UpdateTransition();
    void WatchSwitch();
    bool Cover();    // true while it moves
    bool Uncover();  // true when it is gone
    void ResetCommonMenus();
    void LeaveScene();

    static inline Ref<SceneHome> m_Instance;
    Ptr<HomeMenuBase> m_NowScene;
    std::array<Ptr<HomeMenuBase>, SceneTab::NUM> m_SceneList;
    SceneTab m_NextSceneTab = SceneTab::SCENE_HOME, m_NowSceneTab = SceneTab::NONE;
    Argument m_NowArgument, m_NextArgument;
    std::vector<sPrevSceneInfo> m_PrevSceneList;
    std::function<void()> PushBackHomeEvent, PushBackEvent;
    bool m_IsTransition = false;
    bool m_NoReleaseFlag = false, m_MayLeave = false;
    bool m_Covered = false;  // by a switch, until a screen stands
    float m_WaitingSec = 0;  // the player, for that
    eStep m_Step = eStep::INIT;
    Ptr<Object> m_PresentFilterData, m_ClearOrgData;
    int32_t m_PrevLegionSelectType = 0;
};
