#include "devtools/tests/DebugSceneSelector.h"

#include "devtools/DevScene.h"

DebugSceneSelector::State DebugSceneSelector::OnGUI() {
    constexpr float BAR_WIDTH = 7.5f, BOTTOM = 95;
    if (sceneList.empty()) return State::Exec;
    const auto width = static_cast<float>(buttonWidth), height = static_cast<float>(buttonHeight);
    const float bar = PercentGUI::At({0, 0, BAR_WIDTH, 0}).width;
    const auto place = [&](float top) {
        Rect rect = PercentGUI::At({0, top, width, height});
        rect.width -= bar + 2;  // else it would scroll sideways, too
        return rect;
    };
    const Rect area{static_cast<float>(x), static_cast<float>(y), width, BOTTOM - static_cast<float>(y)};
    const float content = height * static_cast<float>(sceneList.size() + 1) + EXIT_BUTTON_SPAN;
    mScrollPosition =
        WyxImGUI::BeginScrollView(PercentGUI::At(area), mScrollPosition, PercentGUI::At({0, 0, 0, content}), bar, bar);
    State state = State::Exec;
    float top = height + EXIT_BUTTON_SPAN;
    const bool exit = ImmediateGui::Button(place(0), EXIT_NAME);
    const DebugSceneInfo* chosen = nullptr;
    for (auto& scene : sceneList) {
        if (ImmediateGui::Button(place(top), scene.displayName)) chosen = &scene;
        top += height;
    }
    WyxImGUI::EndScrollView();
    if (exit) return State::Exit;
    if (chosen) m_SelectedSceneName = chosen->sceneName, state = State::Next;
    return state;
}
