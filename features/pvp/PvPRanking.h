#pragma once
#include "features/ranking/RankingRewardCell.h"
#include "features/ranking/RankingRows.h"
#include "framework/screen/MenuStackBase.h"
#include "net/commands/Pvp.h"
#include "ui/UiScrollList.h"
#include "ui/home/MenuHomeBase.h"
#include "ui/home/PartsRes.h"

class CardWideItemLayout;

// The arena's best, of this season page by page and of those before; and what places and classes bring.
struct PvPRankingTypes {
    ENUM(eScreenType, RANKING, REWARD);
    ENUM(eTabType, None, TOP, MY, HISTORY);  // the first two as the server counts them

    struct Row {
        PvpRankingList player;
        std::array<int32_t, 4> deck{};  // of a past season
    };
    struct Page {
        Page() = default;
        explicit Page(const NetPvpGetPvpRankingList::DecodeData& reply);
        Page(const NetPvpGetPvpHistoryList::DecodeData& reply, int32_t newest);
        DateTime startDt, endDt;
        int32_t myPointRank = 0, historySeasonId = 0;  // 0: this season
        std::vector<Row> players;                      // the best first
        std::vector<RankingRow> rows;                  // they, and the ways to other pages or seasons
    };
};

class PvPRankingMenuStack : public MenuStackBase, public PvPRankingTypes {
public:
    PvPRankingMenuStack(int32_t screenType, int32_t tabType) : m_ScreenType(screenType), m_TabType(tabType) {}
    void MenuInsert() override;
    // For developers: the list shows only characters that are always there.
    bool DebugCom() const { return m_debugCom; }
    void ToggleDebugCom() { m_debugCom = !m_debugCom; }

private:
    const int32_t m_ScreenType, m_TabType;
    bool m_debugCom = false;
};

class PvPRankingRes : public PartsRes {
public:
    ENUM(eUiObj, BG, FR, CR, BC, TC, TR, TL, SUB);
    PvPRankingRes();
};

class PvPRankingMenu : public MenuHomeBase, public PvPRankingTypes {
public:
    ~PvPRankingMenu() override;
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;
    int32_t m_ScreenType = eScreenType::RANKING, m_TabType = eTabType::TOP;

private:
    void Pressed(eUiBtnType type);
    void PageChange(int32_t value);
    void RefreshList(int32_t tab, int32_t number);
    void ChangeScreen(int32_t screen);
    void SetTexts();
    void ShowTabs();
    void MoveTabs(bool in);
    void MakeList();
    void FillList();
    int32_t GetMyRankingIndex() const;

    Ptr<PvPRankingRes> m_res;
    std::shared_ptr<const Page> m_Page = std::make_shared<Page>();
    std::shared_ptr<RankingRewardCell::Rewards> m_Rewards;
    Ref<UiScrollList> m_ScrollList;
    int32_t m_MaxHistorySeason = 0;
    int32_t m_OwnRank = 0;  // in this season, whichever page is shown
    DateTime m_SeasonEnd;
    bool m_Filled = false, m_Shown = false, m_TabsOut = false;
};

// What places and the lower classes bring.
std::vector<RankingRewardCell::RankRewardValue> PvPRankingRewards(int32_t ownRank);

class PvPRankingCell : public RankingListCell, public PvPRankingTypes {
public:
    struct List {
        std::shared_ptr<const Page> page;
        std::function<void(int32_t value)> pageChange;
        size_t count = 0;  // cells made so far
    };
    ~PvPRankingCell() override;
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void StartInAnim() override { Play("s_00", "e_00"); }
    void StartOutAnim() override { Play("s_02", "e_02"); }
    static int32_t RankSize(int32_t rank);  // of the letters
    static int32_t LeaderId(int32_t mCharaId, bool past);

private:
    void Play(const char* from, const char* to);
    void ShowPlayer(const Row& row);
    void Pressed();
    std::shared_ptr<List> m_List;
    RankingRow m_Row;
    Ptr<CardILayout> m_CardLayout;
    Ptr<CardWideItemLayout> m_PlateLayout;
};
