#include "presentation/AdvScreenColor.h"

#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "story/EventMaterial.h"

AdvScreenColor::AdvScreenColor(SceneObject* parent, bool disp, int32_t mode) {
    constexpr float MARGIN = 0.05f;  // it may shake
    m_Screen = SceneObject::CreateRect("AdvScreenColorObj", parent);
    m_Screen->SetFirstSibling();
    m_Screen->GetRect()->SetAnchorMin({-MARGIN, -MARGIN});
    m_Screen->GetRect()->SetAnchorMax({1 + MARGIN, 1 + MARGIN});
    m_Screen->GetRect()->SetSizeDelta({});
    bool mosaic = mode == MODE_MOSAIC;
    MaterialPtr material =
        LoadEventMaterial(mosaic ? "Layout/adv/Material/EventMosaic" : "Layout/adv/Material/EventColorChangeMesh2");
    (mosaic ? m_MatMosaic : m_MatColChange) = material;
    auto* image = m_Screen->Add<RawImageEx>();
    image->SetColor({0, 0, 0, 1});
    image->SetMaterial(material);
    m_Screen->SetActive(disp);
}
void AdvScreenColor::Destroy() {
    if (m_Screen) m_Screen->Destroy();
    m_MatColChange = m_MatMosaic = nullptr;
}

void AdvScreenColor::Changed() {
    if (m_Screen) m_Screen->Get<RawImageEx>()->MarkDirty();
}
void AdvScreenColor::Set(const char* name, const Color& color) {
    if (!m_MatColChange) return;
    m_MatColChange->SetColor(name, color);
    Changed();
}
void AdvScreenColor::SetColor0Rate(float rate) {
    if (!m_MatColChange) return;
    m_MatColChange->SetFloat("_Rate", rate);
    Changed();
}
void AdvScreenColor::SetMode(int32_t mode) {
    if (!m_MatColChange) return;
    m_MatColChange->SetInt("_Mode", mode);
    Changed();
}
void AdvScreenColor::ColReset() {
    SetMode(0);
    SetColor0(m_Default_0R, m_Default_0G, m_Default_0B, 1);
    SetColor1(m_Default_1R, m_Default_1G, m_Default_1B, 1);
}
