#pragma once
// All that the client knows of a day of guild battles: both guilds, the player and his units, missions, the schedule,
// and what the lobby, the battle screen and a strike's fight hand each other.
#include <array>
#include <map>
#include <optional>

#include "battle/GameBattle.h"
#include "data/player/OwnerGvGCorps.h"
#include "features/gvg/core/GvGCommands.h"
#include "framework/util/OfPlayer.h"

class ParamGvGRoundEffect;
struct DisputeMemberList;
struct HonorInfo;

ENUM(EnGvGSetType, SetGvG, SetPvE);  // against another guild, or a quest of that kind against the computer
ENUM(EnGvGGuild, Owner, Enemy, None);
ENUM(EnGvGRevivalCostType, Attacker, Defender);
ENUM(EnGvGUnitCondition, 生存, ライフゼロ, 全ユニットの合計);
ENUM(EnStepProceedBG, Idle, Initialize, Start, Execute, Complete);
ENUM(EnGvGAuxControl, None, WaitBattleResult, YesOnly, WaitBattleFrontResult, WaitExit);
ENUM(EnGvGBtlFState, Initialize, Idle, GoBattle, StartDipsRemain, BattleResultEnd, BossAttackStart, OpenRecoveryDialog,
     RecoveryOffenseButtonPush, RecoveryOffenseExecute, GoBossAttack, ReturnBossAttack, BattleFrontResultEnd,
     OugiListButtonPush, OugiExecute, OugiExecuteEnd, KachikomiExecuteEnd, FirendAttackEnd, GoureiExecute);
ENUM(EnStatusCode, 正常, バトルポイント不足 = -20101, チャンスタイム外のカチコミ攻撃 = -20104, 抗争未開催 = -11000,
     抗争終了 = -11001, メンテナンス = -19005);
namespace GvG {
using EnGvGStatusCode = ::EnStatusCode;  // as the protocol calls them
}
ENUM(eOugiEnableState, Enable, DuringGourei, LimitCountGourei, NotEnoughGoureiPoint, NotOpenGourei,
     NotEnoughOugiPoint = 11, NotDisadvantageState, DuringOugi, AttackTeamAllDead, UnderTreatment, EnemyChanceTime,
     EnemyDuringCoercionGourei, Impossible = 99);

// The time of the server's last value, by value and guild: later messages can arrive earlier.
class NetWSCmdUpdateTime {
public:
    ENUM(eStamp, S_ChanceAttackRestCount, S_ChainCount, S_ChainRate, S_GoreiCount, S_GoreiCounter, S_Point,
         S_DefenseUnitCount, S_UserCount, S_DefeatedCount, S_GuildRank, S_PointMax, S_BattlePoint, S_HG, S_BPMax,
         S_HGMax, S_HeatGaugePoint, S_AttackCost, S_RecoveryCost, SetParamBeforeGvGBattleDisputePoint, SetNextBgNo,
         UpdateUnitStatus, NUM);
    static void Reset();  // a battle's first values are taken, whatever clock the last one went by
    static bool Accept(int32_t stamp, int32_t guild, int64_t serverTime);  // keeps the time when it is a later one

private:
    static inline OfPlayer<std::array<std::array<int64_t, 2>, eStamp::NUM>> m_Time{};
};

// A window in which a guild may raid the other one. Its end is reported once, and again when nothing comes back.
class GvGBtlChanceTimeInfo {
public:
    GvGBtlChanceTimeInfo() = default;
    GvGBtlChanceTimeInfo(int32_t guild, DateTime limit);
    bool Update();  // has it run out?

    DateTime m_Reported;
    int32_t m_GvGGuild = EnGvGGuild::Owner;
    DateTime m_ChanceTimeLimit;
    TimeSpan m_ChanceTimeSpan;
};

struct GvGBtlStateTypes {
    ENUM(eGuild, OWNER, ENEMY, NUM);
    ENUM(eGvGBtlState, NONE, WAIT, BATTLE, TOTALING, RESULT);
    ENUM(eGvGBtlResult, NONE, WIN, LOSE, DRAW);
    ENUM(eGvGGetInfoState, NONE, GUILD_INFO_GETTING, GUILD_INFO_GETTED, BTL_INFO_INITIALIZING, BTL_INFO_INITIALIZED,
         ERROR_ALREADY_CLOSED, ERROR_OTHER, ERROR_TIMEOUT);
    ENUM(eGvGTransitionState, FIRST, BTL, FINISH);  // on the screen for the first time, away in a strike, done
    ENUM(eGvGBattleFrontState, バトルフロント画面構築中, バトルフロントイン, 戦闘中);
    ENUM(EnAttackType, eStrikeBegin, eCrisisBegin);
    using EnGvGSetType = ::EnGvGSetType;
    using eCorpType = OwnerGvGCorps::eCorpType;
    static constexpr int32_t COERCION_GOUREI_ID = 125, BOSS_KACHIKOMI_ID = 13, NEED_DEFEAT_COUNT = 20, MAX_BP = 999,
                             MISSION_NUM = 3;

    struct PlayerInfo {
        int64_t UserID = 0;
        std::string Name;
        int32_t CharaMasterID = 0;
        int16_t PostType = 0;
    };
    struct GuildInfo {
        std::string Name;
        int64_t GuildId = 0;
        int32_t EmblemNo = 1, mCharaId = 0;
        std::vector<PlayerInfo> PlayerInfoList;
        struct Honor {
            int32_t honorId = 0, year = 1970, month = 1;
        };
        Honor HonorData;  // its league title
        int32_t PointRank = 0;
        int64_t EventVivtory = 0, EventDefeat = 0;
    };
    // A time of day at which guilds may choose to fight.
    struct GvGDtList {
        int32_t type = 0;
        std::string start, end;
    };
    struct UnitInfo {
        int64_t m_UnitDbId = -1;  // -1: a fixed unit of a quest
        int32_t m_UnitMasterId = -1, m_UnitType = 0, m_UnitTextureNo = 0;
        std::string m_UnitAssetName, m_UnitPrefabName;
        int32_t BP = 0, HPMax = 1, CorpType = eCorpType::NONE;
        int32_t BeforeHP = 100, HP = 0;
    };
    struct UnitRecoveryInfo {
        int64_t RecoveryEndTime = 0;
        bool IsRecovery = false;
        float RequestWaitMargine = 0;
    };
    // Values that are taken only from a later message than the last one: SetBP(guild, value, serverTime).
#define GVG_GUARDED(Name, stamp, start)                                                                         \
    int32_t m_##Name = start;                                                                                   \
    int32_t Name() const { return m_##Name; }                                                                   \
    void Set##Name(int32_t guild, int32_t value, int64_t serverTime) {                                          \
        if (NetWSCmdUpdateTime::Accept(NetWSCmdUpdateTime::eStamp::stamp, guild, serverTime)) m_##Name = value; \
    }
    struct PlayerBtlInfo {
        bool m_FirstJoin = false;
        GVG_GUARDED(BP, S_BattlePoint, 0)
        GVG_GUARDED(BPMax, S_BPMax, 1)
        GVG_GUARDED(HG, S_HG, 0)
        GVG_GUARDED(HGMax, S_HGMax, 1)
        GVG_GUARDED(HeatGaugePoint, S_HeatGaugePoint, 0)
        GVG_GUARDED(AttackCost, S_AttackCost, 0)
        GVG_GUARDED(RecoveryCost, S_RecoveryCost, 0)
        GVG_GUARDED(ChanceAttackRestCount, S_ChanceAttackRestCount, 0)
        UnitRecoveryInfo UnitRecoveryInfoAttack, UnitRecoveryInfoDefense;
        std::vector<GvG::sOugi> UsableOugiList;
    };
    struct GuildBtlInfo {
        int32_t m_GoreiCount = 0, m_BeforeGoreiCount = 0;
        int32_t GoreiCount() const { return m_GoreiCount; }
        void SetGoreiCount(int32_t guild, int32_t value, int64_t serverTime);
        bool IsIncreaseGoreiCout() const { return m_BeforeGoreiCount < m_GoreiCount; }
        int32_t m_DefenseUnitCount = 0;
        int32_t DefenseUnitCount() const { return m_DefenseUnitCount; }
        void SetDefenseUnitCount(int32_t guild, int32_t value, int64_t serverTime);
        GVG_GUARDED(GoreiCounter, S_GoreiCounter, 0)
        GVG_GUARDED(ChainCount, S_ChainCount, 0)
        GVG_GUARDED(ChainRate, S_ChainRate, 0)
        GVG_GUARDED(Point, S_Point, 0)
        GVG_GUARDED(PointMax, S_PointMax, 0)
        GVG_GUARDED(UserCount, S_UserCount, 0)
        GVG_GUARDED(DefeatedCount, S_DefeatedCount, 0)
        GVG_GUARDED(GuildRank, S_GuildRank, 1)
        std::string EnemyName = "-----";
        int32_t EnemyPost = 1;
        std::vector<GvG::sOugiDuring> OugiDuringListToPT, OugiDuringListToGuild;
        std::vector<GvG::OugiDuringMargeInfo> OugiDuringMargeListToPT, OugiDuringMargeListToGuild;
    };
#undef GVG_GUARDED
    struct MissionInfo {
        int32_t MissionNo = 0;
        int64_t BeginTime = 0, EndTime = 0;
        const ParamGvGRoundEffect* MissionParam = nullptr;
        int32_t OwnerProgress = 0, EnemyProgress = 0, MissionTargetValue = 1;
    };
    struct RoundEffect {  // of a timed mission
        int32_t Num = 0, Status = 0, ID = 0, displayPattern = 4, Value = 1;
        int16_t secretSkillId = 1, secretSkillLevel = 1;
    };
    struct RankEffect {
        int32_t secretId = 0, secretLevel = 0;
    };
    struct GuildPointUpdateInfo {
        int32_t GuildType = EnGvGGuild::None;
        int64_t CurrentGuildPoint = 0, BeforeGuildPoint = 0, GuildPointMax = 0;
    };
    using ComboRate = GvG::GET_INFO_SYSTEM::ComboRate;
    // What a repeated strike would need. Nobody fills it yet: then the fight has no units.
    struct GvGBtlReplayContext {
        struct Guild {
            std::string Name;
            int32_t Point = 0, DefenseUnitCount = 0;
        };
        struct UserUnit {
            int64_t DbId = 0;
            int32_t HP = 0;
        };
        struct CpuUnit {
            int32_t unitNo = 0, mCharaId = 0, level = 0;
        };
        Guild GuildOwner, GuildEnemy;
        std::vector<UserUnit> SelectedUnitList;
        std::vector<CpuUnit> CpuUnitList;
        int32_t DefeatCount = 0, PointGet = 0;
        bool IsChanceTime = false;
        DateTime ChanceEndTime;
    };
};

// What each visit begins anew.
struct GvGBtlVisit : GvGBtlStateTypes {
    std::array<GuildInfo, 2> GuildInfoList;
    std::array<GuildBtlInfo, 2> GuildBtlInfoList;
    std::optional<PlayerInfo> PlayerInfoOwner;
    PlayerBtlInfo PlayerBtlInfoOwner;
    std::vector<UnitInfo> UnitInfoListOwner;             // attackers first
    std::vector<GvGBtlChanceTimeInfo> m_ChanceTimeInfo;  // at most one a guild
    std::vector<RankEffect> RankEffectList;              // what the guild's rank grants
    std::array<RoundEffect, MISSION_NUM> RoundEffectList;
    int32_t CurrentMissionIndex = -1;

    // Schedule and lobby
    DateTime NextGvGStartTime, GvGEndTime;
    bool GvGEndFlag = false, IsRaid = false;
    int32_t m_GvGBtlState = 0, m_GvGBtlResult = 0, m_GvGGetInfoState = 0;
    eGvGTransitionState m_GvGTransitionState = eGvGTransitionState::FIRST;
    int32_t gvgEventType = 1;             // 2: the war
    std::array<int32_t, 5> gvgImageId{};  // its explanation
    int32_t gvgBackImageId = 0;
    bool gvgEventNoticeFlg = false;  // it is to be explained
    int16_t DTType1st = 0, DTType2nd = 0;
    std::vector<GvGDtList> GvGDt1List, GvGDt2List;
    bool IsEnableAgencyEntry = false;  // the guild fights without its members' entry
    bool gvgRankUpdateFlg = false;
    int32_t gvgBattleFlg = 0, BoostDisputeFlg = 0;
    int64_t allyWinMarkTotal = 0, allyWinMark = 0, allyLeagueBonus = 0, allyMemberCount = 0, enemyWinMarkTotal = 0,
            enemyWinMark = 0, myWinMark = 0;
    int32_t StatusCode = 0;
    GvGBtlReplayContext ReplayCtx;

    // A strike and the front
    std::vector<sUnitData1> UnitData1;
    std::vector<sUnitData2> UnitData2;
    std::vector<sUnitData3> UnitData3;
    bool BeginAttackMySelf = false, IsEnableRecoveryComment = false, IsPlayingRecoverySeAttacker = false,
         IsPlayingRecoverySeDefender = false, BossCounterAttack = false, InterimDispOugiDialog = false,
         DisableUpdateChainCount = false;
    int32_t KachikomiOugiID = 0, KachikomiOugiLevel = 0, m_TutorialBattleNo = 0, m_ResultKillUnitNum = 0;
    // What special moves add to the player's corps, in percent
    int32_t AttackerBufOffenceTotal = 0, AttackerBufDefenseTotal = 0, DefenderBufOffenceTotal = 0,
            DefenderBufDefenseTotal = 0;
    int32_t BossFakeAppearance = -1, DefeatEnemyCountTotal = 0, m_TotalMobCount = 20, m_CurrentBgNo = 0, m_NextBgNo = 0,
            UseRecoveryComment = 0, EnemyGuildPointBeforeBattle = 0, OwnerChainCountBeforeBattle = 0,
            PlayerBackwaterFormationValue = 0, EnemyBackWaterFormationValue = 0, PlayingRecoveryLoopSe = -1;
};

// One object serves every visit of the run; Initialize begins a visit.
class GvGBtlStateContext : public Object, public GvGBtlVisit {
public:
    // --- A visit
    static GvGBtlStateContext* Instance() { return m_Instance; }  // none before CreateInstance
    static GvGBtlStateContext* CreateInstance();
    void Initialize(EnGvGSetType type);
    void SetupUnitInfoList();  // the player's guild deck
    void AddUnit(int64_t dbId, int32_t corpType);
    void SetupFixUnitInfoList(std::span<const GvGBtlReplayContext::CpuUnit> units);  // a quest's units
    void InitializeGuildInfo(int32_t guild, std::span<const DisputeMemberList> memberList);
    void InitializeGuildBtlInfo(int32_t guild, const GvG::sAttackResultGuild& initInfo, int64_t serverTime);
    void SetupMissionInfo(std::span<const GvG::sAchieveTime> achiveTimeList);
    void InitUnitStatus(std::span<const GvG::sUnitStatus> list, int64_t serverTime);
    void InitGuildPoint();

    static bool IsPvE() { return m_GvGSetType == EnGvGSetType::SetPvE; }
    static bool IsOffline() { return m_TutorialFlag || IsPvE() || m_SoloPlayFlag; }
    static bool IsPlayingGvG();  // away in a strike battle
    static inline OfPlayer<EnGvGSetType> m_GvGSetType = EnGvGSetType::SetGvG;
    static inline OfPlayer<bool> m_PvENetReq = false, m_SoloPlayFlag = false, m_TutorialFlag = false,
                                 m_UseFixUnit = false, m_IsLoading = false, m_GoBattle = false, m_BlockAttack = false;
    static inline OfPlayer<int32_t> m_ExOwnerBossCharaID = -1,
                                    m_ExEnemyBossCharaID = -1;  // shown instead of the leaders
    static inline OfPlayer<int32_t> m_GvGBtlFState = EnGvGBtlFState::Initialize,
                                    m_GvGAuxControl = EnGvGAuxControl::None, m_CrisisType = 0, GvGBattleFrontState = 0;
    static constexpr int32_t m_ExCutinCharaID = -1;  // shown in everybody's place when it is above 0

    // --- The battle's clock
    static DateTime GetNow();  // local
    static int64_t GetNowUnixTime();
    static int64_t GetClientTimeUTCms();
    static inline OfPlayer<TimeSpan> m_ClientTimeDiff;          // the server's clock less the device's
    static inline OfPlayer<std::vector<double>> m_DiffSecList;  // its samples
    static inline OfPlayer<DateTime> m_OfflineTime;             // a quest's clock stands
    static inline OfPlayer<float> m_RecoveryWaitTime = 0.5f;
    static inline OfPlayer<DateTime> BattleStart;
    static inline OfPlayer<TimeSpan> BattleTimeSpan;  // a quest's clock stands: what its strikes took

    // --- Rules that the server sends
    static inline OfPlayer<float> m_SystemRecoveryRate = 0;
    static inline OfPlayer<int32_t> m_SystemGoreiCountUpValue = 1, m_SystemRateAttackCost = 100,
                                    m_SystemRateRecoveryOffense = 100, m_SystemRateRecoveryDefense = 100;
    static inline OfPlayer<std::vector<ComboRate>> m_SystemComboRateTable;

    // --- Guilds, player, units
    GuildInfo& GuildInfoOwner() { return GuildInfoList[0]; }
    GuildInfo& GuildInfoEnemy() { return GuildInfoList[1]; }
    GuildBtlInfo& GuildBtlInfoOwner() { return GuildBtlInfoList[0]; }
    GuildBtlInfo& GuildBtlInfoEnemy() { return GuildBtlInfoList[1]; }
    std::vector<UnitInfo*> Units(int32_t corpType);

    void SetGuildStatus(int32_t guild, const GvG::sGuildAndPlayerStatus& status, int64_t serverTime);
    void UpdatePlayerStatus(int32_t guild, const GvG::sPlayerStatus& status, int64_t serverTime);
    void UpdateUnitStatus(int32_t target, std::span<const GvG::sUnitStatus> list,
                          int64_t serverTime);  // 0 all,
                                                // 1 attackers, 2 defenders
    void UpdateOneUnitStatus(const GvG::sUnitStatus& status);
    bool IsDefeatUnit(int32_t corpType);
    void RecoveryUnitLocal(int32_t corpType);
    bool IsAttackerFullHp();
    bool IsEnableRecoverAtk();
    bool IsEnableRecoverDef();
    int32_t GetBaseCost(int32_t type, int32_t unitCondition);
    int32_t GetAttackCost();
    int32_t GetRevivalCost(int32_t type);
    int32_t GetOugiAdvantageAttack() const;
    int32_t GetGuild(int64_t userID) const;  // NUM: neither
    int64_t GetUserID(int32_t guild, int32_t no) const;
    const PlayerInfo* GetPlayerInfo(int64_t userID) const;
    int32_t GetCharaID(int64_t userID) const;

    // --- Special moves and orders
    static bool IsOugiDuring(std::span<const GvG::sOugiDuring> list, int32_t id);
    static bool IsGoureiDuring(std::span<const GvG::sOugiDuring> list, int32_t id);
    bool IsOugiDuring(int32_t id) const;
    bool IsGoureiDuring(int32_t id) const;
    eOugiEnableState IsEnableKachikomiOugi(int32_t id);
    eOugiEnableState IsEnableOugi(const GvG::sOugi& ougi);
    int32_t UnlockOrderNum = 0;
    std::string GetRankEffectText() const;

    // --- Chance times, at most one a guild
    void AddChanceTime(int32_t guild, DateTime limit);
    void UpdateChanceTime();
    void RemoveChanceTime(int32_t guild);
    bool IsChanceTime(int32_t guild) const { return ChanceTime(guild); }
    TimeSpan GetChanceTimeSpan(int32_t guild) const;
    DateTime GetChaceTimeLimit(int32_t guild) const;

    // --- Missions
    std::array<MissionInfo, MISSION_NUM> MissionInfoList;
    int32_t CompMissionIndex() const;
    std::string GetMissionBody(int32_t currentIdx) const;

    // --- Schedule and lobby
    PROPERTY(int32_t, GvGBtlState, m_GvGBtlState)
    PROPERTY(int32_t, GvGBtlResult, m_GvGBtlResult)
    PROPERTY(int32_t, GvGGetInfoState, m_GvGGetInfoState)
    PROPERTY(eGvGTransitionState, GvGTransitionState, m_GvGTransitionState)
    int32_t MatchID = 0;
    bool IsGameOver();
    TimeSpan RestTime();  // also kept in ToBtlTimeSpan
    TimeSpan ToBtlTimeSpan;

    // --- A strike and the front
    static inline OfPlayer<std::optional<GameBattle::PointInfo>> PointInfo;  // of the last strike
    std::shared_ptr<const GvG::GET_SENKYOU::ParamaterRecv> m_SenkyouParam;
    int32_t m_AttackType = 0, m_ResultGetChainCount = 0, m_StepProceedBG = EnStepProceedBG::Idle;
    bool IsProceedBG() const { return m_StepProceedBG != EnStepProceedBG::Idle; }
    void CheckStartProceedBG();
    void SetNextBgNo(int32_t no, int64_t serverTime);
    int32_t BgTexNo() const;
    int32_t GetBackWaterFormationEffectValue(bool isPlayer) const;
    int32_t BP_RECOV_10_ITEM_ID() const { return IsRaid ? 130 : 26; }
    int32_t BP_RECOV_30_ITEM_ID() const { return IsRaid ? 131 : 27; }
    int32_t BP_RECOV_50_ITEM_ID() const { return IsRaid ? 132 : 28; }
    int32_t BP_RECOV_FULL_ITEM_ID() const { return IsRaid ? 134 : 30; }

    // --- What the gauges of both guilds show; they only fall
    void SetGuildPoint(int32_t guild, int64_t point);
    void SetGuildPointOwner(int64_t point) { SetGuildPoint(0, point); }
    void SetGuildPointEnemy(int64_t point) { SetGuildPoint(1, point); }
    std::vector<GuildPointUpdateInfo> m_GuildPointUpdateList;  // to be shown, the oldest first
    std::array<int64_t, 2> m_CurrentGuildPoint{}, m_BeforeGuildPoint{};
    std::array<int32_t, 2> m_CurrentChainCount{};

    // --- The sound of a recovery
    void StartRecoveryLoopSe();
    void StopRecoveryLoopSe();
    void ForceStopRecoveryLoopSe();

private:
    const GvGBtlChanceTimeInfo* ChanceTime(int32_t guild) const;
    UnitInfo* FindUnit(const GvG::sUnitStatus& status);
    void SetupOugiList(int32_t corpsNo);
    bool CoercedByEnemy() const;

    static inline OfPlayer<Ptr<GvGBtlStateContext>> m_Instance;
};
