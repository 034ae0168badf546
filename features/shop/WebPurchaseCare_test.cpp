#include "features/shop/WebPurchaseCare.h"

#include "ui/DialogsFixture.h"

TEST_F(Dialogs, StonesOfAPaymentPageAreCountedUntilTheyCome) {
    std::function<void()> counted;
    auto care = New<WebPurchaseCare>([&](std::function<void()> done) { counted = std::move(done); });
    care->Start(), care->Ask();
    for (bool came : {false, true}) {
        Appear();
        Press(Window(), eUiBtnType::Btn01);
        Run(30);
        ASSERT_TRUE(counted) << "the server is asked";
        EXPECT_TRUE(care->IsRunning()) << "nothing is compared before it has answered";
        if (came) GameUser::m_PayStone += 60;
        std::exchange(counted, {})();
        EXPECT_EQ(care->IsRunning(), !came);
    }
    Appear();
    EXPECT_EQ(Text(1), ComMes(common_ShopCheckCompleate));
}
