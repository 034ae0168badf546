/*
 * Brings a menu from loading to running and ends it. BaseJob leaves loading to ContLoad; after
 * StartMenu has set MENU_INIT, its next run calls MenuInit and then FormInsert. Forms are listed
 * both here and in FormMan, so adding and removing must go through both lists.
 */
#include "framework/screen/MenuBase.h"

#include <algorithm>

#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"

MenuBase::MenuBase() : m_MenuButton(MenuMan::CreateMenuButton()) { JobAdd(&MenuBase::BaseJob); }
MenuBase::~MenuBase() { MenuMan::DestroyMenuButton(m_MenuButton); }

void MenuBase::BaseJob() {
    switch (m_BaseMode) {
        case BASEMODE::MENU_INIT:
            m_BaseMode = BASEMODE::MENU_IDLE;  // also when this fails: what is there can be left
            MenuInit();
            FormInsert();
            break;
        default:
            return ContLoad(m_BaseMode, BASEMODE::START_WAIT);
    }
}

void MenuBase::FormAdd(Ptr<FormBase> form) {
    m_FormList.push_back(form);
    FormMan::FormAdd(form);
}
void MenuBase::FormRemove(Ptr<FormBase> form) {
    std::erase(m_FormList, form);
    FormMan::FormRemove(form);
}

void MenuBase::SetActive(bool active) {
    if (m_MenuButton) m_MenuButton->SetTempEnableTouch(active);
    // A form may add or remove forms in its SetActive, hence the copy.
    for (auto& form : std::vector(m_FormList)) form->SetActive(active);
}

bool MenuBase::Stands() {
    // A menu without forms stands as soon as it is in MENU_IDLE.
    return m_BaseMode == BASEMODE::MENU_IDLE &&
           std::ranges::all_of(m_FormList, [](auto& form) { return form->Stands(); });
}

void MenuBase::MenuDestroy() {
    MenuMan::DestroyMenuButton(m_MenuButton);
    for (auto& form : std::exchange(m_FormList, {})) FormMan::FormRemove(form);
    UnitDestroy();
    Destroy();
    // Relies on the order of BASEMODE: COM_WAIT becomes START_WAIT, so IsReady turns true, while
    // MENU_IDLE stays.
    if (m_BaseMode < BASEMODE::START_WAIT) m_BaseMode = BASEMODE::START_WAIT;  // its stack does not wait for it
}
