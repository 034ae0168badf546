#include "devtools/DevTools.h"

#include "devtools/battle/BtlCalcDebugShowBattleLog.h"
#include "devtools/menus/DebugAging.h"
#include "devtools/menus/DebugMenu.h"
#include "devtools/menus/MenuDebug.h"
#include "devtools/menus/UtilOnGui.h"
#include "devtools/scenes/CardScene.h"
#include "devtools/scenes/DialogScene.h"
#include "devtools/scenes/ElementScene.h"
#include "devtools/scenes/LayoutScene.h"
#include "devtools/scenes/ModelScene.h"
#include "devtools/scenes/OverlayScene.h"
#include "devtools/scenes/TestScene.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/device/DeveloperKey.h"
#include "engine/device/GameLoop.h"
#include "engine/device/PlayScript.h"
#include "engine/render/Camera.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/SystemConst.h"
#include "game/GameManager.h"
#include "game/MainSceneBase.h"
#include "scenes/SceneHome.h"

namespace {
constexpr char LIST[] = "Debug";

std::vector<DevTools::Scene>& AllScenes() {
    static std::vector<DevTools::Scene> scenes;
    return scenes;
}

void ShowBattleLog() {
    static Ref<BattleLogWatcher> watcher;
    if (!watcher) watcher = SceneObject::Create("BattleLog")->Add<BattleLogWatcher>();
}

class SceneDebug : public MainSceneBase {
public:
    void DoAwake() override {
        enableFade = false;  // not every scene uncovers itself
        GameManager::FadeReset();
        // Whatever screens the last scene had open.
        MenuMan::DestroyMenuStack();
        MenuMan::MenuStackPop();
        ComMan::SetComBaseReleaseAll();
        for (auto& scene : DevTools::Scenes()) m_Menu.Add(scene.title, scene.name);
    }
    void DoOnGUI() override {
        if (!m_Menu.OnGUI()) return;
        const std::string chosen = m_Menu.GetNextSceneName();
        NextScene(chosen.empty() ? "Boot" : chosen);
    }

private:
    DebugMenu m_Menu{LIST};
};

void Open() {
    if (SceneHome::Instance()) return MenuDebug::Toggle();
    auto* root = ScenePlayer::FindFirst<MainSceneBase>();
    root ? root->NextScene(LIST) : ScenePlayer::Load(LIST);
}

// "aging 600 7": the tester works for so many frames; the second number chooses its touches.
bool LetAgingWork(const std::string& argument) {
    static Ref<AgingDriver> driver;
    const auto numbers = Split(argument, ' ');
    if (!driver) {
        SetRandomSeed(static_cast<uint64_t>(ParseInt(numbers.back(), 1)));
        driver = SceneObject::Create("Aging")->Add<AgingDriver>();
    }
    if (driver->m_Aging.GetFrame() < ParseInt(numbers[0], 0)) return false;
    driver->Get<AgingInputModule>()->Release();
    driver->Owner()->Destroy();
    driver = nullptr;
    return true;
}

void Step() {
    if (DeveloperKey::Take()) Open();
    if (auto* gui = UtilOnGui::Instance()) gui->DispOnGui();
}
}  // namespace

void DevTools::AddCommands() {
    RegisterModelScene();
    PlayScript::AddCommand("aging", LetAgingWork);
    PlayScript::AddCommand("battlelog", [](const std::string&) {  // over all fights from now on
        ShowBattleLog();
        return true;
    });
}

void DevTools::Start() {
    AllScenes().clear();
    ScenePlayer::Register(LIST, [] { MakeRoot(LIST)->Add<SceneDebug>(); });
    AddToolScenes();
    AddTestScenes();
    AddSampleScenes();
    AddScene("TestBtlLog", "Log over the fights", [] {
        ShowBattleLog();
        ScenePlayer::Load("Boot");
    });
    for (auto* add : {RegisterTestScene, RegisterLayoutScene, RegisterElementScene, RegisterDialogScene,
                      RegisterOverlayScene, RegisterCardScene})
        add();
    for (const char* name : {"Models", "Cards", "Layout", "Elements", "Dialogs", "Overlays", "Test"})
        ListScene(name, name);
    GameLoop::AddStep(Step);
}

SceneObject* DevTools::MakeRoot(const std::string& name) {
    SceneObject* root = SceneObject::Create(name + "Root");
    root->SetLocalPosition({0, 0, -10});
    root->Add<Camera>([](Camera& camera) {
        camera.m_Orthographic = true;
        camera.m_CullingMask = SystemConst::LayerMask::Default;
        camera.m_BackgroundColor = {0.10f, 0.12f, 0.18f, 1};
    });
    return root;
}

void DevTools::AddScene(const std::string& name, const std::string& title, std::function<void()> build) {
    ScenePlayer::Register(name, std::move(build));
    if (!title.empty()) ListScene(name, title);
}
void DevTools::ListScene(const std::string& name, const std::string& title) { AllScenes().push_back({name, title}); }
const std::vector<DevTools::Scene>& DevTools::Scenes() { return AllScenes(); }
