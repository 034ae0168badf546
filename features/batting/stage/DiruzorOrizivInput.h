/*
 * Declares the touch areas, the input state read from them and the cursor that shows the timing of
 * a pitch. The areas are reached through static calls that give null without an instance, so
 * callers must allow for that. DiruzorOrizivInput is polled: its triggers hold from the touch
 * until its LateUpdate, its hold flag until release.
 */
#pragma once
#include "engine/base/Math.h"
#include "engine/canvas/PointerEvents.h"
#include "framework/sys/Singleton.h"

class DiruzorOrizivBall;
class EventTrigger;
class Material;

// The areas over the whole screen that take the player's touches.
class DiruzorOrizivUIGame : public BCSingleton<DiruzorOrizivUIGame> {
public:
    static void SetGameInputActive(bool flag);
    static SceneObject* InputLowArea() { return Instance() ? Instance()->m_InputLowArea.Get() : nullptr; }
    static SceneObject* InputTargetArea() { return Instance() ? Instance()->m_InputTargetArea.Get() : nullptr; }

protected:
    void OnSingletonAwake() override;
    void OnSingletonDestroy() override;

private:
    Ref<SceneObject> m_UIGameInputRoot, m_InputLowArea, m_InputTargetArea;
};

// What the player does with them. Triggers last for one frame.
class DiruzorOrizivInput : public BCSingleton<DiruzorOrizivInput> {
public:
    bool IsTrigBatting() const { return m_TrigBatting; }
    bool IsHoldBatting() const { return m_HoldBatting; }
    // The position is written even when the answer is false; it is then the last one touched.
    bool IsTrigTargetArea(Vec2& pos) const {
        pos = m_TargetAreaPos;
        return m_TrigTargetArea;
    }
    bool IsTrigTargetAreaUp() const { return m_TrigTargetAreaUp; }
    // Lets code swing in the player's place; it sets no hold and lasts as long as a real trigger.
    void ReqTrigBatting() { m_TrigBatting = true; }
    void ClearBatting() { m_TrigBatting = m_HoldBatting = false; }
    static void SetBattingAreaEnable(bool flg);
    static void SetTargetAreaEnable(bool flg);
    void Start() override;
    void LateUpdate() override;

private:
    void OnTarget(ePointerEvent event, const PointerData& data);
    // m_TargetAreaEnterFlag outlives the frame and decides whether a drag counts.
    bool m_TrigBatting = false, m_HoldBatting = false, m_TrigTargetArea = false, m_TrigTargetAreaUp = false,
         m_TargetAreaEnterFlag = false;
    Vec2 m_TargetAreaPos;
};

// Shows where the pitch is going, and with a ring that closes when to strike.
class DiruzorOrizivMeetCursor : public Component {
public:
    static DiruzorOrizivMeetCursor* Create(SceneObject* parent, Vec3 start_pos, Vec3 end_pos);
    void UpdateCursor(const DiruzorOrizivBall* ball);
    // From here on UpdateCursor uses this time instead of the ball's, so the ring stops where the
    // swing began. Nothing in the class takes that back; a new pitch needs a new cursor.
    void SetSwingTime(float swing_time) { m_SwingFlag = true, m_SwingTime = swing_time; }
    // The rate is the elapsed share of the time until the strike: 0 at the throw, 1 at the moment
    // itself, more when late.
    void SetDistRate(float dist_rr);

private:
    void Init(Vec3 start_pos, Vec3 end_pos);
    void SetColor(const Color& col);
    // The ring's starting size as a multiple of the ball's scale; it closes down to 1.
    static constexpr float START_SCALE = 5;
    Ref<SceneObject> m_Ball, m_Area, m_Frame;
    std::shared_ptr<Material> m_AreaMat, m_FrameMat;
    Vec3 m_StartPos, m_EndPos;
    float m_BallScale = 0, m_SwingTime = 0;
    bool m_SwingFlag = false;
};
