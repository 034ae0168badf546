/*
 * Converts angles between radians, degrees and vectors, evaluates a cubic spline, draws shake
 * offsets and blends positions by screen shape. The conversions between radians and degrees
 * normalise both their input and their result through Wrap. UtilSpline and UtilShake hold state
 * and have to be set up first: Init works out the coefficients that GetPoint reads, and SetParam
 * stores the ranges that GetShakeData draws from.
 */
#include "framework/util/UtilMath.h"

#include "engine/base/Random.h"
#include "engine/device/Device.h"

namespace {
constexpr float PI = 3.1415927f, PI2 = 6.2831855f;

float Wrap(float value, float min, float turn) {
    if (!std::isfinite(value) || (value >= min && value < min + turn)) return value;
    float rest = std::fmod(value - min, turn);
    // fmod keeps the sign of its first operand: -90 with min 0 and turn 360 stays -90 and becomes
    // 270 here.
    if (rest < 0) rest += turn;
    // A tiny negative rest can round up to the whole turn when it is added; returning min keeps
    // the upper bound excluded.
    return rest >= turn ? min : min + rest;
}

float Aspect() {
    float width = static_cast<float>(Screen::Width());
    return width > 0 ? static_cast<float>(Screen::Height()) / width : 0.5625f;
}
}  // namespace

int32_t UtilMath::GetDigit(int32_t num) {
    int32_t digits = 1;
    while (num /= 10) ++digits;
    return digits;
}

float UtilMath::ConvRadNormal(float rad) { return Wrap(rad, -PI, PI2); }
float UtilMath::ConvEulerNormal(float euler, bool type) {
    euler = Wrap(euler, 0, 360);
    return type && euler >= 180 ? euler - 360 : euler;
}
float UtilMath::ConvRadToEuler(float rad) { return ConvEulerNormal(ConvRadNormal(rad) * 360 / PI2, false); }
float UtilMath::ConvEulerToRad(float euler) { return ConvRadNormal(ConvEulerNormal(euler, false) * PI2 / 360); }

void UtilMath::ConvRadToVec(float& x, float& y, float rad) {
    rad = ConvRadNormal(rad);
    x = std::cos(rad);
    y = std::sin(rad);
}
// atan2 may return pi itself, which normalising turns into -pi, so a vector pointing straight left
// gives -pi.
float UtilMath::ConvVecToRad(float x, float y) { return x == 0 && y == 0 ? 0 : ConvRadNormal(std::atan2(y, x)); }

void UtilSpline::Init(const std::vector<float>& point, int32_t max) {
    auto count = static_cast<size_t>(std::clamp<int64_t>(max, 0, std::ssize(point)));
    m_WorkA.assign(point.begin(), point.begin() + static_cast<std::ptrdiff_t>(count));
    if (m_WorkA.empty()) m_WorkA.push_back(0);
    size_t n = m_WorkA.size() - 1;
    m_PointNum = static_cast<int32_t>(n);
    m_WorkB.assign(n + 1, 0);
    m_WorkC = m_WorkD = m_WorkB;
    std::vector<float> w(n + 1);
    auto &a = m_WorkA, &b = m_WorkB, &c = m_WorkC, &d = m_WorkD;
    // Sets up a natural spline: c stays 0 at both ends. The next loop eliminates forwards and the
    // one after substitutes backwards, so their order matters. The values 0, 1, 0 give c[1] = -6,
    // then -1.5 after the division by 4.
    for (size_t i = 1; i < n; ++i) c[i] = 3 * (a[i - 1] - 2 * a[i] + a[i + 1]);
    for (size_t i = 1; i < n; ++i) {
        float q = 4 - w[i - 1];
        c[i] = (c[i] - c[i - 1]) / q;
        w[i] = 1 / q;
    }
    for (size_t i = n; i-- > 1;) c[i] -= c[i + 1] * w[i];
    for (size_t i = 0; i < n; ++i) {
        d[i] = (c[i + 1] - c[i]) / 3;
        b[i] = a[i + 1] - a[i] - c[i] - d[i];
    }
}

float UtilSpline::GetPoint(float per) const {
    if (m_WorkA.empty()) return 0;
    // The clamp lets the last point use the segment before it: with three points, per 2 reads
    // segment 1 at t = 1.
    auto i = static_cast<size_t>(std::clamp(ToInt(per), 0, std::max(m_PointNum - 1, 0)));
    float t = m_PointNum ? per - static_cast<float>(i) : 0;
    return m_WorkA[i] + t * (m_WorkB[i] + t * (m_WorkC[i] + t * m_WorkD[i]));
}

void UtilShake::SetParam(float minx, float maxx, float miny, float maxy, float minz, float maxz, float sec) {
    m_Min = {minx, miny, minz};
    m_Max = {maxx, maxy, maxz};
    m_SecMax = sec;
}

bool UtilShake::GetShakeData(Vec3& ret, float sec_now, float sec_max) {
    if (sec_now >= (sec_max < 0 ? m_SecMax : sec_max)) {
        ret = m_VecOld = {};
        return false;
    }
    ret.x = RandomFloat(m_Min.x, m_Max.x);
    ret.y = RandomFloat(m_Min.y, m_Max.y);
    ret.z = RandomFloat(m_Min.z, m_Max.z);
    // A positive product means the same side as last time, so x is mirrored; y and z are left as
    // drawn.
    if (ret.x * m_VecOld.x > 0) ret.x = -ret.x;
    m_VecOld = ret;
    return true;
}

void UtilReso::ConvPosAspect(Vec3& ret, Vec3 pos_a, Vec3 pos_b) {
    // The factor is 0 at 9/16 and 1 at 3/4; outside that span it extrapolates.
    ret = pos_a + (pos_b - pos_a) * ((Aspect() - 0.5625f) / 0.1875f);
}
void UtilReso::ConvPosAspect(Vec3& ret, Vec3 pos_a, Vec3 pos_b, Vec3 pos_c) {
    float aspect = Aspect();
    if (aspect >= 0.5625f)
        ConvPosAspect(ret, pos_a, pos_b);
    else
        ret = pos_a + (pos_c - pos_a) * ((aspect - 0.5625f) / -0.1007f);
}
