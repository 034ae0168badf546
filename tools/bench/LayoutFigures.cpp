/*
 * Times the animation of twenty layouts and checks that it allocates nothing once it is running.
 * The layout is generated as text, parsed and set up twenty times under one canvas. The global
 * operator new is replaced to count calls, and the count is compared before and after a stretch of
 * frames.
 */
#include <cstdlib>
#include <new>

#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/layout/LayoutSource.h"
#include "framework/layout/LayoutUGUIExporter.h"
#include "tools/bench/Bench.h"

namespace {
int64_t g_Allocations = 0;

// Fifty views that all move, turn and fade, for ever.
std::string Source() {
    std::string text =
        "anim busy\n  0 lo_ x=0 y=0 scale=1 rot=0 alpha=1\n  15 x=40 y=10 scale=1.2 rot=90 alpha=0.5\n"
        "  30 x=80 y=0 scale=0.9 rot=180 alpha=1\n  45 x=40 y=-10\n  60 x=0\n";
    // Five groups with nine images each give 5 * (1 + 9) = 50 views. The groups stand 200 apart,
    // so g3 starts at x = 600.
    for (int group = 0; group < 5; ++group) {
        text += "group g" + ToText(group) + " " + ToText(group * 200) + ",100 200x200 anim=busy\n";
        for (int i = 0; i < 9; ++i) text += "  image i" + ToText(i) + " star 40x40 anim=busy\n";
    }
    return text;
}

Figure::Result Measure() {
    auto* canvas = SceneObject::CreateRect("canvas");
    std::vector<LayoutUGUIRuntime*> runtimes;
    for (int i = 0; i < 20; ++i) {
        LayoutSource source(Source(), "busy", "bench");
        LayoutUGUIExporter::Setting setting;
        setting.Layout = New<Layout>();
        setting.Layout->LoadFromXMLElement(source.m_Root);
        setting.Layout->SettingAnimation(*source.m_Animation);
        runtimes.push_back(LayoutUGUIExporter().Setup(setting, *SceneObject::CreateRect("busy", canvas)));
    }
    auto frame = [] {
        Clock::NextFrame(1 / 30.0);
        ScenePlayer::Frame(Clock::FrameSeconds());
    };
    // These frames run uncounted, so that what is allocated once at the start is not held against
    // the steady state.
    for (int i = 0; i < 100; ++i) frame();
    int64_t before = g_Allocations;
    for (int i = 0; i < 100; ++i) frame();
    int64_t allocated = g_Allocations - before;
    size_t views = 0;
    for (auto* runtime : runtimes) views += runtime->m_uguiList.size();
    double time = Microseconds(frame) / 1000;
    canvas->Destroy();
    // A single allocation in the 100 counted frames is enough to miss the goal, however fast the
    // frame is.
    return {allocated ? 1e9 : time,
            ToText(int64_t(views)) + " views, " + ToText(allocated) + " allocations in 100 frames"};
}

const Figure g_Animate{"animating 20 layouts of 50 views, ms", "under 1 ms, without allocating", 1, &Measure};
}  // namespace

// Replaces the operator for the whole program, not just this figure; that is why only a difference
// of the counter means anything. Failure has to throw, as callers of plain new do not expect null.
[[gnu::noinline]] void* operator new(size_t size) {
    ++g_Allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
// Memory from the operator above comes from malloc, so both forms of delete must hand it to free.
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }
