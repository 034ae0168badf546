#pragma once
#include "engine/base/Base.h"

struct MenuQuestDetailsTypes {
    ENUM(eQuestNotStartCause, NONE = -1, STAMINA, NO_LEADER, ITEM_COST, DRAMA, UNIT_MAX, LIMIT_TIME);
    ENUM(eDramaState, START, DRAMA, END);
    ENUM(eTransitionWaitState, WAIT, TRANSITION, CANCEL);
    ENUM(eCancelBtnKind, CANCEL, GETAWAY, HOME, NONE);
    ENUM(eQuestDetailKind, NORMAL, CIRCLING_EVENT, SUPER_HIGHT_LEVEL);  // CIRCLING_EVENT: of the board event
    struct sQuestRewardList {
        int32_t kind = 0, value = 0;
        int16_t addFlg = 0;
    };
};
