#include "game/BackKey.h"

#include "story/GameTuto.h"
#include "ui/ComInput.h"

namespace {
bool IsTutorial() { return GameTuto::Instance() && GameTuto::Instance()->ChkPlay(); }
}  // namespace

struct BackKey::Entry {
    std::function<void()> act;
    bool ofTutorial, waits;  // for the end of the tutorial
};

void BackKey::Set(std::function<void()> task) { Set(std::move(task), false); }
void BackKey::SetInTutorial(std::function<void()> task) { Set(std::move(task), true); }
void BackKey::Set(std::function<void()> task, bool ofTutorial) {
    std::erase(m_Entries, m_Entry);
    m_Entry = std::make_shared<Entry>(std::move(task), ofTutorial, !ofTutorial && IsTutorial());
    m_Entries.push_back(m_Entry);
}
void BackKey::Clear() {
    const auto entry = std::exchange(m_Entry, nullptr);
    if (!entry) return;
    std::erase(m_Entries, entry);
    // What lies below does not hear the same press.
    if (auto* input = ComInput::Instance()) input->SetAndroidBackKeyStop(1);
}

std::shared_ptr<BackKey::Entry> BackKey::Newest() {
    if (!IsTutorial()) return m_Entries.back();
    std::shared_ptr<Entry> newest;
    for (auto& entry : m_Entries)
        if (entry->ofTutorial || (!entry->waits && !(newest && newest->ofTutorial))) newest = entry;
    return newest;
}
bool BackKey::PressNewest() {
    if (m_Entries.empty()) return false;
    if (auto newest = Newest()) newest->act();
    return true;
}
void BackKey::ForgetAll() {
    if (!IsTutorial()) m_Entries.clear();
}
