#pragma once
#include "ui/UiScrollListBase.h"

class CardILayout;
class CardItemLayout;

// A row of the reward list in the large dialog window: a card or an item, its name and how many.
class GameUiRewardDialogCell : public UiScrollCell {
public:
    static constexpr const char* LAYOUT_PATH_CELL_TOP = "Layout/c_win/sub_c_win_reward_layout_root";
    struct RewardValue {
        int32_t kind = 0, value = 0, count = 0;  // eRewardKind, its id
    };

    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override { return m_PanelSize = UiScrollCell::GetSize(); }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

protected:
    Ptr<CardItemLayout> m_ItemLayout;
    Ptr<CardILayout> m_CardLayout;

private:
    void ShowReward(const RewardValue& reward);
    Vec2 m_PanelSize;
};
