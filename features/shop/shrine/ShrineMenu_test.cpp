#include "features/shop/shrine/ShrineMenu.h"

#include <gtest/gtest.h>

#include "data/master/GameParam.h"
#include "features/shop/shrine/ShrineForm.h"

TEST(Shrine, SaysWhatFitsThePoints) {
    GameParam::m_GachaShrineParam = {{1, 0, 1, 10}, {2, 0, 10, 20}, {3, 1, 1, 99}, {4, 0, 50, 60}};
    GameParam::m_GachaShrineString = {"few", "some\\nmore", "offered"};
    const auto say = [](int32_t points) { return ShrineMenu::GetShrineMessage(ShrineMenu::eMessage::VISIT, points, 0); };
    const std::string other = say(0);
    EXPECT_EQ(say(1), "few");
    EXPECT_EQ(say(10), "some\nmore") << "the last row that fits";
    EXPECT_EQ(say(20), "some\nmore");
    EXPECT_EQ(say(21), other);
    EXPECT_EQ(say(55), other) << "a row without a text";
}

TEST(Shrine, CountsAreThreePlacesWide) {
    EXPECT_EQ(ShrineForm::CountText(5), "  5");
    EXPECT_EQ(ShrineForm::CountText(999), "999");
    EXPECT_EQ(ShrineForm::CountText(1000), "999+");
}
