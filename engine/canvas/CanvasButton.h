#pragma once
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/PointerEvents.h"

// A plain button: click listeners, and a sprite for each of its states on the image beside it (none = stays).
class CanvasButton : public Component, public PointerHandler {
public:
    Listeners<> m_OnClick;
    SpritePtr m_Highlighted, m_Pressed, m_Disabled;

    bool IsInteractable() const { return m_Interactable; }
    void SetInteractable(bool interactable);

    bool Handles(ePointerEvent kind) const override;
    void OnPointer(ePointerEvent kind, const PointerData& pointer) override;

protected:
    void OnDisable() override;

private:
    void Show();
    SpritePtr m_Normal;
    bool m_Interactable = true, m_Over = false, m_Down = false, m_Swapped = false;
};
