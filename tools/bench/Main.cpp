#include <algorithm>
#include <cstdio>
#include <cstring>
#include <filesystem>

#include "engine/base/Path.h"
#include "engine/base/TestTime.h"
#include "engine/base/WorkSeconds.h"
#include "tools/bench/Bench.h"

namespace {
std::vector<const Figure*>& Figures() {
    static std::vector<const Figure*> list;
    return list;
}
}  // namespace

Figure::Figure(const char* what_, const char* goalText_, double goal_, std::function<Result()> measure_)
    : what(what_), goalText(goalText_), goal(goal_), measure(std::move(measure_)) {
    Figures().push_back(this);
}

double Microseconds(const std::function<void()>& run, int rounds, int calls) {
    run();
    double best = 1e300;
    for (int i = 0; i < rounds; ++i) {
        const double start = WorkSeconds();
        for (int c = 0; c < calls; ++c) run();
        best = std::min(best, (WorkSeconds() - start) * 1e6 / calls);
    }
    return best;
}

std::pair<double, double> ByTurns(const std::function<double()>& ours, const std::function<double()>& theirs) {
    std::pair best(1e300, 1e300);
    for (int i = 0; i < 5; ++i) best = {std::min(best.first, ours()), std::min(best.second, theirs())};
    return best;
}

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
