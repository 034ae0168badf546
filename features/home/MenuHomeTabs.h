#pragma once
#include "scenes/StackInWork.h"

// The home screen until it has its town: the places to which it leads.
class MenuHomeTabs : public MenuOneLayout {
public:
    MenuHomeTabs() : MenuOneLayout("Layout/home/root_home_tabs_layout_root") {}
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;

protected:
    void InitLayout() override;
    void OnButton(int32_t type) override;

private:
    static constexpr int32_t BACK_TASK_ID = 4101;
    void GuideNewPlayer();
    void AskForTitle();
    bool m_ChkBack_to_Title = false;
};
