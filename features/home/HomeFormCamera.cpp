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
#include "ui/GameUiSpine.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeResource.h"

namespace {
// Moves every frame of a flight until it says that it is done.
template <class F>
std::function<void(float)> Once(F act) {
    return [act = std::move(act), done = false](float t) mutable { done = done || act(t); };
}
Math::CurveBezier3 FoV(float from, float to) { return {{from, 0, 0}, {to, 0, 0}, {to, 0, 0}, {to, 0, 0}}; }
}  // namespace

// --- Flights over the town

TownCamera::sCameraArgument& HomeLayoutRootForm::MoveCameraInit(float seconds) {
    m_BarsOff.Set(true);
    return m_Camera.Fly(seconds);
}

void HomeLayoutRootForm::MoveToTown(bool shrine) {
    if (!m_Camera) return;
    const auto& flight = m_Camera.Places().GetTransitCamera();
    const auto& view = m_Camera.Places().GetTownCameraPosition(0);
    m_TranScene = Tab::SCENE_DISPATCH;
    const Vec3 turn = m_Camera.Target()->Owner()->LocalEuler();
    // The short way round.
    const auto near = [](float angle, float to) { return to + std::remainder(angle - to, 360.0f); };
    const Vec3& end = view.m_CameraRotation;
    auto& move = MoveCameraInit(flight.CAMERA_MOVE_TIME * 0.4f);
    move.m_CameraPositionVec = {m_Camera.Place(), view.m_CameraPosition};
    move.m_CameraRotationVec = {Vec3(near(turn.x, end.x), near(turn.y, end.y), near(turn.z, end.z)), end};
    move.m_CameraFoVVec = {m_Camera.FoV(), view.m_FieldOfView};
    move.m_MoveCameraAction = Once([shrine, open = flight.FADE_START_TIME](float t) {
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
    if (!m_Camera) return;
    if (!GameUser::m_GuildFlag) CloseGuildCorner();
    const auto& flight = m_Camera.Places().GetTransitCamera();
    const auto& view = m_Camera.Places().GetCameraData(0);
    const Vec3 place = m_Camera.Place(), seen = place + m_Camera.Ahead() * 3;
    const float fov =
        MenuHomeStack::TownMode ? m_Camera.Places().GetQuestCameraPosition(0).m_FieldOfView : view.m_FieldOfView;
    m_TranScene = Tab::NONE;
    auto& move = MoveCameraInit(flight.CAMERA_MOVE_QUICKLY);
    move.m_CameraPositionList = {place, place, place, view.m_CameraPosition};
    move.m_CameraFoV = FoV(m_Camera.FoV(), fov);
    move.m_MoveCameraAction = [this, seen, center = m_Camera.Places().GetCenterPoint(), open = flight.FADE_START_TIME,
                               touched = false](float t) mutable {
        m_Camera.LookAt(Lerp(seen, center, 2 * t));
        if (t > open && !std::exchange(touched, true)) m_MenuButton->SetEnableTouch(true);
    };
}

void HomeLayoutRootForm::MoveCameraTransit(Vec3 target_pos, int32_t tran_type) {
    if (!m_Camera) return;
    CloseForFlight();
    if (!MenuHomeStack::TownMode) SetInOutHomeLayoutAnim(false, false);
    m_HomeLayout->m_TownBanner->SetInOutAnimOutReq();
    for (auto* state : {&m_MapInOut, &m_miniMapInOut})
        if (*state != eMapInOut::OUT_END) *state = eMapInOut::OUT;
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
    m_BarHidden.Set(true);

    const auto& flight = m_Camera.Places().GetTransitCamera();
    const Vec3 place = m_Camera.Place(), end{target_pos.x, flight.CAMERA_UNDER, target_pos.z};
    const Vec3 way = end - place, high{(target_pos.x + place.x) / 2, flight.CAMERA_HIGH, (target_pos.z + place.z) / 2};
    const Vec3 beyond = end + (way.Length() > 1e-5f ? way / way.Length() : Vec3()) * 0.1f;
    auto& move = MoveCameraInit(flight.CAMERA_MOVE_TIME);
    move.m_CameraPositionList = {place, high, high, end};
    const size_t area = size_t(std::max(GameUser::m_AreaIndex - 1, 0));
    const auto& views = m_Camera.Places().m_CameraDataList;
    const float fov = views[std::min(area, views.size() - 1)].m_FieldOfView;
    move.m_CameraFoV = FoV(fov, fov);
    const Math::CurveBezier3 seen(m_Camera.Places().GetCenterPoint(), beyond, beyond, beyond);
    move.m_MoveCameraAction = [this, seen, tran_type, open = flight.FADE_START_TIME](float t) {
        m_Camera.LookAt(seen.Evaluate(t));
        if (t <= open) return;
        if (m_TranScene == Tab::SCENE_EVENT)
            SceneHome::Transition(static_cast<SceneHome::eSceneTranType>(tran_type ? tran_type : m_EventTranType));
        else
            SceneHome::Transition(m_TranScene, m_TranArgument, false);
    };
    GameSound::Instance()->PlaySeSys(eSeSys::HOME_SLIDE);
}

bool HomeLayoutRootForm::MoveQuestCamera() {
    if (!m_Camera) return true;
    if (m_Camera.IsFlying()) return m_StartEventScriptFlag;
    constexpr float SECONDS = 2;
    CloseForFlight();
    if (!MenuHomeStack::TownMode) ForCorners([](Layout& layout) { layout.SetInOutAnimOutReq(); });
    m_HomeLayout->m_TownBanner->SetInOutAnimOutReq();
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
    m_ChatHidden.Set(true);
    Camera* camera = m_Camera.Target();
    camera->m_Near = 0.01f;

    const auto& flight = m_Camera.Places().GetTransitCamera();
    const Vec3 icon = m_Camera.Places().GetQuestIconPosition(m_QuestPosition).m_Position, place = m_Camera.Place();
    const bool there = icon.Length() < 1e-5f;
    const Vec3 high = there ? place : Vec3((icon.x + place.x) / 2, flight.CAMERA_HIGH, (icon.z + place.z) / 2),
               end = there ? place : Vec3(icon.x, flight.CAMERA_UNDER, icon.z);
    auto& move = MoveCameraInit(SECONDS);
    move.m_CameraPositionList = {place, high, high, end};
    move.m_CameraFoV = FoV(m_Camera.FoV(), m_Camera.Places().GetQuestCameraPosition(0).m_FieldOfView);
    const Vec3 center = m_Camera.Places().GetCenterPoint();
    move.m_MoveCameraAction = [this, camera = Ref<Camera>(camera), seen = Math::CurveBezier3(center, center, end, end),
                               story = flight.EVENTSCRIPT_START_TIME](float t) {
        m_Camera.LookAt(seen.Evaluate(t));
        if (t > story) m_StartEventScriptFlag = true;
        if (!m_Camera.IsFlying() && camera) camera->SetEnabled(false);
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
    if (!m_Camera.IsFlying()) ChangeTownMode(false, false);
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
        if (m_Camera) {
            const auto& places = m_Camera.Places();
            MoveCameraInit(no_anim ? 0.01f : places.GetTransitCamera().CAMERA_MOVE_QUICKLY).m_CameraFoV = FoV(
                m_Camera.FoV(), (is_town ? places.GetQuestCameraPosition(0) : places.GetCameraData(0)).m_FieldOfView);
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
    if (no_anim) ForIcons([](Layout& icon) { icon.SetInOutAnimReq("st_dummy", "st_dummy"); });
    m_HomeLayout->m_Bg2Layout->SetActive(!is_town);
    MenuHomeStack::TownMode = is_town;
}
