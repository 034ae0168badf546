#include "features/status/MenuUiStatusItem.h"

struct MenuFormUiStatusItem : StatusWindowForm {};
struct MenuResUiStatusItem : ResBase {};

MenuUiStatusItem::MenuUiStatusItem() { m_Instances.push_back(this); }
MenuUiStatusItem::~MenuUiStatusItem() = default;
MenuUiStatusItem* MenuUiStatusItem::Instance() { return m_Instances.empty() ? nullptr : m_Instances.back().Get(); }
void MenuUiStatusItem::ContRelease() {
    std::erase_if(m_Instances, [this](auto& one) { return !one || one == this; });
    StatusWindowMenu::ContRelease();
}
void MenuUiStatusItem::Open(int32_t, bool, eCanvasType, bool) { NotBuilt("MenuUiStatusItem::Open"); }
void MenuUiStatusItem::SetInitUpdateAct(std::function<void()> act) { m_UpdateAct = std::move(act); }
void MenuUiStatusItem::ComInsert() {}
StatusWindowForm* MenuUiStatusItem::Form() const { return m_FormUiStatusItemWindow; }
ResBase* MenuUiStatusItem::Res() const { return m_ResUiStatusItemWindow; }
void MenuUiStatusItem::CreateRes() {}
void MenuUiStatusItem::CreateForm() {}
void MenuUiStatusItem::OpenForm() {}
