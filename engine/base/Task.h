#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

// A service that has to wait in the middle of a function is a coroutine that returns Task:
//
//   Task Load(std::string path) {
//       co_await NextFrame();
//       co_await Seconds(0.5f);                 // scaled game time
//       co_await Until([this] { return m_Done; });
//       co_await Other(path);                   // runs to its end
//   }
//   m_Tasks.Start(Load(path));
//
// Its first step runs inside Start, then one step a frame from TaskList::Update. It takes its arguments by value, no
// lambda is a coroutine, and a co_await expression contains no braces (name the value in a variable first): g++ 12
// frees such arguments twice.
class Task {
public:
    struct promise_type {
        std::coroutine_handle<promise_type> outer;  // waits for this one
        std::coroutine_handle<promise_type>* leaf = nullptr;
        std::function<bool(float)> wait;  // gets the frame's seconds, true = go on
        std::exception_ptr error;

        Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        struct Final {
            bool await_ready() noexcept { return false; }
            std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> done) noexcept {
                auto& promise = done.promise();
                if (!promise.outer) return std::noop_coroutine();
                *promise.leaf = promise.outer;
                return promise.outer;
            }
            void await_resume() noexcept {}
        };
        Final final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }
    };
    using Handle = std::coroutine_handle<promise_type>;

    Task() = default;
    explicit Task(Handle handle) : m_Handle(handle) {}
    Task(Task&& other) noexcept : m_Handle(std::exchange(other.m_Handle, nullptr)) {}
    Task& operator=(Task&& other) noexcept {
        std::swap(m_Handle, other.m_Handle);
        return *this;
    }
    ~Task() {
        if (m_Handle) m_Handle.destroy();
    }

    // co_await task
    bool await_ready() const { return !m_Handle || m_Handle.done(); }
    Handle await_suspend(Handle outer) {
        auto& promise = m_Handle.promise();
        promise.outer = outer;
        promise.leaf = outer.promise().leaf;
        *promise.leaf = m_Handle;
        return m_Handle;
    }
    void await_resume() {
        if (m_Handle && m_Handle.promise().error) std::rethrow_exception(m_Handle.promise().error);
    }

private:
    friend class TaskList;
    Handle m_Handle = nullptr;
};

struct TaskWait {
    std::function<bool(float)> go;
    bool await_ready() const { return false; }
    void await_suspend(Task::Handle handle) { handle.promise().wait = std::move(go); }
    void await_resume() {}
};

inline TaskWait NextFrame() {
    return {[](float) { return true; }};
}
inline TaskWait Seconds(float seconds) {
    return {[seconds](float frame) mutable { return (seconds -= frame) <= 0; }};
}
// Does not wait at all when the condition holds already.
struct TaskUntil : TaskWait {
    std::function<bool()> condition;
    bool await_ready() const { return condition(); }
};
inline TaskUntil Until(std::function<bool()> condition) {
    TaskUntil wait;
    wait.condition = condition;
    wait.go = [condition = std::move(condition)](float) { return condition(); };
    return wait;
}

using TaskId = uint64_t;  // 0 = none

// The running tasks of one owner; they end with it. The owner calls Update once a frame while it is active.
class TaskList {
public:
    TaskList();
    ~TaskList();
    TaskList(const TaskList&) = delete;
    TaskList& operator=(const TaskList&) = delete;

    TaskId Start(Task task);
    bool IsRunning(TaskId id) const;
    bool IsEmpty() const;
    void Stop(TaskId id);
    void StopAll();
    void Update(float frameSeconds);

private:
    struct Running;
    void Step(Running& running);
    std::vector<std::shared_ptr<Running>> m_List;
};
