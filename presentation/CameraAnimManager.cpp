#include "presentation/CameraAnimManager.h"

void CameraAnimManager::Initialise(Camera*, int32_t) { NotBuilt("CameraAnimManager::Initialise"); }
void CameraAnimManager::PasteRenderTexture(RawImageEx*, bool, int32_t, int32_t) {
    NotBuilt("CameraAnimManager::PasteRenderTexture");
}
void CameraAnimManager::SetCameraPosition(Vec3) { NotBuilt("CameraAnimManager::SetCameraPosition"); }
void CameraAnimManager::SetCameraRotate(Vec3) { NotBuilt("CameraAnimManager::SetCameraRotate"); }
void CameraAnimManager::SetCameraFoV(float) { NotBuilt("CameraAnimManager::SetCameraFoV"); }
void CameraAnimManager::SetRelease() { NotBuilt("CameraAnimManager::SetRelease"); }
bool CameraAnimManager::CheckHitRayTarget(Vec3, RayHit&, float) {
    NotBuilt("CameraAnimManager::CheckHitRayTarget");
    return false;
}
Vec2 CameraAnimManager::GetScreenPosAtWorldPos(Vec3, GameUpdateTypes::eCanvasType) {
    NotBuilt("CameraAnimManager::GetScreenPosAtWorldPos");
    return {};
}
