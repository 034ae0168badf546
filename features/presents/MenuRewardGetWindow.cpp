#include "features/presents/MenuRewardGetWindow.h"

#include "framework/screen/MenuMan.h"
#include "ui/GameUiDialogMain.h"

void MenuRewardGetWindow::FormInsert() {
    NotBuilt("the window of rewards with their levels; a plain list stands in for it");
    auto list = std::make_shared<std::vector<GameUiDialogMain::sRewardList>>();
    for (auto& reward : m_RewardList) list->push_back({reward.kind, reward.value, reward.count});
    GameUiDialogMain::Instance()->SetDispDialogRewardList(list, m_Title);
    JobAdd(&MenuRewardGetWindow::JobExec);
}
void MenuRewardGetWindow::JobExec() {
    if (m_Finished || GameUiDialogMain::Instance()->GetDialogBtnTypeWithClose() == eUiBtnType::None) return;
    Ptr<MenuBase> held = this;
    m_Finished = true;
    if (MenuClose)
        MenuClose();
    else
        Release();
}
void MenuRewardGetWindow::Release() {
    m_Finished = true;
    if (auto stack = MenuMan::FindStackType<MenuRewardGetWindowStack>()) MenuMan::MenuStackPop(stack);
}

MenuRewardGetWindowStack::MenuRewardGetWindowStack(Rewards list, std::function<void(MenuRewardGetWindow*)> menuSet,
                                                   bool, std::string title, bool, std::string)
    : m_List(std::move(list)), m_MenuSet(std::move(menuSet)), m_Title(std::move(title)) {}
void MenuRewardGetWindowStack::MenuInsert() {
    auto menu = MenuCreate<MenuRewardGetWindow>();
    menu->m_RewardList = m_List;
    menu->m_Title = m_Title;
    if (m_MenuSet) m_MenuSet(menu);
}
