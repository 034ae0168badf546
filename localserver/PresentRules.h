#pragma once
#include "localserver/GameServer.h"

// The player's presents and his guild's. They begin as content/server/Home/getPresentList.json has them.
struct PresentBox {
    static constexpr int32_t OF_EVENT = 1003;  // an event's reward
    static constexpr int32_t FOR_PLACE = 1004, FROM_GUILD = 1007;
    // `reward`: kind, value, count; `message`: of the bank of presents.
    static void Send(GameServer& server, const Json& reward, int32_t message, const std::string& param = {});
    static int64_t Waiting(GameServer& server);  // for the player himself
};
