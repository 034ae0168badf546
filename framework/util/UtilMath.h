#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"

// Radians end in [-pi, pi), degrees in [0, 360).
class UtilMath {
public:
    static int32_t GetDigit(int32_t num);  // of the absolute value; 1 for 0
    static float GetSqrt(float num) { return num == 0 ? 0 : std::sqrt(num); }
    static float GetDis(float x, float y) { return GetSqrt(x * x + y * y); }
    static float ConvRadNormal(float rad);
    static float ConvEulerNormal(float euler, bool type);  // type: [-180, 180)
    static float ConvRadToEuler(float rad);
    static float ConvEulerToRad(float euler);
    static void ConvRadToVec(float& x, float& y, float rad);
    static void ConvEulerToVec(float& x, float& y, float euler) { ConvRadToVec(x, y, ConvEulerToRad(euler)); }
    static float ConvVecToRad(float x, float y);
    static float ConvVecToEuler(float x, float y) { return ConvRadToEuler(ConvVecToRad(x, y)); }
};

// A smooth curve through equally spaced values.
class UtilSpline {
public:
    static constexpr int32_t POINT_MAX = 16;
    void Init(const std::vector<float>& point, int32_t max);
    float GetPoint(float per) const;  // 0 at the first value, 1 at the second ...

private:
    std::vector<float> m_WorkA, m_WorkB, m_WorkC, m_WorkD;
    int32_t m_PointNum = 0;
};

// Random offsets that go left and right in turn.
class UtilShake {
public:
    void SetParam(float minx, float maxx, float miny, float maxy, float minz, float maxz, float sec);
    bool GetShakeData(Vec3& ret, float sec_now, float sec_max = -1);  // false once the time is over

private:
    Vec3 m_Min, m_Max, m_VecOld;
    float m_SecMax = 0;
};

// Positions between those that were set for 16:9 (a), for 4:3 (b) and for long screens (c).
class UtilReso {
public:
    static void ConvPosAspect(Vec3& ret, Vec3 pos_a, Vec3 pos_b);
    static void ConvPosAspect(Vec3& ret, Vec3 pos_a, Vec3 pos_b, Vec3 pos_c);
    static void ConvSchaleAspect(Vec3& ret, Vec3 schale_a, Vec3 schale_b) { ConvPosAspect(ret, schale_a, schale_b); }
};
