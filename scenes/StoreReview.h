#pragma once
#include <functional>

// Asks whether the player likes the game. Whoever does is asked to say so in the store, anybody else what he misses.
void AskForReview(std::function<void()> likes = {});
