#pragma once
#include "engine/render/MeshCollider.h"
#include "framework/screen/GameUpdateTypes.h"

class RawImageEx;

// Tells when the camera beside it is about to draw, and when it has drawn.
class SetCameraCallBack : public Component {
public:
    std::function<void()> Act_OnPreRender, Act_OnPostRender;
    void Awake() override;
};

// Looks after one camera that a screen owns: lets it draw over the scene or into an image of a layout, moves it, and
// finds the model under a touch.
class CameraAnimManager : public Object {
public:
    static constexpr float CHECK_RAY_DISTANCE = 100;

    void Initialise(Camera* target_camera, int32_t set_layer);  // layers as bits; 0 and below: its own
    // The texture is made at the first call: 512 or 1024 pixels wide and high, or of the size given.
    void PasteRenderTexture(RawImageEx* image, bool big_size, int32_t size_x, int32_t size_y);
    void SetCameraPosition(Vec3 vec);
    void SetCameraRotate(Vec3 vec);
    void SetCameraFoV(float param);
    // Around each drawing of the camera; replaces what was set before.
    void SetCallBack(std::function<void()> on_pre_render_act, std::function<void()> on_post_render_act);
    void SetRelease();
    // `screen_pos` counts from the upper left. What a canvas in front shows there takes the touch.
    bool CheckHitRayTarget(Vec3 screen_pos, RayHit& hit, float model_depth);
    Vec2 GetScreenPosAtWorldPos(Vec3 check_pos, GameUpdateTypes::eCanvasType canvas_type);
    Camera* GetTargetCamera() const { return m_TargetCamera; }

private:
    Ref<Camera> m_TargetCamera;
    RenderTexturePtr m_RenderTexture;
    Ref<SetCameraCallBack> m_CameraScript;
};
