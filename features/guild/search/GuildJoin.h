#pragma once
#include "features/guild/GuildRequests.h"

class GuildScreen;

// The player asks to join a guild: what he would leave, his message, the request and its answer.
struct GuildJoin {
    int64_t guildId = 0;
    std::string guildName;
    std::function<void(const NetGuildApplyGuild::DecodeData& reply)> applied;  // it waits for an answer

    bool message = true;    // he may add one
    bool newcomer = false;  // no lock holds him back
    std::function<void()> refused = [] {};

    // asks: also a player who leaves nobody behind.
    static void Ask(GuildScreen* screen, const GuildJoin& join, bool asks);
    // He waits no longer; nor does he when that is refused, as then there is no application any more.
    static void Cancel(GuildScreen* screen, int64_t applyId, std::function<void(bool refused)> ended);

private:
    static void EnterMessage(GuildScreen* screen, const GuildJoin& join);
    static void Send(GuildScreen* screen, const GuildJoin& join, const std::string& message);
};
