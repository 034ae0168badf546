#pragma once
#include "features/guild/GuildRequests.h"
#include "features/guild/GuildScreen.h"

// Finds players without a guild: by a name, or by how strong they are. What was entered last stays for the next time.
class MenuGuildScoutSearchSetting : public GuildWindow {
public:
    static constexpr int32_t NAME_LENGTH = 10, BANDS = 5;
    MenuGuildScoutSearchSetting() : GuildWindow("root_m_guild_search_01") {}
    std::function<void(const ReplyList<GuildMemberList>& players)> SetListFunc;

    static NetGuildSearchScout::Keys Keys();
    static inline std::string m_playerName;
    static inline int32_t m_CombatPower = 0, m_UserRank = 0;  // their bands

protected:
    void InitLayout() override;
    void Pressed(eUiBtnType type) override;

private:
    void InfoUpdate();
    void ChooseBand(int32_t title, int32_t firstText, int32_t* band);
    void Search();
};
