#pragma once
#include "engine/base/Math.h"
#include "engine/base/Task.h"
#include "features/gvg/battle/GvGBtlForm.h"

class AdvBgEffectMenu;
class GvGBossEffectObj;

// The enemy's front behind everything: the place, which draws nearer as his defenders fall, the crowd before it and how
// many are left.
class MenuGvGBtlFormStage : public GvGBtlForm {
public:
    ENUM(eBattleStartStep, NONE, ZOOM, WAIT_ZOOM, WAIT_ZOOM_AFTER, FADE_OUT, BG_EFFECT_WAIT, DONE);
    ENUM(eMobStep, NONE, DISAPPEAR_EFFECT, DISAPPEAR, WAIT_DISAPPEAR, ESCAPE, WAIT_ESCAPE, APPEAR, WAIT_APPEAR,
         DISP_RESULT, DISP_REMAIN_WAIT, DISP_REMAIN, FOCUS_FRONTLINE, WAIT_FOCUS_FRONTLINE, FAKE_DISAPPEAR,
         WAIT_FAKE_DISAPPEAR, DISP_FAKE_REMAIN, DONE);
    static int32_t StageOf(int32_t defenseUnitCount);  // 0 to 4

    void Destroy() override;
    void UpdateBG();  // once a frame

    void StartMobUpdateEffect(int32_t mobCount);
    bool UpdateMobUpdateEffect();
    void StartBattleStartEffect() { m_BattleStartStep = eBattleStartStep::ZOOM; }
    bool UpdateBattleStartEffect();
    void StartBossAppear();
    void StartBossDisAppear();
    void SetBossIdleFace(const std::string& face);
    void PlayBossIntimidation();
    void PlayBossNormalDamage(float startDelay);
    void MobAttack();
    void Enable(bool flag);
    void Skip();
    void ShowBossName();
    // After a led battle: the tutorial goes on, and the result opens when it waits for that.
    static Task ToResultTransit();

private:
#ifdef DEVTOOLS
    void ShowDebugButton();
#endif
    void Init() override;
    void SetRemain(int32_t count);
    void SetBg(int32_t slot, int32_t stage);
    void SetCrowd(int32_t stage);
    void PushBoss(int32_t stage);
    void StartBgEffect();
    void StartBossEffect();
    void ExitBossEffect();
    void PlaceBossName();  // the screen may change its shape
    void ChangeBg();
    void ClearCrowd();
    bool IsMobIdle() const { return m_MobStep == eMobStep::NONE || m_MobStep == eMobStep::DONE; }

    int32_t m_BattleStartStep = eBattleStartStep::NONE, m_MobStep = eMobStep::NONE, m_NextBgNo = 0;
    float m_WaitTimer = 0, m_FocusTimer = 0, m_FocusCompleteTime = 0;
    Vec2 m_BaseScrollPos;
    Ptr<AdvBgEffectMenu> m_AdvBgEffect;
    Ptr<GvGBossEffectObj> m_BossEffect[2];
};
