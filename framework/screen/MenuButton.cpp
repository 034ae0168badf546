#include "framework/screen/MenuButton.h"

#include <algorithm>

#include "framework/screen/MenuMan.h"

void MenuButton::Clear() {
    m_MenuUiButtonAnimeBaseList.clear();
    m_InputDisableSec = 0;
}

Ptr<MenuButton> MenuButtonMan::CreateMenuButton() { return m_MenuButtonList.emplace_back(New<MenuButton>()); }

void MenuButtonMan::DestroyMenuButton(MenuButton* menuButton) {
    std::erase_if(m_MenuButtonList, [&](auto& listed) { return listed == menuButton; });
}

void MenuButtonMan::ExecMenuButton() {
    for (auto& menuButton : m_MenuButtonList) menuButton->Update();
}

bool MenuButtonMan::IsInputDisableWait() const {
    return std::ranges::any_of(m_MenuButtonList, [](auto& menuButton) { return menuButton->IsInputDisableWait(); });
}
void MenuButton::SetTempEnableTouch(bool) { NotBuilt("MenuButton::SetTempEnableTouch"); }
void MenuButton::Update() { NotBuilt("MenuButton::Update"); }
