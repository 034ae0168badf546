#include "features/home/TownCamera.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/scene/ScenePlayer.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CameraAnimManager.h"
#include "ui/ComInput.h"
#include "ui/InputManager.h"

namespace {
constexpr float DEGREES = 1 / DEGREES_TO_RADIANS;
float Yaw(Vec3 ahead) { return std::hypot(ahead.x, ahead.z) < 1e-7f ? 0 : std::atan2(ahead.x, -ahead.z) * DEGREES; }
float Pitch(Vec3 ahead) { return std::atan2(-ahead.y, -ahead.z) * DEGREES; }
// A step that stays within both ends, and none away from them when it is beyond.
float Step(float step, float least, float most) {
    return (step > 0 && most < 0) || (step < 0 && least > 0) ? 0 : std::clamp(step, least, most);
}
Vec2 Finger() {
    int32_t x = 0, y = 0;
    ComInput::Instance()->GetTouchPos(x, y);
    return {float(x), float(y)};
}
}  // namespace

TownCamera::TownCamera(std::function<void()> moved)
    : m_Moved(std::move(moved)), m_VelmorCameraManager(New<CameraAnimManager>()) {}
TownCamera::~TownCamera() = default;
void TownCamera::Release() { UtilGame::SafeRelease(m_VelmorCameraManager); }

void TownCamera::Find() {
    auto* places = ScenePlayer::Find("UiPositionList");
    auto* stage = ScenePlayer::Find("StageCamera");
    m_UiPositionList = places ? places->Get<UiPositionList>() : nullptr;
    if (auto* camera = stage ? stage->Get<Camera>() : nullptr) m_VelmorCameraManager->Initialise(camera, -1);
}

// --- Where it is

Camera* TownCamera::Target() const {
    return m_VelmorCameraManager ? m_VelmorCameraManager->GetTargetCamera() : nullptr;
}
Vec3 TownCamera::Place() const { return Target() ? Target()->Owner()->Position() : Vec3(); }
Vec3 TownCamera::Ahead() const { return Target() ? Target()->Owner()->Rotation().Rotate({0, 0, 1}) : Vec3(0, 0, -1); }
float TownCamera::FoV() const { return Target() ? Target()->m_FieldOfView : 0; }

Vec2 TownCamera::OnScreen(Vec3 point) const {
    return m_VelmorCameraManager->GetScreenPosAtWorldPos(point, GameUpdateTypes::eCanvasType::TOP);
}

void TownCamera::Show(const UiPositionList::sCameraData& view) {
    m_VelmorCameraManager->SetCameraPosition(view.m_CameraPosition);
    m_VelmorCameraManager->SetCameraRotate(view.m_CameraRotation);
    SetFoV(view.m_FieldOfView);
}
void TownCamera::SetFoV(float angle) { m_VelmorCameraManager->SetCameraFoV(angle); }
void TownCamera::LookAt(Vec3 point) {
    const Vec3 way = point - Place();
    if (way.Length() < 1e-5f) return;
    m_VelmorCameraManager->SetCameraRotate(
        {-std::atan2(way.y, std::hypot(way.x, way.z)) * DEGREES, std::atan2(way.x, way.z) * DEGREES, 0});
}

// --- Flights

TownCamera::sCameraArgument& TownCamera::Fly(float seconds) {
    m_CameraMoveFlag = true;
    m_CameraMoveFrame = seconds;
    return m_CameraArgument = {};
}

void TownCamera::ContMain() {
    if (m_CameraMoveFlag) ContFlight();
    if (m_SlideFlag) ContSlide();
}

void TownCamera::ContFlight() {
    auto& move = m_CameraArgument;
    move.m_CameraAnimTime = std::min(move.m_CameraAnimTime + GameUpdate::GetFrameSec(), m_CameraMoveFrame);
    m_CameraMoveFlag = move.m_CameraAnimTime < m_CameraMoveFrame;
    const float t = m_CameraMoveFrame > 0 ? move.m_CameraAnimTime / m_CameraMoveFrame : 1;
    auto& camera = *m_VelmorCameraManager;
    if (move.m_CameraPositionList) camera.SetCameraPosition(move.m_CameraPositionList->Evaluate(t));
    if (move.m_CameraRotationList) camera.SetCameraRotate(move.m_CameraRotationList->Evaluate(t));
    if (move.m_CameraFoV) camera.SetCameraFoV(move.m_CameraFoV->Evaluate(t).x);
    if (auto& way = move.m_CameraPositionVec) camera.SetCameraPosition(Lerp((*way)[0], (*way)[1], t));
    if (auto& way = move.m_CameraRotationVec) camera.SetCameraRotate(Lerp((*way)[0], (*way)[1], t));
    if (auto& way = move.m_CameraFoVVec) camera.SetCameraFoV(Lerp((*way)[0], (*way)[1], t));
    if (auto action = std::exchange(move.m_MoveCameraAction, nullptr)) {  // it may begin another flight
        action(t);
        if (!move.m_MoveCameraAction && m_CameraMoveFlag) move.m_MoveCameraAction = std::move(action);
    }
    m_Moved();
}

// --- Looking around

void TownCamera::Turn(float yaw, float pitch) {
    const Vec3 center = m_UiPositionList->GetCenterPoint();
    m_VelmorCameraManager->SetCameraPosition(
        Quat::Euler({pitch, 0, 0}).Rotate(Quat::Euler({0, yaw, 0}).Rotate(Place() - center)) + center);
    LookAt(center);
    m_Moved();
}

void TownCamera::InitMoveMap() { m_PrevTapPos = Finger(); }

void TownCamera::MoveMap() {
    if (!*this) return;
    const auto& limit = m_UiPositionList->GetCameraAngleLimit();
    const Vec2 now = Finger(), moved = (m_PrevTapPos - now) / 30;
    const float yaw = Yaw(Ahead()), pitch = Pitch(Ahead());
    m_PrevTapPos = now;
    Turn(-Step(moved.x, limit.LEFT - yaw, limit.RIGHT - yaw), Step(moved.y, pitch - limit.UP, pitch - limit.DOWN));
}

void TownCamera::Slide() {
    m_SlideFlag = static_cast<bool>(*this);
    m_SlideVec = InputManager::Instance() ? InputManager::Instance()->GetMoveDelta(0).XY() : Vec2();
}

void TownCamera::ContSlide() {
    const auto& limit = m_UiPositionList->GetCameraAngleLimit();
    const float yaw = Yaw(Ahead()), pitch = Pitch(Ahead());
    Turn(Step(m_SlideVec.x / 50, yaw - limit.RIGHT, yaw - limit.LEFT),
         -Step(m_SlideVec.y / 100, limit.DOWN - pitch, limit.UP - pitch));
    m_SlideVec = m_SlideVec / 2;
    if (m_SlideVec.Length() < 1) m_SlideFlag = false;
}
