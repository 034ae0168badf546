#include "ui/UiButtonNotifyBase.h"

#include <algorithm>

#include "engine/canvas/ScrollArea.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/screen/MenuMan.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

EventTrigger* UiButtonNotifyBase::EventTrigger() {
    if (!m_EventTrigger) m_EventTrigger = Get<::EventTrigger>();
    return m_EventTrigger;
}

UiButtonAnimeBase* UiButtonNotifyBase::Button() const {
    return m_NotifyTouchObj ? m_NotifyTouchObj->Get<UiButtonAnimeBase>() : nullptr;
}

void UiButtonNotifyBase::UpdateEnable() {
    bool enable = m_IsEnableLayer && m_IsEnableTouch;
    if (EventTrigger()) m_EventTrigger->SetEnabled(enable);
    if (enable) return;
    m_IsMouseOver = false;
    if (auto* button = Button()) button->ActionExit();
    ResetTapFlag();  // else no button could be pressed any more
}

void UiButtonNotifyBase::Call(ePointerEvent type) {
    for (auto& [kind, callback] : std::vector(m_CallbackTrigger))
        if (kind == type && callback) callback();
}

void UiButtonNotifyBase::ResetTapFlag() {
    if (std::exchange(m_TapMyButton, false) && m_TapAnyButton == this) m_TapAnyButton = nullptr;
}

bool UiButtonNotifyBase::EndClick() {
    const Ptr<UiButtonAnimeBase> clicked = m_Clicked.Get();
    if (!clicked || !clicked->IsRunning() || clicked->State() != UiButtonTypes::eState::Off) return true;
    const auto* dialog = GameUiDialogMain::Instance();
    const auto open = [dialog] {
        auto* stack = MenuMan::m_MenuCurrent.Get();
        const bool asks =
            stack && !std::ranges::all_of(stack->m_MenuDataList, [](auto& entry) { return entry.menu->IsComReady(); });
        return std::tuple(stack, dialog && dialog->GetDialogInitialize(), asks);
    };
    const auto before = open();
    clicked->OnFinishAnimeOff();
    return open() == before;  // nor has it asked the server: it may have paid for what this screen is to show
}

void UiButtonNotifyBase::LeaveHeld() {
    if (m_TapAnyButton) m_TapAnyButton->OnPointerExit({});
}

void UiButtonNotifyBase::OnPointerDown(const PointerData&) {
    if (m_TapAnyButton && m_TapAnyButton->IsRunning()) return;
    m_TapAnyButton = this;
    m_TapMyButton = m_IsPointerDown = true;
    OnDown();
    m_ParentScrollRect = LayoutUGUIUtility::GetParentComponent<ScrollArea>(Owner());
    if (m_ParentScrollRect) m_ParentScrollRect->StopMovement();
}
void UiButtonNotifyBase::OnPointerClick(const PointerData&) {
    if (!m_TapMyButton) return;
    if (m_IsPointerDown) OnClick();
    m_IsPointerDown = false;
    ResetTapFlag();
}
void UiButtonNotifyBase::OnPointerExit(const PointerData&) {
    if (!m_TapMyButton) return;
    if (m_IsPointerDown) OnExit();
    m_IsPointerDown = false;
    ResetTapFlag();
}
void UiButtonNotifyBase::OnBeginDrag(const PointerData& eventData) {
    if (m_ParentScrollRect) m_ParentScrollRect->BeginDrag(eventData);
    if (m_TapMyButton && m_IsPointerDown) BeginDrag();
}
void UiButtonNotifyBase::OnDrag(const PointerData& eventData) {
    if (m_ParentScrollRect) m_ParentScrollRect->Drag(eventData);
}
void UiButtonNotifyBase::OnEndDrag(const PointerData& eventData) {
    if (m_ParentScrollRect) m_ParentScrollRect->EndDrag(eventData);
    ResetTapFlag();
}

// What was touched while its window closed would act as soon as that opens again.
void UiButtonNotifyBase::OnEnable() {
    using S = UiButtonTypes::eState;
    auto* button = Button();
    if (!button || (button->State() != S::Down && button->State() != S::DownIdle && button->State() != S::Off)) return;
    button->ActionExit();
}
void UiButtonNotifyBase::OnDisable() {
    m_IsMouseOver = false;
    ResetTapFlag();
}

void UiButtonNotifyBase::ListenTo(::EventTrigger& trigger) {
    using Step = void (UiButtonNotifyBase::*)(const PointerData&);
    static constexpr std::pair<ePointerEvent, Step> steps[] = {
        {ePointerEvent::DOWN, &UiButtonNotifyBase::OnPointerDown},
        {ePointerEvent::CLICK, &UiButtonNotifyBase::OnPointerClick},
        {ePointerEvent::EXIT, &UiButtonNotifyBase::OnPointerExit},
        {ePointerEvent::BEGIN_DRAG, &UiButtonNotifyBase::OnBeginDrag},
        {ePointerEvent::DRAG, &UiButtonNotifyBase::OnDrag},
        {ePointerEvent::END_DRAG, &UiButtonNotifyBase::OnEndDrag},
        {ePointerEvent::ENTER, &UiButtonNotifyBase::OnMouseOver},
        {ePointerEvent::EXIT, &UiButtonNotifyBase::OnMouseOff},
    };
    for (auto [kind, step] : steps)
        trigger.Add(kind, [self = Ref<UiButtonNotifyBase>(this), step = step](const PointerData& pointer) {
            if (self) (self->*step)(pointer);
        });
}
