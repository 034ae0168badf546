/*
 * Lays rows or columns into the content of a scroll area and keeps its bars, visible size and
 * wheel step in line with what they add up to. AddViewV and AddViewH place an object at the end of
 * the running m_contentSize and enlarge it, but nothing is resized until EndAddView or
 * SetContentSize calls UpdateContent. Initialize must have found the scroll area and its content
 * before objects are added. Added objects are also handed over together with the scroll view, so
 * that their layouts join its tree.
 */
#include "framework/layout/LayoutUGUIScrollSupport.h"

#include <algorithm>

#include "engine/base/Number.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/EventTrigger.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/layout/ScrollView.h"

void LayoutUGUIScrollSupport::Awake() { Initialize(); }
void LayoutUGUIScrollSupport::Start() { m_parentLUR = LayoutUGUIUtility::GetParentRuntime(Owner()); }

void LayoutUGUIScrollSupport::Initialize() {
    if (!m_scrollRect) m_scrollRect = Get<ScrollArea>();
    if (!m_scrollRect) return;
    if (!m_scrollRange) m_scrollRange = m_scrollRect->m_Content;
    if (m_scrollRange) m_contentLayout = m_scrollRange->Owner()->GetOrAdd<::ContentSize>();
    // The size without bars is kept, because UpdateContent shrinks the owner's rect to make room
    // for them.
    m_range = Owner()->GetRect()->Size();
    if (m_Listening) return;
    m_Listening = true;
    for (AreaBar* bar : {m_scrollRect->m_VerticalBar.Get(), m_scrollRect->m_HorizontalBar.Get()})
        if (bar && !bar->Get<EventTrigger>()) AddWheel(*bar->Owner()->Add<EventTrigger>());
    m_scrollRect->m_OnValueChanged.Add(Bind([this](Vec2 position) { CheckScrollBarsIze(position); }));
}

void LayoutUGUIScrollSupport::AddWheel(EventTrigger& trigger) {
    trigger.Add(ePointerEvent::SCROLL, Bind([this](const PointerData& pointer) { MoveWheelScroll(pointer.m_Scroll); }));
}

void LayoutUGUIScrollSupport::SetContentSize(Vec2 size) {
    m_contentSize = size;
    UpdateContent();
}
void LayoutUGUIScrollSupport::EndAddView() { UpdateContent(); }

void LayoutUGUIScrollSupport::AddView(SceneObject* obj, float offsetX, float offsetY, bool addScrEvent) {
    if (!obj || !m_scrollRange) return;
    // Looked up on demand, since an object may be added before Start has run or the views are
    // bound. While nothing is found, the next call tries again.
    if (!m_scrollView) {
        if (!m_parentLUR) m_parentLUR = LayoutUGUIUtility::GetParentRuntime(Owner());
        if (m_parentLUR) m_scrollView = As<ScrollView>(m_parentLUR->FindViewBase(Owner()->GetRect()));
    }
    LayoutUGUIUtility::AddView(m_scrollRange->Owner(), m_scrollView, obj, false);
    if (auto* rect = obj->GetRect()) {
        // With anchor and pivot at the top left, offsets count right and down from the content's
        // corner: (10, 20) becomes (10, -20).
        rect->SetAnchors({0, 1});
        rect->SetPivot({0, 1});
        rect->SetAnchoredPosition({offsetX, -offsetY});
    }
    if (!addScrEvent) return;
    // A trigger that already handles the wheel is left alone, so adding an object again does not
    // scroll twice per notch.
    for (auto* trigger : obj->GetAllBelow<EventTrigger>())
        if (!trigger->Has(ePointerEvent::SCROLL)) AddWheel(*trigger);
}

void LayoutUGUIScrollSupport::AddViewV(SceneObject* obj, float sizeX, float sizeY) {
    AddView(obj, 0, m_contentSize.y, true);
    m_contentSize = {std::max(m_contentSize.x, sizeX), m_contentSize.y + sizeY};
}
void LayoutUGUIScrollSupport::AddViewH(SceneObject* obj, float sizeX, float sizeY) {
    AddView(obj, m_contentSize.x, 0, true);
    m_contentSize = {m_contentSize.x + sizeX, std::max(m_contentSize.y, sizeY)};
}

void LayoutUGUIScrollSupport::UpdateContent() {
    if (!m_scrollRect || !m_contentLayout) return;
    Vec2 range = m_range, content = m_contentSize;
    m_contentLayout->SetMin(content);
    // Measured against the full size; with the already shrunk one, a shown bar could keep itself
    // shown.
    bool vertical = m_scrollRect->m_Vertical = range.y < content.y;
    bool horizontal = m_scrollRect->m_Horizontal = range.x < content.x;

    auto show = [](AreaBar& bar, bool shown) {
        bar.Owner()->SetActive(shown);
        bar.SetEnabled(shown);
        return bar.Owner()->GetRect();
    };
    float thickness = 0;
    CanvasRect* barV = nullptr;
    if (auto* bar = m_scrollRect->m_VerticalBar.Get()) {
        barV = show(*bar, vertical);
        thickness = barV->Width();
        barV->SetHeight(range.y);
    }
    if (auto* bar = m_scrollRect->m_HorizontalBar.Get()) {
        auto* barH = show(*bar, horizontal);
        thickness = barH->Height();
        barH->SetWidth(range.x);
        // Both bars give up the corner where they meet. With a range of 500x400 and bars 20 thick,
        // one is 480 wide, the other 380 high, and the shown part is 480x380.
        if (barV && vertical && horizontal) {
            thickness = barV->Width();
            barV->SetHeight(range.y - thickness);
            barH->SetSize({range.x - thickness, thickness});
        }
    }
    Vec2 shown{range.x - (vertical ? thickness : 0), range.y - (horizontal ? thickness : 0)};
    Owner()->GetRect()->SetSize(shown);
    // The hidden length limits the wheel step, so a short overlap is crossed in one notch without
    // a long overshoot: 20 hidden give 22.
    float hidden = vertical ? content.y - shown.y : content.x - shown.x;
    m_scrollRect->m_ScrollSensitivity = std::min(hidden, SCROLL_SENSITIVITY) + 2;
}

void LayoutUGUIScrollSupport::MoveWheelScroll(float amount) {
    auto* area = m_scrollRect.Get();
    auto* content = m_scrollRange.Get();
    if (!area || !content) return;
    const float step = -std::clamp(amount, -1.0f, 1.0f) * area->m_ScrollSensitivity;  // touchpads tell parts of a line
    Vec2 now = content->AnchoredPosition(), own = Owner()->GetRect()->Size();
    if (!area->m_Vertical && !area->m_Horizontal) return content->SetAnchoredPosition({0, 0});
    bool vertical = area->m_Vertical;
    Vec2 next = vertical ? Vec2{now.x, now.y + step} : Vec2{now.x - step, now.y};
    // The distance scrolled from the start, positive on both axes, because scrolling on moves the
    // content up or to the left.
    float place = vertical ? next.y : -next.x;
    float end = vertical ? content->Height() + content->AnchorMax().y - own.y
                         : content->Width() + content->AnchorMax().x - own.x;
    bool outside = place < 0 || place > std::max(end, 0.0f);
    bool fits = vertical ? m_range.y >= m_contentSize.y : m_range.x >= m_contentSize.x;
    // Content larger than the area takes the step even past an end; the limits hold back just
    // content that fits.
    if (!fits || !outside) content->SetAnchoredPosition(next);
}

void LayoutUGUIScrollSupport::CheckScrollBarsIze(Vec2 position) {
    auto* area = m_scrollRect.Get();
    if (!area || !m_scrollRange) return;
    bool vertical = area->m_Vertical;
    AreaBar* bar = vertical ? area->m_VerticalBar : area->m_Horizontal ? area->m_HorizontalBar : Ref<AreaBar>();
    // Bars longer than the minimum are left as they are; the rest is for short ones.
    if (!bar || bar->Size() > BAR_MIN_SIZE) return;
    Vec2 own = Owner()->GetRect()->Size(), content = m_scrollRange->Size();
    float length = vertical ? content.y : content.x, shown = vertical ? own.y : own.x;
    float base = std::max(length > 0 ? shown / length : 1, BAR_MIN_SIZE);
    float p = vertical ? position.y : position.x;
    // Past either end the bar shrinks with the overshoot: p = 1.2 takes off 0.73 * 0.2 = 0.146.
    // Within 0 to 1 it keeps the base size.
    bar->SetSize(base - 0.73f * (p < 0 ? -p : p > 1 ? p - 1 : 0));
}

int32_t LayoutUGUIScrollSupport::GetChildCount() const {
    return m_scrollRange ? m_scrollRange->Owner()->ChildCount() : 0;
}

SceneObject* LayoutUGUIScrollSupport::GetChild(int32_t index) const {
    if (index >= 0 && index < GetChildCount()) return m_scrollRange->Owner()->Child(index);
    LogWarning("index over. [ " + ToText(index) + " ]");
    return nullptr;
}

// Leaves m_contentSize and the other children's positions as they were, so closing the gap is up
// to the caller.
void LayoutUGUIScrollSupport::RemoveView(int32_t index, bool isDestroy) {
    if (index < 0 || index >= GetChildCount())
        return LogError("LayoutUGUIScrollSupport.RemoveView error:childIndex invalid.");
    Ref<SceneObject> child = m_scrollRange->Owner()->Child(index);
    LayoutUGUIUtility::RemoveView(m_scrollRange->Owner(), m_scrollView, child, true);
    if (isDestroy && child) child->Destroy();
}

void LayoutUGUIScrollSupport::RemoveAllView(bool isDestroy) {
    // The children move up after each removal, so index 0 is the next one each time.
    for (int32_t count = GetChildCount(); count > 0; --count) RemoveView(0, isDestroy);
    SetContentSize({0, 0});
}

void LayoutUGUIScrollSupport::ResetPosition() {
    if (m_scrollRect) m_scrollRect->SetNormalizedPosition({0, 1});
}
