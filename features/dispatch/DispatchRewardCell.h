#pragma once
#include "ui/GameUiRewardDialogCell.h"

// A row of rewards: what it is and how many, with what a campaign adds.
class DispatchRewardCell : public GameUiRewardDialogCell {
public:
    struct sParam {
        int32_t item_kind = 0, item_value = 0, item_num = 0, add_num = 0;  // eRewardKind, its id
        bool is_boost = false, vipFlg = false;
    };
    void Create(const ScrollValue& option) override;
    Vec2 GetSize() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
};
