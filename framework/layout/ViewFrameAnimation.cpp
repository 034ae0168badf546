/*
 * Plays key frames in two halves. A start call sets the time range, after labels and frame numbers
 * are turned into seconds; each Update then moves m_AnimCount, fires the action of a crossed key
 * and picks the keys around the shown time. GetAnimTransform only blends the keys that Update
 * picked, so Update has to run first. Key frames are reached through m_Keys, which several players
 * can share, so a change to a list shows in all of them; InitInterpolationAnim switches to a copy
 * first.
 */
#include "framework/layout/ViewFrameAnimation.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "framework/layout/ViewAnimation.h"

void ViewFrameAnimation::FrameData::CopyTo(FrameData& other) const {
    int32_t frame = other.m_frameIdx;
    other = *this;
    other.m_frameIdx = frame;
}

ViewFrameAnimation::FrameData ViewFrameAnimation::FrameData::DeepClone() const {
    FrameData copy;
    CopyTo(copy);
    return copy;
}

// Only sets the range; the shown keys change at the next Update. An end below the start plays
// backwards, while a negative end is never reached.
void ViewFrameAnimation::Start(AnimAction action, float start, float end) {
    m_Action = action;
    m_startTime = m_AnimCount = start;
    m_endTime = end;
    m_IsAnimEnd = false;
}

void ViewFrameAnimation::StartAnim() { Start(m_Action, 0, -1); }
void ViewFrameAnimation::StartAnimGoStopTime(float start, float end) { Start(AnimAction::stop, start, end); }
void ViewFrameAnimation::StartAnimLoopTime(float start, float end) { Start(AnimAction::loop, start, end); }
void ViewFrameAnimation::StartAnimGoStop(int32_t start, int32_t end) {
    StartAnimGoStopTime(start * m_FrameSec, end * m_FrameSec);
}
void ViewFrameAnimation::StartAnimLoop(int32_t start, int32_t end) {
    StartAnimLoopTime(start * m_FrameSec, end * m_FrameSec);
}

void ViewFrameAnimation::StartAnimGoStop(std::string_view startLabel, std::string_view endLabel) {
    float start = SearchLabelTime(startLabel), end = SearchLabelTime(endLabel);
    // A missing label has time -1. It is refused here because a negative end would mean an open
    // one.
    if (start >= 0 && end >= 0) StartAnimGoStopTime(start, end);
}
void ViewFrameAnimation::StartAnimLoop(std::string_view startLabel, std::string_view endLabel) {
    float start = SearchLabelTime(startLabel), end = SearchLabelTime(endLabel);
    if (start >= 0 && end >= 0) StartAnimLoopTime(start, end);
}

// Turns one label into a span of frames, which ends at m_FrameNum for the last label. With labels
// at 0 and 10 the first gives 0 to 9, which is 0 to 0.3 seconds at 1/30 a frame.
bool ViewFrameAnimation::LabelSegment(std::string_view label, int32_t& start, int32_t& end) const {
    int32_t index = SerachLabelIndex(label);
    if (index < 0) return false;
    bool last = index + 1 == static_cast<int32_t>(LabelList().size());
    start = SerachLabelFrame(label);
    end = std::max(last ? m_FrameNum : SerachLabelFrame(LabelList()[index + 1]) - 1, 0);
    return true;
}
void ViewFrameAnimation::StartAnimGoStop(std::string_view startLabel) {
    int32_t start, end;
    if (LabelSegment(startLabel, start, end)) StartAnimGoStop(start, end);
}
void ViewFrameAnimation::StartAnimLoop(std::string_view startLabel) {
    int32_t start, end;
    if (LabelSegment(startLabel, start, end)) StartAnimLoop(start, end);
}
void ViewFrameAnimation::StartAnimInverseGoStop(std::string_view label) {
    int32_t start, end;
    // Swapped ends make Update run backwards. The lower bound matters because a negative end would
    // be open and play forwards.
    if (LabelSegment(label, start, end)) StartAnimGoStop(end, std::max(start, 0));
}

float ViewFrameAnimation::SearchLabelTime(std::string_view label) const {
    auto found = LabelDic().find(label);
    return found == LabelDic().end() ? -1 : found->second.m_Time;
}
bool ViewFrameAnimation::ChkSearchLabel(std::string_view label) const { return LabelDic().contains(label); }
int32_t ViewFrameAnimation::SerachLabelIndex(std::string_view label) const {
    auto& names = LabelList();
    auto found = std::find(names.begin(), names.end(), label);
    return found == names.end() ? -1 : static_cast<int32_t>(found - names.begin());
}
int32_t ViewFrameAnimation::SerachLabelFrame(std::string_view label) const {
    auto found = LabelDic().find(label);
    return found == LabelDic().end() ? -1 : found->second.m_FrameIdx;
}
std::string ViewFrameAnimation::GetLabelStrFromLabelIndex(int32_t idx) const {
    return idx < 0 || idx >= static_cast<int32_t>(LabelList().size()) ? std::string() : LabelList()[idx];
}

void ViewFrameAnimation::Update(float dt) {
    if (m_IsAnimEnd) return;
    float step = m_timeScale * dt * (m_masterTimeScaleFg ? Clock::TimeScale() : 1.0f);
    float old = m_AnimCount, now = old;
    bool ended = false;
    if (m_endTime < 0) {
        now = old + step;
    } else if (m_endTime < m_startTime) {
        now = old - step;
        // Clamping lets the last step show the exact end pose however large the step was.
        if (now <= m_endTime) now = m_endTime, ended = true;
    } else if (m_endTime > m_startTime) {
        now = old + step;
        if (now >= m_endTime) now = m_endTime, ended = true;
    } else {
        ended = true;
    }
    m_AnimCount = now;
    // The shown time is fixed before an action may move m_AnimCount, so the place reached is still
    // drawn once and a jump shows at the next Update.
    float shown = m_IsUseTimeMap ? AnimTimeMap().GetPlayFrame(now, m_FrameSec) : now;
    bool applied = ApplyFrameAction(old, shown);
    // An action wins over the end of the range. This is how a loop action on the last key of a
    // tween keeps it running.
    if (ended && !applied) {
        if (m_Action == AnimAction::loop)
            m_AnimCount = m_startTime;
        else
            m_IsAnimEnd = true;
    }
    SettingPrevNextFrameData(shown);
}

// Looks for a key after oldTime and up to time, so a key right at the start time does not fire,
// and none can when time is below oldTime. Despite its name m_jumpFrame is used as seconds, like
// m_AnimCount.
bool ViewFrameAnimation::ApplyFrameAction(float oldTime, float time) {
    for (auto& frame : FrameDataList()) {
        if (frame.m_time <= oldTime || frame.m_time > time) continue;
        if (frame.m_Action == FrameAction::jump)
            m_AnimCount = frame.m_jumpFrame;
        else if (frame.m_Action == FrameAction::loop)
            m_AnimCount = 0;
        else if (frame.m_Action == FrameAction::stop)
            m_IsAnimEnd = true;
        return frame.m_Action != FrameAction::none;
    }
    return false;
}

// Finds the last key not after count by searching from the back, so the keys have to be in order
// of time. Keys at 0 and 1 with count 0.25 give the rate 0.25. Before the first key both places
// are -1; from the last key on only the next one is.
void ViewFrameAnimation::SettingPrevNextFrameData(float count) {
    auto& frames = FrameDataList();
    int32_t size = static_cast<int32_t>(frames.size());
    m_PrevFrameData = size - 1;
    while (m_PrevFrameData >= 0 && !(frames[m_PrevFrameData].m_time <= count)) --m_PrevFrameData;
    m_NextFrameData = m_PrevFrameData >= 0 && m_PrevFrameData + 1 < size ? m_PrevFrameData + 1 : -1;
    m_FrameDataRate = 0;
    if (m_NextFrameData < 0) return;
    float from = frames[m_PrevFrameData].m_time, length = frames[m_NextFrameData].m_time - from;
    m_FrameDataRate = length != 0 ? (count - from) / length : 1;
}

bool ViewFrameAnimation::GetAnimTransform(ViewTransformData& data) const {
    auto& frames = FrameDataList();
    int32_t size = static_cast<int32_t>(frames.size());
    // The places can be out of date after CopyTo or ClearFrameData changed the list, so they are
    // checked against its size.
    if (m_PrevFrameData < 0 || m_PrevFrameData >= size) return false;
    auto& a = frames[m_PrevFrameData].m_TransformData;
    auto& b = m_NextFrameData < 0 || m_NextFrameData >= size ? a : frames[m_NextFrameData].m_TransformData;
    float r = m_FrameDataRate, c = std::clamp(r, 0.0f, 1.0f);
    if (m_IsPosAnim) data.m_Pos = Lerp(a.m_Pos, b.m_Pos, c);
    if (m_IsMoveAnim) {
        auto along = [&](bool curve, float from, float next, float prev, float to) {
            return curve ? ViewAnimation::GetBezierValue(c, from, next, prev, to) : Lerp(from, to, c);
        };
        // The curve runs from this key through its next handle and the following key's previous
        // handle to that key.
        data.m_Move = {along(m_IsMoveBezierX, a.m_Move.x, a.m_MoveBezierNext.x, b.m_MoveBezierPrev.x, b.m_Move.x),
                       along(m_IsMoveBezierY, a.m_Move.y, a.m_MoveBezierNext.y, b.m_MoveBezierPrev.y, b.m_Move.y)};
    }
    if (m_IsSizeAnim) data.m_Size = Lerp(a.m_Size, b.m_Size, c);
    if (m_IsScaleAnim) data.m_Scale = Lerp(a.m_Scale, b.m_Scale, c);
    if (m_IsRotAnim) data.m_Rot = a.m_Rot + (b.m_Rot - a.m_Rot) * r;
    if (m_IsColAnim || m_IsAlphaAnim) {
        Color color = Lerp(a.m_Color, b.m_Color, c);
        // Colour and alpha switch apart: the part that is off keeps what data already holds.
        data.m_Color =
            m_IsColAnim ? color.WithAlpha(m_IsAlphaAnim ? color.a : data.m_Color.a) : data.m_Color.WithAlpha(color.a);
    }
    if (m_IsCenterAnim) data.m_Center = Lerp(a.m_Center, b.m_Center, c);
    return true;
}

void ViewFrameAnimation::InitInterpolationAnim(const ViewTransformData& transformdata) {
    auto keys = std::make_shared<Keys>(*m_Keys);  // a layer's frames are shared with other views
    FrameData frame;
    static_cast<ViewTransformData&>(frame.m_TransformData) = transformdata;
    keys->m_FrameDataList = {frame, frame};
    keys->m_FrameDataList[1].m_time = 1;
    m_Keys = std::move(keys);
}

void ViewFrameAnimation::StartInterpolationAnim(float time) {
    if (FrameDataList().empty()) return;
    // With time 0 both keys lie at 0, and the search from the back takes the target at the first
    // Update.
    FrameDataList().back().m_time = time;
    Start(AnimAction::stop, 0, time);
}

void ViewFrameAnimation::CopyTo(ViewFrameAnimation& other) const {
    // Shares the keys rather than copying them. The receiver's play state, time scales and frame
    // length are not touched.
    other.m_Keys = m_Keys;
    other.m_IsUseTimeMap = m_IsUseTimeMap;
    other.m_ID = m_ID;
    other.m_FrameNum = m_FrameNum;
    other.m_IsPosAnim = m_IsPosAnim;
    other.m_IsMoveAnim = m_IsMoveAnim;
    other.m_IsMoveBezierX = m_IsMoveBezierX;
    other.m_IsMoveBezierY = m_IsMoveBezierY;
    other.m_IsSizeAnim = m_IsSizeAnim;
    other.m_IsScaleAnim = m_IsScaleAnim;
    other.m_IsRotAnim = m_IsRotAnim;
    other.m_IsColAnim = m_IsColAnim;
    other.m_IsAlphaAnim = m_IsAlphaAnim;
    other.m_IsCenterAnim = m_IsCenterAnim;
}

Ptr<ViewFrameAnimation> ViewFrameAnimation::DeepClone() const {
    auto copy = New<ViewFrameAnimation>();
    CopyTo(*copy);
    return copy;
}
