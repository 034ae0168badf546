/*
 * Keeps the buttons of a menu with their handlers and holds back input that comes too early. A
 * button has to be registered first; SetCallback then stores the handler in its entry and gives
 * the button a small relay, which leads through Receive. Gated events are dropped there while
 * input is off or waiting, and each one let through starts the menu's own wait. MenuButtonMan
 * holds the menus and counts these waits down.
 */
#include "framework/screen/MenuButton.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "framework/screen/MenuMan.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

void MenuButton::Entry::SetEnableTouch(bool enable) {
    // A lasting choice ends the temporary one, so a later TempTouchRecover leaves it alone.
    m_IsUseTempEnableTouch = false;
    if (m_Button) m_Button->SetEnableTouch(enable);
}
void MenuButton::Entry::TempTouchOff() {
    // A second call in a row must not save the state again: it would store the false set by the
    // first, and the button would stay off.
    if (m_IsUseTempEnableTouch || !m_Button) return;
    m_TempEnableTouch = m_Button->IsEnableTouch();
    m_Button->SetEnableTouch(false);
    m_IsUseTempEnableTouch = true;
}
// Whoever switched the button on itself in the meantime keeps it on: switching it off for a frame would lose a click.
void MenuButton::Entry::TempTouchRecover() {
    if (std::exchange(m_IsUseTempEnableTouch, false) && m_Button && m_TempEnableTouch) m_Button->SetEnableTouch(true);
}

MenuButton::Entry* MenuButton::Find(UiButtonAnimeBase* button) {
    if (!button) return nullptr;
    for (auto& entry : m_MenuUiButtonAnimeBaseList)
        if (entry.m_Button == button) return &entry;
    return nullptr;
}

MenuButton::Entry* MenuButton::Register(UiButtonAnimeBase* button) {
    // Also null for a button already listed, so adding it again keeps its first handlers and id.
    if (!button || Find(button)) return nullptr;
    auto& entry = m_MenuUiButtonAnimeBaseList.emplace_back();
    entry.m_Button = button;
    entry.m_TempEnableTouch = button->IsEnableTouch();
    return &entry;
}

void MenuButton::AddButton(UiButtonAnimeBase* button, Handler onClick, int32_t id) {
    if (Register(button) && onClick) SetCallbackOnClick(button, std::move(onClick), id);
}
void MenuButton::AddButton(const std::vector<Ref<UiButtonAnimeBase>>& buttons, Handler onClick, int32_t id) {
    // Passed as a copy, since each button needs the handler.
    for (auto& button : buttons) AddButton(button, onClick, id);
}
void MenuButton::AddButton(GameUiObject* uiObject, Handler onClick, int32_t id) {
    AddButton(uiObject->ButtonList(), std::move(onClick), id);
}
void MenuButton::AddButton(GameUiObject* uiObject, Handler onInitLayout, Handler onAnimEnd, Handler onClick,
                           int32_t id) {
    SetCallbackAll(uiObject, std::move(onInitLayout), std::move(onAnimEnd), std::move(onClick), {}, id);
}
void MenuButton::SetCallbackAll(GameUiObject* uiObject, Handler onInitLayout, Handler onAnimEnd, Handler onClick,
                                int32_t id) {
    SetCallbackAll(uiObject, std::move(onInitLayout), std::move(onAnimEnd), std::move(onClick), {}, id);
}
void MenuButton::SetCallbackAll(GameUiObject* uiObject, Handler onInitLayout, Handler onAnimEnd, Handler onClick,
                                StateHandler onChangeState, int32_t id) {
    for (UiButtonAnimeBase* button : uiObject->ButtonList()) {
        if (!Register(button)) continue;
        SetCallbackOnInitLayout(button, onInitLayout, id);
        SetCallbackOnAnimEnd(button, onAnimEnd, id);
        SetCallbackOnClick(button, onClick, id);
        // The other handlers may be empty, as Receive tests them; this one goes straight to the
        // button and is set only when given.
        if (onChangeState) SetCallbackStateChange(button, onChangeState);
    }
}

namespace {
// How an event is installed on the button, and whether Receive may hold it back.
struct EventRow {
    void (UiButtonAnimeBase::*install)(UiButtonHandler, int32_t);
    bool gated;
};
// In the order of MenuButton's events.
constexpr EventRow EVENT_ROWS[] = {
    {&UiButtonAnimeBase::SetCallbackInitLayout, false}, {&UiButtonAnimeBase::SetCallbackOnClick, true},
    {&UiButtonAnimeBase::SetCallbackDown, true},        {&UiButtonAnimeBase::SetCallbackExit, false},
    {&UiButtonAnimeBase::SetCallbackAnimEnd, true},     {&UiButtonAnimeBase::SetCallbackUpdate, false},
};
}  // namespace

void MenuButton::SetCallback(Event event, UiButtonAnimeBase* button, Handler handler, int32_t id) {
    Entry* entry = Find(button);
    if (!entry) return;
    entry->handlers[event] = std::move(handler);
    // Buttons in a pool outlive their menu.
    auto receive = [self = Ref<MenuButton>(this), event](UiButtonAnimeBase* sender,
                                                         const UiButtonAnimeEventArgs& args) {
        if (Ptr<MenuButton> held = self.Get()) held->Receive(event, sender, args);
    };
    (button->*EVENT_ROWS[event].install)(std::move(receive), id);
}

void MenuButton::Receive(Event event, UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
    // The relay stays on the button after Clear; a button without an entry is ignored here.
    Entry* entry = Find(sender);
    if (!entry) return;
    if (EVENT_ROWS[event].gated) {
        // A button already pushed passes even then, so that a press under way can finish.
        if ((!MenuMan::IsAllInputEnable() || MenuMan::IsInputDisableWait()) && !sender->IsPushFlag()) return;
        // Starts anew with each gated event let through, even if no handler is set.
        m_InputDisableSec = INPUT_THRESHOLD_SEC;
    }
    // Called through a copy, since the handler may clear the list or replace itself while it runs.
    if (Handler call = entry->handlers[event]) call(sender, args);
}

void MenuButton::SetCallbackOnInitLayout(UiButtonAnimeBase* button, Handler handler, int32_t id) {
    SetCallback(INIT_LAYOUT, button, std::move(handler), id);
}
void MenuButton::SetCallbackOnClick(UiButtonAnimeBase* button, Handler handler, int32_t id) {
    SetCallback(CLICK, button, std::move(handler), id);
}
void MenuButton::SetCallbackOnDown(UiButtonAnimeBase* button, Handler handler, int32_t id) {
    SetCallback(DOWN, button, std::move(handler), id);
}
void MenuButton::SetCallbackOnExit(UiButtonAnimeBase* button, Handler handler, int32_t id) {
    SetCallback(EXIT, button, std::move(handler), id);
}
void MenuButton::SetCallbackOnAnimEnd(UiButtonAnimeBase* button, Handler handler, int32_t id) {
    SetCallback(ANIM_END, button, std::move(handler), id);
}
void MenuButton::SetCallbackOnUpdate(UiButtonAnimeBase* button, Handler handler, int32_t id) {
    SetCallback(UPDATE, button, std::move(handler), id);
}
void MenuButton::SetCallbackStateChange(UiButtonAnimeBase* button, StateHandler action) {
    // Bypasses Receive, so it is not gated and Clear does not silence it.
    if (Find(button)) button->SetChangeState(std::move(action));
}

void MenuButton::SetEnableTouch(UiButtonAnimeBase* button, bool enable) {
    if (Entry* entry = Find(button)) entry->SetEnableTouch(enable);
}
void MenuButton::SetEnableTouch(bool enable) {
    for (auto& entry : m_MenuUiButtonAnimeBaseList) entry.SetEnableTouch(enable);
}
void MenuButton::SetTempEnableTouch(bool enable) {
    if (!m_UseAutoEnable) return;
    // Off and on belong in pairs: a button that was off beforehand stays off after the recovery.
    for (auto& entry : m_MenuUiButtonAnimeBaseList) enable ? entry.TempTouchRecover() : entry.TempTouchOff();
}
void MenuButton::SetUseEventCueue(bool use) {
    for (auto& entry : m_MenuUiButtonAnimeBaseList)
        if (entry.m_Button) entry.m_Button->SetUseEventCueue(use);
}

void MenuButton::Clear() {
    m_MenuUiButtonAnimeBaseList.clear();
    m_InputDisableSec = 0;
}
void MenuButton::Update() {
    // Subtracts a whole frame per call, so it must run once a frame. With 0.02 left, a frame of
    // 0.03 ends at -0.01, and the count stops there.
    if (m_InputDisableSec > 0) m_InputDisableSec -= Clock::FrameSeconds();
}

Ptr<MenuButton> MenuButtonMan::CreateMenuButton() { return m_MenuButtonList.emplace_back(New<MenuButton>()); }

void MenuButtonMan::DestroyMenuButton(MenuButton* menuButton) {
    std::erase_if(m_MenuButtonList, [&](auto& listed) { return listed == menuButton; });
}

void MenuButtonMan::ExecMenuButton() {
    for (auto& menuButton : m_MenuButtonList) menuButton->Update();
}

// One waiting menu is enough to answer true for all of them.
bool MenuButtonMan::IsInputDisableWait() const {
    return std::ranges::any_of(m_MenuButtonList, [](auto& menuButton) { return menuButton->IsInputDisableWait(); });
}
