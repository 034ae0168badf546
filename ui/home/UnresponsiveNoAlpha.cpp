#include "ui/home/UnresponsiveNoAlpha.h"

#include <algorithm>

#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"

namespace {
// Where in the object's rectangle, from 0 to 1.
Vec2 Share(const Component& part, Vec2 local) {
    const Rect rect = part.Owner()->GetRect()->LocalRect();
    return {(local.x - rect.x) / rect.width, (local.y - rect.y) / rect.height};
}
Color32 PixelAt(const std::vector<Color32>& pixels, int32_t width, int32_t height, float x, float y) {
    return pixels[std::clamp(ToInt(y), 0, height - 1) * width + std::clamp(ToInt(x), 0, width - 1)];
}
}  // namespace

bool UnresponsiveNoAlpha::IsRaycastLocationValid(Vec2 local) {
    auto* image = Get<RawImageEx>();
    if (!image || !image->AlphaTexture()) return false;
    if (m_Mask != image->AlphaTexture()) {
        m_Mask = image->AlphaTexture();
        m_Pixels = m_Mask->Pixels();
    }
    if (m_Pixels.empty()) return false;
    const Vec2 at = Share(*this, local), size = m_Mask->Size();
    const Rect& uv = image->UvRect();
    const Color32 pixel = PixelAt(m_Pixels, m_Mask->Width(), m_Mask->Height(), (uv.x + at.x * uv.width) * size.x,
                                  (uv.y + uv.height - at.y * uv.height) * size.y);
    return pixel.r != 0 || pixel.g != 0 || pixel.b != 0 || pixel.a != 255;
}

void UnresponsiveNoAlpha_RenderTexture::OnEnable() {
    auto* image = Get<RawImageEx>();
    if (auto texture = image ? image->Texture() : nullptr)
        m_Texture = {texture->Width(), texture->Height(), texture->Pixels()};
}

bool UnresponsiveNoAlpha_RenderTexture::IsRaycastLocationValid(Vec2 local) {
    if (m_Texture.IsEmpty()) return false;
    const Vec2 at = Share(*this, local);
    return PixelAt(m_Texture.pixels, m_Texture.width, m_Texture.height, at.x * static_cast<float>(m_Texture.width),
                   at.y * static_cast<float>(m_Texture.height))
               .a != 0;
}
