#pragma once
#include "framework/screen/MenuStackBase.h"

struct UseItemGaugeTypes {
    ENUM(eUseType, RAID, SCRATCH);
    // What the opener gives. Its two actions pop the stack.
    struct sArgument {
        eUseType UseType = eUseType::RAID;
        std::function<int32_t()> GetNowValue, GetMaxValue;  // the raid boss's level; the draws that are possible
        int32_t ItemKind = 0, ItemValue = 0;                // the item to spend
        int32_t Param = 0;                                  // levels an item; items a draw
        std::vector<int32_t> ParamList;  // scratch: month, day, hour, minute of the end; the event's id
        std::function<void()> ConfirmAction, CloseAction;
    };
};

// The window in which the player chooses how many of an item to spend, over the screen that opens it.
class MenuUseItemGaugeWindowStack : public MenuStackBase, public UseItemGaugeTypes {
public:
    MenuUseItemGaugeWindowStack(sArgument argument, int32_t need_point = 0, std::string caption0 = {},
                                std::string caption1 = {}, std::function<void(int32_t, int32_t)> get_item_success = {},
                                std::function<void(bool)> closeAction = {});
    void MenuInsert() override;

    sArgument m_Argument;
    int32_t m_NeedPoint = 0;
    std::string m_Caption0, m_Caption1;
    std::function<void(int32_t, int32_t)> m_GetItemSuccess;
    std::function<void(bool)> _closeAction;
};
