#include "ui/GameUiCommonBg.h"

#include "assets/UiDLTexture.h"
#include "engine/canvas/CanvasImage.h"
#include "game/UtilGame.h"
#include "ui/GameUiObject.h"

GameUiCommonBg::GameUiCommonBg(eCanvasType canvasType)
    : m_UiObject(GameUiObject::Create(LAYOUT_PATH, canvasType)), m_BgTexture(New<UiDLTexture>()) {}
GameUiCommonBg::~GameUiCommonBg() = default;

bool GameUiCommonBg::ContInitLayout() {
    if (m_StepInit == eStepInit::COMPLETE) return true;
    if (m_StepInit == eStepInit::START) {
        m_StepInit = eStepInit::WAIT;
    } else if (m_UiObject && m_UiObject->ChkInitLayout()) {
        Ref<RawImageEx> image = m_UiObject->GetRawImageEx("res_bg_0000000");
        m_BgTexture->LoadAsyncBG(BG_ASET_PATH, [image](UiDLTexture* picture) {
            picture->GetTextureData(image);
            if (image) image->SetUvRect({0, 0, 1, 1});
        });
        SetActive(false);
        m_StepInit = eStepInit::COMPLETE;
    }
    return false;
}

void GameUiCommonBg::SetActive(bool on) {
    if (m_UiObject) m_UiObject->SetActive(on);
    StopBGAnime();
}
void GameUiCommonBg::StartBGAnime() {
    if (m_UiObject) m_UiObject->SetSibilingLayerAnime("sw_anim_ef_particle_bg_ef_r", "s_00", "e_00", true);
}
void GameUiCommonBg::StopBGAnime() {
    if (m_UiObject) m_UiObject->SetSibilingLayerAnime("sw_anim_ef_particle_bg_ef_r", "s_00", "s_00", false);
}
bool GameUiCommonBg::IsActive() const { return m_UiObject && m_UiObject->GetActive(); }
void GameUiCommonBg::SetLayoutCanvas(eCanvasType type) {
    if (m_UiObject) m_UiObject->SetCanvasType(type);
}
void GameUiCommonBg::SetRelease() {
    UtilGame::SafeRelease(m_UiObject);
    UtilGame::SafeRelease(m_BgTexture);
}

bool GameUiStaticCommonBg::ContInitLayout() {
    if (m_StepInit == eStepInit::COMPLETE) return true;
    if (m_StepInit == eStepInit::START) {
        m_Bg = New<GameUiCommonBg>();
        m_StepInit = eStepInit::WAIT;
    } else if (m_Bg->ContInitLayout()) {
        m_Bg->SetLayoutCanvas(GameUiCommonBg::eCanvasType::BOTTOM);
        m_StepInit = eStepInit::COMPLETE;
    }
    return false;
}
void GameUiStaticCommonBg::SetActive(bool on) {
    if (m_Bg) m_Bg->SetActive(on);
}
void GameUiStaticCommonBg::SetLayoutCanvas(GameUiCommonBg::eCanvasType type) {
    if (m_Bg) m_Bg->SetLayoutCanvas(type);
}
