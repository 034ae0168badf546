#pragma once
#include "framework/screen/MenuStackBase.h"

class MenuQuestHelperSelect;

// Chooses who comes along into a quest. Its opener hands over the helpers when the menu is made.
class MenuQuestHelperSelectStack : public MenuStackBase {
public:
    using SetMenu = std::function<void(MenuQuestHelperSelect* menu)>;
    explicit MenuQuestHelperSelectStack(SetMenu menu) : m_SetMenu(std::move(menu)) {}
    void MenuInsert() override;

private:
    SetMenu m_SetMenu;
};
