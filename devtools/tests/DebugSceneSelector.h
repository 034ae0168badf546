#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"

struct DebugSceneInfo {
    std::string displayName = "display", sceneName = "scene";
};

// A list of scenes below a button "Exit". Its owner draws it and loads what was chosen. Places and sizes are percent of
// the screen.
class DebugSceneSelector {
public:
    ENUM(State, Exec, Next, Exit);  // nothing chosen, a scene, or the way out
    static constexpr int32_t EXIT_BUTTON_SPAN = 2;
    static constexpr const char* EXIT_NAME = "Exit";

    State OnGUI();
    const std::string& selectedSceneName() const { return m_SelectedSceneName; }

    int32_t x = 0, y = 0, buttonWidth = 0, buttonHeight = 0;
    std::vector<DebugSceneInfo> sceneList;

private:
    std::string m_SelectedSceneName;
    Vec2 mScrollPosition;
};
