#include "features/home/HomeStage.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/canvas/Canvas.h"
#include "engine/render/Renderer.h"

UiPositionList::sQuestIcon UiPositionList::GetQuestIconPosition(int32_t id) const {
    auto found = std::ranges::find(m_QuestIconPosition, id, &sQuestIcon::m_QuestId);
    return found == m_QuestIconPosition.end() ? sQuestIcon() : *found;
}

void HomeSkyScroll::Start() {
    auto* renderer = Get<Renderer>();
    m_Sky = renderer ? renderer->FirstMaterial() : nullptr;
    if (m_Sky) m_Sky->SetMainTextureOffset({});
}

void HomeSkyScroll::Update() {
    const auto part = [seconds = Clock::GameSeconds()](float speed) {
        const double moved = seconds * speed;
        return std::clamp(static_cast<float>(moved - std::floor(moved)), 0.0f, 1.0f);
    };
    if (m_Sky) m_Sky->SetMainTextureOffset({part(scrollSpeedU), part(scrollSpeedV)});
}

SceneObject* HomeCanvasManager::GetCanvas(int32_t layer) const {
    const Ref<Canvas>* canvases[] = {&m_CanvasTop, &m_CanvasUI, &m_CanvasBottom};
    if (layer < 0 || layer >= static_cast<int32_t>(std::size(canvases))) return nullptr;
    Canvas* canvas = *canvases[layer];
    return canvas ? canvas->Owner() : nullptr;
}
