/*
 * Places a scene object in front of a camera so that it appears at the view's position, and turns
 * it by a chosen direction. Each Update computes the screen point, moves the object there and then
 * derives the rotation from its new place, so position must come before rotation.
 */
#include "framework/layout/ModelView.h"

#include "engine/render/Camera.h"
#include "framework/gfx/PostRenderManager.h"
#include "framework/sys/SystemManager.h"
#include "framework/util/GameSetting.h"

void ModelView::SetModelDir(Vec3 direction) {
    float length = direction.Length();
    // The threshold avoids dividing by a length near zero; such a direction is stored as 0.
    m_ModelDir = length > 0.00001f ? direction / length : Vec3();
}

namespace {
// The rotation whose z axis points along `forward` and whose y axis is as near to up as it can be.
Quat LookAlong(Vec3 forward) {
    // The length on the ground plane, so the pitch stays defined for a vertical direction: (0, 1,
    // 0) gives flat 0 and a pitch of -90 degrees.
    float flat = std::sqrt(forward.x * forward.x + forward.z * forward.z);
    return Quat::Euler(
        {-std::atan2(forward.y, flat) / DEGREES_TO_RADIANS, std::atan2(forward.x, forward.z) / DEGREES_TO_RADIANS, 0});
}
}  // namespace

void ModelView::Update(const Matrix23& parentMat, const Color& parentCol) {
    ViewBase::Update(parentMat, parentCol);
    SceneObject* object = m_gameobject;
    Camera* camera = m_camera;
    if (!enabled() || !object || !camera) return;

    Vec3 point = PostRenderManager::CalcScreenPosition(X(), Y());
    float z = m_ModelZ;
    if (AppEnv::letterBoxDirection == AppEnv::LetterBoxDirection::TopBottom)
        z /= 1 - PostRenderManager::letterBoxCoveredRatio();
    else if (!PostRenderManager::letterBoxEnabled())
        z *= SystemManager::BaseAspect / SystemManager::ScreenAspect;
    // y is flipped to count from the opposite edge, and m_ModelZ counts from the near plane, not
    // from the eye.
    m_ScreenPos = {point.x, SystemManager::ScreenSize.y - point.y, z + camera->m_Near};
    object->SetPosition(camera->ScreenToWorld(m_ScreenPos));

    auto* eye = camera->Owner();
    Quat toCamera = LookAlong(eye->Position() - object->Position());
    // The direction is taken into the eye's own space and applied on top of the turn towards the
    // eye. With an unrotated eye and the object straight ahead on z, both factors are half turns
    // for the default (0, 0, 1) and cancel out, so the object's z axis points along m_ModelDir.
    object->SetRotation(toCamera * LookAlong(eye->Rotation().Inverse().Rotate(-m_ModelDir)));
}

void ModelView::CopyTo(ViewBase& view) const {
    ViewBase::CopyTo(view);
    auto& target = static_cast<ModelView&>(view);
    target.m_gameobject = m_gameobject;
    target.m_camera = m_camera;
    target.m_ModelZ = m_ModelZ;
    target.SetModelDir(m_ModelDir);
}
Ptr<ViewBase> ModelView::DeepClone() const { return CloneOf(*this); }
