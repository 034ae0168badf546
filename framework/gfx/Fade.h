#pragma once
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "framework/util/NewShape.h"

// One quad over all screens, whose colour moves from one to another; only the fade canvas lies above it.
class Fade : public Component {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::FADE;

    void Awake() override;
    void Update() override;

    void Reset(const Color& color);  // at once, hidden
    void Begin(const Color& startColor, const Color& targetColor, float sec);
    void Begin(const Color& targetColor, float sec);  // from the colour on the screen
    void SetupScale();
    bool ChkFadeAll() const { return meshRenderer && meshRenderer->IsEnabled(); }  // is shown
    bool ChkFadeOut() const { return material && material->Color().a >= 1; }       // covers the screen
    bool IsExecuting() const { return isExecuting; }

    int32_t renderQueue = 4000;
    Color startColor, targetColor;
    Ref<MeshRenderer> meshRenderer;
    MaterialPtr material;
    double startTime = 0;
    bool isExecuting = false;
    float fadeTime = 0;

private:
    NewShape m_NewShape{[this] { SetupScale(); }};
};
