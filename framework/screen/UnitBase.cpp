/*
 * Enters each call and load both in the unit's own list, by which its readiness is judged, and in
 * the global queue, where it waits for its turn.
 */
#include "framework/screen/UnitBase.h"

#include "framework/util/AllReady.h"

void UnitBase::ComAdd(Ptr<ComBase> step) {
    m_ComList.push_back(step);
    ComMan::ComAdd(step);
}
void UnitBase::ComRemove(Ptr<ComBase> step) {
    // Taken out of the own list first, so IsComReady no longer waits for it.
    std::erase(m_ComList, step);
    ComMan::ComRemove(step);
}
void UnitBase::ResAdd(Ptr<ResBase> step) {
    m_ResList.push_back(step);
    ResMan::ResAdd(step);
}
void UnitBase::ResRemove(Ptr<ResBase> step) {
    std::erase(m_ResList, step);
    ResMan::ResRemove(step);
}
bool UnitBase::IsComReady() { return AllReady(m_ComList); }
bool UnitBase::IsResReady() { return AllReady(m_ResList); }

void UnitBase::UnitDestroy() {
    // By copy: a Destroy may reach its owner again.
    for (auto& step : std::vector(m_ComList)) ComMan::ComRemove(step);
    for (auto& step : std::vector(m_ResList)) ResMan::ResRemove(step);
    for (auto& loader : std::vector(m_AsNeededList)) loader->AsNeededDestroy();
    JobDestroy();
}
