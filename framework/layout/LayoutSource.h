#pragma once
#include "engine/base/Xml.h"
#include "framework/layout/LayoutAnimation.h"

// A layout written by hand, one line a view (docs/layouts.md). It becomes the same XML tree that an XML layout is, and
// a layout animation.
class LayoutSource {
public:
    struct Line {
        int32_t number = 0;
        std::string kind;
        std::vector<std::string> words;  // quoted texts keep their first quote
        std::vector<Line> children;
    };
    // Lines by their indentation; raises FormatError. `file` is for messages.
    static std::vector<Line> ReadLines(std::string_view text, std::string_view file);

    Xml m_Root;
    Ptr<LayoutAnimation> m_Animation = New<LayoutAnimation>();
    std::vector<std::string> m_Lacks;  // names that it leaves out on purpose

    // What all layouts may use: "shape" and "anim" blocks.
    static void ReadCommon(std::string_view text, std::string_view file);
    static void ClearCommon();

    // `name` is the layout's own, like "root_c_win_s"; its root has it as id.
    LayoutSource(std::string_view text, const std::string& name, std::string_view file);
};
