#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// The batter, put together of plain shapes and moved by a few values.
class DiruzorOrizivPlayer : public Component {
public:
    ENUM(eSwingId, Mid, InHigh, InLow, OutHigh, OutLow, MissStrike);
    ENUM(eMotion, Stand, SwingStart, Swing, NoSwing, Victory, Defeat, Appear);
    void Awake() override;
    void Update() override;

    void PlayWait() { Play(eMotion::Stand); }
    void PlayWin() { Play(eMotion::Victory); }
    void PlayLose() { Play(eMotion::Defeat); }
    void PlayAppear() { Play(eMotion::Appear); }
    void PlaySwingStart(float speed);
    void PlaySwing(int32_t strike_pos_id);  // towards a cell of the strike zone
    void PlayMiss() { Play(eMotion::NoSwing); }
    bool IsWait() const { return m_Motion == eMotion::Stand; }

    bool EffStartBatLight();  // false: it is there already
    void EffEndBatLight();
    void EffLostCharge();

private:
    // Degrees; how the bat points: 0 across the plate, 90 backwards.
    struct Pose {
        float turn = 0, yaw = 0, lift = 0, bend = 0, hands = 0;
    };
    struct Key {
        float sec;
        Pose pose;
    };
    static const std::vector<Key>& MotionOf(eMotion motion);
    void Play(eMotion motion, float speed = 1);
    void Show(const Pose& pose);
    eMotion m_Motion = eMotion::Stand;
    float m_Time = 0, m_Speed = 1, m_Idle = 0, m_Height = 0;
    Pose m_From, m_Now;
    bool m_AppearVoiceFlag = false;
    Ref<SceneObject> m_Hips, m_Torso, m_Hands, m_Bat, m_EffChargeBat;
};

// A flip-book of drawings, thirty a second.
class DiruzorOrizivPitcher : public Component {
public:
    static constexpr int32_t THROW_TIMING_FRAME_NUM = 62, FRAMES = 75;
    void Awake() override;
    void Update() override;
    void Prepare();
    void Play();
    bool IsThrowTiming() const { return Frame() >= THROW_TIMING_FRAME_NUM; }
    float UntilThrow() const;

private:
    int32_t Frame() const { return static_cast<int32_t>(m_TotalTime * 30); }
    void Show(int32_t frame);
    Ref<SceneObject> m_Pitcher;
    float m_TotalTime = 0;
    bool m_Playing = false;
    int32_t m_Shown = -1;
};

// Where the pitch is going, and a ring that closes until the moment to strike.
class DiruzorOrizivMeetCursor : public Component {
public:
    void Awake() override;
    void Set(Vec3 from, Vec3 to);
    void UpdateCursor(float time, float justTime);

private:
    void SetDistRate(float rate);
    Ref<SceneObject> m_Ball, m_Frame;
    Vec3 m_StartPos, m_EndPos;
    float m_BallScale = 0;
};
