#pragma once
#include "engine/canvas/CanvasImage.h"

// Shows the colours of one sprite through the alpha of another.
class ImageAs : public ImageEx {
public:
    SpritePtr SpriteRgb, SpriteAlpha;
    std::string SourceImagePath;
    // Which corner of a sprite belongs to a vertex: the sprite counts upper left, lower right, upper right, lower left.
    static constexpr int32_t conv_tbl[8] = {3, 0, 2, 1, 0, 0, 0, 0};

    TexturePtr Texture() const override;
    void Build(MeshBuilder& mesh) override;
};

// A pin: a triangle from its own place to a target.
class PinLayout : public Graphic {
public:
    void SetTargetPosition(Vec2 pos);  // measured from the middle of the screen
    Vec2 TargetPos() const { return m_TargetPos; }
    bool HitTest(Vec2) const override { return false; }
    void Build(MeshBuilder& mesh) override;

protected:
    bool IsStale() const override;

private:
    Vec2 m_TargetPos, m_BuiltAt, m_BuiltScale;
};
