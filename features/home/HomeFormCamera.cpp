#include <algorithm>

#include "assets/GameSound.h"
#include "data/player/GameUser.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "features/dispatch/DispatchStack.h"
#include "features/home/HomeLayoutRootForm.h"
#include "features/home/MenuHomeStack.h"
#include "features/shop/shrine/ShrineStack.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "presentation/CameraAnimManager.h"
#include "ui/ComInput.h"
#include "ui/GameUiSpine.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

namespace {
constexpr float DEGREES = 1 / DEGREES_TO_RADIANS;

// Moves every frame of a flight until it says that it is done.
template <class F>
std::function<void(float)> Once(F act) {
    return [act = std::move(act), done = false](float t) mutable { done = done || act(t); };
}
Math::CurveBezier3 FoV(float from, float to) { return {{from, 0, 0}, {to, 0, 0}, {to, 0, 0}, {to, 0, 0}}; }
}  // namespace

// --- The town's camera

Vec3 HomeLayoutRootForm::CameraPlace() const {
    Camera* camera = m_VelmorCameraManager ? m_VelmorCameraManager->GetTargetCamera() : nullptr;
    return camera ? camera->Owner()->Position() : Vec3();
}
Vec3 HomeLayoutRootForm::CameraAhead() const {
    Camera* camera = m_VelmorCameraManager ? m_VelmorCameraManager->GetTargetCamera() : nullptr;
    return camera ? camera->Owner()->Rotation().Rotate({0, 0, 1}) : Vec3(0, 0, -1);
}
float HomeLayoutRootForm::CameraFoV() const {
    Camera* camera = m_VelmorCameraManager ? m_VelmorCameraManager->GetTargetCamera() : nullptr;
    return camera ? camera->m_FieldOfView : 0;
}
void HomeLayoutRootForm::LookAt(Vec3 point) {
    const Vec3 way = point - CameraPlace();
    if (way.Length() < 1e-5f) return;
    m_VelmorCameraManager->SetCameraRotate(
        {-std::atan2(way.y, std::hypot(way.x, way.z)) * DEGREES, std::atan2(way.x, way.z) * DEGREES, 0});
}

void HomeLayoutRootForm::MoveCameraInit() {
    m_CameraArgument.Reset();
    m_CameraMoveFlag = true;
    m_BarsOff.Set(true);
}

void HomeLayoutRootForm::MoveToTown(bool shrine) {
    if (!m_UiPositionList || !m_VelmorCameraManager->GetTargetCamera()) return;
    const auto& flight = m_UiPositionList->GetTransitCamera();
    const auto& view = m_UiPositionList->GetTownCameraPosition(0);
    MoveCameraInit();
    m_TranScene = Tab::SCENE_DISPATCH;
    m_CameraMoveFrame = flight.CAMERA_MOVE_TIME * 0.4f;
    const Vec3 turn = m_VelmorCameraManager->GetTargetCamera()->Owner()->LocalEuler();
    // The short way round.
    const auto near = [](float angle, float to) { return to + std::remainder(angle - to, 360.0f); };
    const Vec3& end = view.m_CameraRotation;
    m_CameraArgument.m_CameraPositionVec = {CameraPlace(), view.m_CameraPosition};
    m_CameraArgument.m_CameraRotationVec = {Vec3(near(turn.x, end.x), near(turn.y, end.y), near(turn.z, end.z)), end};
    m_CameraArgument.m_CameraFoVVec = {CameraFoV(), view.m_FieldOfView};
    m_CameraArgument.m_MoveCameraAction = Once([shrine, open = flight.FADE_START_TIME](float t) {
        if (t <= open) return false;
        GameSound::Instance()->PlayBgm(eBgm::CONF_TOP);
        MenuMan::MenuStackPush(shrine ? Ptr<MenuStackBase>(New<ShrineStack>())
                                      : Ptr<MenuStackBase>(New<DispatchStack>()));
        DispatchStack::EventFlag = false;
        DispatchStack::SetNowSelectArea(-1);
        DispatchStack::NowSelectTenant = -1;
        return true;
    });
}

void HomeLayoutRootForm::MoveHomeCamera() {
    if (!m_UiPositionList || !m_VelmorCameraManager || !m_VelmorCameraManager->GetTargetCamera()) return;
    MoveCameraInit();
    if (!GameUser::m_GuildFlag) CloseGuildCorner();
    const auto& flight = m_UiPositionList->GetTransitCamera();
    const auto& view = m_UiPositionList->GetCameraData(0);
    const Vec3 place = CameraPlace(), seen = place + CameraAhead() * 3;
    const float fov =
        MenuHomeStack::TownMode ? m_UiPositionList->GetQuestCameraPosition(0).m_FieldOfView : view.m_FieldOfView;
    m_TranScene = Tab::NONE;
    m_CameraMoveFrame = flight.CAMERA_MOVE_QUICKLY;
    m_CameraArgument.m_CameraPositionList = {place, place, place, view.m_CameraPosition};
    m_CameraArgument.m_CameraFoV = FoV(CameraFoV(), fov);
    m_CameraArgument.m_MoveCameraAction = [this, seen, center = m_UiPositionList->GetCenterPoint(),
                                           open = flight.FADE_START_TIME, touched = false](float t) mutable {
        LookAt(Lerp(seen, center, 2 * t));
        SetIconPosition();
        if (t > open && !std::exchange(touched, true)) m_MenuButton->SetEnableTouch(true);
    };
}

void HomeLayoutRootForm::MoveCameraTransit(Vec3 target_pos, int32_t tran_type) {
    if (!m_UiPositionList || !m_VelmorCameraManager->GetTargetCamera()) return;
    CloseForFlight();
    if (!MenuHomeStack::TownMode) SetInOutHomeLayoutAnim(false, false);
    m_HomeLayout->m_TownBanner->SetInOutAnimOutReq();
    for (auto* state : {&m_MapInOut, &m_miniMapInOut})
        if (*state != eMapInOut::OUT_END) *state = eMapInOut::OUT;
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
    m_BarHidden.Set(true);

    const auto& flight = m_UiPositionList->GetTransitCamera();
    MoveCameraInit();
    m_CameraMoveFrame = flight.CAMERA_MOVE_TIME;
    const Vec3 place = CameraPlace(), end{target_pos.x, flight.CAMERA_UNDER, target_pos.z};
    const Vec3 way = end - place, high{(target_pos.x + place.x) / 2, flight.CAMERA_HIGH, (target_pos.z + place.z) / 2};
    const Vec3 beyond = end + (way.Length() > 1e-5f ? way / way.Length() : Vec3()) * 0.1f;
    m_CameraArgument.m_CameraPositionList = {place, high, high, end};
    const size_t area = size_t(std::max(GameUser::m_AreaIndex - 1, 0));
    const auto& views = m_UiPositionList->m_CameraDataList;
    const float fov = views[std::min(area, views.size() - 1)].m_FieldOfView;
    m_CameraArgument.m_CameraFoV = FoV(fov, fov);
    const Math::CurveBezier3 seen(m_UiPositionList->GetCenterPoint(), beyond, beyond, beyond);
    m_CameraArgument.m_MoveCameraAction = [this, seen, tran_type, open = flight.FADE_START_TIME](float t) {
        LookAt(seen.Evaluate(t));
        if (t <= open) return;
        if (m_TranScene == Tab::SCENE_EVENT)
            SceneHome::Transition(static_cast<SceneHome::eSceneTranType>(tran_type ? tran_type : m_EventTranType));
        else
            SceneHome::Transition(m_TranScene, m_TranArgument, false);
    };
    GameSound::Instance()->PlaySeSys(eSeSys::HOME_SLIDE);
}

bool HomeLayoutRootForm::MoveQuestCamera() {
    Camera* camera = m_VelmorCameraManager ? m_VelmorCameraManager->GetTargetCamera() : nullptr;
    if (!m_UiPositionList || !camera) return true;
    if (m_CameraMoveFlag) return m_StartEventScriptFlag;
    constexpr float SECONDS = 2;
    CloseForFlight();
    if (!MenuHomeStack::TownMode) ForCorners([](Layout& layout) { layout.SetInOutAnimOutReq(); });
    m_HomeLayout->m_TownBanner->SetInOutAnimOutReq();
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
    m_ChatHidden.Set(true);
    camera->m_Near = 0.01f;

    const auto& flight = m_UiPositionList->GetTransitCamera();
    const Vec3 icon = m_UiPositionList->GetQuestIconPosition(m_QuestPosition).m_Position, place = CameraPlace();
    const bool there = icon.Length() < 1e-5f;
    const Vec3 high = there ? place : Vec3((icon.x + place.x) / 2, flight.CAMERA_HIGH, (icon.z + place.z) / 2),
               end = there ? place : Vec3(icon.x, flight.CAMERA_UNDER, icon.z);
    MoveCameraInit();
    m_CameraMoveFrame = SECONDS;
    m_CameraArgument.m_CameraPositionList = {place, high, high, end};
    m_CameraArgument.m_CameraFoV = FoV(CameraFoV(), m_UiPositionList->GetQuestCameraPosition(0).m_FieldOfView);
    const Vec3 center = m_UiPositionList->GetCenterPoint();
    m_CameraArgument.m_MoveCameraAction = [this, camera = Ref<Camera>(camera),
                                           seen = Math::CurveBezier3(center, center, end, end),
                                           story = flight.EVENTSCRIPT_START_TIME](float t) {
        LookAt(seen.Evaluate(t));
        if (t > story) m_StartEventScriptFlag = true;
        if (!m_CameraMoveFlag && camera) camera->SetEnabled(false);
    };
    GameSound::Instance()->PlaySeSys(eSeSys::STORY_UI_SLIDE);
    return m_StartEventScriptFlag;
}

// --- The home screen and the town's view

void HomeLayoutRootForm::PlayTownBanner(bool is_in, bool no_anim) {
    const char* end = is_in ? "st_in" : "st_out";
    m_HomeLayout->m_TownBanner->SetInOutAnimReq(no_anim ? end : is_in ? "go_in" : "go_out", end);
}

void HomeLayoutRootForm::BackFromTown() {
    if (!m_CameraMoveFlag) ChangeTownMode(false, false);
}

void HomeLayoutRootForm::ChangeTownMode(bool is_town, bool no_anim) {
    if (!HasLayouts()) return;
    const eMapInOut in = no_anim ? eMapInOut::IN_END : eMapInOut::IN,
                    out = no_anim ? eMapInOut::OUT_END : eMapInOut::OUT;
    auto* header = HomeResource::Instance();
    const bool changes = is_town != MenuHomeStack::TownMode;
    if (!changes) ForIcons([](Layout& icon) { icon.SetInOutAnimReq("st_dummy", "st_dummy"); });
    m_MapInOut = is_town ? in : changes ? out : eMapInOut::OUT_END;
    m_miniMapInOut = !is_town ? in : changes ? out : eMapInOut::OUT_END;
    SetInOutHomeLayoutAnim(!is_town, no_anim || (is_town && !changes));
    if (!is_town) PlayTownBanner(false, no_anim);
    if (changes) {
        if (m_UiPositionList) {
            MoveCameraInit();
            m_CameraMoveFrame = m_UiPositionList->GetTransitCamera().CAMERA_MOVE_QUICKLY;
            m_CameraArgument.m_CameraFoV = FoV(CameraFoV(), (is_town ? m_UiPositionList->GetQuestCameraPosition(0)
                                                                     : m_UiPositionList->GetCameraData(0))
                                                                .m_FieldOfView);
        }
        if (is_town)
            m_TownBackKey.Set(Late(this, &HomeLayoutRootForm::BackFromTown));
        else
            m_TownBackKey.Clear();
        GameSound::Instance()->PlaySeSys(is_town ? eSeSys::OPEN : eSeSys::CLOSE);
    }
    if (header) header->ChangeLayout(is_town);
    if (is_town) {
        m_TownHeaderBack.Set(Late(this, &HomeLayoutRootForm::BackFromTown));
        PlayTownBanner(true, no_anim);
    } else {
        m_TownHeaderBack.Clear();
        SetHomeLayoutRaycast(true);
        if (header) header->SetButtonActive(true, Type::Btn00);
    }
    for (auto& icon : m_HomeLayout->m_MapIcon)
        is_town ? icon->SetButtonTouchEnableTempRecover() : icon->SetButtonTouchEnableTempOff();
    for (auto& icon : m_HomeLayout->m_miniMapIcon)
        is_town ? icon->SetButtonTouchEnableTempOff() : icon->SetButtonTouchEnableTempRecover();
    if (no_anim) {
        m_CameraMoveFrame = 0.01f;
        ForIcons([](Layout& icon) { icon.SetInOutAnimReq("st_dummy", "st_dummy"); });
    }
    m_HomeLayout->m_Bg2Layout->SetActive(!is_town);
    MenuHomeStack::TownMode = is_town;
}

// --- Looking around in the town

void HomeLayoutRootForm::TurnTown(float yaw, float pitch) {
    Camera* camera = m_VelmorCameraManager->GetTargetCamera();
    if (!camera || !m_UiPositionList) return;
    const Vec3 center = m_UiPositionList->GetCenterPoint();
    const Vec3 place =
        Quat::Euler({pitch, 0, 0}).Rotate(Quat::Euler({0, yaw, 0}).Rotate(CameraPlace() - center)) + center;
    m_VelmorCameraManager->SetCameraPosition(place);
    LookAt(center);
    SetIconPosition();
}

void HomeLayoutRootForm::InitMoveMap() {
    int32_t x = 0, y = 0;
    ComInput::Instance()->GetTouchPos(x, y);
    m_PrevTapPos = {float(x), float(y)};
}

namespace {
float Yaw(Vec3 ahead) { return std::hypot(ahead.x, ahead.z) < 1e-7f ? 0 : std::atan2(ahead.x, -ahead.z) * DEGREES; }
float Pitch(Vec3 ahead) { return std::atan2(-ahead.y, -ahead.z) * DEGREES; }
// A step that stays within both ends, and none away from them when it is beyond.
float Step(float step, float least, float most) {
    return (step > 0 && most < 0) || (step < 0 && least > 0) ? 0 : std::clamp(step, least, most);
}
}  // namespace

void HomeLayoutRootForm::MoveMap() {
    if (!MenuHomeStack::TownMode || !m_UiPositionList) return;
    const auto& limit = m_UiPositionList->GetCameraAngleLimit();
    int32_t x = 0, y = 0;
    ComInput::Instance()->GetTouchPos(x, y);
    const Vec2 now{float(x), float(y)}, moved = (m_PrevTapPos - now) / 30;
    const float yaw = Yaw(CameraAhead()), pitch = Pitch(CameraAhead());
    m_PrevTapPos = now;
    TurnTown(-Step(moved.x, limit.LEFT - yaw, limit.RIGHT - yaw), Step(moved.y, pitch - limit.UP, pitch - limit.DOWN));
}

void HomeLayoutRootForm::ContSlide() {
    if (!m_SlideFlag || !m_UiPositionList) return;
    const auto& limit = m_UiPositionList->GetCameraAngleLimit();
    const float yaw = Yaw(CameraAhead()), pitch = Pitch(CameraAhead());
    TurnTown(Step(m_SlideVec.x / 50, yaw - limit.RIGHT, yaw - limit.LEFT),
             -Step(m_SlideVec.y / 100, limit.DOWN - pitch, limit.UP - pitch));
    m_SlideVec = m_SlideVec / 2;
    if (m_SlideVec.Length() < 1) m_SlideFlag = false;
}
