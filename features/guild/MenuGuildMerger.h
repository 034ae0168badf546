#pragma once
#include "features/guild/search/MenuGuildSearch.h"

// Another guild to become one with is looked for as any other.
class MenuGuildMerger : public GuildScreen {
public:
    void MenuTransition(MenuKind menuKind) override {
        if (menuKind == MenuKind::GUILD_SEARCH) OpenGuildScreen<MenuGuildSearch>(this);
    }
};
