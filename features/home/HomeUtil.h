#pragma once
#include "data/master/ParamItem.h"

class HomeUtil {
public:
    static bool IsErrorPage();  // there, or on the way to it
    static int64_t GetRewardNumNow(eRewardKind kind, int32_t id);  // how many of it the player has
};
