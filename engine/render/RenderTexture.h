#pragma once
#include "engine/render/Texture.h"

class RenderTexture;
using RenderTexturePtr = std::shared_ptr<RenderTexture>;

// A texture that cameras draw into (Camera::m_Target). With a depth buffer it also has 8 bits of stencil.
class RenderTexture : public Texture {
public:
    RenderTexture(int32_t width, int32_t height, int32_t depthBits = 24);
    ~RenderTexture() override;
    uint32_t Framebuffer();

private:
    int32_t m_DepthBits;
    uint32_t m_Framebuffer = 0, m_Depth = 0;
};
