/*
 * Forwards a state's enter, exit and update events to the callbacks a scene has assigned. The
 * three handlers pass their arguments on unchanged through one guard, so a scene sets just what it
 * needs.
 */
#pragma once
#include "engine/render/Animator.h"

// What a scene does when one of its animator's states begins, ends or runs.
class AppStateMachineBehaviour {
public:
    using Callback = std::function<void(Animator& animator, int32_t state, int32_t layerIndex)>;
    Callback onStateEnter, onStateExit, onStateUpdate;

    void OnStateEnter(Animator& animator, int32_t state, int32_t layer) { Call(onStateEnter, animator, state, layer); }
    void OnStateExit(Animator& animator, int32_t state, int32_t layer) { Call(onStateExit, animator, state, layer); }
    void OnStateUpdate(Animator& animator, int32_t state, int32_t layer) {
        Call(onStateUpdate, animator, state, layer);
    }

private:
    // Invoking an empty std::function throws std::bad_function_call, so an unset callback is
    // skipped.
    static void Call(const Callback& callback, Animator& animator, int32_t state, int32_t layer) {
        if (callback) callback(animator, state, layer);
    }
};
