/*
 * Runs the jobs of all objects once a pass, in the order in which they were added. During a pass
 * new jobs go to a side list and removed ones are only marked, so the list being walked keeps its
 * length and order. JobBase keeps the handles of its own jobs and marks them at its end.
 */
#include "framework/screen/JobBase.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <deque>

namespace {
struct Scheduler {
    std::vector<JobMan::Handle> m_JobDataList;    // in run order
    std::deque<JobMan::Handle> m_NewJobDataList;  // wait for their first run
    std::vector<JobMan::Handle> m_JobAddList;     // came during the pass
    bool m_RemoveAtEnd = false;
    bool m_ExecJob = false;
};
Scheduler& Jobs() {
    static auto* scheduler = new Scheduler;  // outlives every object with jobs
    return *scheduler;
}

void Run(const JobMan::Handle& record) {
    // The record has only a plain pointer to its owner, which may be gone; del has to be tested
    // before job is touched.
    if (record->del) return;
    record->job->Guard([&] {
        // IsEnable may itself remove the job, so del is tested again after it.
        if (record->job->IsEnable() && !record->del) record->job_exec();
    });
}
}  // namespace

std::string Job::ClassName() const {
    const char* type = typeid(*this).name();
    // The demangled name is allocated with malloc and needs free; on failure it is null and the
    // raw type name is used.
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type, nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : type;
}

void Job::Failed(const char* what) {
    // The flag belongs to the object: a second faulty job of the same object is not logged.
    if (!std::exchange(m_FailedFg, true)) LogError(ClassName() + " failed: " + what);
}

JobMan::Handle JobMan::JobAdd(Job* job, JobExec job_exec, PHASE phase) {
    auto& jobs = Jobs();
    auto record = std::make_shared<JobData>(JobData{phase, std::move(job_exec), job});
    (jobs.m_ExecJob ? jobs.m_JobAddList : jobs.m_JobDataList).push_back(record);
    return record;
}

void JobMan::JobRemove(const Handle& record) {
    if (!record || record->del) return;
    record->del = true;
    auto& jobs = Jobs();
    if (jobs.m_ExecJob)
        jobs.m_RemoveAtEnd = true;
    else
        std::erase(jobs.m_JobDataList, record);
}

void JobMan::ExecJob() {
    auto& jobs = Jobs();
    jobs.m_ExecJob = true;
    for (size_t i = 0; i < jobs.m_JobDataList.size(); ++i) Run(jobs.m_JobDataList[i]);
    // Goes on until no job adds another: if A adds C and C adds D, both still run in this pass,
    // after all older jobs.
    while (!jobs.m_JobAddList.empty() || !jobs.m_NewJobDataList.empty()) {
        for (auto& record : std::exchange(jobs.m_JobAddList, {})) jobs.m_NewJobDataList.push_back(std::move(record));
        while (!jobs.m_NewJobDataList.empty()) {
            auto record = std::move(jobs.m_NewJobDataList.front());
            jobs.m_NewJobDataList.pop_front();
            jobs.m_JobDataList.push_back(record);
            Run(record);
        }
    }
    if (std::exchange(jobs.m_RemoveAtEnd, false)) std::erase_if(jobs.m_JobDataList, [](auto& r) { return r->del; });
    jobs.m_ExecJob = false;
}

JobBase::~JobBase() { JobDestroy(); }

JobMan::Handle JobBase::JobAdd(JobMan::JobExec job_exec, JobMan::PHASE phase) {
    return m_JobList.emplace_back(JobMan::JobAdd(this, std::move(job_exec), phase));
}

void JobBase::JobRemove(JobMan::Handle record) {
    std::erase(m_JobList, record);
    JobMan::JobRemove(record);
}

void JobBase::JobSafeRemove(JobMan::Handle& record) {
    if (record) JobRemove(record);
    record = nullptr;
}

void JobBase::JobDestroy() {
    // The handles stay in m_JobList; a second call does nothing, as JobRemove returns for marked
    // records.
    for (auto& record : m_JobList) JobMan::JobRemove(record);
}
