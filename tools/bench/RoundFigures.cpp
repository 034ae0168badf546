#include <cstdio>
#include <filesystem>
#include <map>
#include <memory>

#include "engine/base/File.h"
#include "engine/base/Text.h"
#include "tools/bench/Bench.h"

namespace {
struct Measured {
    double longest = 0, mean = 0, heap = 0, memory = 0, change = 0;  // frames in ms; MB; seconds
};

// Five starts of the game, each with a way through every screen of the home scene; the last goes there nine times more.
std::string Script() {
    constexpr const char* START = R"(restart
wait caution
frames 15
touch
wait root_title_bc_layout_root/code
measure start, title
tap root_title_bc_layout_root/con_btn_02
wait root_home_br_layout_root/con_btn_10
measure start, home
frames 90
measure settled
frames 300
measure still
)";
    const auto screens = [](const std::string& visit) {
        std::string lines;
        for (auto& tab : Split("3 5 6 7 8 9 11 12 14 15 16 17 20 21 22 25 26 28 29 30 31 32 34 35 36 39 40 41 42 43 44 "
                               "45 46 47 48 49 50 51 52 53 54 56 57 58 59 60 61 64 65 66 67",
                               ' '))
            lines += "tabs " + tab + "\nmeasure screen " + tab + visit + "\n";
        return lines;
    };
    std::string script = "# after legion-join\n";
    for (int start = 0; start < 5; ++start) script += START + screens("");
    for (int visit = 1; visit < 10; ++visit) script += screens(", again");
    return script + "frames 300\nmeasure rest\nquit\n";
}

// What "measure" printed under each name; empty when the game did not come to the end. Read once for all figures.
const std::map<std::string, std::vector<Measured>>& Rounds() {
    static const auto rounds = [] {
        std::map<std::string, std::vector<Measured>> read;
        const auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
        const std::string script = build / "rounds.play";
        (void)WriteFile(script, ByteView(Script()));
        const std::string command = "tools/play " + build.string() + " " + script + " --headless --fast";
        const std::unique_ptr<FILE, int (*)(FILE*)> game(popen(command.c_str(), "r"), &pclose);
        char line[200], name[100];
        for (Measured one; game && std::fgets(line, sizeof line, game.get());)
            if (std::sscanf(line, "%99[^:]: %lf ms %lf ms %lf MB %lf MB %lf s", name, &one.longest, &one.mean,
                            &one.heap, &one.memory, &one.change) == 6)
                read[name].push_back(one);
        if (!read.contains("rest")) read.clear();
        return read;
    }();
    return rounds;
}

// The largest under the names that begin so.
Figure::Result Largest(std::string_view begin, double Measured::*value) {
    Figure::Result result{Rounds().empty() ? 1e9 : 0, "the game did not come to the end"};
    for (auto& [name, times] : Rounds()) {
        if (!name.starts_with(begin)) continue;
        std::vector<double> values;
        for (auto& one : times) values.push_back(one.*value);
        if (const double middle = Middle(values); middle >= result.value) result = {middle, name};
    }
    return result;
}

const Figure g_Start{"the longest frame from the title to the home screen, ms", "under 33 ms", 33,
                     [] { return Largest("start", &Measured::longest); }};
const Figure g_Screens{"the longest frame while any screen opens, ms", "at most 25 ms", 25,
                       [] { return Largest("screen", &Measured::longest); }};
const Figure g_Change{"the longest change of screens, s", "at most 1.3 s", 1.3,
                      [] { return Largest("screen", &Measured::change); }};
const Figure g_Still{"a frame of the home screen that stands still, ms", "a tenth of a 60th of a second", 1.6,
                     [] { return Largest("still", &Measured::mean); }};
// Taken at rest, when the game has given back the pictures of other screens: then it is the same to a few MB each time.
const Figure g_Memory{"the heap at home after ten visits to every screen, MB", "at most 235 MB", 235, [] {
                          const double all = Largest("rest", &Measured::memory).value;
                          return Figure::Result{Largest("rest", &Measured::heap).value,
                                                "with programs and libraries " + std::to_string(std::lround(all))};
                      }};
}  // namespace
