#include "engine/base/Object.h"

#include <gtest/gtest.h>

#include "engine/base/Task.h"

namespace {
struct Screen : Object {
    Ptr<Screen> child;
    int steps = 0;
    void Destroy() { MarkDestroyed(); }
};

TEST(Object, EndsItselfInsideItsOwnStep) {
    int before = LiveObjects();
    Ptr<Screen> screen = New<Screen>();
    Ref<Screen> look = screen;
    Screen* inside = screen;
    screen = nullptr;
    inside->steps = 3;  // still there until the frame ends
    EXPECT_EQ(look->steps, 3);
    FreeReleasedObjects();
    EXPECT_EQ(look, nullptr);
    EXPECT_EQ(LiveObjects(), before);
}

TEST(Object, RefIsEmptyFromDestroyOnButPtrStillAnswers) {
    Ptr<Screen> screen = New<Screen>();
    screen->child = New<Screen>();
    Ref<Screen> look = screen;
    screen->Destroy();
    EXPECT_EQ(look, nullptr);
    EXPECT_EQ(Ref<Screen>(screen), nullptr);
    EXPECT_NE(screen->child, nullptr);
}

TEST(Object, LateCallbackIsDroppedWithItsScope) {
    int calls = 0;
    std::function<void(int)> late;
    {
        Scope scope;
        late = scope.Bind([&](int n) { calls += n; });
        late(1);
    }
    late(1);
    EXPECT_EQ(calls, 1);
}

Task Inner(std::vector<int>* log) {
    log->push_back(2);
    co_await NextFrame();
    log->push_back(3);
}
Task Outer(std::vector<int>* log, const bool* open) {
    log->push_back(1);
    co_await Inner(log);
    log->push_back(4);
    co_await Seconds(0.5f);
    log->push_back(5);
    co_await Until([open] { return *open; });
    log->push_back(6);
}

TEST(Task, FirstStepInsideStartThenOneAFrame) {
    std::vector<int> log;
    bool open = false;
    TaskList tasks;
    TaskId id = tasks.Start(Outer(&log, &open));
    EXPECT_EQ(log, (std::vector{1, 2}));
    tasks.Update(0.3f);
    EXPECT_EQ(log, (std::vector{1, 2, 3, 4}));
    tasks.Update(0.3f);
    EXPECT_EQ(log.size(), 4u);
    tasks.Update(0.3f);
    tasks.Update(0.3f);
    EXPECT_EQ(log.back(), 5);
    open = true;
    tasks.Update(0.3f);
    EXPECT_EQ(log.back(), 6);
    EXPECT_FALSE(tasks.IsRunning(id));
}

Task StopsAll(TaskList* tasks, int* steps) {
    co_await NextFrame();
    tasks->StopAll();
    ++*steps;
    co_await NextFrame();
    ++*steps;
}
TEST(Task, MayStopItselfInsideItsStep) {
    TaskList tasks;
    int steps = 0;
    tasks.Start(StopsAll(&tasks, &steps));
    tasks.Update(0.1f);
    tasks.Update(0.1f);
    EXPECT_EQ(steps, 1);
    EXPECT_TRUE(tasks.IsEmpty());
}
}  // namespace
