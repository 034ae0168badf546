#pragma once
#include "engine/render/Renderer.h"
#include "framework/layout/WyxSprite.h"

class Camera;

// One buffer of a mesh that is made anew every frame.
class MeshData {
public:
    MeshPtr mMesh = std::make_shared<Mesh>();
    std::vector<MeshVertex> mVertices;
    std::vector<uint16_t> mTriangles;
    void Clear();
    int32_t triIndex() const { return static_cast<int32_t>(mVertices.size()); }
};

class DoubleBufferMesh {
public:
    std::array<MeshPtr, 2> mMesh{std::make_shared<Mesh>(), std::make_shared<Mesh>()};
    int32_t mCurrentId = 0;
    void Swap();
    const MeshPtr& GetActiveMesh() const { return mMesh[mCurrentId]; }
    void Destroy() { mMesh = {}; }
};

// Turns the sprites queued in a frame into one mesh.
class WyxMeshSpriteObject : public Component {
public:
    std::vector<MaterialPtr> materialPrefab;  // by WyxSpriteRenderType
    std::array<MeshData, 2> mMeshData;
    int32_t mBufferId = 0;
    int32_t mSpriteRenderType = -1;

    void SetRenderType(int32_t type);
    void SetTexture(TexturePtr texture);
    void SetRenderQueue(int32_t renderQueue);
    MaterialPtr GetMaterial() const;
    int32_t GetVertexCount() const { return mMeshData[mBufferId].triIndex(); }
    void Clear();
    void AddSprite(const WyxSprite& sprite);
    void Awake() override;
    void Update() override;

private:
    Ref<MeshRenderer> mMeshRenderer;
    std::vector<MaterialPtr> mMaterials;
};

// Draws many sprites with few calls: one group for each texture, render type and render queue.
class WyxMeshSpriteManager : public Component {
public:
    static constexpr int32_t RESERVE_OBJECT_GROUP_COUNT = 16;
    static inline Ref<WyxMeshSpriteManager> instance;

    struct ObjectInfo {
        TexturePtr texture;  // none: free in this frame
        WyxSpriteRenderType renderType = WyxSpriteRenderType::Default;
        Ref<WyxMeshSpriteObject> meshSprite;
        int32_t layer = 0, renderQueue = 0;
        void Reset() { texture = nullptr, renderType = WyxSpriteRenderType::Default; }
        bool Equals(const WyxSprite& sprite) const;
        void SetLayer(int32_t to);
    };
    std::vector<MaterialPtr> m_Materials;  // of the groups, by render type
    std::vector<ObjectInfo> mObjList;
    Ref<Camera> mCamera;
    int32_t mLayerNumber = 0;
    Ref<SceneObject> mObjectRoot;

    void SetGameObjectLayerNumber(int32_t layerNumber);
    void AddSprite(const WyxSprite& sprite, bool isNewGroup = false);
    void AddSpriteNewGroup(const WyxSprite& sprite) { AddSprite(sprite, true); }
    void Clear();
    void DebugDisplay(float /*x*/, float /*y*/) {}
    ObjectInfo& CreateSpriteObject();
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    void UpdateCameraSize();
    void EnqueueSprite(ObjectInfo& group, const WyxSprite& sprite);
};
