/*
 * Moves one ball from the mound to its end. Init works out the pitch as a list of positions and
 * starts the throw; ReqHit only notes a hit, and Update carries it out when its time comes. The
 * hit replaces the curve with a parabola to the target and sets the ball time back to zero. What
 * it will touch is computed at once but applied on arrival. Without a hit the ball goes straight
 * from Throw to End.
 */
#include "features/batting/stage/DiruzorOrizivBall.h"

#include <algorithm>
#include <set>

#include "engine/base/Random.h"
#include "engine/render/BoxCollider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "features/batting/DiruzorOrizivMgr.h"
#include "features/batting/DiruzorOrizivSound.h"
#include "features/batting/stage/DiruzorOrizivEffectMgr.h"
#include "features/batting/stage/DiruzorOrizivModelResource.h"
#include "features/batting/stage/DiruzorOrizivTargetMgr.h"
#include "framework/sys/SystemConst.h"
#include "ui/DiruzorOrizivUtil.h"

using Define = DiruzorOrizivDefine;
using Curve = DiruzorOrizivBallCurve;
using HitWay = DiruzorOrizivBallResult;
using Ball = DiruzorOrizivBall;
using Util = DiruzorOrizivUtil;

namespace {
// Position i of the list belongs to time i * STEP, so filling, shifting and reading the list must
// use the same step.
constexpr float STEP = Define::CURVE_CALC_DELTA_TIME;
void ClearTrail(SceneObject& ball) {
    for (auto* trail : ball.GetAllBelow<TrailRenderer>()) trail->Clear();
}
}  // namespace

// --- The pitch

float Curve::CalcFracDt(float frac, float dt) { return std::pow(std::max(frac, 0.1f), dt); }

void Curve::Setup(const BallMoveParam& param, float strike_zone_x, float strike_zone_y) {
    Vec3 at{0, Define::CURVE_MOUND_POS_Y, Define::CURVE_MOUND_POS_Z};
    m_PosList = {at};
    m_JustTime = 0;
    Vec3 speed{0, 0, -Util::ConvSpeedKMHtoMS(param.m_Spd0_kmh)};
    for (float time = 0; at.z > Define::CURVE_BACK_POS_Z; time += STEP) {
        const bool second = time + STEP >= param.m_MoveTime;
        // CalcFracDt spreads one second's loss over the steps. Speeds towards the plate are
        // negative, so the smaller value is the faster one; this least pace lets the loop reach
        // its end.
        speed.z = std::min(speed.z * CalcFracDt(second ? param.m_Frac1 : param.m_Frac0, STEP), -Define::CURVE_MIN_SPEED_Z);
        speed.x += (second ? param.m_Pow1_X : param.m_Pow0_X) * STEP;
        speed.y += (second ? param.m_Pow1_Y : param.m_Pow0_Y) * STEP;
        const Vec3 next = at + speed * STEP;
        if (at.z > Define::CURVE_IMPACT_POS_Z && next.z <= Define::CURVE_IMPACT_POS_Z) {
            // Where within the step the plate is crossed: from z 0.3 to -0.1 with the plate at 0,
            // part is 0.75, which is 0.0075 s into a step of 0.01 s.
            const float part = (Define::CURVE_IMPACT_POS_Z - at.z) / (next.z - at.z);
            m_JustTime = time + part * STEP;
            m_JustPos = Lerp(at, next, part);
        }
        m_PosList.push_back(at = next);
    }
    const Vec3 aim = Util::ConvertStrikeZonePos(strike_zone_x, strike_zone_y);
    AdjustJustPos(aim.x, aim.y);
}

void Curve::AdjustJustPos(float tgt_xx, float tgt_yy) {
    // Zero means the plate was not crossed, and the shift below would divide by it.
    if (m_JustTime <= 0) return;
    const Vec3 missing{tgt_xx - m_JustPos.x, tgt_yy - m_JustPos.y};
    // The shift grows with time, so the release point stays put: with 0.2 missing at 0.5 s, the
    // position at 0.25 s moves by 0.1. z is untouched, so the time at the plate holds.
    for (size_t i = 0; i < m_PosList.size(); ++i) m_PosList[i] += missing * (static_cast<float>(i) * STEP / m_JustTime);
    m_JustPos += missing;
}

Vec3 Curve::GetCurvePos(float tt, bool* out_end_flag) const {
    if (out_end_flag) *out_end_flag = false;
    if (m_PosList.empty()) return {};
    if (tt <= 0) return m_PosList[0];
    const auto i = static_cast<size_t>(tt / STEP);
    // At 0.257 s this mixes positions 25 and 26 at 0.7. Past the last one the ball rests there and
    // the end is reported.
    if (i + 1 < m_PosList.size()) return Lerp(m_PosList[i], m_PosList[i + 1], tt / STEP - static_cast<float>(i));
    if (out_end_flag) *out_end_flag = true;
    return m_PosList.back();
}

// --- The hit

void HitWay::Init(Vec3 start_pos, Vec3 end_pos, bool just_flag) {
    const auto& system = *DiruzorOrizivParamMgr::SystemParam();
    const float speed = just_flag ? system.m_HitBallSpeedJust
                                  : RandomFloat(system.m_HitBallSpeedMin, system.m_HitBallSpeedMax),
                time = std::abs(end_pos.x - start_pos.x) / std::max(Util::ConvSpeedKMHtoMS(speed), 1.0f);
    m_StartPos = start_pos;
    // Solves end = start + speed * t + g / 2 * t * t for the speed. At 144 km/h, 40 m in x take 1
    // s, and 4.9 m/s upwards are added to make up for the fall.
    m_Speed = (end_pos - start_pos - Vec3(0, GRAV_Y / 2 * time * time)) / std::max(time, STEP);
    m_EndTime = m_ReflectTime = time;
    m_ReflectFlag = false;
}
Vec3 HitWay::GetPos(float tt) const {
    const bool back = m_ReflectFlag && tt > m_ReflectTime;
    const float since = back ? tt - m_ReflectTime : tt;
    return (back ? m_ReflectPos : m_StartPos) + (back ? m_ReflectSpeed : m_Speed) * since +
           Vec3(0, GRAV_Y / 2 * since * since);
}
void HitWay::SetReflect(float reflect_time, Vec3 reflect_pos) {
    constexpr float LEFT = 0.3f, MOST = 5;
    if (std::exchange(m_ReflectFlag, true)) return;
    // The speed at impact, gravity included, is cut to 30 percent and then to 5 m/s at most: 40
    // m/s becomes 12, then 5.
    Vec3 speed = (m_Speed + Vec3(0, GRAV_Y * reflect_time)) * LEFT;
    speed.x = -speed.x;
    if (const float length = speed.Length(); length > MOST) speed = speed * (MOST / length);
    m_ReflectSpeed = speed, m_ReflectPos = reflect_pos, m_ReflectTime = reflect_time;
}

// --- The ball

Ball::DiruzorOrizivBall() {
    m_BallModel = SceneObject::Create("BallRoot", DiruzorOrizivMgr::StageRoot());
    const auto* models = DiruzorOrizivMgr::ModelResource();
    auto* model = models ? DiruzorOrizivModelResource::Make(models->m_BallTemplate, m_BallModel) : nullptr;
    if (auto* box = model ? model->GetBelow<BoxCollider>() : nullptr) box->SetEnabled(false);  // it never hits itself
    DiruzorOrizivEffectMgr::CreateEffect(DiruzorOrizivEffectMgr::eEffect::Ball_Blue, {}, m_BallModel, true);
    SetActiveBall(false);
}
void Ball::SetActiveBall(bool flag) {
    if (!m_BallModel) return;
    m_BallModel->SetActive(flag);
    if (!flag) return;
    // The ball may have been moved while hidden; without this the trail would stretch from its old
    // place.
    ClearTrail(*m_BallModel);
    for (auto* particles : m_BallModel->GetAllBelow<ParticleSystem>()) particles->Play();
}
float Ball::GetJustSpeedKMH() const {
    const float just = GetJustTime();
    // Average over the last step before the plate. z falls, so the earlier value comes first: 0.4
    // m in 0.01 s is 40 m/s, or 144 km/h.
    return Util::ConvSpeedMStoKMS((m_BallCurve.GetCurvePos(just - STEP).z - m_BallCurve.GetCurvePos(just).z) / STEP);
}

void Ball::Init(const BallCategoryParam* category_param, const BallMoveParam* move_param,
                const BallPitchingParam* pitching_param) {
    // Only the pointers are kept, so the parameters have to outlive the pitch.
    m_CategoryParam = category_param, m_MoveParam = move_param, m_PitchingParam = pitching_param;
    const Vec3 cell = Util::ConvertStrikeZoneIdx(pitching_param->m_StrikePosId);
    m_BallCurve.Setup(*move_param, cell.x, cell.y);
    m_BallResult = {};
    m_HitReqFlag = m_PanelPredictCollisionFlag = m_ResultReportFlag = false;
    m_PanelPredictBreakList.clear();
    m_Mode = eMode::Throw;
    m_BallTime = 0;
    // Puts the ball on the mound before it is shown and its trail cleared.
    UpdateThrow(0);
    SetActiveBall(true);
}

void Ball::ReqHit(float hit_time, Vec3 hit_target_pos, bool just_flag) {
    // A request outside the throw is dropped without using up the flag; of several in one throw
    // the first stands.
    if (m_Mode != eMode::Throw || std::exchange(m_HitReqFlag, true)) return;
    m_HitTime = hit_time, m_HitTargetPos = hit_target_pos, m_HitJustFlag = just_flag;
}

void Ball::UpdateThrow(float sec) {
    bool ended = false;
    m_BallTime += sec;
    const Vec3 at = m_BallCurve.GetCurvePos(m_BallTime, &ended);
    m_BallModel->SetPosition(Curve::ConvertToWorld(at));
    // A late one is met where the ball passed the plate.
    if (m_HitReqFlag && m_BallTime >= m_HitTime)
        return StartHit(Curve::ConvertToWorld(m_BallTime > m_BallCurve.m_JustTime ? m_BallCurve.m_JustPos : at));
    // With a hit still due, the ball waits at the end of its curve instead of ending.
    if (m_HitReqFlag || !ended) return;
    m_Mode = eMode::End;
    SetActiveBall(false);
}
void Ball::StartHit(Vec3 start_pos) {
    using Effects = DiruzorOrizivEffectMgr;
    ClearTrail(*m_BallModel);
    m_Mode = eMode::Hit;
    // The ball flies towards smaller x, so its centre has to stop half a ball short of the wall.
    m_HitTargetPos.x += Define::BALL_SIZE / 2;
    m_BallResult.Init(start_pos, m_HitTargetPos, m_HitJustFlag);
    m_BallTime = 0;
    m_BallModel->SetPosition(start_pos);
    Effects::CreateEffectOneShot(m_HitJustFlag ? Effects::eEffect::Hit_Just : Effects::eEffect::Hit_Normal, start_pos,
                                 nullptr, true);
    CalcHitResult();
}

// What the ball will touch is known as soon as it flies.
void Ball::CalcHitResult() {
    constexpr float LAST = 0.2f;
    m_PanelPredictCollisionFlag = false;
    m_PanelPredictBreakList.clear();
    const float radius = DiruzorOrizivParamMgr::SystemParam()->m_BallCollisionRad, end = m_BallResult.EndTime();
    std::set<BoxCollider*> seen;
    Vec3 from = m_BallResult.GetPos(end - LAST);
    // Sweeps the end of the arc in short straight pieces, the last one cut so that it stops
    // exactly at the end time.
    for (float time = end - LAST; time < end;) {
        time = std::min(time + STEP, end);
        const Vec3 to = m_BallResult.GetPos(time);
        for (auto* box : SweepSphere(from, to, radius, SystemConst::LayerMask::UserModelLow)) {
            if (!seen.insert(box).second) continue;
            m_PanelPredictCollisionFlag = true;
            // Only boxes that pass go on the list that ReachWall attacks; the others still count
            // as touched.
            if (DiruzorOrizivMgr::CheckAttackPanel(box)) m_PanelPredictBreakList.push_back(box);
        }
        from = to;
    }
}

void Ball::ReachWall() {
    m_Mode = eMode::Fall;
    if (!m_PanelPredictCollisionFlag) return;  // it flies past
    for (auto& box : m_PanelPredictBreakList) DiruzorOrizivMgr::AttackPanel(box);
    m_BallResult.SetReflect(m_BallTime, m_HitTargetPos);
    DiruzorOrizivMgr::CreatePanelHitMark(m_HitTargetPos);
    DiruzorOrizivSound::PlaySe(DiruzorOrizivSound::BALL_MATO);
    if (m_HitJustFlag) DiruzorOrizivTargetMgr::ReqVib();
}

void Ball::Update(float sec) {
    constexpr float GONE = -3;
    if (!m_BallModel) return;
    if (IsEnd()) {
        m_BallTime += sec;  // a fast one is gone before it counts as missed
        return;
    }
    if (m_Mode == eMode::Throw) return UpdateThrow(sec);
    m_BallTime += sec;
    // x shrinks on the way to the wall. Checking the mode keeps ReachWall to one call per hit.
    if (m_Mode == eMode::Hit && m_BallResult.GetPos(m_BallTime).x <= m_HitTargetPos.x) ReachWall();
    const Vec3 at = m_BallResult.GetPos(m_BallTime);
    m_BallModel->SetPosition(at);
    // Whether it bounced or flew past, the ball ends once it has dropped below -3.
    if (at.y >= GONE) return;
    SetActiveBall(false);
    m_Mode = eMode::End;
}
