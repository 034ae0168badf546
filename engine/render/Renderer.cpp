#include "engine/render/Renderer.h"

#include "engine/render/Camera.h"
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

float MeshRenderer::HitBy(const Ray& ray) const {
    float nearest = -1;
    if (!m_Mesh) return nearest;
    auto at = [&](size_t i) { return m_Mesh->m_Vertices[m_Mesh->m_Indices[i]].position; };
    for (size_t i = 0; i + 2 < m_Mesh->m_Indices.size(); i += 3) {
        float distance = HitTriangle(ray, at(i), at(i + 1), at(i + 2));
        if (distance >= 0 && (nearest < 0 || distance < nearest)) nearest = distance;
    }
    return nearest;
}
