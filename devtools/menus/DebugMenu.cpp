#include "devtools/menus/DebugMenu.h"

#include "framework/sys/DebugGui.h"
#include "framework/sys/SystemManager.h"

namespace {
constexpr float GAP = 20;  // of a span
}

DebugMenu::DebugMenu(std::string name)
    : mName(std::move(name)),
      mPositionRect{50, 100, 380, SystemManager::BaseScreenSize.y - 100 - 50},
      mLabelRect{50, 20, 150, 50},
      mList{{"Back", Item::Type::Back}, {"Span", Item::Type::Span}} {
    UpdateView();
}

// High enough for all of them, also for those that came later.
void DebugMenu::UpdateView() {
    mViewRect = {0, 0, 350, static_cast<float>(mList.size()) * (BUTTON_HEIGHT + BUTTON_SPAN) + BUTTON_START_Y};
}

void DebugMenu::Add(const std::string& title, const std::string& scene, const std::vector<std::string>&) {
    mList.emplace_back(title, scene);
    UpdateView();
}
void DebugMenu::Add(const std::string& title, Item::Type itemType) {
    mList.emplace_back(title, itemType);
    UpdateView();
}

bool DebugMenu::OnGUI() {
    constexpr float STEP = 5;  // a frame, while a button is held
    const Rect& area = mPositionRect;
    ScaleGUI::Label(mLabelRect, mName);
    if (ScaleGUI::RepeatButton({area.XMax() + 10, area.y, 100, 100}, "UP"))
        mScrollPosition.y = std::max(mScrollPosition.y - STEP, 0.0f);
    if (ScaleGUI::RepeatButton({area.XMax() + 10, area.YMax() - 100, 100, 100}, "DOWN"))
        mScrollPosition.y = std::min(mScrollPosition.y + STEP, std::max(mViewRect.height - area.height, 0.0f));
    mScrollPosition = ScaleGUI::BeginScrollView(area, mScrollPosition, mViewRect);
    float y = BUTTON_START_Y;
    bool pressed = false;
    for (size_t i = 0; i < mList.size() && !pressed; ++i) {
        if (mList[i].ItemType == Item::Type::Span) {
            y += GAP;
            continue;
        }
        pressed = ScaleGUI::Button({BUTTON_START_X, y, BUTTON_WIDTH, BUTTON_HEIGHT}, mList[i].Name);
        if (pressed && mList[i].ItemType == Item::Type::Menu) mChooseItem = static_cast<int32_t>(i);
        y += BUTTON_HEIGHT + BUTTON_SPAN;
    }
    ScaleGUI::EndScrollView();
    return pressed;
}
