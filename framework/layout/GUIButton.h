#pragma once
#include "engine/canvas/CanvasImage.h"

// An image that is a push button of two textures, driven by the first touch.
class GUITouchImage : public Component {
public:
    TexturePtr textureUp, textureDown;
    ENUM(eState, IDLE, DOWN);
    eState state = eState::IDLE;
    void Update() override;

protected:
    void Show(const TexturePtr& texture);
    virtual bool Accepts() const { return true; }
    virtual void Pressed() = 0;
    virtual void Released() = 0;
    virtual const TexturePtr& Idle() const { return textureUp; }
};

class GUIButton : public GUITouchImage {
public:
    std::function<void()> onDown, onUp;
    void Start() override { Show(textureUp); }

protected:
    void Pressed() override {
        if (onDown) onDown();
    }
    void Released() override {
        if (onUp) onUp();
    }
};

// The same with a height for the screen's aspect; it can be switched off.
class GUIAspectButton : public GUITouchImage {
public:
    std::function<void(GUIAspectButton&)> onDown, onUp;
    bool enableTouch = true;
    int32_t userParam = 0;
    void EnableTouch(bool flag);
    void Awake() override;

protected:
    bool Accepts() const override { return enableTouch; }
    void Pressed() override {
        if (onDown) onDown(*this);
    }
    void Released() override {
        if (onUp) onUp(*this);
    }
    const TexturePtr& Idle() const override { return enableTouch ? textureUp : textureDown; }
};

class GUIAspectTexture : public Component {
public:
    TexturePtr texture;
    void Awake() override;
};
