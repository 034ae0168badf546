/*
 * Moves a text through its view along one axis, a step each pass, and starts it over when it has
 * run out. Update calls Scroll first and TextView's own pass after it, so that pass already has
 * the new offset. Scroll measures the text anew, then either lets it leave and enter again, or
 * goes through rest, run, rest and return. Offset, wait count and step carry over from pass to
 * pass.
 */
#include "engine/base/Clock.h"
#include "framework/layout/TextView.h"

// Uses the text width that Scroll measured last, in layout pixels: a view of 300 and a text of 100
// give 200 for right and 100 for center.
float ScrollText::GetOffsetX() const {
    float room = Width() - m_TextWidth;
    return m_TextAlignH == EAlignH::right ? room : m_TextAlignH == EAlignH::center ? room / 2 : 0;
}

void ScrollText::Update(const Matrix23& parentMat, const Color& parentCol) {
    if (enabled()) Scroll();
    TextView::Update(parentMat, parentCol);
}

void ScrollText::Scroll() {
    float inv = 1 / SizeRate();  // font units a layout pixel
    m_TextWidth = TextWidth() / inv;
    m_WrapTextWidth = inv * Width();
    m_WrapTextHeight = TextHeight(m_WrapTextWidth);
    if (!IsScroll() || !m_IsAutoScroll) return;

    // The axis that runs: its offset, speed, how far the text reaches and how much of that the view shows.
    float& offset = m_IsXScroll ? m_scrollX : m_scrollY;
    float speed = m_IsXScroll ? m_AutoScrollSpeedX : m_AutoScrollSpeedY;
    bool fits = m_IsXScroll ? Width() >= m_TextWidth : Height() >= m_WrapTextHeight;
    // In font units, as is the part shown: a size rate of 0.5 makes inv 2, so a view 100 pixels
    // wide shows 200.
    float length = m_IsXScroll ? m_TextWidth * inv : m_WrapTextHeight;
    float shown = m_IsXScroll ? m_WrapTextWidth : Height() * inv;
    float start = m_IsXScroll ? GetOffsetX() : 0;
    auto rest = [&](EStartEndWaitStep next) {
        // Cleared on leaving, so that the next rest counts from zero again.
        m_WaitCount += Clock::FrameSeconds();
        if (m_WaitCount > m_WaitTime) m_WaitCount = 0, m_SEWaitStep = next;
    };

    if (m_ScrollType == EScrollType::normal) {
        if (fits) {
            offset = 0;
            m_state = EState::wait;
        } else if (offset -= speed; offset - start < -length) {  // gone: it enters again from the far edge
            offset = shown;
            if (m_mode == EMode::manual) m_state = EState::wait;
        }
        return;
    }
    switch (m_SEWaitStep) {
        case EStartEndWaitStep::start_wait:
            rest(EStartEndWaitStep::scroll);
            break;
        case EStartEndWaitStep::scroll:
            if (fits) {
                offset = 0;
                m_SEWaitStep = EStartEndWaitStep::toStart;
            } else if (offset -= speed; offset - start < -(length - shown)) {
                // The run ends once the last of the text is in view: with length 300, 100 shown
                // and start 0, just below -200.
                m_SEWaitStep = EStartEndWaitStep::end_wait;
            }
            break;
        case EStartEndWaitStep::end_wait:
            rest(EStartEndWaitStep::toStart);
            break;
        case EStartEndWaitStep::toStart:
            offset = 0;
            if (m_mode == EMode::manual) m_state = EState::wait;
            m_SEWaitStep = EStartEndWaitStep::start_wait;
            break;
    }
}

void ScrollText::CopyTo(ViewBase& view) const {
    TextView::CopyTo(view);
    auto& target = static_cast<ScrollText&>(view);
    target.m_IsAutoScroll = m_IsAutoScroll;
    target.m_AutoScrollSpeedX = m_AutoScrollSpeedX;
    target.m_AutoScrollSpeedY = m_AutoScrollSpeedY;
    target.m_IsXScroll = m_IsXScroll;
    target.m_scrollX = m_scrollX;
    target.m_scrollY = m_scrollY;
}
Ptr<ViewBase> ScrollText::DeepClone() const { return CloneOf(*this); }
