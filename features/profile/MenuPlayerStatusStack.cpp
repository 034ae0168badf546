#include "features/profile/MenuPlayerStatusStack.h"

#include "data/player/GameUser.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "features/profile/MenuUiStatusFriendBase.h"
#include "features/profile/MenuUiStatusPlayer.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "features/status/StatusWindows.h"
#include "framework/screen/MenuCreateMissing.h"
#include "framework/screen/MenuMan.h"
#include "ui/home/HomeUtil.h"

void StatusWindowStack::MenuInsert() {
    MenuCreateMissing<MenuUiStatusItem>(*this);
    JobAdd([this] {
        if (!HomeUtil::IsErrorPage()) ChkReadyMenu();  // there the windows have gone
    });
}
void StatusWindowStack::SetActive(bool active) {
    m_IsActive = active;
    MenuStackBase::SetActive(active);
}
void StatusWindowStack::RunTask() {
    if (auto task = std::exchange(m_Task, {})) task();
}

void MenuPlayerStatusStack::MenuInsert() {
    MenuCreateMissing<MenuUiStatusPlayerBase>(*this);
    StatusWindowStack::MenuInsert();
    m_Menu = MenuCreate<MenuUiStatusPlayer>();
}
void MenuPlayerStatusStack::ChkReadyMenu() {
    if (!m_IsActive) m_IsOpen = false;
    if (!m_IsActive || !m_Menu->Is_Ready()) return;
    RunTask();
    m_WasOpen = m_WasOpen || m_Menu->IsOpen();
    auto* frame = MenuUiStatusPlayerBase::Instance();
    const bool closed = frame && !frame->IsOpen();
    // Another player's window, which lay over it, has closed it.
    if (!m_IsOpen) m_IsOpen = m_Menu->IsOpen() || (m_WasOpen && closed);
    // It can also be closed while it shows one of its other pages.
    if (m_IsOpen && (m_Menu->IsClose() || (closed && frame->IsPageClosed()))) MenuMan::MenuStackPop(this);
}

void MenuFriendStatusStack::MenuInsert() {
    StatusWindowStack::MenuInsert();
    m_MenuBase = MenuCreate<MenuUiStatusFriendBase>();
    m_Menu = MenuCreate<MenuUiStatusFriend>();
}
void MenuFriendStatusStack::ChkReadyMenu() {
    if (!m_IsActive || !m_MenuBase->Is_Ready() || !m_Menu->Is_Ready()) return;
    RunTask();
    if (!m_IsOpen) m_IsOpen = !m_Menu->IsClose();
    if (m_IsOpen && m_Menu->IsCloseComp()) MenuMan::MenuStackPop(this);
}

void CreatePlayerWindows(MenuStackBase& stack) {
    MenuCreateMissing<MenuUiStatusFriendBase>(stack);
    MenuCreateMissing<MenuUiStatusFriend>(stack);
    MenuCreateMissing<MenuUiStatusPlayerBase>(stack);
    MenuCreateMissing<MenuUiStatusPlayer>(stack);
    MenuCreateMissing<MenuUiStatusItem>(stack);
}

bool OpenProfileOf(int64_t userId) {
    auto* own = MenuUiStatusPlayerBase::Instance();
    auto* other = MenuUiStatusFriendBase::Instance();
    if (userId == GameUser::m_UserId ? !own || !MenuUiStatusPlayer::Instance()
                                     : !other || !MenuUiStatusFriend::Instance())
        return false;
    if (userId == GameUser::m_UserId) return own->Initialize(), true;
    other->Initialize(userId, GameUser::IsUserFollow(userId), false, -1, false);
    MenuUiStatusFriend::Instance()->SetArrowVisible(false);
    return true;
}
bool IsProfileOpen() {
    auto* own = MenuUiStatusPlayerBase::Instance();
    auto* other = MenuUiStatusFriend::Instance();
    return (other && !other->IsClose()) || (own && own->IsOpen());
}
