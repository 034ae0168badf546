#include "presentation/ModSpine.h"

#include "engine/skeleton/SkelPlayer.h"

SceneObject* ModSpine::CreateFromAssetbundle(const std::string& path, const std::string& pre_name) {
    return SpinePool::Prefab::Get(path, pre_name);
}
bool ModSpine::IsLoading() { return SpinePool::Prefab::isLoading(); }
ModSpine* ModSpine::Create(SceneObject*, bool, const std::string&, Effects) {
    NotBuilt("ModSpine::Create");
    return nullptr;
}
ModSpine* ModSpine::Create(SceneObject*, Vec3, const Quat&, bool, Effects, eCategory) {
    NotBuilt("ModSpine::Create");
    return nullptr;
}
void ModSpine::Delete() { NotBuilt("ModSpine::Delete"); }
Vec3 ModSpine::Position() const { return Owner()->Position(); }
void ModSpine::SetPosition(Vec3 position) { Owner()->SetPosition(position); }
Vec3 ModSpine::LocalPosition() const { return Owner()->LocalPosition(); }
void ModSpine::SetLocalPosition(Vec3 position) { Owner()->SetLocalPosition(position); }
Quat ModSpine::Rotation() const { return Owner()->Rotation(); }
void ModSpine::SetRotation(const Quat& rotation) { Owner()->SetRotation(rotation); }
Vec3 ModSpine::RotationXYZ() const { return Owner()->Rotation().EulerDegrees(); }
void ModSpine::SetRotationXYZ(Vec3 degrees) { Owner()->SetRotation(Quat::Euler(degrees)); }
Vec3 ModSpine::LocalScale() const { return Owner()->LocalScale(); }
void ModSpine::SetLocalScale(Vec3 scale) { Owner()->SetLocalScale(scale); }
void ModSpine::SetLayer(int32_t layer) { Owner()->SetLayerBelow(layer); }
int32_t ModSpine::GetLayer() const { return Owner()->Layer(); }
void ModSpine::SetActive(bool active) { Owner()->SetActive(active); }
void ModSpine::SetOrderInLayer(int32_t) { NotBuilt("ModSpine::SetOrderInLayer"); }
bool ModSpine::ChkSkin(const std::string&) const {
    NotBuilt("ModSpine::ChkSkin");
    return false;
}
void ModSpine::SetSkin(const std::string&) { NotBuilt("ModSpine::SetSkin"); }
void ModSpine::SetAnimation(const std::string&, bool, const std::string&, eAnimUseType) {
    NotBuilt("ModSpine::SetAnimation");
}
void ModSpine::SetNextAnimation(const std::string&, bool, const std::string&, eAnimUseType) {
    NotBuilt("ModSpine::SetNextAnimation");
}
SkelBone* ModSpine::GetNode(const std::string&) const {
    NotBuilt("ModSpine::GetNode");
    return nullptr;
}
SkelSlot* ModSpine::GetSlot(const std::string&) const {
    NotBuilt("ModSpine::GetSlot");
    return nullptr;
}
void ModSpine::SetBlinkData(const std::vector<std::string>&) { NotBuilt("ModSpine::SetBlinkData"); }
Vec2 SpineParentBase::GetSlotPos(const SkelSlot*) {
    NotBuilt("SpineParentBase::GetSlotPos");
    return {};
}
