#include "ui/home/HomeFormBase.h"

#include <gtest/gtest.h>

TEST(HomeFormBase, AnAnswerAfterItsEndFindsNobody) {
    struct Form : HomeFormBase {
        void SetRootLayout(ResBase*) override {}
    };
    auto form = New<Form>();
    bool found = false;
    const auto answer = Late(form.Get(), [&] { found = true; });
    form->Destroy();  // its menu lets the layouts go now, a frame before its last step
    answer();
    EXPECT_FALSE(found);
}
