#pragma once
#include "framework/screen/JobBase.h"

// One call or load of a screen, which waits for its turn in a queue.
class StepBase : public JobBase {
public:
    bool IsEnable() override { return is_enable; }
    void SetEnable(bool enable) { is_enable = enable; }
    virtual bool IsReady() { return true; }
    // For the queues: a step that fails to tell holds up none of the others.
    bool ChkReady() {
        bool ready = true;
        Guard([&] { ready = IsReady(); });
        return ready;
    }
    // May run twice.
    virtual void Destroy() { JobDestroy(); }

    bool is_enable = false;
};
