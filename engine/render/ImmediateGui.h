#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"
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
    float fontScale = 1;
    Color textColor, backColor{0.16f, 0.29f, 0.48f, 1};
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

    // In a row of their own, each below the last: a label and the text behind it.
    static std::string TextRow(const std::string& name, std::string text, float width = 200);

    static void SetEnabled(bool enabled);  // of the controls that follow
    static bool IsEnabled();
    static float ScrollBarWidth();
    static float ScrollBarThumbWidth();
    static void SetScrollBarWidth(float width, float thumbWidth);
};
