#pragma once
#include <array>

#include "engine/base/Base.h"
#include "engine/base/Math.h"

struct MenuEventCirclingTypes {
    ENUM(eConnection, RIGHT_UP, RIGHT_DOWN, LEFT_DOWN, LEFT_UP, NUM);
    ENUM(eMapKind, NONE, START_AND_GOAL, BATTLE, ITEM, BRANCH, RANDOM, BLANK);
    // How the roads meet in a branch: where the piece comes in, and which ways lead out.
    ENUM(eMapWayKind, RIGHT_UP, RIGHT_DOWN, LEFT_DOWN, LEFT_UP, LD_IN_LS_OUT, LD_IN_LR_OUT, LD_IN_RS_OUT, LU_IN_LS_OUT,
         LU_IN_LR_OUT, LU_IN_RS_OUT, RU_IN_LS_OUT, RU_IN_LR_OUT, RU_IN_RS_OUT, RD_IN_LS_OUT, RD_IN_LR_OUT, RD_IN_RS_OUT,
         THREE_WAY_NO_RIGHT_UP, THREE_WAY_NO_RIGHT_DOWN, THREE_WAY_NO_LEFT_DOWN, THREE_WAY_NO_LEFT_UP);
    ENUM(eMoveState, NONE, MOVE, CHOICE, BATTLE, GOAL, CHECK_POINT);
    ENUM(eCircleStatus, NONE = -1, DICE_WAIT = 1, SQUARE_SELECT, QUEST_WAIT);
    ENUM(eAutoPlayStatus, STOP = -1, THROW_DICE, RESULT, REWARD_CLOSE, BATTLE, END_GOAL_BATTLE, START_READY_IN_GOAL,
         START_BONUS_TIME);
    ENUM(eCycleItemKind, DICE, BOOST);
    ENUM(eItemList, DICE_01 = 222, DICE_02, DICE_03, DICE_04, DICE_05, DICE_06, DOUBLE_DICE, BOOST_DRINK);

    struct sMapData {
        int32_t squareId = 0, squareType = eMapKind::NONE;
        std::array<int32_t, eConnection::NUM> connectId{};                      // ids of squares; below 1: no way
        std::array<int32_t, eConnection::NUM> nextListIndex{-1, -1, -1, -1};  // the same by their places
        int32_t squareImageId = 0, bonusSquareImageId = 0, mQuestId = 0, bonusQuestId = 0, backImageId = 0, mapNo = 0;
        Vec2 squarePos, pos;  // on the background's picture; on the board, y down
        int32_t listIndex = 0, mapWayKind = eMapWayKind::RIGHT_UP, beforeDirection = eConnection::LEFT_DOWN;
        bool setPosFlg = false;
        bool blankFlg = false;  // used up on this lap
        bool checkPointFlg = false;  // somebody waits here who has not talked yet

        bool IsRoulette() const { return squareType == eMapKind::RANDOM && mapNo == 1; }
        int32_t QuestId(bool bonusTime) const { return bonusTime && bonusQuestId > 0 ? bonusQuestId : mQuestId; }
    };
    // A way that is offered at a branch.
    struct sRoadData {
        int32_t direction = 0;
        std::vector<int32_t> m_DataIndex;
        int32_t m_GoalIndex = -1;
    };
};
