#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/render/TextLayout.h"

class CanvasText : public Graphic {
public:
    const std::string& Text() const { return m_Text; }
    virtual void SetText(std::string text);
    // The style's colour is the graphic's.
    const TextStyle& Style() const { return m_Style; }
    void SetStyle(const TextStyle& style);
    const FontFacePtr& Font() const { return m_Style.m_Font; }
    void SetFont(FontFacePtr font) { Change(&TextStyle::m_Font, std::move(font)); }
    int32_t FontSize() const { return m_Style.m_Size; }
    void SetFontSize(int32_t size) { Change(&TextStyle::m_Size, size); }
    void SetBold(bool bold) { Change(&TextStyle::m_Bold, bold); }
    void SetItalic(bool italic) { Change(&TextStyle::m_Italic, italic); }
    void SetRichText(bool rich) { Change(&TextStyle::m_RichText, rich); }
    eTextAnchor Anchor() const { return m_Style.m_Anchor; }
    void SetAnchor(eTextAnchor anchor) { Change(&TextStyle::m_Anchor, anchor); }
    float LineSpacing() const { return m_Style.m_LineSpacing; }
    void SetLineSpacing(float factor) { Change(&TextStyle::m_LineSpacing, factor); }
    void SetWrap(bool wrap) { Change(&TextStyle::m_Wrap, wrap); }
    void SetOverflow(bool overflow) { Change(&TextStyle::m_Overflow, overflow); }
    bool IsBestFit() const { return m_Style.m_BestFit; }
    void SetBestFit(bool fit) { Change(&TextStyle::m_BestFit, fit); }
    void SetBestFit(bool fit, int32_t sizeMin, int32_t sizeMax);

    const TextLayout& Layout();     // brought up to date
    float PreferredWidth() const;   // on one line
    float PreferredHeight() const;  // at the rectangle's width

    void Build(MeshBuilder& mesh) override;

protected:
    void RectChanged() override;
    bool IsStale() const override;

private:
    template <class F, class V>
    void Change(F TextStyle::*field, V value) {
        if (m_Style.*field == value) return;
        m_Style.*field = std::move(value);
        m_LaidOut = false;
        MarkDirty();
    }
    std::string m_Text;
    TextStyle m_Style;
    TextLayout m_Layout;
    Rect m_LaidOutIn;
    uint32_t m_AtlasVersion = 0;
    bool m_LaidOut = false;
};

// Decorations of the text (or picture) beside them, each to be switched on and off; they work in component order.
class TextShadow : public MeshEffect {  // one copy below
public:
    void SetColor(const Color& color) { m_Color = color, Changed(); }
    void SetDistance(Vec2 distance) { m_Distance = distance, Changed(); }
    void Modify(MeshBuilder& mesh) override;

protected:
    void AddCopies(MeshBuilder& mesh, std::initializer_list<Vec2> offsets) const;
    Color m_Color{0, 0, 0, 0.5f};
    Vec2 m_Distance{1, -1};
};
class TextOutline : public TextShadow {  // four copies; counts as a shadow too
public:
    void Modify(MeshBuilder& mesh) override;
};
class TextGradient : public MeshEffect {  // from the first colour at the top to the second at the bottom
public:
    void SetColors(const Color& first, const Color& second) { m_First = first, m_Second = second, Changed(); }
    void Modify(MeshBuilder& mesh) override;

private:
    Color m_First, m_Second;
};
class TextInnerBevel : public MeshEffect {  // a light rim above, a dark one below
public:
    void Modify(MeshBuilder& mesh) override;
};
