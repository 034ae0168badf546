#include "story/TutoDataList.h"

#include "engine/base/Number.h"
#include "story/TutoCommandStepList.h"

std::string TutoDataList::ScriptName(int32_t id) {
    // The files are not numbered like the tutorials' names throughout.
    static constexpr int16_t FILES[] = {1,  3,  51, 2,  4,  6,  7,  8,  10, 11,  12, 13,  9,   5,  14, 15,
                                        16, 17, 18, 19, 20, 21, 22, 23, 24, 25,  26, 27,  28,  29, 30, 31,
                                        32, 33, 34, 35, 36, 37, 38, 39, 40, 121, 43, 123, 124, 125};
    static_assert(std::size(FILES) == eTutoDef::NUM);
    return id >= 0 && id < eTutoDef::NUM ? "tutorial_" + ToTextPadded(FILES[id], 3) : std::string();
}

std::optional<int32_t> TutoCommandStepList::Find(std::string_view name) {
#define STEP(Name, Value) {#Name, Value},
    static constexpr std::pair<std::string_view, int32_t> STEPS[] = {TUTO_STEPS(STEP)};
#undef STEP
    for (auto& [step, value] : STEPS)
        if (step == name) return value;
    return std::nullopt;
}
