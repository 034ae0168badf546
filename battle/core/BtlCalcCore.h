#pragma once
// The fight's way to everything outside it: the master data, the screen, the launch data and the result. The battle
// scene's BtlCalcMain is one of these with a real view; a fight without a screen uses it as it stands.
#include "battle/core/BtlCalcResultData.h"
#include "battle/core/BtlCalcUnitSet.h"
#include "battle/core/BtlRules.h"
#include "battle/core/BtlView.h"

class BtlCalcBattleMain;
class BtlCalcReplayData;
class BtlCalcUnitData;

struct BtlCalcMainTypes {
    ENUM(eStepMain, NONE = -1, INIT_START, INIT_VOICE_LOAD, INIT_WAVE_START, INIT_WAVE_LOAD, CONT_BATTLE_OPENING_MAIN,
         CONT_WAVE_START_MAIN, CONT_BATTLE_MAIN, WAVE_AFTER_INTERVAL, CONT_WAVE_CUTIN_MAIN, WAVE_FINISH,
         CONT_PAUSE_MAIN, CONT_RESULT_MAIN, CONT_CONTINUE_MAIN, CONT_RETIRE_MAIN, CONT_GVG_SKIP_MAIN, INIT_CONTINUE,
         FINISH_ALL, NEXT_QUEST_BEFORE_CUTIN, NUM);
    ENUM(eEffectType, DRAIN_DAMAGE, REFLECTION, BUF_RECOVERY, DEBUF_RECOVERY, IMMORTALITY, BARRIER_END, SPECIAL_REVIVE,
         SKILL_COOL_TIME_ADD, SKILL_COOL_TIME_SUB, HA_COOL_TIME_UP, HA_COOL_TIME_DOWN, NUM);
    ENUM(eGvGKachikomiType, NONE = -1, CHANCE_OUGI, CHANCE, OUGI);
};

// What the battle is launched with, by value. Times in seconds.
struct BtlLaunch {
    int32_t m_BattleKind = eBattleKind::QUEST;
    int32_t m_QuestType = 0;
    int32_t m_OptionBtlSpeed = 0;  // as stored for this battle kind
    int32_t m_OptionBtlAuto = 0;   // eAiLevel of the player's side
    bool m_CirclingEvent = false;  // started from the board event
    bool m_BtlAutoRepeatFg = false;
    bool m_DisableAddParamEffect = false;
    bool m_TheaterCutFg = false;
    int32_t m_SuspensionContinueNum = 0;
    bool m_BattleSkipFg = false;                            // computed at once and logged; built from m_UnitSet
    std::shared_ptr<const BtlCalcReplayData> m_ReplayData;  // goes as this log says
    bool ChkBtlReplay() const { return m_ReplayData != nullptr; }

    // GvG
    bool m_GvGBossBattleFg = false;
    int32_t m_GvGBossCharaId = -1;
    int32_t m_GvGKachikomiType = BtlCalcMainTypes::eGvGKachikomiType::NONE;
    int32_t m_GvGKachikomiOugiId = -1, m_GvGKachikomiOugiLevel = 1;
    int32_t m_GvGRengekiPer = 100;
    int32_t m_GvGHeatGauge = 0;
    std::array<int32_t, BtlCalcDefine::TEAM_NUM> m_GvGMemberNum{};
    int32_t m_GvGPlayerBackwaterFormationValue = 0, m_GvGEnemyBackwaterFormationValue = 0;
    float m_GvGPointSub = 0;
};

class BtlCalcCore : public BtlCalcMainTypes, public BtlLaunch {
public:
    // The numbers of the sounds and voices that the fight itself asks for.
    ENUM(eSe, PARTY_DEAD = 12, ENEMY_DEAD = 13, BUFF_SET = 30, DEBUFF_SET = 31, COND_RELEASE = 59, FINISH_BLOW = 62,
         COND_BONE = 68, HACT_GAUGE_DOWN = 69, HELI_FLYING_LOOP = 70, HELI_DOWN = 71, ATK_REFLECT = 72,
         RELEASE_RESTRANINT = 75);
    ENUM(eVoiceType, BTL_ATTACK = 42, BTL_SKILL_ATK = 43, BTL_SKILL_SUP = 44, BTL_HACT_ATK = 45, BTL_HACT_SUP = 46,
         BTL_PAS_ATK = 47, BTL_PAS_SUP = 48);
    ENUM(eTutoId, STEP_TUTO_FLAG001 = 0, STEP_TUTO_FLAG002 = 3);

    // Rules and view must outlive it. The seed is the sum of the last touch's coordinates.
    BtlCalcCore(const BtlRules& rules, BtlView& view, const BtlLaunch& launch, int32_t seed);
    virtual ~BtlCalcCore();

    const BtlRules& m_Rules;
    BtlView& m_View;
    std::unique_ptr<BtlCalcBattleMain> m_BattleMain;
    BtlCalcResultData m_ResultData;
    std::vector<BtlCalcUnitSet> m_UnitSet;  // both teams', when the fight is skipped

    // Written by whoever steps the fight, before each frame.
    float m_FrameSec = 0;
    int32_t m_StepMain = eStepMain::NONE, m_CntStepMain = 0;  // the step and its frame

    std::array<std::string, BtlCalcDefine::WAVE_NUM> m_EventScriptName;  // the drama before each wave
    std::array<int32_t, BtlCalcDefine::WAVE_NUM> m_WaveEnemyBaseLavel{}, m_WaveEnemyBossLavel{};
    int64_t m_RaidBossMaxHp = -1, m_RaidBossStartHp = -1;
    int32_t m_RaidBossUnitPos = -1;
    int32_t m_DungeonHeatGauge = -1;
    int32_t m_MvpUnitPos = -1;
    float m_LimitSec = 0, m_LimitBattleRestSec = 0;
    bool m_HeatGaugeDownEffReq = false;
    std::array<bool, BtlCalcDefine::UNIT_NUM> m_HeatActionKillEffReq{};
    bool m_TutoBtlItemGetFg = false;

    int32_t GetBattleKind() const { return m_BattleKind; }
    bool IsBattleKind(std::initializer_list<int32_t> kinds) const {
        return std::find(kinds.begin(), kinds.end(), m_BattleKind) != kinds.end();
    }
    int32_t GetBtlOtherDataList(int32_t item) const { return m_Rules.GetBtlOtherDataList(item); }
    BtlCalcUnitData* GetUnitData(int32_t teamNo, int32_t unitPos) const;
    void InitBattleSkipCorpsData();  // the teams from m_UnitSet
    void InitBattleReplayCorpsData(const BtlCalcReplayData& log);
    bool ChkTheaterWaveNo(int32_t waveNo) const;
    int32_t GetGvGBackwaterFormationValue(bool isPlayer) const {
        return isPlayer ? m_GvGPlayerBackwaterFormationValue : m_GvGEnemyBackwaterFormationValue;
    }

    void SetMvpUnitPos(int32_t unitPos);
    void SetResultData(int32_t result);
    void SetResultUnitStartData(int32_t teamNo, int32_t unitPos, int64_t dbId, int32_t hpStart);
    void SetResultStartHeatGauge(int32_t teamNo, int32_t gauge);

    // Requests that decide something before they reach the view.
    void SetEffectBuffStartReq(int32_t teamNo, int32_t unitPos, int32_t effect, int32_t valueFix, int32_t valueLevel);
    void SetEffectBuffStartFailedReq(int32_t teamNo, int32_t unitPos, int32_t effect);
    void SetEffectRecoverStartReq(int32_t teamNo, int32_t unitPos, int32_t size, int32_t hp);
    void SetUnitPanelEffectReq2(int32_t teamNo, int32_t unitPos, int32_t effectType);
    void SetEffectHeatGaugeDownReq(int32_t teamNo, int32_t add);
    void SetAbilityPanelReq(int32_t teamNo, int32_t unitPos, int32_t abilityNo, int32_t equipNo, int32_t level,
                            bool equipFg);
    void SetAbilityPanelBuffImmortalityReq(int32_t teamNo, int32_t unitPos);
    void SetPlaySkillVoice(int32_t teamNo, int32_t unitPos, int32_t voiceType, int32_t skillId);

    static constexpr int32_t m_ConvEffectType[eEffectType::NUM] = {78, 79, 89, 72, 84, 106, 107, 73, 47, 120, 122};
};
