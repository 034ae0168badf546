#pragma once
#include "engine/base/Base.h"
#include "engine/base/DateTime.h"

struct MenuBaseFriendListTypes {
    struct sBaseFollowList {
        int64_t userId = 0;
        std::string userName;
        int32_t playerLevel = 0;
        int16_t eachOtherFlag = 0;
        DateTime lastAccessDate;
        std::string profile;
        int64_t guildId = 0;
        std::string guildName;
        int16_t mCharaId = 0, awaken = 0, transcends = 0, levelMax = 0, level = 0, heatActionSkillLv = 0,
                heatActionSkill2Lv = 0, skillAttackLv = 0, leaderAbilityLv = 0, abilityALv = 0, abilityBLv = 0, abilityCLv = 0,
                abilityDLv = 0, abilityELv = 0;
        DateTime createDate;
        bool newFlg = false;
        int16_t legionId = 0;
        int32_t vipOverlapNum = 0;
    };
    struct sFollowList : sBaseFollowList {};
};
