#pragma once
#include "scenes/GameSceneBase.h"

class MenuStackBase;

// A scene that only carries a stack of screens, and follows it to others.
class StackScene : public GameSceneBase {
public:
    void DoAwake() override;
    void DoUpdateGameMain() override;

protected:
    virtual Ptr<MenuStackBase> MakeStack() const = 0;
};

// From the first screen of the tests to the second, which lies in the other scene.
class TestSceneTitle : public StackScene {
public:
    static void SetGameStartReq() {}
    void DoAwake() override;

protected:
    Ptr<MenuStackBase> MakeStack() const override;
};
class TestSceneHome : public StackScene {
public:
    static void SetGameStartReq() { m_GameStartReq = true; }
    void DoAwake() override;
    void DoUpdateGameMain() override;

protected:
    Ptr<MenuStackBase> MakeStack() const override;  // none when one is on its way

private:
    static inline bool m_GameStartReq = false;
};

// A card with the figure that "SpineCamera" sees, and the sounds of a fight and of talks.
class SpineObjScene : public StackScene {
public:
    ENUM(EXEC_MODE, WAIT, IDLE);
    static void SetGameStartReq() {}
    void DoAwake() override;
    void DoUpdateMain() override;
    bool DoUpdateLeave() override;
    EXEC_MODE m_Mode = EXEC_MODE::WAIT;

protected:
    Ptr<MenuStackBase> MakeStack() const override;
};

// Roots for what somebody wants to look at by itself.
class SceneTestBGViewer : public MainSceneBase {};
class SceneTestBtlReplay : public MainSceneBase {};
class SceneTestBtlSkip : public MainSceneBase {};
class SceneTestCaptionNameViewer : public MainSceneBase {};
class SceneTestEffect : public MainSceneBase {};
class SceneTestEventScript : public MainSceneBase {};
class SceneTestModelBg : public MainSceneBase {};
class SceneTestScratch : public MainSceneBase {};
