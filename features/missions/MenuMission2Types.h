#pragma once
#include <memory>

#include "data/master/ParamItem.h"
#include "engine/base/DateTime.h"
#include "scenes/SceneHomeTypes.h"

struct MissionLayoutFormTypes {
    // The tab on which the missions open.
    ENUM(eBtnTab, NONE = -1, PERMANENT = 1, DAILY, EVENT, CAMPAIGN_DAILY_1 = 3, CAMPAIGN_DAILY_2, MANAGEMENT_EVENT_01,
         MANAGEMENT_EVENT_02, MANAGEMENT_EVENT_03, MANAGEMENT_EVENT_04, MANAGEMENT_EVENT_05, MANAGEMENT_EVENT_06,
         RESERVE_1, RESERVE_2, RESERVE_3, RESERVE_4, SPECIAL_CAMPAIGN_1, RESERVE_5);
    // The kinds of tabs.
    ENUM(eAchieveKbn, PERMANENT = 1, DAILY, EVENT, LEVEL_UP_EVENT, ITEM_COLLECTION_EVENT = 6, RAID_EVENT, SCRATCH_EVENT,
         GVG_EVENT, CIRCLING_EVENT, CAMPAIGN_1, CAMPAIGN_2, RESERVE_1, RESERVE_2, RESERVE_3, RESERVE_4,
         SPECIAL_CAMPAIGN_1, RESERVE_5);

    // One tab: a list of missions, or the daily and the permanent one of an event.
    struct KbnData {
        eAchieveKbn achieveKbn;
        int32_t count = 0, linkListNum = 1;
        std::vector<int32_t> arrayIndexList;
    };
};

struct MenuMission2Types {
    // The server's lists.
    ENUM(eComAchieveKbn, PERMANENT = 1, DAILY, LEVEL_UP_DAYLY = 4, ITEM_COLLECTION_DAILY = 6, RAID_DAILY, SCRATCH_DAILY,
         GVG_PERMANENT, GVG_DAILY, CIRCLING_DAILY, LEVEL_UP_PERMANENT, ITEM_COLLECTION_PERMANENT, RAID_PERMANENT,
         SCRATCH_PERMANENT, CIRCLING_PERMANENT, CAMPAIGN_DAYLY_1, CAMPAIGN_PERMANENT_1, CAMPAIGN_DAYLY_2,
         CAMPAIGN_PERMANENT_2, RESERVE_1_DAILY, RESERVE_1_PERMANENT, RESERVE_2_DAILY, RESERVE_2_PERMANENT,
         RESERVE_3_DAILY, RESERVE_3_PERMANENT, RESERVE_4_DAILY, RESERVE_4_PERMANENT, SPECIAL_CAMPAIGN_1_DAILY,
         SPECIAL_CAMPAIGN_1_PERMANENT, RESERVE_5_DAILY, RESERVE_5_PERMANENT);
    ENUM(eNotGetType, ACQUIRED = 1, NOT_ACHIEVED, POSSESSION_LIMIT, NUM);
    using eSceneTranType = SceneHomeTypes::eSceneTranType;

    // One mission, as the lists, the rows and the panel above them share it.
    struct sMissionData {
        std::string achieveContent, time, imageId;  // time: what is left of it when the list came
        DateTime endDt, eventEndDt;
        int64_t countNum = 0, targetNum = 0;
        int32_t id = -1, rewardId = 0, rewardKind = 0, rewardNum = 0;
        eSceneTranType transitionType = eSceneTranType::NONE;
        int32_t tranId = -1, displayFlg = 0, gachaChanceId = 0, achieveKind = 0;
        bool rewardFlg = false, achieveFlg = false, newFlg = false;  // claimed, done
        int32_t thisTab = 0, listIndex = 0, achieveKbn = 0;
        bool IsClaimable() const { return achieveFlg && !rewardFlg; }
    };
    using Mission = std::shared_ptr<sMissionData>;
    struct sMissionList {
        int32_t achieveKbn = 0, count = 0, newCount = 0;
        std::vector<Mission> missionDataList;
        Mission compMission;  // for all of them
        MissionLayoutFormTypes::eAchieveKbn tabKbn{};
    };
    using Lists = std::vector<sMissionList>;

    // One request of a claim.
    struct RewardGetData {
        std::vector<int32_t> missionId;
        int32_t achieveKbn = 0;
    };
    using Claim = std::vector<RewardGetData>;

    struct sMissionTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        MissionLayoutFormTypes::eBtnTab eventType;
        explicit sMissionTransitionArgument(MissionLayoutFormTypes::eBtnTab tab) : eventType(tab) {}
    };
};
