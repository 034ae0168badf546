#pragma once
#include "engine/base/Math.h"
#include "framework/util/UtilMath.h"

// Shakes the battle's camera; the view reads the offset each frame.
class BtlCalcShake {
public:
    BtlCalcShake() { m_UtilShake.SetParam(-10, 10, -10, 10, -5, 0, 0); }

    void SetShakeReq(float sec) { Start(sec, {-15, -15, -5}, {15, 15, 0}); }
    void SetShakeReq(float sec, float x, float y, float z) { Start(sec, {-x, -y, -z}, {x, y, z}); }
    void SetShakeClear() { m_ShakeData = {}, m_SecShake = 0, m_ShakeFg = false; }
    void ContShakeUpdate(float frameSec) {  // real time
        if (!m_ShakeFg) return;
        m_SecShake += frameSec;
        if (!m_UtilShake.GetShakeData(m_ShakeData, m_SecShake)) SetShakeClear();
    }
    PROPERTY(Vec3, ShakeData, m_ShakeData)

    UtilShake m_UtilShake;
    Vec3 m_ShakeData;
    float m_SecShake = 0;
    bool m_ShakeFg = false;

private:
    void Start(float sec, Vec3 min, Vec3 max) {
        m_UtilShake.SetParam(min.x, max.x, min.y, max.y, min.z, max.z, sec);
        m_SecShake = 0;
        m_ShakeFg = true;
    }
};
