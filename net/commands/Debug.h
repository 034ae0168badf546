#if !defined(COMMANDS_DEBUG) || defined(COMMANDS_AGAIN)
#define COMMANDS_DEBUG
#include "net/Command.h"
// clang-format off

COMMAND(NetDebugLogin, "/Debug/login",
  KEYS((std::string, loginId), (int32_t, platform))
  REPLY((int64_t, userId), (std::string, userName, sid), (int64_t, seqId), (std::string, code))
  CLAIMS(10201)
  CODES(10206, 10101))
COMMAND(NetDebugRegistLoginId, "/Debug/registLoginId",
  KEYS((std::string, loginId))
  REPLY((int64_t, userId)))
COMMAND(NetDebugRegistUserName, "/Debug/registUserName",
  KEYS((std::string, loginId, userName))
  REPLY((int64_t, userId), (std::string, userName, sid, code))
  CLAIMS(10108)
  CODES(10205, 10201, 10203, 20109))
COMMAND(NetDebugRegistPluUser, "/Debug/registPluUser",
  KEYS((std::string, loginId, userNum), (int16_t, sameGuild), (std::vector<int32_t>, registCharacter), (int16_t, setGvgCorps))
  REPLY((int64_t, userId), (std::string, userName), (int64_t, guildId))
  CODES(10205, 10201, 10203, 10108, 20109))
COMMAND(NetDebugResetUuid, "/Debug/resetUuid",
  KEYS((std::string, uuid))
  REPLY())
COMMAND(NetDebugEditUserMaterial, "/Debug/editUserMaterial",
  KEYS((int64_t, funds), (int32_t, sallyPoint, magicStone, magicStoneBuy, virtues, bp))
  REPLY())
COMMAND(NetDebugGetPlayerExperience, "/Debug/getPlayerExperience",
  KEYS((int32_t, growExperience))
  REPLY())
COMMAND(NetDebugResetLoginBonus, "/Debug/resetLoginBonus",
  KEYS()
  REPLY())
COMMAND(NetDebugSetLoginBonus, "/Debug/setLoginBonus",
  KEYS((int32_t, days))
  REPLY())
COMMAND(NetDebugSendPresent, "/Debug/sendPresent",
  KEYS((std::string, messageId, param1, param2, param3), (int16_t, rewardKind), (int32_t, rewardValue, rewardCount), (int16_t, rewardLevel, rewardAwaken, rewardTranscends), (int32_t, recordNum))
  REPLY())
COMMAND(NetDebugEditTutorialDebug, "/Debug/editTutorialDebug",
  KEYS((int32_t, tutorialId, endFlg))
  REPLY())
COMMAND(NetDebugTutorialAllClearDebug, "/Debug/tutorialAllClearDebug",
  KEYS()
  REPLY())
COMMAND(NetDebugSetAchieve, "/Debug/setAchieve",
  KEYS((int32_t, achieveId), (int64_t, qualityCount))
  REPLY())
COMMAND(NetDebugResetAchieve, "/Debug/resetAchieve",
  KEYS()
  REPLY())
COMMAND(NetDebugRegistFollowFollower, "/Debug/registFollowFollower",
  KEYS((int16_t, type), (int32_t, count))
  REPLY())
COMMAND(NetDebugExecLike, "/Debug/execLike",
  KEYS((int64_t, target_user_id), (int32_t, count))
  REPLY())
COMMAND(NetDebugOwnerRewardReset, "/Debug/ownerRewardReset",
  KEYS((int32_t, updownType))
  REPLY())
COMMAND(NetDebugUnlockUserQuest, "/Debug/unlockUserQuest",
  KEYS((int16_t, questType))
  REPLY())
COMMAND(NetDebugUnlockQuestId, "/Debug/unlockQuestId",
  KEYS((int16_t, questType), (int32_t, mQuestId))
  REPLY())
COMMAND(NetDebugRegistCharacter, "/Debug/registCharacter",
  KEYS((int32_t, characterId, level, awaken, transcends))
  REPLY((int64_t, userCharacterId)))
COMMAND(NetDebugRegistCharacters, "/Debug/registCharacters",
  RECORD(sUserCharacterIdList, (int64_t, userCharacterId))
  KEYS((std::vector<int32_t>, characterId, level, awaken, transcends))
  REPLY((ReplyList<sUserCharacterIdList>, userCharacterIdList)))
COMMAND(NetDebugRegistGachaCharacters, "/Debug/registGachaCharacters",
  RECORD(sUserCharacterIdList, (int64_t, userCharacterId))
  KEYS((int32_t, level, awaken, transcends))
  REPLY((ReplyList<sUserCharacterIdList>, userCharacterIdList)))
COMMAND(NetDebugStrengthCharacters, "/Debug/strengthCharacters",
  KEYS((std::vector<int64_t>, userCharacterIdList), (std::vector<int32_t>, level))
  REPLY())
COMMAND(NetDebugFullMaxCharacters, "/Debug/fullMaxCharacters",
  KEYS()
  REPLY())
COMMAND(NetDebugfullMaxCharactersWithExSkill, "/Debug/fullMaxCharactersWithExSkill",
  KEYS()
  REPLY())
COMMAND(NetDebugEditLearnSkill, "/Debug/editLearnSkill",
  KEYS((int64_t, characterId), (int32_t, learnCharacterId), (int16_t, exFlg, skillLv))
  REPLY((ReplyList<UserCharaList>, userCharaList)))
COMMAND(NetDebugSetExtraSkillLevel, "/Debug/setExtraSkillLevel",
  KEYS((int64_t, userCharacterId), (int16_t, panelType, level))
  REPLY())
COMMAND(NetDebugOpenSoulBoard, "/Debug/openSoulBoardMulti",
  KEYS((int64_t, userCharacterId), (std::vector<int64_t>, soulBoardId))
  REPLY())
COMMAND(NetDebugOpenSoulBoardAll, "/Debug/openSoulBoardAll",
  KEYS((int64_t, userCharacterId), (int16_t, lvMaxFlg))
  REPLY())
COMMAND(NetDebugUpdBondPoint, "/Debug/updBondPoint",
  KEYS((std::vector<int32_t>, charaGroupNo, bondPoint))
  REPLY((ReplyList<CharaBondList>, charaBondList), (ReplyList<UserBondList>, userBondList)))
COMMAND(NetDebugRegistUserItem, "/Debug/registUserItem",
  KEYS((int32_t, itemId, count))
  REPLY((int64_t, userItemId)))
COMMAND(NetDebugRegistUserItems, "/Debug/registUserItems",
  RECORD(sUserItemIdList, (int64_t, userItemId))
  KEYS((std::vector<int32_t>, itemId, count))
  REPLY((ReplyList<sUserItemIdList>, userItemIdList)))
COMMAND(NetDebugRegistUserEquip, "/Debug/registUserEquip",
  KEYS((std::vector<int32_t>, equipId, count))
  REPLY((ReplyList<UserEquipList>, userEquipList)))
COMMAND(NetDebugfullMaxEquipments, "/Debug/fullMaxEquipments",
  KEYS()
  REPLY())
COMMAND(NetDebugEditEquipLv, "/Debug/editEquipLv",
  KEYS((std::vector<int64_t>, userEquipIdList), (std::vector<int32_t>, level))
  REPLY())
COMMAND(NetDebugEditEquipAbilityLv, "/Debug/editEquipAbilityLv",
  KEYS((std::vector<int64_t>, userEquipIdList), (std::vector<int32_t>, abilityLevel))
  REPLY())
COMMAND(NetDebugUpdEquipPotentialAbility, "/Debug/updEquipPotentialAbility",
  KEYS((int64_t, userEquipId), (std::vector<int32_t>, updatePotentialAbilityList))
  REPLY()
  CODES(22410))
COMMAND(NetDebugUpdEquipOpenPotentialAbility, "/Debug/updEquipOpenPotentialAbility",
  KEYS((int64_t, userEquipId), (int32_t, itemId), (std::vector<int16_t>, drawSlotFlgList))
  REPLY()
  CODES(22410, 22411, 22412))
COMMAND(NetDebugEditScoutGage, "/Debug/editScoutGage",
  KEYS((int32_t, gachaKind, scoutGage))
  REPLY())
COMMAND(NetDebugBuyMagicStoneLineup, "/Debug/buyMagicStoneLineup",
  KEYS((int32_t, shopLineupId))
  REPLY((ReplyList<CommonList>, commonList)))
COMMAND(NetDebugUpdBuyCount, "/Debug/updBuyCount",
  KEYS((int32_t, shopType), (std::vector<int32_t>, shopLineupId, buyCount))
  REPLY())
COMMAND(NetDebugEditGuildRank, "/Debug/editGuildRank",
  KEYS((int16_t, setRank), (int64_t, guildId))
  REPLY())
COMMAND(NetDebugEditGvgRank, "/Debug/editGvgRank",
  KEYS((int16_t, gvgRank), (int64_t, guildId))
  REPLY())
COMMAND(NetDebugResetGuildWalkOut, "/Debug/resetGuildWalkOut",
  KEYS((int64_t, guildId))
  REPLY())
COMMAND(NetDebugUpdGuildLock, "/Debug/updGuildLock",
  KEYS((int64_t, guildId), (int16_t, lockFlg, lockTimeout))
  REPLY())
COMMAND(NetDebugEditBossCharacter, "/Debug/editBossCharacter",
  KEYS((int32_t, mCharaId))
  REPLY())
COMMAND(NetDebugSetUserLegion, "/Debug/setUserLegion",
  KEYS((int32_t, legionId))
  REPLY())
COMMAND(NetDebugEditLegionChangeLimit, "/Debug/editLegionChangeLimit",
  KEYS((std::string, limitDate))
  REPLY())
COMMAND(NetDebugClearChangeLimit, "/Debug/getLegionClearChangeLimit",
  KEYS()
  REPLY())
COMMAND(NetDebugEditLegionCollection, "/Debug/editLegionCollection",
  KEYS((int32_t, collectionId))
  REPLY())
COMMAND(NetDebugEditLegionFeverGauge, "/Debug/editLegionFeverGauge",
  KEYS((int64_t, editPoint))
  REPLY())
COMMAND(NetDebugEditLegionLoveLevel, "/Debug/editLegionLoveLevel",
  KEYS((int32_t, loveLevel))
  REPLY())
COMMAND(NetDebugGetLegionTargetFeverPoint, "/Debug/getLegionTargetFeverPoint",
  KEYS()
  REPLY((int64_t, targetFeverPoint)))
COMMAND(NetDebugEditRaidBossLv, "/Debug/editRaidBossLv",
  KEYS((int16_t, rarity, lv))
  REPLY())
COMMAND(NetDebugEditRaidBossKillCount, "/Debug/editRaidBossKillCount",
  KEYS((int16_t, rarity), (int32_t, count))
  REPLY())
COMMAND(NetDebugUpdRaidPoint, "/Debug/updRaidPoint",
  KEYS((int32_t, point))
  REPLY())
COMMAND(NetDebugRegistRaidItem, "/Debug/registRaidItem",
  KEYS((int16_t, drawType), (int32_t, count))
  REPLY())
COMMAND(NetDebugEditPrevPvpRank, "/Debug/editPrevPvpRank",
  KEYS((int64_t, target_user_id), (int32_t, rank))
  REPLY())
COMMAND(NetDebugUnlockUserArea, "/Debug/unlockUserArea",
  KEYS((int16_t, areaId))
  REPLY())
COMMAND(NetDebugEditAreaLv, "/Debug/editAreaLv",
  KEYS((int16_t, areaId, lv))
  REPLY())
COMMAND(NetDebugSetTroubleDispatch, "/Debug/setTroubleDispatch",
  KEYS((int16_t, areaId, storeId), (int32_t, troubleId))
  REPLY((ReplyList<DispatchList>, dispatchList)))
COMMAND(NetDebugRegistUserHostess, "/Debug/registUserHostess",
  KEYS((int32_t, hostessId, count))
  REPLY())
COMMAND(NetDebugChgUserHostessIntimacy, "/Debug/chgUserHostessIntimacy",
  KEYS((int32_t, hostessId, intimacy))
  REPLY())
COMMAND(NetDebugResetWorkHostess, "/Debug/resetWorkHostess",
  KEYS()
  REPLY())
COMMAND(NetDebugEditShrineFlag, "/Debug/editShrineFlag",
  KEYS()
  REPLY())
COMMAND(NetDebugEditShrineLastVisitDt, "/Debug/editShrineLastVisitDt",
  KEYS((int16_t, isVisited))
  REPLY())
COMMAND(NetDebugUpdEventPoint, "/Debug/updEventPoint",
  KEYS((int32_t, point), (int64_t, target_user_id))
  REPLY())
COMMAND(NetDebugUpdEventPointAllUser, "/Debug/updEventPointAllUser",
  KEYS((int32_t, type))
  REPLY())
COMMAND(NetDebugUpdTowerEventPoint, "/Debug/updTowerEventPoint",
  KEYS((int32_t, point, kind), (int64_t, target_user_id))
  REPLY())
COMMAND(NetDebugUpdTowerEventPointAllUser, "/Debug/updTowerEventPointAllUser",
  KEYS((int32_t, type, kind))
  REPLY())
COMMAND(NetDebugUpdTowerFirstDataDelete, "/Debug/updTowerFirstDataDelete",
  KEYS((int32_t, type), (int64_t, target_user_id))
  REPLY())
COMMAND(NetDebugUpdTowerFirstPoint, "/Debug/updTowerFirstPoint",
  KEYS((int32_t, point))
  REPLY())
COMMAND(NetDebugUpdTowerPoint, "/Debug/updTowerPoint",
  KEYS((int32_t, cost), (int64_t, target_user_id))
  REPLY())
COMMAND(NetDebugUpdCircleNum, "/Debug/updCircleNum",
  KEYS((int32_t, circleNum))
  REPLY())
COMMAND(NetDebugUpdCircleTime, "/Debug/updCircleTime",
  KEYS((int32_t, remainTime), (int16_t, timeType))
  REPLY())
COMMAND(NetDebugUpdCirclBonusPoint, "/Debug/updCirclBonusPoint",
  KEYS((int32_t, bonusPoint))
  REPLY())
COMMAND(NetDebugUpdCirclSelectSquare, "/Debug/updCirclSelectSquare",
  KEYS((int16_t, squareId), (int32_t, mQuestId))
  REPLY())
COMMAND(NetDebugSquareReset, "/Debug/squareReset",
  KEYS()
  REPLY())
COMMAND(NetDebugUpdQuestScratchPoint, "/Debug/updQuestScratchPoint",
  KEYS((int32_t, point))
  REPLY())
COMMAND(NetDebugExecScoutArenaCharaActive, "/Debug/execScoutArenaCharaActive",
  KEYS((int32_t, charaId, allGetFlg))
  REPLY((ReplyList<UserCharaList>, userCharaList)))
COMMAND(NetDebugGetScoutArenaCharaInfo, "/Debug/getScoutArenaCharaInfo",
  RECORD(sCharaIdList, (int32_t, charaId))
  KEYS()
  REPLY((ReplyList<sCharaIdList>, charaIdList)))
COMMAND(NetDebugUpdScoutArenaRankingPoint, "/Debug/updScoutArenaRankingPoint",
  KEYS((int64_t, target_user_id), (int32_t, point))
  REPLY())
COMMAND(NetDebugCroproCompletionMission, "/Debug/croproCompletionMission",
  KEYS((int32_t, campaignId), (std::string, triggerId))
  REPLY()
  CODES(22410))
COMMAND(NetDebugCroproCompletionMisson, "/Debug/croproCompletionMisson",
  KEYS((int32_t, campaignId), (std::string, triggerId))
  REPLY()
  CODES(22410))
COMMAND(NetDebugCroproResetMission, "/Debug/croproResetMission",
  KEYS((int32_t, campaignId), (std::string, triggerId))
  REPLY()
  CODES(22410))
COMMAND(NetDebugCroproResetMisson, "/Debug/croproResetMisson",
  KEYS((int32_t, campaignId), (std::string, triggerId))
  REPLY()
  CODES(22410))
COMMAND(NetDebugCroproRemoveRegisterId, "/Debug/croproRemoveRegisterId",
  KEYS((int32_t, campaignId))
  REPLY()
  CODES(22410))

#endif
