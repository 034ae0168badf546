// Fights battles without a screen: battlerun FILE [CASE] prints how each case went, battlerun --random [SECONDS [SEED]]
// fights generated ones.
#include <chrono>
#include <cstdio>

#include "battle/core/BtlRunFile.h"
#include "tools/battle/RandomBattle.h"

namespace {
// A code outside 0 to 5 is never used as an index: -1 and 6 both come out as "undecided". Codes 2
// and 3 are different results that share one text.
const char* ResultName(int32_t result) {
    static constexpr const char* names[] = {"win", "lose", "time up", "time up", "retired", "disconnected"};
    return result >= 0 && result < 6 ? names[result] : "undecided";
}

// Returns the exit code that main hands on: 0 when no case run had an unexpected result, else 1.
int RunFile(const char* path, const char* only) {
    int failed = 0;
    for (auto& run : LoadBattleFile(path)) {
        // Without CASE, `only` is null and every case is fought; otherwise the name has to match
        // exactly.
        if (only && run.m_Name != only) continue;
        auto started = std::chrono::steady_clock::now();
        auto result = run.Run();
        double ms = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - started).count();
        std::printf("%s: %s in wave %d after %.2f s, %d frames\n%s", run.m_Name.c_str(), ResultName(result.m_Result),
                    result.m_WaveNo, static_cast<double>(result.m_BattleSec), result.m_FrameNum,
                    run.m_Statistics.c_str());
        for (size_t i = 0; i < result.m_HashList.size(); i++)
            std::printf("  %4zu s %016llx\n", i + 1, static_cast<unsigned long long>(result.m_HashList[i]));
        std::printf("  end    %016llx\n", static_cast<unsigned long long>(result.m_Hash));
        for (const auto& what : run.m_Unexpected) std::printf("  NOT AS EXPECTED: %s\n", what.c_str());
        // Adds a bool, so a case with three unexpected results still counts as one.
        failed += !run.m_Unexpected.empty();
        // The time varies from run to run and goes to stderr, which keeps it out of the results on
        // stdout.
        std::fprintf(stderr, "%s took %.1f ms\n", run.m_Name.c_str(), ms);
    }
    return failed ? 1 : 0;
}
}  // namespace

// The try covers the whole body, so an error while a file is loaded or a battle is fought ends
// here with its message and code 1. Code 2 means that no arguments were given.
int main(int argc, char** argv) try {
    if (argc >= 2 && std::string(argv[1]) == "--random")
        return RunRandomBattles(argc > 2 ? std::atof(argv[2]) : 60, argc > 3 ? std::atoi(argv[3]) : 1);
    if (argc >= 2) return RunFile(argv[1], argc > 2 ? argv[2] : nullptr);
    std::puts("battlerun FILE [CASE]\nbattlerun --random [SECONDS [SEED]]");
    return 2;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
