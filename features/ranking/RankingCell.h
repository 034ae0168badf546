#pragma once
#include "features/ranking/RankingPage.h"
#include "features/ranking/RankingRewardCell.h"
#include "features/ranking/RankingRows.h"

class CardILayout;
class CardWideItemLayout;
class RankingTitleLayout;

// A row of a ranking: a player or guild, a bar where guilds rise or fall, or the way to another page.
class RankingCell : public RankingListCell {
public:
    // What the list shows, which all its cells read. An item is the number of its row.
    struct List {
        RankingPagePtr page;
        std::vector<RankingRow> rows;
        int64_t own = 0;  // whose entry stands out
        bool guilds = false;
        bool m_GvGEvenFlgt = false;                    // how far a guild has come in the tournament
        bool m_canDetail = true, m_WinLoseFlg = true;  // a guild can be looked at; its wins and losses are told
        std::function<void(int32_t number)> m_SelectActionFun;
        std::function<void(int64_t guildId)> m_ButtonFunc;
        size_t count = 0;  // cells so far
    };

    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetTouchActive(bool active) override;
    void Hold() override { Play("s_00", "s_00"); }
    void StartInAnim() override { Play("s_00", "e_00"); }
    void StartOutAnim() override { Play("s_02", "e_02"); }
    static std::string RankText(int32_t rank);

private:
    void Play(const char* from, const char* to);
    void ShowEntry(const RankingPage::Row& row);
    void ShowGuild(const RankingPage::Row& row);
    void ShowPlayer(const RankingPage::Row& row);
    void Pressed();
    void OpenProfile();

    std::shared_ptr<List> m_List;
    RankingRow m_Row;
    Ptr<CardILayout> m_CardLayout;
    Ptr<CardWideItemLayout> m_PlateLayout;
    Ptr<RankingTitleLayout> rankTitleLayout;
};
