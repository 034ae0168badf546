/*
 * Runs modes kept as functions, one step for each call of Exec. ActMode tells a mode when it is
 * entered, run and left; TinyMode can hold a requested function back for a delay or a wait
 * condition, and runs nothing meanwhile.
 */
#include "framework/util/ActMode.h"

#include <utility>

void ActMode::Exec() {
    if (m_NextReqFlag) {
        m_NextReqFlag = false;
        // Taken out before the calls, so a mode may request another one while it leaves or enters.
        Mode next = std::exchange(m_NextReqFunc, nullptr);
        Call(m_ModeFunc, ACT_EXIT);
        Call(next, ACT_INIT);
        m_ModeFunc = std::move(next);
    }
    // Such a request holds back ACT_EXEC; the next Exec switches first.
    if (!m_NextReqFlag) Call(m_ModeFunc, ACT_EXEC);
}

void ActMode::ForceExit() {
    Call(std::exchange(m_ModeFunc, nullptr), ACT_EXIT);
    // Also drops a request made during ACT_EXIT.
    m_NextReqFunc = nullptr;
    m_NextReqFlag = false;
}

void TinyMode::Req(Mode in_func, float in_delay) {
    Request(std::move(in_func));
    delayTimer = in_delay;
    waitFunc = nullptr;
    isDelayed = true;
}

void TinyMode::Req(Mode in_func, Wait in_waitFunc) {
    Request(std::move(in_func));
    waitFunc = std::move(in_waitFunc);
    isDelayed = false;
}

bool TinyMode::IsWaiting(float elapsed) {
    if (isDelayed) return isDelayed = DelayTimerWait(elapsed);
    auto wait = waitFunc;
    if (!wait) return false;
    if (wait(elapsed)) return true;
    waitFunc = nullptr;
    return false;
}

void TinyMode::ReqExec(Mode in_func) {
    Req(in_func);
    if (in_func) in_func();
}

void TinyMode::Exec(float in_elapsedTime) {
    elapsedTime = in_elapsedTime;
    if (IsWaiting(in_elapsedTime)) return;
    if (std::exchange(isNextRequested, false)) currentFunc = std::exchange(nextFuncReq, nullptr);
    if (auto current = currentFunc) current();
}
