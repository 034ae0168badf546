#pragma once
#include "features/guild/GuildScreen.h"
#include "features/guild/search/MenuGuildList.h"

// A guild's search: by a part of its name, or by what it is like.
class MenuGuildSearch : public GuildWindow {
public:
    static constexpr int32_t NAME_LENGTH = 10;
    struct Info {
        std::string guildName;
        int32_t rank = eGvGRank::G, application = 1, atmosphere = 1, experience = 1, gvgDt1 = 0, gvgDt2 = 0;
    };
    MenuGuildSearch() : GuildWindow("root_m_guild_search_00") {}
    void MenuPrev() override;
    static NetGuildSearchGuild::Keys Keys(const Info& info);

protected:
    void InitLayout() override;
    void Pressed(eUiBtnType type) override;
    void Closed() override;

private:
    void InfoUpdate();
    void EnterName();
    void Search();
    Info m_Info;
    std::optional<GuildSearchResult> m_Result;  // shown as soon as the window has closed
};

// How the player wants to look for a guild: among those that suit him, or by conditions.
class MenuGuildSearchSelect : public GuildWindow {
public:
    MenuGuildSearchSelect() : GuildWindow("root_m_guild_searchtype") {}
    void MenuPrev() override { Open(); }

protected:
    void InitLayout() override;
    void Pressed(eUiBtnType type) override;
    void Closed() override;

private:
    bool m_Search = false;
    std::optional<GuildSearchResult> m_Result;
};
