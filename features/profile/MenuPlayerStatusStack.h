#pragma once
#include "framework/screen/MenuStackBase.h"

class MenuUiStatusFriend;
class MenuUiStatusFriendBase;
class MenuUiStatusPlayer;

// A profile over a screen whose own stack has no menus for it: runs the task, which opens the window, and goes when the
// window has closed.
class StatusWindowStack : public MenuStackBase {
public:
    explicit StatusWindowStack(std::function<void()> task) : m_Task(std::move(task)) {}
    void MenuInsert() override;
    void SetActive(bool active) override;

protected:
    virtual void ChkReadyMenu() = 0;
    void RunTask();
    std::function<void()> m_Task;
    bool m_IsOpen = false, m_IsActive = true;
};

class MenuPlayerStatusStack : public StatusWindowStack {
public:
    using StatusWindowStack::StatusWindowStack;
    void MenuInsert() override;

private:
    void ChkReadyMenu() override;
    Ptr<MenuUiStatusPlayer> m_Menu;
    bool m_WasOpen = false;
};

class MenuFriendStatusStack : public StatusWindowStack {
public:
    using StatusWindowStack::StatusWindowStack;
    void MenuInsert() override;
    void ForceActive() { m_IsOpen = m_IsActive = true; }

private:
    void ChkReadyMenu() override;
    Ptr<MenuUiStatusFriendBase> m_MenuBase;
    Ptr<MenuUiStatusFriend> m_Menu;
};

// In MenuInsert: the windows about players and items, for a screen that opens them; those that are there already stay.
void CreatePlayerWindows(MenuStackBase& stack);
// Over such a screen, which has one player after another: a profile without arrows. False: it has no window for it.
bool OpenProfileOf(int64_t userId);
bool IsProfileOpen();
