#pragma once
#include "engine/scene/Component.h"

// Keeps what the legion's screens share for the whole run.
class LegionMgr : public Component {
public:
    static LegionMgr* Create();  // the first call makes it
    static LegionMgr* Instance();

    static int32_t GetLegionMax();
    static bool IsAssigned();  // the player belongs to one
    static bool CheckStartLegionTutorial();
    static std::string GetLeaderAchieveBannerImageName(int32_t legion_id);
};
