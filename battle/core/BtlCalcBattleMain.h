#pragma once
// The battle proper: clock, waves and results, the action queue, random numbers, target focus and the target query. Its
// operations stand in one file a subject: BtlCalcBattleMain.cpp, ...Action.cpp, ...Focus.cpp, ...Target.cpp.
#include <array>

#include "battle/core/BtlCalcCollectDataCont.h"
#include "battle/core/BtlCalcCore.h"
#include "battle/core/BtlCalcMissionMain.h"
#include "battle/core/BtlCalcRand.h"
#include "battle/core/BtlCalcReplayCont.h"
#include "battle/core/BtlCalcSetting.h"
#include "battle/core/BtlCalcTeamMain.h"

class BtlCalcBattleMain : public BtlCalcDefine {
public:
    static constexpr int32_t BATTLE_SPEED_LIST_NUM = 4, ACTION_LIST_NUM = 10;
    static constexpr float HEAT_ACTION_ADD_TEMP = 3.0f, HEAT_ACTION_SUB_SEC = -1.75f;
    ENUM(eActionListItem, TEAM_NO, POS_NO, ACTION_TYPE, TARGET_POS_NO, COUNTER_NUM, SKILL_ID_FOR_ACT_ABILITY,
         SKILL_LV_FOR_ACT_ABILITY, NUM);
    ENUM(eSpBattleStartBSActionListItem, USE_FG, TEAM_NO, POS_NO, TARGET_POS_NO, ORDER, NUM);
    ENUM(eActionQteType, NONE, AFTER, DIRECT);
    using eStepMain = BtlCalcCore::eStepMain;
    using ActionRow = std::array<int32_t, eActionListItem::NUM>;
    using StartRow = std::array<int32_t, eSpBattleStartBSActionListItem::NUM>;
    using TargetAnswer = std::array<std::array<int32_t, UNIT_NUM>, TEAM_NUM>;

    BtlCalcBattleMain(BtlCalcCore& calcMain, int32_t kind, int32_t seed);
    ~BtlCalcBattleMain();

    // --- Owned
    BtlCalcCore* m_CalcMain;
    int32_t m_BattleKind;
    BtlCalcRand m_Rand1, m_Rand2;  // the free one and the one that a fight can be repeated with
    std::unique_ptr<BtlCalcSetting> m_Setting;
    BtlCalcMissionMain m_MissionMain;
    BtlCalcCollectDataCont m_CollectDataCont;
    BtlCalcReplayCont m_ReplayCont;
    std::array<std::unique_ptr<BtlCalcTeamMain>, TEAM_NUM> m_TeamMain;
    int32_t UseSkillUniqId = 0;  // counts the resolved actions

    // --- Clock, limits, result
    std::array<float, BATTLE_SPEED_LIST_NUM> m_BattleSpeedList{};
    std::vector<std::array<int32_t, 2>> m_WinCondList;  // per wave: eBattleWaveWinTerms and its value
    float m_BattleSpeedSec = 0, m_BattleSpeedRate = 1;
    float m_SkipStartSec = 0, m_BtlStartSec = 0, m_LimitBattleRestSec = 0, m_LimitWaveRestSec = 0,
          m_LimitWaveRestSecStart = 0, m_WaveRunningSec = 0, m_ResultBeforeSec = 0, m_SecWinSlowMotion = 0;
    int32_t m_CntWinSlowMotion = -1, m_CntWaveStart = -1;
    std::optional<int32_t> m_CntContinue;  // the frame of the wave in which the player's team has begun anew
    int32_t m_WinTermsType = eBattleWaveWinTerms::NORMAL, m_WinTermsValue = 0;
    int32_t m_WaveResult = eBattleResult::NONE;
    bool m_WaveAfterCutinReq = false, m_WaveAfterCutinWaitFg = false;
    int32_t m_LastAbilityApply = 0, m_ContinueNum = 0;
    std::array<int32_t, UNIT_NUM> m_MvpPoint{};
    int32_t m_MvpUnitPos = -1;
    bool m_GvGKachikomiFg = false;
    bool m_BreakFeverFg = false;
    std::array<std::array<bool, UNIT_NUM>, WAVE_NUM> m_EnemyBossUnitPosFg{};  // the start reply's boss marks
#ifdef DEVTOOLS
    bool m_DebugWaveWinReq = false, m_DebugLoseReq = false;
#endif

    // --- Action queue and window
    std::array<ActionRow, ACTION_LIST_NUM> m_ActionList;
    std::array<StartRow, ACTION_LIST_NUM> m_SpBattleStartBSActionList{};
    int32_t m_ActionNextTeamNo = -1, m_ActionNextUnitPos = -1, m_ActionNextTarUnitPos = -1, m_ActionNextActionType = -1,
            m_ActionNextSkillId = -1, m_ActionNextSkillLevel = -1, m_ActionQteType = eActionQteType::NONE;
    float m_ActionFreezeRestSec = 0, m_ActionActivateRestSec = 0, m_SkillAttackAfterSec = 0;
    bool m_ActionFreezeFg = false, m_ActionActivateFg = false;
    int32_t m_ActionWaveNum = 0, m_ActionRequestWaitCnt = 0, m_QteChargePer2 = 0;
    std::array<int32_t, QTE_INPUT_MAX> m_QteChargeList;
    bool m_QteCutinFg = false, m_BtlItemCutinFg = false, m_BtlItemCutinAllRange = false, m_SkillAttackCutinFg = false;

    // --- Focus
    std::array<int32_t, TEAM_NUM> m_TargetUnitPos{-1, -1}, m_TarAllyUnitPos{-1, -1}, m_ProvocationUnitPos{-1, -1},
        m_TeamProtectUnitPos{-1, -1};
    std::array<std::array<bool, UNIT_NUM>, TEAM_NUM> m_ImpossibleTargetUnitFg{};

    BtlCalcUnitMain& Unit(int32_t teamNo, int32_t unitPos) const { return *m_TeamMain[teamNo]->m_UnitMain[unitPos]; }

    // ===== Clock, waves, results
    void InitAll();
    void ContInitStart(int32_t seed);
    void ContInitWaveStart();
    void SetWinConType();
    void ContGameSpeedUpdate(bool pause, bool tutoStop);
    void ContWaveStartMain();
    void ContWaveIntervalMain();
    int32_t ContBattleMain();  // the eStepMain to go to, or -1
    void ContBattleWaveResultCheck();
    int32_t ContBattleWaveResultConfirm();
    void ContWaveFinish();
    void ContInitContinue();
    void ChkMvpUnitSelect();
    void SetMvpPointActionAdd(int32_t teamNo, int32_t unitPos, int32_t actionType);
    void InitResultStart();
    void ContRelease();

    // ===== Random numbers
    int32_t GetRandRange(int32_t min, int32_t max) { return m_Rand1.GetRand(min, max); }
    int32_t GetRandRangeReplay(int32_t min, int32_t max) { return m_Rand2.GetRand(min, max); }
    int32_t GetRandRangePeplayPercentage() { return m_Rand2.GetRand(0, PERCENTAGE_RANDOM_NUMBER_MAX); }
    void GetRandListReplay(std::span<int32_t> list);

    // ===== Action queue and windows
    // False when the queue had no room: then the unit may ask again at once.
    bool SetActionListReq(int32_t teamNo, int32_t unitPos, int32_t type, int32_t targetPos);
    void SetActionListReqForCounter(int32_t teamNo, int32_t unitPos, int32_t targetTeamNo, int32_t targetPos,
                                    bool byDefence);
    void SetActionListReqForActAbilityBySkillMaster(int32_t teamNo, int32_t unitPos, int32_t skillId,
                                                    int32_t skillLevel, bool withMotion);
    void SetSpBattleStartBSActionList(int32_t teamNo, int32_t unitPos, int32_t targetPos, int32_t order);
    bool CancelActionList(int32_t teamNo, int32_t unitPos, int32_t type, bool single);
    bool CancelSpBattleStartBSActionList(int32_t teamNo, int32_t unitPos, bool single);
    bool CheckActionListEntry(int32_t teamNo, int32_t unitPos, int32_t type) const;
    int32_t ChkActionList(int32_t teamNo, int32_t unitPos) const;
    int32_t GetSpBattleStartBSActionCount() const;
    int32_t GetCounterComboActionList(int32_t type, int32_t teamNo, int32_t unitPos, int32_t targetPos,
                                      int32_t comboMax);
    bool GetActionList(ActionRow& row);
    void SetActionListClear();
    bool SetActionReq(int32_t teamNo, int32_t unitPos, int32_t type, int32_t targetPos, bool powerUp);
    void SetQteActionRequest(float per, int32_t targetPos);
    void SetQteChargePer(int32_t per);
    void SetQteChargeResult(int32_t per) { m_QteChargePer2 = per; }
    void SetHeatQteMovieSec(float sec);
    void SetBtlItemSkillFinish(int32_t type);
    void SetBtlItemSkillCancel();
    float BtlItemInputSecPlaySpeedRated() const { return std::max(m_Setting->m_PlaySpeedRate * 10, 0.01f); }
    bool HeatActionProhibit() const { return m_ActionRequestWaitCnt < 3; }
    void ContBattleActionRequestUpdate();
    void ContBattleActionActivate(float per);
    int32_t GetCPUQteChargePer(int32_t skillId) const;
    void ContBuffFractureTrigger();
    void ContBuffDrunkTrigger();
    void ContProcDiseaseInfection();
    void DeleteImpossibleSkillAttackInSpBattleStartBSActionList();
    void DeleteImpossibleSkillAttackInActionList();

    // ===== Focus, provocation, protection, trigger counts
    void SetTargetUnitPos(int32_t teamNo, int32_t unitPos, bool release, bool randomSelect);
    void SetTarAllyUnitPos(int32_t teamNo, int32_t unitPos, bool release);
    int32_t GetTargetUnitPos(int32_t teamNo) const { return m_TargetUnitPos[teamNo]; }
    int32_t GetReTargetUnitPos(int32_t teamNo) const { return m_TargetUnitPos[teamNo ^ 1]; }
    int32_t GetTarAllyUnitPos(int32_t teamNo) const { return m_TarAllyUnitPos[teamNo]; }
    void ContImpossibleTargetUpdate();
    void ContProvocationUpdate();
    void ContTeamProtectUpdate();
    void ContTargetUnitUpdate();
    void SetAbilityBuffCancel(int32_t teamNo1, int32_t unitPos1, int32_t teamNo2, int32_t unitPos2, int32_t abilityId);
    int32_t GetCharaTypeNum(int32_t myTeamNo, int32_t triggerType, int32_t value) const;
    int32_t GetMyTeamCharaTypeNum(int32_t myTeamNo, int32_t typeValue) const;
    int32_t GetEnemyTeamCharaTypeNum(int32_t myTeamNo, int32_t typeValue) const;
    int32_t GetAtkTypeNum(int32_t myTeamNo, int32_t triggerType, int32_t value) const;
    int32_t GetUnitGenderNum(int32_t myTeamNo, int32_t triggerType) const;
    int32_t GetAbnormalStateNum(int32_t myTeamNo, int32_t triggerType, int32_t value) const;
    int32_t GetSpecialEffStateNum(int32_t myTeamNo, int32_t triggerType, int32_t value) const;
    int32_t GetUnitDeadNum(int32_t myTeamNo, int32_t triggerType) const;
    int32_t GetEffectUnitNum(int32_t myTeamNo, int32_t triggerType, int32_t value) const;
    std::vector<BtlCalcUnitMain*> GetCharaTraitList(int32_t myTeamNo, int32_t triggerType, int32_t value) const;
    int32_t GetCharaTraitNum(int32_t myTeamNo, int32_t triggerType, int32_t value) const;
    std::vector<BtlCalcUnitMain*> GetUnits(int32_t teamNo, bool my) const;
    bool CheckSkillTriggerCharaType(int32_t teamNo, int32_t triggerType, int32_t triggerValue) const;
    bool CheckSkillTriggerCharaTrait(int32_t teamNo, int32_t triggerType, int32_t triggerValue) const;
    bool CheckSkillTriggerPartyNum(int32_t& value, int32_t teamNo, int32_t triggerType, int32_t levelValue,
                                   int32_t invokerPos, int32_t activationCondition) const;

    // ===== Skill target query. Per absolute team and slot: 0 no candidate or not picked, -1 a candidate not picked,
    // else bit j set = the j-th pick.
    void GetSkillTarUnitList(TargetAnswer& answer, int32_t userTeam, int32_t userPos, int32_t target,
                             int32_t targetValue, int32_t num, int32_t genderOption);
    void ContSortListRandom(std::array<std::array<int32_t, 3>, 10>& rows);

private:
    struct ChosenSkill {
        int32_t actionType;          // a state can leave less of the action than was asked for
        int32_t id = -1, level = 1;  // none: the action does not take place
        float slashSec;              // until its effect is shown
    };
    ChosenSkill ChooseSkill(const ActionRow& row);
    void SetActionWindow(float freezeSec, float activateSec);
    void SetActionStart(const ActionRow& row);
    void DropAction(const ActionRow& row);
};
