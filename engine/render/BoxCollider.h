#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// A box of 1 x 1 x 1 around its object's middle, placed, turned and sized as that is.
class BoxCollider : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
    bool Touches(Vec3 from, Vec3 to, float radius) const;  // a ball on its way
};

// Every box on these layers that a ball touches on its way.
std::vector<BoxCollider*> SweepSphere(Vec3 from, Vec3 to, float radius, uint32_t layers = 0xffffffff);
