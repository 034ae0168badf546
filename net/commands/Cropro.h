#if !defined(COMMANDS_CROPRO) || defined(COMMANDS_AGAIN)
#define COMMANDS_CROPRO
#include "net/Command.h"
// clang-format off

COMMAND(NetCroproGetCampaignList, "/Cropro/getCampaignList",
  RECORD(sRequestMissionList, (std::string, triggerId, missionContent), (int32_t, REWARD7))
  RECORD(sResponseMissionList, (std::string, triggerId, missionContent, rewardContent), (int32_t, achieveKind, targetKbn), (int64_t, targetCount, qualityCount), (int32_t, tranType, tranId, achieveFlg))
  RECORD(sCampaignList, (int32_t, campaignId), (std::string, appRelationTitle), (DateTime, startDt, endDt, displayEndDt), (int32_t, relationType), (std::string, campaignTopImageId, campaignDetailImageId, requestLeftImageId, responseLeftImageId, relationAppDLUrl, registerId), (ReplyList<sRequestMissionList>, requestMissionList), (ReplyList<sResponseMissionList>, responseMissionList))
  KEYS((int32_t, platform))
  REPLY((ReplyList<sCampaignList>, campaignList))
  CODES(23405))
COMMAND(NetCroproRegisterId, "/Cropro/registerId",
  KEYS((std::string, registerId), (int32_t, campaignId, platform))
  REPLY()
  CLAIMS(23401, 23402, 23403, 23404, 23405))

#endif
