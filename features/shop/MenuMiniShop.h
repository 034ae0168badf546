#pragma once
#include "features/shop/ShopLayoutRes.h"
#include "features/shop/StonePurchase.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "net/commands/Shop.h"
#include "ui/home/HomeFormBase.h"

class MiniShopLayoutForm;
class ShopCashPanelForm;
class ShopPanelRes;
class UiVariableSizeScrollList;

// The window that sells stones over any screen, also over a fight. Whoever pushed it goes on when the stack is gone.
class MenuMiniShopStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class MenuMiniShop : public MenuBase, public MenuShop2Types {
public:
    static constexpr int32_t CASH_SIDE_LINE_UP = 2, PANEL_CACHE_COUNT_MAX = 12;
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;

private:
    void UpdateLineupList();
    Ptr<ShopLayoutRes> m_ShopRes;
    Ptr<ShopPanelRes> m_ShopPanelRes;
    Ptr<MiniShopLayoutForm> m_ShopForm;
    ChargeList m_LineupList;
};

class MiniShopLayoutForm : public HomeForm<ShopLayoutRes>, public MenuShop2Types {
public:
    ENUM(eListStep, LOAD, IN_ANIM, END);
    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void SetLineupList(ChargeList list);
    void ShopStoneBuyReq(int32_t listIndex);

    std::vector<Ptr<ShopCashPanelForm>> m_Panels;
    std::function<void()> UpdateLineupList;

private:
    ENUM(eStep, IDLE, CONFIRMATION, PURCHASE, DIALOG, CLOSING);
    void CallBackBtnDecideLayout(eUiBtnType type);
    void ContList();
    void ShowList(bool resetScroll);
    void Close();
    BackKey m_BackKey;
    Ref<UiVariableSizeScrollList> m_ScrollList;
    Ptr<StonePurchase> m_Purchase;
    ChargeList m_LineupList;
    eListStep m_ListStep = eListStep::LOAD;
    eStep m_Step = eStep::IDLE;
    size_t m_PanelSetIndex = 0, m_AnimIndex = 0;
    bool m_Bought = false;
};
