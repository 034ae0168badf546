#include "engine/render/Renderer.h"

#include "engine/render/Graphics.h"
#include "engine/scene/SceneObject.h"

namespace {
std::vector<Renderer*>& Renderers() {
    static std::vector<Renderer*> renderers;
    return renderers;
}
}  // namespace

void Renderer::OnEnable() { Renderers().push_back(this); }
void Renderer::OnDisable() { std::erase(Renderers(), this); }
const std::vector<Renderer*>& Renderer::All() { return Renderers(); }

Renderer::Renderer(const Renderer& other)
    : Component(other),
      m_SortingLayer(other.m_SortingLayer),
      m_SortingOrder(other.m_SortingOrder),
      m_SharedMaterials(other.m_SharedMaterials) {}

const std::vector<MaterialPtr>& Renderer::Materials() {
    for (auto& material : m_SharedMaterials)
        if (material && !m_Own.contains(material.get())) {
            material = material->Copy();
            m_Own.emplace(material.get());
        }
    return m_SharedMaterials;
}

void MeshRenderer::Draw(const Camera&) {
    if (m_Mesh) Graphics::DrawMesh(*m_Mesh, Owner()->World(), m_SharedMaterials);
}
