#pragma once
#include "localserver/GameServer.h"

void GrowPlayer(GameServer& server, int64_t experience);  // up to the level that it is enough for
int64_t NextStoryQuest(GameServer& server);               // the first one that the player has not won

// Those who did something together come closer to the player, the first of them most; as `charaBondList` has it.
Json GrowBonds(GameServer& server, const std::vector<int64_t>& members);
// Of a character whom the player meets: he brings quests of his own, or none.
Json QuestsThatOpen(GameServer& server, int64_t chara);
bool IsTutorialOpen(GameServer& server, int64_t id);
bool CloseTutorial(GameServer& server, int64_t id);  // false: it was not open
constexpr int64_t LEGION_TUTORIAL = 42;              // until the player has joined one

// --- For the rules of events. Their quests stand in the book under "boards", by the event's id.
Json QuestRecord(GameServer& server, int64_t userQuestId);  // as replies have it
Json EventFolders(GameServer& server, int64_t eventId);
Json EventHelpers(GameServer& server);
// For events, whose folders stand in the book of quests, too.
struct QuestBook {
    static Json Events(GameServer& server);
    static Json Folder(GameServer& server, const Json& folder);  // as the game gets it, with what the player has done
    static int64_t FolderOf(GameServer& server, int64_t userQuestId);  // 0: there is no such quest
    static bool IsDone(GameServer& server, const Json& folder);
    static void ClearStory(GameServer& server, ServerCall& call);  // a quest without a fight
    static void GrowBonds(GameServer& server, ServerCall& call);   // of charaExpList, which tells it
    static bool Unlock(GameServer& server, int64_t userQuestId);   // with its item; false: it is missing
};
Json QuestWaves(GameServer& server, int64_t userQuestId);  // its enemies, as a fight has them
