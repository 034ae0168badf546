#pragma once
#include "engine/canvas/CanvasText.h"
#include "engine/render/ImmediateGui.h"

// The immediate controls with rectangles of the base screen (1334 x 750), scaled to the device.
class ScaleGUI {
public:
    static Rect CreateRateRect(float xRate, float yRate, float wRate, float hRate);  // fractions of the base screen
    static Rect CreateRect(const Rect& srcRect);                                     // in device pixels

#define SCALED(Name)                                               \
    template <class... A>                                          \
    static auto Name(const Rect& rect, const A&... arguments) {    \
        return ImmediateGui::Name(CreateRect(rect), arguments...); \
    }
    SCALED(Button)
    SCALED(RepeatButton)
    SCALED(Label)
    SCALED(TextField)
    SCALED(Box)
    SCALED(BeginGroup)
    SCALED(Toggle)
    SCALED(HorizontalSlider)
#undef SCALED
    static Vec2 BeginScrollView(const Rect& rect, Vec2 position, const Rect& view, bool alwaysShowHorizontal = false,
                                bool alwaysShowVertical = false) {
        return ImmediateGui::BeginScrollView(CreateRect(rect), position, CreateRect(view), alwaysShowHorizontal,
                                             alwaysShowVertical);
    }
    static void EndScrollView() { ImmediateGui::EndScrollView(); }
    static void EndGroup() { ImmediateGui::EndGroup(); }
};

class GUIUtil {
public:
    static Rect PercentageRect(float x, float y, float w, float h);  // of the screen, in device pixels
    // False, and the value stays, when the text is no number.
    static bool FloatText(const std::string& str, float& value);
    static bool IntText(const std::string& str, int32_t& value);
    // In a row of their own; `opt` is the width of each half.
    static float FloatField(const std::string& name, float floatValue, float opt = 200);
    static int32_t IntField(const std::string& name, int32_t intValue, float opt = 200);
};

// Groups of controls that are switched off together; a group within such a group is off too.
class WyxImGUI {
public:
    static constexpr int32_t NEST_CHECK_COUNT = 32;
    static inline bool disabled = false;
    static inline int32_t enabledCount = 0, disabledCount = 0;
    static inline float storedScrollBarWidth = 0, storedScrollBarThumbWidth = 0;

    static void BeginDisabledGroup(bool off);
    static void EndDisabledGroup();
    static void ClearDisabledGroup() { disabled = false, enabledCount = disabledCount = 0; }
    static Vec2 BeginScrollView(const Rect& posRect, Vec2 pos, const Rect& viewRect, float barWidth, float thumbWidth);
    static void EndScrollView();
};

// Sizes and places a text independently of the screen's resolution.
class GUITextBehaviour : public Component {
public:
    float fontSize = 0;  // 0 or less: not scaled
    float fontImportSize = 32;
    void SetText(const std::string& text);
    void SetDisplay(bool display);
    void SetColor(const Color& color);
    void SetScreenPosition(Vec3 screenPosition);
    void Update() override;
};
