#pragma once
#include "features/guild/MenuGuild.h"

// Another guild's chart over a screen. That hides meanwhile with SetRenderFlg(bool), and hears with MenuPrev() that it
// is gone, or that there is no such guild:
//     OpenGuildOver(this, guildId);
template <class Screen>
void OpenGuildOver(Screen* screen, int64_t guildId) {
    MenuMan::MenuStackPush(New<MenuGuildStack>(MenuGuildTypes::eGuildKind::OTHER, guildId,
                                               Late(screen,
                                                    [screen](Ptr<MenuGuild> guild) {
                                                        guild->Prev = Late(screen, &Screen::MenuPrev);
                                                        guild->GuildTopMenuRender = Late(screen, &Screen::SetRenderFlg);
                                                    }),
                                               Late(screen, &Screen::MenuPrev)));
}
