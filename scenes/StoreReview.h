#pragma once

// Asks whether the player likes the game. Whoever does is asked to say so in the store, anybody else what he misses.
void AskForReview();
