#include "presentation/CutScenePlayPrefab.h"

void CutScenePlayPrefab::PreLoad(SceneObject*, SceneObject*, float, float, const std::string&, const std::string&) {
    NotBuilt("CutScenePlayPrefab::PreLoad");
}
bool CutScenePlayPrefab::IsReady() const {
    NotBuilt("CutScenePlayPrefab::IsReady");
    return true;
}
void CutScenePlayPrefab::Play() { NotBuilt("CutScenePlayPrefab::Play"); }
bool CutScenePlayPrefab::IsPlayEnd() const {
    NotBuilt("CutScenePlayPrefab::IsPlayEnd");
    return true;
}
void CutScenePlayPrefab::StopAllSound() { NotBuilt("CutScenePlayPrefab::StopAllSound"); }
