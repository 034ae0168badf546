#include "scenes/GameScenes.h"

#include "battle/scene/SceneBtl.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/screen/MenuMan.h"
#include "framework/shell/GameUpdate.h"
#include "net/ErrorPageStackBase.h"
#include "platform/AdjustManagerQeld.h"
#include "platform/AtomManager.h"
#include "platform/LocalNotificationManager.h"
#include "scenes/SceneHome.h"
#include "scenes/SceneTitle.h"

namespace {
template <class Root>
void AddScene(const char* name) {
    ScenePlayer::Register(name, [name] { SceneObject::Create(std::string(name) + "Root")->Add<Root>(); });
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
    AddScene<SceneBtl>("Btl");
    AddScene<SceneErrorPage>("ErrorPage");
}
