#pragma once
#include <array>

#include "features/cards/SortWindow.h"
#include "features/profile/MenuFriendListCell.h"
#include "ui/home/HeaderAndBar.h"

class sFollowListData;
class UiScrollList;

class MenuResFriendList : public HomeResBase {
public:
    // List, what an empty one says, search, pages, order, lower band.
    ENUM(eUi, FR, FR2, TC, TR, TL, BC, NUM);
    void ContLoad() override;
    void Destroy() override;
    void SetShown(bool shown);
    std::array<Ptr<GameUiObject>, eUi::NUM> m_RootLayout;
    Ptr<GameUiObject> m_BgObject;
};

class MenuResFriendSortMenu : public SortWindowRes {
protected:
    std::string GetPath() override { return "Layout/mw_sort/root_mw_sort_fr_layout_root"; }
};

// How the list that is shown is ordered; every list remembers its own order.
class MenuFormFriendSortMenu : public SortWindowForm {
public:
    ENUM(eSortTab, SORT_LOGIN, SORT_LV, SORT_RANK, SORT_NUM);  // the last login, the leader's level, the player's
    ENUM(eSortOrder, SORT_HIGH, SORT_LOW);  // the latest login or the lowest level first, and the reverse
    int32_t m_List = 0;                     // the follow list, the followers, the blocked
    void ContInitStart() override;

protected:
    std::string Name() const override { return "fr"; }
    const std::vector<SortGroup>& Groups() const override;
    SortChoice Remembered() const override;
    void Remember(const SortChoice& choice) override;
    void Opened() override;
    void BackKey() override { Cancel(); }
};

// The friend screen: four pages with lists of players, their order, and the search. What the player wants to do goes to
// the menu.
class MenuFormFriendList : public HomeFormBase {
public:
    ENUM(eMainButton, FOLLOW_LIST = 10, FOLLOWER_LIST, BLOCK_LIST, SEARCH_LIST, SORT = 20, ORDER = 24);
    ENUM(eSearchButton, ID_INPUT = 10, SEARCH, COPY, NAME_INPUT, SEARCH_02);
    static constexpr int32_t CHACHE_CELL_MAX = 12, SEARCH_ID_MAX_LENGHT = 8, SEARCH_NAME_MAX_LENGHT = 10;

    void SetRootLayout(ResBase* res) override { m_ResFriendList = As<MenuResFriendList>(res); }
    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;

    eMainButton NowTab() const { return m_NowTab; }
    bool IsShown() const { return m_Step == eStep::SHOWN; }
    void Leave();  // what it shows moves out
    void UpdataList(bool resetScroll);
    void UpDataSearchList();
    void SearchListInit();
    bool IsScrolledToEnd() const;
    UiScrollList* List() const { return m_UiScrollList; }
    void AllButtonTouchSet(bool enable);
    void CallbackMain(int32_t button);
    void CallbackPanelBtnAnimEnd(int32_t button, const MenuFriendListCell::Entry& user);

    // Given by the menu.
    sFollowListData* m_Lists = nullptr;
    Ref<MenuFormFriendSortMenu> m_SortMenu;
    std::function<void(MenuFriendListCell::eFriendListCellBtn button, const MenuFriendListCell::Entry& user)> m_Act;
    std::function<void(const std::string& id, const std::string& name)> m_Search;

private:
    ENUM(eStep, LOAD, SHOW, SHOWN);
    using Ui = MenuResFriendList::eUi;
    GameUiObject& Layout(Ui which) const { return *m_ResFriendList->m_RootLayout[which]; }
    int32_t ListIndex() const { return m_NowTab - eMainButton::FOLLOW_LIST; }
    void CallbackSearch(int32_t button);
    void SetTab(eMainButton tab);
    void SetUpSearch();
    void Enter(bool isName);
    void ShowOrder();
    void ShowCount();
    void ShowSearch(bool shown);
    void SetInOutAnim(bool isIn);
    std::vector<MenuFriendListCell::Entry> Users() const;

    Ref<MenuResFriendList> m_ResFriendList;
    Ref<UiScrollList> m_UiScrollList;
    eMainButton m_NowTab = eMainButton::FOLLOW_LIST;
    eStep m_Step = eStep::LOAD;
    std::string m_InputId, m_InputName;
    size_t m_AnimIndex = 0;
    HeaderBack m_HeaderBack;       // from whom the search has found to the search
    bool m_SearchUserFlg = false;  // the search shows whom it has found
    bool m_Leaving = false;
};
