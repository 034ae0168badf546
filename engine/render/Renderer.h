#pragma once
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Component.h"

class Camera;

// Something that stands in the world and is drawn with materials.
class Renderer : public Component {
public:
    int32_t m_SortingLayer = 0;  // SortingLayer(name)
    int32_t m_SortingOrder = 0;
    // Shared with everything else that has them; Materials() gives this renderer copies of its own first.
    std::vector<MaterialPtr> m_SharedMaterials;
    const std::vector<MaterialPtr>& Materials();
    MaterialPtr FirstMaterial() { return Materials().empty() ? nullptr : Materials()[0]; }

    virtual void Draw(const Camera& camera) = 0;
    static const std::vector<Renderer*>& All();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    std::vector<MaterialPtr> m_Own;
};

class MeshRenderer : public Renderer {
public:
    MeshPtr m_Mesh;
    void Draw(const Camera& camera) override;
};
