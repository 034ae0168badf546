#include "features/cropro/CroproConfig.h"

#include <gtest/gtest.h>

using Tab = CroproConfig::eTabKind;

TEST(Cropro, ACampaignHasThePagesOfItsKind) {
    const struct {
        int32_t type;
        bool here, there;
        int32_t opens;  // for each of the two
    } rows[] = {
        {0, true, true, 0}, {1, false, true, Tab::OUTER_SIDE_MISSION}, {2, true, false, Tab::BEXAL_SIDE_MISSION}};
    for (auto& row : rows) {
        CroproConfig::Campaign campaign;
        campaign.relationType = row.type;
        EXPECT_EQ(CroproConfig::ValidRelationType(campaign, Tab::BEXAL_SIDE_MISSION), row.here) << row.type;
        EXPECT_EQ(CroproConfig::ValidRelationType(campaign, Tab::OUTER_SIDE_MISSION), row.there) << row.type;
        EXPECT_FALSE(CroproConfig::ValidRelationType(campaign, Tab::TOP));
        for (auto asked : {Tab::BEXAL_SIDE_MISSION, Tab::OUTER_SIDE_MISSION})
            EXPECT_EQ(CroproConfig::PageOf(campaign, asked), row.opens ? row.opens : int32_t(asked)) << row.type;
    }
}

TEST(Cropro, DetailsAreCutAtTheirMarks) {
    using Lines = std::vector<std::string>;
    EXPECT_EQ(CroproConfig::SplitDetail("a[br]\nb\nc"), (Lines{"<size=16>a</size>", "b\nc"}));
    EXPECT_EQ(CroproConfig::SplitDetail("a[br]b[br]"), (Lines{"<size=16>a</size>", "<size=16>b</size>", ""}));
    EXPECT_EQ(CroproConfig::SplitDetail("plain"), Lines{"plain"});
}
