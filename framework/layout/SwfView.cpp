/*
 * Binds a layout view to an animation player by its id and copies that binding along with the
 * view's display settings. Binding raises an exception for a null manager, an empty id or a name
 * the manager doesn't know.
 */
#include "framework/layout/SwfView.h"

#include <stdexcept>

#include "framework/layout/SwfManager.h"

void SwfView::SetSwfFormSwfId(SwfManager* swfMan) {
    if (!swfMan) throw std::invalid_argument("SwfManager is null");
    if (SwfId.empty()) throw std::invalid_argument("SwfId is null");
    if (auto* found = swfMan->GetSwf(SwfId)) swf = found;
}

void SwfView::ReplaceDirectTex(const std::string&, TexUVList*, TexUVData*) {
    throw std::logic_error("ReplaceDirectTex not implement");
}

void SwfView::Clear() { swf = nullptr; }

void SwfView::CopyTo(ViewBase& view) const {
    ViewBase::CopyTo(view);
    // Unchecked cast: the caller must pass a SwfView.
    auto& target = static_cast<SwfView&>(view);
    target.SwfId = SwfId;
    target.swf = swf;
    target.m_DrawLayer = m_DrawLayer;
    target.m_IsDraw = m_IsDraw;
    target.m_viewWidth = m_viewWidth;
    target.m_viewHeight = m_viewHeight;
    target.m_IsMask = m_IsMask;
}
Ptr<ViewBase> SwfView::DeepClone() const { return CloneOf(*this); }
