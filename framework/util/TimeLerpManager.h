#pragma once
#include <algorithm>
#include <functional>
#include <vector>

// Hands over a value that runs from a start to a goal, once a step of its owner and at last the goal itself.
class TimeLerpManager {
public:
    using Action = std::function<void(float value)>;
    void Add(Action update, float start, float goal, float time) {
        list.push_back({start, goal, time, 0, std::move(update)});
    }
    void Update(float frameSeconds) {
        for (size_t i = list.size(); i-- > 0;) {
            auto& one = list[i];
            one.timer = std::min(one.timer + frameSeconds, one.goalTime);
            const bool done = one.timer >= one.goalTime;
            const float part = done ? 1 : one.timer / one.goalTime;
            const Action update = one.update;
            const float value = one.startParam + part * (one.goalParam - one.startParam);
            if (done) list.erase(list.begin() + static_cast<ptrdiff_t>(i));
            if (update) update(value);
        }
    }

private:
    struct TimeData {
        float startParam, goalParam, goalTime, timer;
        Action update;
    };
    std::vector<TimeData> list;
};
