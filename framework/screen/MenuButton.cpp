/*
 * Keeps one button registry for each menu and answers questions about all of them together.
 * MenuButtonMan creates the registries, passes the update on to them in the order of their
 * creation, and drops them from its list. The wait after an input is counted in each registry but
 * asked for across the whole list.
 */
#include "framework/screen/MenuButton.h"

#include <algorithm>

#include "framework/screen/MenuMan.h"

// Also ends a running input wait, so an emptied registry does not hold up the buttons of other
// menus.
void MenuButton::Clear() {
    m_MenuUiButtonAnimeBaseList.clear();
    m_InputDisableSec = 0;
}

// The list and the caller both hold the new registry; emplace_back returns the listed entry, from
// which the result is made.
Ptr<MenuButton> MenuButtonMan::CreateMenuButton() { return m_MenuButtonList.emplace_back(New<MenuButton>()); }

void MenuButtonMan::DestroyMenuButton(MenuButton* menuButton) {
    // Compares by identity. A registry that is not listed, or null, removes nothing, so a repeated
    // call does no harm.
    std::erase_if(m_MenuButtonList, [&](auto& listed) { return listed == menuButton; });
}

void MenuButtonMan::ExecMenuButton() {
    // Walks the list itself, not a copy: no Update may create or destroy a registry, as that would
    // invalidate the loop's iterators.
    for (auto& menuButton : m_MenuButtonList) menuButton->Update();
}

bool MenuButtonMan::IsInputDisableWait() const {
    // One waiting registry is enough: with 0.1 s left in one menu and 0 in the others the result
    // is true. Without registries it is false.
    return std::ranges::any_of(m_MenuButtonList, [](auto& menuButton) { return menuButton->IsInputDisableWait(); });
}
void MenuButton::SetTempEnableTouch(bool) { NotBuilt("MenuButton::SetTempEnableTouch"); }
void MenuButton::Update() { NotBuilt("MenuButton::Update"); }

// All overloads of AddButton report the same text, so the message alone does not tell which one
// was called.
void MenuButton::AddButton(UiButtonAnimeBase*, Handler, int32_t) { NotBuilt("MenuButton::AddButton"); }
void MenuButton::AddButton(const std::vector<Ref<UiButtonAnimeBase>>&, Handler, int32_t) {
    NotBuilt("MenuButton::AddButton");
}
void MenuButton::AddButton(GameUiObject*, Handler, int32_t) { NotBuilt("MenuButton::AddButton"); }
void MenuButton::AddButton(GameUiObject*, Handler, Handler, Handler, int32_t) { NotBuilt("MenuButton::AddButton"); }
void MenuButton::SetCallbackAll(GameUiObject*, Handler, Handler, Handler, int32_t) {
    NotBuilt("MenuButton::SetCallbackAll");
}
void MenuButton::SetCallbackAll(GameUiObject*, Handler, Handler, Handler, StateHandler, int32_t) {
    NotBuilt("MenuButton::SetCallbackAll");
}
void MenuButton::SetCallbackOnInitLayout(UiButtonAnimeBase*, Handler, int32_t) {
    NotBuilt("MenuButton::SetCallbackOnInitLayout");
}
void MenuButton::SetCallbackOnClick(UiButtonAnimeBase*, Handler, int32_t) {
    NotBuilt("MenuButton::SetCallbackOnClick");
}
void MenuButton::SetCallbackOnDown(UiButtonAnimeBase*, Handler, int32_t) { NotBuilt("MenuButton::SetCallbackOnDown"); }
void MenuButton::SetCallbackOnExit(UiButtonAnimeBase*, Handler, int32_t) { NotBuilt("MenuButton::SetCallbackOnExit"); }
void MenuButton::SetCallbackOnAnimEnd(UiButtonAnimeBase*, Handler, int32_t) {
    NotBuilt("MenuButton::SetCallbackOnAnimEnd");
}
void MenuButton::SetCallbackOnUpdate(UiButtonAnimeBase*, Handler, int32_t) {
    NotBuilt("MenuButton::SetCallbackOnUpdate");
}
void MenuButton::SetCallbackStateChange(UiButtonAnimeBase*, StateHandler) {
    NotBuilt("MenuButton::SetCallbackStateChange");
}
void MenuButton::SetEnableTouch(UiButtonAnimeBase*, bool) { NotBuilt("MenuButton::SetEnableTouch"); }
void MenuButton::SetEnableTouch(bool) { NotBuilt("MenuButton::SetEnableTouch"); }
void MenuButton::SetUseEventCueue(bool) { NotBuilt("MenuButton::SetUseEventCueue"); }
// The functions of Entry report without the outer class name; search the log for "Entry::" to find
// them.
void MenuButton::Entry::SetEnableTouch(bool) { NotBuilt("Entry::SetEnableTouch"); }
void MenuButton::Entry::TempTouchOff() { NotBuilt("Entry::TempTouchOff"); }
void MenuButton::Entry::TempTouchRecover() { NotBuilt("Entry::TempTouchRecover"); }
MenuButton::Entry* MenuButton::Find(UiButtonAnimeBase*) {
    NotBuilt("MenuButton::Find");
    // The empty braces give a null pointer, which means that no entry was found.
    return {};
}
void MenuButton::SetCallback(Event, UiButtonAnimeBase*, Handler, int32_t) { NotBuilt("MenuButton::SetCallback"); }
void MenuButton::Receive(Event, UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) { NotBuilt("MenuButton::Receive"); }
