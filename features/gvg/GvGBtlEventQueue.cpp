/*
 * Plays the events of a guild battle one at a time, while a push can change the battle's state at
 * once. PushEvent and PushFrontEvent queue an event and call its Apply if a screen is set; Update
 * later takes the front one, starts it and polls it until it reports its end. Initialize has to
 * come first, since without context and menu Update does nothing.
 */
#include "features/gvg/GvGBtlEventQueue.h"

#include <algorithm>

#include "features/gvg/MenuGvGBtl.h"
#include "framework/util/OfPlayer.h"
#include "presentation/ModSpine.h"

bool GvGBtlEventBase::IsEnableStart() { return !ModSpine::IsLoading(); }

GvGBtlEventQueue* GvGBtlEventQueue::Instance() {
    static OfPlayer<Ptr<GvGBtlEventQueue>> queue;  // it looks into the battle's state, which is his
    if (!queue) queue = New<GvGBtlEventQueue>();
    return queue;
}

void GvGBtlEventQueue::Initialize(GvGBtlStateContext* context, MenuGvGBtl* menu) {
    ClearEvent();
    m_Context = context;
    m_Menu = menu;
}

void GvGBtlEventQueue::PushEvent(Event e) {
    m_Queue.push_back(e);
    // The event is queued before Apply runs, so what Apply itself pushes to the back comes after
    // it.
    if (IsInitialized()) e->Apply(*m_Context, *m_Menu);
}

void GvGBtlEventQueue::PushFrontEvent(Event e) {
    m_Queue.push_front(e);
    if (IsInitialized()) e->Apply(*m_Context, *m_Menu);
}

void GvGBtlEventQueue::Update() {
    if (!IsInitialized()) return;
    if (!m_CurrentEvent && !m_Queue.empty() && GvGBtlEventBase::IsEnableStart()) {
        m_CurrentEvent = m_Queue.front();
        m_Queue.pop_front();
        m_CurrentEvent->OnStart(*m_Context, *m_Menu);
    }
    // An event may clear the queue, itself included, while it runs.
    Event current = m_CurrentEvent;
    // The first OnUpdate comes in the same frame as OnStart. An end counts only if this event is
    // still the current one.
    if (!current || !current->OnUpdate(*m_Context, *m_Menu) || m_CurrentEvent != current) return;
    QueReset();
    m_CurrentEvent = nullptr;
}

void GvGBtlEventQueue::QueReset() {
    if (m_CurrentEvent->EventPriority != EnEventPriority::自分の行動) return;
    // Marks what lies from 味方の奥義 to 味方の攻撃 in the enum's order; a mark once set stays.
    for (auto& e : m_Queue)
        e->RequestSkip |=
            e->EventPriority >= EnEventPriority::味方の奥義 && e->EventPriority <= EnEventPriority::味方の攻撃;
}

void GvGBtlEventQueue::ClearEvent() {
    std::erase_if(m_Queue, [](const Event& e) { return e->IsSkippable(); });
    m_CurrentEvent = nullptr;
}

void GvGBtlEventQueue::SkipEvent() {
    if (m_Menu) m_Menu->SkipEffect();
}

void GvGBtlEventQueue::AllClear() {
    m_Queue.clear();
    m_CurrentEvent = nullptr;
}

void GvGBtlEventQueue::RemoveEvent(EnEventID id) {
    std::erase_if(m_Queue, [&](const Event& e) { return e->EventID == id; });
}

std::vector<GvGBtlEventQueue::Event> GvGBtlEventQueue::GetEvent(EnEventID id) const {
    std::vector<Event> found;
    if (m_CurrentEvent && m_CurrentEvent->EventID == id) found.push_back(m_CurrentEvent);
    std::ranges::copy_if(m_Queue, std::back_inserter(found), [&](const Event& e) { return e->EventID == id; });
    return found;
}
