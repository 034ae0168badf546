#pragma once
// The fight as the battle scene runs it: set-up by kind of battle, the steps from the opening to the results, and what
// the battle's screens share with it.
#include "battle/calc/BtlCalcShake.h"
#include "battle/calc/BtlCalcTuto.h"
#include "battle/calc/BtlSceneView.h"
#include "battle/core/BtlCalcBattleMain.h"
#include "ui/ComMenuBase.h"

class BtlEffectMain;
class BtlMenuMain;
class BtlSound;

// What the fight needs before it exists.
struct BtlCalcMainParts {
    std::shared_ptr<const BtlRules> m_MasterRules;
    BtlSceneView m_SceneView;
    BtlCalcMainParts();
};

class BtlCalcMain : public ComMenuBase, public BtlCalcMainParts, public BtlCalcCore {
public:
    ENUM(eStepLoadMain, INIT_START, WAIT_OTHER, CONT_WAVE_SCRIPT_WAIT, FINISH_ALL, NUM);
    ENUM(eStepCutin, INIT_START, CONT_WAIT_DRAMA, FINISH, NUM);
    ENUM(eBtlStartFailedType, NONE, QUEST_LIMIT_OVER, QUEST_OTHER, RAID_DEAD, RAID_OTHER, TROUBLE_OTHER, COST_FAILED,
         NUM);
    static constexpr int32_t WAVE_NUM = BtlCalcDefine::WAVE_NUM;

    BtlCalcMain();
    ~BtlCalcMain() override;

    // --- Owned and linked
    BtlMenuMain* m_MenuMain = nullptr;
    BtlCalcTuto m_Tuto;
    BtlCalcShake m_Shake;
    Ptr<BtlEffectMain> m_EffectMain;
    Ptr<BtlSound> m_Sound;

    // --- By wave
    std::array<int32_t, WAVE_NUM> m_WaveCaptionNo, m_WaveBgTexNo, m_WaveBgmNo{};
    std::array<std::string, WAVE_NUM> m_WaveBgEffectName;

    // --- Steps; m_StepMain and m_CntStepMain stand in the fight's part
    int32_t m_StepMainReq = eStepMain::INIT_START;
    float m_StepMainSec = 0;
    int32_t m_StepMainPause = eStepMain::NONE, m_CntStepMainPause = -1;
    float m_StepMainPauseSec = 0;
    int32_t m_StepLoadMain = eStepLoadMain::INIT_START;
    int32_t m_StepCutin = eStepCutin::INIT_START, m_StepCutinReq = eStepCutin::INIT_START, m_CntStepCutin = -1;
    int32_t m_CntStart = -1;

    // --- Skill cut-in; a count below 0 means none
    int32_t m_CntSkillCutin = -1, m_SkillCutinTeamNo = -1, m_SkillCutinUnitPos = -1, m_SkillCutinHeatActionNo = -1;
    float m_SecSkillCutin = 0;
    bool m_SkillCutinEasyFg = false;

    int32_t m_MvpVoiceRand = 0;
    float m_MvpVoiceRandValue = 0;

    // --- Shared with the battle's screens
    bool m_BtlEndReq = false;         // the battle is over and its screens are gone: the scene leaves
    bool m_BoardNextQuestFg = false;  // the result board has asked for the next quest
    int32_t m_BtlFinType = 0;         // SceneBtl::eBtlFinType: how the result screens ended it
    bool m_ResultFinishFg = false, m_UnitModelLoadFg = false, m_WaveIntervalBgFg = false, m_WaveCutinFg = false,
         m_WaveCutinAfterFg = false, m_WaveCutinInitFg = false, m_QteSpineAttackReq = false, m_BtlStartAccessFg = false,
         m_UiInitStartReq = false, m_TutoSkillAttackFg = false, m_TutoUnit1AtkMotFg = false, m_TutoEnemyDeathFg = false,
         m_NextQuestFg = false, m_NextQuestInitFg = false, m_BtlResultSkipReq = false, m_ShortageDiaFlg = false;
    int32_t m_ResultBoardStepMain = -1, m_StepMvp = -1, m_ResultLogoWinStepMain = -1, m_ResultLogoLoseStepMain = -1;
    int32_t m_StepQteDisp = -1, m_CntStepQteDisp = 0;
    int32_t m_KizunaLevelUpUnitPos = -1, m_PlayerLevelOld = -1, m_BtlWaveStartGameSpeed = 0;
    int32_t m_BtlStartFailedType = eBtlStartFailedType::NONE;

    // --- Base steps
    void InitAll() override;
    void ContAccessStart() override;
    void ContLoadMain() override;
    void ContInitStart(bool fadein) override;
    void ContMain() override;
    void ContRelease() override;
    void InitRetryAll();

    // --- Main step and what the screens ask of it
    int32_t GetStepMain() const { return m_StepMain; }
    void SetStepMainReq(int32_t step) { m_StepMainReq = step; }
    void SetPauseReq();
    void SetGvGSkip() { SetStepMainReq(eStepMain::CONT_GVG_SKIP_MAIN); }  // of a fight that follows a log
    void SetContinueAfterPause();
    void SetRetireAfterPause() { SetStepMainReq(eStepMain::CONT_RETIRE_MAIN); }
    void SetRetireAfterLose() { SetStepMainReq(eStepMain::CONT_RETIRE_MAIN); }
    void SetContinueAfterLose();
    void SetResultFinish() { m_ResultFinishFg = true; }
    void SetSkillCutinStart(int32_t teamNo, int32_t unitPos, bool easy, int32_t heatActionNo);
    void SetSkillCutinFinish() { m_CntSkillCutin = -1; }
    // Requests of the screens to effects and sounds; an effect is known by its number.
    int32_t SetEffectReq(int32_t effect, float x, float y, float euler = 0, float delay = 0, bool under = false,
                         float scale = 1);
    int32_t SetEffectOverCanvasUiReq(int32_t effect, float x, float y, float delay, float euler);
    void SetKillEffectFromEffNo(int32_t effNo);
    void SetPlayVoice(int32_t teamNo, int32_t unitPos, int32_t voiceType);
    bool GetUiInitStartReq() { return std::exchange(m_UiInitStartReq, false); }
    int32_t CalcMvpVoiceRand(int32_t num) const;

    // The unit set-ups of battles whose start reply came before the scene.
    void InitGvGCorpsData();
    void InitGvGReplayCorpsData();
    void InitBattlePvPCorpsData();
    void InitBattleScoutArenaCorpsData();
    void InitTutorialData();

private:
    void ContStep();
    void ContBgmStart();
    bool ContWaveCutin();
    bool ContBeforeCutinMain();
    bool First() const { return m_CntStepMain == 0; }
};
