#include "engine/render/BoxCollider.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"

namespace {
std::vector<BoxCollider*>& Boxes() {
    static std::vector<BoxCollider*> boxes;
    return boxes;
}
}  // namespace

void BoxCollider::OnEnable() { Boxes().push_back(this); }
void BoxCollider::OnDisable() { std::erase(Boxes(), this); }

bool BoxCollider::Touches(Vec3 from, Vec3 to, float radius) const {
    Vec3 place, size;
    Quat turn;
    Owner()->World().Split(place, turn, size);
    const Vec3 a = turn.Inverse().Rotate(from - place), b = turn.Inverse().Rotate(to - place);
    const auto apart = [&](float part) {
        const Vec3 at = a + (b - a) * part;
        const auto beyond = [](float x, float wide) { return std::max(std::abs(x) - std::abs(wide) / 2, 0.0f); };
        return Vec3(beyond(at.x, size.x), beyond(at.y, size.y), beyond(at.z, size.z)).Length();
    };
    // Along a line the distance from a box falls, and then only rises.
    float low = 0, high = 1;
    for (int i = 0; i < 24 && apart(low) > radius && apart(high) > radius; ++i) {
        const float third = (high - low) / 3;
        apart(low + third) <= apart(high - third) ? high -= third : low += third;
    }
    return apart(low) <= radius || apart(high) <= radius;
}

std::vector<BoxCollider*> SweepSphere(Vec3 from, Vec3 to, float radius, uint32_t layers) {
    std::vector<BoxCollider*> touched;
    for (auto* box : Boxes())
        if (layers >> box->Owner()->Layer() & 1 && box->Touches(from, to, radius)) touched.push_back(box);
    return touched;
}
