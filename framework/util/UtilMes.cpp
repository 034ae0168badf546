/*
 * Shortens a text to a number of 16-bit units without counting its markup, and closes the tags
 * that the cut leaves open. GetTextSpeNumChara first collects tag pairs through ContTextTagCheck,
 * then walks the characters and raises its limit for each collected tag within reach. Tag places
 * are byte offsets, while the limit and the running position count units.
 */
#include "framework/util/UtilMes.h"

#include "engine/base/Text.h"

namespace {
// The index in this table is the kind that TagPair reports, so the order has to stay.
constexpr struct {
    std::string_view opening, closing;
} TAGS[] = {{"<color", "</color>"}, {"<b>", "</b>"}, {"<i>", "</i>"}, {"<size", "</size>"}};
}  // namespace

UtilMes::TagPair UtilMes::ContTextTagCheck(std::string_view text, int32_t chk_pos1) {
    constexpr auto NONE = std::string_view::npos;
    for (size_t at = static_cast<size_t>(std::max(chk_pos1, 0)); (at = text.find('<', at)) != NONE; ++at) {
        for (int32_t kind = 0; kind < std::ssize(TAGS); ++kind) {
            if (!text.substr(at).starts_with(TAGS[kind].opening)) continue;
            size_t open = text.find('>', at);
            size_t close = open == NONE ? NONE : text.find(TAGS[kind].closing, open);
            if (close == NONE) break;
            return {kind, static_cast<int32_t>(at), static_cast<int32_t>(open), static_cast<int32_t>(close),
                    static_cast<int32_t>(close + TAGS[kind].closing.size() - 1)};
        }
    }
    return {};
}

std::string UtilMes::GetTextSpeNumChara(std::string_view text1, int32_t pos_ed, bool tag) {
    if (pos_ed < 0) return std::string(text1);
    if (!tag) return CutUnits(text1, pos_ed);

    struct Pair : TagPair {
        bool opened = false, cut = false;
    };
    std::vector<Pair> pairs;
    for (int32_t at = 0; std::ssize(pairs) < RICH_TAG_MAX;) {
        TagPair found = ContTextTagCheck(text1, at);
        if (found.kind < 0) break;
        pairs.push_back({found});
        // Going on behind the opening tag, not the closing one, also finds pairs nested inside.
        at = found.start2 + 1;
    }
    int32_t count = std::min(pos_ed, Units(text1));
    int32_t unit = 0;
    for (size_t at = 0; at < text1.size();) {
        for (Pair& pair : pairs) {
            // For "<b>abc</b>" and 2, the opening tag raises the limit to 5. The closing tag
            // stands at unit 6, beyond it, so the pair is marked as cut and the result is
            // "<b>ab</b>".
            if (static_cast<int32_t>(at) == pair.start1 && count >= unit) {
                pair.opened = true;
                count += Units(text1.substr(at, static_cast<size_t>(pair.start2 - pair.start1 + 1)));
            }
            if (static_cast<int32_t>(at) == pair.end1) {
                if (count >= unit)
                    count += pair.end2 - pair.end1 + 1;
                else
                    pair.cut = pair.opened;
            }
        }
        unit += NextCharacter(text1, at) > 0xFFFF ? 2 : 1;
    }
    std::string text = CutUnits(text1, count);
    // Backwards, so that the tag opened last is closed first.
    for (auto pair = pairs.rbegin(); pair != pairs.rend(); ++pair)
        if (pair->cut) text += TAGS[pair->kind].closing;
    return text;
}
