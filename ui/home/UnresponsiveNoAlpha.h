#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/render/Texture.h"

// Images that are touched by their shape: what is cut out lets touches through.

// By a mask, the image's alpha texture, that is black where there is no touch. The mask lies upside down. Without one
// the image takes no touches.
class UnresponsiveNoAlpha : public TouchFilter {
public:
    bool IsRaycastLocationValid(Vec2 local) override;

private:
    TexturePtr m_Mask;  // the one that the pixels are of
    std::vector<Color32> m_Pixels;
};

// By the picture as it is when this is enabled.
class UnresponsiveNoAlpha_RenderTexture : public TouchFilter {
public:
    void OnEnable() override;
    bool IsRaycastLocationValid(Vec2 local) override;

private:
    ImageData m_Texture;
};
