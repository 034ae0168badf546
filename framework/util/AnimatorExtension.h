/*
 * Starts animator states at a random time, looks states up by name and moves the current state to
 * a given time. The overloads that take a name hash it and hand on to those that take a hash, so
 * both forms draw their time in one place.
 */
#pragma once
#include "engine/base/Random.h"
#include "engine/render/Animator.h"

// States are given by name or by their hash; the layer has no effect: an animator has one.
struct AnimatorExtension {
    static float GetRandomTime() { return RandomValue(); }
    static void PlayRandomTime(Animator& animator, int32_t state, int32_t /*layer*/ = 0) {
        animator.Play(state, GetRandomTime());
    }
    static void PlayRandomTime(Animator& animator, std::string_view state, int32_t layer = 0) {
        PlayRandomTime(animator, Animator::Hash(state), layer);
    }
    static void CrossFadeRandomTime(Animator& animator, int32_t state, float transitionDuration,
                                    int32_t /*layer*/ = 0) {
        animator.CrossFade(state, transitionDuration, GetRandomTime());
    }
    static void CrossFadeRandomTime(Animator& animator, std::string_view state, float transitionDuration,
                                    int32_t layer = 0) {
        CrossFadeRandomTime(animator, Animator::Hash(state), transitionDuration, layer);
    }
    static bool HasState(const Animator& animator, int32_t /*layerIndex*/, std::string_view stateName) {
        return animator.HasState(Animator::Hash(stateName));
    }
    // Plays the state that is current at this moment, so the state stays the same and only its
    // position in time changes.
    static void PlayCurrent(Animator& animator, int32_t /*layerIndex*/, float normalizedTime) {
        animator.Play(animator.CurrentState(), normalizedTime);
    }
};
