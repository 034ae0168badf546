/*
 * Hands objects to the shared utility to hang under, or take from, the container view that its own
 * rect stands for.
 */
#include "framework/layout/LayoutUGUIAddView.h"

#include "framework/layout/LayoutUGUIUtility.h"

void LayoutUGUIAddView::Start() { m_parentLUR = LayoutUGUIUtility::GetParentRuntime(Owner()); }

void LayoutUGUIAddView::AddView(SceneObject* obj) {
    // Searched again on each call until a container turns up; until then AddView passes a null
    // parent view.
    auto* view = m_parentView || !m_parentLUR ? nullptr : m_parentLUR->FindViewBase(Owner()->GetRect());
    if (view && view->AsContainer()) m_parentView = view->AsContainer();
    LayoutUGUIUtility::AddView(Owner(), m_parentView, obj, false);
    if (obj && obj->GetRect()) obj->GetRect()->SetSizeDelta({0, 0});
}

void LayoutUGUIAddView::RemoveView(SceneObject* obj, bool isTransSetParent) {
    LayoutUGUIUtility::RemoveView(Owner(), m_parentView, obj, isTransSetParent);
}
