#pragma once
#include <optional>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Texture;

// Lays a foil over its object, a rectangle of a canvas, which the player rubs off with a finger.
class UiScratchMask : public Component {
public:
    static constexpr float SCRATCH_MASK_OK_PAR = 0.7f;  // so much of the foil has to go
    bool IsOpen = false;                                // stays, once it has
    void Start() override;
    void Update() override;
    void ChkOpen();

protected:
    virtual std::string FoilPath() const;
    float m_OpenPart = SCRATCH_MASK_OK_PAR;
    bool m_Strokes = true;  // rubs between the places of two frames, too

private:
    // Places are fractions of the rectangle.
    void GetPixcel_SetPixcel(Vec2 to);
    void Stamp(Vec2 at);
    void Open(size_t pixel);

    std::shared_ptr<Texture> m_RenderImage, m_PenImage;
    std::vector<Color32> m_RenderColor, m_PenColor;
    std::vector<bool> m_OpenPixel;
    std::optional<Vec2> m_bakMousePos;
    size_t m_AlphaCount = 0;
};
