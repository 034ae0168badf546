#include "engine/render/RenderTexture.h"

#include <GLES3/gl3.h>

#include "engine/render/Graphics.h"

RenderTexture::RenderTexture(int32_t width, int32_t height, int32_t depthBits)
    : Texture(width, height), m_DepthBits(depthBits) {}

RenderTexture::~RenderTexture() {
    if (!IsUploaded()) return;
    if (m_Framebuffer) glDeleteFramebuffers(1, &m_Framebuffer);
    if (m_Depth) glDeleteRenderbuffers(1, &m_Depth);
}

uint32_t RenderTexture::Framebuffer() {
    if (!Graphics::IsStarted()) return 0;
    if (m_Framebuffer && IsUploaded()) return m_Framebuffer;
    uint32_t texture = Upload();
    glGenFramebuffers(1, &m_Framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, m_Framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    if (m_DepthBits > 0) {
        glGenRenderbuffers(1, &m_Depth);
        glBindRenderbuffer(GL_RENDERBUFFER, m_Depth);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, m_Width, m_Height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, m_Depth);
    }
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        LogError("a render texture of " + std::to_string(m_Width) + " x " + std::to_string(m_Height) + " failed");
    return m_Framebuffer;
}
