#include "engine/render/SheetTexture.h"

#include <GLES3/gl3.h>

SheetTexture::SheetTexture(TexturePtr picture, const std::string& name)
    : RemadeTexture(picture->Width(), picture->Height()), m_Picture(std::move(picture)) {
    m_Name = name;
}

void SheetTexture::Prepare() {
    if (!IsUploaded()) m_Picture->Prepare();
}

uint32_t SheetTexture::Upload() {
    const bool isNew = !IsUploaded();
    const uint32_t texture = RemadeTexture::Upload();
    if (!texture || !isNew) return texture;
    constexpr GLint SMALLEST = 2;  // a quarter: further down, neighbours on the sheet would run into each other
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, SMALLEST);
    glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    return texture;
}
