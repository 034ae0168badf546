#pragma once
#include "features/guild/GuildRequests.h"

// The server makes an offer to some players without a guild, whom it chooses itself.
struct GuildScoutRandomSolo {
    using Decide = std::function<void(bool success, int32_t code, int32_t scoutCount)>;
    static void Send(const std::string& message, Decide decide) {
        GuildRequest<NetGuildApplyScoutRandomSolo>({message}, [decide = std::move(decide)](auto* reply, int32_t code) {
            decide(reply, reply ? 0 : code, reply ? static_cast<int32_t>(reply->scoutEntryList.size()) : 0);
        });
    }
};
