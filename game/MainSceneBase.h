#pragma once
#include "engine/scene/Component.h"

class MainSceneBase;
class SceneAsyncLoader;

// A scene within a scene: runs in place of its main step until it has left. No scene of the game has one.
class SubSceneBase : public Object {
public:
    explicit SubSceneBase(MainSceneBase* main);
    void Enter(SubSceneBase* previous);
    void Leave();
    void NextSubScene(Ptr<SubSceneBase> next);

    virtual void UpdateEnter();
    virtual void UpdateEnterFadeIn();
    virtual void UpdateMain();
    virtual void UpdateLeaveFadeOut();
    virtual void UpdateLeave();
    virtual bool useFadeIn() const = 0;
    virtual bool useFadeOut() const = 0;
    virtual bool DoUpdateEnter() = 0;
    virtual void DoUpdateMain() = 0;
    virtual bool DoUpdateLeave() = 0;

    void (SubSceneBase::*update)() = &SubSceneBase::UpdateEnter;
    Ptr<SubSceneBase> nextScene;
    Ref<MainSceneBase> mainScene;
    bool isEnd = false;
};

// The root of a scene: makes the service roots, then enter, fade in, main, fade out, leave. Scenes fill in the Do
// steps.
class MainSceneBase : public Component {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::SCENE_ROOT;
    struct ActionInfo {
        std::function<void()> action;
        int32_t priority = 0;
    };

    // Taken in the main state, right after DoUpdateMain.
    void NextScene(const std::string& name);
    void NextSubScene(Ptr<SubSceneBase> sub);
    void ReturnMainScene();

    virtual void UpdateEnter();
    virtual void UpdateEnterFadeIn();
    virtual void UpdateMain();
    virtual void UpdateLeaveFadeOut();
    virtual void UpdateLeave();
    virtual void DoAwake() {}
    virtual void DoStart() {}
    virtual void DoOnGUI() {}
    virtual bool DoUpdateEnter() { return true; }
    virtual void DoUpdateMain() {}
    virtual bool DoUpdateLeave() { return true; }
    virtual void DoOnApplicationQuit() {}

    void Awake() override;
    void Start() override { DoStart(); }
    void Update() override;
    void LateUpdate() override { DoOnGUI(); }
    void OnDestroy() override;

    bool enableFade = true;

protected:
    std::string mNextSceneName;
    static inline std::string mPrevSceneName;

private:
    void UpdateLoad();
    void (MainSceneBase::*m_updateState)() = nullptr;
    Ref<SceneAsyncLoader> asyncLoader;
    Ptr<SubSceneBase> subScene;
};

// The first scene with services: goes on to the title at once.
class BootScene : public MainSceneBase {
public:
    void DoAwake() override { enableFade = false; }
    void DoUpdateMain() override { NextScene("Title"); }
};

// A component that rests while it, or everything of its kind, is paused.
class PausableBehaviour : public Component {
public:
    static inline bool isPause = false;
    virtual bool IsPause() const { return false; }
    virtual void PausableAwake() = 0;
    virtual void PausableStart() = 0;
    virtual void PausableUpdate() = 0;
    virtual void PausableInPause() = 0;
    void Awake() override { PausableAwake(); }
    void Start() override { PausableStart(); }
    void Update() override;
};

// Of the blank first scene.
class BootBlankScene : public Component {
public:
    void Update() override;
};
