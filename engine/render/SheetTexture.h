#pragma once
#include "engine/render/Texture.h"

// The pictures of a figure on one sheet. Keeps smaller copies, so that lines stay whole where it is shown at half its
// size.
class SheetTexture : public Texture {
public:
    using Texture::Texture;
    uint32_t Upload() override;
};
