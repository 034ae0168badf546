#include "scenes/PlainStack.h"

#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/CanvasText.h"
#include "framework/shell/GameManager.h"
#include "framework/shell/GameUpdate.h"

void PlainStack::MenuInsert() { MenuCreate<PlainMenu>()->m_Text = m_Name; }

void PlainMenu::FormInsert() {
    GameManager::FadeIn();
    CanvasRect* anchor = GameUpdate::UguiAnchor(GameUpdate::eCanvasType::UI);
    if (!anchor) return;
    m_Panel = SceneObject::CreateRect("panel_" + m_Text, anchor->Owner());
    m_Panel->GetRect()->SetSizeDelta({640, 240});
    m_Panel->Add<RawImageEx>()->SetColor({0.16f, 0.19f, 0.26f, 1});
    auto* label = SceneObject::CreateRect("text", m_Panel);
    label->GetRect()->Fill();
    auto* text = label->Add<CanvasText>();
    text->SetAnchor(eTextAnchor::MIDDLE_CENTER);
    text->SetFontSize(48);
    text->SetText(m_Text);
}

void PlainMenu::Destroy() {
    if (m_Panel) m_Panel->Destroy();
}
