#include "features/quest/QuestPanels.h"

#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/scene/SceneObject.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

void QuestPanelForm::SetActive(bool active) {
    if (!m_UiObj) return;
    m_UiObj->SetRaycastTargetTemp(active);
}
void QuestPanelForm::JobExec() {
    if (!m_UiObj) return;
    if (m_Mode == MODE::INIT) {
        m_UiObj->SetActive(true);
        Bound();
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT && m_UiObj->ChkInitLayout()) {
        PanelInitLayout();
        m_Mode = MODE::IDLE;
    }
}

// --- Members of a corps

template <class F>
static void ForButtons(GameUiObject* panel, F act) {
    if (!panel) return;
    for (auto& button : panel->ButtonList())
        if (button) act(*button);
}
void QuestUnitForm::SetCallBackBtnOnClickLayout(const UiButtonHandler& callback, int32_t id) {
    ForButtons(m_UiObj, [&](auto& button) { button.SetCallbackOnClick(callback, id); });
}
void QuestUnitForm::SetCallBackBtnAnimEndLayout(const UiButtonHandler& callback, int32_t id) {
    m_BtnEnabled = true;
    ForButtons(m_UiObj, [&](auto& button) { button.SetCallbackAnimEnd(callback, id); });
}
void QuestUnitForm::SetCallBackBtnUpdateLayout(const UiButtonHandler& callback, int32_t id) {
    m_BtnEnabled = true;
    ForButtons(m_UiObj, [&](auto& button) { button.SetCallbackUpdate(callback, id); });
}
void QuestUnitForm::SetBtnEnable(bool enable) {
    ForButtons(m_UiObj, [&](auto& button) { button.SetEnableTouch(enable); });
}
void QuestUnitForm::Bound() {
    m_UiObj->SetInOutLayer("sub_m_quest_unit_layout_root");
    m_UiObj->SetInOutAnimInReq();
}
void QuestUnitForm::PanelInitLayout() { m_UiObj->SetButtonEnableTouch(eUiBtnType::Btn00, m_BtnEnabled); }

void QuestLimitPanelForm::PanelInitLayout() { m_UiObj->SetText(0, m_LimitCount); }

// --- Places for equipment

void QuestEquipForm::Bound() { m_UiObj->SetLayerDisp("sub_m_unit_equ_sub_03_anim_m_unit_lock_ef", false); }
void QuestEquipForm::PanelInitLayout() {
    m_UiObj->SetTextureSlice("btn_m_unit_abi_box", "btn_m_unit_abi_box");
    m_UiObj->SetTextureSlice("btn_m_unit_abi_dummy_00", "btn_m_unit_abi_dummy_" + ToTextPadded(m_EquipKind, 2));
}
void QuestEquipForm::SizeAdjust() {
    auto* root = m_UiObj ? m_UiObj->Root() : nullptr;
    const auto images = root ? root->GetAllBelow<RawImageEx>() : std::vector<RawImageEx*>();
    auto* place = root && root->Parent() ? root->Parent()->Get<CanvasRect>() : nullptr;
    auto* picture = images.empty() ? nullptr : images[0]->Owner()->Get<CanvasRect>();
    if (!place || !picture || picture->Size().x <= 0 || picture->Size().y <= 0) return;
    root->SetLocalScale({place->Size().x / picture->Size().x, place->Size().y / picture->Size().y, 1});
}
