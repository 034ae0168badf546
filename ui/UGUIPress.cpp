#include "ui/UGUIPress.h"

#include "engine/base/Clock.h"

void UGUIDoubleClick::OnPointer(ePointerEvent kind, const PointerData&) {
    if (kind == ePointerEvent::DOWN) {
        if (mClicks++ == 0) mNextTime = Clock::RealSeconds() + interval;
    } else if (mClicks >= 2) {
        mClicks = 0;
        if (Clock::RealSeconds() < mNextTime) onDoubleClick.Call();
    }
}

void UGUILongPress::SetupNextTime() { mNextTime = Clock::RealSeconds() + interval; }
void UGUILongPress::OnPointer(ePointerEvent kind, const PointerData&) {
    m_Pressed = kind == ePointerEvent::DOWN;
    if (!m_Pressed) return onLongPressUp.Call();
    onLongPressDown.Call();
    if (callEventFirstPress) onLongPress.Call();
    SetupNextTime();
}
void UGUILongPress::Update() {
    if (!m_Pressed || Clock::RealSeconds() <= mNextTime) return;
    onLongPress.Call();
    SetupNextTime();
}
