#pragma once
#include <functional>

// Asks whether the player likes the game. Whoever does is asked to say so in the store, anybody else what he misses.
// `next` comes after his last answer. Whoever has answered after a draw, or said yes after a quest, is not asked again
// by the lottery itself.
enum class eReviewAfter { QUEST, DRAW, LEGION_TASK };
void AskForReview(
    eReviewAfter what, std::function<void()> next = [] {});
