/*
 * Holds the pictures of canvas images and turns each image into one quad over its object's
 * rectangle. The setters return early on an equal value and otherwise mark the graphic dirty;
 * ImageEx routes a new texture through SetSprite, so a sprite is the only thing it stores.
 */
#include "engine/canvas/CanvasImage.h"

#include "engine/canvas/CanvasRect.h"
#include "engine/render/Texture.h"

void ImageBase::SetAlphaTexture(TexturePtr texture) {
    if (m_AlphaTexture == texture) return;
    m_AlphaTexture = std::move(texture);
    MarkDirty();
}

void RawImageEx::SetTexture(TexturePtr texture) {
    if (m_Texture == texture) return;
    m_Texture = std::move(texture);
    MarkDirty();
}

void RawImageEx::SetUvRect(const Rect& uv) {
    if (m_UvRect == uv) return;
    m_UvRect = uv;
    MarkDirty();
}

void RawImageEx::Build(MeshBuilder& mesh) {
    mesh.SetTexture(m_Texture, m_AlphaTexture);
    mesh.AddQuad(Owner()->GetRect()->LocalRect(), m_UvRect, Color());
}

TexturePtr ImageEx::Texture() const { return m_Sprite ? m_Sprite->m_Texture : nullptr; }

void ImageEx::SetTexture(TexturePtr texture) {
    if (Texture() == texture) return;
    // Sprites are shared and const, so the texture is exchanged in a copy and other images with
    // the same sprite keep theirs.
    auto sprite = std::make_shared<::Sprite>();
    if (m_Sprite)
        *sprite = *m_Sprite;
    else if (texture)
        sprite->m_Rect = {0, 0, texture->Size().x, texture->Size().y};
    sprite->m_Texture = std::move(texture);
    SetSprite(std::move(sprite));
}

void ImageEx::SetSprite(SpritePtr sprite) {
    if (m_Sprite == sprite) return;
    m_Sprite = std::move(sprite);
    MarkDirty();
}

void ImageEx::Build(MeshBuilder& mesh) {
    mesh.SetTexture(Texture(), m_AlphaTexture);
    // Without a sprite the texture is null too, and the quad is filled with the plain colour.
    mesh.AddQuad(Owner()->GetRect()->LocalRect(), m_Sprite ? m_Sprite->Uv() : Rect{0, 0, 1, 1}, Color());
}
