#pragma once
#include "features/guild/GuildRequests.h"
#include "features/guild/search/GuildChoice.h"
#include "framework/util/OfPlayer.h"

// Finds players without a guild: by a name, or by how strong they are. What was entered last stays as long as their
// list is open.
class MenuGuildScoutSearchSetting : public GuildWindow {
public:
    static constexpr int32_t NAME_LENGTH = 10, BANDS = 5;
    MenuGuildScoutSearchSetting() : GuildWindow("root_m_guild_search_01") {}
    std::function<void(const ReplyList<GuildMemberList>& players)> SetListFunc;

    static NetGuildSearchScout::Keys Keys();
    // How often somebody fights in the guild's battles. The server does not search by it.
    static GuildChoice::Choice BattleJoinRate(int32_t band) { return Bands(2554, 513, band); }
    static void Forget() { m_playerName.clear(), m_CombatPower = m_UserRank = 0; }
    static inline OfPlayer<std::string> m_playerName;
    static inline OfPlayer<int32_t> m_CombatPower = 0, m_UserRank = 0;  // their bands

protected:
    void InitLayout() override;
    void Pressed(eUiBtnType type) override;

private:
    static GuildChoice::Choice Bands(int32_t title, int32_t firstText, int32_t band);
    void InfoUpdate();
    void ChooseBand(int32_t title, int32_t firstText, int32_t& band);
    void Search();
};
