#include "battle/menu/BtlShopPanelCell.h"

#include "engine/base/Late.h"
#include "features/shop/ShopCashPanelForm.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiObject.h"

BtlShopPanelCell::~BtlShopPanelCell() = default;

void BtlShopPanelCell::Create(const ScrollValue&) {
    (m_ItemLayout = New<CardItemLayout>())->SetLayout();
    (m_UnitLayout = New<CardILayout>())->SetLayout();
    m_Panel = New<ShopCashPanelForm>();
    m_Panel->Setup(CreateUi("Layout/m_store/sub_m_store_panel_dia_layout_root"), m_ItemLayout, m_UnitLayout);
    ShopPanelCell::Create(ShopArgument{[this] { return m_Panel.Get(); }});
}
void BtlShopPanelCell::Release() {
    if (auto panel = std::exchange(m_Panel, nullptr)) {
        panel->Destroy();
        panel->UiObject()->SetRelease();
    }
    UtilGame::SafeRelease(m_ItemLayout);
    UtilGame::SafeRelease(m_UnitLayout);
    ShopPanelCell::Release();
}
void BtlShopPanelCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    m_Data = item;
    ShopPanelCell::Show(scrollRect, item, offsetX, offsetY);
}
void BtlShopPanelCell::SetClickEvent(ClickEvent onClick) {
    m_Panel->ShopProductBuyReqFunc = Late(this, [this, onClick = std::move(onClick)](int32_t) { onClick(m_Data); });
}
