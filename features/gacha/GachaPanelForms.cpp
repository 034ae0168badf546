#include "features/gacha/GachaPanelForms.h"

#include "assets/UiDLTexture.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/UtilGame.h"
#include "ui/UiScrollListBase.h"

void GachaPanelForm::ContMain() {
    if (m_IsReady || !m_UiObj || !m_UiObj->ChkInitLayout()) return;
    m_IsReady = true;
    m_UiObj->SetActive(true);
    PanelInitLayout();
}

void GachaBallForm::PanelInitLayout() {
    constexpr int32_t CREST = 1, BODY = 2, RIGHT = 21;
    const std::string number = ToText(m_GachaBallNum), grade = ToTextPadded(m_Rare, 2), part = "img_m_gacha_1_tama_1_";
    m_UiObj->SetInOutLayer(m_GachaBallNum == CREST  ? "sw_anim_m_gacha_1_tama_1_00_crest"
                           : m_GachaBallNum == BODY ? "sw_anim_m_gacha_1_tama_2_00_3"
                                                    : part + number + "_00_layout_root");
    if (m_AnimState != eAnimState::NONE) m_UiObj->SetInOutAnimReq("s_00", "e_00", m_AnimState == eAnimState::LOOP);
    if (m_GachaBallNum == BODY) {
        for (const char* parent : {"8_s", "8_e"}) m_UiObj->SetTextureSlice(part + "8_00", part + "8_" + grade, parent);
        for (const char* piece : {"7_", "5_", "4_", "3_"})
            m_UiObj->SetTextureSlice(part + piece + "00", part + piece + grade);
        m_UiObj->SetLayerAnime("sw_anim_m_gacha_1_tama_2_00_8_e", "s_00", "e_00", false);
    } else if (m_GachaBallNum == CREST) {
        for (const char* side : {"_2", "_1"})
            m_UiObj->SetTextureSlice(part + "0_00" + side, part + "0_" + grade + side, std::string("base") + side);
    } else if (m_GachaBallNum == RIGHT) {
        m_UiObj->SetTextureSlice("img_m_gacha_1_tama_2_1r_00", "img_m_gacha_1_tama_2_1r_" + grade);
    } else {
        m_UiObj->SetTextureSlice(part + number + "_00", part + number + "_" + grade);
    }
}

std::string GachaCardSubPerformanceForm::LayerOf(int32_t effect) {
    return "sub_m_gacha_1_card_ef_" + ToTextPadded(effect, 2) + "_base";
}
void GachaCardSubPerformanceForm::StartAnim() {
    if (m_CardEfType >= 0 && m_CardEfType < EFFECTS)
        m_UiObj->SetLayerAnime(LayerOf(m_CardEfType), "s_00", "e_00", false);
}
void GachaCardSubPerformanceForm::ParentRemove() {
    if (auto* root = m_UiObj->Root(); root->Parent()) root->SetParent(nullptr, ePlace::KEEP_WORLD);
}

// --- The results

void GachaResultLayoutForm::InfoUpdate() {
    if (!m_BgTexture) m_BgTexture = New<UiDLTexture>();
    m_BgTexture->LoadAsyncBG(BG_ASET_PATH, [ui = Ref<GameUiObject>(m_UiObj)](UiDLTexture* texture) {
        auto* image = ui ? ui->GetTexture("bg") : nullptr;
        if (!image) return;
        texture->GetTextureData(image);
        image->SetUvRect(UiDLTexture::UV_RECT_DEFAULT);
    });
}
void GachaResultLayoutForm::PanelInitLayout() {
    m_UiObj->SetCanvasType(GameUiObject::eCanvasType::UI);
    InfoUpdate();
}
void GachaResultLayoutForm::Destroy() {
    UtilGame::SafeRelease(m_BgTexture);
    FormBase::Destroy();
}

void GachaGetCardConfirmationForm::InfoUpdate() {
    GachaResultLayoutForm::InfoUpdate();
    m_UiObj->SetText(0, m_Name);
    m_UiObj->SetButtonVisible(eUiBtnType::Btn00, m_SkipRenderFlg);
}
void GachaCardListLayoutForm::PanelInitLayout() {
    m_UiObj->AfterClick(Late(this, [this](eUiBtnType type) {
        if (type == eUiBtnType::Btn01 && PushOkButtonFunc) PushOkButtonFunc();
    }));
    GachaResultLayoutForm::PanelInitLayout();
    m_UiObj->SetCanvasType(GameUiObject::eCanvasType::TOP);
}

void GachaCardSelectConfirmForm::PanelInitLayout() {
    using B = eUiBtnType_;
    m_UiObj->SetCanvasType(GameUiObject::eCanvasType::TOP);
    m_UiObj->SetText(0, ComMes(m_OkBtnEnable ? common_ContentConfirm : common_List));
    for (auto type : {B::Btn00, B::Btn01, B::Btn02, B::Btn03, B::Btn04, B::Btn05, B::Btn06})
        m_UiObj->SetButtonVisible(type, false);
    for (auto type : {B::Btn07, B::Btn08}) m_UiObj->SetButtonVisible(type, m_OkBtnEnable);
    m_UiObj->AfterClick(Late(this, &GachaCardSelectConfirmForm::PushBtn));
    m_UiObj->SetInOutLayer("root_mw_status_unit_set_mw_status_unit");
    m_UiObj->SetInOutAnimInReq();
}
void GachaCardSelectConfirmForm::PushBtn(eUiBtnType type) {
    using B = eUiBtnType_;
    const bool ok = type == B::Btn07;
    if (!ok && type != B::Btn08 && type != B::Close && type != B::Scr) return;
    m_UiObj->SetInOutAnimOutReq();
    if (auto& answer = ok ? PushOkBtnFunc : PushCancelBtnFunc) answer();
}

Vec2 GachaRateAnnotationPanelForm::Size() const { return UiScrollCell::SizeOf(m_UiObj); }
