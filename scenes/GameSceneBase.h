#pragma once
#include "framework/screen/ErrorPage.h"
#include "game/MainSceneBase.h"

// The base of the game's scenes. It shows the error page.
class GameSceneBase : public MainSceneBase, public ErrorPage {
public:
    void DoUpdateMain() override;
    virtual void DoUpdateGameMain() {}  // the scene's own work

private:
    void StartErrorPage();
};
