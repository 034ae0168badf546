#include "features/status/MenuUiStatusUnit.h"

#include "framework/screen/MenuMan.h"
#include "scenes/StackInWork.h"

MenuUiStatusUnit::MenuUiStatusUnit() { m_instanceList.push_back(this); }
MenuUiStatusUnit::~MenuUiStatusUnit() = default;
MenuUiStatusUnit* MenuUiStatusUnit::Instance() { return m_instanceList.empty() ? nullptr : m_instanceList.back().Get(); }
void MenuUiStatusUnit::Request(Action task) {
    if (!Instance())
        MenuMan::MenuStackPush(New<MenuUnitStack>(std::move(task)));
    else if (!Instance()->IsOpen())
        task();
}
void MenuUiStatusUnit::Open(int64_t, eCanvasType, HomeLayoutRootRes*) { NotBuilt("MenuUiStatusUnit::Open"); }
void MenuUiStatusUnit::Open(int32_t, int32_t, eCanvasType, int32_t, int32_t, bool, bool) { NotBuilt("MenuUiStatusUnit::Open"); }
void MenuUiStatusUnit::Open(int32_t, const UserCharaList&, eCanvasType) { NotBuilt("MenuUiStatusUnit::Open"); }
void MenuUiStatusUnit::Close() { NotBuilt("MenuUiStatusUnit::Close"); }
bool MenuUiStatusUnit::IsOpen() const { return false; }
bool MenuUiStatusUnit::IsOpenComplete() const { return false; }
bool MenuUiStatusUnit::IsOpenReady() const { return false; }
bool MenuUiStatusUnit::IsClose() const { return false; }
void MenuUiStatusUnit::SetTitleText(const std::string&) { NotBuilt("MenuUiStatusUnit::SetTitleText"); }
void MenuUiStatusUnit::SetYesNoButtonCallBack(Action, Action) { NotBuilt("MenuUiStatusUnit::SetYesNoButtonCallBack"); }
void MenuUiStatusUnit::SetSellButton() { NotBuilt("MenuUiStatusUnit::SetSellButton"); }
void MenuUiStatusUnit::SetEnablePreviewFlg(bool) { NotBuilt("MenuUiStatusUnit::SetEnablePreviewFlg"); }
void MenuUiStatusUnit::UpDateEquipIcon() { NotBuilt("MenuUiStatusUnit::UpDateEquipIcon"); }
void MenuUiStatusUnit::ResetCallback() { NotBuilt("MenuUiStatusUnit::ResetCallback"); }
void MenuUiStatusUnit::SetActiveSpine(bool) { NotBuilt("MenuUiStatusUnit::SetActiveSpine"); }
void MenuUiStatusUnit::ComSwitchOugi() { NotBuilt("MenuUiStatusUnit::ComSwitchOugi"); }
void MenuUiStatusUnit::ShowErrorDialog(int32_t) { NotBuilt("MenuUiStatusUnit::ShowErrorDialog"); }
void MenuUiStatusUnit::ResInsert() { MenuHomeBase::ResInsert(); }
void MenuUiStatusUnit::ContMain() {}
void MenuUiStatusUnit::ContRelease() {
    std::erase_if(m_instanceList, [this](auto& window) { return !window || window == this; });
}

void MenuUnitStack::MenuInsert() { MenuCreate<MenuInWork>()->m_Title = "ステータス"; }
void MenuUnitStack::SetActive(bool active) { MenuStackBase::SetActive(active); }
