#include "scenes/StackInWork.h"

#include "features/home/HomeBottomButton.h"
#include "features/home/HomeFade.h"
#include "features/home/HomeResource.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "framework/shell/GameManager.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

void MenuOneLayout::ResInsert() {
    m_UiObject = GameUiObject::Create(m_Path, GameUiObject::eCanvasType::UI, true);
    m_UiObject->SetActive(false);
    MenuHomeBase::ResInsert();
}

void MenuOneLayout::ContMain() {
    if (!m_Started || !m_UiObject) return;
    m_UiObject->SetActive(true);
    if (!m_UiObject->ChkInitLayout()) return;
    if (!std::exchange(m_Shown, true)) {
        InitLayout();
        m_MenuButton->AddButton(m_UiObject, {},
                                [this](UiButtonAnimeBase* button, auto&) { OnButton(button->UiBtnType()); }, {});
        GameManager::FadeIn();
    }
    // The next switch may have begun already; then its cover stays.
    if (m_Uncovered || SceneHome::GetNextScene() != SceneHome::SceneTab::NONE) return;
    HomeFade::FadeOut();
    m_Uncovered = GameUiLoadingMain::Instance()->SetLoadingFinish();
}

void MenuOneLayout::ContRelease() {
    if (m_UiObject) std::exchange(m_UiObject, nullptr)->SetRelease();
}

// --- The screen without a feature

bool MenuInWork::IsAbove() { return !MenuMan::m_MenuStackTbl.empty(); }

void MenuInWork::FormInsert() {
    MenuOneLayout::FormInsert();
    if (!IsAbove()) return;
    m_BackTask = BACK_TASK_ID;
    GameManager::AddAndroidBackTask(
        [self = Ref<MenuInWork>(this)] {
            if (self) self->Back();
            return true;
        },
        false, m_BackTask);
}

void MenuInWork::ContRelease() {
    if (m_BackTask >= 0) GameManager::PopAndroidBackTask(std::exchange(m_BackTask, -1));
    MenuOneLayout::ContRelease();
}

void MenuInWork::InitLayout() { m_UiObject->SetText(0, m_Title); }
void MenuInWork::OnButton(int32_t) { Back(); }
void MenuInWork::Back() {
    if (IsAbove())
        MenuMan::MenuStackPop();
    else
        SceneHome::PrevTransition();
}

void StackInWork::MenuInsert() {
    MenuCreate<HomeBottomButton>(MenuType::LAUNCHER);
    MenuCreate<HomeResource>(MenuType::HEADER);
    MenuCreate<MenuInWork>()->m_Title = m_Title;
}
