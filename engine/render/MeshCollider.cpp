/*
 * Finds the nearest hit of a ray among the enabled colliders, which OnEnable and OnDisable keep in
 * one shared list. Each object's renderer is asked in the object's local space.
 */
#include "engine/render/MeshCollider.h"

#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace {
std::vector<MeshCollider*>& Colliders() {
    static std::vector<MeshCollider*> colliders;
    return colliders;
}
}  // namespace

void MeshCollider::OnEnable() { Colliders().push_back(this); }
void MeshCollider::OnDisable() { std::erase(Colliders(), this); }

RayHit CastRay(const Ray& ray, float length, uint32_t layers) {
    RayHit best;
    for (MeshCollider* collider : Colliders()) {
        SceneObject& object = *collider->Owner();
        auto* renderer = object.Get<Renderer>();
        // Bit n of the mask stands for layer n: layer 3 needs 8.
        if (!renderer || !(layers >> object.Layer() & 1)) continue;
        Matrix44 toLocal = object.World().Inverse();
        // The local direction keeps its changed length, so that distances stay those of the world.
        float distance = renderer->HitBy({toLocal.Point(ray.origin), toLocal.Direction(ray.direction)});
        // Negative means no hit; of equal distances the first found stays.
        if (distance < 0 || distance > length || (best.collider && distance >= best.distance)) continue;
        best = {collider, ray.origin + ray.direction * distance, distance};
    }
    return best;
}

float HitTriangle(const Ray& ray, Vec3 a, Vec3 b, Vec3 c) {
    Vec3 ab = b - a, ac = c - a, p = Cross(ray.direction, ac);
    float volume = Dot(ab, p);
    // The ray runs parallel to the triangle's plane, or the triangle has no area.
    if (volume == 0) return -1;
    Vec3 from = ray.origin - a, q = Cross(from, ab);
    // Weights of b and c: inside the triangle neither is negative and their sum is at most 1.
    float u = Dot(from, p) / volume, v = Dot(ray.direction, q) / volume;
    return u >= 0 && v >= 0 && u + v <= 1 ? Dot(ac, q) / volume : -1;
}
