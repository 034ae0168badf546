#include "features/cropro/CroproConfig.h"

#include "data/GameClock.h"

bool CroproConfig::ValidRelationType(const Campaign& campaign, eTabKind tab) {
    const int32_t type = campaign.relationType;
    if (tab == eTabKind::BEXAL_SIDE_MISSION)
        return type == eRelationType::MUTUAL || type == eRelationType::ATTRACTING_ONLY;
    return tab == eTabKind::OUTER_SIDE_MISSION &&
           (type == eRelationType::MUTUAL || type == eRelationType::SENDING_ONLY);
}
CroproConfig::eTabKind CroproConfig::PageOf(const Campaign& campaign, eTabKind wanted) {
    if (ValidRelationType(campaign, wanted)) return wanted;
    return ValidRelationType(campaign, eTabKind::OUTER_SIDE_MISSION) ? eTabKind::OUTER_SIDE_MISSION
                                                                     : eTabKind::BEXAL_SIDE_MISSION;
}
bool CroproConfig::IsEnded(DateTime endDt) { return endDt < GameClock::ServerNow(); }

std::vector<std::string> CroproConfig::SplitDetail(std::string text) {
    constexpr std::string_view MARK = "[br]";
    std::vector<std::string> lines;
    for (size_t at; (at = text.find(MARK)) != std::string::npos;) {
        lines.push_back("<size=16>" + text.substr(0, at) + "</size>");
        at += MARK.size();
        text.erase(0, at < text.size() && text[at] == '\n' ? at + 1 : at);
    }
    lines.push_back(std::move(text));
    return lines;
}
