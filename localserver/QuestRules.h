#pragma once
#include "localserver/GameServer.h"

int64_t NextStoryQuest(GameServer& server);  // the first one that the player has not won

// --- For the rules of events. Their quests stand in the book under "boards", by the event's id.
Json QuestRecord(GameServer& server, int64_t userQuestId);  // as replies have it
Json EventFolders(GameServer& server, int64_t eventId);
Json EventHelpers(GameServer& server);
