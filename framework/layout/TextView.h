#pragma once
#include "engine/render/TextLayout.h"
#include "framework/layout/ViewBase.h"
#include "framework/layout/ViewGameObject.h"

class FontInfo;

class TextView : public ViewBase {
public:
    ENUM(FadeType, none, fadeIn, fadeOut);
    static const eTextAnchor AnchorTbl[4][4];  // [vertical][horizontal alignment]
    static constexpr float FADE_DEF_TIME = 0.5f;
    static constexpr Color FADE_DEF_COLOR{0, 0, 0, 0};

    TextStyle m_Style;
    std::function<std::string(const std::string&)> getTextFromIdDelegate;  // stored only
    int32_t m_TextSize = 0;
    int32_t m_TextAlignH = 0, m_TextAlignV = 0;
    std::string m_TextId, m_Text;
    FadeType m_FadeType = FadeType::none;
    float m_FadeTime = FADE_DEF_TIME, m_FadeCount = 0;
    Color m_FadeCol = FADE_DEF_COLOR;
    bool m_WordWrap = true, m_IsMask = false;
    int32_t m_fontSize = 0;
    float m_LineSpace = 1;

    const TextStyle& guiStyle() const { return m_Style; }
    PROPERTY(int32_t, TextSize, m_TextSize)
    PROPERTY(int32_t, TextAlignH, m_TextAlignH)
    PROPERTY(int32_t, TextAlignV, m_TextAlignV)
    PROPERTY(bool, WordWrap, m_WordWrap)
    PROPERTY(bool, IsMask, m_IsMask)
    PROPERTY(int32_t, FontSize, m_fontSize)
    PROPERTY(float, LineSpace, m_LineSpace)
    const std::string& TextId() const { return m_TextId; }
    void SetTextId(const std::string& id);  // also looks the text up
    virtual const std::string& Text() const { return m_Text; }
    virtual void SetText(const std::string& text) { m_Text = text; }

    void InitFont(const FontInfo& fontInfo);
    void FadeIn(float time = FADE_DEF_TIME, const Color& colour = FADE_DEF_COLOR);
    void FadeOut(float time = FADE_DEF_TIME, const Color& colour = FADE_DEF_COLOR);
    void FadeParamCopy(FadeType type, float time, float count, const Color& colour);
    void SettingGUI(float fontScale, float fontScaleInv);  // prepares the style and advances the fade
    float GetTextHeight() const;
    void CopyTo(ViewBase& view) const override;
    Ptr<ViewBase> DeepClone() const override;
    void StartGameObject() override { m_GameObject.Start("Layout/BasicText01"); }
    void RemoveGameObject() override { m_GameObject.Remove(); }
    void SetActiveGameObject(bool flag) override { m_GameObject.SetActive(flag); }
    SceneObject* GetTextGameObject() const { return m_GameObject.Get(); }
    void SetMaskFromView(ViewBase*) {}
    void SetMaskRect(const Rect&) {}

protected:
    ViewGameObject m_GameObject;
    float TextWidth() const;                  // on one line, at the font's own size
    float TextHeight(float wrapWidth) const;  // the same, wrapped
    float SizeRate() const;                   // displayed size / the font's own, 1 when either is missing
};

class EditTextView : public TextView {
public:
    int32_t m_TextLength = 1024, m_LineMax = 10;
    bool m_Editable = true, mReceivable = true;

    PROPERTY(int32_t, TextLength, m_TextLength)
    PROPERTY(int32_t, LineMax, m_LineMax)
    PROPERTY(bool, Editable, m_Editable)
    PROPERTY(bool, Receivable, mReceivable)
    void CopyTo(ViewBase& view) const override;
    Ptr<ViewBase> DeepClone() const override;
};

// The modes that a scrolling text and a scrolling area share.
struct AutoScrollTypes {
    ENUM(EMode, auto_, manual);
    ENUM(EScrollType, normal, start_end_stop);
    ENUM(EState, wait, scroll);
    ENUM(EStartEndWaitStep, start_wait, scroll, end_wait, toStart);
};

// A text that does not fit runs past by itself.
class ScrollText : public TextView, public AutoScrollTypes {
public:
    EMode m_mode = EMode::auto_;
    EScrollType m_ScrollType = EScrollType::normal;
    EState m_state = EState::wait;
    float m_WaitTime = 2.5f, m_WaitCount = 0;
    EStartEndWaitStep m_SEWaitStep = EStartEndWaitStep::start_wait;
    bool m_IsAutoScroll = true;
    float m_AutoScrollSpeedX = 1, m_AutoScrollSpeedY = 0.25f;  // an update pass
    bool m_IsXScroll = true;
    float m_scrollX = 0, m_scrollY = 0;
    float m_TextWidth = 0, m_WrapTextWidth = 0, m_WrapTextHeight = 0;

    ScrollText() { m_WordWrap = false; }
    PROPERTY(EMode, Mode, m_mode)
    PROPERTY(EScrollType, ScrollType, m_ScrollType)
    PROPERTY(EState, State, m_state)
    PROPERTY(float, WaitTime, m_WaitTime)
    PROPERTY(bool, IsAutoScroll, m_IsAutoScroll)
    PROPERTY(float, AutoScrollSpeedX, m_AutoScrollSpeedX)
    PROPERTY(float, AutoScrollSpeedY, m_AutoScrollSpeedY)
    PROPERTY(bool, IsXScroll, m_IsXScroll)
    float scrollX() const { return m_scrollX; }
    float scrollY() const { return m_scrollY; }
    void StartScroll() { m_state = EState::scroll; }
    bool IsScroll() const { return m_mode == EMode::auto_ || m_state == EState::scroll; }
    float GetOffsetX() const;
    void Update(const Matrix23& parentMat, const Color& parentCol) override;
    void CopyTo(ViewBase& view) const override;
    Ptr<ViewBase> DeepClone() const override;

private:
    void Scroll();
};
