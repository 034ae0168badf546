#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Camera;

// Lifts its element onto a canvas of its own in the world, where it sways gently before a camera.
class ImageDeformation : public Component {
public:
    static constexpr int32_t CARD_MOVE_X_CYCLE = 100, CARD_MOVE_Y_CYCLE = 150;  // half a swing, in frames

    void SetPos(Vec3 pos);
    void SetRotate(const Quat& rotate);
    void SetActive(bool active);  // false: the element stands apart, below nothing
    void Awake() override;
    void Update() override;
    void OnDestroy() override;

    Ref<SceneObject> m_Canvas, m_Object;
    Ref<Camera> m_Camera;
    int32_t m_Cnt = 0;
};
