#pragma once
#include "features/shop/ShopPanelForm.h"

class ShopCashPanelForm;

// Stones on offer in a list over a fight: unlike in the shop each place has a panel of its own.
class BtlShopPanelCell : public ShopPanelCell {
public:
    ~BtlShopPanelCell() override;
    void Create(const ScrollValue& option) override;
    void Release() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent onClick) override;  // hears the product

private:
    Ptr<ShopCashPanelForm> m_Panel;
    Ptr<CardItemLayout> m_ItemLayout;
    Ptr<CardILayout> m_UnitLayout;
    ScrollValue m_Data;
};
