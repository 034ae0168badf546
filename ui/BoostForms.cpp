#include "ui/BoostForms.h"

#include "engine/base/Number.h"

void BoostBadgeForm::SetRootLayout(ResBase* res) {
    auto* layouts = As<BoostBadgeRes>(res);
    m_UiObject = layouts ? layouts->UiObject() : nullptr;
}
void BoostBadgeForm::Destroy() {
    m_BoostTypeList.clear();
    HomeFormBase::Destroy();
}
void BoostBadgeForm::SetActive(bool active) {
    if (!m_UiObject) return;
    if (active)
        m_UiObject->SetRaycastTargetTempRecover();
    else
        m_UiObject->SetRaycastTargetTempOff();
}
void BoostBadgeForm::SetDispActive(bool active) {
    if (m_UiObject) m_UiObject->SetActive(active);
}

void BoostBadgeForm::Paint() {
    if (m_NowBoostAnimeIndex < 0 || m_NowBoostAnimeIndex >= static_cast<int32_t>(m_BoostTypeList.size())) return;
    int32_t type = m_BoostTypeList[m_NowBoostAnimeIndex];
    std::string slice = m_Sheet + (type < 10 ? "_0" : "_") + ToText(type);
    m_UiObject->SetTextureSlice("layer", slice, m_Sheet);
    m_UiObject->SetTextureSlice("layer", slice, m_Sheet + "_ef");
}
void BoostBadgeForm::Play() {
    m_StopAnimeFlg = false;
    m_UiObject->SetSibilingLayerAnime(Layer(), "s_00", "e_00", m_BoostTypeList.size() < 2);
}
void BoostBadgeForm::StopBoostAnime() {
    m_StopAnimeFlg = true;
    if (m_UiObject) m_UiObject->SetSibilingLayerAnime(Layer(), "s_00", "s_00", false);
}
void BoostBadgeForm::Next() {
    if (++m_NowBoostAnimeIndex >= static_cast<int32_t>(m_BoostTypeList.size())) m_NowBoostAnimeIndex = 0;
}

void BoostDtlForm::BoostTypeListClear() {
    m_BoostTypeList.clear();
    m_NowBoostAnimeIndex = 0;
}
void BoostDtlForm::StartBoostAnime() {
    if (!m_UiObject || m_BoostTypeList.empty()) return;
    Paint();
    Play();
}
void BoostDtlForm::ContWaitMain() {
    if (!m_UiObject || m_StopAnimeFlg || m_UiObject->ChkLayerAnimePlayingSibling(Layer())) return;
    Next();
    StartBoostAnime();
}

void BoostSForm::StartBoostAnime() {
    if (m_UiObject) Play();
}
void BoostSForm::ContWaitMain() {
    if (!m_UiObject || m_StopAnimeFlg || m_BoostTypeList.empty()) return;
    if (m_NowBoostAnimeIndex >= 0 && m_UiObject->ChkLayerAnimePlayingSibling(Layer())) return;
    Next();
    Paint();
    StartBoostAnime();
}
