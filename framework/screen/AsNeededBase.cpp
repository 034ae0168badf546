/*
 * Takes a loader through its modes, at most one change a pass: ResInsert makes the steps,
 * IsResReady polls them, and IDLE is what IsReady reports.
 */
#include "framework/screen/AsNeededBase.h"

#include <algorithm>

AsNeededBase::AsNeededBase() { JobAdd(&AsNeededBase::BaseJob); }

void AsNeededBase::BaseJob() {
    switch (m_BaseMode) {
        case BASEMODE::INIT:
            m_BaseMode = BASEMODE::RES_INIT;
            break;
        case BASEMODE::RES_INIT:
            ResInsert();
            m_BaseMode = BASEMODE::RES_WAIT;
            break;
        case BASEMODE::RES_WAIT:
            // An empty list counts as ready, so a loader without steps reaches IDLE in its third
            // run.
            if (IsResReady()) m_BaseMode = BASEMODE::IDLE;
            break;
        default:
            break;
    }
}

void AsNeededBase::ResAdd(Ptr<ResBase> step) {
    m_ResList.push_back(step);
    ResMan::ResAdd(step);
}
void AsNeededBase::ResRemove(Ptr<ResBase> step) {
    std::erase(m_ResList, step);
    ResMan::ResRemove(step);
}
bool AsNeededBase::IsResReady() {
    return std::ranges::all_of(m_ResList, [](auto& step) { return step->IsReady(); });
}
void AsNeededBase::AsNeededDestroy() {
    // Walks a copy, so that m_ResList may change during the removals.
    for (auto& step : std::vector(m_ResList)) ResMan::ResRemove(step);
    JobDestroy();
}
