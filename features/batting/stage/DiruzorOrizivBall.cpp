#include "features/batting/stage/DiruzorOrizivBall.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/render/TrailRenderer.h"
#include "features/batting/stage/BattingModels.h"
#include "features/batting/stage/DiruzorOrizivTargetMgr.h"
#include "ui/DiruzorOrizivUtil.h"

using Define = DiruzorOrizivDefine;
using Curve = DiruzorOrizivBallCurve;
using Ball = DiruzorOrizivBall;

namespace {
constexpr float STEP = Define::CURVE_CALC_DELTA_TIME, HALF_GRAVITY = 4.9f;
float Kept(float share) { return std::pow(std::max(share, 0.1f), STEP); }
}  // namespace

// --- The pitch

Curve::DiruzorOrizivBallCurve(const BallMoveParam& move, int32_t strikePosId) {
    Vec3 at{0, Define::CURVE_MOUND_POS_Y, Define::CURVE_MOUND_POS_Z};
    m_PosList.push_back(at);
    Vec3 speed{0, 0, -DiruzorOrizivUtil::ConvSpeedKMHtoMS(move.m_Spd0_kmh)};
    for (float time = 0; at.z > Define::CURVE_BACK_POS_Z; time += STEP) {
        const bool second = time + STEP >= move.m_MoveTime;
        speed.z = std::min(speed.z * Kept(second ? move.m_Frac1 : move.m_Frac0), -Define::CURVE_MIN_SPEED_Z);
        speed.x += (second ? move.m_Pow1_X : move.m_Pow0_X) * STEP;
        speed.y += (second ? move.m_Pow1_Y : move.m_Pow0_Y) * STEP;
        const Vec3 next = at + speed * STEP;
        if (at.z > Define::CURVE_IMPACT_POS_Z && next.z <= Define::CURVE_IMPACT_POS_Z) {
            const float part = (Define::CURVE_IMPACT_POS_Z - at.z) / (next.z - at.z);
            m_JustTime = time + part * STEP;
            m_JustPos = Lerp(at, next, part);
        }
        m_PosList.push_back(at = next);
    }
    const Vec3 cell = DiruzorOrizivUtil::ConvertStrikeZoneIdx(strikePosId),
               aim = DiruzorOrizivUtil::ConvertStrikeZonePos(cell.x, cell.y);
    AdjustJustPos(aim.x, aim.y);
}

void Curve::AdjustJustPos(float x, float y) {
    if (m_JustTime <= 0) return;
    const Vec3 missing{x - m_JustPos.x, y - m_JustPos.y};
    for (size_t i = 0; i < m_PosList.size(); ++i) m_PosList[i] += missing * (static_cast<float>(i) * STEP / m_JustTime);
    m_JustPos += missing;
}

Vec3 Curve::GetCurvePos(float time, bool* ended) const {
    if (ended) *ended = false;
    if (m_PosList.empty()) return {};
    if (time <= 0) return m_PosList[0];
    const auto i = static_cast<size_t>(time / STEP);
    if (i + 1 < m_PosList.size()) return Lerp(m_PosList[i], m_PosList[i + 1], time / STEP - static_cast<float>(i));
    if (ended) *ended = true;
    return m_PosList.back();
}
float Curve::GetJustSpeedKMH() const {
    return DiruzorOrizivUtil::ConvSpeedMStoKMS((GetCurvePos(m_JustTime - STEP).z - GetCurvePos(m_JustTime).z) / STEP);
}

// --- The hit

DiruzorOrizivBallResult::DiruzorOrizivBallResult(Vec3 from, Vec3 to, float speedKmh) : m_StartPos(from) {
    const float time = std::abs(to.x - from.x) / std::max(DiruzorOrizivUtil::ConvSpeedKMHtoMS(speedKmh), 1.0f);
    m_Speed = (to - from + Vec3(0, HALF_GRAVITY * time * time)) / std::max(time, STEP);
    m_EndTime = m_ReflectTime = time;
}
Vec3 DiruzorOrizivBallResult::GetPos(float time) const {
    const bool back = m_ReflectFlag && time > m_ReflectTime;
    const float since = back ? time - m_ReflectTime : time;
    return (back ? m_ReflectPos : m_StartPos) + (back ? m_ReflectSpeed : m_Speed) * since -
           Vec3(0, HALF_GRAVITY * since * since);
}
void DiruzorOrizivBallResult::SetReflect(float time, Vec3 at) {
    constexpr float LEFT = 0.3f, MOST = 5;
    if (std::exchange(m_ReflectFlag, true)) return;
    Vec3 speed = (m_Speed - Vec3(0, 2 * HALF_GRAVITY * time)) * LEFT;
    speed.x = -speed.x;
    if (const float length = speed.Length(); length > MOST) speed = speed * (MOST / length);
    m_ReflectSpeed = speed, m_ReflectPos = at, m_ReflectTime = time;
}

// --- The ball

Ball::DiruzorOrizivBall(SceneObject* stage, DiruzorOrizivTargetMgr* wall) : m_Wall(wall) {
    SolidMesh solid;
    solid.Ball({}, Define::BALL_SIZE * 0.75f, {1, 1, 0.96f});
    m_BallModel = solid.Make("BallRoot", stage);
    m_Trail = m_BallModel->Add<TrailRenderer>([](TrailRenderer& trail) {
        trail.m_SharedMaterials = {std::make_shared<Material>("PlainAdd")};
        trail.m_Time = 0.16f, trail.m_WidthStart = 0.11f;
        trail.m_ColorStart = {0.5f, 0.75f, 1, 0.8f}, trail.m_ColorEnd = {0.2f, 0.4f, 1, 0};
    });
    m_BallModel->SetActive(false);
}

void Ball::Init(DiruzorOrizivBallCurve curve) {
    m_BallCurve = std::move(curve);
    m_Mode = eMode::Throw;
    m_BallTime = 0;
    m_HitReqFlag = m_PanelPredictCollisionFlag = m_ResultReportFlag = false;
    m_PanelPredictBreakList.clear();
    m_BallModel->SetActive(true);
    Update(0);
    m_Trail->Clear();
}

void Ball::ReqHit(float time, Vec3 target, bool just) {
    if (m_Mode != eMode::Throw || std::exchange(m_HitReqFlag, true)) return;
    m_HitTime = time, m_HitTargetPos = target, m_HitJustFlag = just;
}

void Ball::Update(float sec) {
    constexpr float GONE = -3;
    if (IsEnd()) return;
    m_BallTime += sec;
    if (m_Mode == eMode::Throw) {
        bool ended = false;
        const Vec3 at = m_BallCurve.GetCurvePos(m_BallTime, &ended);
        m_BallModel->SetPosition(Curve::ConvertToWorld(at));
        // A late one is met where the ball passed the plate.
        if (m_HitReqFlag && m_BallTime >= m_HitTime)
            return StartHit(Curve::ConvertToWorld(m_BallTime > m_BallCurve.m_JustTime ? m_BallCurve.m_JustPos : at));
        if (m_HitReqFlag || !ended) return;
        m_Mode = eMode::End;
        return m_BallModel->SetActive(false);
    }
    if (m_Mode == eMode::Hit && m_BallResult.GetPos(m_BallTime).x <= m_HitTargetPos.x) ReachWall();
    const Vec3 at = m_BallResult.GetPos(m_BallTime);
    m_BallModel->SetPosition(at);
    if (at.y >= GONE) return;
    m_BallModel->SetActive(false);
    m_Mode = eMode::End;
}

void Ball::StartHit(Vec3 at) {
    const auto& system = *DiruzorOrizivParamMgr::SystemParam();
    m_Mode = eMode::Hit;
    m_HitTargetPos.x += Define::BALL_SIZE / 2;
    m_BallResult = DiruzorOrizivBallResult(at, m_HitTargetPos,
                                           m_HitJustFlag ? system.m_HitBallSpeedJust
                                                         : RandomFloat(system.m_HitBallSpeedMin, system.m_HitBallSpeedMax));
    m_BallTime = 0;
    m_BallModel->SetPosition(at);
    m_Trail->Clear();
    DiruzorOrizivEffectMgr::CreateEffectOneShot(
        m_HitJustFlag ? DiruzorOrizivEffectMgr::eEffect::Hit_Just : DiruzorOrizivEffectMgr::eEffect::Hit_Normal, at,
        m_BallModel->Parent());
    CalcHitResult();
}

// What the ball will touch is known as soon as it flies.
void Ball::CalcHitResult() {
    constexpr float LAST = 0.2f;
    if (!m_Wall) return;
    const float radius = DiruzorOrizivParamMgr::SystemParam()->m_BallCollisionRad, end = m_BallResult.EndTime();
    std::set<size_t> seen;
    for (float time = end - LAST; time < end;) {
        time = std::min(time + STEP, end);
        for (size_t panel : m_Wall->Touching(m_BallResult.GetPos(time), radius)) {
            if (!seen.insert(panel).second) continue;
            m_PanelPredictCollisionFlag = true;
            if (!m_Wall->Boards()[panel].broken) m_PanelPredictBreakList.push_back(panel);
        }
    }
}

void Ball::ReachWall() {
    m_Mode = eMode::Fall;
    if (!m_PanelPredictCollisionFlag || !m_Wall) return;  // it flies past
    for (size_t panel : m_PanelPredictBreakList)
        if (m_Wall->Attack(panel) && OnBreak) OnBreak(panel);
    m_BallResult.SetReflect(m_BallTime, m_HitTargetPos);
    m_Wall->MarkHit(m_HitTargetPos);
    if (m_HitJustFlag) m_Wall->ReqVib();
}
