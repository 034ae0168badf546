/*
 * Stacks children into a content area, keeps a position over it, and sets two scroll bars and a
 * mask object to match. In a ScrollView the touch calls move the position and leave an inertia
 * that Update wears down; an AutoScrollView moves it in Scroll, by a set speed each pass. Both
 * compose the display matrix before UpdateBars, which reads it to place the mask. Scrolling leaves
 * the children's own places as Stack set them.
 */
#include "framework/layout/ScrollView.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/canvas/CanvasRect.h"
#include "framework/gfx/PostRenderManager.h"

void ScrollBar::SetBarTexture(TexUVList* tex, TexUVData* uvdata) {
    m_BarTex = tex;
    m_BarUVData = uvdata;
}

// A disabled bar skips the whole pass; UpdateBars switches it off when the content fits.
void ScrollBar::Update(const Matrix23& parentMat, const Color& parentCol) {
    if (enabled()) ImageView::Update(parentMat, parentCol);
}

void ScrollBar::Clear() {
    ImageView::Clear();
    SetBarTexture(nullptr, nullptr);  // the atlas itself may be shared
}

void ScrollBar::CopyTo(ViewBase& view) const {
    ImageView::CopyTo(view);
    auto& target = static_cast<ScrollBar&>(view);
    target.m_IsHorizon = m_IsHorizon;
    target.m_BarImageName = m_BarImageName;
    // The copy points at the same atlas and slice; no picture is duplicated.
    target.SetBarTexture(m_BarTex, m_BarUVData);
    target.m_ValueMin = m_ValueMin;
    target.m_ValueMax = m_ValueMax;
    target.m_ContentSize = m_ContentSize;
    target.m_Value = m_Value;
}
Ptr<ViewBase> ScrollBar::DeepClone() const { return CloneOf(*this); }

ScrollView::ScrollView() : m_ScrollBarV(New<ScrollBar>()), m_ScrollBarH(New<ScrollBar>()) {}

void ScrollView::AddView(Ptr<ViewBase> child) {
    // Taken before the move, since child no longer holds the view when the mask call needs it.
    ViewBase* view = child;
    AbsoluteLayout::AddView(std::move(child));
    SetViewMask(this, view);
}
void ScrollView::InsertView(int32_t index, Ptr<ViewBase> child) {
    ViewBase* view = child;
    AbsoluteLayout::InsertView(index, std::move(child));
    SetViewMask(this, view);
}

// Direction 1 stacks below and 2 to the right. The layout call is virtual, so an AutoScrollView
// places the children by its own rule.
void ScrollView::AddStacked(Ptr<ViewBase> child, int32_t direction) {
    if (!child) return;
    child->m_in_scroll_view = direction;
    ScrollView::AddView(std::move(child));
    CalcContentMemberPosition();
}

void ScrollView::RemoveViewFromContents(ViewBase* child) {
    RemoveView(child);
    CalcContentMemberPosition();
}

// Places are centres, hence the half sizes. From {0, 0}, children of 100x40 and 80x30 stacked with
// direction 1 get their centres at (50, 20) and (40, 55), and the content becomes 100x70. A child
// with direction 0 sits at the top left corner and adds nothing to the content.
void ScrollView::Stack(Vec2 start, bool* isXScroll) {
    Vec2 size = start;
    for (auto& child : m_List) {
        float width = child->Width(), height = child->Height();
        child->SetMoveX(width / 2 + (child->m_in_scroll_view == 2 ? size.x : 0));
        child->SetMoveY(height / 2 + (child->m_in_scroll_view == 1 ? size.y : 0));
        if (child->m_in_scroll_view == 1) size = {std::max(size.x, width), size.y + height};
        if (child->m_in_scroll_view == 2) size = {size.x + width, std::max(size.y, height)};
        // The last stacked child decides the axis; those with direction 0 have no say.
        if (isXScroll && child->m_in_scroll_view != 0) *isXScroll = child->m_in_scroll_view == 2;
    }
    m_ContentSize.width = size.x;
    m_ContentSize.height = size.y;
}
void ScrollView::CalcContentMemberPosition() { Stack({0, 0}, nullptr); }

void ScrollView::SetTouchData(float x, float y) {
    m_OldTouchX = m_BaseTouchX = x;
    m_OldTouchY = m_BaseTouchY = y;
    ResetOldTouchXY(x, y);
}

// Moves that stay within m_MoveAsobi of the first touch on both axes do nothing, so a tap does not
// scroll. The old touch stays put meanwhile: with a slack of 5, going from 100 to 104 does
// nothing, and on to 107 then moves the position by the full -7.
void ScrollView::SetTouchMoveData(float x, float y) {
    if (std::abs(m_BaseTouchX - x) <= m_MoveAsobi && std::abs(m_BaseTouchY - y) <= m_MoveAsobi) return;
    m_ScrollPos += Vec2{m_OldTouchX - x, m_OldTouchY - y};
    ClampPosition();
    m_OldTouchX = x;
    m_OldTouchY = y;
    PushOldTouchXY(x, y);
}

// Averages over the stored moves. Touched at 100 and moved through 90, 80, 70 and 60, the oldest
// entry is still 100; let go at 50, that makes (100 - 50) / 5 = 10 a pass.
void ScrollView::SetTouchEndData(float x, float y) {
    m_inertiaH = (m_OldTouchXList.back() - x) / OldTouchSaveNum;
    m_inertiaV = (m_OldTouchYList.back() - y) / OldTouchSaveNum;
}

void ScrollView::ResetOldTouchXY(float x, float y) {
    m_OldTouchXList.fill(x);
    m_OldTouchYList.fill(y);
}

// Over reverse iterators this shifts each entry one place back and brings the oldest to the front,
// where the new value overwrites it.
void ScrollView::PushOldTouchXY(float x, float y) {
    std::rotate(m_OldTouchXList.rbegin(), m_OldTouchXList.rbegin() + 1, m_OldTouchXList.rend());
    std::rotate(m_OldTouchYList.rbegin(), m_OldTouchYList.rbegin() + 1, m_OldTouchYList.rend());
    m_OldTouchXList[0] = x;
    m_OldTouchYList[0] = y;
}

// Content of 500 in a view of 200 allows 0 to 300. The inner max keeps the upper bound from
// falling below the lower one, which std::clamp does not allow; content that fits stays at 0.
void ScrollView::ClampPosition() {
    m_ScrollPos.x = std::clamp(m_ScrollPos.x, 0.0f, std::max(m_ContentSize.width - Width(), 0.0f));
    m_ScrollPos.y = std::clamp(m_ScrollPos.y, 0.0f, std::max(m_ContentSize.height - Height(), 0.0f));
}

// Goes in before the last three characters: "bar_01" becomes "bar_w_01". Shorter names come back
// unchanged.
std::string ScrollView::GetScrollBarHName(const std::string& name) {
    return name.size() < 3 ? name : std::string(name).insert(name.size() - 3, "_w");
}
// Replaces the last three characters: "bar_01" becomes "bar_kazari".
std::string ScrollView::GetScrollBarAccessoryName(const std::string& name) {
    return name.size() < 3 ? name : name.substr(0, name.size() - 3) + "_kazari";
}

void ScrollView::SettingTexture(TexUVListManager& texManager) {
    Ptr<TexUVList> atlas, atlasH;
    auto &v = *m_ScrollBarV, &h = *m_ScrollBarH;
    // The horizontal picture, and its name when the atlases have it; else the vertical one serves.
    auto horizontal = [&](const std::string& name, TexUVData* slice, std::string& stored) {
        auto* found = texManager.GetTextureData(GetScrollBarHName(name), atlasH);
        if (found)
            stored = GetScrollBarHName(name);
        else
            atlasH = atlas;
        // When the vertical slice stands in, atlasH was set to its atlas as well, as a slice only
        // makes sense with the atlas it was cut from.
        return found ? found : slice;
    };
    if (auto* thumb = texManager.GetTextureData(v.m_BarImageName, atlas)) {
        v.SetBarTexture(atlas, thumb);
        auto* thumbH = horizontal(v.m_BarImageName, thumb, h.m_BarImageName);
        h.SetBarTexture(atlasH, thumbH);
        // The track is looked up only once the thumb is found.
        if (auto* track = texManager.GetTextureData(v.m_ImageName, atlas)) {
            v.SetTexture(atlas, track);
            // Slice sizes are fractions of the atlas: 0.125 of a width of 256 makes the bar 32
            // wide. Its length comes from UpdateBars.
            v.SetWidth(track->width * static_cast<float>(atlas->m_width));
            auto* trackH = horizontal(v.m_ImageName, track, h.m_ImageName);
            h.SetTexture(atlasH, trackH);
            h.SetHeight(track->height * static_cast<float>(atlas->m_height));
        }
    }
    AbsoluteLayout::SettingTexture(texManager);
}

// The bars are members and not in the list of children, so the layer has to be handed to them
// here; SetViewMaskEx does the same for the mask flag.
void ScrollView::SetDrawLayer(int32_t layer) {
    AbsoluteLayout::SetDrawLayer(layer);
    m_ScrollBarV->m_DrawLayer = m_ScrollBarH->m_DrawLayer = layer;
}

void ScrollView::SetViewMaskEx(ViewBase* maskView, ViewBase* view) {
    AbsoluteLayout::SetViewMaskEx(maskView, view);
    m_ScrollBarV->m_IsMask = m_ScrollBarH->m_IsMask = true;
}

void ScrollView::ComposeMatrix(const Matrix23& parentMat) {
    Matrix23 own;
    own.TransRotScale(X(), Y(), Rot(), {ScaleX(), ScaleY()});
    m_DispMtx = parentMat * own;
}

// The bars are updated with the parent's matrix, not the view's own, which is why X() and Y() go
// into their places. They are set again on every pass, so whatever else changes their size along
// the view, place or range is overwritten.
void ScrollView::UpdateBars(Vec2 range, bool show, const Matrix23& parentMat, const Color& parentCol) {
    auto &v = *m_ScrollBarV, &h = *m_ScrollBarH;
    v.m_IsHorizon = false;
    v.SetHeight(Height());
    v.SetX(X() + Width() - v.Width());
    v.SetY(Y());
    // For a bar this is the length of the view, while m_ValueMax holds the range it moves over.
    v.m_ContentSize = Height();
    v.m_ValueMin = 0;
    v.m_ValueMax = range.y;
    v.m_Value = m_ScrollPos.y;
    v.SetEnabled(show && m_ContentSize.height > Height());
    h.m_IsHorizon = true;
    h.SetWidth(Width());
    h.SetX(X());
    h.SetY(Y() + Height() - h.Height());
    h.m_ContentSize = Width();
    h.m_ValueMin = 0;
    h.m_ValueMax = range.x;
    h.m_Value = m_ScrollPos.x;
    h.SetEnabled(show && m_ContentSize.width > Width());
    v.Update(parentMat, parentCol);
    h.Update(parentMat, parentCol);
    if (auto* rect = GetMask() ? GetMask()->GetRect() : nullptr) {
        // The corner comes from the matrix's translation and the size from its diagonal, so
        // ComposeMatrix must have run in this pass.
        Vec2 corner{m_DispMtx._02, m_DispMtx._12};
        Rect area =
            PostRenderManager::MakeScreenRect(corner.x, corner.y, Width() * m_DispMtx._00, Height() * m_DispMtx._11);
        // The anchored position counts y the other way round, hence the sign.
        rect->SetAnchoredPosition({area.x, -area.y});
        rect->SetSize(area.Size());
    }
    // The flag is not cleared here: while it is set, the mask is applied anew on each pass.
    if (m_IsMaskUpdate) SetViewMask(this);
}

void ScrollView::SetActiveGameObject(bool flag) {
    m_Mask.SetActive(flag);
    AbsoluteLayout::SetActiveGameObject(flag);
}
// Does nothing before StartGameObject has made the mask object.
void ScrollView::AddChildGameObject(SceneObject* object) {
    if (object && GetMask()) object->SetParent(GetMask());
}

void ScrollView::Update(const Matrix23& parentMat, const Color& parentCol) {
    if (!enabled()) return;
    for (float* speed : {&m_inertiaH, &m_inertiaV}) {
        *speed *= InertialDecRate;
        if (std::abs(*speed) <= InertialStopVal) *speed = 0;
    }
    // Worn down before it is used: 10 becomes 9.9 in the first pass and reaches the stop value
    // after some 690 passes.
    m_ScrollPos += Vec2{m_inertiaH, m_inertiaV};
    ClampPosition();
    ComposeMatrix(parentMat);
    m_Color = m_transformData.m_Color;
    m_CurrentColor = parentCol * m_Color;
    UpdateBars(m_ContentSize.Size(), true, parentMat, parentCol);
}

void ScrollView::CopyTo(ViewBase& view) const {
    AbsoluteLayout::CopyTo(view);
    auto& target = static_cast<ScrollView&>(view);
    target.m_ScrollPos = m_ScrollPos;
    target.m_ContentSize = m_ContentSize;
    // Copied into the bars that the target made for itself, so the two views never share one.
    // Touch history and inertia stay behind.
    m_ScrollBarV->CopyTo(*target.m_ScrollBarV);
    m_ScrollBarH->CopyTo(*target.m_ScrollBarH);
}
Ptr<ViewBase> ScrollView::DeepClone() const { return CloneOf(*this); }

// With the full area the stacking starts at the view's size, so the content waits beyond the far
// edge and scrolls in. With the content area it starts at zero, in view from the beginning.
void AutoScrollView::CalcContentMemberPosition() {
    Stack(m_ScrollArea == EScrollArea::full ? Vec2{Width(), Height()} : Vec2{}, &m_IsXScroll);
}

void AutoScrollView::Scroll() {
    if (!IsAutoScrollMove() || !m_IsAutoScroll) return;
    float& position = m_IsXScroll ? m_ScrollPos.x : m_ScrollPos.y;
    float speed = m_IsXScroll ? m_AutoScrollSpeedX : m_AutoScrollSpeedY;
    float content = m_IsXScroll ? m_ContentSize.width : m_ContentSize.height;
    float view = m_IsXScroll ? Width() : Height();
    // Inside, the run ends when the content's end meets the view's edge: content 300 and view 200
    // stop at 100. Otherwise it goes on until the content has left the view: a child of 100
    // stacked after a view of 200 makes 300, and is gone at 300.
    bool inside = m_ScrollArea == EScrollArea::content;
    auto rest = [&](EStartEndWaitStep next) {
        m_WaitCount += Clock::FrameSeconds();
        if (m_WaitCount > m_WaitTime) m_WaitCount = 0, m_SEWaitStep = next;
    };

    if (m_ScrollType == EScrollType::normal) {
        position += speed;
        if (position + (inside ? view : 0) <= content) return;
        position = inside && m_mode == EMode::manual ? content - view : 0;
        if (m_mode == EMode::manual) m_state = EState::wait;
        return;
    }
    switch (m_SEWaitStep) {
        case EStartEndWaitStep::start_wait:
            rest(EStartEndWaitStep::scroll);
            break;
        case EStartEndWaitStep::scroll:
            position += speed;
            if (position + (inside ? view : 0) > content) {
                // Takes back the overshoot of the last step, and keeps content smaller than the
                // view at 0.
                if (inside) position = std::max(content - view, 0.0f);
                m_SEWaitStep = EStartEndWaitStep::end_wait;
            }
            break;
        case EStartEndWaitStep::end_wait:
            rest(EStartEndWaitStep::toStart);
            break;
        case EStartEndWaitStep::toStart:
            position = 0;
            if (m_mode == EMode::manual) m_state = EState::wait;
            // The next run, started by hand or not, begins with a rest again.
            m_SEWaitStep = EStartEndWaitStep::start_wait;
            break;
    }
}

// Stands in for ScrollView's pass without calling it, so neither inertia nor the clamp applies
// here. Scroll comes first because the bars take their value from the position.
void AutoScrollView::Update(const Matrix23& parentMat, const Color& parentCol) {
    if (!enabled()) return;
    Scroll();
    ComposeMatrix(parentMat);
    m_Color = m_transformData.m_Color;
    // Only the parent's alpha is taken over; its colour does not tint this view, unlike in
    // ScrollView.
    m_CurrentColor = m_Color.WithAlpha(m_Color.a * parentCol.a);
    UpdateBars(m_ContentSize.Size() + Vec2{Width(), Height()}, m_ScrollBarDraw, parentMat, parentCol);
}

void AutoScrollView::CopyTo(ViewBase& view) const {
    ScrollView::CopyTo(view);
    auto& target = static_cast<AutoScrollView&>(view);
    target.m_mode = m_mode;
    target.m_ScrollType = m_ScrollType;
    target.m_state = m_state;
    target.m_WaitTime = m_WaitTime;
    target.m_IsXScroll = m_IsXScroll;
    target.m_IsAutoScroll = m_IsAutoScroll;
    target.m_AutoScrollSpeedX = m_AutoScrollSpeedX;
    target.m_AutoScrollSpeedY = m_AutoScrollSpeedY;
    target.m_ScrollBarDraw = m_ScrollBarDraw;
}
Ptr<ViewBase> AutoScrollView::DeepClone() const { return CloneOf(*this); }
