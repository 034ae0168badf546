/*
 * Measures spans of game time by storing one clock reading and subtracting it on each query, so
 * nothing has to be updated per frame. LifeTimer joins such a reading with a duration, which it
 * hands to the queries as their target.
 */
#pragma once
#include "engine/base/Clock.h"

// Both count scaled game time.
class ElapsedTimer {
public:
    ElapsedTimer() { Begin(); }
    void Begin() { mStartTime = Now(); }
    float TimeSinceStart() const { return Now() - mStartTime; }
    bool IsElapsed(float target) const { return target <= TimeSinceStart(); }
    float Remain(float target) const { return target - TimeSinceStart(); }
    // A target of zero or less counts as complete, which also avoids the division by zero. 3
    // seconds into a target of 2 give 1.5.
    float ElapsedRate(float target) const { return target <= 0 ? 1 : TimeSinceStart() / target; }
    float ElapsedRate01(float target) const { return std::clamp(ElapsedRate(target), 0.0f, 1.0f); }

private:
    static float Now() { return static_cast<float>(Clock::GameSeconds()); }
    float mStartTime;
};

class LifeTimer {
public:
    explicit LifeTimer(float life = 1) : mLife(life) {}
    void Begin(float life) { mLife = life, m_Elapsed.Begin(); }
    bool IsEnd() const { return m_Elapsed.IsElapsed(mLife); }
    float Diff() const { return m_Elapsed.TimeSinceStart(); }
    float GetElapsedRate() const { return m_Elapsed.ElapsedRate(mLife); }
    float GetElapsedRate01() const { return m_Elapsed.ElapsedRate01(mLife); }

private:
    float mLife;
    ElapsedTimer m_Elapsed;
};

struct TimeWrapper {
    static float time() { return static_cast<float>(Clock::GameSeconds()); }
    static float deltaTime() { return Clock::FrameSeconds(); }
};
