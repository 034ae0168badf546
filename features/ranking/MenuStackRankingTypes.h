#pragma once
#include "net/Records.h"
#include "scenes/SceneHomeTypes.h"

struct MenuStackRankingTypes {
    ENUM(eRankingType, GVG, RAID, ASSAULT, SCRATCH, CIRCLING, GVG_WAR, LEVEL_UP, TOWER, SCOUT_ARENA, GVG_WAR_END = 100);
    ENUM(eRankingInitWindow, TOP, CIRCLING_REWARD, SCOUT_ARENA_ARRIVAL_REWARD, SCOUT_ARENA_GUILD_ARRIVAL_REWARD);

    // The laps of the board event, and the music that was playing there.
    struct CirclingData {
        ReplyList<CircleArrivalList> m_CirclingRewardList;
        int32_t m_CirclingCount = 0;
        std::string m_BgmName;
    };
    // Which ranking the screen shows.
    struct sRankingTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        eRankingType rankingType;
        explicit sRankingTransitionArgument(eRankingType type) : rankingType(type) {}
    };
};
