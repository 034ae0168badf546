#include "features/options/ConfigStaffPanel.h"

#include "engine/canvas/CanvasImage.h"

Ptr<ConfigStaffPanelForm> ConfigStaffPanelForm::Setup(GameUiObject* obj) {
    m_UiObj = obj;
    m_PanelLine = obj->GetRawImageEx("img_mw_option_panel_b");
    if (auto* guide = obj->GetRawImageEx("col")) {
        const Vec3 scale = guide->Owner()->LocalScale();
        m_PanelSize = guide->Owner()->GetRect()->Size() * Vec2{scale.x, scale.y};
    }
    return this;
}
void ConfigStaffPanelForm::Destroy() {
    FormBase::Destroy();
    m_Mode = MODE::IDLE;
}
void ConfigStaffPanelForm::InitLayout() {
    TextSetting();
    m_UiObj->SetActive(false);
}

void ConfigStaffPanelForm::UpdateInfo(const sStaffRollData& data) {
    m_StaffRollData = data;
    TextSetting();
    if (m_PanelLine) m_PanelLine->SetEnabled(data.textType == eStaffRollTextType::TITLE_00);
}

void ConfigStaffPanelForm::TextSetting() {
    const auto& [type, text00, text01] = m_StaffRollData;
    if (type < eStaffRollTextType::TITLE_00 || type > eStaffRollTextType::SPACE) return;
    const bool post = type == eStaffRollTextType::JOB || type == eStaffRollTextType::NAME;
    m_UiObj->SetText(eText::Title00, type == eStaffRollTextType::TITLE_00 ? text00 : "");
    m_UiObj->SetText(eText::Title01, type == eStaffRollTextType::TITLE_01 ? text00 : "");
    m_UiObj->SetText(eText::Post, post ? text00 : "");
    m_UiObj->SetText(eText::Name, type == eStaffRollTextType::NAME ? text01 : "");
}

void ConfigStaffPanelCell::Create(const ScrollValue& option) {
    const auto* argument = option.Get<ConfigStaffArgument>();
    m_PanelObject = argument ? argument->StaffPanelForm() : nullptr;
    m_UiObject = m_PanelObject ? m_PanelObject->UiObject() : nullptr;
}
void ConfigStaffPanelCell::Release() {
    m_PanelObject = nullptr;
    m_UiObject = nullptr;
}
Vec2 ConfigStaffPanelCell::GetSize() { return m_PanelObject ? m_PanelObject->PanelSize() : Vec2(); }
void ConfigStaffPanelCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* data = item.Get<MenuConfig2Types::sStaffRollData*>();
    if (!m_PanelObject || !data || !*data) return;
    m_PanelObject->UpdateInfo(**data);
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
