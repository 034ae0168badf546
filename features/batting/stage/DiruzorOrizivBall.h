#pragma once
#include "features/batting/DiruzorOrizivParamMgr.h"

class DiruzorOrizivTargetMgr;
class TrailRenderer;

// The way of a pitch, worked out when it is thrown; it passes the plate exactly where it is aimed. Its own frame has x
// across the plate and z towards the pitcher.
class DiruzorOrizivBallCurve {
public:
    DiruzorOrizivBallCurve() = default;
    DiruzorOrizivBallCurve(const BallMoveParam& move, int32_t strikePosId);
    Vec3 GetCurvePos(float time, bool* ended = nullptr) const;
    float GetJustSpeedKMH() const;
    static Vec3 ConvertToWorld(Vec3 point) { return {-point.z, point.y, point.x}; }

    std::vector<Vec3> m_PosList;  // one each 0.01 s
    float m_JustTime = 0;         // when it passes the plate
    Vec3 m_JustPos;

private:
    void AdjustJustPos(float x, float y);
};

// The way of a ball that has been hit, and how it comes back from the wall.
class DiruzorOrizivBallResult {
public:
    DiruzorOrizivBallResult() = default;
    DiruzorOrizivBallResult(Vec3 from, Vec3 to, float speedKmh);
    Vec3 GetPos(float time) const;
    void SetReflect(float time, Vec3 at);
    float EndTime() const { return m_EndTime; }

private:
    Vec3 m_StartPos, m_Speed, m_ReflectPos, m_ReflectSpeed;
    float m_EndTime = 0, m_ReflectTime = 0;
    bool m_ReflectFlag = false;
};

class DiruzorOrizivBall : public Object {
public:
    ENUM(eMode, Wait, Throw, Hit, Fall, End);
    DiruzorOrizivBall(SceneObject* stage, DiruzorOrizivTargetMgr* wall);
    void Init(DiruzorOrizivBallCurve curve);
    void Update(float sec);
    void ReqHit(float time, Vec3 target, bool just);

    float GetTime() const { return m_BallTime; }
    float GetJustTime() const { return m_BallCurve.m_JustTime; }
    bool IsEnd() const { return m_Mode == eMode::Wait || m_Mode == eMode::End; }
    bool IsHit() const { return m_Mode == eMode::Hit; }
    bool IsFall() const { return m_Mode == eMode::Fall; }
    bool IsFallEnd() const { return IsEnd() || IsFall(); }
    Vec3 GetPosition() const { return m_BallModel ? m_BallModel->Position() : Vec3(); }
    Vec3 GetHitTagetPosition() const { return m_HitTargetPos; }
    size_t GetBreakNum() const { return m_PanelPredictBreakList.size(); }
    bool IsPanelCollision() const { return m_PanelPredictCollisionFlag; }

    std::function<void(size_t panel)> OnBreak;
    bool m_ResultReportFlag = false;  // whoever announces what became of it has done so

private:
    void StartHit(Vec3 at);
    void CalcHitResult();
    void ReachWall();
    Ref<SceneObject> m_BallModel;
    Ref<TrailRenderer> m_Trail;
    Ref<DiruzorOrizivTargetMgr> m_Wall;
    eMode m_Mode = eMode::Wait;
    DiruzorOrizivBallCurve m_BallCurve;
    DiruzorOrizivBallResult m_BallResult;
    float m_BallTime = 0, m_HitTime = 0;
    bool m_HitReqFlag = false, m_HitJustFlag = false, m_PanelPredictCollisionFlag = false;
    Vec3 m_HitTargetPos;
    std::vector<size_t> m_PanelPredictBreakList;
};
