/*
 * Declares wrapping of numbers, several kinds of curve, easing and small whole-number vectors. The
 * Bezier and Hermite curves keep their points and are evaluated directly, while the node splines
 * have an order: add the nodes, call Build, then Evaluate with a time from 0 to 1. Their classes
 * form a chain in which virtual Build and Smooth let a derived spline add its step to the rounds
 * of its base. The easing functions lead to one Evaluate that picks the curve by number.
 */
#pragma once
#include <algorithm>
#include <array>

#include "engine/base/Base.h"
#include "engine/base/Math.h"

// Number functions and curves. "T" is a number, Vec2 or Vec3.
class Math {
public:
    // Into min..max; of whole numbers both ends belong to the range.
    static int32_t Repeat(int32_t val, int32_t min, int32_t max);
    // A value already inside, min and max included, is kept, so max does not turn into min.
    static float Repeat(float val, float min, float max);
    // One step only.
    static Vec2 Repeat(Vec2 val, Vec2 min, Vec2 max);
    static Vec3 Repeat(Vec3 val, Vec3 min, Vec3 max);
    static Vec4 Repeat(Vec4 val, Vec4 min, Vec4 max);
    // The rate is in percent and limited to 0..100.
    static bool Random100(float rate);
    // Beyond 0..1 it runs past the ends: from 0 to 10, t = 1.5 gives 15.
    static Vec3 NoClampLerp(Vec3 start, Vec3 end, float t) { return start + (end - start) * t; }

    class CurveBezier2 {
    public:
        Vec3 p0, p1, p2;
        CurveBezier2() = default;
        CurveBezier2(Vec3 a, Vec3 b, Vec3 c) : p0(a), p1(b), p2(c) {}
        virtual ~CurveBezier2() = default;
        virtual Vec3 Evaluate(float t) const { return Evaluate(t, p0, p1, p2); }
        // T only has to allow scaling by a float and adding, so plain numbers work as well. t is
        // limited to 0..1 by CalcCoefficient.
        template <class T>
        static T Evaluate(float t, T p0, T p1, T p2) {
            float a, b, c;
            CalcCoefficient(t, a, b, c);
            return p0 * c + p1 * b + p2 * a;
        }
        static void CalcCoefficient(float t, float& tA, float& tB, float& tC);  // of p2, p1, p0
    };

    class CurveBezier3 {
    public:
        Vec3 p0, p1, p2, p3;
        CurveBezier3(Vec3 a, Vec3 b, Vec3 c, Vec3 d) : p0(a), p1(b), p2(c), p3(d) {}
        virtual ~CurveBezier3() = default;
        virtual Vec3 Evaluate(float t) const { return Evaluate(t, p0, p1, p2, p3); }
        template <class T>
        static T Evaluate(float t, T p0, T p1, T p2, T p3) {
            float a, b, c, d;
            CalcCoefficient(t, a, b, c, d);
            return p0 * d + p1 * c + p2 * b + p3 * a;
        }
        // The weights come out in reverse order of the points, so tA belongs to the last one;
        // mixing them up would run the curve backwards.
        static void CalcCoefficient(float t, float& tA, float& tB, float& tC, float& tD);  // of p3, p2, p1, p0
    };

    class CurveHermite {
    public:
        // The velocities are changes over the whole run of t from 0 to 1, not per second or per
        // length.
        Vec3 p0, v0, p1, v1;
        CurveHermite() = default;
        CurveHermite(Vec3 a, Vec3 va, Vec3 b, Vec3 vb) : p0(a), v0(va), p1(b), v1(vb) {}
        virtual ~CurveHermite() = default;
        virtual Vec3 Evaluate(float t) const;  // t is not limited
    };

    // From p1 to p2, or through a list of points in sections of equal time.
    class CurveSpline {
    public:
        ENUM(Section, Start, Intermediate, End);
        // Used by Evaluate(float t) alone; evaluation by time reads mPointArray.
        Vec3 p0, p1, p2, p3;
        int32_t section = 0;  // where the last evaluation by time fell
        float sectionRatio = 0;

        CurveSpline() = default;
        CurveSpline(Vec3 a, Vec3 b, Vec3 c, Vec3 d) : p0(a), p1(b), p2(c), p3(d) {}
        explicit CurveSpline(std::vector<Vec3> points) { SetPoints(std::move(points)); }
        virtual ~CurveSpline() = default;
        void SetPoints(std::vector<Vec3> points) { mPointArray = std::move(points); }
        virtual Vec3 Evaluate(float t) const { return Evaluate(Section::Intermediate, t, p0, p1, p2, p3); }
        // A time outside the range gives the first or last point and leaves section and
        // sectionRatio as they were. So do lists of fewer than three points.
        Vec3 Evaluate(float currentTime, float totalTime);
        Vec3 EvaluatePoints(float currentTime, float totalTime) { return Evaluate(currentTime, totalTime); }

    private:
        static Vec3 Evaluate(Section kind, float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3);
        std::vector<Vec3> mPointArray;
    };

    // Splines through nodes at any distance: RN rounded, SN smoothed, TN with a time for each segment.
    class RNSpline {
    public:
        struct Node {
            // Velocities stay zero until Build. Evaluate then still works, but moves in straight
            // lines and comes to rest at each node.
            Vec3 position, velocity;
            float distance = 0;  // of the segment that begins here
        };
        // The sum of the segment distances, by which Evaluate scales its time; in a TNSpline it is
        // the total of the times.
        float maxDistance = 0;
        virtual ~RNSpline() = default;
        // The straight gap to the node before serves as distance, so equal steps of time cover
        // roughly equal lengths.
        void AddNode(Vec3 p) { Append(p, mNodeList.empty() ? 0 : (p - mNodeList.back().position).Length()); }
        int32_t nodeCount() const { return static_cast<int32_t>(mNodeList.size()); }
        virtual Vec3 Evaluate(float normalizedTime) const;
        // To be called again after nodes are added, as Append gives a new node no velocity and
        // leaves the others unchanged.
        virtual void Build();
        // No index is checked: this one reads node index + 1 and the next reads index - 1, so they
        // fail at the last and the first node respectively.
        Vec3 GetStartVelocity(int32_t index) const;
        Vec3 GetEndVelocity(int32_t index) const;

    protected:
        void Append(Vec3 p, float distance);
        std::vector<Node> mNodeList;
    };
    class SNSpline : public RNSpline {
    public:
        void Build() override;
        virtual void Smooth();
    };
    class TNSpline : public SNSpline {
    public:
        // The time runs from the node before to this one; that of the first node is ignored. This
        // overload hides the AddNode of the base, which takes no time.
        void AddNode(Vec3 p, float timeperiod) { Append(p, timeperiod); }
        void Build() override;
        void Smooth() override;

    private:
        void Constrain();
    };

    class Tween {
    public:
        // The values index the table of easing functions, so a new entry needs its function at the
        // same position there.
        ENUM(EasingFunc, Liner, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart,
             InOutQuart, InQuint, OutQuint, InOutQuint, InSine, OutSine, InOutSine, InExpo, OutExpo, InOutExpo, InCirc,
             OutCirc, InOutCirc, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce, InElastic, OutElastic,
             InOutElastic);
        static constexpr float RAD90 = 1.5707964f, RAD180 = 3.1415927f, BOUNCE_T = 2.75f, S = 1.70158f;

        static float Evaluate(int32_t type, float start, float end, float t);  // another type: start
        // Each component is eased by itself with the same type and t, so all of them cover the
        // same share of their way.
        static Vec2 Evaluate(int32_t type, Vec2 start, Vec2 end, float t);
        static Vec3 Evaluate(int32_t type, Vec3 start, Vec3 end, float t);
        static Color Evaluate(int32_t type, const Color& start, const Color& end, float t);
// Makes one named function for each entry, with the curve fixed.
#define EASING(Name) \
    static float Easing##Name(float start, float end, float t) { return Evaluate(EasingFunc::Name, start, end, t); }
        EASING(InQuad)
        EASING(OutQuad)
        EASING(InOutQuad)
        EASING(InCubic)
        EASING(OutCubic)
        EASING(InOutCubic)
        EASING(InQuart)
        EASING(OutQuart)
        EASING(InOutQuart)
        EASING(InQuint)
        EASING(OutQuint)
        EASING(InOutQuint)
        EASING(InSine)
        EASING(OutSine)
        EASING(InOutSine)
        EASING(InExpo)
        EASING(OutExpo)
        EASING(InOutExpo)
        EASING(InCirc)
        EASING(OutCirc)
        EASING(InOutCirc)
        EASING(InBack)
        EASING(OutBack)
        EASING(InOutBack)
        EASING(InBounce)
        EASING(OutBounce)
        EASING(InOutBounce)
        EASING(InElastic)
        EASING(OutElastic)
        EASING(InOutElastic)
#undef EASING
        static float EasingLerp(float start, float end, float t) { return Evaluate(EasingFunc::Liner, start, end, t); }
    };
};

struct LerpData {
    float start = 0, end = 0;
    float Evaluate(float t) const { return Lerp(start, end, t); }
};

struct VectorI2 {
    int32_t x = 0, y = 0;
    bool operator==(const VectorI2&) const = default;
    VectorI2 operator+(VectorI2 o) const { return {x + o.x, y + o.y}; }
    VectorI2 operator-(VectorI2 o) const { return {x - o.x, y - o.y}; }
    // Multiplies component by component; it is not a dot product.
    VectorI2 operator*(VectorI2 o) const { return {x * o.x, y * o.y}; }
    // Rounds toward zero, so -3 / 2 is -1. d must not be 0.
    VectorI2 operator/(int32_t d) const { return {x / d, y / d}; }
};
struct VectorI3 {
    int32_t x = 0, y = 0, z = 0;
    bool operator==(const VectorI3&) const = default;
    VectorI3 operator+(VectorI3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    VectorI3 operator-(VectorI3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    VectorI3 operator*(VectorI3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    VectorI3 operator/(int32_t d) const { return {x / d, y / d, z / d}; }
};
