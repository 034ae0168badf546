#pragma once
#include <functional>
#include <string>
#include <vector>

// A measured figure beside its reference, both taken in the same run. Each file registers its own:
//     const Figure g_Quiet{"what is measured", "the reference", "times", 0.1, [] { return ours / theirs; }};
struct Figure {
    const char* what;
    const char* goalText;  // "at most a tenth of ..."
    double goal;           // the result is to be at most this
    struct Result {
        double value;
        std::string text;  // how it came about
    };
    std::function<Result()> measure;

    Figure(const char* what, const char* goalText, double goal, std::function<Result()> measure);
};

// Microseconds that one call takes: the best of several rounds, so that other work on the machine counts little.
double Microseconds(const std::function<void()>& run, int rounds = 15, int calls = 20);
// The same of two that take turns in every round. `ratio`: how many times theirs ours takes, in the middle of the
// rounds; it is steadier than that of the best times where a round is so short that whatever slows one slows both.
struct Compared {
    double ours, theirs, ratio;
};
Compared ByTurns(const std::function<void()>& ours, const std::function<void()>& theirs, int rounds, int calls = 1);

// Of several times the middle one: a machine that stands still for a moment makes one long, what is slow makes each.
double Middle(std::vector<double> times);
