#pragma once
#include "features/guild/GuildScreen.h"
#include "ui/UiScrollListBase.h"

class GuildUserListRes;
class UiScrollList;

// Two pages with players, or with guilds that want the player, and what can be done with each of them there.
class GuildUserList : public GuildScreen {
public:
    static constexpr bool WITH_HEADER = true;
    ENUM(eMenuState, SCOUT, SCOUT_APPLYING, GUILD_APPROVAL, SCOUT_APPROVAL);
    ENUM(eCanApprovalType, OK, MEMBER_MAX, APPLICATION_MEMBER_MAX, SCOUT_MAX);
    ENUM(eUserPanelBtn, PANEL = 10, REFUSE = 12, WITHDRAW, SCOUT, APPROVE);
    // A player; with an application or an offer what belongs to that; with either's guild also the guild.
    using Row = GuildAcceptList;
    using Rows = ReplyList<Row>;
    static constexpr int32_t CELL_CACHE_COUNT = 12, SIDE_LINE_UP = 2;

    ~GuildUserList() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;

    void ShowRow(GameUiObject& panel, const Row& row);
    void PushRow(int32_t button, const Row& row);

protected:
    explicit GuildUserList(eMenuState menuState) : m_MenuState(menuState) {}
    bool IsScoutList() const { return m_MenuState <= eMenuState::SCOUT_APPLYING; }
    void SetMenuState(eMenuState state);
    void ScrollUpdate();    // what it lists has changed
    bool m_IsOther = true;  // so that the player begins at its top again
    void Back() override;
    GameUiObject& Part(int32_t which) const;  // GuildUserListRes::eUi
    static void Remove(Rows& rows, int64_t applyId);

    virtual bool IsLoaded() const = 0;  // the server has told what it lists
    virtual const Rows& Listed() const = 0;
    virtual std::string NoPanelText() const = 0;
    virtual std::string PanelNumText() const { return {}; }
    virtual eCanApprovalType CanApproval(const Row& row) const = 0;
    virtual void Act(eUserPanelBtn button, const Row& row) = 0;
    virtual void Search(eUiBtnType /*button*/) {}  // the buttons on the left
    virtual void ShowFrame() {}

    eMenuState m_MenuState;

private:
    enum eStep { LOAD, SHOWN, LEAVING, LEFT };
    void PushFrame(eUiBtnType type);
    void ShowTabs();
    void StartAnim(bool in);
    Ptr<GuildUserListRes> m_Res;
    Ref<UiScrollList> m_UiScrollList;
    eStep m_Step = LOAD;
    size_t m_AnimeIndex = 0;
};

class GuildUserListCell : public UiScrollCell {
public:
    void Create(const ScrollValue& option) override;  // a Ref to the list
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void Rest();  // where it comes from
    void StartAnim(bool in);

private:
    Ref<GuildUserList> m_List;
    GuildUserList::Row m_Row;
};
