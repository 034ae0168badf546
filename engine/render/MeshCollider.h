#pragma once
#include "engine/render/Camera.h"

// Takes rays where the renderer beside it shows something.
class MeshCollider : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
};

struct RayHit {
    MeshCollider* collider = nullptr;  // none: nothing was hit
    Vec3 point;
    float distance = 0;
};
// The nearest collider on these layers.
RayHit CastRay(const Ray& ray, float length, uint32_t layers = 0xffffffff);
