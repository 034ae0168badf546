#pragma once
#include <functional>

// A small state machine whose states are functions. The owner calls Exec once a frame; a requested state takes over at
// the next call. Any state may request another one, or end its owner.
class ActMode {
public:
    enum : int32_t { ACT_INIT, ACT_EXEC, ACT_EXIT };
    using Mode = std::function<void(int32_t act)>;

    void Req(Mode req_func) { m_NextReqFunc = std::move(req_func), m_NextReqFlag = true; }
    void Exec();
    const Mode& GetCurrentMode() const { return m_ModeFunc; }
    void ForceExit();

private:
    static void Call(Mode mode, int32_t act) {
        if (mode) mode(act);
    }
    Mode m_ModeFunc, m_NextReqFunc;
    bool m_NextReqFlag = false;
};

// The same without phases; the switch can be held back by a time or a wait function.
class TinyMode {
public:
    using Mode = std::function<void()>;
    using Wait = std::function<bool(float elapsed)>;  // true: still waiting

    void Req(Mode in_func) { Req(std::move(in_func), 0.0f), isDelayed = false; }
    void Req(Mode in_func, float in_delay);
    void Req(Mode in_func, Wait in_waitFunc);
    void ReqExec(Mode in_func);  // calls it at once, and again at the next Exec
    void Exec(float in_elapsedTime);
    const Mode& CurrentFunc() const { return currentFunc; }
    float ElapsedTime() const { return elapsedTime; }

private:
    void Request(Mode in_func) { nextFuncReq = std::move(in_func), isNextRequested = true; }
    bool IsWaiting(float elapsed);
    bool DelayTimerWait(float in_elapsed_time) { return (delayTimer -= in_elapsed_time) > 0; }
    Mode currentFunc, nextFuncReq;
    Wait waitFunc;
    bool isNextRequested = false, isDelayed = false;  // delayed: DelayTimerWait holds the switch back
    float delayTimer = 0, elapsedTime = 0;
};
