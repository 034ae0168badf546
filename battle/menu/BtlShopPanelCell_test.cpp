#include "battle/menu/BtlShopPanelCell.h"

#include "ui/DialogsFixture.h"

TEST_F(Dialogs, AStonePanelTellsItsProductAndRestsWhenItIsSoldOut) {
    using Product = std::shared_ptr<MenuShop2Types::sChargeList>;
    auto cell = New<BtlShopPanelCell>();
    cell->Create({});
    for (int32_t i = 0; i < 100 && !cell->IsReady(); ++i) Run();
    ASSERT_TRUE(cell->IsReady());
    Run(5);

    Product chosen, product = std::make_shared<MenuShop2Types::sChargeList>();
    product->shopLineupName = "輝石120個+12個", product->price = 600, product->remainingCount = 1;
    cell->SetClickEvent([&](const ScrollValue& item) { chosen = *item.Get<Product>(); });
    cell->Show(nullptr, product, 0, 0);
    auto& panel = *cell->m_UiObject;
    EXPECT_EQ(panel.GetText(0)->Text(), "輝石120個<size=22><color=#fff000>+12個</color></size>");
    EXPECT_EQ(panel.GetText(3)->Text(), "600円");
    Press(panel, Btn::Btn00);
    EXPECT_EQ(chosen, product);

    product->remainingCount = 0;
    cell->Show(nullptr, product, 0, 0);
    EXPECT_FALSE(panel.GetButton(Btn::Btn00)->IsEnableTouch());
    cell->Release();
}
