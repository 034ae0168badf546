#pragma once
#include "features/guild/GuildScreen.h"

// Screens of their own for a change of posts and for an expulsion. The chart asks with dialogs, so they are empty.
class MenuGuildPostChange : public GuildScreen {};
class MenuGuildExpulsion : public GuildScreen {};
using MenuGuildPostChangeStack = GuildScreenStack<MenuGuildPostChange>;
using MenuGuildExpulsionStack = GuildScreenStack<MenuGuildExpulsion>;
