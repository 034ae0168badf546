#pragma once
#include "features/status/MenuUseItemStack.h"
#include "ui/UiScrollListBase.h"

class CardItemLayout;

// A row of the use-item window: an item, the stones, or what the opener made.
class UseItemListCell : public UiScrollCell, public MenuUseItemStackTypes {
public:
    static constexpr float LINE_SIZE = 16;
    static constexpr const char *UI_ITEM_PATH = "Layout/c_win/sub_c_win_stm_layout_root",
                                *UI_DIA_PATH = "Layout/c_win/sub_c_win_stm_dia_layout_root";
    struct sShowParam {
        sTownReward Item;
        Ptr<GameUiObject> LineObj;  // stands above it
        std::optional<sCustomItem> CustomData;
    };

    void Create(const ScrollValue& option) override;  // an eUseType
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX,
              float offsetY) override;  // a const sShowParam*
    void Hide() override;
    void SetClickEvent(ClickEvent onClickEvent) override;  // told the const sShowParam*
    void SetActive(bool active);                           // whether its buttons take touches

private:
    void ShowCustom(const sCustomItem& row);
    void ShowStones();
    void ShowItem();
    Ptr<GameUiObject> m_PanelObject, m_PanelDiaObject;
    Ptr<CardItemLayout> m_ItemLayout;
    const sShowParam* m_Row = nullptr;
    eUseType m_UseType = eUseType::STAMINA;
    float m_PanelSizeX = 0, m_PanelSizeY = 0, m_LayoutSizeY = 0;
};
