#pragma once
#include "net/commands/Quest.h"

// What a drawn card shows while it is scratched. The server has decided all of it: the first box that the player opens
// has the first picture, whichever box it is.
class ScratchCard {
public:
    using Reply = NetQuestDrawQuestScratch::DecodeData;
    using Grades = std::vector<ScratchGradeList>;
    ENUM(BoxIconType, Hit = 1, Continue, Stop);
    static constexpr int32_t LAW_GRADE_INDEX = 4, BLANK_GRADE_INDEX = -1;

    ScratchCard() = default;
    ScratchCard(const Reply& reply, const Grades& grades);

    struct Picture {
        BoxIconType kind = BoxIconType::Continue;
        int32_t image = -1;
    };
    Picture At(size_t opened) const { return opened < m_Pictures.size() ? m_Pictures[opened] : Picture(); }
    size_t Stop() const { return m_Stop; }  // so many boxes the player opens; the others open by themselves

    // Pictures that are there twice promise something.
    bool IsReach(size_t position, size_t opened) const;
    int32_t GetReachNum(size_t opened) const;

    // How the end is shown: a grade's own panel, that of the low grades, or that of a lost card.
    int32_t GradeKey() const { return m_GradeKey; }
    bool IsBlank() const { return m_GradeKey == BLANK_GRADE_INDEX; }
    bool IsHigh() const { return m_GradeKey > 0 && m_GradeKey < LAW_GRADE_INDEX; }
    int32_t WinningImage() const { return m_WinningImage; }  // -1: none

private:
    std::vector<Picture> m_Pictures;
    size_t m_Stop = 0;
    int32_t m_GradeKey = BLANK_GRADE_INDEX, m_WinningImage = -1;
};
