#pragma once
#include "features/guild/search/MenuGuildSearch.h"

// Another guild to become one with is looked for as any other.
class MenuGuildMerger : public GuildScreen {
public:
    void MenuTransition(MenuKind menuKind) override {
        if (menuKind == MenuKind::GUILD_SEARCH) OpenGuildScreen<MenuGuildSearch>(this);
    }
};
// A guild's presents have a tab of their own; this only keeps the back button.
class MenuGuildPresent : public GuildScreen {
public:
    void FormInsert() override { TakeHeader(); }

protected:
    void Back() override {}
};
