#include "features/guild/profile/MenuGuildResults.h"

#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/guild/GuildLayoutRes.h"
#include "features/guild/RankingTitleLayout.h"
#include "game/UtilGame.h"

void MenuGuildResults::ResInsert() {
    m_Rows = ResCreate<GuildListLayoutRes>()->Setup("Layout/m_rank/sub_set_m_rank_guild_record_layout_root", PANEL_NUM);
    GuildWindow::ResInsert();
}
void MenuGuildResults::ContRelease() {
    for (auto& title : std::exchange(m_Titles, {})) title->SetRelease();
}

void MenuGuildResults::InitLayout() {
    const GuildData& guild = *GetGuildData();
    auto& ui = Ui();
    int32_t text = 0;
    for (const std::string& content :
         {ComMes(common_GuildRecords), ComMes(common_GuildProfileLevel),
          ToText(guild.guildRank) + "/" + ToText(GameParam::GetGuildRankMax()), ComMes(common_GuildMemberNum),
          ComMes(common_MembersOf, {guild.memberNum, guild.Capacity()}), ComMes(common_GuildRecord),
          ComMes(common_GuildWinLose, {guild.gvgWinCnt, guild.gvgLoseCnt}), ComMes(common_LatestGuildBattles)})
        ui.SetText(text++, content);
    ui.SetTextureSlice("img_m_guild_plate_rank_00", "img_m_guild_plate_rank_" + ToTextPadded(guild.gvgRank - 1, 2));
    for (int32_t i = 0; i < PANEL_NUM; ++i) {
        auto& row = *m_Rows->UiObject()[size_t(i)];
        ui.SetAddView(&row, "sw_set_m_guild_record_sub_set_m_rank_guild_record" + ToTextPadded(i + 1, 2));
        m_Titles.push_back(New<RankingTitleLayout>());
        m_Titles.back()->Create();
        row.SetImageDisp("img_m_rank_1", false);
        for (int32_t line : {0, 1, 2}) row.SetText(line, "");
        if (i < std::ssize(guild.recordList2)) ShowPeriod(row, *m_Titles.back(), guild.recordList2[size_t(i)]);
    }
}

int32_t MenuGuildResults::SizeOf(int32_t rank) {
    return rank < 100 || rank >= 1000000 ? 36 : rank < 1000 ? 28 : rank < 10000 ? 24 : rank < 100000 ? 22 : 20;
}

void MenuGuildResults::ShowPeriod(GameUiObject& row, RankingTitleLayout& title, const reply::GvgRecord& period) {
    const int32_t rank = period.allyPointRank;
    const bool medal = rank >= 1 && rank <= 3;
    row.SetText(2, period.startDt.ToText("yyyy/MM/dd") + " ～ " + period.endDt.ToText("yyyy/MM/dd"));
    row.SetImageDisp("img_m_rank_1", medal);
    if (medal) row.SetTextureSlice("img_m_rank_1", "img_m_rank_" + ToText(rank));
    row.SetText(0, medal       ? ""
                   : rank == 0 ? ComMes(common_RaidRankingMsg04)
                               : ComMes(common_GvGTopRankingRewardRank1, {rank, SizeOf(rank)}));
    row.SetText(1, ComMes(common_PointsSmall,
                          {ComMes(common_TextSizeMsg, {32, UtilGame::GetNumberMsgComma(period.allyPoint)}), 22}));
    title.SetConnectView(&row, "sub_set_m_rank_guild_record_sub_c_parts_league_reward");
    title.SetTitle(period.allyHonorId, 0, 0);
}
