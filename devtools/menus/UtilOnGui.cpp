#include "devtools/menus/UtilOnGui.h"

std::unique_ptr<UtilOnGui> UtilOnGui::m_Instance;

void UtilOnGui::Create() {
    if (!m_Instance) m_Instance = std::make_unique<UtilOnGui>();
}

void UtilOnGui::SetLabel(const std::string& name, const Rect& rect, const std::string& text) {
    m_Widgets.push_back({.name = name, .text = text, .rect = rect});
}
void UtilOnGui::SetButton(const std::string& name, const Rect& rect, const std::string& text, Action action) {
    m_Widgets.push_back({.name = name, .text = text, .rect = rect, .action = std::move(action)});
}
void UtilOnGui::SetScroll(const std::string& name, const Rect& rect1, const Rect& rect2) {
    m_Widgets.push_back({.name = name, .rect = rect1, .content = rect2, .area = true});
}
void UtilOnGui::SetScrollButton(const std::string& scr_name, const std::string& name, const Rect& rect,
                                const std::string& text, Action action) {
    m_Widgets.push_back({.scroll = scr_name, .name = name, .text = text, .rect = rect, .action = std::move(action)});
}
void UtilOnGui::SetScrollLabel(const std::string& scr_name, const std::string& name, const Rect& rect,
                               const std::string& text, const GuiStyle& style) {
    m_Widgets.push_back({.scroll = scr_name, .name = name, .text = text, .rect = rect, .style = style});
}

void UtilOnGui::Draw(const Widget& widget) {
    if (!widget.action) return ImmediateGui::Label(widget.rect, widget.text, widget.style);
    if (ImmediateGui::Button(widget.rect, widget.text, widget.style)) widget.action(widget.name);
}

void UtilOnGui::DispOnGui() {
    const auto widgets = std::exchange(m_Widgets, {});
    for (const Widget& widget : widgets) {
        if (!widget.area) {
            if (widget.scroll.empty()) Draw(widget);
            continue;
        }
        Vec2& position = m_Scrolled[widget.name];
        ImmediateGui::Box(widget.rect, "", {.backColor = {0, 0, 0, 0.45f}});
        position = ImmediateGui::BeginScrollView(widget.rect, position, widget.content);
        for (const Widget& inside : widgets)
            if (inside.scroll == widget.name) Draw(inside);
        ImmediateGui::EndScrollView();
    }
}
