#pragma once
#include "features/legion/LegionScreen.h"
#include "framework/screen/MenuStackBase.h"
#include "ui/UiScrollList.h"

class CardILayout;
class CardWideItemLayout;

// Who has earned the most points for the festival, now and last time, page by page; and what each rank brings.
struct LegionRankingTypes {
    ENUM(eScreenType, RANKING, REWARD);
    ENUM(eTabType, None, TOP, MY, PREV_TOP, PREV_MY);  // as the server counts them
    // A page's place among all ranks.
    struct Page {
        int32_t number = 1, numberMax = 0, rows = 0;  // its first rank, the last there is, its length
        bool HasPrev() const { return number > 1; }
        bool HasNext() const { return numberMax >= number + Size(); }
        int32_t Prev() const { return std::max(number - Size(), 1); }
        int32_t Next() const { return std::min(number + Size(), numberMax); }
        int32_t Size() const;
    };
};

class LegionRankingMenuStack : public MenuStackBase, public LegionRankingTypes {
public:
    LegionRankingMenuStack(int32_t screenType, int32_t tabType) : m_ScreenType(screenType), m_TabType(tabType) {}
    void MenuInsert() override;

private:
    const int32_t m_ScreenType, m_TabType;
};

class LegionRankingRes : public LegionRes {
public:
    ENUM(eUiObj, BG, FR, CR, BC, TC, TR, TL);
    LegionRankingRes();
    void ContInit() override;
};

class LegionRankingMenu : public WholeScreen, public LegionRankingTypes {
public:
    using Reply = NetLegionGetFeverRanking::DecodeData;
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContRelease() override;
    int32_t m_ScreenType = eScreenType::RANKING, m_TabType = eTabType::TOP;

protected:
    void Shown() override;
    void Cont() override;

private:
    void OnButton(eUiBtnType type);
    void Ask(int32_t tab, int32_t number);
    void ChangeScreen(int32_t screen);
    void ShowOwn();
    void ShowTabs();
    void MoveTabs(bool in);  // out and in again between ranking and rewards
    void MakeList();  // anew: its rows differ from page to page
    void FillList();
    int32_t GetMyRankingIndex() const;
    bool IsMine() const { return m_TabType == eTabType::MY || m_TabType == eTabType::PREV_MY; }

    Ptr<LegionRankingRes> m_res;
    Reply m_RankingData;
    Page m_Page;
    Ref<UiScrollList> m_ScrollList;
    bool m_Filled = false, m_TabsOut = false;
};

// A player, or the way to the page before or behind.
class LegionRankingCell : public UiScrollList::CellBase, public LegionRankingTypes {
public:
    ENUM(CellType, RANKING, PREV_ARROW, NEXT_ARROW);
    static CellType TypeOf(const Page& page, int32_t cell);
    static int32_t RankSize(int32_t rank);  // of the letters

    void Create(const ScrollValue& page) override;
    bool IsReady() override;
    void Release() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent onClick) override;

private:
    void ShowPlayer(const FeverRankingList& player);
    Ptr<CardILayout> m_CardLayout;
    Ptr<CardWideItemLayout> m_PlateLayout;
    CellType m_cellType = CellType::RANKING;
    int64_t m_UserId = 0;
};

class LegionRankingRewardCell : public UiScrollList::CellBase {
public:
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    static std::string RankText(const struct LegionParamDonateRankBorder& tier);
};
