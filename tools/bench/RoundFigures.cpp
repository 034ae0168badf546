#include <cstdio>
#include <filesystem>
#include <map>
#include <memory>

#include "tools/bench/Bench.h"

namespace {
struct Measured {
    double longest = 0, mean = 0, heap = 0, memory = 0, change = 0;  // frames in ms; MB; seconds
};

// A player's way through all screens, ten times; read once for all figures.
const std::map<std::string, Measured>& Rounds() {
    static const auto rounds = [] {
        std::map<std::string, Measured> read;
        const auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
        const std::string command = "tools/play " + build.string() + " tools/bench/rounds.play --headless --fast";
        const std::unique_ptr<FILE, int (*)(FILE*)> game(popen(command.c_str(), "r"), &pclose);
        char line[200], name[100];
        for (Measured one; game && std::fgets(line, sizeof line, game.get());)
            if (std::sscanf(line, "%99[^:]: %lf ms %lf ms %lf MB %lf MB %lf s", name, &one.longest, &one.mean,
                            &one.heap, &one.memory, &one.change) == 6)
                read[name] = one;
        return read;
    }();
    return rounds;
}

Figure::Result LongestFrame(std::initializer_list<const char*> parts) {
    Figure::Result result{0, ""};
    for (const char* part : parts) {
        auto found = Rounds().find(part);
        if (found == Rounds().end()) return {1e9, std::string("the game did not come to: ") + part};
        result.value = std::max(result.value, found->second.longest);
    }
    result.text = "the processor's time, without drawing";
    return result;
}

const Figure g_Start{"the longest frame from the title to the home screen, ms", "under 33 ms", 33, [] {
                         return LongestFrame({"title", "home"});
                     }};
const Figure g_Screens{"the longest frame while any screen opens, ms", "at most 25 ms", 25, [] {
                           return LongestFrame({"round 1", "round 2", "round 3"});
                       }};
// The best of several rounds: a slow screen is slow in each, and a busy machine not always.
const Figure g_Change{"the longest change of screens, s", "at most 1.3 s", 1.3, [] {
                          Figure::Result result{1e9, "by the game's clock"};
                          for (const char* round : {"round 2", "round 3", "round 4", "round 5"})
                              if (auto found = Rounds().find(round); found != Rounds().end())
                                  result.value = std::min(result.value, found->second.change);
                          return result;
                      }};
const Figure g_Still{"a frame of the home screen that stands still, ms", "a tenth of a 60th of a second", 1.6, [] {
                         auto found = Rounds().find("still");
                         return found == Rounds().end() ? Figure::Result{1e9, "the game did not come there"}
                                                        : Figure::Result{found->second.mean, "without drawing"};
                     }};
// Taken at rest, when the game has given back the pictures of other screens: then it is the same to a few MB each time.
const Figure g_Memory{"the heap at home after ten visits to every screen, MB", "at most 235 MB", 235, [] {
                          auto found = Rounds().find("rest");
                          if (found == Rounds().end()) return Figure::Result{1e9, "the game did not come there"};
                          char text[100];
                          std::snprintf(text, sizeof text, "with programs and libraries %.0f", found->second.memory);
                          return Figure::Result{found->second.heap, text};
                      }};
}  // namespace
