/*
 * Keeps the special moves started in a battle without a server and answers with the running lists
 * of both guilds. The guild ids are read from the battle state once, at construction, and a start
 * is recorded only if its guild matches one of them.
 */
#include "features/gvg/GvGBtlStateOfflineContext.h"

#include "data/master/GameParam.h"
#include "features/gvg/GvGBtlStateContext.h"

using Offline = GvGBtlStateOfflineContext;

Offline::GvGBtlStateOfflineContext() {
    auto& state = *GvGBtlStateContext::CreateInstance();
    GuildA.GuildID = state.GuildInfoOwner().GuildId;
    GuildB.GuildID = state.GuildInfoEnemy().GuildId;
}

std::optional<std::vector<GvG::sOugiDuringGuildList>> Offline::StartOugi(int32_t abilityID, int64_t guildID,
                                                                         int64_t userID) {
    constexpr int64_t LASTS = 30000;
    if (GameParam::IsKachikomiOugi(abilityID)) return {};
    const bool isA = guildID == GuildA.GuildID;
    if (!isA && guildID != GuildB.GuildID) return std::vector<GvG::sOugiDuringGuildList>();
    auto &user = isA ? GuildA : GuildB, &other = isA ? GuildB : GuildA;
    const int64_t now = GvGBtlStateContext::GetNowUnixTime();
    // The clock counts seconds and the record milliseconds: a move started at 100 gets BEGIN_TIME
    // 100000 and TIME_LIMIT 130000.
    user.AbilityListDuring.GUILD_LIST.push_back({.ABILITY_ID = abilityID,
                                                 .TIME_LIMIT = now * 1000 + LASTS,
                                                 .BEGIN_TIME = now * 1000,
                                                 .GUILD_ID = guildID,
                                                 .USER_ID = userID,
                                                 .LEVEL = 1,
                                                 .COUNT = 1,
                                                 .VARIATION = 1});
    // Both lists are copied here, so the caller's vector does not follow later starts.
    return std::vector{user.AbilityListDuring, other.AbilityListDuring};
}
