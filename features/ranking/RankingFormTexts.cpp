// The texts around the list: the player's own figures, the period, and why a list is empty.
#include <algorithm>

#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/events/NetTowerCache.h"
#include "features/ranking/MenuStackRanking.h"
#include "features/ranking/RankingForm.h"
#include "game/UtilGame.h"

using Part = RankingRes::ePart;
using List = RankingTab::eList;
using Get = RankingQuery::eGetType;
using Kind = RankingKind::eRankingType;

namespace {
constexpr const char *BAND = "img_txt_m_rank_border_obi_01", *PLATE = "img_m_guild_plate_rank_00";

std::string Sized(int32_t size, const TextArg& value) { return ComMes(common_TextSizeMsg, {size, value}); }
std::string Rank(int64_t rank, int32_t size, int32_t small) {
    return rank < 1 ? ComMes(common_RaidRankingMsg04) : ComMes(common_RaidRankingMsg02_2, {Sized(size, rank), small});
}
std::string Points(int64_t points) {
    return ComMes(common_PointsSmall, {Sized(28, UtilGame::GetNumberMsgComma(points)), 20});
}
std::string Period(const RankingPage& page) {
    const DateTime from = page.StartDt, to = page.EndDt;
    if (from.Year() < 2000) return {};
    const auto two = [](int32_t number) { return ToTextPadded(number, 2); };
    return ComMes(common_GvGTopRankingDate,
                  {from.Year(), two(from.Month()), two(from.Day()), to.Year(), two(to.Month()), two(to.Day())});
}
}  // namespace

bool RankingForm::HasSecondBox() const {
    const auto list = m_Now.tab->list;
    return m_Now.screen->month || list == List::KILL || list == List::LAP || list == List::FIRST ||
           list == List::FIRST_AMOUNT;
}

RankingForm::Standing RankingForm::Own() const {
    const auto list = m_Now.tab->list;
    if (m_Kind->type == Kind::TOWER && m_Rewards) {
        const auto& tower = *NetTowerCache::Instance();
        const int32_t type =
            list == List::HISCORE ? NetTowerCache::RANKING_TYPE::HISCORE : NetTowerCache::RANKING_TYPE::TOTAL;
        return {tower.GetRankByType(type), tower.GetRankingPointByType(type),
                list == List::HISCORE ? tower.GetHighScoreRankingUntilNextRankPoint()
                : list == List::POINT ? RankingRewards::MissingToNext(m_Rewards->values)
                                      : tower.m_untilNextRewardPoint};
    }
    const auto& page = list == List::GUILD_POINT ? m_Members : m_Rewards || !m_Page ? m_First : m_Page;
    if (!page) return {};
    Standing own{page->myPointRank, page->myEventPoint, page->NextRewardPoint};
    if (list == List::POINT || list == List::GUILD_POINT) own.next = RankingRewards::MissingToNext(m_Rewards->values);
    return own;
}

void RankingForm::ShowTexts() {
    auto &header = (*m_Res)[Part::TR], &notice = (*m_Res)[Part::CR];
    const auto list = m_Now.tab->list;
    const bool noClasses = list == List::GUILD_CLASS && m_Rewards->values.empty();
    const bool empty = list == List::PAGE && (!m_Page || m_Page->Ranking.empty());
    notice.SetText(0, empty ? ComMes(m_Kind->none) : noClasses ? ComMes(common_BeingCounted) : "");
    const auto& dated = m_Now.screen->month ? m_Month : m_OwnGuilds;
    header.SetText(1, m_Kind->IsGuilds() && dated && !noClasses ? Period(*dated) : "");
    header.SetText(6, noClasses                   ? ""
                      : list == List::GUILD_CLASS ? ComMes(common_WeekRewardHint)
                      : list == List::GUILD_MONTH ? ComMes(common_MonthRewardHint)
                                                  : "");

    const bool second = HasSecondBox() && m_Res->m_SecondBox;
    if (m_Res->m_Box) m_Res->m_Box->SetActive(!second);
    if (m_Res->m_SecondBox) m_Res->m_SecondBox->SetActive(second);
    if (second) return ShowSecondBox(*m_Res->m_SecondBox);
    if (!m_Res->m_Box) return;
    auto& box = *m_Res->m_Box;
    if (m_Kind->type == Kind::GVG) return ShowGuildTexts(box);
    const Standing own = Own();
    box.SetText(0, Rank(own.rank, 38, 22));
    box.SetText(1, Points(own.point));
    if (m_Kind->IsWar()) {
        const int32_t league = m_OwnGuilds ? m_OwnGuilds->LeagueZone : -1;
        return box.SetText(2, league == 0                  ? ComMes(common_NotJoined)
                              : league >= 1 && league <= 3 ? UiMes(ui_High + league - 1)
                                                           : "");
    }
    box.SetText(2, m_Kind->type == Kind::TOWER && own.next < 1 ? "-" : Points(own.next));

    const bool guild = list == List::GUILD_POINT || m_Now.tab->get == Get::GUILD_MEMBER;
    const std::string title = guild ? "17"
                              : m_Kind->type == Kind::TOWER && list != List::HISCORE && m_Now.tab->group == 0
                                  ? "13"
                                  : m_Kind->title;
    box.SetTextureSlice("img_txt_m_rank_box_l_00", "img_txt_m_rank_box_l_" + title);
    box.SetTextureSlice("img_txt_m_rank_box_s_00", guild ? "img_txt_m_rank_box_s_08" : "img_txt_m_rank_box_s_00");
    box.SetTextureSlice("img_txt_m_rank_box_l_06",
                        list == List::POINT || guild ? "img_txt_m_rank_box_l_01" : "img_txt_m_rank_box_l_06");
}

// The guild's class, its rank there, and whether it will rise or fall.
void RankingForm::ShowGuildTexts(GameUiObject& box) {
    constexpr int32_t LOWEST = 1, HIGHEST = 8;
    const RankingPage none, &own = m_OwnGuilds ? *m_OwnGuilds : none, &shown = m_Rewards || !m_Page ? own : *m_Page;
    const int64_t rank = own.myPointRank;
    box.SetTextureSlice(PLATE, "img_m_guild_plate_rank_" + ToTextPadded(std::max(own.gvgRank, LOWEST) - 1, 2));
    box.SetText(1, Rank(rank, 28, 20));
    box.SetText(2, ComMes(common_ClassRises)), box.SetText(3, ComMes(common_ClassFalls));

    enum { NONE, RISES, FALLS, STAYS } zone = NONE;
    const bool rising = own.upStartRank != 0 && own.upEndRank != 0, falling = own.downStartRank != 0;
    if (rank < 1)
        zone = NONE;
    else if (rising && rank <= own.upEndRank)
        zone = RISES;
    else if (falling && rank < own.downStartRank && (own.upEndRank != 0 || own.gvgRank == HIGHEST))
        zone = STAYS;
    else if (falling && own.downEndRank != 0 && rank >= own.downStartRank)
        zone = FALLS;
    box.SetImageDisp(BAND, zone != NONE);
    if (zone != NONE) box.SetTextureSlice(BAND, "img_txt_m_rank_border_obi_0" + ToText(static_cast<int32_t>(zone)));
    box.SetText(6, zone == NONE ? ""
                                : ComMes(zone == RISES   ? common_ClassRises
                                         : zone == STAYS ? common_ClassStays
                                                         : common_ClassFalls));

    const int32_t shownClass = m_Rewards || m_Now.tab->get == Get::OWN ? own.gvgRank : m_Now.tab->group;
    box.SetText(4, shown.upStartRank != 0 && shown.upEndRank != 0
                       ? ComMes(common_Places, {shown.upStartRank, shown.upEndRank})
                   : shownClass == LOWEST ? ComMes(common_TopGuildsRise, {3})
                                          : ComMes(common_HighestClass));
    box.SetText(5, shown.downStartRank != 0 ? ComMes(common_Places, {shown.downStartRank, shown.downEndRank})
                                            : ComMes(common_NoClassFalls));
}

void RankingForm::ShowSecondBox(GameUiObject& box) {
    if (m_Kind->type == Kind::GVG) {
        const int64_t told = m_Rewards && !m_Rewards->values.empty() ? m_Rewards->values[0].UserRankingNo : 0;
        return box.SetText(0, Rank(m_Rewards ? told : m_Page ? m_Page->myPointRank : 0, 20, 20));
    }
    const int64_t next = RankingRewards::MissingToNext(m_Rewards->values);
    if (m_Kind->type == Kind::RAID) {
        box.SetText(0, ComMes(common_BeatenSmall,
                              {Sized(26, m_First ? m_First->KillCount[RankingPage::eRarity::SSR] : 0), 22}));
        return box.SetText(1, ComMes(common_BeatenSmall, {Sized(26, next), 22}));
    }
    if (m_Kind->type == Kind::CIRCLING) {
        box.SetText(0, Sized(22, ComMes(common_Laps, {Sized(38, MenuStackRanking::Opened().reached)})));
        const std::string laps =
            next == 0 ? ComMes(common_EventScratchNoReward) : ComMes(common_Laps, {UtilGame::GetNumberMsgComma(next)});
        return box.SetText(1, Sized(22, Sized(28, laps)));
    }
    // The best plate that the player has won in the tower.
    const auto won = std::ranges::find_if(m_Rewards->values, [](auto& value) { return value.rewardFlg; });
    const bool any = won != m_Rewards->values.end();
    box.SetImageDisp(PLATE, any);
    if (any) box.SetTextureSlice(PLATE, "img_m_guild_plate_rank_" + ToTextPadded(won->rank, 2));
    box.SetImageDisp(BAND, false);
    box.SetTextureSlice("img_txt_m_rank_box_l_02", "img_txt_m_rank_box_l_14");
    box.SetText(1, Points(NetTowerCache::Instance()->GetRankingPointByType(NetTowerCache::RANKING_TYPE::HISCORE)));
    for (int32_t text = 2; text <= 6; ++text) box.SetText(text, "");
    for (auto* line : {"line1", "line2"}) box.SetImageDisp(line, false);
}
