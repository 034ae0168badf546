#include "presentation/RenderTextureMan.h"

#include "engine/render/Camera.h"

Vec4 RenderTextureMan::EnableDrawRect(TYPE) {
    NotBuilt("RenderTextureMan::EnableDrawRect");
    return {0, 0, 0, 1};
}
void RenderTextureMan::DisableDrawRect(TYPE) { NotBuilt("RenderTextureMan::DisableDrawRect"); }
void RenderTextureMan::InitDrawRect() { NotBuilt("RenderTextureMan::InitDrawRect"); }
void RenderTextureMan::PasteRenderTexture(RawImageEx*, TYPE) { NotBuilt("RenderTextureMan::PasteRenderTexture"); }
Rect RenderTextureMan::GetUVRect(TYPE) const {
    NotBuilt("RenderTextureMan::GetUVRect");
    return {0, 0, 1, 1};
}
Rect RenderTextureMan::GetDrawRect(TYPE) const {
    NotBuilt("RenderTextureMan::GetDrawRect");
    return {0, 0, 1, 1};
}
Vec4 RenderTextureMan::GetViewportRectBias(TYPE) const {
    NotBuilt("RenderTextureMan::GetViewportRectBias");
    return {0, 0, 1, 1};
}
const RenderTextureMan::RenderSetting* RenderTextureMan::GetRenderSetting(TYPE) const {
    NotBuilt("RenderTextureMan::GetRenderSetting");
    return nullptr;
}
void RenderTextureMan::RenderTextureOff(bool) { NotBuilt("RenderTextureMan::RenderTextureOff"); }
