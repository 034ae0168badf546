#include "ui/ComMenuBase.h"

#include <gtest/gtest.h>

namespace {
struct Menu : ComMenuBase {
    std::string ran;
    void InitAll() override { ran += 'I', ComMenuBase::InitAll(); }
    void ContMain() override { ran += std::to_string(CntBaseStep()); }
    void ContRelease() override { ran += 'R', ComMenuBase::ContRelease(); }
};
}  // namespace

TEST(ComMenuBase, RunsItsStepsAndStartsAnew) {
    auto menu = New<Menu>();
    for (int32_t i = 0; i < 6; ++i) EXPECT_FALSE(menu->UpdateMain());
    EXPECT_EQ(menu->ran, "I01");
    EXPECT_TRUE(menu->InitFirstFg());
    menu->SetStepReq(ComMenuBase::eBaseStep::CONT_MAIN);  // goes on counting
    menu->UpdateMain();
    menu->SetStepReleaseReq();
    EXPECT_FALSE(menu->UpdateMain());
    EXPECT_FALSE(menu->InitFirstFg());
    EXPECT_TRUE(menu->UpdateMain());
    EXPECT_FALSE(menu->UpdateMain());
    EXPECT_EQ(menu->ran, "I012RI");
}
