/*
 * Marks the object as changed when the mask is switched on or off or its graphic is shown or
 * hidden.
 */
#include "engine/canvas/CanvasMask.h"

void CanvasMask::SetShowGraphic(bool show) {
    if (m_ShowGraphic == show) return;
    m_ShowGraphic = show;
    if (Owner()) Owner()->MarkChanged();
}
void CanvasMask::OnEnable() { Owner()->MarkChanged(); }
void CanvasMask::OnDisable() { Owner()->MarkChanged(); }
