#pragma once
#include "scenes/StackInWork.h"

// The window in which an item is used up for something that refills.
class MenuUseItemStack : public StackInWork {
public:
    ENUM(eUseType, STAMINA);
    struct sArgument {
        eUseType type;
        std::function<int32_t()> now, max;
        std::function<void()> close;
    };
    explicit MenuUseItemStack(sArgument argument) : StackInWork("スタミナ回復"), m_Argument(std::move(argument)) {}
    const sArgument m_Argument;
};
