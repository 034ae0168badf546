#pragma once
#include <optional>

#include "features/gvg/core/GvGRecords.h"
#include "framework/util/OfPlayer.h"

// Special moves in effect, by guild, in a battle without a server. It is made with the battle screen and lasts; the
// simulated war keeps its own lists, and nobody asks this one.
class GvGBtlStateOfflineContext : public Object {
public:
    struct GvGBtlStateOfflineGuild {
        int64_t GuildID = 0;
        GvG::sOugiDuringGuildList AbilityListDuring;
    };
    GvGBtlStateOfflineContext();
    static GvGBtlStateOfflineContext* Instance() { return m_Instance; }
    static void CreateInstance() {
        if (!m_Instance) m_Instance = New<GvGBtlStateOfflineContext>();
    }
    const std::vector<GvG::sOugi>& GetOugiList() const { return AbilityList; }
    // What lasts in both guilds now, that of the user's first. Empty for another guild's; none for a raid.
    std::optional<std::vector<GvG::sOugiDuringGuildList>> StartOugi(int32_t abilityID, int64_t guildID, int64_t userID);

    GvGBtlStateOfflineGuild GuildA, GuildB;
    const std::vector<GvG::sOugi> AbilityList{{1, 20, 1, 1}, {13, 20, 2, 1}, {23, 20, 5, 1}};

private:
    static inline OfPlayer<Ptr<GvGBtlStateOfflineContext>> m_Instance;
};
