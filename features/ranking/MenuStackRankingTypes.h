#pragma once
#include "data/Records.h"
#include "scenes/SceneHomeTypes.h"

struct MenuStackRankingTypes {
    ENUM(eRankingType, GVG, RAID, ASSAULT, SCRATCH, CIRCLING, GVG_WAR, LEVEL_UP, TOWER, SCOUT_ARENA, GVG_WAR_END = 100);
    ENUM(eRankingInitWindow, TOP, CIRCLING_REWARD, SCOUT_ARENA_ARRIVAL_REWARD, SCOUT_ARENA_GUILD_ARRIVAL_REWARD);

    // Which ranking the screen shows; an event hands over what it alone knows.
    struct sRankingTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        explicit sRankingTransitionArgument(eRankingType type = eRankingType::GVG,
                                            eRankingInitWindow window = eRankingInitWindow::TOP)
            : rankingType(type), initWindow(window) {}
        eRankingType rankingType;
        eRankingInitWindow initWindow;
        ReplyList<CircleArrivalList> lapRewards;
        ReplyList<ScratchArrivalList> scratchRewards;
        int32_t reached = 0;  // laps or points
        std::string music;
    };
};
