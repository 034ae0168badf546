/*
 * Holds a text with its style, fades its colour over time and measures it. SettingGUI brings the
 * style up to date from the view's fields and moves the fade on by one frame's time, so calling it
 * twice in a frame doubles the fade's speed. Measuring works at the font's own size, and SizeRate
 * converts to the displayed size.
 */
#include "framework/layout/TextView.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "framework/layout/LayoutUtil.h"
#include "framework/sys/FontManager.h"

// Indexed by vertical, then horizontal alignment. The fourth row and column repeat the first.
const eTextAnchor TextView::AnchorTbl[4][4] = {
    {eTextAnchor::UPPER_LEFT, eTextAnchor::UPPER_CENTER, eTextAnchor::UPPER_RIGHT, eTextAnchor::UPPER_LEFT},
    {eTextAnchor::MIDDLE_LEFT, eTextAnchor::MIDDLE_CENTER, eTextAnchor::MIDDLE_RIGHT, eTextAnchor::MIDDLE_LEFT},
    {eTextAnchor::LOWER_LEFT, eTextAnchor::LOWER_CENTER, eTextAnchor::LOWER_RIGHT, eTextAnchor::LOWER_LEFT},
    {eTextAnchor::UPPER_LEFT, eTextAnchor::UPPER_CENTER, eTextAnchor::UPPER_RIGHT, eTextAnchor::UPPER_LEFT}};

// Looks the text up at once, so a later change of the delegate doesn't affect it.
void TextView::SetTextId(const std::string& id) {
    m_TextId = id;
    SetText(LayoutUtil::getTextFromIdDelegate ? LayoutUtil::getTextFromIdDelegate(id) : "???12");
}

void TextView::InitFont(const FontInfo& fontInfo) {
    m_Style.m_Font = fontInfo.font;
    m_Style.m_Size = 0;
    m_fontSize = fontInfo.size;
}

void TextView::FadeIn(float time, const Color& colour) { FadeParamCopy(FadeType::fadeIn, time, time, colour); }
void TextView::FadeOut(float time, const Color& colour) { FadeParamCopy(FadeType::fadeOut, time, 0, colour); }
// The count is the weight of the fade colour: fading in starts at the full time and falls to 0,
// fading out rises from 0.
void TextView::FadeParamCopy(FadeType type, float time, float count, const Color& colour) {
    m_FadeType = type;
    m_FadeTime = time;
    m_FadeCount = count;
    m_FadeCol = colour;
}

void TextView::SettingGUI(float, float) {
    // Other values leave the anchor as it was.
    if (m_TextAlignV >= 0 && m_TextAlignV <= 2 && m_TextAlignH >= 0 && m_TextAlignH <= 2)
        m_Style.m_Anchor = AnchorTbl[m_TextAlignV][m_TextAlignH];
    m_Style.m_Color = m_CurrentColor;
    m_Style.m_Wrap = m_WordWrap;
    if (m_FadeType == FadeType::none) return;
    if (m_FadeType == FadeType::fadeOut) {
        // The type stays fadeOut at the end, which keeps the text in the fade colour.
        m_FadeCount = std::min(m_FadeCount + Clock::FrameSeconds(), m_FadeTime);
    } else if ((m_FadeCount -= Clock::FrameSeconds()) <= 0) {
        m_FadeCount = 0;
        m_FadeType = FadeType::none;
        return;
    }
    // Half a second into a fade of 2 seconds the weight is 0.25 fading out and 0.75 fading in. A
    // fade out of no length shows the fade colour at once.
    m_Style.m_Color = Lerp(m_CurrentColor, m_FadeCol, m_FadeTime > 0 ? m_FadeCount / m_FadeTime : 1);
}

float TextView::SizeRate() const {
    // A text size of 36 with a font size of 24 gives 1.5; an unknown size gives 1.
    return m_TextSize > 0 && m_fontSize > 0 ? static_cast<float>(m_TextSize) / static_cast<float>(m_fontSize) : 1;
}

namespace {
TextStyle Measured(const TextView& view) {
    // Works on a copy, so measuring doesn't alter the view's style.
    TextStyle style = view.m_Style;
    if (view.m_fontSize > 0)
        style.m_Size = view.m_fontSize;
    else if (view.m_TextSize > 0)
        style.m_Size = view.m_TextSize;
    return style;
}
}  // namespace
float TextView::TextWidth() const { return TextLayout::Width(Text(), Measured(*this)); }
float TextView::TextHeight(float wrapWidth) const { return TextLayout::Height(Text(), Measured(*this), wrapWidth); }
// At a rate of 1.5 a width of 300 wraps at 200 font units, and a measured height of 48 becomes 72.
float TextView::GetTextHeight() const { return TextHeight(Width() / SizeRate()) * SizeRate(); }

void TextView::CopyTo(ViewBase& view) const {
    ViewBase::CopyTo(view);
    auto& target = static_cast<TextView&>(view);
    target.m_Style.m_Font = m_Style.m_Font;
    target.m_fontSize = m_fontSize;
    target.m_TextSize = m_TextSize;
    target.m_TextAlignH = m_TextAlignH;
    target.m_TextAlignV = m_TextAlignV;
    target.SetTextId(m_TextId);
    // Must follow SetTextId, which replaces the text with the looked-up one; this keeps a text
    // that was set directly.
    target.SetText(Text());
    // Passes the running count too, so the copy continues the fade from the same point.
    target.FadeParamCopy(m_FadeType, m_FadeTime, m_FadeCount, m_FadeCol);
    target.m_IsMask = m_IsMask;
    target.m_LineSpace = m_LineSpace;
}
Ptr<ViewBase> TextView::DeepClone() const { return CloneOf(*this); }

void EditTextView::CopyTo(ViewBase& view) const {
    TextView::CopyTo(view);
    // The target must really be an EditTextView, as the cast isn't checked.
    auto& target = static_cast<EditTextView&>(view);
    target.m_TextLength = m_TextLength;
    target.m_LineMax = m_LineMax;
}
Ptr<ViewBase> EditTextView::DeepClone() const { return CloneOf(*this); }
