#include "scenes/MenuBootStack.h"

#include "framework/shell/GameManager.h"
#include "ui/GameUiObject.h"

void MenuBootStack::MenuInsert() {
    NotBuilt("the home screen");
    MenuCreate<MenuHomeTabs>();
}

void MenuHomeTabs::FormInsert() {
    m_UiObject = GameUiObject::Create("Layout/home/root_home_tabs_layout_root", GameUiObject::eCanvasType::UI);
    m_UiObject->SetActive(true);
    GameManager::FadeIn();
}
void MenuHomeTabs::Destroy() {
    if (m_UiObject) std::exchange(m_UiObject, nullptr)->SetRelease();
    MenuBase::Destroy();
}
