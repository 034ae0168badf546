#include "features/gvg/GvGBtlStateContext.h"

bool GvGBtlStateContext::IsPlayingGvG() {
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
