/*
 * Turns the first touch into presses and releases of an image and fits images to the aspect.
 * Update holds the state machine, while the derived classes decide through Accepts, Pressed,
 * Released and Idle what a press does and what is shown afterwards.
 */
#include "framework/layout/GUIButton.h"

#include "engine/canvas/CanvasRect.h"
#include "engine/device/Input.h"
#include "framework/sys/SystemManager.h"

void GUITouchImage::Show(const TexturePtr& texture) {
    if (auto* image = Get<ImageBase>()) image->SetTexture(texture);
}

void GUITouchImage::Update() {
    auto& touches = Input::Touches();
    auto* rect = Owner()->GetRect();
    if (touches.empty() || !rect) return;
    auto& touch = touches[0];
    bool inside = rect->LocalRect().Contains(touch.position);
    if (state == eState::IDLE) {
        // A press has to begin inside; a finger that slides in is ignored.
        if (!Accepts() || touch.phase != eTouchPhase::BEGAN || !inside) return;
        Pressed();
        Show(textureDown);
        state = eState::DOWN;
    } else if (touch.phase == eTouchPhase::ENDED || touch.phase == eTouchPhase::CANCELLED ||
               (touch.phase == eTouchPhase::MOVED && !inside)) {
        Released();
        // Comes after Released, whose callback may call EnableTouch and so change what Idle
        // returns.
        Show(Idle());
        state = eState::IDLE;
    }
}

void GUIAspectButton::Awake() {
    Vec3 scale = Owner()->LocalScale();
    Owner()->SetLocalScale({scale.x, scale.y * SystemManager::ScreenAspect, scale.z});
    Show(textureUp);
}

void GUIAspectButton::EnableTouch(bool flag) {
    if (flag == enableTouch) return;
    enableTouch = flag;
    Show(Idle());
}

void GUIAspectTexture::Awake() {
    if (auto* image = Get<ImageBase>()) image->SetTexture(texture);
    Vec3 scale = Owner()->LocalScale(), position = Owner()->LocalPosition();
    scale.y *= SystemManager::BaseAspect;
    Owner()->SetLocalScale(scale);
    // Shifts by half the new height: a scale of 3 moves it by -1.5.
    Owner()->SetLocalPosition({position.x, position.y - 0.5f * scale.y, position.z});
}
