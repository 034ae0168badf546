/*
 * Points one camera at the screen or at a texture that a layout image shows, and answers which
 * model lies under a touch. Initialise has to come first, since it stores the camera that the
 * other methods test for and change. PasteRenderTexture turns the camera to a texture; SetRelease
 * turns it back to the screen and drops the texture. SetCallBack hangs a component beside the
 * camera that passes its drawing events on.
 */
#include "presentation/CameraAnimManager.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/sys/SystemManager.h"
#include "game/GameUpdate.h"

void CameraAnimManager::Initialise(Camera* target_camera, int32_t set_layer) {
    m_TargetCamera = target_camera;
    if (set_layer > 0) target_camera->m_CullingMask = static_cast<uint32_t>(set_layer);
    // With only depth cleared, what earlier cameras drew stays visible behind the model.
    target_camera->m_Clear = eCameraClear::DEPTH;
    target_camera->m_Depth = 0;
}

void CameraAnimManager::PasteRenderTexture(RawImageEx* image, bool big_size, int32_t size_x, int32_t size_y) {
    // Later calls reuse the first texture and ignore the size they give, until SetRelease drops
    // it.
    if (!m_RenderTexture && m_TargetCamera) {
        // One side below 1 replaces both: 300 by 0 with big_size becomes 1024 by 1024.
        if (size_x < 1 || size_y < 1) size_x = size_y = big_size ? 1024 : 512;
        m_RenderTexture = std::make_shared<RenderTexture>(size_x, size_y, 16);
        m_TargetCamera->m_Target = m_RenderTexture;
        // Cameras draw in rising depth, so the texture is filled before the one that shows it
        // draws.
        m_TargetCamera->m_Depth = -999;
        m_TargetCamera->m_Clear = eCameraClear::COLOR;
        m_TargetCamera->m_BackgroundColor = {0, 0, 0, 0};  // the screen is seen around the figure
    }
    if (!image) return;
    image->SetAlphaTexture(nullptr);
    image->m_MaterialMul = image->m_MaterialAdd = nullptr;
    image->SetMaterial(nullptr);
    image->SetTexture(m_RenderTexture);
    image->SetUvRect({0, 0, 1, 1});
}

void CameraAnimManager::SetCameraPosition(Vec3 vec) {
    if (m_TargetCamera) m_TargetCamera->Owner()->SetLocalPosition(vec);
}
void CameraAnimManager::SetCameraRotate(Vec3 vec) {
    if (m_TargetCamera) m_TargetCamera->Owner()->SetLocalEuler(vec);
}
void CameraAnimManager::SetCameraFoV(float param) {
    if (m_TargetCamera) m_TargetCamera->m_FieldOfView = param;
}

void SetCameraCallBack::Awake() {
    auto* camera = Get<Camera>();
    if (!camera) return;
    // The member is looked up at each event, so SetCallBack can swap the functions without
    // registering again.
    auto relay = [this](std::function<void()> SetCameraCallBack::*act) {
        return Bind([this, act] {
            if (IsRunning() && this->*act) (this->*act)();
        });
    };
    camera->m_BeforeDraw.push_back(relay(&SetCameraCallBack::Act_OnPreRender));
    camera->m_AfterDraw.push_back(relay(&SetCameraCallBack::Act_OnPostRender));
}
void CameraAnimManager::SetCallBack(std::function<void()> on_pre_render_act, std::function<void()> on_post_render_act) {
    if (!m_TargetCamera) return;
    if (!m_CameraScript) m_CameraScript = m_TargetCamera->Owner()->Add<SetCameraCallBack>();
    m_CameraScript->Act_OnPreRender = std::move(on_pre_render_act);
    m_CameraScript->Act_OnPostRender = std::move(on_post_render_act);
}

void CameraAnimManager::SetRelease() {
    if (m_CameraScript) m_CameraScript->Destroy();
    if (m_TargetCamera) {
        m_TargetCamera->m_Depth = -1;
        m_TargetCamera->m_Target = nullptr;
    }
    m_RenderTexture = nullptr;
}

bool CameraAnimManager::CheckHitRayTarget(Vec3 screen_pos, RayHit& hit, float model_depth) {
    hit = {};
    if (!m_TargetCamera) return false;
    // The touch counts down from the top, pixels count up from the bottom: on a screen 1080 high,
    // 200 becomes 880.
    Vec2 pixel{screen_pos.x, SystemManager::ScreenSize.y - screen_pos.y};
    for (auto* graphic : Canvas::Hits(pixel)) {
        auto* canvas = graphic->Owner()->GetAbove<Canvas>();
        Camera* camera = canvas ? canvas->DrawnBy() : nullptr;
        if (!camera || camera->m_Depth > model_depth) return false;
    }
    // One that draws into a texture sees the whole screen in it.
    Vec2 seen = m_TargetCamera->PixelSize(), screen = SystemManager::ScreenSize;
    // Scaled to the camera's own size: with a screen 1920 wide and a texture 512 wide, x 960
    // becomes 256.
    hit = CastRay(m_TargetCamera->ScreenRay({pixel.x * seen.x / screen.x, pixel.y * seen.y / screen.y}),
                  CHECK_RAY_DISTANCE);
    return hit.collider;
}

Vec2 CameraAnimManager::GetScreenPosAtWorldPos(Vec3 check_pos, GameUpdateTypes::eCanvasType canvas_type) {
    using eCanvasType = GameUpdateTypes::eCanvasType;
    bool own =
        canvas_type == eCanvasType::OVER || canvas_type == eCanvasType::TOP || canvas_type == eCanvasType::BOTTOM;
    Canvas* canvas = GameUpdate::UguiCanvas(own ? canvas_type : eCanvasType::UI);
    return m_TargetCamera && canvas ? Canvas::ToCanvas(m_TargetCamera->WorldToScreen(check_pos).XY()) : Vec2();
}
