#include "features/shop/StonePurchase.h"

#include "platform/InAppPurchase.h"
#include "ui/DialogsFixture.h"

TEST_F(Dialogs, TheStoreLearnsWhatALargerShopSells) {
    const auto enter = [](const std::vector<std::string>& products) {
        StonePurchase::ChargeList list;
        for (auto& id : products) {
            list.push_back(std::make_shared<StonePurchase::sChargeList>());
            list.back()->goodsId = id;
        }
        auto purchase = New<StonePurchase>(StonePurchase::PENDING_IN_SHOP, 1);
        purchase->SetList(list);
        Run(3);
        purchase->Release();
    };
    enter({"stones"}), enter({"stones", "pass"});
    EXPECT_TRUE(InAppPurchase::MakeInstance()->GetProduct("pass"));
    InAppPurchase::MakeInstance()->Owner()->Destroy();
}
