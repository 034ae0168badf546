#pragma once
#include "framework/layout/ViewBase.h"

class Camera;
class SceneObject;

// Keeps a 3D scene object at the screen point of the view.
class ModelView : public ViewBase {
public:
    Ref<SceneObject> m_gameobject;
    Ref<Camera> m_camera;
    Vec3 m_ScreenPos;
    float m_ModelZ = 0;
    Vec3 m_ModelDir{0, 0, 1};

    PROPERTY(float, ModelZ, m_ModelZ)
    Vec3 ModelDir() const { return m_ModelDir; }
    void SetModelDir(Vec3 direction);  // stored with length 1, or as 0
    void Update(const Matrix23& parentMat, const Color& parentCol) override;
    void CopyTo(ViewBase& view) const override;
    Ptr<ViewBase> DeepClone() const override;
};
