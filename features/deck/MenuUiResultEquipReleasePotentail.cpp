#include "features/deck/MenuUiResultEquipReleasePotentail.h"

struct MenuFormUiResultEquipReleasePotentail : StatusWindowForm {};
struct MenuResUiResultEquipReleasePotentail : ResBase {};

MenuUiResultEquipReleasePotentail::MenuUiResultEquipReleasePotentail() {
    if (Ptr<MenuUiResultEquipReleasePotentail> older = m_Instance.Get()) older->MenuDestroy();
    m_Instance = this;
}
MenuUiResultEquipReleasePotentail::~MenuUiResultEquipReleasePotentail() = default;
void MenuUiResultEquipReleasePotentail::Open(int64_t, eCanvasType, int32_t, int32_t) {
    NotBuilt("MenuUiResultEquipReleasePotentail::Open");
}
void MenuUiResultEquipReleasePotentail::Release() { ContRelease(); }
void MenuUiResultEquipReleasePotentail::ContRelease() {
    if (m_Instance == this) m_Instance = nullptr;
    StatusWindowMenu::ContRelease();
}
StatusWindowForm* MenuUiResultEquipReleasePotentail::Form() const { return m_FormUiUiResultEquipReleasePotentailWindows; }
ResBase* MenuUiResultEquipReleasePotentail::Res() const { return m_ResUiResultEquipReleasePotentailWindow; }
void MenuUiResultEquipReleasePotentail::CreateRes() {}
void MenuUiResultEquipReleasePotentail::CreateForm() {}
void MenuUiResultEquipReleasePotentail::OpenForm() {}
