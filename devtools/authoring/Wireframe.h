#pragma once
#include "engine/render/Renderer.h"

// While it is on, the meshes below its object are drawn as lines. Those that come later are left alone.
class Wireframe : public Component {
public:
    struct OriginalMeshInfo {
        MeshPtr mesh;
        std::vector<uint16_t> indices;
        std::vector<Mesh::Part> parts;
    };
    struct OriginalRendererInfo {
        Ref<Renderer> renderer;
        std::vector<MaterialPtr> materialArray;
    };
    bool ON = false;
    void updateWireframeState();

    // Pairs of indices in place of the triangles: all edges, or two of each triangle.
    static void polygonToTriangleLine(Mesh& mesh);
    static void polygonToTwoEdgeLine(Mesh& mesh);
    void wireframeSetting(Mesh& mesh, Renderer& renderer);
    void wireframeSettingTwoEdge(Mesh& mesh, Renderer& renderer);

    void Start() override;
    void Update() override { updateWireframeState(); }

private:
    bool m_bNowONState = false;
    MaterialPtr m_WireframeMaterial;
    std::vector<OriginalMeshInfo> m_OrignalMeshInfoList;
    std::vector<OriginalRendererInfo> m_OrignalRendererInfoList;
};
