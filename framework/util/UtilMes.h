#pragma once
#include "engine/base/Base.h"
#include "engine/base/TextArg.h"

class UtilMes {
public:
    static constexpr int32_t RICH_TAG_MAX = 10;
    static std::string SetTextSubstitution(std::string_view text1, const TextArgs& args) {
        return FillText(text1, args);
    }

    // The next pair of markup tags at or after a byte. kind -1: there is none, and all places are -1.
    struct TagPair {
        int32_t kind = -1;                                       // 0 color, 1 b, 2 i, 3 size
        int32_t start1 = -1, start2 = -1, end1 = -1, end2 = -1;  // "<" and ">" of the opening and of the closing tag
    };
    static TagPair ContTextTagCheck(std::string_view text, int32_t chk_pos1);
    // The first characters (16-bit units) of a text. `tag`: markup does not count and stays well formed.
    static std::string GetTextSpeNumChara(std::string_view text1, int32_t pos_ed, bool tag);
};
