#pragma once
#include "scenes/GameSceneBase.h"

class AssetBundleHandle;
class SkelPlayer;

// Turns and enlarges the figures of its scene by touch: one finger turns, two enlarge, three hide them or show them
// again.
class SpineTestScene : public MainSceneBase {
public:
    static constexpr char NAME[] = "Main Camera";  // of its object
    static SpineTestScene* Find();
    void DoUpdateMain() override;

    float sx = 0, sy = 0, roty = 0, rotx = 0, roty_start = 0, rotx_start = 0;
    float sx0 = 0, sy0 = 0, sx1 = 0, sy1 = 0, scl = 2, scl_start = 1;
    bool spine_enable = true, spine_enable_tmp = false;
};

// Moves the camera beside it around a point: one finger turns, two zoom, three move the point, five leave for "Debug".
class StageTestScene : public MainSceneBase {
public:
    void DoAwake() override { enableFade = false; }
    void DoUpdateMain() override;

    float radius = 3;
    int32_t touch_count = 0;  // the last frame's gesture
    float sx = 0, sy = 0, roty = 200, roty_start = 0, rotx = 3, rotx_start = 0;
    float sx0 = 0, sy0 = 0, sx1 = 0, sy1 = 0, sx2 = 0, sy2 = 0, fov_start = 31;
    float tx = 0.208f, ty = 0.395f, tz = 0.067f, tx_start = 0, ty_start = 0, tz_start = 0;
};

// The district's stage, from its bundle.
class LoadVelmorModel : public Component {
public:
    static inline bool m_LoadComp = false;
    static bool IsReady() { return m_LoadComp; }
    void Awake() override;
    void OnDestroy() override;

private:
    Ptr<AssetBundleHandle> m_Handle;
    Ref<SceneObject> m_Object;
};

// --- Figures of the first scene

// Stands on a circle around the scene's middle, and reacts to touches.
class SpineCustom : public Component {
public:
    ENUM(MOTION_STATUS, NONE, WAIT, DAMAGE, ATTACK);
    float add_angle = 0, cx = 0, cy = 0, cz = 10, radius = 4;
    std::vector<std::string> motion_name{"", "00_wait", "10_atk", "30_dmg"};
    MOTION_STATUS motion_status = MOTION_STATUS::NONE;
    float m_rot_s = 0, m_rot0 = 0, m_rot1 = 0, m_flip = 1, m_scl = 1, add_ang = 3;
    int32_t m_before_touch = 0;
    void Start() override;
    void Update() override;

private:
    void Wait();
    void Attack();
    void TouchWhileWaiting();
    void Recover();
    void SetSkin(const char* name);
};

// Stands on the ground and turns with the scene.
class SpineModelSample : public Component {
public:
    float cx = 0, cz = 10;
    void Update() override;
};

// Closes a figure's eyes for a moment, now and then.
class SpineJouTest : public Component {
public:
    float blink_time = 30;  // frames
    void Start() override;
    void Update() override;
};

// Gives the seconds since it began to the material of the picture beside it.
class CardImage : public Component {
public:
    float time_scale = 0;
    void Update() override;
};

class DebugPrefabViewerScene : public Component {};
class SoundTest : public Component {};
class SpineCamera : public Component {
public:
    std::shared_ptr<class Material> material_card;
};

void AddModelTestScenes();
