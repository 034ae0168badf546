#pragma once
#include <functional>

// Asks whether the player likes the game. Whoever does is asked to say so in the store, anybody else what he misses.
// `next` comes after his last answer.
void AskForReview(std::function<void()> next = [] {});
