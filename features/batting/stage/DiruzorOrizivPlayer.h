#pragma once
#include <array>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Animator;

// The batter. What is asked of him holds in his next step, and only if he can do it then.
class DiruzorOrizivPlayer : public Component {
public:
    ENUM(eMode, Wait, SwingStart, Swing, Appear);
    ENUM(eSwingId, Mid, InHigh, InLow, OutHigh, OutLow, MissStrike, MissBall, Max);
    ENUM(eResultId, Win, Lose, Lose_Miss, Lose_Swing);

    void PlayWait() { m_Req.wait = true; }
    void PlaySwingStart(float mtn_speed);
    void PlaySwing(eSwingId swing_id);
    void PlaySwingAt(int32_t strike_pos_id);  // towards a cell of the strike zone
    void PlayWin() { m_Req.win = true; }
    void PlayLose() { m_Req.lose = true; }
    void PlayAppear() { m_Req.appear = true; }
    void SetSwingToLose() { m_SwingToLoseFlag = true; }
    bool IsWait() const { return m_Mode == eMode::Wait && !m_Req.appear; }
    bool IsSwingStart() const { return m_Mode == eMode::SwingStart; }
    float GetAnimPlayTime() const;  // of the present motion, seconds
    bool IsAnimEnd() const;
    void SetVisible(bool flg) { Owner()->SetActive(flg); }

    void EffEndCharge();
    void EffLostCharge();
    bool EffStartBatLight();  // false: it is there already
    void EffEndBatLight();

    void Start() override;
    void Update() override;
    void LateUpdate() override;
    void OnDestroy() override;

private:
    void PlayAnim(const std::string& name) { Play(name, 0); }
    void CrossFadeAnim(const std::string& name) { Play(name, 0.1f); }
    void PlayAnimInFixedTime(const std::string& name, float seconds);
    void Play(const std::string& name, float blend);
    void ContWait();
    void ContSwing();
    void ContAppear();
    void StartSwing();
    void TakeBack();

    struct {
        bool wait = false, swingStart = false, swing = false, win = false, lose = false, appear = false;
    } m_Req;
    eMode m_Mode = eMode::Wait;
    eSwingId m_ReqSwingId = eSwingId::Mid, m_PlaySwingId = eSwingId::Mid;
    float m_SwingStartSpeed = 1;
    bool m_SwingToLoseFlag = false, m_AppearMotionFlag = false, m_AppearVoiceFlag = false;
    Ref<SceneObject> m_PlayerModel, m_BatModel, m_BatBase, m_EffChargeLine, m_EffChargeCircle, m_EffChargeBat;
    Ref<Animator> m_Animator;
    std::array<Ref<SceneObject>, 4> m_FootShadowRootBuf;  // of each foot two
    std::array<Ref<SceneObject>, 2> m_FootShadowBuf;
};
