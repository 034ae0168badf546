#include "engine/base/Clock.h"

#include <algorithm>
#include <chrono>

#include "engine/base/FrameRoom.h"

namespace {
using Steady = std::chrono::steady_clock;
struct State {
    float unscaled = 0;
    float scaled = 0;
    float scale = 1;
    double game = 0;
    double frames = 0;  // unscaled
    int64_t count = 0;
    bool followsFrames = false;
    DateTime start;
    Steady::time_point began = Steady::now();
} g_Clock;
TimeSpan g_Later;  // of the whole program
}  // namespace

void Clock::NextFrame(double elapsedSeconds) {
    g_Clock.unscaled = static_cast<float>(std::max(elapsedSeconds, 0.0));
    g_Clock.scaled = g_Clock.unscaled * g_Clock.scale;
    g_Clock.game += g_Clock.scaled;
    g_Clock.frames += std::max(elapsedSeconds, 0.0);
    ++g_Clock.count;
    EmptyFrameRoom();
}

float Clock::FrameSeconds() { return g_Clock.scaled; }
float Clock::UnscaledFrameSeconds() { return g_Clock.unscaled; }
double Clock::GameSeconds() { return g_Clock.game; }
int64_t Clock::FrameCount() { return g_Clock.count; }
float Clock::TimeScale() { return g_Clock.scale; }
void Clock::SetTimeScale(float scale) { g_Clock.scale = scale > 0 ? scale : 0; }

double Clock::RealSeconds() {
    if (g_Clock.followsFrames) return g_Clock.frames;
    return std::chrono::duration<double>(Steady::now() - g_Clock.began).count();
}

void Clock::FollowFrames(std::optional<DateTime> start) {
    g_Clock.followsFrames = start.has_value();
    if (start) g_Clock.start = *start + TimeSpan{-static_cast<int64_t>(g_Clock.frames * TimeSpan::SECOND)};
}

void Clock::Reset() { g_Clock = State(); }
void Clock::Move(TimeSpan later) { g_Later = later; }

DateTime DateTime::UtcNow() {
    if (g_Clock.followsFrames) return g_Clock.start + TimeSpan{static_cast<int64_t>(g_Clock.frames * TimeSpan::SECOND)};
    auto since = std::chrono::system_clock::now().time_since_epoch();
    return FromUnix(0) + TimeSpan{std::chrono::duration_cast<std::chrono::nanoseconds>(since).count() / 100} + g_Later;
}
