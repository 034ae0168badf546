#pragma once
#include "engine/render/Texture.h"

// The pictures of a figure on one sheet. Has smaller copies on the graphics processor, so that lines stay whole where it
// is shown at half its size.
class SheetTexture : public RemadeTexture {
public:
    SheetTexture(TexturePtr picture, const std::string& name);
    std::vector<Color32> Pixels() const override { return m_Picture->Pixels(); }
    std::function<std::vector<Color32>()> LaterPixels() const override { return m_Picture->LaterPixels(); }
    void Prepare() override;
    uint32_t Upload() override;

private:
    const TexturePtr m_Picture;  // never shown itself
};
