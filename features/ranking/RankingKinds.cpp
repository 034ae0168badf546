#include "features/ranking/RankingKinds.h"

#include <algorithm>

#include "data/messages/GameMessage.h"

using Kind = RankingKind::eRankingType;
using Mode = HomeResource::eModeType;
using Btn = eUiBtnType_;
using List = RankingTab::eList;
using Get = RankingQuery::eGetType;

std::string RankingTab::Label() const {
    static constexpr const char* CLASSES[] = {"Gランク", "Fランク", "Eランク", "Dランク",
                                              "Cランク", "Bランク", "Aランク", "Sランク"};
    if (text < 0) return CLASSES[-text - 1];
    return text > 1000 ? ComMes(text) : UiMes(text);
}

namespace {
using Tabs = std::vector<RankingTab>;

Tabs Pages(int32_t group = 0) {
    return {{Btn::Btn00, 307, List::PAGE, Get::TOP, group},
            {Btn::Btn01, 308, List::PAGE, Get::OWN, group},
            {Btn::Btn02, 369, List::PAGE, Get::BORDER, group}};
}
Tabs With(Tabs tabs, RankingTab more) {
    tabs.push_back(more);
    return tabs;
}
Tabs Classes() {
    constexpr int32_t BUTTONS[] = {Btn::Btn23, Btn::Btn24, Btn::Btn20, Btn::Btn21, Btn::Btn22};
    Tabs tabs{{Btn::Btn23, 308, List::PAGE, Get::OWN}};
    for (int32_t i = 1; i <= 8; ++i)  // from S down to G, five on the first sheet with the own one
        tabs.push_back({BUTTONS[i % 5], i - 9, List::PAGE, Get::TOP, 9 - i, i / 5});
    return tabs;
}
// The leagues from the button on.
Tabs Leagues(List list, size_t first) {
    constexpr int32_t BUTTONS[] = {Btn::Btn23, Btn::Btn24, Btn::Btn20, Btn::Btn21};
    Tabs tabs;
    for (int32_t league = 1; league <= 3; ++league)
        tabs.push_back({BUTTONS[first++], 357 + league, list, Get::TOP, league});
    return tabs;
}
Tabs LeaguesAndOwn() {
    Tabs tabs = Leagues(List::PAGE, 1);
    tabs.insert(tabs.begin(), {Btn::Btn23, 308, List::PAGE, Get::OWN});
    return tabs;
}

constexpr RankingTab RANK{Btn::Btn00, 305, List::RANK}, POINT{Btn::Btn01, 312, List::POINT};
constexpr int32_t TOTAL = 0, HISCORE = 1;  // NetTowerCache::RANKING_TYPE
constexpr const char *RAID_BOX = "sub_m_rank_box_raid", *GVG_BOX = "sub_m_rank_box_gvg",
                     *KILL_BOX = "sub_m_rank_box_incentive";

std::vector<RankingScreen> Players(Tabs pages, Tabs rewards) {
    return {{Btn::Btn10, 305, std::move(pages)}, {Btn::Btn11, 306, std::move(rewards)}};
}
}  // namespace

const RankingKind& RankingKind::Of(eRankingType type) {
    static const std::vector<RankingKind> KINDS{
        {Kind::GVG,
         Mode::GVG_TOP,
         GVG_BOX,
         "sub_m_rank_box_monthly",
         "00",
         1486,
         {{Btn::Btn12, 313, Classes()},
          {Btn::Btn13, 315, {{.list = List::GUILD_CLASS}}},
          {Btn::Btn14,
           314,
           {{Btn::Btn23, 308, List::PAGE, Get::OWN}, {Btn::Btn24, 317, List::PAGE, Get::TOP, 8}},
           true},
          {Btn::Btn15, 316, {{.list = List::GUILD_MONTH}}, true}}},
        {Kind::RAID, Mode::RAID, RAID_BOX, KILL_BOX, "00", 1883,
         Players(Pages(), {RANK, POINT, {Btn::Btn02, 1438, List::KILL}})},
        {Kind::ASSAULT, Mode::ASSAULT, RAID_BOX, nullptr, "09", 1892, Players(Pages(), {RANK, POINT})},
        {Kind::SCRATCH, Mode::SCRATCH, RAID_BOX, nullptr, "15", 1892, Players(Pages(), {RANK, POINT})},
        {Kind::CIRCLING, Mode::CIRCLING, RAID_BOX, "sub_m_rank_box_rote", "10", 1892,
         Players(Pages(), {RANK, POINT, {Btn::Btn02, 348, List::LAP}})},
        {Kind::LEVEL_UP, Mode::LEVELUP, RAID_BOX, nullptr, "11", 1892, Players(Pages(), {RANK, POINT})},
        {Kind::TOWER,
         Mode::TOWER,
         RAID_BOX,
         GVG_BOX,
         "14",
         1892,
         {{Btn::Btn12, 553, Pages(HISCORE)},
          {Btn::Btn13, 554, {{.list = List::FIRST_AMOUNT}}},
          {Btn::Btn14, 555, Pages(TOTAL)},
          {Btn::Btn15, 306, {RANK, POINT, {Btn::Btn02, 557, List::HISCORE}, {Btn::Btn03, 556, List::FIRST}}}}},
        {Kind::SCOUT_ARENA, Mode::SCOUT_ARENA, RAID_BOX, nullptr, "16", 1892,
         Players(With(Pages(), {Btn::Btn03, 566, List::PAGE, Get::GUILD_MEMBER}),
                 {RANK, {Btn::Btn01, 568, List::POINT}, {Btn::Btn02, 569, List::GUILD_POINT}})},
        {Kind::GVG_WAR, Mode::GVG_TOP, "sub_m_rank_box_gvg_war", nullptr, "00", 1486,
         Players(LeaguesAndOwn(), Leagues(List::LEAGUE, 0))},
        // When it has ended, there are only the leagues.
        {Kind::GVG_WAR_END, Mode::GVG_TOP, nullptr, nullptr, "00", 1486, {{Btn::Btn10, 305, Leagues(List::PAGE, 0)}}}};
    const auto found = std::ranges::find(KINDS, type, &RankingKind::type);
    return found == KINDS.end() ? KINDS.front() : *found;
}

const RankingKind& RankingKind::OfGuildClasses() {
    static const RankingKind KIND{
        Kind::GVG, Mode::GVG_TOP, GVG_BOX, nullptr, "00", 1486, Players(Classes(), {{.list = List::GUILD_CLASS}})};
    return KIND;
}
