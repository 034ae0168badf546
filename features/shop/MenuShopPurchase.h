#pragma once
#include "features/shop/MenuShop2Types.h"
#include "features/shop/ShopLineupBuyAccess.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"

class CardILayout;
class CardItemLayout;
class GameUiObject;
class ShopLayoutRes;
class ShopPurchaseLayoutForm;
class UseCountWindow;

// Asks how many of a thing are to be bought, and buys them. Push it over any screen.
class MenuShopPurchaseStack : public MenuStackBase, public MenuShop2Types {
public:
    using BuyEnd = NetShopBuyShopLineupAccess::ShopLineupBuyComEnd;
    MenuShopPurchaseStack(std::shared_ptr<sShopList> item, BuyEnd buyEndFunc, int64_t guildId)
        : m_Item(std::move(item)), ShopLineupBuyComEndFunc(std::move(buyEndFunc)), m_GuildId(guildId) {}
    void MenuInsert() override;

    std::shared_ptr<sShopList> m_Item;
    BuyEnd ShopLineupBuyComEndFunc;
    int64_t m_GuildId;
};

class MenuShopPurchase : public MenuBase, public MenuShop2Types {
public:
    void ResInsert() override;
    void FormInsert() override;
    void ShopLineupBuy(int32_t kind, int32_t id, int32_t buyNum, int64_t guildId);

    std::shared_ptr<sShopList> m_Item;
    MenuShopPurchaseStack::BuyEnd ShopLineupBuyComEndFunc;
    int64_t m_GuildId = 0;

private:
    Ptr<ShopLayoutRes> m_ShopAgeLayoutRes;
    Ptr<ShopPurchaseLayoutForm> m_ShopAgeLayoutForm;
    BackKey m_BackKey;
};

class ShopPurchaseLayoutForm : public FormBase, public MenuShop2Types {
public:
    static constexpr int64_t BUY_MSG_THRESHOLD = 100000000;
    ENUM(MODE, INIT, BTN_INIT, IDLE, CLOSE, END);
    ShopPurchaseLayoutForm() { JobAdd(&ShopPurchaseLayoutForm::JobExec); }
    void Setup(Ptr<ShopLayoutRes> res, std::shared_ptr<sShopList> item);
    void Destroy() override;
    void SetActive(bool active) override;
    std::function<void(int32_t count)> ShopLineupBuyAction;

private:
    void JobExec();
    void PanelInitLayout();
    void ShowProduct();
    void TextSetting();
    void SetPurchaseText();
    void CallBackBtnDecideLayout(eUiBtnType type);
    BackKey m_BackKey;
    void Close();

    Ptr<ShopLayoutRes> m_Res;
    std::shared_ptr<sShopList> m_Item;
    Ptr<GameUiObject> m_UiObj;
    Ptr<CardItemLayout> m_ItemLayout[2];  // what is bought, and what is paid with
    Ptr<CardILayout> m_UnitLayout;
    Ptr<UseCountWindow> m_Count;
    int32_t m_BuyMaxNum = 999;
    MODE m_Mode = MODE::INIT;
    bool m_HiddenByStatus = false;
};
