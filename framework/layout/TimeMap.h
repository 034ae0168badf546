#pragma once
#include "engine/base/Base.h"

ENUM(TimeMapType, None, Quadratic, CustomElm);

// One point of a custom time curve: a position on the span, 0..1, and the handles to its neighbours.
struct CustomTimeMapElm {
    float m_point = 0, m_next = 0, m_prev = 0;
    void CopyTo(CustomTimeMapElm& other) const { other = *this; }
};

// One re-timed span of a layer.
struct TimeMapData {
    TimeMapType m_Type = TimeMapType::None;
    int32_t m_strength = 0, m_startFrame = 0, m_endFrame = 0;
    std::vector<CustomTimeMapElm> m_CustomTimeMapElmList;
    void CopyTo(TimeMapData& other) const { other = *this; }
};

struct TimeMap {
    std::vector<TimeMapData> m_DataList;

    // The time that a layer shows at `time` seconds.
    float GetPlayFrame(float time, float frameSec) const;
    static float GetPlayFrameQuadratic(float time, float start, float end, int32_t strength);
    static float GetPlayFrameCustom(float time, float start, float end, const TimeMapData& data);
    void CopyTo(TimeMap& other) const { other = *this; }
};
