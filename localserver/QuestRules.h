#pragma once
#include "localserver/GameServer.h"

int64_t NextStoryQuest(GameServer& server);  // the first one that the player has not won
