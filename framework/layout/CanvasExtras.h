#pragma once
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/PointerEvents.h"
#include "engine/scene/Listeners.h"

class CanvasButton;
class CanvasRect;

// Covers what lies outside the base area with two coloured bars or two rows of tiles.
class UGUILetterBoxController : public Component {
public:
    ENUM(Mode, Colored, Tiled);
    ENUM(eType, None, TopBottom, LeftRight);

    std::array<Ref<CanvasRect>, 2> m_modeRoots;
    Ref<ImageBase> m_image1, m_image2;
    SpritePtr m_tilingSprite;  // none: no tiles
    Mode mode = Mode::Colored;
    bool visible = false, m_need = true;
    std::vector<Ref<ImageBase>> mTilingImages1, mTilingImages2;

    void SetMode(Mode to, bool show);
    void SetVisible(bool show);
    void SetColor(const Color& colour);
    void Awake() override;
    void Start() override;
    void Update() override { UpdateLetterbox(); }

private:
    struct Side {
        Vec2 anchor, pivot;
    };
    void UpdateLetterbox();
    void PlaceTiles(const std::vector<Ref<ImageBase>>& tiles, const Side& side, bool alongX);
};

// Fades the colour of its object's image.
class UGUIFader : public Component {
public:
    Color startColor{0, 0, 0, 1}, endColor{0, 0, 0, 1}, currentColor{0, 0, 0, 1};
    float mCurrentTime = 0, mTargetTime = 0;
    Ref<ImageBase> mImage;

    bool isFading() const { return m_Fading; }
    void Fade(float time, float targetAlpha) { Fade(time, currentColor, currentColor.WithAlpha(targetAlpha)); }
    void Fade(float time, const Color& end) { Fade(time, currentColor, end); }
    void Fade(float time, const Color& start, const Color& end);
    void Update() override;

private:
    bool m_Fading = false;
};

// Shows one of two sprites, and the other after each click on its object's button.
class uGUIClickSwapImage : public Component, public PointerHandler {
public:
    Listeners<> onClick;
    SpritePtr sprite1, sprite2;
    Ref<ImageEx> swapImage;
    Ref<CanvasButton> mButton;

    void Reset();
    void Awake() override;
    bool Handles(ePointerEvent kind) const override { return kind == ePointerEvent::CLICK; }
    void OnPointer(ePointerEvent kind, const PointerData& pointer) override;
};
