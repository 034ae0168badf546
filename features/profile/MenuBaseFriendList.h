#pragma once
#include "features/profile/MenuFriendListCell.h"
#include "features/profile/sFollowListData.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/util/OfPlayer.h"
#include "ui/home/HeaderAndBar.h"

class MenuFormFriendList;
class MenuFormFriendSortMenu;
class MenuResFriendList;
class MenuResFriendSortMenu;

// The screen with whom the player follows, who follows him, whom he blocks, and the search.
class MenuStackFirendList : public MenuStackBase {
public:
    void ComInsert() override;
    void MenuInsert() override;
    static inline OfPlayer<int64_t> m_PlayerGuildId = -1;

private:
    std::shared_ptr<sFollowListData> m_FollowListData = std::make_shared<sFollowListData>();
};

// Sends what the player wants to do on that screen, and keeps its lists in step with it.
class MenuBaseFriendList : public MenuHomeBase {
public:
    ENUM(eStepMain, CONT_WAIT, FOLLOW_RELEASE_CHECK, FOLLOWER_RELEASE_CHECK, ACCESS, FOLLOW_ACCESS_END, FRIEND_STATUS);
    using Button = MenuFriendListCell::eFriendListCellBtn;

    MenuBaseFriendList();
    ~MenuBaseFriendList() override;
    void ResInsert() override;
    void FormInsert() override;
    bool MayLeave() override;
    void ContMain() override;

    std::shared_ptr<sFollowListData> m_FollowListData;
    MenuFormFriendList* Form() const { return m_FormFriendList; }
    eStepMain StepMain() const { return m_StepMain; }
    // The guild of the player whose profile is open, over this screen.
    void SetRenderFlg(bool shown);
    void MenuPrev();

private:
    void SetStep(eStepMain step);
    void Rest() { SetStep(eStepMain::CONT_WAIT); }
    void Act(Button button, const MenuFriendListCell::Entry& user);
    void AskFor(Button button, int32_t question);
    void Send(Button button);
    void End(Button button, bool success);
    void EndAfterNotice();
    void Tell(int32_t message);
    void OpenFriendProfile();
    void Search(const std::string& id, const std::string& name);
    void Push(Ptr<MenuStackBase> request);
    void Pop();
    void ContPages();
    void ContProfile();
    template <class Command>
    void LoadPages(int32_t page, int32_t last, std::function<void()> done);
    template <class Command>
    void Reload(std::function<void()> done);

    Ptr<MenuResFriendList> m_ResFriendList;
    Ptr<MenuFormFriendList> m_FormFriendList;
    Ptr<MenuResFriendSortMenu> m_ResSortMenu;
    Ptr<MenuFormFriendSortMenu> m_FormSortMenu;
    Ref<MenuStackBase> m_Request;
    MenuFriendListCell::Entry m_Select;  // whom the last button belongs to
    eStepMain m_StepMain = eStepMain::CONT_WAIT;
    HeaderAndBarOff m_BarsOff;
    bool m_FollowerUpdateFlg = false, m_BlockUpdateFlg = false, m_ProfileSeen = false, m_Reloading = false,
         m_GuildNext = false;
};
