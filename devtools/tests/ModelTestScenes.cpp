#include "devtools/tests/ModelTestScenes.h"

#include "assets/ComAssetBundle.h"
#include "devtools/DevTools.h"
#include "devtools/authoring/ToolScene.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/skeleton/SkelPlayer.h"
#include "framework/sys/SystemConst.h"
#include "presentation/ModSpine.h"
#include "ui/InputManager.h"

namespace {
constexpr float DEGREE = 3.14159265f / 180;

std::vector<const TouchInfo*> Fingers() {
    std::vector<const TouchInfo*> all;
    for (int32_t i = 0; i < InputManager::touchCount(); ++i) all.push_back(InputManager::Instance()->GetTouchInfo(i));
    return all;
}
bool AllMove(const std::vector<const TouchInfo*>& fingers) {
    return std::ranges::all_of(fingers, [](auto* finger) { return finger->isMoved(); });
}
// How much further apart two fingers are than where they began; none when they began at one place.
std::optional<float> Spread(Vec2 from0, Vec2 from1, Vec2 to0, Vec2 to1) {
    const float before = (from0 - from1).Length();
    if (before <= 1) return {};
    return (to0 - to1).Length() / before;
}
}  // namespace

SpineTestScene* SpineTestScene::Find() {
    auto* object = ScenePlayer::Find(NAME);
    return object ? object->Get<SpineTestScene>() : nullptr;
}

void SpineTestScene::DoUpdateMain() {
    const auto fingers = Fingers();
    if (fingers.size() == 1) {
        const TouchInfo& finger = *fingers[0];
        if (finger.isBegan()) sx = finger.x(), sy = finger.y(), roty_start = roty, rotx_start = rotx;
        if (finger.isMoved()) roty = roty_start + finger.x() - sx, rotx = rotx_start + finger.y() - sy;
    }
    if (fingers.size() == 2) {
        if (fingers[0]->isBegan()) sx0 = fingers[0]->x(), sy0 = fingers[0]->y();
        if (fingers[1]->isBegan()) sx1 = fingers[1]->x(), sy1 = fingers[1]->y();
        if (AllMove(fingers)) {
            if (scl_start == 0) scl_start = scl;
            const auto spread = Spread({sx0, sy0}, {sx1, sy1}, fingers[0]->position.XY(), fingers[1]->position.XY());
            if (spread) scl = scl_start * *spread;
            scl = std::max(scl, 1.0f);
        }
    } else {
        scl_start = 0;
    }
    const bool three = fingers.size() == 3;
    if (three && !spine_enable_tmp) spine_enable = !spine_enable;
    spine_enable_tmp = three;
}

void StageTestScene::DoUpdateMain() {
    enum { NONE, DRAG, PINCH, PAN };
    auto* camera = Get<Camera>();
    const auto fingers = Fingers();
    const int32_t before = std::exchange(touch_count, NONE);
    if (!fingers.empty() && fingers.size() <= 3 && AllMove(fingers)) {
        touch_count = static_cast<int32_t>(fingers.size());
        const bool begins = before != touch_count;
        const auto at = [&](size_t i) { return fingers[i]->position.XY(); };
        if (touch_count == DRAG) {
            if (begins) sx = at(0).x, sy = at(0).y, roty_start = roty, rotx_start = rotx;
            roty = roty_start + 0.5f * (at(0).x - sx);
            rotx = rotx_start + 0.5f * (at(0).y - sy);
        } else if (touch_count == PINCH) {
            if (begins) sx0 = at(0).x, sy0 = at(0).y, sx1 = at(1).x, sy1 = at(1).y, fov_start = camera->m_FieldOfView;
            const float spread = Spread({sx0, sy0}, {sx1, sy1}, at(0), at(1)).value_or(1);
            camera->m_FieldOfView = std::clamp(fov_start / std::max(spread, 0.001f), 5.0f, 120.0f);
        } else {
            if (begins) {
                sx0 = at(0).x, sy0 = at(0).y, sx1 = at(1).x, sy1 = at(1).y, sx2 = at(2).x, sy2 = at(2).y;
                tx_start = tx, ty_start = ty, tz_start = tz;
            }
            const Vec2 moved = at(0) + at(1) + at(2) - Vec2{sx0 + sx1 + sx2, sy0 + sy1 + sy2};
            const float dx = 0.002f * moved.x, dy = 0.002f * moved.y, y = roty * DEGREE, x = rotx * DEGREE;
            tx = tx_start + std::sin(y) * std::sin(x) * dy - std::cos(y) * dx;
            ty = ty_start + std::cos(x) * dy;
            tz = tz_start + std::sin(y) * dx + std::cos(y) * std::sin(x) * dy;
        }
    }
    if (fingers.size() == 5) NextScene("Debug");
    const float y = roty * DEGREE, x = rotx * DEGREE;
    Owner()->SetLocalPosition(
        {tx - radius * std::cos(x) * std::sin(y), ty + radius * std::sin(x), tz - radius * std::cos(x) * std::cos(y)});
    Owner()->SetLocalRotation(Quat::Euler({rotx, roty, 0}));
}

void LoadVelmorModel::Awake() {
    m_Handle = ComAssetBundle::Load("home_stage", "st_velmor_all_122",
                                    [self = Ref<LoadVelmorModel>(this)](const Asset& asset) {
                                        if (!self || !asset.Template()) return;
                                        self->m_Object = asset.Template()->Clone();
                                        self->m_Object->SetPosition({});
                                        m_LoadComp = true;
                                    });
}
void LoadVelmorModel::OnDestroy() {
    m_LoadComp = false;
    if (m_Handle) m_Handle->Release();
    if (m_Object) m_Object->Destroy();
}

// --- SpineCustom

void SpineCustom::SetSkin(const char* name) {
    auto* pose = Get<SkelPlayer>()->Pose();
    pose->SetSkin(name);
    pose->ResetSlots();
}
void SpineCustom::Wait() {
    motion_status = MOTION_STATUS::WAIT;
    Get<SkelPlayer>()->Play("00_wait", true);
}
void SpineCustom::Attack() {
    motion_status = MOTION_STATUS::ATTACK;
    Get<SkelPlayer>()->Play("30_dmg", false);
}

void SpineCustom::Start() {
    auto* player = Get<SkelPlayer>();
    if (!player || !player->Pose()) return;
    player->m_DefaultBlend = 0.5f;
    for (const char* motion : {"30_dmg", "10_atk"}) player->SetBlend("00_wait", motion, 0);
    SetSkin("00_nml");
    player->m_Finished.Add([self = Ref<SpineCustom>(this)](const SkelPlaying&) {
        if (!self) return;
        if (self->motion_status == MOTION_STATUS::WAIT)
            self->Get<SkelPlayer>()->m_Speed = RandomFloat(0.9f, 1.1f);
        else if (self->motion_status != MOTION_STATUS::NONE)
            self->Wait();
    });
    player->m_Posed.Add([self = Ref<SpineCustom>(this)] {
        if (!self) return;
        auto* pose = self->Get<SkelPlayer>()->Pose();
        if (auto* root = pose->FindBone("root")) {
            root->x = -self->m_scl * std::sin(self->m_rot0 * DEGREE);
            root->y = self->m_scl * std::cos(self->m_rot0 * DEGREE);
        }
        if (auto* head = pose->FindBone("Head_01")) head->rot += self->m_rot1;
        if (auto* back = pose->FindBone("Spine_01")) back->rot += self->m_rot0;
    });
}

void SpineCustom::Update() {
    auto* scene = SpineTestScene::Find();
    if (!scene) return;
    const float a = (scene->roty + add_angle) * DEGREE, z = cz + radius * std::sin(a);
    Owner()->SetPosition({cx + radius * std::cos(a), cy, z});
    if (auto* renderer = Get<SkelRenderer>()) renderer->SetEnabled(scene->spine_enable);
    auto* player = Get<SkelPlayer>();
    if (!player || !player->Pose()) return;
    const float light = std::clamp(15 - z, 0.0f, 1.0f);  // those behind are dark
    player->Pose()->m_Color = {light, light, light, 1};
    if (motion_status == MOTION_STATUS::NONE) Wait();
    if (motion_status == MOTION_STATUS::WAIT) TouchWhileWaiting();
    m_before_touch = InputManager::touchCount();
    if (motion_status == MOTION_STATUS::DAMAGE) Recover();
}

void SpineCustom::TouchWhileWaiting() {
    const auto fingers = Fingers();
    if (fingers.size() == 1 && m_before_touch == 0) {
        if (fingers[0]->id == 0) {
            m_rot_s = RandomFloat(10, 20);
            m_rot0 = m_rot_s * m_flip, m_rot1 = 1.5f * m_rot_s * m_flip;
            m_flip = m_flip < 0 ? 1.0f : -1.0f;
            SetSkin("40_srw");
            m_scl = 0.8f;
            motion_status = MOTION_STATUS::DAMAGE;
        } else if (fingers[0]->id == 1) {
            Attack();
        }
    }
    if (fingers.size() == 2) Attack();
}
void SpineCustom::Recover() {
    for (float* turn : {&m_rot0, &m_rot1})
        *turn = *turn > 0 ? std::max(*turn - add_ang, 0.0f) : std::min(*turn + add_ang, 0.0f);
    m_scl = 0.4f * RandomValue();
    if (m_rot0 != 0 || m_rot1 != 0) return;
    m_scl = 0;
    SetSkin("00_nml");
    motion_status = MOTION_STATUS::WAIT;
}

void SpineModelSample::Update() {
    auto* scene = SpineTestScene::Find();
    if (!scene) return;
    Owner()->SetPosition({cx, 0, cz});
    Owner()->SetRotation(Quat::Euler({-scene->rotx, 0, 0}) * Quat::Euler({0, -scene->roty, 0}));
    Owner()->SetLocalScale({scene->scl, scene->scl, scene->scl});
}

void SpineJouTest::Start() {
    auto* player = Get<SkelPlayer>();
    if (!player) return;
    player->m_Posed.Add([self = Ref<SpineJouTest>(this)] {
        if (!self) return;
        for (auto& slot : self->Get<SkelPlayer>()->Pose()->m_Slots)
            if (slot.def->name == "00_clo") slot.color.a = self->blink_time < 3;
    });
}
void SpineJouTest::Update() {
    if (blink_time < 0) blink_time = RandomFloat(90, 120);
    --blink_time;
}

void CardImage::Update() {
    time_scale += Clock::FrameSeconds();
    if (auto* image = Get<RawImageEx>(); image && image->Material())
        image->Material()->SetFloat("_MotionTime", time_scale);
}

// --- Their scenes

namespace {
// Figures on a circle, one that blinks in the middle.
class SpineRing : public ToolScene {
public:
    void Begin() override {
        auto* object = SceneObject::Create(SpineTestScene::NAME);
        object->SetLocalPosition({0, 2, 0});
        object->Add<Camera>([](Camera& camera) {
            camera.m_Depth = 1;
            camera.m_CullingMask = SystemConst::LayerMask::Default;
            camera.m_BackgroundColor = Color32(96, 112, 140);
        });
        object->Add<SpineTestScene>();
    }
    void DoUpdateMain() override {
        constexpr int32_t FIRST = 1300001, COUNT = 5;
        if (m_Made) return;
        std::vector<SceneObject*> prefabs;
        for (int32_t i = 0; i < COUNT; ++i) {
            const std::string name = "spn" + std::to_string(FIRST + i);
            bool comes;
            if (auto* prefab = GetFigure(name + "_set", name, comes))
                prefabs.push_back(prefab);
            else if (comes)
                return;
        }
        m_Made = true;
        for (size_t i = 0; i < prefabs.size(); ++i) {
            auto* figure = prefabs[i]->Clone();
            figure->SetActive(true);
            figure->SetLocalScale({0.25f, 0.25f, 1});
            figure->Add<SpineCustom>([&](SpineCustom& custom) {
                custom.add_angle = 360 * static_cast<float>(i) / static_cast<float>(prefabs.size());
            });
            figure->Add<SpineJouTest>();
        }
        if (prefabs.empty()) return;
        auto* middle = SceneObject::Create("SpineModelSample");
        middle->Add<SpineModelSample>();
        auto* figure = prefabs[0]->Clone(middle);
        figure->SetActive(true);
        figure->SetLocalScale({0.125f, 0.125f, 1});
    }

private:
    bool m_Made = false;
};

class StageRing : public ToolScene {
public:
    void Begin() override {
        SceneObject::Create("Stage")->Add<LoadVelmorModel>();
        auto* object = SceneObject::Create("StageCamera");
        object->Add<Camera>([](Camera& camera) {
            camera.m_FieldOfView = 31;
            camera.m_Near = 0.05f;
            camera.m_Depth = 1;
            camera.m_CullingMask = SystemConst::LayerMask::Default;
            camera.m_BackgroundColor = Color32(90, 130, 170);
        });
        object->Add<StageTestScene>();
    }
};
}  // namespace

void AddModelTestScenes() {
    DevTools::AddScene<SpineRing>("TestSpine", "Figures by touch");
    DevTools::AddScene<StageRing>("TestStage", "The district's stage");
}
