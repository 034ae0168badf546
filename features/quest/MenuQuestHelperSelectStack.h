#pragma once
#include "scenes/StackInWork.h"

// Chooses who comes along into a quest.
class MenuQuestHelperSelectStack : public StackInWork {
public:
    MenuQuestHelperSelectStack() : StackInWork("助っ人選択") {}
};
