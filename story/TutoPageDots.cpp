#include "story/TutoPageDots.h"

#include <algorithm>

#include "engine/base/Number.h"
#include "ui/GameUiObject.h"

namespace {
constexpr int32_t ROWS[] = {10, 9};  // how many each row of the layout holds
std::string DotName(int32_t row, int32_t dot) { return "tutorial_page_" + ToText(row) + "_" + ToText(dot); }
}  // namespace

void TutoPageDots::Init(GameUiObject* layout, int32_t pages) {
    m_Layout = layout;
    m_Pages = pages;
    for (int32_t row = 1; row <= 2; ++row)
        for (int32_t dot = 1; dot <= ROWS[row - 1]; ++dot) layout->SetImageDisp(DotName(row, dot), false);
    if (pages < 2) return;
    for (int32_t page = 0; page < std::min(pages, DOT_MAX); ++page) layout->SetImageDisp(Name(page), true);
    Set(0, true);
}

// Past the ninth page the last dot stands for all the others.
std::string TutoPageDots::Name(int32_t page) const {
    int32_t pages = std::min(m_Pages, DOT_MAX);
    bool even = pages % 2 == 0;
    return DotName(even ? 2 : 1, std::min(page, pages - 1) + 5 - pages / 2 + (even ? 1 : 0));
}

void TutoPageDots::Set(int32_t page, bool lit) const {
    if (m_Layout && m_Pages > 1)
        m_Layout->SetTextureSlice(Name(page), lit ? "img_tutorial_page_01" : "img_tutorial_page_00");
}
