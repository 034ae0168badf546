#pragma once
#include "features/guild/GuildScreen.h"

class GuildListLayoutRes;
class RankingTitleLayout;

// The guild's battles: how often it has won, and what became of the last months.
class MenuGuildResults : public GuildWindow {
public:
    MenuGuildResults() : GuildWindow("root_m_guild_record") {}
    void ResInsert() override;
    void ContRelease() override;

protected:
    void InitLayout() override;

private:
    static constexpr int32_t PANEL_NUM = 3;
    void ShowPeriod(GameUiObject& row, RankingTitleLayout& title, const reply::GvgRecord& period);
    static int32_t SizeOf(int32_t rank);
    Ptr<GuildListLayoutRes> m_Rows;
    std::vector<Ptr<RankingTitleLayout>> m_Titles;
};
