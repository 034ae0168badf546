#pragma once
#include "data/Records.h"
#include "scenes/SceneHomeTypes.h"

struct ClearOrgMenuStackTypes {
    // With whom somebody cleared a quest.
    struct PrevData : SceneHomeTypes::sSceneTransitionArgument {
        int64_t UserQuestId = 0;
        std::vector<UserCharaList> m_UserCharaList;
    };
};
