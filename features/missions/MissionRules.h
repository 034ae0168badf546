#pragma once
#include "features/missions/MenuMission2Types.h"
#include "net/commands/Achieve.h"

// Which missions lie where, and what may be claimed of them.
struct MissionRules : MenuMission2Types, MissionLayoutFormTypes {
    using Records = ReplyList<NetAchieveGetAchieveList::sAchieveList>;

    static eAchieveKbn AchieveKbnToTabKbn(int32_t kind);
    static bool IsDaily(int32_t kind);
    static bool IsCampaign(int32_t kind);
    static bool IsUndated(int32_t kind) {
        return kind == eComAchieveKbn::PERMANENT || kind == eComAchieveKbn::DAILY || IsCampaign(kind);
    }
    static int32_t PanelColour(int32_t kind);  // 1 permanent, 2 daily and campaigns, 3 events; 0: as it is

    static Mission AchieveDtlListToMissionData(const NetAchieveGetAchieveList::sAchieveDtlList& entry);
    static Lists MakeLists(const Records& achieveList);  // the first two also when they are empty
    static Lists SortCampaignMission(Lists lists);       // campaigns behind the first two
    static std::vector<KbnData> MakeTabs(const Lists& lists);

    // A tab's value and its place; the first two have changed places.
    static int32_t TabValue(int32_t place) { return place < 2 ? 2 - place : place + 1; }
    static int32_t TabPlace(int32_t value) { return value == 1 || value == 2 ? 2 - value : value - 1; }
    static int32_t TabSearch(const std::vector<KbnData>& tabs, eBtnTab btnTab);  // its value

    // All that waits on a tab, a request a list; a null row stands between two lists.
    static Claim ClaimAll(const std::vector<Mission>& rows, int32_t& rewardKinds);
};
