#include "ui/home/HiddenScreens.h"

#include "engine/canvas/CanvasRect.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/GameUpdate.h"
#include "ui/GameUiSpine.h"

void HiddenScreens::Set(bool hidden) {
    if (hidden != m_Holders.empty()) return;
    m_Fills.Set(hidden);
    for (auto& figure : std::exchange(m_Figures, {}))
        if (figure) figure->SetEnabled(true);
    for (auto& holder : std::exchange(m_Holders, {})) {
        if (!holder) continue;
        const auto held = holder->Children();
        for (int32_t at = holder->SiblingIndex(); auto& part : held) {
            part->SetParent(holder->Parent());
            part->SetSiblingIndex(at++);
        }
        holder->Destroy();
    }
    if (!hidden) return;
    using On = GameUpdate::eCanvasType;
    for (auto canvas : {On::BOTTOM, On::UI, On::TOP}) {
        auto* anchor = GameUpdate::UguiAnchor(canvas);
        if (!anchor) continue;
        const auto seen = anchor->Owner()->Children();
        auto* holder = m_Holders.emplace_back(SceneObject::CreateRect("HiddenScreens", anchor->Owner())).Get();
        holder->GetRect()->Fill();
        for (auto& part : seen) part->SetParent(holder);
        holder->SetActive(false);
    }
    for (auto* camera : Camera::All())
        if (camera->m_CullingMask == 1u << GameUiSpine::SET_LAYER && !camera->m_Target) {
            m_Figures.push_back(camera);
            camera->SetEnabled(false);
        }
}
