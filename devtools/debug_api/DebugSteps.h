/*
 * Turns plain arguments into debug requests: two macros stamp out a small step type for each
 * command. The arguments fill the command's Keys by position or by field name;
 * MenuDebugUpdTowerRankingPoint takes user, kind, point but fills point, kind, target_user_id.
 * MenuDebugRegistUserEquipAccess puts single values in braces to make lists of one, where
 * DebugRegistEquipAccess passes whole lists to the same command. STEP leaves the reply in the
 * command, whereas EQUIP_STEP has no data() and hands the equipment to GameUser. At the end, a com
 * and its stack wrap one such step.
 */
#pragma once
#include "data/player/GameUser.h"
#include "net/CommonAccess.h"
#include "net/GameNetGeneral.h"
#include "net/commands/Debug.h"

// The requests with which developers change the player's state, one a command: each sends what it was made with in its
// first ContMain. No failure is claimed. What the reply brought stands in data().
#define STEP(Name, Command, Arguments, ...)                                                           \
    struct Name : Access<Command> {                                                                   \
        explicit Name Arguments : Access<Command>(Command::Keys{__VA_ARGS__}) {}                      \
        const Command::DecodeData& data() const { return static_cast<Command&>(*GetPostBase()).data; } \
    };
// The reply has all the equipment that the player now owns.
#define EQUIP_STEP(Name, Arguments, ...)                                                                        \
    struct Name : Access<NetDebugRegistUserEquip> {                                                             \
        explicit Name Arguments                                                                                 \
            : Access(NetDebugRegistUserEquip::Keys{__VA_ARGS__}, [](NetDebugRegistUserEquip& command) {         \
                  GameUser::SetEquipParamAccess(command.data.userEquipList);                                    \
              }) {}                                                                                             \
    };
using Int16s = std::vector<int16_t>;
using Int32s = std::vector<int32_t>;
using Int64s = std::vector<int64_t>;

// clang-format off
// --- Of the developer menu
STEP(MenuDebugBossCharacterAccess, NetDebugEditBossCharacter, (int32_t character), character)
STEP(MenuDebugChgUserHostessIntimacyAccess, NetDebugChgUserHostessIntimacy, (int32_t hostess, int32_t num), hostess, num)
STEP(MenuDebugClearCroproMissionAccess, NetDebugCroproCompletionMission, (int32_t campaign, std::string trigger), campaign, trigger)
STEP(MenuDebugCroproMissionResetAccess, NetDebugCroproResetMission, (int32_t campaign, std::string trigger), campaign, trigger)
STEP(MenuDebugEditEquipAbilityLvAccess, NetDebugEditEquipAbilityLv, (int64_t equip, int32_t level), {equip}, {level})
STEP(MenuDebugEditEquipLvAccess, NetDebugEditEquipLv, (int64_t equip, int32_t level), {equip}, {level})
STEP(MenuDebugEditGuildRankAccess, NetDebugEditGuildRank, (int16_t rank), .setRank = rank)
STEP(MenuDebugEditGvGRankAccess, NetDebugEditGvgRank, (int16_t rank), .gvgRank = rank)
STEP(MenuDebugEditLegionChangeLimit, NetDebugEditLegionChangeLimit, (std::string time), time)
STEP(MenuDebugEditLegionCollection, NetDebugEditLegionCollection, (int32_t collection), collection)
STEP(MenuDebugEditLegionFeverGauge, NetDebugEditLegionFeverGauge, (int64_t point), point)
STEP(MenuDebugEditLegionLoveLevel, NetDebugEditLegionLoveLevel, (int32_t level), level)
STEP(MenuDebugEditRaidBossKillCountAccess, NetDebugEditRaidBossKillCount, (int16_t rarity, int32_t count), rarity, count)
STEP(MenuDebugEditRaidBossLvAccess, NetDebugEditRaidBossLv, (int16_t rarity, int16_t level), rarity, level)
STEP(MenuDebugEditScoutGageAccess, NetDebugEditScoutGage, (int32_t gacha, int32_t gauge), gacha, gauge)
STEP(MenuDebugEditTutorialDebugAccess, NetDebugEditTutorialDebug, (int32_t tutorial, int32_t ended), tutorial, ended)
STEP(MenuDebugEditUserMaterialAccess, NetDebugEditUserMaterial,
     (int64_t money, int32_t virtues, int32_t sally, int32_t freeStones, int32_t paidStones, int32_t battle),
     .funds = money, .sallyPoint = sally, .magicStone = freeStones, .magicStoneBuy = paidStones, .virtues = virtues, .bp = battle)
STEP(MenuDebugEquipEditPotentialAbilityAccess, NetDebugUpdEquipPotentialAbility, (int64_t equip, Int32s abilities), equip, abilities)
STEP(MenuDebugEquipOpenPotentialAbilityAccess, NetDebugUpdEquipOpenPotentialAbility, (int64_t equip, int32_t item, Int16s slots), equip, item, slots)
STEP(MenuDebugExecScoutArenaCharaActiveAccess, NetDebugExecScoutArenaCharaActive, (int32_t chara, int32_t all), chara, all)
STEP(MenuDebugFullMaxCharacters, NetDebugFullMaxCharacters, ())
STEP(MenuDebugFullMaxCharactersWithExSkill, NetDebugfullMaxCharactersWithExSkill, ())
STEP(MenuDebugFullMaxEquipments, NetDebugfullMaxEquipments, ())
STEP(MenuDebugGetCharaExpAccess, NetDebugStrengthCharacters, (int64_t card, int32_t level), {card}, {level})
STEP(MenuDebugGetLegionTargetFeverPoint, NetDebugGetLegionTargetFeverPoint, ())
STEP(MenuDebugGetPlayerExpAccess, NetDebugGetPlayerExperience, (int32_t experience), experience)
STEP(MenuDebugGetScoutArenaCharaInfo, NetDebugGetScoutArenaCharaInfo, ())
STEP(MenuDebugOpenSoulBoardAllAccess, NetDebugOpenSoulBoardAll, (int64_t unit, int16_t toTop), unit, toTop)
STEP(MenuDebugOwnerRewardResetAccess, NetDebugOwnerRewardReset, (int32_t pattern), pattern)
STEP(MenuDebugRegistCharacterAccess, NetDebugRegistCharacter, (int32_t chara, int32_t level, int32_t awaken, int32_t transcends), chara, level, awaken, transcends)
STEP(MenuDebugRegistRaidItemAccess, NetDebugRegistRaidItem, (int16_t drawType, int32_t count), drawType, count)
EQUIP_STEP(MenuDebugRegistUserEquipAccess, (int32_t equip, int32_t count), {equip}, {count})
STEP(MenuDebugRegistUserHostessAccess, NetDebugRegistUserHostess, (int32_t hostess, int32_t num), hostess, num)
STEP(MenuDebugRegistUserItemAccess, NetDebugRegistUserItem, (int32_t item, int32_t num), item, num)
STEP(MenuDebugRemoveRegisterIdAccess, NetDebugCroproRemoveRegisterId, (int32_t campaign), campaign)
STEP(MenuDebugRemoveTowerFirstArrivalRewardInfo, NetDebugUpdTowerFirstDataDelete, (int64_t user, int32_t type), .type = type, .target_user_id = user)
STEP(MenuDebugResetLoginBonusAccess, NetDebugResetLoginBonus, ())
STEP(MenuDebugResetWorkHostessAccess, NetDebugResetWorkHostess, ())
STEP(MenuDebugSetExtraSkillLevelAccess, NetDebugSetExtraSkillLevel, (int64_t card, int16_t panel, int16_t level), card, panel, level)
STEP(MenuDebugSetTroubleDispatchAccess, NetDebugSetTroubleDispatch, (int16_t area, int16_t tenant, int32_t trouble), area, tenant, trouble)
STEP(MenuDebugSetUserLegionAccess, NetDebugSetUserLegion, (int32_t legion), legion)
STEP(MenuDebugSkillLearnAccess, NetDebugEditLearnSkill, (int64_t card, int32_t learnFrom, int16_t ex, int16_t level), card, learnFrom, ex, level)
STEP(MenuDebugSquareResetAccess, NetDebugSquareReset, ())
STEP(MenuDebugUnlockUserAreaAccess, NetDebugUnlockUserArea, (int16_t area), area)
STEP(MenuDebugUnlockUserStoreAccess, NetDebugEditAreaLv, (int16_t store, int16_t level), store, level)
STEP(MenuDebugUpdBondPointAccess, NetDebugUpdBondPoint, (Int32s cards, Int32s points), cards, points)
STEP(MenuDebugUpdCircleNumAccess, NetDebugUpdCircleNum, (int32_t point), point)
STEP(MenuDebugUpdCircleTimeAccess, NetDebugUpdCircleTime, (int32_t second, int16_t type), second, type)
STEP(MenuDebugUpdGuildLockAccess, NetDebugUpdGuildLock, (int64_t guild, int16_t lock, int16_t time), guild, lock, time)
STEP(MenuDebugUpdQuestScratchPointAccess, NetDebugUpdQuestScratchPoint, (int32_t count), count)
STEP(MenuDebugUpdRaidPointAccess, NetDebugUpdRaidPoint, (int32_t count), count)
STEP(MenuDebugUpdScoutArenaRankingPoint, NetDebugUpdScoutArenaRankingPoint, (int64_t user, int32_t point), user, point)
STEP(MenuDebugUpdTowerRankingPoint, NetDebugUpdTowerEventPoint, (int64_t user, int32_t kind, int32_t point), .point = point, .kind = kind, .target_user_id = user)
STEP(MenuDebugUpdTowerStamina, NetDebugUpdTowerPoint, (int64_t user, int32_t stamina), .cost = stamina, .target_user_id = user)

// --- Others
STEP(DebugEditShrineFlagAccess, NetDebugEditShrineFlag, ())
STEP(DebugEditShrineLastVisitDtAccess, NetDebugEditShrineLastVisitDt, (int16_t visit), visit)
STEP(DebugRegistCharactersAccess, NetDebugRegistCharacters, (Int32s chara_id, Int32s level, Int32s awaken, Int32s transcends), chara_id, level, awaken, transcends)
EQUIP_STEP(DebugRegistEquipAccess, (Int32s equip_id, Int32s count), equip_id, count)
STEP(DebugRegistFollowFollowerAccess, NetDebugRegistFollowFollower, (int16_t type, int32_t count), type, count)
STEP(DebugRegistGachaCharaAccess, NetDebugRegistGachaCharacters, (int32_t lvl, int32_t trans), .level = lvl, .transcends = trans)
STEP(DebugRegistItemsAccess, NetDebugRegistUserItems, (Int32s item_id, Int32s count), item_id, count)
STEP(DebugSetAchieveAccess, NetDebugSetAchieve, (int32_t achieveId, int64_t qualityCount), achieveId, qualityCount)
STEP(DebugTutorialAllClearDebugAccess, NetDebugTutorialAllClearDebug, ())
STEP(DebugUnlockQuestIdAccess, NetDebugUnlockQuestId, (int16_t questType, int32_t questId), questType, questId)
STEP(DebugUnlockUserQuestAccess, NetDebugUnlockUserQuest, ())
STEP(DebugUpdCirclBonusPointAccess, NetDebugUpdCirclBonusPoint, (int32_t point), point)
STEP(DebugUpdCirclSelectSquareAccess, NetDebugUpdCirclSelectSquare, (int16_t square_id, int32_t quest_id), square_id, quest_id)
// clang-format on
#undef STEP
#undef EQUIP_STEP

// Sets how far a mission has come, once. Its stack shows nothing and leaves by itself.
class DebugSetAchieveCom : public CommonAccessCom {
public:
    // Must run before CreateAccess, which reads these fields at the moment it is called; otherwise
    // the request carries id 0 and quality 0. Nothing is checked here, so zero and negative
    // numbers go on as they are. A second call replaces both values, but a step that has already
    // been made keeps the old ones, because its constructor took them by value.
    void SetData(int32_t id, int64_t quality) { m_Id = id, m_quality = quality; }

protected:
    // Passes the stored pair on as the step's two constructor arguments: SetData(7, 30) leads to
    // DebugSetAchieveAccess(7, 30) and so to Keys{7, 30}. The order is what ties a number to its
    // field, as this command is filled by position and not by field name. Each call makes a new
    // step from the values held then.
    Ptr<GameNetStepBase> CreateAccess() override { return New<DebugSetAchieveAccess>(m_Id, m_quality); }

private:
    // Zero is only what stands here before SetData; it is sent like any other id, not treated as a
    // sign that nothing was set.
    int32_t m_Id = 0;
    // Stays 64 bits wide from the stack through to the step's argument, so a value such as
    // 3000000000, beyond the range of int32_t, arrives whole. Narrowing one link of that chain
    // would cut it, because the calls in between use parentheses, which convert without an error.
    int64_t m_quality = 0;
};
// Carries the pair from whoever opens the stack to the com that sends it. The com does not exist
// yet when the stack is constructed, so the values wait here, ComInsert copies them into the com,
// and the com copies them into the step. A further value to send has to be added at each of these
// places as well as in the STEP line.
class DebugSetAchieveComStack : public MenuStackBase {
public:
    // There is no default constructor, so a stack cannot be made without saying what to send.
    DebugSetAchieveComStack(int32_t id, int64_t quality) : m_Id(id), m_Quality(quality) {}
    // Creating and filling happen in one statement, so the com has its values before this hook
    // ends. If the hook ran again, it would ask for another com with the same pair.
    void ComInsert() override { ComCreate<DebugSetAchieveCom>()->SetData(m_Id, m_Quality); }
    // A bare MenuBaseCom is enough, since there is nothing to draw or press; it is given this
    // stack as its ComStack, which ties the two together. The id and the quality do not pass
    // through it.
    void MenuInsert() override { MenuCreate<MenuBaseCom>()->ComStack = this; }

private:
    // Both values are set by the constructor and only read after that, so the stack keeps its pair
    // even if the com's copy changes.
    int32_t m_Id;
    int64_t m_Quality;
};
