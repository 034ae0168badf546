/*
 * Checks the order, removal, enabling and failure handling of jobs by letting each job append its
 * name to a string. Pass empties that string, runs one ExecJob and returns what was written, so an
 * expected "AC" means that A ran, then C, and nothing else.
 */
#include "framework/screen/JobBase.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace {
// Its jobs are named; what a job does besides writing its name is given with it.
struct Screen : JobBase {
    std::string* ran;
    bool enable = true;
    std::map<std::string, JobMan::Handle> jobs;
    explicit Screen(std::string& text) : ran(&text) {}
    ~Screen() override { JobDestroy(); }
    bool IsEnable() override { return enable; }
    void Add(const std::string& name, std::function<void()> act = {}) {
        // The name is written before act runs, so a job that throws still leaves its letter.
        jobs[name] = JobAdd([this, name, act] {
            *ran += name;
            if (act) act();
        });
    }
};
struct Jobs : testing::Test {
    std::string ran;
    Ptr<Screen> screen = New<Screen>(ran);
    std::string Pass() {
        ran.clear();
        JobMan::ExecJob();
        return ran;
    }
    void TearDown() override {
        screen = nullptr;
        FreeReleasedObjects();
    }
};
}  // namespace

// A adds C, and C adds D while the side list is being worked off. In the second pass all four are
// in the run list and nothing is added.
TEST_F(Jobs, NewOnesRunInTheSamePassAndLast) {
    bool first = true;
    screen->Add("A", [&] {
        if (std::exchange(first, false))
            screen->Add("C", [&] {
                if (!screen->jobs.contains("D")) screen->Add("D");
            });
    });
    screen->Add("B");
    EXPECT_EQ(Pass(), "ABCD");
    EXPECT_EQ(Pass(), "ABCD");
}

// B is marked before its turn, and removing it twice does no harm. D is added and removed before
// its first run, so it never writes. C then removes A, which leaves only C for the second pass.
TEST_F(Jobs, RemovedOnesNeverRunAgain) {
    screen->Add("A", [&] {
        screen->JobRemove(screen->jobs["B"]);
        screen->JobRemove(screen->jobs["B"]);
        screen->Add("D");
        screen->JobRemove(screen->jobs["D"]);
    });
    screen->Add("B");
    screen->Add("C", [&] { screen->JobSafeRemove(screen->jobs["A"]); });
    EXPECT_EQ(Pass(), "AC");
    EXPECT_EQ(Pass(), "C");
    EXPECT_EQ(screen->jobs["A"], nullptr);
}

// JobDestroy marks B as well, so the pass skips it without touching its owner.
TEST_F(Jobs, AScreenMayEndItselfInItsOwnStep) {
    screen->Add("A", [&] {
        screen->JobDestroy();
        screen = nullptr;
    });
    screen->Add("B");
    EXPECT_EQ(Pass(), "A");
    FreeReleasedObjects();
    EXPECT_EQ(Pass(), "");
}

// A disabled owner does not lose its record, so the job runs again without a new JobAdd.
TEST_F(Jobs, ADisabledOwnerIsSkippedAndStays) {
    screen->Add("A");
    screen->enable = false;
    EXPECT_EQ(Pass(), "");
    screen->enable = true;
    EXPECT_EQ(Pass(), "A");
}

TEST_F(Jobs, AFaultyOneStopsNoOtherAndIsLoggedOnce) {
    LogCapture log;
    bool fail = true;
    screen->Add("A", [&] {
        if (screen->jobs.contains("B")) return;
        screen->Add("B");
        screen->Add("C", [&] {
            if (fail) throw std::runtime_error("no luck");
        });
        screen->Add("D");
    });
    EXPECT_EQ(Pass(), "ABCD");
    // C throws again here, but its screen has logged a failure already.
    EXPECT_EQ(Pass(), "ABCD");
    EXPECT_EQ(log.Count("Screen failed: no luck"), 1);
    EXPECT_EQ(log.Count(), 1);
    fail = false;
    EXPECT_EQ(Pass(), "ABCD");
}
