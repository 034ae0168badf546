#pragma once
#include "engine/scene/Component.h"

class SceneAsyncLoader;

// The root of a scene: makes the service roots, then enter, fade in, main, fade out, leave. Scenes fill in the Do steps.
class MainSceneBase : public Component {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::SCENE_ROOT;

    // Taken in the main state, right after DoUpdateMain.
    void NextScene(const std::string& name);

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
    bool OnQuit() override;

    bool enableFade = true;

protected:
    std::string mNextSceneName;
    static inline std::string mPrevSceneName;

private:
    void UpdateLoad();
    void (MainSceneBase::*m_updateState)() = nullptr;
    Ref<SceneAsyncLoader> asyncLoader;
};

// The first scene with services: goes on to the title at once.
class BootScene : public MainSceneBase {
public:
    void DoAwake() override { enableFade = false; }
    void DoUpdateMain() override { NextScene("Title"); }
};

// Of the blank first scene.
class BootBlankScene : public Component {
public:
    void Update() override;
};
