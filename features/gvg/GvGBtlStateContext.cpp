#include "features/gvg/GvGBtlStateContext.h"

bool GvGBtlStateContext::IsPlayingGvG() {
    if (!m_Instance) return false;
    NotBuilt("GvGBtlStateContext::IsPlayingGvG");
    return {};
}
int32_t GvGBtlStateContext::BgTexNo() const {
    NotBuilt("GvGBtlStateContext::BgTexNo");
    return {};
}
void GvGBtlStateContext::SetGvGTransitionState(eGvGTransitionState) {
    NotBuilt("GvGBtlStateContext::SetGvGTransitionState");
}
