/*
 * Builds a canvas with a camera of its own, hangs the component's owner below an object on it and
 * turns that object a little each frame. Awake makes canvas, camera and parent object first,
 * because SetActive(true) needs the parent to move the owner there. OnDestroy takes the canvas
 * down again.
 */
#include "presentation/ImageDeformation.h"

#include <cmath>
#include <numbers>

#include "engine/canvas/Canvas.h"
#include "engine/render/Camera.h"
#include "game/UtilGame.h"

namespace {
constexpr int32_t LAYER = 5, SORTING_LAYER = 5;  // the layer "UI"
}  // namespace

void ImageDeformation::Awake() {
    m_Canvas = SceneObject::CreateRect("Canvas");
    m_Canvas->SetLayer(LAYER);
    auto* eye = SceneObject::Create("Camera", m_Canvas);
    eye->SetLocalPosition({0, 0, -600});
    m_Camera = eye->Add<Camera>([](Camera& camera) {
        // Clears only the depth, so the picture drawn before stays visible behind the element.
        camera.m_Clear = eCameraClear::DEPTH;
        camera.m_Depth = 20;
        camera.m_CullingMask = 1u << LAYER;
    });
    m_Canvas->Add<::Canvas>([&](::Canvas& canvas) {
        canvas.m_SortingLayer = SORTING_LAYER;
        canvas.m_Camera = m_Camera;
    });
    m_Object = SceneObject::CreateRect("Parent", m_Canvas);
    m_Object->SetLayer(LAYER);
    if (auto* rect = Owner()->GetRect()) m_Object->GetRect()->SetSizeDelta(rect->Size());
    SetActive(true);
}
void ImageDeformation::OnDestroy() {
    if (m_Canvas) m_Canvas->Destroy();
}

void ImageDeformation::Update() {
    if (!m_Object) return;
    UtilGame::AddCount(m_Cnt);
    auto swing = [&](int32_t cycle) {
        return std::sin(static_cast<float>(m_Cnt) / static_cast<float>(cycle) * std::numbers::pi_v<float>);
    };
    // X swings 1 degree either way; Y runs from 8 * -1 - 6 = -14 to 8 * 1 - 6 = 2.
    m_Object->SetLocalEuler({swing(CARD_MOVE_X_CYCLE), 8 * swing(CARD_MOVE_Y_CYCLE) - 6, 0});
}

void ImageDeformation::SetPos(Vec3 pos) {
    if (m_Object) m_Object->SetPosition(pos);
}
void ImageDeformation::SetRotate(const Quat& rotate) {
    if (m_Object) m_Object->SetLocalRotation(rotate);
}
void ImageDeformation::SetActive(bool active) { Owner()->SetParent(active ? m_Object.Get() : nullptr); }
