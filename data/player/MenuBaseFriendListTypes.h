/*
 * Defines the entry that lists of other players are made of: a common base filled from reply
 * records, and one derived struct per list for what that list needs beyond it.
 */
#pragma once
#include "engine/base/Base.h"
#include "engine/base/DateTime.h"

struct UserCharaList;
struct UserDataList;

// What is kept of other players: whom the player follows, who follows him, whom he blocks, whom he searched for.
struct MenuBaseFriendListTypes {
    ENUM(eFriendType, NONE, FOLLOWER, FOLLOW, EACH_OTHER);
    struct sBaseFollowList {
        void Set(const UserDataList& user);  // what all replies tell
        // Strictly later counts: an entry whose createDate equals checkDate isn't new. Set must
        // have filled createDate first.
        void SetNew(DateTime checkDate) { newFlg = checkDate < createDate; }
        void SetLeader(const UserCharaList& leader);

        int64_t userId = 0;
        std::string userName;
        int32_t playerLevel = 0;
        int16_t eachOtherFlag = 0;
        DateTime lastAccessDate;
        std::string profile;
        int64_t guildId = 0;
        std::string guildName;
        // Flat copies of the leader card's values, 0 until SetLeader runs. The skill levels are
        // those of the normal list, not of the extra one.
        int16_t mCharaId = 0, awaken = 0, transcends = 0, levelMax = 0, level = 0, heatActionSkillLv = 0,
                heatActionSkill2Lv = 0, skillAttackLv = 0, leaderAbilityLv = 0, abilityALv = 0, abilityBLv = 0,
                abilityCLv = 0, abilityDLv = 0, abilityELv = 0;
        DateTime createDate;
        bool newFlg = false;
        int16_t legionId = 0;
        int32_t vipOverlapNum = 0;
    };
    struct sFollowList : sBaseFollowList {};
    struct sBlockList : sBaseFollowList {};
    struct sFollowerList : sBaseFollowList {
        int16_t blockFlag = 0;
    };
    struct sSearchList : sBaseFollowList {
        int16_t blockFlag = 0;
        eFriendType friendType = eFriendType::NONE;
    };
};
