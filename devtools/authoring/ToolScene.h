#pragma once
#include "game/MainSceneBase.h"

// A scene for developers that shows the game's own data. Its work begins when master data, bundles' list and layouts
// are there, from the server that the client was started with or that the game has used so far.
class ToolScene : public MainSceneBase {
public:
    void DoAwake() override;
    bool DoUpdateEnter() override;
    virtual void Begin() = 0;

    static void FindServer();  // that the client was started with

    // The template of a figure; none while it loads, and for good when it cannot be had.
    static SceneObject* GetFigure(const std::string& bundle, const std::string& name, bool& comes);

private:
    bool m_ListFg = false;
};
