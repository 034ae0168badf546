#pragma once
#include <set>

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Component.h"

class Camera;
struct Ray;
float HitTriangle(const Ray& ray, Vec3 a, Vec3 b, Vec3 c);  // from both sides; below 0 = not at all

// From the bottom to the top, before any sorting order.
ENUM(eSortingLayer, EFFECT_LOW = -4, CANVAS_LOW, CANVAS_MIDDLE, CANVAS_HIGH, DEFAULT);

// Something that stands in the world and is drawn with materials. One below a canvas stands in the canvas's units and
// is drawn by the canvas's camera.
class Renderer : public Component {
public:
    int32_t m_SortingLayer = eSortingLayer::DEFAULT;
    int32_t m_SortingOrder = 0;
    // Shared with everything else that has them. Materials() puts copies of its own in their place first.
    std::vector<MaterialPtr> m_SharedMaterials;
    const std::vector<MaterialPtr>& Materials();
    MaterialPtr FirstMaterial() { return Materials().empty() ? nullptr : Materials()[0]; }

    virtual void Draw(const Camera& camera) = 0;
    // How far along a ray of the object's space it shows something, in lengths of the ray's direction; below 0 =
    // nowhere.
    virtual float HitBy(const Ray&) const { return -1; }
    static const std::vector<Renderer*>& All();

    void OnEnable() override;
    void OnDisable() override;

protected:
    Renderer() = default;
    Renderer(const Renderer& other);

private:
    std::set<const Material*> m_Own;
};

class MeshRenderer : public Renderer {
public:
    MeshPtr m_Mesh;
    void Draw(const Camera& camera) override;
    float HitBy(const Ray& ray) const override;
};
