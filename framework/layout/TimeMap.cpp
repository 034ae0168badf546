#include "framework/layout/TimeMap.h"

#include <algorithm>

#include "framework/layout/ViewAnimation.h"

namespace {
// Where in the span `time` lies, 0..1; a span without length is at its end.
float Rate(float time, float start, float end) {
    return end == start ? 1 : std::clamp((time - start) / (end - start), 0.0f, 1.0f);
}
}  // namespace

float TimeMap::GetPlayFrame(float time, float frameSec) const {
    for (auto& span : m_DataList) {
        float start = span.m_startFrame * frameSec, end = span.m_endFrame * frameSec;
        if (time < start || time > end) continue;
        if (span.m_Type == TimeMapType::Quadratic) return GetPlayFrameQuadratic(time, start, end, span.m_strength);
        if (span.m_Type == TimeMapType::CustomElm) return GetPlayFrameCustom(time, start, end, span);
        return time;
    }
    return time;
}

float TimeMap::GetPlayFrameQuadratic(float time, float start, float end, int32_t strength) {
    float a = Rate(time, start, end), s = strength / 100.0f;
    if (s < 0)
        a = (s + 1) * a - s * a * a;
    else if (s > 0)
        a = (1 - s) * a + s * (1 - (1 - a) * (1 - a));
    return start + (end - start) * a;
}

float TimeMap::GetPlayFrameCustom(float time, float start, float end, const TimeMapData& data) {
    float a = Rate(time, start, end);
    const CustomTimeMapElm *lower = nullptr, *upper = nullptr;
    for (auto& point : data.m_CustomTimeMapElmList) {
        if (point.m_point <= a && (!lower || point.m_point > lower->m_point)) lower = &point;
        if (point.m_point >= a && (!upper || point.m_point < upper->m_point)) upper = &point;
    }
    if (lower && upper)
        a = ViewAnimation::GetBezierValue(a, lower->m_point, lower->m_next, upper->m_prev, upper->m_point);
    return start + (end - start) * a;
}
