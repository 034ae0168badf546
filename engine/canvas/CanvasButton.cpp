/*
 * Tracks whether a button is hovered or pressed from pointer events and shows it through the
 * sprite of the image on the same object. Changes of state end in Show, while a click just calls
 * the listeners.
 */
#include "engine/canvas/CanvasButton.h"

void CanvasButton::SetInteractable(bool interactable) {
    if (m_Interactable == interactable) return;
    m_Interactable = interactable;
    // While not interactable, OnPointer ignores EXIT and UP, so a kept flag could stay set.
    m_Down = m_Over = false;
    Show();
}

// Relies on the order of the enum; later kinds go on to handlers further up.
bool CanvasButton::Handles(ePointerEvent kind) const { return kind <= ePointerEvent::CLICK; }

void CanvasButton::OnPointer(ePointerEvent kind, const PointerData&) {
    if (!m_Interactable) return;
    if (kind == ePointerEvent::CLICK) return m_OnClick.Call();
    if (kind == ePointerEvent::ENTER) m_Over = true;
    if (kind == ePointerEvent::EXIT) m_Over = false;
    if (kind == ePointerEvent::DOWN) m_Down = true;
    if (kind == ePointerEvent::UP) m_Down = false;
    Show();
}

void CanvasButton::OnDisable() {
    m_Down = m_Over = false;
    Show();
}

void CanvasButton::Show() {
    auto* image = Get<ImageEx>();
    if (!image) return;
    // Read only while no state sprite is shown, or a pressed sprite would be taken for the normal
    // one.
    if (!m_Swapped) m_Normal = image->Sprite();
    const SpritePtr& sprite = !m_Interactable ? m_Disabled : m_Down ? m_Pressed : m_Over ? m_Highlighted : m_Normal;
    m_Swapped = sprite && sprite != m_Normal;
    image->SetSprite(m_Swapped ? sprite : m_Normal);
}
