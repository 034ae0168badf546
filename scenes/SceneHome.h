#pragma once
#include <array>

#include "scenes/GameSceneBase.h"
#include "scenes/SceneHomeTypes.h"

class HomeMenuBase;

// The root of the scene "Home" and the way to every feature: one tab at a time.
class SceneHome : public GameSceneBase, public SceneHomeTypes {
public:
    using Argument = Ptr<sSceneTransitionArgument>;
    struct sPrevSceneInfo {
        SceneTab prevSceneTab;
        Argument prevArgument;
    };

    static SceneHome* Instance() { return m_Instance; }
    static inline bool SkipCreateBootFlag = false;

    static SceneTab GetNowScene();
    static SceneTab GetNextScene();
    static SceneTab GetPrevSceneTab();
    static bool IsTransition();
    static void SetIsTransition(bool flag);
    // Refused without a trace while another switch runs; ask IsTransition first where that matters.
    static void Transition(SceneTab tab, Argument argument = {}, bool is_prev_transition = false);
    static void Transition(eSceneTranType type, Argument argument = {}, bool is_prev_transition = false);
    static void TransitionNotRelease(SceneTab tab, Argument argument = {}, bool is_prev_transition = false);
    static void PrevTransition(bool not_release = false, Argument argument = {});
    static void ResetPrevList();
    static void AddPrevSceneList(SceneTab tab, Argument argument = {});
    static Argument NowSceneArgment();
    static void SetNowSceneArgment(Argument argument);
    static Argument NextSceneArgument();
    static void SetPushBackHomeEvent(std::function<void()> event);
    static void SetPushBackEvent(std::function<void()> event);
    static void SetWaitTransitFlag(std::function<bool()> predicate);
    static eUseListType UseListType();
    static void SetUseListType(eUseListType type);
    static bool CheckDispatchStack();
    static void SetInstanceClear();
    static void TransitionBattle();
    static void TransitionTitle();
    void SetStep(eStep step) { m_Step = step; }
    bool WaitUGUIRuntime();
    bool IsTransitCheck_NoFade(SceneTab scene);
    bool IsTransitCheck_NoFade(SceneTab nextScene, SceneTab nowScene);

    void DoAwake() override;
    void DoUpdateGameMain() override;
    bool DoUpdateLeave() override;

private:
    static inline Ref<SceneHome> m_Instance;
    eStep m_Step = eStep::INIT;
};
