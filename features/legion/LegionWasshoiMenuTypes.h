#pragma once
#include "data/Records.h"
#include "scenes/SceneHomeTypes.h"

struct LegionWasshoiMenuTypes {
    // What the festival has brought.
    struct WasshoiRewardData : SceneHomeTypes::sSceneTransitionArgument {
        std::vector<LegionRewardList> rewardDataList, convertDataList;
    };
    // The talk with which the donation screen opens.
    struct sWasshoiTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        int32_t legionTalkKind;
        explicit sWasshoiTransitionArgument(int32_t kind) : legionTalkKind(kind) {}
    };
};

struct LegionMgrTypes {
    struct sLegionSelectArgument : SceneHomeTypes::sSceneTransitionArgument {
        int32_t legionSelectKind;
        explicit sLegionSelectArgument(int32_t kind) : legionSelectKind(kind) {}
    };
};
