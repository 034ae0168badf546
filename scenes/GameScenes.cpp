#include "scenes/GameScenes.h"

#include "engine/scene/ScenePlayer.h"
#include "framework/screen/MenuMan.h"
#include "framework/shell/GameUpdate.h"
#include "net/ErrorPageStackBase.h"
#include "scenes/PlainStack.h"
#include "scenes/SceneHome.h"
#include "scenes/SceneTitle.h"

namespace {
template <class Root>
void AddScene(const char* name) {
    ScenePlayer::Register(name, [name] { SceneObject::Create(std::string(name) + "Root")->Add<Root>(); });
}

// A scene that does not exist yet.
class PlainScene : public GameSceneBase {
    void DoAwake() override {
        NotBuilt("the scene " + ScenePlayer::ActiveScene());
        ComUpdate::Create();
        GameUpdate::Create();
        MenuMan::MenuStackPush(New<PlainStack>(ScenePlayer::ActiveScene()));
    }
};
}  // namespace

void RegisterGameScenes() {
    AddScene<BootBlankScene>("Start");
    AddScene<BootScene>("Boot");
    AddScene<SceneTitle>("Title");
    AddScene<SceneHome>("Home");
    AddScene<PlainScene>("Btl");
    AddScene<SceneErrorPage>("ErrorPage");
}
