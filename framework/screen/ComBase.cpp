/*
 * Holds the calls of all screens in one list and lets ExecCom switch them on one after the other.
 * Each ExecCom first carries out a requested release, then switches off finished calls, and only
 * then looks for the next one to start. Responses lie beside the list under their keys.
 */
#include "framework/screen/ComBase.h"

#include <algorithm>

namespace {
struct Queue {
    std::vector<Ptr<ComBase>> m_ComList;
    Ptr<ComBase> m_CurrentCom;
    bool m_ComBaseReleaseAll = false;
    std::map<std::string, std::any> m_ComResponse;
};
Queue& Calls() {
    static auto* queue = new Queue;
    return *queue;
}
}  // namespace

void ComMan::ComAdd(Ptr<ComBase> step) { Calls().m_ComList.push_back(std::move(step)); }

void ComMan::ComRemove(Ptr<ComBase> step) {
    auto& queue = Calls();
    if (queue.m_CurrentCom == step) queue.m_CurrentCom = nullptr;
    step->Destroy();
    std::erase(queue.m_ComList, step);
}

void ComMan::ExecCom() {
    auto& queue = Calls();
    // Flag and list are emptied before the first Destroy, so a call that is added by a Destroy
    // lands in the new list and is kept.
    if (std::exchange(queue.m_ComBaseReleaseAll, false)) {
        queue.m_CurrentCom = nullptr;
        for (auto& step : std::exchange(queue.m_ComList, {})) step->Destroy();
    }
    for (auto& step : queue.m_ComList)
        if (step->ChkReady() && step->IsEnable()) step->SetEnable(false);
    if (queue.m_CurrentCom && queue.m_CurrentCom->ChkReady()) queue.m_CurrentCom = nullptr;
    if (queue.m_CurrentCom) return;
    for (auto& step : queue.m_ComList) {
        // Finished calls stay listed until ComRemove and are passed over: with A ready and B and C
        // waiting, B starts.
        if (step->ChkReady() || step->IsEnable()) continue;
        step->SetEnable(true);
        queue.m_CurrentCom = step;
        return;
    }
}

void ComMan::SetComBaseReleaseAll() { Calls().m_ComBaseReleaseAll = true; }

void ComMan::SetResponse(const std::string& key, std::any value) {
    if (!Calls().m_ComResponse.emplace(key, std::move(value)).second)
        throw std::invalid_argument("a response is stored already under " + key);
}

const std::any* ComMan::Response(const std::string& key) {
    auto found = Calls().m_ComResponse.find(key);
    return found == Calls().m_ComResponse.end() ? nullptr : &found->second;
}
