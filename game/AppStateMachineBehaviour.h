#pragma once
#include "engine/render/Animator.h"

// What a scene does when one of its animator's states begins, ends or runs.
class AppStateMachineBehaviour {
public:
    using Callback = std::function<void(Animator& animator, int32_t state, int32_t layerIndex)>;
    Callback onStateEnter, onStateExit, onStateUpdate;

    // The animator keeps it; it has one layer.
    static void AddTo(Animator& animator, std::shared_ptr<AppStateMachineBehaviour> behaviour) {
        animator.m_OnState.Add([behaviour = std::move(behaviour)](Animator& of, int32_t event, int32_t state) {
            using Event = Animator::eStateEvent;
            event == Event::ENTER  ? behaviour->OnStateEnter(of, state, 0)
            : event == Event::EXIT ? behaviour->OnStateExit(of, state, 0)
                                   : behaviour->OnStateUpdate(of, state, 0);
        });
    }

    void OnStateEnter(Animator& animator, int32_t state, int32_t layer) { Call(onStateEnter, animator, state, layer); }
    void OnStateExit(Animator& animator, int32_t state, int32_t layer) { Call(onStateExit, animator, state, layer); }
    void OnStateUpdate(Animator& animator, int32_t state, int32_t layer) {
        Call(onStateUpdate, animator, state, layer);
    }

private:
    static void Call(const Callback& callback, Animator& animator, int32_t state, int32_t layer) {
        if (callback) callback(animator, state, layer);
    }
};
