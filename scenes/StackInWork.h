#pragma once
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/home/MenuHomeBase.h"

class GameUiObject;
class UiButtonAnimeBase;

// A screen of the home scene that consists of one layout: when it is there, the cover that hid the switch goes away.
class MenuOneLayout : public MenuHomeBase {
public:
    void ResInsert() override;
    void FormInsert() override { m_Started = true; }
    void ContMain() override;
    void ContRelease() override;

protected:
    explicit MenuOneLayout(const char* path) : m_Path(path) {}
    virtual void InitLayout() {}
    virtual void OnButton(int32_t /*eUiBtnType*/) {}
    Ptr<GameUiObject> m_UiObject;

private:
    const char* m_Path;
    bool m_Started = false, m_Shown = false, m_Uncovered = false;
};

// Stands in for the screen of a feature that does not exist yet: says so, and leads back.
class MenuInWork : public MenuOneLayout {
public:
    MenuInWork() : MenuOneLayout("Layout/home/root_home_work_layout_root") {}
    void FormInsert() override;
    void ContRelease() override;
    std::string m_Title;
    std::function<void()> m_Left;

protected:
    void InitLayout() override;
    void OnButton(int32_t type) override;

private:
    static bool IsAbove();  // pushed over another screen, not a tab of its own
    void Back();
    BackKey m_BackKey;
};

// The feature's own stack derives from it until it is built.
class StackInWork : public MenuStackBase {
public:
    explicit StackInWork(std::string title) : m_Title(std::move(title)) {}
    void MenuInsert() override;
    const std::string m_Title;

protected:
    std::function<void()> m_Left;  // after the player has gone back
};
