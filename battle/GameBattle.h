#pragma once
#include <array>

#include "battle/core/BtlMasterEnums.h"
#include "engine/base/Base.h"
#include "engine/base/DateTime.h"
#include "framework/util/OfPlayer.h"

class BtlCalcReplayData;
class BtlCalcResultData;
struct PvPBattleDataClass;
struct PvPBattleResultDataClass;
struct RaidBossList;
struct RewardList;
struct RsvUnitList;
struct ScoutArenaBattleDataClass;
struct ScoutArenaBattleResultDataClass;
struct sUnitData1;
struct sUnitData2;
struct sUnitData3;

struct GameBattleTypes {
    ENUM(eQuestLong, USER_QUEST_ID, RESERVE_USER_ID, NUM);
    ENUM(eQuestInt, CORPS_NO, EVENT_ID, FOLDER_ID, QUEST_ID, QUEST_PART_ID, NPC_CHARA_ID, NPC_CHARA_LEVEL,
         COMP_REWARD_KIND, COMP_REWARD_VALUE, COMP_REWARD_COUNT, CLEAR_REWARD_KIND, CLEAR_REWARD_VALUE,
         CLEAR_REWARD_COUNT, RETRY_QUEST_NUM, THEATER_SKIP_FG, BATTLE_KIND, QUEST_TYPE, RETURN_SCENE, CLEAR_COUNT,
         BATTLE_FG, EVENT_TYPE, CONTINUE_COUNT, NUM);
    ENUM(eFriendParamList, FIRST, NEXT, NUM);
    ENUM(eQuestParamList, NOW, NEXT, NUM);
    ENUM(eReturnScene, NONE, STORY, CHARACTER, EVENT, SUB, LIMITED_QUEST, HOME, COALITION, ARENA, RAID, LIMITED_EVENT,
         CIRCLING_EVENT, VASK_STORY, HIGH_LEVEL_QUEST, SOULBOARD, GOLD_STORY, PVP_RESULT, SCOUT_ARENA_RESULT, NUM);
    ENUM(EnPvEClass, 初級 = 1, 中級, 上級);
    ENUM(eGvGStyle, NONE, RUSH, CRUSHER, SLUGGER);
    ENUM(eGvGKachikomiType, NONE = -1, CHANCE_OUGI, CHANCE, OUGI);
    ENUM(eDungeonEndType, NONE, CLEAR, FAILED);

    struct FriendParamData {
        std::string m_FriendName;
        int64_t m_ReserveUserId = -1;
        int32_t m_CharaId = -1, m_CharaLevel = 1, m_SkillLevel = 1, m_LeaderAbilityLevel = 1, m_Power = 0, m_Toku = 0,
                m_GuildFg = 0, m_FriendFg = 0;
    };
    struct QuestParamData {
        DateTime m_EndDt;
        std::string m_QuestName, m_DramaId1, m_DramaId2;
        int64_t m_UserQuestId = -1;
        int32_t m_QuestSallyType = 0, m_QuestSallyItemId = -1, m_QuestCost = 0;
    };
    struct AchieveRewardList {
        int16_t mFolderId = 0;
        int32_t kind = 0, value = 0, count = 0, levelMax = 0, level = 0, awaken = 0, transcends = 0;
    };
    struct DuringOugi {
        int32_t AbilityID = 0;
        int64_t Level = 0;
    };
    struct PointInfo {
        bool IsError = false;
        int32_t PointGet = 0, PointGetBase = 0, PointGetDefeat = 0, PointGetDefeatAll = 0, PointGetAbility = 0,
                PointGetChain = 0, ChainCount = 0, BonusChainCount = 0;
    };
    struct AIGvGBattleResultDataClass {
        int32_t bonus = 0, defeatNum = 0, chain = 0;
    };
};

// What menus and the fight hand to each other: which battle to run, and what came of it. One for the whole run.
class GameBattle : public GameBattleTypes {
public:
    static constexpr int32_t GVG_BONUS_COEFFICIENT = 10;

    static void SetParamClear();  // the first step of every launch
    static void SetParamFriendClear();
    static void SetQuestParam(bool next, const std::string& name, int64_t userQuestId, int32_t sallyType,
                              int32_t sallyItemId, int32_t cost, const std::string& dramaBefore,
                              const std::string& dramaAfter, DateTime endDate);
    static QuestParamData& GetQuestParam(bool next) { return m_QuestParamList[next]; }
    static FriendParamData& GetFriendParam(bool next) { return m_FriendParamList[next]; }
    static void SetParamFriend(const std::string& name, int32_t charaId, int32_t level, int32_t skillLevel,
                               int32_t power, int32_t toku, int32_t userType, int32_t leaderAbilityLevel);
    static void SetFriendParam(const RsvUnitList* unit, bool next);
    static void SetFriendParamCopy() { GetFriendParam(false) = GetFriendParam(true); }
    static void SetParamNpc(int32_t charaId, int32_t level);
    static void SetBtlAutoRepeat() { m_BtlAutoRepeatFg = true; }
    static void SetQuestRestNum(int32_t count) { m_QuestRestNum = count; }
    static void SetCompRewardParam(int32_t kind, int32_t value, int32_t count);
    static void SetClearRewardParam(int32_t kind, int32_t value, int32_t count);
    static void SetParamAfterBattle(eBattleResult result, int32_t areaId, bool mainQuestUnlocked, bool ultimateUnlocked,
                                    const std::string& areaName);
    static void SetParamAfterRaidBattle(eBattleResult result) { m_RaidBattleResult = result; }
    static void SetParamAfterPvPBattle(eBattleResult result);
    static void SetParamAfterScoutArenaBattle(eBattleResult result);
    static void SetParamAfterAIGvGBattle();
    static void SetParamAfterTowerBattle(eBattleResult) {}
    static void SetAchieveRewardList(std::shared_ptr<std::vector<AchieveRewardList>> list);
    static void AchieveRewardListClear();
    static void SetPvEQuestData(int32_t questMasterId, int64_t userQuestId, const std::string& questName,
                                int32_t corpsNo, bool skip, int32_t cost);
    static void SetPvEStartInfo(const std::string& folderName, const std::string& questName, int32_t corpsUseType,
                                int32_t kind1, int32_t value1, int32_t kind2, int32_t value2, int32_t kind3,
                                int32_t value3, int32_t flag1, int32_t flag2, int32_t flag3);
    static void SetPvEDrama(const std::string& before, const std::string& after);
    static void SetPvEReward(int32_t clearKind, int32_t clearValue, int32_t clearCount, int32_t compKind,
                             int32_t compValue, int32_t compCount);
    static void EndRequest();

    // The quest lists as the file of a suspended battle keeps them. Reading starts at the last record of the text and
    // changes nothing when that is damaged.
    static std::string GetSuspensionText();
    static bool SetSuspensionText(const std::string& text);
    static void DeleteSuspendedBattle();

    // --- What a screen calls before it opens the battle scene, by kind of battle
    struct Reward {
        int32_t kind = -1, value = -1, count = -1;
    };
    static void SetParamBeforeBattle(int64_t userQuestId, int32_t folderId, int32_t questId, int64_t reserveUserId,
                                     int32_t corpsNo, int32_t theaterSkip, eReturnScene returnScene,
                                     const std::string& theaterId, int32_t questType, int32_t partId,
                                     const Reward& clear, const Reward& comp, int32_t clearCount,
                                     int32_t continueCount);
    static void SetParamBeforeNextBattle(int64_t userQuestId, int32_t questId, int32_t theaterSkip, const Reward& clear,
                                         const Reward& comp);
    static void SetParamBeforeArenaBattle(int32_t eventId);
    static void SetParamBeforeRaidBattle2(const RaidBossList& boss, int32_t corpsNo);
    static void SetParamBeforeDispatchBattle(int32_t corpsNo);
    static void SetParamBeforeDungeonBattle(const std::vector<int64_t>& charaIds);
    static void SetParamBeforePvPBattle(std::shared_ptr<PvPBattleDataClass> battle);  // with the start reply
    // The player's own attack deck against the own defence deck; the level is that of the season.
    static void SetParamBeforePvPAIBattle(int32_t pvpLevel);
    static void SetParamBeforeTowerBattle(int64_t userQuestId, int32_t folderId, int32_t questId, int32_t corpsNo);
    static void SetParamBeforeScoutArenaBattle(std::shared_ptr<ScoutArenaBattleDataClass> battle);
    static void SetParamBeforeGvGAIBattle();  // the player's own guild deck against itself

    // --- The parts of a guild battle's set-up
    static void SetUnitParamBeforeGvGBattle(std::vector<sUnitData1> data1, std::vector<sUnitData2> data2,
                                            std::vector<sUnitData3> data3);
    static void SetParamBeforeGvGBattle(int32_t bgNo, std::shared_ptr<BtlCalcReplayData> replay, bool offline);
    // A log as the server keeps it: rows of 17 numbers, and 32 numbers a unit.
    static void SetParamBeforeGvGLog(int32_t randSeed, std::span<const int32_t> log, std::span<const int32_t> units);
    static void SetResultParamBeforeGvGLog(int32_t randSeed, int32_t result);
    struct GvGHeader {
        std::string ownGuild, enemyGuild;
        int32_t ownEmblem = 0, enemyEmblem = 0, ownRestUnit = 0, enemyRestUnit = 0, restTime = 0;
        std::string enemyPost, enemyName;
        eGvGStyle style = eGvGStyle::NONE;
        int32_t heatGauge = 0, chainCount = 0, chainPer = 0;
        bool pvE = false, againstComputer = false;
    };
    static void SetParamBeforeGvGBattle2(const GvGHeader& header);
    static void SetParamBeforeGvGBattle3(int32_t ownRank, int32_t enemyRank, std::vector<DuringOugi> own,
                                         std::vector<DuringOugi> enemy, const PointInfo& points);
    static void SetParamBeforeGvGBattleDisputePoint(int32_t own, int32_t ownMax, int32_t enemy, int32_t enemyMax);
    static void SetBossCharaMasterId(int32_t own, int32_t enemy);
    static void SetGvGBackWaterFormationValue(int32_t own, int32_t enemy);
    static void SetKachikomiOugiInfo(int32_t id, int32_t level) {
        m_GvGKachikomiOugiID = id, m_GvGKachikomiOugiLevel = level;
    }
    static void SetKachikomiOugiFg(bool flag) { m_GvGKachikomiOugiFg = flag; }
    static void SetGvGKachikomiType(eGvGKachikomiType type) { m_GvGKachikomiType = type; }
    static void SetBossFakeAppearance(int32_t charaId) { m_GvGFakeAppearanceID = charaId; }
    static void SetParamGvGResult(int32_t defeated) { m_GvGDefeatNum = defeated; }

    // --- Every kind of battle. Each sets only some of the lists' numbers.
    static inline OfPlayer<std::array<int64_t, eQuestLong::NUM>> m_QuestListLong{};
    static inline OfPlayer<std::array<int32_t, eQuestInt::NUM>> m_QuestListInt{};
    static inline OfPlayer<std::shared_ptr<BtlCalcResultData>> m_ResultData;
    static inline OfPlayer<eBattleResult> m_BattleResult = eBattleResult::NONE;
    static inline OfPlayer<bool> m_BtlSleepFg = false;

    // --- Quests and dispatches: what goes on after the game was closed
    static inline OfPlayer<bool> m_SuspensionFg = false;
    static inline OfPlayer<int32_t> m_SuspensionContinueNum = 0;

    // --- Quests and the tower
    static inline OfPlayer<std::array<QuestParamData, eQuestParamList::NUM>> m_QuestParamList;
    static inline OfPlayer<bool> m_BtlAutoRepeatFg = false;

    // --- Quests
    static inline OfPlayer<std::array<int32_t, eQuestInt::NUM>> m_NextQuestListInt{};
    static inline OfPlayer<std::array<FriendParamData, eFriendParamList::NUM>> m_FriendParamList;
    static inline OfPlayer<std::string> m_TheaterId, m_AreaUnlockName;
    static inline OfPlayer<int32_t> m_RetryFg = 0, m_QuestRestNum = 0;
    static inline OfPlayer<bool> m_QuestListLastFg = false, m_NextQuestFg = false, m_NextQuestReq = false,
                                 m_QuestClearFlg = false, m_NextWaitUnlockFlg = false, m_TheaterSkipFg = false,
                                 m_FriendReqestFg = true, m_CirclingBonusTimeStartFg = false,
                                 m_MainQuestUnlockFg = false, m_UltimateUnlockFg = false;
    static inline OfPlayer<int64_t> m_NextUserQuestId = -1, m_NextUserQuestId2 = -1, m_RetryUserQuestId = -1;
    static inline OfPlayer<int32_t> m_NextQuestSallyType = 0, m_NextQuestSallyItemId = -1, m_NextQuestCost = 0;
    static inline OfPlayer<int16_t> m_AreaUnlockId = 0;
    static inline OfPlayer<std::shared_ptr<std::vector<AchieveRewardList>>> m_AchieveRewardList;

    // --- The dungeon
    static inline OfPlayer<std::vector<int64_t>> m_BtlDungeonCorps;
    static inline OfPlayer<eDungeonEndType> m_DungeonEndType = eDungeonEndType::NONE;
    static inline OfPlayer<std::shared_ptr<std::vector<RewardList>>> m_DungeonRewardList, m_DungeonClearRewardList;

    // --- Raids
    static inline OfPlayer<int64_t> m_UserRaidId = -1, m_fingRaidUserId = -1;
    static inline OfPlayer<int32_t> m_RaidRarity = 1, m_RaidLevel = 1;
    static inline OfPlayer<std::string> m_QuestName, m_RaidBackImageName;
    static inline OfPlayer<eBattleResult> m_RaidBattleResult = eBattleResult::NONE;

    // --- Arenas
    static inline OfPlayer<std::shared_ptr<PvPBattleDataClass>> PvPBattleData;
    static inline OfPlayer<std::shared_ptr<ScoutArenaBattleDataClass>> ScoutArenaBattleData;
    static inline OfPlayer<std::shared_ptr<PvPBattleResultDataClass>> PvPBattleResultData;
    static inline OfPlayer<std::shared_ptr<ScoutArenaBattleResultDataClass>> ScoutArenaBattleResultData;

    // --- Guild battles
    static inline OfPlayer<int32_t> m_BgNo = -1;
    static inline OfPlayer<float> m_LimitSec = 0, m_LimitBattleRestSec = 0;
    static inline OfPlayer<void (*)()> m_GvGBattleEndAction = nullptr;
    static inline OfPlayer<eGvGKachikomiType> m_GvGKachikomiType = eGvGKachikomiType::NONE;
    static inline OfPlayer<bool> m_GvGKachikomiOugiFg = false;
    static inline OfPlayer<std::shared_ptr<std::vector<sUnitData1>>> m_GvGUnitData1;
    static inline OfPlayer<std::shared_ptr<std::vector<sUnitData2>>> m_GvGUnitData2;
    static inline OfPlayer<std::shared_ptr<std::vector<sUnitData3>>> m_GvGUnitData3;
    static inline OfPlayer<std::optional<PointInfo>> m_GvGPointInfo;
    static inline OfPlayer<std::string> m_GvGGuildNameOf, m_GvGGuildNameDf, m_GvGDfPlayerPost, m_GvGDfPlayerName;
    static inline OfPlayer<DateTime> m_GvGSetDateTime;
    static inline OfPlayer<int32_t> m_GvGGuildEmblemIdOf = 0, m_GvGGuildEmblemIdDf = 0, m_GvGGuildRestUnitOf = 0,
                                    m_GvGGuildRestUnitDf = 0, m_GvGGuildScoreOf = 0, m_GvGGuildScoreOfMax = 0,
                                    m_GvGGuildScoreDf = 0, m_GvGGuildScoreDfMax = 0, m_GvGRestTime = 0,
                                    m_GvGDefeatNum = 0, m_GvGFakeAppearanceID = 0, m_GvGKachikomiOugiID = 0,
                                    m_GvGKachikomiOugiLevel = 0, m_GvGHeatGaugeOf = 0, m_GvGChainCount = 0,
                                    m_GvGChainPer = 0, m_GvGBossCharaMasterIDOf = 0, m_GvGBossCharaMasterIDDf = 0,
                                    m_GvGPlayerBackwaterFormationValue = 0, m_GvGEnemyBackWaterFormationValue = 0;

    // --- Logged guild battles
    static inline OfPlayer<std::shared_ptr<BtlCalcReplayData>> m_ReplayData;
    static inline OfPlayer<int32_t> m_GvGReplayBattleResult = 0, m_GvGGuildRankOf = 1, m_GvGGuildRankDf = 1;
    static inline OfPlayer<eGvGStyle> m_GvGBattleStyle = eGvGStyle::NONE;
    static inline OfPlayer<std::vector<DuringOugi>> m_GvGOugiListOf, m_GvGOugiListDf;

    // --- The own guild against itself
    static inline OfPlayer<bool> m_GvGAIBattle = false, m_GvGAIBattleRetire = false, m_IsAIBattle = false;
    static inline OfPlayer<std::optional<AIGvGBattleResultDataClass>> AIGvGBattleResultData;

    // --- Guild battles against the computer's guilds
    static inline OfPlayer<bool> m_IsPvE = false, m_PvEEventSkip = false, m_PvEWon = false,
                                 m_DisableAddParamEffect = false;
    static inline OfPlayer<EnPvEClass> m_PvEClass = EnPvEClass::初級;
    static inline OfPlayer<int32_t> m_PvEQuestMasterId = -1, m_PvECost = 0, m_PvECorpsUseType = 0;
    static inline OfPlayer<int64_t> m_PvEUserQuestId = 0;
    static inline OfPlayer<int16_t> m_PvECorpsNo = 0;
    static inline OfPlayer<std::string> m_PvEBeforeDramaID, m_PvEAfterDramaID, m_PvEForderName, m_PvEQuestName;
    static inline OfPlayer<int32_t> m_PvEClRewardKind = -1, m_PvEClRewardValue = -1, m_PvEClRewardCount = -1,
                                    m_PvECompRewardKind = -1, m_PvECompRewardValue = -1, m_PvECompRewardCount = -1;
    static inline OfPlayer<int32_t> m_PvEAttainKind1 = 0, m_PvEAttainVal1 = 0, m_PvEAttainKind2 = 0,
                                    m_PvEAttainVal2 = 0, m_PvEAttainKind3 = 0, m_PvEAttainVal3 = 0, m_PvEAttainFlg1 = 0,
                                    m_PvEAttainFlg2 = 0, m_PvEAttainFlg3 = 0;
};
