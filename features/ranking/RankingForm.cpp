#include "features/ranking/RankingForm.h"

#include <algorithm>

#include "assets/SoundTypes.h"
#include "data/GameDefine.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "features/guild/GuildOver.h"
#include "features/ranking/MenuStackRanking.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "net/AskServer.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/HeaderAndBar.h"

using Btn = eUiBtnType_;
using Part = RankingRes::ePart;
using List = RankingTab::eList;
using Get = RankingQuery::eGetType;
using Kind = RankingKind::eRankingType;

void RankingForm::Setup(const RankingKind& kind, RankingPagePtr first, RankingPagePtr members) {
    m_Kind = &kind, m_First = m_Page = std::move(first), m_Members = std::move(members);
    if (kind.IsGuilds()) m_OwnGuilds = m_First;
}

// --- Life

void RankingForm::ContInitStart() {
    auto &tabs = (*m_Res)[Part::TR], &screens = (*m_Res)[Part::TL];
    for (auto* part : {&tabs, &screens}) part->AfterClick(Late(this, &RankingForm::Pressed));
    for (int32_t button = Btn::Btn00; button <= Btn::Btn24; ++button)
        if (auto* tab = tabs.GetButton(static_cast<eUiBtnType>(button))) tab->SetOnClickSeReq(eSeSys::TAB_SELECT);
    const Place first = FirstPlace();
    // The league's own page is of no use once the league has ended.
    if (m_Kind->type == Kind::GVG_WAR_END && (!m_First || m_First->LeagueZone != first.tab->group))
        Show(first, RankingPagePtr()), Select(first);
    else if (first.tab->list == List::PAGE)
        Show(first, m_First);
    else
        Select(first);
    m_Res->Move("s_00", "e_00");
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
    m_InitForm = true;
}

void RankingForm::Leave() {
    m_Res->Move("s_02", "e_02");
    for (auto& row : Rows()) row->StartOutAnim();
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
}
void RankingForm::SetActive(bool active) {
    if (!m_Res || !m_Res->IsThere()) return;
    m_Res->SetTouch(active);
    for (auto& row : Rows()) row->SetTouchActive(active);
}
std::vector<Ptr<RankingListCell>> RankingForm::Rows() const {
    std::vector<Ptr<RankingListCell>> rows;
    if (m_Res && m_Res->ScrollList())
        for (auto& cell : m_Res->ScrollList()->Cells()) rows.push_back(As<RankingListCell>(cell));
    return rows;
}

// --- Where the buttons lead

RankingForm::Place RankingForm::FirstPlace() const {
    using Window = MenuStackRankingTypes::eRankingInitWindow;
    const auto window = MenuStackRanking::Opened().initWindow;
    const int32_t wanted = m_Kind->type == Kind::CIRCLING && window == Window::CIRCLING_REWARD ? List::LAP
                           : m_Kind->type != Kind::SCOUT_ARENA                                 ? List::PAGE
                           : window == Window::SCOUT_ARENA_ARRIVAL_REWARD                      ? List::POINT
                           : window == Window::SCOUT_ARENA_GUILD_ARRIVAL_REWARD                ? List::GUILD_POINT
                                                                                               : List::PAGE;
    for (auto& screen : m_Kind->screens)
        for (auto& tab : screen.tabs)
            if (tab.list == wanted) return {&screen, &tab};
    return {&m_Kind->screens[0], &m_Kind->screens[0].tabs[0]};
}

void RankingForm::Pressed(eUiBtnType type) {
    for (auto& screen : m_Kind->screens) {
        if (screen.button != type) continue;
        // The rewards open with those of the player's own league.
        for (auto& tab : screen.tabs)
            if (tab.list == List::LEAGUE && m_OwnGuilds && tab.group == m_OwnGuilds->LeagueZone)
                return Select({&screen, &tab});
        return Select({&screen, &screen.tabs[0]});
    }
    const int32_t sheet = type == Btn::Btn05 ? 1 : type == Btn::Btn06 ? 0 : m_Now.tab->sheet;
    for (auto& tab : m_Now.screen->tabs)
        if (tab.sheet == sheet && (tab.button == type || type == Btn::Btn05 || type == Btn::Btn06))
            return Select({m_Now.screen, &tab});
}

void RankingForm::Select(Place place) {
    const RankingTab& tab = *place.tab;
    const auto got = [this, place](const auto& reply, auto... own) {
        Show(place, m_Asked[place.tab] = RankingRewards::Make(reply, own...));
    };
    if (auto known = m_Asked.find(&tab); known != m_Asked.end()) return Show(place, known->second);
    switch (tab.list) {
        case List::PAGE:
            // What the screen was opened with is there; the tower has two rankings.
            if (tab.get == Get::TOP && !m_Kind->IsGuilds() &&
                (m_Kind->type != Kind::TOWER || place.screen == m_Now.screen))
                return Show(place, m_First);
            return RankingQuery{.kind = m_Kind->IsWar() ? Kind::GVG_WAR : static_cast<Kind>(m_Kind->type),
                                .type = tab.get,
                                .group = tab.group,
                                .month = place.screen->month}
                .Ask(Late(this, [this, place](const RankingPagePtr& page) {
                    if (m_Kind->type == Kind::TOWER && place.tab->get == Get::TOP) m_First = page;
                    Show(place, page);
                }));
        case List::GUILD_CLASS:
            return AskServer<NetDisputeGvgRankRewardList>(
                {}, this, [this, got](auto& reply) { got(reply, m_OwnGuilds ? m_OwnGuilds->gvgRank : 0); });
        case List::GUILD_MONTH:
            if (!m_Month)  // it says from when to when that is
                return RankingQuery{.type = Get::OWN, .month = true}.Ask(
                    Late(this, [this, place](const RankingPagePtr& page) { m_Month = page, Select(place); }));
            return AskServer<NetDisputeGvgMonthRewardList>({}, this, [got](auto& reply) { got(reply); });
        case List::LEAGUE:
            return AskServer<NetDisputeGvgUnityRewardList>({static_cast<int16_t>(tab.group)}, this,
                                                           [this, got](auto& reply) { got(reply, m_OwnGuilds.get()); });
        default:
            return Show(
                place, RankingRewards::Make(static_cast<Kind>(m_Kind->type), tab.list, m_First.get(), m_Members.get()));
    }
}

void RankingForm::Show(Place place, RankingPagePtr page) {
    m_Page = std::move(page), m_Rewards = nullptr;
    if (m_Page && place.screen->month) m_Month = m_Page;
    if (m_Page && place.tab->get == Get::OWN && !place.screen->month) m_OwnGuilds = m_Page;
    if (m_Page && place.tab->get == Get::GUILD_MEMBER) m_Members = m_Page;
    Arrange(place);
}
void RankingForm::Show(Place place, Values rewards) {
    m_Rewards = std::make_shared<RankingRewardCell::Rewards>();
    m_Rewards->values = std::move(rewards);
    Arrange(place);
}
void RankingForm::Arrange(Place place) {
    if (m_Now.screen != place.screen) (*m_Res)[Part::TR].SetInOutAnimReq("s_00", "e_00");
    m_Now = place;
    ShowButtons();
    MakeRows();
    ShowTexts();
}

void RankingForm::ShowButtons() {
    auto &header = (*m_Res)[Part::TR], &side = (*m_Res)[Part::TL];
    const bool four = m_Kind->screens.size() > 2;
    for (int32_t button = Btn::Btn10; button <= Btn::Btn15; ++button)
        side.SetButtonVisible(static_cast<eUiBtnType>(button), false);
    for (auto& screen : m_Kind->screens) {
        const auto type = static_cast<eUiBtnType>(screen.button);
        const bool lit = &screen == m_Now.screen;
        const std::string slice = std::string(lit ? "btn_m_rank_on" : "btn_m_rank_off") + (four ? "_s" : "");
        for (const char* face : {"btn", "btn_ef"})
            side.SetTextureSlice("layer", slice, face, "con_btn_" + ToText(10 + screen.button - Btn::Btn10));
        side.SetButtonVisible(type, true);
        side.SetBtnText(type, UiMes(screen.text));
        side.SetButtonEnableTouch(type, !lit);
    }
    for (int32_t button : {Btn::Btn00, Btn::Btn01, Btn::Btn02, Btn::Btn03, Btn::Btn05, Btn::Btn06, Btn::Btn20,
                           Btn::Btn21, Btn::Btn22, Btn::Btn23, Btn::Btn24})
        header.SetButtonVisible(static_cast<eUiBtnType>(button), false);
    for (auto& tab : m_Now.screen->tabs) {
        if (tab.sheet != m_Now.tab->sheet) {
            header.SetButtonVisible(tab.sheet > m_Now.tab->sheet ? Btn::Btn05 : Btn::Btn06, true);
            continue;
        }
        if (tab.button == Btn::None) continue;
        const auto type = static_cast<eUiBtnType>(tab.button);
        const bool lit = &tab == m_Now.tab, small = tab.button >= Btn::Btn20;
        header.SetTextureSlice("layer",
                               std::string(small ? "btn_m_store_tab_" : "btn_m_rank_tab_") + (lit ? "on" : "off"),
                               "btn", "con_btn_" + ToTextPadded(tab.button - Btn::Btn00, 2));
        header.SetButtonVisible(type, true);
        header.SetBtnText(type, tab.Label());
        header.SetButtonEnableTouch(type, !lit);
    }
}

// --- The list

void RankingForm::MakeRows() {
    auto& list = *m_Res->ScrollList();
    m_ListUpDataReq = true, m_AnimeIndex = 0;
    std::vector<RankingRow> rows;
    if (m_Page && !m_Rewards) {
        RankingBars bars;
        if (m_Kind->type == Kind::GVG && !m_Now.screen->month) {
            std::vector<int32_t> ranks;
            for (auto& row : m_Page->Ranking) ranks.push_back(row.Rank);
            bars = RankingBars::Find(ranks, m_Page->upEndRank, m_Page->downStartRank);
        }
        const bool paged = m_Now.tab->get != Get::BORDER && m_Now.tab->get != Get::GUILD_MEMBER;
        const int32_t size = m_Kind->IsGuilds() ? GameDefine::GvgRankingDisp() : GameDefine::RaidRankingDisp();
        rows = RankingRows(m_Page->Ranking.size(), m_Page->TopNo, m_Page->MaxNo, paged ? size : 0, bars);
    }
    // From one page to the next the rows are mostly alike; then they only show something else.
    const bool keep = !m_Rewards && m_List && !rows.empty() &&
                      std::ranges::equal(rows, m_List->rows, {}, &RankingRow::type, &RankingRow::type);
    if (!keep) {
        list.ScrollSupport()->RemoveAllView(false);
        list.ContReleaseMain();
        m_List = nullptr;
    }
    if (m_Rewards) return RankingRewardCell::MakeCells(list, m_Rewards);
    if (!m_List) m_List = std::make_shared<RankingCell::List>();
    m_List->page = m_Page, m_List->rows = std::move(rows), m_List->guilds = m_Kind->IsGuilds();
    m_List->own = !m_Kind->IsGuilds() ? GameUser::m_UserId : m_Page ? m_Page->myGuildId : 0;
    m_List->m_GvGEvenFlgt = m_Kind->IsWar(), m_List->m_WinLoseFlg = !m_Now.screen->month;
    m_List->m_canDetail = !m_Kind->IsWar() || (m_Page && !m_Page->isEndEvent());
    m_List->m_SelectActionFun = Late(this, &RankingForm::TurnPage);
    m_List->m_ButtonFunc = Late(this, &RankingForm::OpenGuild);
    if (!keep) list.Initialize<RankingCell>(static_cast<int32_t>(m_List->rows.size()), 1, 0, 0, 0, 0, m_List);
    for (auto& row : Rows())
        if (keep) row->Hold();
}

void RankingForm::FillRows() {
    auto& list = *m_Res->ScrollList();
    if (m_Rewards) return RankingRewardCell::SetItems(list, m_Rewards);
    list.SetItemList(
        static_cast<int32_t>(m_List->rows.size()), [](int32_t i) -> ScrollValue { return i; }, true);
}

void RankingForm::ContWaitMain() {
    if (!m_ListUpDataReq) return;
    auto& list = *m_Res->ScrollList();
    const auto rows = Rows();
    if (!list.ContLoadMain()) return;
    if (m_AnimeIndex == 0) FillRows();
    const bool steps = m_Rewards && m_Now.tab->list >= List::POINT && m_Now.tab->list <= List::LAP;
    if (m_AnimeIndex < rows.size()) {
        const bool atOnce = steps ? std::ranges::any_of(m_Rewards->values, &RankingRewards::Value::IsOwn)
                                  : !m_Rewards && m_Kind->type == Kind::SCRATCH && m_Now.tab->get == Get::OWN &&
                                        (m_Page->TopNo > 1 || m_Page->Find(m_List->own) > 1);
        do rows[m_AnimeIndex++]->StartInAnim();
        while (atOnce && m_AnimeIndex < rows.size());
        return;
    }
    m_ListUpDataReq = false;
    if (rows.empty()) return;
    if (m_Rewards) {
        // What is reached step by step begins with the last one.
        if (steps) list.ScrollTo(RankingRewards::LastReached(m_Rewards->values), 0.1f);
        return;
    }
    // The player finds his own entry, and the way back lies above the others.
    const int32_t own = m_Now.tab->get == Get::OWN ? m_Page->Find(m_List->own) : -1;
    const auto row = std::ranges::find(m_List->rows, RankingRow{RankingRow::eType::ENTRY, own == 1 ? 0 : own});
    if (own >= 0 && row != m_List->rows.begin())
        list.ScrollTo(static_cast<int32_t>(row - m_List->rows.begin()), 0.2f);
    else if (m_List->rows[0].type == RankingRow::eType::PREV_ARROW)
        list.ScrollTo(1, 0);
}

void RankingForm::TurnPage(int32_t number) {
    RankingQuery{.kind = m_Kind->IsWar() ? Kind::GVG_WAR : static_cast<Kind>(m_Kind->type),
                 .type = Get::NUMBER,
                 .number = number,
                 .group = m_Now.tab->group,
                 .month = m_Now.screen->month}
        .Ask(Late(this, [this, place = m_Now](const RankingPagePtr& page) { Show(place, page); }));
}

// --- Another guild

void RankingForm::OpenGuild(int64_t guildId) {
    SetActive(false);
    OpenGuildOver(this, guildId);
}
void RankingForm::MenuPrev() {
    SetRenderFlg(true);
    SetActive(true);
}
void RankingForm::SetRenderFlg(bool shown) {
    if (!m_Res || !m_Res->IsThere()) return;
    for (size_t part = 0; part <= Part::TL; ++part) (*m_Res)[part].SetActive(shown);
}
