#pragma once
#include "features/ranking/RankingPage.h"
#include "ui/home/HomeResource.h"

// What the ranking screen shows of each kind, as tables: its looks, and the lists that its buttons lead to.

// A list: a page of the ranking, or what can be won.
struct RankingTab {
    ENUM(eList, PAGE, RANK, POINT, GUILD_POINT, KILL, LAP, HISCORE, FIRST, FIRST_AMOUNT, GUILD_CLASS, GUILD_MONTH,
         LEAGUE);
    std::string Label() const;

    int32_t button = eUiBtnType::None, text = 0;  // none: its screen has no other. Below 0: a class's name
    eList list = eList::PAGE;
    RankingQuery::eGetType get = RankingQuery::eGetType::TOP;
    int32_t group = 0;  // as in a query; of a reward its league
    int32_t sheet = 0;  // of the tabs: an arrow leads from one to the other
};
struct RankingScreen {
    int32_t button, text;
    std::vector<RankingTab> tabs;
    bool month = false;
};
struct RankingKind {
    using eRankingType = MenuStackRankingTypes::eRankingType;
    static const RankingKind& Of(eRankingType type);
    static const RankingKind& OfGuildClasses();  // those of a week, without the months
    bool IsGuilds() const { return type == eRankingType::GVG || IsWar(); }
    bool IsWar() const { return type == eRankingType::GVG_WAR || type == eRankingType::GVG_WAR_END; }

    int32_t type;
    HomeResource::eModeType header;
    const char *box, *secondBox;  // the player's own figures; the second takes the first one's place on some tabs
    const char* title;            // the picture over them
    int32_t none;                 // what an empty page says
    std::vector<RankingScreen> screens;
};
