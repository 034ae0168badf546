#pragma once
#include "features/batting/DiruzorOrizivParamMgr.h"

class BoxCollider;

// The way of a pitch, worked out when it is thrown; it passes the plate exactly where it is aimed. Its own frame has x
// across the plate and z towards the pitcher.
class DiruzorOrizivBallCurve {
public:
    void Setup(const BallMoveParam& param, float strike_zone_x, float strike_zone_y);
    Vec3 GetCurvePos(float tt, bool* out_end_flag = nullptr) const;
    static float CalcFracDt(float frac, float dt);  // what is left of a speed of which `frac` is left after a second
    static Vec3 ConvertToWorld(Vec3 curve_pos) { return {-curve_pos.z, curve_pos.y, curve_pos.x}; }

    std::vector<Vec3> m_PosList;  // one each 0.01 s
    float m_JustTime = 0;         // when it passes the plate
    Vec3 m_JustPos;

private:
    void AdjustJustPos(float tgt_xx, float tgt_yy);
};

// The way of a ball that has been hit, and how it comes back from the wall.
class DiruzorOrizivBallResult {
public:
    void Init(Vec3 start_pos, Vec3 end_pos, bool just_flag);
    Vec3 GetPos(float tt) const;
    void SetReflect(float reflect_time, Vec3 reflect_pos);
    float EndTime() const { return m_EndTime; }

private:
    static constexpr float GRAV_Y = -9.8f;
    Vec3 m_StartPos, m_Speed, m_ReflectPos, m_ReflectSpeed;
    float m_EndTime = 0, m_ReflectTime = 0;
    bool m_ReflectFlag = false;
};

class DiruzorOrizivBall : public Object {
public:
    ENUM(eMode, Wait, Throw, Hit, Fall, End);
    DiruzorOrizivBall();
    void Init(const BallCategoryParam* category_param, const BallMoveParam* move_param,
              const BallPitchingParam* pitching_param);
    void Update(float sec);
    void ReqHit(float hit_time, Vec3 hit_target_pos, bool just_flag);
    void SetActiveBall(bool flag);

    const BallCategoryParam* CategoryParam() const { return m_CategoryParam; }
    const BallMoveParam* MoveParam() const { return m_MoveParam; }
    const BallPitchingParam* PitchingParam() const { return m_PitchingParam; }
    float GetTime() const { return m_BallTime; }
    float GetJustTime() const { return m_BallCurve.m_JustTime; }
    float GetJustDiffTime() const { return m_BallTime - GetJustTime(); }
    float GetJustSpeedKMH() const;
    bool IsEnd() const { return m_Mode == eMode::Wait || m_Mode == eMode::End; }
    bool IsHit() const { return m_Mode == eMode::Hit; }
    bool IsFall() const { return m_Mode == eMode::Fall; }
    bool IsFallEnd() const { return IsEnd() || IsFall(); }
    Vec3 GetPosition() const { return m_BallModel ? m_BallModel->Position() : Vec3(); }
    Vec3 GetHitTagetPosition() const { return m_HitTargetPos; }
    size_t GetBreakNum() const { return m_PanelPredictBreakList.size(); }
    bool IsPanelCollision() const { return m_PanelPredictCollisionFlag; }
    bool m_ResultReportFlag = false;  // whoever announces what became of it has done so

private:
    void UpdateThrow(float sec);
    void StartHit(Vec3 start_pos);
    void CalcHitResult();
    void ReachWall();
    Ref<SceneObject> m_BallModel;
    const BallCategoryParam* m_CategoryParam = nullptr;
    const BallMoveParam* m_MoveParam = nullptr;
    const BallPitchingParam* m_PitchingParam = nullptr;
    eMode m_Mode = eMode::Wait;
    DiruzorOrizivBallCurve m_BallCurve;
    DiruzorOrizivBallResult m_BallResult;
    float m_BallTime = 0, m_HitTime = 0;
    bool m_HitReqFlag = false, m_HitJustFlag = false, m_PanelPredictCollisionFlag = false;
    Vec3 m_HitTargetPos;
    std::vector<Ref<BoxCollider>> m_PanelPredictBreakList;
};
