/*
 * Computes wrapped numbers, points on curves and eased values. The node splines work in two
 * stages: Append collects positions and segment lengths, Build derives a velocity for the nodes,
 * and Evaluate then finds the segment and blends its two ends with Hermite. Each derived spline
 * builds on the velocities of its base and refines them in further rounds. Easing goes through one
 * table of functions, indexed by the type, that turn a time into a share of the way.
 */
#include "framework/util/Curves.h"

#include "engine/base/Random.h"

namespace {
float Clamp01(float t) { return std::clamp(t, 0.0f, 1.0f); }
// Shifts by one range at most: in 0..10, -3 becomes 7, but 25 becomes 15 and stays outside.
float Once(float v, float min, float max) {
    if (v < min) v += max - min;
    if (v > max) v -= max - min;
    return v;
}
// A vector of almost no length gives zero instead of a division by zero, as happens with two nodes
// at one place.
Vec3 Unit(Vec3 v) {
    float length = v.Length();
    return length > 0.00001f ? v / length : Vec3();
}
// At t = 0 the terms leave p0, at t = 1 they add up to p1. The velocities are per unit of t, so a
// caller whose segment has another length must scale them first.
Vec3 Hermite(float t, Vec3 p0, Vec3 v0, Vec3 p1, Vec3 v1) {
    return p0 + v0 * t + (p0 * -3 - v0 * 2 + p1 * 3 - v1) * (t * t) + (p0 * 2 + v0 - p1 * 2 + v1) * (t * t * t);
}
}  // namespace

int32_t Math::Repeat(int32_t val, int32_t min, int32_t max) {
    // Both ends count, so 0..3 has four values. The 64 bits keep the difference of far apart
    // limits from overflowing.
    int64_t range = int64_t(max) - min + 1;
    if (range <= 0) return val;
    int64_t rest = (int64_t(val) - min) % range;
    // The remainder takes the sign of the value: -1 in 0..3 leaves -1, which becomes 3, while 4
    // leaves 0 and gives 0.
    return static_cast<int32_t>(min + (rest < 0 ? rest + range : rest));
}

float Math::Repeat(float val, float min, float max) {
    float range = max - min;
    // Infinity, NaN and an empty or reversed range return the value as it is, before fmod could
    // make NaN of them.
    if (!std::isfinite(val) || !(range > 0) || (val >= min && val <= max)) return val;
    // From below the wrap ends at or above min, from above at or below max.
    float rest = std::fmod(val - min, range);
    if (val < min) return rest < 0 ? min + (rest + range) : min;
    // In 0..10, 25 gives 5, but 20 leaves no rest and gives 10, not 0.
    return rest > 0 ? min + rest : max;
}

Vec2 Math::Repeat(Vec2 v, Vec2 min, Vec2 max) { return {Once(v.x, min.x, max.x), Once(v.y, min.y, max.y)}; }
Vec3 Math::Repeat(Vec3 v, Vec3 min, Vec3 max) {
    return {Once(v.x, min.x, max.x), Once(v.y, min.y, max.y), Once(v.z, min.z, max.z)};
}
Vec4 Math::Repeat(Vec4 v, Vec4 min, Vec4 max) {
    return {Once(v.x, min.x, max.x), Once(v.y, min.y, max.y), Once(v.z, min.z, max.z), Once(v.w, min.w, max.w)};
}

bool Math::Random100(float rate) { return RandomFloat(0, 100) <= std::clamp(rate, 0.0f, 100.0f); }

void Math::CurveBezier2::CalcCoefficient(float t, float& tA, float& tB, float& tC) {
    t = Clamp01(t);
    float u = 1 - t;
    // The three weights add up to 1: t = 0.25 gives 0.0625, 0.375 and 0.5625.
    tA = t * t, tB = 2 * t * u, tC = u * u;
}
void Math::CurveBezier3::CalcCoefficient(float t, float& tA, float& tB, float& tC, float& tD) {
    t = Clamp01(t);
    float u = 1 - t;
    tA = t * t * t, tB = 3 * t * t * u, tC = 3 * t * u * u, tD = u * u * u;
}

Vec3 Math::CurveHermite::Evaluate(float t) const { return Hermite(t, p0, v0, p1, v1); }

Vec3 Math::CurveSpline::Evaluate(Section kind, float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3) {
    // One matrix for each Section, in the order of that enum. Rows belong to t cubed, t squared, t
    // and 1, columns to p0 to p3. The first has zeros for p0 and the last for p3, since a first
    // section has no point before it and a last one none after it.
    static constexpr float MATRICES[][4][4] = {
        {{0, 0, 0, 0}, {0, 1, -2, 1}, {0, -3, 4, -1}, {0, 2, 0, 0}},
        {{-1, 3, -3, 1}, {2, -5, 4, -1}, {-1, 0, 1, 0}, {0, 2, 0, 0}},
        {{0, 0, 0, 0}, {1, -2, 1, 0}, {-1, 0, 1, 0}, {0, 2, 0, 0}},
    };
    const float weights[] = {t * t * t, t * t, t, 1};
    Vec3 sum;
    for (int row = 0; row < 4; ++row) {
        auto& m = MATRICES[kind][row];
        sum += (p0 * m[0] + p1 * m[1] + p2 * m[2] + p3 * m[3]) * weights[row];
    }
    // The matrices hold doubled values to stay whole numbers; the 2 in the last row makes p1 at t
    // = 0.
    return sum * 0.5f;
}

Vec3 Math::CurveSpline::Evaluate(float currentTime, float totalTime) {
    auto& points = mPointArray;
    if (points.empty()) return {};
    if (currentTime <= 0 || points.size() == 1) return points.front();
    // Two points have no curve here: any time above 0 gives the last one. What follows can
    // therefore rely on three points or more.
    if (currentTime >= totalTime || points.size() == 2) return points.back();
    auto sections = static_cast<float>(points.size() - 1);
    // Five points over 8 seconds make four sections of 2 seconds; at 5 seconds q is 2.5, so
    // section 2 at ratio 0.5, drawn from points 1 to 4.
    float q = currentTime / (totalTime / sections);
    auto end = static_cast<int32_t>(points.size()) - 2;
    // The limit keeps k + 1 inside the list if rounding lifts q to the number of sections.
    section = std::min(ToInt(std::floor(q)), end);
    sectionRatio = q - static_cast<float>(section);
    auto k = static_cast<size_t>(section);
    if (section == 0) return Evaluate(Section::Start, sectionRatio, {}, points[0], points[1], points[2]);
    if (section == end) return Evaluate(Section::End, sectionRatio, points[k - 1], points[k], points[k + 1], {});
    return Evaluate(Section::Intermediate, sectionRatio, points[k - 1], points[k], points[k + 1], points[k + 2]);
}

void Math::RNSpline::Append(Vec3 p, float distance) {
    if (mNodeList.empty()) {
        maxDistance = 0;
    } else {
        // A distance belongs to the segment that ends at the new node, so it is stored with the
        // node before. Distances 2 and 3 leave 2, 3, 0 in the nodes and a total of 5. The one
        // given with the first node is ignored.
        mNodeList.back().distance = distance;
        maxDistance += distance;
    }
    mNodeList.push_back({p, {}, 0});
}

// The velocity at which the segment starting at this node begins without acceleration, given the
// velocity of the next node. A next node must exist.
Vec3 Math::RNSpline::GetStartVelocity(int32_t index) const {
    auto i = static_cast<size_t>(index);
    return ((mNodeList[i + 1].position - mNodeList[i].position) * 3 / mNodeList[i].distance -
            mNodeList[i + 1].velocity) *
           0.5f;
}
// The mirror case: the segment arriving at this node ends without acceleration. A node before it
// must exist.
Vec3 Math::RNSpline::GetEndVelocity(int32_t index) const {
    auto i = static_cast<size_t>(index);
    return ((mNodeList[i].position - mNodeList[i - 1].position) * 3 / mNodeList[i - 1].distance -
            mNodeList[i - 1].velocity) *
           0.5f;
}

void Math::RNSpline::Build() {
    if (mNodeList.size() < 2) return;
    // The two unit directions add up to the bisector of the path: east followed by north gives
    // north-east at length 1, whatever the segment lengths. A path that turns straight back gives
    // zero.
    for (size_t i = 1; i + 1 < mNodeList.size(); ++i)
        mNodeList[i].velocity = Unit(Unit(mNodeList[i + 1].position - mNodeList[i].position) -
                                     Unit(mNodeList[i - 1].position - mNodeList[i].position));
    // The ends come last because they are derived from the velocities of their neighbours.
    mNodeList.front().velocity = GetStartVelocity(0);
    mNodeList.back().velocity = GetEndVelocity(nodeCount() - 1);
}

Vec3 Math::RNSpline::Evaluate(float normalizedTime) const {
    if (mNodeList.empty()) return {};
    // With distances 2 and 3, time 0.8 is s = 4: the walk passes the first segment and stands at 2
    // of 3 in the second. It stops at the last segment, so a node i + 1 remains.
    float s = Clamp01(normalizedTime) * maxDistance, sum = 0;
    size_t i = 0;
    while (i + 2 < mNodeList.size() && s > sum + mNodeList[i].distance) sum += mNodeList[i++].distance;
    float d = mNodeList[i].distance;
    // A single node or a segment without length has nothing to divide by and gives its node.
    if (i + 1 >= mNodeList.size() || d == 0) return mNodeList[i].position;
    return Hermite((s - sum) / d, mNodeList[i].position, mNodeList[i].velocity * d, mNodeList[i + 1].position,
                   mNodeList[i + 1].velocity * d);
}

void Math::SNSpline::Smooth() {
    if (mNodeList.size() < 2) return;
    // Collected apart and written at the end, so each result rests on the neighbours' old
    // velocities and not on ones already smoothed.
    std::vector<Vec3> velocities;
    velocities.push_back(GetStartVelocity(0));
    for (int32_t i = 1; i + 1 < nodeCount(); ++i) {
        float before = mNodeList[static_cast<size_t>(i) - 1].distance,
              after = mNodeList[static_cast<size_t>(i)].distance;
        // The shorter segment has more say: with 1 before and 3 after, the velocity fitting the
        // one before counts three quarters.
        velocities.push_back((GetEndVelocity(i) * after + GetStartVelocity(i) * before) / (before + after));
    }
    velocities.push_back(GetEndVelocity(nodeCount() - 1));
    for (size_t i = 0; i < velocities.size(); ++i) mNodeList[i].velocity = velocities[i];
}
void Math::SNSpline::Build() {
    RNSpline::Build();
    // Smooth is virtual, so for a TNSpline these rounds include Constrain as well.
    for (int i = 0; i < 3; ++i) Smooth();
}

void Math::TNSpline::Constrain() {
    for (size_t i = 1; i + 1 < mNodeList.size(); ++i) {
        float r0 = (mNodeList[i].position - mNodeList[i - 1].position).Length() / mNodeList[i - 1].distance;
        float r1 = (mNodeList[i + 1].position - mNodeList[i].position).Length() / mNodeList[i].distance;
        // Slows a node where the mean speeds on its two sides differ: equal speeds give the factor
        // 1, speeds 1 and 3 give 12 / 16 = 0.75. Two zero speeds are skipped to avoid 0 / 0.
        if (r0 + r1 > 0) mNodeList[i].velocity *= 4 * r0 * r1 / ((r0 + r1) * (r0 + r1));
    }
}
void Math::TNSpline::Smooth() {
    SNSpline::Smooth();
    Constrain();
}
void Math::TNSpline::Build() {
    SNSpline::Build();
    // Adds three rounds to the three made by the base.
    for (int i = 0; i < 3; ++i) Smooth();
}

namespace {
using Tween = Math::Tween;
constexpr float PI2 = 6.2831855f;

float Bounce(float t) {
    constexpr float K = 7.5625f;
    // Four parabolas that meet at height 1. Each later one is shifted to its own middle, where it
    // dips to the constant added: t = 0.5 gives 0.0156 + 0.75.
    if (t < 0.36363637f) return K * t * t;
    if (t < 0.72727275f) return t -= 0.54545456f, K * t * t + 0.75f;
    if (t < 0.90909094f) return t -= 0.8181818f, K * t * t + 0.9375f;
    return t -= 0.95454544f, K * t * t + 0.984375f;
}
// A sine of period 0.3, shifted by a quarter so that it is -1 at 0; this makes the elastic curves
// meet their end values there.
float Wave(float t) { return std::sin((t - 0.075f) * PI2 / 0.3f); }
// n must be at least 1, as the loop counts down to 0.
float Power(float t, int n) {
    float result = t;
    while (--n) result *= t;
    return result;
}
// A part of the way, 0 to 1, for one half of an in-and-out curve.
template <class In>
float InOut(float t, In in) {
    // With a square, 0.25 gives 0.125 and 0.75 gives 0.875; the halves meet at 0.5 if in(1) is 1.
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

using Ease = float (*)(float t);
// The order must follow Tween::EasingFunc, whose values are the indexes. The assertion below
// checks the count, not the order.
constexpr Ease EASES[] = {
    [](float t) { return t; },
    [](float t) { return Power(t, 2); },
    [](float t) { return 1 - Power(1 - t, 2); },
    [](float t) { return InOut(t, [](float u) { return Power(u, 2); }); },
    [](float t) { return Power(t, 3); },
    [](float t) { return 1 - Power(1 - t, 3); },
    [](float t) { return InOut(t, [](float u) { return Power(u, 3); }); },
    [](float t) { return Power(t, 4); },
    [](float t) { return 1 - Power(t - 1, 4); },
    [](float t) { return InOut(t, [](float u) { return Power(u, 4); }); },
    [](float t) { return Power(t, 5); },
    [](float t) { return 1 + Power(t - 1, 5); },
    [](float t) { return InOut(t, [](float u) { return Power(u, 5); }); },
    [](float t) { return 1 - std::cos(t * Tween::RAD90); },
    [](float t) { return std::sin(t * Tween::RAD90); },
    [](float t) { return (1 - std::cos(t * Tween::RAD180)) / 2; },
    [](float t) { return std::exp2(10 * (t - 1)); },
    [](float t) { return 1 - std::exp2(-10 * t); },
    [](float t) {
        // The formula would give about 0.0005 at t = 0, so both ends are set outright.
        if (t <= 0 || t >= 1) return t <= 0 ? 0.0f : 1.0f;
        float u = 2 * t - 1;
        return 2 * t < 1 ? std::exp2(10 * u) / 2 : (2 - std::exp2(-10 * u)) / 2;
    },
    [](float t) { return 1 - std::sqrt(1 - t * t); },
    [](float t) { return std::sqrt(1 - (t - 1) * (t - 1)); },
    [](float t) { return InOut(t, [](float u) { return 1 - std::sqrt(1 - u * u); }); },
    [](float t) { return t * t * ((Tween::S + 1) * t - Tween::S); },
    [](float t) { return t -= 1, t * t * ((Tween::S + 1) * t + Tween::S) + 1; },
    [](float t) {
        constexpr float S = Tween::S * 1.525f;
        // v runs from -1 to 0 in the second half; both halves give 0.5 in the middle.
        float u = 2 * t, v = u - 2;
        return u < 1 ? u * u * ((S + 1) * u - S) / 2 : (v * v * ((S + 1) * v + S) + 2) / 2;
    },
    [](float t) { return 1 - Bounce(1 - t); },
    Bounce,
    [](float t) { return InOut(t, [](float u) { return 1 - Bounce(1 - u); }); },
    [](float t) { return t <= 0   ? 0.0f
                         : t >= 1 ? 1.0f
                                  : -std::exp2(10 * (t - 1)) * Wave(t - 1); },
    [](float t) { return t <= 0   ? 0.0f
                         : t >= 1 ? 1.0f
                                  : 1 + std::exp2(-10 * t) * Wave(t); },
    [](float t) {
        if (t <= 0 || t >= 1) return t <= 0 ? 0.0f : 1.0f;
        float u = 2 * t - 1;
        return 2 * t < 1 ? -std::exp2(10 * u) * Wave(u) / 2 : 1 + std::exp2(-10 * u) * Wave(u) / 2;
    },
};
static_assert(std::size(EASES) == Tween::EasingFunc::InOutElastic + 1);
}  // namespace

float Math::Tween::Evaluate(int32_t type, float start, float end, float t) {
    // t is not limited here: InCirc above 1 takes the root of a negative number and gives NaN.
    if (type < 0 || type >= std::ssize(EASES)) return start;
    return start + (end - start) * EASES[type](t);
}
Vec2 Math::Tween::Evaluate(int32_t type, Vec2 start, Vec2 end, float t) {
    return {Evaluate(type, start.x, end.x, t), Evaluate(type, start.y, end.y, t)};
}
Vec3 Math::Tween::Evaluate(int32_t type, Vec3 start, Vec3 end, float t) {
    return {Evaluate(type, start.x, end.x, t), Evaluate(type, start.y, end.y, t), Evaluate(type, start.z, end.z, t)};
}
Color Math::Tween::Evaluate(int32_t type, const Color& start, const Color& end, float t) {
    return {Evaluate(type, start.r, end.r, t), Evaluate(type, start.g, end.g, t), Evaluate(type, start.b, end.b, t),
            Evaluate(type, start.a, end.a, t)};
}
