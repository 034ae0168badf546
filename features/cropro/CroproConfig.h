#pragma once
#include "net/commands/Cropro.h"
#include "scenes/SceneHomeTypes.h"

// Campaigns that link this game with another one: missions there bring rewards here, and the other way round.
struct CroproConfig {
    ENUM(eTabKind, NONE = -1, TOP, BEXAL_SIDE_MISSION, OUTER_SIDE_MISSION);  // all campaigns; played here; played there
    ENUM(eRelationType, NONE = -1, MUTUAL, SENDING_ONLY, ATTRACTING_ONLY);
    static constexpr int32_t ANDROID = 4;  // eDevicePlatform
    using Campaign = NetCroproGetCampaignList::sCampaignList;
    using RequestMission = NetCroproGetCampaignList::sRequestMissionList;
    using ResponseMission = NetCroproGetCampaignList::sResponseMissionList;

    static bool ValidRelationType(const Campaign& campaign, eTabKind tab);  // it has that page
    static eTabKind PageOf(const Campaign& campaign, eTabKind wanted);      // or the one that it has
    static bool IsEnded(DateTime endDt);
    static std::vector<std::string> SplitDetail(std::string text);  // at each "[br]"
};

// Leads to a campaign's page; without it the list of all opens.
struct CroproSceneArgment : SceneHomeTypes::sSceneTransitionArgument {
    CroproSceneArgment(int32_t campaign, CroproConfig::eTabKind tab)
        : m_SelectionCampaignId(campaign), m_TabKind(tab) {}
    int32_t m_SelectionCampaignId;
    CroproConfig::eTabKind m_TabKind;
};
