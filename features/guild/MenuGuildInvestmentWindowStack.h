#pragma once
#include "scenes/StackInWork.h"

// The window in which a guild invests, over other screens.
class MenuGuildInvestmentWindowStack : public StackInWork {
public:
    MenuGuildInvestmentWindowStack() : StackInWork("連合投資") {}
};
