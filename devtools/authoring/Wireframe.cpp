/*
 * Draws meshes as lines by rewriting their indices. Start gives each renderer its own copy of the
 * mesh and remembers indices, parts and materials. updateWireframeState then compares ON with the
 * state last applied and either converts the copies or puts the remembered values back. AddEdges
 * does the conversion for both the full and the two-edge form.
 */
#include "devtools/authoring/Wireframe.h"

#include "engine/scene/SceneObject.h"

namespace {
// Behind the third corner of each triangle come `more` of its corners again.
void AddEdges(Mesh& mesh, std::initializer_list<int32_t> more) {
    const std::vector<uint16_t> before = std::move(mesh.m_Indices);
    // A vector that was moved from has no guaranteed content, so it is cleared before it is filled
    // anew.
    mesh.m_Indices.clear();
    // A mesh without parts is treated as one part over all its indices.
    if (mesh.m_Parts.empty()) mesh.m_Parts.push_back({0, static_cast<int32_t>(before.size())});
    for (auto& part : mesh.m_Parts) {
        const auto first = static_cast<int32_t>(mesh.m_Indices.size());
        for (int32_t i = 0; i < part.count; ++i) {
            const int32_t at = part.first + i;
            mesh.m_Indices.push_back(before[at]);
            // Makes pairs out of triples. With {0, 2, 1} the triangle 5 6 7 becomes 5 6, 7 5, 7 6,
            // which is all three edges; with {0} it becomes 5 6, 7 5. Corners count from each
            // part's start, so a part has to begin with a whole triangle.
            if (i % 3 == 2)
                for (int32_t corner : more) mesh.m_Indices.push_back(before[at - 2 + corner]);
        }
        // Written after the loop, which still needs the old range to read from before. The new
        // range counts in the grown list.
        part = {first, static_cast<int32_t>(mesh.m_Indices.size()) - first};
    }
}
}  // namespace

void Wireframe::polygonToTriangleLine(Mesh& mesh) { AddEdges(mesh, {0, 2, 1}); }
void Wireframe::polygonToTwoEdgeLine(Mesh& mesh) { AddEdges(mesh, {0}); }
void Wireframe::wireframeSetting(Mesh& mesh, Renderer& renderer) {
    polygonToTriangleLine(mesh);
    // m_WireframeMaterial is made in Start, so this must not be called earlier.
    renderer.m_SharedMaterials = {m_WireframeMaterial};
}
void Wireframe::wireframeSettingTwoEdge(Mesh& mesh, Renderer& renderer) {
    polygonToTwoEdgeLine(mesh);
    renderer.m_SharedMaterials = {m_WireframeMaterial};
}

void Wireframe::Start() {
    constexpr char SHADER[] = "Custom/Wireframe";
    if (!Shader::Find(SHADER)) {
        Shader lines;
        lines.m_Name = SHADER;
        lines.m_Fragment = R"(
uniform float Emission;
vec4 Shade() { return vec4(_Color.rgb * (0.2 + Emission), _Color.a); }
)";
        Shader::Add(lines);
    }
    for (auto* renderer : Owner()->GetAllBelow<MeshRenderer>()) {
        if (!renderer->m_Mesh) continue;
        // Other objects may share the mesh, and they must keep their triangles.
        renderer->m_Mesh = std::make_shared<Mesh>(*renderer->m_Mesh);  // of its own
        const Mesh& mesh = *renderer->m_Mesh;
        m_OrignalMeshInfoList.push_back({renderer->m_Mesh, mesh.m_Indices, mesh.m_Parts});
        m_OrignalRendererInfoList.push_back({renderer, renderer->m_SharedMaterials});
    }
    m_WireframeMaterial = std::make_shared<Material>(SHADER, "WireframeMaterial");
    m_WireframeMaterial->SetColor({0, 1, 0, 0.4f});
    m_WireframeMaterial->SetFloat("Emission", 0.8f);
    m_WireframeMaterial->EnableKeyword("LINES");
    // ON may have been set before Start; this applies it without waiting for Update.
    updateWireframeState();
}

void Wireframe::updateWireframeState() {
    // The conversion must run once per switch: a second run would take the pairs for triangles and
    // lengthen the list again.
    if (m_bNowONState == ON) return;
    for (auto& info : m_OrignalMeshInfoList) {
        if (ON)
            polygonToTriangleLine(*info.mesh);
        else
            info.mesh->m_Indices = info.indices, info.mesh->m_Parts = info.parts;
    }
    for (auto& [renderer, materials] : m_OrignalRendererInfoList)
        if (renderer) renderer->m_SharedMaterials = ON ? std::vector{m_WireframeMaterial} : materials;
    m_bNowONState = ON;
}
