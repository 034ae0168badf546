/*
 * Lets the loads of all units take turns in one queue: ExecRes clears the current step once it is
 * ready or removed, then enables the first one that is neither ready nor enabled.
 */
#include "framework/screen/ResBase.h"

#include <algorithm>

namespace {
struct Queue {
    std::vector<Ptr<ResBase>> m_ResList;
    Ptr<ResBase> m_CurrentRes;
};
Queue& Loads() {
    static auto* queue = new Queue;
    return *queue;
}
}  // namespace

void ResMan::ResAdd(Ptr<ResBase> step) { Loads().m_ResList.push_back(std::move(step)); }

void ResMan::ResRemove(Ptr<ResBase> step) {
    step->Destroy();
    std::erase(Loads().m_ResList, step);
}

void ResMan::ResRemoveAll() {
    for (auto& step : std::exchange(Loads().m_ResList, {})) step->Destroy();
}

void ResMan::ExecRes() {
    auto& queue = Loads();
    auto& list = queue.m_ResList;
    // Finished steps stay listed but are switched off, also those that enabled themselves.
    for (auto& step : list)
        if (step->IsEnable() && step->ChkReady()) step->SetEnable(false);
    auto& current = queue.m_CurrentRes;
    if (current && (std::find(list.begin(), list.end(), current) == list.end() || current->ChkReady()))
        current = nullptr;
    if (current) return;
    for (auto& step : list) {
        if (step->ChkReady() || step->IsEnable()) continue;
        step->SetEnable(true);
        current = step;
        return;
    }
}
