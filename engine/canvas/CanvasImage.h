#pragma once
#include "engine/canvas/Graphic.h"

struct Sprite;
using SpritePtr = std::shared_ptr<const Sprite>;

// A picture with its optional alpha texture, the materials for its two ways of blending, and the name of the UV list
// that it comes from. Without a picture it is a plain rectangle in its colour.
class ImageBase : public Graphic {
public:
    virtual TexturePtr Texture() const = 0;
    virtual void SetTexture(TexturePtr texture) = 0;
    const TexturePtr& AlphaTexture() const { return m_AlphaTexture; }
    void SetAlphaTexture(TexturePtr texture);
    bool IsUseAlphaTexture() const { return m_AlphaTexture != nullptr; }

    MaterialPtr m_MaterialMul, m_MaterialAdd;
    std::string m_TextureName;

protected:
    TexturePtr m_AlphaTexture;
};

// Shows a part of a texture: `uv` counts from the texture's lower left corner, (0, 0, 1, 1) is all of it.
class RawImageEx : public ImageBase {
public:
    TexturePtr Texture() const override { return m_Texture; }
    void SetTexture(TexturePtr texture) override;
    const Rect& UvRect() const { return m_UvRect; }
    void SetUvRect(const Rect& uv);
    void Build(MeshBuilder& mesh) override;

private:
    TexturePtr m_Texture;
    Rect m_UvRect{0, 0, 1, 1};
};

// Shows a sprite.
class ImageEx : public ImageBase {
public:
    TexturePtr Texture() const override;
    void SetTexture(TexturePtr texture) override;  // a new sprite with the rectangle and pivot of the present one
    const SpritePtr& Sprite() const { return m_Sprite; }
    void SetSprite(SpritePtr sprite);
    void Build(MeshBuilder& mesh) override;

private:
    SpritePtr m_Sprite;
};

// Draws nothing and takes touches.
class HitArea : public Graphic {};
