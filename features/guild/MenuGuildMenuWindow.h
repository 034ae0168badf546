#pragma once
#include "features/guild/GuildScreen.h"

class UiNoticeLayout;

// The window with the ways that the guild's first screen has no room for.
class MenuGuildMenuWindow : public GuildWindow {
public:
    MenuGuildMenuWindow() : GuildWindow("root_m_guild_submenu") {}
    void ContRelease() override;
    void MenuPrev() override;

protected:
    void InitLayout() override;
    void ContWindow() override;
    void Pressed(eUiBtnType type) override;
    void Closed() override;

private:
    void ShowBadges();
    void Go(MenuKind kind);
    MenuKind m_NextMenuKind = MenuKind::TOP;
    Ptr<UiNoticeLayout> m_NewBadge, m_NoraBadge;
};
