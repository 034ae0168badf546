/*
 * Runs the registered figures and prints each beside its goal. Figure objects in other files enter
 * themselves in a list while static objects are constructed, before main goes through it. Their
 * measuring functions call back into the timing helpers here, which share one routine for timing a
 * round. The exit code is 1 if any figure missed its goal.
 */
#include <algorithm>
#include <cstdio>
#include <cstring>
#include <filesystem>

#include "engine/base/Path.h"
#include "engine/base/TestTime.h"
#include "engine/base/WorkSeconds.h"
#include "tools/bench/Bench.h"

namespace {
// The list lives inside a function because the order in which files construct their statics is not
// fixed: the first figure to register creates it.
std::vector<const Figure*>& Figures() {
    static std::vector<const Figure*> list;
    return list;
}
}  // namespace

Figure::Figure(const char* what_, const char* goalText_, double goal_, std::function<Result()> measure_)
    : what(what_), goalText(goalText_), goal(goal_), measure(std::move(measure_)) {
    // Only the address is kept, so a Figure has to stay where it was constructed until main is
    // done.
    Figures().push_back(this);
}

namespace {
double Round(const std::function<void()>& run, int calls) {
    const double start = WorkSeconds();
    for (int c = 0; c < calls; ++c) run();
    return (WorkSeconds() - start) * 1e6 / calls;
}
}  // namespace

double Microseconds(const std::function<void()>& run, int rounds, int calls) {
    // One uncounted call, so that first-time work such as filling caches stays out of the rounds.
    run();
    double best = 1e300;
    for (int i = 0; i < rounds; ++i) best = std::min(best, Round(run, calls));
    return best;
}

Compared ByTurns(const std::function<void()>& ours, const std::function<void()>& theirs, int rounds, int calls) {
    ours(), theirs();
    std::vector<double> first, second, ratios;
    for (int i = 0; i < rounds; ++i) {
        first.push_back(Round(ours, calls)), second.push_back(Round(theirs, calls));
        // Each ratio comes from two neighbouring rounds, so a slow spell tends to hit both halves.
        ratios.push_back(first.back() / second.back());
    }
    return {std::ranges::min(first), std::ranges::min(second), Middle(ratios)};
}

// Takes a copy because nth_element reorders it. The list must not be empty; with an even count the
// upper of the two middle values is returned, so 4, 1, 3, 2 gives 3.
double Middle(std::vector<double> times) {
    const auto middle = times.begin() + std::ssize(times) / 2;
    std::ranges::nth_element(times, middle);
    return *middle;
}

int main(int count, char** words) {
    if (!BeginTestTime()) return 2;
    Folders().shipped = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
    int missed = 0;
    for (const Figure* figure : Figures()) {
        if (count > 1 && !std::strstr(figure->what, words[1])) continue;  // bench PART: only figures with that text
        Figure::Result result = figure->measure();
        bool kept = result.value <= figure->goal;
        missed += !kept;
        std::printf("%-52s %10.3f   goal: %-34s %s   (%s)\n", figure->what, result.value, figure->goalText,
                    kept ? "kept  " : "MISSED", result.text.c_str());
    }
    return missed ? 1 : 0;
}
