#pragma once
#include "localserver/GameServer.h"

void GrowPlayer(GameServer& server, int64_t experience);  // up to the level that it is enough for

void WinStory(GameServer& server, ServerCall& call);  // a quest of an event without a fight

bool IsTutorialOpen(GameServer& server, int64_t id);
bool CloseTutorial(GameServer& server, int64_t id);  // false: it was not open
constexpr int64_t LEGION_TUTORIAL = 42;              // until the player has joined one
constexpr int64_t ARENA_OPENS = 45;                  // until he has won the first chapter

bool AskForReview(GameServer& server);  // whether he likes the game: true once, at the first good moment
