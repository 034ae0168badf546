#include "features/skills/soulboard/SoulBoardLights.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "ui/GameUiObject.h"

void SoulBoardLights::SetParts(const std::array<Ptr<GameUiObject>, NUM>& parts) {
    for (size_t i = 0; i < NUM; ++i) {
        m_MoveEffectList[i] = {};
        m_MoveEffectList[i].m_targetObject = parts[i].Get();
        parts[i]->SetActive(false);
    }
}

void SoulBoardLights::SetMoveEffect() {
    auto light = std::ranges::find(m_MoveEffectList, false, &SBMoveEffect::m_MoveFlg);
    if (light == m_MoveEffectList.end()) light = m_MoveEffectList.begin();
    light->m_MovePos = {}, light->m_Seconds = 0, light->m_MoveFlg = true;
    m_Next = NEXT_SECONDS;
    if (!light->m_targetObject) return;
    light->m_targetObject->SetActive(true);
    light->m_targetObject->SetLayerAnime("soul_light", "s_00", "e_00", false);
}

void SoulBoardLights::MoveEffect(float frameSeconds, Vec2 way, bool more) {
    for (auto& light : m_MoveEffectList) {
        if (!light.m_MoveFlg) continue;
        const float left = FLIGHT_SECONDS - light.m_Seconds;
        light.m_Seconds += frameSeconds;
        light.m_MoveFlg = frameSeconds < left;
        light.m_MovePos += (way - light.m_MovePos) * std::min(frameSeconds / left, 1.0f);
        if (!light.m_targetObject) continue;
        light.m_targetObject->Root()->SetLocalPosition({light.m_MovePos.x, -light.m_MovePos.y, 0});
        light.m_targetObject->SetActive(light.m_MoveFlg);
    }
    if (!more) return;
    m_Next -= frameSeconds;
    if (m_Next <= 0) SetMoveEffect();
}
