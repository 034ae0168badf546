#pragma once
#include "scenes/StackInWork.h"

// The home screen until it has its town: the places to which it leads.
class MenuHomeTabs : public MenuOneLayout {
public:
    MenuHomeTabs() : MenuOneLayout("Layout/home/root_home_tabs_layout_root") {}
    void ContMain() override;

protected:
    void InitLayout() override;
    void OnButton(int32_t type) override;

private:
    void GuideNewPlayer();
};
