#pragma once
#include <map>

#include "engine/render/ImmediateGui.h"

// Developers' labels, buttons and scroll areas by name, drawn over everything: each for the frame that follows.
class UtilOnGui {
public:
    using Action = std::function<void(const std::string& name)>;
    static void Create();
    static UtilOnGui* Instance() { return m_Instance.get(); }

    // Pixels from the upper left corner.
    void SetLabel(const std::string& name, const Rect& rect, const std::string& text);
    void SetButton(const std::string& name, const Rect& rect, const std::string& text, Action action);
    void SetScroll(const std::string& name, const Rect& rect1, const Rect& rect2);  // where, and its content
    void SetScrollPos(const std::string& name, Vec2 scrollPos) { m_Scrolled[name] = scrollPos; }
    void SetScrollButton(const std::string& scr_name, const std::string& name, const Rect& rect,
                         const std::string& text, Action action);
    void SetScrollLabel(const std::string& scr_name, const std::string& name, const Rect& rect,
                        const std::string& text, const GuiStyle& style);
    void DispOnGui();

private:
    struct Widget {
        std::string scroll, name, text;  // scroll: of the area in which it lies
        Rect rect, content;              // content: of an area
        Action action;                   // of a button
        GuiStyle style;
        bool area = false;
    };
    void Draw(const Widget& widget);
    static std::unique_ptr<UtilOnGui> m_Instance;
    std::vector<Widget> m_Widgets;
    std::map<std::string, Vec2> m_Scrolled;
};
