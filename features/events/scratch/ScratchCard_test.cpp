#include "features/events/scratch/ScratchCard.h"

#include <gtest/gtest.h>

namespace {
using Kind = ScratchCard::BoxIconType;
ScratchCard::Reply Draw(std::vector<std::pair<int32_t, const char*>> pictures, int32_t grade = 1, int32_t out = 0) {
    ScratchCard::Reply reply;
    reply.grade = grade, reply.outFlg = out;
    for (auto [kind, image] : pictures) reply.pictureList.push_back({kind, image});
    return reply;
}
ScratchCard::Grades Grades() {
    ScratchCard::Grades grades(3);
    grades[0].grade = 1, grades[0].imageId = 7;
    grades[1].grade = 5, grades[1].imageId = 3;
    grades[2].grade = 5, grades[2].imageId = 3;
    return grades;
}
}  // namespace

TEST(ScratchCard, StopsWhereTheServerSaysSo) {
    const auto stopped = Draw({{Kind::Hit, "7"}, {Kind::Stop, "0"}, {Kind::Hit, "3"}, {Kind::Hit, "x"}});
    const ScratchCard card(stopped, Grades());
    EXPECT_EQ(card.Stop(), 2u);
    EXPECT_EQ(card.At(3).image, -1);
    EXPECT_EQ(card.At(9).kind, Kind::Continue) << "there are fewer pictures than boxes";
    EXPECT_EQ(ScratchCard(Draw({{Kind::Hit, "7"}, {Kind::Hit, "3"}}), Grades()).Stop(), 2u) << "it never stops";
}

TEST(ScratchCard, Reaches) {
    const ScratchCard card(
        Draw({{Kind::Hit, "7"}, {Kind::Hit, "3"}, {Kind::Hit, "7"}, {Kind::Hit, "7"}, {Kind::Continue, "3"}}), Grades());
    const int32_t reaches[] = {0, 0, 0, 1, 1, 2};
    for (size_t opened = 0; opened <= 5; ++opened) EXPECT_EQ(card.GetReachNum(opened), reaches[opened]) << opened;
    EXPECT_TRUE(card.IsReach(1, 5));
    EXPECT_FALSE(card.IsReach(4, 5)) << "who may go on promises nothing himself";
}

TEST(ScratchCard, HowItEnds) {
    const struct {
        int32_t grade, out, key, image;
    } CASES[] = {{1, 0, 1, 7}, {5, 0, 4, 3}, {1, 1, -1, -1}, {2, 0, -1, -1}};
    for (auto& test : CASES) {
        const ScratchCard card(Draw({}, test.grade, test.out), Grades());
        EXPECT_EQ(card.GradeKey(), test.key);
        EXPECT_EQ(card.WinningImage(), test.image);
        EXPECT_EQ(card.IsHigh(), test.key == 1);
    }
}
