#include "features/gvg/GvGBtlStateContext.h"

#include <algorithm>

GvGBtlStateContext* GvGBtlStateContext::CreateInstance() {
    if (!m_Instance) m_Instance = New<GvGBtlStateContext>();
    return m_Instance;
}

void GvGBtlStateContext::Initialize(EnGvGSetType type) {
    m_GvGSetType = type;
    m_CurrentBgNo = 0;
    m_GvGTransitionState = eGvGTransitionState::FIRST;
}

bool GvGBtlStateContext::IsPlayingGvG() {
    return m_Instance && m_Instance->m_GvGTransitionState != eGvGTransitionState::FIRST &&
           m_Instance->m_GvGTransitionState != eGvGTransitionState::FINISH;
}

int32_t GvGBtlStateContext::BgTexNo() const {
    static constexpr int32_t textures[] = {200201, 200202, 200203, 200204, 200005};
    return textures[std::clamp(m_CurrentBgNo, 0, 4)];
}
