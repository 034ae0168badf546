#include "features/deck/DeckEditEquipForm.h"

#include "assets/LayoutCache.h"
#include "engine/canvas/CanvasImage.h"

void DeckEditEquipForm::Destroy() {
    FormBase::Destroy();
    m_Mode = MODE::IDLE;
}
void DeckEditEquipForm::SetActive(bool active) { m_UiObj->SetRaycastTargetTemp(active); }
void DeckEditEquipForm::ExecJob() {
    if (m_Mode == MODE::INIT) {
        m_UiObj->SetLayerDisp("sub_m_unit_equ_sub_03_anim_m_unit_lock_ef", false);
        m_UiObj->SetActive(true);
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT && m_UiObj->ChkInitLayout()) {
        m_UiObj->SetTextureSlice("btn_m_unit_abi_box", "btn_m_unit_abi_box");
        m_Mode = MODE::IDLE;
    }
}

void DeckEditEquipForm::TextureChange(int32_t equipNo) {
    constexpr const char *ITEM = "res_item_0000", *EMPTY = "img_m_unit_abi_notset";
    LayoutCache::GetIconItem(std::max(equipNo, 0), m_UiObj->GetRawImageEx(ITEM));
    if (equipNo >= 1)
        LayoutCache::GetIconItem(0, m_UiObj->GetRawImageEx(EMPTY));
    else
        m_UiObj->SetTextureSlice(EMPTY, "img_m_unit_abi_not_equ");
}
void DeckEditEquipForm::SizeAdjust() {
    SceneObject* root = m_UiObj->Root();
    const auto* image = root->GetBelow<RawImageEx>();
    const auto* above = root->Parent() ? root->Parent()->GetRect() : nullptr;
    if (!image || !above) return;
    const Vec2 own = image->Owner()->GetRect()->Size(), whole = above->Size();
    if (own.x > 0 && own.y > 0) root->SetLocalScale({whole.x / own.x, whole.y / own.y, 1});
}
