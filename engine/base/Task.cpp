#include "engine/base/Task.h"

#include "engine/base/Log.h"

struct TaskList::Running {
    TaskId id;
    Task task;
    Task::Handle leaf;
    bool stepping = false;
    bool stopped = false;
};

TaskList::TaskList() = default;
TaskList::~TaskList() { StopAll(); }

TaskId TaskList::Start(Task task) {
    static TaskId last = 0;
    if (!task.m_Handle) return 0;
    auto running = std::make_shared<Running>();
    running->id = ++last;
    running->leaf = task.m_Handle;
    running->task = std::move(task);
    running->task.m_Handle.promise().leaf = &running->leaf;
    m_List.push_back(running);
    TaskId id = running->id;
    Step(*running);  // may destroy this list's owner; `running` keeps the coroutine alive
    return id;
}

void TaskList::Step(Running& running) {
    running.stepping = true;
    running.leaf.promise().wait = nullptr;
    running.leaf.resume();
    running.stepping = false;
    auto handle = running.task.m_Handle;
    if (!handle.done()) return;
    running.stopped = true;
    if (auto error = handle.promise().error) {
        try {
            std::rethrow_exception(error);
        } catch (const std::exception& e) {
            LogError(std::string("a task failed: ") + e.what());
        }
    }
}

void TaskList::Update(float frameSeconds) {
    // By copy: a task may start or stop others, or end the owner of this list.
    auto list = m_List;
    for (auto& running : list) {
        if (running->stopped || running->stepping) continue;
        auto& wait = running->leaf.promise().wait;
        if (wait && !wait(frameSeconds)) continue;
        Step(*running);
    }
    bool ended = false;
    for (auto& running : list) ended |= running->stopped;
    if (ended && list.size() && !m_List.empty()) std::erase_if(m_List, [](auto& r) { return r->stopped; });
}

bool TaskList::IsRunning(TaskId id) const {
    for (auto& running : m_List)
        if (running->id == id) return !running->stopped;
    return false;
}

bool TaskList::IsEmpty() const {
    for (auto& running : m_List)
        if (!running->stopped) return false;
    return true;
}

void TaskList::Stop(TaskId id) {
    for (auto& running : m_List)
        if (running->id == id) running->stopped = true;
    std::erase_if(m_List, [](auto& r) { return r->stopped; });
}

void TaskList::StopAll() {
    for (auto& running : m_List) running->stopped = true;
    m_List.clear();
}
