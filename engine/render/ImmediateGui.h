#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"
#include "engine/render/TextLayout.h"
#include "engine/render/Texture.h"

struct GuiContent {
    std::string text;
    TexturePtr image;
    GuiContent() = default;
    GuiContent(const char* aText) : text(aText) {}
    GuiContent(std::string aText) : text(std::move(aText)) {}
    GuiContent(TexturePtr anImage) : image(std::move(anImage)) {}
};

struct GuiStyle {
    float fontScale = 1;  // of the text height
    Color textColor, backColor{0.16f, 0.29f, 0.48f, 1};
    std::optional<eTextAnchor> anchor;  // none: as the control has it
    bool wrap = false;                  // breaks lines at the width
};

// Places for controls that lie in rows below each other.
class GuiRows {
public:
    explicit GuiRows(Vec2 corner, float gap = 4) : m_Left(corner.x), m_Gap(gap), m_Next(corner) {}
    // Beside the last one of the row.
    Rect Next(float width, float height) {
        Rect rect{m_Next.x, m_Next.y, width, height};
        m_Next.x += width + m_Gap;
        m_Height = std::max(m_Height, height);
        return rect;
    }
    void NextRow() { m_Next = {m_Left, m_Next.y + std::exchange(m_Height, 0.0f) + m_Gap}; }
    // A row of its own.
    Rect Row(float width, float height) {
        if (m_Height > 0) NextRow();
        const Rect rect = Next(width, height);
        NextRow();
        return rect;
    }
    void Space(float height) { m_Next.y += height; }

private:
    float m_Left, m_Gap, m_Height = 0;
    Vec2 m_Next;
};

// Controls for developer screens, said anew in every frame (best from a LateUpdate) and drawn over everything else.
// Rectangles are pixels from the screen's upper left corner, or from the group's around them. Without the developer
// tools nothing is shown and every value comes back as it was given.
class ImmediateGui {
public:
    using Style = const GuiStyle&;
    static bool Button(const Rect& rect, const GuiContent& content, Style style = {});        // clicked
    static bool RepeatButton(const Rect& rect, const GuiContent& content, Style style = {});  // held
    static void Label(const Rect& rect, const GuiContent& content, Style style = {});
    static void Box(const Rect& rect, const GuiContent& content, Style style = {});
    static std::string TextField(const Rect& rect, std::string text, int32_t maxLength = 0,
                                 Style style = {});  // 0: any
    static bool Toggle(const Rect& rect, bool value, const GuiContent& content, Style style = {});
    static float HorizontalSlider(const Rect& rect, float value, float left, float right);

    static void BeginGroup(const Rect& rect, const GuiContent& content = {}, Style style = {});
    static void EndGroup();
    // Answers the position that the player has scrolled to.
    static Vec2 BeginScrollView(const Rect& rect, Vec2 position, const Rect& view, bool alwaysHorizontal = false,
                                bool alwaysVertical = false);
    static void EndScrollView();

#ifdef DEVTOOLS
    // Several lines; the text is longer than the area: it scrolls.
    static std::string TextArea(const Rect& rect, std::string text, int32_t maxLength = 0, Style style = {});
    // One of the captions, so many a row; answers the chosen one's place.
    static int32_t SelectionGrid(const Rect& rect, int32_t selected, const std::vector<std::string>& captions,
                                 int32_t columns, Style style = {});
    // A group with a title by which it can be moved: keep the rectangle that it answers. End it with EndGroup.
    static Rect BeginWindow(const Rect& rect, const std::string& title, Style style = {});

    // Names the control that follows.
    static void SetNextName(const std::string& name);
    static std::string FocusedName();  // of the text field that has the focus; empty: none, or one without a name
    static bool IsTyping();            // a text field has the focus

    // For play scripts: where the last frame showed the control with that caption ("12:*" begins like that), or
    // the text field "#2" of several.
    struct Shown {
        Vec2 place, visible;  // its middle, and the nearest point at which it could be seen; pixels from the lower left
    };
    static std::optional<Shown> Find(const std::string& caption);
#endif

    static float TextHeight();  // pixels, of all controls that follow
    static void SetTextHeight(float pixels);

    // In a row of their own, each below the last: a label and the text behind it.
    static std::string TextRow(const std::string& name, std::string text, float width = 200);

    static void SetEnabled(bool enabled);  // of the controls that follow
    static bool IsEnabled();
    static float ScrollBarWidth();
    static float ScrollBarThumbWidth();
    static void SetScrollBarWidth(float width, float thumbWidth);
};
