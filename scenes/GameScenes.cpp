#include "scenes/GameScenes.h"

#include "battle/scene/SceneBtl.h"
#include "engine/render/Camera.h"
#include "engine/scene/ScenePlayer.h"
#include "features/gacha/GachaStage.h"
#include "features/home/HomeStage.h"
#include "framework/sys/SystemConst.h"
#include "game/GameUpdate.h"
#include "platform/AdjustManagerQeld.h"
#include "platform/AtomManager.h"
#include "platform/LocalNotificationManager.h"
#include "scenes/ErrorPageStackBase.h"
#include "scenes/SceneHome.h"
#include "scenes/SceneTitle.h"

namespace {
template <class Root>
void AddScene(const char* name) {
    ScenePlayer::Register(name, [name] { SceneObject::Create(std::string(name) + "Root")->Add<Root>(); });
}
void AddFieldCamera(const char* name, uint32_t mask, float depth, float y) {
    auto* object = SceneObject::Create(name);
    object->SetLocalPosition({0, y, -10});
    object->Add<Camera>([&](Camera& camera) {
        camera.m_Clear = eCameraClear::DEPTH;
        camera.m_CullingMask = mask;
        camera.m_Depth = depth;
        camera.m_Orthographic = true;
    });
}
}  // namespace

void RegisterGameScenes() {
    AddScene<BootBlankScene>("Start");
    AddScene<BootScene>("Boot");
    ScenePlayer::Register("Title", [] {
        SceneObject::Create("TitleRoot")->Add<SceneTitle>();
        SceneObject::Create("AdjustManager")->Add<AdjustManagerQeld>();
        SceneObject::Create("AtomInitializer")->Add<AtomInitializer>();
        SceneObject::Create("FirebaseCloudMessaging")->Add<FirebaseCloudMessagingInit>();
    });
    AddScene<SceneHome>("Home");
    ScenePlayer::Register("Btl", [] {
        SceneObject::Create("BtlRoot")->Add<SceneBtl>();
        // The field of enemies, and what flies over it; between the background and the panels.
        AddFieldCamera("Main Camera", SystemConst::LayerMask::UserModelLow, 0, 1001);
        AddFieldCamera("OverCamera", SystemConst::LayerMask::UserModelHigh, 1, 1);
    });
    ScenePlayer::Register("HomeStage", BuildHomeStage);
    ScenePlayer::Register(GachaStage::GACHA_PERFORMANCE_3D_SCENE_NAME, GachaStage::Build);
    AddScene<SceneErrorPage>("ErrorPage");
}
