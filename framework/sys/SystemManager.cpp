/*
 * Each function here only passes its own name to NotBuilt, so none of them changes the screen
 * sizes, safe area or flags that the class keeps.
 */
#include "framework/sys/SystemManager.h"

void SystemManager::Create() { NotBuilt("SystemManager::Create"); }
void SystemManager::AddToSystemGroup(SceneObject*) { NotBuilt("SystemManager::AddToSystemGroup"); }
bool SystemManager::IsExistGameObject(const std::string&) {
    NotBuilt("SystemManager::IsExistGameObject");
    // Empty braces give false here and a null pointer in PoolMan::Create.
    return {};
}
// This body leaves the four references as the caller set them.
void SystemManager::GetAndroidSafeArea(float&, float&, float&, float&) {
    NotBuilt("SystemManager::GetAndroidSafeArea");
}
void SystemManager::SetIPhoneX(bool) { NotBuilt("SystemManager::SetIPhoneX"); }
void SystemManager::UpdateScreenSize() { NotBuilt("SystemManager::UpdateScreenSize"); }
void SystemManager::ResetGcMemoryProfile() { NotBuilt("SystemManager::ResetGcMemoryProfile"); }
void SystemManager::SetAndroidSafeArea(const std::string&) { NotBuilt("SystemManager::SetAndroidSafeArea"); }
void SystemManager::Awake() { NotBuilt("SystemManager::Awake"); }
void SystemManager::Update() { NotBuilt("SystemManager::Update"); }
SceneObject* PoolMan::Create() {
    NotBuilt("PoolMan::Create");
    return {};
}
