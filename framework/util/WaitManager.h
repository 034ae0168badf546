#pragma once
#include <functional>
#include <vector>

// Calls back once after a delay. Its owner runs Update each frame; what is pending when it goes is dropped.
class WaitManager {
public:
    using Action = std::function<void()>;
    void Add(float wait, Action cb) { waitList.push_back({0, wait, std::move(cb)}); }
    void Update(float frameSeconds) {
        for (size_t i = waitList.size(); i-- > 0;) {
            auto& wait = waitList[i];
            wait.timer += frameSeconds;
            if (wait.targetTime > wait.timer) continue;
            const Action cb = std::move(wait.cb);
            waitList.erase(waitList.begin() + static_cast<ptrdiff_t>(i));
            if (cb) cb();  // may add others, which begin with the next step
        }
    }

private:
    struct WaitData {
        float timer, targetTime;
        Action cb;
    };
    std::vector<WaitData> waitList;
};
