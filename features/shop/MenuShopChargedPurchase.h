#pragma once
#include "features/shop/MenuShop2Types.h"
#include "features/shop/ShopLayoutRes.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "ui/home/HomeFormBase.h"

// Asks whether stones are to be bought with money. Calls back when it is gone, with the button that closed it: Btn00
// buys.
class MenuShopChargedPurchaseStack : public MenuStackBase, public MenuShop2Types {
public:
    using Closed = std::function<void(eUiBtnType)>;
    MenuShopChargedPurchaseStack(std::shared_ptr<sChargeList> item, Closed onCloseDialog)
        : m_Item(std::move(item)), m_onCloseDialog(std::move(onCloseDialog)) {}
    void MenuInsert() override;
    std::shared_ptr<sChargeList> m_Item;
    Closed m_onCloseDialog;
};

class MenuShopChargedPurchase : public MenuBase, public MenuShop2Types {
public:
    void ResInsert() override;
    void FormInsert() override;
    std::shared_ptr<sChargeList> m_Item;
    MenuShopChargedPurchaseStack::Closed m_onCloseDialog;

private:
    Ptr<ShopLayoutRes> m_ShopAgeLayoutRes;
};

class ShopChargedPurchaseLayoutForm : public HomeForm<ShopLayoutRes>, public MenuShop2Types {
public:
    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    static int32_t Question(const sChargeList& item);  // a pass that runs is bought again: 2589

    std::shared_ptr<sChargeList> m_Item;
    MenuShopChargedPurchaseStack::Closed OnCloseDialog;

private:
    void TextSetting();
    void Close(eUiBtnType type);
    eUiBtnType m_decidedBtnType = eUiBtnType::None;
    bool m_Closing = false;
    BackKey m_BackKey;
};
