#pragma once
#include <map>

#include "engine/base/Base.h"
#include "engine/base/Late.h"

// Every screen object works in small steps called jobs, one run of each a frame. A job that is registered during a pass
// still runs in it; a removed one never runs again.
class Job : public Object {
public:
    virtual bool IsEnable() { return true; }
    std::string ClassName() const;  // for the log

    // A failure is logged once with the job's class and goes no further: one faulty screen stops no other.
    template <class F>
    void Guard(F&& run) {
        try {
            run();
        } catch (const std::exception& error) {
            Failed(error.what());
        }
    }

private:
    void Failed(const char* what);
    bool m_FailedFg = false;
};

class JobMan {
public:
    ENUM(PHASE, PHASE_TOP = 0, PHASE_NORMAL = 0, PHASE_NUM = 1);
    using JobExec = std::function<void()>;
    struct JobData {
        PHASE job_phase;
        JobExec job_exec;
        Job* job;
        bool del = false;
    };
    using Handle = std::shared_ptr<JobData>;

    static JobMan Create() { return {}; }
    static Handle JobAdd(Job* job, JobExec job_exec, PHASE phase = PHASE::PHASE_TOP);
    static void JobRemove(const Handle& record);
    // One pass; a job that fails is asked again in the next one.
    static void ExecJob();
};

class JobBase : public Job {
public:
    ~JobBase() override;

    JobMan::Handle JobAdd(JobMan::JobExec job_exec, JobMan::PHASE phase = JobMan::PHASE::PHASE_TOP);
    // JobAdd(&Screen::Exec), in the constructor of Screen
    template <class T>
    JobMan::Handle JobAdd(void (T::*step)(), JobMan::PHASE phase = JobMan::PHASE::PHASE_TOP) {
        return JobAdd([self = static_cast<T*>(this), step] { (self->*step)(); }, phase);
    }
    void JobRemove(JobMan::Handle record);
    void JobSafeRemove(JobMan::Handle& record);
    void JobDestroy();

    // A job that acts by its object's mode: the handler may change the mode, whose own handler runs in the next pass.
    template <class Mode, class Step>
    void JobSequence(Mode mode, Step&& step) {
        if constexpr (std::is_invocable_v<Step, Mode>)
            step(mode);
        else
            step();
    }

protected:
    std::vector<JobMan::Handle> m_JobList;
    [[no_unique_address]] JobMan m_JobMan;
};

// Runs the handler of the current mode, again as long as that changes the mode.
template <class Mode>
class JobSequenceClass {
public:
    using JobSequenceFunc = std::function<void()>;
    JobSequenceClass() = default;
    explicit JobSequenceClass(Mode first) : mode(first) {}

    void AddFunc(Mode of, JobSequenceFunc func) { VERIFY(m_Func.emplace(of, std::move(func)).second); }
    void Exec() {
        for (bool again = true; again;) {
            Mode now = mode;
            auto found = m_Func.find(now);
            if (found == m_Func.end()) return;
            found->second();
            again = mode != now;
        }
    }

    std::map<Mode, JobSequenceFunc> m_Func;
    Mode mode{};
};
