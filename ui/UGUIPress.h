#pragma once
#include "engine/canvas/PointerEvents.h"
#include "engine/scene/Component.h"

// Two presses within the interval. Both count unscaled real time.
class UGUIDoubleClick : public Component, public PointerHandler {
public:
    float interval = 0.5f;
    Listeners<> onDoubleClick;

    bool Handles(ePointerEvent kind) const override { return kind == ePointerEvent::DOWN || kind == ePointerEvent::UP; }
    void OnPointer(ePointerEvent kind, const PointerData& pointer) override;

private:
    int32_t mClicks = 0;
    double mNextTime = 0;
};

// A press that is held: again after each interval.
class UGUILongPress : public Component, public PointerHandler {
public:
    float interval = 0.2f;
    bool callEventFirstPress = false;
    Listeners<> onLongPressDown, onLongPress, onLongPressUp;
    PROPERTY(bool, pressed, m_Pressed)

    void SetupNextTime();
    bool Handles(ePointerEvent kind) const override { return kind == ePointerEvent::DOWN || kind == ePointerEvent::UP; }
    void OnPointer(ePointerEvent kind, const PointerData& pointer) override;
    void Update() override;

private:
    bool m_Pressed = false;
    double mNextTime = 0;
};
