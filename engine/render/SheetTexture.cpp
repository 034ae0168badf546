#include "engine/render/SheetTexture.h"

#include <GLES3/gl3.h>

uint32_t SheetTexture::Upload() {
    const bool isNew = !IsUploaded();
    const uint32_t texture = Texture::Upload();
    if (!texture || !isNew) return texture;
    constexpr GLint SMALLEST = 2;  // a quarter: further down, neighbours on the sheet would run into each other
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, SMALLEST);
    glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    return texture;
}
