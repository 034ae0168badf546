/*
 * Collects sprites into quads, grouped so that one mesh and one material serve many of them.
 * AddSprite of the manager picks or makes a group, and the group's object appends the quad to the
 * buffer being filled. The object's Update hands that buffer to its renderer and turns to the
 * other one. The manager's Update marks the groups as free by dropping their textures, so a sprite
 * that is to stay visible has to be queued again in each frame.
 */
#include "framework/layout/WyxMeshSpriteManager.h"

#include <stdexcept>

#include "engine/render/Camera.h"
#include "framework/sys/SystemManager.h"

void MeshData::Clear() {
    // Only the lists are emptied; mMesh keeps its contents, as a renderer may still show it.
    mVertices.clear();
    mTriangles.clear();
}

void DoubleBufferMesh::Swap() {
    mCurrentId ^= 1;
    // The slots are empty after Destroy, hence the check.
    if (mMesh[mCurrentId]) mMesh[mCurrentId]->Clear();
}

void WyxMeshSpriteObject::Awake() {
    mMeshRenderer = Owner()->GetOrAdd<MeshRenderer>();
    // Copies, because texture and render queue are set on the material and must not reach other
    // groups.
    for (auto& material : materialPrefab) mMaterials.push_back(material->Copy());
    // The order gives each material the index of its render type, which SetRenderType relies on.
    if (mMaterials.empty())
        for (int32_t type : {WyxSpriteRenderType::Default, WyxSpriteRenderType::Add, WyxSpriteRenderType::Monochrome})
            mMaterials.push_back(std::make_shared<Material>(WyxSprite::Pass(type)));
    mMeshRenderer->m_SharedMaterials = {mMaterials[0]};
}

void WyxMeshSpriteObject::SetRenderType(int32_t type) {
    if (type == mSpriteRenderType) return;
    // A type without a material throws here, before the new type is stored.
    mMeshRenderer->m_SharedMaterials = {mMaterials.at(type)};
    mSpriteRenderType = type;
}
MaterialPtr WyxMeshSpriteObject::GetMaterial() const {
    auto& materials = mMeshRenderer->m_SharedMaterials;
    return materials.empty() ? nullptr : materials[0];
}
void WyxMeshSpriteObject::SetTexture(TexturePtr texture) {
    if (auto material = GetMaterial()) material->SetMainTexture(std::move(texture));
}
void WyxMeshSpriteObject::SetRenderQueue(int32_t renderQueue) {
    if (auto material = GetMaterial()) material->SetRenderQueue(renderQueue);
}
void WyxMeshSpriteObject::Clear() {
    mMeshRenderer->m_SharedMaterials.clear();
    // Without this reset, SetRenderType would return early for the same type and the renderer
    // would stay without a material.
    mSpriteRenderType = -1;
}

void WyxMeshSpriteObject::AddSprite(const WyxSprite& sprite) {
    auto& buffer = mMeshData[mBufferId];
    // The last quad accepted starts at 65000 and ends at 65003, still within 16 bits; further
    // sprites of the frame are dropped.
    if (buffer.triIndex() > 65000) return;  // a mesh counts its vertices in 16 bits
    auto first = static_cast<uint16_t>(buffer.triIndex());
    Vec2 half = SystemManager::BaseScreenHalfSize, from = sprite.m_UV.pos, to = from + sprite.m_UV.size;
    const Vec2 corners[] = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
    const Vec2 uvs[] = {{from.x, to.y}, {to.x, to.y}, {from.x, from.y}, {to.x, from.y}};
    for (int i = 0; i < 4; ++i) {
        // From pixels with the origin in the upper left and y down to the screen's middle with y
        // up: with a half size of 640 by 360, (0, 0) becomes (-640, 360).
        Vec2 at = sprite.mMtx * corners[i];
        buffer.mVertices.push_back({{at.x - half.x, half.y - at.y}, sprite.mBaseColor, uvs[i], {}});
    }
    // Both triangles wind the same way. A second sprite, with first at 4, gets 4, 5, 6 and 5, 7,
    // 6.
    for (int corner : {0, 1, 2, 1, 3, 2}) buffer.mTriangles.push_back(static_cast<uint16_t>(first + corner));
}

void WyxMeshSpriteObject::Update() {
    auto& filled = mMeshData[mBufferId];
    filled.mMesh->Clear();
    filled.mMesh->m_Vertices = filled.mVertices;
    filled.mMesh->m_Indices = filled.mTriangles;
    // The renderer keeps this mesh until the next Update, while new sprites go to the other
    // buffer. A frame without sprites yields an empty mesh.
    mMeshRenderer->m_Mesh = filled.mMesh;
    mBufferId ^= 1;
    mMeshData[mBufferId].Clear();
}

bool WyxMeshSpriteManager::ObjectInfo::Equals(const WyxSprite& sprite) const {
    return texture == sprite.texture() && renderType == sprite.renderType && renderQueue == sprite.renderQueue();
}
void WyxMeshSpriteManager::ObjectInfo::SetLayer(int32_t to) {
    layer = to;
    meshSprite->Owner()->SetLayer(to);
}

void WyxMeshSpriteManager::Awake() {
    instance = this;
    mCamera = Get<Camera>();
    if (!mCamera) throw std::logic_error("Camera component isn't exist");
    UpdateCameraSize();
    SetGameObjectLayerNumber(0);
    mObjectRoot = SceneObject::Create("WyxMeshSpriteObject(Root)");
    SystemManager::AddToSystemGroup(mObjectRoot);
    // The root and the layer number have to be set by now, since CreateSpriteObject uses both.
    for (int32_t i = 0; i < RESERVE_OBJECT_GROUP_COUNT; ++i) CreateSpriteObject();
}
void WyxMeshSpriteManager::Start() { SystemManager::AddToSystemGroup(Owner()); }
void WyxMeshSpriteManager::Update() {
    UpdateCameraSize();
    for (auto& group : mObjList) group.Reset();
}

void WyxMeshSpriteManager::UpdateCameraSize() {
    if (!mCamera) return;
    mCamera->m_Orthographic = true;
    // The size is half the visible height. If the base were 1280 by 720, a 4:3 screen would get
    // 1280 / 1.333 * 0.5 = 480 so that the full width fits; a wider screen keeps 360.
    mCamera->m_OrthographicSize = SystemManager::ScreenAspect < SystemManager::BaseAspect
                                      ? SystemManager::BaseScreenSize.x / SystemManager::ScreenAspect * 0.5f
                                      : SystemManager::BaseScreenHalfSize.y;
}

void WyxMeshSpriteManager::SetGameObjectLayerNumber(int32_t layerNumber) {
    mLayerNumber = layerNumber;
    // The mask keeps the shift below 32. Existing groups take over the new layer when their next
    // sprite is queued.
    if (mCamera) mCamera->m_CullingMask = 1u << (layerNumber & 31);
}

// The result points into mObjList and may dangle once another group is added, so use it at once.
WyxMeshSpriteManager::ObjectInfo& WyxMeshSpriteManager::CreateSpriteObject() {
    auto* object = SceneObject::Create("WyxMeshSpriteObject", mObjectRoot);
    object->SetLayer(mLayerNumber);
    auto& group = mObjList.emplace_back();
    group.meshSprite =
        object->Add<WyxMeshSpriteObject>([this](WyxMeshSpriteObject& made) { made.materialPrefab = m_Materials; });
    return group;
}

void WyxMeshSpriteManager::AddSprite(const WyxSprite& sprite, bool isNewGroup) {
    ObjectInfo* group = nullptr;
    // A matching group is preferred to a free one, so that equal sprites share a mesh; isNewGroup
    // passes over both searches.
    for (auto& each : mObjList)
        if (!isNewGroup && !group && each.Equals(sprite)) group = &each;
    for (auto& each : mObjList)
        if (!isNewGroup && !group && !each.texture) group = &each;
    EnqueueSprite(group ? *group : CreateSpriteObject(), sprite);
}

void WyxMeshSpriteManager::EnqueueSprite(ObjectInfo& group, const WyxSprite& sprite) {
    group.texture = sprite.texture();
    group.renderType = sprite.renderType;
    group.renderQueue = sprite.renderQueue();
    group.SetLayer(mLayerNumber);
    // This comes before texture and queue, which are written to the material the renderer holds at
    // that moment.
    group.meshSprite->SetRenderType(sprite.renderType);
    group.meshSprite->SetTexture(group.texture);
    group.meshSprite->SetRenderQueue(group.renderQueue);
    group.meshSprite->AddSprite(sprite);
}

void WyxMeshSpriteManager::Clear() {
    for (auto& group : mObjList) group.meshSprite->Clear();
}
