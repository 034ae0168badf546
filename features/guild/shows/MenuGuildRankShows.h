#pragma once
#include "features/guild/shows/GuildShowMenu.h"
#include "framework/screen/MenuStackBase.h"
#include "net/commands/Home.h"

// The guild's rank in its battles has changed, or has not.
class GuildRankUpLayoutMenu : public GuildShowMenu {
public:
    ENUM(eMoveType, UP, DOWN, KEEP);
    GuildRankUpLayoutMenu() : GuildShowMenu("Layout/m_guild_rank/root_m_guild_rank_cr_layout_root") {}
    void SetRank(int32_t before, int32_t after);

protected:
    void Start() override;
    void Touched(int32_t frames) override;
    void ContShow() override;

private:
    enum { BEFORE, MOVE, DISP } m_Part = BEFORE;
    void MoveCursor(int32_t from, int32_t to);
    void ShowResult();
    int32_t m_BeforeRank = 1, m_AfterRank = 1;
    eMoveType m_MoveType = eMoveType::KEEP;
};

class MenuGuildRankUpStack : public MenuStackBase {
public:
    MenuGuildRankUpStack(int32_t before, int32_t after) : m_BeforeRank(before), m_AfterRank(after) {}
    void MenuInsert() override;

private:
    int32_t m_BeforeRank, m_AfterRank;
};

// How the guilds' league has ended.
class GuildRankWarLayoutMenu : public GuildShowMenu {
public:
    GuildRankWarLayoutMenu() : GuildShowMenu("Layout/m_guild_rank/root_m_guild_rank_war_cr_layout_root") {}
    void SetData(const NetHomeGetHomeList::DecodeData& data) { m_HomeDecodeData = data; }

protected:
    void Start() override;
    void Touched(int32_t frames) override;

private:
    void TellReward();
    NetHomeGetHomeList::DecodeData m_HomeDecodeData;
};

class MenuGuildRankWarStack : public MenuStackBase {
public:
    explicit MenuGuildRankWarStack(const NetHomeGetHomeList::DecodeData& data) : m_HomeDecodeData(data) {}
    void MenuInsert() override;

private:
    NetHomeGetHomeList::DecodeData m_HomeDecodeData;
};
