/*
 * Supports debug screens with rectangle scaling, number fields, nested disabled groups, scroll
 * views with their own bar widths, and a resolution-independent text. The rectangle and number
 * helpers keep no state. The groups and scroll views do, in static members, so each Begin needs
 * its End in the same order. The text component passes its setters on to a CanvasText on its
 * object and rescales itself in Update.
 */
#include "framework/sys/DebugGui.h"

#include "engine/base/Number.h"
#include "engine/device/Device.h"
#include "framework/sys/SystemManager.h"

// The result is still in base screen units: a y rate of 0.5 gives 375 of 750. CreateRect turns it
// into device pixels.
Rect ScaleGUI::CreateRateRect(float xRate, float yRate, float wRate, float hRate) {
    Vec2 base = SystemManager::BaseScreenSize;
    return {base.x * xRate, base.y * yRate, base.x * wRate, base.y * hRate};
}
Rect ScaleGUI::CreateRect(const Rect& srcRect) {
    Vec2 scale = SystemManager::AdjustScale;
    return {srcRect.x * scale.x, srcRect.y * scale.y, srcRect.width * scale.x, srcRect.height * scale.y};
}

Rect GUIUtil::PercentageRect(float x, float y, float w, float h) {
    // The cast comes before the division to keep the fraction: a width of 1334 gives 13.34 a
    // percent, so 50 percent is 667.
    auto width = static_cast<float>(Screen::Width()) / 100, height = static_cast<float>(Screen::Height()) / 100;
    return {x * width, y * height, w * width, h * height};
}
bool GUIUtil::FloatText(const std::string& str, float& value) {
    auto parsed = ParseFloat(str);
    if (parsed) value = *parsed;
    return parsed.has_value();
}
bool GUIUtil::IntText(const std::string& str, int32_t& value) {
    auto parsed = ParseInt(str);
    if (parsed) value = *parsed;
    return parsed.has_value();
}
float GUIUtil::FloatField(const std::string& name, float floatValue, float opt) {
    // The parsed number is written into the by-value parameter; text that is no number leaves it
    // alone, and the caller gets back what it passed.
    FloatText(ImmediateGui::TextRow(name, ToText(floatValue), opt), floatValue);
    return floatValue;
}
int32_t GUIUtil::IntField(const std::string& name, int32_t intValue, float opt) {
    IntText(ImmediateGui::TextRow(name, ToText(intValue), opt), intValue);
    return intValue;
}

void WyxImGUI::BeginDisabledGroup(bool off) {
    // The test is for more than 32, so a count can reach 33 and the next call is refused without
    // being counted.
    if (disabledCount > NEST_CHECK_COUNT || enabledCount > NEST_CHECK_COUNT)
        return LogError(
            "WyxImGUI.BeginDisabledGroup() とWyxImGUI.EndDisabledGroup() "
            "の呼び出し回数が一致していない可能性があります。");
    disabled |= off;
    ImmediateGui::SetEnabled(!disabled);
    // Counted by the state after the change, not by the argument. Begin(false), Begin(true),
    // Begin(false) gives one enabled and two disabled, since the last lies within a disabled
    // group.
    ++(disabled ? disabledCount : enabledCount);
}
void WyxImGUI::EndDisabledGroup() {
    if (disabled) {
        // Controls come back on only when the outermost disabled group ends; groups opened before
        // it are counted in enabledCount and end in the other branches.
        if (--disabledCount > 0) return;
        disabled = false;
        ImmediateGui::SetEnabled(true);
    } else if (enabledCount < 1) {
        LogWarning("WyxImGUI.BeginDisabledGroup() とWyxImGUI.EndDisabledGroup() の呼び出し回数が一致しません。");
    } else {
        --enabledCount;
    }
}

Vec2 WyxImGUI::BeginScrollView(const Rect& posRect, Vec2 pos, const Rect& viewRect, float barWidth, float thumbWidth) {
    // There is one place for the old widths, so these views must not be nested: an inner one would
    // overwrite what the outer has to restore.
    storedScrollBarWidth = ImmediateGui::ScrollBarWidth();
    storedScrollBarThumbWidth = ImmediateGui::ScrollBarThumbWidth();
    ImmediateGui::SetScrollBarWidth(barWidth, thumbWidth);
    return ImmediateGui::BeginScrollView(posRect, pos, viewRect);
}
void WyxImGUI::EndScrollView() {
    ImmediateGui::EndScrollView();
    ImmediateGui::SetScrollBarWidth(storedScrollBarWidth, storedScrollBarThumbWidth);
}

void GUITextBehaviour::SetText(const std::string& text) {
    // Without a CanvasText on the object the setters do nothing.
    if (auto* canvasText = Get<CanvasText>()) canvasText->SetText(text);
}
void GUITextBehaviour::SetDisplay(bool display) {
    if (auto* canvasText = Get<CanvasText>()) canvasText->SetEnabled(display);
}
void GUITextBehaviour::SetColor(const Color& color) {
    if (auto* canvasText = Get<CanvasText>()) canvasText->SetColor(color);
}
void GUITextBehaviour::SetScreenPosition(Vec3 screenPosition) {
    Vec2 size = SystemManager::ScreenSize;
    // Pixels become fractions of the screen, so half the width gives 0.5; z is passed on as it is.
    Owner()->SetPosition({screenPosition.x / size.x, screenPosition.y / size.y, screenPosition.z});
}
void GUITextBehaviour::Update() {
    if (fontSize <= 0) return Owner()->SetLocalScale(1);
    // Size 16 with an import size of 32 and an x scale of 2 gives 0.5 * 2 = 1. The import size
    // must not be 0.
    float scale = fontSize / fontImportSize * SystemManager::AdjustScale.x;
    Owner()->SetLocalScale({scale, scale * SystemManager::ScreenAspect, 1});
}
