/*
 * Runs a component's life: Refresh wakes it once when its object is first active and then follows
 * the enabled and active state, while End closes it once. The callbacks may call back into these
 * methods, so the flags are set before each of them.
 */
#include "engine/scene/Component.h"

#include "engine/scene/SceneWorld.h"

Component::~Component() = default;

const std::string& Component::ObjectName() const {
    static const std::string none;
    return m_Owner ? m_Owner->Name() : none;
}

void Component::SetEnabled(bool enabled) {
    if (m_Enabled == enabled) return;
    m_Enabled = enabled;
    if (m_Owner) {
        m_Owner->MarkChanged();
        Refresh();
    }
}

void Component::Refresh() {
    if (m_Ended) return;
    if (m_Owner->m_Active && !m_Awake) {
        m_Awake = true;
        if (m_Type->starts || m_Type->updates || m_Type->lateUpdates || m_Tasks) SceneWorld::Get().AddStep(*this);
        SceneWorld::Guard(*this, "Awake", [&] { Awake(); });
        if (m_Ended) return;
    }
    // Worked out after Awake, which may have called SetEnabled(false): then run is false and
    // OnEnable is not called.
    bool run = m_Enabled && m_Owner->m_Active;
    if (run == m_Running) return;
    m_Running = run;
    if (run)
        SceneWorld::Guard(*this, "OnEnable", [&] { OnEnable(); });
    else
        SceneWorld::Guard(*this, "OnDisable", [&] { OnDisable(); });
}

void Component::End() {
    if (m_Ended) return;
    m_Ended = true;
    if (m_Running) {
        m_Running = false;
        SceneWorld::Guard(*this, "OnDisable", [&] { OnDisable(); });
    }
    // A component whose object was never active gets no OnDestroy, just as it got no Awake.
    if (m_Awake) SceneWorld::Guard(*this, "OnDestroy", [&] { OnDestroy(); });
    StopAllTasks();
    SceneWorld::Get().RemoveStep(*this);
    MarkDestroyed();
}

void Component::Destroy() {
    if (m_Ended || !m_Owner) return;
    // The owner's list may hold the last reference, and m_Owner is still used after the erase.
    Ptr<Component> held(this);
    End();
    m_Owner->MarkChanged();
    std::erase_if(m_Owner->m_Components, [&](auto& one) { return one.Get() == this; });
    m_Owner->FindCanvasParts();
}

TaskId Component::StartTask(Task task) {
    if (m_Ended) return 0;
    if (!m_Tasks) m_Tasks = std::make_unique<TaskList>();
    // Before waking, no step is added here; Refresh does it then because m_Tasks is set.
    if (m_Awake) SceneWorld::Get().AddStep(*this);
    return m_Tasks->Start(std::move(task));
}
void Component::StopTask(TaskId id) {
    if (m_Tasks) m_Tasks->Stop(id);
}
void Component::StopAllTasks() {
    if (m_Tasks) m_Tasks->StopAll();
}
