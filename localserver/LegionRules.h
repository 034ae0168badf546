#pragma once
#include "localserver/GameServer.h"

// The legions. What the player does earns points, which he hands to his leader; a full gauge brings the festival.
struct Legions {
    static int64_t Position(GameServer& server);  // the player's in his legion; 0 without one
    static void Earn(GameServer& server, int64_t category, int64_t points);  // of m_legion_fever_category_int
    // The leader's tasks, in pages: content/server/rules/leader_tasks.json.
    static void ShowTasks(GameServer& server, ServerCall& call);
};
