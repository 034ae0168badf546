#include "features/status/MenuBaseUiStatusEquip.h"

struct MenuFormUiStatusEquip : StatusWindowForm {};
struct MenuResUiStatusEquip : ResBase {};

MenuBaseUiStatusEquip::MenuBaseUiStatusEquip() {
    if (Ptr<MenuBaseUiStatusEquip> older = m_Instance.Get()) older->MenuDestroy();
    m_Instance = this;
}
MenuBaseUiStatusEquip::~MenuBaseUiStatusEquip() = default;
void MenuBaseUiStatusEquip::Open(int64_t, bool, eCanvasType, bool, bool, bool, bool, bool, int32_t, int32_t) { NotBuilt("MenuBaseUiStatusEquip::Open"); }
void MenuBaseUiStatusEquip::Release() { ContRelease(); }
void MenuBaseUiStatusEquip::ContRelease() {
    if (m_Instance == this) m_Instance = nullptr;
    StatusWindowMenu::ContRelease();
}
StatusWindowForm* MenuBaseUiStatusEquip::Form() const { return m_FormUiStatusEquipWindow; }
ResBase* MenuBaseUiStatusEquip::Res() const { return m_ResUiStatusEquipWindow; }
void MenuBaseUiStatusEquip::CreateRes() {}
void MenuBaseUiStatusEquip::CreateForm() {}
void MenuBaseUiStatusEquip::OpenForm() {}
